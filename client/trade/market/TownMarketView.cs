using System.Collections;

namespace Town;

/// <summary>The town market: the trader who can be hired, the stalls, and room for more of them.</summary>
public sealed class TownMarketView : LayoutBase
{
    const string HELP = "ui.market.help";
    const float PAUSE = 0.4f, PER_POINT = 0.02f, UNSEEN = 0.5f;

    /// <summary>From this many places on, the cart in the last one has to make room.</summary>
    const int FULL = 10;

    public Node mask, btn_close, btn_help;
    public GridView gv_market;
    public Text lbl_refresh_time;
    public Node btn_refresh;
    public Text lbl_refresh_count;

    /// <summary>Shown while a discount runs; <see cref="bg_normal"/> otherwise.</summary>
    public Text lbl_discount, lbl_discount_desc;
    public Node obj_decorate1, obj_decorate2, bg_limit1, bg_limit2, bg_normal;

    MarketData? _marketData;

    /// <summary>What the window shows: until when these goods are sold, and the discount on them.</summary>
    (int Until, string? Discount) _shown;

    static RespCommon.OperationScheduleData? Discount => moduleActivity.GetLimitTownMarketScheduleData();

    public static void Show() => Open<TownMarketView>(static view => view.SetData());

    /// <summary>What the next one costs after <paramref name="count"/>.</summary>
    public static int PriceOf(string steps, int count) => MarketPrices.Next(moduleTpl.GetNumberTpl(steps), count);

    public override void OnShow()
    {
        _shown = default;
        if (!moduleAd.IsTraderAdTriggeredToday()) moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_MARKET_HIRE, "");
        btn_help.OnTap(static () => HelpItemView.Show(HELP, ""));
        Listen(moduleTownMarket, ModuleTownMarket.MARKET_INFO_UPDATE, SetData);
        StartRoutine(RunText());
    }

    public void SetData()
    {
        _marketData = moduleTownMarket.GetMarketData();
        if (_marketData is not { } market) return;
        var discount = Discount;
        var now = (market.refreshTime, discount?.scheduleId);
        if (_shown != default && _shown != now) AnswersFrom = Clock.Time + UNSEEN; // the player hasn't seen the new goods or prices yet
        _shown = now;
        bool hasFriendSlot = market.friendSlotNum < moduleTownMarket.friendSlotNum;
        int count = market.slotsList.Length, places = count + (hasFriendSlot ? 3 : 2);
        foreach (var piece in (Node[])[obj_decorate1, obj_decorate2, lbl_discount.Node, lbl_discount_desc.Node, bg_limit2])
            piece.SetActive(discount is not null);
        bg_normal.SetActive(discount is null && places < FULL);
        bg_limit1.SetActive(discount is not null && places < FULL);
        gv_market.Show<TownMarketSlotItem>(places, (cell, i) =>
            cell.SetData(market, i >= 1 && i <= count ? market.slotsList[i - 1] : null, i, isForFriends: hasFriendSlot && i == count + 1));
        int price = PriceOf(Settings.MarketRefreshCostDictId, market.refreshCount);
        lbl_refresh_count.Value = $"{price}";
        btn_refresh.OnTap(() =>
        {
            if (moduleNet.IsWaiting<ReqRefreshMarket>()) return; // fresh goods are on their way, and the next cost more
            TownMarketCertainView.Show(TownMarketCertainView.RESTOCK, "", -1, 0, price);
        });
        if (discount?.actTpl is not { } act) return;
        lbl_discount_desc.Value = UtilsFunc.I18n(Settings.TownMarketLimitDiscountLangId);
        lbl_discount.Value = UtilsFunc.GetDiscountString(act.percent);
        TellOnce(discount.scheduleId);
    }

    /// <summary>Tells the story of a discount once for each run of it, and only in the home town, where its characters are.</summary>
    static void TellOnce(string scheduleId)
    {
        if (!moduleMap.IsHomeMap()) return;
        string key = "PlayTownMarketDiscountStory_" + scheduleId;
        if (moduleUser.GetConfig(key, "0") != "0") return;
        moduleUser.SetConfig(key, "1");
        string story = moduleTownMarket.LimitDiscountStoryId;
        if (StoryDataManager.Instance.TriggerStoryById(story)) moduleStory.WhenTold(story, Show);
    }

    /// <summary>Lets the text about the discount run through its strip as long as the window is open.</summary>
    IEnumerator RunText()
    {
        while (true)
        {
            yield return Wait.Seconds(PAUSE);
            if (!lbl_discount_desc.Node.ActiveSelf) continue;
            var rect = lbl_discount_desc.Node.Rect;
            float room = lbl_discount_desc.Node.Parent!.Rect.Size.X, width = MathF.Max(rect.Size.X, 1), way = (room + width) / 2,
                time = (room + width) * PER_POINT / 2;
            for (float passed = 0; passed < time; passed += Clock.Delta)
            {
                rect.AnchoredPosition = new(float.Lerp(way, -way, passed / time), 0);
                yield return null;
            }
        }
    }

    protected override void LateUpdate()
    {
        int now = Now;
        if (_marketData is { } market && now < market.refreshTime)
            lbl_refresh_time.Value = UtilsFunc.FormatCooldownTime(market.refreshTime - now);
    }
}
