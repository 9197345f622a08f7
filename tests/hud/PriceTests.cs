/*
 * Plays on the map of a sample world and checks the labels that hang over things: prices, yields,
 * waiting times and messages. The constructor brings the client up to a loaded map, and most tests
 * then take a log near the player, bring it into view and tap it. Taps take two ways: Tap hands a
 * thing straight to the map, whereas Hand.Press, Input and DoubleClick start from a place on the
 * screen and so depend on what lies over it. Results are read from the labels in the HUD, from the
 * map's selection and mining state, and from the account.
 */
using Town.Server;
using static Town.MapManager;

namespace Town.Tests;

/// <summary>A tap shows what clearing something costs, the next one sends somebody;
/// labels come from their pool and go back to it.</summary>
public sealed class PriceTests : GameTest
{
    static HUDController Hud => GUIManager.Instance.HUDController!;

    /// <summary>
    /// xUnit creates the class anew for each test, so each begins with this sequence. The windows
    /// have to be complete before the player enters, and the map needs the player.
    /// </summary>
    public PriceTests() : base(sampleWorld: true)
    {
        Start();
        var windows = CoroutineManager.instance!.StartRoutine(GUIManager.Instance.InitCo());
        Until(() => windows.IsOver);
        Enter();
        LoadMap(1);
        Step(30);
    }

    /// <summary>
    /// Collected from the panel at each read, so a result taken before a tap does not show what the
    /// tap has changed.
    /// </summary>
    static List<hud_res_cost_info> Prices => Hud.CostPanel.All<hud_res_cost_info>();

    /// <summary>
    /// The visible logs that cost 1 to clear, nearest to the player first. The list is built anew
    /// at each read: once a log is cleared Logs[0] is another one, which is why tests keep the log
    /// or the array in a variable.
    /// </summary>
    static BaseGameObject[] Logs =>
        [.. Instance.GetGameObjectDict().Values.Where(static data => data.resource_id == 31001 && !data.IsInFog() && data.LeftCost == 1)
            .OrderBy(static data => (data.logic_pos - Instance.CurPlayerGameobject!.GetLogicPosition()).sqrMagnitude)
            .Select(static data => data.mBaseGameObject!)];

    /// <summary>
    /// Goes past the screen, so labels and windows lying over the thing cannot catch this tap.
    /// </summary>
    void Tap(BaseGameObject? thing)
    {
        Instance.OnClickSceneObj(thing);
        Step(30);
    }

    [Fact]
    public void The_map_makes_room_for_the_sign_of_a_house()
    {
        var camera = MapCameraController.instance;
        var house = Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<BuildWorkerGameObject>().First();
        // The camera is aimed below the house by 0.4 of the screen height, converted to world
        // units. The house therefore stands near the upper edge, where its sign has no room unless
        // the map moves.
        var below = new Vector2(0, 0.4f * Screen.Height * Camera.Main!.UnitsPerPixel);
        camera.MoveToScreenPosLerp(camera.GetCameraPositionByWorldPos(house.GetCenterWorldPos()).xy() - below, open_building: false);
        Step(100);
        Tap(house);
        Step(100);
        var sign = Hud.CostPanel.All<hud_worker_info>().Single().bg;
        // The upper corner of the sign must lie between the middle of the canvas, at 0, and its
        // upper edge, at half its height.
        Assert.InRange(GUIManager.Instance.ugui_cache_root!.ToLocal(sign.Rect.WorldCorners[2]).Y, 0, GUIManager.CanvasHeight / 2);
    }

    [Fact]
    public void The_second_tap_sends_somebody_and_the_price_goes()
    {
        var log = Logs[0];
        Tap(log);
        Assert.Contains(Prices, static price => price.lbl_cost.Value == "1" && price.ui_widget.Alpha == 1);
        Assert.InRange(Prices.Count, 1, 3);
        // Read after the first tap, which must not have sent anybody yet. The wood grows only when
        // somebody has done the work, hence the long wait.
        int wood = moduleItem.GetItemCount("1001");
        Tap(log);
        Until(() => moduleItem.GetItemCount("1001") > wood, 15);
    }

    [Fact]
    public void What_something_yields_is_shown_until_the_finger_is_lifted_even_over_a_window()
    {
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        var eye = Logs[0].GetCenterWorldPos();
        MapCameraController.instance.SetCameraXYPosition(eye.X, eye.Y);
        Step(60);
        var at = Camera.Main!.ToScreen(eye).xy();
        Input.Feed(TouchPhase.Began, at);
        Step(30);
        // The node is kept, as the note could no longer be found in the panel once it has been put
        // away. Its own flag is read, so that hidden parents do not blur the result.
        var note = Hud.CostPanel.All<hud_res_hold_info>().Single().Node;
        GUIManager.Instance.ShowLayout(LayoutType.BagView); // as a gift does, by itself
        Step(30);
        Assert.True(note.ActiveSelf);
        Input.Feed(TouchPhase.Ended, at);
        Step(2);
        Assert.False(note.ActiveSelf);
    }

