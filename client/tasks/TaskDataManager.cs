namespace Town;

/// <summary>The player's tasks by numbers.</summary>
public sealed partial class TaskDataManager
{
    public static TaskDataManager Instance { get; } = new();

    [Unbuilt] public void UpdateTaskDatas(Player.TaskList taskList) { }

    public readonly List<TaskGuide> task_guide_list = [];

    // Each moves the camera to its goal and points at it. False when there is none.

    [Unbuilt] public bool GotoUnfinishBuilding(int building_id, bool goto_in_fog, bool go_fog_first, bool noTips) => false;

    [Unbuilt] public bool GotoResource(int[] resource_ids, bool goto_in_fog, bool go_fog_first, bool goMultiTargets, int sub_task_id, bool isShowTip) => false;

    [Unbuilt] public void GotoSubMapEntry(int map_id) { }

    [Unbuilt] public void GotoBuildByItemId(int item_id, string map_id) { }

    [Unbuilt] public void GotoTargetPos(int mapId, int x, int y) { }

    [Unbuilt] public void ClearData() { }

    [Unbuilt] public void LoadNewTasks() { }

    /// <summary>The open main tasks of a map.</summary>
    [Unbuilt] public List<Player.MainTask> GetMainTaskList(int mapId) => [];

    // The same for the main tasks of an event map.

    [Unbuilt] public bool IsDoneMapMainTask(int mapId) => false;

    [Unbuilt] public bool IsNewMapMainTask(int mapId) => false;

    [Unbuilt] public bool IsFinishMainTask(int taskId) => false;

    [Unbuilt] public bool IsHaveMainTask(int taskId) => false;

    /// <summary>One of the main tasks waits to be handed in.</summary>
    [Unbuilt] public bool IsDoneTask() => false;

    /// <summary>There is a main task that the player has not looked at.</summary>
    [Unbuilt] public bool IsNewTask() => false;

    /// <summary>Opens the chapter window at a map.</summary>
    public void GotoMapID(int mapId) => ChapterView.Show(view => view.GotoMap(MapChapterDataManager.Instance.GetCurChapterID(), mapId, autoHide: true));

    /// <summary>No task holds the player on a map. Else the one that does.</summary>
    public bool IsMapCanEnter(int mapId, out int taskId)
    {
        taskId = 0;
        return true;
    }

    /// <summary>Whether an item is on offer, and the way there.</summary>
    [Unbuilt] public bool GotoLevelPayment(int itemId, bool go) => false;
}
