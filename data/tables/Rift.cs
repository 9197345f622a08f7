namespace Town;

/// <summary>The rules of the rift.</summary>
[Table("RiftBaseTemplate")]
public sealed class TplRiftBase
{
    public string id = "";
    /// <summary>How many events there are on a map.</summary>
    public int triggerMinNum, triggerMaxNum;
    /// <summary>With defaultIcon: what is shown for maps that aren't open yet.</summary>
    public string defaultNameId = "";
    public string[] defaultIcon = [];
    /// <summary>Behind the maps: the first picture if found keys open the first map, and so on.</summary>
    public string[] bgList = [];

    // What is won on the way. A chapter has five maps.
    /// <summary>After which maps a reward of rewardIds comes, counted from 0.</summary>
    public int[] rewardIndexs = [];
    /// <summary>From RewardLibTemplate.</summary>
    public string[] rewardIds = [];
    /// <summary>Three pictures for each of them.</summary>
    public string[] rewardIconList = [];

    // What some chapters bring in addition.
    /// <summary>The chapter of the first step reward.</summary>
    public int start;
    /// <summary>Chapters from one step reward to the next.</summary>
    public int step;
    public string[] stepRewardIds = [];
    public int[] stepRewardNums = [], stepRewardTypes = [];
    public string[] stepRewardIcon = [], stepRewardOpenIcon = [];
    /// <summary>The pictures behind the pages with chapters, in turn.</summary>
    public string[] chapterBgList = [];

    public int milestoneMinShowCount;
    /// <summary>Beyond the last one reached.</summary>
    public int milestoneMaxShowUnfinishedCount;

    /// <summary>When the shop gets other goods: the day of the week, from 0 for Sunday.</summary>
    public int riftShopRefreshWeek;
    /// <summary>When the shop gets other goods: the time.</summary>
    public string riftShopRefreshTime = "";

    /// <summary>How many presents a day the shop gives for adverts.</summary>
    public int riftShopAdTimes;
    /// <summary>How many seconds apart the shop gives presents for adverts.</summary>
    public int riftShopAdCd;
    /// <summary>What the shop gives for adverts.</summary>
    public string[] riftShopAdItemIds = [];
    /// <summary>What must have been spent for each item of riftShopAdItemIds.</summary>
    public int[] shopCosts = [];

    /// <summary>Free: nobody reads it.</summary>
    public int mapNum;
    /// <summary>Free: nobody reads it.</summary>
    public string riftShopCostId = "";
    /// <summary>Free: nobody reads it.</summary>
    public int[] triggerWeights = [];
}

/// <summary>A key that opens a map of the rift.</summary>
[Table("RiftKeyTemplate")]
public sealed class TplRiftKey : WithRewards
{
    public string id = "", nameId = "";
    /// <summary>What it costs, from GoodsTemplate; empty: it can only be found.</summary>
    public string goodsId = "";
    /// <summary>It opens one of these.</summary>
    public string[] mapList = [];
    /// <summary>What grows there, from MapResourceTypeTemplate.</summary>
    public string[] resTypeList = [];
    /// <summary>Seconds until it's for sale after another one was used.</summary>
    public int refreshTime;
    /// <summary>Seconds in which the map must be finished for the rewards.</summary>
    public int rewardTime;
    public string[] icon = [];
    /// <summary>Free: nobody reads them.</summary>
    public string startMapId = "", endMapId = "";
    /// <summary>Free: nobody reads it.</summary>
    public string[] bgImg = [];
}

/// <summary>A map of the rift.</summary>
[Table("RiftMapTemplate")]
public sealed class TplRiftMap
{
    public string id = "";
    /// <summary>Its rows of RiftResourceReplaceTemplate.</summary>
    public string resReplaceId = "";
}

/// <summary>Resources that are replaced together on some maps of the rift. Into what they turn is drawn by lot.</summary>
[Table("RiftResourceReplaceTemplate")]
public sealed class TplRiftResReplace
{
    public string id = "", resReplaceId = "";
    /// <summary>Their types, as in MapResourceTemplate.</summary>
    public string[] series = [];
}

/// <summary>An item that exists in the rift only and turns into something else afterwards.</summary>
[Table("RiftExclusiveItemTemplate")]
public sealed class TplRiftExclusiveItem
{
    public string itemId = "", rewardId = "";
    public int rewardNum;
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int rewardType;
}

