namespace Town;

/// <summary>The rules of the mine.</summary>
[Table("GuildMineTemplate")]
public sealed class TplGuildMine
{
    public string id = "", enterMapId = "";
    public string startStageId = ""; // where every layer begins
    public string rankRewardId = ""; // what guilds win: rows of GuildActivityRankRewardTemplate have it as their rewardId
    public int guildLevelMin;
    public int hideNums; // how many maps of a layer can only be seen from the rows next to them
    public int playerNum; // free: nobody reads it
    public int quickMine; // 1 clears things without anybody working on them; no row has it

    // The most hush (what work in the mine costs), and how many kinds of finds can be taken home, before tools add to them.
    public int initMaxSpiritual, initItemMax;

    // Hush for sale: rows of GoodsTemplate, and how many purchases a run allows in all.
    public string[] buySpiritualGoodsIds = [];
    public int buySpiritualTimes;

    // Restlessness: what each further map adds to it, and from which values on everything costs how many percent more.
    public int mapAddAwakeValue;
    public int[] awakeValues = [], awakeCosts = [];

    public string goldItemId = ""; // what the mine's shops take
    public string[] scoreItemList = []; // what can be given to the altar
    public string[] spiritualItemList = []; // what gives hush
    public string[] toolsAttrCostItemIds = []; // what it takes to improve tools, shown above them
    public string[] resourceToolsList = []; // keys and the like, shown beside the tools while the player has some

    // Compasses show the way out: a new one in all further maps, an old one in the next few. Each has a buff that says so.
    public string oldCompassItemId = "", oldCompassBuffId = "", newCompassItemId = "", newCompassBuffId = "";

    // Free: nobody reads them.
    public string deviledEggsBuffId = "";
    public string[] whirlpoolItemList = [];
}

/// <summary>A kind of map in the mine.</summary>
[Table("GuildMineMapTemplate")]
public sealed class TplGuildMineMap
{
    public string id = "", name = "", desc = "";
    public string gMineType = ""; // "Soft", "Sweet" or "Odd", for buffs and stories; "Question" can't be changed by a mirror
    public string specialObjId = "", specialObjDesc = ""; // the building for which the map is known, and what is said about it
    public string[] icon = [];
}

/// <summary>A node of the way through the mine.</summary>
[Table("GuildMineMapStageTemplate")]
public sealed class TplGuildMineMapStage
{
    public string id = "";
    public int row; // how far down it is, from 1
    public string[] nextIds = []; // where its ways out lead; the next layer if there are none
    public int index, canMineMap; // free: nobody reads them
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

    public string id = "", name = "", nameId = "", desc = "";
    public string[] icon = [];

    // "addAccountAttr" adds to what its parameters name, see GMINE… in QMConfig. "resourceDropByItem" gives "count" more of the item
    // "itemId" in "ratio" percent of all cases in which one was found. "compass" only says that a compass works.
    // With the parameter "stages" or "layers" it ends after so many maps or layers, otherwise with the run.
    public string logic = "";

    public int strength;
    public int group; // of one group only the strongest works
    public string[] mapTypes = []; // maps of these kinds (gMineType) show that it helps there
    public string quality = ""; // "green", "blue", "purple", "red" or "orange"; green ones are offered most often
    public int isShow; // 1: may be offered
    public string diffDesc = ""; // for gems of the star plate: how much more the next level gives

    // What the profiteer gives for it: one other buff if it's "normal", two if "greedy", none if "indifferent" or empty.
    // Whoever has nothing for him gets the one that is "inherent".
    public string profiteerType = "";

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
    public int[] postionList = []; // how many rows further down it may lead; 0: another map of the same row
}

/// <summary>Something that the mine's shop may offer.</summary>
[Table("GuildMineShopLibTemplate")]
public sealed class TplGuildMineShopLib
{
    public string id = "";
    public string libId = ""; // "1", or what a buff with gMineShopLibId says
    public int type; // 0: goodsNum of the item goodsId; 1: goodsNum less restlessness
    public string goodsId = "";
    public int goodsNum, cost;
    public int certain; // above 0: always offered, the highest first
}

/// <summary>A level of a tool.</summary>
[Table("GuildMineToolsAttrTemplate")]
public sealed class TplGuildMineToolsAttr : NamedParameters
{
    public string id = "", nameId = "", desc = "";
    public string[] icon = [];

