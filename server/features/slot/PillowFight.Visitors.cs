namespace Town.Server;

// Neighbours drop in: a cushion over the wall, or a hand in the feathers. Whoever did it may expect an answer.
partial class PillowFight
{
    /// <summary>Seconds of play from one to the next, and of absence, of which the player hears of a few at most.</summary>
    const int BETWEEN_VISITS = 480, BETWEEN_NIGHTLY_VISITS = 7200, MOST_MISSED = 4;

    [EverySecond]
    static void Visit(Account account)
    {
        if (account.Get<Kept>().run == "" || account.Now < account.Get<Kept>().nextVisit || Find(account) is not { IsOver: false } fight) return;
        var own = fight.Own;
        int missed = account.Now - own.nextVisit, visits = Math.Min(MOST_MISSED, 1 + missed / BETWEEN_NIGHTLY_VISITS);
        if (fight.Purse.unlocked == 1)
            for (int i = visits - 1; i >= 0; i--) fight.LetIn(Townspeople.Of(account.World, account.World.Dice.Next(Townspeople.Count)), account.Now - i * BETWEEN_NIGHTLY_VISITS);
        own.nextVisit = account.Now + account.World.Dice.Next(BETWEEN_VISITS * 3 / 4, BETWEEN_VISITS * 5 / 4);
    }

    /// <summary>A blanket keeps the first one out. Where nothing stands and nothing lies about, nobody bothers.</summary>
    void LetIn(Account rival, int time)
    {
        var standing = Own.rooms.Where(static room => room.damage < room.stars).ToArray();
        int loot = (int)Math.Min(int.MaxValue, Purse.actualMoney * _row.stealLoseRatio / 100);
        bool isRaid = standing is [] || loot > 0 && _account.World.Dice.Next(2) == 0;
        if (isRaid && loot == 0) return;
        int note = isRaid ? loot : 0;
        if (isRaid) GiveFeathers(-loot);
        else if (Purse.shields > 0) (Purse.shields, note) = (Purse.shields - 1, 1);
        else
        {
            var hit = standing[_account.World.Dice.Next(standing.Length)];
            hit.damage++;
            _account.Push("slotMachineBuildingUpdate", new { data = hit });
            CountStars();
        }
        Note(new() { time = time, type = isRaid ? RAID : ATTACK, playerId = rival.Id, param = note, name = rival.Record.name, icon = FaceOf(rival) });
        TellPurse();
        Owe(rival);
        if (note != 1 || isRaid) Offer("visit");
    }

    void Note(RespSlot.Log entry)
    {
        entry.idx = Own.log.Count == 0 ? 1 : Own.log.Max(static one => one.idx) + 1;
        Own.log.Insert(0, entry);
        int most = _account.Tables.Setting("account.SlotMachineLogCount", 50);
        if (Own.log.Count > most) Own.log.RemoveRange(most, Own.log.Count - most);
        _account.Push("slotMachineLogUpdate", new { data = entry });
    }

    void Owe(Account rival)
    {
        if (Own.rivals.Exists(one => one.playerId == rival.Id && one.type == OWED)) return;
        var line = LineOf(rival, OWED);
        Own.rivals.Add(line);
        _account.Push("slotMachineRevengeDataAdd", new { data = line });
    }

    [Request("getSlotMachineLogData")]
    static object GetLog(Account account) => new { data = Find(account)?.Own.log ?? [] };
}
