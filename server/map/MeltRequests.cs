/*
 * Runs the melting pots of a player. Melt pays one item and adds its points to the pot's queue;
 * Fill turns a full queue into a batch in one of three places, each held as an end time, where 0
 * means free. Finish looks for batches that are done every second, and Hurry ends one at once for
 * a price; both leave the rest to Deliver, which frees the places, gives the items and calls Fill
 * again for a queue that had to wait.
 */
namespace Town.Server;

/// <summary>Pots that turn leftovers into something: points fill a queue, a full one takes its time.</summary>
static class MeltRequests
{
    sealed class Pots
    {
        /// <summary>
        /// The key is the map's id and the item's, joined by an underscore. Find adds a pot when it
        /// is first used.
        /// </summary>
        public Dictionary<string, RespCommon.MeltItemData> pots = [];
    }

    /// <summary>All pots of a map.</summary>
    public static RespCommon.MeltItemData[] Of(Account account, string mapId) => [.. account.Get<Pots>().pots.Values.Where(pot => pot.mapId == mapId)];

    static (RespCommon.MeltItemData Pot, TplMapBuilding Row) Find(Account account, string mapId, string itemId)
    {
        var item = PlayerMap.Of(account, mapId).Get(itemId);
        if (account.Tables.Row<TplMapBuilding>(item.resourceId) is not { logic: QMConfig.LOGIC_TYPE_MELT } row || item.status != 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        var pots = account.Get<Pots>().pots;
        if (!pots.TryGetValue($"{mapId}_{itemId}", out var pot)) pots[$"{mapId}_{itemId}"] = pot = new() { mapId = mapId, itemId = itemId };
        return (pot, row);
    }

    [Request("meltItem")]
    static RespMeltItem Melt(Account account, string mapId, string itemId, string ingredientsId)
    {
        var (pot, row) = Find(account, mapId, itemId);
        // A queue that is full already takes nothing more until a place is free, and this is
        // checked before the item is paid.
        if (account.Tables.Row<TplItem>(ingredientsId)?.GetParam("energyValue").ToInt() is not (> 0 and var points) || pot.currQueuePoint >= row.meltPoint) throw new RefusedException(ErrorCodes.NOT_THERE);
        account.Pay(ingredientsId, 1, "Melt");
        pot.currQueuePoint += points;
        Fill(account, pot, row);
        return new() { data = pot };
    }

    /// <summary>A full queue begins as soon as there is a place for it.</summary>
    static void Fill(Account account, RespCommon.MeltItemData pot, TplMapBuilding row)
    {
        if (pot.currQueuePoint < row.meltPoint) return;
        // Batches run one after another: with a cooldown of 600 at time 1000, the first ends at
        // 1600 and the next at 2200. Free places are 0 and don't count.
        int end = Math.Max(account.Now, Math.Max(pot.endTime1, Math.Max(pot.endTime2, pot.endTime3))) + row.meltCooldown;
        if (pot.endTime1 == 0) pot.endTime1 = end;
        else if (pot.endTime2 == 0) pot.endTime2 = end;
        else if (pot.endTime3 == 0) pot.endTime3 = end;
        else return;
        // What is left over stays in the queue: 120 points with a meltPoint of 100 leave 20.
        pot.currQueuePoint -= row.meltPoint;
    }

    [Request("speedMelt")]
    static RespMeltItem Hurry(Account account, string mapId, string itemId, int index)
    {
        var (pot, row) = Find(account, mapId, itemId);
        int end = index switch { 1 => pot.endTime1, 2 => pot.endTime2, 3 => pot.endTime3, _ => 0 };
        if (end <= account.Now) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Each minute begun costs one: 60 seconds cost 1, 61 cost 2.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, (end - account.Now + 59) / 60, "SpeedMelt");
        if (index == 1) pot.endTime1 = account.Now;
        else if (index == 2) pot.endTime2 = account.Now;
        else pot.endTime3 = account.Now;
        Deliver(account, pot, row);
        return new() { data = pot };
    }

    [EverySecond]
    static void Finish(Account account)
    {
        foreach (var pot in account.Get<Pots>().pots.Values.ToArray())
            if (PlayerMap.Of(account, pot.mapId).Find(pot.itemId) is { } item && account.Tables.Row<TplMapBuilding>(item.resourceId) is { } row && Deliver(account, pot, row))
                account.Push("meltUpdate", new { data = pot });
    }

    /// <summary>What is done goes straight into the bag.</summary>
    static bool Deliver(Account account, RespCommon.MeltItemData pot, TplMapBuilding row)
    {
        bool IsDone(int end) => end != 0 && end <= account.Now;
        // Counted before the places are cleared, as a cleared one no longer counts as done.
        int done = new[] { pot.endTime1, pot.endTime2, pot.endTime3 }.Count(IsDone);
        if (done == 0) return false;
        if (IsDone(pot.endTime1)) pot.endTime1 = 0;
        if (IsDone(pot.endTime2)) pot.endTime2 = 0;
        if (IsDone(pot.endTime3)) pot.endTime3 = 0;
        account.Give(row.composeItemIds[0], done * row.composeItemNums.FirstOrDefault(1), "Melt");
        // Only now is a place free for a queue that had to wait.
        Fill(account, pot, row);
        return true;
    }
}
