namespace Town;

/// <summary>Maps that belong together.</summary>
[Table("ChapterTemplate")]
public sealed class TplChapter
{
    public string id = "", nameId = "";
    /// <summary>QMConfig.CHAPTER_TYPE_…; only normal ones are shown.</summary>
    public int type;
    /// <summary>1: shown.</summary>
    public int isOpen;
    public string[] icon = [], mapIds = [];
}

/// <summary>A map with its sub-maps.</summary>
[Table("MapTemplate")]
public sealed class TplMap
{
    public string id = "", name = "", nameId = "";
    /// <summary>QMConfig.MAP_TYPE_…</summary>
    public int type;
    public int unlockLevel;
    /// <summary>Seconds for which it's open: an event's map again and again, a limited one from the first visit on.</summary>
    public int duration;
    /// <summary>From SoundTemplate.</summary>
    public string bgm = "";
    /// <summary>The cell on which players arrive.</summary>
    public int posX, posY;
    /// <summary>X and y on the page of its chapter.</summary>
    public int[] pos = [];
    public string[] icon = [];

    /// <summary>Who the player can be there (the first, unless a story says otherwise), from NPCTemplate.</summary>
    public string[] playerIdList = [];
    /// <summary>The light for each of playerIdList.</summary>
    public string[] lightNameList = [];
    /// <summary>Who follows, from NPCTemplate.</summary>
    public string[] followNpcIdList = [];

    /// <summary>How many rift keys are on offer once it is open.</summary>
    public int riftKeyNum;
    /// <summary>How many special chests (type) are counted for the player.</summary>
    public int specialChestNum;
    /// <summary>1: players are asked how they liked it.</summary>
    public int evaluation;
    /// <summary>What the task window says when there is nothing to do.</summary>
    public string noTaskDesc = "";
    /// <summary>What invites players who haven't been there yet.</summary>
    public string bubbleDesc = "";
    /// <summary>The letter that says that it is open again, if it is an event's map.</summary>
    public string mailId = "";
    /// <summary>The buttons of its own tasks.</summary>
    public string[] mainTaskBtnIcon = [], scoreTaskBtnIcon = [];

    /// <summary>Maps that belong to this one; no row has them.</summary>
    public string[] subMapIdList = [];
    /// <summary>Templates in place of the common ones; no row has them.</summary>
    public string scoreTaskUI = "", orderMapView = "";
    /// <summary>Pictures in place of the common ones; no row has them.</summary>
    public string[] taskBorderIcon = [], taskBorderUpIcon = [];

    /// <summary>Free: nobody reads them.</summary>
    public string startTime = "", unlockMapId = "";
}

/// <summary>Something that grows or lies on a map and is cleared for what it gives.</summary>
[Table("MapResourceTemplate")]
public sealed class TplMapResource : WithEnding
{
    public string id = "", name = "", nameId = "", resName = "";
    /// <summary>QMConfig.MINE_TYPE_…, how it's cleared; 0: it can't be.</summary>
    public int mineType;
    /// <summary>Its kind, for rifts: see RiftResourceReplaceTemplate.</summary>
    public int type;
    /// <summary>Players who look for a number (goAllResourceByOrderType) find all that have it.</summary>
    public int orderType;
    public int sizeX, sizeY;
    /// <summary>1: the fog around it lifts when it's cleared.</summary>
    public int unlockFog;
    public string[] icon = [];

    /// <summary>In stamina, unless costType and costId say otherwise.</summary>
    public int cost;
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int costType;
    public string costId = "";

    /// <summary>The items that it gives.</summary>
    public string[] endOutputIds = [];
    /// <summary>Only says for what it is known.</summary>
    public string[] outputIds = [];
    /// <summary>It gives of each item a number between the two.</summary>
    public int[] endOutputMin = [], endOutputMax = [];

    /// <summary>Seconds until it has grown again.</summary>
    public int cdTime;
    /// <summary>How often it can be cleared in all; from 9999 on the player sees no number.</summary>
    public int totalCount;
    /// <summary>Gems for an hour of growing; 0: it can't be hurried.</summary>
    public float superMoneySpeedUpCost;
    /// <summary>An item that does the same as these gems.</summary>
    public string itemSpeedUpId = "";

