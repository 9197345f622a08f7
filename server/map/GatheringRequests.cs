/*
 * Lets players wear down resources, open chests and boxes, throw bombs, land airships and hurry
 * regrowth. Mine and Bomb both end in Clear, which takes cost off a resource and, once nothing is
 * left, hands out its yield and decides whether it grows again or is replaced. Clear fills a list
 * of drops that Reply later sums up for the client, so Reply must come last. An item's leftCost,
 * leftCount and cdTime hold the state between requests: the cost still to pay, the rounds
 * remaining and the time when it is back.
 */
namespace Town.Server;

/// <summary>Clearing, opening and blasting what stands on a map, and what comes out of it.</summary>
static class GatheringRequests
{
    /// <summary>
    /// Pays for as much of a resource as the client asks, which may be a part of it, and then
    /// clears that much. The amount is checked against the stored leftCost first.
    /// </summary>
    [Request<ReqMine>]
    static RespCommonItemDrop Mine(Account account, string mapId, string itemId, int cost, string[] interactiveTargetIdList,
        ReqCommon.UnlockItemData[] findItemData, string fogData = "")
    {
        var map = PlayerMap.Open(account, mapId);
        var item = map.Get(itemId);
        var row = account.Tables.Row<TplMapResource>(item.resourceId);
        // Zero would be a free hit, and a negative cost would make leftCost grow in Clear.
        if (cost <= 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // More than what is left is refused rather than cut down, so that Clear ends at exactly 0.
        if (row is null || item.resourceType != QMConfig.MAPITEM_TYPE_RESOURCE || cost > item.leftCost)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        // A cdTime still ahead means that the resource is growing back.
        if (item.cdTime > account.Now) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // Pays first: if this throws, nothing has been cleared or given.
        Pay(account, mapId, row, cost);
        List<RespCommon.DropInfo> drops = [];
        bool isGone = Clear(account, map, item, row, cost, drops);
        map.Opened(account, fogData, interactiveTargetIdList, findItemData);
        return Reply(account, drops, [(itemId, isGone)], Blessings.GiveMore(account, mapId, drops));
    }

    /// <summary>
    /// Charges by the row's cost type. Items are charged at the full amount, while money and
    /// stamina go through PriceOf, where tools and buffs may lower the price. The resource itself
    /// loses the full cost in either case.
    /// </summary>
    static void Pay(Account account, string mapId, TplMapResource row, int cost)
    {
        if (row.costType == QMConfig.MAPITEM_TYPE_ITEM) account.Pay(row.costId, cost);
        else if (row.costType == QMConfig.MAPITEM_TYPE_FINANCE) account.PayFinance(row.costId, PriceOf(account, mapId, row, cost));
        else account.Pay(QMConfig.ITEM_STAMINA, PriceOf(account, mapId, row, cost));
    }

    /// <summary>What the player really pays for some of a thing's cost: tools, blessings and buffs help.</summary>
    static int PriceOf(Account account, string mapId, TplMapResource row, int cost) =>
        row is { costType: QMConfig.MAPITEM_TYPE_FINANCE, costId: QMConfig.PRICE_TYPE_SPIRITUAL } ? Buffs.Pay(cost,
            GuildMine.CostFactor(account, row))
        : row.costType == 0 ? BuffRequests.StaminaFor(account, mapId, cost)
        : cost;

    /// <summary>Takes some of the cost off a resource. When nothing is left it gives what it has, and goes,
    /// turns into something else or begins to grow again.</summary>
    /// <returns>Whether nothing is left.</returns>
    static bool Clear(Account account, PlayerMap map, RespCommon.MapItemInfo item, TplMapResource row, int cost,
        List<RespCommon.DropInfo> drops)
    {
        // Relies on the caller for a cost between 1 and leftCost: Mine refuses others, Bomb clamps
        // them. With 5 left and a cost of 3, 2 remain and the method returns false without any
        // yield.
        item.leftCost -= cost;
        if (item.leftCost > 0)
        {
            map.Change(item);
            return false;
        }
        account.Figures.hunting++;
        // The three output arrays are read side by side, so they need the same length. The upper
        // bound of Next is exclusive, hence the + 1: a range from 2 to 4 can give 2, 3 or 4.
        for (int i = 0; i < row.endOutputIds.Length; i++)
            Give(row.endOutputIds[i], account.World.Dice().Next(row.endOutputMin[i], row.endOutputMax[i] + 1));
        // As much experience as it cost.
        Give(QMConfig.ITEM_EXP, row.costType == QMConfig.MAPITEM_TYPE_FINANCE ? row.cost / GuildMineRules.HUSH_AS_PEP : row.cost);

        // A leftCount of 0 means that no round has been counted yet. With a totalCount of 3, the
        // first clearing stores 2, the second stores 1, and the third finds times = 1 and replaces
        // the thing.
        int times = item.leftCount == 0 ? row.totalCount : item.leftCount;
        if (row.cdTime > 0 && times > 1)
        {
            item.leftCount = times - 1;
            item.leftCost = row.cost;
            // The cost is full again already, but Mine and Bomb leave the resource alone until
            // this time has come.
            item.cdTime = account.Now + row.cdTime;
            map.Change(item);
        }
        else map.Replace(item, row);
        // Uses row, which was read before the replacement, so the deed names the kind that was
        // cleared.
        account.Did(Deeds.Mine, map.Id, row.id);
        account.Did(Deeds.MineById, map.Id, item.itemId);
        return true;

        // Adds to the list for the reply and to the player's belongings together, so that both
        // agree. Draws of 0 leave no entry.
        void Give(string itemId, int count)
        {
            if (count == 0) return;
            drops.Add(new() { itemId = itemId, count = count });
            account.Give(itemId, count, Causes.Mine, account.BagOn(map.Id));
        }
    }

    [Request<ReqReceiveChest>]
    static RespCommonItemDrop OpenChest(Account account, string mapId, string itemId, string costItemId = "")
    {
        var map = PlayerMap.Open(account, mapId);
        var item = map.Get(itemId);
        if (item.resourceType != QMConfig.MAPITEM_TYPE_CHEST || account.Tables.Row<TplMapChest>(item.resourceId) is not { } row)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (item.activeTime > account.Now) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var param = account.Tables.Row<TplMapChestParam>(row.id);
        // A key is asked for only if the chest has a parameter row that names one. The client must
        // then name exactly that item.
        if (param?.itemIdCost is { Length: > 0 } key && costItemId != key) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        // Whatever item the client names is paid, even for a chest that asks for no key. On guild
        // mine maps it also goes into the draw below.
        if (costItemId != "") account.Pay(costItemId, 1, Causes.ReceiveChest, account.BagOn(mapId));
        var drops = GuildMine.IsGuildMineMap(account, mapId)
            ? GuildMineChests.Open(account, row, param, costItemId)
            : account.Drop(row.dropListId, Causes.ReceiveChest);
        // Counts opened chests whose type isn't 0, up to the number in the map's row. Without a
        // row the limit is 0 and nothing is counted or pushed.
        if (map.Info.openSpecialChestNum < (account.Tables.Row<TplMap>(mapId)?.specialChestNum ?? 0) && row.type != 0)
        {
            map.Info.openSpecialChestNum++;
            account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
        }
        map.Replace(item, row);
        MoleRequests.ChestOpened(account, map, row.id);
        account.Did(Deeds.ReceiveChest, mapId, row.id);
        return Reply(account, drops, [(itemId, true)]);
    }

    [Request<ReqOpenBuildingBox>]
    static RespCommonItemDrop OpenBox(Account account, string mapId, string itemId)
    {
        // The last argument restricts the lookup to buildings whose logic is a box. Opening one is
        // reported as a chest, below.
        var (map, item, row) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_BOX);
        var drops = account.Drop(account.Tables.Row<TplMapBuildingParam>(item.resourceId)?.dropListId ?? "", Causes.OpenBox);
        map.Replace(item, row);
        account.Did(Deeds.ReceiveChest, mapId, row.id);
        return Reply(account, drops, [(itemId, true)]);
    }

