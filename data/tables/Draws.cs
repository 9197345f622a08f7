namespace Town;

/// <summary>A shop that opens for a while.</summary>
[Table("LimitStoreTemplate")]
public sealed class TplLimitStore
{
    public string id = "", nameId = "";
    /// <summary>Its rows of LimitGoodsTemplate.</summary>
    public string goodsLibId = "";
    /// <summary>Items whose number the window shows.</summary>
    public string[] currencyItemIds = [];
    /// <summary>Maps where its button is shown; none: on all.</summary>
    public string[] bindedMapIds = [];
    /// <summary>Its pages of HelpItemTemplate, by their viewId.</summary>
    public string helpId = "";
    public string[] icon = [];
    /// <summary>The picture on both sides of the window.</summary>
    public string[] bgDeco = [];

    /// <summary>A window of its own; no row has one.</summary>
    public string uiPrefab = "";
    /// <summary>A main task that must be done; no row has one.</summary>
    public string unlockTaskId = "";
    /// <summary>The ground and the frame of its window; no row has them.</summary>
    public string[] bg = [], bgFrame = [];
}

/// <summary>Something in a shop that opens for a while.</summary>
[Table("LimitGoodsTemplate")]
public sealed class TplLimitStoreGoods
{
    public string id = "", libId = "";
    public string[] costItemIds = [];
    public int[] costItemNums = [];
    public string rewardId = "";
    /// <summary>The kind is one of QMConfig.MAPITEM_TYPE_*.</summary>
    public int rewardType;
    public int rewardNum;
    /// <summary>How often it can be bought; 0: any number.</summary>
    public int maxNum;
    /// <summary>Its place in the shop.</summary>
    public int sort;
    /// <summary>Only for items, as is unlockBuilding.</summary>
    public int unlockLevel;
    /// <summary>Must stand in the player's town.</summary>
    public string unlockBuilding = "";

    /// <summary>Whether a player may buy it.</summary>
    /// <param name="stands">Whether a building stands finished in the player's town.</param>
    public bool IsSoldTo(int level, Func<string, bool> stands) => rewardType != QMConfig.MAPITEM_TYPE_ITEM
        || (level >= unlockLevel && (unlockBuilding == "" || stands(unlockBuilding)));
}

/// <summary>What a wishing pool takes and gives. The parameter "gifts" of its building lists all gifts; what is in them are the drop lists
/// whose numbers follow that of the row.</summary>
[Table("WishingPoolRulesTemplate")]
public sealed class TplWishingPoolRules
{
    public string id = "";
    public string[] itemList = [];
    /// <summary>What each of the items is worth.</summary>
    public int[] itemPointsList = [];
    /// <summary>So many are thrown in together.</summary>
    public int needItemNum;
    /// <summary>What they are called together.</summary>
    public string itemNameId = "";
    /// <summary>A row of NumberDict: the gift for each number of points.</summary>
    public string pointsRewardDictId = "";
    /// <summary>Its rows of WishingPoolBonusRewardTemplate, by their rewardId.</summary>
    public string bonusRewardId = "";
    /// <summary>Wishes after which there is a chest.</summary>
    public int[] rewardWishCount = [];
    /// <summary>What is in each of them: rows of RewardLibTemplate.</summary>
    public string[] rewardIds = [];
    /// <summary>The window.</summary>
    public string assetName = "";
}

/// <summary>What some items give instead of a gift for their points when they are thrown in together.</summary>
[Table("WishingPoolBonusRewardTemplate")]
public sealed class TplWishingPoolBonusReward
{
    public string id = "", rewardId = "";
    /// <summary>The first that fits counts.</summary>
    public int order;
    public string[] itemIdList = [];
    /// <summary>Exactly so many of each.</summary>
    public int[] itemNumList = [];
    /// <summary>The gift.</summary>
    public string rewardItemId = "";
}

/// <summary>A level of the lottery turntable.</summary>
[Table("LotteryTurntableTemplate")]
public sealed class TplLotteryTurntable
{
    /// <summary>A point of progress in the hundredths in which <see cref="chargeThreshold"/> is counted.</summary>
    public const int POINT = 100;

    public int level;
    /// <summary>What the next level costs.</summary>
    public string[] costIds = [];
    public int[] costNums = [];
    /// <summary>Hundredths of progress that make a charge.</summary>
    public int chargeThreshold;
    /// <summary>The first: how much progress the player's deeds bring, in per cent.</summary>
    public int[] conversionRates = [];
    /// <summary>Turns that it can save up.</summary>
    public int maxCharges;
    /// <summary>Turns for friends each day.</summary>
    public int friendCharges;
    /// <summary>The special fields, by their libId.</summary>
    public string rewardLib1 = "";
    /// <summary>The usual fields, by their libId.</summary>
    public string rewardLib2 = "";
    /// <summary>Of a special field, in per cent.</summary>
    public int chance;
    public string resName = "";
    public string[] icon = [], frame = [], board = [], pointer = [];
}

