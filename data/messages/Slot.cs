namespace Town;

public sealed record ReqGetSlotMachineData : Request<RespCommonUpdate<RespSlot.All>>;

public sealed record ReqGetSlotMachineLogData : Request<RespCommonGetData<RespSlot.Log>>;

public sealed record ReqGetSlotMachineTargetData : Request<RespCommonUpdate<RespSlot.Target>>;
public sealed record ReqAttackSlotMachinePlayer(string tplId) : Request<RespSlot.AttackResult>;
public sealed record ReqAttackSlotMachineNPC : Request<RespSlot.AttackResult>;
public sealed record ReqStealSlotMachinePlayerMoney(int fieldIndex) : Request<RespSlot.StealResult>;
/// <summary>Digs all holes of the guide at once.</summary>
public sealed record ReqStealSlotMachineNPC(int[] fieldIndexes) : Request<RespSlot.StealResult>;
public sealed record ReqGetSlotMachineRevengeData : Request<RespCommonGetData<RespSlot.Revenge>>;
/// <summary>Turns the cannon towards another player.</summary>
public sealed record ReqGetSlotMachineTargetById(string playerId) : Request;

public sealed record ReqUpgradeSlotMachineBuilding(string tplId) : Request;
public sealed record ReqRepairSlotMachineBuilding(string tplId) : Request;

public sealed record ReqSpinSlotMachine(int multiplier) : Request<RespCommonUpdate<RespSlot.SpinResult>>;
/// <summary>Spins with the result that the guide wants.</summary>
public sealed record ReqSpinSlotMachineStory(string logic, int multiplier) : Request<RespCommonUpdate<RespSlot.SpinResult>>;

/// <summary>Reports that the player comes. This server needn't know that, nor when they go.</summary>
public sealed record ReqSlotMachineEnter : Request;
public sealed record ReqSlotMachineExit : Request;

public class RespSlot : RespBase
{
    /// <summary>Slot money outgrows 32 bits, so this much of it counts as one big coin.</summary>
    public const int BIGMONEY_MULTIPLIER = 2000000000;

    /// <summary>What the player has in the event.</summary>
    public class All
    {
        public Base? baseData;
        public List<Building>? buildingData;
        public Task? taskData;
        public List<GiftBag>? giftBagData;
    }

    [Pushed("slotMachineBaseDataUpdate", InData = true)]
    public class Base
    {
        /// <summary>The highest number of <see cref="shields"/>.</summary>
        public const int MOST_SHIELDS = 3;

        /// <summary>See actualMoney.</summary>
        public int bigMoney, money;
        /// <summary>Turns that the player has.</summary>
        public int stamina;
        /// <summary>The most turns they have ever had.</summary>
        public int maxStamina;
        /// <summary>Attacks that will fail.</summary>
        public int shields;
        /// <summary>Of all buildings now.</summary>
        public int stars;
        /// <summary>The most stars there have ever been.</summary>
        public int maxStars;
        /// <summary>Turns taken at once.</summary>
        public int spinMultiplier;
        /// <summary>1: the machine is built.</summary>
        public int unlocked;

        public long actualMoney
        {
            get => (long)bigMoney * BIGMONEY_MULTIPLIER + money;
            set => (bigMoney, money) = ((int)(value / BIGMONEY_MULTIPLIER), (int)(value % BIGMONEY_MULTIPLIER));
        }
    }

    [Pushed("slotMachineBuildingUpdate", InData = true)]
    public class Building
    {
        public string owner = "", tplId = "";
        /// <summary>The stars of the current stage.</summary>
        public int stars;
        /// <summary>The stages done before.</summary>
        public int stage;
        /// <summary>The stars that attacks have broken.</summary>
        public int damage;

        [NonSerialized] public TplSlotMachineBuilding? _tpl;
    }

    [Pushed("slotMachineTaskUpdate", InData = true)]
    public class Task
    {
        public string taskId = "";
        public int current;
    }

    [Pushed("slotMachineGiftBagUpdate", InData = true)]
    public class GiftBag
    {
        public string tplId = "";
        public int expireTime;
    }

    /// <summary>The rival whom the player may attack or rob.</summary>
    public class Target
    {
        /// <summary>The values of <see cref="type"/>: what the player may do there. The log has the same.</summary>
        public const int ATTACK = QMConfig.SLOT_MAP_HAMMER, RAID = QMConfig.SLOT_MAP_THIEF;

        /// <summary>ATTACK or RAID.</summary>
        public int type;
        public string playerId = "", name = "", icon = "";
        public Building[] buildingData;
        public int stars;
        /// <summary>All that is hidden there.</summary>
        public int money;
        /// <summary>What lies in each hole, sorted as long as they are closed.</summary>
        public int[] fields;
        /// <summary>The holes that were opened.</summary>
        public int[] selectedFields;
    }

    [Pushed("slotMachineTargetUpdate")]
    public class TargetUpdate
    {
        /// <summary>Null: there is none any more.</summary>
        public Target? data;
        /// <summary>1: the rival was drawn by lot just now.</summary>
        public int updateData;
    }

    public class SpinResult
    {
        /// <summary>The three pictures, QMConfig.SLOT_SYMBOL_*.</summary>
        public string[] results;
        /// <summary>By the same words.</summary>
        public SpinReward[] rewards;
    }

    public class SpinReward
    {
        public string logic = "";
        public int amount;
    }

    public class AttackResult
    {
        /// <summary>1: there was a shield.</summary>
        public int blocked;
        /// <summary>The money won.</summary>
        public int amount;
    }

    public class StealResult
    {
        /// <summary>The money from all holes so far.</summary>
        public int amount;
        /// <summary>As in <see cref="Target"/>. The guide's holes are known.</summary>
        public int[]? fields;
    }

    /// <summary>Somebody has attacked or robbed the player.</summary>
    [Pushed("slotMachineLogUpdate", InData = true)]
    public class Log
    {
        public int idx, time;
        /// <summary>ATTACK or RAID, as in <see cref="Target"/>.</summary>
        public int type;
        public string playerId = "";
        /// <summary>The money taken; for an attack 0 if it hit.</summary>
        public int param;
        public string name = "", icon = "";
    }

    /// <summary>A rival from whom the player may choose.</summary>
    [Pushed("slotMachineRevengeDataAdd", InData = true)]
    public class Revenge
    {
        /// <summary>The values of <see cref="type"/>: the rival was drawn by lot, or has attacked the player before.</summary>
        public const int DRAWN = QMConfig.SLOT_TARGETTYPE_RANDOM, OWED = QMConfig.SLOT_TARGETTYPE_REVENGE;

        public string playerId = "", name = "", icon = "";
        public int stars;
        /// <summary>DRAWN or OWED.</summary>
        public int type;
        public bool isAvailable = true;
    }

    /// <summary>Nothing is owed to this rival any more.</summary>
    [Pushed("slotMachineRevengeDataDelete")]
    public class RevengeDeletion { public string playerId = ""; }

    /// <summary>Tasks that a spin has completed, rows of SlotMachineTaskTemplate.</summary>
    [Pushed("slotMachineTaskComplete")]
    public class TaskCompletion { public List<string> completedTasks; }

    /// <summary>What the player gets for stars.</summary>
    [Pushed("slotMachineStarReward")]
    public class StarReward : RespGetCommonReward
    {
        /// <summary>A row of SlotMachineStarRewardTemplate.</summary>
        public string tplId = "";
    }
}
