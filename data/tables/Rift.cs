namespace Town;

/// <summary>The rules of the rift.</summary>
[Table("RiftBaseTemplate")]
public sealed class TplRiftBase
{
    public string id = "", defaultNameId = "", riftShopCostId = "", riftShopRefreshTime = "";
    public int
        mapNum, triggerMinNum, triggerMaxNum, riftShopRefreshWeek, riftShopAdCd, riftShopAdTimes, milestoneMinShowCount,
        milestoneMaxShowUnfinishedCount;
    public int start; // the chapter of the first step reward
    public int step; // chapters from one step reward to the next
    public string[]
        rewardIds = [], rewardIconList = [], defaultIcon = [], bgList = [], riftShopAdItemIds = [], stepRewardIds = [],
        stepRewardIcon = [], stepRewardOpenIcon = [], chapterBgList = [];
    public int[] triggerWeights = [], stepRewardNums = [], stepRewardTypes = [];
    public int[] rewardIndexs = []; // after how many maps a reward of rewardIds comes
    public int[] shopCosts = []; // what must have been spent for each item of riftShopAdItemIds
}

/// <summary>A key that opens a map of the rift.</summary>
[Table("RiftKeyTemplate")]
public sealed class TplRiftKey : WithRewards
{
    public string id = "", nameId = "", startMapId = "", endMapId = "", goodsId = "";
    public int refreshTime, rewardTime;
    public string[] mapList = [], resTypeList = [], bgImg = [], icon = [];
}

/// <summary>A map of the rift.</summary>
[Table("RiftMapTemplate")]
public sealed class TplRiftMap
{
    public string id = "", resReplaceId = "";
}

/// <summary>Resources that are replaced together on some maps of the rift. Into what they turn is drawn by lot.</summary>
[Table("RiftResourceReplaceTemplate")]
public sealed class TplRiftResReplace
{
    public string id = "", resReplaceId = "";
    public string[] series = [];
}

/// <summary>An item that exists in the rift only and turns into something else afterwards.</summary>
[Table("RiftExclusiveItemTemplate")]
public sealed class TplRiftExclusiveItem
{
    public string itemId = "", rewardId = "";
    public int rewardNum, rewardType;
}

/// <summary>An event of the rift.</summary>
[Table("RiftEventTemplate")]
public sealed class TplRiftEvent
{
    public string
        id = "", storyId = "", taskMainId = "", unlockBuildingId = "", beforeEventId = "", desc = "", tips1 = "", tips2 = "",
        tips3 = "", typeId = "", clue = "";
    public int unlockLevel, times, sort;
    public string[] changeResIds = [], bgIcon = [], icon = [], icon1 = [], icon2 = [], icon3 = [];
    public int[] changeTypes = [], changeNums = [], changeStatus = [], changeStorys = [];
}

/// <summary>An event that may happen in the rift.</summary>
[Table("RiftEventLibTemplate")]
public sealed class TplRiftEventLib
{
    public string id = "", libId = "", eventId = "";
    public int weight;
}

/// <summary>A page of events: single ones or a chain of chapters.</summary>
[Table("RiftEventTypeTemplate")]
public sealed class TplRiftEventType : WithRewards
{
    public string id = "", nameId = "", desc = "";
    public int pattern;
    public int type; // 1 single events, 2 a chain
    public string[] bgIcon = [], icon = [];
}

/// <summary>A chapter of a chain of events in the rift.</summary>
[Table("RiftEventChapterTemplate")]
public sealed class TplRiftEventChapter
{
    public string id = "", nameId = "", chainId = "";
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
    public string[] allRewardIds = [];
    public int[] allRewardNums = [], allRewardTypes = [];
}

/// <summary>A line of the report at the end of a rift.</summary>
[Table("RiftReportTemplate")]
public sealed class TplRiftReport
{
    public string id = "", desc = "";
    public string[] icon = [], numDescs = [];
    public int[] nums = [];
}

/// <summary>A shelf of the rift's shop.</summary>
[Table("RiftShopLibTemplate")]
public sealed class TplRiftShopLib
{
    public string libId = "";
    public int costLimit, goodsNum, sort;
}

/// <summary>Something on a shelf of the rift's shop.</summary>
[Table("RiftShopGoodsTemplate")]
public sealed class TplRiftShopGoods : WithRewards
{
    public string id = "", libId = "", unlockBuilding = "";
    public int weight, sort, unlockLevel, unlockGardenMaxLevel;
    public int costNum; // below 0: paid with an advert
    public int times; // below 0: as often as wanted
    public int notReset; // 1: gone for good once sold out
    public string[] icon = [];

    public bool isAdGoods => costNum < 0;
}
