namespace Town;

// What the map on the screen asks of its module.
public partial class ModuleMap
{
    public Task<bool> PreloadConfig(int sceneId) => Task.FromResult(true);

    public Task<bool> MapPreload(BaseGameObjectData[] datas) => Task.FromResult(true);

    public Task<bool> CheckIceFloes(string mapId) => Task.FromResult(true);

    public void CheckIceFloesPassStatus() { }

    public bool IsWhackingMole() => false;

    public void ClearWhackMoleData() { }
}
