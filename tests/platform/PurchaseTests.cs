/*
 * Follows purchases from the tap to the goods, and checks that money, goods and the list of offers
 * agree. Some tests buy through the game and answer the store's sheet with Pay; others post "buy"
 * and "deliver" to the store's addresses, which lets them send orders the game would not. Purse
 * and Gems show what the server has booked, while modulePayment shows what the client knows. A
 * purchase text names its kind, then the offer or sale if there is one, then the pack or gift,
 * separated by "|".
 */
using Town.Server;

namespace Town.Tests;

public sealed class PurchaseTests : PlatformGame
{
    /// <summary>
    /// Goes straight to the platform, past modulePayment. An empty text buys plain goods that
    /// belong to no offer.
    /// </summary>
    static void Buy(string goods, string text) => PlatformManager.Instance.PlatformSDK.SDKRecharge(goods, text);

    /// <summary>
    /// A schedule id is the type and the start time, joined by "-". The time is taken from the
    /// first offer in the list, so this works only while the wanted offer started at the same
    /// moment.
    /// </summary>
    static string Offer(string type) =>
        modulePayment.GetPayTimeLimitInfo($"{type}-{modulePayment.GetPayTimeLimitInfo(false)![0].startTime}")!.scheduleId;

    /// <summary>
    /// Answers whichever sheet is in front. The message about a refusal is a sheet too, so a second
    /// call closes it.
    /// </summary>
    void Pay()
    {
        Until(static () => Sheet is not null);
        Press(Sheet!.btn_answer);
    }

