namespace Town;

public sealed record ReqFlyingCakeInfo : Request<RespCommon.RespFlyingCakeData>;
public sealed record ReqFlyingCakeStart(int mapId, string itemId) : Request;
/// <summary>Reports how well a layer of cake has landed; see <see cref="FlyingCakeRules"/>.</summary>
public sealed record ReqFlyingCakePlay(int mapId, string itemId, int result) : Request<RespCommon.RespFlyingCakeScoreInfo>;
public sealed record ReqFlyingCakeUseItem(int mapId, string itemId, string useItemId) : Request<RespCommon.RespFlyingCakeInfo>;
public sealed record ReqFlyingCakeGetTargetReward(int mapId, string itemId) : Request<RespCommon.RespFlyingCakeReward>;

/// <summary>Reports that the light has reached its end.</summary>
public sealed record ReqCheckLaser(string mapId) : Request;
/// <summary>Turns a gear that leads light.</summary>
public sealed record ReqRotatingLaser(string mapId, int posId, string itemId, int style) : Request;

public sealed record ReqGetTurkeyDrawData : Request<RespCommonGetData<RespCommon.TurkeyDraw>>;
public sealed record ReqSubmitTurkeyDrawData(string scheduleId, string tplId, string data) : Request<RespTurkeyDraw>;

/// <summary>Begins a game of sorting, or asks how far it is.</summary>
public sealed record ReqWaterSortingStart(string mapId, string itemId) : Request<RespCommon.RespWaterSortData>;
/// <summary>Reports a solved game with the rewards that it has earned; either id may be empty.</summary>
public sealed record ReqWaterSortingFinish(string mapId, string itemId, string rewardId, string taskRewardId)
    : Request<RespCommonUpdate<RespCommon.RespWaterSortData>>;
public sealed record ReqWaterSortingReward(string mapId, string itemId, bool isAd)
    : Request<RespCommonUpdate<RespCommon.RespWaterSortData>>;
public sealed record ReqWaterSortingAddVial(string mapId, string itemId) : Request;

public sealed record ReqGetMazeExclusiveItemData : Request<RespCommonGetData<RespCommon.ItemInfo>>;

public sealed record ReqGetMazeData : Request<RespCommon.MazeData>;
public sealed record ReqGetTaskMazeData : Request<RespCommonUpdate<RespCommon.MazeTaskData>>;
public sealed record ReqFinishMazeMap : Request<RespFinishMazeMap>;
public sealed record ReqBuyMazeGoods(int index, string goodsId) : Request<RespBuyMazeGoods>;
/// <summary>Brings other goods at once, for items or gems.</summary>
public sealed record ReqRefreshMazeGoods(bool useItem) : Request<RespMazeGoodsData>;
public sealed record ReqGetTaskMazeReward(string taskMainId) : Request<RespGetCommonReward>;
public sealed record ReqGetTaskMazeSubReward(string taskMainId) : Request<RespGetCommonReward>;
public sealed record ReqGetMazeExclusiveItemReward : Request<RespGetCommonReward>;

public partial class RespCommon
{
    public class MazeData
    {
        /// <summary>Maps that are done.</summary>
        public int finishNum;
        public string mapId = "";
        /// <summary>When it was entered.</summary>
        public int time;
        /// <summary>As in MapRiftData.</summary>
        public Dictionary<string, Dictionary<string, int>> resourceRandom;
        /// <summary>As in MapRiftData.</summary>
        public Dictionary<string, int> resourceRandom0;
        /// <summary>What is for sale, rows of MazeGoodsLibTemplate; empty texts for what was bought.</summary>
        public string[] goodsIds;
        /// <summary>When there are other goods.</summary>
        public int refreshTime;
    }

    /// <summary>The task of a maze, and its current sub-task. Their status is one of <see cref="TaskState"/>.</summary>
    [Pushed("taskMazeSubUpdate", InData = true)]
    public class MazeTaskData
    {
        public string taskMainId = "";
        public int mainStatus;
        public string taskSubId = "";
        public int status, current;
    }

    /// <summary>What the player has painted during an event, as the client packs it.</summary>
    public class TurkeyDraw { public string scheduleId = "", tplId = "", data = ""; }

    /// <summary>A shelf where colours are sorted into jars.</summary>
    public class RespWaterSortData
    {
        public string mapId, itemId;
        /// <summary>QMConfig.WATERSORTING_STATUS_*.</summary>
        public int status;
        /// <summary>What the last game has brought, a row of WaterSortingRewardTemplate.</summary>
        public string? rewardId;
        public int finishCount;
        /// <summary>What the last game has brought in addition.</summary>
        public string? taskRewardId;

        public bool HasPassedBefore() =>
            status == QMConfig.WATERSORTING_STATUS_DONE && !(string.IsNullOrEmpty(rewardId) && string.IsNullOrEmpty(taskRewardId));

        public bool NeedCostItems() => status == QMConfig.WATERSORTING_STATUS_NEW;
    }

    public class RespFlyingCakeData { public RespFlyingCakeScoreInfo[] list; }

    /// <summary>The cake that the player piles up.</summary>
    [Pushed("updateFlyingCakeData", InData = true)]
    public class RespFlyingCakeScoreInfo
    {
        public string mapId;
        public int score;
        /// <summary>FlyingCakeRules.RUNNING or OVER.</summary>
        public int status;
        /// <summary>Up to which total rewards were taken.</summary>
        public int targetScore;
        public int totalScore;
        public RespFlyingCakeInfo info;
    }

    /// <summary>What helps in this game.</summary>
    public class RespFlyingCakeInfo
    {
        /// <summary>1: the next miss is forgiven.</summary>
        public int life;
        /// <summary>How often the life was bought.</summary>
        public int lifeTimes;
        /// <summary>Layers that still count twice.</summary>
        public int doubleScore;
        /// <summary>How often the player may go on after a miss.</summary>
        public int revive;
    }

    public class RespFlyingCakeReward
    {
        public int targetScore;
        public RewardsInfo? rewards;
    }
}

public sealed class RespTurkeyDraw : RespGetCommonReward { public RespCommon.TurkeyDraw? data; }

[Pushed("updateMazeGoodsData")]
public class RespMazeGoodsData : RespBase
{
    public string[] goodsIds;
    public int refreshTime;
}

/// <summary>What the player had left when the maze closed.</summary>
[Pushed("updateMazeExclusiveItemData")]
public class RespUpdateMazeExclusiveItemData : RespCommonGetData<RespCommon.ItemInfo>;

public class RespBuyMazeGoods : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in MazeData.</summary>
    public string[] goodsIds;
}

/// <summary>The next map of the maze: see <see cref="RespCommon.MazeData"/>.</summary>
public class RespFinishMazeMap : RespBase
{
    public string mapId = "";
    public int time;
    public Dictionary<string, Dictionary<string, int>> resourceRandom;
    public Dictionary<string, int> resourceRandom0;
}
