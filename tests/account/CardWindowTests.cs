/*
 * Plays the windows around a player's card in the sample world, with an account prepared at the
 * start of each test. A test shows a window, takes hold of it with Opened, and taps or types as a
 * player would. It then compares up to three things: the window, the client's copy in moduleUser
 * and the server's Account. Reading Account first waits until the messages under way have been
 * answered, so a check right after a tap already sees its effect on the server.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What players change on their cards, and what the server hears of it.</summary>
public sealed class CardWindowTests : GameTest
{
    public CardWindowTests() : base(sampleWorld: true)
    {
        Start();
        Enter("level8");
    }

    static Node Cell(CellView list, int index) => list.GetItemByIndex(index)!;

    [Fact]
    public void A_face_counts_when_its_window_closes()
    {
        AccountIconView.Show();
        var faces = Opened<AccountIconView>();
        Assert.True(Cell(faces.gvHeads, 0).Get<AccountIconItem>()!.select.ActiveSelf);
        Tap(Cell(faces.gvHeads, 2));
        Assert.True(Cell(faces.gvHeads, 2).Get<AccountIconItem>()!.select.ActiveSelf);
        // The tap has only marked the third face; the server still has the old one, because the
        // choice is sent when the window closes.
        Assert.Equal("1001", Account.Record.icon);
        Tap(Cell(faces.gvHeads, 12)); // not earned yet: only its tip appears
        Assert.True(faces.objTips.Node.ActiveSelf);
        Tap(faces.btnClose);
        // The tap on the unearned face has not replaced the choice made before it, so closing
        // sends 1003.
        Assert.Equal("1003", Account.Record.icon);
        Assert.Equal("", moduleUser.GetCacheAccountIconId());
    }

    [Fact]
    public void A_coat_holds_as_many_pins_as_the_level_allows()
    {
        // Both copies of the level are set by hand, so that window and server go by the same limit
        // without a message between them.
        Account.Record.level = moduleUser.account!.level = 1;
        AccountBadgeView.Show();
        var pins = Opened<AccountBadgeView>();
        // No pin has been tapped yet: the window opens with the first one chosen, and the button
        // acts on that.
        Tap(pins.btnSet);
        Assert.Equal(["2001"], moduleUser.GetShowBadgeIdList());
        Tap(Cell(pins.gvBadges, 1));
        // The first pin fills the only place, so the second offers a status text instead of the
        // button. Once the first is taken off with the same button, the second can be put on.
        Assert.Equal((false, true), (pins.btnSet.ActiveSelf, pins.lblStatus.Node.ActiveSelf));
        Tap(Cell(pins.gvBadges, 0));
        Tap(pins.btnSet);
        Assert.Empty(moduleUser.GetShowBadgeIdList());
        Tap(Cell(pins.gvBadges, 1));
        Assert.Equal((true, false), (pins.btnSet.ActiveSelf, pins.lblStatus.Node.ActiveSelf));
    }

    /// <summary>Rows are less tall than the cells that most bubbles point at.</summary>
    [Fact]
    public void A_bubble_points_at_the_row_that_was_tapped()
    {
        AccountInfoView.Show();
        var card = Opened<AccountInfoView>();
        // The handler is called directly with true and never with false, so the row stays pressed
        // while the bubble is measured.
        EventListener.Get(card.tipsAreaPLevel).onPress!(card.tipsAreaPLevel, true);
        var bubble = Opened<CommonTipsView>();
        Step(30);
        var tail = bubble.trans_root.All<Image>().Single(static image => image.Sprite?.Name == "tail-down");
        var row = card.tipsAreaPLevel.Rect.WorldCorners;
        // The range needs the lower edge first: corner 0 is at the bottom of the row and corner 1
        // at its top. The tail's own lower corner has to lie between them.
        Assert.InRange(tail.Node.Rect.WorldCorners[0].Y, row[0].Y, row[1].Y);
    }

    [Fact]
    public void Each_thing_earned_has_its_own_feast()
    {
        int earned = 0;
        moduleUser.RegistListener(ModuleUser.EVENT_ACCOUNT_ICON_UNLOCK, (_, _) => earned++);
        moduleUser.RegistListener(ModuleUser.EVENT_ACCOUNT_BADGE_UNLOCK, (_, _) => earned++);
        Account.Record.level = 12;
        Account.Figures.bomb = 1000;
        Until(() => earned > 1);
        var feasts = new HashSet<string>();
        // The count of things earned may still grow while the feasts are tapped away, so it is
        // read anew each round. A text that comes twice fails the test, as Add then returns false.
        while (feasts.Count < earned)
        {
            var feast = Opened<AccountInfoUnlockView>();
            Assert.True(feasts.Add(feast.lbl_unlock_desc.Value));
            Tap(feast.btn_ok);
        }
    }

    [Fact]
    public void A_new_pin_is_put_on_from_its_feast()
    {
        Account.Record.level = 15;
        var feast = Opened<AccountInfoUnlockView>();
        // These are 20 s of game time.
        Step(1200);
        Assert.True(feast.isShow); // it waits for an answer
        if (feast.btn_seticon.ActiveSelf) Tap(feast.btn_ok); // a new face came first
        // The window is looked up afresh, since the feast for the pin need not be the one held so
        // far.
        Until(() => Window<AccountInfoUnlockView>() is { isShow: true, btn_setbadge.ActiveSelf: true });
        feast = Opened<AccountInfoUnlockView>();
        Tap(feast.btn_setbadge);
        Assert.Equal(["2010"], moduleUser.GetShowBadgeIdList());
        Until(() => !feast.isShow);
        AccountInfoView.Show();
        Assert.True(Cell(Opened<AccountInfoView>().gvBadge, 0).Get<AccountBadgeShowItem>()!.icon.Node.ActiveSelf);
        Assert.False(moduleUser.IsAccountBadgeUnlock("3501")); // a pin that only an almanac brings isn't there from the beginning
    }

    /// <summary>On a slow line, players close a window before the answer is there, and open it again.</summary>
    [Theory]
    [InlineData("1003", false)]
    [InlineData("1004", true)]
    public void A_late_answer_closes_a_window_unless_it_is_about_something_else_by_now(string next, bool stays)
    {
        // This must be set before the tap, as it concerns the next request of that name. The
        // answer about 1003 then arrives when a second feast is open: one for 1003 is closed by
        // it, one for 1004 stays.
        Server.Faults.Next("setIcon", Fault.Late(3));
        var feast = Feast("1003");
        Tap(feast.btn_seticon);
        feast.Hide();
        Until(static () => Window<AccountInfoUnlockView>() is null);
        feast = Feast(next);
        // This proves that the answer is still on its way with the second feast open; otherwise
        // the test would show nothing.
        Assert.Equal("1001", moduleUser.account!.icon);
        Until(static () => moduleUser.account.icon == "1003");
        Step(30);
        Assert.Equal(stays, feast.isShow);

        AccountInfoUnlockView Feast(string face)
        {
            AccountInfoUnlockView.Show(QMConfig.ACCOUNT_UNLOCK_TYPE_ICON, face);
            return Opened<AccountInfoUnlockView>();
        }
    }

    /// <summary>Looking at a pin hides all other windows for a while.</summary>
    [Fact]
    public void A_prize_and_news_go_on_after_a_look_at_a_pin()
    {
        AchievementWindowView.Show("102", null);
        var news = Opened<AchievementWindowView>();
        ClaimRewardsView.Show([new() { ItemId = 1001, ItemNum = 2 }]);
        var prize = Opened<ClaimRewardsView>();
        AccountBadgeShowView.Show("2001", isSelf: true, 0);
        Opened<AccountBadgeShowView>().Hide();
        // Nobody taps the prize, so it has to close by itself within 5 s, although the pin's
        // window came over it.
        Until(() => !prize.isShow, 5);
        // The news is back once its background has a place below the screen's height, and it has 2
        // s for that.
        Until(() => Hand.PlaceOf(news.bg) is { } at && at.Y < Screen.Height, 2);
    }

    [Fact]
    public void After_a_look_at_a_pin_the_card_below_the_pins_still_shows_no_title()
    {
        AccountInfoView.Show();
        // The title is found before the other windows open, and the same node is checked at the
        // end. It is hidden by a scale of zero, which the return of the card must not undo.
        var title = Opened<AccountInfoView>().Node.All<Image>()
            .Find(static image => image.Sprite?.Name.StartsWith("ribbon", StringComparison.Ordinal) == true)!.Node;
        AccountBadgeView.Show();
        Opened<AccountBadgeView>();
        AccountBadgeShowView.Show("2001", isSelf: true, 0);
        var pin = Opened<AccountBadgeShowView>();
        pin.Hide();
        Until(() => !pin.isShow);
        Assert.Equal(Vector3.Zero, title.LocalScale);
    }

    /// <summary>
    /// The second value is the name expected afterwards. Lamplighter is the old one, so it also
    /// stands where a name is refused as too short or too long.
    /// </summary>
    [Theory]
    [InlineData("Lamplighter", "Lamplighter")]
    [InlineData("Mo", "Mo")]
    [InlineData("点灯人", "点灯人")]
    [InlineData("Mo ", "Mo")]
    [InlineData("M", "Lamplighter")]
    [InlineData("八个汉字太长了吧", "Lamplighter")]
    public void A_name_must_fit_on_the_letterbox(string name, string after)
    {
        ChangeNameView.Show();
        var window = Opened<ChangeNameView>();
        Typing.Feed(name); // this replaces the old name
        Tap(window.btnConfirm);
        Until(() => !GUIManager.Instance.IsBusy);
        // After the first tap only the unchanged name has closed the window. "Mo" is accepted, yet
        // the window stays open, just as it does for the refused "M".
        Assert.Equal((after, after, name != "Lamplighter"), (Account.Record.name, moduleUser.account!.name, window.isShow));
        Tap(window.btnConfirm);
        Until(() => !GUIManager.Instance.IsBusy);
        // The second tap closes it for "Mo" and "Mo ", which now equal the name in use after
        // trimming. "M" still differs from Lamplighter, so its window stays.
        Assert.Equal(name.Trim() != after, window.isShow); // there is nothing left to change
    }

    [Theory]
    [InlineData("Mo", false, "Mo")]
    [InlineData("M", true, "Lamplighter")]
    public void A_name_counts_once_its_field_is_left_unless_the_player_thinks_better_of_it(string name, bool leaves, string after)
    {
        ChangeNameView.Show();
        var window = Opened<ChangeNameView>();
        Typing.Feed(name);
        Step(30); // a window that has just opened takes no taps
        var (at, size) = ModuleView.GetScreenRect(leaves ? window.btnClose : window.btnClose.Parent!);
        // Either the middle of the close button, or a spot a tenth of the way into the button's
        // parent, which leaves the field without closing the window.
        var touched = leaves ? at + size / 2 : at + size * 0.1f;
        CoroutineManager.instance!.StartRoutine(Hand.Press(touched, touched));
        Step(30);
        Until(() => !GUIManager.Instance.IsBusy);
        // Leaving with "M" must drop it silently: a name sent to the server would be refused, and
        // the last value makes sure that no dialog asks about it.
        Assert.Equal((after, !leaves, false), (Account.Record.name, window.isShow, Window<ConfirmView>() is { isShow: true }));
    }

    [Fact]
    public void Escape_leaves_the_old_name_wherever_the_mouse_is()
    {
        ChangeNameView.Show();
        var window = Opened<ChangeNameView>();
        Typing.Feed("Mo");
        Step(30);
        Input.Feed(TouchPhase.Moved, Hand.PlaceOf(window.inputName.Node)!.Value);
        Input.FeedEscape();
        Until(() => !window.isShow);
        // Half a second more, so that a name sent while the window closes would reach the server
        // and be caught below.
        Step(30);
        Assert.Equal("Lamplighter", Account.Record.name);
    }

    [Fact]
    public void Whoever_double_clicks_his_name_can_write_at_once()
    {
        ChangeNameView.Show();
        var window = Opened<ChangeNameView>();
        // The second click of a double click lands in the corner of the screen while the window is
        // still opening. It must neither close the window nor take the cursor out of the field.
        CoroutineManager.instance!.StartRoutine(Hand.Press(Vector2.One, Vector2.One));
        Step(10);
        Assert.Equal((true, true), (window.isShow, window.inputName.IsWriting));
    }

    [Fact]
    public void A_night_sky_has_a_tab_that_others_miss()
    {
        AccountOtherInfoView.Show(new RespCommon.OtherAccount { name = "Pim", dreamStarPlate = new() { level = 3 } });
        var card = Opened<AccountOtherInfoView>();
        Assert.True(card.tabs.ActiveSelf && card.obj_achievement.ActiveSelf);
        Tap(card.toggle_astrolabe.obj);
        Assert.Equal((true, false, "3"), (card.obj_astrolabe.ActiveSelf, card.obj_achievement.ActiveSelf, card.plate.lblSegment.Value));
        // The window is still open on Pim's night sky when Moss is shown in it. He has no plate,
        // so the tabs must go and the achievements must return.
        AccountOtherInfoView.Show(new RespCommon.OtherAccount { name = "Moss" });
        Assert.Equal((false, false, true), (card.tabs.ActiveSelf, card.obj_astrolabe.ActiveSelf, card.obj_achievement.ActiveSelf));
    }

    [Fact]
    public void A_coat_without_pins_says_so()
    {
        AccountOtherInfoView.Show(new RespCommon.OtherAccount { name = "Pim" });
        var card = Opened<AccountOtherInfoView>();
        Assert.True(card.txtNoBadge.ActiveSelf);
        // The same window is filled again, so the text shown for Pim has to be taken away, not
        // merely left out.
        AccountOtherInfoView.Show(new RespCommon.OtherAccount { name = "Moss", showBadgeIds = ["2001"] });
        Assert.False(card.txtNoBadge.ActiveSelf);
    }

    [Fact]
    public void A_new_level_shows_what_it_brings()
    {
        Account.Give("4", 10_000_000);
        Step(5);
        // The level is read from the client once it has heard of the gift, and the window must
        // show the same number.
        int level = moduleUser.GetLevel();
        var window = Open<LevelUpView>();
        Assert.Equal($"{level}", window.lblCurLevel.Value);
        Assert.Equal(("200", true), (window.Items[1].lblCount.Value, window.Items[0].Node.ActiveSelf));
    }
}
