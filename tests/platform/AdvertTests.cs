/*
 * Plays the game against a server in the same process and checks what films bring: offers,
 * favours, and what happens when answers are late or the line breaks. A test usually starts with
 * Play, waits until a film is ready and an offer stands, starts the film through a window or
 * Watch, and ends it with See. Results are read from the server's Account as well as from the
 * game's modules and windows. Server.World.Ahead moves the server's clock, and Server.Faults
 * spoils chosen answers. Steps are frames, 60 to a second.
 */
using Town.Server;

namespace Town.Tests;

public sealed class AdvertTests : PlatformGame
{
    const string STAMINA = QMConfig.AD_LOGIC_STAMINA;

    /// <summary>
    /// Reads the server's record, not the game's copy, so a favour counts only once the server has
    /// granted it.
    /// </summary>
    int Stamina
    {
        get => Account.Record.stamina;
        set
        {
            // ChangeStamina takes a difference, so the wanted value is turned into one: from 30 to
            // 0 it's -30.
            Owning.ChangeStamina(Account, value - Account.Record.stamina);
        }
    }

    /// <summary>Takes away all pep, and waits until a film is offered for more.</summary>
    void RunOut()
    {
        // The film has to be ready before the pep is gone, because that loss is what brings the
        // offer; nothing here asks for one.
        Until(() => moduleSDK.IsAdRewardReady());
        Stamina = 0;
        Until(() => moduleAd.IsShowingAdBtn(STAMINA), 5);
    }

    /// <summary>
    /// Starts a film for pep and reports its end to the server when the callback comes. Nobody
    /// waits for that report, so tests must give it time, as See does.
    /// </summary>
    static void Watch() =>
        moduleAd.WatchAd(STAMINA, static () => moduleAd.FinishWatchAdvertisement(STAMINA, "", "", "", "", 0, "").Forget());

    /// <summary>
    /// Watches the film for some seconds and closes it: 16 seconds are 960 frames and count as seen
    /// to the end in these tests, 8 seconds don't.
    /// </summary>
    void See(float seconds)
    {
        Until(static () => Film is not null);
        Step((int)(seconds * 60));
        Assert.True(moduleSDK.IsAdRewardReady()); // else a button for gems would lie under the hand that closes it
        Press(Film!.btn_close);
        // A little over three seconds, in which the report and its answer can travel.
        Step(200);
    }

