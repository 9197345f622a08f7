namespace Town;

/// <summary>Maps that belong together.</summary>
[Table("ChapterTemplate")]
public sealed class TplChapter
{
    public string id = "", nameId = "";
    public int type; // QMConfig.CHAPTER_TYPE_…; only normal ones are shown
    public int isOpen; // 1: shown
    public string[] icon = [], mapIds = [];
}

/// <summary>A map with its sub-maps.</summary>
[Table("MapTemplate")]
public sealed class TplMap
{
    public string id = "", name = "", nameId = "";
    public int type; // QMConfig.MAP_TYPE_…
    public int unlockLevel;
    public int duration; // seconds for which it's open: an event's map again and again, a limited one from the first visit on
    public string bgm = ""; // from SoundTemplate
    public int posX, posY; // the cell on which players arrive
    public int[] pos = []; // x and y on the page of its chapter
    public string[] icon = [];

    // From NPCTemplate: who the player can be there (the first, unless a story says otherwise) with which light, and who follows.
    public string[] playerIdList = [], lightNameList = [], followNpcIdList = [];

    public int riftKeyNum; // how many rift keys are on offer once it is open
    public int specialChestNum; // how many special chests (type) are counted for the player
    public int evaluation; // 1: players are asked how they liked it
    public string noTaskDesc = ""; // what the task window says when there is nothing to do
    public string bubbleDesc = ""; // what invites players who haven't been there yet
    public string[] mainTaskBtnIcon = [], scoreTaskBtnIcon = []; // the buttons of its own tasks

    // No row has these: maps that belong to this one, and templates and pictures in place of the common ones.
    public string[] subMapIdList = [];
    public string scoreTaskUI = "", orderMapView = "";
    public string[] taskBorderIcon = [], taskBorderUpIcon = [];

    public string startTime = "", unlockMapId = ""; // free: nobody reads them
}

/// <summary>Something that grows or lies on a map and is cleared for what it gives.</summary>
[Table("MapResourceTemplate")]
public sealed class TplMapResource : WithEnding
{
    public string id = "", name = "", nameId = "", resName = "";
    public int mineType; // QMConfig.MINE_TYPE_…, how it's cleared; 0: it can't be
    public int type; // its kind, for rifts: see RiftResourceReplaceTemplate
    public int orderType; // players who look for a number (goAllResourceByOrderType) find all that have it
    public int sizeX, sizeY;
    public int unlockFog; // 1: the fog around it lifts when it's cleared
    public string[] icon = [];

    public int cost; // in pep, unless the next two say otherwise
    public int costType; // QMConfig.MAPITEM_TYPE_…
    public string costId = "";

    // What it gives: of each item a number between the two. outputIds only say for what it is known.
    public string[] endOutputIds = [], outputIds = [];
    public int[] endOutputMin = [], endOutputMax = [];

    public int cdTime; // seconds until it has grown again
    public int totalCount; // how often it can be cleared in all; from 9999 on the player sees no number
    public float superMoneySpeedUpCost; // gems for an hour of growing; 0: it can't be hurried
    public string itemSpeedUpId = ""; // an item that does the same

    // No row has these: a model for the simple view, and a number by which scripts can find several resources.
    public string simpleResName = "";
    public int group;

    // Free: nobody reads them.
    public int styleCount = 1;
    public string[] proOutputIds = [];
    public int[] outputMin = [], outputMax = [], proOutputMax = [];
}

/// <summary>The item that goes with a kind of resource.</summary>
[Table("MapResourceTypeTemplate")]
public sealed class TplMapResourceType
{
    public string id = ""; // the type of such resources
    public string itemId = "";
}

/// <summary>A chest that stands on a map.</summary>
[Table("MapChestTemplate")]
public sealed class TplMapChest : WithEnding
{
    public string id = "", name = "", nameId = "", dropListId = "", appearanceId = "";
    public int type; // not 0: counts among the special chests of its map
    public int hideBubble; // 1: nothing over it says that it's there
}

/// <summary>How a chest looks.</summary>
[Table("MapChestAppearanceTemplate")]
public sealed class TplMapChestAppearance
{
    public string id = "", name = "", resName = "";
    public int sizeX, sizeY;
    public string[] icon = [];
}

