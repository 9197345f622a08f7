namespace Town;

public partial class RespCommon
{
    public class MazeData
    {
        public int finishNum;
        public string mapId = "";
        public int time;
        public Dictionary<string, Dictionary<string, int>> resourceRandom;
        public Dictionary<string, int> resourceRandom0;
        public string[] goodsIds;
        public int refreshTime;
    }

    public class MazeTaskData
    {
        public string taskMainId = "";
        public int mainStatus;
        public string taskSubId = "";
        public int status, current;
    }

    [Answers("getTurkeyDrawData")]
    public class TurkeyDraw { public string scheduleId = "", tplId = "", data = ""; }

    public class RespWaterSortData
    {
        public string mapId, itemId;
        public int status;
        public string? rewardId;
        public int finishCount;
        public string? taskRewardId;

        public bool HasPassedBefore() =>
            status == QMConfig.WATERSORTING_STATUS_DONE && !(string.IsNullOrEmpty(rewardId) && string.IsNullOrEmpty(taskRewardId));

        public bool NeedCostItems() => status == QMConfig.WATERSORTING_STATUS_NEW;
    }

    [Answers("flyingCakeInfo")]
    public class RespFlyingCakeData { public RespFlyingCakeScoreInfo[] list; }

    public class RespFlyingCakeScoreInfo
    {
        public string mapId;
        public int score, status, targetScore, totalScore;
        public RespFlyingCakeInfo info;
    }

    public class RespFlyingCakeInfo { public int life, lifeTimes, doubleScore, revive; }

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
    public string[] goodsIds;
}

[Answers("finishMazeMap")]
public class RespFinishMazeMap : RespBase
{
    public string mapId = "";
    public int time;
    public Dictionary<string, Dictionary<string, int>> resourceRandom;
    public Dictionary<string, int> resourceRandom0;
}
