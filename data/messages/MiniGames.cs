namespace Town;

public partial class RespCommon
{
    public class MazeData
    {
        public int finishNum; // maps that are done
        public string mapId = "";
        public int time; // when it was entered. The next two are as in MapRiftData
        public Dictionary<string, Dictionary<string, int>> resourceRandom;
        public Dictionary<string, int> resourceRandom0;
        public string[] goodsIds; // what is for sale, rows of MazeGoodsLibTemplate; empty texts for what was bought
        public int refreshTime; // when there are other goods
    }

    /// <summary>The task of a maze, and its current sub-task. Their status is one of QMConfig.TASK_STATUS_*.</summary>
    public class MazeTaskData
    {
        public string taskMainId = "";
        public int mainStatus;
        public string taskSubId = "";
        public int status, current;
    }

    /// <summary>What the player has painted during an event, as the client packs it.</summary>
    [Answers("getTurkeyDrawData")]
    public class TurkeyDraw { public string scheduleId = "", tplId = "", data = ""; }

    /// <summary>A shelf where colours are sorted into jars.</summary>
    public class RespWaterSortData
    {
        public string mapId, itemId;
        public int status; // QMConfig.WATERSORTING_STATUS_*
        public string? rewardId; // what the last game has brought, a row of WaterSortingRewardTemplate
        public int finishCount;
        public string? taskRewardId; // and what it has brought in addition

        public bool HasPassedBefore() =>
            status == QMConfig.WATERSORTING_STATUS_DONE && !(string.IsNullOrEmpty(rewardId) && string.IsNullOrEmpty(taskRewardId));

        public bool NeedCostItems() => status == QMConfig.WATERSORTING_STATUS_NEW;
    }

    [Answers("flyingCakeInfo")]
    public class RespFlyingCakeData { public RespFlyingCakeScoreInfo[] list; }

    /// <summary>The cake that the player piles up. Replies to "flyingCakePlay".</summary>
    public class RespFlyingCakeScoreInfo
    {
        public string mapId;
        public int score, status, targetScore, totalScore; // CakeRules.RUNNING or OVER; targetScore: up to which total rewards were taken
        public RespFlyingCakeInfo info;
    }

    /// <summary>What helps in this game. Replies to "flyingCakeUseItem".</summary>
    public class RespFlyingCakeInfo
    {
        public int life, lifeTimes; // 1: the next miss is forgiven; and how often that was bought
        public int doubleScore, revive; // layers that still count twice, and how often the player may go on after a miss
    }

    /// <summary>Replies to "flyingCakeGetTargetReward".</summary>
    public class RespFlyingCakeReward
    {
        public int targetScore;
        public RewardsInfo? rewards;
    }
}

[Answers("submitTurkeyDrawData")]
public sealed class RespTurkeyDraw : RespGetCommonReward { public RespCommon.TurkeyDraw? data; }

[Pushed("updateMazeGoodsData")]
public class RespMazeGoodsData : RespBase
{
    public string[] goodsIds;
    public int refreshTime;
}

[Answers("buyMazeGoods")]
public class RespBuyMazeGoods : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    public string[] goodsIds; // as in MazeData
}

/// <summary>The next map of the maze: see <see cref="RespCommon.MazeData"/>.</summary>
[Answers("finishMazeMap")]
public class RespFinishMazeMap : RespBase
{
    public string mapId = "";
    public int time;
    public Dictionary<string, Dictionary<string, int>> resourceRandom;
    public Dictionary<string, int> resourceRandom0;
}
