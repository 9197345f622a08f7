namespace Town;

/// <summary>Everything that can be placed on a map, except resources and chests.</summary>
[Table("MapBuildingTemplate")]
public sealed class TplMapBuilding : WithEnding
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    /// <summary>The word that says what the building does.</summary>
    public string logic = "";
    public string[] icon = [];
    public int sizeX, sizeY;
    /// <summary>How many ways it can be turned; each has a picture that the packer draws.</summary>
    public int styleCount;
    /// <summary>The model for the simple view; no row has it.</summary>
    public string simpleResName = "";
    /// <summary>The model for the simple view when it is turned; no row has it.</summary>
    public string simpleMirrorResName = "";
    /// <summary>Where the picture is large; without one, as in all rows, it is the icon.</summary>
    public string[] bigIcon = [];

    // On the map.
    /// <summary>1: belongs to the home map.</summary>
    public int forHome;
    /// <summary>1: players may move it.</summary>
    public int canEdit;
    /// <summary>1: players may turn it.</summary>
    public int rotatable;
    /// <summary>1: players may put it into their bag.</summary>
    public int storable;
    /// <summary>1: opens the fog around it once it is finished or solved.</summary>
    public int unlockFog;
    /// <summary>1: lies flat: people walk across it, and whatever stands on the same cells is drawn over it.</summary>
    public int canPass;
    /// <summary>1: drawn below everything on the map; no row has it.</summary>
    public int isGround;
    /// <summary>Where a door leads.</summary>
    public string gotoMapId = "";

    // In the shop.
    /// <summary>The shelf of the building shop, one of QMConfig.BUILD_TAG_*: 5 holds decorations, which need no class.</summary>
    public int tag;
    /// <summary>Its place on that shelf.</summary>
    public int sort;
    /// <summary>1: also on the shelf of new buildings.</summary>
    public int newFlag;

    /// <summary>Levels, and how many a player may have from each on; without a maxNum: any number. After the first entry there is one for
    /// each copy, even if a level brings two, as the news of a level counts them.</summary>
    public int[] unlockLevel = [], maxNum = [];

    /// <summary>"money" or "superMoney".</summary>
    public string priceType = "";
    /// <summary>For the first copy, the second and so on; without a maxNum only the first counts.</summary>
    public int[] price = [];
    /// <summary>Gold for selling it; 0: nobody buys it.</summary>
    public int salePrice;
    /// <summary>1: when one has been placed, the next is offered at once.</summary>
    public int createInTurn;
    /// <summary>"Task"; no row has it.</summary>
    public string unlockLogic = "";
    /// <summary>A row of TaskMainTemplate that must be done; no row has it.</summary>
    public string unlockParam = "";
    /// <summary>The window that shows it as a prize; empty: ShowBuildingView.</summary>
    public string rewardShowUI = "";

    // Building it, in up to three stages.
    /// <summary>A row of MapBuildingCostTemplate for each copy.</summary>
    public int[] stageCost1 = [], stageCost2 = [], stageCost3 = [];
    /// <summary>Experience, stage by stage.</summary>
    public int[] stageRewards = [];
    /// <summary>An item for each stage.</summary>
    public string[] stageRewardItemIds = [];
    public int[] stageRewardItemNums = [];
    /// <summary>Which of its parts answer taps themselves. 0: none, 1: unfinished ones, 2: finished ones, 3: all.</summary>
    public int partitionBuildStyle;

    /// <summary>What it makes.</summary>
    public string[] composeItemIds = [];
    /// <summary>How many at once.</summary>
    public int[] composeItemNums = [];
    /// <summary>What kind of thing: QMConfig.MAPITEM_TYPE_*.</summary>
    public int[] composeItemTypes = [];
    /// <summary>Factor on the costTime in ComposeTemplate.</summary>
    public float composeTimeRatio = 1;
    /// <summary>What each place of the queue costs in gems.</summary>
    public int[] queueUnlockNeed = [];
    /// <summary>Workers who live in a house, or whom a workshop in town needs.</summary>
    public int workerNum;
    /// <summary>The items that it takes.</summary>
    public string[] meltFrom = [];
    /// <summary>Points for one thing (the energyValue of the items).</summary>
    public int meltPoint;
    /// <summary>Seconds for which its mould cools.</summary>
    public int meltCooldown;

    /// <summary>Gems that end the wait for a whole piece at once; in workshops a factor on account.composeSpeedUpRatio.</summary>
    public float composeSuperMoneySpeedUpRatio;
    /// <summary>So many items end the wait at once; 0: none can.</summary>
    public float composeItemSpeedUpRatio;
    /// <summary>On fields: so many pieces are finished at once for the price in ComposeTemplate.</summary>
    public float composeOutputRatio;
    /// <summary>1: on fields only gems can end the wait at once; no row has it.</summary>
    public int gemSpeedupOnly;

    // What can be hit or used up, see HasStrength.
    /// <summary>Points that a target stands, portions in a trough, or pieces from an animal until it is old; 0: no end.</summary>
    public int totalCost;
    /// <summary>Stamina, or energy in the guild mine, for a turn of the wheel; 0: there is none.</summary>
    public int huntingCost;
    /// <summary>A row of NumberDict with the numbers on that wheel.</summary>
    public string huntingDamageDictId = "";

    /// <summary>Free: nothing reads them.</summary>
    public string zeroCostDropId = "", chapterId = "";
    /// <summary>Free: nothing reads it.</summary>
    public int endType;

    /// <summary>What each stage of building it costs.</summary>
    public int[][] StageCosts => [stageCost1, stageCost2, stageCost3];

    /// <summary>How many items end a wait at once; 0: none can.</summary>
    public int HurryItems => (int)MathF.Ceiling(composeItemSpeedUpRatio);

    /// <summary>How many places of its queue needn't be bought.</summary>
    public int FreePlaces => queueUnlockNeed.Count(static need => need == 0);

    /// <summary>Whether it is hit, eaten or worn out until its total cost is used up.</summary>
    public bool HasStrength =>
        logic is QMConfig.LOGIC_TYPE_POULTRY or QMConfig.LOGIC_TYPE_LIVESTOCK or QMConfig.LOGIC_TYPE_POULTRYFOOD
            or QMConfig.LOGIC_TYPE_LIVESTOCKFOOD or QMConfig.LOGIC_TYPE_ANIMAL or QMConfig.LOGIC_TYPE_ITEMHUNTING
            or QMConfig.LOGIC_TYPE_HUNTINGATTRIBUTE or QMConfig.LOGIC_TYPE_LUMBER;
}

