namespace Town.Server;

/// <summary>Melting pots, which make something new out of leftover items.
/// Each of their three moulds has to cool down once it is full.</summary>
static class MeltRequests
{
    [Kept("Town.Server.MeltRequests+Pots")]
    sealed class Pots
    {
        public Dictionary<string, RespCommon.MeltItemData> pots = [];
    }

    /// <summary>All pots of a map.</summary>
    public static RespCommon.MeltItemData[] Of(Account account, string mapId) =>
        [.. account.Get<Pots>().pots.Values.Where(pot => pot.mapId == mapId)];

    static (RespCommon.MeltItemData Pot, TplMapBuilding Row) Find(Account account, string mapId, string itemId)
    {
        var (_, _, row) = PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_MELT);
        var pots = account.Get<Pots>().pots;
        var pot = pots.GetOrAdd(ObjectKey.Of(mapId, itemId), _ => new() { mapId = mapId, itemId = itemId, currQueue = 1 });
        return (pot, row);
    }

    [Request<ReqMeltItem>]
    static RespMeltItem Melt(Account account, string mapId, string itemId, string ingredientsId)
    {
        var (pot, row) = Find(account, mapId, itemId);
        if (!row.meltFrom.Contains(ingredientsId)
                || account.Tables.Row<TplItem>(ingredientsId)?.energyValue is not (> 0 and var points))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        ref int end = ref EndOf(pot, pot.currQueue);
        if (end > account.Now) throw new RefusedException(ErrorCodes.NO_MORE);
        account.Pay(ingredientsId, 1, Causes.Melt);
        pot.currQueuePoint += points;
        var reply = new RespMeltItem { data = pot };
        if (pot.currQueuePoint < row.meltPoint) return reply;

        end = account.Now + row.meltCooldown;
        pot.currQueuePoint -= row.meltPoint; // what runs over goes into the next mould
        pot.currQueue = Enumerable.Range(1, RespCommon.MeltItemData.MOULDS).MinBy(slot => Math.Max(EndOf(pot, slot), account.Now));
        reply.rewards = Make(account, row.composeItemIds[0], row.composeItemNums.FirstOrDefault(1));
        return reply;
    }

    /// <summary>Gives the product. A box opens by itself: then what was in it is returned.</summary>
    static RespCommon.RewardsInfo? Make(Account account, string product, int count)
    {
        if (account.Tables.Row<TplItem>(product) is not { autoUse: 1, logic: QMConfig.ITEM_LOGIC_OPENBOX } box)
        {
            account.Give(product, count, Causes.Melt);
            return null;
        }
        return Drops.AsRewards(Enumerable.Range(0, count).SelectMany(_ => account.Drop(box.dropListId, Causes.Melt)).ToArray());
    }

    /// <summary>Cools a mould at once, for gems, for gold or for something out of the bag.</summary>
    [Request<ReqSpeedMelt>]
    static RespMeltItem Hurry(Account account, string mapId, string itemId, int index)
    {
        var (pot, row) = Find(account, mapId, itemId);
        if (index is < 1 or > RespCommon.MeltItemData.MOULDS || row.HurryItems < 1)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (EndOf(pot, index) <= account.Now) return new() { data = pot }; // it has cooled already: nobody pays
        var (finance, item) = Melting.PaidWith(account.Tables.Row<TplMapBuildingParam>(row.id), account.Settings);
        if (finance != "") account.PayFinance(finance, row.HurryItems, Causes.SpeedMelt);
        else account.Pay(item, row.HurryItems, Causes.SpeedMelt);
        Cool(account, pot, index);
        return new() { data = pot };
    }

    [Favour(QMConfig.AD_LOGIC_MELT)]
    static void Cool(Account account, Watched watched)
    {
        var (pot, _) = Find(account, watched.MapId, watched.ItemId);
        if (watched.Index is < 1 or > RespCommon.MeltItemData.MOULDS) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (EndOf(pot, watched.Index) <= account.Now) return;
        Cool(account, pot, watched.Index);
        account.Push(pot);
    }

    /// <summary>Cools a mould. It is the next to be filled, unless another one is being filled now.</summary>
    static void Cool(Account account, RespCommon.MeltItemData pot, int slot)
    {
        EndOf(pot, slot) = account.Now;
        if (EndOf(pot, pot.currQueue) > account.Now) pot.currQueue = slot;
    }

    static ref int EndOf(RespCommon.MeltItemData pot, int slot)
    {
        if (slot == 1) return ref pot.endTime1;
        if (slot == 2) return ref pot.endTime2;
        return ref pot.endTime3;
    }
}