    /// <summary>Whatever the store does, nobody pays for nothing and nothing comes twice.</summary>
    [Theory]
    [InlineData("ok")]
    [InlineData("late")]
    [InlineData("never")]
    [InlineData("ended")]
    [InlineData("refused")]
    public void What_is_paid_comes_once(string course)
    {
        Play("offers");
        Order(new { purchases = course });
        int gems = Gems;
        Buy("5512", "");
        Pay();
        if (course == "refused") Pay(); // closes the message about it
        // Long enough for a late delivery to arrive, and for a second one to show up if there were
        // any.
        Step(60 * 60);
        // The purse starts at 0 and goes below it: 100 gems cost 299 cents. A refused purchase
        // leaves both numbers as they were.
        Assert.Equal(course == "refused" ? (gems, 0) : (gems + 100, -299), (Gems, Purse));
        // The client's own count must agree with the server's.
        Assert.Equal(Gems, moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    [Fact]
    public void Goods_and_words_that_dont_match_are_refused_and_cost_nothing()
    {
        Play("offers");
        int gems = Gems;
        string offer = Offer("orlo");
        string[] products = [.. moduleTpl.Sorted<TplPayGoodsIdMap>().Select(static row => row.id), "nothing", ""];
        string[] texts = [$"PayTimeLimit|{offer}|5532", $"PayTimeLimit|{offer}", "PayTimeLimit|other-1|5531", "PayLevelGift|5542",
            "PayLevelGift|", "PayPreferential|sale-1|5551", "PiggyBank|1", "Nothing", "||||"];
        // The two pairs that do match. They are skipped below, since the store would rightly sell
        // them.
        string[] right = [$"town.5532 PayTimeLimit|{offer}|5532", "town.5542 PayLevelGift|5542"];
        foreach (string product in products)
            foreach (string text in texts.Where(text => !right.Contains($"{product} {text}")))
            {
                // The order number is built from product and text, so no two requests share one. A
                // repeated number would be taken for an order already known, and answered without
                // an error.
                var reply = Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("buy"),
                    new { ticket = "offers", product, purchase = text, order = $"{product}{text}" }))!;
                Assert.True((int)reply["err"]! != 0, $"{product} for {text}");
            }
        // Asks for a delivery as well, so that an order which was refused but kept would show in
        // the balances.
        Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("deliver"), new { ticket = "offers" }));
        Assert.Equal((gems, 0), (Gems, Purse));
    }

    [Fact]
    public void Gifts_of_a_level_are_sold_at_that_level_only()
    {
        Play("offers");
        var gift = Account.Need<TplLevelPayGift>("5542");
        // Just below, at both ends, and just above: the lowest and the highest level both belong
        // to the range.
        foreach (int level in (int[])[gift.minLevel - 1, gift.minLevel, gift.maxLevel, gift.maxLevel + 1])
        {
            Account.Record.level = level;
            var reply = Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("buy"),
                new { ticket = "offers", product = "town.5542", purchase = "PayLevelGift|5542", order = $"{level}" }))!;
            Assert.Equal(level >= gift.minLevel && level <= gift.maxLevel, (int)reply["err"]! == 0);
        }
    }

    [Fact]
    public void An_order_that_arrives_twice_is_paid_once()
    {
        Play("offers");
        object order = new { ticket = "offers", product = "town.5511", purchase = "", order = "7" };
        // The repetition is answered without an error too, but booked once: -99 and not -198.
        for (int i = 0; i < 2; i++) Assert.Equal(0, (int)Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("buy"), order))!["err"]!);
        Assert.Equal(-99, Purse);
    }

    [Fact]
    public void An_offer_waits_until_the_player_rests_and_lets_the_first_tap_pass()
    {
        Play("offers");
        // Looks along the screen's diagonal, from 2/60 to 51/60 of it, for a place with neither a
        // control nor a map object. Taps there show that the player is busy and set off nothing
        // else.
        var ground = Enumerable.Range(2, 50).Select(static step => new Vector2(Screen.Width, Screen.Height) * step / 60)
            .First(static place => PointerEvents.Hit(place) is null && MapManager.Instance.GetObjectByScreenPos(new(place, 0)) is null);
        Account.GiveExperience(1); // something has gone well
        modulePayment.RefreshCheckCountDown();
        for (int i = 0; i < 8; i++)
        {
            // Eight taps, each followed by a short watch. The offer must stay away as long as they
            // go on.
            CoroutineManager.instance!.StartRoutine(Hand.Press(ground, ground));
            Never(static () => Window<PayTimeLimitView>() is not null, 2);
        }
        var hud = GUIManager.Instance.HUDController!;
        // With the taps over, the cost of a resource is shown instead, and this alone has to hold
        // the offer back until it is hidden.
        hud.SetResCostInfo(MapManager.Instance.GetGameObjectDict().Values.First(static data => data.type == OBJECT_TYPE.RESOURCE),
            show_nearby: false);
        Never(static () => Window<PayTimeLimitView>() is not null, 20); // the player is looking at a price
        hud.HideResCostInfo(true);
        Until(static () => Window<PayTimeLimitView>() is { isShow: true }, 20);
        var offer = Window<PayTimeLimitView>()!;
        Step(40);
        // The same tap is sent about 40 and about 100 steps after the window has opened. The first
        // must be ignored and the second must close it.
        EventListener.Get(offer.mask).OnClick(new() { Pressed = offer.mask });
        Step(40);
        Assert.True(offer.isShow);
        Step(20); // such a quick tap could belong to the ones before
        EventListener.Get(offer.mask).OnClick(new() { Pressed = offer.mask });
        Until(() => !offer.isShow, 1);
    }

    [Fact]
    public void What_is_sold_out_by_the_time_it_is_handed_out_is_paid_back()
    {
        Play("offers");
        string text = $"PayTimeLimit|{Offer("orlo")}|5531";
        // Both orders are for the same pack and have different numbers. Nothing has been handed
        // out yet, so both are accepted and 2 * 199 = 398 cents are booked.
        for (int i = 0; i < 2; i++)
            Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("buy"),
                new { ticket = "offers", product = "town.5531", purchase = text, order = $"{i}" }));
        Assert.Equal(-398, Purse);
        // The first order takes the pack, the second finds it sold and gets its 199 cents back:
        // -398 + 199 = -199.
        Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("deliver"), new { ticket = "offers" }));
        Assert.Equal(-199, Purse);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chain_goes_step_by_step_and_ends_with_what_cannot_be_bought(bool isImpatient)
    {
        Play("offers");
        string offer = Offer("chain");
        int index = modulePayment.GetPayTimeLimitInfo(false)!.FindIndex(one => one.scheduleId == offer);
        PayTimeLimitView.Show(modulePayment.GetCombineInfoList(false).Count > 0 ? 1 : index, null, isAutoReopen: false);
        Opened<PayTimeLimitView>();
        var pack = modulePayment.GetPayTimeLimitInfo(offer)!.tpls!;
        // The store takes the order, but the pack must not be handed out while an earlier step is
        // open.
        modulePayment.PayTimeLimitBuy(offer, pack[1]); // not its turn
        Pay();
        Step(30);
        Assert.Equal(0, Account.Stock("2020038"));
        // A message left open would be taken by the next Pay for the sheet of the new purchase.
        if (Sheet is not null) Press(Sheet.btn_answer);
        modulePayment.PayTimeLimitBuy(offer, pack[0]);
        Pay();
        // The index is 1 after the first purchase and 2 after the free reward. Only then is the
        // second pack on sale.
        Until(() => modulePayment.GetPayTimeLimitInfo(offer)?.continuityIdx == 1);
        Assert.True(Window<PayTimeLimitView>() is { isShow: true }); // the next step is in the same window
        Assert.True(Wait(modulePayment.GetPayContinuityFreeReward(offer)));
        Until(() => modulePayment.GetPayTimeLimitInfo(offer)!.continuityIdx == 2);
        modulePayment.PayTimeLimitBuy(offer, pack[1]);
        Pay();
        if (isImpatient)
        {
            // The mask shows that the closing animation is running. Escape has to cut it short,
            // which is why the wait below is limited to 1 instead of 30.
            Until(static () => Window<PayTimeLimitView>()?.continuityView.ani_mask.Active == true, 30);
            EventManager.Instance.PostEvent(EventConfig.EVENT_ESCAPE);
        }
        Until(() => modulePayment.GetPayTimeLimitInfo(offer) is null, isImpatient ? 1 : 30); // its end has played
        // Exactly one, although its pack was ordered twice: the order that came too early brought
        // nothing.
        Assert.Equal(1, Account.Stock("2020038")); // it can be put up in town
    }

    [Fact]
    public void Whoever_agrees_to_a_pack_for_gems_after_its_end_pays_nothing()
    {
        Play("offers");
        // Without this setting no question would come before the gems are spent, and the test
        // needs it open.
        SettingManager.Instance.CurGemCostTips = true;
        string offer = Offer("packs");
        int gems = Gems;
        modulePayment.PayTimeLimitBuy(offer, moduleTpl.GetPayTimeLimitTpl("5538")!);
        var question = Opened<CostGemConfirmView>();
        // The offer runs out while the question is still open. The test goes on only when the
        // client has dropped it.
        Server.World.Ahead += TimeSpan.FromDays(3);
        Until(() => modulePayment.GetPayTimeLimitInfo(offer) is null, 10);
        Tap(question.btn_ok);
        Step(30);
        Assert.Equal(gems, Gems);
        // The client has to notice by itself: no request to buy may have reached the server.
        Assert.DoesNotContain(ServerLog, static line => line.Contains("buyPayTimeLimit", StringComparison.Ordinal));
    }

    [Fact]
    public void Who_buys_one_of_several_packs_still_sees_the_others()
    {
        Play("offers");
        PayTimeLimitView.Show(0, null, isAutoReopen: false);
        Opened<PayTimeLimitView>();
        string offer = Offer("packs");
        modulePayment.PayTimeLimitBuy(offer, moduleTpl.GetPayTimeLimitTpl("5536")!);
        Pay();
        Step(120);
        Assert.True(Window<PayTimeLimitView>() is { isShow: true });
        Assert.DoesNotContain($"{offer}|5536", modulePayment.GetCombineInfoList(false));
        Assert.Contains($"{offer}|5537", modulePayment.GetCombineInfoList(false));
    }

    [Fact]
    public void Of_two_packs_the_one_that_was_bought_cannot_be_paid_again_and_the_other_is_still_there()
    {
        Play("offers");
        string offer = Offer("orlo");
        modulePayment.PayTimeLimitBuy(offer, moduleTpl.GetPayTimeLimitTpl("5531")!);
        Pay();
        Step(120);
        PayTimeLimitView.Show(1, null, isAutoReopen: false);
        var choice = Opened<PayTimeLimitView>().selectView;
        // Fills the view with this offer directly, so the check doesn't depend on the page the
        // window has opened.
        choice.SetData(modulePayment.GetPayTimeLimitInfo(offer)!);
        Assert.Equal([(false, true), (true, false)],
            new[] { choice.orderView_1, choice.orderView_2 }.Select(static card => (card.ConfirmButton.ActiveSelf, card.sold.ActiveSelf)));
        modulePayment.PayTimeLimitBuy(offer, moduleTpl.GetPayTimeLimitTpl("5532")!);
        Pay();
        Step(120);
        // With both packs sold nothing is left to choose, and the offer itself goes.
        Assert.Null(modulePayment.GetPayTimeLimitInfo(offer));
    }

    /// <summary>After many purchases, the client knows the same offers as one that has just signed in.</summary>
    [Fact]
    public void What_is_on_offer_is_the_same_after_signing_in_again()
    {
        Play("offers");
        var dice = new Random(5);
        for (int i = 0; i < 12; i++)
        {
            // Brings the packs of "select" offers into the same "offer|pack" form as the others.
            // Packs already bought are still among them, so a draw can hit one that is sold.
            var entries = modulePayment.GetAvailablePayMultiTpls(false)
                .Concat(modulePayment.GetPayTimeLimitInfo(false)!.Where(static offer => offer.type == "select")
                    .SelectMany(static offer => offer.tplIds.Select(pack => $"{offer.scheduleId}|{pack}"))).ToArray();
            if (entries.Length == 0) break;
            string[] words = entries[dice.Next(entries.Length)].Split('|');
            var pack = moduleTpl.GetPayTimeLimitTpl(words[1])!;
            // Such a pack isn't paid for in the store, so no sheet would come and Pay would wait
            // in vain.
            if (pack.payGoodsId == "") continue;
            modulePayment.PayTimeLimitBuy(words[0], pack);
            Pay();
            Step(120);
            if (Sheet is not null) Press(Sheet.btn_answer); // it was sold already
        }
        string before = Known();
        // Loads the offers from the server again. What the client has kept up to date purchase by
        // purchase must equal this fresh list.
        Assert.True(Wait(modulePayment.GetPayTimeLimit()));
        Assert.Equal(before, Known());

        // Sorted, because only the contents count and not their order. The index is included so
        // that a chain must stand at the same step.
        static string Known() =>
            string.Join(' ', modulePayment.GetPayTimeLimitInfo(false)!.Select(static offer => $"{offer.scheduleId}:{offer.continuityIdx}")
                .Concat(modulePayment.GetAvailablePayMultiTpls(false)).Order(StringComparer.Ordinal));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Offers_that_close_because_the_player_has_to_go_open_no_shop(bool isBack)
    {
        Play("offers");
        // Too few gems bring up the offers, and closing these leads to the shop, as the next test
        // shows. Here they close for another reason, and the shop must stay shut.
        CostGemConfirmView.Show(100000, null);
        Opened<PayTimeLimitView>();
        if (isBack)
        {
            Server.Connections[^1].Close();
            // First the loss has to be noticed. Waiting only for the end would succeed at once, as
            // isReconnect is still false.
            Until(static () => moduleView.isReconnect, 10);
            Until(static () => !moduleView.isReconnect && RandomGame.IsOnMap, 60);
        }
        else
        {
            Server.Connections[^1].Send("logout");
            Tap(Opened<ConfirmView>().btn_ok);
            Opened<LoginView>();
        }
        Never(static () => Window<PaymentView>() is not null, 2);
    }

    [Fact]
    public void Too_few_gems_lead_to_what_is_on_offer_and_then_to_the_shop()
    {
        Play("offers");
        CostGemConfirmView.Show(100000, null);
        var offers = Opened<PayTimeLimitView>();
        offers.Hide();
        Opened<PaymentView>().Hide();
        // A lack of the other currency has to open the shop too, here with no offers to close on
        // the way.
        moduleUser.CostFinance(QMConfig.PRICE_TYPE_MONEY, 100000, null);
        Opened<PaymentView>();
    }
}
