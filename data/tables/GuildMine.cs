namespace Town;

/// <summary>The rules of the mine.</summary>
[Table("GuildMineTemplate")]
public sealed class TplGuildMine
{
    public string id = "", enterMapId = "";
    /// <summary>Where every layer begins.</summary>
    public string startStageId = "";
    /// <summary>What guilds win: rows of GuildActivityRankRewardTemplate have it as their rewardId.</summary>
    public string rankRewardId = "";
    public int guildLevelMin;
    /// <summary>How many maps of a layer can only be seen from the rows next to them.</summary>
    public int hideNums;
    /// <summary>Free: nobody reads it.</summary>
    public int playerNum;
    /// <summary>1 clears things without anybody working on them; no row has it.</summary>
    public int quickMine;

    /// <summary>The most energy (hush, which work in the mine costs), before tools add to it.</summary>
    public int initMaxSpiritual;
    /// <summary>How many kinds of finds can be taken home, before tools add to them.</summary>
    public int initItemMax;

    /// <summary>Energy for sale: rows of GoodsTemplate.</summary>
    public string[] buySpiritualGoodsIds = [];
    /// <summary>How many purchases of energy a run allows in all.</summary>
    public int buySpiritualTimes;

    /// <summary>What each further map adds to the restlessness.</summary>
    public int mapAddAwakeValue;
    /// <summary>From which values of the restlessness on everything costs more.</summary>
    public int[] awakeValues = [];
    /// <summary>How many percent more everything costs from each of awakeValues on.</summary>
    public int[] awakeCosts = [];

    /// <summary>What the mine's shops take.</summary>
    public string goldItemId = "";
    /// <summary>What can be given to the altar.</summary>
    public string[] scoreItemList = [];
    /// <summary>What gives energy.</summary>
    public string[] spiritualItemList = [];
    /// <summary>What it takes to improve tools, shown above them.</summary>
    public string[] toolsAttrCostItemIds = [];
    /// <summary>Keys and the like, shown beside the tools while the player has some.</summary>
    public string[] resourceToolsList = [];

    /// <summary>Compasses show the way out: a new one in all further maps, an old one in the next few. Each has a buff that says
    /// so.</summary>
    public string oldCompassItemId = "", oldCompassBuffId = "", newCompassItemId = "", newCompassBuffId = "";

    /// <summary>Free: nobody reads it.</summary>
    public string deviledEggsBuffId = "";
    /// <summary>Free: nobody reads it.</summary>
    public string[] whirlpoolItemList = [];
}

/// <summary>A kind of map in the mine.</summary>
[Table("GuildMineMapTemplate")]
public sealed class TplGuildMineMap
{
    public string id = "", name = "", desc = "";
    /// <summary>"Soft", "Sweet" or "Odd", for buffs and stories; "Question" can't be changed by a mirror.</summary>
    public string gMineType = "";
    /// <summary>The building for which the map is known.</summary>
    public string specialObjId = "";
    /// <summary>What is said about that building.</summary>
    public string specialObjDesc = "";
    public string[] icon = [];
}

/// <summary>A node of the way through the mine.</summary>
[Table("GuildMineMapStageTemplate")]
public sealed class TplGuildMineMapStage
{
    public string id = "";
    /// <summary>How far down it is, from 1.</summary>
    public int row;
    /// <summary>Where its ways out lead; the next layer if there are none.</summary>
    public string[] nextIds = [];
    /// <summary>Free: nobody reads them.</summary>
    public int index, canMineMap;
}

/// <summary>Something that helps or hinders in the mine.</summary>
[Table("GuildMineBuffTemplate")]
public sealed class TplGuildMineBuff : NamedParameters
{
    /// <summary>A buff of this kind shows the value of the first of these parameters that it has.</summary>
    static readonly string[] ACCOUNT_VALUES =
    [
        QMConfig.GMINEBUFFTOOLSHOVEL, QMConfig.GMINEBUFFTOOLAXE, QMConfig.GMINEBUFFTOOLHOE, QMConfig.GMINESHOPDISCOUNT,
        QMConfig.GMINESHOPADDCOUNT, QMConfig.GMINESHOPREDUCTION, QMConfig.GMINERECOVERY, QMConfig.GMINEBUILDINGCOST,
        QMConfig.GMINEAWAKEVALUEADDRATIO, QMConfig.GMINECAMPADDSPIRITUAL, QMConfig.GMINERESDROPCRITICALVAL, QMConfig.GMINEBUFFTOOLSALL,
        QMConfig.GMINEAWAKESHIELD, QMConfig.GMINESTARPLATEBUILDINGCOST, QMConfig.GMINESTARPLATESHOPDISCOUNT
    ];