    /// <summary>The map makes room for the card over what grows back. That can bring its buttons under the pointer.</summary>
    [Fact]
    public void Whoever_clicks_twice_on_resting_clay_pays_nothing()
    {
        // The nearest log is replaced in the world of the server by clay that still has to rest
        // for 600 seconds. The client gets 5 frames to take over the change.
        var town = PlayerMap.Home(Account);
        var log = Logs[0].m_data;
        town.Remove($"{log.id}");
        var clay = town.New("31021", Instance.Pos2Index(log.logic_pos), type: QMConfig.MAPITEM_TYPE_RESOURCE);
        clay.cdTime = Account.Now + 600;
        town.Change(clay);
        Step(5);
        foreach (int gap in (int[])[14, 20, 32])
            ClickTwice(Instance.GetGameObjectData(clay.itemId.ToInt())!.mBaseGameObject!, new(30, 0), gap, height: 0.35f);
        // The card must still be open after the last double click: the second click neither paid
        // nor closed it.
        Assert.True(Hud.CostPanel.All<hud_res_cd_info>().Single().Node.Active);
    }

    /// <summary>
    /// Unlike the clay, the firework is in the middle of the screen. The two clicks have to leave
    /// it selected and not undo the choice of the first.
    /// </summary>
    [Fact]
    public void Whoever_clicks_twice_on_a_firework_for_gems_sees_what_it_would_hit()
    {
        var firework = (BuildBombStaticGameObject)PutUp("2415002").mBaseGameObject!;
        ClickTwice(firework, default, gap: 25, height: 0);
        Assert.True(firework.IsSelectObj);
    }

