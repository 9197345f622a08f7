namespace Town;

public sealed record ReqGetRewardTurntableData : Request<RespCommonGetData<RespCommon.RewardTurntableTarget>>;
/// <summary>Turns a wheel, several times at once if the rate is above 1.</summary>
public sealed record ReqPlayRewardTurntable(string mapId, string itemId, int rate) : Request<RespPlayTurntable>;
/// <summary>Draws a card at a gambling table.</summary>
public sealed record ReqPlayGamblingTableTurntable(string mapId, string itemId, int rate) : Request<RespPlayTurntable>;
/// <summary>Claims a chest for many turns of a wheel.</summary>
public sealed record ReqGetRewardTurntableTargetReward(string mapId, string itemId, int index)
    : Request<RespGetRewardTurntableTargetReward>;

public sealed record ReqGetLimitStoreData : Request<RespLimitStore>;
public sealed record ReqBuyLimitStoreGoods(string scheduleId, string goodsId, int goodsCount) : Request<RespLimitStore.LimitStoreGoods>;

public sealed record ReqGetLotteryTurntableData : Request<RespCommonUpdate<RespLotteryTurntable.Base>>;
public sealed record ReqGetFriendLotteryTurntableData(string accountId) : Request<RespLotteryTurntable.Friend>;
public sealed record ReqUpgradeLotteryTurntable : Request;
public sealed record ReqSpinLotteryTurntable : Request<RespSpinLotteryTurntable>;
public sealed record ReqSpinFriendLotteryTurntable(string accountId) : Request<RespSpinLotteryTurntable>;

public sealed record ReqGetLotteryTurntableLog : Request<RespCommonGetData<RespLotteryTurntable.Log>>;

public sealed record ReqGetPiggyBankData : Request<RespCommonUpdate<RespCommon.RespPiggyBank>>;

public sealed record ReqGetStarStoneData : Request<RespStarStoneData>;
public sealed record ReqPutStarStoneToWell(string mapId, string itemId, string starStoneId) : Request<RespPutStarStoneData>;
/// <summary>Names the building at which a stone comes out of its well again.</summary>
public sealed record ReqSetDeepWellExport(string mapId, string itemId, int index) : Request<StarStoneData>;
public sealed record ReqGetStarStoneReward(string mapId, string itemId) : Request<RespStarStoneRewardData>;

public sealed record ReqGetWishingData : Request<RespGetWishingData>;
/// <summary>Throws items into a wishing well.</summary>
public sealed record ReqWish(string mapId, string buildingId, RespCommon.ItemInfo[] items) : Request<RespWishingPoolData>;
/// <summary>Claims a chest for many wishes. Buildings that the player has already can be exchanged.</summary>
public sealed record ReqGetWishingCountReward(string mapId, string itemId, int index, Dictionary<string, int> convertRewards)
    : Request<RespGetWishingCountReward>;

public partial class RespCommon
{
    /// <summary>The piggy bank, in which gems gather that the player can buy.</summary>
    [Pushed("piggyBankUpdate", InData = true)]
    public class RespPiggyBank
    {
        /// <summary>Its place in the setting account.PiggyBankIds.</summary>
        public int idx;
        /// <summary>The gems.</summary>
        public int progress;
        public int expirationTime;
    }

    /// <summary>A turn that the client is still showing. It is never sent.</summary>
    public class ActivityTurntableResult
    {
        /// <summary>What the turn cost.</summary>
        public string costId = "";
        /// <summary>The field that won.</summary>
        public string libTplId = "";
        /// <summary>By how much the prize is multiplied.</summary>
        public int rate;
    }

    /// <summary>The chests for turns of a wheel.</summary>
    public class RewardTurntableTarget
    {
        /// <summary>A row of RewardTurntableTemplate.</summary>
        public string tplId = "";
        /// <summary>Turns so far.</summary>
        public int totalTimes;
        /// <summary>Which chests were taken, one bit each.</summary>
        public int targetReward;
    }
}

public class RespPlayTurntable : RespBase
{
    /// <summary>The field that won, a row of RewardTurntableLibTemplate or GamblingTableTurntableLibTemplate.</summary>
    public string libTplId = "";
    /// <summary>As in RewardTurntableTarget. At the gambling table nobody counts.</summary>
    public int? totalTimes;
}

public class RespGetRewardTurntableTargetReward : RespBase
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in RewardTurntableTarget.</summary>
    public int? targetReward;
}

public class RespSpinLotteryTurntable : RespGetCommonReward
{
    /// <summary>The field that won, a row of LotteryTurntableRewardTemplate.</summary>
    public string rewardId = "";
}

public class RespLotteryTurntable : RespBase
{
    /// <summary>The wheel of fortune of the player.</summary>
    [Pushed("lotteryTurntableDataUpdate", InData = true)]
    [Kept("Town.RespLotteryTurntable+Base")]
    public class Base
    {
        public int level;
        /// <summary>Turns left for the player.</summary>
        public int charges;
        /// <summary>To the next turn.</summary>
        public int progress;
        /// <summary>Turns left for friends.</summary>
        public int friendCharges;
    }

    /// <summary>The wheel of fortune of somebody being visited.</summary>
    public class Friend
    {
        public int level;
        /// <summary>Whether the player may turn it: QMConfig.LOTTERY_TURNTABLE_STATUS_*; 4: no friend.</summary>
        public int reason;
    }

    /// <summary>A friend has turned the player's wheel of fortune.</summary>
    [Pushed("lotteryTurntableLogUpdate", InData = true)]
    public class Log
    {
        /// <summary>The number of the entry.</summary>
        public int idx;
        public string playerId = "";
        public int time;
        public string icon = "", name = "";
    }
}

public class RespLimitStore : RespBase
{
    public LimitStoreData[] data;

    /// <summary>How often the player has bought something during an event.</summary>
    public class LimitStoreData { public string scheduleId, goodsId, buyTimes; }

    public class LimitStoreGoods
    {
        public LimitStoreData goods;
        public RespCommon.RewardsInfo? rewards;
    }
}

public class RespGetWishingData { public WishingRewardData[] list; }

/// <summary>The wishes that the player has made at a well.</summary>
public class WishingRewardData
{
    public string mapId, itemId;
    public int wishCount;
    /// <summary>Which rewards for wishes were taken, one bit each.</summary>
    public int rewardProcess;
    /// <summary>The client's own note: rewardProcess must be read again.</summary>
    public bool needCalculate = true;
    /// <summary>The client's own note: the bits of rewardProcess, 1 or 0.</summary>
    public int[] status;
}

public class RespWishingPoolData
{
    /// <summary>What the wish has turned into, which decides what falls out of it.</summary>
    public string rewardItemId = "";
    public WishingItemData[]? itemDrop;
    public int wishCount;
}

public class WishingItemData
{
    public string gId = "", itemId = "";
    public int count;
}

public class RespGetWishingCountReward
{
    /// <summary>As in WishingRewardData.</summary>
    public int rewardProcess;
    public RespCommon.RewardsInfo? rewards;
}

public class RespStarStoneData { public StarStoneData[] list; }

/// <summary>The star stones that were thrown into the wells of a map, in turn.</summary>
public class StarStoneData
{
    public string mapId;
    /// <summary>Each stone's item.</summary>
    public string[] starstoneList;
    /// <summary>The exit where each stone comes out, empty if not known yet.</summary>
    public string[] itemList;
    /// <summary>1: it was taken out.</summary>
    public int[] statusList;
}

public class RespPutStarStoneData { public StarStoneData data; }

public class RespStarStoneRewardData
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in StarStoneData.</summary>
    public int[] statusList;
}
