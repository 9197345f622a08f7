/*
 * Init requests the bubbles and listens for advert news, and RefreshTips then picks which one is
 * seen. It runs again every second, because a trader's times pass without an event. A tap on a
 * bubble or on the hall opens the market window.
 */
namespace Town;

/// <summary>The market hall. One bubble at a time says what is going on inside:
/// an advert, a trader who waits for work, a discount, or that nobody is hired.</summary>
[ForBuildings(BuildType.Market)]
public sealed class BuildTownMarketGameObject : BuildGameObject
{
    readonly PooledHud hud_hire_tips = new("hud_hire_tips"), hud_trader_tips = new("hud_trader_tips"),
        hud_market_discount_tips = new("hud_market_discount_tips"), hud_ad = new("hud_ad");

    static bool IsDiscounted => moduleActivity.GetLimitTownMarketScheduleData() is not null;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        // On a visit no bubble is requested, so each Piece that RefreshTips reads has to be
        // null-checked.
        if (moduleOtherUser.Viewing) return;
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, EventAdUpdate);
        foreach (var bubble in (PooledHud[])[hud_hire_tips, hud_trader_tips, hud_market_discount_tips])
            bubble.Show(this, piece =>
            {
                piece.OnTap(OnClick);
                RefreshTips(false);
            });
        TryInitAdHud();
    }

    void EventAdUpdate(string name, object?[] param)
    {
        // News without arguments takes the advert away; news about another advert's place changes
        // nothing here.
        if (param.Length == 0) hud_ad.Hide();
        else if ($"{param[0]}" == QMConfig.AD_LOGIC_MARKET_HIRE) TryInitAdHud();
    }

    void TryInitAdHud()
    {
        if (!moduleAd.IsShowingAdBtn(QMConfig.AD_LOGIC_MARKET_HIRE)) hud_ad.Hide();
        else
            hud_ad.Show(this, piece =>
            {
                piece.Get<HudAd>()?.Refresh(HudAd.ShowType.MarketTrader);
                piece.OnTap(OnClick);
            });
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        RefreshTips(false);
    }

    public override void OnClick() => TownMarketView.Show();

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        bool isOpen = !moduleOtherUser.Viewing && m_data.IsFinished, isFree = isOpen && !IsEditing(editEnd),
            hasAdvert = hud_ad.Piece is not null;
        // An advert outranks the trader, he outranks a discount, and that outranks the call to
        // hire. With traderEndTime 500 and traderCDEndTime 400, he shows at 450; at 501 the
        // discount does, or without one the call to hire.
        bool hasCousin = isFree && moduleTownMarket.GetBuildingTipsShow();
        hud_ad.Piece?.SetActive(isFree);
        hud_hire_tips.Piece?.SetActive(!hasAdvert && isFree && moduleTownMarket.GetBuildingTraderTipsShow() && !IsDiscounted);
        hud_trader_tips.Piece?.SetActive(!hasAdvert && hasCousin);
        hud_market_discount_tips.Piece?.SetActive(!hasAdvert && isOpen && !hasCousin && IsDiscounted);
    }
}
