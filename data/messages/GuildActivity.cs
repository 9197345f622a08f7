namespace Town;

public partial class RespCommon
{
    /// <summary>An entry of the task board that can be told from the others when the board is read again.</summary>
    public interface IGetHash
    {
        string GetHash();
    }

    /// <summary>What a member does in the contest. Replies to "guildGetActivityData", and comes with "guildUpdateActivityData".</summary>
    public class RespGuildActData
    {
        public string taskId = "", logicTaskId = ""; // rows of GuildActivityTaskTemplate: the task taken, and what a random one has become
        public int time, curr; // until when it must be done, and how far it is
        public int score, getTaskNum, buyTaskNum; // in this round: points, tasks taken, and tasks bought in addition
        public int status; // QMConfig.GUILD_ACT_JOIN_STATUS_*
        public int guildStatus; // 1: the player's guild takes part
    }

    /// <summary>What a round has brought the guild.</summary>
    public class RespGuildActRewardData
    {
        public int times, score, rank; // times: the round, counted from 0
        public int status, rankStatus; // the chests for the score, and the reward for the place: QMConfig.GUILD_ACT_REWARD_STATUS_*
    }

    /// <summary>The client's note of the guild's place in the season, from <see cref="RespGuildGetActivityRewardData"/>.</summary>
    public class RespGuildActGlobalRankInfo { public int globalRank, globalRankStatus; }

    /// <summary>A place on the task board.</summary>
    public class RespGuildActWaitTask : IGetHash
    {
        public int index;
        public string taskId = ""; // empty: there is no task
        public int status, time; // QMConfig.GUILD_ACT_TASK_STATUS_*, and until when the task is reserved or missing
        public string retainPlayerId = ""; // who has reserved it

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
        public int index; // the number of the entry
        public string taskId = "", logicTaskId = "";
        public int type; // QMConfig.GUILD_ACT_LOG_TYPE_*
    }

    /// <summary>A place on the task board that the player can't reserve again before a time.</summary>
    public class RespGuildActRetain { public int index, time; }

    /// <summary>A guild in the race of this round.</summary>
    public class RespGuildActGroupRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel, score;
        public int[] scoreList; // the score after each day, then that of now
        public int isDismiss; // 1: the guild no longer exists
    }

    /// <summary>A guild in the ranking of the season.</summary>
    public class RespGuildActGlobalRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel;
        public long score; // of its two best rounds: the resTotalScore of RespGuildActHistory
        public int isDismiss; // 1: the guild no longer exists
    }

    /// <summary>What was in a chest for the score, counted from 0.</summary>
    public class RespGuildActScoreReward
    {
        public int index;
        public DropInfo[] itemDrop;
    }

    /// <summary>What a member has done in this round; see <see cref="RespGuildActData"/>. Replies to "guildGetTaskStatistics".</summary>
    public class RespGuildActTaskStastic
    {
        public string playerId = "", name = "";
        public int level, score, getTaskNum, buyTaskNum, delTaskTimes, lastScoreTime, status; // delTaskTimes: tasks taken off the board
    }

    /// <summary>A round of the season. Replies to "guildGetAllActivityData".</summary>
    public class RespGuildActHistory
    {
        public int times, level, playerNum, score, scoreRewardNum, rank, delTaskTimes; // scoreRewardNum: chests; -1: the client counts them
        public float resScore, resRankReward, resPlayer, resDelTask; // points for score, place and members, and what deleted tasks take off
        public long resTotalScore; // all of that together, times 10000
    }

    /// <summary>The cups that a guild has won in a league: gold, silver and bronze. Replies to "guildGetAchievement".</summary>
    public class RespGuildActAchieve { public int level, num1, num2, num3; }

    /// <summary>How often the player has bought something in the guild's shop, a row of GuildGoodsTemplate.</summary>
    public class RespGuildActShopData
    {
        public string goodsId = "";
        public int buyTimes;
    }
}

/// <summary>The task board. A push brings only the entries that have changed.</summary>
[Answers("guildGetActivityTaskData")]
[Pushed("guildUpdateActivityTaskData")]
public class RespGuildGetActivityTaskData
{
    public RespCommon.RespGuildActWaitTask[] taskList;
    public RespCommon.RespGuildActTasking[] taskings;
    public RespCommon.RespGuildActTaskLog[] taskLogs;
    public RespCommon.RespGuildActRetain[] retainList;
}

[Answers("guildGetActivityRewardData")]
[Pushed("guildUpdateActivityRewardData")]
public class RespGuildGetActivityRewardData
{
    public RespCommon.RespGuildActRewardData[] data;
    public int globalRank, globalRankStatus; // the guild's place in the season, and its reward: QMConfig.GUILD_ACT_REWARD_STATUS_*
}

[Answers("guildStartTask")]
public class RespGuildStartTask : RespBase
{
    public string taskId = "", logicTaskId = ""; // as in RespGuildActData
    public int time, curr, getTaskNum;
    public string lastRetainIndex = ""; // the place that the player had reserved until now, if any, and when they can do so again
    public int lastRetainTime;
}

[Answers("guildFinishTask")]
public class RespGuildFinishTask : RespGetCommonReward
{
    public string taskId = "", logicTaskId = ""; // as in RespGuildActData
    public int time, curr, score;
}

[Answers("guildBuyShopItem")]
public class RespGuildBuyShopItem : RespGetCommonReward { public int buyTimes; }

[Answers("guildGetActivityGroupRankReward")]
public class RespGuildGetActivityGroupRankReward : RespGetCommonReward
{
    public int oldLevel, level; // the guild's league before and after the round
}
