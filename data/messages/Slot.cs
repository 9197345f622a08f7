namespace Town;

public class RespSlot : RespBase
{
    /// <summary>Slot money outgrows 32 bits, so this much of it counts as one big coin.</summary>
    public const int BIGMONEY_MULTIPLIER = 2000000000;

    [Pushed("slotMachineBaseDataUpdate")]
    public class Base
    {
        public int bigMoney, money, stamina, maxStamina, shields, stars, maxStars, spinMultiplier, unlocked;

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
        public int stars, stage, damage;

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

    [Answers("getSlotMachineTargetData")]
    [Pushed("slotMachineTargetUpdate")]
    public class Target
    {
        public int type;
        public string playerId = "", name = "", icon = "";
        public Building[] buildingData;
        public int stars, money;
        public int[] fields, selectedFields;
    }

    [Answers("spinSlotMachine", "spinSlotMachineStory")]
    public class SpinResult
    {
        public string[] results;
        public SpinReward[] rewards;
    }

    public class SpinReward
    {
        public string logic = "";
        public int amount;
    }

    [Answers("attackSlotMachineNPC", "attackSlotMachinePlayer")]
    public class AttackResult { public int blocked, amount; }

    [Answers("getSlotMachineLogData")]
    [Pushed("slotMachineLogUpdate")]
    public class Log
    {
        public int idx, time, type;
        public string playerId = "";
        public int param;
        public string name = "", icon = "";
    }

    [Answers("getSlotMachineRevengeData")]
    [Pushed("slotMachineRevengeDataAdd")]
    public class Revenge
    {
        public string playerId = "", name = "", icon = "";
        public int stars, type;
        public bool isAvailable = true;
    }
}
