/*
 * Plays the cake tower through its window and its module, and compares the shown score with what
 * the account is paid. A game costs a ticket; a tap drops the layer from the swinging rod, and the
 * angle at that moment decides whether it lands. A miss is caught by an armed item, forgiven for a
 * second helping, or ends the game, after which the start window returns. Begin and Drop are the
 * usual steps, and the pure rules are checked on their own.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The cake tower: whatever happens in it, a game ends, and what is shown for it is what is paid.</summary>
public sealed class FlyingCakeTests() : MenuTest("cake")
{
    const string STAND = "24400";

    static TplFlyingCake Row => moduleTpl.GetFlyingCakeTpl("4400")!;

    /// <summary>
    /// Calls the click handler of the node itself, so it works even if another window lies on top.
    /// </summary>
    static void Tap(Node node) => EventListener.Get(node).OnClick(new() { Pressed = node });

    int Gold => Account.Finance(QMConfig.PRICE_TYPE_MONEY);

    FlyingCakeView Begin()
    {
        // With these set, items are used without a question. Tests that need the question set the
        // second one back to 0 after Begin.
        Preferences.Set($"FlyingCakePopHelp_{moduleUser.userId}", 1);
        Preferences.Set($"FlyingCakeUseItem_{moduleUser.userId}", 1);
        FlyingCakeView.Show(STAND, "4400");
        var window = Opened<FlyingCakeView>();
        Step(20);
        return window;
    }

    /// <summary>Drops a layer when the rod hangs at this angle, and waits until it has landed.</summary>
    void Drop(FlyingCakeView window, float angle)
    {
        // Accepts 1.3 degrees to either side, since the rod moves on between frames and may never
        // hang at the exact angle.
        Until(() => MathF.Abs(Turned(window) - angle) < 1.3f, 10);
        Tap(window.bg);
        Step(110);
    }

    /// <summary>
    /// Angles run from 0 to 360, so 350 is read as -10 and both sides of the swing can be compared
    /// with one number.
    /// </summary>
    static float Turned(FlyingCakeView window) =>
        window.clamp_item.Node.LocalAngles.Z is > 180 and var turned ? turned - 360 : window.clamp_item.Node.LocalAngles.Z;

    [Fact]
    public void Layers_are_judged_and_targets_go_on_for_ever()
    {
        // Both limits belong to the better result: 24 still gives 2 and 100 still gives 1.
        foreach (var (distance, result) in (ReadOnlySpan<(float, int)>)[(0, 2), (24, 2), (24.1f, 1), (100, 1), (100.1f, 0)])
            Assert.Equal(result, FlyingCakeRules.Judge(Row, distance, 400));
        // A score that equals a target already aims at the next one: 100 leads to 300, and 1600 to
        // 2200.
        Assert.Equal([100, 300, 300, 1000, 1600, 1600, 2200],
            new[] { 0, 100, 299, 600, 1000, 1599, 1600 }.Select(static score => FlyingCakeRules.NextTarget(Row, score)));
        Assert.Equal(["4401", "4404", "4405"], new[] { 100, 1000, 1600 }.Select(static target => FlyingCakeRules.RewardOf(Row, target)));
        // A perfect layer is worth less high up: 20 points at layer 100, 10 at 150 and none at
        // 200.
        Assert.Equal([20, 20, 10, 0, 0],
            new[] { 1, 100, 150, 200, 679 }
                .Select(static layer => FlyingCakeRules.Points(FlyingCakeRules.PERFECT, isDouble: false, layer)));
        // Three coins for each full ten points, so a score of 3 brings nothing.
        Assert.Equal([0, 3, 9], new[] { 3, 10, 30 }.Select(static score => FlyingCakeRules.EndReward(Row, score)));
    }

    [Fact]
    public void Nobody_stacks_faster_than_layers_fall()
    {
        Begin();
        var layer = new ReqFlyingCakePlay(moduleMap.curMapId.ToInt(), STAND, FlyingCakeRules.PERFECT);
        // All thirty layers are sent before any answer is awaited, as no real game could do.
        var replies = Enumerable.Range(0, 30).Select(_ => moduleNet.SendAsync(layer, skipErr: false)).ToArray();
        foreach (var reply in replies) Wait(reply);
        // Fetches the game's state anew, so the score below is the server's. Thirty accepted
        // layers would make 600 points; at most six, or 120, may count.
        Wait(moduleFlyingCake.OnGameInit());
        Assert.InRange(moduleFlyingCake.GetFlyingCakeData().score,
            FlyingCakeRules.Points(FlyingCakeRules.PERFECT, isDouble: false, layer: 1),
            6 * FlyingCakeRules.Points(FlyingCakeRules.PERFECT, isDouble: false, layer: 1));
    }

    [Fact]
    public void A_tower_is_worth_what_is_shown_and_an_armed_whisk_does_not_keep_it_open()
    {
        var window = Begin();
        // The account had three tickets, and starting the game took one.
        Assert.Equal(2, Account.Count("4400"));
        Tap(window.btn_item[0]);
        Tap(window.btn_item[1]);
        Step(20);
        Drop(window, 0);
        Drop(window, 0);
        // Two perfect layers at 20 points, doubled, make 80. Three doubled layers are left, and
        // the whisk is still unused.
        Assert.Equal((80, 3, 1),
            (moduleFlyingCake.GetFlyingCakeData().score, moduleFlyingCake.GetFlyingCakeData().doubleScore,
                moduleFlyingCake.GetFlyingCakeData().revive));
        Drop(window, 29); // caught by the whisk
        Assert.Equal((80, 0, true),
            (moduleFlyingCake.GetFlyingCakeData().score, moduleFlyingCake.GetFlyingCakeData().revive,
                moduleFlyingCake.GetFlyingCakeData().IsRunning));
        // Arms another whisk, so the game is left while one is still waiting for a fall.
        Tap(window.btn_item[1]);
        Step(20);
        int gold = Gold;
        Tap(window.btn_close);
        Step(40);
        Tap(window.btn_quit);
        var worth = Opened<ClaimRewardsView>();
        Step(40);
        // 80 points are eight full tens at three coins each.
        Assert.Equal("+24", worth.effect_temp[0].lbl_num.Value);
        Assert.Equal(gold + 24, Gold);
        Opened<FlyingCakeStartView>();
        Assert.Equal((false, 80), (moduleFlyingCake.GetFlyingCakeData().IsRunning, moduleFlyingCake.GetFlyingCakeData().totalScore));
        Assert.False(Begin().bg_remain_1.Active); // the cherries that were left over don't count for the next tower
    }

    [Fact]
    public void Whoever_leaves_at_once_sees_later_what_the_tower_was_worth()
    {
        CloseWindows();
        var window = Begin();
        Drop(window, 0);
        Tap(window.btn_close);
        Step(20);
        Tap(window.btn_quit);
        Step(20);
        // Closes the window before the prize has been shown; it has to appear once the start
        // window is out of the way.
        Tap(window.btn_close);
        Opened<FlyingCakeStartView>().Hide();
        Opened<ClaimRewardsView>();
        Until(static () => Window<ClaimRewardsView>() is null, 10);
        // The start window was closed by the player and must not come back after the prize.
        Assert.Null(Window<FlyingCakeStartView>());
    }

    /// <summary>The layer that fell is used again as the next one, and must not go on fading away.</summary>
    [Fact]
    public void After_a_fall_that_was_forgiven_a_layer_hangs_in_the_mitts()
    {
        var window = Begin();
        Tap(window.btn_item[1]);
        Step(20);
        Drop(window, 29);
        // Exactly one layer may be active on the rod, and it must be fully opaque.
        var held = Assert.Single(window.clamp_item.block_parent.Children, static layer => layer.Active);
        Assert.Equal(1, held.Get<AlphaGroup>()!.Alpha);
    }

    [Fact]
    public void After_a_fall_a_second_helping_goes_on_top_and_no_means_no()
    {
        var window = Begin();
        Drop(window, 0);
        Drop(window, 29);
        // The server refuses the next use of the item, so the first yes leads back to the same
        // question.
        Server.Faults.Next("flyingCakeUseItem", Fault.Refuse(ErrorCodes.NO_MORE));
        Tap(Opened<ConfirmView>().btn_ok);
        Step(60);
        Tap(Opened<ConfirmView>().btn_ok); // asked again
        Step(60);
        // The refused try counts for nothing: one life is used, not two.
        Assert.Equal((2, 1, true),
            (Account.Count("4403"), moduleFlyingCake.GetFlyingCakeData().lifeTimes, moduleFlyingCake.GetFlyingCakeData().IsRunning));
        Drop(window, 0);
        // The first layer and the one after the second helping bring 20 points each; the fall
        // brings none.
        Assert.Equal(40, moduleFlyingCake.GetFlyingCakeData().score);
        Drop(window, 29);
        Tap(Opened<ConfirmView>().btn_cancel);
        Opened<FlyingCakeStartView>();
        Assert.False(moduleFlyingCake.GetFlyingCakeData().IsRunning);
    }

    [Fact]
    public void Whoever_taps_beside_the_second_helping_has_had_enough()
    {
        var window = Begin();
        Preferences.Set($"FlyingCakeUseItem_{moduleUser.userId}", 0);
        Drop(window, 29);
        Tap(Opened<ConfirmView>().btn_ok);
        Tap(Opened<FlyingCakeUseItemView>().mask);
        Opened<FlyingCakeStartView>();
        Assert.False(moduleFlyingCake.GetFlyingCakeData().IsRunning);
    }

    /// <summary>The player wanted to use the cherries and to stop while the last layer was already falling past the tower.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_game_has_asked_goes_when_a_layer_has_fallen(bool isTheEnd)
    {
        var window = Begin();
        // With nine lives used the game offers no further helping, so this fall ends it instead of
        // asking.
        if (isTheEnd) moduleFlyingCake.GetFlyingCakeData().lifeTimes = 9;
        Preferences.Set($"FlyingCakeUseItem_{moduleUser.userId}", 0);
        Until(() => Turned(window) > 28, 10);
        Tap(window.bg);
        // The layer is still falling when the two questions are opened.
        Step(5);
        Tap(window.btn_close);
        Tap(window.btn_item[0]);
        Until(() => isTheEnd ? !moduleFlyingCake.GetFlyingCakeData().IsRunning : Window<ConfirmView>() is { isShow: true }, 10);
        Step(20);
        // The game's window stays, but both questions have to be gone, or they would ask about a
        // fall that is already settled.
        Assert.Equal((true, false, false),
            (window.isShow, window.obj_close.Active, Window<FlyingCakeUseItemView>() is { isShow: true }));
    }

    [Fact]
    public void A_game_that_nobody_ended_is_paid_with_the_next_and_other_maps_bring_no_stand_along()
    {
        var window = Begin();
        Drop(window, 0);
        int gold = Gold;
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
        // A window that exists but is hidden counts as none.
        Assert.Null(Window<FlyingCakeStartView>() is { isShow: true } open ? open : null);
        Begin();
        Step(300);
        // The first tower had 20 points, which makes six coins, paid when the second game starts.
        // Two games have used two of the three tickets.
        Assert.Equal((gold + 6, 1, true), (Gold, Account.Count("4400"), moduleFlyingCake.GetFlyingCakeData().IsRunning));
    }

    [Fact]
    public void The_rod_swings_by_time_on_slow_screens_too()
    {
        var rod = Begin().clamp_item;
        var angles = new List<float>();
        foreach (int frames in (int[])[60, 30, 15])
        {
            FrameTime = 1f / frames;
            rod.Init();
            rod.PalySwingAnimation(true);
            // The same time for all three rates: 184 frames at 60, 92 at 30 and 46 at 15 are each
            // 46/15 seconds.
            Step(frames * 3 + frames / 15);
            angles.Add(MathF.Round(rod.Node.LocalAngles.Z, 2));
        }
        // A rod that hangs still would pass the comparison below, so it has to have moved.
        Assert.NotEqual(0, angles[0]);
        Assert.Equal([angles[0], angles[0]], angles[1..]);
    }

    [Fact]
    public void Hasty_fingers_always_come_to_an_end()
    {
        // The fixed seed makes a failure repeatable.
        var dice = new Random(3);
        for (int game = 0; game < 20; game++)
        {
            // Each game costs a ticket, so one is given in advance.
            Account.Give("4400", 1);
            var window = Begin();
            // The limit turns a game that hangs into a failed test instead of an endless loop.
            for (int i = 0; i < 4000 && window.isShow; i++)
            {
                Tap(window.bg);
                Step(3);
                if (Window<ConfirmView>() is { isShow: true } box) Tap(dice.Next(2) == 0 ? box.btn_cancel : box.btn_ok);
                if (Window<FlyingCakeItemView>() is { isShow: true } shop) Tap(shop.btn_close);
                if (dice.Next(200) == 0) Tap(window.btn_item[dice.Next(3)]);
            }
            Assert.False(window.isShow, $"game {game} stands still");
            Opened<FlyingCakeStartView>().Hide();
            Step(30);
            Assert.False(moduleFlyingCake.GetFlyingCakeData().IsRunning);
        }
    }

    [Fact]
    public void Without_a_ticket_one_is_back_at_the_stand()
    {
        // Takes all three tickets. Begin can't be used here, because it waits for a game window
        // that must not open.
        Account.Pay("4400", 3);
        FlyingCakeView.Show(STAND, "4400");
        Opened<FlyingCakeStartView>();
        Assert.False(Window<FlyingCakeView>() is { isShow: true });
    }

    [Fact]
    public void The_total_score_fills_a_new_bar_after_each_target()
    {
        // The bar starts from the score that was shown last, 80, and climbs to the total of 300.
        Preferences.Set($"FlyingCakeAniScore_{moduleUser.userId}", 80);
        moduleFlyingCake.GetFlyingCakeData().totalScore = 300;
        FlyingCakeStartView.Show("4400", STAND);
        var window = Opened<FlyingCakeStartView>();
        var shown = new List<string> { window.lbl_score.Value };
        for (int frame = 0; frame < 420; frame++)
        {
            Step();
            if (window.lbl_score.Value != shown[^1]) shown.Add(window.lbl_score.Value);
        }
        // Groups the labels by the number after the slash and keeps the first and last of each
        // group. A new bar starts at 0, not at the target just passed, and the last one stops at
        // the total.
        var bars = shown.GroupBy(static label => label.Split('/')[1]).Select(static bar => (bar.First(), bar.Last()));
        Assert.Equal([("81/100", "100/100"), ("0/300", "300/300"), ("0/600", "300/600")], bars);
    }

    [Fact]
    public void The_server_thanks_for_each_target_once()
    {
        Assert.False(Wait(moduleFlyingCake.FlyingCakeGetTargetReward(STAND)));
        Assert.True(Wait(moduleFlyingCake.FlyingCakeStart(STAND)));
        // Sixteen perfect layers make 320 points, enough for the targets 100 and 300. The pause
        // after each keeps to the pace that the server accepts.
        for (int i = 0; i < 16; i++)
        {
            Wait(moduleFlyingCake.FlyingCakePlay(STAND, FlyingCakeRules.PERFECT));
            Step(60);
        }
        // An unknown result is refused with null, while a miss is accepted and answered with
        // false. After the miss no further layer is taken.
        Assert.Null(Wait(moduleFlyingCake.FlyingCakePlay(STAND, 3)));
        Assert.False(Wait(moduleFlyingCake.FlyingCakePlay(STAND, FlyingCakeRules.MISSED)));
        Assert.Null(Wait(moduleFlyingCake.FlyingCakePlay(STAND, FlyingCakeRules.PERFECT)));
        // The two targets that were reached can still be claimed after the fall; the third claim
        // finds nothing, since the next target is 600.
        Assert.True(Wait(moduleFlyingCake.FlyingCakeGetTargetReward(STAND)));
        Assert.True(Wait(moduleFlyingCake.FlyingCakeGetTargetReward(STAND)));
        Assert.False(Wait(moduleFlyingCake.FlyingCakeGetTargetReward(STAND)));
        Assert.Equal((1, 3), (Account.Count("1406"), Account.Count("1501")));
    }
}
