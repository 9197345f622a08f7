namespace Town;

/// <summary>A shop that opens for a while.</summary>
[Table("LimitStoreTemplate")]
public sealed class TplLimitStore
{
    public string id = "", nameId = "", uiPrefab = "", goodsLibId = "", helpId = "", unlockTaskId = "";
    public string[] icon = [], bg = [], bgFrame = [], bgDeco = [], currencyItemIds = [], bindedMapIds = [];
}

/// <summary>Something in a shop that opens for a while.</summary>
[Table("LimitGoodsTemplate")]
public sealed class TplLimitStoreGoods
{
    public string id = "", libId = "", rewardId = "", unlockBuilding = "";
    public int sort, rewardType, rewardNum, maxNum, unlockLevel;
    public string[] costItemIds = [];
    public int[] costItemNums = [];
}

/// <summary>What a wishing pool takes and gives.</summary>
[Table("WishingPoolRulesTemplate")]
public sealed class TplWishingPoolRules
{
    public string id = "", assetName = "", itemNameId = "", pointsRewardDictId = "", bonusRewardId = "";
    public int needItemNum;
    public string[] itemList = [], rewardIds = [];
    public int[] itemPointsList = [], rewardWishCount = [];
}

/// <summary>What some items give in addition when they are thrown in together.</summary>
[Table("WishingPoolBonusRewardTemplate")]
public sealed class TplWishingPoolBonusReward
{
    public string id = "", rewardId = "", rewardItemId = "";
    public int order;
    public string[] itemIdList = [];
    public int[] itemNumList = [];
}

/// <summary>A level of the lottery turntable.</summary>
[Table("LotteryTurntableTemplate")]
public sealed class TplLotteryTurntable
{
    public string rewardLib1 = "", rewardLib2 = "", resName = "";
    public int level, maxCharges, friendCharges, chance;
    public int chargeThreshold; // hundredths of progress that make a charge
    public string[] costIds = [], frame = [], board = [], pointer = [], icon = [];
    public int[] conversionRates = [], costNums = [];
}

/// <summary>A field of the lottery turntable.</summary>
[Table("LotteryTurntableRewardTemplate")]
public sealed class TplLotteryTurntableReward
{
    public string id = "", libId = "", rewardId = "";
    public int weight, rewardType, rewardNum, sort;
}

/// <summary>A wheel that is spun for an item.</summary>
[Table("RewardTurntableTemplate")]
public sealed class TplRewardTurntable
{
    public string id = "", itemId = "", libId = "", targetLibId = "";
    public int costNum;
    public int[] rateList = []; // how many spins at once
}

/// <summary>A field of a wheel that is spun for an item.</summary>
[Table("RewardTurntableLibTemplate")]
public sealed class TplRewardTurntableLib
{
    public string id = "", libId = "", rewardId = "";
    public int rewardNum, rewardType, weight;
    public int[] addWeight = [];
}

/// <summary>What a number of spins of such a wheel gives in addition.</summary>
[Table("RewardTurntableTargetLibTemplate")]
public sealed class TplRewardTurntableTargetLib : WithRewards
{
    public string id = "", libId = "";
    public int times;
    public string[] icon = [], openIcon = [];
}

/// <summary>A wheel at the gambling table.</summary>
[Table("GamblingTableTurntableTemplate")]
public sealed class TplGamblingTableTurntable
{
    public string id = "", mapId = "", itemId = "", libId = "";
    public int costNum, ratio;
    public string[] npcIcon = [];
    public int[] npcPos = [];
    public int[] rateList = []; // how many spins at once
}

/// <summary>A field of a wheel at the gambling table.</summary>
[Table("GamblingTableTurntableLibTemplate")]
public sealed class TplGamblingTableTurntableLib
{
    public string id = "", libId = "", npcDesc = "";
    public int rewardNum, weight;
    public string[] icon = [];
}

/// <summary>A bank that fills while the player plays.</summary>
[Table("PiggyBankTemplate")]
public sealed class TplPiggyBank
{
    public string id = "", nameId = "", payGoodsId = "", rewardId = "";
    public string lightHexColor = ""; // without "#"
    public int
        rewardType, staminaThreshold, staminaProgress, orderBoardThreshold, orderBoardProgress, trainOrdersThreshold,
        trainOrdersProgress, freighterOrdersThreshold, freighterOrdersProgress, upperLimit, time, cooldown;
    public int lowerLimit; // it can be bought once it holds this much
    public string[] icon = [], bigFrontIcon = [], bigBackIcon = [];
}
