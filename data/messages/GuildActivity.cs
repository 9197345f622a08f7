namespace Town;

public sealed record ReqGuildGetActivityData : Request<RespCommon.RespGuildActData>;
public sealed record ReqGuildGetActivityRewardData : Request<RespGuildGetActivityRewardData>;
public sealed record ReqGuildGetActivityTaskData : Request<RespGuildGetActivityTaskData>;
public sealed record ReqGuildGetShopData : Request<RespCommonGetData<RespCommon.RespGuildActShopData>>;

public sealed record ReqGuildStartTask(int index, string taskId) : Request<RespGuildStartTask>;
/// <summary>Reserves a task for the player.</summary>
public sealed record ReqGuildRetainTask(int index, string taskId) : Request<RespGuildRetainTask>;
public sealed record ReqGuildCancelRetainTask(int index) : Request<RespGuildCancelRetainTask>;
public sealed record ReqGuildDeleteTask(int index, string taskId) : Request;
/// <summary>Brings a new task to an empty place at once, for gems.</summary>
public sealed record ReqGuildSpeedTask(int index, int cost) : Request;
public sealed record ReqGuildFinishTask : Request<RespGuildFinishTask>;
/// <summary>Gives up the player's task.</summary>
public sealed record ReqGuildCancelTask : Request;
/// <summary>Buys one more task for this round.</summary>
public sealed record ReqGuildBuyTaskTimes : Request<RespGuildBuyTaskTimes>;
public sealed record ReqGuildGetActivityGroupRankData : Request<RespCommonGetData<RespCommon.RespGuildActGroupRankData>>;
/// <summary>Asks for the best guilds of the season (type 0), or for all.</summary>
public sealed record ReqGuildGetActivityGlobalRankData(int type) : Request<RespCommonGetData<RespCommon.RespGuildActGlobalRankData>>;
public sealed record ReqGuildGetTaskStatistics : Request<RespCommonGetData<RespCommon.RespGuildActTaskStastic>>;
public sealed record ReqGuildGetAllActivityData : Request<RespCommonGetData<RespCommon.RespGuildActHistory>>;
/// <summary>Asks for the cups of a guild.</summary>
public sealed record ReqGuildGetAchievement(string guildId) : Request<RespCommonGetData<RespCommon.RespGuildActAchieve>>;
public sealed record ReqGuildGetActivityScoreReward : Request<RespCommonGetData<RespCommon.RespGuildActScoreReward>>;
public sealed record ReqGuildGetActivityGroupRankReward : Request<RespGuildGetActivityGroupRankReward>;
public sealed record ReqGuildGetActivityGlobalRankReward : Request<RespGetCommonReward>;
public sealed record ReqGuildBuyShopItem(string goodsId) : Request<RespGuildBuyShopItem>;
/// <summary>Says whether the player takes part in the next contest (1) or not (0).</summary>
public sealed record ReqGuildSetActivitySign(int actSign) : Request;

public partial class RespCommon
{
    /// <summary>An entry of the task board that can be told from the others when the board is read again.</summary>
    public interface IGetHash
    {
        string GetHash();
    }

    /// <summary>What the player does in the contest.</summary>
    public class RespGuildActData
    {
        /// <summary>The task taken, a row of GuildActivityTaskTemplate.</summary>
        public string taskId = "";
        /// <summary>What a random task has become, a row of GuildActivityTaskTemplate.</summary>
        public string logicTaskId = "";
        /// <summary>Until when it must be done.</summary>
        public int time;
        /// <summary>How far it is.</summary>
        public int curr;
        /// <summary>Points in this round.</summary>
        public int score;
        /// <summary>Tasks taken in this round.</summary>
        public int getTaskNum;
        /// <summary>Tasks bought in addition in this round.</summary>
        public int buyTaskNum;
        /// <summary>QMConfig.GUILD_ACT_JOIN_STATUS_*.</summary>
        public int status;
        /// <summary>1: the player's guild takes part.</summary>
        public int guildStatus;
    }

    /// <summary>What a round has brought the guild.</summary>
    public class RespGuildActRewardData
    {
        /// <summary>The round, counted from 0.</summary>
        public int times;
        public int score, rank;
        /// <summary>The chests for the score: QMConfig.GUILD_ACT_REWARD_STATUS_*.</summary>
        public int status;
        /// <summary>The reward for the place: QMConfig.GUILD_ACT_REWARD_STATUS_*.</summary>
        public int rankStatus;
    }

    /// <summary>The client's note of the guild's place in the season, from <see cref="RespGuildGetActivityRewardData"/>.</summary>
    public class RespGuildActGlobalRankInfo { public int globalRank, globalRankStatus; }

    /// <summary>A place on the task board.</summary>
    public class RespGuildActWaitTask : IGetHash
    {
        public int index;
        /// <summary>Empty: there is no task.</summary>
        public string taskId = "";
        /// <summary>QMConfig.GUILD_ACT_TASK_STATUS_*.</summary>
        public int status;
        /// <summary>Until when the task is reserved or missing.</summary>
        public int time;
        /// <summary>Who has reserved it.</summary>
        public string retainPlayerId = "";

        public string GetHash() => "waitTask@" + index;

        public RespGuildActWaitTask Clone() => (RespGuildActWaitTask)MemberwiseClone();
    }

