namespace Town;

/// <summary>Maps that belong together.</summary>
[Table("ChapterTemplate")]
public sealed class TplChapter
{
    public string id = "", nameId = "";
    public int type, isOpen;
    public string[] icon = [], mapIds = [];
}

/// <summary>A map with its sub-maps.</summary>
[Table("MapTemplate")]
public sealed class TplMap
{
    public string
        id = "", name = "", nameId = "", startTime = "", unlockMapId = "", scoreTaskUI = "", bgm = "", orderMapView = "",
        noTaskDesc = "", bubbleDesc = "";
    public int posX, posY, unlockLevel, duration, riftKeyNum, specialChestNum, evaluation;
    public int type; // QMConfig.MAP_TYPE_…
    public string[]
        subMapIdList = [], icon = [], playerIdList = [], lightNameList = [], followNpcIdList = [], mainTaskBtnIcon = [],
        taskBorderIcon = [], taskBorderUpIcon = [], scoreTaskBtnIcon = [];
    public int[] pos = [];
}

/// <summary>Something that grows or lies on a map and is cleared for what it gives.</summary>
[Table("MapResourceTemplate")]
public sealed class TplMapResource : WithEnding
{
    public string id = "", name = "", nameId = "", resName = "", simpleResName = "", costId = "", itemSpeedUpId = "";
    public int orderType, mineType, type, unlockFog, sizeX, sizeY, cost, cdTime, totalCount, costType, group, styleCount = 1;
    public float superMoneySpeedUpCost;
    public string[] icon = [], outputIds = [], endOutputIds = [], proOutputIds = [];
    public int[] outputMin = [], outputMax = [], endOutputMin = [], endOutputMax = [], proOutputMax = [];
}

/// <summary>The item that goes with a kind of resource.</summary>
[Table("MapResourceTypeTemplate")]
public sealed class TplMapResourceType
{
    public string id = "", itemId = "";
}

/// <summary>A chest that stands on a map.</summary>
[Table("MapChestTemplate")]
public sealed class TplMapChest : WithEnding
{
    public string id = "", name = "", nameId = "", dropListId = "", appearanceId = "";
    public int type, hideBubble;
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
    public string id = "";
}

/// <summary>An item that exists on one map only and turns into something else afterwards. Its key is the item x 1000 + the map.</summary>
[Table("MapExclusiveItemTemplate")]
public sealed class TplMapExclusiveItem
{
    public string id = "", mapId = "", itemId = "", rewardId = "";
    public int rewardType;
    public float rewardNum;

    /// <summary>How many pieces of the reward this many items turn into, at least one.</summary>
    public int Yields(int count) => Math.Max((int)(rewardNum * count), 1);
}

/// <summary>What a map object says until it can be used. Its key is the object's template x 100 + its kind.</summary>
[Table("MapItemActiveTemplate")]
public sealed class TplMapItemActive
{
    public string id = "", resourceType = "", resourceId = "", tipsDesc = "";
    public int defaultShow; // 1: shown from the start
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

/// <summary>A bomb for the home map.</summary>
[Table("BombTemplate")]
public sealed class TplBomb
{
    public string id = "", name = "", costId = "";
    public int type, costNum, costType, power;
}

/// <summary>A bomb for one map.</summary>
[Table("MiniBombTemplate")]
public sealed class TplMiniBomb
{
    public string id = "", mapId = "", name = "", costId = "", activityId = "";
    public string buildingId = ""; // what stands on the map while it burns
    public int costNum, costType;
    public int power; // how much pep it would take to clear the same
    public string[] bgImage = [], effectIds = [];
}

/// <summary>A place to hunt: takes gold and time, gives items.</summary>
[Table("HuntingAreaTemplate")]
public sealed class TplHuntingArea
{
    public string id = "", nameId = "", defaultRewardItemId = "";
    public int cost, costTime, unlockLevel, defaultRewardItemNum;
    public string[] icon = [], unlockItemIds = [], rewardItemIds = [], specialItems = [];
    public string[] specialItemAddRatios = []; // for each special item what it adds to the rewards' ratios, joined with ","
    public int[] unlockItemNums = [], rewardItemNums = [], rewardItemRatios = [];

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
    public string id = "", prefab = "", logic = "";
}

/// <summary>What a series of taps on buildings sets off.</summary>
[Table("InteractiveTemplate")]
public sealed class TplInteractive
{
    public string id = "", storyParam = "";
    public string mapId = ""; // empty: on every map
    public int sfxType, bgmType, effectType, animType, storyType;
    public string[] randomStoryParam = [];
    public TriggerItem[] triggerParam = []; // the taps, in order
    public AudioParam? sfxParam, bgmParam;
    public AnimParam? effectParam, animParam;
    public AudioParam[] randomSFXParam = [], randomBGMParam = [];
    public AnimParam[] randomEffectParam = [], randomAnimParam = [];
}
