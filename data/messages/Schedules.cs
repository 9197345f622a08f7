using System.Runtime.CompilerServices;

namespace Town;

public sealed record ReqGetOperationActivityList : Request<RespUpdateOperationScheduleData>;

public sealed record ReqGetOperationRankData(string scheduleId, int type) : Request<RespOperationRankData>;
public sealed record ReqGetOperationActivityRankReward(string scheduleId, int type) : Request<RespGetCommonReward>;

public sealed record ReqGetOperationActivityScoreRewardInfo : Request<RespOperationActivityScoreRewardInfo>;
/// <summary>Claims all chests up to the player's score, after the end of an event.</summary>
public sealed record ReqGetOperationActivityAfterScoreReward(string scheduleId) : Request<RespGetCommonReward>;
/// <summary>Claims a single chest during an event.</summary>
public sealed record ReqGetOperationActivityScoreReward(string scheduleId, int index) : Request<RespGetCommonReward>;
/// <summary>Reports a finished order.</summary>
public sealed record ReqFinishMarathonOrder(string scheduleId) : Request;

/// <summary>How far a timed activity is.</summary>
public static class ActivityState
{
    /// <summary>Not there at all, or only announced.</summary>
    public const int NONE = QMConfig.ACTIVITY_NOT_OPEN, PENDING = QMConfig.ACTIVITY_PRE_OPEN;

    public const int RUNNING = QMConfig.ACTIVITY_OPEN;

    /// <summary>Ended, but still shown for its rewards.</summary>
    public const int ENDED = QMConfig.ACTIVITY_END_SHOW;

    public const int OVER = QMConfig.ACTIVITY_CLOSE;
}

public partial class RespCommon
{
    /// <summary>One timed activity: when it runs, and its template, which only the server has.</summary>
    public class OperationScheduleData
    {
        /// <summary>This run of the activity.</summary>
        public string scheduleId = "";
        /// <summary>Its row of ActTemplate.</summary>
        public string actId = "";
        /// <summary>One of <see cref="ActivityState"/>.</summary>
        public int status = -1;
        /// <summary>Announced from.</summary>
        public int preStartTime = -1;
        public int startTime = -1, endTime = -1;
        /// <summary>Rewards can be claimed until.</summary>
        public int showEndTime = -1;
        /// <summary>Free: nothing reads it.</summary>
        public int isDailyRefresh = -1;
        /// <summary>Among activities with the same ShowOrder.</summary>
        public int order = -1;
        public ActTpl? actTpl;
        public ActScoreRewardTpl? actScoreRewardTpl;
        /// <summary>For places in the whole town.</summary>
        public ActRankRewardTpl? actGlobalRankRewardTpl;
        /// <summary>For places among neighbours.</summary>
        public ActRankRewardTpl? actGroupRankRewardTpl;
        /// <summary>Free: nothing reads it.</summary>
        public int singleShow = -1;

        /// <summary>Running ones first, by their end, then the others by their start. The sums wrap around and keep that order.</summary>
        public int ShowOrder => unchecked(status == ActivityState.RUNNING ? endTime + 1000000000 : startTime + 2000000000);
    }

    /// <summary>How an activity looks to the player. Pictures are written "bundle|name", texts by their keys.</summary>
    public class ActTpl
    {
        public string id = "", name = "", nameId = "", actDesc = "", background = "", npcIcon = "";
        /// <summary>"x|y".</summary>
        public string npcIconPos = "";
        /// <summary>QMConfig.LOGIC_ACTIVITY_*.</summary>
        public string? logic;
        /// <summary>Free: nothing reads it.</summary>
        public string openNoticeId = "";
        public string scoreIcon = "";
        /// <summary>Free: nothing reads it.</summary>
        public string scoreName = "";
        public string paraname1 = "";
        public string? para1;
        public string paraname2 = "";
        public string? para2;
        public string paraname3 = "";
        public string? para3;

        /// <summary>What there is to do.</summary>
        public TargetList[] targetList;

        /// <summary>Places to tap on the picture that announces it.</summary>
        public ActivityRewardShow[] rewardShowList;
        /// <summary>A picture that announces it.</summary>
        public string[] rewardShowImage;
        /// <summary>The button on that picture: QMConfig.GO_LOGIC_*.</summary>
        public string rewardShowGoLogic = "";
        /// <summary>The parameter of rewardShowGoLogic.</summary>
        public string rewardShowGoParam = "";

        /// <summary>The level to take part.</summary>
        public int minLevel;
        /// <summary>The level to see it.</summary>
        public int showLevel;
        /// <summary>1: isn't in the list of activities.</summary>
        public int notShow;

