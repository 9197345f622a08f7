using System.Globalization;

namespace Town;

/// <summary>More parameters of a building, by name. Its key is the building.</summary>
[Table("MapBuildingParamTemplate")]
public sealed class TplMapBuildingParam : NamedParameters
{
    public string id = "";

    // ---- any building

    /// <summary>The sound when it is finished, in place of the usual one.</summary>
    public string buildSound => Text() ?? "";
    /// <summary>How many stars it shows.</summary>
    public int? level => Number();
    /// <summary>Its own help, a viewId of HelpItemTemplate.</summary>
    public string helpId => Text() ?? "";
    /// <summary>With any value: no advert helps here.</summary>
    public bool disableAd => Text() is not null;

    /// <summary>What one use costs on most maps, in stamina.</summary>
    public string staminaCost => Text() ?? "";
    /// <summary>What one use costs in the guild mine, in energy.</summary>
    public string spirituaCost => Text() ?? "";

    /// <summary>What one use costs here. Empty when it is free.</summary>
    public string UseCost(bool isDream) => isDream ? spirituaCost : staminaCost;

    // ---- what makes things

    /// <summary>The sound of a workshop at work.</summary>
    public string voice => Text() ?? "";
    /// <summary>How many pieces a workshop finishes for nothing before it costs gems.</summary>
    public int freeSpeedTime => Number() ?? 0;

    /// <summary>What comes out of a box, what whoever finds everything with the magnifier gets, or what an animal may make, from
    /// DropListTemplate.</summary>
    public string dropListId => Text() ?? "";
    /// <summary>Whether an animal makes something different each time: its first parameter is a drop list.</summary>
    public bool IsFickle => paraname1 == nameof(dropListId);
    /// <summary>The picture for all that such an animal makes.</summary>
    public string[] productIcon => Texts() ?? para2.Split('|');
    /// <summary>The name for all that such an animal makes.</summary>
    public string productName => Text() ?? para3;

    /// <summary>What a melting pot that cools down says.</summary>
    public string coolDownTips => Text() ?? "";
    /// <summary>The currency that cools a melting pot at once; if it's empty, an item does.</summary>
    public string speedMeltFinanceType => Text() ?? "";
    /// <summary>The item that cools a melting pot at once, in place of the usual one.</summary>
    public string speedMeltItemId => Text() ?? "";

    // ---- decorations

    /// <summary>The window's template, in place of the usual one.</summary>
    public string uiprefabName => Text() ?? "";
    /// <summary>The picture over the building.</summary>
    public string[] hudIcon => Texts() ?? [];
    /// <summary>Rewards for decorating, from RewardLibTemplate.</summary>
    public string[] unlockRewardIds => Texts() ?? [];
    /// <summary>How many parts it takes for each of them.</summary>
    public string[] unlockPartNums => Texts() ?? [];

    // ---- ways, puzzles and targets on the map

    /// <summary>What a way to another map asks, in place of the usual question.</summary>
    public string? mapEntryTips => Text();
    /// <summary>What a big bomb does, from BombTemplate, in place of the usual one.</summary>
    public string bombId => Text() ?? "";

    /// <summary>An open side of a piece of a puzzle, counted in quarter turns.</summary>
    public int? open1 => Number();
    /// <summary>Its other open side.</summary>
    public int? open2 => Number();
    /// <summary>What a solved puzzle gives, from DropListTemplate.</summary>
    public string solvedDropId => Text() ?? "";
    /// <summary>1: a solved puzzle lifts the fog around it.</summary>
    public int solvedOpensFog => Number() ?? 0;
    /// <summary>The pictures of the cards, from TurnOverCardTypeTemplate.</summary>
    public string cardType => Text() ?? "";

    /// <summary>How bright the map is when the light is off, up to 1.</summary>
    public float dark => float.TryParse(Text() ?? para1, CultureInfo.InvariantCulture, out float brightness) ? brightness : 1;
    /// <summary>1: the main menu goes with the light.</summary>
    public int hideMenu => Number() ?? para2.ToInt();

    /// <summary>1: turns of the wheel cost energy of the guild mine.</summary>
    public int huntingType => Number() ?? 0;
    /// <summary>1: the bar of its strength fills instead of emptying.</summary>
    public int targetingType => Number() ?? 0;
    /// <summary>What a boss likes, from HuntingAttributeTemplate.</summary>
    public string attrId => Text() ?? "";
    /// <summary>By how much treats can raise the numbers of the wheel, in thousandths.</summary>
    public int maxRatio => Number() ?? 0;

    // ---- the guild mine

    /// <summary>By how much it raises the danger level.</summary>
    public int addAwakeValue => Number() ?? 0;
    /// <summary>By how much a sip from a bowl lowers the danger level.</summary>
    public int value => Number() ?? 0;
    /// <summary>How many finds can be sent home through it.</summary>
    public int itemNum => Number() ?? 0;
    /// <summary>The blessing that it gives, from GuildMineBuffTemplate.</summary>
    public string buffId => Text() ?? "";
    public string whirlpoolId => Text() ?? "";

    // ---- the row in a table of its own that says the rest about a building

    public string annualReportId => Text() ?? "";
    public string cakeId => Text() ?? para1;
    public string cameraId => Text() ?? para1;
    public string cardId => Text() ?? para1;
    public string exchangeBoardId => Text() ?? "";
    public string limitStoreId => Text() ?? "";
    public string magnifierId => Text() ?? "";
    public string question => Text() ?? para1;
    public string strokeId => Text() ?? "";
    /// <summary>The wheel of an event, or its card table.</summary>
    public string tplId => Text() ?? "";
    public string turkeyDrawId => Text() ?? "";

    // ---- more for single kinds

    /// <summary>The text below an exchange board's offers in the guild's chat, in place of the usual one.</summary>
    public string exBoardTips => Text() ?? "";

    /// <summary>The pictures to put together, one after the other, from PictureTemplate.</summary>
    public string[] pictures => Texts() ?? para1.Split('|');

    /// <summary>The strength below which a tree gives something, from the highest down.</summary>
    public string[] lumberHPSegments => Texts() ?? [];
    /// <summary>What it gives each time, from RewardLibTemplate.</summary>
    public string[] lumberRewardLibTpls => Texts() ?? [];
    /// <summary>What it can be felled with, from LumberToolTemplate.</summary>
    public string[] lumberToolIds => Texts() ?? [];

    /// <summary>The stones that a well takes.</summary>
    public string[] starStoneList => Texts() ?? [];

    /// <summary>The rules of a wishing well, from WishingPoolRulesTemplate.</summary>
    public string ruleId => Text() ?? para1;
    /// <summary>The task after which the main menu leads to the well.</summary>
    public string taskId => Text() ?? para2;
    /// <summary>What the well may give. The number of each gift's drop list follows from its place here.</summary>
    public string[] gifts => Texts() ?? [];
}
