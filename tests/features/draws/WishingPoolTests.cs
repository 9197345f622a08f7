/*
 * Throws things into a wishing pool, mostly through its window, and compares what the module shows
 * with what the account holds. The third thing starts a wish on the server; if it is granted, the
 * gift is booked and a chest appears, and tapping the chest makes room for the next wish. If it is
 * refused or the window closes first, the things go back to the player. The tests share OpenPool
 * and Throw, and step frames in between because things need time to fall.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The wishing well: what sinks is paid once, what comes up is what was promised,
/// and nothing stays in the water for good.</summary>
public sealed class WishingPoolTests() : MenuTest("fair")
{
    const string POOL = "23301", RULE = "3300", BOTTLE = "3311", SOCKS = "3312", LETTER = "3313", BISCUIT = "3314", LULLABY = "3316";

    WishingPoolView OpenPool()
    {
        // The pool is shown only after the other windows have gone and no window is still on the
        // move.
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy);
        WishingPoolView.Show(RULE, POOL, "WishingPoolView", "1");
        return Opened<WishingPoolView>();
    }

    int Owned(string item) => Account.Owns(item);

    void Throw(WishingPoolView view, params string[] things)
    {
        // Leaves 45 frames for each thing to sink before the next one is dropped.
        foreach (string thing in things)
        {
            view.Drop(thing, view.Node.Position);
            Step(45);
        }
    }

    [Fact]
    public void A_ruin_has_no_place_in_the_menu()
    {
        var entry = Menu!.Node.All<WishingPoolEntry>(inactiveToo: true).Single();
        moduleTask.GetFinishTaskIdList().Add("1034"); // the task that leads to the well
        Assert.True(entry.IsOpen);
        // The finished task alone opens the entry; a building whose status is 1 closes it again.
        moduleMap.GetMapItem(POOL)!.status = 1;
        Assert.False(entry.IsOpen);
    }

    /// <summary>
    /// Each row holds the gift and then the three things that lead to it; a thing may occur twice
    /// or three times.
    /// </summary>
    [Theory]
    [InlineData("1504", BOTTLE, SOCKS, BISCUIT), InlineData("1501", LETTER, LETTER, BOTTLE), InlineData("1502", LULLABY, LULLABY, LULLABY),
        InlineData("10099", BOTTLE, BISCUIT, "3315"), InlineData("1406", LULLABY, LETTER, SOCKS),
        InlineData("1308", LULLABY, LULLABY, BISCUIT)]
    public void Three_things_bring_what_they_are_worth(string gift, params string[] things)
    {
        // The row of three lullabies needs more of them than the account has.
        Account.Give(LULLABY, 3);
        var view = OpenPool();
        var before = things.Distinct().ToDictionary(static thing => thing, Owned);
        int owned = Owned(gift);
        Throw(view, things);
        Throw(view, BOTTLE); // too late
        Step(120);
        // Compares the loss of each thing with how often it was thrown: LETTER, LETTER, BOTTLE
        // must cost two letters and one bottle. In rows with a bottle, the late fourth throw would
        // show up here as one bottle too many.
        Assert.Equal(things.CountBy(static thing => thing).ToDictionary(),
            before.ToDictionary(static thing => thing.Key, thing => thing.Value - Owned(thing.Key)));
        // The gift is already in the account before the chest is tapped; the tap only clears the
        // display and lets new things in.
        Assert.Equal((gift, true), (moduleWishingPool.GetRewardBigIcon(RULE), Owned(gift) > owned));
        Assert.Equal((true, 1), (view.obj_reward.Active, moduleWishingPool.GetWishingRewardData("1", POOL).wishCount));
        Tap(view.image_big_chest.Node);
        Until(static () => moduleWishingPool.canPut, 10);
        Assert.Equal((false, ""), (view.obj_reward.Active, moduleWishingPool.GetRewardBigIcon(RULE)));
    }

    [Fact]
    public void Things_that_are_tapped_quickly_fall_in_one_after_the_other()
    {
        var view = OpenPool();
        Step(60);
        string[] known = moduleTpl.GetWishingPoolRules(RULE)!.itemList;
        int biscuits = Owned(BISCUIT);
        // The position in the rule's item list is also the position in the window. Three things
        // make a wish, so BISCUIT, the fourth, has to stay in the bag.
        foreach (string thing in (string[])[BOTTLE, SOCKS, LETTER, BISCUIT])
            ClickAt(Hand.PlaceOf(view.items_obj[Array.IndexOf(known, thing)].tex_icon.Node)!.Value, 9);
        Step(240);
        Assert.Equal((1, true, biscuits),
            (moduleWishingPool.GetWishingRewardData("1", POOL).wishCount, view.obj_reward.Active, Owned(BISCUIT)));
        ClickAt(Hand.PlaceOf(view.image_big_chest.Node)!.Value, 45);
        ClickAt(Hand.PlaceOf(view.items_obj[Array.IndexOf(known, BISCUIT)].tex_icon.Node)!.Value, 240);
        Assert.Equal(1, moduleWishingPool.CalculateWishingCount(RULE)); // it has waited until the gift was in the bag
    }

    [Fact]
    public void A_refused_wish_gives_everything_back()
    {
        var view = OpenPool();
        Throw(view, BOTTLE, SOCKS);
        // The building breaks on the server alone, so the client still sends the wish with the
        // third thing and gets a refusal.
        Serve(1);
        Throw(view, BOTTLE);
        Step(30);
        // Two bottles are what the account began with, so both thrown ones have come back.
        Assert.Equal((true, 0, 2), (moduleWishingPool.canPut, moduleWishingPool.CalculateWishingCount(RULE), Owned(BOTTLE)));
        Serve(Construction.FINISHED);
        Throw(view, LETTER);
        Assert.Equal(1, moduleWishingPool.CalculateWishingCount(RULE));

        void Serve(int status) // without telling the client that the well is broken
        {
            var pool = PlayerMap.Home(Account).Get(POOL);
            pool.status = status;
            PlayerMap.Home(Account).Keep(pool);
        }
    }

    /// <summary>Players who buy a missing thing may go on tapping: no second wish begins, and the well never holds too much.</summary>
    [Fact]
    public void What_is_bought_meanwhile_counts_once()
    {
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        Step(5);
        var view = OpenPool();
        Throw(view, BOTTLE, SOCKS);
        int gems = Owned(QMConfig.ITEM_SUPERMONEY);
        // There is no lullaby in the bag, so dropping one opens the shop instead.
        view.Drop(LULLABY, default);
        var shop = Opened<BuyOrderItemView>();
        int price = (int)Account.Need<TplGoods>(LULLABY).financeNum;
        Assert.Equal($"{price}", shop.lbl_cost_gem.Value);
        Tap(shop.btn_deliver);
        // These taps arrive while the purchase is under way. One price, one wish and an empty pool
        // show that they started nothing of their own.
        Throw(view, BOTTLE, LETTER);
        Step(120);
        Assert.Equal((gems - price, 1, 0),
            (Owned(QMConfig.ITEM_SUPERMONEY), moduleWishingPool.GetWishingRewardData("1", POOL).wishCount,
                moduleWishingPool.CalculateWishingCount(RULE)));
    }

    [Fact]
    public void The_back_key_takes_out_what_lies_in_the_water_and_then_leaves()
    {
        var view = OpenPool();
        Throw(view, BOTTLE, SOCKS);
        Tap(view.btn_close);
        Tap(Opened<ConfirmView>().btn_cancel); // the button asks
        Step(60);
        Assert.Equal((true, 2), (view.isShow, moduleWishingPool.CalculateWishingCount(RULE)));
        // Unlike the button, the back key asks nothing: the first press returns the two things and
        // leaves the window open, the second closes it.
        Input.FeedEscape();
        Step(60);
        Assert.Equal((true, 0, 2), (view.isShow, moduleWishingPool.CalculateWishingCount(RULE), Owned(BOTTLE)));
        Input.FeedEscape();
        Until(() => !view.isShow, 5);
    }

    /// <summary>
    /// The window is closed at different moments after the third drop, so the wish may or may not
    /// have reached the server by then.
    /// </summary>
    [Theory]
    [InlineData(1), InlineData(40), InlineData(80)]
    public void What_came_up_waits_for_whoever_was_called_away(int frames)
    {
        var view = OpenPool();
        Throw(view, BOTTLE, SOCKS);
        view.Drop(BISCUIT, default);
        Step(frames);
        CloseWindows();
        bool isGranted = moduleWishingPool.GetWishingRewardData("1", POOL).wishCount == 1;
        // The account starts with two biscuits; a granted wish costs one, an interrupted one none.
        Assert.Equal(isGranted ? 1 : 2, Owned(BISCUIT));
        view = OpenPool();
        // A granted wish shows its chest again, an interrupted one shows the count instead; either
        // way the pool is empty and takes things.
        Assert.Equal((isGranted, !isGranted, true, 0),
            (view.obj_reward.Active, view.lbl_count_desc.Node.Active, moduleWishingPool.canPut,
                moduleWishingPool.CalculateWishingCount(RULE)));
    }

    [Fact]
    public void Many_wishes_bring_each_chest_once()
    {
        for (int wish = 0; wish < 3; wish++)
        {
            // Fills the pool without the window. The three gifts below replace what the wish
            // takes, so the stock lasts for all rounds.
            moduleWishingPool.PutPoolItem(RULE, BOTTLE);
            moduleWishingPool.PutPoolItem(RULE, BISCUIT);
            moduleWishingPool.PutPoolItem(RULE, LETTER);
            Account.Give(BOTTLE, 1);
            Account.Give(BISCUIT, 1);
            Account.Give(LETTER, 1);
            Assert.True(Wait(moduleWishingPool.MakeWish("1", POOL, RULE)));
            moduleWishingPool.ClearPoolItem(RULE);
        }
        var view = OpenPool();
        Assert.Equal(("3", 1 / 3f), (view.score_items[0].lbl_score.Value, view.slider_count.Value));
        int gems = Owned(QMConfig.ITEM_SUPERMONEY);
        // Three quick taps may bring the chest's gems only once.
        Tap(view.score_items[0].Node, times: 3);
        Step(30);
        Assert.Equal((gems + Account.Need<TplRewardLib>("3311").Brings("superMoney"), false),
            (Owned(QMConfig.ITEM_SUPERMONEY), moduleWishingPool.GetHaveScoreReward("1", POOL, RULE)));
        // Chest 0 has been fetched, and three wishes are not enough for chest 1, so the server
        // refuses both.
        Assert.False(Wait(moduleWishingPool.GetWishingCountReward("1", POOL, 0)));
        Assert.False(Wait(moduleWishingPool.GetWishingCountReward("1", POOL, 1)));
    }
}
