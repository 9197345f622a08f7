/*
 * Chooses the next piece of daily work: gifts, finished goods, feed, orders, ships, buildings,
 * trades, crafting, sowing and clearing. Lazy queries such as Buildings, FerryPlaces and Crates
 * read the current state of the game, and the methods turn the first match into one step. Requests
 * to the modules go through Try, while building and feeding go through _hands. Deliveries ask
 * CanSpare, but Work asks only Owns for its inputs. Shared state ties the steps together: _rested
 * holds back orders, _refused rules out buildings that failed, and today collects news and counts.
 */
using System.Collections;
using static Town.RespCommon.NPCTaskData;

namespace Town.Tests;

// What regulars do. Each method returns null if there is nothing of the kind to do.
public sealed partial class Regular
{
    /// <summary>
    /// DELIVERIES_APART is measured on Clock.Time. SHELVES is the number of shelves into which the
    /// ferry's orders are split.
    /// </summary>
    const int DELIVERIES_APART = 10, SHELVES = 3;

    /// <summary>
    /// Only finished buildings outside the fog count, and one without a row in the config is left
    /// out. The query is lazy: it looks at the map when it is enumerated, not when it is called.
    /// </summary>
    static IEnumerable<BaseGameObjectData> Buildings(params BuildType[] types) =>
        Map.GetGameObjectDict().Values.Where(data => data is { type: OBJECT_TYPE.BUILD, IsFinished: true }
            && MapBuildingConfig.GetRow(data.resource_id) is { } row && types.Contains((BuildType)row.type) && !data.IsInFog());

    /// <summary>Fields and workshops.</summary>
    static IEnumerable<BaseGameObjectData> Places => Buildings(BuildType.Field, BuildType.Compose, BuildType.Composesingle);

    // ---- gifts

    IEnumerator? TakeGift()
    {
        var user = moduleUser;
        if (moduleDailyTask.GetDailyTasks()?.Find(static task => task.status == TaskState.DONE) is { } point)
            return Try($"list {point.taskSubId}", 2, () => moduleDailyTask.GetDailyTaskReward(point.taskSubId, 0));
        // The status is asked by position in the list, not by id. FindIndex gives -1 if no gift
        // can be claimed, hence the check for 0 or more.
        if (user.IsGiftOnlineOpen()
                && user.giftOnlineTpls.FindIndex(gift =>
                    user.GetOnlineTimeRewardStatus(user.giftOnlineTpls.IndexOf(gift)) == QMConfig.GIFT_ONLINE_STATUS_CANCLAIM)
                    is >= 0 and var tea)
            return Try($"tea {tea}", 2, () => user.GetGiftOnline(user.giftOnlineTpls[tea].id, 0));
        if (moduleSeasonPass is { } almanac && almanac.GetSeasonPassData() is { } pass && almanac.GetSeasonPassRewardStatus())
            return Try($"almanac {pass.level}", 3, () => almanac.GetSeasonPassReward(pass.seasonId));
        return moduleAchievement.GetRewardStatus() && moduleAchievement.GetShowAchievementList() is [var stage, ..]
            ? Try($"bench {stage.id}", 2, () => moduleAchievement.GetAchievementReward(stage.id)) : null;
    }

    IEnumerator? HandIn()
    {
        var done = TaskLists.GetMainTaskList(0)
            .Find(static task => moduleTask.GetTaskMain(task.Id)?.status == TaskState.DONE); // some come again
        return done is null ? null : Note($"task {done.Id}", Try($"task {done.Id}", 5, () => moduleTask.GetReward(done.Id, null)));
    }

