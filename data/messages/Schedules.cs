namespace Town;

public partial class RespCommon
{
    /// <summary>One timed activity: when it runs, and its template, which only the server has.</summary>
    public class OperationScheduleData
    {
        public string scheduleId = "", actId = "";
        public int status = -1, preStartTime = -1, startTime = -1, endTime = -1, showEndTime = -1, isDailyRefresh = -1;
        public int order = -1;
        public ActTpl? actTpl;
        public ActScoreRewardTpl? actScoreRewardTpl;
        public ActRankRewardTpl? actGlobalRankRewardTpl, actGroupRankRewardTpl;
        public int singleShow = -1;

        /// <summary>Running ones first, by their end, then the others by their start. The sums wrap around and keep that order.</summary>
        public int ShowOrder => unchecked(status == QMConfig.ACTIVITY_OPEN ? endTime + 1000000000 : startTime + 2000000000);
    }

    public class ActTpl
    {
        public string id = "", name = "", nameId = "", actDesc = "", background = "", npcIcon = "", npcIconPos = "";
        public string? logic;
        public string openNoticeId = "", scoreIcon = "", scoreName = "", paraname1 = "";
        public string? para1;
        public string paraname2 = "";
        public string? para2;
        public string paraname3 = "";
        public string? para3;
        public TargetList[] targetList;
        public ActivityRewardShow[] rewardShowList;
        public string[] rewardShowImage;
        public string rewardShowGoLogic = "", rewardShowGoParam = "";
        public int minLevel, showLevel, notShow;

        public string? GetParam(string name) =>
            name == paraname1 ? para1 : name == paraname2 ? para2 : name == paraname3 ? para3 : null;

        /// <summary>The map on which it takes place; the first if there are several.</summary>
        public int GetMapId() => GetParam("mapId")?.Split('|')[0].ToInt() ?? 0;
    }

    public class TargetList
    {
        public string icon = "", desc = "";
        public string? goLogic, goParam;
    }

    public class ActivityRewardShow
    {
        public int x, y;
        public string desc = "";
    }

    public class ActScoreRewardTpl
    {
        public string id = "";
        public int rewardType;
        public RewardTargetList[] targetList;
    }

    public class RewardTargetList : WithRewards
    {
        public string? rewardId;
        public int score;
        public string[] icon;
    }

    public class ActRankRewardTpl
    {
        public string id;
        public ActRankRewardList[] list;
    }

    public class ActRankRewardList : WithRewards
    {
        public int start, end;
        public string[] icon;
        public string rankDesc = "", chestDesc = "";
    }

    public class UpdateOperationActivityScore { public OperationActivityScore data; }

    public class OperationActivityScore
    {
        public string scheduleId = "";
        public int score;
    }
}

[Answers("getOperationActivityList")]
public class RespUpdateOperationScheduleData : RespBase { public RespCommon.OperationScheduleData[] list; }

[Pushed("updateOperationScheduleData")]
public class RespOprationData { public RespCommon.OperationScheduleData data; }

[Answers("getOperationActivityScoreRewardInfo")]
public class RespOperationActivityScoreRewardInfo { public OperationActivityScoreRewardData[] data; }

public class OperationActivityScoreRewardData
{
    public string scheduleId = "";
    public int score, lastScore, groupRank, globalRank;
    public int[] targetReward = [];
    public int groupReward, globalReward;
}

[Answers("getOperationRankData")]
public class RespOperationRankData { public UserRankData[] data; }