    public string id = "", name = "", nameId = "", desc = "";
    public string[] icon = [];

    /// <summary>"addAccountAttr" adds to what its parameters name, see GMINE… in QMConfig. "resourceDropByItem" gives more of an item where
    /// one was found. "compass" only says that a compass works.</summary>
    public string logic = "";

    public int strength;
    /// <summary>Of one group only the strongest works.</summary>
    public int group;
    /// <summary>Maps of these kinds (gMineType) show that it helps there.</summary>
    public string[] mapTypes = [];
    /// <summary>"green", "blue", "purple", "red" or "orange"; green ones are offered most often.</summary>
    public string quality = "";
    /// <summary>1: may be offered.</summary>
    public int isShow;
    /// <summary>For gems of the star plate: how much more the next level gives.</summary>
    public string diffDesc = "";

    /// <summary>What the profiteer gives for it: one other buff if it's "normal", two if "greedy", none if "indifferent" or empty. Whoever
    /// has nothing for him gets the one that is "inherent".</summary>
    public string profiteerType = "";

    /// <summary>It ends after so many maps, or so many layers; without either with the run.</summary>
    public int stages => Number() ?? 0;
    /// <inheritdoc cref="stages"/>
    public int layers => Number() ?? 0;

    /// <summary>resourceDropByItem: the item, how many more of it, and in how many percent of all cases.</summary>
    public string itemId => Text() ?? "";
    /// <inheritdoc cref="itemId"/>
    public int count => Number() ?? 0;
    /// <inheritdoc cref="itemId"/>
    public int ratio => Number() ?? 0;

    /// <summary>The value that the buff shows.</summary>
    public string? GetBuffValue() => logic switch
    {
        QMConfig.GMINE_BUFF_LOGIC_ADDACCOUNTATTR =>
            ACCOUNT_VALUES.Select(GetParam).FirstOrDefault(static text => !string.IsNullOrEmpty(text))
                ?? GetParam(QMConfig.GMINELIGHTHOUSE),
        QMConfig.GMINE_BUFF_LOGIC_RESOURCEDROPBYITEM => GetParam(nameof(ratio)),
        _ => ""
    };
}

/// <summary>A way that the cellar offers, which leads to another map of the same layer.</summary>
[Table("GuildMineCellarQuestionTemplate")]
public sealed class TplGuildMineCellarQuestion
{
    public string id = "", desc = "";
    public string[] bgicon = [];
    /// <summary>How many rows further down it may lead; 0: another map of the same row.</summary>
    public int[] postionList = [];
}

/// <summary>Something that the mine's shop may offer.</summary>
[Table("GuildMineShopLibTemplate")]
public sealed class TplGuildMineShopLib
{
    public string id = "";
    /// <summary>"1", or what a buff with gMineShopLibId says.</summary>
    public string libId = "";
    /// <summary>0: goodsNum of the item goodsId; 1: goodsNum less restlessness.</summary>
    public int type;
    public string goodsId = "";
    public int goodsNum, cost;
    /// <summary>Above 0: always offered, the highest first.</summary>
    public int certain;
}

/// <summary>A level of a tool.</summary>
[Table("GuildMineToolsAttrTemplate")]
public sealed class TplGuildMineToolsAttr : NamedParameters
{
    public string id = "", nameId = "", desc = "";
    public string[] icon = [];

    /// <summary>"gMineSpiritualMax" and "gMineItemMax" add their value to the most energy and to the number of finds that can be taken
    /// home. "gMineToolsShovel", "gMineToolsAxe" and "gMineToolsHoe" only show it. They make things cheaper, see ratios.</summary>
    public string attr = "";
    /// <summary>See attr.</summary>
    public int value;

    /// <summary>The text around the value, and what the next level adds.</summary>
    public string valueDesc = "";
    /// <summary>With costNums: what the next level costs.</summary>
    public string[] costIds = [];
    public int[] costNums = [];
    /// <summary>For people: levels follow each other as their ids do.</summary>
    public int level;

    /// <summary>The percent that are left of a cost; the last holds for all higher ones.</summary>
    public string[] ratios => Texts() ?? [];
    /// <summary>The costs below which each of them holds.</summary>
    public string[] costList => Texts() ?? [];
}

