/*
 * Drives the guild's windows with simulated taps, clicks and typed text, while other accounts send
 * requests of their own through the same server, and then compares what the windows, the client's
 * guild module and the server's records hold. Hall and Talk open the two main windows and let them
 * run some steps, and PageOf and Shown look into the hall's pages. The order inside a test
 * matters: a delayed answer is arranged before the tap that asks for it, and a button's place is
 * measured before the list beneath it changes. Clicks at such a fixed place hit whatever lies
 * there by then.
 */
using Town.Server;
using static Town.QMConfig;

namespace Town.Tests;

/// <summary>The guild's windows: pages on top of pages, a chat that goes on while somebody reads, and taps that are faster than any
/// hand.</summary>
public sealed class GuildWindowTests : GuildTest
{
    GuildMainView Hall(GuildMainView.Tab tab = GuildMainView.Tab.Auto)
    {
        GuildMainView.Show(tab);
        var view = Opened<GuildMainView>();
        Step(30);
        return view;
    }

    GuildChatView Talk()
    {
        GuildChatView.Show();
        var view = Opened<GuildChatView>();
        Step(60);
        return view;
    }

    /// <summary>
    /// Looks by type alone and not at whether the page is showing, so a test can take hold of a
    /// page before it comes up. Single throws if the view holds none or two of that type.
    /// </summary>
    static T PageOf<T>(GuildMainView view) where T : GuildPageBase => view.pages.OfType<T>().Single();

    /// <summary>
    /// Cuts the "GuildPage" prefix off the type name, so GuildPageDetail becomes "Detail". The
    /// names of active pages are joined, so two pages showing at once would give "Detail Create"
    /// and fail a comparison with one name.
    /// </summary>
    static string Shown(GuildMainView view) =>
        string.Join(' ',
            view.pages.Where(static page => page.Node.Active).Select(static page => page.GetType().Name["GuildPage".Length..]));

    [Fact]
    public void A_tab_shows_its_own_page_whatever_lay_on_top_of_it()
    {
        Found();
        var view = Hall(GuildMainView.Tab.Search);
        // Another guild's detail and the player's own are shown by the same page type, so "Detail"
        // alone proves nothing here. The name on the page tells which guild it is.
        view.ShowDetail(Find("Warm Windows"));
        Step(30);
        Assert.Equal(("Detail", "Warm Windows"), (Shown(view), PageOf<GuildPageDetail>(view).txtName.Value));
        Tap(view.tabButtons[0].Node);
        Assert.Equal(("Detail", "Night Owls", false), (Shown(view), PageOf<GuildPageDetail>(view).txtName.Value, view.btnBack.ActiveSelf));
        view.EditDetail();
        Assert.Equal("Create", Shown(view));
        // One tap closes the edit page. The two further taps must not leave the player's own
        // detail page, which is the bottom of this tab.
        Tap(view.btnBack, times: 3);
        Assert.Equal(("Detail", "Night Owls"), (Shown(view), PageOf<GuildPageDetail>(view).txtName.Value));
        Tap(view.tabButtons[2].Node);
        Assert.Equal("Search", Shown(view));
    }

    [Fact]
    public void What_somebody_types_while_his_last_line_is_on_its_way_stays()
    {
        Found();
        var view = Talk();
        // The answer is held back so that the box is already filled with new text when it arrives.
        // Clearing the box on the answer, and not on sending, would wipe "Is anybody".
        Server.Faults.Next("guildChat", Fault.Late(1));
        view.inpChat.Text = "Good evening.";
        Tap(view.btnSend);
        view.inpChat.Text = "Is anybody";
        Step(120);
        Assert.Equal("Is anybody", view.inpChat.Text);
    }

    [Fact]
    public void After_a_line_was_sent_the_next_one_can_be_written()
    {
        Found();
        var view = Talk();
        view.inpChat.StartWriting();
        Action[] ways = [static () => Typing.Feed(EditKey.Enter), () => ClickAt(Hand.PlaceOf(view.btnSend)!.Value)];
        for (int i = 0; i < 4; i++)
        {
            Typing.Feed($"Line {i}");
            Step(2);
            ways[i % 2]();
            Step(90);
        }
        // The module keeps the newest message first, hence the falling numbers. Messages that are
        // not text are left out, because other guild events share the list.
        Assert.Equal(["Line 3", "Line 2", "Line 1", "Line 0"],
            moduleGuild.GetChatMsgs().Where(static item => item.IsText).Select(static item => item.text!.content));
    }

