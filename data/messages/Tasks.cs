namespace Town;

public sealed record ReqGetDailyTaskData : Request<RespCommonGetData<RespCommon.DailyTask>>;
public sealed record ReqDeleteDailyTask(string taskSubId) : Request<RespEndDailyTask>;
public sealed record ReqGetDailyTaskReward(string taskSubId, int isAd) : Request<RespEndDailyTask>;

public sealed record ReqGetTaskData : Request<RespGetTaskData>;
public sealed record ReqGetTaskScoreData : Request<RespGetTaskScoreData>;
public sealed record ReqGetTaskMapData : Request<RespGetTaskMapData>;
public sealed record ReqGetNpcTaskData : Request<RespGetNpcTaskData>;
public sealed record ReqGetReproductionTaskData : Request<RespGetTaskMapData>;

public sealed record ReqGetReproductionTaskReward(string taskMainId) : Request<RespGetCommonReward>;
public sealed record ReqGetReproductionTaskSubReward(string taskMainId, string taskSubId) : Request<RespGetCommonReward>;

public sealed record ReqGetTaskMapReward(string taskMainId) : Request<RespGetCommonReward>;
/// <summary>Claims the reward of a single goal.</summary>
public sealed record ReqGetTaskMapSubReward(string taskMainId, string taskSubId) : Request<RespGetCommonReward>;

/// <summary>Reports that the player has heard a wish, whose time then begins.</summary>
public sealed record ReqNpcTaskOpenStory(string taskId) : Request<RespNpcTaskFinishStory>;
/// <summary>Hands over what somebody wished for.</summary>
public sealed record ReqNpcTaskSubmitItemStory(string taskId) : Request<RespGetCommonReward>;

public sealed record ReqGetTaskReward(string taskMainId, Dictionary<string, int> convertRewards) : Request;
/// <summary>Ends a goal of a task at once, for gems.</summary>
public sealed record ReqTaskSubFinish(string taskMainId, string taskSubId) : Request;

public sealed record ReqGetTaskScoreReward(string taskMainId, int index, Dictionary<string, int> convertReward)
    : Request<RespGetTaskScoreReward>;

public sealed record ReqGetNpcHomeData : Request<RespCommon.RespNPCHomeData>;

/// <summary>How far a task or one of its goals is.</summary>
public static class TaskState
{
    public const int LOCKED = QMConfig.TASK_STAUTS_LOCK, DOING = QMConfig.TASK_STATUS_DOING;

    /// <summary>Done, and its reward still waits.</summary>
    public const int DONE = QMConfig.TASK_STATUS_DONE;

    public const int REWARDED = QMConfig.TASK_STATUS_REWARD, OVER = QMConfig.TASK_STATUS_CLOSE;
}

public partial class RespCommon
{
    /// <summary>A task and its goals. Its row is in TaskMainTemplate, TaskMapTemplate or ReproductionTaskTemplate.</summary>
    public class TaskMainData
    {
        public string taskMainId = "";
        /// <summary>One of <see cref="TaskState"/>, as in this whole file unless a comment says otherwise.</summary>
        public int status = TaskState.DOING;
        public TaskSubData[]? taskSubs;
    }

    public class TaskSubData
    {
        public string taskMainId = "", taskSubId = "";
        public int status, current;
        /// <summary>If a building is to be finished: the stage at which one stands.</summary>
        public string param = "";
    }

    public class TaskMainUpdateData
    {
        public string taskMainId = "";
        public int status;
    }

    /// <summary>The tasks of an event's map, which bring points.</summary>
    public class TaskScoreData
    {
        /// <summary>A row of TaskScoreTemplate.</summary>
        public string taskMainId = "";
        public int status;
        /// <summary>For each reward for points, QMConfig.TASKSCORE_REWARD_STATUS_*.</summary>
        public int[] rewardStatus;
        public int point;
        public TaskSubData[]? taskSubs;
    }

