namespace Town;

// Using, selling and buying items. The bag itself only changes when the server reports it.
public partial class ModuleItem
{
    /// <summary>Returns what one piece of an item costs; null if it isn't sold.</summary>
    public RespCommon.FinanceInfo? GetItemPriceByItemId(object? itemId) =>
        Prices.Each(moduleTpl.GetGoodsTpl(moduleTpl.GetItemTpl(itemId)?.goodsId));

    public int GetItemPrice(int count, float unitPrice) => Prices.Total(count, unitPrice);

    /// <summary>Whether the player can buy an item for gems yet. It may need a level, or a building at home.</summary>
    public bool CheckBuyGoods(object itemId) =>
        ItemConfig.GetRow($"{itemId}".ToInt()) is { level: not 0 } item
        && PlayerDataManager.Instance.Player is { } player && player.Level >= item.unlock
        && moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), item.buildLimit);

    public Task<bool> ItemUse(string gid, int amount, string param = "") => amount < 1
        ? Task.FromResult(false)
        : Ask(new ReqUseItem(gid, amount, param == "" ? null : param));

    public Task<bool> ItemSell(string gid, int amount) =>
        amount < 1 || GetItemByGid(gid)?.stack < amount ? Task.FromResult(false) : Ask(new ReqSellItem(gid, amount));

    /// <summary>Buys what a recipe or a building still lacks, for gems. Does nothing if nothing is lacking any more by then.</summary>
    public Task<bool> BuyMissing(IReadOnlyList<int> ids, IReadOnlyList<int> counts) =>
        counts.Any(static count => count > 0) ? Ask(Purchase(ids, counts)) : Task.FromResult(false);

    static ReqBuyMissingIngredients Purchase(IReadOnlyList<int> ids, IReadOnlyList<int> counts) =>
        new([.. ids.Zip(counts).Where(static item => item.Second > 0)
            .Select(static item => new RespCommon.ItemInfo { itemId = $"{item.First}", count = item.Second })]);

    /// <summary>Asks whether to buy what is missing of an item, for gems, but not again while that is on its way.</summary>
    /// <param name="missing">Counts it anew: some may come before the player agrees.</param>
    public void OfferMissing(int id, Func<int> missing, int price)
    {
        if (!moduleNet.IsWaiting(Purchase([id], [missing()]))) CostGemConfirmView.Show(price, () => BuyMissing([id], [missing()]).Forget());
    }

    public async Task<bool> BuyGoods(object goodsId, int count)
    {
        if (count < 1 || moduleTpl.GetGoodsTpl(goodsId) is null) return false;
        if (await moduleNet.SendOnceAsync(new ReqBuyGoods($"{goodsId}", count)) is not { } reply) return false;
        if (moduleTpl.GetGoodsTpl(goodsId) is { financeType: QMConfig.PRICE_TYPE_SUPERMONEY } sold)
            moduleAnalyze.ItemBuy(sold.itemId, count, GetItemPrice(count, sold.financeNum));
        if (reply.worker is not null) ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.buyworkersuccess"), oneBtn: true);
        if (reply.dropOut is not null)
            BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(BagDataManager.IN_A_WINDOW), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }

    /// <summary>Sends a request. The same one isn't sent again before the answer has arrived, however often the player taps.</summary>
    static Task<bool> Ask(Request request) => moduleNet.SendOnceAsync(request);

    // ---- the item that speeds workshops up

    public TplItem? GetSpeedupComposeItemTpl() => moduleTpl.GetItemTpl(Settings.ProductionSpeedTimeItemId);

    public int GetSpeedupComposeItemCount() => GetItemCount(Settings.ProductionSpeedTimeItemId);

    /// <summary>Returns how many of these items skip a number of seconds; -1 if there is no such item.</summary>
    public int GetNeedSpeedupComposeItemCount(int remainTime) => SpeedTime is > 0 and var each ? Prices.ItemsFor(remainTime, each) : -1;

    /// <summary>Returns how many seconds a number of these items skips; -1 if there is no such item.</summary>
    public int GetSpeedupComposeItemTime(int count) => SpeedTime is > 0 and var each ? count * each : -1;

    int SpeedTime => GetSpeedupComposeItemTpl()?.speedTime ?? 0;
}
