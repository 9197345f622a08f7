/*
 * Takes requests to make goods in workshops and manages the places in their queues. Make checks
 * the recipe, level, room and workers through Workshop, then pays and queues the product behind
 * those still being made. Places are either bought, which raises the building's queueNum, or lent
 * until an end time, which WorkshopState keeps apart by map and building. When a building leaves
 * its map, KeepPlaces remembers it, and RestorePlaces later passes its places to one with the same
 * resourceId.
 */
namespace Town.Server;

/// <summary>Making goods in workshops. One is made after the other.</summary>
public static class WorkshopRequests
{
    [Request<ReqMake>]
    static void Make(Account account, string mapId, string itemId, string resourceId)
    {
        var workshop = Workshop.Of(account, mapId, itemId);
        // PiecesOf is 0 for a good that this workshop doesn't offer now, for instance one that has
        // given way to another.
        if (workshop.PiecesOf(resourceId) == 0 || account.Tables.Row<TplCompose>(resourceId) is not { } recipe)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (!IsKnown(account, resourceId)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (workshop.IsFull || !workshop.HasWorkers) throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayAll(recipe.costIds, recipe.costNums, Causes.Make);
        // Work starts when the last product ends, or now if the queue is empty or done. At time
        // 1000, with the last product ending at 1060 and a recipe of 30 seconds, Produce gets 60 +
        // 30 = 90.
        int begin = workshop.Queue.Select(static product => product.endTime).Append(account.Now).Max();
        account.Produce(mapId, itemId, resourceId, recipe.outputType, begin - account.Now + workshop.Seconds(recipe));
        // Counted only once the product is queued, since this number decides when a good gives way
        // to another.
        account.Get<WorkshopState>().Count(account, mapId, workshop.Row.id, resourceId);
    }

    /// <summary>Whether the player's level is high enough for a good.</summary>
    public static bool IsKnown(Account account, string good) =>
        account.Record.level >= (account.Tables.Row<TplItem>(good)?.levelLimit
            ?? account.Need<TplMapBuilding>(good).unlockLevel.FirstOrDefault());

    [Request<ReqAddQueueNum>]
    static void BuyPlace(Account account, string mapId, string itemId)
    {
        var workshop = Workshop.Of(account, mapId, itemId);
        var item = workshop.Item;
        // The first check keeps queueNum a valid index into the prices below. The second counts
        // places from trades but not lent ones, so a loan doesn't stop a purchase.
        if (item.queueNum >= workshop.Row.queueUnlockNeed.Length
            || Making.Places(item.queueNum, account.TradeBuff("queue", mapId, workshop.Row.id), hasExtra: false) >= Making.MOST_PLACES)
            throw new RefusedException(ErrorCodes.NO_MORE);
        // queueNum is the index of the next price, so it may rise only after this: at 2, price [2]
        // is paid and it becomes 3.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, workshop.Row.queueUnlockNeed[item.queueNum], Causes.AddQueueNum);
        item.queueNum++;
        workshop.Map.Change(item);
    }

    [Request<ReqGetComposeTempQueueData>]
    static RespCommonGetData<RespCommon.RespTempQueue> ExtraPlaces(Account account) =>
        new() { data = [.. account.Get<WorkshopState>().extraPlaces] };

    [Favour(QMConfig.AD_LOGIC_COMPOSE_QUEUE)]
    static void LendForAdvert(Account account, Watched watched)
    {
        Workshop.Of(account, watched.MapId, watched.ItemId); // refuses what isn't a workshop
        account.LendPlace(watched.MapId, watched.ItemId, account.Need<TplAdFunction>(QMConfig.AD_LOGIC_COMPOSE_QUEUE).seconds,
            watched.PartitionId);
    }

    [Request<ReqGetBuildingFreeSpeedData>]
    static RespCommon.GetBuildingFreeSpeed FreeHelp(Account account) => new() { data = [.. account.Get<WorkshopState>().freeHelp] };

    [Request<ReqGetBuildingComposeTimesData>]
    static RespCommon.RespBuildingComposeTimesData Pieces(Account account) => new() { data = [.. account.Get<WorkshopState>().pieces] };

    extension(Account account)
    {
        /// <summary>Lends a building one more place, or lends it for longer.</summary>
        public void LendPlace(string mapId, string itemId, int seconds, string partitionId = "")
        {
            var places = account.Get<WorkshopState>().extraPlaces;
            var place = places.Find(place => place.mapId == mapId && place.itemId == itemId && place.partitionId == partitionId);
            if (place is null) places.Add(place = new() { mapId = mapId, itemId = itemId, partitionId = partitionId });
            // Time left is kept: at 1000, a loan until 1200 lent for 300 more seconds runs until
            // 1500, while one that is over runs until 1300.
            place.endTime = Math.Max(place.endTime, account.Now) + seconds;
            account.Push(place);
        }

        /// <summary>Keeps the bought and lent places of a building that leaves its map, for the next one of its kind.</summary>
        public void KeepPlaces(RespCommon.MapItemInfo item, TplMapBuilding row)
        {
            var state = account.Get<WorkshopState>();
            // Only a building with more than its free places, or with a loan in effect, is worth
            // remembering. The loan itself stays in extraPlaces under the old ids, where
            // RestorePlaces looks for it.
            if (item.queueNum > row.FreePlaces || state.HasExtra(account, item, item.queueNum)) state.gone.Add(item);
        }

        /// <summary>Gives a building that comes onto a map the places that were kept from the last one of its kind.</summary>
        public void RestorePlaces(RespCommon.MapItemInfo item)
        {
            var state = account.Get<WorkshopState>();
            // Of several remembered buildings, the one with the highest queueNum is used first.
            if (state.gone.Where(other => other.resourceId == item.resourceId).MaxBy(static other => other.queueNum) is not { } last) return;
            // Each remembered building is used up once, or its places could be handed out again.
            state.gone.Remove(last);
            item.queueNum = last.queueNum;
            if (state.extraPlaces.Find(place => (place.mapId, place.itemId) == (last.mapId, last.itemId)) is not { } lent) return;
            // The loan moves to the new building by its ids alone and keeps its end time.
            lent.mapId = item.mapId;
            lent.itemId = item.itemId;
            account.Push(lent);
        }
    }
}
