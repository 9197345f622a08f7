namespace Town;

/// <summary>Everything that is being made in the player's buildings, as the server tells it. Each topic has a file.</summary>
public sealed partial class ModuleProduct : ModuleBase
{
    public const string
        EVENT_PRODUCT_MAKE = nameof(EVENT_PRODUCT_MAKE),
        EVENT_COMPOSE_TIMES_LIMIT = nameof(EVENT_COMPOSE_TIMES_LIMIT); // its argument is always true

    readonly Dictionary<string, RespCommon.ProductInfo> _dictProduct = [];

    /// <summary>Fields and products whose request has no answer yet.</summary>
    readonly HashSet<string> _seedItems = [], _harvestIds = [];

    /// <summary>What was ordered while the server hasn't yet said that it is being made.</summary>
    readonly List<RespCommon.ProductInfo> _orders = [];

    /// <summary>The research that is under way; null for none.</summary>
    RespCommon.GraduateInfo? _graduateInfo;

    readonly Dictionary<int, RespCommon.WorkerInfo> _dictWorker = [];
    readonly List<RespCommon.RespTempQueue> _tempQueueList = [];

    // Both by map and kind of building.
    readonly Dictionary<string, int> _dictBuildingFreeSpeed = [];
    readonly Dictionary<string, Dictionary<int, int>> _dictComposeTimes = [];

    /// <summary>Grows with every piece of news about production, so that windows can tell whether anything has changed.</summary>
    public int Changes { get; private set; }

    /// <summary>Whether the player has harvested a field since logging in.</summary>
    public bool HasReaped { get; set; }

    public override void Init()
    {
        WatchState<RespProductUpdate>(_OnProductUpdate);
        WatchState<RespUpdateGraduate>(_OnGraduateUpdate);
        WatchState<RespWorkerUpdate>(_OnWorkerUpdate);
        WatchState<RespCommon.RespTempQueue>(_OnTempQueueUpdate);
        WatchEvent(moduleMap, ModuleMap.EVENT_MAP_ENTER, (_, _) => _NotifyProductUpdate());
    }

    public override void ClearUserCache()
    {
        _dictProduct.Clear();
        _seedItems.Clear();
        _harvestIds.Clear();
        _orders.Clear();
        _dictWorker.Clear();
        _tempQueueList.Clear();
        _dictBuildingFreeSpeed.Clear();
        _dictComposeTimes.Clear();
        HasReaped = false;
        _graduateInfo = null;
    }

    /// <summary>Loads what is being made. Buildings hear of it once the map has been entered.</summary>
    public override Task<bool> OnGameInit() => Load(
        For(new ReqGetProductList(), reply => { foreach (var product in reply?.list ?? []) _UpdateProduct(product); }),
        For(new ReqGetGraduateData(), reply => { if (reply is { isOpen: true, data: { } research }) _UpdateGraduateInfo(research); }),
        For(new ReqGetWorkerList(), reply =>
        {
            foreach (var worker in reply?.list ?? []) _UpdateWokerInfo(worker);
            _NotifyWorkerUpdate();
        }),
        For(new ReqGetComposeTempQueueData(), reply => _tempQueueList.AddRange(reply?.data ?? [])),
        For(new ReqGetBuildingFreeSpeedData(), reply => _HandBuildFreeSpeed(reply?.data ?? [])),
        For(new ReqGetBuildingComposeTimesData(), reply => _HandBuildBuildingComposeTimes(reply?.data ?? [])));

    void _UpdateProduct(RespCommon.ProductInfo product)
    {
        if (!_dictProduct.ContainsKey(product.gId) && _orders.FindIndex(IsOrder) is >= 0 and var index) _orders.RemoveAt(index);
        _dictProduct[product.gId] = product;

        bool IsOrder(RespCommon.ProductInfo order) =>
            (order.mapId, order.itemId, order.resourceId) == (product.mapId, product.itemId, product.resourceId);
    }

    void _RemoveProduct(string gId) => _dictProduct.Remove(gId);
}