    [Pushed("dailyTaskUpdate", InData = true)]
    public class DailyTask
    {
        /// <summary>A row of DailyTaskTemplate.</summary>
        public string taskSubId = "";
        public int current;
        /// <summary>QMConfig.DAILY_TASK_STATUS_*.</summary>
        public int status;
        /// <summary>How much of each of its rewards it brings to this player.</summary>
        public int[] rewardNums;
    }

    /// <summary>What somebody who visits the town wishes for.</summary>
    public class NPCTaskData
    {
        /// <summary>The values of <see cref="status"/>. Only a wish that the player has promised runs.</summary>
        public const int LOCKED = QMConfig.NPCTASK_STATUS_LOCK, OFFERED = QMConfig.NPCTASK_STATUS_OPEN,
            RUNNING = QMConfig.NPCTASK_STATUS_DOING, OVER = QMConfig.NPCTASK_STATUS_CLOSE;

        /// <summary>A row of NPCTaskTemplate.</summary>
        public string taskId = "";
        /// <summary>LOCKED, OFFERED, RUNNING or OVER.</summary>
        public int status;
        public int endTime;
    }

    public class RespNPCHomeData { public NPCHomeData data; }

    /// <summary>Granny's town: see <see cref="RespEnterMap"/>. The hearts are as in <see cref="OtherAccount"/>.</summary>
    public class NPCHomeData
    {
        public int liked, setLiked;
        public RespGetOrderShipData orderShipData;
        public FreighterData[] freighterData;
        public RespBuildPlace[] buildingPlaceData;
    }
}

/// <summary>All daily tasks, when there are new ones.</summary>
[Pushed("dailyTaskDataUpdate")]
public class RespDailyTaskDataUpdate : RespCommonGetData<RespCommon.DailyTask>;

public class RespEndDailyTask : RespGetCommonReward
{
    /// <summary>As in DailyTask.</summary>
    public int? status;
}

public class RespGetTaskData : RespBase { public RespCommon.TaskMainData[] data; }

public class RespGetTaskScoreData : RespBase { public RespCommon.TaskScoreData[] data; }

public class RespGetTaskMapData : RespBase { public RespCommon.TaskMainData[] data; }

public class RespGetNpcTaskData : RespBase { public RespCommon.NPCTaskData? data; }

[Pushed("taskCreate")]
public class RespTaskCreate : RespBase { public RespCommon.TaskMainData data; }

[Pushed("taskMainUpdate")]
public class RespTaskMainUpdate : RespBase { public RespCommon.TaskMainUpdateData data; }

[Pushed("taskSubUpdate")]
public class RespTaskSubUpdate : RespBase { public RespCommon.TaskSubData data; }

[Pushed("reproductionTaskCreate"), Pushed("taskMapCreate")]
public class RespTaskMapCreate : RespBase { public RespCommon.TaskMainData data; }

[Pushed("reproductionTaskUpdate"), Pushed("taskMapUpdate")]
public class RespTaskMapUpdate : RespBase { public RespCommon.TaskMainUpdateData data; }

[Pushed("reproductionTaskSubUpdate"), Pushed("taskMapSubUpdate")]
public class RespTaskMapSubUpdate : RespBase { public RespCommon.TaskSubData data; }

[Pushed("taskScoreCreate")]
public class RespTaskScoreCreate : RespBase { public RespCommon.TaskScoreData data; }

[Pushed("taskScoreMainUpdate")]
public class RespTaskScoreMainUpdate : RespCommon { public RespCommon.TaskScoreData data; }

[Pushed("taskScoreSubUpdate")]
public class RespTaskScoreSubUpdate : RespBase { public RespCommon.TaskSubData data; }

public class RespGetTaskScoreReward : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>Which reward it was.</summary>
    public int index;
}

[Pushed("npcTaskUpdate")]
public class RespNpcTaskUpdate : RespBase { public RespCommon.NPCTaskData data; }

public class RespNpcTaskFinishStory : RespBase
{
    /// <summary>As in NPCTaskData.</summary>
    public int status;
}

/// <summary>Tasks that ended because their map did.</summary>
[Pushed("finishTaskOfMapUsed")]
public class RespFinishTaskOfMapUsed : RespBase
{
    public string mapId;
    public string[] finishTaskIds;
}
