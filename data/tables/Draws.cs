namespace Town;

/// <summary>A shop that opens for a while.</summary>
[Table("LimitStoreTemplate")]
public sealed class TplLimitStore
{
    public string id = "", nameId = "";
    public string goodsLibId = ""; // its rows of LimitGoodsTemplate
    public string[] currencyItemIds = []; // items whose number the window shows
    public string[] bindedMapIds = []; // maps where its button is shown; none: on all
    public string helpId = ""; // its pages of HelpItemTemplate, by their viewId
    public string[] icon = [];
    public string[] bgDeco = []; // the picture on both sides of the window

    // No row has these: a window of its own, its ground and frame, and a main task that must be done.
    public string uiPrefab = "", unlockTaskId = "";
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
    public int rewardType, rewardNum; // the kind is one of QMConfig.MAPITEM_TYPE_*
    public int maxNum; // how often it can be bought; 0: any number
    public int sort; // its place in the shop
    public int unlockLevel; // only for items, as is unlockBuilding
    public string unlockBuilding = ""; // must stand in the player's town
}

/// <summary>What a wishing pool takes and gives. The parameter "gifts" of its building lists all gifts; what is in them are the drop lists
/// whose numbers follow that of the row.</summary>
[Table("WishingPoolRulesTemplate")]
public sealed class TplWishingPoolRules
{
    public string id = "";
    public string[] itemList = [];
    public int[] itemPointsList = []; // what each of the items is worth
    public int needItemNum; // so many are thrown in together
    public string itemNameId = ""; // what they are called together
    public string pointsRewardDictId = ""; // a row of NumberDict: the gift for each number of points
    public string bonusRewardId = ""; // its rows of WishingPoolBonusRewardTemplate, by their rewardId
    public int[] rewardWishCount = []; // wishes after which there is a chest
    public string[] rewardIds = []; // what is in each of them: rows of RewardLibTemplate
    public string assetName = ""; // the window
}

/// <summary>What some items give instead of a gift for their points when they are thrown in together.</summary>
[Table("WishingPoolBonusRewardTemplate")]
public sealed class TplWishingPoolBonusReward
{
    public string id = "", rewardId = "";
    public int order; // the first that fits counts
    public string[] itemIdList = [];
    public int[] itemNumList = []; // exactly so many of each
    public string rewardItemId = ""; // the gift
}

/// <summary>A level of the lottery turntable.</summary>
[Table("LotteryTurntableTemplate")]
public sealed class TplLotteryTurntable
{
    public int level;
    public string[] costIds = []; // what the next level costs
    public int[] costNums = [];
    public int chargeThreshold; // hundredths of progress that make a charge
    public int[] conversionRates = []; // the first: how much progress the player's deeds bring, in per cent
    public int maxCharges; // turns that it can save up
    public int friendCharges; // turns for friends each day
    public string rewardLib1 = "", rewardLib2 = ""; // the special and the usual fields, by their libId
    public int chance; // of a special field, in per cent
    public string resName = "";
    public string[] icon = [], frame = [], board = [], pointer = [];
}

/// <summary>A field of the lottery turntable.</summary>
[Table("LotteryTurntableRewardTemplate")]
public sealed class TplLotteryTurntableReward
{
    public string id = "", libId = "", rewardId = "";
    public int rewardType, rewardNum; // the kind is one of QMConfig.MAPITEM_TYPE_*
    public int weight; // the greater, the likelier
    public int sort; // its place on the wheel
}

/// <summary>A wheel that is spun for an item.</summary>
[Table("RewardTurntableTemplate")]
public sealed class TplRewardTurntable
{
    public string id = "";
    public string itemId = ""; // what a spin costs
    public int costNum;
    public int[] rateList = []; // how many spins at once
    public string libId = "", targetLibId = ""; // its rows of RewardTurntableLibTemplate and RewardTurntableTargetLibTemplate
}

/// <summary>A field of a wheel that is spun for an item.</summary>
[Table("RewardTurntableLibTemplate")]
public sealed class TplRewardTurntableLib
{
    public string id = "", libId = "", rewardId = "";
    public int rewardType, rewardNum; // the kind is one of QMConfig.MAPITEM_TYPE_*
    public int weight; // the greater, the likelier
    public int[] addWeight = []; // free: nothing reads it
}

/// <summary>What a number of spins of such a wheel gives in addition.</summary>
[Table("RewardTurntableTargetLibTemplate")]
public sealed class TplRewardTurntableTargetLib : WithRewards
{
    public string id = "", libId = "";
    public int times; // how many spins, counted from the first
    public string[] icon = [], openIcon = []; // free: nothing reads them
}

/// <summary>A wheel at the gambling table.</summary>
[Table("GamblingTableTurntableTemplate")]
public sealed class TplGamblingTableTurntable
{
    public string id = "";
    public string itemId = ""; // what a spin costs, and what can be won
    public int costNum;
    public int[] rateList = []; // how many spins at once
    public string libId = ""; // its rows of GamblingTableTurntableLibTemplate
    public string[] npcIcon = []; // who deals
    public int[] npcPos = []; // x and y of that picture; no row needs it
    public string mapId = ""; // for people who read the table
    public int ratio; // free: nothing reads it
}

/// <summary>A field of a wheel at the gambling table.</summary>
[Table("GamblingTableTurntableLibTemplate")]
public sealed class TplGamblingTableTurntableLib
{
    public string id = "", libId = "";
    public int rewardNum; // how many of the wheel's item it gives
    public int weight; // the greater, the likelier
    public string npcDesc = ""; // what the dealer says
    public string[] icon = []; // without one, as in all rows, it is that of the item
}

/// <summary>A bank that fills while the player plays.</summary>
[Table("PiggyBankTemplate")]
public sealed class TplPiggyBank
{
    public string id = "";
    public string nameId = ""; // for people who read the table
    public string payGoodsId = ""; // what is bought, a row of PayGoodsTemplate
    public string rewardId = ""; // what it saves
    public int rewardType; // QMConfig.MAPITEM_TYPE_*

    // So much of that comes in (progress) each time the player has used so much pep, delivered so many notes from the board, or filled so
    // many rows of the ferry ("train") or crates of freighters (threshold).
    public int
        staminaThreshold, staminaProgress, orderBoardThreshold, orderBoardProgress, trainOrdersThreshold, trainOrdersProgress,
        freighterOrdersThreshold, freighterOrdersProgress;

    public int lowerLimit; // it can be bought once it holds this much
    public int upperLimit; // it holds no more than this
    public int time, cooldown; // seconds that it stays, and seconds until the next one comes
    public string[] icon = [];

    // No row has a light or pictures of its own.
    public string lightHexColor = ""; // without "#"
    public string[] bigFrontIcon = [], bigBackIcon = [];
}
