/*
 * Breaks the connection, or has the server send the player away, at many awkward moments and
 * checks which windows are left. The constructor brings the game up to a running town, and tests
 * then close the newest connection, push a message or set a fault for a coming request. From there
 * they wait with Until for one of the resting states, IsPlaying or IsAtLogin, and use Never or a
 * number of frames to catch windows that come late. A fault must be set before the line breaks,
 * because the requests on the way back are what it is meant for.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The connection breaks. Whatever happens meanwhile, the player ends up on the map or at the login window.</summary>
public sealed class ReconnectTests : GameTest
{
    /// <summary>
    /// The order matters: windows can be shown only when the GUI manager is ready, and the news
    /// must have been fetched before the title might show it.
    /// </summary>
    public ReconnectTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Wait(moduleNet.PostsAsync(QMConfig.URLS_NOTICEBERFORELOGIN, new { })); // a newcomer finds no news on the title
        Play();
    }

    /// <summary>
    /// Also used to return from the login window in the middle of a test, so it closes that window
    /// itself.
    /// </summary>
    void Play()
    {
        Enter();
        LoadMap(1);
        GUIManager.Instance.HideLayout(LayoutType.LoginView);
        GUIManager.Instance.ShowMainMenu();
        Until(static () => IsPlaying);
    }

    /// <summary>
    /// A window counts as soon as the view module holds it. Where that is not enough, a test asks
    /// for isShow as well.
    /// </summary>
    static bool IsOpen(LayoutType type) => moduleView.GetLayout(type) is not null;

    /// <summary>
    /// Each condition rules out a halfway state: a reconnection under way, a map not yet entered, a
    /// picture that still covers the town, or a GUI that is still busy.
    /// </summary>
    static bool IsPlaying => !moduleView.isReconnect && moduleMap.hasEntered && IsOpen(LayoutType.MainMenuView)
        && !IsOpen(LayoutType.ReconnectView) && !IsOpen(LayoutType.SwitchSceneView) && !GUIManager.Instance.IsBusy;

    /// <summary>
    /// Follows the order of the enum's values and not the order of opening. Comparisons with more
    /// than one window depend on that.
    /// </summary>
    static IEnumerable<LayoutType> OpenWindows => Enum.GetValues<LayoutType>().Where(IsOpen);

    static bool IsAtLogin => IsOpen(LayoutType.LoginView) && !GUIManager.Instance.IsBusy;

    static bool HasMusic => SoundManager.Instance.Node.All<SoundSource>().Any(static source => source.IsPlaying);

    /// <summary>
    /// Each reconnection adds a connection, so the last one is the one in use.
    /// </summary>
    void Break() => Server.Connections[^1].Close();

    [Fact]
    public void A_broken_line_is_mended_behind_a_calm_picture()
    {
        GUIManager.Instance.ShowLayout(LayoutType.BagView);
        // Closing this message as a cancel would open the bag again. That must not leave a bag
        // over the town when everything is closed for the reconnection.
        ConsoleView.Show(ok: null, cancel: static () => GUIManager.Instance.ShowLayout(LayoutType.BagView)); // as a look in the garden does
        Until(static () => IsOpen(LayoutType.BagView) && IsOpen(LayoutType.ConsoleView));
        Break();
        Until(static () => IsOpen(LayoutType.ReconnectView), 5);
        Until(static () => IsPlaying, 30);
        Assert.False(IsOpen(LayoutType.BagView));
    }

    [Theory]
    [InlineData(1)] // the old map is being covered
    [InlineData(20)] // the new one is being made
    public void The_picture_also_stays_until_the_town_is_back_if_the_line_breaks_on_a_journey(int frames)
    {
        // The map is asked for but not awaited, so that the break falls into the journey after the
        // given number of frames.
        moduleMap.SwitchMap("101", force: true);
        Step(frames);
        Break();
        Until(static () => IsOpen(LayoutType.ReconnectView), 5);
        Until(static () => !IsOpen(LayoutType.ReconnectView), 30);
        // Checked in the very frame in which the picture has gone, so it must not go before the
        // map is settled.
        Assert.True(moduleMap.IsMapSettled());
    }

    [Fact]
    public void Music_comes_back_with_the_town_and_never_to_the_title()
    {
        Break();
        Until(static () => IsOpen(LayoutType.ReconnectView), 5);
        Until(static () => IsPlaying, 30);
        Until(static () => HasMusic, 5);
        // Now the way back fails for good, and the message leads to the title.
        StopServer();
        Until(static () => IsOpen(LayoutType.ConfirmView), 60);
        Step(20);
        EventListener.Get(Window<ConfirmView>()!.btn_ok).OnClick(new());
        Until(static () => IsAtLogin, 20);
        Never(static () => HasMusic, 1);
        StartServerAgain();
        // While the server was away, both requests failed once at each of their addresses. These
        // errors belong to the test.
        ExpectError("/auth.php", QMConfig.URLS_AUTH.Length);
        ExpectError("/getNoticeBerforeLogin.php", QMConfig.URLS_NOTICEBERFORELOGIN.Length);
    }

    [Fact]
    public void News_waits_until_the_town_is_back()
    {
        // A reply that takes five seconds makes the way back long enough for something to slip in
        // too early.
        Server.Faults.NextHttpLate("", 5, Time);
        Break();
        Until(static () => IsOpen(LayoutType.ReconnectView), 5);
        bool? isBack = null;
        // Notes whether the town was there at the moment the callback ran. Null means that it
        // hasn't run yet.
        GUIManager.Instance.WhenFree(() => isBack = IsPlaying, rest: 0).Forget();
        Until(static () => IsPlaying, 30);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // greetings may have opened
        Until(() => isBack is not null, 10);
        Assert.True(isBack);
    }

    [Fact]
    public void Who_is_sent_away_reads_why_and_finds_the_login_window()
    {
        // Two are asked for, so that one is on show and the other still waits when the player is
        // sent away.
        for (int i = 0; i < 2; i++) moduleView.ShowBuildingReward("1402", QMConfig.MAPITEM_TYPE_ITEM, 1);
        Until(static () => IsOpen(LayoutType.ShowBuildingView), 5);
        Server.Connections[^1].Send("logout");
        Until(static () => IsOpen(LayoutType.ConfirmView), 5);
        var box = Window<ConfirmView>()!;
        Step(20);
        EventListener.Get(box.btn_ok).OnClick(new());
        Until(static () => IsAtLogin && !IsOpen(LayoutType.MainMenuView), 10);
        Never(static () => IsOpen(LayoutType.ShowBuildingView), 1); // the second announcement doesn't follow there

        Window<LoginView>()!.RequestQMLogin("rich", 0).Forget();
        Until(static () => IsPlaying, 30);
        // A new announcement sets the queue going again. If the old one had been left in it, it
        // would follow once this one is hidden.
        moduleView.ShowBuildingReward("1402", QMConfig.MAPITEM_TYPE_ITEM, 1);
        Until(static () => Window<ShowBuildingView>() is { isShow: true }, 5);
        Window<ShowBuildingView>()!.Hide();
        Step(60);
        Assert.False(IsOpen(LayoutType.ShowBuildingView)); // nor does somebody else read it
    }

    /// <summary>Many things come a moment after what they are for. By then the player may have left.</summary>
    [Fact]
    public void Whatever_the_town_still_has_to_show_closes_before_it_is_seen_on_the_title()
    {
        moduleView.ShowLoginView().Forget();
        Until(static () => IsAtLogin, 10);
        Step(60);
        bool goesOn = false;
        // The window closes unseen, but its callback still has to run.
        ClaimRewardsView.Show([new() { ItemId = 1402, ItemNum = 1 }], callback: () => goesOn = true);
        GUIManager.Instance.ShowMainMenu();
        ConfirmView.Show("", "Leave the lighthouse?");
        Step(10);
        // The message may stay on the title, while the rewards and the main menu may not.
        Assert.Equal([LayoutType.LoginView, LayoutType.ConfirmView], OpenWindows);
        Assert.True(goesOn); // whoever waits for the window doesn't wait for ever
    }

    [Fact]
    public void Nothing_greets_on_the_title_who_was_sent_away_while_the_map_was_loading()
    {
        moduleNet.Disconnect();
        Enter("rich"); // a present waits for this account
        // Loading only begins here. Two frames later it is still under way, and the message to
        // leave arrives in the middle of it.
        MapManager.Instance.LoadMap(1, force: true);
        Step(2);
        Server.Connections[^1].Send("logout");
        Until(static () => IsOpen(LayoutType.ConfirmView), 5);
        // The list names the windows to keep. With none, the message goes as well, and the title
        // must come without its button.
        GUIManager.Instance.HideLayouts([]);
        Until(static () => IsAtLogin, 10);
        // A long wait, because greetings come some time after the map they belong to.
        Step(300);
        Assert.Equal([LayoutType.LoginView], OpenWindows);
        // Signing in must still work, so nothing of the abandoned loading may stand in the way.
        Window<LoginView>()!.RequestQMLogin("rich", 0).Forget();
        Until(static () => IsPlaying, 30);
    }

    [Fact]
    public void The_title_stays_if_the_player_had_just_set_out_for_another_map()
    {
        moduleMap.SwitchMap("1", force: true);
        // Six frames are enough for the journey to begin but not to end, so the map would arrive
        // after the title if nothing stopped it.
        Step(6);
        moduleView.ShowLoginView().Forget();
        Until(static () => IsAtLogin, 10);
        Step(120);
        Assert.Equal([LayoutType.LoginView], OpenWindows);
    }

    /// <summary>For example, the map closes whose loading the player was waiting for when the connection ended.</summary>
    [Fact]
    public void Nothing_leads_from_the_title_to_a_map()
    {
        moduleView.ShowLoginView().Forget();
        Until(static () => IsAtLogin, 10);
        moduleMap.SwitchMap("1", force: true);
        Step(120);
        Assert.Equal([LayoutType.LoginView], OpenWindows);
    }

    [Fact]
    public void A_link_that_was_opened_on_the_title_waits_for_the_town()
    {
        moduleView.ShowLoginView().Forget();
        Until(static () => IsAtLogin, 10);
        // The window must not open here, where there is no town, but the link must not be lost
        // either. It is kept until somebody has signed in.
        moduleSDK.ProcessDeepLink("town://openview/ActivityView");
        Step(30);
        Window<LoginView>()!.RequestQMLogin("gallery", 0).Forget();
        Until(static () => IsOpen(LayoutType.ActivityView), 30);
    }

    [Fact]
    public void Who_was_sent_away_from_a_map_and_then_cannot_sign_in_reads_why()
    {
        // The server sends the player from map 1 to 101. The title is shown before that journey
        // ends, so this state is still there at the next login.
        Account.Push(new RespLeaveMap { from = "1", to = "101" });
        Until(static () => moduleMap.IsSentAway, 5);
        moduleView.ShowLoginView().Forget();
        Until(static () => IsAtLogin, 10);
        // The first request for the maps is refused. The reason has to appear as a tip, which is
        // recognised by the number in it.
        Server.Faults.Next("getMapInfoList", Fault.Refuse(-1006));
        Window<LoginView>()!.RequestQMLogin("rich", 0).Forget();
        Until(static () => GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>()
            .Exists(static tip => tip.lblTips.Value.Contains("-1006", StringComparison.Ordinal)), 30);
    }

    [Fact]
    public void Who_leaves_in_the_middle_of_a_spin_takes_no_menu_to_the_title()
    {
        // Another account is needed, so the connection made by the constructor is given up first.
        moduleNet.Disconnect();
        Enter("pillows");
        LoadMap(1);
        moduleSlot.SelectSlotView();
        Until(static () => IsOpen(LayoutType.SlotView) && !GUIManager.Instance.IsBusy, 20);
        moduleView.ShowLoginView().Forget();
        Until(static () => IsAtLogin, 10);
        Step(60);
        Assert.Equal([LayoutType.LoginView], OpenWindows);
    }

    [Fact]
    public void The_title_comes_even_if_a_story_begins_at_that_moment()
    {
        moduleView.ShowLoginView().Forget();
        // No frame lies between the two calls, so the windows are closed while the title is still
        // on its way.
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // as stories do
        Until(static () => IsAtLogin, 10);
        Step(60);
        Assert.True(IsAtLogin);
    }

    /// <summary>Some windows keep stories waiting, and close with the town.</summary>
    [Fact]
    public void A_story_that_waits_for_a_window_takes_away_neither_the_still_picture_nor_the_title()
    {
        LetStoryWait();
        Break();
        Until(static () => IsOpen(LayoutType.ReconnectView), 5);
        // Gives the waiting story time to start, now that its window has closed with the town.
        // Starting would close the other windows, and the picture with them.
        Step(10);
        Assert.True(IsOpen(LayoutType.ReconnectView));
        Until(static () => IsPlaying, 30);
        LetStoryWait();
        moduleView.ShowLoginView().Forget();
        Until(static () => IsAtLogin, 10);
        Step(60);
        Assert.Equal([LayoutType.LoginView], OpenWindows);

        // False means that the story didn't start at once, because the level window is open.
        // Without this check the test might pass with no story waiting at all.
        void LetStoryWait()
        {
            Open<LevelUpView>();
            Assert.False(StoryDataManager.Instance.TriggerStoryById("1017010"));
        }
    }

    [Fact]
    public void The_login_window_also_comes_when_something_closes_the_message()
    {
        Server.Connections[^1].Send("logout");
        Until(static () => IsOpen(LayoutType.ConfirmView), 5);
        // Closes the message without a press on its button, so the way to the title can't depend
        // on that press alone.
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => IsAtLogin, 10);
    }

    [Theory]
    [InlineData("auth.php", -10010)]
    [InlineData("login", -1006)]
    [InlineData("getMapInfoList", -1006)]
    [InlineData("enterMap", -1006)]
    public void Whoever_is_refused_on_the_way_back_reads_why_on_the_title(string op, int code)
    {
        // Signing in goes over HTTP and the rest over the connection, so they take different
        // faults. For -10010 the reply is {"err":-10010}.
        if (op == "auth.php") Server.Faults.NextHttp(op, $$"""{"err":{{code}}}""");
        else Server.Faults.Next(op, Fault.Refuse(code));
        Break();
        Until(static () => IsAtLogin, 30);
        Step(60);
        Assert.Contains(GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>().Select(static tip => tip.Said),
            text => text.Contains($"{code}", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_gets_a_map_that_cannot_be_read_is_not_left_on_the_loading_screen()
    {
        // The handler spoils the reply before the map is read from it. The player then goes back
        // to the title instead of waiting for a map that can't come.
        moduleNet.RegistHandler("enterMap", static reply => reply!["mapData"] = "odd");
        moduleMap.SwitchMap("1", force: true);
        Until(static () => IsAtLogin, 30);
        ExpectError("\"enterMap\" is no ");
    }

    [Theory]
    [InlineData("")]
    [InlineData("timed out")] // one of the first requests gets no answer …
    [InlineData("RespGetMapInfoList", 2)] // … or one that can't be read
    public void A_line_that_breaks_again_says_so_before_the_title_comes(string error, int errors = 1)
    {
        // The expected error also chooses the fault: none closes the line, "timed out" drops the
        // reply, and a count of two spoils the list of maps.
        if (errors > 1) moduleNet.RegistHandler("getMapInfoList", static reply => reply!["list"] = "odd");
        else Server.Faults.Next("getMapInfoList", error == "" ? Fault.Close : Fault.Drop);
        Break();
        Until(static () => IsOpen(LayoutType.ConfirmView), 30);
        // The title must wait until the player has confirmed the message.
        Never(static () => IsOpen(LayoutType.LoginView), 1);
        EventListener.Get(Window<ConfirmView>()!.btn_ok).OnClick(new());
        Until(static () => IsAtLogin, 10);
        if (error != "") ExpectError(error, errors);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(60)] // the map is loading again
    public void A_clock_that_is_set_twice_leaves_nobody_behind_the_still_picture(int framesBetween)
    {
        Account.Push(new RespServerTimeChange());
        Step(framesBetween);
        // The connection is looked up anew, because the first message may have led to another one
        // by now.
        Server.Connections[^1].Send("serverTimeChange");
        Until(static () => IsPlaying, 30);
    }

    [Fact]
    public void However_often_the_line_breaks_there_is_never_a_dead_screen()
    {
        // A fixed seed gives the same breaks in each run, so a failure can be repeated.
        var dice = new Random(11);
        int mended = 0, logins = 0;
        for (int i = 0; i < 20; i++)
        {
            Step(dice.Next(1, 240));
            Break();
            // Only rounds 0, 3, 6 and so on up to 18 wait for an end. That makes seven, the sum
            // expected below.
            if (i % 3 > 0) continue; // often it breaks again before it is mended
            Until(static () => IsPlaying || IsAtLogin || IsOpen(LayoutType.ConfirmView), 60);
            if (Window<ConfirmView>() is { } box)
            {
                Step(20);
                EventListener.Get(box.btn_ok).OnClick(new());
                Until(static () => IsAtLogin, 20);
            }
            // Reached with or without a message before it. Play then signs in again, so that the
            // next round has a town to lose.
            if (IsAtLogin)
            {
                Step(60);
                logins++;
                Play();
            }
            else mended++;
        }
        // Round 19 broke the line without waiting, so that last break must also come to an end.
        Until(static () => IsPlaying || IsAtLogin || IsOpen(LayoutType.ConfirmView), 60);
        Assert.Equal(7, mended + logins);
        // Seven logins would make the sum right too, but then nothing would ever have been mended.
        Assert.True(mended > 0);
    }
}
