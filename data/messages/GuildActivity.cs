namespace Town;

public partial class RespCommon
{
    /// <summary>An entry of the task board that can be told from the others when the board is read again.</summary>
    public interface IGetHash
    {
        string GetHash();
    }

    public class RespGuildActData
    {
        public string taskId = "", logicTaskId = "";
        public int time, curr, score, getTaskNum, buyTaskNum, status, guildStatus;
    }

    public class RespGuildActRewardData { public int times, score, rank, status, rankStatus; }

    public class RespGuildActGlobalRankInfo { public int globalRank, globalRankStatus; }

    public class RespGuildActWaitTask : IGetHash
    {
        public int index;
        public string taskId = "";
        public int status, time;
        public string retainPlayerId = "";

        public string GetHash() => "waitTask@" + index;

        public RespGuildActWaitTask Clone() => (RespGuildActWaitTask)MemberwiseClone();
    }

    public class RespGuildActTasking : IGetHash
    {
        public string playerId = "", taskId = "", logicTaskId = "";
        public int time;

        public string GetHash() => "recvTask@" + playerId;
    }

    public class RespGuildActTaskLog
    {
        public int index;
        public string taskId = "", logicTaskId = "";
        public int type;
    }

    public class RespGuildActRetain { public int index, time; }

    public class RespGuildActGroupRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel, score;
        public int[] scoreList;
        public int isDismiss;
    }

    public class RespGuildActGlobalRankData
    {
        public int rank;
        public string guildId = "", name = "", badge = "";
        public int guildLevel;
        public long score;
        public int isDismiss;
    }

    public class RespGuildActScoreReward
    {
        public int index;
        public DropInfo[] itemDrop;
    }

    public class RespGuildActTaskStastic
    {
        public string playerId = "", name = "";
        public int level, score, getTaskNum, buyTaskNum, delTaskTimes, lastScoreTime, status;
    }

    public class RespGuildActHistory
    {
        public int times, level, playerNum, score, scoreRewardNum, rank, delTaskTimes;
        public float resScore, resRankReward, resPlayer, resDelTask;
        public long resTotalScore;
    }

    public class RespGuildActAchieve { public int level, num1, num2, num3; }

    public class RespGuildActShopData
    {
        public string goodsId = "";
        public int buyTimes;
    }
}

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
    public int globalRank, globalRankStatus;
}

[Answers("guildStartTask")]
public class RespGuildStartTask : RespBase
{
    public string taskId = "", logicTaskId = "";
    public int time, curr, getTaskNum;
    public string lastRetainIndex = "";
    public int lastRetainTime;
}

[Answers("guildFinishTask")]
public class RespGuildFinishTask : RespGetCommonReward
{
    public string taskId = "", logicTaskId = "";
    public int time, curr, score;
}

[Answers("guildBuyShopItem")]
public class RespGuildBuyShopItem : RespGetCommonReward { public int buyTimes; }

[Answers("guildGetActivityGroupRankReward")]
public class RespGuildGetActivityGroupRankReward : RespGetCommonReward { public int oldLevel, level; }