/// <summary>More parameters of a chest, by name.</summary>
[Table("MapChestParamTemplate")]
public sealed class TplMapChestParam : NamedParameters
{
    // "itemIdCost" is the item that opens it. "addAwakeValue" is the restlessness that it adds in the mine. "itemListCost" are stones, of
    // which one can be put in; "showList" is what the chest gives for each, and without; "extraDropPosList" has a 1 for what then comes
    // twice.
    public string id = "";
}

/// <summary>An item that exists on one map only and turns into something else afterwards. Its key is the item x 1000 + the map.</summary>
[Table("MapExclusiveItemTemplate")]
public sealed class TplMapExclusiveItem
{
    public string id = "", mapId = "", itemId = "", rewardId = "";
    public int rewardType; // QMConfig.MAPITEM_TYPE_…
    public float rewardNum;

    /// <summary>How many pieces of the reward this many items turn into, at least one.</summary>
    public int Yields(int count) => Math.Max((int)(rewardNum * count), 1);
}

/// <summary>What a map object says until it can be used. Its key is the object's template x 100 + its kind.</summary>
[Table("MapItemActiveTemplate")]
public sealed class TplMapItemActive
{
    public string id = "";
    public string tipsDesc = ""; // {0} is the time left
    public int defaultShow; // 1: shown from the start
    public string resourceType = "", resourceId = ""; // for people: the key says the same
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
    public int type; // QMConfig.BOMB_TYPE_…
    public int power; // how much pep, or hush in dreams, it would take to clear the same
    public int costType; // QMConfig.MAPITEM_TYPE_…
    public string costId = "";
    public int costNum;
}

/// <summary>A bomb for one map.</summary>
[Table("MiniBombTemplate")]
public sealed class TplMiniBomb
{
    public string id = "", name = "", costId = "";
    public string buildingId = ""; // what stands on the map while it burns
    public int power; // how much pep it would take to clear the same
    public string[] effectIds = []; // the marks on what it will hit, for small, medium and large things, from EffectTemplate
    public string[] bgImage = []; // the ground of its button; no row has it
    public string mapId = ""; // for people: the key says the same
    public int costNum, costType; // for people: it's always one item
    public string activityId = ""; // free: nobody reads it
}

/// <summary>A place to hunt: takes gold and time, gives items.</summary>
[Table("HuntingAreaTemplate")]
public sealed class TplHuntingArea
{
    public string id = "", nameId = "";
    public string[] icon = [];
    public int unlockLevel; // 0: it isn't open yet
    public string[] unlockItemIds = [];
    public int[] unlockItemNums = [];
    public int cost, costTime; // gold and seconds for each hunt

    // Each reward comes in so many percent of all hunts (its ratio). If it doesn't, there is the default one instead, except for the last.
    public string[] rewardItemIds = [];
    public int[] rewardItemNums = [], rewardItemRatios = [];
    public string defaultRewardItemId = "";
    public int defaultRewardItemNum;

    public string[] specialItems = []; // one of these can be taken along
    public string[] specialItemAddRatios = []; // for each special item what it adds to the rewards' ratios, joined with ","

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
    public string prefab = ""; // the template that shows it
    public string logic = ""; // free: nobody reads it
}

/// <summary>What a series of taps on buildings sets off.</summary>
[Table("InteractiveTemplate")]
public sealed class TplInteractive
{
    public string id = "";
    public TriggerItem[] triggerParam = []; // the taps, in order
    public string mapId = ""; // empty: on every map

    // What each of them plays. 0: nothing. 1: its param. 2: one of its random ones, the same place in all lists. 3: any of them.
    // 4: the effect of effectParam goes on or off over the whole map, or the building begins or stops to work.
    public int sfxType, bgmType, effectType, animType, storyType;
    public AudioParam? sfxParam, bgmParam; // sounds
    public AnimParam? effectParam, animParam; // a row of EffectTemplate, and a movement of the building
    public string storyParam = "";
    public AudioParam[] randomSFXParam = [], randomBGMParam = [];
    public AnimParam[] randomEffectParam = [], randomAnimParam = [];
    public string[] randomStoryParam = [];
}
