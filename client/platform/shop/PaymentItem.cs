namespace Town;

/// <summary>An amount of gold or gems that is sold for money. A sale may add something to it a few times.</summary>
public sealed class PaymentItem : Component
{
    public Text lbl_name, lbl_offer, lbl_price, lbl_old, lbl_bonus, lbl_left_times;
    public Picture tex_type, tex_icon;
    public Node btn_buy, bonus;

    string _offer_id = "";

    public void SetData(string prefix, string payGoodsId)
    {
        _offer_id = prefix + payGoodsId;
        if (moduleTpl.GetPayGoodsTpl(_offer_id) is not { } goods) return;
        var sale = modulePayment.SaleOf(_offer_id);
        foreach (var part in (Node[])[lbl_old.Node, bonus, lbl_left_times.Node]) part.SetActive(sale is not null);
        lbl_name.Value = UtilsFunc.I18n(sale?.Pack.nameId ?? goods.nameId);
        tex_type.SetTexture("itemicon", goods.financeType == QMConfig.PRICE_TYPE_SUPERMONEY ? "item-gem" : "item-coin");
        lbl_offer.Value = $"{goods.baseReward + (sale?.Pack.reward ?? 0)}";
        tex_icon.SetTexture(sale?.Pack.icon is { Length: 2 } other ? other : goods.icon);
        if (sale is var (_, pack, left))
        {
            lbl_old.Value = $"{goods.baseReward}";
            lbl_bonus.Value = UtilsFunc.I18n("ui.payment.bonus", pack.bonus);
            lbl_left_times.Value = left == 1
                ? UtilsFunc.I18n("ui.payment.once")
                : UtilsFunc.I18n("ui.payment.lefttimes", left, pack.payTimes);
        }
        StorePrice.Show(lbl_price, goods.id);
        btn_buy.OnTap(() => Buy(goods.id));
        Node.PointsTo(btn_buy);
    }

    /// <summary>Buys it. If a sale adds something, the server must know that before the store asks for money.</summary>
    async Task Buy(string goodsId)
    {
        string ext = "";
        if (modulePayment.SaleOf(goodsId) is var (schedule, pack, _))
        {
            if (!await modulePayment.InitPayPreferentialData(schedule, pack.id)) return;
            ext = $"{Purchases.SALE}|{schedule}|{pack.id}";
        }
        PlatformManager.Instance.PlatformSDK.SDKRecharge(goodsId, ext);
    }
}