    /// <summary>Clicks twice on a thing, which must cost nothing.</summary>
    /// <param name="height">How far above the middle of the screen it is: 1 is the upper edge.</param>
    void ClickTwice(BaseGameObject thing, Vector2 beside, int gap, float height)
    {
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // the gift of the day lies over the map
        // Removes what an earlier round has selected, since the clay is clicked in three rounds
        // and each has to start without a card.
        Instance.SelectResObject(null, show_nearby: true);
        var eye = MapCameraController.instance;
        var place = thing.GetCenterWorldPos();
        eye.SetCameraXYPosition(place.X, place.Y - height * eye.ZDistance);
        Step(60);
        // With gems in the account a purchase could succeed and would show in the balance. The
        // balance is read after the gift for that reason.
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        var at = Camera.Main!.ToScreen(place).xy() + beside;
        DoubleClick(at, gap);
        Step(30);
        Assert.Equal(gems, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    /// <summary>
    /// Looks for a log that is covered by the price of a neighbour. A press on that price has to
    /// count for the log behind it, which is already selected, and not for the neighbour.
    /// </summary>
    [Fact]
    public void The_second_tap_counts_also_where_the_price_of_a_neighbour_hangs()
    {
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // the gift of the day lies over the map
        foreach (var log in Logs)
        {
            var eye = log.GetCenterWorldPos();
            MapCameraController.instance.SetCameraXYPosition(eye.X, eye.Y);
            Tap(log);
            // The label belongs to another thing, yet the map finds this log at the same point. If
            // there is no such label the next log is tried.
            if (Prices.Find(price => price.Target != log
                    && Instance.GetObjectByScreenPos(new(Hand.PlaceOf(price.bg_power)!.Value, 0)) == log) is not { } before)
                continue;
            var at = Hand.PlaceOf(before.bg_power)!.Value;
            CoroutineManager.instance!.StartRoutine(Hand.Press(at, at));
            Until(() => Instance.IsTargetMining(log.m_data), 5);
            return;
        }
        // Without such a pair nothing has been tested, so running out of logs must not pass.
        Assert.Fail("No price hangs before a neighbour.");
    }

    /// <summary>
    /// The reverse case: the price of the first log comes to hang over a second one. The press at
    /// that place comes just 15 frames after the first, so it has to select the second log and not
    /// pay for the first.
    /// </summary>
    [Fact]
    public void Whoever_taps_the_next_thing_before_a_price_can_be_read_chooses_that_and_pays_nothing()
    {
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        foreach (var log in Logs)
        {
            var eye = log.GetCenterWorldPos();
            MapCameraController.instance.SetCameraXYPosition(eye.X, eye.Y);
            Tap(log);
            var at = Hand.PlaceOf(Prices.Find(price => price.Target == log)!.bg_power)!.Value;
            if (Instance.GetObjectByScreenPos(new(at, 0)) is not { } next || next == log || !Logs.Contains(next)) continue;
            // The search has already brought up the price. It is cleared away, so that the two
            // presses meet a label that is just appearing.
            Instance.SelectResObject(null, show_nearby: true);
            Step(60);
            foreach (var place in (Vector2[])[Camera.Main!.ToScreen(log.GetCenterWorldPos()).xy(), at])
            {
                CoroutineManager.instance!.StartRoutine(Hand.Press(place, place));
                Step(15);
            }
            Assert.Equal(next, Instance.selected_res);
            Assert.False(Instance.IsTargetMining(log.m_data));
            return;
        }
        Assert.Fail("No price hangs before something else.");
    }

    /// <param name="later">Frames from the touch to the banner. It may come before the price, or after it.</param>
    [Theory]
    [InlineData(1), InlineData(12)]
    public void Whoever_taps_quickly_has_everything_cleared_though_banners_come_and_go(int later)
    {
        var windows = GUIManager.Instance;
        windows.HideLayouts([LayoutType.MainMenuView]);
        var eye = Logs[0].GetCenterWorldPos();
        MapCameraController.instance.SetCameraXYPosition(eye.X, eye.Y);
        Step(30);
        var from = new Vector2(Screen.Width, Screen.Height) * 0.2f;
        var to = new Vector2(Screen.Width, Screen.Height) * 0.8f;
        // Takes logs in the inner part of the screen, from 20 to 80 percent in both directions,
        // that nothing covers. The array is fixed before the first tap, as the logs vanish while
        // the test runs.
        var asked = Logs.Where(log => At(log) is var at && Vector2.Clamp(at, from, to) == at
                && Instance.GetObjectByScreenPos(new(at, 0)) == log)
            .Take(9).ToArray();
        Assert.InRange(asked.Length, 4, 9);
        foreach (var log in asked)
        {
            var data = log.m_data;
            // Measured anew for each log, as the map may have moved, and then kept for both taps.
            var at = At(log);
            for (int tap = 0; tap < 2; tap++)
            {
                CoroutineManager.instance!.StartRoutine(Hand.Press(at, at));
                Step(later);
                // Switches the banner over after each tap, so that it opens or closes between the
                // two taps on a log.
                if (windows.GetLayoutData(LayoutType.AchievementWindowView)!.LayoutIntance is null)
                    windows.ShowLayout(LayoutType.AchievementWindowView);
                else windows.HideLayout(LayoutType.AchievementWindowView);
                Step(15);
            }
            // A fast worker may already be done, and then the map no longer holds this data under
            // its id. Either that or work in progress counts as success.
            Assert.True(Instance.GetGameObjectData(data.id) != data || Instance.IsTargetMining(data), $"{data.id} at {at}");
        }

        static Vector2 At(BaseGameObject log) => Camera.Main!.ToScreen(log.GetCenterWorldPos()).xy();
    }

    /// <summary>
    /// The finger moves 300 pixels to the left, so the camera has to move right by as much; 10
    /// pixels of play are allowed. The log must not be worked on afterwards, though the drag began
    /// on its price.
    /// </summary>
    [Fact]
    public void A_drag_that_begins_on_a_label_moves_the_map_and_is_no_tap()
    {
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        var log = Logs[0];
        var eye = log.GetCenterWorldPos();
        MapCameraController.instance.SetCameraXYPosition(eye.X, eye.Y);
        Tap(log);
        var at = Hand.PlaceOf(Prices.Find(price => price.Target == log)!.bg_power)!.Value;
        float before = Camera.Main!.Node.Position.X;
        var drag = CoroutineManager.instance!.StartRoutine(Hand.Press(at, at with { X = at.X - 300 }));
        Until(() => drag.IsOver);
        Assert.InRange(Camera.Main!.Node.Position.X - before, 290 * Camera.Main!.UnitsPerPixel, float.MaxValue);
        Never(() => Instance.IsTargetMining(log.m_data), 0.5f);
    }

    [Fact]
    public void Whoever_works_behind_a_price_shines_through()
    {
        var worker = Instance.CurPlayerGameobject!;
        var logs = Logs;
        // Puts up the price of one log without its neighbours and tells whether that label is more
        // than half transparent.
        bool ShinesThrough(BaseGameObject next)
        {
            Hud.SetResCostInfo(next.m_data, show_nearby: false);
            Step(2);
            return Prices.Exists(price => price.Target == next && price.ui_widget.Alpha < 0.5f);
        }
        // The comparison: before anybody is sent to work, no price is transparent. What is found
        // below is therefore due to the worker.
        Assert.DoesNotContain(logs, ShinesThrough);
        Assert.Contains(logs.Take(12), log =>
        {
            Instance.NoticeActorMine(log.m_data);
            Until(() => worker.IsMining && !worker.isMoving); // he is there
            Assert.NotEqual(worker, Instance.GetObjectByScreenPos(new(Hand.PlaceOf(worker), 0))); // he takes no taps
            // Logs may disappear through the work, so those that no longer exist are left out of
            // the array taken at the start.
            return Array.Exists(logs, next => next != log && next.Exists() && ShinesThrough(next));
        });
    }

    [Fact]
    public void Who_comes_along_takes_no_tap_that_is_meant_for_a_log()
    {
        Until(static () => Instance.CurFollowGameobjects is [{ current_child_obj: not null }]);
        var friend = Instance.CurFollowGameobjects![0];
        foreach (var log in Logs)
        {
            friend.SetLogicPosition(log.GetLogicPosition());
            Instance.UpdateAllUnitSortingOrder();
            Step(1);
            var at = new Vector3(Hand.PlaceOf(friend), 0);
            // The case counts only if both are under the point and the friend is not drawn behind
            // the log. Otherwise the log would be hit anyway and the test would prove nothing.
            if (!IsUnder(friend, at) || !IsUnder(log, at) || friend.render_order < log.render_order) continue;
            Assert.IsType<ResourceGameObject>(Instance.GetObjectByScreenPos(at));
            return;
        }
        Assert.Fail("He stands before no log.");
    }

    /// <summary>
    /// Selects, deselects, moves the camera and switches the HUD off and on in a random order that
    /// the seed repeats. After each step the labels that have grown past half their height must be
    /// within 0.5 of the place their target gives them.
    /// </summary>
    [Fact]
    public void However_one_taps_and_looks_around_each_price_belongs_to_something_and_stays_glued_to_it()
    {
        var random = new System.Random(3);
        var logs = Logs;
        for (int i = 0; i < 60; i++)
        {
            Instance.SelectResObject(random.Next(4) == 0 ? null : logs[random.Next(logs.Length)], show_nearby: random.Next(2) == 0);
            if (random.Next(6) == 0) Hud.Node.SetActive(!Hud.Node.ActiveSelf);
            var eye = MapCameraController.instance.main_camera.Node.Position;
            MapCameraController.instance.SetCameraXYPosition(eye.X + random.Next(-3, 4), eye.Y + random.Next(-3, 4));
            Step(random.Next(1, 12));
            foreach (var price in Prices.Where(static price => price.Node.LocalScale.Y > 0.5f))
                Assert.True(Vector3.Distance(price.Node.LocalPosition,
                    price.Target!.GetUIPosition(adjust: true, is_base: false, adjust_pixel: 300, is_arrow: false)) < 0.5f);
        }
        // The random switching may have left the HUD off. It is turned on before the last
        // selection is removed, and 40 frames later no label may be left over.
        Hud.Node.SetActive(true);
        Instance.SelectResObject(null, show_nearby: true);
        Step(40);
        Assert.Empty(Prices);
    }

    [Fact]
    public void A_message_is_said_once_at_a_time_also_while_labels_are_off()
    {
        Hud.Node.SetActive(false);
        for (int i = 0; i < 3; i++) Hud.AddStaticTips("One.", "key", "FFFFFF");
        Step(5);
        Assert.Equal("One.", Assert.Single(Hud.FrontPanel.All<hud_tips_info>()).lblTips.Value);
        Step(190);
        Assert.Empty(Hud.FrontPanel.All<hud_tips_info>());
        Hud.AddStaticTips("One. It takes so long to read that it comes in several parts, one after the other.", "key", "FF0000");
        Step(190);
        // Comes while the long message still has parts to show. The new message replaces them
        // instead of waiting behind them.
        Hud.AddStaticTips("Two.", "key", "FF0000");
        Step(5);
        // The colour is written into the text as a tag, whereas the message in FFFFFF above is
        // shown without one.
        Assert.Equal("<color=#FF0000>Two.</color>", Hud.FrontPanel.All<hud_tips_info>().Single().lblTips.Value);
        Hud.HideUITips();
        // No frame passes in between, so hiding has to remove the message at once.
        Assert.Empty(Hud.FrontPanel.All<hud_tips_info>());
    }
}
