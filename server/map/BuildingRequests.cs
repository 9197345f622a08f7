/*
 * Carries out the requests a player makes about buildings on a map. Handlers look up the map, and
 * for a building that stands there also its item and table row, through PlayerMap, and refuse by
 * throwing RefusedException. What they alter on an item reaches the map through map.Change or
 * map.Remove, and deeds are reported to the account. Build and PackUp share two tallies: the stock
 * counts the buildings of a kind in the bag, and Belongings.raised counts how many of them were
 * finished. Stage costs for buildings, their parts and turnable buildings go through PayStage,
 * while PartsOf supplies the parts, saved or not.
 */
namespace Town.Server;

/// <summary>Placing, moving, raising, storing, selling and changing buildings.</summary>
static class BuildingRequests
{
    /// <summary>
    /// Takes the building from the bag when the stock has one and buys it otherwise. With a stock
    /// of 3 of which 1 is in the raised tally, the first one placed stands finished at once, and
    /// the next two start with the status that map.New gave them.
    /// </summary>
    [Request<ReqBuild>]
    static void Build(Account account, string mapId, int posId, string resourceId, int style, bool autoBuy)
    {
        var map = PlayerMap.Open(account, mapId);
        map.CheckRoom(account.Tables, resourceId, posId, style);
        var building = map.New(resourceId, posId, style);
        var raised = account.Get<Belongings>().raised;
        // Must be read before the stock is changed: after the last one is taken out the stock is 0
        // too, and it would look like a purchase.
        bool isRaised = false, isBought = account.Stock(resourceId) == 0;
        // Buy either pays or throws, and a throw skips map.Change and the deeds below.
        if (isBought) Buy(account, map, account.Tables.Row<TplMapBuilding>(resourceId)!, autoBuy);
        else
        {
            account.ChangeStock(resourceId, -1);
            isRaised = raised.GetValueOrDefault(resourceId) > 0;
        }
        if (isRaised)
        {
            // Keeps the tally in step with the stock. Without this, a later unfinished one out of
            // the bag would come out finished.
            raised[resourceId]--;
            building.status = Construction.FINISHED;
        }
        account.RestorePlaces(building);
        map.Change(building);
        if (isRaised) FinishParts(account, map, building);
        if (isBought) account.Did(Deeds.BuyBuild, mapId, resourceId);
        // A finished one out of the bag has already counted.
        if (!isRaised && building.IsFinished) account.Did(Deeds.BuildingFinish, mapId, resourceId);
    }

    /// <summary>Finishes the parts of a building that comes out of the bag: what was paid for once stays built.</summary>
    static void FinishParts(Account account, PlayerMap map, RespCommon.MapItemInfo building)
    {
        // Adds every part without looking whether it is saved already, so this suits only a
        // building whose id has no saved parts yet. UpgradePartition, which can meet saved ones,
        // checks first.
        foreach (var part in PartsOf(account, map, building))
        {
            part.status = Construction.FINISHED;
            map.Partitions.Add(part);
            account.Push(part);
        }
    }

    /// <summary>The parts of a building that are built one by one. Those that haven't been begun aren't saved.</summary>
    static RespCommon.MapPartition[] PartsOf(Account account, PlayerMap map, RespCommon.MapItemInfo item) => [..
        from row in account.Tables.Sorted<TplMapBuildingPartition>()
        where row.buildingId == item.resourceId
        let id = $"{row.partitionId}"
        select map.Partitions.Find(part => part.itemId == item.itemId && part.partitionId == id)
            ?? new() { mapId = map.Id, itemId = item.itemId, partitionId = id, status = Construction.Begin(row.StageCosts) }];

