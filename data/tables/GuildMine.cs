namespace Town;

/// <summary>The rules of the mine.</summary>
[Table("GuildMineTemplate")]
public sealed class TplGuildMine
{
    public string
        id = "", enterMapId = "", goldItemId = "", startStageId = "", rankRewardId = "", deviledEggsBuffId = "",
        oldCompassBuffId = "", newCompassBuffId = "", oldCompassItemId = "", newCompassItemId = "";
    public int guildLevelMin, playerNum, initMaxSpiritual, buySpiritualTimes, hideNums, mapAddAwakeValue, initItemMax, quickMine;
    public string[]
        buySpiritualGoodsIds = [], scoreItemList = [], spiritualItemList = [], whirlpoolItemList = [], toolsAttrCostItemIds = [],
        resourceToolsList = [];
    public int[] awakeValues = [], awakeCosts = [];
}

/// <summary>A kind of map in the mine.</summary>
[Table("GuildMineMapTemplate")]
public sealed class TplGuildMineMap
{
    public string id = "", name = "", desc = "", gMineType = "", specialObjId = "", specialObjDesc = "";
    public string[] icon = [];
}

/// <summary>A node of the way through the mine.</summary>
[Table("GuildMineMapStageTemplate")]
public sealed class TplGuildMineMapStage
{
    public string id = "";
    public int row, index, canMineMap;
    public string[] nextIds = [];
}

/// <summary>Something that helps or hinders in the mine.</summary>
[Table("GuildMineBuffTemplate")]
public sealed class TplGuildMineBuff : NamedParameters
{
    // A buff of this kind shows the value of the first of these parameters that it has.
    static readonly string[] ACCOUNT_VALUES =
    [
        "gMineBuffToolsShovel", "gMineBuffToolsAxe", "gMineBuffToolsHoe", "gMineShopDiscount", "gMineShopAddCount", "gMineShopReduction",
        "gMineRecovery", "gMineBuildingCost", "gMineAwakeValueAddRatio", "gMineCampAddSpiritual", "gMineResDropCriticalVal",
        "gMineBuffToolsAll", "gMineAwakeShield", "gMineStarPlateBuildingCost", "gMineStarPlateShopDiscount"
    ];

    public string id = "", name = "", nameId = "", desc = "", diffDesc = "", profiteerType = "", logic = "", quality = "";
    public int isShow, strength;
    public int group; // of one group only the strongest works
    public string[] icon = [], mapTypes = [];

    /// <summary>The value that the buff shows.</summary>
    public string? GetBuffValue() => logic switch
    {
        QMConfig.GMINE_BUFF_LOGIC_ADDACCOUNTATTR =>
            ACCOUNT_VALUES.Select(GetParam).FirstOrDefault(static text => !string.IsNullOrEmpty(text)) ?? GetParam("gMineLighthouse"),
        QMConfig.GMINE_BUFF_LOGIC_RESOURCEDROPBYITEM => GetParam("ratio"),
        _ => ""
    };
}

/// <summary>A riddle of the cellar.</summary>
[Table("GuildMineCellarQuestionTemplate")]
public sealed class TplGuildMineCellarQuestion
{
    public string id = "", desc = "";
    public string[] bgicon = [];
    public int[] postionList = [];
}

/// <summary>Something that the mine's shop may offer.</summary>
[Table("GuildMineShopLibTemplate")]
public sealed class TplGuildMineShopLib
{
    public string id = "", libId = "", goodsId = "";
    public int type, goodsNum, cost, certain;
}

/// <summary>A level of a tool.</summary>
[Table("GuildMineToolsAttrTemplate")]
public sealed class TplGuildMineToolsAttr : NamedParameters
{
    public string id = "", attr = "", nameId = "", desc = "", valueDesc = "";
    public int level, value;
    public string[] icon = [], costIds = [];
    public int[] costNums = [];
}

/// <summary>Something that the mine counts.</summary>
[Table("GuildMineStatisticsTemplate")]
public sealed class TplGuildMineStatistics
{
    public string id = "", desc = "", logic = "";
    public int count;
    public string[] icon = [];
}

/// <summary>A milestone of the guild.</summary>
[Table("GuildMineMilepostTemplate")]
public sealed class TplGuildMineMilepost : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "", logic = "", mailId = "";
    public string[] targetIds = [];
}

/// <summary>A goal of one player.</summary>
[Table("GuildMineTargetTemplate")]
public sealed class TplGuildMineTarget : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "", logic = "";
    public int count;
    public string[] icon = [];
}

/// <summary>A recipe for hush tea.</summary>
[Table("GuildMineSpirtualTemplate")]
public sealed class TplGuildMineSpirtual
{
    public string id = "", costItemId = "";
    public int costNum, amount, score, maxScore;
}

/// <summary>An item that can be added to hush tea, with its points.</summary>
[Table("GuildMineSpirtualOptionalTemplate")]
public sealed class TplGuildMineSpirtualOptional
{
    public string id = "";
    public int score;
}

/// <summary>A stage of an altar.</summary>
[Table("GuildMineAltarStageTemplate")]
public sealed class TplGuildMineAltarStage
{
    public string id = "", name = "", buildId = "";
    public int stage, score;
}

/// <summary>A jump to a deeper layer.</summary>
[Table("GuildMineJumpLayerTemplate")]
public sealed class TplGuildMineJumpLayer
{
    public string id = "", desc = "", costItemId = "";
    public int maxLayer, jumpLayer, costItemNum, superMoney, showMoney;
}

/// <summary>An item that exists in the mine only and turns into something else afterwards.</summary>
[Table("GuildMineExclusiveItemTemplate")]
public sealed class TplGuildMineExclusiveItem
{
    public string itemId = "", rewardId = "";
    public int rewardNum, rewardType;
}

/// <summary>What a big Huff likes to eat, and how much it likes each.</summary>
[Table("HuntingAttributeTemplate")]
public sealed class TplHuntingAttribute
{
    public string id = "", name = "", nameId = "";
    public string[] costItemIds = [], icon = [];
    public int[] ratios = [];
}

/// <summary>The rules of a whirlpool.</summary>
[Table("WhirlpoolTemplate")]
public sealed class TplWhirlPool
{
    public string id = "", libId = "";
    public int costType = -1, costVal, maxEggNum;
    public string[] eggItemList = [];
}

/// <summary>Something that a whirlpool may give.</summary>
[Table("WhirlpoolLibTemplate")]
public sealed class TplWhirlPoolLib
{
    public string id = "", libId = "", itemId = "";
    public int weight;
}

/// <summary>A gem of the star plate.</summary>
[Table("DreamStarPlateGemTemplate")]
public sealed class TplDreamStarPlateGem
{
    public string id = "", nameId = "", desc = "";
    public int sort;
}

/// <summary>A level of a gem. Its key is the gem x 100 + the level.</summary>
[Table("DreamStarPlateGemLevelTemplate")]
public sealed class TplDreamStarPlateGemLevel
{
    public string id = "", gemId = "", buffId = "";
    public int level;
    public string[] icon = [], costIds = [];
    public int[] costNums = [];
}

/// <summary>A background of the star plate.</summary>
[Table("DreamStarPlateBackgroundTemplate")]
public sealed class TplDreamStarPlateBackground
{
    public string id = "", nameId = "", desc = "";
    public int sort;
    public string[] icon = [];
}