/// <summary>Something that the mine counts, to be told at the end of a run.</summary>
[Table("GuildMineStatisticsTemplate")]
public sealed class TplGuildMineStatistics
{
    public string id = "", desc = "";
    /// <summary>A word from Deeds in server/core, or "dreamLayer" for the deepest layer.</summary>
    public string logic = "";
    /// <summary>Less isn't worth telling.</summary>
    public int count;
    public string[] icon = [];
}

/// <summary>A milestone of the guild.</summary>
[Table("GuildMineMilepostTemplate")]
public sealed class TplGuildMineMilepost : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "";
    /// <summary>As in GuildMineStatisticsTemplate, or "pillowStage" for the stage of the altar.</summary>
    public string logic = "";
    /// <summary>The layer or stage to reach, otherwise the ids that count; empty: all.</summary>
    public string[] targetIds = [];
    /// <summary>The letter to the member who gets there first.</summary>
    public string mailId = "";
}

/// <summary>A goal of one player.</summary>
[Table("GuildMineTargetTemplate")]
public sealed class TplGuildMineTarget : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "";
    /// <summary>As in GuildMineStatisticsTemplate.</summary>
    public string logic = "";
    public int count;
    public string[] icon = [];
}

/// <summary>A recipe for an energy drink (hush tea).</summary>
[Table("GuildMineSpirtualTemplate")]
public sealed class TplGuildMineSpirtual
{
    /// <summary>The item that it makes.</summary>
    public string id = "";
    public string costItemId = "";
    public int costNum;
    /// <summary>How many come out.</summary>
    public int amount;
    /// <summary>The points of added items that make one more.</summary>
    public int score;
    /// <summary>The most points that count.</summary>
    public int maxScore;
}

/// <summary>An item that can be added to energy drinks, with its points.</summary>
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
    /// <summary>The points with which it begins.</summary>
    public int score;
}

/// <summary>A jump to a deeper layer.</summary>
[Table("GuildMineJumpLayerTemplate")]
public sealed class TplGuildMineJumpLayer
{
    public string id = "", desc = "";
    /// <summary>How deep the player must have been.</summary>
    public int maxLayer;
    /// <summary>Where they begin.</summary>
    public int jumpLayer;
    /// <summary>Empty: it costs nothing.</summary>
    public string costItemId = "";
    public int costItemNum;
    /// <summary>Gems in place of all these items.</summary>
    public int superMoney;
    /// <summary>Free: nobody reads it.</summary>
    public int showMoney;
}

/// <summary>An item that exists in the mine only and turns into something else afterwards.</summary>
[Table("GuildMineExclusiveItemTemplate")]
public sealed class TplGuildMineExclusiveItem
{
    /// <summary>For people: the key says the same.</summary>
    public string itemId = "";
    public string rewardId = "";
    public int rewardNum;
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int rewardType;
}

/// <summary>What a boss (a big Huff) likes to eat, and how much he likes each.</summary>
[Table("HuntingAttributeTemplate")]
public sealed class TplHuntingAttribute
{
    public string id = "", name = "";
    /// <summary>Free: nobody reads it.</summary>
    public string nameId = "";
    public string[] costItemIds = [], icon = [];
    /// <summary>How much more each hit counts after one of these items, in thousandths.</summary>
    public int[] ratios = [];
}

/// <summary>The rules of a whirlpool.</summary>
[Table("WhirlpoolTemplate")]
public sealed class TplWhirlPool
{
    public string id = "";
    /// <summary>What can be thrown in, and what may come back.</summary>
    public string libId = "";
    /// <summary>Eggs that can be thrown in to hatch, maxEggNum at a time.</summary>
    public string[] eggItemList = [];
    public int maxEggNum;
    /// <summary>Free: nobody reads them.</summary>
    public int costType = -1, costVal;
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
    /// <summary>For people: the key says the same.</summary>
    public string gemId = "";
    /// <summary>The row of GuildMineBuffTemplate that helps in the mine.</summary>
    public string buffId = "";
    public int level;
    public string[] icon = [];
    /// <summary>With costNums: what it takes to reach this level.</summary>
    public string[] costIds = [];
    public int[] costNums = [];
}

/// <summary>A background of the star plate.</summary>
[Table("DreamStarPlateBackgroundTemplate")]
public sealed class TplDreamStarPlateBackground
{
    public string id = "", nameId = "", desc = "";
    /// <summary>The plate's levels bring them in this order.</summary>
    public int sort;
    public string[] icon = [];
}