    /// <summary>A task that a member is doing; see <see cref="RespGuildActData"/>.</summary>
    public class RespGuildActTasking : IGetHash
    {
        public string playerId = "", taskId = "", logicTaskId = "";
        public int time;

        public string GetHash() => "recvTask@" + playerId;
    }

    /// <summary>What has become of a task.</summary>
    public class RespGuildActTaskLog
    {
        /// <summary>The number of the entry.</summary>
        public int index;
        public string taskId = "", logicTaskId = "";
        /// <summary>QMConfig.GUILD_ACT_LOG_TYPE_*.</summary>
        public int type;
    }

    /// <summary>A place on the task board that the player can't reserve again before a time.</summary>
    public class RespGuildActRetain { public int index, time; }

    /// <summary>A guild in the race of this round.</summary>
    public class RespGuildActGroupRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel, score;
        /// <summary>The score after each day, then that of now.</summary>
        public int[] scoreList;
        /// <summary>1: the guild no longer exists.</summary>
        public int isDismiss;
    }

    /// <summary>A guild in the ranking of the season.</summary>
    public class RespGuildActGlobalRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel;
        /// <summary>Of its two best rounds: the resTotalScore of RespGuildActHistory.</summary>
        public long score;
        /// <summary>1: the guild no longer exists.</summary>
        public int isDismiss;
    }

    /// <summary>What was in a chest for the score, counted from 0.</summary>
    public class RespGuildActScoreReward
    {
        public int index;
        public DropInfo[] itemDrop;
    }

    /// <summary>What a member has done in this round; see <see cref="RespGuildActData"/>.</summary>
    public class RespGuildActTaskStastic
    {
        public string playerId = "", name = "";
        public int level, score, getTaskNum, buyTaskNum;
        /// <summary>Tasks taken off the board.</summary>
        public int delTaskTimes;
        public int lastScoreTime, status;
    }

    /// <summary>A round of the season.</summary>
    public class RespGuildActHistory
    {
        public int times, level, playerNum, score;
        /// <summary>Chests; -1: the client counts them.</summary>
        public int scoreRewardNum;
        public int rank, delTaskTimes;
        /// <summary>Points for the score.</summary>
        public float resScore;
        /// <summary>Points for the place.</summary>
        public float resRankReward;
        /// <summary>Points for the members.</summary>
        public float resPlayer;
        /// <summary>What deleted tasks take off.</summary>
        public float resDelTask;
        /// <summary>All of that together, times 10000.</summary>
        public long resTotalScore;
    }

    /// <summary>The trophies that a guild has won in a league: gold, silver and bronze.</summary>
    public class RespGuildActAchieve { public int level, num1, num2, num3; }

    /// <summary>How often the player has bought something in the guild's shop, a row of GuildGoodsTemplate.</summary>
    public class RespGuildActShopData
    {
        public string goodsId = "";
        public int buyTimes;
    }
}

/// <summary>What has changed in <see cref="RespCommon.RespGuildActData"/>.</summary>
[Pushed("guildUpdateActivityData")]
public class RespGuildUpdateActivityData
{
    public string? taskId, logicTaskId;
    public int? time, curr, score, getTaskNum, buyTaskNum, status, guildStatus;
}

/// <summary>The task board. A push brings only the entries that have changed.</summary>
[Pushed("guildUpdateActivityTaskData", Partial = true)]
public class RespGuildGetActivityTaskData
{
    public RespCommon.RespGuildActWaitTask[] taskList;
    public RespCommon.RespGuildActTasking[] taskings;
    public RespCommon.RespGuildActTaskLog[] taskLogs;
    public RespCommon.RespGuildActRetain[] retainList;
}

[Pushed("guildUpdateActivityRewardData")]
public class RespGuildGetActivityRewardData
{
    public RespCommon.RespGuildActRewardData[] data;
    /// <summary>The guild's place in the season.</summary>
    public int globalRank;
    /// <summary>The reward for that place: QMConfig.GUILD_ACT_REWARD_STATUS_*.</summary>
    public int globalRankStatus;
}

public class RespGuildStartTask : RespBase
{
    /// <summary>As in RespGuildActData.</summary>
    public string taskId = "", logicTaskId = "";
    public int time, curr, getTaskNum;
    /// <summary>The place that the player had reserved until now, if any, and when they can do so again.</summary>
    public string lastRetainIndex = "";
    public int lastRetainTime;
}

public class RespGuildRetainTask : RespBase
{
    /// <summary>As in RespGuildStartTask.</summary>
    public string lastRetainIndex = "";
    public int lastRetainTime;
}

public class RespGuildCancelRetainTask : RespBase
{
    /// <summary>As in RespGuildActRetain.</summary>
    public int time;
}

public class RespGuildBuyTaskTimes : RespBase
{
    /// <summary>As in RespGuildActData.</summary>
    public int? buyTaskNum;
}

public class RespGuildFinishTask : RespGetCommonReward
{
    /// <summary>As in RespGuildActData.</summary>
    public string taskId = "", logicTaskId = "";
    public int time, curr, score;
}

public class RespGuildBuyShopItem : RespGetCommonReward { public int buyTimes; }

public class RespGuildGetActivityGroupRankReward : RespGetCommonReward
{
    /// <summary>The guild's league before the round.</summary>
    public int oldLevel;
    /// <summary>The guild's league after the round.</summary>
    public int level;
}
