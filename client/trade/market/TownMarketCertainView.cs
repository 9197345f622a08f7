namespace Town;

/// <summary>Asks before gems are spent at the market: for a trader, a stall, or fresh goods.</summary>
public sealed class TownMarketCertainView : LayoutBase
{
    public const int HIRE = QMConfig.MARKET_CERTAIN_STATUS_EMPLY, SLOT = QMConfig.MARKET_CERTAIN_STATUS_BUYSLOT,
        RESTOCK = QMConfig.MARKET_CERTAIN_STATUS_RESTOCK;

    public Node mask, btn_close;
    public Text lbl_title;

    /// <summary>The three questions.</summary>
    public Node obj_employ, btn_employ;
    public Text lbl_employ_days;
    public Picture icon_employ;
    public Node obj_employ_desc;
    public Text lbl_employ_desc_ad;
    public Node obj_gem, obj_ad;

    public Node obj_buyslot, btn_buyslot;
    public Text lbl_buyslot_cost;
    public Node obj_buyslot_gem, obj_free;

    public Node obj_restock, btn_restock;
    public Text lbl_restock_cost;

    /// <summary>When fresh goods come anyway, so that there is nothing left to ask about them.</summary>
    int _refreshTime;

    static int SlotsFromFriends => moduleTownMarket.GetMarketData()?.friendSlotNum ?? 0;

    /// <param name="traderId">The row of the trader to hire, or the name of the advert that pays for him.</param>
    /// <param name="refreshCount">The price of fresh goods, in gems.</param>
    public static void Show(int status, string traderId, int slotIndex, int unlockCost, int refreshCount) =>
        Open<TownMarketCertainView>(view => view.SetData(status, traderId, slotIndex, unlockCost, refreshCount));

    public void SetData(int status, string traderId, int slotIndex, int unlockCost, int refreshCount)
    {
        _refreshTime = status == RESTOCK && moduleTownMarket.GetMarketData() is { } market ? market.refreshTime : int.MaxValue;
        obj_employ.SetActive(status == HIRE);
        obj_buyslot.SetActive(status == SLOT);
        obj_restock.SetActive(status == RESTOCK);
        lbl_title.Value = UtilsFunc.I18n(
            status switch { HIRE => "ui.collection.congratulations", SLOT => "ui.market.title.buyslot", _ => "ui.market.title.restock" });
        obj_buyslot_gem.SetActive(unlockCost != 0);
        obj_free.SetActive(unlockCost == 0);
        lbl_buyslot_cost.Value = $"{unlockCost}";
        lbl_restock_cost.Value = $"{refreshCount}";
        if (traderId != "") ShowTrader(traderId);
        btn_employ.OnTap(() => Hire(traderId));
        int others = slotIndex - SlotsFromFriends; // a new friend may bring a stall while the player thinks
        btn_buyslot.OnTap(() => Spend($"解锁第{slotIndex}个格子", unlockCost, () => moduleTownMarket.UnlockSlot(others + SlotsFromFriends)));
        btn_restock.OnTap(() =>
            Spend($"市场重新进货 {moduleTownMarket.GetMarketData()?.refreshCount} 次", refreshCount, moduleTownMarket.RefreshMarket));
    }

    protected override void Update()
    {
        if (Now >= _refreshTime) Expire();
    }

    void ShowTrader(string traderId)
    {
        bool isAdvert = traderId == QMConfig.AD_LOGIC_MARKET_HIRE;
        foreach (var piece in (Node[])[obj_gem, obj_employ_desc]) piece.SetActive(!isAdvert);
        foreach (var piece in (Node[])[obj_ad, lbl_employ_desc_ad.Node]) piece.SetActive(isAdvert);
        if (isAdvert && moduleTpl.GetAdFunctionTpl(traderId) is { } advert)
        {
            lbl_employ_days.Value = UtilsFunc.I18n(advert.nameId);
            lbl_employ_desc_ad.Value = UtilsFunc.I18n(advert.desc);
            if (advert.icon.Length > 1) icon_employ.SetTexture(advert.icon);
        }
        else if (moduleTpl.GetMarketHireTpl(traderId) is { } hire)
        {
            lbl_employ_days.Value = UtilsFunc.I18n(hire.nameId);
            if (hire.icon.Length > 1) icon_employ.SetTexture(hire.icon);
        }
    }

    void Hire(string traderId)
    {
        if (traderId == QMConfig.AD_LOGIC_MARKET_HIRE) moduleAd.WatchAd(traderId, () => HireForAdvert(traderId).Forget());
        else if (moduleTpl.GetMarketHireTpl(traderId) is { } row)
            Spend(row.name, row.price, () =>
            {
                GUIManager.Instance.HideLayout(LayoutType.TownMarketTraderView);
                return moduleTownMarket.HireMarketTeader(traderId);
            });
    }

    /// <summary>Hires the trader for an advert that was watched. If the window asks something else by then, it stays.</summary>
    async Task HireForAdvert(string advert)
    {
        if (!await moduleAd.FinishWatchAdvertisement(advert, "", "", "", "", 0, "")) return;
        if (isShow && obj_employ.ActiveSelf) Hide();
        GUIManager.Instance.HideLayout(LayoutType.TownMarketTraderView);
    }

    /// <param name="deed">What the statistics call the purchase.</param>
    void Spend(string deed, int gems, Func<Task> buy) => CostGemConfirmView.Show(gems, () =>
    {
        buy().Forget();
        moduleAnalyze.ItemBuy(deed, 1, gems);
        if (isShow) Hide();
    });
}
