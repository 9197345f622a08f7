namespace Town;

/// <summary>A trader for hire: how long he stays, and whether he costs gems or an advert.</summary>
public sealed class TowmMarketEmployItem : Component
{
    const string ADVERT = QMConfig.AD_LOGIC_MARKET_HIRE;

    public Node btn_employ, obj_discount;
    public Text lbl_discount, lbl_days;
    public Picture icon_days;
    public Text lbl_old_price;
    public Node obj_old_price;
    public Text lbl_price;
    public Node btn_employ_ad_bg;

    /// <summary>The button for the advert, which empties while the offer runs out.</summary>
    public Image btn_employ_ad;

    /// <summary>What is left of the old price, in per cent.</summary>
    public static int PercentOf(TplMarketHire hire) => hire.oldPrice == 0 ? 0 : hire.price * 100 / hire.oldPrice;

    /// <param name="hireTpl">Null if an advert pays.</param>
    public void SetData(TplMarketHire? hireTpl)
    {
        bool isReduced = hireTpl is not null && hireTpl.price != hireTpl.oldPrice;
        btn_employ.SetActive(hireTpl is not null);
        btn_employ_ad_bg.SetActive(hireTpl is null);
        obj_discount.SetActive(isReduced);
        obj_old_price.SetActive(isReduced);
        if (hireTpl is null)
        {
            btn_employ_ad.OnTap(Watch);
            if (moduleTpl.GetAdFunctionTpl(ADVERT) is { } advert) Show(advert.nameId, advert.icon);
            return;
        }
        Show(hireTpl.nameId, hireTpl.icon);
        btn_employ.OnTap(() => TownMarketCertainView.Show(TownMarketCertainView.HIRE, hireTpl.id, -1, 0, 0));
        lbl_discount.Value = UtilsFunc.GetDiscountString(PercentOf(hireTpl));
        lbl_old_price.Value = $"{hireTpl.oldPrice}";
        lbl_price.Value = $"{hireTpl.price}";
    }

    void Show(string name, string[] icon)
    {
        lbl_days.Value = UtilsFunc.I18n(name);
        if (icon.Length > 1) icon_days.SetTexture(icon);
    }

    static void Watch()
    {
        if (!moduleAd.CanWatch(ADVERT, ""))
        {
            moduleView.ShowStaticTipsWithId("ui.expired.tips");
            return;
        }
        moduleAd.Begin(ADVERT);
        TownMarketCertainView.Show(TownMarketCertainView.HIRE, ADVERT, -1, 0, 0);
    }

    protected override void Update()
    {
        if (btn_employ_ad_bg.ActiveSelf) btn_employ_ad.FillAmount = moduleAd.GetBarValue(ADVERT);
    }
}
