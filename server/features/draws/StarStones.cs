/*
 * Keeps the stones that a player has dropped into the well of each map, and gives a reward for
 * each. A stone goes through Put, which takes it from the player, SetExit, which ties it to an
 * exit, and Fetch, which pays it out there once. A record holds three arrays of equal length,
 * where one index is one stone: its id, its exit and its status, 0 for waiting and 1 for fetched.
 */
namespace Town.Server;

/// <summary>Star stones: players drop them into a well, and find a present where they come up.
/// The client chooses that exit among those that stand.</summary>
static class StarStones
{
    [Kept("Town.Server.DeepWell+Stones")]
    sealed class Stones
    {
        public List<StarStoneData> list = [];
    }

    [Request<ReqGetStarStoneData>]
    static RespStarStoneData Get(Account account) => new() { list = [.. account.Get<Stones>().list] };

    static StarStoneData Need(Account account, string mapId) =>
        account.Get<Stones>().list.Find(record => record.mapId == mapId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    [Request<ReqPutStarStoneToWell>]
    static RespPutStarStoneData Put(Account account, string mapId, string itemId, string starStoneId)
    {
        var (_, item, _) = PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_DEEPWELLENTRANCE);
        if (account.Tables.Row<TplMapBuildingParam>(item.resourceId)?.starStoneList.Contains(starStoneId) != true)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var list = account.Get<Stones>().list;
        if (list.Find(record => record.mapId == mapId) is not { } record)
            list.Add(record = new() { mapId = mapId, starstoneList = [], itemList = [], statusList = [] });
        var slots = record.starstoneList.Zip(record.itemList, record.statusList).ToList();
        if (StarStoneRules.IsFull(record.statusList)) throw new RefusedException(ErrorCodes.NO_MORE);
        // Fetched stones are cleared only when the room runs out, and the later ones then move to
        // lower indexes. This happens in a copy, so a payment that throws leaves the record's
        // arrays as they were.
        if (slots.Count >= StarStoneRules.ROOM) slots.RemoveAll(static slot => slot.Third != 0);
        account.Pay(starStoneId, 1, Causes.StarStone);
        slots.Add((starStoneId, "", 0));
        record.starstoneList = [.. slots.Select(static slot => slot.First)];
        record.itemList = [.. slots.Select(static slot => slot.Second)];
        record.statusList = [.. slots.Select(static slot => slot.Third)];
        return new() { data = record };
    }

    /// <summary>Several exits may ask for the same stone while a map loads: the first keeps it.</summary>
    [Request<ReqSetDeepWellExport>]
    static StarStoneData SetExit(Account account, string mapId, string itemId, int index)
    {
        PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_DEEPWELLEXPORT);
        var record = Need(account, mapId);
        if (index < 0 || index >= record.itemList.Length) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // The caller gets the record either way, so a late exit can see which one holds the stone.
        if (record.itemList[index] == "") record.itemList[index] = itemId;
        return record;
    }

    [Request<ReqGetStarStoneReward>]
    static RespStarStoneRewardData Fetch(Account account, string mapId, string itemId)
    {
        var record = Need(account, mapId);
        // With exits a, b, a and statuses 1, 0, 0, exit a gets slot 2, as its first stone is
        // already fetched. The default is -1, because 0 is a real slot.
        int slot = Enumerable.Range(0, record.itemList.Length)
            .FirstOrDefault(i => record.itemList[i] == itemId && record.statusList[i] == 0, -1);
        if (slot < 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Marked before the reward is given, so the same stone can't be fetched twice.
        record.statusList[slot] = 1;
        var rewards = account.Give(account.Need<TplRewardLib>(record.starstoneList[slot]), Causes.StarStone);
        account.ShowRewards(rewards); // at the exit the client only lets the stone fly away
        return new() { statusList = record.statusList, rewards = rewards };
    }
}