/// <summary>An event of the rift.</summary>
[Table("RiftEventTemplate")]
public sealed class TplRiftEvent
{
    public string id = "";
    /// <summary>The story that is told there.</summary>
    public string storyId = "";
    /// <summary>The task that the story brings.</summary>
    public string taskMainId = "";
    /// <summary>What stands there, from MapResourceTemplate.</summary>
    public string[] changeResIds = [];

    public int unlockLevel;
    public string beforeEventId = "";
    /// <summary>How often it can happen; 0: any number of times.</summary>
    public int times;

    /// <summary>Its place in the book of events, on the page typeId, with up to three hints. All of this is hidden until it has happened;
    /// in a chain of chapters the clue is there instead.</summary>
    public string typeId = "", desc = "", clue = "", tips1 = "", tips2 = "", tips3 = "";
    public int sort;
    public string[] bgIcon = [], icon = [], icon1 = [], icon2 = [], icon3 = [];

    /// <summary>Free: nobody reads it.</summary>
    public string unlockBuildingId = "";
    /// <summary>Free: nobody reads them.</summary>
    public int[] changeTypes = [], changeNums = [], changeStatus = [], changeStorys = [];
}

/// <summary>An event that may happen in the rift.</summary>
[Table("RiftEventLibTemplate")]
public sealed class TplRiftEventLib
{
    public string id = "", eventId = "";
    /// <summary>The rift_trigger_id of the places where it may happen.</summary>
    public string libId = "";
    public int weight;
}

/// <summary>A page of events: single ones or a chain of chapters.</summary>
[Table("RiftEventTypeTemplate")]
public sealed class TplRiftEventType : WithRewards
{
    public string id = "", nameId = "", desc = "";
    /// <summary>1 single events, 2 a chain.</summary>
    public int type;
    /// <summary>The ground of its pages, QMConfig.RIFT_EVENT_BGSET_…</summary>
    public int pattern;
    public string[] bgIcon = [], icon = [];
}

/// <summary>A chapter of a chain of events in the rift.</summary>
[Table("RiftEventChapterTemplate")]
public sealed class TplRiftEventChapter
{
    public string id = "", nameId = "";
    /// <summary>The page, from RiftEventTypeTemplate.</summary>
    public string chainId = "";
    public int sort;
    public string[] eventIds = [];
}

/// <summary>A milestone that all players reach together. Its key is the chapter.</summary>
[Table("RiftGlobalRewardTemplate")]
public sealed class TplRiftGlobalReward : WithRewards
{
    public string id = "";
    /// <summary>Its bit among the milestones claimed.</summary>
    public int index;
    /// <summary>How many first finishers get the first reward.</summary>
    public int playerNum;

    /// <summary>What everybody gets once somebody is there.</summary>
    public string[] allRewardIds = [];
    public int[] allRewardNums = [], allRewardTypes = [];
}

/// <summary>A line of the report at the end of a rift.</summary>
[Table("RiftReportTemplate")]
public sealed class TplRiftReport
{
    /// <summary>What it counts: "totalTime" in seconds, "openChestNum", "finishEventNum" or "getGoldNum".</summary>
    public string id = "";
    public string desc = "";
    public string[] icon = [];
    /// <summary>With nums: a remark for each number from there on.</summary>
    public string[] numDescs = [];
    public int[] nums = [];
}

/// <summary>A shelf of the rift's shop.</summary>
[Table("RiftShopLibTemplate")]
public sealed class TplRiftShopLib
{
    public string libId = "";
    /// <summary>What must have been spent before it opens.</summary>
    public int costLimit;
    /// <summary>How many goods it holds.</summary>
    public int goodsNum;
    public int sort;
}

/// <summary>Something on a shelf of the rift's shop.</summary>
[Table("RiftShopGoodsTemplate")]
public sealed class TplRiftShopGoods : WithRewards
{
    public string id = "", libId = "";
    /// <summary>Below 0: paid with an advert.</summary>
    public int costNum;
    /// <summary>Below 0: as often as wanted.</summary>
    public int times;
    /// <summary>1: gone for good once sold out.</summary>
    public int notReset;
    /// <summary>The level that the player's garden must have reached.</summary>
    public int unlockGardenMaxLevel;
    /// <summary>The level that the player needs; no row has it.</summary>
    public int unlockLevel;
    public int weight, sort;
    /// <summary>Instead of the picture of the reward; no row has it.</summary>
    public string[] icon = [];
    /// <summary>Free: nobody reads it.</summary>
    public string unlockBuilding = "";

    public bool isAdGoods => costNum < 0;
}
