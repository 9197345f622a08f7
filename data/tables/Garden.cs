namespace Town;

/// <summary>A seed for the garden. Which plant grows from it is drawn from a library.</summary>
[Table("GardenSeedTemplate")]
public sealed class TplGardenSeed
{
    public string id = "", name = "", nameId = "", desc = "";
    public string type = ""; // its family, a row of GardenPlantTypeTemplate
    public string libId = ""; // its rows of GardenPlantLibraryTemplate

    // Prices in moonpennies: for selling it at once, and the limits for offering it to others.
    public int sellingPrice, tradingMinPrice, tradingMaxPrice;
    public int canTrading; // 1: may be offered to others
    public string[] icon = [];

    public string priceType = ""; // free: nothing reads it
    public int price; // free, too
}

/// <summary>A plant of the garden: what its growth costs, and what it brings.</summary>
[Table("GardenPlantTemplate")]
public sealed class TplGardenPlant
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    public string type = ""; // its family, a row of GardenPlantTypeTemplate
    public int stageCost1, stageCost2, stageCost3; // cups of tea that each stage of its growth takes
    public int exp; // what it adds to the garden's experience while it stands in a bed, fully grown
    public string pollenId = ""; // an item
    public int pollenCount; // how often it gives that
    public int unlockEmeraldNum; // gems that the player gets for growing it the first time
    public int sellingPrice, tradingMinPrice, tradingMaxPrice, canTrading; // as for seeds
    public string[] icon = [], smallIcon = [];
    public string[] gradientColor = []; // hexadecimal, without "#"
}

/// <summary>A plant that a seed may grow into.</summary>
[Table("GardenPlantLibraryTemplate")]
public sealed class TplGardenPlantLib
{
    public string id = "", libId = "", plantId = "";
    public int weight; // the greater, the likelier
}

/// <summary>A family of plants.</summary>
[Table("GardenPlantTypeTemplate")]
public sealed class TplGardenPlantType
{
    public string type = ""; // for people: the program goes by the key. "z" stands for strays
    public string title = "", desc = "";
    public int stageTime1, stageTime2, stageTime3; // seconds that each stage takes
    public int[] cultivationSpeedUpCost = []; // gems that end each stage at once, less when a part of it is over
    public string[] collectionRewardIds = []; // for growing all plants of the family
    public int[] collectionRewardNums = [], collectionRewardTypes = []; // the types are QMConfig.MAPITEM_TYPE_*
    public int sort; // place among the tabs
    public string[] icon = [];
    public string[] toggleIcon = []; // pictures of the tab, open and closed; in all rows one serves for both
    public string resName = ""; // what a seed looks like until its bed is chosen; without one, as in all rows, like all others
}

/// <summary>Which two plants give which seed.</summary>
[Table("GardenHybridizationFormulaTemplate")]
public sealed class TplGardenHybridizationFormula
{
    public string id = "", seedId = "";
    public string[] parentPlantIds = [];
    public int sort; // place of the seed in the storage
}

/// <summary>A level of the garden.</summary>
[Table("GardenPrestigeLevelDict")]
public sealed class TplGardenPrestigeLevel : WithRewards
{
    public string id = "";
    public int level;
    public int levelUpExp; // where this level begins
    public string[] weeklyRewardIds = []; // in the chest that this level brings every week
    public int[] weeklyRewardNums = [], weeklyRewardTypes = []; // the types are QMConfig.MAPITEM_TYPE_*
    public string[] chestIcon = [], chestOpenIcon = [], bg = [];
}

/// <summary>A reagent that is made in the garden.</summary>
[Table("GardenReagentDict")]
public sealed class TplGardenReagent
{
    public string type = ""; // for people: the program goes by the key
    public string itemId = "";
    public int finishTime; // seconds
    public string orderCountDictId = ""; // a row of NumberDict: its keyList has the garden's levels that bring one more cup each
}

/// <summary>The rules of the stall that sells plants.</summary>
[Table("PlantingTradingBaseTemplate")]
public sealed class TplPlantingTradingBase
{
    public string id = "";
    public int unlockGardenLevel;
    public int sellTime; // seconds for which an offer stays
    public int cancelCost; // gems for taking it back
    public int ratio; // the seller's share in per cent
    public int seedMaxNum; // seeds in one offer

    public int[] gardenLevelBox = []; // levels of the garden that bring one more place each
    public int buyBoxNum, buyBoxCost; // places that can be bought, and what each costs in gems

    public int[] salesList = []; // moonpennies that buyers must have paid in all for each step
    public string[] salesLevelIconList = []; // the medals before the first step, after it and so on: bundle and picture in turn

    public int openBoxNum, friendNum, guildNum, totalNum, recommendCd; // free: nothing reads them
}

/// <summary>What a reward of a reproduction map turns into: a building if the player wants that, a face or badge if they have it already.
/// Its key is the map, the reward and its kind without gaps, such as "10120200072".</summary>
[Table("ReproductionConversionTemplate")]
public sealed class TplReproductionConversion
{
    public string id = "", mapId = "", resourceId = "";
    public int resourceType; // QMConfig.MAPITEM_TYPE_*
    public string currencyId = ""; // an item
    public int currencyNum;
}

/// <summary>The task of reproduction maps.</summary>
[Table("ReproductionTaskTemplate")]
public sealed class TplReproductionTask
{
    public string id = ""; // the map
    public string nameId = "", desc = "";
    public string[] subTaskList = []; // rows of ReproductionTaskSubTemplate
    public string rewardId = "";
    public int rewardNum, rewardType; // the kind is one of QMConfig.MAPITEM_TYPE_*
    public string[] relatedMapIds = []; // other maps that have the same task; no row has them
    public string mapId = ""; // for people: the program goes by the key
}

/// <summary>One goal of the task of reproduction maps.</summary>
[Table("ReproductionTaskSubTemplate")]
public sealed class TplReproductionTaskSub
{
    public string id = "", desc = "";
    public string logic = ""; // in the same words as for other tasks: see Deeds on the server
    public string[] targetIds = [], targetMapIds = []; // empty: any, anywhere
    public int count;
    public string rewardId = "";
    public int rewardNum, rewardType; // the kind is one of QMConfig.MAPITEM_TYPE_*
    public string[] icon = [];
    public int targetType; // free: nothing reads it
}
