namespace Town.Server;

/// <summary>A small game with cameras on the map: each turn of a wheel moves the picture towards the focus, and may go beyond it.</summary>
static class Cameras
{
    [Kept("Town.Server.Cameras+Album")]
    sealed class Album
    {
        public Dictionary<string, State> cameras = [];
    }

    sealed class State
    {
        public int moved, distance, spins, collected;
    }

    static (TplCameraPicture Row, State State) Find(Account account, string cameraId)
    {
        var row = account.Need<TplCameraPicture>(cameraId);
        var cameras = account.Get<Album>().cameras;
        return (row, cameras.GetOrAdd(cameraId, _ => new() { distance = row.startPosition }));
    }

    static RespCameraPictureData Show(string cameraId, State state) =>
        new() { cameraId = cameraId, moveDistance = state.moved, distance = state.distance, collected = state.collected };

    /// <summary>One of them is in focus.</summary>
    [Prepared("gallery")]
    [Prepared("post")]
    static void Sharpen(Account account) => Find(account, "4902").State.distance = 0;

    [Request<ReqGetCameraData>]
    static RespGetCameraData GetAll(Account account) =>
        new() { data = [.. account.Tables.Sorted<TplCameraPicture>().Select(row => Show(row.id, Find(account, row.id).State))] };

    [Request<ReqGetPictureState>]
    static RespCameraPictureData Get(Account account, string cameraId) => Show(cameraId, Find(account, cameraId).State);

    /// <summary>Turns a wheel. How far it goes is random, but after a certain number of turns the picture is always sharp.</summary>
    [Request<ReqFocusPicture>]
    static RespCameraPictureData Focus(Account account, string cameraId, int turntable)
    {
        var (row, state) = Find(account, cameraId);
        var (steps, cost) = turntable switch
        {
            1 => (row.rouletteKey1, row.rouletteStamina1),
            2 => (row.rouletteKey2, row.rouletteStamina2),
            _ => throw new RefusedException(ErrorCodes.IMPOSSIBLE)
        };
        if (state.distance == 0) throw new RefusedException(ErrorCodes.NO_MORE);
        if (account.Record.stamina < cost) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        account.ChangeStamina(-cost);
        int away = Math.Abs(state.distance);
        bool isLast = ++state.spins >= row.guaranteeNum;
        state.moved = isLast ? steps.MinBy(step => Math.Abs(step - away)) : steps[account.World.Dice().Next(steps.Length)];
        state.distance = isLast ? 0 : Math.Clamp(Math.Sign(state.distance) * (away - state.moved), -row.length, row.length);
        return Show(cameraId, state);
    }

    /// <summary>Takes the picture. The print comes by mail.</summary>
    [Request<ReqTakePicture>]
    static void Take(Account account, string cameraId)
    {
        var (row, state) = Find(account, cameraId);
        Claiming.RefuseUnless(state.collected == 0, state.distance == 0);
        state.collected = 1;
        if (row.pictureId != "") account.SendMail(row.pictureId);
    }
}
