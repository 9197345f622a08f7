/*
 * Builds and mends the rooms of the player's fort. Raise and Mend both fetch the room through
 * Room, which refuses locked ones, then let Pay take the money and only then change the room, so a
 * refusal costs nothing. TellRoom ends both: it recounts the stars, which may score points and
 * open chests.
 */
namespace Town.Server;

// The player's own fort: money from the slot machine builds its rooms, whose stars open chests.
partial class Slot
{
    [Request<ReqUpgradeSlotMachineBuilding>]
    static void Raise(Account account, string tplId)
    {
        var slot = Need(account);
        var (room, row) = slot.Room(tplId);
        if (room.damage > 0) throw new RefusedException(ErrorCodes.NO_MORE);
        // The special building is exempt, so it can gain stars beyond its last stage.
        if (tplId != slot._row.specialBuildingId && room.stars >= row.starStages[room.stage])
            throw new RefusedException(ErrorCodes.NO_MORE);
        slot.Pay(row, room, isRepair: false);
        room.stars++;
        bool isStageDone = room.stars >= row.starStages[room.stage];
        // With starStages [3, 4] the third star leads to stage 1 with 0 stars. The fourth star
        // there leaves stage 1 with 4 stars, which marks the room as full.
        if (isStageDone && room.stage < row.starStages.Length - 1)
        {
            room.stage++;
            room.stars = 0;
        }
        slot.TellRoom(room);
        if (isStageDone) slot.Offer("room");
    }

    [Request<ReqRepairSlotMachineBuilding>]
    static void Mend(Account account, string tplId)
    {
        var slot = Need(account);
        var (room, row) = slot.Room(tplId);
        if (room.damage < 1) throw new RefusedException(ErrorCodes.NO_MORE);
        slot.Pay(row, room, isRepair: true);
        room.damage = tplId == slot._row.specialBuildingId ? 0 : room.damage - 1;
        slot.TellRoom(room);
    }

    /// <summary>Returns a room of the player's fort. Refuses one that can't be built or mended yet.</summary>
    (RespSlot.Building Room, TplSlotMachineBuilding Row) Room(string tplId)
    {
        if (Array.Find(Own.rooms, room => room.tplId == tplId) is not { } room || RowOf(tplId) is not { } row)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        int finished = SlotFortRules.CountFinished(Own.rooms, RowOf);
        bool isShut = tplId == _row.specialBuildingId
            ? finished < SlotFortRules.ORDINARY
            : SlotFortRules.IsLocked(room.stage, finished, SlotFortRules.StageOf(Own.rooms, _row.specialBuildingId));
        return isShut ? throw new RefusedException(ErrorCodes.TOO_EARLY) : (room, row);
    }

    void Pay(TplSlotMachineBuilding row, RespSlot.Building room, bool isRepair)
    {
        // The check must come before GiveMoney, which stops at zero and would let a room go for
        // less than its price.
        int price = SlotFortRules.Price(_row, row, room, isRepair);
        if (Purse.actualMoney < price) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        GiveMoney(-price);
    }

    void TellRoom(RespSlot.Building room)
    {
        _account.Push(room);
        CountStars();
        TellPurse();
    }

    /// <summary>Counts the stars of the fort. For chests and rankings the highest number ever reached counts.</summary>
    void CountStars()
    {
        Purse.stars = StarsOf(Own.rooms);
        if (Purse.stars <= Purse.maxStars) return;
        // Only the gain over the old record scores: after 7, a fall to 5 and a return to 7 bring
        // nothing, and 8 brings one point.
        _account.AddScore(_run.scheduleId, Purse.stars - Purse.maxStars);
        Purse.maxStars = Purse.stars;
        // Add comes last, so a chest is noted only when its stars are reached, and given once.
        foreach (var chest in _account.Tables.Sorted<TplSlotMachineStarReward>())
            if (chest.libId == _row.starRewardLibId && chest.stars <= Purse.maxStars && Own.chests.Add(chest.id))
                _account.Push(new RespSlot.StarReward { tplId = chest.id, rewards = _account.Give(chest, Causes.SlotMachine) });
    }
}
