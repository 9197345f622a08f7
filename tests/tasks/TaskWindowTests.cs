/*
 * Plays the task windows through a started game: Begin enters with a ticket and loads a map, Do
 * reports a deed for the account, and Shown hands out a window once it has come to rest. A test
 * then taps, clicks or calls the window and compares what it shows with what the managers and the
 * account hold. Much of the work runs on after a call returns, so Step and Until stand between an
 * action and its check. Tickets, ids and counts refer to the sample world, and a change to its
 * content can move the expected numbers.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The windows for tasks, used as players do.</summary>
public sealed class TaskWindowTests : GameTest
{
    /// <summary>
    /// xUnit builds a new instance for each test, so Start runs anew before each of them.
    /// </summary>
    public TaskWindowTests() : base(sampleWorld: true) => Start();

    /// <summary>
    /// The order counts: the map is loaded and the main menu hidden only after GUIManager reports
    /// that it is initialised.
    /// </summary>
    void Begin(string ticket, int map)
    {
        Enter(ticket);
        Until(() => GUIManager.Instance.IsInit);
        LoadMap(map);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
    }

    /// <summary>
    /// The map comes last here but second in Account.Did. Map and id are both strings, so the
    /// compiler wouldn't notice if they were swapped. The five steps give the deed time to take
    /// effect before the caller looks.
    /// </summary>
    void Do(string what, string id, int count, string map)
    {
        Account.Did(what, map, id, count);
        Step(5);
    }

    /// <summary>
    /// Waits until the window is shown and its opening animation has ended, so that places read
    /// from it no longer move. The pattern doesn't match null, which is why the result can be
    /// returned as present.
    /// </summary>
    T Shown<T>(float seconds = 10) where T : LayoutBase
    {
        Until(() => Window<T>() is { isShow: true, is_open_animate: false }, seconds);
        return Window<T>()!;
    }

    /// <summary>
    /// Leaves the list open with its first task ready to be claimed but not yet claimed. The story
    /// has to be over first; then one received chest meets the task, and the window is opened after
    /// that.
    /// </summary>
    TaskView WithFirstTaskDone()
    {
        Begin("new", 1);
        // The condition also acts: each check touches the current story, if there is one, and then
        // asks whether a story is still playing.
        Until(static () => // until the welcome is over
        {
            StoryDataManager.Instance.GetCurrentStory()?.Touch();
            return !StoryDataManager.Instance.IsCurrentStoryPlaying();
        }, 30);
        Do(Deeds.ReceiveChest, "51000", 1, "1");
        TaskView.Show(0, 0);
        var window = Shown<TaskView>();
        Step(60);
        return window;
    }

    [Fact]
    public void Whoever_is_content_pays_and_the_next_one_comes()
    {
        var window = WithFirstTaskDone();
        var card = window.gv_main_list.GetItemByIndex(0)!.Get<TaskMainItem>()!;
        Assert.True(card.btn_claim.Active);
        ClickAt(Hand.PlaceOf(card.guide_anim_obj)!.Value - new Vector2(0, 60), thenWait: 60); // the hand's cuff lies beside the card
        Assert.Equal(2, window.rewardItemEx.Count(static cell => cell.Node.Active));
        // The comparison minds the order, so after the claim the list must hold exactly 1002 and
        // then 1003.
        Assert.Equal([1002, 1003], window.main_task_list.Select(static task => task.Id));
        // Index 0 is looked up again, because card was taken before the claim changed the list.
        Tap(window.gv_main_list.GetItemByIndex(0)!.Find("btn_click")!);
        Step(30);
        var page = window.gv_sub_list.GetItemByIndex(0)!.Get<TaskSubItem>()!;
        // Besides the first row's progress and help button, the count of active rows shows that
        // rows without a goal are hidden.
        Assert.Equal(("0/3", true, 1), (page.sub_tasks_ui[0].lbl_progress.Value, page.sub_tasks_ui[0].btn_help.Active,
            page.sub_tasks_ui.Count(static row => row.Node.Active)));
        // A tap on the paper doesn't count as one beside it.
        window.StartRoutine(Hand.Press(Hand.PlaceOf(page.lblDesc.Node)!.Value, Hand.PlaceOf(page.lblDesc.Node)!.Value));
        Step(60);
        Assert.True(window.isShow);
        Tap(window.btn_back_to_main);
        Assert.True(window.obj_main.Active);
    }

    [Fact]
    public void The_second_of_two_slow_clicks_on_a_reward_does_not_mean_the_next_task()
    {
        var window = WithFirstTaskDone();
        // The place is worked out once, before the first click. The later clicks therefore hit the
        // same spot on the screen, whatever task has moved there meanwhile.
        var at = Hand.PlaceOf(window.gv_main_list.GetItemByIndex(0)!.Find("btn_click")!)!.Value;
        Click();
        Click();
        // The first click has claimed the reward, which leaves two tasks. The second fell on the
        // task that moved up and must not have opened its page.
        Assert.Equal((2, false), (window.main_task_list.Count, window.obj_sub.ActiveSelf));
        Step(20);
        Click(); // by now the player has seen it
        Assert.True(window.obj_sub.ActiveSelf);

        void Click() => ClickAt(at, 15, holds: 5);
    }

    [Fact]
    public void A_tap_turns_to_the_page_beside_and_to_that_of_a_dot()
    {
        Begin("rich", 1);
        TaskView.Show(0, 0);
        var window = Shown<TaskView>();
        Step(60);
        // Opens the first task that still has an unfinished goal. FindIndex gives -1 if there is
        // none, so the world behind this ticket must contain one.
        window.ShowTaskDetail(window.main_task_list.FindIndex(static task =>
            TaskDataManager.Instance.GetSubTaskByMainTaskID(task).Exists(static goal => !goal.IsFinish)));
        Step(10);
        int first = window.CurMainID;
        // Keeps the height of the mask but moves to 10 short of the right edge of the screen,
        // which is beside the page.
        var beside = Hand.PlaceOf(window.mask)!.Value with { X = Screen.Width - 10 };
        Press(beside);
        int second = window.CurMainID;
        Assert.NotEqual(first, second);
        // The first active dot must stand for the task the test began with, or the last check
        // can't hold.
        Press(Hand.PlaceOf(window.gridPage.Children.First(static dot => dot.Active))!.Value);
        Assert.Equal((true, first), (window.isShow, window.CurMainID));

        // Pressing and letting go at one place makes a tap. It runs as a routine of the window, so
        // it needs the steps to get anywhere.
        void Press(Vector2 place)
        {
            window.StartRoutine(Hand.Press(place, place));
            Step(60);
        }
    }

    /// <summary>From the first log on the window opens by itself, counts up, and everything pays exactly once.</summary>
    [Fact]
    public void The_task_of_a_map_pays_goal_by_goal_and_then_as_a_whole()
    {
        Begin("lashwood", 101);
        // Both balances are read before the first deed, so that the comparison at the end measures
        // the rewards alone.
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Do(Deeds.Mine, "31004", 12, "101");
        var window = Shown<TaskMapView>();
        // Twelve of 31004 fulfil goal 1011. Its status turns to OVER without a tap, as the window
        // collects by itself.
        Until(() => moduleTask.GetTaskMapSubData("101", "1011") is { status: TaskState.OVER }, 5);
        Step(10);
        window.GoBack();
        Assert.True(window.isShow); // while rewards fly it stays
        Do(Deeds.Mine, "31033", 6, "101"); // progress during a pass brings another pass
        Do(Deeds.ReceiveChest, "51002", 1, "101");
        // This also holds when the window is gone altogether, since null doesn't match the inner
        // pattern.
        Until(() => Window<TaskMapView>() is not { isShow: true }, 20);
        Assert.Equal(TaskState.OVER, moduleTask.GetTaskMapData(101)!.status);
        var task = Account.Need<TplTaskMap>("101");
        // Money is expected from the first two goals and from the task as a whole, supermoney from
        // the whole alone. If the content lets another goal pay either, it has to be added here.
        gold += task.subTaskList[..2].Sum(goal => Account.Need<TplTaskMapSub>(goal).Brings(QMConfig.PRICE_TYPE_MONEY));
        // Exact equality finds a reward that is missing as well as one that is paid twice.
        Assert.Equal((gems + task.Brings(QMConfig.PRICE_TYPE_SUPERMONEY), gold + task.Brings(QMConfig.PRICE_TYPE_MONEY)),
            (Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), Account.Finance(QMConfig.PRICE_TYPE_MONEY)));
    }

    [Fact]
    public void The_task_of_a_map_holds_nobody_while_an_answer_is_late()
    {
        Begin("lashwood", 101);
        // Holds back the next reply to this request by ten seconds. It has to be set before the
        // deed that leads to the request.
        Server.Faults.Next("getTaskMapSubReward", Fault.Late(10));
        Do(Deeds.Mine, "31004", 12, "101");
        var window = Shown<TaskMapView>();
        Step(180);
        window.GoBack();
        // Two seconds are allowed for closing, while the limit of twenty below leaves room for the
        // late reply.
        Until(() => !window.isShow, 2);
        Until(() => Window<ClaimRewardsView>() is { isShow: true }, 20); // what the answer brings is seen all the same
    }

    [Fact]
    public void Points_open_every_chest_once_and_turn_the_page()
    {
        Begin("lanterns", 301);
        TaskActivityView.Show("");
        var window = Shown<TaskActivityView>();
        Do(Deeds.Produce, "5241", 10, "301"); // two goals: 50 points
        Do(Deeds.Produce, "5242", 5, "301"); // and 40 more while the bar climbs
        var task = moduleTask.GetTaskScoreData("3019")!;
        // The sum of the statuses counts opened chests: 50 points reach those at 20 and 40, so it
        // is 2. With 90 points those at 60 and 90 follow, but the third waits for the choice, and
        // the sum gets to 4 only after it.
        Until(() => task.rewardStatus.Sum() == 2, 20);
        Choose(); // the third has a house: players who own it already may take moonpennies
        Until(() => task.rewardStatus.Sum() == 4 && !window.isShowingRewardAnim, 20);
        Step(60);
        Assert.Equal((90, 4), (task.point, task.rewardStatus.Sum()));
        // Each of five chests has a fifth of the bar. 90 points are exactly the fourth mark, so
        // the bar stands at 0.8.
        Assert.Equal(TaskRules.BarAt(90, [20, 40, 60, 90, 120], 0, 5), window.progressbar_point.Value);

        Do(Deeds.Mine, "35241", 20, "301");
        // The fifth chest opens by itself and the sixth again needs a choice, so the sum stops at
        // 5 until Choose has answered.
        Until(() => task.rewardStatus.Sum() == 5, 20);
        Choose();
        Until(() => task.rewardStatus.Sum() == 6, 20);
        Step(120);
        // The label carries markup. The lazy pattern takes out one tag at a time and leaves the
        // text between two tags.
        Assert.Equal("150/180", System.Text.RegularExpressions.Regex.Replace(window.targets_ui[1].lbl_points.Value, "<.*?>", ""));
        // The pin must be owned before the deed below opens its chest, or there would be nothing
        // to exchange.
        Account.Give("1902", 1); // the pin in the next chest
        Do(Deeds.SubmitOrderBoard, "", 3, "301");
        Opened<RewardConvertConfirmView>().Hide(); // is exchanged without a question
        Until(() => !window.isShowingRewardAnim, 20);
        window.GoBack();
        Until(() => !window.isShow, 5);

        // Answers the open question by choosing to convert its first entry, then confirms.
        void Choose()
        {
            var choice = Opened<RewardConvertView>();
            choice.SetSelection(0, IsConvert: true);
            Tap(choice.btnConfirm);
        }
    }

    [Fact]
    public void Points_can_be_looked_at_from_home_and_an_open_group_stays_the_one_that_is_open()
    {
        Begin("lanterns", 301);
        LoadMap(1);
        // The entry must stay open although the player has left map 301 for map 1.
        Assert.True(new ActivityScoreTaskEntry().IsOpen);
        TaskActivityView.Show("");
        var window = Shown<TaskActivityView>();
        window.SetOpen(0).Forget();
        Step(120);
        Do(Deeds.Produce, "5241", 10, "301"); // all that the group wants
        Step(60);
        // IndexOf finds the first open group. If that is the last place, the finished group has
        // moved to the end, is still open, and no other group is.
        Assert.Equal(window.spreads.Length - 1, Array.IndexOf(window.spreads, true));
    }

    [Fact]
    public void What_happens_while_a_group_opens_counts_there()
    {
        Begin("lanterns", 301);
        TaskActivityView.Show("");
        var window = Shown<TaskActivityView>();
        window.SetOpen(0).Forget();
        // Nothing waits for SetOpen, so the deed arrives while the group is still opening. The row
        // must end at 1/3 and not at the count from when the opening began.
        Do(Deeds.Produce, "5241", 1, "301");
        Step(60);
        Assert.Equal("1/3", window.lv_tasks.CellOf(0)!.Get<TaskActivityUIItem>()!.ui_item.lbl_progress.Value);
    }

    [Fact]
    public void The_day_on_which_an_event_was_done_stays()
    {
        Begin("lanterns", 301);
        // Both the goals of the score event and the main tasks of the map have to be finished,
        // because each kind leaves its own time in the preferences.
        Finish(moduleTpl.GetTaskScoreTpl(3019)!.subTaskList, "301");
        FinishTasks(301);
        int[] done = Days();
        Assert.All(done, static day => Assert.InRange(Now - day, 0, 60));

        LoadMap(302);
        // A day later, work on another event must leave the times of map 301 as they are. Had they
        // been written again, they would differ from done.
        Server.World.Ahead += TimeSpan.FromDays(1);
        Step(60);
        Finish(moduleTpl.GetTaskScoreTpl(3029)!.subTaskList[..1], "302");
        FinishTasks(0);
        Assert.Equal(done, Days());

        static int[] Days() => [.. ((string[])["Score", "Main"]).Select(static kind =>
            Preferences.GetInt($"finishAct{kind}Task_{moduleUser.userId}_301"))];

        void Finish(string[] goals, string map)
        {
            // Ids without a template drop out through OfType. A goal without targets is reported
            // with an empty id.
            foreach (var goal in goals.Select(moduleTpl.GetTaskSubTpl).OfType<TplTaskSub>())
                Do(goal.logic, goal.targetIds.FirstOrDefault(""), goal.count, map);
        }

        void FinishTasks(int map)
        {
            // The list is read anew on each turn, since collecting a reward changes it. The loop
            // ends after three tasks or as soon as the list is empty.
            for (int i = 0; i < 3 && TaskDataManager.Instance.GetMainTaskList(map) is [var task, ..]; i++)
            {
                // Tasks listed under map 0 are reported as done on map 1.
                Finish(moduleTpl.GetTaskMainTpl(task.ConfigId)!.subTaskList, map == 0 ? "1" : $"{map}");
                Assert.True(Wait(moduleTask.GetReward(task.ConfigId, null)), $"{task.ConfigId}");
                Step(30);
            }
        }
    }

    [Fact]
    public void A_group_of_goals_that_opens_comes_into_sight()
    {
        Begin("lanterns", 301);
        TaskActivityView.Show("");
        var window = Shown<TaskActivityView>();
        // The last group is the hard case, as its goals unfold below the visible edge of the list.
        int last = window.lv_tasks.Count - 1;
        window.lv_tasks.ScrollTo(last, 10_000);
        Step(30);
        window.SetOpen(last).Forget();
        Step(120);
        var group = window.lv_tasks.CellOf(last)!;
        var list = window.lv_tasks.Node;
        // Y grows upwards, so Area.Min.Y is the lower edge. Scaled and added to the position, it
        // gives the foot of the group and of the list in the same space.
        float foot = group.Position.Y + group.Rect.Area.Min.Y * group.WorldScale.Y,
            edge = list.Position.Y + list.Rect.Area.Min.Y * list.WorldScale.Y;
        // Makes sure the group has really unfolded, because a closed one would pass the next check
        // without scrolling.
        Assert.True(group.Rect.Height > list.Rect.Height / 3);
        Assert.InRange(foot, edge - 1, float.MaxValue);
    }

    /// <summary>
    /// The share doesn't depend on how far apart the marks are. 30 points are the first fifth plus
    /// half of the second, 0.2 + 0.1. On the page from 3 to 5, 70 lies halfway from 60 to 80, which
    /// is half of one half, 0.25.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 5, 0f)]
    [InlineData(10, 0, 5, 0.1f)]
    [InlineData(30, 0, 5, 0.3f)]
    [InlineData(90, 0, 5, 1f)]
    [InlineData(70, 3, 5, 0.25f)] // this page begins at 60
    public void Every_chest_has_the_same_share_of_the_bar(int shown, int from, int to, float full) =>
        Assert.Equal(full, TaskRules.BarAt(shown, [20, 40, 60, 80, 90], from, to), 3);

    [Fact]
    public void Somebody_asks_waits_and_gets_what_was_promised()
    {
        Begin("told", 1);
        Until(() => moduleTask.GetNpcTaskData() is not null, 25 * 60);
        var actor = MapManager.Instance.GetObjectDataByResourceID(
            moduleTpl.GetNPCTaskTpl(moduleTask.GetNpcTaskData()!.taskId)!.npcId.ToInt());
        Assert.NotNull(actor);
        var place = actor.logic_pos;
        moduleMap.MapSetMainActor(["25001", $"{actor.resource_id}"], [], [], delOtherActor: false);
        for (int i = 0; i < 4; i++) // even if he is their leader, he doesn't walk away while he waits
        {
            Step(30);
            MapManager.Instance.SetMainActorMove(new(66 + i, 80));
        }
        Step(120);
        Assert.Equal(place, actor.logic_pos);
        moduleTask.OpenWish();
        Listen(() => moduleTask.GetNpcTaskData()!.status == 2);
        // Gives the click two possible meanings. The window of the wish must win over that of the
        // manual task.
        actor.status = QMConfig.NPC_STATUS_MANUAL_TASK; // he has a task to give, too
        MapManager.Instance.OnClickSceneObj(actor.mBaseGameObject);
        var row = moduleTpl.GetNPCTaskTpl(moduleTask.GetNpcTaskData()!.taskId)!;
        var window = Shown<TaskNPCView>(); // it says what he is waiting for
        Assert.False(window.SubmitBtnObj.Active);
        Tap(window.submitItem.btn_help); // leads to where it is made, and out of the way
        Until(static () => Window<TaskNPCView>() is null, 5);
        TaskNPCView.Show();
        window = Shown<TaskNPCView>();
        Account.Give(row.targetId, row.targetNum);
        Step(10);
        Tap(window.SubmitBtnObj);
        // Moves the clock to the end of the wish after the tap on submit, so that what was handed
        // in just in time still has to count.
        Time.Now += TimeSpan.FromSeconds(moduleTask.GetNpcTaskData()!.endTime - Account.Now); // it was the last moment
        Listen(() => moduleTask.GetNpcTaskData()?.status != 2);
        Assert.Equal(0, Account.Count(row.targetId));
    }

    /// <summary>Either the wish comes before its person does, or the lamp at the person's house is lit while the person waits in the
    /// square.</summary>
    [Theory]
    [InlineData("told")]
    [InlineData("new")]
    public void Nobody_is_in_town_twice(string ticket)
    {
        const int TILDA = 25004;
        Begin(ticket, 1);
        // Taken before the maps are loaded, so that the event can't pass unnoticed.
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        foreach (int seconds in (int[])[1, 3]) // the player has set out twice, and only the first reply is there
        {
            Server.Faults.Next("enterMap", Fault.Late(seconds));
            MapManager.Instance.LoadMap(1, force: true);
            Step(10);
        }
        // The first reply comes after one second and the second after three. The map must not
        // count as loaded on the first.
        Never(() => loaded.IsCompleted, 2);
        // The wish arrives while the map is still loading, before its person can be there.
        Account.Push(new RespNpcTaskUpdate { data = new() { taskId = "1", status = 1 } });
        Until(() => loaded.IsCompleted);
        var home = MapManager.Instance.GetActorObjectData(TILDA)!.logic_pos;
        // Uncovers the place of Tilda's home, the other way by which she could appear a second
        // time.
        FogManager.Instance.CheckUnlockFog(null, new(), home.x, home.y);
        Step(60);
        Assert.Single(MapManager.Instance.MapRoot!.All<ActorGameObject>(), static actor => actor.GetConfigID() == TILDA);
        Assert.NotNull(GUIManager.Instance.HUDController!.Node.GetBelow<NpcTaskTipsHud>());
    }

    /// <summary>Taps through what the person tells, line by line.</summary>
    void Listen(Func<bool> isOver) => Until(() =>
    {
        StoryDataManager.Instance.TouchElsewhere();
        return isOver();
    }, 30);

    [Fact]
    public void Bram_is_helped_by_hand()
    {
        Begin("wishes", 1);
        // Looks under fog as well and takes, of the objects with this id, the first that has a
        // manual task to give.
        var bram = MapManager.Instance.GetObjectDataListByResourceID(25005, find_in_fog: true, find_fog_first: false, out _)
            .First(static data => data.status == QMConfig.NPC_STATUS_MANUAL_TASK);
        Assert.False(TaskDataManager.Instance.IsHaveMainTask(1901));
        TaskManualView.Show(bram);
        Tap(Shown<TaskManualView>().btnAccept);
        Until(() => TaskDataManager.Instance.IsHaveMainTask(1901), 5);
        Until(() => Window<TaskManualView>() is not { isShow: true }, 5);
        // The status is read again by id and not from the object found at the start.
        Assert.Equal(QMConfig.NPC_STATUS_NORMAL, MapManager.Instance.GetGameObjectData(bram.id)!.status);
        Assert.False(Wait(moduleRift.OpenTaskMain("1", $"{bram.id}", "1901"))); // only once
    }
}
