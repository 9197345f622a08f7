/*
 * Plays the main menu frame by frame with simulated touches and checks what the player would then
 * see, open or pay. A test usually closes what lies open, asks Hand for the screen place of a
 * button, clicks there and lets frames pass with Step before it looks again. Waiting is part of
 * what is tested: the same click can count or be ignored depending on the frames since the last
 * one. Windows, Menu and the message panels are shared state, so places are measured while the
 * thing in question is shown. Several tests end with a counter-check which shows that a tap does
 * work once nothing stands in its way.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The main menu comes and goes all the time: nothing may drift, pile up or stay away.</summary>
public sealed class MenuTests : MenuTest
{
    /// <summary>
    /// Hiding and showing cut into each other's movement at many points, since the pauses are 1 to
    /// 29 frames long. The fixed seed repeats the same pauses in each run, so a failure can be
    /// reproduced.
    /// </summary>
    [Fact]
    public void Every_button_is_back_in_its_place_however_often_it_was_sent_away()
    {
        var home = Places();
        var random = new System.Random(5);
        for (int i = 0; i < 40; i++)
        {
            Windows.HideMainMenu();
            Step(random.Next(1, 30));
            Windows.ShowMainMenu();
            Step(random.Next(1, 30));
        }
        // The last showing may still be under way here. The places are compared exactly, so even a
        // small drift summed up over 40 rounds would fail.
        Until(() => !Windows.IsBusy, 2);
        Step(40);
        Assert.Equal(home, Places());
        Assert.Equal(1, Menu!.Get<AlphaGroup>()!.Alpha);
        Assert.False(Menu.is_open_animate);

        static Vector2[] Places() =>
            [.. new[] { Menu!.btn_map, Menu.btn_bag, Menu.btn_shop }.Select(static button => button.Rect.AnchoredPosition)];
    }

    /// <summary>
    /// The finger starts 300 pixels above the map button and ends on it. The ground point gripped
    /// at the start is projected back to the screen at the end and has to lie under the finger,
    /// less than 10 pixels off.
    /// </summary>
    [Fact]
    public void The_map_follows_the_finger_also_over_buttons()
    {
        CloseWindows();
        var eye = MapCameraController.instance.main_camera;
        var to = Hand.PlaceOf(Menu!.btn_map)!.Value;
        var from = to + new Vector2(0, 300);
        var gripped = eye.ToGround(from);
        Input.Feed(TouchPhase.Began, from);
        Step(2);
        // Thirty moves of 10 pixels each, one per frame, make a steady drag instead of a jump.
        for (int i = 1; i <= 30; i++)
        {
            Input.Feed(TouchPhase.Moved, Vector2.Lerp(from, to, i / 30f));
            Step();
        }
        // Measured before the finger lifts, so that nothing the map does after the release enters
        // the result.
        float slip = Vector2.Distance(to, eye.ToScreen(gripped).xy());
        Input.Feed(TouchPhase.Ended, to);
        Step(2);
        Assert.True(slip < 10, $"it has slipped by {slip} pixels");
        Assert.False(Windows.IsBusy);
    }

    /// <summary>
    /// Three clicks go to the same spot. The first opens the settings, the second comes 0 or 20
    /// frames after they have opened and must be swallowed, and the third, 30 frames later, is a
    /// click of its own and closes them.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(20)] // a slow hand
    public void The_second_click_of_a_double_click_closes_nothing(int frames)
    {
        CloseWindows();
        var at = Hand.PlaceOf(Menu!.btn_setting)!.Value;
        Click();
        var settings = Opened<SettingView>();
        Step(frames);
        Click();
        Step(30);
        Assert.True(settings.isShow);
        Click(); // beside the window
        Step(30);
        Assert.False(settings.isShow);
        // Click reads this variable anew at each call, so from here on it hits the power button.
        // Its tips must still be there after two clicks without a pause.
        at = Hand.PlaceOf(Menu!.btn_power)!.Value;
        Click();
        Click();
        Assert.True(Menu.obj_power_tips.Node.Active);

        void Click() => ClickAt(at);
    }

    /// <summary>
    /// The cross of the task window lies over the settings button, so a second click at the same
    /// spot meets the button once the window is gone. Gaps of 1, 4, 7 and so on up to 40 frames
    /// cover the closing and the time shortly after it.
    /// </summary>
    [Fact]
    public void The_second_click_of_a_double_click_opens_nothing_below()
    {
        CloseWindows();
        var at = Hand.PlaceOf(Menu!.btn_setting)!.Value;
        for (int gap = 1; gap <= 40; gap += 3)
        {
            TaskView.Show(0, 0);
            Opened<TaskView>();
            Step(60);
            ClickAt(at); // its cross lies over the button
            Step(gap);
            ClickAt(at);
            Never(static () => Window<SettingView>() is not null, 1, $"the settings, opened {gap} frames later");
        }
        // With no window in the way the same spot does open the settings. Without this check a
        // wrongly measured place would pass the loop above.
        ClickAt(at);
        Opened<SettingView>();
    }

    /// <summary>
    /// The click follows at once, without a pause after the tips have opened. The guard against
    /// double clicks must therefore not start for a view that merely informs.
    /// </summary>
    [Fact]
    public void What_only_tells_something_delays_no_tap_beside_it()
    {
        CloseWindows();
        var at = Hand.PlaceOf(Menu!.btn_bag)!.Value;
        ItemTipsView.Show(QMConfig.ITEM_MONEY, default);
        Opened<ItemTipsView>();
        ClickAt(at);
        Opened<BagView>();
    }

    /// <summary>
    /// Counts the touches that reach the town while the menu is on its way back after a window. A
    /// tap at the place of the task button must not be among them, whether the button has arrived
    /// there or not.
    /// </summary>
    [Fact]
    public void A_tap_where_a_button_is_about_to_be_does_not_mean_the_town()
    {
        CloseWindows();
        var button = Hand.PlaceOf(Menu!.btn_task)!.Value;
        var town = new Vector2(Screen.Width, Screen.Height) / 2;
        int heard = 0;
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, _ => heard++);
        for (int gap = 1; gap <= 25; gap += 2)
        {
            TapAfterClosing(button, gap);
            Assert.True(heard == 0, $"{gap} frames later it reached the town");
        }
        // The counter-check: a tap in the middle of the screen does reach the town 10 frames after
        // closing, and exactly once.
        TapAfterClosing(town, 10);
        Assert.Equal(1, heard);

        void TapAfterClosing(Vector2 at, int gap)
        {
            Windows.ShowLayout(LayoutType.BagView);
            Opened<BagView>();
            Step(30);
            Windows.HideLayout(LayoutType.BagView);
            Step(gap);
            ClickAt(at);
            Step(30);
            // The tap may have opened a window of its own. It is closed here so that the next gap
            // starts from the same state.
            CloseWindows();
        }
    }

    /// <summary>
    /// The first deed completes a task and the second merely advances another. Both are reported
    /// before a frame passes, and the label must keep the text of the completed one.
    /// </summary>
    [Fact]
    public void A_task_is_said_to_be_done_though_another_one_moves_on_in_the_same_moment()
    {
        CloseWindows();
        Account.Did(Deeds.BuildingFinish, "1", "2010105");
        Account.Did(Deeds.SubmitOrderShip, "1", ""); // one of six
        Until(() => Menu!.tips_task.Active, 1);
        Assert.Equal(UtilsFunc.I18n("button.complete.1"), Menu!.lbl_task_tips.Value);
    }

    /// <summary>
    /// The first tap comes while the news is still unfolding and just hurries it: 15 frames later
    /// the window is still open and its button has more than nine tenths of its size. The second
    /// tap then closes it. Both land at the left edge, away from the button.
    /// </summary>
    [Fact]
    public void Whoever_cannot_wait_sees_all_that_he_has_won_and_sends_it_away_with_the_next_tap()
    {
        CloseWindows();
        var beside = new Vector2(Screen.Width * 0.1f, Screen.Height * 0.5f);
        CostumeUnlockView.Show("5402");
        var news = Opened<CostumeUnlockView>();
        Step(30);
        ClickAt(beside);
        Step(15);
        Assert.True(news.isShow);
        Assert.True(news.btn_certain.LocalScale.X > 0.9f);
        Step(15);
        ClickAt(beside);
        Step(30);
        Assert.False(news.isShow);
    }

    /// <summary>
    /// The tap lands far from the middle, a fifth of the width from the left, so the whole surface
    /// has to accept it and not just a button.
    /// </summary>
    [Fact]
    public void A_tap_into_the_light_of_a_new_level_sends_it_away()
    {
        CloseWindows();
        Windows.ShowLayout(LayoutType.LevelUpView);
        var news = Opened<LevelUpView>();
        Step(300);
        ClickAt(new(Screen.Width * 0.2f, Screen.Height * 0.8f));
        Step(30);
        Assert.False(news.isShow);
    }

    /// <summary>
    /// One click of each series is dropped and the others buy, at 4 gems a purchase. With 4 clicks
    /// and 3 purchases the account is down by 12 gems after the first series and by 24 after the
    /// second.
    /// </summary>
    [Theory]
    [InlineData(17, 2, 1)]
    [InlineData(17, 4, 3)]
    [InlineData(28, 4, 3)]
    [InlineData(33, 2, 1)] // a slow double click
    [InlineData(33, 4, 3)]
    public void Players_who_go_on_paying_without_a_question_get_what_they_click_for(int rest, int clicks, int bought)
    {
        CloseWindows();
        GemChargeView.Show(GemChargeView.GemCostType.power);
        var at = Hand.PlaceOf(Opened<GemChargeView>().items[0].btn_request_add)!.Value;
        Step(60);
        int gems = PlayerDataManager.Instance.Player!.GemNum;
        // The second series follows a pause of 30 frames and has to lose one click again, so the
        // protection starts afresh after a pause.
        for (int times = 1; times <= 2; times++)
        {
            for (int i = 0; i < clicks; i++) ClickAt(at, rest, holds: 4);
            Step(30);
            Assert.Equal(times * bought * 4, gems - PlayerDataManager.Instance.Player.GemNum);
        }
    }

    /// <summary>
    /// The first click on the price brings up the question, and its yes appears right under the
    /// pointer. The next three clicks of the same burst must not count as an answer.
    /// </summary>
    [Fact]
    public void Quick_clicks_on_a_price_spend_no_gems_unasked()
    {
        SettingManager.Instance.CurGemCostTips = true;
        CloseWindows();
        GemChargeView.Show(GemChargeView.GemCostType.power);
        var window = Opened<GemChargeView>();
        Step(60);
        window.Node.LocalPosition += new Vector3(0, 100, 0); // so that the yes comes to lie on a price
        var at = Hand.PlaceOf(window.items[1].btn_request_add)!.Value + new Vector2(30, 20);
        int gems = PlayerDataManager.Instance.Player!.GemNum;
        Click(4);
        Assert.Equal(gems, PlayerDataManager.Instance.Player.GemNum);
        // Proves that the pointer really is on the yes. Otherwise the unchanged gems above would
        // say nothing about the protection.
        Assert.Equal(Opened<CostGemConfirmView>().btn_ok, PointerEvents.Handler<IClick>(PointerEvents.Hit(at))); // there it would be a yes
        Click(2);
        Assert.True(PlayerDataManager.Instance.Player.GemNum < gems); // players who go on tapping mean it

        void Click(int times)
        {
            for (int i = 0; i < times; i++)
            {
                ClickAt(at);
                Step(7);
            }
        }
    }

    /// <summary>
    /// The question is opened once just to learn where its yes will be, and is then hidden. The
    /// first click goes to the town at that place, the question opens, and the second click hits
    /// the yes but must not be taken as an answer. After 60 frames the same click counts.
    /// </summary>
    [Fact]
    public void A_double_click_in_town_answers_nothing_that_the_first_click_has_opened()
    {
        SettingManager.Instance.CurGemCostTips = true;
        CloseWindows();
        bool isSpent = false;
        var at = Ask();
        GUIManager.Instance.HideLayout(LayoutType.CostGemConfirmView);
        Step(60);
        ClickAt(at);
        Ask();
        ClickAt(at);
        Step(60);
        Assert.False(isSpent);
        ClickAt(at);
        Assert.True(isSpent);

        Vector2 Ask()
        {
            CostGemConfirmView.Show(1, () => isSpent = true);
            return Hand.PlaceOf(Opened<CostGemConfirmView>().btn_ok)!.Value;
        }
    }

    /// <summary>
    /// The first click takes the gift and the second, 22 frames later, must not open the window of
    /// the spring itself. It makes no difference whether the clicks hit the bubble or the building.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // what it gives still hangs there for a moment
    public void A_double_click_at_the_spring_only_takes_what_that_gives(bool isOnBubble)
    {
        CloseWindows();
        var spring = MapManager.Instance.GetObjectDataByResourceID(2450013)!.mBaseGameObject!;
        MapCameraController.instance.TweenCameraPos(spring.GetCenterWorldPos(), null, ZoomType.Stay);
        Step(132);
        var gift = Windows.HUDController!.Node.All<BuildingItemHud>().First(bubble => bubble.building_obj == spring);
        var at = isOnBubble ? Hand.PlaceOf(gift.Node)!.Value : Hand.PlaceOf(spring);
        ClickAt(at, 22);
        ClickAt(at, 60);
        Assert.Equal((false, false), (Windows.IsWindowOpen, gift.Node.Active));
        // The spring does answer a single click made later, so the silence before was due to the
        // double click.
        ClickAt(Hand.PlaceOf(spring));
        Opened<EternalSpringUpdateView>();
    }

    /// <summary>
    /// The click is handed straight to the listener of the button, past the search for what lies
    /// under the pointer. It thus arrives while the windows are busy, and must be kept until the
    /// bag can open.
    /// </summary>
    [Fact]
    public void A_tap_counts_though_news_open_in_that_moment()
    {
        CloseWindows();
        var at = Hand.PlaceOf(Menu!.btn_bag)!.Value;
        AchievementWindowView.Show("102", null);
        Windows.ShowLayout(LayoutType.AchievementWindowView);
        Assert.True(Windows.IsBusy);
        EventListener.Get(Menu.btn_bag).OnClick(new() { Position = at, Pressed = Menu.btn_bag });
        Opened<BagView>();
    }

    [Fact]
    public void News_make_way_while_something_is_placed_and_come_back()
    {
        const int FIELD = 2000101;
        CloseWindows();
        AchievementWindowView.Show("102", null);
        var news = Opened<AchievementWindowView>();
        Until(IsSeen, 2);
        MapCameraController.instance.PreCreatBuilding(FIELD, new(Screen.Width / 2f, Screen.Height / 2f, 0));
        Step(60);
        Assert.False(IsSeen());
        MapCameraController.instance.CancelBuilding();
        Until(IsSeen, 2);

        // A banner without a place on the screen counts as unseen, and so does one that has been
        // moved above the upper edge.
        bool IsSeen() => Hand.PlaceOf(news.bg) is { } at && at.Y < Screen.Height;
    }

    /// <summary>
    /// The values are fractions of the screen: just beyond the left edge, just beyond the right
    /// edge, and close under the upper one. The message has to be shifted inwards from each of
    /// them.
    /// </summary>
    [Theory]
    [InlineData(-0.01f, 0.5f)]
    [InlineData(1.01f, 0.5f)]
    [InlineData(0.4f, 0.98f)]
    public void What_a_thing_at_the_edge_says_is_read_whole(float x, float y)
    {
        var ground = Camera.Main!.ToGround(new(Screen.Width * x, Screen.Height * y));
        Windows.HUDController!.AddTips(ground, "I am asleep until somebody looks.", "lamp");
        Step(170); // it has risen
        var plate = Windows.HUDController.FrontPanel.All<hud_tips_info>().Single().plate;
        // The corners are brought into the space of the canvas root, where its area is known. They
        // must stay 190 units below the upper border; the lower border is not checked.
        var corners = Array.ConvertAll(plate.Rect.WorldCorners, static corner => Windows.ugui_cache_root!.ToLocal(corner).xy());
        var (from, to) = Windows.ugui_cache_root!.Rect.Area;
        Assert.All(corners, corner => Assert.True(corner.X > from.X && corner.X < to.X && corner.Y < to.Y - 190, $"{corner}"));
    }

    /// <summary>
    /// The lower edge of the clock must not be below the upper edge of the risen message. The clock
    /// is checked for being active too, as hiding it would be no solution.
    /// </summary>
    [Fact]
    public void A_message_leaves_the_clock_of_a_discount_free()
    {
        CloseWindows();
        var clock = Menu!.btns_reducecost[0].Node;
        clock.SetActive(true);
        Windows.HUDController!.AddStaticTips("You found a sharp axe: 20% less pep.", "axe", "FFFFFF");
        Step(170); // it has risen
        var plate = Windows.HUDController.FrontPanel.All<hud_tips_info>().Single().plate;
        Assert.True(clock.Active);
        Assert.InRange(clock.Rect.WorldCorners[0].Y, plate.Rect.WorldCorners[2].Y, float.MaxValue);
    }

    [Fact]
    public void A_message_about_a_tool_stands_above_it_though_there_is_a_clock()
    {
        CloseWindows();
        var clock = Menu!.btns_reducecost[0].Node;
        clock.SetActive(true);
        var tool = new Node("tool", Windows.ugui_cache_root!).GetOrAdd<Image>().Node;
        // The tool is put 180 units below the clock, so a message above the tool comes close to
        // the clock.
        tool.LocalPosition = Windows.ugui_cache_root!.ToLocal(clock.Position) - new Vector3(0, 180, 0);
        Windows.HUDController!.AddStaticTipsStay(UtilsFunc.I18n("ui.field.reap"), "tool", "FFFFFF", tool);
        Step(30);
        var plate = Windows.HUDController.FrontPanel.All<hud_tips_info>().Single().plate;
        Assert.True(clock.Active);
        // Corner 0 is a lower one and corner 2 an upper one: the message has to begin where the
        // tool ends, or higher.
        Assert.InRange(plate.Rect.WorldCorners[0].Y, tool.Rect.WorldCorners[2].Y, float.MaxValue);
    }

    /// <summary>
    /// The banner is given 60 frames to arrive and the message 100 to rise. After that the message
    /// has to end below the lower edge of the banner.
    /// </summary>
    [Fact]
    public void A_message_leaves_a_banner_to_be_read()
    {
        CloseWindows();
        AchievementWindowView.Show("102", null);
        var news = Opened<AchievementWindowView>();
        Step(60);
        Windows.HUDController!.AddStaticTips("The gate is shut.", "gate", "FFFFFF");
        Step(100); // it rises
        var plate = Windows.HUDController.FrontPanel.All<hud_tips_info>().Single().plate;
        Assert.InRange(news.bg.Rect.WorldCorners[0].Y, plate.Rect.WorldCorners[2].Y, float.MaxValue);
    }

    [Fact]
    public void What_is_too_long_for_one_message_is_said_in_two()
    {
        Windows.HUDController!.AddStaticTips("Open since three. In the morning. Entirely on purpose.", "bakery", "FFFFFF");
        // Each element lets its frames pass before it reads the labels, so the looks fall on
        // frames 170, 350 and 380. The text is split after a sentence, the parts do not overlap in
        // time, and nothing is left at the end.
        Assert.Equal(["Open since three. In the morning. ", "Entirely on purpose.", ""], new[] { 170, 180, 30 }.Select(frames =>
        {
            Step(frames);
            return string.Concat(Windows.HUDController.FrontPanel.All<hud_tips_info>().Select(static said => said.lblTips.Value));
        }));
    }

    [Fact]
    public void Whoever_has_to_go_home_for_something_is_shown_home_among_the_maps()
    {
        CloseWindows();
        moduleTask.SetHasNeedFingerAni(true);
        Tap(Menu!.btn_map);
        Opened<ChapterView>();
        Until(static () => Windows.guideArrow!.Node.Active, 5);
    }

    /// <summary>
    /// The flag in the task module decides between the two places: while it is set the finger is on
    /// the map button, and once it is cleared the finger is on the shop.
    /// </summary>
    [Fact]
    public void A_finger_points_to_the_map_first_and_then_to_the_shop()
    {
        CloseWindows();
        var task = moduleTask;
        task.fingerAniBuildingId = 2030001;
        task.SetHasNeedFingerAni(true);
        Post();
        Assert.Equal([Place(Menu!.btn_map)], Fingers());

        task.SetHasNeedFingerAni(false);
        Post();
        Assert.Equal([Place(Menu.btn_shop)], Fingers());
        Never(static () => Windows.IsIdle, 8); // an offer would take the finger away

        Windows.HideMainMenu();
        Step(40);
        Assert.Empty(Fingers());
        // Hiding the menu also ends the request itself, so the finger does not return when the
        // menu is next shown.
        Assert.Equal((0, false), (task.fingerAniBuildingId, task.HasNeedFingerAni()));

        void Post()
        {
            EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
            Step(30);
        }

        static Vector3[] Fingers() =>
            [.. Windows.HUDController!.GuildPanel.All<UIFingerAnim>().Select(static finger => Place(finger.Node))];

        static Vector3 Place(Node node) => Vector3.Round(node.Position * 1000); // rounded, as each adds up its place in a different way
    }

    /// <summary>
    /// Amounts arrive while the menu is hidden, shown or in between, which can interrupt a counter
    /// on its way to a new value. At the end the menu is shown and gets 320 frames to finish
    /// counting.
    /// </summary>
    [Fact]
    public void Counters_agree_with_the_account_in_the_end()
    {
        var random = new System.Random(9);
        for (int i = 0; i < 60; i++)
        {
            Account.Give(random.Next(2) == 0 ? "2" : "1", random.Next(1, 90));
            if (random.Next(8) == 0) Windows.HideMainMenu();
            if (random.Next(4) == 0) Windows.ShowMainMenu();
            Step(random.Next(1, 20));
        }
        Windows.ShowMainMenu();
        Step(320);
        Assert.Equal(($"{moduleUser.GetFinance("money")}", $"{moduleUser.GetFinance("superMoney")}"),
            (Menu!.lbl_gold.Value, Menu.lbl_gem.Value));
    }

    /// <summary>A window that closes with the connection brings the menu back before the client knows what has changed.</summary>
    [Fact]
    public void After_a_lost_connection_the_menu_shows_what_came_meanwhile()
    {
        const int MEANWHILE = 77;
        TaskView.Show(0, 0);
        Opened<TaskView>();
        Step(60);
        Server.Connections[^1].Close();
        lock (Server.World.Lock) // the connection may end at the same time
        {
            foreach (string purse in (string[])["1", "2", QMConfig.ITEM_STAMINA]) Account.Give(purse, MEANWHILE);
            Account.AddPrize(QMConfig.MAPITEM_TYPE_ITEM, "1308", 3);
            Account.SendMail("3908");
        }
        // The loss has to be noticed first. Without this wait the next condition could still hold
        // from the time before the connection was closed.
        Until(static () => moduleView.isReconnect, 10);
        Until(static () => moduleMap.IsMapSettled() && Menu is { isShow: true } && !Windows.IsBusy, 60);
        Step(40);
        var after = Shown();
        Assert.Equal(($"{Account.Finance("money")}", $"{Account.Finance("superMoney")}", $"{Account.Record.stamina}"),
            (Menu!.lbl_gold.Value, Menu.lbl_gem.Value, Menu.lbl_power.Value));
        Assert.True(Menu.btn_prize.Active && Menu.obj_prize_new.Active);
        Windows.HideMainMenu();
        Step(60);
        Windows.ShowMainMenu();
        Step(60);
        // Hiding and showing builds the menu up again with everything known. If that revealed or
        // removed a piece, the menu had not been up to date after the reconnection.
        Assert.Equal(Shown(), after);

        static string[] Shown() => [.. Menu!.Node.Tree().Where(static piece => piece.Active).Select(static piece => piece.Path)];
    }

    /// <summary>
    /// No frame passes between the event and the check, so the button has to appear while the event
    /// is being handled.
    /// </summary>
    [Fact]
    public void Buttons_are_there_when_they_can_do_something()
    {
        Assert.True(Menu!.btn_bag.Active);
        Assert.False(Menu.btn_cancel.Active);
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MINE_WALKING_SETTING, true);
        Assert.True(Menu.btn_cancel.Active);
    }

    /// <summary>
    /// Follows the bubble through its whole life: it waits for the task message, appears, goes
    /// after its time, and comes back once the interval is over, although the menu is refreshed in
    /// between.
    /// </summary>
    [Fact]
    public void An_event_on_a_new_map_is_told_of_and_then_left_alone_for_a_while()
    {
        moduleUser.account!.level = 10;
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Step(30);
        EventManager.Instance.PostEvent(EventConfig.TASK_INFO_UPDATE, 1);
        Refresh();
        Assert.Equal((true, false), (Menu!.tips_task.Active, Menu.btn_activity_bubble.Node.Active)); // one after the other
        Step(180);
        Assert.Equal((true, UtilsFunc.I18n("map.bubble.301")), (Menu!.btn_activity_bubble.Node.Active, Menu.txt_activity_bubble.Value));
        EventManager.Instance.PostEvent(EventConfig.TASK_INFO_UPDATE, 1);
        Step(60);
        Assert.True(Menu.tips_task.Active);
        var bubble = Menu.btn_activity_bubble.Node;
        var news = Menu.tips_task;
        // Compares the lower edge of the bubble with the upper edge of the task message. Both go
        // through world space, because each node has its own local coordinates.
        Assert.True(HeightOn(bubble, bubble.Rect.Area.Min) > HeightOn(news, news.Rect.Area.Max)); // both can be read
        Step(60 * (ModuleActivity.BUBBLE_SHOW_TIME + 2));
        Refresh();
        Assert.False(Menu.btn_activity_bubble.Node.Active);
        // Frames six times as long get through the interval faster: at 0.1 a frame, ten frames
        // make one unit of it, where the step above took sixty.
        FrameTime = 0.1f;
        Step(10 * ModuleActivity.BUBBLE_INTERVAL);
        Refresh();
        Assert.True(Menu.btn_activity_bubble.Node.Active);

        static float HeightOn(Node node, Vector2 point) => node.ToWorld(new(point, 0)).Y;

        void Refresh()
        {
            Menu!.Refresh();
            Step(60);
        }
    }

    [Fact]
    public void Entries_of_features_stand_inside_the_screen()
    {
        moduleUser.account!.level = 10;
        Menu!.Refresh();
        Step(30);
        MainMenuEntry[] entries = [.. Menu.Node.All<MainMenuEntry>().Where(static entry => entry.IsShown)];
        // Needed because a check of all entries would also pass if there were none.
        Assert.NotEmpty(entries);
        Assert.All(entries, static entry =>
        {
            var (min, max) = entry.Node.Rect.Area;
            // Just the upper right corner is compared with the menu, so an entry that sticks out
            // to the left or below would not be noticed here.
            var corner = Menu.Node.ToLocal(entry.Node.ToWorld(new(max, 0)));
            Assert.True(max.X - min.X > 60 && corner.X < Menu.Node.Rect.Area.Max.X && corner.Y < Menu.Node.Rect.Area.Max.Y,
                $"{entry.Node.Name} {corner}");
        });
    }
}
