/*
 * Plays friendship from both ends: the client's modules and windows act for the player, while
 * Neighbour, Let and HabitAttribute.Run make the other side act on the server. A test changes
 * something on one side, lets Step or Until carry the news across, and then looks at what the
 * client knows. GetFriendData loads the lists again, so equal results before and after it show
 * that the client had kept up by itself. Presents, letters of thanks, likes and the market's stall
 * are tested here too, as they hang on the neighbours.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Asking for friendship, accepting and parting: both players always know the same.</summary>
public sealed class FriendshipTests : VisitTest
{
    /// <summary>
    /// Recommended faces are left out, so comparisons over these lists cover just those who wait
    /// and those who are friends.
    /// </summary>
    static readonly int[] Lists = [QMConfig.FRIEND_TYPE_WAIT, QMConfig.FRIEND_TYPE_FRIEND];

    /// <summary>
    /// Joins all tips on the front panel, so a message is found even when others are showing beside
    /// it.
    /// </summary>
    static string Told => string.Join('|', Windows.HUDController!.FrontPanel.All<hud_tips_info>().Select(static tip => tip.Said));

    static MarketData Market => moduleTownMarket.GetMarketData()!;

    /// <summary>
    /// Wait is given a task with a result here, so this wraps one that has none. A failure of the
    /// inner task still comes through the await.
    /// </summary>
    static async Task<bool> Done(Task task)
    {
        await task;
        return true;
    }

    /// <summary>
    /// With isFull the code is a whole account id; without it, it is a house number as a player
    /// would type it. The steps afterwards give the answer and its tip time to arrive.
    /// </summary>
    void Apply(string code, bool isFull = false)
    {
        Wait(Done(moduleFriend.ApplyFriend(code, isFull)));
        Step(10);
    }

    static int Count(int list) => moduleFriend.GetFriendDateByType(list)!.Count;

    /// <summary>
    /// A house number is two numbers joined by a dash. These cases lack the dash, lack one half,
    /// hold a letter, are empty, end in a line break or use digits that are not ASCII. The last two
    /// would slip through a .NET pattern built on \d and $, which accept any Unicode digit and a
    /// final line break.
    /// </summary>
    [Theory]
    [InlineData("12345")]
    [InlineData("12-")]
    [InlineData("-12")]
    [InlineData("a-1")]
    [InlineData("")]
    [InlineData("1-1001\n")]
    [InlineData("١-١٠٠١")]
    public void What_is_no_house_number_asks_nobody(string code)
    {
        int waiting = Count(QMConfig.FRIEND_TYPE_WAIT);
        Apply(code);
        Assert.Contains(UtilsFunc.I18n("ui.friend.wrongid"), Told);
        Assert.Equal(waiting, Count(QMConfig.FRIEND_TYPE_WAIT));
    }

    [Fact]
    public void Every_knock_that_can_t_be_says_why()
    {
        var fern = Neighbour(Townspeople.FERN);
        var man = Neighbour(Townspeople.MAN);
        (string Id, string Text)[] cases = [("", "null"), (moduleUser.userId, "myself"), (man.Id, "waitingagree"),
            (fern.Id, "alreadyfriend"), ("GameAccount-9-9", "inexistence"), (Neighbour(Townspeople.POSY).Id, "success"),
            (Neighbour(Townspeople.POSY).Id, "applied")];
        // The order matters: the first knock at Posy's succeeds, and the second one meets the
        // application which that left behind.
        foreach (var (id, text) in cases)
        {
            Apply(id, isFull: true);
            Assert.Contains(UtilsFunc.I18n("ui.friend." + text), Told);
            // Clears the tips, so that the next case can't pass on a message left over from this
            // one.
            Windows.HUDController!.HideUITipsStay();
        }
    }

    [Fact]
    public void Who_knocked_when_the_player_was_leaving_waits_until_he_has_been_home_for_a_while()
    {
        GoOffline();
        Server.World.Ahead += TimeSpan.FromHours(12);
        Enter("visits");
        HabitAttribute.Run(Neighbour(Townspeople.MAN));
        Step(5);
        // The neighbour ran right after the player's return, and his application must still stand.
        Assert.Equal(1, moduleFriend.GetDictAgreeCount());
        // Five minutes later the same habit may withdraw it, which brings the count to zero.
        Later(300);
        HabitAttribute.Run(Neighbour(Townspeople.MAN));
        Step(5);
        Assert.Equal(0, moduleFriend.GetDictAgreeCount());
    }

    [Fact]
    public void Who_is_new_at_the_door_is_so_until_the_player_looks_elsewhere()
    {
        string[] faces = [.. moduleFriend.GetFriendDateByType(QMConfig.FRIEND_TYPE_WAIT)!.Select(static person => person.icon)];
        Wait(Done(RawImageExtension.FetchFaces(faces))); // otherwise the new one's row comes late
        FriendView.Show(QMConfig.FRIEND_TYPE_FRIEND);
        var view = Opened<FriendView>();
        // The first look finds the tag. The second call begins by leaving the waiting page, and
        // after that the tag must be gone.
        Assert.True(IsNew());
        Assert.False(IsNew());

        bool IsNew()
        {
            // The friend page comes first, so that each call enters the waiting page afresh
            // instead of tapping the page that is already open.
            foreach (int page in (int[])[QMConfig.FRIEND_TYPE_FRIEND, QMConfig.FRIEND_TYPE_WAIT])
            {
                Tap(view.toggles[page].obj);
                Step(60);
            }
            return view.gridviews_friend[QMConfig.FRIEND_TYPE_WAIT].Node.All<FriendItem>().Any(static row => row.obj_new_tag.ActiveSelf);
        }
    }

    [Fact]
    public void Nod_opens_when_he_is_asked_twice()
    {
        string nod = Neighbour(Townspeople.NOD).Id;
        // Both rounds end with the application gone, but the first ends without a friendship and
        // the second with one. That is why the result is compared with time == 2.
        for (int time = 1; time <= 2; time++)
        {
            Apply(nod, isFull: true);
            Assert.True(moduleFriend.GetSendApplyById(nod));
            Later(30);
            HabitAttribute.Run(Neighbour(Townspeople.NOD));
            Until(() => !moduleFriend.GetSendApplyById(nod), 5);
            Assert.Equal(time == 2, moduleFriend.GethasFriendById(nod));
        }
        Wait(Done(moduleFriend.DeleteFriend(nod, isViewing: false)));
        Assert.False(moduleFriend.GethasFriendById(nod));
        // Asks the server for the neighbour's own list, since parting has to remove the friendship
        // on his side as well.
        Assert.Empty(Neighbour(Townspeople.NOD).Ask(new ReqGetFriendData()).data.friends);
    }

    /// <summary>Three days with neighbours who do as they like: whatever they have done, the client knows all of it.</summary>
    [Fact]
    public void The_lists_on_the_screen_are_those_of_the_server_whatever_neighbours_do()
    {
        // The fixed seed gives the same course of events on each run, so a failure can be
        // repeated.
        var dice = new Random(5);
        for (int i = 0; i < 150; i++)
        {
            // One to 59 minutes, 30 on average: 150 rounds come to about 75 hours.
            Server.World.Ahead += TimeSpan.FromMinutes(dice.Next(1, 60));
            int who = dice.Next(Townspeople.NeighbourCount);
            HabitAttribute.Run(Neighbour(who));
            string id = Neighbour(who).Id;
            // Five of the eight values act for the player; 5, 6 and 7 leave the round to the
            // neighbour alone. Many calls won't fit the present state, such as agreeing to
            // somebody who never knocked, and the lists must agree after those too.
            var act = dice.Next(8) switch
            {
                0 => moduleFriend.ApplyFriend(id, isFull: true), 1 => moduleFriend.AgreeFriend(id, Neighbour(who).Record.name),
                2 => moduleFriend.RefuseFriend(id),
                3 => moduleFriend.CancelFriend(id),
                4 => moduleFriend.DeleteFriend(id, isViewing: false),
                _ => Task.CompletedTask
            };
            Wait(Done(act));
            Step(5);
            if (i % 10 != 0) continue;
            // Has to be taken before the reload, which would otherwise hide whatever the client
            // had missed.
            string known = All();
            Wait(moduleFriend.GetFriendData());
            Assert.Equal(All(), known);
        }

        static string All() => string.Join('\n', Lists.Select(Names)) + moduleFriend.GetDictAgreeCount();

        // Sorted by id, so a different order in the lists doesn't count as a difference.
        static string Names(int list) =>
            string.Join(' ', moduleFriend.GetFriendDateByType(list)!
                .Select(static friend => friend.accountId).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Who_knocks_is_new_until_he_was_seen_and_gone_when_he_gives_up()
    {
        string man = Neighbour(Townspeople.MAN).Id;
        Assert.Equal((1, true), (moduleFriend.GetNewApplyCount(), moduleFriend.GetNewApply(man)));
        FriendView.Show(QMConfig.FRIEND_TYPE_WAIT);
        Opened<FriendView>();
        Step(20);
        Windows.HideLayout(LayoutType.FriendView);
        Step(20);
        // The reload must not make somebody new again who was seen while the window was open.
        Wait(moduleFriend.GetFriendData());
        Assert.Equal(0, moduleFriend.GetNewApplyCount());

        Let(Townspeople.PIP, new ReqFriendApply(Account.Id));
        Assert.Equal(1, moduleFriend.GetNewApplyCount());
        Let(Townspeople.PIP, new ReqFriendCancel(Account.Id));
        // Pip is gone from both counts, while the man who was seen earlier goes on waiting.
        Assert.Equal((0, 1), (moduleFriend.GetNewApplyCount(), Count(QMConfig.FRIEND_TYPE_WAIT)));
    }

    [Fact]
    public void Without_a_clear_yes_somebody_goes_on_waiting()
    {
        string man = Neighbour(Townspeople.MAN).Id;
        // The server turns down the next agreement, so the client may not move him from one list
        // to the other on its own.
        Server.Faults.Next("friendAgree", Fault.Refuse(-1001));
        Wait(Done(moduleFriend.AgreeFriend(man, "小满")));
        Assert.Equal((1, false), (Count(QMConfig.FRIEND_TYPE_WAIT), moduleFriend.GethasFriendById(man)));
    }

    [Fact]
    public void A_double_click_sends_only_one_of_two_away()
    {
        // A second applicant is needed: after the first row goes, his row can move up under the
        // pointer.
        Let(Townspeople.PIP, new ReqFriendApply(Account.Id));
        FriendView.Show(QMConfig.FRIEND_TYPE_WAIT);
        var window = Opened<FriendView>();
        Step(60);
        // The place is worked out once, so both clicks hit the same spot on the screen and not the
        // same row.
        var at = Hand.PlaceOf(window.gridviews_friend[QMConfig.FRIEND_TYPE_WAIT].GetItemByIndex(0)!.Get<FriendItem>()!.btn_close)!.Value;
        DoubleClick(at);
        Step(30);
        Assert.Equal(1, Count(QMConfig.FRIEND_TYPE_WAIT));
    }

    [Fact]
    public void Who_gives_up_just_before_the_click_leaves_nobody_else_to_be_let_in()
    {
        Let(Townspeople.PIP, new ReqFriendApply(Account.Id));
        FriendView.Show(QMConfig.FRIEND_TYPE_WAIT);
        var window = Opened<FriendView>();
        Step(60);
        var at = Hand.PlaceOf(window.gridviews_friend[QMConfig.FRIEND_TYPE_WAIT].GetItemByIndex(0)!.Get<FriendItem>()!.btn_accpet)!.Value;
        // The pointer rests on the button before the first applicant gives up, as it would when
        // somebody is about to click.
        Input.Feed(TouchPhase.Moved, at);
        Step();
        Let(Townspeople.MAN, new ReqFriendCancel(Account.Id));
        string pip = Neighbour(Townspeople.PIP).Id;
        // The first click was meant for the one who left and must let nobody in. The second, at
        // the same spot, lets Pip in.
        foreach (bool isSeen in (bool[])[false, true])
        {
            ClickAt(at, 38); // at the pace of somebody who lets in one after the other
            Assert.Equal(isSeen, moduleFriend.GethasFriendById(pip));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_was_not_let_in_or_has_lost_a_friend_comes_back_tomorrow(bool isFriend)
    {
        var man = Neighbour(Townspeople.MAN);
        Live();
        if (isFriend)
        {
            Wait(Done(moduleFriend.AgreeFriend(man.Id, man.Record.name)));
            Later(24 * 3600);
            Live();
        }
        Wait(Done(isFriend ? moduleFriend.DeleteFriend(man.Id, isViewing: false) : moduleFriend.RefuseFriend(man.Id)));
        // Still the same day: his habits run again, but he must not knock yet. A day later he has
        // to.
        Live();
        Assert.Equal(0, Count(QMConfig.FRIEND_TYPE_WAIT));
        Later(24 * 3600);
        Live();
        Until(() => Count(QMConfig.FRIEND_TYPE_WAIT) == 1, 5);

        // One run of the man's habits, with a few steps for the news to reach the client.
        void Live()
        {
            HabitAttribute.Run(man);
            Step(5);
        }
    }

    [Fact]
    public void Each_day_one_more_neighbour_likes_the_town()
    {
        int liked = moduleUser.GetLikedCount();
        // The day is moved on after each round, and two runs within a day may add one like between
        // them: after day 3 the count is liked + 3.
        for (int day = 1; day <= 10; day++, Later(DAY))
        {
            for (int visit = 0; visit < 2; visit++) HabitAttribute.Run(Neighbour(Townspeople.PIP));
            Until(() => moduleUser.GetLikedCount() == liked + day, 5);
        }
    }

    [Fact]
    public void Somebody_likes_the_town_even_when_all_the_others_have()
    {
        // Everybody likes the town beforehand, so the like expected a day later must come from
        // somebody who has given one already.
        for (int who = 0; who < Townspeople.Count; who++) Ask(Townspeople.Of(Server.World, who), new ReqSetLiked(Account.Id));
        int liked = Account.Figures.getLikeTimes;
        Later(DAY);
        HabitAttribute.Run(Neighbour(Townspeople.PIP));
        Until(() => moduleUser.GetLikedCount() == liked + 1, 5);
    }

    [Fact]
    public void Who_is_let_in_is_a_friend_on_both_sides()
    {
        string man = Neighbour(Townspeople.MAN).Id;
        Wait(Done(moduleFriend.AgreeFriend(man, "小满")));
        Assert.Equal((0, true), (Count(QMConfig.FRIEND_TYPE_WAIT), moduleFriend.GethasFriendById(man)));
        // Counted before the reload, to show that the client had moved him correctly without being
        // told the lists again.
        int[] counts = [.. Lists.Select(Count)];
        Wait(moduleFriend.GetFriendData());
        Assert.Equal<int>(counts, Lists.Select(Count));
    }

    [Fact]
    public void Who_opens_the_door_or_not_is_seen_among_the_new_faces_too()
    {
        FriendView.Show(QMConfig.FRIEND_TYPE_RECOMMEND);
        var view = Opened<FriendView>();
        Until(() => Count(QMConfig.FRIEND_TYPE_RECOMMEND) > 0);
        // The first face is chosen because MayKnock looks at the first row.
        string face = moduleFriend.GetFriendDateByType(QMConfig.FRIEND_TYPE_RECOMMEND)![0].accountId;
        Apply(face, isFull: true);
        Assert.False(MayKnock());
        // A refusal has to free the button in the open window again, without a reload by the test.
        Let(() => Server.World.Find(face)!.Ask(new ReqFriendRefuse(Account.Id)));
        Assert.True(MayKnock());
        Apply(face, isFull: true);
        Let(() => Server.World.Find(face)!.Ask(new ReqFriendAgree(Account.Id)));
        Assert.False(MayKnock());
        Assert.Contains(UtilsFunc.I18n("ui.friend.add", moduleFriend.GetFriendDataById(face)!.name), Told);

        bool MayKnock() => view.gridviews_friend[QMConfig.FRIEND_TYPE_RECOMMEND].Node.All<FriendItem>()[0].btn_invite.Active;
    }

    [Fact]
    public void While_new_faces_are_on_their_way_nobody_reads_that_there_are_none()
    {
        FriendView.Show(QMConfig.FRIEND_TYPE_FRIEND);
        var view = Opened<FriendView>();
        // The friend page has to be up before the slow answer is arranged, so that the delay falls
        // on the tap that follows.
        Until(() => view.objs_friend[QMConfig.FRIEND_TYPE_FRIEND].Active);
        Server.Faults.Next("getRecommends", Fault.Late(2));
        Tap(view.toggles[QMConfig.FRIEND_TYPE_RECOMMEND].obj);
        Wait(moduleFriend.GetFriendData()); // the other lists come again meanwhile
        Step(5);
        // The other lists have arrived by now, and that must not replace the notice that faces are
        // still being fetched.
        Assert.Equal(UtilsFunc.I18n("ui.friend.getting"), view.lbl_friend_desc.Value);
        Until(() => view.objs_friend[QMConfig.FRIEND_TYPE_RECOMMEND].Active, 5);
    }

    [Fact]
    public void New_faces_are_asked_for_once_when_there_are_none()
    {
        int asked = 0;
        moduleNet.RegistHandler("getRecommends", _ => asked++);
        // More refusals than the one request expected, so a view that went on asking would be
        // refused again and show up in the count.
        for (int i = 0; i < 3; i++) Server.Faults.Next("getRecommends", Fault.Refuse(-1001));
        FriendView.Show(QMConfig.FRIEND_TYPE_RECOMMEND);
        Opened<FriendView>();
        Step(300);
        Assert.Equal(1, asked);
    }

    [Fact]
    public void The_third_friend_brings_a_stall_to_the_market()
    {
        int slots = Market.slotsList.Length;
        // Time alone must not add a stall; the number is checked again before the friend is let
        // in.
        Step(70);
        Assert.Equal(slots, Market.slotsList.Length);
        Wait(Done(moduleFriend.AgreeFriend(Neighbour(Townspeople.MAN).Id, "小满")));
        Until(() => Market.slotsList.Length == slots + 1, 3);
        // Waits on after the stall has come, so that a second one added late would be noticed.
        Step(130);
        Assert.Equal((slots + 1, 1), (Market.slotsList.Length, Market.friendSlotNum));
    }

    [Fact]
    public void Presents_are_given_once_a_day_and_found_in_town()
    {
        string fern = Neighbour(Townspeople.FERN).Id, deng = Neighbour(Townspeople.DENG).Id;
        int left = moduleFriend.GetGivingRemainTimes();
        // None of the hundred calls is awaited, so they overlap. Just one present may be counted.
        for (int i = 0; i < 100; i++) moduleFriend.SendGiftToFriend(fern).Forget();
        Step(10);
        Assert.Equal((left - 1, true), (moduleFriend.GetGivingRemainTimes(), moduleFriend.GetSendedGift(fern)));
        // Sent to the server directly, past the client's own checks, to show that the server
        // refuses as well.
        Refused(ErrorCodes.NOT_TODAY, new ReqFriendGiftGiving(fern));
        Refused(ErrorCodes.NOT_THERE, new ReqFriendGiftGiving(Neighbour(Townspeople.NOD).Id)); // he isn't a friend

        LoadMap(1);
        Assert.Equal(2, Windows.HUDController!.Node.All<hud_float_object>().Count);
        // The present is taken a hundred times over and may count once, here and on the server.
        for (int i = 0; i < 100; i++) moduleFriend.AccpetFriendsGift(deng, default);
        Step(30);
        Assert.Equal(1, moduleFriend.GetAcceptGiftCount());
        Refused(ErrorCodes.NOT_THERE, new ReqFriendGiftAccept(deng));
        // The next day restores the full number of presents to give.
        Later(DAY);
        Wait(moduleFriend.GetFriendData());
        Assert.Equal(left, moduleFriend.GetGivingRemainTimes());
    }

    [Fact]
    public void A_present_that_comes_while_the_town_is_loading_is_there_once()
    {
        // Asked for before loading begins, so the event can't go by unheard.
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        MapManager.Instance.LoadMap(1, force: true);
        // Stops in the middle of loading, when objects are being created, so that the present
        // arrives just then.
        Until(static () => MapManager.Instance.isCreateObjs);
        Let(Townspeople.FERN, new ReqFriendGiftGiving(Account.Id));
        Until(() => loaded.IsCompleted);
        Step(60);
        // Two presents lie in the town already, as the test above shows, and the new one makes
        // three. Four would mean that it was placed both by the loading and by the news of it.
        Assert.Equal(3, Windows.HUDController!.Node.All<hud_float_object>().Count);
    }

    [Fact]
    public void A_friend_s_next_present_comes_when_his_last_one_was_taken()
    {
        string deng = Neighbour(Townspeople.DENG).Id;
        // Sent while his earlier present still lies untaken, so the two must follow one another
        // and neither may be lost.
        Let(Townspeople.DENG, new ReqFriendGiftGiving(Account.Id));
        for (int taken = 1; taken <= 2; taken++)
        {
            moduleFriend.AccpetFriendsGift(deng, default);
            Step(130);
            Assert.Equal(taken, moduleFriend.GetAcceptGiftCount());
        }
    }

    [Fact]
    public void Letters_of_thanks_become_clovers_all_together_also_beyond_the_limit()
    {
        string clover = Settings.FriendLotteryCostItemId;
        int most = Settings.FriendLotteryCostItemMax, letters = moduleFriend.GetThanksLetterList().Count;
        // Fills the pockets to the limit, so that the first attempt to collect has to leave the
        // letters as they were.
        Let(() => Account.Give(clover, most));
        Assert.Equal(4, letters);
        var panel = Letters();
        Tap(panel.btn_collection);
        Step(120);
        Assert.Equal(letters, moduleFriend.GetThanksLetterList().Count); // there is no room in the pockets
        // Room for a single clover is enough to collect again.
        Let(() => Account.Pay(clover, 1));
        panel = Letters();
        var top = panel.parent.Children[^1];
        Tap(top, times: 3);
        Step(120);
        Assert.NotEqual(top, panel.parent.Children[^1]);
        Tap(panel.btn_collection, times: 3);
        Until(() => !moduleFriend.GetHaveThanksLetter(), 5);
        // The limit decides whether collecting may begin, not how much it brings: with a limit of
        // 50 and four letters the result is 49 + 4 = 53. The repeated taps must not add to that.
        Assert.Equal(most - 1 + letters, moduleItem.GetItemCount(clover));

        // Opens the letterbox anew and turns to the page with the letters of thanks, for each
        // attempt to collect.
        ThanksLetterView Letters()
        {
            MailboxView.Show("");
            var window = Opened<MailboxView>();
            window.SetSelect(QMConfig.MAILBOX_TYPE_LETTER);
            Step(10);
            return window.obj_letter;
        }
    }
}
