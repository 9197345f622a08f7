namespace Town.Server;

// Attacks on the forts of others: one shot with the cannon, or three holes dug in the garden for hidden money.
partial class Slot
{
    /// <summary>The percentage of shots that a shield stops.</summary>
    const int BLOCKED = 25;

    /// <summary>How much money (feathers) a share of the loot in a garden is worth.</summary>
    const int UNIT = 1000;

    static readonly int[] Hidden = [1, 2, 3, 0, 0, 0];

    /// <summary>A rival's fort, as far as players see it.</summary>
    [Kept("Town.Server.PillowFight+RivalFort")]
    sealed class RivalFort
    {
        public string run = "";
        public RespSlot.Building[] rooms = [];
    }

    int Digs => _account.Settings.SlotMachineStealCount;

    /// <summary>Leads the player to a rival who is drawn by lot.</summary>
    void Approach(int way, int stake)
    {
        Own.stake = stake;
        Account rival;
        do rival = Townspeople.Of(_account.World, _account.World.Dice().Next(Townspeople.Count));
        while (rival.Id == Own.target?.playerId);
        Aim(rival, way);
        string? last = Own.rivals.Find(static one => one.type == RespSlot.Revenge.DRAWN)?.playerId;
        Own.rivals.RemoveAll(static one => one.type == RespSlot.Revenge.DRAWN);
        Own.rivals.Insert(0, LineOf(rival, RespSlot.Revenge.DRAWN));
        _account.Push(new RespSlot.TargetUpdate { data = Own.target, updateData = 1 });
        // The client lists nobody twice. If the rival drawn last is also owed a visit, it gets that line only now.
        if (Own.rivals.Find(one => one.type == RespSlot.Revenge.OWED && one.playerId == last) is { } owed) _account.Push(owed);
    }

    void Aim(Account rival, int way)
    {
        Own.hidden = way == RespSlot.Target.RAID ? [.. Hidden.Select(share => share * UNIT)] : [];
        _account.World.Dice().Shuffle(Own.hidden);
        var rooms = FortOf(rival).rooms;
        Own.target = new()
        {
            type = way, playerId = rival.Id, name = rival.Record.name, icon = FaceOf(rival), stars = StarsOf(rooms),
            buildingData = [.. rooms.Select(static room => new RespSlot.Building
            {
                owner = room.owner, tplId = room.tplId, stage = room.stage, stars = room.stars, damage = room.damage
            })],
            money = Own.hidden.Sum(), fields = AsTold(Own.hidden, []), selectedFields = []
        };
    }

    /// <summary>What lies in the holes, as the client is told. The closed ones are sorted, so they don't give away what is where.</summary>
    static int[] AsTold(int[] hidden, int[] open)
    {
        var closed = new Queue<int>(hidden.Where((_, index) => !open.Contains(index)).OrderDescending());
        return [.. hidden.Select((cash, index) => open.Contains(index) ? cash : closed.Dequeue())];
    }

    static string FaceOf(Account rival) => rival.Record.icon.Split('|')[0];

    RespSlot.Revenge LineOf(Account rival, int type) => new()
    {
        playerId = rival.Id, name = rival.Record.name, icon = FaceOf(rival), stars = StarsOf(FortOf(rival).rooms), type = type,
        isAvailable = true
    };

    int StarsOf(IEnumerable<RespSlot.Building> rooms) => rooms.Sum(room => SlotFortRules.TotalStars(RowOf(room.tplId), room) - room.damage);

    /// <summary>Returns a rival's fort, which suits their level. A room is mended when nothing is left of it.</summary>
    RivalFort FortOf(Account rival)
    {
        var fort = rival.Get<RivalFort>();
        if (fort.run != Own.run)
        {
            var dice = new Random(rival.Record.level);
            int stage = rival.Record.level / 8;
            fort.run = Own.run;
            fort.rooms = [.. SlotFortRules.RoomsOf(_row)[..SlotFortRules.ORDINARY].Where(id => RowOf(id) is not null).Select(id =>
            {
                int own = Math.Min(stage, RowOf(id)!.starStages.Length - 1);
                return new RespSlot.Building
                {
                    owner = rival.Id, tplId = id, stage = own, stars = dice.Next(2, RowOf(id)!.starStages[own])
                };
            })];
        }
        foreach (var room in fort.rooms.Where(static room => room.damage >= room.stars)) room.damage = 0;
        return fort;
    }

    [Request<ReqGetSlotMachineTargetData>]
    static RespCommonUpdate<RespSlot.Target> GetTarget(Account account) => new() { data = Find(account)?.Own.target };

