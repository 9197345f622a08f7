namespace Town;

// Making things, collecting them and speeding them up. What changes comes with the server's pushes.
public partial class ModuleProduct
{
    [ForScripts] public const int PAY_ITEMS = Making.BY_ITEMS, PAY_GEMS = Making.BY_GEMS, PAY_FREE = Making.FOR_FREE;

    const float COUNTER_DELAY = 0.3f;

    static string CurMap => moduleMap.curMapId;

    /// <summary>Begins to make something, unless all places are taken or earlier orders need the goods.</summary>
    /// <param name="id">The building, or a part of one.</param>
    /// <param name="buildingTplId">The kind of building, if its pieces are counted; else 0.</param>
    public async Task<bool> ProductMake(object id, string resourceId, int resourceType, int buildingTplId)
    {
        if (moduleMap.GetMapItem($"{id}") is not { } building || moduleTpl.GetComposeTplByOutput(resourceId) is not { } recipe)
            return false;
        int[] coming = [.. GetOrders(id)];
        if (coming.Length >= GetPlaces(id, building.queueNum, building.resourceId)
                - GetProductByItem(id, QMConfig.PRODUCT_STATUS_WORK).Count)
            return false;

        var reserved = CostsOf(coming);
        for (int i = 0; i < recipe.costIds.Length; i++)
            if (moduleUser.GetResCount(recipe.costTypes[i], recipe.costIds[i]) - reserved.GetValueOrDefault(recipe.costIds[i])
                    < recipe.costNums[i])
                return false;

        int globalId = $"{id}".ToInt();
        var order = new RespCommon.ProductInfo { mapId = CurMap, itemId = $"{id}", resourceId = resourceId };
        _orders.Add(order);
        bool isMade = await moduleNet.SendAsync(
            new ReqMake(CurMap, $"{MapManager.GetItemId(globalId)}", resourceId, resourceType, MapManager.GetPartitionId(globalId)));
        _orders.Remove(order);
        Changes++;
        if (!isMade) return false;
        if (buildingTplId > 0) SetBuildingComposeTimes($"{buildingTplId}", resourceId.ToInt());
        moduleAnalyze.ReportCompose(CurMap, building, resourceId, resourceType);
        modulePayment.RefreshCheckCountDown();
        DispatchEvent(EVENT_PRODUCT_MAKE);
        return true;
    }

    static Dictionary<string, int> CostsOf(int[] goods)
    {
        Dictionary<string, int> costs = [];
        foreach (int good in goods)
            if (moduleTpl.GetComposeTplByOutput(good) is { } recipe)
                foreach (var (id, count) in recipe.costIds.Zip(recipe.costNums)) costs[id] = costs.GetValueOrDefault(id) + count;
        return costs;
    }

    public bool IsBeingHarvested(string gId) => _harvestIds.Contains(gId);

    /// <summary>Collects one product.</summary>
    public async Task<bool> ProductHarvest(string gId)
    {
        if (GetProductByGid(gId) is not { } product || !_harvestIds.Add(gId)) return false;
        var reply = await moduleNet.SendAsync(new ReqHarvestProduction(gId));
        _harvestIds.Remove(gId);
        if (reply is null) return false;
        Show(reply.AsAdChestDropOut(BagDataManager.MINED), product.itemId);
        if (MapManager.Instance.GetGameObjectData(reply.itemId.ToInt())?.mBaseGameObject is BuildGameObject building)
            building.UpdateCurrentOutputHuds(ComposeDataManager.Instance.GetFinished(building.GetID()));
        moduleAnalyze.ReportHarvest(CurMap, product, moduleMap.GetMapItem(product.itemId));
        modulePayment.RefreshCheckCountDown();
        return true;
    }

    /// <summary>Lets rewards fly up from the building, if it is on the map.</summary>
    static void Show(Player.DropOut drop, object from)
    {
        if (drop.ItemDrops is not { Count: > 0 }) return;
        if (MapManager.Instance.GetGameObjectData($"{from}".ToInt())?.mBaseGameObject is { } live)
            UIItemAnimationManager.Instance.cache_world_position = live.GetHUDWorldPosition(false);
        BagDataManager.Instance.OnMineOutput(drop, QMConfig.MAPITEM_TYPE_ITEM, null);
    }

    /// <param name="costType"><see cref="Making.BY_ITEMS"/>, BY_GEMS or FOR_FREE.</param>
    /// <param name="useItemId">The item to pay with, in the number of itemAmount; empty where the server knows the price.</param>
    /// <param name="buildingTplId">The kind of building, for Making.FOR_FREE.</param>
    public async Task<bool> ProductSpeedup(string gId, int costType, string useItemId = "", int itemAmount = 0, string buildingTplId = "")
    {
        if (!await moduleNet.SendOnceAsync(new ReqSpeedUpProduction(gId, costType, useItemId, itemAmount))) return false;
        if (costType == Making.FOR_FREE) AddBuildingFreeSpeedTimes(CurMap, buildingTplId);
        return true;
    }

    /// <summary>How many gems finish a product now; 0 when there is nothing to finish.</summary>
    [ForScripts] public int _GetSpeedupCost(string gId)
    {
        if (GetProductByGid(gId) is not { status: QMConfig.PRODUCT_STATUS_WORK } product || moduleNet.sysTime > product.endTime) return 0;
        int left = product.endTime - Now;
        if (moduleTpl.GetMapBuildingTpl(moduleMap.GetMapItem(product.itemId)?.resourceId) is not { } building
            || moduleTpl.GetComposeTplByOutput(product.resourceId) is not { } recipe)
        {
            Log.Error($"there is no price for finishing {product.resourceId} in {product.itemId} early");
            return 0;
        }
        return Making.GemsFor(product.GetProductType(), building, recipe, product.resourceId, left, Settings.ComposeSpeedUpRatio);
    }

    /// <summary>Buys one more place for good.</summary>
    public Task<bool> ProductAddQueue(object id)
    {
        int globalId = $"{id}".ToInt();
        return MapManager.IsPartition(globalId)
            ? moduleNet.SendOnceAsync(new ReqAddPartitionQueueNum(CurMap, $"{MapManager.GetItemId(globalId)}",
                MapManager.GetPartitionId(globalId)))
            : moduleNet.SendOnceAsync(new ReqAddQueueNum(CurMap, $"{id}"));
    }

    // ---- research

    public async Task GraduateResource(object id)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGraduateResource($"{id}"))) return;
        Later(EventConfig.PLAYER_MONEY_CHANGE);
        moduleAnalyze.ReportGraduateResource(CurMap, $"{id}");
    }

    /// <param name="cost">How much stamina to spend on collecting the results.</param>
    public async Task<bool> GraduateMine(int cost)
    {
        if (await moduleNet.SendOnceAsync(new ReqGraduateMine(cost)) is not { } reply) return false;
        moduleAnalyze.ReportGraduateMine(CurMap, cost);
        if (reply.resItems is null) return true;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(BagDataManager.MINED), QMConfig.MAPITEM_TYPE_ITEM, null);
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) Later(EventConfig.PLAYER_POWER_CHANGE);
        return true;
    }

    /// <summary>Sends an event a little later, so that counters change when what flies there arrives.</summary>
    static void Later(string name) => TimerManager.Instance.DelayCallFunc(_ => EventManager.Instance.PostEvent(name), COUNTER_DELAY);
}
