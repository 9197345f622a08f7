namespace Town;

/// <summary>Everything that can be placed on a map, except resources and chests.</summary>
[Table("MapBuildingTemplate")]
public sealed class TplMapBuilding : WithEnding
{
    public string
        id = "", name = "", nameId = "", desc = "", resName = "", simpleResName = "", simpleMirrorResName = "", priceType = "",
        gotoMapId = "", huntingDamageDictId = "", zeroCostDropId = "", chapterId = "", unlockLogic = "", unlockParam = "",
        rewardShowUI = "";
    public string logic = ""; // the word that says what the building does
    public int
        newFlag, canPass, isGround, unlockFog, sizeX, sizeY, canEdit, rotatable, storable, createInTurn, salePrice,
        workerNum, totalCost, meltPoint, meltCooldown, huntingCost, partitionBuildStyle, endType, sort, gemSpeedupOnly;
    public int styleCount; // how many ways it can be turned; each has a picture that the packer draws
    public int forHome; // 1: belongs to the home map
    public int tag; // the shelf of the building shop, one of QMConfig.BUILD_TAG_*: 5 holds decorations, which need no class
    public float composeTimeRatio = 1, composeOutputRatio, composeItemSpeedUpRatio, composeSuperMoneySpeedUpRatio;
    public string[] icon = [], bigIcon = [], stageRewardItemIds = [], composeItemIds = [], meltFrom = [];
    public int[]
        price = [], maxNum = [], unlockLevel = [], stageRewardItemNums = [], stageCost1 = [], stageCost2 = [], stageCost3 = [],
        composeItemNums = [], composeItemTypes = [];
    public int[] stageRewards = []; // experience, stage by stage
    public int[] queueUnlockNeed = []; // what each place of the queue costs in gems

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
    public string
        id = "", buildingId = "", name = "", nameId = "", desc = "", resName = "", simpleResName = "", simpleMirrorResName = "",
        unlockBtnNameId = "", unlockLogic = "";
    public int order, styleCount, unlockParam;
    public string[] icon = [], bigIcon = [];
}

/// <summary>A part of a big building that is built like a building of its own. Its key is the building x 100 + its position.</summary>
[Table("MapBuildingPartitionTemplate")]
public sealed class TplMapBuildingPartition
{
    public string
        id = "", buildingId = "", nameId = "", desc = "", resName = "", simpleResName = "", simpleMirrorResName = "",
        unlockLogic = "", unlockParam = "", logic = "";
    public int
        partitionId, sizeX, sizeY, workerNum, composeTimeRatio, composeOutputRatio, composeItemSpeedUpRatio,
        composeSuperMoneySpeedUpRatio, meltPoint, meltCooldown;
    public string[] icon = [], bigIcon = [], stageRewardItemIds = [], composeItemIds = [], meltFrom = [];
    public int[]
        unlockLevel = [], stageRewards = [], stageRewardItemNums = [], stageCost1 = [], stageCost2 = [], stageCost3 = [],
        composeItemNums = [], composeItemTypes = [], queueUnlockNeed = [];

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

/// <summary>Stage rewards and costs that depend on how far the player has come. Its key is the building x 10 + the band.</summary>
[Table("MapBuildingDynamicTemplate")]
public sealed class TplMapBuildingDynamic
{
    public string id = "", buildingId = "", index = "";
    public string[] stageRewardItemIds = [];
    public int[] stageRewards = [], stageRewardItemNums = [], stageCost1 = [], stageCost2 = [], stageCost3 = [];
}

/// <summary>Between which dates a building is available.</summary>
[Table("MapBuildingLimitTemplate")]
public sealed class TplMapBuildingLimit
{
    public string id = "", startTime = "1970-01-01 00:00:00", endTime = "1970-01-01 00:00:00";
}

/// <summary>The cost of a building stage, with the text of its button.</summary>
[Table("MapBuildingCostTemplate")]
public sealed class TplMapBuildingCost
{
    public string id = "", desc = "", btnNameId = "";
    public string[] costIds = [], goLogics = [];
    public int[] costNums = [];
}

/// <summary>How a building turns into the next one.</summary>
[Table("MapBuildingTurnTemplate")]
public sealed class TplMapBuildingTurn
{
    public string
        id = "", turnChestId = "", nextBuildingId = "", costId = "", typeDesc = "", btnName = "", turnStartTime = "", actId = "";
    public int level, maxLevel;

    /// <summary>The time from which the building may be turned during its event: some days after that began.</summary>
    /// <param name="eventStart">Unix time, as the result.</param>
    public int MayBeTurnedFrom(int eventStart) => eventStart + turnStartTime.ToInt() * Seconds.DAY;
}

/// <summary>More parameters of a building, by name.</summary>
[Table("MapBuildingParamTemplate")]
public sealed class TplMapBuildingParam : NamedParameters
{
    public string id = "";

    /// <summary>What one use costs: pep, or hush in dreams. Empty when it is free.</summary>
    public string UseCost(bool isDream) => GetParam(isDream ? "spirituaCost" : "staminaCost") ?? "";
}

/// <summary>A change that a building can undergo, paid in items.</summary>
[Table("MapBuildingChangeTemplate")]
public sealed class TplMapBuildingChange : WithEnding
{
    public string id = "", name = "", title = "", desc = "", changeBuildingId = "", costItemId = "", type = "", value = "";
    public int groupId, isStart, costNum;
}

/// <summary>A decoration that the player chooses for one place of a building.</summary>
[Table("MapBuildingPartTemplate")]
public sealed class TplMapBuildingPart : NamedParameters
{
    public string id = "", nameId = "", buildingId = "", placeId = "", desc = "", type = "", resName = "";
    public string unlockLogic = ""; // "Default": owned from the start
    public int order, hideBuildRes;
    public string[] icon = [];

    public override string GetParam(string? name) => string.IsNullOrEmpty(name) ? "" : base.GetParam(name) ?? "";
}

/// <summary>What must stand before a decoration can be built.</summary>
[Table("MapBuildingPartBuildTemplate")]
public sealed class TplMapBuildingPartBuild
{
    public string id = "", nameId = "", stageDictId = "";
    public string[] prePartIds = [], prePlaceIds = [];
    public int[] prePlacePartNums = [];
}

/// <summary>The cost of one stage of a decoration.</summary>
[Table("MapBuildingPartStageDict")]
public sealed class TplMapBuildingPartStage
{
    public string id = "", dictId = "";
    public int stage;
    public string[] costItemIds = [], icon = [];
    public int[] costNums = [];
}

/// <summary>Questions that a building asks, each with up to four answers and their scores.</summary>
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
    public string id = "", itemId = "", itemId1 = "";
    public int cooldown, cooldown1;
    public string[] costItems = [];
    public int[] costNums = [];
}
