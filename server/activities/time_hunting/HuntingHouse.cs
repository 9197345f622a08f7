/*
 * Runs hunts from cat flaps, one queue entry per flap. GoOut pays and starts an entry as HUNTING;
 * Finish rolls its rewards and makes it FINISHED, called by ComeHome when the time is up or by
 * CallBack when the player pays to hurry. Take hands out one reward slot at a time and sets the
 * status to 0 once nothing of worth is left, which frees the flap. Each change of an entry is
 * pushed through Tell, and areas must be opened with Unlock before a cat can go there.
 */
namespace Town.Server;

/// <summary>Timed hunts: a cat goes out through its flap, and what it brings back lies there until the player takes it.</summary>
public static class HuntingHouse
{
    [Kept("Town.Server.HuntingHouse+Hunt")]
    sealed class Hunt
    {
        /// <summary>The hunts by the id of the cat flap on the map.</summary>
        public Dictionary<string, RespCommon.HuntingQueueInfo> queues = [];
        /// <summary>
        /// Ids of the areas that the player has unlocked. Unlock refuses one that is already here,
        /// so nobody pays twice.
        /// </summary>
        public List<string> areas = [];
    }

    public static bool IsAreaOpen(Account account, string areaId) => account.Get<Hunt>().areas.Contains(areaId);

    [Request<ReqGetHuntingData>]
    static RespGetHuntingData GetAll(Account account) => new()
    {
        queueData = [.. account.Get<Hunt>().queues.Values],
        areaData = [.. account.Get<Hunt>().areas.Select(static area => new RespCommon.HuntingAreaInfo { areaId = area })]
    };

    [Request<ReqUnlockHuntingArea>]
    static void Unlock(Account account, string areaId)
    {
        var row = account.Need<TplHuntingArea>(areaId);
        if (IsAreaOpen(account, areaId)) throw new RefusedException(ErrorCodes.NO_MORE);
        // An unlockLevel below 1 marks an area that can't be unlocked by this request at any
        // level.
        if (row.unlockLevel < 1 || account.Record.level < row.unlockLevel) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.PayAll(row.unlockItemIds, row.unlockItemNums, Causes.UnlockHuntingArea);
        account.Get<Hunt>().areas.Add(areaId);
        account.Push(new RespUpdateHuntingArea { areaId = areaId });
    }

    [Request<ReqDispatchHuntingQueue>]
    static void GoOut(Account account, string itemId, string areaId, string specialItemId)
    {
        var home = PlayerMap.Home(account);
        PlayerMap.Building(account, home.Id, itemId, QMConfig.LOGIC_TYPE_HUNTINGHOUSE);
        var row = account.Need<TplHuntingArea>(areaId);
        var queues = account.Get<Hunt>().queues;
        // The special item is optional: an empty id skips both this check and the payment below.
        // Any other id must be listed in the area's row.
        if (!IsAreaOpen(account, areaId) || (specialItemId != "" && !row.specialItems.Contains(specialItemId)))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // A flap is free if it has no entry or one with status 0. Finished hunts block it too,
        // because the new entry below replaces the old one together with its rewards.
        if (queues.GetValueOrDefault(itemId) is { status: Hunts.HUNTING or Hunts.FINISHED })
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.PayFinance(QMConfig.PRICE_TYPE_MONEY, row.cost, Causes.Hunting);
        if (specialItemId != "") account.Pay(specialItemId, 1, Causes.Hunting);
        int end = account.Now + Hunts.Duration(row, account.TradeBuff("huntingTime", home.Id, areaId));
        Tell(account, queues[itemId] = new()
        {
            itemId = itemId, areaId = areaId, specialItemId = specialItemId, endTime = end, status = Hunts.HUNTING, rewards = []
        });
    }

    static void Tell(Account account, RespCommon.HuntingQueueInfo queue) => account.Push(new RespUpdateHuntingQueue { data = queue });

