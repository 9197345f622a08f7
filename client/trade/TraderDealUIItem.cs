namespace Town;

/// <summary>One good that a travelling trader wants.</summary>
public sealed class TraderDealUIItem : Component
{
    const float PALE = 0.6f;

    public Picture tex_icon;

    /// <summary>The price with its coin, and how much the player has of what is wanted.</summary>
    public Node spr_price, spr_price_cion;
    public Text lbl_price, lbl_nums, lbl_sell;
    public Node btn_deal;

    /// <summary>The background of an open deal, and of one that is done.</summary>
    public Node tex_bg1, tex_bg2;

    int _map_trader_id, _trader_id, _deal_index;

    /// <param name="map_trader_id">The trader on the map.</param>
    /// <param name="trader_id">The row that says what the trader wants.</param>
    public void SetData(int map_trader_id, int trader_id, int deal_index)
    {
        _map_trader_id = map_trader_id;
        _trader_id = trader_id;
        _deal_index = deal_index;
        if (MapTraderDataManager.Instance.GetTraderInfoByID(_map_trader_id) is not { } trader
                || moduleTpl.GetOrderBusinessmanTpl(_trader_id) is not { } order)
            return;
        bool isSpecial = _deal_index == RespCommon.OrderBusinessmanInfo.SPECIAL;
        string item = isSpecial ? order.specialId : order.itemIds[_deal_index];
        int left = (isSpecial ? order.specialNum : order.itemNums[_deal_index]) - trader.SaleInfoes[_deal_index];
        bool isOpen = left > 0 && !(isSpecial && Now >= trader.EndTime);
        foreach (var piece in (Node[])[tex_icon.Node, spr_price, spr_price_cion, lbl_price.Node, lbl_nums.Node, btn_deal, tex_bg1])
            piece.SetActive(isOpen);
        tex_bg2.SetActive(!isOpen);
        Node.OnTap((Action?)null);
        if (!isOpen) return;

        int held = BagDataManager.Instance.GetItemCountById(item.ToInt()),
            coin = Array.IndexOf(order.specialRewardTypes, QMConfig.MAPITEM_TYPE_FINANCE);
        bool canSell = isSpecial ? held >= left : held > 0;
        btn_deal.SetActive(canSell);
        btn_deal.OnTap(Sell);
        Node.PointsTo(btn_deal, without: () =>
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.trader.missing", new BagItemData(item.ToInt()).Name), "trader" + item));
        int sold = canSell ? Math.Min(held, left) : left; // the trader takes what there is
        lbl_sell.Value = UtilsFunc.I18n("ui.trader.sell", sold);
        if (!isSpecial) lbl_price.Value = $"{order.itemPrices[_deal_index] * sold}";
        else if (coin >= 0) lbl_price.Value = $"{order.specialRewardNums[coin]}";
        tex_icon.SetTexture(new BagItemData(item.ToInt()).icon);
        tex_icon.Color = tex_icon.Color with { A = canSell ? 1 : PALE };
        moduleView.BindTipsForItem(tex_icon.Node, item);
        lbl_nums.Value = $"{held}/{left}";
        lbl_nums.Color = canSell ? SettingConfig.Instance.FullColor : SettingConfig.Instance.LackColor;
    }

    void Sell()
    {
        QuickTaps.IgnoreTapsBelow(btn_deal); // below it, the card says what is missing now
        moduleOrder.BusinessmanOrderSubmit($"{MapManager.CurMapId}", $"{_map_trader_id}", _deal_index).Forget();
    }
}
