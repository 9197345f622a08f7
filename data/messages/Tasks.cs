namespace Town;

public partial class RespCommon
{
    public class TaskMainData
    {
        public string taskMainId = "";
        public int status = 1;
        public TaskSubData[]? taskSubs;
    }

    public class TaskSubData
    {
        public string taskMainId = "", taskSubId = "";
        public int status, current;
        public string param = "";
    }

    public class TaskMainUpdateData
    {
        public string taskMainId = "";
        public int status;
    }

    public class TaskScoreData
    {
        public string taskMainId = "";
        public int status;
        public int[] rewardStatus;
        public int point;
        public TaskSubData[]? taskSubs;
    }

    [Answers("getDailyTaskData")]
    [Pushed("dailyTaskUpdate", "dailyTaskDataUpdate")]
    public class DailyTask
    {
        public string taskSubId = "";
        public int current, status;
        public int[] rewardNums;
    }

    public class NPCTaskData
    {
        public string taskId = "";
        public int status, endTime;
    }

    public class RespNPCHomeData { public NPCHomeData data; }

    public class NPCHomeData
    {
        public int liked, setLiked;
        public RespGetOrderShipData orderShipData;
        public FreighterData[] freighterData;
        public RespBuildPlace[] buildingPlaceData;
    }
}

[Answers("getTaskData")]
public class RespGetTaskData : RespBase { public RespCommon.TaskMainData[] data; }

[Answers("getTaskScoreData")]
public class RespGetTaskScoreData : RespBase { public RespCommon.TaskScoreData[] data; }

[Answers("getReproductionTaskData", "getTaskMapData")]
public class RespGetTaskMapData : RespBase { public RespCommon.TaskMainData[] data; }

[Answers("getNpcTaskData")]
public class RespGetNpcTaskData : RespBase { public RespCommon.NPCTaskData data; }

[Pushed("taskCreate")]
public class RespTaskCreate : RespBase { public RespCommon.TaskMainData data; }

[Pushed("taskMainUpdate")]
public class RespTaskMainUpdate : RespBase { public RespCommon.TaskMainUpdateData data; }

[Pushed("taskSubUpdate")]
public class RespTaskSubUpdate : RespBase { public RespCommon.TaskSubData data; }

[Pushed("reproductionTaskCreate", "taskMapCreate")]
public class RespTaskMapCreate : RespBase { public RespCommon.TaskMainData data; }

[Pushed("reproductionTaskUpdate", "taskMapUpdate")]
public class RespTaskMapUpdate : RespBase { public RespCommon.TaskMainUpdateData data; }

[Pushed("reproductionTaskSubUpdate", "taskMapSubUpdate")]
public class RespTaskMapSubUpdate : RespBase { public RespCommon.TaskSubData data; }

[Pushed("taskScoreCreate")]
public class RespTaskScoreCreate : RespBase { public RespCommon.TaskScoreData data; }

[Pushed("taskScoreMainUpdate")]
public class RespTaskScoreMainUpdate : RespCommon { public RespCommon.TaskScoreData data; }

[Pushed("taskScoreSubUpdate")]
public class RespTaskScoreSubUpdate : RespBase { public RespCommon.TaskSubData data; }

[Answers("getTaskScoreReward")]
public class RespGetTaskScoreReward : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    public int index;
}

[Pushed("npcTaskUpdate")]
public class RespNpcTaskUpdate : RespBase { public RespCommon.NPCTaskData data; }

[Answers("npcTaskOpenStory")]
public class RespNpcTaskFinishStory : RespBase { public int status; }

[Pushed("finishTaskOfMapUsed")]
public class RespFinishTaskOfMapUsed : RespBase
{
    public string mapId;
    public string[] finishTaskIds;
}