    // ---- bombs

    [Request<ReqBomb>]
    static RespCommonItemDrop Bomb(Account account, string mapId, int bombType, string[] itemIds, int[] costs,
        string[] interactiveTargetIdList, ReqCommon.UnlockItemData[] findItemData, string fogData = "", string bombId = "")
    {
        var map = PlayerMap.Open(account, mapId);
        // The bomb is paid for before any target is looked at, so it is used up even if nothing is
        // hit.
        int power = Bombs.Pay(account, map, mapId, bombType, bombId);
        account.Figures.bomb++;
        account.Did(Deeds.BombBuilding, mapId, $"{account.Settings.BombBuildId}");
        List<RespCommon.DropInfo> drops = [];
        List<(string, bool)> results = [];
        // Zip ends with the shorter list, so an id without a cost is ignored. Targets are hit in
        // the client's order until the power is gone.
        foreach (var (id, cost) in itemIds.Zip(costs))
        {
            if (power < 1) break; // it reaches no further, whatever the client says
            // Passes over targets that can't be hit instead of refusing, since the bomb is already
            // paid for and the others may still be good.
            if (map.Find(id) is not { leftCost: > 0 } item || account.Tables.Row<TplMapResource>(item.resourceId) is not { } row
                    || item.cdTime > account.Now || map.IsInFog(item))
                continue;
            // The pattern above guarantees leftCost > 0; otherwise Math.Clamp would throw because
            // its minimum exceeded its maximum. The result meets what Clear asks for.
            int hit = Math.Clamp(cost, 1, item.leftCost);
            // Power goes down by the reduced price, not by the hit, so blessings and buffs make a
            // bomb reach further. The last target is hit in full even when it costs more than is
            // left: power 5 and price 8 leave -3, and the loop stops at the next one.
            power -= PriceOf(account, mapId, row, hit);
            results.Add((id, Clear(account, map, item, row, hit, drops)));
        }
        map.Opened(account, fogData, interactiveTargetIdList, findItemData);
        return Reply(account, drops, results, Blessings.GiveMore(account, mapId, drops));
    }

