namespace Town;

public partial class RespCommon
{
    public class BagItemInfo
    {
        public string gId = "", tplId = "";
        public int stack, expireTime, position;
    }

    public class StockItem
    {
        public string buildingId = "";
        public int amount;
    }

    public class SpecialCollectionData
    {
        public string tplId = "";
        public int rewardTimes;
        public SpecialItemData[] items;
    }

    public class SpecialItemData
    {
        public string itemId = "";
        public int firstTime, amount;
    }

    public class PrizeData
    {
        public string gId;
        public int prizeType;
        public string tplId;
        public int num, type;
    }

    [Answers("getStaminaPotData", "staminaPotLevelup")]
    [Pushed("updateStaminaPotData")]
    public class StaminaPotData { public int level, stage; }

    [Answers("getAdChestData")]
    [Pushed("updateAdChestData")]
    [Kept("Town.RespCommon+AdChestData")]
    public class AdChestData { public int endTime, status; }
}

/// <summary>An amount of an item, as orders list them.</summary>
public class ItemData
{
    public string itemId = "";
    public int num;
}

[Answers("getItemData")]
public class RespGetItemData : RespBase { public RespCommon.BagItemInfo[] data; }

[Pushed("itemUpdate")]
public class RespItemUpdate : RespBase
{
    public RespCommon.BagItemInfo[]? change;
    public string[]? remove;
    public string eventType = "";
}

[Answers("getBuildingStockList")]
public class RespGetBuildingStockList : RespBase { public RespCommon.StockItem[] list; }

[Pushed("buildingStockUpdate")]
public class RespBuildingStockUpdate : RespBase
{
    public RespCommon.StockItem[] change;
    public string eventType = "";
}

[Answers("buyGoods")]
public class RespBuyGoods : RespCommonDropOut
{
    public Worker? worker;

    public class Worker { public int workerNum, addTime; }
}

[Answers("collectionItem")]
public class RespCollectionItem : RespBase { public RespCommon.RewardsInfo? rewards; }

[Answers("getSpecialCollectionData")]
public class RespSpecialCollectionData { public RespCommon.SpecialCollectionData[] data; }

[Answers("getSpecialCollectionReward")]
public class RespSpecialCollectionReward
{
    public int rewardTimes;
    public RespCommon.RewardsInfo? rewards;
}

[Pushed("updateSpecialCollectionItemData")]
public class RespSpecialCollectionUpdate { public SpecialCollectionUpdate data; }

public class SpecialCollectionUpdate
{
    public string itemId = "", tplId = "";
    public int firstTime, amount;
}

[Answers("getSignData")]
[Pushed("giftSignUpdate")]
public class RespGiftSignData : RespBase
{
    public SignInfo data;

    public class SignInfo { public int signDay, status, nextRewardTime; }
}

[Answers("getActivitySignData")]
[Pushed("activityGiftSignUpdate")]
public class RespActivityGiftSign { public ActicityGiftSignData data; }

public class ActicityGiftSignData
{
    public string scheduleId;
    public int signDay, status, nextRewardTime;
}

[Answers("getActivityGiftSign")]
public class RespActivityGiftSignReward { public RespCommon.RewardsInfo? rewards; }

[Answers("getPrizeData")]
public class RespGetPrizeData : RespBase { public RespCommon.PrizeData[] data; }

[Pushed("addPrize")]
public class RespAddPrize : RespBase
{
    public RespCommon.PrizeData? data;
    public string eventType = "";
}

[Answers("placingPrize")]
public class RespPlacingPrize : RespBase { public RespCommon.PrizeData data; }