/// <summary>Another look of a building.</summary>
[Table("MapBuildingAppearanceTemplate")]
public sealed class TplMapBuildingAppearance
{
    public string id = "", buildingId = "", name = "", nameId = "", desc = "", resName = "";
    public int order, styleCount;
    public string[] icon = [];

    /// <summary>"money", "superMoney" or "riftGold": unlockParam of them buy it. "like" or "prestigeLevel": so many hearts, or that level
    /// of the garden. The first look of a building belongs to everybody.</summary>
    public string unlockLogic = "";
    /// <summary>See unlockLogic.</summary>
    public int unlockParam;

    /// <summary>A text for any other unlockLogic; no row has it.</summary>
    public string unlockBtnNameId = "";
    /// <summary>As for buildings, but no row has them.</summary>
    public string simpleResName = "", simpleMirrorResName = "";
    /// <summary>As for buildings, but no row has it.</summary>
    public string[] bigIcon = [];
}

/// <summary>A part of a big building that is built like a building of its own. Its key is the building x 100 + its position.</summary>
[Table("MapBuildingPartitionTemplate")]
public sealed class TplMapBuildingPartition
{
    public string id = "", buildingId = "", nameId = "", desc = "", resName = "", logic = "";
    /// <summary>Its position.</summary>
    public int partitionId;
    public int sizeX, sizeY;
    public string[] icon = [];
    /// <summary>As for buildings.</summary>
    public int[] stageRewards = [], stageCost1 = [];

    /// <summary>As for buildings, but no row has them.</summary>
    public string simpleResName = "", simpleMirrorResName = "", unlockLogic = "", unlockParam = "";
    /// <summary>As for buildings, but no row has them.</summary>
    public int
        workerNum, composeTimeRatio, composeOutputRatio, composeItemSpeedUpRatio, composeSuperMoneySpeedUpRatio, meltPoint, meltCooldown;
    /// <summary>As for buildings, but no row has them.</summary>
    public string[] bigIcon = [], stageRewardItemIds = [], composeItemIds = [], meltFrom = [];
    /// <summary>As for buildings, but no row has them.</summary>
    public int[]
        unlockLevel = [], stageRewardItemNums = [], stageCost2 = [], stageCost3 = [], composeItemNums = [], composeItemTypes = [],
        queueUnlockNeed = [];

