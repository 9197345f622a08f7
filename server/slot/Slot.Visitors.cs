namespace Town.Server;

// Attacks of neighbours on the player's fort, which take money or damage a room. The player can pay them back.
partial class Slot
{
    /// <summary>The seconds between two visits while the player is online and while they are away, and the most after an absence.</summary>
    const int BETWEEN_VISITS = 480, BETWEEN_NIGHTLY_VISITS = 7200, MOST_MISSED = 4;

    [EverySecond]
    static void Visit(Account account)
    {
        if (account.Get<Kept>().run == "" || account.Now < account.Get<Kept>().nextVisit || Find(account) is not { IsOver: false } slot)
            return;
        var own = slot.Own;
        int missed = account.Now - own.nextVisit, visits = Math.Min(MOST_MISSED, 1 + missed / BETWEEN_NIGHTLY_VISITS);
        if (slot.Purse.unlocked == 1)
            for (int i = visits - 1; i >= 0; i--)
                slot.LetIn(Townspeople.Of(account.World, account.World.Dice().Next(Townspeople.Count)),
                    account.Now - i * BETWEEN_NIGHTLY_VISITS);
        own.nextVisit = account.Now + account.World.Dice().Next(BETWEEN_VISITS * 3 / 4, BETWEEN_VISITS * 5 / 4);
    }

    /// <summary>Lets a neighbour steal money or hit the fort. Nothing happens if there is nothing of either.</summary>
    void LetIn(Account rival, int time)
    {
        if (Standing is [] || (Loot > 0 && _account.World.Dice().Next(2) == 0)) Lose(rival, time);
        else Suffer(rival, time);
    }

    RespSlot.Building[] Standing => [.. Own.rooms.Where(static room => room.damage < room.stars)];

    /// <summary>How much money a visitor can steal.</summary>
    int Loot => (int)Math.Min(int.MaxValue, Purse.actualMoney * _row.stealLoseRatio / 100);

    void Lose(Account rival, int time)
    {
        int loot = Loot;
        if (loot == 0) return;
        GiveMoney(-loot);
        End(rival, time, RespSlot.Target.RAID, loot);
        Offer("visit");
    }

    /// <summary>Takes a hit on any room, unless there is a shield.</summary>
    void Suffer(Account rival, int time)
    {
        bool isBlocked = Purse.shields > 0;
        if (isBlocked) Purse.shields--;
        else if (Standing is { Length: > 0 } standing)
        {
            var hit = standing[_account.World.Dice().Next(standing.Length)];
            hit.damage++;
            _account.Push(hit);
            CountStars();
        }
        End(rival, time, RespSlot.Target.ATTACK, isBlocked ? 1 : 0);
        if (!isBlocked) Offer("visit");
    }

    void End(Account rival, int time, int way, int note)
    {
        Note(new() { time = time, type = way, playerId = rival.Id, param = note, name = rival.Record.name, icon = FaceOf(rival) });
        TellPurse();
        Owe(rival);
    }

    void Note(RespSlot.Log entry)
    {
        entry.idx = Own.log.Count == 0 ? 1 : Own.log.Max(static one => one.idx) + 1;
        Own.log.Insert(0, entry);
        int most = _account.Settings.SlotMachineLogCount;
        if (Own.log.Count > most) Own.log.RemoveRange(most, Own.log.Count - most);
        _account.Push(entry);
    }

    void Owe(Account rival)
    {
        if (Own.rivals.Exists(one => one.playerId == rival.Id && one.type == RespSlot.Revenge.OWED)) return;
        var line = LineOf(rival, RespSlot.Revenge.OWED);
        Own.rivals.Add(line);
        _account.Push(line);
    }

    [Request<ReqGetSlotMachineLogData>]
    static RespCommonGetData<RespSlot.Log> GetLog(Account account) => new() { data = [.. Find(account)?.Own.log ?? []] };
}
