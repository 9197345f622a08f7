namespace Town;

/// <summary>A seed for the garden. Which plant grows from it is drawn from a library.</summary>
[Table("GardenSeedTemplate")]
public sealed class TplGardenSeed
{
    public string id = "", name = "", nameId = "", desc = "", type = "", priceType = "", libId = "";
    public int price, sellingPrice, tradingMinPrice, tradingMaxPrice, canTrading;
    public string[] icon = [];
}

/// <summary>A plant of the garden: what its growth costs, and what it brings.</summary>
[Table("GardenPlantTemplate")]
public sealed class TplGardenPlant
{
    public string id = "", name = "", nameId = "", desc = "", resName = "", type = "", pollenId = "";
    public int
        exp, stageCost1, stageCost2, stageCost3, pollenCount, sellingPrice, tradingMinPrice, tradingMaxPrice, unlockEmeraldNum,
        canTrading;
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
    public string resName = "", title = "", desc = "";
    public string type = ""; // "z" stands for strays
    public int stageTime1, stageTime2, stageTime3;
    public int sort; // place among the tabs
    public string[] toggleIcon = [], icon = [], collectionRewardIds = [];
    public int[] cultivationSpeedUpCost = [], collectionRewardNums = [], collectionRewardTypes = [];
}

/// <summary>Which two plants give which seed.</summary>
[Table("GardenHybridizationFormulaTemplate")]
public sealed class TplGardenHybridizationFormula
{
    public string id = "", seedId = "";
    public int sort;
    public string[] parentPlantIds = [];
}

/// <summary>A level of the garden.</summary>
[Table("GardenPrestigeLevelDict")]
public sealed class TplGardenPrestigeLevel : WithRewards
{
    public string id = "";
    public int level;
    public int levelUpExp; // where this level begins
    public string[] chestIcon = [], chestOpenIcon = [], bg = [], weeklyRewardIds = [];
    public int[] weeklyRewardNums = [], weeklyRewardTypes = [];
}

/// <summary>A reagent that is made in the garden.</summary>
[Table("GardenReagentDict")]
public sealed class TplGardenReagent
{
    public string type = "", itemId = "", orderCountDictId = "";
    public int finishTime;
}

/// <summary>The rules of the stall that sells plants.</summary>
[Table("PlantingTradingBaseTemplate")]
public sealed class TplPlantingTradingBase
{
    public string id = "";
    public int
        unlockGardenLevel, cancelCost, sellTime, openBoxNum, buyBoxNum, buyBoxCost, friendNum, guildNum, totalNum, recommendCd,
        seedMaxNum, ratio;
    public string[] salesLevelIconList = [];
    public int[] gardenLevelBox = [], salesList = [];
}

/// <summary>What a reward turns into on a reproduction map.</summary>
[Table("ReproductionConversionTemplate")]
public sealed class TplReproductionConversion
{
    public string id = "", mapId = "", resourceId = "", currencyId = "";
    public int resourceType, currencyNum;
}

/// <summary>The task of reproduction maps.</summary>
[Table("ReproductionTaskTemplate")]
public sealed class TplReproductionTask
{
    public string id = "", mapId = "", nameId = "", desc = "", rewardId = "";
    public int rewardNum, rewardType;
    public string[] relatedMapIds = [], subTaskList = [];
}

/// <summary>One goal of the task of reproduction maps.</summary>
[Table("ReproductionTaskSubTemplate")]
public sealed class TplReproductionTaskSub
{
    public string id = "", desc = "", logic = "", rewardId = "";
    public int count, targetType, rewardNum, rewardType;
    public string[] targetIds = [], targetMapIds = [], icon = [];
}
