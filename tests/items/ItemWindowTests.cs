/*
 * Uses the windows as a player would, in the sample town of a rich player: it opens them, taps
 * nodes or clicks on places of the screen, and compares labels with the account on the server.
 * Many taps in a row stand for impatient fingers, which must not sell, pay or claim twice. Tests
 * about gems first set CurGemCostTips, which decides whether a question comes before spending.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The windows for items, used by tapping their nodes.</summary>
public sealed class ItemWindowTests : GameTest
{
    public ItemWindowTests() : base(sampleWorld: true)
    {
        Start();
        Enter("rich");
        Until(() => GUIManager.Instance.IsInit);
    }

    [Fact]
    public void A_stack_is_sold_once_however_fast_one_taps()
    {
        var bag = Open<BagView>();
        int owned = Account.Count("1402"), gold = Account.Finance("money");
        bag.objTips.SetData(1402, "Item-1402", bag.Node, bRight: false);
        // Begins with half the stack, rounded down.
        Assert.Equal($"x{owned / 2}", bag.objTips.lblSellNum.Value);
        bag.objTips.SetSellNum(99999);
        Assert.Equal($"x{owned}", bag.objTips.lblSellNum.Value);
        // Amounts are held between 1 and what is owned, and the price follows the amount.
        bag.objTips.SetSellNum(-3);
        Assert.Equal(("x1", "5"), (bag.objTips.lblSellNum.Value, bag.objTips.lblSellPrice.Value));
        Tap(bag.objTips.btnSell, 100);
        // A hundred taps sell the chosen amount once, because the first one closes the tips.
        Assert.Equal((owned - 1, gold + (int)Account.Need<TplItem>("1402").sellingPrice),
            (Account.Count("1402"), Account.Finance("money")));
        Assert.False(bag.objTips.Node.ActiveSelf);
    }

    [Fact]
    public void The_second_click_on_sell_opens_no_other_stack()
    {
        var bag = Open<BagView>();
        Tap(bag.gvItems.Node.All<BagLayoutUIItem>()[0].Node);
        Assert.True(bag.objTips.Node.ActiveSelf);
        // Worked out while the tips are open. After the first click the button is gone, and the
        // second click lands on whatever lies beneath.
        var at = Canvas.Of(bag.Node)!.Camera!.ToScreen(bag.objTips.btnSell.Position).xy() - new Vector2(100, 0);
        for (int click = 0; click < 2; click++)
        {
            ClickAt(at);
            Assert.False(bag.objTips.Node.ActiveSelf);
        }
    }

    [Fact]
    public void After_one_of_several_sets_was_handed_in_the_next_one_is_greeted_too()
    {
        var set = moduleTpl.collections[0];
        Complete();
        // The first completion is noticed without a hint. Handing the set in must make the second
        // one count as new.
        moduleItem.CheckCollections(set.castItemIds[0], canPop: false);
        Assert.True(Wait(moduleItem.ItemCollect(set.id)));
        Complete();
        moduleItem.CheckCollections(set.castItemIds[0], canPop: true);
        Opened<CollectionHint>();

        void Complete()
        {
            // Handing in uses the pieces up, so each round needs a full set again.
            foreach (string piece in set.castItemIds) Account.Give(piece, 1);
            Step(2);
        }
    }

    [Fact]
    public void What_a_stack_says_leaves_the_tabs_free()
    {
        var bag = Open<BagView>();
        Tap(bag.gvItems.Node.All<BagLayoutUIItem>()[0].Node);
        // Lets the bubble settle in its place before it is measured.
        Step(2);
        var bubble = bag.objTips.trans_InfoNode.Parent!;
        float top = bubble.Rect.WorldCorners.Max(static corner => corner.Y);
        // The lowest corner of each tab must not lie below the highest corner of the bubble.
        Assert.All(bag.tgls, tab => Assert.True(tab.btnTgl.Rect.WorldCorners.Min(static corner => corner.Y) >= top, tab.btnTgl.Name));
    }

    [Fact]
    public void A_held_control_runs_faster_and_faster()
    {
        // More than the control can reach in this time, so that the limit of the stack doesn't
        // stop it.
        Account.Give("1101", 20_000);
        Step(2);
        var tips = Open<BagView>().objTips;
        tips.SetData(1101, "Item-1101", tips.Node, bRight: false);
        tips.SetSellNum(1);
        EventListener.Get(tips.btnAdd).onPress!(tips.btnAdd, true);
        Step(245);
        EventListener.Get(tips.btnAdd).onPress!(tips.btnAdd, false);
        int reached = tips.lblSellNum.Value[1..].ToInt();
        // From 1 this comes to 1 + 10 + 100 + 1,000 + 10,000 = 11,111 at most. The lower end
        // allows for about three missing steps of 1000.
        Assert.InRange(reached, 8_000, 11_200); // ten steps each of 1, 10, 100 and 1000
        Step(60);
        // Nothing may go on counting after the release.
        Assert.Equal($"x{reached}", tips.lblSellNum.Value);
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(500, false, true)]
    [InlineData(501, false, false)]
    [InlineData(500, true, false)]
    public void Gems_pass_one_gate(int cost, bool asks, bool isSpent)
    {
        SettingManager.Instance.CurGemCostTips = asks;
        // Brings the gems to exactly 500, whatever the player had: a cost of 500 passes and 501
        // doesn't.
        Account.ChangeFinance("superMoney", 500 - Account.Finance("superMoney"));
        Step(2);
        int spent = 0;
        CostGemConfirmView.Show(cost, () => spent++);
        Step(60);
        // With the question switched on nothing is spent yet, although there are enough gems.
        Assert.Equal(isSpent ? 1 : 0, spent);
        if (!asks) return;
        var question = Window<CostGemConfirmView>()!;
        Assert.Equal("500?", question.lbl_tips_2.Value);
        Tap(question.btn_ok, 3);
        // Three taps on the button run the callback once.
        Assert.Equal(1, spent);
    }

    /// <summary>The second of two slow clicks on a price could agree to a question that nobody has read: it may open right there.</summary>
    [Theory]
    [InlineData(34, 0)]
    [InlineData(40, 1)]
    public void Nobody_agrees_to_a_price_by_clicking_on_it_twice(int frames, int expected)
    {
        SettingManager.Instance.CurGemCostTips = true;
        int spent = 0;
        // Opened once only to learn where its button lies, then closed again before the real
        // attempt.
        CostGemConfirmView.Show(1, null);
        var yes = Hand.PlaceOf(Opened<CostGemConfirmView>().btn_ok)!.Value;
        Window<CostGemConfirmView>()!.Hide();
        Step(60);
        QuickTaps.Remember(yes); // as if the price had just been tapped there
        CostGemConfirmView.Show(1, () => spent++);
        // The same click is ignored after 34 steps and heard after 40, so the guard ends between
        // the two.
        Step(frames);
        ClickAt(yes, 30, holds: 4);
        Assert.Equal(expected, spent);
    }

    /// <summary>Only the second of two clicks can hit something unread: players who go on tapping in a new window have seen it.</summary>
    [Fact]
    public void Quick_fingers_are_heard_each_time_as_soon_as_they_have_begun()
    {
        var tips = Open<BagView>().objTips;
        tips.SetData(1402, "Item-1402", tips.Node, bRight: false);
        tips.SetSellNum(1);
        Step(10);
        var more = Hand.PlaceOf(tips.btnAdd)!.Value;
        for (int i = 0; i < 4; i++) ClickAt(more, 6);
        // Four clicks in quick succession from 1 give 5, so the guard against double clicks must
        // not swallow any here.
        Assert.Equal("x5", tips.lblSellNum.Value);
    }

    [Fact]
    public void Nobody_pays_for_a_wait_that_ended_while_he_thought_it_over()
    {
        SettingManager.Instance.CurGemCostTips = true;
        int hurried = 0;
        foreach (int wait in (int[])[1, 5])
        {
            CostGemConfirmView.ShowHurry(1, wait, () => hurried++);
            var question = Opened<CostGemConfirmView>();
            // In this time the wait of 1 runs out, but the wait of 5 doesn't. Only the second
            // question may still take gems.
            Step(150);
            Tap(question.btn_ok, 3);
        }
        Assert.Equal(1, hurried);
    }

    [Fact]
    public void Gems_that_are_gone_before_the_player_agrees_are_not_spent()
    {
        SettingManager.Instance.CurGemCostTips = true;
        int spent = 0;
        // The price is all the player has, so losing a single gem makes it too dear. The amount is
        // checked again on agreeing, and the shop opens instead.
        CostGemConfirmView.Show(Account.Finance("superMoney"), () => spent++);
        var question = Opened<CostGemConfirmView>();
        Account.ChangeFinance("superMoney", -1);
        Step(2);
        Tap(question.btn_ok);
        Opened<PaymentView>();
        Assert.Equal(0, spent);
    }

    [Fact]
    public void Every_way_out_leads_through_todays_gift_and_it_is_taken_once()
    {
        var sign = Open<LoginRewardView>();
        int gold = Account.Finance("money");
        // Closing doesn't leave the window but leads to the gift of the day, and doing it again
        // must not add a second one.
        for (int i = 0; i < 5; i++) Tap(sign.obj_close_btn);
        Assert.Single(sign.grid_rewards.Children, static cell => cell.ActiveSelf);
        Until(() => sign.btn_claim.ActiveSelf, 5);
        Tap(sign.btn_claim, 100);
        // One helping for a hundred taps. Status 2 means that it has been taken.
        Assert.Equal((gold + Account.Need<TplGiftSign>("1").rewardNums[0], 2), (Account.Finance("money"), moduleGift.signStatus));
        Until(() => Window<LoginRewardView>() is null, 5);
    }

    [Fact]
    public void A_prize_is_taken_once_and_leaves_the_list()
    {
        var prizes = Open<PrizeClaimView>();
        int lanterns = Account.Count("1308");
        var cell = prizes.gv_prizes.Node.All<PrizeClaimUIItem>().Single(static cell => cell.lblName.Value == "Lantern");
        Tap(cell.btnClaim, 100);
        // The lantern prize holds three pieces, and three other prizes remain.
        Assert.Equal((lanterns + 3, 3), (Account.Count("1308"), moduleGift.GetPrizeDataList().Count));
        prizes.Hide();
        Step(30);
        // Pictures still flying when the window closed must not be seen when it opens again.
        Assert.DoesNotContain(Open<PrizeClaimView>().animationPart.reward_Item_Root.Children, static flying => flying.Active);
    }

    [Fact]
    public void The_urn_grows_with_what_it_is_paid()
    {
        StaminaPotInfoView.Show(new() { resource_id = 2416001 });
        var urn = Opened<StaminaPotInfoView>();
        Assert.Equal(("1", "12/20", "1/2", "+15"), (urn.lblLevel.Value, urn.lblStamina.Value, urn.lblStage.Value, urn.lblAddStamina.Value));
        // Plenty for several stages, so that only the window itself can stop the extra clicks from
        // paying.
        foreach (string id in new[] { "1301", "1303", "1302" }) Account.Give(id, 20);
        Step(60);
        for (int i = 0; i < 2; i++) ClickAt(Hand.PlaceOf(urn.sprLevelUp)!.Value, 22, holds: 4); // a slow double click
        // The second click of the pair must not pay for the next stage.
        Assert.Equal("2/2", urn.lblStage.Value);
        Tap(urn.sprLevelUp, 50);
        // Fifty taps raise one level only. The urn keeps its 12 and grows by the promised 15, from
        // 20 to 35.
        Assert.Equal(("2", "12/35"), (urn.lblLevel.Value, urn.lblStamina.Value));
    }
}