    // "gMineSpiritualMax" and "gMineItemMax" add their value to the most hush and to the number of finds that can be taken home.
    // "gMineToolsShovel", "gMineToolsAxe" and "gMineToolsHoe" only show it. They make things cheaper: "ratios" has the percent that are
    // left of a cost, and "costList" the costs below which each of them holds.
    public string attr = "";
    public int value;

    public string valueDesc = ""; // the text around the value, and what the next level adds
    public string[] costIds = []; // with costNums: what the next level costs
    public int[] costNums = [];
    public int level; // for people: levels follow each other as their ids do
}

/// <summary>Something that the mine counts, to be told at the end of a run.</summary>
[Table("GuildMineStatisticsTemplate")]
public sealed class TplGuildMineStatistics
{
    public string id = "", desc = "";
    public string logic = ""; // a word from Deeds in server/core, or "dreamLayer" for the deepest layer
    public int count; // less isn't worth telling
    public string[] icon = [];
}

/// <summary>A milestone of the guild.</summary>
[Table("GuildMineMilepostTemplate")]
public sealed class TplGuildMineMilepost : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "";
    public string logic = ""; // as in GuildMineStatisticsTemplate, or "pillowStage" for the stage of the altar
    public string[] targetIds = []; // the layer or stage to reach, otherwise the ids that count; empty: all
    public string mailId = ""; // the letter to the member who gets there first
}

/// <summary>A goal of one player.</summary>
[Table("GuildMineTargetTemplate")]
public sealed class TplGuildMineTarget : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "";
    public string logic = ""; // as in GuildMineStatisticsTemplate
    public int count;
    public string[] icon = [];
}

/// <summary>A recipe for hush tea.</summary>
[Table("GuildMineSpirtualTemplate")]
public sealed class TplGuildMineSpirtual
{
    public string id = ""; // the item that it makes
    public string costItemId = "";
    public int costNum;
    public int amount; // how many come out
    public int score, maxScore; // the points of added items that make one more, and the most that count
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
    public int stage;
    public int score; // the points with which it begins
}

/// <summary>A jump to a deeper layer.</summary>
[Table("GuildMineJumpLayerTemplate")]
public sealed class TplGuildMineJumpLayer
{
    public string id = "", desc = "";
    public int maxLayer, jumpLayer; // how deep the player must have been, and where they begin
    public string costItemId = ""; // empty: it costs nothing
    public int costItemNum;
    public int superMoney; // gems in place of all these items
    public int showMoney; // free: nobody reads it
}

/// <summary>An item that exists in the mine only and turns into something else afterwards.</summary>
[Table("GuildMineExclusiveItemTemplate")]
public sealed class TplGuildMineExclusiveItem
{
    public string itemId = ""; // for people: the key says the same
    public string rewardId = "";
    public int rewardNum;
    public int rewardType; // QMConfig.MAPITEM_TYPE_…
}

/// <summary>What a big Huff likes to eat, and how much it likes each.</summary>
[Table("HuntingAttributeTemplate")]
public sealed class TplHuntingAttribute
{
    public string id = "", name = "";
    public string nameId = ""; // free: nobody reads it
    public string[] costItemIds = [], icon = [];
    public int[] ratios = []; // how much more each hit counts after one of these items, in thousandths
}

/// <summary>The rules of a whirlpool.</summary>
[Table("WhirlpoolTemplate")]
public sealed class TplWhirlPool
{
    public string id = "";
    public string libId = ""; // what can be thrown in, and what may come back
    public string[] eggItemList = []; // eggs that can be thrown in to hatch, maxEggNum at a time
    public int maxEggNum;
    public int costType = -1, costVal; // free: nobody reads them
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
    public string id = "";
    public string gemId = ""; // for people: the key says the same
    public string buffId = ""; // the row of GuildMineBuffTemplate that helps in the mine
    public int level;
    public string[] icon = [];
    public string[] costIds = []; // with costNums: what it takes to reach this level
    public int[] costNums = [];
}

/// <summary>A background of the star plate.</summary>
[Table("DreamStarPlateBackgroundTemplate")]
public sealed class TplDreamStarPlateBackground
{
    public string id = "", nameId = "", desc = "";
    public int sort; // the plate's levels bring them in this order
    public string[] icon = [];
}
