namespace Town;

/// <summary>Everything that can be placed on a map, except resources and chests.</summary>
[Table("MapBuildingTemplate")]
public sealed class TplMapBuilding : WithEnding
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    public string logic = ""; // the word that says what the building does
    public string[] icon = [];
    public int sizeX, sizeY;
    public int styleCount; // how many ways it can be turned; each has a picture that the packer draws
    public string simpleResName = "", simpleMirrorResName = ""; // models for the simple view, the second when it is turned; no row has them
    public string[] bigIcon = []; // where the picture is large; without one, as in all rows, it is the icon

    // On the map.
    public int forHome; // 1: belongs to the home map
    public int canEdit, rotatable, storable; // 1: players may move it, turn it, put it into their bag
    public int unlockFog; // 1: opens the fog around it once it is finished or solved
    public int canPass; // 1: lies flat: people walk across it, and whatever stands on the same cells is drawn over it
    public int isGround; // 1: drawn below everything on the map; no row has it
    public string gotoMapId = ""; // where a door leads

    // In the shop.
    public int tag; // the shelf of the building shop, one of QMConfig.BUILD_TAG_*: 5 holds decorations, which need no class
    public int sort; // its place there
    public int newFlag; // 1: also on the shelf of new buildings

    // Levels, and how many a player may have from each on; without a maxNum: any number. After the first entry there is one for each
    // copy, even if a level brings two, as the news of a level counts them.
    public int[] unlockLevel = [], maxNum = [];

    public string priceType = ""; // "money" or "superMoney"
    public int[] price = []; // for the first copy, the second and so on; without a maxNum only the first counts
    public int salePrice; // gold for selling it; 0: nobody buys it
    public int createInTurn; // 1: when one has been placed, the next is offered at once
    public string unlockLogic = "", unlockParam = ""; // "Task" and a row of TaskMainTemplate that must be done; no row has them
    public string rewardShowUI = ""; // the window that shows it as a prize; empty: ShowBuildingView

    // Building it, in up to three stages.
    public int[] stageCost1 = [], stageCost2 = [], stageCost3 = []; // a row of MapBuildingCostTemplate for each copy
    public int[] stageRewards = []; // experience, stage by stage
    public string[] stageRewardItemIds = []; // an item for each stage
    public int[] stageRewardItemNums = [];
    public int partitionBuildStyle; // which of its parts answer taps themselves. 0: none, 1: unfinished ones, 2: finished ones, 3: all

    // What it makes.
    public string[] composeItemIds = [];
    public int[] composeItemNums = [], composeItemTypes = []; // how many at once, and what kind of thing: QMConfig.MAPITEM_TYPE_*
    public float composeTimeRatio = 1; // factor on the costTime in ComposeTemplate
    public int[] queueUnlockNeed = []; // what each place of the queue costs in gems
    public int workerNum; // workers who live in a house, or whom a workshop in town needs
    public string[] meltFrom = []; // the items that it takes
    public int meltPoint, meltCooldown; // points for one thing (the energyValue of the items), and seconds for which its mould cools

    // What it costs to end the wait at once.
    public float composeSuperMoneySpeedUpRatio; // gems for a whole piece; in workshops a factor on account.composeSpeedUpRatio
    public float composeItemSpeedUpRatio; // so many items do it; 0: none can
    public float composeOutputRatio; // on fields: so many pieces for the price in ComposeTemplate
    public int gemSpeedupOnly; // 1: on fields only gems can do it; no row has it

    // What can be hit or used up, see HasStrength.
    public int totalCost; // points that a target stands, portions in a trough, or pieces from an animal until it is old; 0: no end
    public int huntingCost; // pep, or hush in dreams, for a turn of the wheel; 0: there is none
    public string huntingDamageDictId = ""; // a row of NumberDict with the numbers on that wheel

    public string zeroCostDropId = "", chapterId = ""; // free: nothing reads them
    public int endType; // free, too

    /// <summary>What each stage of building it costs.</summary>
    public int[][] StageCosts => [stageCost1, stageCost2, stageCost3];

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

    // "money", "superMoney" or "riftGold": that many of them buy it. "like" or "prestigeLevel": so many hearts, or that level of the
    // garden. The first look of a building belongs to everybody.
    public string unlockLogic = "";
    public int unlockParam;

    // No row has these: a text for any other unlockLogic, and the rest as for buildings.
    public string unlockBtnNameId = "", simpleResName = "", simpleMirrorResName = "";
    public string[] bigIcon = [];
}

/// <summary>A part of a big building that is built like a building of its own. Its key is the building x 100 + its position.</summary>
[Table("MapBuildingPartitionTemplate")]
public sealed class TplMapBuildingPartition
{
    public string id = "", buildingId = "", nameId = "", desc = "", resName = "", logic = "";
    public int partitionId; // its position
    public int sizeX, sizeY;
    public string[] icon = [];
    public int[] stageRewards = [], stageCost1 = []; // as for buildings