    /// <summary>Hands in full shelves of the cabinet, and sets of lost things.</summary>
    IEnumerator? HandInSets()
    {
        var tables = moduleTpl;
        var items = moduleItem;
        // The count of earlier claims is in the key, so the same shelf gets a new key after a
        // claim.
        if (Buildings(BuildType.SpecialCollection).Any()
                && Array.Find(tables.specialCollections,
                    set => items.GetSpecialClaimStatus(set.id) == QMConfig.COLLECTION_SPECIAL_REWARD_RECEIVE) is { } shelf)
            return Note("shelf", Try($"shelf {shelf.id} {items.GetSpecialCollection(shelf.id)}", 4, () => Claim(shelf.id)));
        if (!Buildings(BuildType.Collection).Any()) return null;
        var lost = Array.Find(tables.collections, static set => set.castItemIds.All(static thing => Owned(thing.ToInt()) > 0));
        // The time in the key makes it a new one later, so the same set can be handed in again.
        return lost is null ? null : Note("lost things", Try($"set {lost.id} {Clock.Time}", 4, () => items.ItemCollect(lost.id)));

        async Task<bool> Claim(string shelf)
        {
            // Success is read from the count: the claim worked only if it is higher after the
            // request than before.
            int before = items.GetSpecialCollection(shelf);
            await items.GetSpecialCollectionReward(shelf);
            return items.GetSpecialCollection(shelf) > before;
        }
    }

    // ---- goods that are ready

    IEnumerator? Collect()
    {
        // Fields and workshops are emptied before the animals are looked at, one product per step,
        // as the request takes a single id.
        foreach (var place in Places)
            if (moduleProduct.GetProductByItem(place.id, QMConfig.PRODUCT_STATUS_DONE) is [var ready, ..])
                return Try($"collect {ready.gId}", 0.6f, () => moduleProduct.ProductHarvest(ready.gId));
        // The request names no house, so it is held back until the yard list has 3 entries.
        if (AnimalDataManager.Instance.GetPoultryYardList().Count >= 3) return Try("eggs", 2, moduleProduct.PoultryGetEggs);
        foreach (var house in Buildings(BuildType.Livestock, BuildType.Candyhouse, BuildType.Poultry))
            if (AnimalDataManager.Instance.GetAnimalData(house.id) is { } animal)
            {
                // A gold chest is taken before the storage is looked at, and for poultry too.
                if (animal.IsGoldChest()) return Try($"farewell {house.id}", 2, () => moduleProduct.PoultryGetGold(house.id));
                // Storage is emptied at 3 pieces, or when full if it holds fewer: with room for 2
                // at 2, with room for 10 at 3. Poultry is left out, since its eggs are fetched
                // above.
                if (!animal.IsPoultry() && animal.retain_num >= Math.Min(3, animal.GetMaxRetainNum()))
                    return Try($"storage {house.id}", 2, () => moduleProduct.PoultryGetOutput(house.id));
            }
        return null;
    }

    /// <summary>The kinds of feed that animals lack.</summary>
    static IEnumerable<int> HungryFor() => (
        from data in Buildings(BuildType.Livestock, BuildType.Poultry)
        let animal = AnimalDataManager.Instance.GetAnimalData(data.id)
        where animal is not null && animal.GetFeedItemID() != 0 && animal.FindFeedData() is null && Owned(animal.GetOutputID()) < 2 * ENOUGH
        select animal.GetFeedItemID()).Distinct();

    /// <summary>
    /// 0 means that no feed was found, which works because HungryFor leaves out animals whose feed
    /// id is 0.
    /// </summary>
    IEnumerator? Feed() => HungryFor().FirstOrDefault(static feed => Owned(feed) > 0) is not 0 and var feed ? Place(feed) : null;

    /// <summary>
    /// This is not an iterator itself, so the count goes up when the step is made, not when it
    /// first runs.
    /// </summary>
    IEnumerator Place(int kind)
    {
        today.Count("place");
        return _hands.Place(kind);
    }

    // ---- people who want something

    static IEnumerable<OrderBoardItemData> Orders =>
        OrderBoardDataManager.Instance.GetOrderItemData().Where(static order => order.end_time == 0);

