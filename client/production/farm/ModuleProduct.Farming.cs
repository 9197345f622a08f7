/*
 * Sends the requests for fields and animals and, when sowing or collecting succeeds, updates the
 * view and reports it; a failed request returns false before that. Sowing keeps its own set of
 * waiting fields, so different fields can be sown at the same time. Products are looked up here
 * but neither added nor removed.
 */
namespace Town;

// Fields and animals.
public partial class ModuleProduct
{
    /// <summary>Shows a field as the server knows it again, after a request for it has failed.</summary>
    public void RestoreField(int itemId)
    {
        // The product records decide: without a matching crop, the field loses its crop data
        // altogether.
        if (ProductsOnMap(TplCompose.Type.Crops).FirstOrDefault(product => IsUsed(product) && product.itemId == $"{itemId}") is { } product)
            CropsDataManager.Instance.UpdateCropsData(product.AsCropsData());
        else CropsDataManager.Instance.RemoveCropsData(itemId);
    }

    public async Task<bool> ProductSeed(int itemId, string resourceId, int resourceType)
    {
        // Add returns false for a field that is still waiting, so a second call ends here without
        // sending anything.
        if (!_seedItems.Add($"{itemId}")) return false;
        bool isSown = await moduleNet.SendAsync(new ReqSeed(CurMap, $"{itemId}", resourceId, resourceType));
        // Taken out after either answer, so that a refused field can be sown again.
        _seedItems.Remove($"{itemId}");
        if (!isSown)
        {
            MapCameraController.instance.is_planting = false;
            return false;
        }
        // White takes any tint off the field's sprites, inactive ones included.
        if (MapManager.Instance.GetGameObjectData(itemId)?.mBaseGameObject is { } field)
            foreach (var sprite in field.Node.All<SpriteRenderer>(inactiveToo: true)) sprite.Color = Color.White;
        Later(EventConfig.PLAYER_MONEY_CHANGE);
        moduleAnalyze.ReportSeed(CurMap, moduleMap.GetMapItem($"{itemId}"), resourceId, resourceType);
        modulePayment.RefreshCheckCountDown();
        return true;
    }

    /// <summary>Collects all that a building has stored.</summary>
    public async Task<bool> PoultryGetOutput(int itemId)
    {
        // Looked up before the request, as the list may change during the wait. The pattern fits
        // only a building with exactly one product; with none or two, opensBox is false.
        bool opensBox = GetProductByItem(itemId, -1) is [{ resourceType: QMConfig.MAPITEM_TYPE_ITEM } product]
            && moduleTpl.GetItemTpl(ModuleItem.Held(product.resourceId)) is { autoUse: 1, logic: QMConfig.ITEM_LOGIC_OPENBOX };
        if (await moduleNet.SendOnceAsync(new ReqGetStorage(CurMap, $"{itemId}")) is not { } reply) return false;
        bool isCounted = !opensBox && MapManager.Instance.GetGameObjectData(itemId) is not null; // its bubble flies by itself
        Show(isCounted ? reply.AsAdChestDropOut(BagDataManager.MINED) : reply.AsPlayerDropOut(BagDataManager.MINED), itemId);
        moduleAnalyze.ReportGetMilk(CurMap, moduleMap.GetMapItem($"{itemId}"));
        return true;
    }

    public async Task<bool> PoultryGetEggs()
    {
        // The request names the map but no building, so there is no place from which Show could
        // let the eggs fly.
        if (await moduleNet.SendOnceAsync(new ReqGetEggs(CurMap)) is not { } reply) return false;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(BagDataManager.MINED), QMConfig.MAPITEM_TYPE_ITEM, null);
        moduleAnalyze.ReportGetEggs(CurMap);
        return true;
    }

    public async Task<bool> PoultryGetGold(object itemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetGoldBuilding(CurMap, $"{itemId}")) is not { } reply) return false;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(BagDataManager.BOUNCING), QMConfig.MAPITEM_TYPE_ITEM, null);
        moduleAnalyze.ReportGetGold(CurMap, moduleMap.GetMapItem($"{itemId}"));
        return true;
    }

    /// <summary>
    /// Passes the server's answer straight on; unlike ProductSpeedup, it counts no free uses.
    /// </summary>
    public Task<bool> PoultrySpeedup(object itemId, int costType) =>
        moduleNet.SendOnceAsync(new ReqSpeedUpAnimal(CurMap, $"{itemId}", costType));
}
