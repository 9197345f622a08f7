namespace Town;

/// <summary>A seed for the garden. Which plant grows from it is drawn from a library.</summary>
[Table("GardenSeedTemplate")]
public sealed class TplGardenSeed
{
    public string id = "", name = "", nameId = "", desc = "";
    /// <summary>Its family, a row of GardenPlantTypeTemplate.</summary>
    public string type = "";
    /// <summary>Its rows of GardenPlantLibraryTemplate.</summary>
    public string libId = "";

    /// <summary>The price for selling it at once, in moonpennies.</summary>
    public int sellingPrice;
    /// <summary>The limits for offering it to others, in moonpennies.</summary>
    public int tradingMinPrice, tradingMaxPrice;
    /// <summary>1: may be offered to others.</summary>
    public int canTrading;
    /// <summary>How many of them lie in a new garden.</summary>
    public int startNum;
    public string[] icon = [];

    /// <summary>Free: nothing reads it.</summary>
    public string priceType = "";
    /// <summary>Free: nothing reads it.</summary>
    public int price;
}

/// <summary>A plant of the garden: what its growth costs, and what it brings.</summary>
[Table("GardenPlantTemplate")]
public sealed class TplGardenPlant
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    /// <summary>Its family, a row of GardenPlantTypeTemplate.</summary>
    public string type = "";
    /// <summary>Cups of tea that each stage of its growth takes.</summary>
    public int stageCost1, stageCost2, stageCost3;
    /// <summary>What it adds to the garden's experience while it stands in a bed, fully grown.</summary>
    public int exp;
    /// <summary>An item.</summary>
    public string pollenId = "";
    /// <summary>How often it gives pollen.</summary>
    public int pollenCount;
    /// <summary>Gems that the player gets for growing it the first time.</summary>
    public int unlockEmeraldNum;
    /// <summary>As for seeds.</summary>
    public int sellingPrice, tradingMinPrice, tradingMaxPrice, canTrading;
    public string[] icon = [], smallIcon = [];
    /// <summary>Hexadecimal, without "#".</summary>
    public string[] gradientColor = [];
}

/// <summary>A plant that a seed may grow into.</summary>
[Table("GardenPlantLibraryTemplate")]
public sealed class TplGardenPlantLib
{
    public string id = "", libId = "", plantId = "";
    /// <summary>The greater, the likelier.</summary>
    public int weight;
}

/// <summary>A family of plants.</summary>
[Table("GardenPlantTypeTemplate")]
public sealed class TplGardenPlantType
{
    /// <summary>For people: the program goes by the key. "z" stands for strays.</summary>
    public string type = "";
    public string title = "", desc = "";
    /// <summary>Seconds that each stage takes.</summary>
    public int stageTime1, stageTime2, stageTime3;
    /// <summary>Gems that end each stage at once, less when a part of it is over.</summary>
    public int[] cultivationSpeedUpCost = [];
    /// <summary>For growing all plants of the family.</summary>
    public string[] collectionRewardIds = [];
    public int[] collectionRewardNums = [];
    /// <summary>The types are QMConfig.MAPITEM_TYPE_*.</summary>
    public int[] collectionRewardTypes = [];
    /// <summary>Place among the tabs.</summary>
    public int sort;
    public string[] icon = [];
    /// <summary>Pictures of the tab, open and closed; in all rows one serves for both.</summary>
    public string[] toggleIcon = [];
    /// <summary>What a seed looks like until its bed is chosen; without one, as in all rows, like all others.</summary>
    public string resName = "";
}

/// <summary>Which two plants give which seed.</summary>
[Table("GardenHybridizationFormulaTemplate")]
public sealed class TplGardenHybridizationFormula
{
    public string id = "", seedId = "";
    public string[] parentPlantIds = [];
    /// <summary>Place of the seed in the storage.</summary>
    public int sort;
}

