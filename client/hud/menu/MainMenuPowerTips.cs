/*
 * Offers ways to refill stamina, or a notice when it is full, and keeps the figures current while
 * open. SetTipShow(true) wires the buttons and chooses the offers from the pot, the advert and the
 * goods; Update then renews only the texts and the advert bar. When fullness no longer matches
 * _wasFull, Update has SetTipShow rebuild the whole panel. A claim, a confirmed purchase or an
 * empty advert bar closes it.
 */
namespace Town;

/// <summary>The panel below the stamina: when the next point comes, and the ways to more.
/// What the stamina pot has saved is offered first, gems last.</summary>
public sealed class MainMenuPowerTips : Component
{
    const string ADVERT = QMConfig.AD_LOGIC_STAMINA;

    public Node obj_add_tips, btn_ad_bg, btn_add_power, btn_add_power_2, btn_claim_power, obj_max_tips;
    public Text lbl_next_refresh_time, lbl_get_power_num_ad, lbl_cost, lbl_cost_2, lbl_get_power_num_2, lbl_power_val, lbl_max_tips;
    public Image btn_ad;
    public Slider sld_power_val;

    bool _wasFull;

    static TplGoods? _goodsTpl1 => moduleTpl.GetGoodsTpl(Settings.StaminaFullGoodsId);

    static TplGoods? _goodsTpl2 => moduleTpl.GetGoodsTpl(Settings.Stamina100GoodsId);

    public void SetTipShow(bool is_show)
    {
        // Grows only on opening; a rebuild from Update finds the panel active and does not replay
        // it.
        if (is_show && !Node.ActiveSelf) Node.Grow();
        Node.SetActive(is_show);
        if (!is_show)
        {
            HUDController.Forget(Node);
            return;
        }
        HUDController.CloseOnPressOutside(Node, () => SetTipShow(false));
        btn_add_power.OnTap(() => Buy(_goodsTpl1));
        btn_add_power_2.OnTap(() => Buy(_goodsTpl2));
        btn_claim_power.OnTap(ClaimPot);
        btn_ad.Node.OnTap(WatchAdvert);
        lbl_cost.Value = $"{_goodsTpl1?.financeNum}";
        lbl_cost_2.Value = $"{_goodsTpl2?.financeNum}";
        lbl_get_power_num_2.Value = $"{_goodsTpl2?.itemNum}";

        bool isFull = _wasFull = moduleUser.IsStaminaFull();
        obj_max_tips.SetActive(isFull);
        obj_add_tips.SetActive(!isFull);
        int saved = moduleUser.GetStaminaPotVal();
        // A saved point rules out the other offers. With 0 saved, an advert ready and a
        // fullStaminaCount of 2, the advert and the second gem offer show, while the first gem
        // offer stays hidden.
        bool mayWatch = saved < 1 && moduleAd.CanWatch(ADVERT, "");
        btn_claim_power.SetActive(saved >= 1);
        btn_ad_bg.SetActive(mayWatch);
        btn_add_power.SetActive(saved < 1 && !mayWatch && _goodsTpl1 is not null);
        btn_add_power_2.SetActive(saved < 1 && moduleUser.account?.fullStaminaCount > 1 && _goodsTpl2 is not null);
        lbl_get_power_num_ad.Value = $"{moduleTpl.GetAdFunctionTpl(ADVERT)?.amount}";
        lbl_power_val.Value = $"{saved}/{moduleUser.GetStaminaPotMax()}";
        // MathF.Max makes this a float division and keeps a maximum of 0 from being the divisor:
        // 30 of 120 gives 0.25.
        sld_power_val.Value = saved / MathF.Max(1, moduleUser.GetStaminaPotMax());
        Update();
    }

    protected override void Update()
    {
        // SetTipShow renews _wasFull before it calls Update again, so the nested call gets past
        // this test.
        if (_wasFull != moduleUser.IsStaminaFull())
        {
            SetTipShow(true);
            return;
        }
        lbl_max_tips.Value = $"{moduleUser.account?.stamina}/{moduleUser.account?.maxStamina}";
        lbl_next_refresh_time.Value = UtilsFunc.formatH2M2S2Timer(PlayerDataManager.Instance.GetNextPowerAddTime());
        if (!btn_ad_bg.ActiveSelf) return;
        btn_ad.FillAmount = moduleAd.GetBarValue(ADVERT);
        if (btn_ad.FillAmount <= 0) SetTipShow(false);
    }

    void Buy(TplGoods? goods)
    {
        if (goods is null) return;
        // The price is rounded up, 4.2 to 5, and nothing is bought until the player confirms.
        CostGemConfirmView.Show((int)MathF.Ceiling(goods.financeNum), () =>
        {
            moduleItem.BuyGoods(goods.id, 1).Forget();
            SetTipShow(false);
        });
    }

    async Task ClaimPot()
    {
        if (moduleUser.GetStaminaPotVal() <= 0) return;
        if (moduleUser.IsStaminaFull())
        {
            moduleView.ShowStaticTipsWithId("ui.staminapot.forbid", "staminapot_forbid");
            return;
        }
        await moduleStaminaPot.GetStamina();
        // The panel may have been destroyed during the await; the stamina check below runs either
        // way.
        if (this.Exists()) SetTipShow(false);
        CsNetworkHandler.CheckEnengyChange(false);
    }

    static void WatchAdvert()
    {
        // Asked again at the tap, because the answer may have changed since the panel was drawn.
        if (!moduleAd.CanWatch(ADVERT, "")) moduleView.ShowStaticTipsWithId("ui.expired.tips");
        else moduleAd.WatchAd(ADVERT, static () => moduleAd.FinishWatchAdvertisement(ADVERT, "", "", "", "", 0, "").Forget());
    }
}