    /// <summary>What each stage of building it costs.</summary>
    public int[][] StageCosts => [stageCost1, stageCost2, stageCost3];

    /// <summary>The part as if it were the row of a building.</summary>
    public TplMapBuilding AsTplMapBuilding() => new()
    {
        id = id,
        nameId = nameId,
        desc = desc,
        resName = resName,
        simpleResName = simpleResName,
        simpleMirrorResName = simpleMirrorResName,
        icon = icon,
        bigIcon = bigIcon,
        sizeX = sizeX,
        sizeY = sizeY,
        unlockLevel = unlockLevel,
        unlockLogic = unlockLogic,
        unlockParam = unlockParam,
        stageRewards = stageRewards,
        stageRewardItemIds = stageRewardItemIds,
        stageRewardItemNums = stageRewardItemNums,
        stageCost1 = stageCost1,
        stageCost2 = stageCost2,
        stageCost3 = stageCost3,
        logic = logic,
        workerNum = workerNum,
        composeItemIds = composeItemIds,
        composeItemNums = composeItemNums,
        composeItemTypes = composeItemTypes,
        composeTimeRatio = composeTimeRatio,
        composeOutputRatio = composeOutputRatio,
        composeItemSpeedUpRatio = composeItemSpeedUpRatio,
        composeSuperMoneySpeedUpRatio = composeSuperMoneySpeedUpRatio,
        queueUnlockNeed = queueUnlockNeed,
        meltPoint = meltPoint,
        meltCooldown = meltCooldown,
        meltFrom = meltFrom
    };
}

/// <summary>Stage rewards and costs that depend on how far the player has come. Its key is the building x 10 + the band of levels, see the
/// setting account.DynamicLevels.</summary>
[Table("MapBuildingDynamicTemplate")]
public sealed class TplMapBuildingDynamic
{
    public string id = "";
    /// <summary>For people: the program goes by the key.</summary>
    public string buildingId = "", index = "";

    /// <summary>All of them replace those of the building, even where they are empty.</summary>
    public int[] stageRewards = [], stageRewardItemNums = [], stageCost1 = [], stageCost2 = [], stageCost3 = [];
    /// <summary>Replaces that of the building, even where it is empty.</summary>
    public string[] stageRewardItemIds = [];
}

/// <summary>Between which dates a building is available. Its key is the building.</summary>
[Table("MapBuildingLimitTemplate")]
public sealed class TplMapBuildingLimit
{
    public string id = "";
    /// <summary>Such as "2027-12-20 00:00:00" or "2027-12-20", or "12-20" for every year.</summary>
    public string startTime = "1970-01-01 00:00:00", endTime = "1970-01-01 00:00:00";
}

/// <summary>The cost of a building stage, with the text of its button.</summary>
[Table("MapBuildingCostTemplate")]
public sealed class TplMapBuildingCost
{
    public string id = "", desc = "";
    /// <summary>Empty: the usual text.</summary>
    public string btnNameId = "";
    /// <summary>Items.</summary>
    public string[] costIds = [];
    public int[] costNums = [];
    /// <summary>For each item, a row of GoLogicTemplate that leads to it; no row has them.</summary>
    public string[] goLogics = [];
}

/// <summary>How a building turns into the next one, or into a chest. Its key is the building.</summary>
[Table("MapBuildingTurnTemplate")]
public sealed class TplMapBuildingTurn
{
    public string id = "";
    /// <summary>Shown as "2/3".</summary>
    public int level, maxLevel;
    public string nextBuildingId = "";
    /// <summary>What the next step costs, a row of MapBuildingCostTemplate.</summary>
    public string costId = "";
    /// <summary>The chest that is in it now, a row of MapChestTemplate.</summary>
    public string turnChestId = "";
    /// <summary>While this event runs, the chest can't be had before so many days of it are over.</summary>
    public string actId = "", turnStartTime = "";
    /// <summary>The text for the last step.</summary>
    public string typeDesc = "";
    /// <summary>The text for the button.</summary>
    public string btnName = "";

    /// <summary>The time from which the building may be turned during its event: some days after that began.</summary>
    /// <param name="eventStart">Unix time, as the result.</param>
    public int MayBeTurnedFrom(int eventStart) => eventStart + turnStartTime.ToInt() * Seconds.DAY;
}