    /// <summary>
    /// Four hours in seconds, 14400, handed to Bombs when an airship lands.
    /// </summary>
    const int BETWEEN_AIRSHIPS = 4 * 60 * 60;

    [Request<ReqAirShipInit>]
    static void LandAirship(Account account, string mapId, int posId)
    {
        var map = PlayerMap.Open(account, mapId);
        // Takes the first airship row in table order. If there were several, the others would
        // never land here.
        if (account.Tables.Sorted<TplMapBuilding>()
                .FirstOrDefault(static row => row.logic == QMConfig.LOGIC_TYPE_AIRSHIPBOMb) is not { } airship)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (map.Objects.Any(item => item.resourceId == airship.id)) throw new RefusedException(ErrorCodes.NO_MORE);
        if (!Bombs.IsAirshipDue(account)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        Bombs.CallAirshipBack(account, airship.id);
        // It hovers, so streets and whatever lies below its rim don't matter.
        if (posId < 0 || posId >= map.File.Ground.Length) throw new RefusedException(ErrorCodes.NO_ROOM);
        map.Change(map.New(airship.id, posId));
        Bombs.AirshipComesIn(account, BETWEEN_AIRSHIPS);
    }

    // ---- what grows back

    [Request<ReqSpeedUpResource>]
    static void SpeedUp(Account account, string mapId, string itemId, string type, int itemNum)
    {
        var map = PlayerMap.Open(account, mapId);
        var item = map.Get(itemId);
        // Seconds until the resource is back; negative when that time has passed. A cdTime of 0
        // means that nothing is growing and is refused just below.
        int left = item.cdTime - account.Now;
        if (item.cdTime == 0 || account.Tables.Row<TplMapResource>(item.resourceId) is not { } row)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (left <= 0) return; // it is back already: nobody pays
        if (type == "item")
        {
            // Seconds that one item saves. A missing item row gives 0 and is refused, as the
            // division into items would have no meaning.
            int each = account.Tables.Row<TplItem>(row.itemSpeedUpId)?.speedUpResourceTime ?? 0;
            if (each < 1 || itemNum < 1) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
            itemNum = Math.Min(itemNum, Prices.ItemsFor(left, each)); // a second may have passed since the client counted
            account.Pay(row.itemSpeedUpId, itemNum, Causes.SpeedUp);
            // May put cdTime slightly into the past: with 250 seconds left, three items of 100 end
            // 50 seconds before now, which Mine treats as grown back.
            item.cdTime -= itemNum * each;
        }
        else
        {
            if (row.superMoneySpeedUpCost <= 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE); // it can't be hurried for gems
            account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY,
                Regrowth.GemsFor(row, left, account.Settings.ResGrowSpeedUpRatio), Causes.SpeedUp);
            // Zero rather than now, so a further request to hurry it is refused as NOT_THERE.
            item.cdTime = 0;
        }
        map.Change(item);
    }

    /// <summary>Makes the reply. Things for the cabinet are listed apart, as they are shown one by one.</summary>
    /// <param name="dreamt">What blessings have added.</param>
    static RespCommonItemDrop Reply(Account account, List<RespCommon.DropInfo> drops, IEnumerable<(string Id, bool IsGone)> results,
        RespCommon.DropInfo[]? dreamt = null)
    {
        // Adds up equal items, so wood 2 and wood 3 become one entry of 5, and then splits them by
        // IsSpecial. A lookup gives an empty sequence for a missing key, so either half may be
        // empty.
        var sums = drops.GroupBy(static drop => drop.itemId, static (id, same) => (Id: id, Count: same.Sum(static drop => drop.count)))
            .ToLookup(item => account.IsSpecial(item.Id));
        return new()
        {
            gMineDropItems = dreamt,
            itemDrop = [.. sums[false].Select(static item => new RespCommon.DropInfo { itemId = item.Id, count = item.Count })],
            collectionItems = [.. sums[true]
                .Select(static item => new RespCommon.CollectionItemInfo { itemId = item.Id, count = item.Count })],
            outOfCost = results.ToDictionary(static result => result.Id, static result => result.IsGone),
            adChestEndTime = account.DropAdChest()
        };
    }
}
