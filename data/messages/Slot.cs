namespace Town;

public class RespSlot : RespBase
{
    /// <summary>Slot money outgrows 32 bits, so this much of it counts as one big coin.</summary>
    public const int BIGMONEY_MULTIPLIER = 2000000000;

    [Pushed("slotMachineBaseDataUpdate")]
    public class Base
    {
        public int bigMoney, money; // see actualMoney
        public int stamina, maxStamina; // turns that the player has, and the most they have ever had
        public int shields; // attacks that will fail
        public int stars, maxStars; // of all buildings now, and the most there have ever been
        public int spinMultiplier, unlocked; // turns taken at once; 1: the machine is built

        public long actualMoney
        {
            get => (long)bigMoney * BIGMONEY_MULTIPLIER + money;
            set => (bigMoney, money) = ((int)(value / BIGMONEY_MULTIPLIER), (int)(value % BIGMONEY_MULTIPLIER));
        }
    }

    [Pushed("slotMachineBuildingUpdate")]
    public class Building
    {
        public string owner = "", tplId = "";
        public int stars, stage, damage; // the stars of the current stage, the stages done before, and the stars that attacks have broken

        [NonSerialized] public TplSlotMachineBuilding? _tpl;
    }

    [Pushed("slotMachineTaskUpdate")]
    public class Task
    {
        public string taskId = "";
        public int current;
    }

    [Pushed("slotMachineGiftBagUpdate")]
    public class GiftBag
    {
        public string tplId = "";
        public int expireTime;
    }

    /// <summary>The rival whom the player may attack or rob.</summary>
    [Answers("getSlotMachineTargetData")]
    [Pushed("slotMachineTargetUpdate")]
    public class Target
    {
        public int type; // QMConfig.SLOT_MAP_HAMMER or SLOT_MAP_THIEF
        public string playerId = "", name = "", icon = "";
        public Building[] buildingData;
        public int stars, money; // money: all that is hidden there
        public int[] fields, selectedFields; // what lies in each hole, sorted as long as they are closed; and the holes that were opened
    }

    [Answers("spinSlotMachine", "spinSlotMachineStory")]
    public class SpinResult
    {
        public string[] results; // the three pictures, QMConfig.SLOT_SYMBOL_*
        public SpinReward[] rewards; // by the same words
    }

    public class SpinReward
    {
        public string logic = "";
        public int amount;
    }

    [Answers("attackSlotMachineNPC", "attackSlotMachinePlayer")]
    public class AttackResult { public int blocked, amount; } // 1: there was a shield; and the money won

    /// <summary>Somebody has attacked or robbed the player.</summary>
    [Answers("getSlotMachineLogData")]
    [Pushed("slotMachineLogUpdate")]
    public class Log
    {
        public int idx, time, type; // QMConfig.SLOT_LOG_*
        public string playerId = "";
        public int param; // the money taken; for an attack 0 if it hit
        public string name = "", icon = "";
    }

    /// <summary>A rival from whom the player may choose.</summary>
    [Answers("getSlotMachineRevengeData")]
    [Pushed("slotMachineRevengeDataAdd")]
    public class Revenge
    {
        public string playerId = "", name = "", icon = "";
        public int stars, type; // QMConfig.SLOT_TARGETTYPE_*
        public bool isAvailable = true;
    }
}
