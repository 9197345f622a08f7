namespace Town;

/// <summary>How a slot event looks and pays.</summary>
[Table("SlotMachineTemplate")]
public sealed class TplSlotMachine
{
    public string
        id = "", nameId = "", buildingId1 = "", buildingId2 = "", buildingId3 = "", buildingId4 = "", specialBuildingId = "",
        shopLibId = "", giftBagLibId = "", starRewardLibId = "", recycleLibId = "", initTaskId = "";
    public int stealLoseRatio;
    public int buildingRepairRatio; // in percent of the building's cost
    public string[]
        slotBg = [], slotTopDecoration = [], slotLeftDecoration = [], slotRightDecoration = [], slotPointer = [], mapBg = [],
        fieldPositions = [], buildingPositions = [], moneyIcon = [], moneyBagIcon = [], staminaIcon = [], shieldIcon = [],
        hammerIcon = [], thiefIcon = [], specialIcon = [], starIcon = [];
    public int[]
        buildingTipsDirection = [], multipliers = [], stealRatios = [], attackStarNum = [], attackSuccessMoneyNum = [],
        attackFailMoneyNum = [];
    public int[] multiplierLocks = []; // the stamina limit that each multiplier needs
}

/// <summary>A building of the slot map.</summary>
[Table("SlotMachineBuildingTemplate")]
public sealed class TplSlotMachineBuilding
{
    public string id = "", nameId = "", resName = "";
    public int baseScale;
    public string[] icon = [];
    public int[] starStages = [], buildCost = [];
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
    public string id = "", nameId = "", desc = "", libId = "", payGoodsId = "";
    public int sort;
    public string[] icon = [];
}

/// <summary>A pack that is offered in some situation.</summary>
[Table("SlotMachineGiftBagTemplate")]
public sealed class TplSlotMachineGiftBag : WithRewards
{
    public string id = "", nameId = "", desc = "", libId = "", payGoodsId = "", offerDesc = "", buyLimit = "", triggerLogic = "";
    public int triggerChance, canReshow, duration;
    public string[] trophyIcon = [], bg = [], icon = [];
}

/// <summary>A task, and the one that follows it.</summary>
[Table("SlotMachineTaskTemplate")]
public sealed class TplSlotMachineTask : WithRewards
{
    public string id = "", nextTaskId = "";
    public int count;
}
