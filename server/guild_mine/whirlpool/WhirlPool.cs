namespace Town.Server;

/// <summary>Whirlpools in the guild mine (baths without a plug):
/// items come back as others, eggs come up in the whirlpool of another map.</summary>
static class WhirlPool
{
    /// <summary>The eggs that are on their way, for each type of map.</summary>
    [Kept("Town.Server.Baths+Pipes")]
    sealed class Pipes
    {
        public List<WhirlPoolData> eggs = [];
    }

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What == Deeds.DreamEnd) account.Get<Pipes>().eggs.Clear();
    }

    [Request<ReqGetWhirlpoolData>]
    static RespWhirlPoolData All(Account account) => new() { list = [.. account.Get<Pipes>().eggs] };

    static (PlayerMap Map, TplMapBuildingParam Pool, TplWhirlPool Rules, WhirlPoolData? Eggs) Find(Account account,
        string mapId, string itemId)
    {
        var (map, _, row) = GuildMineThings.Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_WHIRLPOOL);
        var pool = account.Need<TplMapBuildingParam>(row.id);
        return (map, pool, account.Need<TplWhirlPool>(pool.whirlpoolId),
            account.Get<Pipes>().eggs.Find(eggs => eggs.mapType == TypeOf(account, mapId)));
    }

    static int TypeOf(Account account, string mapId) => account.Need<TplMap>(mapId).type;

    [Request<ReqUseWhirlpool>]
    internal static RespUseWhirlPoolData Throw(Account account, string mapId, string itemId, string costItemId)
    {
        var (_, pool, rules, eggs) = Find(account, mapId, itemId);
        if (rules.eggItemList.Contains(costItemId))
        {
            string[] before = eggs?.deviledEggList ?? [];
            if (before.Length >= rules.maxEggNum) throw new RefusedException(ErrorCodes.NO_MORE);
            account.Pay(costItemId, 1, Causes.Whirlpool, Bags.Dream);
            if (eggs is null) account.Get<Pipes>().eggs.Add(eggs = new() { mapType = TypeOf(account, mapId) });
            eggs.mapId = mapId;
            eggs.itemId = itemId;
            eggs.deviledEggList = [.. before, costItemId];
            eggs.eggTime = account.Now;
            return new() { changeItemId = "", deviledEggList = eggs.deviledEggList, eggTime = eggs.eggTime };
        }
        TplWhirlPoolLib[] things = [.. account.Tables.Sorted<TplWhirlPoolLib>().Where(thing => thing.libId == rules.libId)];
        if (!Array.Exists(things, thing => thing.itemId == costItemId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(costItemId, 1, Causes.Whirlpool, Bags.Dream);
        string back =
            Drops.One([.. things.Where(thing => thing.itemId != costItemId)], static thing => thing.weight, account.World.Dice())?.itemId
                ?? costItemId;
        account.Give(back, 1, Causes.Whirlpool, Bags.Dream);
        GuildMine.Stir(account, pool.addAwakeValue);
        return new() { changeItemId = back, changeItemNum = 1, deviledEggList = eggs?.deviledEggList ?? [], eggTime = eggs?.eggTime ?? 0 };
    }

    /// <summary>Gives what has hatched out of an egg on its way. Those that have just gone down here are still in the pipes.</summary>
    [Request<ReqGetWhirlpoolReward>]
    static RespGetCommonReward Fetch(Account account, string mapId, string itemId)
    {
        var (map, _, _, eggs) = Find(account, mapId, itemId);
        if (eggs is null) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (eggs.mapId == mapId && eggs.itemId == itemId && eggs.eggTime >= map.Info.lastEntry)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        string hatched = account.Need<TplItem>(eggs.deviledEggList[^1]).hatches ?? eggs.deviledEggList[^1];
        eggs.deviledEggList = eggs.deviledEggList[..^1];
        if (eggs.deviledEggList is []) account.Get<Pipes>().eggs.Remove(eggs);
        account.Give(hatched, 1, Causes.Whirlpool, Bags.Dream);
        GuildMine.Tell(account); // the pocket has got fuller
        return new() { rewards = new() { items = [new() { itemId = hatched, count = 1 }] } };
    }
}