/// <summary>A field of the lottery turntable.</summary>
[Table("LotteryTurntableRewardTemplate")]
public sealed class TplLotteryTurntableReward
{
    public string id = "", libId = "", rewardId = "";
    /// <summary>The kind is one of QMConfig.MAPITEM_TYPE_*.</summary>
    public int rewardType;
    public int rewardNum;
    /// <summary>The greater, the likelier.</summary>
    public int weight;
    /// <summary>Its place on the wheel.</summary>
    public int sort;
}

/// <summary>A wheel that is spun for an item.</summary>
[Table("RewardTurntableTemplate")]
public sealed class TplRewardTurntable
{
    public string id = "";
    /// <summary>What a spin costs.</summary>
    public string itemId = "";
    public int costNum;
    /// <summary>How many spins at once.</summary>
    public int[] rateList = [];
    /// <summary>Its rows of RewardTurntableLibTemplate.</summary>
    public string libId = "";
    /// <summary>Its rows of RewardTurntableTargetLibTemplate.</summary>
    public string targetLibId = "";
}

/// <summary>A field of a wheel that is spun for an item.</summary>
[Table("RewardTurntableLibTemplate")]
public sealed class TplRewardTurntableLib
{
    public string id = "", libId = "", rewardId = "";
    /// <summary>The kind is one of QMConfig.MAPITEM_TYPE_*.</summary>
    public int rewardType;
    public int rewardNum;
    /// <summary>The greater, the likelier.</summary>
    public int weight;
    /// <summary>Free: nothing reads it.</summary>
    public int[] addWeight = [];
}

/// <summary>What a number of spins of such a wheel gives in addition.</summary>
[Table("RewardTurntableTargetLibTemplate")]
public sealed class TplRewardTurntableTargetLib : WithRewards
{
    public string id = "", libId = "";
    /// <summary>How many spins, counted from the first.</summary>
    public int times;
    /// <summary>Free: nothing reads them.</summary>
    public string[] icon = [], openIcon = [];
}

/// <summary>A wheel at the gambling table.</summary>
[Table("GamblingTableTurntableTemplate")]
public sealed class TplGamblingTableTurntable
{
    public string id = "";
    /// <summary>What a spin costs, and what can be won.</summary>
    public string itemId = "";
    public int costNum;
    /// <summary>How many spins at once.</summary>
    public int[] rateList = [];
    /// <summary>Its rows of GamblingTableTurntableLibTemplate.</summary>
    public string libId = "";
    /// <summary>Who deals.</summary>
    public string[] npcIcon = [];
    /// <summary>X and y of that picture; no row needs it.</summary>
    public int[] npcPos = [];
    /// <summary>For people who read the table.</summary>
    public string mapId = "";
    /// <summary>Free: nothing reads it.</summary>
    public int ratio;
}

/// <summary>A field of a wheel at the gambling table.</summary>
[Table("GamblingTableTurntableLibTemplate")]
public sealed class TplGamblingTableTurntableLib
{
    public string id = "", libId = "";
    /// <summary>How many of the wheel's item it gives.</summary>
    public int rewardNum;
    /// <summary>The greater, the likelier.</summary>
    public int weight;
    /// <summary>What the dealer says.</summary>
    public string npcDesc = "";
    /// <summary>Without one, as in all rows, it is that of the item.</summary>
    public string[] icon = [];
}

/// <summary>A bank that fills while the player plays.</summary>
[Table("PiggyBankTemplate")]
public sealed class TplPiggyBank
{
    public string id = "";
    /// <summary>For people who read the table.</summary>
    public string nameId = "";
    /// <summary>What is bought, a row of PayGoodsTemplate.</summary>
    public string payGoodsId = "";
    /// <summary>What it saves.</summary>
    public string rewardId = "";
    /// <summary>QMConfig.MAPITEM_TYPE_*.</summary>
    public int rewardType;

    /// <summary>So much of what it saves comes in (progress) each time the player has used so much stamina, delivered so many notes from
    /// the board, or filled so many rows of the merchant ship ("train") or crates of freighters (threshold).</summary>
    public int
        staminaThreshold, staminaProgress, orderBoardThreshold, orderBoardProgress, trainOrdersThreshold, trainOrdersProgress,
        freighterOrdersThreshold, freighterOrdersProgress;

    /// <summary>It can be bought once it holds this much.</summary>
    public int lowerLimit;
    /// <summary>It holds no more than this.</summary>
    public int upperLimit;
    /// <summary>Seconds that it stays.</summary>
    public int time;
    /// <summary>Seconds until the next one comes.</summary>
    public int cooldown;
    public string[] icon = [];

    // No row has a light or pictures of its own.
    /// <summary>Without "#".</summary>
    public string lightHexColor = "";
    public string[] bigFrontIcon = [], bigBackIcon = [];
}