    IEnumerator? Deliver()
    {
        if (Clock.Time < _rested) return null;
        if (Orders.FirstOrDefault(order => order.GetCostItemIdsNums()
                .TrueForAll(need => CanSpare(need.ItemId, need.ItemNum))) is not { } order)
            return null;
        // The pause starts when the step is made, even if Try gives null. With Clock.Time at 100,
        // orders are looked at again from 110 on.
        _rested = Clock.Time + DELIVERIES_APART;
        return Try($"order {order.OrderId}", 5, () => moduleOrder.MapOrderSubmit(order.OrderId, autoBuy: false));
    }

    /// <summary>What the current visitor has come to town for.</summary>
    static TplNPCTask? Visitor => moduleTpl.GetNPCTaskTpl(moduleTask.GetNpcTaskData()?.taskId);

    IEnumerator? KeepWish()
    {
        // This takes two steps in separate calls: an offered wish is promised first, and the goods
        // are handed over only once its status is RUNNING.
        if (Visitor is not { } row || moduleTask.GetNpcTaskData() is not { status: OFFERED or RUNNING } wish) return null;
        if (wish.status == OFFERED) return Try($"promise {row.id}", 3, () => moduleTask.NpcTaskOpenStoryEnd(row.id));
        return CanSpare(row.targetId.ToInt(), row.targetNum)
            ? Try($"kept {row.id} {wish.endTime}", 4, () => moduleTask.NpcTaskSubmitItemStory(row.id))
            : null;
    }

    /// <summary>
    /// A ship whose start time lies ahead counts as no ferry, so FerryPlaces is empty until then.
    /// </summary>
    static Player.OrderShipInfo? Ferry =>
        OrderMerchantShipDataManager.Instance.GetCurMerchantShipInfo() is { } ship && ship.StartTime <= Now ? ship : null;

    /// <summary>
    /// Places are numbered before the filter, so the number stays the position in the full list: if
    /// only the second order is open, its place is 1.
    /// </summary>
    static IEnumerable<(int Place, Player.StructIDNum Need)> FerryPlaces =>
        (Ferry?.OrderLists ?? []).Index().Where(static place => place.Item.ItemNum > 0);

    IEnumerator? LoadFerry()
    {
        // Asks the manager and not Ferry, so that a reward can be fetched even if the start time
        // lies ahead.
        if (OrderMerchantShipDataManager.Instance.GetCurMerchantShipInfo() is { LastRewardIds.Count: > 0 })
            return Try("gift of the ferry", 3, moduleOrder.ShipOrderGetReward);
        // Full shelves bring a gift.
        var emptiestLast = FerryPlaces.Where(place => CanSpare(place.Need.ItemId, place.Need.ItemNum))
            .OrderBy(static place => FerryPlaces.Count(other => ShelfOf(other.Place) == ShelfOf(place.Place)));
        // The sort puts the shelf with the fewest open places first. With 9 orders and places 1, 3
        // and 4 open, shelf 0 lacks one and shelf 1 lacks two, so place 1 is tried first if it can
        // be spared. An empty result gives a tuple with a null Need, which the pattern turns down.
        if (emptiestLast.FirstOrDefault() is { Need: not null } place)
            return Try($"ferry {place.Place}", 4, () => moduleOrder.ShipOrderSubmit(place.Place, autoBuy: false, useTicket: false));
        // Without the check of the count, an empty list would pass as fully loaded.
        return Ferry is { OrderLists.Count: > 0 } && !FerryPlaces.Any() ? Try("send the ferry", 4, moduleOrder.ShipOrderDone) : null;
    }

    /// <summary>
    /// Divides the list into equal runs: with 9 orders a shelf has 3, so place 4 is on shelf 1.
    /// There must be a ferry with at least SHELVES orders, as the shelf size is the divisor.
    /// </summary>
    static int ShelfOf(int index) => index / (Ferry!.OrderLists.Count / SHELVES);

