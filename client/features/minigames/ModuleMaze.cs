namespace Town;

/// <summary>The maze.</summary>
public sealed partial class ModuleMaze : ModuleBase
{
    public bool IsMazeMap(object? sceneId, bool isFirstMap) => false;

    public string GetMapFilePath(int sceneId) => MapManager.GetMapFilePath(sceneId);

    public void LeaveMap() { }

    public bool CheckMazeEntryGuide() => false;
}
