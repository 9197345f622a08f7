namespace Town;

public sealed record ReqGetItemData : Request<RespGetItemData>;
public sealed record ReqGetBuildingStockList : Request<RespGetBuildingStockList>;
public sealed record ReqGetSpecialCollectionData : Request<RespSpecialCollectionData>;
public sealed record ReqGetAdChestData : Request<RespCommon.AdChestData>;

/// <summary>Reports that an advert for a chest begins.</summary>
public sealed record ReqStartWatchAd(int msgSendTime) : Request;
public sealed record ReqGetAdChestReward(bool useItem, bool autoBuy, int msgSendTime) : Request<RespGetCommonReward>;

public sealed record ReqUseItem(string itemGid, int amount, string? @params = null) : Request;
public sealed record ReqSellItem(string itemGid, int amount) : Request;
public sealed record ReqBuyMissingIngredients(RespCommon.ItemInfo[] items) : Request;
public sealed record ReqBuyGoods(string goodsId, int goodsNum) : Request<RespBuyGoods>;

/// <summary>Hands in an item for the collection.</summary>
public sealed record ReqCollectionItem(string id) : Request<RespCollectionItem>;
public sealed record ReqGetSpecialCollectionReward(string tplId) : Request<RespSpecialCollectionReward>;

/// <summary>Claims the present for coming today.</summary>
public sealed record ReqGetGiftSign(bool isViewAds, int msgSendTime) : Request<RespGetCommonReward>;

public sealed record ReqGetSignData : Request<RespGiftSignData>;
public sealed record ReqGetPrizeData : Request<RespGetPrizeData>;
/// <summary>Asks for chests that aren't in the tables.</summary>
public sealed record ReqGetMapChestTemplate : Request<RespCommonGetData<TplMapChest>>;
public sealed record ReqGetActivitySignData : Request<RespActivityGiftSign>;
public sealed record ReqAcceptPrize(string prizeId) : Request<RespGetCommonReward>;
/// <summary>Puts one building of a prize on the home map.</summary>
public sealed record ReqPlacingPrize(string prizeId, int posId, int style) : Request<RespPlacingPrize>;
/// <summary>Claims the present for coming today during an event.</summary>
public sealed record ReqGetActivityGiftSign : Request<RespActivityGiftSignReward>;

/// <summary>Claims a chest for the time that the player has played today.</summary>
public sealed record ReqGetGiftOnline(string giftId, int extraReward) : Request<RespGetGiftOnline>;

public sealed record ReqGetStaminaPotData : Request<RespCommon.StaminaPotData>;
/// <summary>Pays for the next stage of the stamina pot.</summary>
public sealed record ReqStaminaPotLevelup(bool autoBuy) : Request<RespCommon.StaminaPotData>;
/// <summary>Empties the stamina pot.</summary>
public sealed record ReqStaminaPotGetReward : Request;

public partial class RespCommon
{
    /// <summary>How many of an item the player has in one bag.</summary>
    public class BagItemInfo
    {
        public string gId = "", tplId = "";
        public int stack;
        /// <summary>Free: nothing sends it.</summary>
        public int expireTime;
        /// <summary>One of Bags.</summary>
        public int position;
    }

    /// <summary>How many of a building the player has in store.</summary>
    public class StockItem
    {
        public string buildingId = "";
        public int amount;
    }

    /// <summary>A special collection, a row of SpecialCollectionTemplate, and what the player has found for it.</summary>
    public class SpecialCollectionData
    {
        public string tplId = "";
        /// <summary>How often it was full and rewarded.</summary>
        public int rewardTimes;
        public SpecialItemData[] items;
    }

    public class SpecialItemData
    {
        public string itemId = "";
        /// <summary>When the first was found.</summary>
        public int firstTime;
        /// <summary>How many there are.</summary>
        public int amount;
    }

    /// <summary>Something that the player has won, but not fetched yet.</summary>
    public class PrizeData
    {
        public string gId;
        /// <summary>QMConfig.PRIZE_TYPE_*.</summary>
        public int prizeType;
        public string tplId;
        public int num;
        /// <summary>QMConfig.MAPITEM_TYPE_*.</summary>
        public int type;
    }

