namespace Town;

public sealed record ReqGetMapRiftData : Request<RespGetMapRiftData>;
public sealed record ReqGetMapRiftKeyData : Request<RespGetMapRiftKeyData>;
public sealed record ReqGetMapRiftEventHistory : Request<RespCommonGetList<RespCommon.RespRiftEventHistroy>>;
public sealed record ReqGetMapRiftEventTypeData : Request<RespCommonGetList<RespCommon.RespRiftChainEventRewardStatus>>;
public sealed record ReqGetMapRiftEventRewardData : Request<RespCommon.RespRiftEventRewardData>;

/// <summary>Claims the chest of a map.</summary>
public sealed record ReqGetRiftChapterReward(int rewardIdx) : Request<RespGetCommonReward>;
/// <summary>Claims the reward for a finished chapter.</summary>
public sealed record ReqGetMapRiftFinishChapterReward(int chapter) : Request<RespGetMapRiftFinishChapterReward>;
/// <summary>Claims what everybody gets once somebody has reached a milestone.</summary>
public sealed record ReqGetMapRiftFirstFinishReward(int chapter) : Request<RespGetMapRiftFirstFinishReward>;
/// <summary>Asks who was first at a milestone.</summary>
public sealed record ReqGetMapRiftTopFinishList(int chapter) : Request<RespGetMapRiftTopFinishList>;
/// <summary>Asks how far anybody has come.</summary>
public sealed record ReqGetMapRiftMaxChapter : Request<RespGetMapRiftMaxChapter>;
/// <summary>Claims the reward for having been among the first at a milestone.</summary>
public sealed record ReqGetMapRiftTopFinishReward(int chapter) : Request<RespGetCommonReward>;
public sealed record ReqGetMapRiftFriendChapter : Request<RespCommon.RespRiftFriendChapter>;

public sealed record ReqGetMapRiftEventTypeReward(string type) : Request;
public sealed record ReqGetMapRiftReport : Request<RespCommon.RespRiftReport>;

public sealed record ReqOpenMapRiftByKey(int keyIdx) : Request<RespOpenMapRift>;
public sealed record ReqOpenMapRiftByItem(string itemId) : Request<RespOpenMapRift>;
/// <summary>Throws a key away. Another one comes after a while.</summary>
public sealed record ReqResetMapRiftKey(int keyIdx) : Request;
/// <summary>Makes a key usable at once, for gems.</summary>
public sealed record ReqSpeedMapRiftKey(int keyIdx) : Request;
/// <summary>Ends the wait before the next map at once, for gems.</summary>
public sealed record ReqSpeedMapRift : Request;
/// <summary>Reports that the client has cleared its cache, as it was told to.</summary>
public sealed record ReqMapRiftResetCache : Request;
/// <summary>Accepts a task that somebody on a map offers.</summary>
public sealed record ReqOpenTaskMain(string mapId, string itemId, string taskMainId) : Request;
public sealed record ReqCloseMapRift : Request<RespCloseMapRift>;

public sealed record ReqGetRiftShopData : Request<RespRiftShopData>;
public sealed record ReqBuyRiftGoods(string goodsId, int times) : Request<RespBuyRiftGoods>;
/// <summary>Reports that the player looks at the shop.</summary>
public sealed record ReqRiftShopOpen : Request;
/// <summary>Reports that the advert for a present was watched.</summary>
public sealed record ReqRiftShopAdFinish : Request<RespRiftShopAdFinish>;
/// <summary>Claims the present for an advert.</summary>
public sealed record ReqRiftShopAdReward : Request<RespRiftShopAdReward>;

public partial class RespCommon
{
    /// <summary>The open map of the rift, and how far the player has come.</summary>
    public class MapRiftData
    {
        /// <summary>The values of <see cref="status"/>. Once its reward is taken, the map can be closed.</summary>
        public const int NONE = QMConfig.RIFT_STATUS_LOCKED, RUNNING = QMConfig.RIFT_STATUS_OPENED,
            REWARDED = QMConfig.RIFT_STATUS_REWARDED;

        public string mapId = "";
        /// <summary>NONE, RUNNING or REWARDED.</summary>
        public int status;
        /// <summary>When it was opened; if none is open: when the next can be.</summary>
        public int time;
        /// <summary>The key that opened it, a row of RiftKeyTemplate.</summary>
        public string keyId = "";

        /// <summary>What was drawn by lot: for each group of things on the map, into which type each row of RiftResourceReplaceTemplate
        /// turns.</summary>
        public Dictionary<string, Dictionary<string, int>> resourceRandom;
        /// <summary>What was drawn by lot: for single things what they are, rows of MapResourceTemplate.</summary>
        public Dictionary<string, int> resourceRandom0;

        /// <summary>1: the client must delete the maps that it has saved.</summary>
        public int resetCache;
        public EventInfo[] eventList;
        /// <summary>The special ones among the maps of this chapter, counted from 0.</summary>
        public int[] specialMapList;
        /// <summary>The map of this chapter, counted from 0, whose reward was taken last.</summary>
        public int rewardIdx = -1;
        public MapInfo[] finishMapList;
        /// <summary>Chapters done.</summary>
        public int finishChapterNum;
        /// <summary>When the last chapter was done.</summary>
        public int finishChapterTime;

