namespace Town.Server;

/// <summary>The slot machine of one player, an event called the pillow fight: spins bring money (feathers) for the rooms of a fort,
/// and attacks on other forts. Each event starts from nothing.</summary>
sealed partial class Slot
{
    /// <summary>How much stamina for spins (tea) there is at the beginning, and for an order in town.</summary>
    const int FIRST_STAMINA = 30, STAMINA_FOR_ORDER = 5;

    [Kept("Town.Server.PillowFight+Kept")]
    sealed class Kept
    {
        /// <summary>The event that all this belongs to.</summary>
        public string run = "";
        public RespSlot.Base purse = new();
        public RespSlot.Building[] rooms = [];
        public RespSlot.Task task = new();
        public List<RespSlot.GiftBag> bags = [];
        public List<string> sold = [];
        public List<RespSlot.Log> log = [];
        public List<RespSlot.Revenge> rivals = [];

        /// <summary>Chests that the fort's stars have opened.</summary>
        public HashSet<string> chests = [];

        /// <summary>The fort that the player is visiting, and how much stamina the spin cost that led there.</summary>
        public RespSlot.Target? target;
        public int stake = 1;

        /// <summary>What lies in the holes of its garden. The client doesn't know.</summary>
        public int[] hidden = [];

        /// <summary>What the guide's current spin leads to, and how often each kind was played.</summary>
        public string lesson = "";
        public Dictionary<string, int> lessons = [];

        /// <summary>When the next neighbour comes by.</summary>
        public int nextVisit;
    }

    readonly Account _account;
    readonly RespCommon.OperationScheduleData _run;
    readonly TplSlotMachine _row;

    Slot(Account account, RespCommon.OperationScheduleData run, TplSlotMachine row) => (_account, _run, _row) = (account, run, row);

    Kept Own => _account.Get<Kept>();

    RespSlot.Base Purse => Own.purse;

    bool IsOver => _run.status != ActivityState.RUNNING;

    /// <summary>Returns the player's slot machine, or null while there is no event. One that is only announced doesn't count.
    /// The first call begins it.</summary>
    static Slot? Find(Account account)
    {
        var run = ScheduleRequests.Running(account).FirstOrDefault(run => run.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_SLOT
            && run.status != ActivityState.PENDING && run.actTpl.minLevel <= account.Record.level);
        if (run is null || account.Tables.Row<TplSlotMachine>(run.actTpl!.configId) is not { } row) return null;
        var slot = new Slot(account, run, row);
        if (slot.Own.run != run.scheduleId) slot.Begin();
        return slot;
    }

    /// <summary>Returns a slot machine that the player can use. Refuses if there is none.</summary>
    static Slot Need(Account account) =>
        Find(account) is { IsOver: false, Purse.unlocked: 1 } slot ? slot : throw new RefusedException(ErrorCodes.NOT_THERE);

    void Begin()
    {
        var own = Own;
        own.run = _run.scheduleId;
        own.purse = new() { stamina = FIRST_STAMINA, maxStamina = FIRST_STAMINA, spinMultiplier = 1 };
        own.task = new() { taskId = _row.initTaskId };
        own.target = null;
        own.stake = 1;
        own.lesson = "";
        own.rooms = [.. SlotFortRules.RoomsOf(_row).Select(id => new RespSlot.Building { owner = _account.Id, tplId = id })];
        own.bags = [];
        own.sold = [];
        own.log = [];
        own.rivals = [];
        own.chests = [];
        own.lessons = [];
        own.nextVisit = _account.Now + BETWEEN_VISITS;
        CheckMachine();
    }

    /// <summary>Checks whether the slot machine is built. Before that the player can't take part.</summary>
    void CheckMachine() => Purse.unlocked = PlayerMap.HasBuilt(_account, QMConfig.LOGIC_TYPE_SLOT_MACHINE) ? 1 : 0;

    void TellPurse() => _account.Push(Purse);

    void GiveMoney(long count) => Purse.actualMoney = Math.Max(0, Purse.actualMoney + count);

    void GiveStamina(int count)
    {
        Purse.stamina += count;
        Purse.maxStamina = Math.Max(Purse.maxStamina, Purse.stamina);
    }

    TplSlotMachineBuilding? RowOf(string room) => _account.Tables.Row<TplSlotMachineBuilding>(room);

    [Request<ReqGetSlotMachineData>]
    static RespCommonUpdate<RespSlot.All> GetAll(Account account)
    {
        if (Find(account) is not { } slot) return new();
        slot.CheckMachine();
        var own = slot.Own;
        return new()
        {
            data = new()
            {
                baseData = own.purse, buildingData = [.. own.rooms], taskData = own.task,
                giftBagData = own.bags.FindAll(bag => bag.expireTime > account.Now)
            }
        };
    }

    /// <summary>Does nothing: neighbours come by whether the player is looking or not.</summary>
    [Request<ReqSlotMachineEnter>, Request<ReqSlotMachineExit>]
    static void Pass(Account account) { }

    /// <summary>Takes money or stamina (feathers or tea) that were won elsewhere.</summary>
    /// <returns>False while nobody plays: then they wait in the bag.</returns>
    public static bool Receive(Account account, string kind, int count)
    {
        if (Find(account) is not { IsOver: false } slot) return false;
        if (kind == QMConfig.ITEM_LOGIC_SLOTMACHINE_MONEY) slot.GiveMoney(count);
        else slot.GiveStamina(count);
        slot.TellPurse();
        return true;
    }

    /// <summary>Gives stamina for orders, and notices when the slot machine is built.</summary>
    [Hears]
    static void Count(Account account, Deed deed)
    {
        bool isMachine = deed.What == Deeds.BuildingFinish
            && account.Tables.Row<TplMapBuilding>(deed.Id)?.logic == QMConfig.LOGIC_TYPE_SLOT_MACHINE;
        if ((!isMachine && deed.What is not (Deeds.SubmitOrderBoard or Deeds.SubmitOrderShip))
                || Find(account) is not { IsOver: false } slot)
            return;
        if (isMachine) slot.CheckMachine();
        else if (slot.Purse.unlocked == 1) slot.GiveStamina(STAMINA_FOR_ORDER * deed.Count);
        else return;
        slot.TellPurse();
    }
}