    /// <summary>
    /// The server is told how adverts go, then a film is watched for the given time. With a late
    /// answer the gain must still be 10 and not 20, and a film broken off after 8 seconds gives
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("ok", 16, 10)]
    [InlineData("late", 16, 10)]
    [InlineData("ok", 8, 0)]
    public void A_favour_is_done_once_for_a_film_that_was_seen_to_its_end(string course, float seconds, int gained)
    {
        Play("offers");
        Order(new { adverts = course });
        RunOut();
        // The game and the server each keep this interval. Both are stopped, since a single point
        // that came back would spoil the exact comparison below.
        moduleUser.account!.staminaRecInterval = 0;
        Account.Record.staminaRecInterval = 0; // nothing comes back by itself
        Assert.True(moduleAd.CanWatch(STAMINA, ""));
        Watch();
        See(seconds);
        Assert.Equal(gained, Stamina);
        // After a favour the button must be gone. Without one it must agree with CanWatch, whether
        // or not the offer still stands.
        Assert.Equal(gained == 0 && moduleAd.CanWatch(STAMINA, ""), moduleAd.IsShowingAdBtn(STAMINA));
        // Starting again is possible just when nothing was gained, as the offer hasn't been used
        // up then.
        Assert.Equal(gained == 0, Wait(moduleAd.StartWatchAdvertisement(STAMINA))); // after a favour, another film must be offered first
        if (gained > 0) Refused(ErrorCodes.NOT_THERE, new ReqAdFunctionStartWatch(STAMINA)); // its button stays if the answer gets lost
    }

    [Fact]
    public void Neither_a_tap_beside_the_film_nor_a_double_click_that_ends_it_closes_the_window_below()
    {
        Play("offers");
        RunOut();
        GUIManager.Instance.ShowLayout(LayoutType.BagView);
        // The bag has to be fully open, or a click on it might have no effect for that reason
        // alone and the test would prove nothing.
        Until(static () => Window<BagView>() is { isShow: true, is_open_animate: false });
        Watch();
        Until(static () => Film is not null);
        Step(60);
        // Hits the left edge at half height, beside the film, where the bag must not receive it.
        ClickAt(new(10, Screen.Height / 2));
        Step(16 * 60);
        // Looked up before the clicks, because the button vanishes with the film.
        var at = Hand.PlaceOf(Film!.btn_close)!.Value;
        DoubleClick(at);
        Step(60);
        // Both facts are compared as one pair, so a failure shows which of them was wrong.
        Assert.Equal((true, true), (Film is null, Window<BagView>() is { isShow: true }));
    }

    /// <summary>
    /// The first double click starts the film from an offer's window, the second ends it. By then
    /// that window closes too, so the second half of the click could reach what lies underneath.
    /// </summary>
    [Fact]
    public void A_double_click_closes_the_film_and_opens_nothing_where_its_offer_goes_as_well()
    {
        Play("offers");
        RunOut();
        AirshipBombView.Show(is_fly_away: false);
        var offer = Opened<AirshipBombView>();
        Step(60);
        DoubleClick(Hand.PlaceOf(offer.btn_ad_bomb)!.Value);
        Until(static () => Film is not null);
        Step(16 * 60);
        var at = Hand.PlaceOf(Film!.btn_close)!.Value; // the settings lie below it
        // The double click is fed by hand in order to wait between its halves: the second comes
        // when the offer has gone and the interface is idle, which is when a button below would
        // take it.
        for (int i = 0; i < 2; i++)
        {
            Input.Feed(TouchPhase.Began, at);
            Step(4);
            Input.Feed(TouchPhase.Ended, at);
            Until(() => !offer.isShow && !GUIManager.Instance.IsBusy);
        }
        Never(() => offer.isShow || GUIManager.Instance.IsWindowOpen, 1);
    }

    /// <summary>
    /// The film ends while the game is reconnecting, so its report can't arrive at once. It has to
    /// be kept and sent later.
    /// </summary>
    [Fact]
    public void A_film_that_ends_while_the_line_is_broken_brings_its_favour_when_that_is_mended()
    {
        Play("offers");
        RunOut();
        LoseLineInFilm(Watch);
        var player = Account.Record;
        // Makes sure that the line is still broken and no favour has come, or the wait below would
        // show nothing.
        Assert.True(moduleView.isReconnect && player.stamina < 10);
        Until(() => player.stamina >= 10, 30);
    }

    /// <summary>
    /// A report that was kept through a broken line belongs to the player who saw the film. After
    /// signing in with another account, it must not be sent.
    /// </summary>
    [Fact]
    public void Whoever_signs_in_next_has_nothing_to_do_with_a_film_during_which_the_line_broke()
    {
        Play("offers");
        RunOut();
        LoseLineInFilm(Watch);
        Server.Faults.Next("gameInit", Fault.Refuse(-1006)); // back to the title
        List<object?> refused = [];
        // Gathers what the server refuses. A stray report from the first player would show up
        // here, as the new one has no film running.
        moduleNet.RegistListener(ModuleNet.EVENT_PROTO_ERROR, (_, reply) => refused.AddRange(reply));
        Until(static () => Window<LoginView>() is { isShow: true }, 30);
        AppContext.SetData(QMConfig.ACCOUNT, "level8");
        // The refusal that led back to the title may be in the list, so counting starts with the
        // new sign-in.
        refused.Clear();
        Tap(Window<LoginView>()!.btnSDKLogin);
        Until(static () => RandomGame.IsOnMap, 90);
        // One more second, in case a leftover report is sent only after the map has appeared.
        Step(60);
        Assert.Empty(refused);
    }

    /// <summary>
    /// Runs the same break of the line for two other favours, a chest and the doubling of a gift,
    /// whose windows must show the result after reconnecting.
    /// </summary>
    [Fact]
    public void A_chest_and_a_doubled_gift_outlast_a_broken_line_too()
    {
        Play("offers");
        LoseLineInFilm(() =>
        {
            BuyAdChestView.Show();
            Tap(Opened<BuyAdChestView>().btn_watch);
        });
        Opened<CommonChestRewardAnimView>(30).Hide();

        Server.World.Ahead += TimeSpan.FromMinutes(3);
        Step(120);
        string[] single = [];
        LoseLineInFilm(() =>
        {
            GiftOnlineView.Show();
            Tap(Opened<GiftOnlineView>().img_chests[0].img_chest.Node);
            // Noted before the film is asked for, while the window still shows the simple amounts.
            single = Shown(Opened<CommonChestRewardAnimView>());
            Tap(Opened<CommonChestRewardAnimView>().btn_ad);
        });
        // The amounts are texts such as "x5": the letter is cut off, the number doubled, and "x10"
        // expected.
        Assert.Equal(single.Select(static count => $"x{2 * count[1..].ToInt()}"), Shown(Opened<CommonChestRewardAnimView>(30)));
        // The field is a set of bits. Bit 1 alone means that the first gift has been marked as
        // taken and no other.
        Assert.Equal(1 << 1, Account.Record.onlineGiftId);

        // Reads the amounts of the visible rewards only, since the window also has entries that it
        // doesn't use this time.
        static string[] Shown(CommonChestRewardAnimView gifts) =>
            [.. gifts.rewards.Where(static gift => gift.Node.ActiveSelf).Select(static gift => gift.item_num!.Value)];
    }

    /// <summary>
    /// The line breaks during the film, and the player is then sent to the title, so the window
    /// that asked for the doubling no longer exists when its result is due.
    /// </summary>
    [Fact]
    public void The_gift_of_the_day_is_doubled_even_if_its_window_has_long_gone()
    {
        Play("offers");
        int coins = PlayerDataManager.Instance.Player!.GoldNum;
        var gifts = Open<LoginRewardView>();
        Tap(gifts.obj_close_btn);
        Until(() => gifts.btn_ad.Active);
        Step(60);
        LoseLineInFilm(() => Tap(gifts.btn_ad));
        Server.Faults.Next("gameInit", Fault.Refuse(-1006)); // back to the title
        Until(static () => Window<LoginView>() is { isShow: true }, 30);
        // Waits until the old window is really gone, so that the coins can't come through it.
        Until(() => !gifts.Exists(), 60);
        Tap(Window<LoginView>()!.btnSDKLogin);
        Until(static () => RandomGame.IsOnMap, 90);
        // The total counts from before the gift was taken, so it includes both halves: with a
        // reward of 100 the player must have 200 more.
        Until(() => PlayerDataManager.Instance.Player!.GoldNum == coins + 2 * Account.Need<TplGiftSign>("1").rewardNums[0], 10);
    }

    /// <summary>
    /// Starts a film, lets 15 seconds pass, breaks the line, and has See watch the last second.
    /// Together that's 16 seconds, so the film counts as seen, but it ends without a connection.
    /// </summary>
    void LoseLineInFilm(Action watch)
    {
        Until(static () => moduleSDK.IsAdRewardReady());
        watch();
        Until(static () => Film is not null);
        Step(15 * 60);
        // Arranged before the connection closes, so that the attempt to reconnect already meets
        // the delay and the film ends first.
        Server.Faults.NextHttpLate("", 5, Time);
        Server.Connections[^1].Close();
        See(1);
    }

    /// <summary>
    /// An offer lasts a minute. Opening the question about it must start that minute again, and
    /// letting it run out must be told to the player.
    /// </summary>
    [Fact]
    public void Who_asks_about_the_cousin_has_time_to_read_and_hears_when_he_has_gone()
    {
        const string HOUR = QMConfig.AD_LOGIC_MARKET_HIRE;
        Play("offers");
        Until(() => moduleSDK.IsAdRewardReady());
        moduleAd.TryTriggerAd(HOUR, "");
        Until(() => moduleAd.CanWatch(HOUR, ""), 5);
        TownMarketTraderView.Show(TownMarketTraderView.HIRING, "", noSearch: false);
        var cousins = Opened<TownMarketTraderView>();
        Step(40 * 60);
        Tap(cousins.ad_employ_item.btn_employ_ad.Node);
        Opened<TownMarketCertainView>();
        // After 40 seconds a third would be left. A bar near 1 shows that opening the question has
        // renewed the offer.
        Assert.InRange(moduleAd.GetBarValue(HOUR), 0.9f, 1);
        // Now 80 seconds have passed since the offer began, more than its first minute, but only
        // 40 since it was renewed.
        Step(40 * 60);
        Assert.True(moduleAd.CanWatch(HOUR, ""));
        Opened<TownMarketCertainView>().Hide();
        Until(() => !cousins.ad_employ_item.Node.ActiveSelf, 30);
        Step(5);
        Assert.Contains(GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>(),
            static tip => tip.Said == UtilsFunc.I18n("ui.expired.tips"));
    }

    /// <summary>All questions of the market share one window.</summary>
    [Theory]
    [InlineData("adFunctionStartWatch")]
    [InlineData("adFunctionFinishWatch")]
    public void A_late_advert_for_the_cousin_closes_no_question_about_a_stall(string late)
    {
        // The answer about the cousin arrives while the same window already asks about a stall. It
        // must take effect without closing that question.
        const string HOUR = QMConfig.AD_LOGIC_MARKET_HIRE;
        Play("offers");
        Until(() => moduleSDK.IsAdRewardReady());
        moduleAd.TryTriggerAd(HOUR, "");
        Until(() => moduleAd.CanWatch(HOUR, ""), 5);
        // Set before the button is tapped, so that the very request of this film gets the late
        // answer.
        Server.Faults.Next(late, Fault.Late(6));
        TownMarketCertainView.Show(TownMarketCertainView.HIRE, HOUR, -1, 0, 0);
        Tap(Opened<TownMarketCertainView>().btn_employ);
        // If the start is answered late, the player turns to the stall before the film; if the end
        // is, after it. In both cases the answer finds the other question open.
        if (late == "adFunctionStartWatch") AskForStall();
        See(16);
        if (late == "adFunctionFinishWatch") AskForStall();
        // The cousin must really be hired, otherwise an open window would prove nothing.
        Until(static () => moduleTownMarket.GetTraderEndTIme() > 0, 5);
        Step(200); // until the late answer is there
        Assert.True(Window<TownMarketCertainView>() is { isShow: true, obj_buyslot.ActiveSelf: true });

        // Replaces the question in the shared window. It may have closed already, so there may be
        // nothing to hide.
        void AskForStall()
        {
            Window<TownMarketCertainView>()?.Hide();
            TownMarketCertainView.Show(TownMarketCertainView.SLOT, "", 1, 10, 0);
            Step(20);
        }
    }

    [Fact]
    public void An_offer_ends_after_a_minute_and_no_other_stands_beside_it()
    {
        Play("offers");
        RunOut();
        // The offer for pep stands, so this second one must not appear, neither by the game's
        // choice nor when the server is asked directly.
        moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_ORDER_REFRESH, "OrderBoard1");
        Never(static () => moduleAd.IsShowingAdBtn(QMConfig.AD_LOGIC_ORDER_REFRESH), 1);
        Assert.False(Wait(moduleAd.TriggerAdvertisement(QMConfig.AD_LOGIC_ORDER_REFRESH, "", "", ""))); // nor does the server allow one
        // More than half of the minute is left: the pep offer goes on in spite of the refused one.
        Assert.InRange(moduleAd.GetBarValue(STAMINA), 0.5f, 1);
        // 61 seconds, just beyond the life of an offer.
        Step(60 * 61);
        Assert.False(moduleAd.IsShowingAdBtn(STAMINA));
        Assert.False(moduleAd.CanWatch(STAMINA, ""));
    }

    [Fact]
    public void An_offer_over_a_workshop_outlives_its_removal()
    {
        Play("offers");
        Until(static () => moduleSDK.IsAdRewardReady());
        var workshop = PutUp("2030001");
        Account.Produce("1", $"{workshop.id}", "1301", QMConfig.MAPITEM_TYPE_ITEM, 1500);
        // One attempt needn't bring an offer, so it's repeated until the bubble is there.
        Until(() =>
        {
            moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_COMPOSE_TIME, $"{workshop.id}");
            return HasOffer();
        }, 120);
        // With this status the bubble over the workshop has to vanish, and it must come back with
        // the old one. The offer itself isn't asked for again, so it must have lasted.
        workshop.status = 1;
        Step(70);
        Assert.False(HasOffer());
        workshop.status = 0;
        Step(70);
        Assert.True(HasOffer());

        // Looks through all bubbles on the screen for one of this kind, without regard to the
        // workshop it belongs to.
        static bool HasOffer() =>
            GUIManager.Instance.HUDController!.Node.All<HudAd>().Exists(static bubble => bubble.curShowType == HudAd.ShowType.ComposeTime);
    }

    /// <summary>
    /// Two products are under way, and the first is finished while the film runs. The favour has to
    /// go to what is still being made when the film ends.
    /// </summary>
    [Fact]
    public void A_film_hurries_what_is_being_made_at_its_end()
    {
        Play("offers");
        Until(static () => moduleSDK.IsAdRewardReady());
        var workshop = PutUp("2030001");
        foreach (int seconds in (int[])[1500, 3000])
            Account.Produce("1", $"{workshop.id}", "1301", QMConfig.MAPITEM_TYPE_ITEM, seconds);
        Until(() =>
        {
            moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_COMPOSE_TIME, $"{workshop.id}");
            return moduleAd.CanWatch(QMConfig.AD_LOGIC_COMPOSE_TIME, $"{workshop.id}");
        }, 120);
        workshop.mBaseGameObject!.OnClick();
        Tap(Opened<ItemComposeView>().btn_compose_ad.Node);
        Until(static () => Film is not null);
        // The product of 1500 seconds is done with this, the one of 3000 isn't. A favour tied to
        // the first would leave the second unfinished, and the check below would find it.
        Server.World.Ahead += TimeSpan.FromSeconds(1500);
        See(16);
        Assert.DoesNotContain(Account.ProductsOf("1", $"{workshop.id}"), product => product.endTime > Account.Now);
    }

    [Fact]
    public void A_mould_that_a_film_has_cooled_can_be_filled_at_once()
    {
        const string STUB = "5301";
        Play("offers");
        Until(static () => moduleSDK.IsAdRewardReady());
        // Enough for the 24 fillings below and one more after the film.
        Account.Give(STUB, 30);
        var pot = PutUp("2453001");
        // Fills the moulds one after another, with a few frames between the requests, so that
        // there is something to cool.
        for (int i = 0; i < 24; i++)
        {
            moduleMap.MapMeltItem(1, pot.id, STUB).Forget();
            Step(4);
        }
        Until(() =>
        {
            moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_MELT, $"{pot.id}");
            return moduleAd.CanWatch(QMConfig.AD_LOGIC_MELT, $"{pot.id}");
        }, 120);
        pot.mBaseGameObject!.OnClick();
        Tap(Opened<ItemMeltView>().pass[2].btn_clear_ad.Node);
        Until(static () => Film is not null);
        See(16);
        // Counted after the film, so that the difference of one comes from the last filling alone.
        // If the mould were still taken, nothing would be used up.
        int left = Account.Count(STUB);
        moduleMap.MapMeltItem(1, pot.id, STUB).Forget();
        Step(10);
        Assert.Equal(left - 1, Account.Count(STUB));
    }

    /// <summary>
    /// A note is thrown away and its successor has to be waited for. It arrives by itself during
    /// the film that should have hurried it, so the game has no favour left to ask for.
    /// </summary>
    [Fact]
    public void An_order_that_comes_during_its_film_needs_none()
    {
        Play("offers");
        Until(static () => moduleSDK.IsAdRewardReady());
        Account.Record.level = 9; // from then on notes can be thrown away
        var order = OrderBoardDataManager.Instance.GetOrderItemData()[1];
        Assert.True(Wait(moduleOrder.MapOrderDelete(order.OrderId)));
        Until(() =>
        {
            moduleAd.TryTriggerAd(OrderBoardView.ADVERT, OrderBoardView.AdvertOf(order));
            return moduleAd.CanWatch(OrderBoardView.ADVERT, OrderBoardView.AdvertOf(order));
        }, 120);
        OrderBoardBuildGameObject.instance!.OnClick();
        var window = Opened<OrderBoardView>();
        // The same place on the board as the note thrown away above, which is the one the offer is
        // for.
        window.order_items[1].SetSelected(true);
        Step(20);
        Tap(window.btn_speed_ad.Node);
        Until(static () => Film is not null);
        int refused = 0;
        // Registered only now, so just refusals from the end of the film on are counted.
        moduleNet.RegistListener(ModuleNet.EVENT_PROTO_ERROR, (_, _) => refused++);
        // An hour on the server's clock brings the next order before the film is over.
        Server.World.Ahead += TimeSpan.FromHours(1);
        See(16);
        Assert.Equal(0, refused);
    }

    /// <summary>
    /// Tries to report a film that was never started, to start one that nobody offered, and to
    /// report again after that refusal. The server has to turn down all three.
    /// </summary>
    [Fact]
    public void Nobody_gets_a_favour_without_a_film()
    {
        Play("offers");
        int stamina = Stamina;
        Assert.False(Wait(moduleAd.FinishWatchAdvertisement(STAMINA, "", "", "", "", 0, "")));
        Assert.False(Wait(moduleAd.StartWatchAdvertisement(STAMINA)));
        Assert.False(Wait(moduleAd.FinishWatchAdvertisement(STAMINA, "", "", "", "", 0, "")));
        // One point may have come back by itself in the meantime, so the range allows for it. A
        // favour would be 10.
        Assert.InRange(Stamina, stamina, stamina + 1);
    }

    /// <summary>
    /// Without a film the player is shown a waiting window, whose button must stay hidden at first
    /// and gives the favour after a longer wait.
    /// </summary>
    [Fact]
    public void Who_waits_long_enough_for_a_film_needs_none()
    {
        Play("told");
        bool isGiven = false;
        moduleAd.WatchStaticAd(() => isGiven = true);
        var waiting = Opened<LoadingAdView>();
        Never(() => waiting.obj_collect.Active, 30);
        Step(16 * 60);
        Tap(waiting.btn_collect);
        Assert.True(isGiven);
        Until(static () => Window<LoadingAdView>() is null);
    }

    /// <summary>
    /// Answers four questions in a row. They bring 6 gems together, which four equal rewards
    /// couldn't, so the later ones can't all have paid.
    /// </summary>
    [Fact]
    public void Only_a_few_answers_a_day_are_worth_something()
    {
        Play("offers");
        Account.Record.level = 2; // newcomers are asked, too
        int gems = Gems;
        for (int asked = 0; asked < 4; asked++)
        {
            moduleAd.OpenOfferWall("Diamonds", new("mark"));
            Until(static () => Sheet is not null);
            var answer = Sheet!.btn_answer;
            ((IClick)answer.Get<Button>()!).OnClick(new()); // a double click answers nothing unread
            Step(10);
            Assert.NotNull(Sheet);
            Press(answer);
            Step(60);
        }
        Assert.Equal((gems + 6, true), (Gems, moduleAd.HasFreePack())); // the questions don't use up the gift of the day
    }

    /// <summary>
    /// Covers the ways to a chest: refused without a film, opened by a film, refused without a key,
    /// and opened with a key that is bought on the way.
    /// </summary>
    [Fact]
    public void The_chest_opens_after_a_film_or_with_a_key()
    {
        Play("offers");
        Until(() => moduleSDK.IsAdRewardReady());
        Assert.False(Wait(moduleItem.GetAdChestReward(useItem: false, autoBuy: false))); // nobody has seen a film yet
        BuyAdChestView.Show();
        Tap(Opened<BuyAdChestView>().btn_watch);
        See(16);
        var gifts = Opened<CommonChestRewardAnimView>();
        // Gold has a picture, too.
        Assert.All(gifts.rewards.Where(static gift => gift.Node.Active), static gift => Assert.NotNull(gift.item_icon?.Sprite));
        gifts.Hide();
        // Zero means that no chest is waiting; the opened one must not be offered again.
        Assert.Equal(0, moduleItem.GetAdChestEndTime());

        Server.World.Ahead += TimeSpan.FromHours(5);
        Find();
        Assert.False(Wait(moduleItem.GetAdChestReward(useItem: true, autoBuy: false))); // there is no key
        Assert.True(Wait(moduleItem.GetAdChestReward(useItem: true, autoBuy: true)));

        // Brings another chest. Whether one drops is left to chance and 0 means none, so up to 500
        // attempts are made. The check at the end fails if none came, or if the game hasn't heard
        // of it.
        void Find()
        {
            for (int i = 0; i < 500 && Town.Server.AdChestRequests.DropAdChest(Account) == 0; i++) { }
            Step(30);
            Assert.True(moduleItem.GetAdChestEndTime() > 0);
        }
    }

    [Fact]
    public void Nobody_is_asked_to_pay_for_a_chest_that_has_gone()
    {
        // Needed for the question about the price to appear at all when gems are to be spent.
        SettingManager.Instance.CurGemCostTips = true;
        Play("offers");
        Until(static () => moduleSDK.IsAdRewardReady());
        // Enough gems that the purchase gets as far as that question.
        Account.Give(QMConfig.ITEM_SUPERMONEY, 1000);
        BuyAdChestView.Show();
        Tap(Opened<BuyAdChestView>().btn_buy);
        Opened<CostGemConfirmView>();
        Server.World.Ahead += TimeSpan.FromMinutes(10);
        Until(static () => Window<BuyAdChestView>() is null, 90);
        // The question must close together with the chest's window, not linger until the player
        // answers it.
        Until(static () => Window<CostGemConfirmView>() is null, 1);
    }

    [Fact]
    public void Who_plays_on_past_midnight_finds_another_gift_of_the_day()
    {
        Play("offers");
        Until(static () => moduleAd.HasFreePack());
        Assert.True(Wait(moduleAd.GetFreeGiftBag()));
        Assert.False(moduleAd.HasFreePack());
        // A whole day, so midnight passes at whatever hour the test runs.
        Server.World.Ahead += TimeSpan.FromDays(1);
        Until(static () => moduleAd.HasFreePack(), 5);
    }

    /// <summary>
    /// Plays the same film twice, closed once by its button and once with Escape. Both ways must
    /// work at the end, and Escape must do nothing before.
    /// </summary>
    [Fact]
    public void Films_of_the_games_own_can_be_closed_at_their_end_only()
    {
        Play("films");
        Until(static () => moduleSDK.IsAdRewardReady());
        int seen = 0;
        for (int i = 1; i <= 2; i++) // the same film can be seen again
        {
            ModuleAd.PlayAdvert(() => seen++);
            var player = VideoAdPlayer.instance!;
            Until(() => player.videoImage.Node.Active);
            Step(5 * 60);
            Input.FeedEscape();
            // The early Escape must neither bring up the button nor reach the game behind the film
            // and open a window there.
            Never(() => player.buttonClose.Active || GUIManager.Instance.HasViewOpenExceptMainMenu(), 0.5f);
            Until(() => player.buttonClose.Active, 20);
            if (i == 1) Press(player.buttonClose);
            else Input.FeedEscape();
            Step(10);
            // The callback has come once for each film so far, and the player has cleared the
            // screen.
            Assert.Equal((i, false), (seen, player.background.Active));
        }
    }
}
