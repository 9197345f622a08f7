namespace Town;

/// <summary>Cameras in the town: how far each is from focus, and whether its picture was taken.</summary>
public sealed class ModuleCameraPicture : ModuleBase
{
    /// <summary>Raised when a picture was taken.</summary>
    public const string EVENT_FOCUSSTAGE_UPDATE = nameof(EVENT_FOCUSSTAGE_UPDATE);

    readonly Dictionary<string, RespCameraPictureData> _dictFocusStage = [];

    public override void ClearUserCache() => _dictFocusStage.Clear();

    public override Task<bool> OnGameInit() => Load(new ReqGetCameraData(), reply =>
    {
        foreach (var camera in reply?.data ?? []) _dictFocusStage[camera.cameraId] = camera;
    });

    /// <summary>The state of a camera; null until the server has sent it.</summary>
    public RespCameraPictureData? GetCameraPictureData(string cameraId) => _dictFocusStage.GetValueOrDefault(cameraId);

    public Task<bool> GetPictureStage(string cameraId) => SendAndStore(cameraId, new ReqGetPictureState(cameraId));

    /// <summary>Turns the wheel once, for stamina.</summary>
    /// <param name="turntable">The side of the wheel, 1 or 2.</param>
    public async Task<bool> FocusPictureAsync(string cameraId, int turntable)
    {
        if (!await SendAndStore(cameraId, new ReqFocusPicture(cameraId, turntable))) return false;
        CsNetworkHandler.CheckEnengyChange(false);
        return true;
    }

    async Task<bool> SendAndStore(string cameraId, Request<RespCameraPictureData> request)
    {
        if (await moduleNet.SendOnceAsync(request) is not { } state) return false;
        _dictFocusStage[cameraId] = state;
        return true;
    }

    public async Task<bool> TakePictureAsync(string cameraId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqTakePicture(cameraId)) || GetCameraPictureData(cameraId) is not { } state) return false;
        state.collected = 1;
        DispatchEvent(EVENT_FOCUSSTAGE_UPDATE);
        return true;
    }
}