    [Request<ReqGetSlotMachineRevengeData>]
    static RespCommonGetData<RespSlot.Revenge> GetRivals(Account account)
    {
        var rivals = Need(account).Own.rivals;
        rivals.ForEach(static line => line.isAvailable = true); // saved towns may say otherwise
        return new() { data = [.. rivals] };
    }

    /// <summary>Turns the cannon towards somebody in the player's list of rivals.</summary>
    [Request<ReqGetSlotMachineTargetById>]
    static void Turn(Account account, string playerId)
    {
        var slot = Need(account);
        bool isKnown = slot.Own.rivals.Exists(rival => rival.playerId == playerId);
        if (slot.Own.target is not { type: RespSlot.Target.ATTACK } || !isKnown || account.World.Find(playerId) is not { } rival)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        slot.Aim(rival, RespSlot.Target.ATTACK);
        account.Push(new RespSlot.TargetUpdate { data = slot.Own.target, updateData = 0 });
    }

    [Request<ReqAttackSlotMachinePlayer>]
    static RespSlot.AttackResult Shoot(Account account, string tplId)
    {
        var slot = Need(account);
        var own = slot.Own;
        if (own.target is not { type: RespSlot.Target.ATTACK } target
                || Array.Find(target.buildingData, room => room.tplId == tplId) is null)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        var rival = account.World.Find(target.playerId)!;
        bool isBlocked = account.World.Dice().Next(100) < BLOCKED;
        if (!isBlocked && Array.Find(slot.FortOf(rival).rooms, room => room.tplId == tplId) is { } hit
                && hit.damage < hit.stars)
            hit.damage++;
        if (own.rivals.RemoveAll(one => one.playerId == rival.Id && one.type == RespSlot.Revenge.OWED) > 0)
            account.Push(new RespSlot.RevengeDeletion { playerId = rival.Id });
        return slot.PayShot(isBlocked);
    }

    /// <summary>Pays for a shot, and ends the visit. The client isn't told that it is over: the player is still looking.</summary>
    RespSlot.AttackResult PayShot(bool isBlocked)
    {
        int amount = Own.stake * (isBlocked ? _row.attackFailMoneyNum : _row.attackSuccessMoneyNum).FirstOrDefault();
        Own.target = null;
        Own.lesson = "";
        GiveMoney(amount);
        TellPurse();
        return new() { blocked = isBlocked ? 1 : 0, amount = amount };
    }

    /// <summary>Opens a hole. The client is told what was in it, and after the last one also what is in the others.</summary>
    [Request<ReqStealSlotMachinePlayerMoney>]
    static RespSlot.StealResult Dig(Account account, int fieldIndex)
    {
        var slot = Need(account);
        int[] hidden = slot.Own.hidden;
        if (slot.Own.target is not { type: RespSlot.Target.RAID } target || fieldIndex < 0 || fieldIndex >= hidden.Length)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (target.selectedFields.Contains(fieldIndex)) throw new RefusedException(ErrorCodes.NO_MORE);
        target.selectedFields = [.. target.selectedFields, fieldIndex];
        int found = target.selectedFields.Sum(index => hidden[index]);
        if (target.selectedFields.Length >= slot.Digs) return new() { amount = slot.PayHaul(found), fields = hidden };
        target.fields = AsTold(hidden, target.selectedFields);
        return new() { amount = found * slot.Own.stake, fields = target.fields };
    }

    int PayHaul(int found)
    {
        int amount = found * Own.stake;
        Own.target = null;
        Own.lesson = "";
        GiveMoney(amount);
        TellPurse();
        return amount;
    }

    // ---- the guide practises on a fort that nobody lives in

    [Request<ReqAttackSlotMachineNPC>]
    static RespSlot.AttackResult Practise(Account account) => Lesson(account, QMConfig.SLOT_SYMBOL_HAMMER).PayShot(isBlocked: false);

    [Request<ReqStealSlotMachineNPC>]
    static RespSlot.StealResult PractiseDigging(Account account, int[] fieldIndexes)
    {
        var slot = Lesson(account, QMConfig.SLOT_SYMBOL_THIEF);
        int[] fields = account.Settings.SlotMachineNPCFields;
        if (fieldIndexes.Length != SlotFortRules.PRACTICE_DIGS || fieldIndexes.Distinct().Count() != SlotFortRules.PRACTICE_DIGS
                || Array.Exists(fieldIndexes, index => index < 0 || index >= fields.Length))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        return new() { amount = slot.PayHaul(fieldIndexes.Sum(index => fields[index])) };
    }

    static Slot Lesson(Account account, string logic) =>
        Need(account) is var slot && slot.Own.lesson == logic ? slot : throw new RefusedException(ErrorCodes.NOT_THERE);
}
