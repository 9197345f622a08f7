namespace Town;

/// <summary>The maze.</summary>
public sealed class ModuleMaze : ModuleBase
{
    public const string EVENT_MAZE_STATUS_UPDATE = nameof(EVENT_MAZE_STATUS_UPDATE);

    public bool IsMazeMap(object? sceneId, bool isFirstMap) => false;

    public string GetMapFilePath(int sceneId) => MapManager.GetMapFilePath(sceneId);

    public void LeaveMap() { }

    public bool CheckMazeEntryGuide() => false;

    public bool IsMazeOpen() => false;

    public string CostItemId => "";

    public int GetStatus() => 0;

    public string GetMapId() => "";

    public string GetActName() => "";

    public RespCommon.OperationScheduleData? GetScheduleInfo() => null;

    public void EnterMap() { }

    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNum)
    {
        (dictFrom, dictNum) = ([], []);
        return false;
    }

    public List<RespCommon.ItemInfo>? GetExclusiveItems() => null;

    public Task<bool> GetMazeExclusiveItemReward() => Task.FromResult(false);
}
