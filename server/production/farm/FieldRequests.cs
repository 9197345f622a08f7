/*
 * Sows crops, and fills the fields of a new town with ripe ones. Seed checks field, crop and
 * level, takes the price and begins a product, which HarvestRequests later hurries or collects.
 * Ripen begins such products without price or waiting.
 */
namespace Town.Server;

/// <summary>Sowing. Reaping is collecting, as with everything that is made.</summary>
static class FieldRequests
{
    [Request<ReqSeed>]
    static void Seed(Account account, string mapId, string itemId, string resourceId)
    {
        var (_, _, row) = PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_FIELD);
        if (!row.composeItemIds.Contains(resourceId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (account.Need<TplItem>(resourceId).levelLimit > account.Record.level) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // A ripe crop occupies its field until it is collected. This stands before the payment, so
        // a refusal costs nothing.
        if (account.ProductsOf(mapId, itemId).Any()) throw new RefusedException(ErrorCodes.NO_MORE);
        var recipe = account.Need<TplCompose>(resourceId);
        foreach (var (currency, price) in recipe.costIds.Zip(recipe.costNums)) account.PayFinance(currency, price, Causes.Seed);
        account.Produce(mapId, itemId, resourceId, recipe.outputType, Making.FarmSeconds(row.composeTimeRatio, recipe.costTime));
        account.Did(Deeds.Seed, mapId, resourceId);
    }

    /// <summary>Somebody has sown the first fields before the player came.</summary>
    [Prepared("new")]
    static void Ripen(Account account)
    {
        if (account.Tables.Sorted<TplMap>().Length == 0) return; // a server without a world
        var town = PlayerMap.Home(account);
        // Zero seconds make the end time now, and Harvest refuses only later ones, so these crops
        // can be reaped at once.
        foreach (var field in town.BuildingsOf(QMConfig.LOGIC_TYPE_FIELD))
            account.Produce(town.Id, field.itemId, account.Need<TplMapBuilding>(field.resourceId).composeItemIds[0],
                QMConfig.MAPITEM_TYPE_ITEM, 0);
    }
}