    /// <summary>
    /// Checks every condition of a sale before it pays, so a refusal costs nothing. The price
    /// depends on how many of the kind already stand on this map, on the limit at the player's
    /// level and on the row's lists.
    /// </summary>
    static void Buy(Account account, PlayerMap map, TplMapBuilding row, bool autoBuy)
    {
        int standing = map.Objects.Count(item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD && item.resourceId == row.id);
        int limit = BuildingTrade.Limit(row.unlockLevel, row.maxNum, account.Record.level);
        // An empty price list means that the building can't be bought at all, only placed from the
        // bag.
        if (row.price.Length == 0) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        // An empty maxNum list means no limit, so the number from BuildingTrade.Limit counts here
        // only when the list has entries.
        if (row.maxNum.Length > 0 && standing >= limit) throw new RefusedException(ErrorCodes.NO_MORE);
        if (!IsInSeason(account, row.id)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // A price in gems needs the client's explicit autoBuy. Other currencies are charged
        // without it.
        if (row.priceType == QMConfig.PRICE_TYPE_SUPERMONEY && !autoBuy) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        account.PayFinance(row.priceType, BuildingTrade.Price(row.price, row.maxNum, limit, standing), Causes.BuildBuilding);
    }

    /// <summary>Whether a building is for sale at this time of the year. Most always are.</summary>
    internal static bool IsInSeason(Account account, string id) =>
        account.Tables.Row<TplMapBuildingLimit>(id) is not { } season || account.World.IsBetween(season.startTime, season.endTime);

    [Request<ReqMove>]
    static void Move(Account account, string mapId, int posId, string itemId, int style)
    {
        var (map, item, row) = PlayerMap.Building(account, mapId, itemId);
        if (item.canEdit == 0) throw new RefusedException(ErrorCodes.NO_ROOM);
        // The building's own id goes along, as it already stands on this map, unlike in Build.
        map.CheckRoom(account.Tables, item.resourceId, posId, style, itemId);
        item.posId = posId;
        item.style = style;
        map.Change(item);
    }

    [Request<ReqPackUp>]
    static void PackUp(Account account, string mapId, string itemId)
    {
        var (map, item, row) = PlayerMap.Building(account, mapId, itemId);
        // Parts must be finished because FinishParts later completes them all for a building that
        // was raised; otherwise storing and placing it again would build them for nothing. PartsOf
        // also lists parts that were never begun, so those count here too.
        if (item.canEdit == 0 || row.storable == 0 || PartsOf(account, map, item).Any(static part => !part.IsFinished))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.ClearOut(mapId, itemId, row);
        account.KeepPlaces(item, row);
        map.Remove(itemId);
        var raised = account.Get<Belongings>().raised;
        // An unfinished building may be stored as well, but it goes into the stock only. When
        // placed again it isn't in the raised tally and has to be built from its first status.
        if (item.IsFinished) raised[item.resourceId] = raised.GetValueOrDefault(item.resourceId) + 1;
        account.ChangeStock(item.resourceId, 1);
    }

    [Request<ReqSellBuilding>]
    static void Sell(Account account, string mapId, string itemId)
    {
        var (map, item, row) = PlayerMap.Building(account, mapId, itemId);
        // A salePrice of zero or less marks a building that can't be sold. Unfinished parts don't
        // matter here, and neither tally changes, since nothing goes into the bag.
        if (item.canEdit == 0 || row.salePrice <= 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.ClearOut(mapId, itemId, row);
        account.KeepPlaces(item, row);
        map.Remove(itemId);
        account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, row.salePrice, Causes.SellBuilding);
    }

    // ---- stage by stage

    /// <param name="status">The stage that the client saw: a second request for the same one is refused.</param>
    [Request<ReqUpgrade>]
    static RespCommonItemDrop Upgrade(Account account, string mapId, string itemId, int status, string[] interactiveTargetIdList,
        ReqCommon.UnlockItemData[] findItemData, string fogData = "")
    {
        var (map, item, row) = PlayerMap.Building(account, mapId, itemId);
        // Stages count from 1, so this also keeps the index status - 1 below from going negative.
        // At status 2 the cost is stages.Costs[1]. Once a stage is paid the stored status moves
        // on, and a repeated request no longer matches.
        if (item.status < 1 || item.status != status) throw new RefusedException(ErrorCodes.TOO_LATE);
        // Looks at the first level in the list only. An empty list sets no level.
        if (row.unlockLevel is [var level, ..] && account.Record.level < level) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // How many of this kind are finished on this map decides which cost PayStage picks. The
        // building being raised isn't among them unless it is finished.
        int finished = map.Objects.Count(other => other.resourceId == item.resourceId && other.resourceType == item.resourceType
            && other.IsFinished);
        var stages = Construction.StagesOf(row, account.Tables.AtLevel<TplMapBuildingDynamic>(row.id, map.Info.enterLevel));
        // Paying comes before the status changes, so a player who can't pay stays at the same
        // stage.
        PayStage(account, map, stages.Costs[status - 1], finished);
        item.status = Construction.After(status, Construction.Stages(stages.Costs));
        map.Change(item);
        map.Opened(account, fogData, interactiveTargetIdList, findItemData);
        if (item.IsFinished) account.Did(Deeds.BuildingFinish, mapId, item.resourceId);

        // The reward lists may be shorter than the costs: a missing entry reads as 0 or null and
        // gives nothing. With three costs and one experience entry, stage 3 reads index 2 and gets
        // 0.
        if (stages.Experience.ElementAtOrDefault(status - 1) is > 0 and var experience) account.GiveExperience(experience);
        // Most of the reply hangs on the gift: without one the method ends here with an empty
        // list, so anything that must happen at every stage belongs above this line.
        if (stages.Gifts.ElementAtOrDefault(status - 1) is not { Length: > 0 } gift) return new() { itemDrop = [] };
        int count = stages.GiftNums.ElementAtOrDefault(status - 1);
        account.Give(gift, count, Causes.Upgrade);
        return new() { itemDrop = [new() { itemId = gift, count = count }] };
    }

    /// <summary>
    /// Pays for one stage. The entries of costs are ids of cost rows, and Construction.Cost picks
    /// one by the number already finished. No id, or an id without a row, is refused as NO_MORE.
    /// Blessings lower the amounts only on a guild mine map; elsewhere both reductions are 0.
    /// </summary>
    static void PayStage(Account account, PlayerMap map, int[] costs, int finished)
    {
        if (Construction.Cost(costs, finished) is not { } id || account.Tables.Row<TplMapBuildingCost>(id) is not { } cost)
            throw new RefusedException(ErrorCodes.NO_MORE);
        var (discount, starPlate) = GuildMine.IsGuildMineMap(account, map.Id)
            ? (Blessings.Sum(account, QMConfig.GMINEBUILDINGCOST), Blessings.Sum(account, QMConfig.GMINESTARPLATEBUILDINGCOST))
            : (0, 0);
        // Each amount is reduced by itself and keeps its position, since costIds and costNums
        // belong together by index. The bag depends on the map, too.
        account.PayAll(cost.costIds, [.. cost.costNums.Select(num => Construction.Reduced(num, discount, starPlate))], Causes.Upgrade,
            bag: account.BagOn(map.Id));
    }

    [Request<ReqUpgradePartition>]
    static RespCommonItemDrop UpgradePartition(Account account, string mapId, string itemId, string partitionId)
    {
        var (map, item, _) = PlayerMap.Building(account, mapId, itemId);
        if (account.Tables.Part<TplMapBuildingPartition>(item.resourceId, partitionId.ToInt(), per: 100) is not { } row)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Refuses an unknown part as well as one whose status is not above 0. That check also
        // keeps the index part.status - 1 from going negative.
        if (Array.Find(PartsOf(account, map, item), part => part.partitionId == partitionId) is not { status: > 0 } part)
            throw new RefusedException(ErrorCodes.TOO_LATE);
        // Counts this same part across all buildings of the kind on the map, not the finished
        // buildings. If three stand there and two have part 1 finished, the third pays the price
        // for finished = 2.
        int finished = map.Objects.Where(other => other.resourceId == item.resourceId && other.resourceType == item.resourceType)
            .SelectMany(other => PartsOf(account, map, other))
            .Count(other => other.partitionId == partitionId && other.IsFinished);
        PayStage(account, map, row.StageCosts[part.status - 1], finished);
        part.status = Construction.After(part.status, Construction.Stages(row.StageCosts));
        // At its first stage the part is a fresh object from PartsOf that the map doesn't hold
        // yet. Unless it is added, the paid stage is lost at the next lookup.
        if (!map.Partitions.Contains(part)) map.Partitions.Add(part);
        account.Push(part);
        if (row.stageRewards is [> 0 and var experience, ..]) account.GiveExperience(experience);
        if (part.IsFinished) account.Did(Deeds.BuildingPartitionFinish, mapId, row.id);
        return new() { itemDrop = [] };
    }

    // ---- into another building

    [Request<ReqUpgradeTurnableBuilding>]
    static void UpgradeTurnable(Account account, string mapId, string itemId)
    {
        var (map, item, _) = PlayerMap.Building(account, mapId, itemId);
        if (account.Tables.Row<TplMapBuildingTurn>(item.resourceId) is not { nextBuildingId: not "" } turn)
            throw new RefusedException(ErrorCodes.NO_MORE);
        // A single cost id and a count of 0 make the price independent of how many such buildings
        // stand on the map.
        PayStage(account, map, [turn.costId.ToInt()], 0);
        // Only the kind changes; id, place and status stay. The deed below therefore names the new
        // building.
        item.resourceId = turn.nextBuildingId;
        map.Change(item);
        account.Did(Deeds.BuildingFinish, mapId, item.resourceId);
    }

    [Request<ReqTurnBuilding>]
    static void Turn(Account account, string mapId, string itemId)
    {
        var (map, item, _) = PlayerMap.Building(account, mapId, itemId);
        if (account.Tables.Row<TplMapBuildingTurn>(item.resourceId) is not { turnChestId: not "" } turn)
            throw new RefusedException(ErrorCodes.NO_MORE);
        // The waiting time applies only when the schedule has a run for the activity. Without one
        // the building may be turned at once.
        if (ScheduleRequests.Find(account, turn.actId) is { } run && account.Now < turn.MayBeTurnedFrom(run.startTime))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        // From here on the item is a chest, which GatheringRequests.OpenChest can open by the same
        // id. With canEdit at 0, Move, PackUp and Sell would refuse it.
        item.resourceId = turn.turnChestId;
        item.resourceType = QMConfig.MAPITEM_TYPE_CHEST;
        item.canEdit = item.style = 0;
        map.Change(item);
    }

    [Request<ReqMapBuildingChange>]
    static void Change(Account account, string mapId, string itemId, int posX, int posY, bool autoBuy)
    {
        var (map, item, _) = PlayerMap.Building(account, mapId, itemId);
        // A building without a change row and one that is still being built get the same refusal.
        if (account.Tables.Row<TplMapBuildingChange>(item.resourceId) is not { } change || !item.IsFinished)
            throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayAll([change.costItemId], [change.costNum], Causes.MapBuildingChange, autoBuy);
        item.resourceId = change.changeBuildingId;
        int posId = map.IndexOf(new(posX, posY));
        if (posId != item.posId) map.CheckRoom(account.Tables, item.resourceId, posId, item.style, itemId);
        item.posId = posId;
        map.Change(item);
        account.Did(Deeds.BuildingFinish, mapId, item.resourceId);
    }

    [Request<ReqCheckPlayerOwnsBuilding>]
    static RespCommonUpdate<Dictionary<string, bool>> Owns(Account account, string[] buildingIds)
    {
        // Looks at the home map alone, and counts buildings that are still unfinished.
        var home = PlayerMap.Home(account);
        HashSet<string> standing =
            [.. home.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD).Select(static item => item.resourceId)];
        // Distinct is needed because ToDictionary throws on a repeated key. Asked for a, a and b
        // with only a standing, it answers a: true, b: false.
        return new() { data = buildingIds.Distinct().ToDictionary(static id => id, standing.Contains) };
    }
}
