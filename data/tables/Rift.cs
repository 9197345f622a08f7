namespace Town;

/// <summary>The rules of the rift.</summary>
[Table("RiftBaseTemplate")]
public sealed class TplRiftBase
{
    public string id = "";
    public int triggerMinNum, triggerMaxNum; // how many events there are on a map
    public string defaultNameId = ""; // with defaultIcon: what is shown for maps that aren't open yet
    public string[] defaultIcon = [];
    public string[] bgList = []; // behind the maps: the first picture if found keys open the first map, and so on

    // What is won on the way. A chapter has five maps.
    public int[] rewardIndexs = []; // after which maps a reward of rewardIds comes, counted from 0
    public string[] rewardIds = []; // from RewardLibTemplate
    public string[] rewardIconList = []; // three pictures for each of them

    // What some chapters bring in addition.
    public int start; // the chapter of the first step reward
    public int step; // chapters from one step reward to the next
    public string[] stepRewardIds = [];
    public int[] stepRewardNums = [], stepRewardTypes = [];
    public string[] stepRewardIcon = [], stepRewardOpenIcon = [];
    public string[] chapterBgList = []; // the pictures behind the pages with chapters, in turn

    public int milestoneMinShowCount;
    public int milestoneMaxShowUnfinishedCount; // beyond the last one reached

    // When the shop gets other goods: the day of the week, from 0 for Sunday, and the time.
    public int riftShopRefreshWeek;
    public string riftShopRefreshTime = "";

    // What the shop gives for adverts: how many a day, how many seconds apart, and for what.
    public int riftShopAdTimes, riftShopAdCd;
    public string[] riftShopAdItemIds = [];
    public int[] shopCosts = []; // what must have been spent for each item of riftShopAdItemIds

    // Free: nobody reads them.
    public int mapNum;
    public string riftShopCostId = "";
    public int[] triggerWeights = [];
}

/// <summary>A key that opens a map of the rift.</summary>
[Table("RiftKeyTemplate")]
public sealed class TplRiftKey : WithRewards
{
    public string id = "", nameId = "";
    public string goodsId = ""; // what it costs, from GoodsTemplate; empty: it can only be found
    public string[] mapList = []; // it opens one of these
    public string[] resTypeList = []; // what grows there, from MapResourceTypeTemplate
    public int refreshTime; // seconds until it's for sale after another one was used
    public int rewardTime; // seconds in which the map must be finished for the rewards
    public string[] icon = [];
    public string startMapId = "", endMapId = ""; // free: nobody reads them
    public string[] bgImg = []; // free: nobody reads it
}

/// <summary>A map of the rift.</summary>
[Table("RiftMapTemplate")]
public sealed class TplRiftMap
{
    public string id = "";
    public string resReplaceId = ""; // its rows of RiftResourceReplaceTemplate
}

/// <summary>Resources that are replaced together on some maps of the rift. Into what they turn is drawn by lot.</summary>
[Table("RiftResourceReplaceTemplate")]
public sealed class TplRiftResReplace
{
    public string id = "", resReplaceId = "";
    public string[] series = []; // their types, as in MapResourceTemplate
}

/// <summary>An item that exists in the rift only and turns into something else afterwards.</summary>
[Table("RiftExclusiveItemTemplate")]
public sealed class TplRiftExclusiveItem
{
    public string itemId = "", rewardId = "";
    public int rewardNum;
    public int rewardType; // QMConfig.MAPITEM_TYPE_…
}

/// <summary>An event of the rift.</summary>
[Table("RiftEventTemplate")]
public sealed class TplRiftEvent
{
    public string id = "";
    public string storyId = "", taskMainId = ""; // the story that is told there, and the task that it brings
    public string[] changeResIds = []; // what stands there, from MapResourceTemplate

    public int unlockLevel;
    public string beforeEventId = "";
    public int times; // how often it can happen; 0: any number of times

    // Its place in the book of events, on the page typeId, with up to three hints. All of this is hidden until it has happened;
    // in a chain of chapters the clue is there instead.
    public string typeId = "", desc = "", clue = "", tips1 = "", tips2 = "", tips3 = "";
    public int sort;
    public string[] bgIcon = [], icon = [], icon1 = [], icon2 = [], icon3 = [];

    // Free: nobody reads them.
    public string unlockBuildingId = "";
    public int[] changeTypes = [], changeNums = [], changeStatus = [], changeStorys = [];
}

/// <summary>An event that may happen in the rift.</summary>
[Table("RiftEventLibTemplate")]
public sealed class TplRiftEventLib
{
    public string id = "", eventId = "";
    public string libId = ""; // the rift_trigger_id of the places where it may happen
    public int weight;
}

/// <summary>A page of events: single ones or a chain of chapters.</summary>
[Table("RiftEventTypeTemplate")]
public sealed class TplRiftEventType : WithRewards
{
    public string id = "", nameId = "", desc = "";
    public int type; // 1 single events, 2 a chain
    public int pattern; // the ground of its pages, QMConfig.RIFT_EVENT_BGSET_…
    public string[] bgIcon = [], icon = [];
}

/// <summary>A chapter of a chain of events in the rift.</summary>
[Table("RiftEventChapterTemplate")]
public sealed class TplRiftEventChapter
{
    public string id = "", nameId = "";
    public string chainId = ""; // the page, from RiftEventTypeTemplate
    public int sort;
    public string[] eventIds = [];
}

/// <summary>A milestone that all players reach together. Its key is the chapter.</summary>
[Table("RiftGlobalRewardTemplate")]
public sealed class TplRiftGlobalReward : WithRewards
{
    public string id = "";
    public int index; // its bit among the milestones claimed
    public int playerNum; // how many first finishers get the first reward

    // What everybody gets once somebody is there.
    public string[] allRewardIds = [];
    public int[] allRewardNums = [], allRewardTypes = [];
}

/// <summary>A line of the report at the end of a rift.</summary>
[Table("RiftReportTemplate")]
public sealed class TplRiftReport
{
    public string id = ""; // what it counts: "totalTime" in seconds, "openChestNum", "finishEventNum" or "getGoldNum"
    public string desc = "";
    public string[] icon = [];
    public string[] numDescs = []; // with nums: a remark for each number from there on
    public int[] nums = [];
}

/// <summary>A shelf of the rift's shop.</summary>
[Table("RiftShopLibTemplate")]
public sealed class TplRiftShopLib
{
    public string libId = "";
    public int costLimit; // what must have been spent before it opens
    public int goodsNum; // how many goods it holds
    public int sort;
}

/// <summary>Something on a shelf of the rift's shop.</summary>
[Table("RiftShopGoodsTemplate")]
public sealed class TplRiftShopGoods : WithRewards
{
    public string id = "", libId = "";
    public int costNum; // below 0: paid with an advert
    public int times; // below 0: as often as wanted
    public int notReset; // 1: gone for good once sold out
    public int unlockGardenMaxLevel; // the level that the player's garden must have reached
    public int unlockLevel; // the level that the player needs; no row has it
    public int weight, sort;
    public string[] icon = []; // instead of the picture of the reward; no row has it
    public string unlockBuilding = ""; // free: nobody reads it

    public bool isAdGoods => costNum < 0;
}
