namespace Town;

public partial class RespCommon
{
    /// <summary>One timed activity: when it runs, and its template, which only the server has.</summary>
    public class OperationScheduleData
    {
        public string scheduleId = "", actId = ""; // this run of the activity, and its row of ActTemplate
        public int status = -1; // QMConfig.ACTIVITY_*: announced, running, over, or gone
        public int preStartTime = -1, startTime = -1, endTime = -1, showEndTime = -1; // announced from, and rewards can be claimed until
        public int isDailyRefresh = -1; // free: nothing reads it
        public int order = -1; // among activities with the same ShowOrder
        public ActTpl? actTpl;
        public ActScoreRewardTpl? actScoreRewardTpl;
        public ActRankRewardTpl? actGlobalRankRewardTpl, actGroupRankRewardTpl; // for places in the whole town, and among neighbours
        public int singleShow = -1; // free: nothing reads it

        /// <summary>Running ones first, by their end, then the others by their start. The sums wrap around and keep that order.</summary>
        public int ShowOrder => unchecked(status == QMConfig.ACTIVITY_OPEN ? endTime + 1000000000 : startTime + 2000000000);
    }

    /// <summary>How an activity looks to the player. Pictures are written "bundle|name", texts by their keys.</summary>
    public class ActTpl
    {
        public string id = "", name = "", nameId = "", actDesc = "", background = "", npcIcon = "", npcIconPos = ""; // the position: "x|y"
        public string? logic; // QMConfig.LOGIC_ACTIVITY_*
        public string openNoticeId = "", scoreIcon = "", scoreName = "", paraname1 = ""; // openNoticeId and scoreName are free

        // Parameters by name. Which there are depends on the logic.
        public string? para1;
        public string paraname2 = "";
        public string? para2;
        public string paraname3 = "";
        public string? para3;

        public TargetList[] targetList; // what there is to do

        // A picture that announces it, with places to tap and a button: QMConfig.GO_LOGIC_* and its parameter.
        public ActivityRewardShow[] rewardShowList;
        public string[] rewardShowImage;
        public string rewardShowGoLogic = "", rewardShowGoParam = "";

        public int minLevel, showLevel, notShow; // the level to take part and to see it; notShow 1: isn't in the list of activities

        public string? GetParam(string name) =>
            name == paraname1 ? para1 : name == paraname2 ? para2 : name == paraname3 ? para3 : null;

        /// <summary>The map on which it takes place; the first if there are several.</summary>
        public int GetMapId() => GetParam("mapId")?.Split('|')[0].ToInt() ?? 0;
    }

    public class TargetList
    {
        public string icon = "", desc = "";
        public string? goLogic, goParam; // where the button leads: QMConfig.GO_LOGIC_*, and "map" or "map|what to look for there"
    }

    public class ActivityRewardShow
    {
        public int x, y; // from the middle of the picture
        public string desc = "";
    }

    public class ActScoreRewardTpl
    {
        public string id = "";
        public int rewardType; // 1: each chest can be opened as soon as it is reached; otherwise all of them after the end
        public RewardTargetList[] targetList; // see ScoreTargets
    }

    public class RewardTargetList : WithRewards
    {
        public string? rewardId; // free: nothing reads it
        public int score; // 0: at the same distance as the one before
        public string[] icon;
    }

    public class ActRankRewardTpl
    {
        public string id;
        public ActRankRewardList[] list;
    }

    public class ActRankRewardList : WithRewards
    {
        public int start, end; // places
        public string[] icon;
        public string rankDesc = "", chestDesc = ""; // text keys
    }

    /// <summary>Sent as "updateOperationActivityScore" when the player has won points.</summary>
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
    public int score, lastScore, groupRank, globalRank; // lastScore: the client's own note of the score before
    public int[] targetReward = []; // [1] once all chests for the score were opened together
    public int groupReward, globalReward; // 1: the reward for that place was taken
}

[Answers("getOperationRankData")]
public class RespOperationRankData { public UserRankData[] data; }
