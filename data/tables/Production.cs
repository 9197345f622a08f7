namespace Town;

/// <summary>A recipe: what a building makes of what, and how long it takes.</summary>
[Table("ComposeTemplate")]
public sealed class TplCompose
{
    public string id = "";
    public int[] outputId = [];
    public int outputType; // QMConfig.MAPITEM_TYPE_…, as costTypes
    public string[] costIds = [];
    public int[] costTypes = [], costNums = [];
    public int costTime; // in seconds; each building multiplies it by its composeTimeRatio
    public int speedUpItemNum, speedUpSuperMoneyNum; // for crops: items or gems that ripen composeOutputRatio pieces at once
    public int composeChangeNum, composeChangeId; // a building that has made it so often makes that instead

    public enum Type { Unknown, Livestock, Crops, Compose, Research }
}

/// <summary>Recipes that a building offers for a while.</summary>
[Table("LimitBuildingComposeTemplate")]
public sealed class TplLimitBuildingCompose
{
    public string id = "", buildingId = "";
    public string startTime = "1970-01-01 00:00:00", endTime = "1970-01-01 00:00:00"; // or every year: "12-20"
    public string[] composeItemIds = []; // all that it makes then, also what it always makes
    public int[] composeItemNums = []; // how many at once
    public int[] composeItemEffects = [], recipeItemEffects = []; // 1: the thing, or its ingredients, shine
    public int[] composeItemTypes = []; // free: nobody reads it
}

/// <summary>An order on the board of the home map.</summary>
[Table("OrderBoardTemplate")]
public sealed class TplOrderBoard
{
    public string id = "", npcId = "";
    public string extraRewardId = ""; // from OrderBoardRewardTemplate
    public int minLevel, maxLevel; // above maxLevel it only comes when there is no other
    public int refreshTime; // seconds until the next order comes if this one is refused
    public string[] castItemId = [];
    public int[] castItemNum = [];
}

/// <summary>What an ordered item brings.</summary>
[Table("OrderItemTemplate")]
public sealed class TplOrderItem
{
    public string id = "";
    public int exp, money;
    public int maxLevel; // free: nobody reads it
}

/// <summary>The extra reward of an order.</summary>
[Table("OrderBoardRewardTemplate")]
public sealed class TplOrderBoardReward
{
    public string id = "";
    public string[] rewardItemIds = [];
    public int[] rewardItemNums = [];
}

/// <summary>The extra reward of every third order on the board while an activity runs.</summary>
[Table("OrderBoardActivityTemplate")]
public sealed class TplOrderBoardActivity
{
    public string id = "";
    public string[] rewardIds = []; // from OrderBoardRewardTemplate
    public string[] icon = []; // the paper on which the orders are written
}

/// <summary>What the ship asks for.</summary>
[Table("OrderShipTemplate")]
public sealed class TplOrderShip
{
    public string id = "";
    public int minLevel, maxLevel;
    public string[] castItemId = []; // each is wanted three times, once in each row
    public int[] castItemNum = [];
    public string extraRewardId1 = "", extraRewardId2 = "", extraRewardId3 = ""; // for the first, second and third row that is full
}

/// <summary>The extra reward of the ship.</summary>
[Table("OrderShipRewardTemplate")]
public sealed class TplOrderShipReward : WithRewards
{
    public string id = "";
}

/// <summary>What the travelling businessman wants and gives.</summary>
[Table("OrderBusinessmanTemplate")]
public sealed class TplOrderBusinessman
{
    public string id = ""; // who it is, in NPCTemplate
    public string[] itemIds = [];
    public int[] itemNums = [], itemPrices = []; // he buys up to so many, for so much gold each

    // What he wants most, all at once, and what he gives for it.
    public string specialId = "";
    public int specialNum;
    public string[] specialRewardIds = [];
    public int[] specialRewardNums = [], specialRewardTypes = [];

    // What he gives once he has everything.
    public string[] completeRewardIds = [];
    public int[] completeRewardNums = [], completeRewardTypes = [];

    public int[] npcIconPos = []; // where his picture is, x and y; no row has it
}

/// <summary>An order that a character places on a map.</summary>
[Table("OrderMapTemplate")]
public sealed class TplOrderMap
{
    public string id = "", npcId = "", mapId = "";
    public string[] castItemId = [], rewardItemIds = [];
    public int[] castItemNum = [], rewardItemNums = [];
    public int rewardMoney, rewardExp; // free: OrderItemTemplate says what each item brings
}

/// <summary>A track of upgrades for a building, a freighter or a hunting area.</summary>
[Table("IndustryTemplate")]
public sealed class TplIndustry
{
    public string id = "", nameId = "", buildingId = "";
    public string unlockLogic = ""; // "building": open with buildingId; "level", "freighter" or "huntingarea": with unlockParam
    public string unlockParam = ""; // the freighter or hunting area it belongs to, as unlockLogic says
    public int sort;
    public string[] icon = [];
    public string costDictId = ""; // what each step costs, from IndustryLevelDict

    // Upgrades from IndustryBuffTemplate: what a level of each adds, how many levels there are, and a row of NumberDict that says
    // how many steps of the whole track each level needs.
    public string[] buffList = [];
    public int[] buffVal = [], buffMaxLevel = [];
    public string[] buffRequireDictId = [];
}

/// <summary>What a level of an upgrade costs. Its key is the cost table x 1000 + the level.</summary>
[Table("IndustryLevelDict")]
public sealed class TplIndustryLevel
{
    public string id = "";
    public string[] costItemIds = [];
    public int[] costNums = [];
    public string dictId = ""; // for people: the key says the same
    public int level; // for people: the key says the same
}

/// <summary>What an upgrade improves.</summary>
[Table("IndustryBuffTemplate")]
public sealed class TplIndustryBuff
{
    public string id = "", nameId = "", tips = "";
    public string preStr = ""; // the sign before its value
    public int isPercent;
    public string[] icon = [];
}

/// <summary>The upgrades of a building on an activity's map.</summary>
[Table("ActivityMapIndustryTemplate")]
public sealed class TplMapIndustry
{
    public string buildingId = "", name = "", nameId = "";
    public string costDictId = ""; // this and the upgrades are as in IndustryTemplate
    public string[] buffList = [];
    public int[] buffVal = [], buffMaxLevel = [], buffRequireDictId = [];
    public int[] changeAppearanceLevel = []; // the number of steps with which each part of its picture appears
    public int sort; // free: nobody reads it
}

/// <summary>Recipes that a building on an activity's map learns at one level.</summary>
[Table("ActivityMapIndustryComposeTemplate")]
public sealed class TplMapIndustryCompose
{
    public string id = "", name = "";
    public string[] composeItemIds = [];
    public int[] composeItemNums = []; // how many at once
    public string buildingId = ""; // for people: the key says the same
    public int unlockLevel; // for people: the key says the same
    public int[] composeItemTypes = []; // free: nobody reads it

    /// <summary>The id of the row for a building and a level of its trade.</summary>
    public static int IdOf(string buildingId, int level) => buildingId.ToInt() * 100 + level;
}

/// <summary>A project of the research centre.</summary>
[Table("ResearchCenterTemplate")]
public sealed class TplResearchCenter
{
    public string id = "", nameId = "", desc = "", profile = "";
    public string logic = ""; // what it helps, QMConfig.RESEARCH_CENTER_LOGIC_…
    public int rate; // by how many percent
    public int time; // in seconds
    public int unlockLevel;
    public string[] costIds = [], icon = [];
    public int[] costNums = [];
}