/// <summary>A change that a building can undergo, paid in items. Its key is the building.</summary>
[Table("MapBuildingChangeTemplate")]
public sealed class TplMapBuildingChange : WithEnding
{
    public string id = "", name = "", title = "", desc = "";
    /// <summary>What it becomes.</summary>
    public string changeBuildingId = "";
    public string costItemId = "";
    public int costNum;

    /// <summary>QMConfig.BUILDING_CHANGE_TYPE_*; any other word says nothing.</summary>
    public string type = "";
    /// <summary>What the window says about the gain. Times: "600|360", in seconds. Amounts: "1402|1|2", an item before and after, with ";"
    /// between several. A new recipe: its id.</summary>
    public string value = "";

    /// <summary>A series of buildings.</summary>
    public int groupId;
    /// <summary>1 for the first of the series: some items turn into that one.</summary>
    public int isStart;
}

/// <summary>A decoration that the player chooses for one place of a building.</summary>
[Table("MapBuildingPartTemplate")]
public sealed class TplMapBuildingPart : NamedParameters
{
    /// <summary>The values of <see cref="type"/>.</summary>
    public const string FREE = QMConfig.BUILDING_PART_TYPE_FREE, BY_ITSELF = QMConfig.BuILDING_PART_TYPE_AUTO;

    /// <summary>Values of <see cref="unlockLogic"/>.</summary>
    public const string FROM_THE_START = QMConfig.BUILDING_PART_UNLOCK_DEFAULT, FOR_THE_LEVEL = "Level";

    public string id = "", nameId = "", buildingId = "", resName = "";
    /// <summary>The place in the building's model.</summary>
    public string placeId = "";
    public int order;
    /// <summary>"free": the player chooses it; "auto": it goes to its place by itself.</summary>
    public string type = "";

    /// <summary>"Default": owned from the start; "Level": from the account's level in the parameter "level"; any other word: only an item
    /// gives it.</summary>
    public string unlockLogic = "";

    /// <summary>What the player reads while it is missing.</summary>
    public string desc = "";
    /// <summary>1: hides what the building has there by itself; no row has it.</summary>
    public int hideBuildRes;
    public string[] icon = [];

    /// <summary>See unlockLogic.</summary>
    public int level => Number() ?? 0;

    public override string GetParam(string? name) => string.IsNullOrEmpty(name) ? "" : base.GetParam(name) ?? "";
}

/// <summary>What must stand before a decoration can be built. It has no rows: decorations needn't be built.</summary>
[Table("MapBuildingPartBuildTemplate")]
public sealed class TplMapBuildingPartBuild
{
    public string id = "", nameId = "", stageDictId = "";
    public string[] prePartIds = [], prePlaceIds = [];
    public int[] prePlacePartNums = [];
}

/// <summary>The cost of one stage of a decoration. It has no rows: decorations needn't be built.</summary>
[Table("MapBuildingPartStageDict")]
public sealed class TplMapBuildingPartStage
{
    public string id = "", dictId = "";
    public int stage;
    public string[] costItemIds = [], icon = [];
    public int[] costNums = [];
}

/// <summary>Questions that a building asks, each with up to four answers and their scores. One point a question brings the better
/// reward.</summary>
[Table("BuildingQuestionTemplate")]
public sealed class TplBuildingQuestion
{
    public string id = "", name = "";
    public string[] questions = [], answer1 = [], answer2 = [], answer3 = [], answer4 = [];
    public int[] scores1 = [], scores2 = [], scores3 = [], scores4 = [];
    /// <summary>What good answers bring, and what others do.</summary>
    public string bestRewardItemId = "", rewardItemId = "";

    /// <summary>By answer, then by question.</summary>
    public string[][] answers => [answer1, answer2, answer3, answer4];
}

/// <summary>The spring that gives an item again and again.</summary>
[Table("EternalSpringTemplate")]
public sealed class TplEternalSpring
{
    public string id = "", itemId = "";
    /// <summary>Seconds.</summary>
    public int cooldown;
    /// <summary>What it takes to improve it.</summary>
    public string[] costItems = [];
    public int[] costNums = [];
    /// <summary>The same as itemId, once it is improved.</summary>
    public string itemId1 = "";
    /// <summary>The same as cooldown, once it is improved.</summary>
    public int cooldown1;
}
