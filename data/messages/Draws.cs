namespace Town;

public partial class RespCommon
{
    [Answers("getPiggyBankData")]
    [Pushed("piggyBankUpdate")]
    public class RespPiggyBank { public int idx, progress, expirationTime; }

    public class ActivityTurntableResult
    {
        public string costId = "", libTplId = "";
        public int rate;
    }

    [Answers("getRewardTurntableData")]
    public class RewardTurntableTarget
    {
        public string tplId = "";
        public int totalTimes, targetReward;
    }
}

public class RespLotteryTurntable : RespBase
{
    [Answers("getLotteryTurntableData")]
    [Pushed("lotteryTurntableDataUpdate")]
    [Kept("Town.RespLotteryTurntable+Base")]
    public class Base { public int level, charges, progress, friendCharges; }

    [Answers("getFriendLotteryTurntableData")]
    public class Friend { public int level, reason; }

    [Answers("getLotteryTurntableLog")]
    [Pushed("lotteryTurntableLogUpdate")]
    public class Log
    {
        public int idx;
        public string playerId = "";
        public int time;
        public string icon = "", name = "";
    }
}

[Answers("getLimitStoreData")]
public class RespLimitStore : RespBase
{
    public LimitStoreData[] data;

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

public class WishingRewardData
{
    public string mapId, itemId;
    public int wishCount, rewardProcess;
    public bool needCalculate = true;
    public int[] status;
}

[Answers("wish")]
public class RespWishingPoolData
{
    public string rewardItemId = "";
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
    public int rewardProcess;
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getStarStoneData")]
public class RespStarStoneData { public StarStoneData[] list; }

public class StarStoneData
{
    public string mapId;
    public string[] starstoneList, itemList;
    public int[] statusList;
}

[Answers("putStarStoneToWell")]
public class RespPutStarStoneData { public StarStoneData data; }

[Answers("getStarStoneReward")]
public class RespStarStoneRewardData
{
    public RespCommon.RewardsInfo? rewards;
    public int[] statusList;
}
