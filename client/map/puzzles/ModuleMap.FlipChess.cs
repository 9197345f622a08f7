namespace Town;

// Stones that turn their neighbours with them.
public partial class ModuleMap
{
    public BuildFlipchessGameObject? GetFlipchessGameObjectByDirection(BaseGameObject chess, int dir) =>
        Beside(chess, dir) as BuildFlipchessGameObject;

    public List<BuildFlipchessGameObject> GetFlipchessGameObjects() =>
        [.. MapManager.Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<BuildFlipchessGameObject>()];

    /// <summary>The server turns the neighbours by the same table.</summary>
    public async Task<bool> FlipChess(string mapId, string itemId, int newStyle) =>
        await moduleNet.SendAsync(new ReqFlipchess(mapId, itemId, newStyle)) && IsMapSettled();

    public async Task<bool> ResetFlipChess(string mapId) => await moduleNet.SendAsync(new ReqFlipchessReset(mapId)) && IsMapSettled();
}
