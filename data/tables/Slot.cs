namespace Town;

/// <summary>How a slot event looks and pays.</summary>
[Table("SlotMachineTemplate")]
public sealed class TplSlotMachine
{
    public string id = "";
    public string nameId = ""; // free: nobody reads it
    public string buildingId1 = "", buildingId2 = "", buildingId3 = "", buildingId4 = ""; // from SlotMachineBuildingTemplate
    public string specialBuildingId = ""; // the last one, which never ends

    // The rows of other tables that belong to this event: those with the same libId, and the first task.
    public string shopLibId = "", giftBagLibId = "", starRewardLibId = "", initTaskId = "";

    public int[] multipliers = []; // by how much players can multiply what they pay and win
    public int[] multiplierLocks = []; // the stamina that a player must once have had for each multiplier
    public int buildingRepairRatio; // in percent of the building's cost
    public int stealLoseRatio; // how many percent of the money a visitor can take
    public int[] attackSuccessMoneyNum = [], attackFailMoneyNum = []; // for a hit and a stopped one; only the first number counts

    // Places on the slot map, such as "-600;10": of the buildings, and of the spots where players dig when they rob others.
    public string[] buildingPositions = [], fieldPositions = [];
    public int[] buildingTipsDirection = []; // for each building 1: its words are above it

    // Pictures.
    public string[]
        slotBg = [], mapBg = [], slotPointer = [], moneyIcon = [], moneyBagIcon = [], staminaIcon = [], shieldIcon = [], hammerIcon = [],
        thiefIcon = [], specialIcon = [], starIcon = [];
    public string[] slotTopDecoration = [], slotLeftDecoration = [], slotRightDecoration = []; // more around the machine; no row has them

    // Free: nobody reads them.
    public string recycleLibId = "";
    public int[] stealRatios = [], attackStarNum = [];
}

/// <summary>A building of the slot map.</summary>
[Table("SlotMachineBuildingTemplate")]
public sealed class TplSlotMachineBuilding
{
    public string id = "", nameId = "", resName = "";
    public int baseScale;
    public string[] icon = [];
    public int[] starStages = []; // how many stars each of its stages takes
    public int[] buildCost = []; // what each star costs; the last price holds for all that follow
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
    public string desc = ""; // words on its corner
    public int sort;
    public string[] icon = [];
}

/// <summary>A pack that is offered in some situation.</summary>
[Table("SlotMachineGiftBagTemplate")]
public sealed class TplSlotMachineGiftBag : WithRewards
{
    public string id = "", nameId = "", desc = "", offerDesc = "", libId = "", payGoodsId = "";
    public string triggerLogic = ""; // "tea": the stamina is used up; "visit": somebody has done harm; "room": a building has a new stage
    public int triggerChance; // in percent
    public int duration; // in seconds
    public string buyLimit = ""; // how often it can be bought
    public int canReshow; // 1: its window comes again when the stamina is used up
    public string[] icon = [], trophyIcon = [];
    public string[] bg = []; // the ground of its window; no row has it
}

/// <summary>A task, and the one that follows it.</summary>
[Table("SlotMachineTaskTemplate")]
public sealed class TplSlotMachineTask : WithRewards
{
    public string id = "", nextTaskId = "";
    public int count; // how many special symbols it takes
}
