namespace Town;

/// <summary>A recipe: what a building makes of what, and how long it takes.</summary>
[Table("ComposeTemplate")]
public sealed class TplCompose
{
    public string id = "";
    public int outputType, costTime, speedUpItemNum, speedUpSuperMoneyNum, composeChangeNum, composeChangeId;
    public string[] costIds = [];
    public int[] outputId = [], costTypes = [], costNums = [];

    public enum Type { Unknown, Livestock, Crops, Compose, Research }
}

/// <summary>Recipes that a building offers for a while.</summary>
[Table("LimitBuildingComposeTemplate")]
public sealed class TplLimitBuildingCompose
{
    public string id = "", buildingId = "", startTime = "1970-01-01 00:00:00", endTime = "1970-01-01 00:00:00";
    public string[] composeItemIds = [];
    public int[] composeItemNums = [], composeItemTypes = [], composeItemEffects = [], recipeItemEffects = [];
}

/// <summary>An order on the board of the home map.</summary>
[Table("OrderBoardTemplate")]
public sealed class TplOrderBoard
{
    public string id = "", npcId = "", extraRewardId = "";
    public int minLevel, maxLevel, refreshTime;
    public string[] castItemId = [];
    public int[] castItemNum = [];
}

/// <summary>What an ordered item brings.</summary>
[Table("OrderItemTemplate")]
public sealed class TplOrderItem
{
    public string id = "";
    public int exp, money, maxLevel;
}

/// <summary>The extra reward of an order.</summary>
[Table("OrderBoardRewardTemplate")]
public sealed class TplOrderBoardReward
{
    public string id = "";
    public string[] rewardItemIds = [];
    public int[] rewardItemNums = [];
}

/// <summary>The extra reward of all orders while an activity runs.</summary>
[Table("OrderBoardActivityTemplate")]
public sealed class TplOrderBoardActivity
{
    public string id = "";
    public string[] rewardIds = [], icon = [];
}

/// <summary>What the ship asks for.</summary>
[Table("OrderShipTemplate")]
public sealed class TplOrderShip
{
    public string id = "", extraRewardId1 = "", extraRewardId2 = "", extraRewardId3 = "";
    public int minLevel, maxLevel;
    public string[] castItemId = [];
    public int[] castItemNum = [];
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
    public string id = "", specialId = "";
    public int specialNum;
    public string[] itemIds = [], specialRewardIds = [], completeRewardIds = [];
    public int[]
        itemNums = [], itemPrices = [], specialRewardNums = [], specialRewardTypes = [], completeRewardNums = [],
        completeRewardTypes = [], npcIconPos = [];
}

/// <summary>An order that a character places on a map.</summary>
[Table("OrderMapTemplate")]
public sealed class TplOrderMap
{
    public string id = "", npcId = "", mapId = "";
    public int rewardMoney, rewardExp;
    public string[] castItemId = [], rewardItemIds = [];
    public int[] castItemNum = [], rewardItemNums = [];
}

/// <summary>A track of upgrades for a building, a freighter or a hunting area.</summary>
[Table("IndustryTemplate")]
public sealed class TplIndustry
{
    public string id = "", nameId = "", buildingId = "", costDictId = "", unlockLogic = "";
    public string unlockParam = ""; // the freighter or hunting area it belongs to, as unlockLogic says
    public int sort;
    public string[] icon = [], buffList = [], buffRequireDictId = [];
    public int[] buffVal = [], buffMaxLevel = [];
}

/// <summary>What a level of an upgrade costs. Its key is the cost table x 1000 + the level.</summary>
[Table("IndustryLevelDict")]
public sealed class TplIndustryLevel
{
    public string id = "", dictId = "";
    public int level;
    public string[] costItemIds = [];
    public int[] costNums = [];
}

/// <summary>What an upgrade improves.</summary>
[Table("IndustryBuffTemplate")]
public sealed class TplIndustryBuff
{
    public string id = "", nameId = "", tips = "", preStr = "";
    public int isPercent;
    public string[] icon = [];
}

/// <summary>The upgrades of a building on an activity's map.</summary>
[Table("ActivityMapIndustryTemplate")]
public sealed class TplMapIndustry
{
    public string buildingId = "", name = "", nameId = "", costDictId = "";
    public int sort;
    public string[] buffList = [];
    public int[] buffVal = [], buffMaxLevel = [], buffRequireDictId = [], changeAppearanceLevel = [];
}

/// <summary>Recipes that a building on an activity's map learns at one level.</summary>
[Table("ActivityMapIndustryComposeTemplate")]
public sealed class TplMapIndustryCompose
{
    public string id = "", name = "", buildingId = "";
    public int unlockLevel;
    public string[] composeItemIds = [];
    public int[] composeItemNums = [], composeItemTypes = [];

    /// <summary>The id of the row for a building and a level of its trade.</summary>
    public static int IdOf(string buildingId, int level) => buildingId.ToInt() * 100 + level;
}

/// <summary>A project of the research centre.</summary>
[Table("ResearchCenterTemplate")]
public sealed class TplResearchCenter
{
    public string id = "", nameId = "", logic = "", desc = "", profile = "";
    public int unlockLevel, time, rate;
    public string[] costIds = [], icon = [];
    public int[] costNums = [];
}
