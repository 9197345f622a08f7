namespace Town;

// Ways to more stamina, money and gems, and what is new about them.
public partial class MainMenuBase
{
    public Node spr_sale, obj_gold_new_levelpay, obj_gem_new_levelpay, obj_energy_new_offerwall;
    public Text lbl_sale_time;

    /// <summary>The countdowns of discounts and sales, below the counters.</summary>
    internal IEnumerable<Node> Clocks =>
        btns_reducecost.Select(static discount => discount.Node).Append(spr_sale).Where(static clock => clock.Active);

    void ShowOffers()
    {
        btn_add_gold.SetActive(!moduleUser.payClosed);
        btn_add_gem.SetActive(!moduleUser.payClosed);
        obj_gold_new_levelpay.SetActive(modulePayment.HasNewGifts(1));
        obj_gem_new_levelpay.SetActive(
            modulePayment.HasNewGifts(2) || moduleAd.GetOfferWallNew(QMConfig.OFFERWALL_DIAMONDS) || moduleAd.HasFreePack());
        obj_energy_new_offerwall.SetActive(moduleAd.GetOfferWallNew(QMConfig.OFFERWALL_STAMINA));
        ShowSale();
    }

    void ShowSale()
    {
        spr_sale.SetActive(moduleActivity.HasAvailablePayPreferential());
        if (spr_sale.ActiveSelf && moduleActivity.GetPayPreferentialScheduleData() is { endTime: var end })
            lbl_sale_time.Value = UtilsFunc.FormatH2M2S2Trim(end - Now, 2);
    }

    /// <summary>Keeps the panel with ways to more stamina open as long as an advert would bring some.</summary>
    void OfferAdvert()
    {
        if (!moduleAd.IsShowingAdBtn(QMConfig.AD_LOGIC_STAMINA)) return;
        if (moduleUser.IsStaminaFull())
        {
            moduleAd.ResetAdFunction(QMConfig.AD_LOGIC_STAMINA);
            obj_power_tips.SetTipShow(false);
        }
        else if (!obj_power_tips.Node.ActiveSelf) obj_power_tips.SetTipShow(true);
    }
}
