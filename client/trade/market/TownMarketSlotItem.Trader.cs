/*
 * Draws the trader's place and decides which window a tap on it opens. SetData calls ShowTrader
 * for place 0; after that Update repeats RefreshInfo each frame, since hired, resting and ready
 * follow from comparing two end times with the clock. VisitTrader makes its own comparison at the
 * moment of the tap.
 */
namespace Town;

// The first place: the trader, who can be hired, rests, or waits to be told what to look for.
public partial class TownMarketSlotItem
{
    public Node btn_trader;
    public Text lbl_trader_info;
    public Node obj_discount;
    public Text lbl_discount;

    /// <summary>What the trader has found.</summary>
    public Picture icon_search_item;
    public Node obj_ad;

    /// <summary>
    /// RefreshInfo asks for the wiggle each frame; this keeps it from starting a new tween every
    /// time.
    /// </summary>
    bool _isWiggling;

    void ShowTrader()
    {
        if (moduleTpl.marketHire is [.., var last]) lbl_discount.Value = UtilsFunc.GetDiscountString(TowmMarketEmployItem.PercentOf(last));
        Node.OnTap(VisitTrader);
        RefreshInfo();
    }

    void VisitTrader()
    {
        if (_marketData is not { } market) return;
        // With a rest until 400 and a hire until 1000, a tap at 300 opens the resting page. At 500
        // it opens the offers if there are some, otherwise the search, and at 1000 the hiring
        // page.
        if (Now >= market.traderEndTime) TownMarketTraderView.Show(TownMarketTraderView.HIRING, "", noSearch: false);
        else if (market.traderCDEndTime >= Now) TownMarketTraderView.Show(TownMarketTraderView.RESTING, "", noSearch: false);
        else if (market.traderSlots is [var first, ..]) TownMarketTraderView.Show(TownMarketTraderView.OFFERS, first.id, noSearch: true);
        else TownMarketSearchView.Show();
    }

    protected override void Update()
    {
        if (obj_trader.ActiveSelf) RefreshInfo();
    }

    public void RefreshInfo()
    {
        if (_marketData is not { } market) return;
        bool isHired = market.traderEndTime >= Now, isReady = isHired && market.traderCDEndTime < Now,
            hasAdvert = !isHired && moduleAd.CanWatch(QMConfig.AD_LOGIC_MARKET_HIRE, "");
        // The advert badge takes the place of the discount badge, and a hired trader shows
        // neither.
        obj_ad.SetActive(hasAdvert);
        obj_discount.SetActive(!isHired && !hasAdvert);
        if (hasAdvert) ShowAdAni();
        else StopWiggle();
        bool hasFound = isReady && market.traderSlots is [_, ..];
        icon_search_item.Node.Parent!.SetActive(hasFound);
        if (hasFound) icon_search_item.SetTexture(IconOf(market.traderSlots[0].id));
        lbl_trader_info.Value = !isHired ? UtilsFunc.I18n("ui.market.needhelp") : isReady ? UtilsFunc.I18n("ui.market.serve")
            : $"{UtilsFunc.I18n("ui.market.trader.rest")} {UtilsFunc.FormatCooldownTime(market.traderCDEndTime - Now)}";
    }

    void ShowAdAni()
    {
        const float STILL = 2, TURN = 0.15f;
        if (_isWiggling) return;
        _isWiggling = true;
        // Scaling to 1 fills 2 seconds and the six turns 0.9, so a round lasts 2.9 seconds. The
        // last turn ends at 0 so that the next round starts upright.
        var wiggle = Tweens.Sequence(obj_ad).Append(obj_ad.Scale(1, STILL));
        foreach (float angle in (float[])[10, -10, 10, -10, 10, 0])
            wiggle.Append(obj_ad.LocalRotateFar(new(0, 0, angle), TURN).SetEase(angle > 0 ? Ease.OutSine : Ease.InSine));
        wiggle.SetLoops(-1);
    }

    void StopWiggle()
    {
        if (!_isWiggling) return;
        _isWiggling = false;
        Tweens.Kill(obj_ad);
        // The tween can be killed in the middle of a turn, which would leave the badge tilted.
        obj_ad.LocalAngles = default;
    }
}
