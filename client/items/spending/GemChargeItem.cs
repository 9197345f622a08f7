/*
 * Shows one offer and carries it out: goods are bought for gems, or, if an advert logic is given,
 * an advert is watched. SetData stores which of the two it is, fills in picture, label and tap,
 * and then runs Update. Update has the last word on which button is visible, and replaces both
 * with the time left while the workers that the offer brings are still there.
 */
namespace Town;

/// <summary>One offer of the charge window: for gems, or for an advert.</summary>
public sealed class GemChargeItem : Component
{
    public Text lbl_power_get_num, lbl_bomb_get_num;
    public Picture tex_icon;
    public Node btn_request_add, btn_ad_bg;
    public Image btn_ad;
    public Text lbl_price, lbl_time;

    /// <summary>0 for the advert.</summary>
    int _cost_id;
    string _adLogic = "";

    public void SetData(int cost_id, string adLogic, [ForScripts] GemChargeView.GemCostType type)
    {
        _cost_id = cost_id;
        _adLogic = adLogic;
        btn_request_add.SetActive(adLogic == "");
        btn_ad_bg.SetActive(adLogic != "");
        if (adLogic != "") ShowAdvert();
        else if (moduleTpl.GetGoodsTpl(cost_id) is { } goods) ShowGoods(goods);
        // Corrects the visibility set above, since running workers or an advert with nothing to
        // offer hide the buttons.
        Update();
    }

    void ShowGoods(TplGoods goods)
    {
        tex_icon.SetTexture(goods.icon);
        lbl_price.Value = FormattableString.Invariant($"{goods.financeNum}");
        Call(goods.nameId, $"+{goods.itemNum}");
        // The charge is rounded up to whole gems: a price of 4.5 asks for 5. BuyGoods runs only
        // when CostGemConfirmView calls back.
        btn_request_add.OnTap(() => CostGemConfirmView.Show((int)MathF.Ceiling(goods.financeNum),
            () => moduleItem.BuyGoods(goods.id, 1).Forget()));
    }

    void ShowAdvert()
    {
        if (moduleTpl.GetAdFunctionTpl(_adLogic) is { } row)
        {
            if (row.icon.Length >= 2) tex_icon.SetTexture(row.icon);
            if (_adLogic == QMConfig.AD_LOGIC_WORKER) Call(row.nameId, "");
        }
        btn_ad.OnTap(() =>
        {
            var adverts = moduleAd;
            // Asked again at the tap, because the answer may have changed since the cell was
            // filled.
            if (adverts.CanWatch(_adLogic, ""))
                adverts.WatchAd(_adLogic, () => adverts.FinishWatchAdvertisement(_adLogic, "", "", "", "", 0, "").Forget());
            else moduleView.ShowStaticTipsWithId("ui.expired.tips");
        });
    }

    /// <summary>Labels the offer with its name or, if it has none, with its amount.</summary>
    void Call(string nameId, string amount)
    {
        lbl_bomb_get_num.Node.SetActive(nameId != "");
        lbl_power_get_num.Node.SetActive(nameId == "");
        lbl_bomb_get_num.Value = nameId == "" ? "" : UtilsFunc.I18n(nameId);
        lbl_power_get_num.Value = amount;
    }

    protected override void Update()
    {
        // The number of workers is also the key by which their expiry is looked up. 0 means that
        // the offer brings none, so there is no time to wait for.
        int workers = _adLogic switch
        {
            "" => moduleTpl.GetGoodsTpl(_cost_id) is { type: QMConfig.GOODS_TYPE_WORKER } goods ? goods.itemNum : 0,
            QMConfig.AD_LOGIC_WORKER => moduleTpl.GetAdFunctionTpl(QMConfig.AD_LOGIC_WORKER)?.amount ?? 0,
            _ => 0
        };
        // Without worker info the expiry counts as 0, so the result is negative and the offer
        // stays open.
        int remain = workers == 0 ? 0 : (moduleProduct.GetWorkerInfo(workers)?.expireTime ?? 0) - Now;
        float offer = _adLogic == "" || remain > 0 ? 0 : moduleAd.GetBarValue(_adLogic);
        btn_request_add.SetActive(_adLogic == "" && remain <= 0);
        btn_ad_bg.SetActive(offer > 0);
        btn_ad.FillAmount = offer;
        lbl_time.Node.SetActive(remain > 0 || (_adLogic != "" && offer <= 0));
        if (lbl_time.Node.ActiveSelf)
            lbl_time.Value = remain > 0 ? UtilsFunc.FormatCooldownTime(remain, onlyDays: false) : UtilsFunc.I18n("ui.expired.tips");
    }
}