    // These mean the same as for buildings, too, but no row has them.
    public string simpleResName = "", simpleMirrorResName = "", unlockLogic = "", unlockParam = "";
    public int
        workerNum, composeTimeRatio, composeOutputRatio, composeItemSpeedUpRatio, composeSuperMoneySpeedUpRatio, meltPoint, meltCooldown;
    public string[] bigIcon = [], stageRewardItemIds = [], composeItemIds = [], meltFrom = [];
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
    public string buildingId = "", index = ""; // for people: the program goes by the key

    // All of them replace those of the building, even where they are empty.
    public int[] stageRewards = [], stageRewardItemNums = [], stageCost1 = [], stageCost2 = [], stageCost3 = [];
    public string[] stageRewardItemIds = [];
}

/// <summary>Between which dates a building is available. Its key is the building.</summary>
[Table("MapBuildingLimitTemplate")]
public sealed class TplMapBuildingLimit
{
    public string id = "";
    public string startTime = "1970-01-01 00:00:00", endTime = "1970-01-01 00:00:00"; // or "2027-12-20", or "12-20" for every year
}

/// <summary>The cost of a building stage, with the text of its button.</summary>
[Table("MapBuildingCostTemplate")]
public sealed class TplMapBuildingCost
{
    public string id = "", desc = "";
    public string btnNameId = ""; // empty: the usual text
    public string[] costIds = []; // items
    public int[] costNums = [];
    public string[] goLogics = []; // for each item, a row of GoLogicTemplate that leads to it; no row has them
}

/// <summary>How a building turns into the next one, or into a chest. Its key is the building.</summary>
[Table("MapBuildingTurnTemplate")]
public sealed class TplMapBuildingTurn
{
    public string id = "";
    public int level, maxLevel; // shown as "2/3"
    public string nextBuildingId = "", costId = ""; // what the next step costs, a row of MapBuildingCostTemplate
    public string turnChestId = ""; // the chest that is in it now, a row of MapChestTemplate
    public string actId = "", turnStartTime = ""; // while this event runs, the chest can't be had before so many days of it are over
    public string typeDesc = "", btnName = ""; // texts: for the last step, and for the button

    /// <summary>The time from which the building may be turned during its event: some days after that began.</summary>
    /// <param name="eventStart">Unix time, as the result.</param>
    public int MayBeTurnedFrom(int eventStart) => eventStart + turnStartTime.ToInt() * Seconds.DAY;
}

/// <summary>More parameters of a building, by name. Each logic has names of its own.</summary>
[Table("MapBuildingParamTemplate")]
public sealed class TplMapBuildingParam : NamedParameters
{
    public string id = "";

    /// <summary>What one use costs: pep, or hush in dreams. Empty when it is free.</summary>
    public string UseCost(bool isDream) => GetParam(isDream ? "spirituaCost" : "staminaCost") ?? "";
}

/// <summary>A change that a building can undergo, paid in items. Its key is the building.</summary>
[Table("MapBuildingChangeTemplate")]
public sealed class TplMapBuildingChange : WithEnding
{
    public string id = "", name = "", title = "", desc = "";
    public string changeBuildingId = ""; // what it becomes
    public string costItemId = "";
    public int costNum;

    // What the window says about the gain. Times: "600|360", in seconds. Amounts: "1402|1|2", an item before and after, with ";" between
    // several. A new recipe: its id.
    public string type = ""; // QMConfig.BUILDING_CHANGE_TYPE_*; any other word says nothing
    public string value = "";

    public int groupId, isStart; // a series of buildings, and 1 for its first: some items turn into that one
}

/// <summary>A decoration that the player chooses for one place of a building.</summary>
[Table("MapBuildingPartTemplate")]
public sealed class TplMapBuildingPart : NamedParameters
{
    public string id = "", nameId = "", buildingId = "", resName = "";
    public string placeId = ""; // the place in the building's model
    public int order;
    public string type = ""; // "free": the player chooses it; "auto": it goes to its place by itself

    // "Default": owned from the start; "Level": from the account's level in the parameter "level"; any other word: only an item gives it.
    public string unlockLogic = "";

    public string desc = ""; // what the player reads while it is missing
    public int hideBuildRes; // 1: hides what the building has there by itself; no row has it
    public string[] icon = [];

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

    /// <summary>By answer, then by question.</summary>
    public string[][] answers => [answer1, answer2, answer3, answer4];
}

/// <summary>The spring that gives an item again and again.</summary>
[Table("EternalSpringTemplate")]
public sealed class TplEternalSpring
{
    public string id = "", itemId = "";
    public int cooldown; // seconds
    public string[] costItems = []; // what it takes to improve it
    public int[] costNums = [];
    public string itemId1 = ""; // the same as above, once it is improved
    public int cooldown1;
}