    /// <summary>A model for the simple view; no row has it.</summary>
    public string simpleResName = "";
    /// <summary>A number by which scripts can find several resources; no row has it.</summary>
    public int group;

    /// <summary>Free: nobody reads it.</summary>
    public int styleCount = 1;
    /// <summary>Free: nobody reads it.</summary>
    public string[] proOutputIds = [];
    /// <summary>Free: nobody reads them.</summary>
    public int[] outputMin = [], outputMax = [], proOutputMax = [];
}

/// <summary>The item that goes with a kind of resource.</summary>
[Table("MapResourceTypeTemplate")]
public sealed class TplMapResourceType
{
    /// <summary>The type of such resources.</summary>
    public string id = "";
    public string itemId = "";
}

/// <summary>A chest that stands on a map.</summary>
[Table("MapChestTemplate")]
public sealed class TplMapChest : WithEnding
{
    public string id = "", name = "", nameId = "", dropListId = "", appearanceId = "";
    /// <summary>Not 0: counts among the special chests of its map.</summary>
    public int type;
    /// <summary>1: nothing over it says that it's there.</summary>
    public int hideBubble;
}

/// <summary>How a chest looks.</summary>
[Table("MapChestAppearanceTemplate")]
public sealed class TplMapChestAppearance
{
    public string id = "", name = "", resName = "";
    public int sizeX, sizeY;
    public string[] icon = [];
}

/// <summary>What a chest costs. The first parameter decides which window asks for it.</summary>
[Table("MapChestParamTemplate")]
public sealed class TplMapChestParam : NamedParameters
{
    public string id = "";

    /// <summary>The item that opens it. It only counts as the first parameter.</summary>
    public string itemIdCost => paraname1 == nameof(itemIdCost) ? para1 : "";
    /// <summary>By how much it raises the danger level of the guild mine.</summary>
    public int addAwakeValue => Number() ?? 0;
    /// <summary>Stones, of which one can be put in.</summary>
    public string[] itemListCost => Texts() ?? [];
    /// <summary>What the chest gives for each of them, and then without: items with "," between them.</summary>
    public string[] showList => Texts() ?? [];
    /// <summary>For each of the stones a 1 for what then comes twice, and a 0 for the rest, such as "1,0".</summary>
    public string[] extraDropPosList => Texts() ?? [];
}

/// <summary>An item that exists on one map only and turns into something else afterwards. Its key is the item x 1000 + the map.</summary>
[Table("MapExclusiveItemTemplate")]
public sealed class TplMapExclusiveItem
{
    public string id = "", mapId = "", itemId = "", rewardId = "";
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int rewardType;
    public float rewardNum;

    /// <summary>How many pieces of the reward this many items turn into, at least one.</summary>
    public int Yields(int count) => Math.Max((int)(rewardNum * count), 1);
}

/// <summary>What a map object says until it can be used. Its key is the object's template x 100 + its kind.</summary>
[Table("MapItemActiveTemplate")]
public sealed class TplMapItemActive
{
    public string id = "";
    /// <summary>{0} is the time left.</summary>
    public string tipsDesc = "";
    /// <summary>1: shown from the start.</summary>
    public int defaultShow;
    /// <summary>For people: the key says the same.</summary>
    public string resourceType = "", resourceId = "";
}

/// <summary>Tips to read while a map of this type loads.</summary>
[Table("SwitchSceneTipsTemplate")]
public sealed class TplSwitchSceneTips
{
    public string id = "";
    public string[] tipsIds = [];
}

/// <summary>The pictures of one kind of cards on a map.</summary>
[Table("TurnOverCardTypeTemplate")]
public sealed class TplTurnOverCardType
{
    public string id = "";
    public string[] resNames = [];
}

/// <summary>A bomb that doesn't belong to a single map.</summary>
[Table("BombTemplate")]
public sealed class TplBomb
{
    public string id = "", name = "";
    /// <summary>QMConfig.BOMB_TYPE_…</summary>
    public int type;
    /// <summary>How much stamina, or energy in the guild mine, it would take to clear the same.</summary>
    public int power;
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int costType;
    public string costId = "";
    public int costNum;
}

