namespace Town;

/// <summary>Everything that the player is asked to do: main tasks, those of maps and farms, goals that give points,
/// and what somebody wishes.</summary>
public sealed partial class ModuleTask : ModuleBase
{
    public const string
        EVENT_TASKMAP_UPDATE = "EVENT_MAP_TASK_UPDATE",
        EVENT_TASKMAP_SUB_UPDATE = nameof(EVENT_TASKMAP_SUB_UPDATE), // task, goal
        EVENT_TASKNPC_UPDATE = nameof(EVENT_TASKNPC_UPDATE),
        EVENT_TASKSCORE_UPDATE = "EVENT_SCORE_TASK_UPDATE",
        EVENT_MAINTASK_DONE_UPDATE = nameof(EVENT_MAINTASK_DONE_UPDATE),
        EVENT_REPRODUCTION_TASK_UPDATE = nameof(EVENT_REPRODUCTION_TASK_UPDATE),
        EVENT_REPRODUCTION_TASK_SUB_UPDATE = nameof(EVENT_REPRODUCTION_TASK_SUB_UPDATE); // goal

    /// <summary>Whether the last task of an event map was done, and the main menu hasn't shown it yet.</summary>
    public bool isPlayFinishActivityMainTaskAni, isPlayFinishActivityScoreTaskAni;

    /// <summary>The tasks as the server sent them, by id; those of maps and farms have the id of their map.</summary>
    readonly Dictionary<string, RespCommon.TaskMainData> _dictTask = [], _dictMapTask = [], _dictReproductionTask = [];
    readonly Dictionary<string, RespCommon.TaskScoreData> _dictScoreTask = [];

    /// <summary>Main tasks whose goals were reached, as far as they matter on the current map.</summary>
    readonly List<string> _finishTaskIDList = [];

    public override void Init()
    {
        WatchState<RespTaskCreate>(_OnTaskCreate);
        WatchState<RespTaskMainUpdate>(_OnTaskMainUpdate);
        WatchState<RespTaskSubUpdate>(_OnTaskSubUpdate);
        WatchState<RespTaskScoreCreate>(_OnTaskScoreCreate);
        WatchState<RespTaskScoreMainUpdate>(_OnUpdateScoreTaskMain);
        WatchState<RespTaskScoreSubUpdate>(_OnUpdateScoreTaskSub);
        WatchState<RespTaskMapCreate>(_OnTaskMapCreate, "taskMapCreate");
        WatchState<RespTaskMapUpdate>(_OnTaskMapUpdate, "taskMapUpdate");
        WatchState<RespTaskMapSubUpdate>(_OnTaskMapSubUpdate, "taskMapSubUpdate");
        WatchState<RespFinishTaskOfMapUsed>(_OnFinishTaskIdsUpdate);
        WatchState<RespNpcTaskUpdate>(_OnNpcTaskUpdate);
        WatchState<RespTaskMapCreate>(_OnReproductionTaskCreate, "reproductionTaskCreate");
        WatchState<RespTaskMapUpdate>(_OnReproductionTaskMainUpdate, "reproductionTaskUpdate");
        WatchState<RespTaskMapSubUpdate>(_OnReproductionTaskSubUpdate, "reproductionTaskSubUpdate");
        WatchEvent(moduleStory, ModuleStory.EVENT_STORY_END, _OnStoryEnd);
        WatchEvent(moduleMap, ModuleMap.EVENT_MAP_INIT_FINISH, _OnEnterMap);
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_FOG_UNLOCK, _OnFogUnlock);
    }

    public override void OnDestroy()
    {
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_FOG_UNLOCK, _OnFogUnlock);
        base.OnDestroy();
    }

    public override void ClearUserCache()
    {
        _dictTask.Clear();
        _dictScoreTask.Clear();
        _dictMapTask.Clear();
        _dictMapTaskUIState.Clear();
        _dictReproductionTask.Clear();
        _finishTaskIDList.Clear();
        _waitingForGetRewardIdList.Clear();
        ForgetNpcTask();
    }

    public override Task<bool> OnGameInit() => Load(
        For(new ReqGetTaskData(), reply =>
        {
            foreach (var task in reply?.data ?? []) _UpdateTask(task);
            _NotifyTaskUpdate("");
        }),
        For(new ReqGetTaskScoreData(), reply => { foreach (var task in reply?.data ?? []) _UpdateScoreTask(task); }),
        For(new ReqGetTaskMapData(), reply =>
        {
            foreach (var task in reply?.data ?? [])
            {
                _UpdateMapTask(task);
                SetTaskMapUIStateWhenRefreshView(task.taskMainId);
            }
            DispatchEvent(EVENT_TASKMAP_UPDATE);
        }),
        For(new ReqGetNpcTaskData(), _InitNpcTaskData),
        For(new ReqGetReproductionTaskData(), reply =>
        {
            foreach (var task in reply?.data ?? []) _UpdateReproductionTask(task);
            DispatchEvent(EVENT_REPRODUCTION_TASK_UPDATE);
        }));

    /// <summary>Replaces the state of a goal. Returns false when the task has no such goal.</summary>
    static bool Replace(RespCommon.TaskSubData[]? goals, RespCommon.TaskSubData state, bool all)
    {
        bool isKnown = false;
        for (int i = 0; i < goals?.Length && (all || !isKnown); i++)
            if (goals[i].taskSubId == state.taskSubId)
            {
                goals[i] = state;
                isKnown = true;
            }
        return isKnown;
    }
}
