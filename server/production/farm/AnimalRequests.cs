/*
 * Empties storage and nests, lets worn-out animals go for gold and hurries those at work. Barnyard
 * does the producing: the collecting methods settle it first, so that storage and counts are up to
 * date, then take the goods and settle again, so that whatever stood still for lack of room goes
 * on. Animals and hives keep finished goods in the storageNum of their product, while birds lay
 * into the output of a shared nest. Find looks up building and product for requests that name one
 * building.
 */
namespace Town.Server;

/// <summary>Collecting what animals, hives and huts have made, and making them hurry.</summary>
static class AnimalRequests
{
    [Request<ReqGetStorage>]
    static RespCommonDropOut Collect(Account account, string mapId, string itemId)
    {
        // Settling comes before Find, as it raises storageNum and creates the product of a worker
        // that has none yet.
        Barnyard.Settle(account, account.Now + 1);
        var (row, product) = Find(account, mapId, itemId);
        if (product.storageNum < 1) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // Counted before storageNum is cleared, because PiecesIn multiplies by it.
        int pieces = PiecesIn(account, row, product);
        product.storageNum = 0;
        account.TellProducts(product);
        Barnyard.Settle(account, account.Now);
        var rewards = account.Give([product.resourceId], [pieces], [QMConfig.MAPITEM_TYPE_ITEM], Causes.GetStorage);
        account.Did(Deeds.Pick, mapId, product.resourceId, pieces);
        return new() { itemId = itemId, dropOut = rewards, adChestEndTime = account.DropAdChest() };
    }

    /// <summary>How many pieces of a product wait to be collected.</summary>
    public static int PiecesIn(Account account, TplMapBuilding row, Products.Product product)
    {
        // Storage counts rounds, not pieces: 2 rounds of 3 pieces make 6.
        int pieces = product.storageNum * Making.Pieces(row.composeItemIds, row.composeItemNums, product.resourceId);
        // The research bonus goes to livestock that makes one fixed thing; animals with surprises,
        // and hives, get the plain number.
        return row.logic == QMConfig.LOGIC_TYPE_LIVESTOCK && Barnyard.Surprises(account, row) is []
            ? Making.WithBonus(pieces, account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_LIVESTOCK))
            : pieces;
    }

    [Request<ReqGetEggs>]
    static RespCommonDropOut CollectEggs(Account account, string mapId)
    {
        Barnyard.Settle(account, account.Now + 1);
        var town = PlayerMap.Open(account, mapId);
        // A nest that is missing, unfinished or empty is answered with TOO_EARLY alike.
        var nest = town.BuildingsOf(QMConfig.LOGIC_TYPE_POULTRYHOUSE)
                .FirstOrDefault(static nest => nest is { IsFinished: true, output.Count: > 0 })
            ?? throw new RefusedException(ErrorCodes.TOO_EARLY);
        // The output maps a bird's building id to how often it has laid. Birds that lay the same
        // thing are added up before the bonus: 3 rounds of 1 piece and 2 rounds of 2 make 7, and
        // the bonus is reckoned on 7. A bird whose row isn't found is left out.
        var eggs = from laid in nest.output
                   let bird = account.Recall<TplMapBuilding>(laid.Key)
                   where bird is not null
                   group laid.Value * Making.Pieces(
                       bird.composeItemIds, bird.composeItemNums, bird.composeItemIds[0]) by bird.composeItemIds[0] into same
                   select (Id: same.Key,
                       Pieces: Making.WithBonus(same.Sum(), account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_LIVESTOCK)));
        // Fixed here, because the query would otherwise run again at each use below.
        var found = eggs.ToArray();
        nest.output = [];
        town.Change(nest);
        Barnyard.Settle(account, account.Now); // hens that had to wait lay now
        var rewards = account.Give([.. found.Select(static egg => egg.Id)], [.. found.Select(static egg => egg.Pieces)],
            [.. found.Select(static _ => QMConfig.MAPITEM_TYPE_ITEM)], Causes.GetEggs);
        foreach (var (id, pieces) in found) account.Did(Deeds.Pick, mapId, id, pieces);
        return new() { itemId = nest.itemId, dropOut = rewards, adChestEndTime = account.DropAdChest() };
    }

    /// <summary>Lets an animal go that has worked long enough. It leaves what the next one costs.</summary>
    [Request<ReqGetGoldBuilding>]
    static RespCommonItemDrop TakeGold(Account account, string mapId, string itemId)
    {
        Barnyard.Settle(account, account.Now + 1);
        var (row, product) = Find(account, mapId, itemId);
        // A totalCost of zero means that the animal doesn't wear out. With 20, it may go once it
        // has finished 20 rounds and its storage is empty, since stored goods would vanish with
        // the product.
        if (row.totalCost == 0 || product.productCount < row.totalCost || product.storageNum > 0)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        var town = PlayerMap.Of(account, mapId);
        account.EndProduct(product.gId);
        town.Remove(itemId);
        // Counted after Remove, so the animal itself isn't among them: of three alike, two are
        // left to set the price.
        int left = town.BuildingsOf(row.logic).Count(other => other.resourceId == row.id);
        int gold = BuildingTrade.Price(row.price, row.maxNum, BuildingTrade.Limit(row.unlockLevel, row.maxNum, account.Record.level), left);
        account.Give(QMConfig.ITEM_MONEY, gold, Causes.GetGoldBuilding);
        return new() { itemDrop = [new() { itemId = QMConfig.ITEM_MONEY, count = gold }] };
    }

    [Request<ReqSpeedUpAnimal>]
    static void Hurry(Account account, string mapId, string itemId, int costType)
    {
        var (row, product) = Find(account, mapId, itemId);
        int left = product.endTime - account.Now;
        // An end time of zero means that nothing is being made, for lack of feed, say. The time
        // left is then negative, so without this check the request would pass as done already.
        if (product.endTime == 0) throw new RefusedException(ErrorCodes.NO_MORE);
        if (left <= 0) return; // done already: nobody pays
        float full = row.composeTimeRatio * account.Need<TplCompose>(row.composeItemIds[0]).costTime;
        // Items cost a flat number, while the gem price takes the time left into account. A row
        // value of zero closes that way of paying.
        if (costType == Making.BY_ITEMS && row.HurryItems > 0)
            account.Pay(account.Settings.LiveStockSpeedUpItemId, row.HurryItems, Causes.SpeedUpAnimal);
        else if (costType == Making.BY_GEMS && row.composeSuperMoneySpeedUpRatio > 0)
            account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, Making.GemsForAnimals(left, full, row.composeSuperMoneySpeedUpRatio),
                Causes.SpeedUpAnimal);
        else throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // The round isn't counted here. Ending it now makes it due, and Settle books it and tries
        // to begin the next; a bird's round stays due while the nest is full.
        product.endTime = account.Now;
        account.TellProducts(product);
        Barnyard.Settle(account, account.Now);
    }

    /// <summary>
    /// Barnyard keeps one product per worker, so the first one found is the right one.
    /// </summary>
    static (TplMapBuilding Row, Products.Product Product) Find(Account account, string mapId, string itemId)
    {
        var (_, _, row) = PlayerMap.Building(account, mapId, itemId, Barnyard.Workers);
        return (row, account.ProductsOf(mapId, itemId).FirstOrDefault() ?? throw new RefusedException(ErrorCodes.NOT_THERE));
    }
}