        /// <summary>A row of RiftEventTemplate, and the things on the map with which it happens.</summary>
        public class EventInfo
        {
            public string eventId = "";
            public string[] itemIds;
        }

        /// <summary>A map of this chapter, and when it was done.</summary>
        public class MapInfo
        {
            public string mapId = "";
            public int time;
        }
    }

    /// <summary>A key that the player can use.</summary>
    public class RiftKeyInfo
    {
        /// <summary>Its place, from 0.</summary>
        public int idx;
        public string tplId = "";
        /// <summary>From when on.</summary>
        public int refreshTime;
    }

    /// <summary>A row of RiftEventTypeTemplate of which the reward was taken.</summary>
    public class RespRiftChainEventRewardStatus { public string eventType = ""; }

    /// <summary>How often the player has seen an event of the rift.</summary>
    [Pushed("updateMapRiftEventHistory")]
    public class RespRiftEventHistroy
    {
        public string eventId = "";
        public int times;
    }

    /// <summary>What the player has done since the chapter began.</summary>
    public class RespRiftReport { public int startTime, endTime, openChestNum, finishEventNum, getGoldNum; }

    public class RespRiftEventRewardData
    {
        /// <summary>When somebody is the first to do so many chapters, all get something: what was taken, one bit each.</summary>
        public int globalFinish;
        /// <summary>Free: nothing reads it.</summary>
        public bool needConvert = true;
        /// <summary>The last number of chapters for which the reward was taken.</summary>
        public int chapterReward;
        public RespRiftTopFinishSelfData[] topFinishList;
    }

    /// <summary>A number of chapters that the player was among the first to do.</summary>
    [Pushed("updateMapRiftTopFinish")]
    public class RespRiftTopFinishSelfData
    {
        public int chapter, finishTime, status;

        /// <summary>Whether the reward for it waits.</summary>
        public bool HasReward { get => status == 0; set => status = value ? 0 : 1; }
    }

    /// <summary>Somebody who was among the first to do a number of chapters, and when.</summary>
    public class RespRiftTopFinishPlayerData
    {
        public string playerId = "", name = "", icon = "";
        public int time;
    }

    /// <summary>How many chapters a friend has done.</summary>
    public class RespRiftFriendChapter
    {
        public string playerId = "", name = "", icon = "";
        public int chapter;
    }
}

public class RespGetMapRiftData : RespBase { public RespCommon.MapRiftData data; }

[Pushed("updateMapRiftData")]
public class RespUpdateMapRiftData : RespBase { public RespCommon.MapRiftData data; }

public class RespGetMapRiftKeyData : RespBase { public RespCommon.RiftKeyInfo[] data; }

[Pushed("updateMapRiftKeyData")]
public class RespUpdateMapRiftKeyData : RespBase { public RespCommon.RiftKeyInfo data; }

public class RespGetMapRiftFinishChapterReward : RespBase
{
    /// <summary>As in RespRiftEventRewardData.</summary>
    public int? chapterReward;
}

public class RespGetMapRiftFirstFinishReward : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in RespRiftEventRewardData.</summary>
    public int? globalFinish;
}

public class RespGetMapRiftTopFinishList : RespBase
{
    public int? chapter;
    public RespCommon.RespRiftTopFinishPlayerData[]? list;
}

public class RespGetMapRiftMaxChapter : RespBase { public int riftMaxChapter; }

public class RespOpenMapRift : RespBase { public string? mapId; }

/// <summary>What the player had left of things that only exist in the rift, and what they have become.</summary>
public class RespCloseMapRift : RespGetCommonReward { public RespCommon.ItemInfo[]? itemList; }

[Pushed("updateRiftShopData", Partial = true)]
public class RespRiftShopData : RespBase
{
    /// <summary>The <see cref="adStatus"/> while the present for a film waits. Otherwise, it is 0.</summary>
    public const int WATCHED = 1;

    /// <summary>When there are other goods.</summary>
    public int shopRefreshTime;
    /// <summary>What the player has ever spent here.</summary>
    public int shopCost;
    /// <summary>Presents for adverts: how many were taken.</summary>
    public int adTimes;
    /// <summary>Presents for adverts: when the next one comes.</summary>
    public int adNextTime;
    /// <summary>Presents for adverts: whether one waits.</summary>
    public int adStatus;
    public GoodsInfo[] list;

    /// <summary>How often the player has bought something from RiftShopGoodsTemplate.</summary>
    public class GoodsInfo
    {
        public string goodsId = "";
        public int times;
    }
}

[Pushed("resetRiftShopRefreshTime")]
public class RespResetRiftShopRefreshTime { public int? shopRefreshTime; }

public class RespBuyRiftGoods : RespGetCommonReward
{
    /// <summary>As in GoodsInfo.</summary>
    public int times;
    /// <summary>As in RespRiftShopData.</summary>
    public int? shopCost;
}

public class RespRiftShopAdFinish : RespBase
{
    /// <summary>As in RespRiftShopData.</summary>
    public int adStatus;
}

public class RespRiftShopAdReward : RespGetCommonReward
{
    /// <summary>As in RespRiftShopData.</summary>
    public int adTimes, adNextTime, adStatus;
}