    /// <summary>
    /// A freighter without data comes back as null and is dropped by OfType.
    /// </summary>
    static IEnumerable<FreighterData> Ships =>
        moduleTpl.freighterList.Select(static row => moduleFreighter.GetFreighterDataByTplId(row.id)).OfType<FreighterData>();

    /// <summary>
    /// The places in progress are already loaded, so the open crates are left. Their index is the
    /// position in the whole order, which the request needs.
    /// </summary>
    static IEnumerable<(string Ship, int Place, ItemData Crate)> Crates =>
        from ship in Ships where ship.status == FreighterData.LOADING
        from crate in ship.order.Index() where !ship.progress.Contains(crate.Index)
        select (ship.tplId, crate.Index, crate.Item);

    IEnumerator? LoadFreighter()
    {
        // A ship that is back is unloaded before others are loaded. Here progress tells which
        // rewards are already taken, and First needs one that is left.
        if (Ships.FirstOrDefault(static ship => ship.status == FreighterData.RETURNED) is { } back)
        {
            int full = Enumerable.Range(0, back.rewards.Length).First(index => !back.progress.Contains(index));
            return Try($"unload {back.tplId}", 3, () => moduleFreighter.GetFreighterReward(back.tplId, full));
        }
        // A tuple can't be null, so an empty result shows by its null Ship.
        if (Crates.FirstOrDefault(place => CanSpare(place.Crate.itemId.ToInt(), place.Crate.num)) is { Ship: not null } free)
            return Try($"crate {free.Ship} {free.Place}", 4,
                () => moduleFreighter.FreighterOrderSubmit(free.Ship, free.Place, useTicket: false, autoBuy: false));
        // Buying comes last, when nothing can be unloaded or loaded.
        return NextShip is { } next && Gold >= next.money
            ? Note($"freighter {next.id} for {next.money}", Try($"buy {next.id}", 5, () => moduleFreighter.UnlockFreighter(next.id)))
            : null;
    }

    /// <summary>The freighter for which gold is saved.</summary>
    static TplFreighter? NextShip =>
        Buildings(BuildType.Freighter).Any()
        && moduleTpl.freighterList.ElementAtOrDefault(moduleFreighter.GetFreighterCount()) is { } next && next.level <= Level
            ? next
            : null;

    IEnumerator? Note(string deed, IEnumerator? how)
    {
        // The deed is written down when the step is made, before it has run, and left out if there
        // is no step.
        if (how is not null) today.News.Add(deed);
        return how;
    }

    // ---- buildings, and what else gold and gems are for

    IEnumerator? Build()
    {
        // Takes the first project that the gold covers and that hasn't been refused. Goods are
        // asked for only if the site already stands.
        var next = Projects().Find(project => project.Gold <= Gold && !_refused.Contains($"{project.Row.id}")
            && (project.Site is null || Owns(project.Goods)));
        return next is null ? null : Raise();

        IEnumerator Raise()
        {
            // Both are remembered before the hands do anything, because success is judged by what
            // has changed afterwards.
            int before = Map.GetBuildingCountByResourceId(next.Row.id), stage = next.Site?.status ?? 0;
            yield return next.Site is { } site ? _hands.Raise(site) : _hands.Place(next.Row.id);
            yield return _hands.Listen();
            string name = $"{next.Row.res_name}{(next.Site is null ? $" for {next.Gold}" : "")}";
            // A new site worked if there are more buildings of its kind than before. An old one
            // worked if its stage changed or it is gone from the map, as null differs from a
            // number.
            if (next.Site is null
                    ? Map.GetBuildingCountByResourceId(next.Row.id) > before
                    : Map.GetGameObjectData(next.Site.id)?.status != stage)
                today.News.Add(name);
            else
            {
                // The key is the id of the row, so Build then passes over this kind, for new sites
                // and old ones alike.
                _refused.Add($"{next.Row.id}");
                today.News.Add($"REFUSED {name}");
            }
        }
    }

