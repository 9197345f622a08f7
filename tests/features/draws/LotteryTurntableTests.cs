/*
 * Turns the player's own wheel through its window and checks charges, prizes and the wedge below
 * the pointer against the drawn table row. Saved reads the client's copy of the state, while
 * Account is the server's side, and some tests let the two differ on purpose. Do reports finished
 * work to the server, which fills the wheel, and the last tests let other accounts turn it as
 * visitors. A fresh player has 2 charges at level 1.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The player's wheel of fortune: what saves up turns, what a turn pays, and what is left when it is interrupted.</summary>
public sealed class LotteryTurntableTests() : MenuTest("fair")
{
    /// <summary>
    /// Frames to step for a whole turn, 360, after which the wheel must be at rest.
    /// </summary>
    const int TURN = 60 * 6;

    static RespLotteryTurntable.Base Saved => moduleLotteryTurntable.GetBaseData()!;

    /// <summary>
    /// The rows of both libraries the wheel draws from. The test of the prizes keys a dictionary by
    /// their reward ids, so no two rows may pay the same item.
    /// </summary>
    static IEnumerable<TplLotteryTurntableReward> Fields =>
        ((string[])["3201", "3202"]).SelectMany(static library => moduleTpl.GetLotteryTurntableRewardTplByLibId(library)!);

    LotteryTurntableView OpenTurntable()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy);
        LotteryTurntableView.Show();
        return Opened<LotteryTurntableView>();
    }

    /// <summary>
    /// The steps give the client time to hear of the progress, for Saved would show the old state
    /// without them.
    /// </summary>
    void Do(string what, int count)
    {
        Account.Did(what, "1", "1", count);
        Step(40);
    }

    [Fact]
    public void The_menu_leads_to_the_cheese_wheel()
    {
        // The entry may be hidden in the menu, so the search includes inactive nodes.
        Menu!.Node.All<TurntableEntry>(inactiveToo: true).Single().Tap();
        Assert.Equal($"{Saved.charges}", Opened<LotteryTurntableView>().txt_charges.Value);
    }

    [Fact]
    public void A_turn_stops_on_what_it_pays()
    {
        var view = OpenTurntable();
        for (int turn = 0; turn < 2; turn++)
        {
            var before = Fields.ToDictionary(static field => field.rewardId, field => Account.Owns(field.rewardId));
            int charges = Saved.charges;
            // Three taps cost a single charge, and the charges are compared only after the turn
            // has come to rest.
            Tap(view.btn_spin.Node, times: 3);
            Step(TURN);
            var drawn = moduleTpl.GetLotteryTurntableRewardTpl(moduleLotteryTurntable.GetLastResult())!;
            Assert.Equal((charges - 1, drawn.rewardNum), (Saved.charges, Account.Owns(drawn.rewardId) - before[drawn.rewardId]));
            Assert.Equal($"x{drawn.rewardNum}", UnderThePointer(view.turntable));
            Assert.Equal($"{Saved.charges}", view.txt_charges.Value);
        }
        Tap(view.btn_spin.Node); // no wedge is left
        Assert.Equal(0, Saved.charges);
        view.GoBack();
        Until(static () => Window<LotteryTurntableView>() is null or { isShow: false });
    }

    [Fact]
    public void No_counter_knows_the_prize_before_the_wheel_rests()
    {
        var view = OpenTurntable();
        string before = Menu!.lbl_power.Value;
        Tap(view.btn_spin.Node);
        // Changes the balance on the server during the turn. The menu must keep the old number
        // while the wheel moves and show the new one soon after it has stopped.
        Account.ChangeStamina(-7); // as if it had been won
        Never(() => Menu.lbl_power.Value != before, 4);
        Until(() => Menu.lbl_power.Value != before, 6);
    }

    /// <summary>What is written on the prize below the pointer, which is the highest one on the wheel.</summary>
    internal static string UnderThePointer(TurntableItem turntable) =>
        turntable.obj_rewards.MaxBy(static cell => cell.Node.Position.Y)!.item_num!.Value;

    [Fact]
    public void Work_fills_the_cheese_wheel_and_a_full_one_takes_no_more()
    {
        int charges = Saved.charges;
        Do(Deeds.SubmitOrderBoard, 2);
        Assert.Equal((charges, 46), (Saved.charges, Saved.progress)); // it began half full
        Do(Deeds.UseStamina, 20);
        // The work was enough for one more charge, and with that the wheel is full: whatever went
        // beyond it is dropped, so the progress reads 0.
        Assert.Equal((charges + 1, 0), (Saved.charges, Saved.progress));
        Do(Deeds.Pick, 500);
        Assert.Equal((charges + 1, 0), (Saved.charges, Saved.progress));
        // Each charge is worth 6000 on the animated scale, so 3 charges and no progress give
        // 18000.
        Assert.Equal(Saved.charges * 6000, moduleLotteryTurntable.GetAnimProgress());
    }

    [Theory]
    [InlineData(0), InlineData(20), InlineData(150)]
    public void Whoever_leaves_in_the_middle_keeps_the_prize_and_can_turn_again(int frames)
    {
        var view = OpenTurntable();
        int charges = Saved.charges;
        Tap(view.btn_spin.Node);
        Step(frames);
        Windows.HideLayouts([LayoutType.MainMenuView]); // as a story does
        Step(30);
        view = OpenTurntable();
        Tap(view.btn_spin.Node);
        Step(TURN);
        // The interrupted turn stays paid, and the second one is charged normally, which empties
        // the wheel.
        Assert.Equal(charges - 2, Saved.charges);
        Assert.Equal($"x{moduleTpl.GetLotteryTurntableRewardTpl(moduleLotteryTurntable.GetLastResult())!.rewardNum}",
            UnderThePointer(view.turntable));
    }

    [Fact]
    public void A_refused_turn_costs_nothing_and_moves_nothing()
    {
        var view = OpenTurntable();
        float angle = view.turntable.obj_turntable.LocalAngles.Z;
        // The server now has no charge and refuses, while the client still believes in 2 and sends
        // the request.
        Serve(0);
        Tap(view.btn_spin.Node);
        Never(() => view.turntable.obj_turntable.LocalAngles.Z != angle, 1);
        Assert.Equal(2, Saved.charges);
        // Both sides agree again, so the same button must now work: the refusal has left nothing
        // locked.
        Serve(2);
        Tap(view.turntable.Node); // only points to the button
        Assert.Equal(2, Saved.charges);
        Tap(view.btn_spin.Node);
        Step(TURN);
        Assert.Equal(1, Saved.charges);

        // Without telling the client.
        void Serve(int charges) => Account.Get<RespLotteryTurntable.Base>().charges = charges;
    }

    [Fact]
    public void Cheese_makes_the_wheel_riper_up_to_the_last_level()
    {
        // The 60 pieces must last for all four upgrades, from level 1 to level 5.
        Account.Give("1202", 60);
        Step(10);
        for (int level = 1; level < 5; level++)
        {
            Assert.Equal((level, true), (Saved.level, moduleLotteryTurntable.CanUpgrade()));
            Assert.True(Wait(moduleLotteryTurntable.UpgradeLotteryTurntable()));
        }
        // The tuple is evaluated from left to right, so level and limit are read before the fifth
        // upgrade is tried and refused.
        Assert.Equal((5, true, false),
            (Saved.level, moduleLotteryTurntable.IsMaxLevel(), Wait(moduleLotteryTurntable.UpgradeLotteryTurntable())));
        // Fills all charges of the last level, so that each gem in the window has to be lit.
        Do(Deeds.Pick, 500);
        var view = OpenTurntable();
        Step(30);
        // A gem is fully visible only if its own alpha times that of the groups above it is 1. A
        // group at 0.5 would make it fail.
        Assert.All(view.obj_gems, static turn => Assert.Equal(1, turn.gem.Color.A * AlphaGroup.Over(turn.gem.Node).Alpha));
        LotteryTurntableUpgradeView.Show();
        Never(static () => Window<LotteryTurntableUpgradeView>() is not null, 0.5f);
    }

    /// <summary>A friend who turns it wins a prize and is named in the log. It costs the player only one of today's visits.</summary>
    [Fact]
    public void A_friend_may_turn_the_cheese_wheel_once_a_day()
    {
        // Fetches the log before the visit. The entry checked below has to arrive without a second
        // request, and counts as unread.
        Assert.True(Wait(moduleLotteryTurntable.GetLotteryTurntableLog()));
        int charges = Saved.charges;
        int visits = Saved.friendCharges;
        var fern = Townspeople.Neighbour(Server.World, Townspeople.FERN);
        var stranger = Townspeople.Neighbour(Server.World, Townspeople.NOD);
        fern.Ask(new ReqSpinFriendLotteryTurntable(Account.Id));
        // The friend has had today's turn and the stranger has none, but both get the same error.
        foreach (var visitor in (Account[])[fern, stranger])
            Refused(ErrorCodes.NOT_TODAY, visitor, new ReqSpinFriendLotteryTurntable(Account.Id));
        Step(10);
        // The visit takes nothing from the player's own charges, only one from friendCharges.
        Assert.Equal((charges, visits - 1, "Fern Tuttle", true),
            (Saved.charges, Saved.friendCharges, moduleLotteryTurntable.GetLogData()![0].name, moduleLotteryTurntable.HasUnreadLog()));
    }

    /// <summary>This includes neighbours, who have no login that tells them of a new day.</summary>
    [Fact]
    public void Friends_turn_their_wheels_for_each_other_every_day()
    {
        for (int day = 0; day < 5; day++) // more often than a wheel takes visitors in one day
        {
            var fern = Townspeople.Neighbour(Server.World, Townspeople.FERN);
            // Each turns the other's wheel once a day, so neither the visitor's turn nor the
            // host's visits may stay used up overnight.
            foreach (var (visitor, host) in (ReadOnlySpan<(Account, Account)>)[(fern, Account), (Account, fern)])
                visitor.Ask(new ReqSpinFriendLotteryTurntable(host.Id));
            // Moves the common clock and not just the server's offset, then lets some frames pass
            // before the next day's turns.
            Time.Now += TimeSpan.FromDays(1);
            Step(5);
        }
    }
}