        public string? GetParam(string name) =>
            name == paraname1 ? para1 : name == paraname2 ? para2 : name == paraname3 ? para3 : null;

        /// <summary>The map on which it takes place; the first if there are several.</summary>
        public int GetMapId() => mapId?.Split('|')[0].ToInt() ?? 0;

        // ---- parameters: a property for each, as in NamedParameters

        string? Text([CallerMemberName] string name = "") => GetParam(name);

        /// <summary>OperateMap, ScoreRank: the map, or several with "|" between them.</summary>
        public string? mapId => Text();
        /// <summary>OperateMap: the building that everybody builds together.</summary>
        public string? unionBuildingId => Text();
        /// <summary>1: only for members of a guild.</summary>
        public int isGuild => Text().ToInt();

        /// <summary>GuildActivity, GuildMine, SeasonPass: the season's row.</summary>
        public string? seasonId => Text();
        /// <summary>SeasonPass: "ActivitySeason" if it belongs to an event.</summary>
        public string? kind => Text() ?? para2;
        /// <summary>SlotMachine: from SlotMachineTemplate.</summary>
        public string? configId => Text();
        /// <summary>LimitStore: from LimitStoreTemplate.</summary>
        public string? storeId => Text();
        /// <summary>Maze: from MazeTemplate.</summary>
        public string? mazeId => Text() ?? para1;
        /// <summary>OrderBoard: from OrderBoardActivityTemplate.</summary>
        public string? activity => Text() ?? para1;

        /// <summary>GiftSign: the gifts, from ActivitySignUpRewardTemplate, and the texts over them.</summary>
        public string? groupId => Text() ?? para1;
        /// <inheritdoc cref="groupId"/>
        public string? title => Text() ?? para2;
        /// <inheritdoc cref="groupId"/>
        public string? text => Text() ?? para3;

        /// <summary>PayPreferential: what is in the sale, from PayPreferentialTemplate.</summary>
        public string? libId => Text() ?? para1;
        /// <summary>MarketDiscount: the percent that are left of prices at the market's stalls.</summary>
        public int percent => (Text() ?? para1).ToInt();
        /// <summary>MarketDiscount: the percent that are left of what the trader asks.</summary>
        public int traderPercent => (Text() ?? para2).ToInt();
        /// <summary>MarketDiscount: what is only sold meanwhile, from MarketGoodsTemplate.</summary>
        public string? marketLibId => Text() ?? para3;
    }

    public class TargetList
    {
        public string icon = "", desc = "";
        /// <summary>Where the button leads: QMConfig.GO_LOGIC_*.</summary>
        public string? goLogic;
        /// <summary>"map" or "map|what to look for there".</summary>
        public string? goParam;
    }

    public class ActivityRewardShow
    {
        /// <summary>From the middle of the picture.</summary>
        public int x, y;
        public string desc = "";
    }

    public class ActScoreRewardTpl
    {
        public string id = "";
        /// <summary>1: each chest can be opened as soon as it is reached; otherwise all of them after the end.</summary>
        public int rewardType;
        /// <summary>See ScoreTargets.</summary>
        public RewardTargetList[] targetList;
    }

    public class RewardTargetList : WithRewards
    {
        /// <summary>Free: nothing reads it.</summary>
        public string? rewardId;
        /// <summary>0: at the same distance as the one before.</summary>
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
        /// <summary>Places.</summary>
        public int start, end;
        public string[] icon;
        /// <summary>Text keys.</summary>
        public string rankDesc = "", chestDesc = "";
    }

    /// <summary>The player has won points.</summary>
    [Pushed("updateOperationActivityScore")]
    public class UpdateOperationActivityScore { public OperationActivityScore data; }

    public class OperationActivityScore
    {
        public string scheduleId = "";
        public int score;
    }
}

public class RespUpdateOperationScheduleData : RespBase { public RespCommon.OperationScheduleData[] list; }

[Pushed("updateOperationScheduleData")]
public class RespOprationData { public RespCommon.OperationScheduleData data; }

public class RespOperationActivityScoreRewardInfo { public OperationActivityScoreRewardData[] data; }

public class OperationActivityScoreRewardData
{
    public string scheduleId = "";
    public int score;
    /// <summary>The client's own note of the score before.</summary>
    public int lastScore;
    public int groupRank, globalRank;
    /// <summary>[1] once all chests for the score were opened together.</summary>
    public int[] targetReward = [];
    /// <summary>1: the reward for that place was taken.</summary>
    public int groupReward, globalReward;
}

public class RespOperationRankData { public UserRankData[] data; }
