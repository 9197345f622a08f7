namespace Town;

/// <summary>Orders of every kind: on the board of the town, on other maps, of travelling traders and of the merchant ship.</summary>
public sealed partial class ModuleOrder : ModuleBase
{
    /// <summary>The orders, by place on the board.</summary>
    readonly Dictionary<string, RespCommon.OrderData> _dictMapOrder = [];

    public override void Init()
    {
        WatchState<RespUpdateOrderBoard>(news =>
        {
            if (news.data is not { } order) return;
            _dictMapOrder[order.orderIdx] = order;
            NotifyOrderBoardUpdate();
        });
        WatchState<RespUpdateOrderShip>(_OnUpdateOrderShip);
        Watch<RespOrderBusinessman>(_OnUpdateOrderBusinessman);
        Watch<RespCommon.OrderMapData>(order => ChangeMapOrders(order, _orderMapTplIds.Add), "updateOrderMap");
        Watch<RespCommon.OrderMapData>(order => ChangeMapOrders(order, id => _orderMapTplIds.Remove(id)), "removeOrderMap");
    }

    public override void ClearUserCache()
    {
        _dictMapOrder.Clear();
        _dictOrderBusinessman.Clear();
        _orderMapTplIds.Clear();
        _respOrderShip = null;
    }

    public override Task<bool> OnGameInit() => Load(
        For(new ReqGetOrderBoardData(), reply =>
        {
            foreach (var order in reply?.data ?? []) _dictMapOrder[order.orderIdx] = order;
            NotifyOrderBoardUpdate();
        }),
        For(new ReqGetOrderShipData(), StoreShip));

    // ---- the board of the town

    /// <summary>The order at a place of the board.</summary>
    public RespCommon.OrderData? GetMapOrderData(int idx) => _dictMapOrder.GetValueOrDefault($"{idx}");

    /// <summary>Hands over the goods. The next order comes by itself, the rewards are shown by the caller.</summary>
    /// <param name="autoBuy">Whether gems pay for what is missing.</param>
    public async Task<RespGetCommonReward?> MapOrderSubmit(int idx, bool autoBuy)
    {
        string tplId = GetMapOrderData(idx)?.orderTplId ?? "";
        if (await moduleNet.SendOnceAsync(new ReqSubmitOrderBoard($"{idx}", autoBuy)) is not { } reply) return null;
        moduleAnalyze.ReportMapOrderSubmit(moduleMap.curMapId, tplId, autoBuy);
        modulePayment.RefreshCheckCountDown();
        return reply;
    }

    /// <summary>Throws an order away.</summary>
    public Task<bool> MapOrderDelete(int idx) => moduleNet.SendOnceAsync(new ReqDeleteOrderBoard($"{idx}"));

    /// <summary>Brings the next order now, in return for gems.</summary>
    public Task<bool> MapOrderRefresh(int idx) => moduleNet.SendOnceAsync(new ReqRefreshOrderBoard($"{idx}"));

    /// <summary>Hands the orders of the current map to the windows: those of the board, or of another map.</summary>
    public void NotifyOrderBoardUpdate()
    {
        IEnumerable<Player.OrderInfo> orders = !moduleMap.hasEntered || moduleMap.IsHomeMap()
            ? _dictMapOrder.Values.OrderBy(static order => order.orderIdx.ToInt()).Select(OrderReplies.AsPlayerOrderInfo)
            : _orderMapTplIds.Select(moduleTpl.GetOrderMapTpl).OfType<TplOrderMap>().Select(RowExtensions.AsPlayerOrderInfo);
        OrderBoardDataManager.Instance.RpOrderBoardList(new() { OrderBoardItems = [.. orders] });
    }
}