    [Fact]
    public void A_line_that_was_sent_has_left_the_box_whenever_its_writer_comes_back()
    {
        Found();
        var view = Talk();
        // The first round comes back after 30 steps, the second after 180, to try a short and a
        // long absence against the same delayed answer. The flag is part of the text, so the two
        // lines differ.
        foreach (bool isBackSoon in (bool[])[true, false])
        {
            Server.Faults.Next("guildChat", Fault.Late(2));
            view.inpChat.Text = $"Good evening. {isBackSoon}";
            Tap(view.btnSend);
            view.Hide();
            Step(isBackSoon ? 30 : 180);
            view = Talk();
            // Watches the box for a while instead of looking once, so that a text put back late is
            // caught too.
            Never(() => view.inpChat.Text != "", 2);
        }
    }

    [Fact]
    public void Only_who_has_no_circle_is_shown_others_unasked()
    {
        Assert.NotEmpty(Others());
        Found();
        Assert.Empty(Others());
        var page = PageOf<GuildPageSearch>(Opened<GuildMainView>());
        // The list is empty because nobody has searched yet, which must not be reported as a
        // search without result.
        Assert.False(page.txtNoRet.Active);
        Tap(page.btnSearch);
        Step(30);
        Assert.NotEmpty(page.Node.All<GuildItemSearch>());

        IEnumerable<GuildItemSearch> Others()
        {
            // Closes the hall first, so that the search page is opened afresh and does not show
            // what an earlier visit left in it.
            GUIManager.Instance.HideLayout(LayoutType.GuildMainView);
            Step(30);
            return PageOf<GuildPageSearch>(Hall(GuildMainView.Tab.Search)).Node.All<GuildItemSearch>();
        }
    }

    [Fact]
    public void What_is_found_is_read_from_the_top()
    {
        // Nineteen guilds share the word "Twin", which makes the result long enough to scroll.
        // Their signs are filled in by hand, since CreateGuild is followed by no founding request
        // that would do it.
        for (int i = 0; i < 19; i++)
        {
            var guild = Server.World.CreateGuild();
            guild.Sign.guildId = guild.Id;
            guild.Sign.name = $"Twin {i}";
            guild.Sign.badge = ModuleGuild.DefaultBadge;
        }
        var page = PageOf<GuildPageSearch>(Hall(GuildMainView.Tab.Search));
        Search();
        page.scrollCtrl.ScrollTo(page.scrollCtrl.Count - 1, 5000);
        Step(120);
        // Guards the test itself: had the list never moved, the last check would pass without
        // proving anything.
        Assert.NotEqual(0, page.scrollCtrl.Top.Row);
        Search();
        Assert.Equal(0, page.scrollCtrl.Top.Row);

        void Search()
        {
            page.inpSearch.Text = "Twin";
            Tap(page.btnSearch);
            Step(60);
        }
    }

    [Fact]
    public void Whoever_searches_again_too_soon_is_asked_to_wait()
    {
        var page = PageOf<GuildPageSearch>(Hall(GuildMainView.Tab.Search));
        page.inpSearch.Text = "Belated Tea";
        // With the first answer held back, the second tap comes while the first search is still
        // open.
        Server.Faults.Next("guildSelect", Fault.Late(3));
        Tap(page.btnSearch, times: 2);
        Assert.Contains(UtilsFunc.I18n("ui.guild.search.wait"), Told);
    }