    [EverySecond]
    static void ComeHome(Account account)
    {
        // If the area's row can't be recalled any more, the hunt is dropped without rewards and
        // its flap becomes free. Entries with status 0 are passed over, so this is pushed once.
        // The loop changes fields of entries, not the dictionary itself, which must not gain
        // entries while it is being walked.
        foreach (var queue in account.Get<Hunt>().queues.Values)
            if (queue.status != 0 && account.Recall<TplHuntingArea>(queue.areaId) is null)
            {
                queue.status = 0;
                queue.rewards = [];
                Tell(account, queue);
            }
            else if (queue.status == Hunts.HUNTING && queue.endTime <= account.Now) Finish(account, queue);
    }

    static void Finish(Account account, RespCommon.HuntingQueueInfo queue)
    {
        var row = account.Need<TplHuntingArea>(queue.areaId);
        int trade = account.TradeBuff("huntingRatio", PlayerMap.Home(account).Id, queue.areaId);
        // Rolls each reward slot on its own and stores just the outcome, at the same index as in
        // rewardItemIds. Next(100) gives 0 to 99, so a chance of 30 hits on 0 to 29, and a chance
        // of 0 never hits. The trade buff is read now, at the end of the hunt, not when the cat
        // left.
        queue.rewards = [.. Enumerable.Range(0, row.rewardItemIds.Length)
            .Select(slot => Hunts.Chance(row, slot, trade, queue.specialItemId))
            .Select(chance => account.World.Dice().Next(100) < chance ? Hunts.HIT : Hunts.MISSED)];
        queue.status = Hunts.FINISHED;
        // A hunt cut short ends now: with an end of 1000 and a clock at 400 it becomes 400. One
        // noticed late, at 1003, keeps 1000.
        queue.endTime = Math.Min(queue.endTime, account.Now);
        Tell(account, queue);
    }

    /// <summary>
    /// Finds the flap's entry in the wanted state. A missing entry is refused just like one in
    /// another state; the error depends on the state that was asked for.
    /// </summary>
    static RespCommon.HuntingQueueInfo Need(Account account, string itemId, int status) =>
        account.Get<Hunt>().queues.GetValueOrDefault(itemId) is { } queue && queue.status == status
            ? queue
            : throw new RefusedException(status == Hunts.HUNTING ? ErrorCodes.TOO_LATE : ErrorCodes.NOT_THERE);

    [Request<ReqSpeedHuntingQueue>]
    static void CallBack(Account account, string itemId)
    {
        var queue = Need(account, itemId, Hunts.HUNTING);
        // The price follows from the seconds still to go, so it has to be worked out before Finish
        // shortens endTime.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY,
            Hunts.HurryPrice(queue.endTime - account.Now, account.Settings.HuntingSpeedCost), Causes.SpeedHuntingQueue);
        Finish(account, queue);
    }

    [Request<ReqGetHuntingQueueReward>]
    static RespGetCommonReward Take(Account account, string itemId, int index)
    {
        var queue = Need(account, itemId, Hunts.FINISHED);
        var row = account.Need<TplHuntingArea>(queue.areaId);
        // Hunts.Worth turns a slot's outcome into an item and a count. An empty item id means that
        // there is nothing to take here.
        if (index < 0 || index >= queue.rewards.Length
                || Hunts.Worth(row, index, queue.rewards[index]) is not ({ Length: > 0 } item, var count))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        queue.rewards[index] = Hunts.COLLECTED;
        // The slot is marked as collected first, so this check sees its new state. The entry stays
        // FINISHED while another slot is still worth something.
        if (!queue.rewards.Where((state, slot) => Hunts.Worth(row, slot, state).Count > 0).Any()) queue.status = 0;
        var rewards = account.Give([item], [count], [QMConfig.MAPITEM_TYPE_ITEM], Causes.Hunting);
        Tell(account, queue);
        return new() { rewards = rewards };
    }

    /// <summary>The fog has left the harbour, the cat's first place is open, and there is fish.</summary>
    [Prepared("gallery"), Prepared("cat")]
    static void WithCat(Account account)
    {
        account.GrowTo(14);
        account.Get<Hunt>().areas = ["1"];
        var town = PlayerMap.Home(account);
        town.LiftFog();
        foreach (string treat in (string[])["1202", "1205", "1405"]) account.Give(treat, 3);
        account.Give(QMConfig.ITEM_MONEY, 500);
        account.Give(QMConfig.ITEM_SUPERMONEY, 100);
    }
}
