/*
 * Plays the town market through its windows and through direct calls to moduleTownMarket, against
 * a server whose clock and replies the tests control. The constructor enters the game and loads
 * the map; a test then opens a window or calls the module, waits with Until for the reply to
 * change the market data or the purse, and compares the sums. Server.World.Ahead moves the time
 * on, which brings a new hour of goods or ends an act. Amounts and places on the screen have to be
 * noted before the tap that changes them.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The town market: stalls for gold and gems, and a cousin who can be sent to look for something.</summary>
public sealed class TownMarketTests : GameTest
{
    /// <summary>
    /// xUnit builds a new instance for each test case, so purchases, acts and shifted time start
    /// anew here. Tests that need another state call Enter and LoadMap again.
    /// </summary>
    public TownMarketTests() : base(sampleWorld: true)
    {
        Start();
        Enter("market");
        LoadMap(1);
        Step(5);
    }

    /// <summary>
    /// Looked up at each use, so a test sees what the latest reply has left. A slot or number kept
    /// in a local may be out of date after a refresh.
    /// </summary>
    static MarketData Data => moduleTownMarket.GetMarketData()!;

    /// <summary>
    /// Read anew at each use, which is why tests copy it to a local before they spend anything.
    /// </summary>
    int Gold => Account.Finance(QMConfig.PRICE_TYPE_MONEY);

    int Gems => Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);

    /// <summary>
    /// The list pattern fits exactly one kind of goods, so empty stalls and stalls with several are
    /// left out, and callers may read goodsInfo[0] without a check.
    /// </summary>
    static bool IsForGold(MarketGridData slot) => slot.goodsInfo is [var one] && moduleTpl.GetMarketItemTpl(one.id)!.financeType == "money";

    /// <summary>
    /// Gives a task without a result one, so that it can be handed to Wait like SearchGoods. True
    /// only means that it ended without an exception: unlocking a stall twice gives true both
    /// times, though the second call changes nothing.
    /// </summary>
    static async Task<bool> Done(Task task)
    {
        await task;
        return true;
    }

    /// <summary>
    /// 80 percent of 21 is 16.8, which makes 17 at a stall and 16 at the cousin; 80 percent of 20
    /// is exactly 16 for both. In the last row the product of total and percent is far beyond the
    /// range of int while the result still fits, so the calculation needs a wider type in between.
    /// </summary>
    [Theory]
    [InlineData(21, 80, 17, 16)]
    [InlineData(20, 80, 16, 16)]
    [InlineData(2_000_000_000, 99, 1_980_000_000, 1_980_000_000)]
    public void A_discount_is_rounded_up_at_the_stalls_and_down_by_the_cousin(int total, int percent, int atStall, int atCousin) =>
        Assert.Equal((atStall, atCousin), (MarketPrices.AtStall(total, percent), MarketPrices.AtTrader(total, percent)));

    /// <summary>
    /// The keys count purchases from one, so the number already made is raised by one before it is
    /// compared: after 2 purchases the third is due, which reaches key 3 and costs 20. Beyond the
    /// last key the price stays at 40, but there are no more friends to ask for, hence 0.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 10)]
    [InlineData(2, 20, 20)]
    [InlineData(4, 40, 40)]
    [InlineData(5, 40, 0)]
    public void Prices_rise_step_by_step_and_friends_run_out(int count, int next, int friends)
    {
        var steps = new TplNumber { keyList = ["1", "3", "5"], valList = [10, 20, 40] };
        Assert.Equal((next, friends), (MarketPrices.Next(steps, count), MarketPrices.FriendsFor(steps, count)));
    }

    [Fact]
    public void Nothing_calls_out_of_the_fog()
    {
        Enter("told");
        LoadMap(1);
        // The building has to lie in the fog, or the check below would prove nothing.
        Assert.True(MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == 2010206).IsInFog());
        Until(static () => Scene.Find("hud_hire_tips") is not null, 5);
        Step(5);
        // The tips exist even when they are hidden, so finding them says nothing; being moved this
        // far away is what keeps them out of sight.
        Assert.True(Scene.Find("hud_hire_tips")!.LocalPosition.Y > 10_000);
    }

    [Fact]
    public void A_stall_sells_all_it_has_once_at_the_price_on_its_counter()
    {
        TownMarketView.Show();
        var window = Opened<TownMarketView>();
        Step(20);
        // Stall 0 is left out because it is filled again at once, so its goodsId would not stay
        // empty as the wait below expects.
        var slot = Data.slotsList.First(static slot => slot.slotIndex > 0 && IsForGold(slot));
        // The list of cells has one more at its front than the list of slots, so slot 0 is cell 1
        // and slot 3 is cell 4.
        var cell = window.gv_market.Node.All<TownMarketSlotItem>()[slot.slotIndex + 1];
        string item = moduleTpl.GetItemIdByMarketItemId(slot.goodsInfo[0].id);
        int count = slot.goodsInfo[0].num;
        int gold = Gold;
        int before = Account.Count(item), price = cell.lbl_common_price.Value.ToInt();
        // The counter shows the price of the whole lot: 5 pieces at 30 each would read 150.
        Assert.Equal(count * slot.goodsInfo[0].price, price);
        Tap(cell.Node, times: 4);
        Until(() => Data.slotsList[slot.slotIndex].goodsId == "", 5);
        // Time for a second purchase to arrive, if one of the four taps had caused it.
        Step(30);
        Assert.Equal((gold - price, before + count), (Gold, Account.Count(item)));
    }

    [Fact]
    public void Whoever_cannot_pay_a_stall_is_led_to_the_shop()
    {
        // With nothing left, any price is too high, whichever stall comes first.
        Account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, -Gold);
        TownMarketView.Show();
        var cell = Opened<TownMarketView>().gv_market.Node.All<TownMarketSlotItem>().First(static slot => slot.obj_common_price.Active);
        Step(20);
        Tap(cell.Node);
        Opened<PaymentView>();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_the_counter_says_is_what_is_paid(bool isHaggleWeek)
    {
        if (isHaggleWeek)
        {
            Account.BeginAct("haggle");
            // The game is entered again once the act has begun, and the schedule is checked below,
            // so that neither case can pass with the prices of the other.
            Enter("market");
            LoadMap(1);
        }
        var week = moduleActivity.GetLimitTownMarketScheduleData();
        Assert.Equal(isHaggleWeek, week is not null);
        // Untold, the story would come before the window. Without an act the id is null and the
        // key merely ends in the underscore.
        moduleUser.SetConfig($"PlayTownMarketDiscountStory_{week?.scheduleId}", "1"); // Orlo's story about it has been told
        TownMarketView.Show();
        var window = Opened<TownMarketView>();
        Step(20);
        // TOWN_LONG sets the number of purchases for a longer run. It is a minimum, as a round
        // that has begun goes through all its stalls for gold.
        int purchases = Environment.GetEnvironmentVariable("TOWN_LONG") is { } many ? many.ToInt() : 30;
        while (purchases > 0)
        {
            // Gold for the stalls and gems for the refresh are topped up in each round, so that a
            // long run doesn't end for want of money.
            Account.Give(QMConfig.ITEM_MONEY, 20_000);
            Account.Give(QMConfig.ITEM_SUPERMONEY, 20);
            Wait(Done(moduleTownMarket.RefreshMarket()));
            Step(2);
            // FindAll makes an array of its own, so the purchases in the loop don't change what it
            // runs through.
            foreach (var slot in Array.FindAll(Data.slotsList, IsForGold))
            {
                var cell = window.gv_market.Node.All<TownMarketSlotItem>()[slot.slotIndex + 1];
                Text[] counters = [cell.lbl_common_price, cell.lbl_discount_price, cell.lbl_limit_gem_price];
                // The first of the three labels that is active is taken as what the player sees.
                // If none were, the test would fail here.
                int shown = Array.Find(counters, static price => price.Node.Active)!.Value.ToInt(), gold = Gold;
                Assert.Equal(isHaggleWeek, !cell.obj_common_price.Active);
                EventListener.Get(cell.Node).onClick!(cell.Node);
                // Waits for any change and not for the expected sum, so that a wrong price shows
                // up as two numbers below and not as a timeout.
                Until(() => Gold != gold, 5);
                Assert.Equal(shown, gold - Gold);
                purchases--;
                Step(2);
            }
        }
    }

    [Fact]
    public void The_market_opens_after_the_story_about_its_prices_but_not_after_another()
    {
        Account.BeginAct("haggle");
        Step(70);
        TownMarketView.Show();
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == moduleTownMarket.LimitDiscountStoryId, 10);
        Wait(Done(StoryDataManager.Instance.ForceEndCurrentStory())); // as when the connection breaks
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
        // The request to open the market outlives the forced end of the story. The end of story 24
        // must leave it waiting, and only the end of LimitDiscountStoryId may fulfil it.
        moduleStory.DispatchEvent(ModuleStory.EVENT_STORY_END, "24");
        Never(static () => Window<TownMarketView>() is not null, 1);
        moduleStory.DispatchEvent(ModuleStory.EVENT_STORY_END, moduleTownMarket.LimitDiscountStoryId); // it was told again
        Opened<TownMarketView>();
    }

    /// <summary>Otherwise the cousin would charge more than the price that is shown.</summary>
    [Fact]
    public void When_the_haggling_ends_whoever_looks_at_prices_sees_the_usual_ones()
    {
        const int LEFT = 60;
        // The act begins as if it had already run for all but 60 seconds, so moving the clock by
        // LEFT is enough to end it.
        string week = Account.BeginAct("haggle", Account.Need<TplAct>("haggle").duration - LEFT);
        moduleUser.SetConfig($"PlayTownMarketDiscountStory_{week}", "1"); // Orlo's story about it has been told
        Step(70);
        // The cousin has to be hired first, as SearchGoods is refused otherwise.
        Wait(Done(moduleTownMarket.HireMarketTeader("2261")));
        Assert.True(Wait(moduleTownMarket.SearchGoods("2202")));
        TownMarketView.Show();
        var slots = Opened<TownMarketView>();
        TownMarketTraderView.Show(TownMarketTraderView.OFFERS, "2202", noSearch: true);
        var cousin = Opened<TownMarketTraderView>();
        // Both windows must show reduced prices first, or the wait below would be over before
        // anything had changed. Neither is opened again, so they have to notice the end of the act
        // by themselves.
        Assert.Equal((true, true), Reduced());
        Server.World.Ahead += TimeSpan.FromSeconds(LEFT);
        Until(() => Reduced() == (false, false), 10);

        (bool, bool) Reduced() => (slots.gv_market.Node.All<TownMarketSlotItem>().Exists(static slot => slot.obj_discount_price.Active),
            Array.Exists(cousin.search_items, static offer => offer.obj_discount_price.Active));
    }

    [Fact]
    public void Gems_buy_fresh_goods_and_another_stall()
    {
        int slots = Data.slotsList.Length, gems = Gems;
        // Slots are counted from zero, so the present length is the index of the next stall. It
        // costs 10 gems, and the refresh below 5 more, which makes 15 in all.
        Wait(Done(moduleTownMarket.UnlockSlot(slots)));
        Assert.Equal((slots + 1, gems - 10), (Data.slotsList.Length, Gems));
        Wait(Done(moduleTownMarket.UnlockSlot(slots))); // this stall is unlocked already
        Assert.Equal(gems - 10, Gems);
        Wait(Done(moduleTownMarket.RefreshMarket()));
        Assert.Equal((1, gems - 15), (Data.refreshCount, Gems));
        // A new hour sets the count of refreshes back to zero, and with it their price.
        Server.World.Ahead += TimeSpan.FromHours(1);
        Until(() => Data.refreshCount == 0, 5);
        Assert.All(Data.slotsList, static slot => Assert.NotEqual("", slot.goodsId));
    }

    [Fact]
    public void Nobody_is_asked_for_the_old_price_while_fresh_goods_are_on_their_way()
    {
        TownMarketView.Show();
        var window = Opened<TownMarketView>();
        // The reply is held back, so that the second tap on refresh falls into the time when the
        // count is still 0 and the price still the old one. After the reply the count is 1 and the
        // question says 10.
        Server.Faults.Next("refreshMarket", Fault.Late(2));
        Tap(window.btn_refresh);
        Tap(Opened<TownMarketCertainView>().btn_restock);
        Tap(window.btn_refresh);
        Assert.Null(Window<TownMarketCertainView>());
        Until(static () => Data.refreshCount == 1, 5);
        Tap(window.btn_refresh);
        Assert.Equal("10", Opened<TownMarketCertainView>().lbl_restock_cost.Value);
    }

    [Fact]
    public void A_stall_can_still_be_bought_when_a_new_friend_has_just_brought_another()
    {
        int slots = Data.slotsList.Length;
        // The question is about the stall at index slots, which the new friends then bring for
        // nothing. The purchase has to go to the next index, because unlocking the same one again
        // would add no stall.
        TownMarketCertainView.Show(TownMarketCertainView.SLOT, "", slots, 10, 0);
        var question = Opened<TownMarketCertainView>();
        foreach (var person in Enumerable.Range(0, 3).Select(who => Townspeople.Neighbour(Server.World, who)))
        {
            Account.Ask(new ReqFriendApply(person.Id));
            person.Ask(new ReqFriendAgree(Account.Id));
        }
        Until(() => Data.slotsList.Length == slots + 1, 5);
        Tap(question.btn_buyslot);
        Until(() => Data.slotsList.Length == slots + 2, 5);
    }

    [Fact]
    public void Whoever_answers_a_question_that_has_just_gone_buys_nothing_else()
    {
        Wait(Done(moduleTownMarket.UnlockSlot(Data.slotsList.Length))); // the new stall lies below the button of the question
        SettingManager.Instance.CurGemCostTips = true;
        TownMarketView.Show();
        Opened<TownMarketView>();
        TownMarketBuyView.Show(Data.slotsList.First(static slot => slot.slotIndex == 3), isOne: true, null, null);
        var offer = Opened<TownMarketBuyView>();
        Step(60);
        DoubleClick(Hand.PlaceOf(offer.btn_buy)!.Value);
        var question = Opened<CostGemConfirmView>();
        Step(60);
        var yes = Hand.PlaceOf(question.btn_ok)!.Value;
        int gold = Gold;
        Input.Feed(TouchPhase.Moved, yes);
        // The new hour takes away the goods in question, so it closes by itself while the pointer
        // still rests where its button was.
        Server.World.Ahead += TimeSpan.FromHours(1);
        Until(() => !question.isShow, 5);
        Step(10);
        DoubleClick(yes);
        Step(60);
        Assert.Equal(gold, Gold);
        DoubleClick(yes);
        Until(() => gold > Gold, 5); // there really is a stall at this place
    }

    /// <summary>The second of two slow clicks on the hall hits a stall that the player hasn't seen yet. A click on another stall is
    /// meant.</summary>
    [Theory]
    [InlineData(25, 0, false)]
    [InlineData(25, 1, true)]
    [InlineData(40, 0, true)]
    public void Nobody_buys_what_has_just_opened_under_his_finger(int frames, int slot, bool buys)
    {
        TownMarketView.Show();
        var cells = Opened<TownMarketView>().gv_market.Node.All<TownMarketSlotItem>();
        Step(20);
        // The places are measured while the window is open and used after it has been closed and
        // opened again.
        Vector2[] slots =
            [.. cells.Where(static cell => cell.obj_common_price.Active).Select(static cell => Hand.PlaceOf(cell.Node)!.Value)];
        GUIManager.Instance.HideLayout(LayoutType.TownMarketView);
        Step(60);
        int gold = Gold;
        // After 25 frames a click at the remembered place is ignored but one on another stall
        // counts; after 40 frames the remembered place counts too.
        QuickTaps.Remember(slots[0]); // as if the hall had been tapped at this place
        TownMarketView.Show();
        Step(frames);
        ClickAt(slots[slot], 30, holds: 4);
        Assert.Equal(buys, gold > Gold);
    }

    /// <summary>The stall for hourglasses is filled again at once.</summary>
    [Fact]
    public void A_double_click_buys_hourglasses_once()
    {
        TownMarketView.Show();
        var slot = Opened<TownMarketView>().gv_market.Node.All<TownMarketSlotItem>()[1];
        Step(60);
        int gold = Gold;
        DoubleClick(Hand.PlaceOf(slot.Node)!.Value);
        Step(60);
        // The label is read after the purchase, so this relies on the stall being filled again at
        // the same price.
        Assert.Equal(gold - slot.lbl_common_price.Value.ToInt(), Gold);
    }

    [Fact]
    public void Nobody_buys_what_the_new_hour_has_put_under_his_finger()
    {
        TownMarketView.Show();
        var slot = Opened<TownMarketView>().gv_market.Node.All<TownMarketSlotItem>()[1];
        Step(60);
        var at = Hand.PlaceOf(slot.lbl_common_price.Node)!.Value;
        int gold = Gold;
        int hour = Data.refreshTime;
        // The finger goes down on the old goods and is lifted on the new ones, which must not
        // count as a click. The full click at the end shows that this place does sell.
        Input.Feed(TouchPhase.Began, at);
        Step(2);
        Server.World.Ahead += TimeSpan.FromHours(1);
        Until(() => Data.refreshTime != hour, 5);
        Input.Feed(TouchPhase.Ended, at);
        Step(70);
        Assert.Equal(gold, Gold);
        ClickAt(at, 60);
        Assert.True(Gold < gold);
    }

    [Fact]
    public void However_many_stalls_were_bought_none_is_empty()
    {
        Account.Give(QMConfig.ITEM_SUPERMONEY, 10_000);
        // The length is read in each round, so each call asks for the stall after the last one.
        for (int i = 0; i < 24; i++) Wait(Done(moduleTownMarket.UnlockSlot(Data.slotsList.Length)));
        Assert.All(Data.slotsList, static slot => Assert.NotEqual("", slot.goodsId));
    }

    [Fact]
    public void The_cousin_is_hired_runs_sells_and_rests()
    {
        int gems = Gems;
        Assert.False(Wait(moduleTownMarket.SearchGoods("2202")));
        Wait(Done(moduleTownMarket.HireMarketTeader("2261")));
        // Hiring a cousin who is already hired must cost nothing, so the price is taken once.
        Wait(Done(moduleTownMarket.HireMarketTeader("2261")));
        Assert.Equal(gems - Account.Need<TplMarketHire>("2261").price, Gems);
        Assert.True(moduleTownMarket.GetBuildingTipsShow());

        TownMarketSearchView.Show();
        var search = Opened<TownMarketSearchView>();
        Step(20);
        Tap(search.gv_list.Node.All<BagLayoutUIItem>()[0].Node);
        Tap(search.btn_search);
        var window = Opened<TownMarketTraderView>();
        Step(10);
        Assert.True(moduleTownMarket.isSearching);
        window.GoBack();
        Assert.NotNull(Window<TownMarketTraderView>()); // the cousin is still looking
        // The clicks on the third offer go on through the end of the search and once beyond it. A
        // purchase would close the window that the steps below still need.
        var last = Hand.PlaceOf(window.search_items[2].btn_buy)!.Value;
        while (moduleTownMarket.isSearching) ClickAt(last, 20, holds: 4);
        ClickAt(last, 20, holds: 4);
        int before = Gold;
        Server.Faults.Next("searchGoods", Fault.Late(1));
        Tap(window.btn_research);
        Tap(window.search_items[1].btn_buy); // its price no longer counts
        // Until the late reply arrives isSearching is still false, so its beginning has to be
        // awaited before its end.
        Until(static () => moduleTownMarket.isSearching, 5);
        Until(static () => !moduleTownMarket.isSearching, 10);
        Step(60);
        Assert.Equal(before, Gold);
        var offer = Data.traderSlots[1]; // whoever couldn't wait for the last price hasn't bought at it
        int gold = Gold, owned = Account.Count(moduleTpl.GetItemIdByMarketItemId(offer.id));
        Tap(window.search_items[1].btn_buy, times: 3);
        Until(() => Window<TownMarketTraderView>() is null, 5);
        Assert.Equal((gold - offer.num * offer.price, owned + offer.num),
            (Gold, Account.Count(moduleTpl.GetItemIdByMarketItemId(offer.id))));
        Assert.True(moduleTownMarket.GetTraderCDTime() > 0);
        // The cousin is resting after the sale, so a search is refused although he was hired.
        Assert.False(Wait(moduleTownMarket.SearchGoods("2202")));
    }
}
