/*
 * Sends the player off through TaskDataManager, with rows from the tables and rows made up here,
 * and checks what is on the screen afterwards. Most tests use Go, which clears away what an
 * earlier call left, starts the way, waits and sums up the screen in one of the words below.
 * Others call the manager directly and look at GuideArrow, or use Travel to follow a way onto
 * another map. The game, its windows and the map are shared global state, so the order of closing,
 * waiting and looking matters throughout.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What a go button does, for each word that a row may have: it always leads somewhere, and never begins anything.</summary>
public sealed class GoTests : MenuTest
{
    /// <summary>
    /// The possible answers of Go. They name what the player sees, not which method was called.
    /// </summary>
    const string FINGER = "finger", ARROWS = "arrows", SHOP = "shop", MAPS = "maps", WORDS = "words", WINDOW = "window", NOTHING = "";
    /// <summary>
    /// Ids from the tables. NOBODY must belong to nothing, and ORDERED is an order type that a test
    /// writes into the row of LOGS itself.
    /// </summary>
    const int FOUNTAIN = 2010202, SCHOOL = 2030122, SAWBENCH = 2030001, LAMP = 2010101, LAST_LAMP = 2010110, LOGS = 31001, TRUNK = 51000,
        NOBODY = 9999999, THORNS = 31042, ORDERED = 7;

    /// <summary>
    /// What the log said about windows and shops that cannot be opened yet. Go empties it before
    /// each way and counts an entry as WINDOW.
    /// </summary>
    readonly List<string> _unbuilt = [];

    public GoTests()
    {
        Log.Written += Note;
        // A fixed starting point, so that the way to a target does not depend on where the camera
        // happened to be.
        MapCameraController.instance.SetCameraXYPosition(0, 0);
    }

    public override void Dispose()
    {
        // The log is static: without this it would keep calling a finished test and hold it in
        // memory.
        Log.Written -= Note;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    void Note(string text, string stack, LogKind kind)
    {
        // Recognised by the beginning of the text alone, so rewording these two messages in the
        // log would turn WINDOW into another answer.
        if (text.StartsWith("nobody has built", StringComparison.Ordinal)
                || text.StartsWith("there is no shop yet", StringComparison.Ordinal))
            _unbuilt.Add(text);
    }

    /// <summary>
    /// Fetched anew at each use, so it also shows things that a test has just put up.
    /// </summary>
    static Dictionary<int, BaseGameObjectData>.ValueCollection Things => MapManager.Instance.GetGameObjectDict().Values;

    /// <summary>
    /// A window that was never opened has no instance and is left out, as is the main menu, which
    /// is there all the time. The query is lazy, so callers that hide windows while looping take an
    /// array first.
    /// </summary>
    static IEnumerable<LayoutType> OpenWindows =>
        Enum.GetValues<LayoutType>()
            .Where(static type => type != LayoutType.MainMenuView && Windows.GetLayoutData(type)?.LayoutIntance is { isShow: true });

    /// <summary>Taps a go button, waits until the camera is there, and says what the player sees then.</summary>
    string Go(string word, int[] numbers, bool inFog = false, string map = "1") =>
        Go(new() { id = "1", goLogic = [word], itemNums = numbers, goMapId = map, goInFog = inFog ? 1 : 0, goFogFirst = inFog ? 1 : 0 });

    /// <summary>
    /// Resets the screen, follows the row and names the result. It works on the live map and does
    /// not undo what the way itself changed.
    /// </summary>
    string Go(TplTaskSub row)
    {
        // Windows, finger, tips, remembered targets and arrows all have to go first, or a leftover
        // would pass for the answer to this row.
        foreach (var window in OpenWindows.ToArray()) Windows.HideLayout(window);
        GuideArrow.Hide();
        Windows.HUDController!.HideUITipsStay();
        moduleTask.ClearNeedFingerAni();
        _unbuilt.Clear();
        // While windows are still closing the way could be held up, so it starts only when the
        // menu is back and nothing is moving.
        Until(static () => Menu is { isShow: true } && !Windows.IsBusy);
        foreach (var arrow in Arrows) arrow.Node.Parent!.SetActive(false);
        Step(2);

        TaskDataManager.Instance.TaskGoto(row, new());
        Step(45);
        // The order decides. The map and shop windows are windows too, so they must be asked for
        // before WINDOW. A finger waiting for a building in the shop counts as SHOP even if the
        // shop is not open. Words come last, and only the one about exploring further counts; any
        // other tip gives NOTHING.
        return OpenWindows.Contains(LayoutType.ChapterView) ? MAPS
            : OpenWindows.Contains(LayoutType.MarketView) ? SHOP
            : OpenWindows.Any() || _unbuilt.Count > 0 ? WINDOW
            : moduleTask.fingerAniBuildingId > 0 ? SHOP
            : Arrows.Count > 0 ? ARROWS
            : Windows.guideArrow!.Node.Active ? FINGER
            : Windows.HUDController.FrontPanel.All<hud_tips_info>().Exists(static tip => tip.Node.All<Text>()
                .Exists(static text => text.Value == UtilsFunc.I18n("ui.continueexplore"))) ? WORDS
            : NOTHING;
    }

    static List<PurpleGuideArrow> Arrows => Windows.HUDController!.CostPanel.All<PurpleGuideArrow>();

    /// <summary>
    /// The cell of some building as a pair of x and y, the form in which goPosInFog takes its
    /// numbers.
    /// </summary>
    static int[] CellsOf(bool inFog)
    {
        var cell = Things.First(data => data.IsInFog() == inFog && data.type == OBJECT_TYPE.BUILD).logic_pos;
        return [cell.x, cell.y];
    }

    [Fact]
    public void What_is_made_already_has_only_to_be_put_down()
    {
        // Both would meet the goal, but only the second is in stock. The shop must therefore open
        // at that one, although it is named last and itemNums asks for the sawbench.
        const string gone = "2000142", feed = "2000141";
        Account.ChangeStock(feed, 1);
        Step(10);
        Go(new()
        {
            id = "1", logic = QMConfig.TASKSUB_LOGIC_BUILDINGFINISH, targetIds = [gone, feed], goLogic = [QMConfig.GO_LOGIC_SHOP],
            itemNums = [SAWBENCH], goMapId = "1"
        });
        Assert.Contains(MarketView.Current!.Node.All<MarketDragDropItem>(), static card => $"{card.building_id}" == feed);
    }

    [Fact]
    public void A_recipe_leads_to_a_field_and_the_view_stays_there()
    {
        const string MILL = "2030002";
        var mill = PutUp(MILL).mBaseGameObject!;
        var eye = MapCameraController.instance;
        // The camera starts at the mill, so that ending up at the field proves that it moved
        // there.
        eye.TweenCameraPos(mill.GetCenterWorldPos(), null, ZoomType.Stay);
        Step(60);
        mill.OnClick();
        var window = Opened<ItemComposeView>();
        Step(60);
        Tap(window.dragDropItems[0].Node);
        Tap(Opened<ItemTipsWithGoView>().btn_go);
        Step(120);
        var field = GuideArrow.Target!;
        Assert.True(field is BuildGameObject ground && ground.IsCanPlant());
        // The position is compared exactly after a long wait: closing the windows must not send
        // the camera back to the mill.
        Assert.Equal(eye.GetCameraPositionByWorldPos(field.GetCenterWorldPos()), eye.main_camera.Node.Position);
    }

    [Fact]
    public void Every_word_has_an_answer_wherever_its_target_is()
    {
        Account.Give("10099", 1); // with these comes the button for fireworks
        Step(5);
        // Rows stay in memory once read, so this changes the row that the game itself will find.
        moduleTpl.GetMapResourceTpl(LOGS)!.orderType = ORDERED;
        int hidden = Things.First(static data => data.IsInFog() && data.type == OBJECT_TYPE.RESOURCE).resource_id;
        // There may be no chest or person under fog; 0 then keeps the lookup from throwing before
        // any case has run.
        int chest = Things.FirstOrDefault(static data => data.IsInFog() && data.type == OBJECT_TYPE.CHEST)?.resource_id ?? 0;
        int person = Things.FirstOrDefault(static data => data.IsInFog() && data.type == OBJECT_TYPE.ACTOR)?.resource_id ?? 0;
        int neighbour = Things.First(static data => !data.IsInFog() && data.type == OBJECT_TYPE.ACTOR).resource_id;
        // These are ids of single things on the map, not of their kind, because goUniqueId looks
        // for just one.
        int near = Things.First(static data => !data.IsInFog() && data.type == OBJECT_TYPE.BUILD).id,
            far = Things.First(static data => data.IsInFog() && data.type == OBJECT_TYPE.BUILD).id;

        // Where the target is in sight, and under fog; then for one that is to be bought, and one that is nowhere.
        (string Word, int[] Here, string, int[] Fog, string, int[] ToBuy, string, string Nowhere)[] cases =
        [
            ("goBuilding", [FOUNTAIN], FINGER, [SCHOOL], ARROWS, [SAWBENCH], SHOP, WORDS),
            ("goBuildingPartition", [FOUNTAIN], FINGER, [SCHOOL], ARROWS, [SAWBENCH], SHOP, WORDS),
            ("goRiftShop", [FOUNTAIN], FINGER, [SCHOOL], ARROWS, [SAWBENCH], SHOP, WORDS),
            ("goUnfinishBuilding", [LAMP], FINGER, [LAST_LAMP], ARROWS, [SAWBENCH], SHOP, WORDS),
            ("goAllResource", [LOGS], FINGER, [hidden], ARROWS, [NOBODY], WORDS, WORDS),
            ("goResource", [LOGS], WORDS, [hidden], WORDS, [NOBODY], WORDS, WORDS), // none is marked with this goal
            ("goResourceOfItem", [1001], FINGER, [1001], ARROWS, [1301], SHOP, WORDS),
            ("goExBoard", [1001], FINGER, [1001], ARROWS, [1301], SHOP, WORDS),
            ("goAllResourceByOrderType", [ORDERED], FINGER, [ORDERED], ARROWS, [NOBODY], WORDS, WORDS),
            ("goChest", [TRUNK], FINGER, [chest], ARROWS, [NOBODY], WORDS, WORDS),
            ("goBomb", [TRUNK], FINGER, [chest], ARROWS, [NOBODY], FINGER, FINGER),
            ("goNpc", [neighbour], FINGER, [person], ARROWS, [NOBODY], WORDS, WORDS),
            ("goSubmitNPC", [neighbour], WORDS, [person], WORDS, [NOBODY], WORDS, WORDS),
            ("goPosInFog", CellsOf(false), FINGER, CellsOf(true), ARROWS, CellsOf(false), FINGER, FINGER),
            ("goUniqueId", [near], FINGER, [far], ARROWS, [NOBODY], WORDS, WORDS),
            ("goMap", [], MAPS, [], MAPS, [], MAPS, MAPS),
            ("goTask", [1001], WINDOW, [1001], WINDOW, [1001], WINDOW, WINDOW),
            ("goShop", [SAWBENCH], SHOP, [SAWBENCH], SHOP, [SAWBENCH], SHOP, SHOP),
            ("goFriendView", [], WINDOW, [], WINDOW, [], WINDOW, WINDOW),
            ("goMail", [NOBODY], WORDS, [NOBODY], WORDS, [NOBODY], WORDS, WORDS),
            ("goSlotMachine", [], WORDS, [], WORDS, [], WORDS, WORDS),
            ("goLimitStore", [NOBODY], WORDS, [NOBODY], WORDS, [NOBODY], WORDS, WORDS),
            ("goMazeGoal", [], WORDS, [], WORDS, [], WORDS, WORDS),
            ("goMazeShop", [], WORDS, [], WORDS, [], WORDS, WORDS),
            ("goMarathon", [NOBODY], WORDS, [NOBODY], WORDS, [NOBODY], WORDS, WORDS),
            ("goActivity", [NOBODY], WINDOW, [NOBODY], WINDOW, [NOBODY], WINDOW, WINDOW),
            ("goSurvey", [NOBODY], WORDS, [NOBODY], WORDS, [NOBODY], WORDS, WORDS),
            ("goAstray", [NOBODY], WORDS, [NOBODY], WORDS, [NOBODY], WORDS, WORDS)
        ];
        // Mismatches are collected instead of asserted one by one, so a single run shows every
        // word that went astray.
        var wrong = new List<string>();
        foreach (var (word, here, inSight, fog, underFog, toBuy, notOwned, nowhere) in cases)
        {
            Check(word, "here", inSight, Go(word, here));
            Check(word, "in fog", underFog, Go(word, fog, inFog: true));
            Check(word, "not owned", notOwned, Go(word, toBuy));
            // A word without numbers stays without them, and goPosInFog keeps its real cell
            // because it needs a pair; the others get an id that does not exist.
            Check(word, "nowhere", nowhere, Go(word, here.Length == 0 ? [] : word == "goPosInFog" ? here : [NOBODY]));
            // The player is on map 1, so whatever the word is, a goal on map 101 must lead to the
            // maps first.
            Check(word, "on another map", MAPS, Go(word, here, map: "101"));

            // Only things with a cd_time of 0 are taken, so setting 0 again afterwards restores
            // them exactly. The ids are copied out first because the loop changes the value by
            // which they are chosen.
            int[] cooling =
                [.. Things.Where(data => data.cd_time == 0 && data.type == OBJECT_TYPE.RESOURCE).Select(static data => data.id)];
            foreach (int id in cooling) MapManager.Instance.GetGameObjectData(id)!.cd_time = Now + 600;
            // Something that is growing back must still be pointed out just like something ready.
            Check(word, "growing back", inSight, Go(word, here));
            foreach (int id in cooling) MapManager.Instance.GetGameObjectData(id)!.cd_time = 0;
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        // Notes the word, the situation and both answers, so that the final message can be read
        // without a debugger.
        void Check(string word, string where, string expected, string seen)
        {
            if (seen != expected) wrong.Add($"{word}, {where}: \"{seen}\" instead of \"{expected}\"");
        }
    }

    [Fact]
    public void Who_was_shown_something_under_fog_is_led_on_to_the_lamp_that_lifts_it()
    {
        // Arrows lead to the hidden building first. After the wait the finger must have moved on
        // to the lamp responsible for its cell, which itself stands outside the fog.
        var hidden = Things.First(static data => data.type == OBJECT_TYPE.BUILD && data.IsInFog());
        Assert.Equal(ARROWS, Go("goBuilding", [hidden.resource_id], inFog: true));
        Step(120);
        Assert.Equal((FogManager.Instance.LampFor(hidden.logic_pos)!.mBaseGameObject, false), (GuideArrow.Target, GuideArrow.Target!.m_data.IsInFog()));
    }

    [Fact]
    public void The_kind_that_is_named_first_comes_first_however_near_another_is()
    {
        // Two different kinds that can be reached. They are asked for in both orders, so one of
        // the runs names the farther kind first, and a search by distance alone would fail there.
        int[] open = [.. MapManager.Reachable(Things.Where(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog()))
            .Select(static data => data.resource_id).Distinct().Take(2)];
        foreach (int[] kinds in (int[][])[open, [.. Enumerable.Reverse(open)]])
        {
            Assert.True(TaskDataManager.Instance.GotoResource(kinds, goto_in_fog: false, go_fog_first: false, goMultiTargets: false,
                sub_task_id: -1, isShowTip: true));
            Step(120);
            Assert.Equal(kinds[0], GuideArrow.Target!.m_data.resource_id);
        }
    }

    [Fact]
    public void What_grows_here_comes_before_the_rope_where_it_is_swapped()
    {
        // The berry can be had from the bush or, once the rope has been put up, by swapping; the
        // bush must win.
        const int BERRY = 1006, BUSH = 31031;
        PutUp("2423000");
        Assert.True(TaskDataManager.Instance.GotoResourceByOutput(BERRY, goto_in_fog: true, go_fog_first: false, goMultiTargets: true));
        Step(120);
        Assert.Equal(BUSH, GuideArrow.Target!.m_data.resource_id);
    }

    [Fact]
    public void What_a_workshop_makes_is_looked_for_there_or_the_shop_opens_at_it()
    {
        PutUp("2423000"); // a rope where most of it could be swapped
        // Runs a whole Go for each good that some building makes, and keeps those where the answer
        // fits none of the makers. One fitting maker is enough.
        string[] astray = [.. from good in moduleTpl.Sorted<TplItem>()
            let makers = TaskDataManager.Instance.GetOutputBuilding(good.id.ToInt()).ConvertAll(static row => row.id)
            where makers.Count > 0
            let seen = Go("goResourceOfItem", [good.id.ToInt()], inFog: true)
            where !makers.Exists(maker => seen switch
            {
                // With the shop open its card must be there; otherwise the finger must be waiting
                // for exactly this building.
                SHOP => MarketView.Current is { } shop
                    ? shop.Node.All<MarketDragDropItem>().Exists(card => card.building_id == maker)
                    : moduleTask.fingerAniBuildingId == maker,
                ARROWS => MapManager.Instance.GetObjectDataByResourceID(maker, find_in_fog: true, find_fog_first: true) is not null,
                WORDS => !moduleTpl.GetMapBuildingInMarket(maker), // it stands on another map
                _ => GuideArrow.Target?.m_data.resource_id == maker
            })
            select $"{UtilsFunc.I18n(good.nameId)} ({good.id}): {seen}"];
        Assert.Empty(astray);
    }

    /// <summary>A way to the workshop alone would open it at whatever was made there last.</summary>
    [Fact]
    public void Whoever_wants_something_made_leads_to_that_good()
    {
        var tables = moduleTpl;
        (string Logic, string Good, string Way)[] wishes =
        [
            .. tables.Sorted<TplDailyTask>().Select(static row => (row.logic, row.targetIds.FirstOrDefault(""), row.goLogicId)),
            .. tables.Sorted<TplComeBackTask>().Select(static row => (row.logic, row.targetIds.FirstOrDefault(""), row.goLogicId)),
            .. tables.Sorted<TplGuildActivityTask>().Select(static row => (row.logic, row.targetId, row.gologicId))
        ];
        // The first number of the way must be the good itself. A wish to produce without a target
        // fails as well, since its empty text equals no number.
        foreach (var (_, good, way) in wishes.Where(static wish => wish.Logic == QMConfig.TASKSUB_LOGIC_PRODUCE))
            Assert.Equal((QMConfig.GO_LOGIC_RESOURCEOFITEM, good),
                (tables.GetGoLogicTpl(way)!.goLogic, $"{tables.GetGoLogicTpl(way)!.itemNums[0]}"));
    }

    [Fact]
    public void Nobody_is_sent_for_something_to_a_ruin_that_wants_it_itself()
    {
        PutUp("2423000");
        var rope = MapManager.Instance.GetObjectDataByResourceID(2423000)!;
        // Set by hand to make a ruin of it: elsewhere in these tests 0 is the status of a finished
        // building.
        rope.status = 1;
        // Both lookups are joined, so the ruin may turn up neither among finished buildings nor
        // among unfinished ones.
        foreach (int good in moduleTpl.Sorted<TplExchangeBoardLib>().Select(static row => row.itemId.ToInt()).Distinct())
            Assert.DoesNotContain(rope.resource_id, TaskDataManager.Instance.GetBuildingIDByOutput(good, isBuilded: true)
                .Concat(TaskDataManager.Instance.GetBuildingIDByOutput(good, isBuilded: false)));
    }

    [Fact]
    public void A_bubble_makes_way_for_the_finger_that_points_behind_it()
    {
        var fountain = Things.First(static data => data.resource_id == FOUNTAIN).mBaseGameObject!;
        var bubble = new PooledHud("hud_ad");
        bubble.Show(fountain);
        // The bubble's piece is not there at once after Show, and the helper below needs it.
        Until(() => bubble.Piece is not null);
        var logs = Things.First(static data => data.resource_id == LOGS && !data.IsInFog()).mBaseGameObject!;
        // Moves the logs to the cell that lies behind the top of the fountain, just where the
        // bubble hangs.
        logs.PreviewLogicPos(MapManager.World2LogicPos(fountain.GetHUDWorldPosition(false)));
        // True while the bubble is within one unit of its usual place above the fountain; once it
        // has stepped aside this is false.
        bool IsInItsWay() => Vector3.Distance(bubble.Piece!.LocalPosition,
            fountain.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false)) < 1;
        Step(2);
        Assert.True(IsInItsWay());
        GuideArrow.Show(logs, needOffset: false, needMove: false, needHide: true);
        Step(2);
        Assert.False(IsInItsWay());
        var place = MapCameraController.instance.main_camera.ToScreen(logs.GetCenterWorldPos()).xy();
        // A tap there means the logs, even if something stands in front of them.
        Assert.Equal((logs, null), (GuideArrow.TargetAt(place), GuideArrow.TargetAt(place + new Vector2(300, 0))));
        // Without the finger there is no reason to stay aside, so the bubble has to come back.
        GuideArrow.Hide();
        Step(2);
        Assert.True(IsInItsWay());
    }

    /// <summary>A long press on anything else picks it up, or says why it stays where it is.</summary>
    [Fact]
    public void A_slow_hand_opens_the_ruin_at_which_the_finger_points()
    {
        Assert.Equal(FINGER, Go("goUnfinishBuilding", [LAMP]));
        // Held for 60, which makes it a long press. At the thing under the finger it must still
        // act like a tap.
        ClickAt(Camera.Main!.ToScreen(GuideArrow.Target!.GetCenterWorldPos()).xy(), holds: 60);
        Opened<BuildBuildingsView>();
    }

    [Fact]
    public void A_job_for_things_of_any_kind_points_at_one()
    {
        // An empty targetId means that any kind will do, so the way has to choose a thing by
        // itself.
        var job = moduleTpl.Sorted<TplMarathonOrder>().First(static row => row.logic == QMConfig.TASKSUB_LOGIC_MINE && row.targetId == "");
        TaskDataManager.Instance.TaskGoto(job);
        Step(120);
        Assert.True(Windows.guideArrow!.Node.Active);
    }

    [Fact]
    public void Every_goal_of_the_town_has_a_way()
    {
        // Takes the main tasks of the home map. Goals to finish a building are skipped if one of
        // their targets already stands there with status 0, since nothing is left to point at.
        var town = moduleTpl.taskMains.Where(static task => task.is_main_task && task.mapType == QMConfig.MAP_TYPE_HOME);
        string[] lost = [.. from id in town.SelectMany(static task => task.subTaskList)
            let row = moduleTpl.GetTaskSubTpl(id)!
            where row.logic != QMConfig.TASKSUB_LOGIC_BUILDINGFINISH
                || !Things.Any(data => data.status == 0 && row.targetIds.Contains($"{data.resource_id}"))
            let seen = Go(row)
            where seen is WORDS or NOTHING
            select $"{UtilsFunc.I18n(row.desc)} ({id}): \"{seen}\""];
        // A goal is lost if its button brought only words or nothing; the list gives its text, its
        // id and the answer.
        Assert.Empty(lost);
    }

    [Fact]
    public void Every_task_counts_what_players_do_and_its_button_is_known()
    {
        var tables = moduleTpl;
        // Read by reflection, so a deed added to Deeds is known here at once. GetValue(null) works
        // only as long as all its public fields are constants or static.
        string[] deeds = [.. typeof(Deeds).GetFields().Select(static deed => (string)deed.GetValue(null)!)];
        string[] counted =
        [
            .. tables.Sorted<TplTaskSub>().Select(static row => row.logic), .. tables.Sorted<TplTaskMapSub>().Select(static row => row.logic),
            .. tables.Sorted<TplDailyTask>().Select(static row => row.logic), .. tables.Sorted<TplMarathonOrder>().Select(static row => row.logic),
            .. tables.Sorted<TplAchievement>().Select(static row => row.logic), .. tables.Sorted<TplComeBackTask>().Select(static row => row.logic)
        ];
        string[] ways =
        [
            .. tables.Sorted<TplDailyTask>().Select(static row => row.goLogicId), .. tables.Sorted<TplAchievement>().Select(static row => row.goLogicId),
            .. tables.Sorted<TplComeBackTask>().Select(static row => row.goLogicId)
        ];
        // A goal whose logic is not among the deeds could never be counted.
        Assert.All(counted, deed => Assert.Contains(deed, deeds));
        // A row may do without a way, but one that it names must exist.
        Assert.All(ways, way => Assert.True(way == "" || tables.GetGoLogicTpl(way) is not null, way));
    }

    /// <summary>Follows the finger in the chapter window.</summary>
    void Travel(int map)
    {
        // The cells are told apart by the translated name of the map, so the window has to show
        // the same language as the tables give here.
        var cell = Opened<ChapterView>().Node.All<MapUIItem>()
            .First(item => item.Node.Active && item.lbl_name.Value == UtilsFunc.I18n(moduleTpl.GetMapTpl(map)!.nameId));
        // Must be taken before the tap: the map might otherwise be ready before anyone is
        // listening, and the wait would never end.
        var arrived = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        Tap(cell.Node);
        // Not every journey asks for confirmation.
        if (Window<ConfirmView>() is { isShow: true } question) Tap(question.btn_ok);
        Until(() => arrived.IsCompleted);
        Until(static () => Menu is { isShow: true } && !Windows.IsBusy);
        Step(60);
    }

    [Fact]
    public void No_gift_comes_between_a_player_and_the_end_of_his_first_hour()
    {
        // While this task is being done the daily gift must stay away, even though the check for
        // such windows is started by hand. Only its end lets the gift open.
        const string LAST = "1030";
        // Windows from the start are closed first, so that a gift seen later was really opened by
        // the check.
        foreach (var greeting in OpenWindows.ToArray()) Windows.HideLayout(greeting);
        Account.Push(new RespTaskCreate { data = new() { taskMainId = LAST, status = TaskState.DOING, taskSubs = [] } });
        Step(10);
        MapManager.Instance.CheckTriggerExclusionEvents(checkDeepLink: false);
        Never(static () => Window<LoginRewardView>() is not null, 10);
        Account.Push(new RespTaskMainUpdate { data = new() { taskMainId = LAST, status = TaskState.OVER } });
        Opened<LoginRewardView>(30); // it lets others finish what they say
    }

    [Fact]
    public void What_a_goal_asks_for_elsewhere_is_pointed_at_after_the_journey()
    {
        Assert.Equal(MAPS, Go("goAllResource", [THORNS], inFog: true, map: "101"));
        Travel(101);
        // The gift of the day opens on arrival. The target has to be remembered meanwhile and
        // shown only after the gift is closed.
        Opened<LoginRewardView>();
        Assert.Null(GuideArrow.Target); // nobody would see it behind the gift of the day
        Windows.HideLayout(LayoutType.LoginRewardView);
        Until(static () => Arrows.Count > 0, 5); // all thorns are still in the fog

        Assert.Equal(MAPS, Go("goBuilding", [FOUNTAIN]));
        Travel(1);
        foreach (var greeting in OpenWindows.ToArray()) Windows.HideLayout(greeting);
        Until(static () => Windows.guideArrow!.Node.Active, 10);
        // The finger alone is not enough: the fountain itself has to be highlighted after the
        // journey home.
        Assert.Equal(OBJ_RENDER_STYLE.HIGHLIGHTED, MapManager.Instance.GetObjectDataByResourceID(FOUNTAIN)!.mBaseGameObject!.RenderStyle);
    }

    [Fact]
    public void A_site_that_a_task_wants_at_home_is_pointed_at_after_the_gift_of_the_day()
    {
        LoadMap(101);
        CloseWindows();
        // The goal belongs to the home map while the player is on 101, so a window offers the
        // journey instead of a finger.
        TaskDataManager.Instance.TaskGoto(moduleTpl.GetTaskSubTpl(10031)!, new());
        Tap(Opened<TaskGotoBuildView>().btn_goto);
        Opened<LoginRewardView>(30);
        Assert.Null(GuideArrow.Target);
        Windows.HideLayout(LayoutType.LoginRewardView);
        Until(static () => GuideArrow.Target?.GetConfigID() == LAMP, 5);
    }

    [Fact]
    public void Whoever_comes_home_for_a_house_in_the_fog_reads_only_which_lamp_opens_it()
    {
        LoadMap(101);
        CloseWindows();
        // Taking the gift of the day beforehand keeps its window from opening at home and delaying
        // the tips.
        Ask(new ReqGetGiftSign(isViewAds: false, Now));
        TaskDataManager.Instance.TaskGoto(moduleTpl.GetTaskSubTpl(10071)!, new()); // the mill
        Tap(Opened<TaskGotoBuildView>().btn_goto);
        string[] said = [];
        // Stops at the first moment with any tip and keeps all that are shown then. The comparison
        // below allows just one, so a second message beside it would fail.
        Until(() => (said = [.. Windows.HUDController!.FrontPanel.All<hud_tips_info>().Select(static tip => tip.Said)]).Length > 0, 30);
        Assert.Equal([UtilsFunc.I18n("ui.fog.lamp.named", Named(LAMP), Named(2030002))], said);

        static string Named(int building) => UtilsFunc.I18n(MapBuildingConfig.GetRow(building)!.name);
    }

    [Fact]
    public void A_site_for_which_the_last_log_was_found_elsewhere_is_pointed_out_at_home()
    {
        LoadMap(101);
        CloseWindows();
        Ask(new ReqGetGiftSign(isViewAds: false, Now));
        // These logs are the last thing missing for the lamp at home. The game must remember the
        // site by itself, without any go button, before the player travels.
        Account.Give("1001", 4);
        Until(static () => moduleTask.isNeedFingerAni, 5);
        Tap(Menu!.btn_map);
        Travel(1);
        Until(static () => GuideArrow.Target?.GetConfigID() == LAMP, 10);
    }

    [Fact]
    public void Marks_on_a_way_go_although_the_player_hides_the_labels_meanwhile()
    {
        const int BEHIND_THE_WOOD = 1013;
        LoadMap(101);
        CloseWindows();
        TaskDataManager.Instance.TaskGoto(moduleTpl.GetTaskMapSubTpl(BEHIND_THE_WOOD)!, new());
        Step(60);
        // The marks are collected while they are visible, so the same ones can be checked at the
        // end even if the panel has dropped them.
        var marks = Windows.HUDController!.CostPanel.All<TaskWayPoint>();
        Assert.NotEmpty(marks);
        // Hiding and showing the labels falls in the middle of the way; it must neither leave
        // marks behind nor bring back old ones.
        MapManager.Instance.SetSimpleShowModel(true);
        Step(30);
        MapManager.Instance.SetSimpleShowModel(false);
        Step(300);
        Assert.DoesNotContain(marks, static mark => mark.Node.Active);
    }

    [Fact]
    public void Whoever_travels_somewhere_else_is_pointed_at_nothing_there()
    {
        CloseWindows();
        // The way leads to map 301, but the player goes to 101. The cell 50, 50 exists only for
        // the first and must not be pointed at here.
        TaskDataManager.Instance.GotoTargetPos(301, 50, 50);
        Travel(101);
        foreach (var greeting in OpenWindows.ToArray()) Windows.HideLayout(greeting);
        Never(static () => Windows.guideArrow!.Node.Active, 3);
    }

    [Fact]
    public void A_tap_on_a_closed_map_leaves_the_way_to_another_one_as_it_is()
    {
        CloseWindows();
        TaskDataManager.Instance.GotoTargetPos(301, 50, 50);
        Tap(Opened<ChapterView>().Node.All<MapUIItem>().First(static item => item.Node.Active && !item.IsUnlocked()).Node);
        // A refused tap is no journey, so the remembered cell has to survive it.
        Assert.Equal(new(50, 50), moduleTask.fingerAniPos);
    }

    [Fact]
    public void A_workshop_opens_at_what_the_player_came_for()
    {
        const int PIE = 1404;
        var bakery = PutUp("2030003");
        // The level is kept in two places, and both are set so that the recipe is open wherever
        // the game looks.
        moduleUser.account!.level = PlayerDataManager.Instance.Player!.Level = 12;
        Assert.True(TaskDataManager.Instance.GotoResourceByOutput(PIE, goto_in_fog: true, go_fog_first: false, goMultiTargets: true));
        Step(45);
        // The window is opened by hand, not through the way, and still has to choose the pie that
        // was asked for just before.
        ItemComposeView.Show(bakery);
        Assert.Equal(UtilsFunc.I18n($"item.name.{PIE}"), Opened<ItemComposeView>().lbl_select_name.Value);
    }

    [Fact]
    public void Going_somewhere_begins_nothing()
    {
        int[] kinds = [.. Things.Select(static data => data.resource_id).Distinct()];
        string[] words = ["goBuilding", "goUnfinishBuilding", "goAllResource", "goResourceOfItem", "goChest", "goNpc", "goUniqueId"];
        // A fixed seed, so that a failure comes back in the same round.
        var dice = new Random(7);
        // Both values are taken from the server's side: working on anything would cost stamina or
        // remove something from the map.
        int stamina = Account.Record.stamina;
        int removed = PlayerMap.Home(Account).Removed.Count;
        for (int i = 0; i < 200; i++)
        {
            string word = dice.GetItems(words, 1)[0];
            // Each word gets a number it can use: an id of a thing now on the map, a good from
            // 1001 to 1008, or a kind.
            int number = word == "goUniqueId" ? dice.GetItems([.. Things.Select(static data => data.id)], 1)[0]
                : word == "goResourceOfItem" ? 1001 + dice.Next(8)
                : dice.GetItems(kinds, 1)[0];
            var row = new TplTaskSub
            {
                id = "1", goLogic = [word], itemNums = [number], goMapId = "1", goInFog = dice.Next(2), goFogFirst = dice.Next(2),
                goMultiTargets = dice.Next(2)
            };
            // One to three taps, as the upper bound is not included, with 0 to 24 steps between
            // them. Many thus fall while the camera is still on its way.
            for (int taps = dice.Next(1, 4); taps > 0; taps--)
            {
                TaskDataManager.Instance.TaskGoto(row, new());
                Step(dice.Next(25));
            }
        }
        Step(120);
        Assert.Equal((stamina, removed), (Account.Record.stamina, PlayerMap.Home(Account).Removed.Count));
        // Ways that were interrupted must not stay in the list either once everything has come to
        // rest.
        Assert.Empty(TaskDataManager.Instance.task_guide_list);
    }
}
