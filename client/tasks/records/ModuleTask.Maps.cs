namespace Town;

// One task for each map. Every goal pays by itself, and all of them together.
public sealed partial class ModuleTask
{
    /// <summary>The tasks as the window showed them last. The next time it counts on from there.</summary>
    readonly Dictionary<string, RespCommon.TaskMainData> _dictMapTaskUIState = [];

    /// <summary>The task of a map; null for none.</summary>
    public RespCommon.TaskMainData? GetTaskMapData(object id) => _dictMapTask.GetValueOrDefault($"{id}");

    public RespCommon.TaskSubData? GetTaskMapSubData(object mainId, object subId) => Goal(GetTaskMapData(mainId), subId);

    static RespCommon.TaskSubData? Goal(RespCommon.TaskMainData? task, object id) =>
        Array.Find(task?.taskSubs ?? [], goal => goal.taskSubId == $"{id}");

    public RespCommon.TaskMainData? GetTaskMapUIState(object id) => _dictMapTaskUIState.GetValueOrDefault($"{id}");

    public void SetTaskMapUIStateWhenRefreshView(object id)
    {
        if (GetTaskMapData(id) is not { } task) return;
        _dictMapTaskUIState[$"{id}"] = new()
        {
            taskMainId = task.taskMainId,
            status = task.status,
            taskSubs = [.. (task.taskSubs ?? []).Select(static goal => new RespCommon.TaskSubData
            {
                taskMainId = goal.taskMainId, taskSubId = goal.taskSubId, status = goal.status, current = goal.current
            })]
        };
    }

    void _UpdateMapTask(RespCommon.TaskMainData data) => _dictMapTask[data.taskMainId] = data;

    void _OnTaskMapCreate(RespTaskMapCreate push)
    {
        _UpdateMapTask(push.data);
        SetTaskMapUIStateWhenRefreshView(push.data.taskMainId);
        DispatchEvent(EVENT_TASKMAP_UPDATE);
    }

    void _OnTaskMapUpdate(RespTaskMapUpdate push)
    {
        if (GetTaskMapData(push.data.taskMainId) is { } task) task.status = push.data.status;
        DispatchEvent(EVENT_TASKMAP_UPDATE);
    }

    void _OnTaskMapSubUpdate(RespTaskMapSubUpdate push)
    {
        if (GetTaskMapData(push.data.taskMainId) is not { } task) return;
        Replace(task.taskSubs, push.data, all: true);
        GUIManager.Instance.WhenFree(() => CheckTaskMapViewOpen()).Forget(); // not in the middle of the work that reached it
        DispatchEvent(EVENT_TASKMAP_SUB_UPDATE, push.data.taskMainId, push.data.taskSubId);
    }

    /// <summary>Shows the task of this map if something of it can be claimed. Returns whether its window is open.</summary>
    public bool CheckTaskMapViewOpen()
    {
        if (moduleView.GetLayout(LayoutType.TaskMapView) is { isShow: true }) return true;
        string map = moduleMap.curMapId;
        if (GetTaskMapData(map) is not { } task
                || (task.status != TaskState.DONE && task.taskSubs?.Any(static goal => goal.status == TaskState.DONE) != true))
            return false;
        TaskMapView.ShowTaskMap(map);
        return true;
    }

    public async Task<bool> GetTaskMapReward(object id)
    {
        if (moduleNet.IsWaiting<ReqGetTaskMapReward>()) return false; // one prize at a time, whichever map it is for
        if (await moduleNet.SendAsync(new ReqGetTaskMapReward($"{id}")) is not { } reply) return false;
        GUIManager.Instance.HideLayout(LayoutType.TaskMapView);
        ShowWon(reply);
        SetTaskMapUIStateWhenRefreshView(id);
        return true;
    }

    static void ShowWon(RespGetCommonReward reply) =>
        ClaimRewardsView.Show(reply.rewards?.AsPlayerDropOutList() ?? [], show_mask: true, null, QMConfig.MAPITEM_TYPE_ITEM);

    /// <summary>Claims the reward of a goal, but doesn't show it: the window lets it fly.</summary>
    public async Task<bool> GetTaskMapSubReward(object mainId, object subId) =>
        await moduleNet.DoOnceAsync(new ReqGetTaskMapSubReward($"{mainId}", $"{subId}")) is not null;
}
