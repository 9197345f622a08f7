/*
 * Hands over products that are done and shortens the time of those that aren't. Harvest checks the
 * end time, counts the pieces, removes the product and gives the goods. Hurry lets PayForCrop,
 * PayItems, PayGems or TakeHelp settle the price and return the seconds it buys, which Hasten then
 * takes off the end times. An advert goes straight to Hasten with the whole time left. The shared
 * state is the account's products, and a changed end time reaches the client through TellProducts.
 */
namespace Town.Server;

/// <summary>Collecting what is done, and finishing sooner what isn't: goods, crops and what animals give.</summary>
static class HarvestRequests
{
    [Request<ReqHarvestProduction>]
    static RespCommonDropOut Harvest(Account account, string productGid)
    {
        var product = account.FindProduct(productGid) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        if (product.endTime > account.Now) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var (_, _, row) = PlayerMap.Building(account, product.mapId, product.itemId);
        bool isCrop = row.logic == QMConfig.LOGIC_TYPE_FIELD;
        int pieces = isCrop
            ? Making.WithBonus(Making.Pieces(row.composeItemIds, row.composeItemNums, product.resourceId),
                account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_FIELD))
            : Workshop.Of(account, product.mapId, product.itemId).PiecesReady(product.resourceId);
        // The product goes before the goods are given, so a repeated request for the same gid
        // finds nothing and ends in NOT_THERE.
        account.EndProduct(productGid);
        var rewards = account.Give([product.resourceId], [pieces], [product.resourceType], Causes.HarvestProduction);
        if (isCrop) account.GiveExperience(1);
        account.Did(isCrop ? Deeds.Pick : Deeds.Produce, product.mapId, product.resourceId, pieces);
        return new() { itemId = product.itemId, dropOut = rewards, adChestEndTime = account.DropAdChest() };
    }

    [Request<ReqSpeedUpProduction>]
    static void Hurry(Account account, string productGid, int costType, string useItemId, int itemAmount)
    {
        var product = account.FindProduct(productGid) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        int left = product.endTime - account.Now;
        if (left <= 0) return; // done already: nobody pays
        var (_, _, row) = PlayerMap.Building(account, product.mapId, product.itemId);
        // Each arm returns the seconds to save. An arm that refuses throws before Hasten runs, so
        // no end time has moved by then. Fields have their own arm for items, which ignores the
        // item and amount the client sent.
        int saved = costType switch
        {
            Making.BY_ITEMS when row.logic == QMConfig.LOGIC_TYPE_FIELD => PayForCrop(account, row, product, left),
            Making.BY_ITEMS => PayItems(account, row, left, useItemId, itemAmount),
            Making.BY_GEMS => PayGems(account, row, product, left),
            Making.FOR_FREE => TakeHelp(account, row, product, left),
            _ => throw new RefusedException(ErrorCodes.IMPOSSIBLE)
        };
        Hasten(account, product, saved);
    }

    /// <summary>Finishes a product sooner. In a workshop everything that waits behind it comes forward, too.</summary>
    static void Hasten(Account account, Products.Product product, int saved)
    {
        // The list must be fixed before the loop, as the filter reads product.endTime, which the
        // loop itself changes. With ends at 100, 160 and 220, and the second hurried at 130 to
        // save 30, the first stays at 100 and the others become 130 and 190.
        var sooner = account.ProductsOf(product.mapId, product.itemId).Where(other => other.endTime >= product.endTime).ToArray();
        foreach (var other in sooner) other.endTime -= saved;
        account.TellProducts(sooner);
    }

    [Favour(QMConfig.AD_LOGIC_COMPOSE_TIME)]
    static void FinishForAdvert(Account account, Watched watched)
    {
        var product = account.FindProduct(watched.ProductGid) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        // The product may have finished while the advert ran: then nothing changes and nothing is
        // refused.
        if (product.endTime > account.Now) Hasten(account, product, product.endTime - account.Now);
    }

    static int PayForCrop(Account account, TplMapBuilding row, Products.Product product, int left)
    {
        // The price follows the pieces without the research bonus that Harvest adds, and buys the
        // whole time left.
        int pieces = Making.Pieces(row.composeItemIds, row.composeItemNums, product.resourceId);
        account.Pay(account.Settings.CultivateSpeedUpItemId,
            Making.ItemsForCrops(pieces, row.composeOutputRatio, account.Need<TplCompose>(product.resourceId).speedUpItemNum),
            Causes.SpeedUpProduction);
        return left;
    }

    /// <param name="itemId">Empty: the usual item, as many as the building takes to finish at once.</param>
    static int PayItems(Account account, TplMapBuilding row, int left, string itemId, int amount)
    {
        if (itemId == "")
        {
            // A building whose row names no number of items is refused here, instead of being
            // finished for nothing.
            if (row.HurryItems < 1) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
            account.Pay(account.Settings.AutoOutputSpeedUpItemId, row.HurryItems, Causes.SpeedUpProduction);
            return left;
        }
        int each = account.Need<TplItem>(itemId).speedTime;
        // The client names the item, so it has to be the one in the settings. A speedTime below
        // one is kept out of the counting that follows.
        if (itemId != account.Settings.ProductionSpeedTimeItemId || amount < 1 || each < 1)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        amount = Math.Min(amount, Prices.ItemsFor(left, each)); // a second may have passed since the client counted
        account.Pay(itemId, amount, Causes.SpeedUpProduction);
        // The last item may reach past the end: 5 items of 60 seconds make 300, but with 250 left,
        // 250 are saved, so the end time doesn't fall before now.
        return Math.Min(amount * each, left);
    }

    static int PayGems(Account account, TplMapBuilding row, Products.Product product, int left)
    {
        var recipe = account.Need<TplCompose>(product.resourceId);
        var kind = recipe.KindFor(account.Tables.Row<TplItem>(product.resourceId));
        int price = Making.GemsFor(kind, row, recipe, product.resourceId, left, account.Settings.ComposeSpeedUpRatio);
        // A price of zero means that gems can't finish this. The check stands before IsFirstTime,
        // so it holds for the free first time as well.
        if (price == 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (!IsFirstTime(account)) account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, price, Causes.SpeedUpProduction);
        return left;
    }

    /// <summary>Whether a story has yet to explain hurrying. Until then it costs nothing.</summary>
    static bool IsFirstTime(Account account) =>
        account.Tables.Row<TplStory>(account.Settings.FreeSpeedItem) is { } story && !account.IsTold(story.id);

    /// <summary>Finishes a product for nothing. Some buildings do so with the first few things.</summary>
    static int TakeHelp(Account account, TplMapBuilding row, Products.Product product, int left)
    {
        // The count belongs to the map and the kind of building, so two buildings of one kind
        // share it. With a freeSpeedTime of 2, counts of 0 and 1 pass and 2 is refused; a building
        // without a parameter row gets no help.
        var help = account.Get<WorkshopState>().HelpOf(product.mapId, row.id);
        if (help.times >= (account.Tables.Row<TplMapBuildingParam>(row.id)?.freeSpeedTime ?? 0))
            throw new RefusedException(ErrorCodes.NO_MORE);
        help.times++;
        return left;
    }
}
