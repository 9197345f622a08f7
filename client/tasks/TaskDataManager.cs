namespace Town;

/// <summary>The player's tasks by numbers.</summary>
public sealed partial class TaskDataManager
{
    public static TaskDataManager Instance { get; } = new();

    [Unbuilt] public void TaskGoto(TplTaskSub row, Player.SubTask task) { }

    [Unbuilt] public void TaskGoto(TplTaskMapSub row, RespCommon.TaskSubData task) { }

    public readonly List<TaskGuide> task_guide_list = [];

    // Each moves the camera to its goal and points at it. False when there is none.

    [Unbuilt] public bool GotoUnfinishBuilding(int building_id, bool goto_in_fog, bool go_fog_first, bool noTips) => false;

    [Unbuilt] public bool GotoResource(int[] resource_ids, bool goto_in_fog, bool go_fog_first, bool goMultiTargets, int sub_task_id, bool isShowTip) => false;

    [Unbuilt] public void GotoSubMapEntry(int map_id) { }

    [Unbuilt] public void GotoBuildByItemId(int item_id, string map_id) { }

    [Unbuilt] public void GotoTargetPos(int mapId, int x, int y) { }

    /// <summary>Opens the chapter window at a map.</summary>
    public void GotoMapID(int mapId) => ChapterView.Show(view => view.GotoMap(MapChapterDataManager.Instance.GetCurChapterID(), mapId, autoHide: true));

    /// <summary>Whether an item is on offer, and the way there.</summary>
    [Unbuilt] public bool GotoLevelPayment(int itemId, bool go) => false;
}
