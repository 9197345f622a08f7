namespace Town.Server;

/// <summary>The keys that open rifts: bottles on a shelf, which fill up again after use.
/// Each new chapter map brings room for one more.</summary>
static class RiftKeyRequests
{
    [Request<ReqGetMapRiftKeyData>]
    static RespGetMapRiftKeyData Get(Account account)
    {
        Fill(account);
        return new() { data = [.. Rifts.Of(account).keys] };
    }

    /// <summary>Adds keys if a map has opened meanwhile.</summary>
    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What != Deeds.EnterMap) return;
        foreach (var bottle in Fill(account)) Tell(account, bottle);
    }

    /// <returns>The new keys.</returns>
    static List<RespCommon.RiftKeyInfo> Fill(Account account)
    {
        var keys = Rifts.Of(account).keys;
        int room = account.Tables.Sorted<TplChapter>().SelectMany(static chapter => chapter.mapIds)
            .Where(id => account.World.Maps.Find(id) is not null && PlayerMap.Of(account, id).Info.status != QMConfig.MAP_STATUS_LOCKED)
            .Select(id => account.Tables.Row<TplMap>(id)?.riftKeyNum ?? 0).DefaultIfEmpty().Max();
        List<RespCommon.RiftKeyInfo> added = [];
        while (keys.Count < room)
        {
            var bottle = new RespCommon.RiftKeyInfo { idx = keys.Count, tplId = Choose(account).id };
            keys.Add(bottle);
            added.Add(bottle);
        }
        return added;
    }

    /// <summary>Chooses the kind of which the shelf has the fewest. Kinds without a price can only be found elsewhere.</summary>
    static TplRiftKey Choose(Account account)
    {
        var shelf = Rifts.Of(account).keys;
        var keys = account.Tables.Sorted<TplRiftKey>().Where(static key => key.goodsId != "")
            .ToLookup(key => shelf.Count(bottle => bottle.tplId == key.id)).MinBy(static same => same.Key)!.ToArray();
        return keys[account.World.Dice().Next(keys.Length)];
    }

    static void Tell(Account account, RespCommon.RiftKeyInfo bottle) => account.Push(new RespUpdateMapRiftKeyData { data = bottle });

    static RespCommon.RiftKeyInfo Find(Account account, int keyIdx) =>
        Rifts.Of(account).keys.Find(one => one.idx == keyIdx) ?? throw new RefusedException(ErrorCodes.IMPOSSIBLE);

    static RespCommon.RiftKeyInfo FindReady(Account account, int keyIdx) =>
        Find(account, keyIdx) is var bottle && bottle.refreshTime <= account.Now
            ? bottle
            : throw new RefusedException(ErrorCodes.TOO_EARLY);

    /// <summary>Begins to fill a key (a bottle) again. Its kind is known at once, so that nobody sees one without a name.</summary>
    static void Refill(Account account, RespCommon.RiftKeyInfo bottle)
    {
        var next = Choose(account);
        bottle.tplId = next.id;
        bottle.refreshTime = account.Now + next.refreshTime;
        Tell(account, bottle);
    }

    [Request<ReqOpenMapRiftByKey>]
    static RespOpenMapRift Open(Account account, int keyIdx)
    {
        var bottle = FindReady(account, keyIdx);
        var price = account.Need<TplGoods>(account.Need<TplRiftKey>(bottle.tplId).goodsId);
        account.PayFinance(price.financeType, (int)price.financeNum, Causes.OpenRift);
        string mapId = Rifts.Open(account, bottle.tplId);
        Refill(account, bottle);
        return new() { mapId = mapId };
    }

    /// <summary>Opens a rift with a key from the bag, which only fits certain stations of a chain.</summary>
    [Request<ReqOpenMapRiftByItem>]
    static RespOpenMapRift OpenByItem(Account account, string itemId)
    {
        var rift = Rifts.Of(account).rift;
        if (account.Tables.Row<TplItem>(itemId) is not { logic: QMConfig.ITEM_LOGIC_RIFTKEY } item
                || !rift.specialMapList.Contains(rift.finishMapList.Length))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(itemId, 1, Causes.OpenRift);
        return new() { mapId = Rifts.Open(account, item.keyId) };
    }

    [Request<ReqResetMapRiftKey>]
    static void Empty(Account account, int keyIdx) => Refill(account, FindReady(account, keyIdx));

    [Request<ReqSpeedMapRiftKey>]
    static void Hurry(Account account, int keyIdx)
    {
        var bottle = Find(account, keyIdx);
        if (bottle.refreshTime <= account.Now) return; // full already: nobody pays
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY,
            RiftRules.HurryPrice(bottle.refreshTime - account.Now, account.Settings.RiftKeySpeedUpCost),
            Causes.SpeedRiftKey);
        bottle.refreshTime = account.Now;
        Tell(account, bottle);
    }
}
