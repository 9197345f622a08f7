namespace Town;

/// <summary>How a slot event looks and pays.</summary>
[Table("SlotMachineTemplate")]
public sealed class TplSlotMachine
{
    public string id = "";
    /// <summary>Free: nobody reads it.</summary>
    public string nameId = "";
    /// <summary>From SlotMachineBuildingTemplate.</summary>
    public string buildingId1 = "", buildingId2 = "", buildingId3 = "", buildingId4 = "";
    /// <summary>The last one, which never ends.</summary>
    public string specialBuildingId = "";

    /// <summary>The rows of other tables that belong to this event: those with the same libId.</summary>
    public string shopLibId = "", giftBagLibId = "", starRewardLibId = "";
    /// <summary>The first task.</summary>
    public string initTaskId = "";

    /// <summary>By how much players can multiply what they pay and win.</summary>
    public int[] multipliers = [];
    /// <summary>The stamina that a player must once have had for each multiplier.</summary>
    public int[] multiplierLocks = [];
    /// <summary>How many of a thousand spins bring three of a kind, for each of <see cref="QMConfig.SLOT_SYMBOLS"/>. In the others each reel
    /// stops by the weights in singles.</summary>
    public int[] threes = [], singles = [];
    /// <summary>In percent of the building's cost.</summary>
    public int buildingRepairRatio;
    /// <summary>How many percent of the money a visitor can take.</summary>
    public int stealLoseRatio;
    /// <summary>For a hit; only the first number counts.</summary>
    public int[] attackSuccessMoneyNum = [];
    /// <summary>For a stopped hit; only the first number counts.</summary>
    public int[] attackFailMoneyNum = [];

    /// <summary>Places of the buildings on the slot map, such as "-600;10".</summary>
    public string[] buildingPositions = [];
    /// <summary>Places on the slot map of the spots where players dig when they rob others.</summary>
    public string[] fieldPositions = [];
    /// <summary>For each building 1: its words are above it.</summary>
    public int[] buildingTipsDirection = [];

    /// <summary>Pictures.</summary>
    public string[]
        slotBg = [], mapBg = [], slotPointer = [], moneyIcon = [], moneyBagIcon = [], staminaIcon = [], shieldIcon = [], hammerIcon = [],
        thiefIcon = [], specialIcon = [], starIcon = [];
    /// <summary>More around the machine; no row has them.</summary>
    public string[] slotTopDecoration = [], slotLeftDecoration = [], slotRightDecoration = [];

    /// <summary>Free: nobody reads it.</summary>
    public string recycleLibId = "";
    /// <summary>Free: nobody reads them.</summary>
    public int[] stealRatios = [], attackStarNum = [];
}

/// <summary>A building of the slot map.</summary>
[Table("SlotMachineBuildingTemplate")]
public sealed class TplSlotMachineBuilding
{
    public string id = "", nameId = "", resName = "";
    public int baseScale;
    public string[] icon = [];
    /// <summary>How many stars each of its stages takes.</summary>
    public int[] starStages = [];
    /// <summary>What each star costs; the last price holds for all that follow.</summary>
    public int[] buildCost = [];
}

/// <summary>What a number of stars gives.</summary>
[Table("SlotMachineStarRewardTemplate")]
public sealed class TplSlotMachineStarReward : WithRewards
{
    public string id = "", libId = "", title = "", desc = "";
    public int stars;
    public string[] icon = [], openIcon = [];
}

/// <summary>Something in the slot shop.</summary>
[Table("SlotMachineShopItemTemplate")]
public sealed class TplSlotMachineShopItem : WithRewards
{
    public string id = "", nameId = "", libId = "", payGoodsId = "";
    /// <summary>Words on its corner.</summary>
    public string desc = "";
    public int sort;
    public string[] icon = [];
}

/// <summary>A pack that is offered in some situation.</summary>
[Table("SlotMachineGiftBagTemplate")]
public sealed class TplSlotMachineGiftBag : WithRewards
{
    public string id = "", nameId = "", desc = "", offerDesc = "", libId = "", payGoodsId = "";
    /// <summary>"tea": the stamina is used up; "visit": somebody has done harm; "room": a building has a new stage.</summary>
    public string triggerLogic = "";
    /// <summary>In percent.</summary>
    public int triggerChance;
    /// <summary>In seconds.</summary>
    public int duration;
    /// <summary>How often it can be bought.</summary>
    public string buyLimit = "";
    /// <summary>1: its window comes again when the stamina is used up.</summary>
    public int canReshow;
    public string[] icon = [], trophyIcon = [];
    /// <summary>The ground of its window; no row has it.</summary>
    public string[] bg = [];
}

/// <summary>A task, and the one that follows it.</summary>
[Table("SlotMachineTaskTemplate")]
public sealed class TplSlotMachineTask : WithRewards
{
    public string id = "", nextTaskId = "";
    /// <summary>How many special symbols it takes.</summary>
    public int count;
}
