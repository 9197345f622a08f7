namespace Town;

/// <summary>A stall whose goods cost gems: what it sells, for how much, and how much cheaper that is than usual.</summary>
public sealed class TownMarketBuyView : LayoutBase
{
    const int FLIGHTS_APART = 200, PARCEL_COMES = 500; // milliseconds

    public Node mask, btn_close, btn_help, btn_buy;
    public Picture[] icon_items;
    public Text[] lbl_item_count;
    public Text lbl_desc, lbl_oldprice, lbl_diamond_count;
    public Node bg_limit;

    MarketData? _marketData;

    /// <summary>When the goods that are shown go. It is kept here because the record moves on to the next time.</summary>
    int _refreshTime;

    /// <param name="isOne">Whether the stall sells a single good.</param>
    /// <param name="callback">Runs after the purchase, instead of letting the goods fly to the bag.</param>
    /// <param name="target">Where the flying goods start.</param>
    public static void Show(MarketGridData gridData, bool isOne, Action? callback, Node? target) =>
        Open<TownMarketBuyView>(view => view.SetData(gridData, isOne, callback, target), about: gridData);

    public void SetData(MarketGridData stall, bool isOne, Action? callback, Node? target)
    {
        var discount = moduleActivity.GetLimitTownMarketScheduleData();
        bg_limit.SetActive(discount is not null);
        _marketData = moduleTownMarket.GetMarketData();
        _refreshTime = _marketData?.refreshTime ?? 0;
        int price = 0, old = 0;
        for (int i = 0; i < icon_items.Length; i++)
        {
            icon_items[i].Node.Parent!.SetActive(i < stall.goodsInfo.Length);
            if (i >= stall.goodsInfo.Length || moduleTpl.GetMarketItemTpl(stall.goodsInfo[i].id) is not { } row) continue;
            var goods = stall.goodsInfo[i];
            icon_items[i].SetTexture(ItemConfig.GetRow(row.itemId.ToInt())?.icon);
            lbl_item_count[i].Value = $"x{goods.num}";
            moduleView.BindTipsForItem(icon_items[i].Node, row.itemId);
            price += goods.num * goods.price;
            old += goods.num * row.oldPrice;
        }
        int percent = stall.goodsInfo is [var first, ..] && moduleTpl.GetMarketItemTpl(first.id) is { oldPrice: > 0 and var before }
            ? first.price * 100 / before
            : 0;
        string saving = UtilsFunc.GetDiscountString(percent);
        lbl_desc.Value = discount is not null ? UtilsFunc.I18n("ui.market.discount.limit", saving)
            : isOne ? UtilsFunc.I18n("ui.market.discount.desc2", saving)
            : UtilsFunc.I18n("ui.market.discount.desc1");
        lbl_oldprice.Value = $"{old}";
        lbl_diamond_count.Value = $"{price}";
        var from = target?.Position ?? default;
        btn_buy.OnTap(() => CostGemConfirmView.Show(price, () => Buy(stall, price, callback, from).Forget()));
        btn_help.OnTap(static () => HelpItemView.Show("ui.market.help", ""));
    }

    async Task Buy(MarketGridData slot, int price, Action? callback, Vector3 from)
    {
        if (await HideIf(moduleTownMarket.BuyMarketGoods(slot.goodsId, slot.slotIndex, price)) is not { } drop) return;
        var row = moduleTpl.GetMarketGoodsTpl(slot.goodsId);
        moduleAnalyze.ItemBuy("小镇市场 - " + row?.name, slot.goodsInfo is [var one] ? one.num : 1, price);
        if (callback is not null) callback();
        else if (moduleActivity.GetLimitTownMarketScheduleData()?.actTpl?.marketLibId == row?.libId)
        {
            await Delay(PARCEL_COMES);
            TownMarketItemRewardAnimView.Show(slot, drop, isLimit: true);
        }
        else
            foreach (var item in drop.ItemDrops)
            {
                TownMarketSlotItem.Fly(item.ItemId, item.ItemNum, from);
                await Delay(FLIGHTS_APART);
            }
    }

    /// <summary>Closes the window when its goods are no longer for sale.</summary>
    protected override void Update()
    {
        if (_marketData is not null && Now >= _refreshTime) Expire();
    }
}
