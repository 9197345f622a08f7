/*
 * Gives other code its access to the maze: whether it is open, its map, schedule, stories and
 * exclusive rewards.
 */
namespace Town;

/// <summary>The maze.</summary>
public sealed class ModuleMaze : ModuleBase
{
    /// <summary>
    /// The value is the constant's own name, so renaming the constant changes the event string as
    /// well.
    /// </summary>
    public const string EVENT_MAZE_STATUS_UPDATE = nameof(EVENT_MAZE_STATUS_UPDATE);

    [Unbuilt] public bool IsMazeMap(object? sceneId, bool isFirstMap) => false;

    /// <summary>
    /// Hands the id on unchanged, so maze maps follow the same path rule as MapManager's.
    /// </summary>
    public string GetMapFilePath(int sceneId) => MapManager.GetMapFilePath(sceneId);

    [Unbuilt] public void LeaveMap() { }

    [Unbuilt] public bool CheckMazeEntryGuide() => false;

    [Unbuilt] public bool IsMazeOpen() => false;

    [Unbuilt] public string CostItemId => "";

    [Unbuilt] public int GetStatus() => 0;

    [Unbuilt] public string GetMapId() => "";

    [Unbuilt] public string GetActName() => "";

    [Unbuilt] public RespCommon.OperationScheduleData? GetScheduleInfo() => null;

    [Unbuilt] public void EnterMap() { }

    /// <summary>
    /// Both dictionaries are set to new, empty ones before false is returned, so callers can
    /// enumerate them without a null check.
    /// </summary>
    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNum)
    {
        (dictFrom, dictNum) = ([], []);
        return false;
    }

    /// <summary>
    /// Can be null, which callers must check before enumerating.
    /// </summary>
    [Unbuilt] public List<RespCommon.ItemInfo>? GetExclusiveItems() => null;

    [Unbuilt] public Task<bool> GetMazeExclusiveItemReward() => Task.FromResult(false);

    /// <summary>One of its own stories, whose state it keeps.</summary>
    [Unbuilt] public bool IsMazeStoryId(string storyId) => false;

    [Unbuilt] public void SetStoryStatus(string storyId, int status) { }
}
