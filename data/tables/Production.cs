namespace Town;

/// <summary>A recipe: what a building makes of what, and how long it takes.</summary>
[Table("ComposeTemplate")]
public sealed class TplCompose
{
    public string id = "";
    public int[] outputId = [];
    /// <summary>QMConfig.MAPITEM_TYPE_…, as costTypes.</summary>
    public int outputType;
    public string[] costIds = [];
    public int[] costTypes = [], costNums = [];
    /// <summary>In seconds; each building multiplies it by its composeTimeRatio.</summary>
    public int costTime;
    /// <summary>For crops: items that ripen composeOutputRatio pieces at once.</summary>
    public int speedUpItemNum;
    /// <summary>For crops: gems that ripen composeOutputRatio pieces at once.</summary>
    public int speedUpSuperMoneyNum;
    /// <summary>A building that has made it so often makes composeChangeId instead.</summary>
    public int composeChangeNum;
    /// <summary>What a building makes instead after composeChangeNum times.</summary>
    public int composeChangeId;

    public enum Type { Unknown, Livestock, Crops, Compose, Research }

    /// <summary>The kind of building that works by this recipe.</summary>
    /// <param name="made">The item that it makes; null if it makes something else.</param>
    public Type KindFor(TplItem? made) => outputType switch
    {
        QMConfig.MAPITEM_TYPE_ITEM => made switch
        {
            null => Type.Unknown,
            { category: QMConfig.ITEM_CATEGORY_CROPS } => costTypes.FirstOrDefault() switch
            {
                QMConfig.MAPITEM_TYPE_BUILD => Type.Livestock,
                QMConfig.MAPITEM_TYPE_FINANCE => Type.Crops,
                _ => Type.Unknown
            },
            _ => costTypes is [not 0, ..] ? Type.Compose : Type.Livestock
        },
        QMConfig.MAPITEM_TYPE_BUILD => Type.Compose,
        QMConfig.MAPITEM_TYPE_RESOURCE => Type.Research,
        _ => Type.Unknown
    };
}

/// <summary>Recipes that a building offers for a while.</summary>
[Table("LimitBuildingComposeTemplate")]
public sealed class TplLimitBuildingCompose
{
    public string id = "", buildingId = "";
    /// <summary>Such as "2027-12-20 00:00:00", or every year: "12-20".</summary>
    public string startTime = "1970-01-01 00:00:00", endTime = "1970-01-01 00:00:00";
    /// <summary>All that it makes then, also what it always makes.</summary>
    public string[] composeItemIds = [];
    /// <summary>How many at once.</summary>
    public int[] composeItemNums = [];
    /// <summary>1: the thing shines.</summary>
    public int[] composeItemEffects = [];
    /// <summary>1: its ingredients shine.</summary>
    public int[] recipeItemEffects = [];
    /// <summary>Free: nobody reads it.</summary>
    public int[] composeItemTypes = [];
}

/// <summary>An order on the board of the home map.</summary>
[Table("OrderBoardTemplate")]
public sealed class TplOrderBoard
{
    public string id = "", npcId = "";
    /// <summary>From OrderBoardRewardTemplate.</summary>
    public string extraRewardId = "";
    public int minLevel;
    /// <summary>Above maxLevel it only comes when there is no other.</summary>
    public int maxLevel;
    /// <summary>Seconds until the next order comes if this one is refused.</summary>
    public int refreshTime;
    public string[] castItemId = [];
    public int[] castItemNum = [];
}

/// <summary>What an ordered item brings.</summary>
[Table("OrderItemTemplate")]
public sealed class TplOrderItem
{
    public string id = "";
    public int exp, money;
    /// <summary>Free: nobody reads it.</summary>
    public int maxLevel;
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
    /// <summary>From OrderBoardRewardTemplate.</summary>
    public string[] rewardIds = [];
    /// <summary>The paper on which the orders are written.</summary>
    public string[] icon = [];
}

/// <summary>What the ship asks for.</summary>
[Table("OrderShipTemplate")]
public sealed class TplOrderShip
{
    public string id = "";
    public int minLevel, maxLevel;
    /// <summary>Each is wanted three times, once in each row.</summary>
    public string[] castItemId = [];
    public int[] castItemNum = [];
    /// <summary>For the first, second and third row that is full.</summary>
    public string extraRewardId1 = "", extraRewardId2 = "", extraRewardId3 = "";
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
    /// <summary>Who it is, in NPCTemplate.</summary>
    public string id = "";
    public string[] itemIds = [];
    /// <summary>He buys up to so many.</summary>
    public int[] itemNums = [];
    /// <summary>For so much gold each.</summary>
    public int[] itemPrices = [];

