/*
 * Plays the merchant ship through a running game: crates are loaded, rows earn gifts, and the
 * clock makes her sail and return. The constructor enters the sample account "orders" and loads
 * map 1, so a test begins with her at the dock. Helpers put goods into the account and submit them
 * through moduleOrder, while window tests tap the view and step frames until it has followed. Ship
 * and IsDocked are read anew on each use, so they tell the state after the latest step. Gifts that
 * wait in LastRewardIds count as not docked, even within her hours.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The merchant ship comes, takes goods, leaves gifts and goes.</summary>
public sealed class OrderShipTests : GameTest
{
    public OrderShipTests() : base(sampleWorld: true)
    {
        Start();
        Enter("orders");
        LoadMap(1);
        Step(5);
    }

    static Player.OrderShipInfo Ship => moduleOrder.AsPlayerOrderShipInfo()!;

    /// <summary>
    /// The end of the hours is excluded, and a gift still waiting makes this false. Asserting it
    /// therefore also proves that the last gift has been settled.
    /// </summary>
    static bool IsDocked =>
        Now >= Ship.StartTime && Now < Ship.StartTime + moduleOrder.orderShipOpenTotalTime && Ship.LastRewardIds.Count == 0;

    /// <summary>
    /// Sets the stock to exactly the needed amount less the missing one by giving the difference,
    /// which is negative if the account holds more. With 8 needed, 1 missing and 3 in stock it
    /// gives 4.
    /// </summary>
    void Own(int index, int missing = 0)
    {
        var need = Ship.OrderLists[index];
        Account.Give($"{need.ItemId}", need.ItemNum - missing - Account.Count($"{need.ItemId}"));
        Step(5);
    }

    /// <summary>
    /// Buying is switched off, so the goods have to be in the account before the crate is
    /// submitted.
    /// </summary>
    void Load(int index)
    {
        Own(index);
        Wait(Wrap(moduleOrder.ShipOrderSubmit(index, autoBuy: false, useTicket: false)));
    }

    /// <summary>
    /// Gives a plain task a result, so that Wait can take it. True says only that the task ended
    /// without throwing, so tests check the outcome on Ship or Account.
    /// </summary>
    static async Task<bool> Wrap(Task task)
    {
        await task;
        return true;
    }

    [Fact]
    public void The_back_key_takes_the_card_of_a_crate_before_the_ferry()
    {
        MerchantShipView.Show();
        var window = Opened<MerchantShipView>();
        Step(20);
        Tap(window.targetUIItems[0].dealUIItems[0].Node);
        Assert.True(window.deal_info_item.Node.Active);
        // The first press closes only the card and leaves the window open; the second closes the
        // window.
        foreach (bool stays in (bool[])[true, false])
        {
            Step(30);
            Input.FeedEscape();
            Step(30);
            Assert.Equal((false, stays), (window.deal_info_item.Node.Active, window.isShow));
        }
    }

    [Fact]
    public void A_filled_crate_no_longer_says_what_it_lacked()
    {
        MerchantShipView.Show();
        var window = Opened<MerchantShipView>();
        // The crate is filled while the window is already open, so the view has to drop its old
        // shortage by itself.
        Load(0);
        Step(60);
        var at = Hand.PlaceOf(window.targetUIItems[0].dealUIItems[0].Node)!.Value;
        Input.Feed(TouchPhase.Began, at);
        // The finger stays down for the whole half second, as a hint shown on holding would
        // otherwise be missed.
        Never(() => window.tips_item.Node.Active, 0.5f);
        Input.Feed(TouchPhase.Ended, at);
    }

    /// <summary>The second of two slow clicks could hit the button that loads it, before its card has been read.</summary>
    [Theory]
    [InlineData(25, false)]
    [InlineData(40, true)]
    public void Nobody_loads_a_crate_by_clicking_on_it_twice(int frames, bool loads)
    {
        Own(0);
        MerchantShipView.Show();
        var window = Opened<MerchantShipView>();
        Step(20);
        Tap(window.targetUIItems[0].dealUIItems[0].Node);
        // The button's place can be measured only while the card is open. The card is then closed,
        // so that the first click at this point opens it again and the second lands on the button:
        // after 25 frames it must do nothing, after 40 it loads.
        var at = Hand.PlaceOf(window.deal_info_item.btn_deal)!.Value;
        Input.FeedEscape();
        Step(60);
        Click();
        Step(frames);
        Assert.True(window.deal_info_item.Node.Active);
        Click();
        Step(30);
        Assert.Equal(loads, Ship.OrderLists[0].ItemNum == 0);

        void Click() => ClickAt(at);
    }

    [Fact]
    public void A_place_takes_its_goods_once_and_pays_for_them()
    {
        Assert.True(IsDocked);
        // One item short, so the card first shows for example 7/8 and must change to 8/8 while it
        // stays open.
        Own(0, missing: 1);
        var need = Ship.OrderLists[0];
        // Both are read before loading, because the needed number drops to 0 once the crate is
        // full.
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY), worth = moduleTpl.GetOrderItemTpl(need.ItemId)!.money * need.ItemNum;
        MerchantShipView.Show();
        var window = Opened<MerchantShipView>();
        Step(20);
        Tap(window.targetUIItems[0].dealUIItems[0].Node);
        Assert.Equal($"{need.ItemNum - 1}/{need.ItemNum}", window.deal_info_item.lbl_num.Value);
        Own(0); // somebody was still gathering it
        Assert.Equal($"{need.ItemNum}/{need.ItemNum}", window.deal_info_item.lbl_num.Value);
        // Three quick taps may pay only once, which the exact sum of gold below proves.
        Tap(window.deal_info_item.btn_deal, times: 3);
        Until(() => Ship.OrderLists[0].ItemNum == 0, 5);
        Step(60);
        Assert.Equal((gold + worth, 0), (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Account.Count($"{need.ItemId}")));
        // Neither a ticket nor buying may fill a crate that is already full.
        Refused(ErrorCodes.NOT_THERE, new ReqSubmitOrderShip(index: 0, useTicket: true, autoBuy: true));
    }

    [Fact]
    public void The_ferry_comes_as_soon_as_the_dock_stands()
    {
        // The sample account has its dock already, so this test starts over with a new one, where
        // even paying means are refused as too early.
        Restart();
        Enter("new");
        Assert.False(moduleOrder.orderShipOpened);
        Refused(ErrorCodes.TOO_EARLY, new ReqSubmitOrderShip(index: 0, useTicket: true, autoBuy: true));
        Account.Did(Deeds.BuildingFinish, "1", "2000301");
        Step(5);
        Assert.True(moduleOrder.orderShipOpened);
        Assert.True(IsDocked);
    }

    [Fact]
    public void Each_full_row_leaves_a_gift()
    {
        int width = MerchantShipView.RowLength(Ship);
        // The bound is inclusive: with a row length of 3 it loads crates 0 to 3, which is one full
        // row and a single crate of the second.
        for (int index = 0; index <= width; index++) Load(index); // one row, and a bit of the next
        var gifts = Account.Need<TplOrderShipReward>(Account.Need<TplOrderShip>("30501").extraRewardId1);
        Wait(Wrap(moduleOrder.ShipOrderDone()));
        Assert.NotEmpty(Ship.LastRewardIds);
        // Read after she has been sent off, so the pay for the crates is already in it and only
        // the gift can change it.
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY), clocks = Account.Count("1501");
        // A click on the ship's building fetches the gift, after which asking the server for it
        // again is refused.
        BuildMerchantShipGameObject.Instance!.OnClick();
        Until(() => Ship.LastRewardIds.Count == 0, 5);
        Assert.Equal((gold + gifts.rewardNums[0], clocks), (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Account.Count("1501")));
        Refused(ErrorCodes.NOT_THERE, new ReqGetOrderShipReward());
        Assert.True(Ship.StartTime > Now);
    }

    [Fact]
    public void The_ferry_keeps_its_hours_and_nothing_that_is_left_gets_lost()
    {
        // One full row is enough to earn a gift, and nobody fetches it in this test.
        for (int index = 0; index < MerchantShipView.RowLength(Ship); index++) Load(index);
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Later(4 * HOUR);
        Assert.NotEmpty(Ship.LastRewardIds);
        Later(2 * HOUR);
        // Her return empties LastRewardIds, and the gold shows that the gift was paid out and not
        // dropped.
        Assert.True(IsDocked);
        Assert.True(Account.Finance(QMConfig.PRICE_TYPE_MONEY) > gold); // nobody had fetched the gift
        // Nothing was loaded on this second visit, so she leaves no gift behind.
        Later(4 * HOUR);
        Assert.False(IsDocked);
        Assert.Empty(Ship.LastRewardIds);

        double left = Ship.StartTime - Now;
        Account.Give("5206", 1);
        Wait(Wrap(moduleResearchCenter.StartRsearch("5206", useGem: false, autoBuy: false)));
        // The research halves the wait that is left. With 7200 seconds to go, 3595 to 3600 may
        // remain, the 5 being room for the time the request takes.
        Assert.InRange(Ship.StartTime - Now, left / 2 - 5, left / 2); // also on the way that she has begun
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), price = OrderMerchantShipDataManager.Instance.GetShipSpeedCost();
        // Calling her without the item costs gems, and the price is taken beforehand to compare it
        // with what was really paid.
        Wait(Wrap(moduleOrder.ShipOrderOpen(useItem: false)));
        Assert.True(IsDocked);
        Assert.Equal(gems - price, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    /// <summary>Nobody would see what is handed over during the login.</summary>
    [Fact]
    public void Whoever_was_away_finds_the_gift_at_the_dock_and_then_the_ferry()
    {
        for (int index = 0; index < MerchantShipView.RowLength(Ship); index++) Load(index);
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        GoOffline();
        // The clock moves while the player is offline, so her sailing and her next visit both fall
        // into the absence.
        Server.World.Ahead += TimeSpan.FromDays(1);
        Enter("orders");
        LoadMap(1);
        Step(130);
        Assert.NotEmpty(Ship.LastRewardIds);
        // Right after the login the gift is still unpaid and the ship is drawn as away, although
        // her next hours may have come.
        Assert.Equal((gold, BuildMerchantShipGameObject.TrainAnimation.stayOut), (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Seen));
        Later(MINUTE);
        Assert.True(IsDocked); // although nobody has fetched it
        Assert.True(Account.Finance(QMConfig.PRICE_TYPE_MONEY) > gold);
    }

    [Fact]
    public void The_ferry_sails_when_its_hours_are_over()
    {
        Later(4 * HOUR);
        // The clock jumps, but the animation needs frames to reach its resting state.
        Step(300);
        Assert.True(Ship.StartTime > Now);
        Assert.Equal(BuildMerchantShipGameObject.TrainAnimation.stayOut, Seen);
    }

    /// <summary>
    /// Finds the one state that the ship's animator is in, by the enum member's name. Single throws
    /// if none or several match, so tests step frames first until she rests. The search includes
    /// inactive nodes because she may be hidden.
    /// </summary>
    static BuildMerchantShipGameObject.TrainAnimation Seen =>
        Enum.GetValues<BuildMerchantShipGameObject.TrainAnimation>().Single(static state =>
            BuildMerchantShipGameObject.Instance!.Node.GetBelow<BuildShipNode>(inactiveToo: true)!.Get<Animator>()!.IsState($"{state}"));

    [Fact]
    public void The_ferry_lies_at_the_quay_also_when_nobody_has_seen_it_come()
    {
        Later(4 * HOUR);
        Step(300);
        // She arrives while the map is not drawn, and must still lie at the quay once it is shown
        // again.
        MapCameraController.instance.SetMapCameraDisplay(false); // as long as a window fills the screen
        Later(Ship.StartTime - Now);
        Step(600);
        MapCameraController.instance.SetMapCameraDisplay(true);
        Step(130);
        Assert.True(IsDocked);
        Assert.Equal(BuildMerchantShipGameObject.TrainAnimation.stayIn, Seen);
    }

    /// <summary>The row of her order has been removed from its table meanwhile.</summary>
    [Fact]
    public void The_ferry_sails_also_when_nobody_knows_any_more_what_it_came_for()
    {
        // The cast reaches the dictionary behind the read-only view, so that the rows can be taken
        // away in the middle of the game.
        var rows = (Dictionary<string, TplOrderShip>)Account.Tables.Rows<TplOrderShip>();
        rows.Clear();
        Later(4 * HOUR);
        Assert.True(Ship.StartTime > Now);
        // She must also get a new order without the table, or the next visit would have no crates.
        Assert.NotEmpty(Ship.OrderLists);
    }

    /// <summary>Players who ask for help and leave the game can't send thanks before she sails.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Help_counts_also_for_whoever_was_away_when_it_came(bool isAway)
    {
        // Crate 1 is left out, so the row can be complete only through the help asked for below.
        for (int index = 0; index < MerchantShipView.RowLength(Ship); index++)
            if (index != 1) Load(index);
        Wait(Wrap(moduleOrder.SetOrderShipHelp(1)));
        // A player who is present sees the help arrive before she sails; for the other the clock
        // jumps over both at once. Neither sends thanks, yet the row has to count.
        if (!isAway) Later(600);
        Later(4 * HOUR);
        Assert.NotEmpty(Ship.LastRewardIds);
    }

    [Fact]
    public void Somebody_helps_and_the_place_counts_after_the_thanks()
    {
        Wait(Wrap(moduleOrder.SetOrderShipHelp(1)));
        Assert.Equal(1, moduleOrder.GetOrderShipExtend()[0].idx);
        Later(600);
        Assert.True(moduleOrder.GetIsSendThanksLetter());
        // The help has come, but the crate stays open until the thanks are sent.
        Assert.NotEqual(0, Ship.OrderLists[1].ItemNum);
        Wait(Wrap(moduleFriend.SendThanksLetterToFriend(1, "")));
        Assert.False(moduleOrder.GetIsSendThanksLetter());
        Assert.Equal(0, Ship.OrderLists[1].ItemNum);
    }
}