/// <summary>A level of the garden.</summary>
[Table("GardenPrestigeLevelDict")]
public sealed class TplGardenPrestigeLevel : WithRewards
{
    public string id = "";
    public int level;
    /// <summary>Where this level begins.</summary>
    public int levelUpExp;
    /// <summary>In the chest that this level brings every week.</summary>
    public string[] weeklyRewardIds = [];
    public int[] weeklyRewardNums = [];
    /// <summary>The types are QMConfig.MAPITEM_TYPE_*.</summary>
    public int[] weeklyRewardTypes = [];
    public string[] chestIcon = [], chestOpenIcon = [], bg = [];
}

/// <summary>A reagent that is made in the garden.</summary>
[Table("GardenReagentDict")]
public sealed class TplGardenReagent
{
    /// <summary>For people: the program goes by the key.</summary>
    public string type = "";
    public string itemId = "";
    /// <summary>Seconds.</summary>
    public int finishTime;
    /// <summary>A row of NumberDict: its keyList has the garden's levels that bring one more cup each.</summary>
    public string orderCountDictId = "";

    /// <summary>What goes into a new cup, and how many come out of it.</summary>
    public string[] castItemId = [];
    public int[] castItemNum = [];
    public int rewardNum;
}

/// <summary>The rules of the garden's market.</summary>
[Table("PlantingTradingBaseTemplate")]
public sealed class TplPlantingTradingBase
{
    public string id = "";
    public int unlockGardenLevel;
    /// <summary>Seconds for which an offer stays.</summary>
    public int sellTime;
    /// <summary>Gems for taking it back.</summary>
    public int cancelCost;
    /// <summary>The seller's share in per cent.</summary>
    public int ratio;
    /// <summary>Seeds in one offer.</summary>
    public int seedMaxNum;

    /// <summary>Levels of the garden that bring one more place each.</summary>
    public int[] gardenLevelBox = [];
    /// <summary>Places that can be bought.</summary>
    public int buyBoxNum;
    /// <summary>What each place costs in gems.</summary>
    public int buyBoxCost;

    /// <summary>Moonpennies that buyers must have paid in all for each step.</summary>
    public int[] salesList = [];
    /// <summary>The medals before the first step, after it and so on: bundle and picture in turn.</summary>
    public string[] salesLevelIconList = [];

    /// <summary>Free: nothing reads them.</summary>
    public int openBoxNum, friendNum, guildNum, totalNum, recommendCd;
}

/// <summary>What a reward of a reproduction map turns into: a building if the player wants that, a face or badge if they have it already.
/// Its key is the map, the reward and its kind without gaps, such as "10120200072".</summary>
[Table("ReproductionConversionTemplate")]
public sealed class TplReproductionConversion
{
    public string id = "", mapId = "", resourceId = "";
    /// <summary>QMConfig.MAPITEM_TYPE_*.</summary>
    public int resourceType;
    /// <summary>An item.</summary>
    public string currencyId = "";
    public int currencyNum;
}

/// <summary>The task of reproduction maps.</summary>
[Table("ReproductionTaskTemplate")]
public sealed class TplReproductionTask
{
    /// <summary>The map.</summary>
    public string id = "";
    public string nameId = "", desc = "";
    /// <summary>Rows of ReproductionTaskSubTemplate.</summary>
    public string[] subTaskList = [];
    public string rewardId = "";
    public int rewardNum;
    /// <summary>The kind is one of QMConfig.MAPITEM_TYPE_*.</summary>
    public int rewardType;
    /// <summary>Other maps that have the same task; no row has them.</summary>
    public string[] relatedMapIds = [];
    /// <summary>For people: the program goes by the key.</summary>
    public string mapId = "";
}

/// <summary>One goal of the task of reproduction maps.</summary>
[Table("ReproductionTaskSubTemplate")]
public sealed class TplReproductionTaskSub
{
    public string id = "", desc = "";
    /// <summary>In the same words as for other tasks: see Deeds on the server.</summary>
    public string logic = "";
    /// <summary>Empty: any.</summary>
    public string[] targetIds = [];
    /// <summary>Empty: anywhere.</summary>
    public string[] targetMapIds = [];
    public int count;
    public string rewardId = "";
    public int rewardNum;
    /// <summary>The kind is one of QMConfig.MAPITEM_TYPE_*.</summary>
    public int rewardType;
    public string[] icon = [];
    /// <summary>Free: nothing reads it.</summary>
    public int targetType;
}
