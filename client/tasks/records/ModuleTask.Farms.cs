/*
 * Keeps farm tasks in a dictionary whose key is both the task's id and the id of the farm map, so
 * one id finds the record and the stored flag for new tasks. Server pushes create or change the
 * records and send events. The claiming methods send a request and show what was won, but leave
 * the statuses to those pushes.
 */
namespace Town;

// Some maps are copies ("reproductions", or farms) of others, such as the attic. Each family of them has one task.
public sealed partial class ModuleTask
{
    static string FarmMapId => moduleTpl.GetMainMapIdForReproduction(moduleTpl.GetMainMapId(moduleMap.curMapId));

    static string SeenKey(object mapId) => $"ReproductionTask_{moduleUser.userId}_{mapId}";

    public RespCommon.TaskMainData? GetReproductionTaskMainData(object id) => _dictReproductionTask.GetValueOrDefault($"{id}");

    [ForScripts] public RespCommon.TaskSubData? GetReproductionTaskSubData(object mainId, object subId) =>
        Goal(GetReproductionTaskMainData(mainId), subId);

    /// <summary>
    /// A task without goals counts as finished once its own reward is taken. With goals, a single
    /// one that is DONE but not yet claimed holds it back.
    /// </summary>
    public bool FinishReproductionTask(string mapId) =>
        GetReproductionTaskMainData(mapId) is { status: >= TaskState.REWARDED } task
        && (task.taskSubs ?? []).All(static goal => goal.status >= TaskState.REWARDED);

    public void CheckReproductionTaskFinish(string mapId)
    {
        if (FinishReproductionTask(mapId)) Preferences.Set($"finishReproductionTask_{mapId}", Now);
    }

    public bool CanClaimReproductionTaskReward(string mapId) =>
        GetReproductionTaskMainData(mapId) is { } task
        && (task.status == TaskState.DONE || task.taskSubs?.Any(static goal => goal.status == TaskState.DONE) == true);

    public void SetReproductionTaskViewStatus(object mapId, bool isNew)
    {
        Preferences.Set(SeenKey(mapId), isNew ? 0 : 1);
        DispatchEvent(EVENT_REPRODUCTION_TASK_UPDATE);
    }

    public bool IsNewReproductionTask(string mapId) => Preferences.GetInt(SeenKey(mapId)) == 0;

    void _UpdateReproductionTask(RespCommon.TaskMainData data) => _dictReproductionTask[data.taskMainId] = data;

    void _OnReproductionTaskCreate(RespTaskMapCreate push)
    {
        SetReproductionTaskViewStatus(push.data.taskMainId, isNew: true);
        _UpdateReproductionTask(push.data);
        // The flag setter above has already sent this event, but before the task was stored. This
        // one lets listeners find it.
        DispatchEvent(EVENT_REPRODUCTION_TASK_UPDATE);
    }

    void _OnReproductionTaskMainUpdate(RespTaskMapUpdate push)
    {
        // Takes over only the status, so the goals already held stay as they are.
        if (GetReproductionTaskMainData(push.data.taskMainId) is { } task) task.status = push.data.status;
        DispatchEvent(EVENT_REPRODUCTION_TASK_UPDATE);
    }

    void _OnReproductionTaskSubUpdate(RespTaskMapSubUpdate push)
    {
        if (GetReproductionTaskMainData(push.data.taskMainId) is not { } task) return;
        Replace(task.taskSubs, push.data, all: true);
        DispatchEvent(EVENT_REPRODUCTION_TASK_SUB_UPDATE, push.data.taskSubId);
    }

    public async Task<bool> GetReproductionTaskReward(object id)
    {
        if (!await ClaimOnFarm(new ReqGetReproductionTaskReward($"{id}"))) return false;
        GUIManager.Instance.HideLayout(LayoutType.ReproductionTaskView);
        return true;
    }

    public Task<bool> GetReproductionTaskSubReward(object mainId, object subId) =>
        ClaimOnFarm(new ReqGetReproductionTaskSubReward($"{mainId}", $"{subId}"));

    async Task<bool> ClaimOnFarm(Request<RespGetCommonReward> request)
    {
        string farm = FarmMapId; // the player may leave before the answer comes
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return false;
        // This reads the records as they are now, so the time is noted only if pushes have already
        // marked the task and its goals as rewarded.
        CheckReproductionTaskFinish(farm);
        ShowWon(reply);
        return true;
    }
}