    IEnumerator? Improve()
    {
        // Trades need a school that is unlocked at this level; an empty unlock list counts as 0.
        // Hourglasses are bought only if Learn has nothing to do.
        if (Buildings(BuildType.Industry)
                    .Any(static school => MapBuildingConfig.GetRow(school.resource_id)!.unlock.FirstOrDefault() <= Level)
                && (Learn() ?? BuySandClocks()) is { } deed)
            return deed;
        // The price of the next place stands at the index of the places already there, so a
        // queue_num of 2 reads the third entry. No entry or a price of 0 means that there is
        // nothing to buy.
        foreach (var house in Buildings(BuildType.Compose))
            if (MapBuildingConfig.GetRow(house.resource_id)!.queue_unlock.ElementAtOrDefault(house.queue_num) is > 0 and var price
                    && price <= Gems)
                return Try($"place {house.id} {house.queue_num}", 3, () => moduleProduct.ProductAddQueue(house.id));
        return null;
    }

    /// <summary>
    /// BuySandClocks compares with the same id as text, so both have to change together.
    /// </summary>
    const int SAND_CLOCK = 1501;

    IEnumerator? Learn()
    {
        var school = moduleIndustry;
        foreach (var trade in school.GetIndustryList())
        {
            int level = school.GetIndustryDataById(trade.id).totalLevel;
            // Skips a trade if the hourglasses don't cover its next level. Without a row for that
            // level the comparison with null is false, and only the checks below can stop it.
            if (Owned(SAND_CLOCK) < moduleTpl.GetIndustryLevelTpl(trade.costDictId, level + 1)?.costNums[0]) continue;
            // Takes the first buff that isn't full and whose required level has been reached.
            for (int i = 0; i < trade.buffList.Length; i++)
                if (!school.IsBuffMax(trade.id, i) && school.GetReqLevelByBuffType(trade.id, i) <= level && trade.buffList[i] is var buff)
                    return Try($"trade {trade.id} {level}", 4, () => school.UpgradeIndustry(trade.id, buff, autoBuy: false));
        }
        return null;
    }

    /// <summary>Buys hourglasses with gold that isn't needed for the next ship or as a reserve.</summary>
    IEnumerator? BuySandClocks()
    {
        // Gold kept back on top of the price of the next ship. 3 clocks at 40 with a ship at 2000
        // need 120 + 500 + 2000 = 2620 gold.
        const int PURSE = 500;
        if (!Buildings(BuildType.Market).Any()) return null;
        // Without market data the loop runs over an empty list. A slot is considered only if it
        // holds exactly one entry of goods.
        foreach (var stall in moduleTownMarket.GetMarketData()?.slotsList ?? [])
            if (stall.goodsInfo is [var goods]
                    && moduleTpl.GetMarketItemTpl(goods.id) is { itemId: "1501", financeType: QMConfig.PRICE_TYPE_MONEY }
                    && goods.num * goods.price is var price && Gold >= price + PURSE + (NextShip?.money ?? 0))
                return Try($"market {stall.slotIndex}", 4, () => moduleTownMarket.BuyMarketGoods(stall.goodsId, stall.slotIndex, price));
        return null;
    }

    // ---- goods that are missing

