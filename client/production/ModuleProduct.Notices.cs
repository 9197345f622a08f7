namespace Town;

// News from the server, passed on to the managers that show it.
public partial class ModuleProduct
{
    void _OnProductUpdate(JObject? body)
    {
        if (Json.Read<RespProductUpdate>(body) is not { } update) return;
        Changes++;
        foreach (var product in update.change ?? []) _UpdateProduct(product);
        foreach (string gId in update.remove ?? []) _RemoveProduct(gId);
        if (!ModuleMap.IsOwnShown) return; // after a visit everything is told again
        // News of fields alone needs no new list of everything.
        if (update is { remove: null, change: { } changed }
                && changed.All(static product => product.mapId == moduleMap.curMapId && product.GetProductType() == TplCompose.Type.Crops))
            foreach (var crop in changed.Where(IsUsed)) CropsDataManager.Instance.UpdateCropsData(crop.AsCropsData());
        else _NotifyProductUpdate();
    }

    void _NotifyProductUpdate()
    {
        if (!moduleMap.hasEntered || !ModuleMap.IsOwnShown) return;
        AnimalDataManager.Instance.RpLiveStockData(_AsPlayerLivestockDataList());
        CropsDataManager.Instance.UpdateCropsData(_AsCropsDataList());
        CsNetworkHandler.RpComposeHandler(AsPlayerComposeList());
    }

    IEnumerable<RespCommon.ProductInfo> ProductsOnMap(TplCompose.Type type) =>
        _dictProduct.Values.Where(product => product.mapId == moduleMap.curMapId && product.GetProductType() == type);

    static bool IsUsed(RespCommon.ProductInfo product) => product.status != QMConfig.PRODUCT_STATUS_IDLE;

    Player.LivestockDataList _AsPlayerLivestockDataList() =>
        new() { LivestockDatas = [.. ProductsOnMap(TplCompose.Type.Livestock).Select(ProductionReplies.AsPlayerLivestockData)] };

    /// <summary>What grows here. Where the player has just sown or harvested, that already counts, before the server confirms it.</summary>
    List<CropsData> _AsCropsDataList() =>
    [
        .. ProductsOnMap(TplCompose.Type.Crops)
            .Where(product => IsUsed(product) && !_seedItems.Contains(product.itemId) && !_harvestIds.Contains(product.gId))
            .Select(ProductionReplies.AsCropsData),
        .. _seedItems.Select(static field => CropsDataManager.Instance.GetCropsData(field.ToInt())).OfType<CropsData>()
    ];

    public Player.ComposeList AsPlayerComposeList() =>
        new() { ComposeItems = [.. ProductsOnMap(TplCompose.Type.Compose).Where(IsUsed).Select(ProductionReplies.AsPlayerComposeItem)] };

    /// <summary>What the workshops of this map are still making.</summary>
    public Player.ComposeList getComposeList()
    {
        int now = Now;
        return new()
        {
            ComposeItems = [.. ProductsOnMap(TplCompose.Type.Compose).Where(product => product.endTime > now)
                .Select(ProductionReplies.AsPlayerComposeItem)]
        };
    }

    // ---- research

    void _OnGraduateUpdate(JObject? body)
    {
        if (Json.Read<RespUpdateGraduate>(body)?.data is { } research) _UpdateGraduateInfo(research);
    }

    /// <summary>Tells of research and workers again when the player comes home from a visit.</summary>
    internal void TellAgain()
    {
        CsNetworkHandler.RpResearchInfoHandler((_graduateInfo ?? new()).AsPlayerGraduateInfo());
        _NotifyWorkerUpdate();
    }

    void _UpdateGraduateInfo(RespCommon.GraduateInfo research)
    {
        _graduateInfo = research.leftCost == 0 ? null : research;
        CsNetworkHandler.RpResearchInfoHandler(research.AsPlayerGraduateInfo());
    }

    // ---- hired workers. Those whose time is over stay in the list: check their time when counting them

    void _OnWorkerUpdate(JObject? body)
    {
        foreach (var worker in Json.Read<RespWorkerUpdate>(body)?.change ?? []) _UpdateWokerInfo(worker);
        _NotifyWorkerUpdate();
    }

    void _UpdateWokerInfo(RespCommon.WorkerInfo worker) => _dictWorker[worker.workerNum] = worker;

    void _NotifyWorkerUpdate() => CsNetworkHandler.RpWorkerListHandler(_AsPlayerUserWorkerList());

    Player.UserWorkerList _AsPlayerUserWorkerList() =>
        new() { UserWorkers = [.. _dictWorker.Values.Select(ProductionReplies.AsPlayerUserWorker)] };

    // ---- places that a building has for a while

    void _OnTempQueueUpdate(JObject? body)
    {
        if (Json.Read<RespCommon.RespTempQueue>(body?["data"]) is not { } lent) return;
        var known = _tempQueueList.FindAll(place =>
            (place.mapId, place.itemId, place.partitionId) == (lent.mapId, lent.itemId, lent.partitionId));
        foreach (var place in known) place.endTime = lent.endTime;
        if (known.Count == 0) _tempQueueList.Add(lent);
    }
}