    /// <summary>The pot that saves stamina; the stage counts the steps towards its next level.</summary>
    [Pushed("updateStaminaPotData")]
    public class StaminaPotData { public int level, stage; }

    /// <summary>The chest that opens for an advert, and until when it is there.</summary>
    [Pushed("updateAdChestData")]
    [Kept("Town.RespCommon+AdChestData")]
    public class AdChestData
    {
        /// <summary>The <see cref="status"/> while the player watches the advert: the chest stays until that is over.</summary>
        public const int WATCHED = QMConfig.AD_CHEST_STATUS_REWARD;

        public int endTime, status;
    }
}

/// <summary>An amount of an item, as orders list them.</summary>
public class ItemData
{
    public string itemId = "";
    public int num;
}

public class RespGetItemData : RespBase { public RespCommon.BagItemInfo[] data; }

[Pushed("itemUpdate")]
public class RespItemUpdate : RespBase
{
    public RespCommon.BagItemInfo[]? change;
    /// <summary>gIds.</summary>
    public string[]? remove;
    /// <summary>Why: usually one of Causes.</summary>
    public string eventType = "";
}

public class RespGetBuildingStockList : RespBase { public RespCommon.StockItem[] list; }

[Pushed("buildingStockUpdate")]
public class RespBuildingStockUpdate : RespBase
{
    public RespCommon.StockItem[] change;
    /// <summary>Free: nothing reads it.</summary>
    public string eventType = "";
}

public class RespBuyGoods : RespCommonDropOut
{
    /// <summary>Only if workers were hired: how many, and for how many seconds.</summary>
    public Worker? worker;

    public class Worker { public int workerNum, addTime; }
}

public class RespCollectionItem : RespBase { public RespCommon.RewardsInfo? rewards; }

public class RespSpecialCollectionData { public RespCommon.SpecialCollectionData[] data; }

public class RespSpecialCollectionReward
{
    /// <summary>As in SpecialCollectionData.</summary>
    public int rewardTimes;
    public RespCommon.RewardsInfo? rewards;
}

[Pushed("updateSpecialCollectionItemData")]
public class RespSpecialCollectionUpdate { public SpecialCollectionUpdate data; }

public class SpecialCollectionUpdate
{
    /// <summary>As in SpecialItemData.</summary>
    public string itemId = "";
    /// <summary>The collection.</summary>
    public string tplId = "";
    public int firstTime, amount;
}

[Pushed("giftSignUpdate")]
public class RespGiftSignData : RespBase
{
    public SignInfo data;

    /// <summary>The present for coming each day: which day's it is, whether it waits, and when the next one comes.</summary>
    public class SignInfo
    {
        public const int WAITING = QMConfig.SIGN_STATUS_SIGNED, CLAIMED = QMConfig.SIGN_STATUS_RECEIVE;

        public int signDay, status, nextRewardTime;
    }
}

[Pushed("activityGiftSignUpdate")]
public class RespActivityGiftSign { public ActicityGiftSignData data; }

/// <summary>The present for coming each day of an event.</summary>
public class ActicityGiftSignData
{
    public const int WAITING = QMConfig.ACTGIFTSIGN_STATUS_NORECEIVE, CLAIMED = QMConfig.ACTGIFTSIGN_STATUS_RECEIVED;

    public string scheduleId;
    public int signDay, status, nextRewardTime;
}

public class RespActivityGiftSignReward { public RespCommon.RewardsInfo? rewards; }

public class RespGetPrizeData : RespBase { public RespCommon.PrizeData[] data; }

[Pushed("removePrize")]
public class RespRemovePrize { public string gId = ""; }

[Pushed("updateMapChestTemplate")]
public class RespUpdateMapChestTemplate : RespCommonUpdate<TplMapChest>;

[Pushed("addPrize")]
public class RespAddPrize : RespBase
{
    public RespCommon.PrizeData? data;
    /// <summary>Why: usually one of Causes.</summary>
    public string eventType = "";
}

public class RespGetGiftOnline : RespGetCommonReward
{
    /// <summary>As in RespGameInit.Account.</summary>
    public int? onlineGiftId;
}

/// <summary>The prize, of which there is one less now: a building that went straight to the map.</summary>
public class RespPlacingPrize : RespBase { public RespCommon.PrizeData data; }
