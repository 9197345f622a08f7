namespace Town;

public partial class RespCommon
{
    /// <summary>The cushion behind which gems gather that the player can buy.</summary>
    [Answers("getPiggyBankData")]
    [Pushed("piggyBankUpdate")]
    public class RespPiggyBank
    {
        public int idx, progress, expirationTime; // idx: its place in the setting account.PiggyBankIds; progress: the gems
    }

    /// <summary>A turn that the client is still showing. It is never sent.</summary>
    public class ActivityTurntableResult
    {
        public string costId = "", libTplId = ""; // what the turn cost, and the field that won
        public int rate; // by how much the prize is multiplied
    }

    /// <summary>The chests for turns of a wheel.</summary>
    [Answers("getRewardTurntableData")]
    public class RewardTurntableTarget
    {
        public string tplId = ""; // a row of RewardTurntableTemplate
        public int totalTimes, targetReward; // turns so far, and which chests were taken, one bit each
    }
}

public class RespLotteryTurntable : RespBase
{
    /// <summary>The cheese wheel of the player.</summary>
    [Answers("getLotteryTurntableData")]
    [Pushed("lotteryTurntableDataUpdate")]
    [Kept("Town.RespLotteryTurntable+Base")]
    public class Base
    {
        public int level, charges, progress, friendCharges; // charges: turns left, for the player and for friends; progress: to the next
    }

    /// <summary>The cheese wheel of somebody being visited.</summary>
    [Answers("getFriendLotteryTurntableData")]
    public class Friend { public int level, reason; } // whether the player may turn it: QMConfig.LOTTERY_TURNTABLE_STATUS_*; 4: no friend

    /// <summary>A friend has turned the player's cheese wheel.</summary>
    [Answers("getLotteryTurntableLog")]
    [Pushed("lotteryTurntableLogUpdate")]
    public class Log
    {
        public int idx; // the number of the entry
        public string playerId = "";
        public int time;
        public string icon = "", name = "";
    }
}

[Answers("getLimitStoreData")]
public class RespLimitStore : RespBase
{
    public LimitStoreData[] data;

    /// <summary>How often the player has bought something during an event.</summary>
    public class LimitStoreData { public string scheduleId, goodsId, buyTimes; }

    [Answers("buyLimitStoreGoods")]
    public class LimitStoreGoods
    {
        public LimitStoreData goods;
        public RespCommon.RewardsInfo? rewards;
    }
}

[Answers("getWishingData")]
public class RespGetWishingData { public WishingRewardData[] list; }

/// <summary>The wishes that the player has made at a well.</summary>
public class WishingRewardData
{
    public string mapId, itemId;
    public int wishCount, rewardProcess; // rewardProcess: which rewards for wishes were taken, one bit each
    public bool needCalculate = true; // the client's own notes: whether that must be read again, and the bits, 1 or 0
    public int[] status;
}

[Answers("wish")]
public class RespWishingPoolData
{
    public string rewardItemId = ""; // what the wish has turned into, which decides what falls out of it
    public WishingItemData[]? itemDrop;
    public int wishCount;
}

public class WishingItemData
{
    public string gId = "", itemId = "";
    public int count;
}

[Answers("getWishingCountReward")]
public class RespGetWishingCountReward
{
    public int rewardProcess; // as in WishingRewardData
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getStarStoneData")]
public class RespStarStoneData { public StarStoneData[] list; }

/// <summary>The star stones that were thrown into the wells of a map, in turn.</summary>
public class StarStoneData
{
    public string mapId;
    public string[] starstoneList, itemList; // each stone's item; and the exit where it comes out, empty if not known yet
    public int[] statusList; // 1: it was taken out
}

[Answers("putStarStoneToWell")]
public class RespPutStarStoneData { public StarStoneData data; }

[Answers("getStarStoneReward")]
public class RespStarStoneRewardData
{
    public RespCommon.RewardsInfo? rewards;
    public int[] statusList; // as in StarStoneData
}
