namespace Town;

// Rafts that lead water from a spring to its end.
public partial class ModuleMap
{
    const int SOLVED = -1;

    readonly Dictionary<int, BuildIceFloesEnterGameObject> _iceFloesEnters = [];
    bool _isRotatingIceFloes;
    int _startRotatingTime;

    void ForgetRafts()
    {
        _iceFloesEnters.Clear();
        _isRotatingIceFloes = false;
        _startRotatingTime = 0;
    }

    bool _streamChanges;

    static IEnumerable<BuildBaseIceFloesGameObject> StreamPieces =>
        MapManager.Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<BuildBaseIceFloesGameObject>();

    [ForScripts] public BuildBaseIceFloesGameObject? GetAdjacentIceFloesGameObjectByDirection(BaseGameObject iceFloes, int dir) =>
        Beside(iceFloes, dir) as BuildBaseIceFloesGameObject;

    /// <summary>The live object whose first cell is the neighbour's.</summary>
    static BaseGameObject? Beside(BaseGameObject piece, int dir) =>
        Sides.Beside(piece.GetLogicPosition(), piece.GetSize(), dir) is { } cell
            ? MapManager.Instance.GetGameObjectDataByPos(cell.x, cell.y)?.mBaseGameObject
            : null;

    public void SetIceFloesEnterGameObject(BuildIceFloesEnterGameObject obj) => _iceFloesEnters[obj.GetID()] = obj;

    public void RemoveIceFloesEnterGameObject(int itemId) => _iceFloesEnters.Remove(itemId);

    /// <summary>Lets the water run after a load, when nothing is wet yet.</summary>
    public void CheckIceFloesPassStatus()
    {
        Log.Info("~~~~~~~ Check ice floes pass status when enter map!!");
        foreach (var spring in _iceFloesEnters.Values) spring.StartCheckPass();
    }

    /// <summary>Lets the water run from every spring. Returns whether it has just reached an exit that counts.</summary>
    public bool UpdateStream(bool checkStatus)
    {
        BuildBaseIceFloesGameObject[] pieces = [.. StreamPieces];
        var wet = Waterway.Run([.. pieces.Select(static piece => piece.AsPiece)]);
        bool reached = false;
        foreach (var piece in pieces)
        {
            bool changed = piece.TakeWater(wet.TryGetValue(piece.GetID(), out var way) ? way : null);
            reached |= changed && piece is BuildIceFloesExitGameObject exit && exit.IsIceFloesPass() && exit.Counts(checkStatus);
        }
        return reached;
    }

    /// <summary>Updates the water once, after pieces have left the map, perhaps many at the same time.</summary>
    public void UpdateStreamSoon()
    {
        if (_streamChanges) return;
        _streamChanges = true;
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            _streamChanges = false;
            if (IsMapSettled()) UpdateStream(checkStatus: !moduleOtherUser.Viewing);
        }, 0);
    }

    // ---- one turn at a time, and how long the whole takes

    public bool IsIceFloesRotating() => _isRotatingIceFloes;

    public void StartRotateIceFloes()
    {
        _isRotatingIceFloes = true;
        if (_startRotatingTime == 0) _startRotatingTime = Now;
    }

    public void EndRotateIceFloes(bool isPass)
    {
        _isRotatingIceFloes = false;
        if (isPass) _startRotatingTime = SOLVED;
    }

    /// <summary>Seconds since the first turn; -1 when it is solved.</summary>
    public int GetRotatingTime() => _startRotatingTime < 1 ? _startRotatingTime : Now - _startRotatingTime;

    // ---- the server

    public Task<bool> RotatingIceFloes(string mapId, string itemId, int newStyle, bool checkFinish) =>
        TellExits(mapId, new ReqRotatingIceFloes(mapId, itemId, newStyle, checkFinish));

    public Task<bool> CheckIceFloes(string mapId) => TellExits(mapId, new ReqCheckIceFloes(mapId));

    async Task<bool> TellExits(string mapId, Request<RespRotatingIceFloes> request)
    {
        if (await moduleNet.SendAsync(request) is not { } reply || !IsMapSettled()) return false;
        foreach (string exit in reply.exitList) StoryDataManager.Instance.CheckIceFloesStoryById(mapId, exit);
        return true;
    }
}