    IEnumerator? Work(IEnumerable<int> missing)
    {
        // The order of the list is the priority: an item that can't be made now is skipped, and
        // the first that gives a step ends the search.
        foreach (int item in missing)
        {
            if (!CanGet(item)) continue;
            var inputs = InputsOf(item);
            // An item without inputs is skipped here; Sow and Gather are the ways to get things
            // from fields and from the map.
            if (!inputs.Any() || MakerOf(item) is not { } house || !Owns(inputs)) continue;
            var row = MapBuildingConfig.GetRow(house.resource_id)!;
            // The house is full once the work in progress reaches its number of places.
            if (moduleProduct.GetProductByItem(house.id, QMConfig.PRODUCT_STATUS_WORK).Count >= moduleProduct.GetPlaces(
                    house.id, house.queue_num, $"{house.resource_id}"))
                continue;
            // Too few free workers rule the house out: with a worker_num of 2, 0 or 1 free skips
            // it. A negative number doesn't count as a lack and lets the work go on.
            if (WorkerDataManager.Instance.GetUsableWorksCountByBuildingId(house.id) is >= 0 and var free && free < row.worker_num)
                continue;
            if (Try($"make {item}", 1, () => moduleProduct.ProductMake(house.id, $"{item}", RecipeOf(item)!.outputType, 0)) is { } work)
                return work;
        }
        return null;
    }

    /// <summary>Makes goods that nobody is waiting for, if there are only a few. The most valuable come first.</summary>
    IEnumerator? WorkAhead() => Work(
        from good in moduleTpl.Sorted<TplOrderItem>()
        orderby good.money descending
        let item = good.id.ToInt()
        where Owned(item) < ENOUGH
        select item);

    IEnumerator? Sow(List<int> missing)
    {
        if (Fields.Ready(empty: true).FirstOrDefault() is not { } field) return null;
        // Crops that can't be had or whose seed costs more than the gold at hand are left out
        // before the choice.
        int[] crops = [.. MapBuildingConfig.GetRow(field.resource_id)!.compose_item_id
            .Where(static crop => CanGet(crop) && ItemConfig.GetRow(crop)!.seed_price <= Gold)];
        // The first missing item that grows here wins. Find gives 0 if there is none, which leads
        // to the choice by stock.
        int crop = missing.Find(crops.Contains);
        // The multiplication comes before ??, so a crop without an order row counts as 1.
        // Otherwise stock times price decides: 4 worth 5 each make 20 and 3 worth 10 each make 30,
        // so the first is sown. A crop with a row but no stock gives 0 and comes before both.
        if (crop == 0) crop = crops.MinBy(static crop => Owned(crop) * moduleTpl.GetOrderItemTpl(crop)?.money ?? 1);
        return Try($"sow {crop}", 0.6f, () => moduleProduct.ProductSeed(field.id, $"{crop}", QMConfig.MAPITEM_TYPE_ITEM));
    }

    /// <summary>
    /// Looks up one object on the map per missing item, in the order of the list, and clears the
    /// first that CanClear accepts. CanClear takes null as well, so an item without a match needs
    /// no check of its own.
    /// </summary>
    IEnumerator? Gather(List<int> missing) =>
        missing
            .Select(static item => Map.GetObjectDataByOutputItem($"{item}", find_in_fog: false, find_fog_first: false, need_no_cd: true))
            .FirstOrDefault(CanClear) is { } thing
            ? Clear(thing)
            : null;

    /// <summary>Whether something can be cleared now. Some things need a tool or a key instead of stamina.</summary>
    static bool CanClear(BaseGameObjectData? thing) => thing is { LeftCost: > 0 } && Map.GetEnoughObjLeftCost(thing, out _, out _);

    IEnumerator Clear(BaseGameObjectData thing)
    {
        // This is an iterator, so the count goes up when the step starts to run; a step that is
        // made but not run leaves it as it is.
        today.Count("clear");
        yield return Map.RequestMine(MapManager.CurMapId, thing.id).AsEnum();
        yield return Wait.Seconds(3.5f * pace);
    }

    /// <summary>Clears whatever stands about, if there is stamina to spare.</summary>
    IEnumerator? Clear() =>
        moduleUser.GetStamina() > PlayerDataManager.Instance.GetCurPowerMax() / 2
            ? Gather([.. moduleTpl.Sorted<TplOrderItem>().Select(static good => good.id.ToInt())
                .Where(static good => good < 1100).OrderBy(Owned)])
            : null;
}