    /// <summary>What he wants most, all at once.</summary>
    public string specialId = "";
    public int specialNum;
    /// <summary>What he gives for what he wants most.</summary>
    public string[] specialRewardIds = [];
    public int[] specialRewardNums = [], specialRewardTypes = [];

    /// <summary>What he gives once he has everything.</summary>
    public string[] completeRewardIds = [];
    public int[] completeRewardNums = [], completeRewardTypes = [];

    /// <summary>Where his picture is, x and y; no row has it.</summary>
    public int[] npcIconPos = [];
}

/// <summary>An order that a character places on a map.</summary>
[Table("OrderMapTemplate")]
public sealed class TplOrderMap
{
    public string id = "", npcId = "", mapId = "";
    public string[] castItemId = [], rewardItemIds = [];
    public int[] castItemNum = [], rewardItemNums = [];
    /// <summary>Free: OrderItemTemplate says what each item brings.</summary>
    public int rewardMoney, rewardExp;
}

/// <summary>A track of upgrades for a building, a freighter or a hunting area.</summary>
[Table("IndustryTemplate")]
public sealed class TplIndustry
{
    public string id = "", nameId = "", buildingId = "";
    /// <summary>"building": open with buildingId; "level", "freighter" or "huntingarea": with unlockParam.</summary>
    public string unlockLogic = "";
    /// <summary>The freighter or hunting area it belongs to, as unlockLogic says.</summary>
    public string unlockParam = "";
    public int sort;
    public string[] icon = [];
    /// <summary>What each step costs, from IndustryLevelDict.</summary>
    public string costDictId = "";

    /// <summary>Upgrades from IndustryBuffTemplate.</summary>
    public string[] buffList = [];
    /// <summary>What a level of each upgrade adds.</summary>
    public int[] buffVal = [];
    /// <summary>How many levels of each upgrade there are.</summary>
    public int[] buffMaxLevel = [];
    /// <summary>For each upgrade a row of NumberDict that says how many steps of the whole track each level needs.</summary>
    public string[] buffRequireDictId = [];
}

/// <summary>What a level of an upgrade costs. Its key is the cost table x 1000 + the level.</summary>
[Table("IndustryLevelDict")]
public sealed class TplIndustryLevel
{
    public string id = "";
    public string[] costItemIds = [];
    public int[] costNums = [];
    /// <summary>For people: the key says the same.</summary>
    public string dictId = "";
    /// <summary>For people: the key says the same.</summary>
    public int level;
}

/// <summary>What an upgrade improves.</summary>
[Table("IndustryBuffTemplate")]
public sealed class TplIndustryBuff
{
    public string id = "", nameId = "", tips = "";
    /// <summary>The sign before its value.</summary>
    public string preStr = "";
    public int isPercent;
    public string[] icon = [];
}

/// <summary>The upgrades of a building on an activity's map.</summary>
[Table("ActivityMapIndustryTemplate")]
public sealed class TplMapIndustry
{
    public string buildingId = "", name = "", nameId = "";
    /// <summary>As in IndustryTemplate, and so are the upgrades.</summary>
    public string costDictId = "";
    public string[] buffList = [];
    public int[] buffVal = [], buffMaxLevel = [], buffRequireDictId = [];
    /// <summary>The number of steps with which each part of its picture appears.</summary>
    public int[] changeAppearanceLevel = [];
    /// <summary>Free: nobody reads it.</summary>
    public int sort;
}

/// <summary>Recipes that a building on an activity's map learns at one level.</summary>
[Table("ActivityMapIndustryComposeTemplate")]
public sealed class TplMapIndustryCompose
{
    public string id = "", name = "";
    public string[] composeItemIds = [];
    /// <summary>How many at once.</summary>
    public int[] composeItemNums = [];
    /// <summary>For people: the key says the same.</summary>
    public string buildingId = "";
    /// <summary>For people: the key says the same.</summary>
    public int unlockLevel;
    /// <summary>Free: nobody reads it.</summary>
    public int[] composeItemTypes = [];

    /// <summary>The id of the row for a building and a level of its trade.</summary>
    public static int IdOf(string buildingId, int level) => buildingId.ToInt() * 100 + level;
}

/// <summary>A project of the research centre.</summary>
[Table("ResearchCenterTemplate")]
public sealed class TplResearchCenter
{
    public string id = "", nameId = "", desc = "", profile = "";
    /// <summary>What it helps, QMConfig.RESEARCH_CENTER_LOGIC_…</summary>
    public string logic = "";
    /// <summary>By how many percent.</summary>
    public int rate;
    /// <summary>In seconds.</summary>
    public int time;
    public int unlockLevel;
    public string[] costIds = [], icon = [];
    public int[] costNums = [];
}