    [Fact]
    public void What_others_have_brought_is_seen_also_after_a_short_look_at_the_talk()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        Assert.True(Wait(moduleGuild.GuildSetResRequest("1101")));
        // Nod needs one piece of his own, because he helps with autoBuy off.
        nod.Give("1101", 1);
        Let(nod, new ReqGuildHelpResRequest(Self, "1101", autoBuy: false));
        // The talk is opened and hidden at once while the list of helpers is still on its way. The
        // window with the gifts has to come up all the same, so the late answer may not depend on
        // the talk being open.
        Server.Faults.Next("guildGetResHelp", Fault.Late(2));
        Talk().Hide();
        Opened<GuildRecvView>();
    }

    [Fact]
    public void That_no_circle_was_found_is_not_written_over_a_picture()
    {
        var page = PageOf<GuildPageSearch>(Hall(GuildMainView.Tab.Search));
        page.inpSearch.Text = "No such name";
        Tap(page.btnSearch);
        // Waits for the text first, since the pictures in the list's foot matter only while it
        // shows. Then no direct child of any foot may be active.
        Until(() => page.txtNoRet.Active, 2);
        Step(2);
        Assert.DoesNotContain(page.Node.All<ListFoot>(), static foot => foot.Node.Children.Any(static picture => picture.Active));
    }

    [Fact]
    public void Founding_takes_one_tap_and_costs_once_however_often_somebody_taps()
    {
        // Read before anything is tapped, so that the end can be compared with exactly one
        // payment. A second founding would leave the player another GuildCreateCost short.
        int gold = moduleUser.GetFinance(PRICE_TYPE_MONEY);
        var view = Hall(GuildMainView.Tab.Main);
        var page = PageOf<GuildPageCreate>(view);
        Tap(page.btnCreate);
        Assert.False(moduleGuild.IsJoined()); // it has no name yet
        // The blanks around the name must be gone in the founded guild, which is expected to be
        // called "Night Owls".
        page.inpName.Text = "  Night Owls ";
        Tap(page.btnCreate, times: 100);
        Step(60);
        Assert.Equal(("Night Owls", gold - ModuleGuild.GuildCreateCost, "Detail"),
            (moduleGuild.GetGuildName(), moduleUser.GetFinance(PRICE_TYPE_MONEY), Shown(view)));
    }

    [Fact]
    public void Who_saves_one_setting_leaves_the_others_as_somebody_else_has_just_set_them()
    {
        Found();
        var posy = Seat(Townspeople.POSY, GUILD_ROLE_VICE);
        var sign = Account.Guild!.Sign;
        var view = Hall(GuildMainView.Tab.Main);
        // The page is opened before Posy changes the level, so it was filled with the older value.
        // Saving must send on the status alone; sending back everything the page holds would undo
        // her 12.
        view.EditDetail();
        Let(posy, new ReqGuildBaseInfoChange(applyLevel: 12));
        Tap(PageOf<GuildPageCreate>(view).btnStatusRight);
        Tap(PageOf<GuildPageCreate>(view).btnSave);
        // The changed status shows that the player's own save has reached the server's record.
        // Only then does the check of the level mean anything.
        Until(() => sign.status != GUILD_STATUS_APPLY, 2);
        Assert.Equal(12, sign.applyLevel);
    }

    [Fact]
    public void The_second_of_two_slow_clicks_on_the_way_in_means_nothing_in_the_new_hall()
    {
        var view = Hall(GuildMainView.Tab.Search);
        view.ShowDetail(Find("Belated Tea"));
        Step(60);
        // The place is measured once, on the join button. After joining, the same spot belongs to
        // the new hall, where a click opens the achievements. The second click must be swallowed,
        // and the third, which comes later, must work.
        var at = Hand.PlaceOf(PageOf<GuildPageDetail>(view).btnJoin)!.Value;
        Click();
        Click();
        Assert.Equal((true, null), (moduleGuild.IsJoined(), Window<GuildActAchieveView>()));
        Click(); // by now the player has seen it
        Opened<GuildActAchieveView>();

        void Click() => ClickAt(at, 25, holds: 5);
    }

    [Fact]
    public void What_is_too_wide_for_a_sign_is_taken_back()
    {
        var name = PageOf<GuildPageCreate>(Hall(GuildMainView.Tab.Main)).inpName;
        // A wide character counts as two towards the limit, so half the limit in lamps fills the
        // sign, given an even limit. One "a" more is too much, and the box returns to the last
        // text that fitted.
        string widest = new('灯', ModuleGuild.GuildNameLimit / 2);
        name.Text = widest;
        name.Text = widest + "a";
        Assert.Equal(widest, name.Text);
        // Taking a text back must not lock the box: a shorter one is accepted afterwards.
        name.Text = "Owls";
        Assert.Equal("Owls", name.Text);
    }

    [Fact]
    public void The_badge_that_is_hung_up_is_the_one_that_was_shown()
    {
        Found();
        var view = Hall();
        var page = PageOf<GuildPageBadge>(view);
        string? hung = null;
        view.EditBadge("", badge => hung = badge);
        // The fixed seed repeats the same presses on each run, so a failure can be reproduced.
        var dice = new Random(3);
        for (int i = 0; i < 300; i++)
        {
            var part = page.parts[dice.Next(3)];
            Node[] buttons = [part.btnLeft, part.btnRight, page.toggles[dice.Next(page.toggles.Length)]];
            var button = buttons[dice.Next(3)];
            EventListener.Get(button).onClick!(button);
            // Badge data are fields joined by "|": the ids of the three parts in order, then a
            // fourth. The fourth is copied from the badge itself, so the comparison tests the
            // three ids and that nothing follows the fourth field.
            string shown = string.Join('|', page.parts.Select(static part => part.Row!.id).Append(page.badge.GetData().Split('|')[3]));
            Assert.Equal(shown, page.badge.GetData());
            bool isOwn = page.parts.All(static part => part.Row!.logic == "");
            // Cleared before OK is pressed, or the badge of an earlier round would pass for an
            // answer. When isOwn is false, the callback must not run at all and hung stays null.
            hung = null;
            EventListener.Get(page.btnOK).onClick!(page.btnOK);
            Assert.Equal(isOwn ? shown : null, hung);
        }
    }

    [Fact]
    public void A_talk_stays_alive_when_another_window_of_the_guild_closes()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        var talk = Talk();
        // Both windows belong to the guild, so hiding one must not end the push the other still
        // needs. The push is watched over a longer span because it may stop some time after the
        // closing, as it does at the end of this test.
        Hall(GuildMainView.Tab.Inbox).Hide();
        Never(static () => !moduleGuild.IsReceivingPush(), 15);
        Let(nod, new ReqGuildChat(type: 0, "Still there?"));
        Step(10);
        Assert.Contains(talk.scrollChat.Node.All<GuildItemChat>(), static line => line.txtDetail.Value == "Still there?");
        talk.Hide();
        Step(60 * 12);
        Assert.False(moduleGuild.IsReceivingPush());
    }

    [Fact]
    public void New_lines_come_in_at_the_top_and_leave_a_reader_where_he_is()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        for (int i = 0; i < 40; i++) Say(i);
        var talk = Talk();
        Assert.Equal((0, "line 39"), (talk.scrollChat.Top.Row, LineAt(0)));
        Say(40);
        Assert.Equal((0, "line 40"), (talk.scrollChat.Top.Row, LineAt(0)));
        talk.scrollChat.ScrollTo(20, 5000);
        Step(120);
        var (row, gone) = talk.scrollChat.Top;
        string read = LineAt(row);
        for (int i = 41; i < 46; i++) Say(i);
        // The part of the row scrolled out of sight is rounded on both sides, so that tiny
        // differences in floating point do not count as movement.
        Assert.Equal((row + 5, read, MathF.Round(gone)),
            (talk.scrollChat.Top.Row, LineAt(talk.scrollChat.Top.Row), MathF.Round(talk.scrollChat.Top.Gone)));

        void Say(int i)
        {
            Server.World.Ahead += TimeSpan.FromSeconds(10);
            Let(nod, new ReqGuildChat(type: 0, $"line {i}"));
            Step(5);
        }

        // Works only for a row that has a cell at the moment, and only if that row is a chat item;
        // otherwise it throws.
        string LineAt(int index) => talk.scrollChat.CellOf(index)!.Get<GuildItemChat>()!.txtDetail.Value;
    }

    [Fact]
    public void A_wish_that_comes_true_before_a_readers_eyes_makes_way_for_the_next_line()
    {
        const string CARROT = "1102";
        Found();
        var nod = Seat(Townspeople.NOD);
        for (int i = 0; i < 24; i++)
        {
            Server.World.Ahead += TimeSpan.FromSeconds(10);
            if (i == 12) Let(nod, new ReqGuildSetResRequest(CARROT));
            Let(nod, new ReqGuildChat(type: 0, $"line {i}"));
        }
        var talk = Talk();
        Tap(talk.imageDown);
        Step(120);
        Assert.Equal(Wish(), talk.scrollChat.Top.Row);
        // Kept now, because Wish gives -1 once the wish is fulfilled, which is also what ends the
        // loop below.
        int row = Wish();
        talk.scrollChat.Refill(row, gone: 100); // most of it has been scrolled out of sight
        Account.Give(CARROT, 50);
        while (Wish() >= 0) Assert.True(Wait(moduleGuild.GuildHelpResRequest(nod.Id, CARROT, autoBuy: false)));
        Step(60);
        // The next line moves into the same row and must be shown from its upper edge. The 100
        // scrolled away belonged to the wish and must not be carried over to it.
        Assert.Equal((row, 0), talk.scrollChat.Top);

        static int Wish() => moduleGuild.GetChatMsgs().FindIndex(static item => item.IsResReq);
    }

    [Fact]
    public void One_tap_too_many_gives_nothing_to_the_next_who_moves_up()
    {
        Found();
        var man = Neighbour(Townspeople.MAN);
        Account.Guild!.Add(man);
        foreach (var member in (Account[])[Seat(Townspeople.NOD), man])
        {
            // The wishes are made one after the other with time between them, which settles their
            // order. The later one is at the top of the list.
            Let(member, new ReqGuildSetResRequest("1102"));
            Later(1);
        }
        var talk = Talk();
        var first = Wishes()[0];
        var next = Wishes()[1];
        int count = first.GetTpl()!.count;
        // Enough for both wishes in full. When the second press gives nothing, it is therefore not
        // for want of goods.
        Account.Give("1102", 2 * count);
        while (first.resRequestNum < count - 1) Assert.True(Wait(moduleGuild.GuildHelpResRequest(first.playerId, "1102", autoBuy: false)));
        // Measured while the first wish is one gift short. The next press completes it, the other
        // wish moves up under the same spot, and a press soon after must leave that one at 0.
        // After 60 more steps a press counts again.
        var place = Hand.PlaceOf(talk.scrollChat.CellOf(0)!.Get<GuildItemChat>()!.btnHelp)!.Value;
        Press();
        Until(() => Wishes().Count == 1);
        Step(10);
        Press();
        Assert.Equal((count, 0), (first.resRequestNum, next.resRequestNum));
        Step(60);
        Press();
        Assert.Equal(1, next.resRequestNum);

        static List<RespCommon.GuildChatDataResReq> Wishes() =>
            [.. moduleGuild.GetChatMsgs().Where(static item => item.IsResReq).Select(static item => item.resReq!)];

        void Press()
        {
            CoroutineManager.instance!.StartRoutine(Hand.Press(place, place));
            Step(15);
        }
    }

    [Fact]
    public void An_applicant_who_changes_his_mind_cannot_be_let_in()
    {
        Found();
        var pip = Neighbour(Townspeople.PIP);
        pip.Record.level = 12;
        pip.Membership.isOpen = true;
        var talk = Talk();
        string guild = moduleGuild.GetGuildId();
        Let(pip, new ReqGuildApply(guild));
        Step(10);
        var row = talk.scrollChat.CellOf(0)!.Get<GuildItemChat>()!;
        Assert.Equal("Pip Marrow", row.txtName.Value);
        // Pip withdraws on the server after his row was taken from the list. Tapping that row's
        // button must neither admit him nor leave his application standing, so there is still one
        // member.
        Let(pip, new ReqGuildApplyCancel(guild));
        Tap(row.btnAccept);
        Assert.Equal((1, 0), (moduleGuild.GetMemberCount(), moduleGuild.GetApplyNum()));
        Assert.DoesNotContain(moduleGuild.GetChatMsgs(), static item => item.IsApplyReceive);

        Let(pip, new ReqGuildApply(guild));
        Step(10);
        // Twenty taps on a valid application add one member, not more.
        Tap(talk.scrollChat.CellOf(0)!.Get<GuildItemChat>()!.btnAccept, times: 20);
        Assert.Equal(2, moduleGuild.GetMemberCount());
    }

    [Fact]
    public void Who_knocks_just_before_the_click_is_not_let_in_instead_of_another()
    {
        Found();
        Account[] guests = [Neighbour(Townspeople.PIP), Neighbour(Townspeople.NOD)];
        foreach (var guest in guests)
        {
            // A guest may already belong to a guild and has to leave it before he can apply here.
            guest.Guild?.Remove(guest);
            guest.Record.level = 12;
            guest.Membership.isOpen = true;
        }
        var talk = Talk();
        string guild = moduleGuild.GetGuildId();
        Let(guests[0], new ReqGuildApply(guild));
        Step(10);
        var comeIn = Hand.PlaceOf(talk.scrollChat.CellOf(0)!.Get<GuildItemChat>()!.btnAccept)!.Value;
        // The pointer rests on the button before the second guest applies. His row pushes in at
        // the top, so the click aimed at the first guest lands on the second and must admit
        // nobody. The later click admits him.
        Input.Feed(TouchPhase.Moved, comeIn);
        Later(1);
        Let(guests[1], new ReqGuildApply(guild));
        ClickAt(comeIn, 60);
        Assert.Equal(1, moduleGuild.GetMemberCount());
        ClickAt(comeIn, 30);
        Assert.Equal(guild, guests[1].Guild?.Id); // the player has seen who it is
    }

    [Fact]
    public void The_second_of_two_slow_clicks_that_let_somebody_in_opens_no_menu_about_them()
    {
        Found();
        var pip = Neighbour(Townspeople.PIP);
        pip.Record.level = 12;
        pip.Membership.isOpen = true;
        var talk = Talk();
        Let(pip, new ReqGuildApply(moduleGuild.GetGuildId()));
        Step(10);
        var comeIn = Hand.PlaceOf(talk.scrollChat.CellOf(0)!.Get<GuildItemChat>()!.btnAccept)!.Value;
        // The numbers are the waits after each click. The first click admits Pip; the second
        // follows 28 steps later at the same spot, where a click would now open the menu about
        // him, and must do nothing.
        foreach (int wait in (int[])[28, 10]) ClickAt(comeIn, wait);
        Assert.Equal((2, false), (moduleGuild.GetMemberCount(), talk.menu.Node.Active));
        Step(60);
        ClickAt(comeIn, 10);
        Assert.True(talk.menu.Node.Active); // who wants it gets it
    }

    [Fact]
    public void Whoever_was_refused_or_invited_sees_at_the_door_that_he_may_come_in()
    {
        var guild = Find("Belated Tea");
        var found = Server.World.FindGuild(guild.guildId)!;
        // With this status a tap on the button sends an application instead of joining at once,
        // which the refusal below depends on.
        found.Sign.status = GUILD_STATUS_APPLY;
        var leader = found.Members[0];
        Befriend(leader);
        var view = Hall(GuildMainView.Tab.Search);
        view.ShowDetail(guild.guildId);
        Step(30);
        var page = PageOf<GuildPageDetail>(view);
        Tap(page.btnJoin);
        // The page stays open throughout and has to follow the news by itself: grey after
        // applying, no longer grey after the refusal, and worded as an acceptance after the
        // invitation.
        Assert.True(IsGrey());
        Let(leader, new ReqGuildApplyRefuse(Self));
        Assert.False(IsGrey());
        Let(leader, new ReqGuildInvite(Self, "Come in after all!"));
        Assert.Equal(UtilsFunc.I18n("ui.guild.invite.accept"), page.txtJoin.Value);

        bool IsGrey() => page.btnJoin.Get<Image>()!.Material == MaterialManager.Instance.ui_grey;
    }

    [Fact]
    public void Nothing_more_is_asked_or_done_about_a_member_who_has_left()
    {
        Found();
        var nod = Seat(Townspeople.NOD);
        GuildMgrView.Show(nod.Id);
        var card = Opened<GuildMgrView>();
        Tap(card.btnKick);
        // The question is left open while Nod quits, so the OK below answers something that no
        // longer applies. The member's card has to close by itself before that.
        var question = Opened<SimpleMsgView>();
        Let(nod, new ReqGuildQuit());
        Step(30);
        Assert.False(card.isShow);
        Tap(question.btnOK);
        Step(30);
        Assert.DoesNotContain("(-", string.Concat(Told), StringComparison.Ordinal);
    }

    [Fact]
    public void Nobody_buys_anything_for_a_wish_that_others_have_filled_meanwhile()
    {
        const string CARROT = "1102";
        Found();
        var nod = Seat(Townspeople.NOD);
        var man = Seat(Townspeople.MAN);
        Let(nod, new ReqGuildSetResRequest(CARROT));
        man.Give(CARROT, 50);
        // The player pays away all he owns of it, so the help button leads to the offer to buy
        // instead of giving at once.
        Account.PayAll([CARROT], [Account.Count(CARROT)], Causes.GuildHelp);
        Step(30);
        Tap(Talk().scrollChat.CellOf(0)!.Get<GuildItemChat>()!.btnHelp);
        var offer = Opened<BuyOrderItemView>();
        // Man fills the whole wish while the offer is still open. Delivering afterwards must end
        // in the message that the wish is finished.
        for (int i = 0; i < moduleTpl.GetGuildResRequestTpl(CARROT)!.count; i++)
            Let(man, new ReqGuildHelpResRequest(nod.Id, CARROT, autoBuy: false));
        Tap(offer.btn_deliver);
        Step(30);
        Assert.Contains(UtilsFunc.I18n("ui.guild.help.finish"), Told);
    }

    [Fact]
    public void Whoever_is_shown_out_has_nothing_more_to_write_or_to_ask()
    {
        Found();
        // Posy becomes leader and the player vice, so that she is the one who can remove him.
        var posy = Seat(Townspeople.POSY, QMConfig.GUILD_ROLE_LEADER);
        Account.Membership.role = QMConfig.GUILD_ROLE_VICE;
        var talk = Talk();
        Tap(talk.btnEmoj);
        Assert.True(talk.maskEmoj.Active);
        GuildNoteView.Show(static _ => { });
        Opened<GuildNoteView>();
        GuildReqView.Show(static _ => { });
        Opened<GuildReqView>();
        Let(posy, new ReqGuildRemove(Self));
        // All three must be gone together: both input windows and the emoji mask over the talk.
        Until(() => Window<GuildNoteView>() is null && Window<GuildReqView>() is null && !talk.maskEmoj.Active, 5);
    }

    /// <summary>Looking at a pin hides all other windows for a while.</summary>
    [Fact]
    public void After_a_look_at_a_pin_long_lists_are_where_they_were()
    {
        Found();
        for (int i = 0; i < 14; i++)
        {
            var person = Townspeople.Of(Server.World, i);
            if (person.Guild is null) Account.Guild!.Add(person);
        }
        GuildMainView.Show(GuildMainView.Tab.Main);
        var members = Opened<GuildMainView>().Node.All<GuildPageDetail>().Single().scrollMember;
        FriendView.Show(QMConfig.FRIEND_TYPE_GUILD);
        var friends = Opened<FriendView>().gridviews_friend[QMConfig.FRIEND_TYPE_GUILD];
        // Both lists fill in their own time. Setting a position before they hold enough rows would
        // leave them at the top.
        Until(() => members.Count > 10 && friends.GetItemByIndex(0) is not null, 5);
        members.Position = new(0, 1);
        friends.MoveToItemPos(14, tween: false);
        Step();
        var places = (members.Top, friends.Content.Rect.AnchoredPosition);
        // Makes sure both lists really are scrolled; two lists resting at the top would pass the
        // final comparison whatever happened.
        Assert.True(places.Top.Row > 0 && places.AnchoredPosition.Y > 0);
        AccountBadgeShowView.Show("2001", isSelf: false, 0);
        var pin = Opened<AccountBadgeShowView>();
        // The events that refresh the lists are sent once while the pin hides the windows and once
        // after it is gone, since a list could lose its place in either state.
        News();
        pin.Hide();
        Until(() => !pin.isShow);
        News();
        Assert.Equal(places, (members.Top, friends.Content.Rect.AnchoredPosition));

        void News()
        {
            moduleGuild.DispatchEvent(ModuleGuild.EVENT_GUILD_GET_DETAIL);
            moduleGuild.DispatchEvent(ModuleGuild.EVENT_GUILD_MEMBER_UPDATE);
            Step(30);
        }
    }

    [Fact]
    public void Whoever_opens_the_house_of_the_guilds_may_go_in()
    {
        Enter("told");
        Assert.False(moduleGuild.IsOpened());
        var town = PlayerMap.Home(Account);
        // The finished house is put on the server's map and kept there before the map is loaded,
        // because the client learns of it by loading. Entering again at the end checks that the
        // guild stays opened.
        town.LiftFog();
        var house = town.BuildingsOf(LOGIC_TYPE_GUILD_ENTRY).Single();
        house.status = Construction.FINISHED;
        town.Keep(house);
        LoadMap(1);
        Assert.True(moduleGuild.IsOpened());
        Enter("told");
        Assert.True(moduleGuild.IsOpened());
    }
}
