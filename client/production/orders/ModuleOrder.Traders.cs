namespace Town;

// Travelling traders, who stand on a map and buy.
public partial class ModuleOrder
{
    public const string ORDER_BUSINESSMAN_INFO_UPDATE = nameof(ORDER_BUSINESSMAN_INFO_UPDATE);

    /// <summary>The traders, by their id on the map.</summary>
    readonly Dictionary<string, RespCommon.OrderBusinessmanInfo> _dictOrderBusinessman = [];

    /// <summary>Takes over all traders of the map that was just entered.</summary>
    public void OrderBusinessmanInfoUpdateAll(RespCommon.OrderBusinessmanInfo[] list)
    {
        _dictOrderBusinessman.Clear();
        foreach (var trader in list) _dictOrderBusinessman.TryAdd(trader.itemId, trader);
        DispatchEvent(ORDER_BUSINESSMAN_INFO_UPDATE);
    }

    void _OnUpdateOrderBusinessman(RespOrderBusinessman news)
    {
        if (news.data is not { } trader) return;
        _dictOrderBusinessman[trader.itemId] = trader;
        DispatchEvent(ORDER_BUSINESSMAN_INFO_UPDATE);
    }

    public RespCommon.OrderBusinessmanInfo? GetOrderBusinessManInfo(int itemId) => _dictOrderBusinessman.GetValueOrDefault($"{itemId}");

    /// <summary>Sells a trader one of the goods on their list.</summary>
    /// <param name="index">The index of the good; 4 is the special one.</param>
    public async Task<bool> BusinessmanOrderSubmit(string mapId, string itemId, int index)
    {
        if (!await Sell(new ReqSubmitOrderBusinessman(mapId, itemId, index))) return false;
        moduleAnalyze.ReportNpcOrderSubmit(mapId, moduleMap.GetMapItem(itemId), TraderOf(itemId), index);
        return true;
    }

    /// <summary>Collects the reward of a trader who has got everything.</summary>
    public async Task<bool> BusinessmanOrderGetReward(string mapId, string itemId)
    {
        if (!await Sell(new ReqGetOrderBusinessmanReward(mapId, itemId))) return false;
        moduleAnalyze.ReportNpcOrderReward(mapId, moduleMap.GetMapItem(itemId), TraderOf(itemId));
        return true;
    }

    static async Task<bool> Sell(Request<RespGetCommonReward> request)
    {
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return false;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }

    static int TraderOf(string itemId) => MapManager.Instance.GetGameObjectData(itemId.ToInt())?.trader_id ?? 0;
}
