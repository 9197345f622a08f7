using System.Collections;

namespace Town;

/// <summary>The trader of the town market: for hire, resting, or back with three prices for the same thing.</summary>
public sealed class TownMarketTraderView : LayoutBase
{
    public const int OFFERS = QMConfig.MARKET_TRADER_STATUS_ACTIVE, RESTING = QMConfig.MARKET_TRADER_STATUS_CD,
        HIRING = QMConfig.MARKET_TRADER_STATUS_PASTDUE;

    const int ROLLS = 20;
    const float ROLL = 0.1f, UNSEEN = 0.5f, WIDE = 1320, NARROW = 1028, HIGH = 656;

    public Node mask;

    /// <summary>The three pages: for hire, at rest, with his offers.</summary>
    public Node obj_item, obj_work, obj_search;

    public Node bg_item;
    public TowmMarketEmployItem ad_employ_item;
    public TowmMarketEmployItem[] employ_items;
    public Text lbl_trader_cdtime;
    public TownMarketSearchItem[] search_items;
    public Node btn_research;
    public Text lbl_search_desc;

    int _status;
    string _itemId = "";
    bool _noSearch;
    Routine? _search;

    /// <param name="itemId">What the trader looked for: a row of the market's goods.</param>
    /// <param name="noSearch">Whether the offers are known, so that they are shown at once.</param>
    public static void Show(int status, string itemId, bool noSearch) =>
        Open<TownMarketTraderView>(view => view.SetData(status, itemId, noSearch));

    public override void OnShow()
    {
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, (_, args) =>
        {
            if (args is not [{ } advert, ..] || $"{advert}" != QMConfig.AD_LOGIC_MARKET_HIRE || _status != HIRING) return;
            bool wasOffered = ad_employ_item.Node.ActiveSelf;
            SetData(_status, _itemId, _noSearch);
            if (wasOffered && !ad_employ_item.Node.ActiveSelf && moduleTownMarket.GetTraderEndTIme() < 1)
                moduleView.ShowStaticTipsWithId("ui.expired.tips");
        });
        Listen(moduleTownMarket, ModuleTownMarket.MARKET_INFO_UPDATE, () =>
        {
            if (_status == OFFERS && !moduleTownMarket.isSearching) Search(noSearch: true);
        });
    }

    /// <summary>Keeps the window open while the trader runs.</summary>
    protected override void CloseByHand()
    {
        if (!moduleTownMarket.isSearching) Hide();
    }

    public override void OnHide()
    {
        _search?.Stop();
        moduleTownMarket.isSearching = false; // or nobody could ever search or buy again
    }

    public void SetData(int status, string itemId, bool noSearch)
    {
        _status = status;
        _itemId = itemId;
        _noSearch = noSearch;
        obj_item.SetActive(status == HIRING);
        obj_work.SetActive(status == RESTING);
        obj_search.SetActive(status == OFFERS);
        btn_research.OnTap(SearchAgain);
        if (status == HIRING) ShowCousins();
        else if (status == RESTING) lbl_trader_cdtime.Value = UtilsFunc.FormatCooldownTime(moduleTownMarket.GetTraderCDTime());
        else if (status == OFFERS) Search(noSearch);
    }

    void ShowCousins()
    {
        bool hasAdvert = moduleAd.CanWatch(QMConfig.AD_LOGIC_MARKET_HIRE, "");
        ad_employ_item.Node.SetActive(hasAdvert);
        if (hasAdvert) ad_employ_item.SetData(null);
        var rows = moduleTpl.marketHire;
        employ_items.Show(rows, static (cell, row) => cell.SetData(row));
        bg_item.Rect.Size = new(hasAdvert ? WIDE : NARROW, HIGH);
    }

    async Task SearchAgain()
    {
        if (moduleTownMarket.isSearching) return;
        await moduleTownMarket.SearchGoods(_itemId);
        if (isShow) Search(noSearch: false);
    }

    void Search(bool noSearch)
    {
        _search?.Stop();
        _search = StartRoutine(SearchAnimation(noSearch));
    }

    /// <summary>Shows the offers one by one. After a new search, pictures of all kinds of goods roll past first.</summary>
    IEnumerator SearchAnimation(bool noSearch)
    {
        moduleTownMarket.isSearching = !noSearch;
        btn_research.Grey(!noSearch);
        lbl_search_desc.Value = UtilsFunc.I18n("ui.market.trader.searching");
        foreach (var cell in search_items) cell.Clear();
        for (int k = 0; k < search_items.Length; k++)
        {
            var goods = moduleTpl.marketItem;
            for (int i = 0; !noSearch && i < ROLLS; i++)
            {
                search_items[k].Roll(goods[Luck.Dice().Next(goods.Length)].itemId);
                yield return Wait.Seconds(ROLL);
            }
            if (moduleTownMarket.GetMarketData()?.traderSlots?.ElementAtOrDefault(k) is { } offer) search_items[k].SetData(offer, k);
            else search_items[k].Clear();
        }
        lbl_search_desc.Value = UtilsFunc.I18n("ui.market.trader.result");
        btn_research.Grey(false);
        moduleTownMarket.isSearching = false;
        if (!noSearch) AnswersFrom = Clock.Time + UNSEEN; // nobody has read the last price yet
    }

    protected override void LateUpdate()
    {
        if (obj_search.Active && moduleTownMarket.GetTraderEndTIme() < 0) Expire(); // the trader has gone home, with his offers
        if (!obj_work.Active) return;
        int left = moduleTownMarket.GetTraderCDTime();
        lbl_trader_cdtime.Value = UtilsFunc.FormatCooldownTime(Math.Max(left, 0));
        if (left < 1) Expire();
    }
}
