/*
 * Copies the server's messages on production, melting, research and workers into Player and map
 * records, turning text ids into numbers on the way. Each conversion stands alone and can be
 * called in any order. GetProductType and AsPlayerLivestockData do more than copy: they look up
 * the building through BuildingAt and write what they work out back into the message, so later
 * readers of the same message see it.
 */
namespace Town;

/// <summary>Turns what the server says of productions, workers and orders into the records that buildings and windows read.</summary>
public static class ProductionReplies
{
    /// <summary>The kind of building that makes this. It follows from the product or, if that isn't known yet or changes each time,
    /// from the first product that the building can make.</summary>
    public static TplCompose.Type GetProductType(this RespCommon.ProductInfo product)
    {
        // A type once found is kept in the message and isn't worked out again, even if resourceId
        // changes later. Unknown isn't kept in that sense: the next call tries again.
        if (product._type != TplCompose.Type.Unknown) return product._type;
        // For a fickle building a set resourceId is passed over on purpose, so the building's
        // first product decides its type.
        bool isKnown = product.resourceId != "" && !AnimalData.IsFickle(BuildingAt(product.itemId)?.id);
        object? output = isKnown ? product.resourceId : FirstOutputOf(product.itemId);
        return product._type = moduleTpl.GetComposeTplByOutput(output)?.type ?? TplCompose.Type.Unknown;

        static string? FirstOutputOf(string itemId) =>
            moduleMap.GetMapItem(itemId)?.resourceType == QMConfig.MAPITEM_TYPE_BUILD
                ? BuildingAt(itemId)?.composeItemIds.FirstOrDefault()
                : null;
    }

    [ForScripts] public static string GetNoteName(this RespCommon.ProductInfo product) =>
        moduleTpl.GetNoteName(product.resourceType, product.resourceId);

    public static Player.ComposeItem AsPlayerComposeItem(this RespCommon.ProductInfo product) => new()
    {
        Id = int.Parse(product.itemId),
        ItemId = int.Parse(product.itemId),
        ResourceId = product.resourceId.ToInt(),
        EndTime = product.endTime,
        ProductionStatus = product.status
    };

    /// <summary>
    /// int.Parse throws on an empty resourceId, so call this only when a crop is set.
    /// </summary>
    public static CropsData AsCropsData(this RespCommon.ProductInfo product) => new()
    {
        item_id = int.Parse(product.itemId),
        crop_id = int.Parse(product.resourceId),
        end_time = product.endTime
    };

    public static Player.LivestockData AsPlayerLivestockData(this RespCommon.ProductInfo product)
    {
        var animals = new Player.LivestockData
        {
            ItemId = int.Parse(product.itemId),
            ProductNum = product.storageNum,
            TotalProductNum = product.productCount,
            ResourceId = moduleMap.GetMapItem(product.itemId) is { } place ? int.Parse(place.resourceId) : 0,
            GId = product.gId
        };
        // When idle, or without a recipe, LastProductStartTime keeps its default.
        if (product.status == QMConfig.PRODUCT_STATUS_IDLE || moduleTpl.GetComposeTplByOutput(product.resourceId) is not { } recipe)
            return animals;
        bool isDone = product.status == QMConfig.PRODUCT_STATUS_DONE;
        // Written into the message, so that converting it again gives the same end and not a later
        // Now.
        if (product.endTime == 0 && isDone) product.endTime = Now;
        // The start is counted back from the end: with endTime 1000, costTime 300 and ratio 0.5 it
        // is 1000 - 150 = 850. A missing building counts as ratio 1. Finished products still in
        // storage leave the start unset.
        if (product.endTime > 0 && !(isDone && product.storageNum > 0))
            animals.LastProductStartTime = product.endTime - (int)((BuildingAt(product.itemId)?.composeTimeRatio ?? 1f) * recipe.costTime);
        return animals;
    }

    public static Player.MeltItem AsPlayerMeltItem(this RespCommon.MeltItemData melting) => new()
    {
        ItemId = int.Parse(melting.itemId),
        CurrentQueue = melting.currQueue,
        CurrentQueuePoint = melting.currQueuePoint,
        EndTime1 = melting.endTime1,
        EndTime2 = melting.endTime2,
        EndTime3 = melting.endTime3
    };

    public static Player.GraduateInfo AsPlayerGraduateInfo(this RespCommon.GraduateInfo research) => new()
    {
        ResourceId = research.resourceId.ToInt(),
        EndTime = research.endTime,
        LeftCost = research.leftCost
    };

    public static Player.UserWorker AsPlayerUserWorker(this RespCommon.WorkerInfo workers) =>
        new() { WorkerNum = workers.workerNum, Timestamp = workers.expireTime };

    /// <summary>
    /// Null if nothing with this id is on the map or it has no building template; callers must have
    /// a fallback.
    /// </summary>
    static TplMapBuilding? BuildingAt(string itemId) => moduleTpl.GetMapBuildingTpl(moduleMap.GetMapItem(itemId)?.resourceId);
}