/// <summary>A bomb for one map.</summary>
[Table("MiniBombTemplate")]
public sealed class TplMiniBomb
{
    public string id = "", name = "", costId = "";
    /// <summary>What stands on the map while it burns.</summary>
    public string buildingId = "";
    /// <summary>How much stamina it would take to clear the same.</summary>
    public int power;
    /// <summary>The marks on what it will hit, for small, medium and large things, from EffectTemplate.</summary>
    public string[] effectIds = [];
    /// <summary>The ground of its button; no row has it.</summary>
    public string[] bgImage = [];
    /// <summary>For people: the key says the same.</summary>
    public string mapId = "";
    /// <summary>For people: it's always one item.</summary>
    public int costNum, costType;
    /// <summary>Free: nobody reads it.</summary>
    public string activityId = "";
}

/// <summary>A place to hunt: takes gold and time, gives items.</summary>
[Table("HuntingAreaTemplate")]
public sealed class TplHuntingArea
{
    public string id = "", nameId = "";
    public string[] icon = [];
    /// <summary>0: it isn't open yet.</summary>
    public int unlockLevel;
    public string[] unlockItemIds = [];
    public int[] unlockItemNums = [];
    /// <summary>Gold for each hunt.</summary>
    public int cost;
    /// <summary>Seconds for each hunt.</summary>
    public int costTime;

    /// <summary>Each reward comes in so many percent of all hunts (its ratio). If it doesn't, there is the default one instead, except for
    /// the last.</summary>
    public string[] rewardItemIds = [];
    public int[] rewardItemNums = [], rewardItemRatios = [];
    /// <summary>Comes instead of a reward that doesn't, except for the last.</summary>
    public string defaultRewardItemId = "";
    public int defaultRewardItemNum;

    /// <summary>One of these can be taken along.</summary>
    public string[] specialItems = [];
    /// <summary>For each special item what it adds to the rewards' ratios, joined with ",".</summary>
    public string[] specialItemAddRatios = [];

    Dictionary<string, int[]>? _specialAddRatios;

    /// <summary>What each special item adds to the ratios of the rewards.</summary>
    public Dictionary<string, int[]> specialAddRatios => _specialAddRatios ??= specialItems.Zip(specialItemAddRatios)
        .DistinctBy(static pair => pair.First)
        .ToDictionary(static pair => pair.First, static pair => pair.Second.Split(',').Select(static ratio => ratio.ToInt()).ToArray());
}

/// <summary>Something that drifts over a map.</summary>
[Table("FloatObjectTemplate")]
public sealed class TplFloatObject : NamedParameters
{
    public string id = "";
    /// <summary>The template that shows it.</summary>
    public string prefab = "";
    /// <summary>Free: nobody reads it.</summary>
    public string logic = "";
}

/// <summary>What a series of taps on buildings sets off.</summary>
[Table("InteractiveTemplate")]
public sealed class TplInteractive
{
    public string id = "";
    /// <summary>The taps, in order.</summary>
    public TriggerItem[] triggerParam = [];
    /// <summary>Empty: on every map.</summary>
    public string mapId = "";

    /// <summary>What each of them plays. 0: nothing. 1: its param. 2: one of its random ones, the same place in all lists. 3: any of them.
    /// 4: the effect of effectParam goes on or off over the whole map, or the building begins or stops to work.</summary>
    public int sfxType, bgmType, effectType, animType, storyType;
    /// <summary>Sounds.</summary>
    public AudioParam? sfxParam, bgmParam;
    /// <summary>A row of EffectTemplate.</summary>
    public AnimParam? effectParam;
    /// <summary>A movement of the building.</summary>
    public AnimParam? animParam;
    public string storyParam = "";
    public AudioParam[] randomSFXParam = [], randomBGMParam = [];
    public AnimParam[] randomEffectParam = [], randomAnimParam = [];
    public string[] randomStoryParam = [];
}
