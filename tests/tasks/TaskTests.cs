/*
 * Plays tasks by recording deeds on the server's account and checks what the client's task lists,
 * scores and purse make of them. A test enters a world first; then Do records a deed and lets the
 * game run on, and Finish does this for the goals of a task before claiming its pay. Since later
 * tasks open as earlier ones are paid, many tests walk along Line up to the task they are about.
 * The task lists and the event manager are shared instances, so the constructor clears the former
 * and Dispose takes the listener off the latter.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Tasks, from the first goal to the last reward.</summary>
public sealed class TaskTests : GameTest
{
    static TaskDataManager TaskLists => TaskDataManager.Instance;

    /// <summary>
    /// Holds the first argument of each TASK_INFO_UPDATE in order of arrival. Clear it just before
    /// the deed in question, as earlier steps fill it, too.
    /// </summary>
    readonly List<int> _news = [];

    public TaskTests() : base(sampleWorld: true)
    {
        TaskLists.ClearData(); // the lists outlive their player
        Start();
        EventManager.Instance.RegisterEvent(EventConfig.TASK_INFO_UPDATE, Note);
    }

    /// <summary>
    /// The cast unboxes, so the event's first argument has to be an int; null or another number
    /// type would throw here.
    /// </summary>
    void Note(object?[] args) => _news.Add((int)args[0]!);

    public override void Dispose()
    {
        // The event manager outlives this test, so a listener left behind could still be called
        // during later ones.
        EventManager.Instance.UnRegisterEvent(EventConfig.TASK_INFO_UPDATE, Note);
        base.Dispose();
    }

    /// <summary>Does something on the server, as if a request had done it.</summary>
    void Do(string what, string id, int count = 1, string map = "1")
    {
        // Did takes the map before the id, while Do takes the id first. Both are strings, so the
        // compiler would not notice a mix-up.
        Account.Did(what, map, id, count);
        Step(5);
    }

    /// <summary>
    /// List 0 holds the town's tasks; those of an event are listed under its map, such as 301. The
    /// order of the list is kept, and some checks compare it.
    /// </summary>
    int[] Open => [.. TaskLists.GetMainTaskList(0).Select(static task => task.Id)];

    /// <summary>
    /// Yields false when the claim is refused, as it is for a task that isn't done yet or has been
    /// paid already.
    /// </summary>
    bool Claim(int task) => Wait(moduleTask.GetReward(task, null));

    /// <summary>Does whatever an open task asks for, and claims its pay.</summary>
    void Finish(int task)
    {
        foreach (var goal in moduleTask.GetTaskMain(task)!.taskSubs!)
        {
            var row = moduleTpl.GetTaskSubTpl(goal.taskSubId)!;
            // Does the full count even if part of the goal is done already, and uses the first
            // target where there are several. Without targets the id is empty and the map is the
            // town, "1".
            Do(row.logic, row.targetIds.FirstOrDefault(""), row.count, row.targetMapIds.FirstOrDefault("1"));
        }
        // This tells only that some task in town or on map 301 is done; the claim below shows that
        // it is the right one.
        Assert.True(TaskLists.IsDoneTask() || TaskLists.IsDoneMapMainTask(301));
        Assert.True(Claim(task));
        Step(5);
    }

    [Fact]
    public void The_town_leads_from_task_to_task()
    {
        Enter("new");
        foreach (int task in Line)
        {
            // Range takes a start and a count, so 1004 - task is what remains of the first three:
            // 1002 gives 1002 and 1003.
            if (task > 1030) Assert.Contains(task, Open); // by then tasks for deliveries are open, too
            // The first three are open at once, later ones one at a time.
            else Assert.Equal(task <= 1003 ? [.. Enumerable.Range(task, 1004 - task)] : [task], Open);
            // Checked before the task is finished, so map 101 must open with the pay of 1028 and
            // be there when 1029 begins. A map without info counts as locked.
            Assert.Equal(task > 1028, moduleMap.GetMapInfo("101")?.status == QMConfig.MAP_STATUS_UNLOCK);
            Finish(task);
        }
        Assert.Empty(Open.Intersect(Line)); // only wishes are left
        Assert.Equal(1, Account.Stock("2020020")); // Wick's lamp post
    }

    [Fact]
    public void A_goal_counts_is_told_and_pays_once()
    {
        Enter("new");
        Finish(1001);
        _news.Clear();
        Do(Deeds.Mine, "31002"); // a birch is no log pile
        Assert.Empty(_news);
        Do(Deeds.Mine, "31001", 2);
        Assert.Equal((2, false),
            (TaskLists.GetSubTaskByMainTaskID(TaskLists.GetMainTask(1002)!)[0].CurrentProgress, TaskLists.IsDoneTask()));
        Assert.True(Wait(ZOZire.GameInit(null))); // as after a new login
        Assert.Equal(2, moduleTask.GetTaskMain(1002)!.taskSubs![0].current);
        _news.Clear();
        // Read before the claim that comes too early, so the sum below also shows that the refused
        // claim paid nothing.
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Assert.False(Claim(1002));
        Do(Deeds.Mine, "31001", 5);
        Assert.Equal([2], _news);
        Assert.True(TaskLists.IsFinishMainTask(1002));

        // The claims are started without waiting for one another, so they overlap. ToArray is
        // needed: a lazy query would send a hundred new claims each time it is looked through.
        var claims = Enumerable.Range(0, 100).Select(_ => moduleTask.GetReward(1002, null)).ToArray();
        Until(() => claims.All(static claim => claim.IsCompleted));
        Assert.Equal((1, gold + Account.Need<TplTaskMain>(1002).Brings(QMConfig.PRICE_TYPE_MONEY)),
            (claims.Count(static claim => claim.Result), Account.Finance(QMConfig.PRICE_TYPE_MONEY)));
        Assert.False(Claim(1002));
        Finish(1003);
        Assert.True(TaskLists.IsNewTask(1004));
    }

    /// <summary>The town's tasks, one after the other.</summary>
    static IEnumerable<int> Line =>
        moduleTpl.Sorted<TplTaskMain>().Where(static row => row is { isTaskLine: 1, sort: < 100 }).OrderBy(static row => row.sort)
            .Select(static row => row.id.ToInt());

    /// <summary>Otherwise players who are quicker than their tasks would be stuck, as none of this can be done twice.</summary>
    [Theory]
    [InlineData(1001, Deeds.ReceiveChest, "51000")]
    [InlineData(1003, Deeds.BuildingFinish, "2010101")]
    [InlineData(1027, Deeds.FindMapItem, "2010209", 3)]
    [InlineData(1029, Deeds.Mine, "31004", 6, "101")]
    [InlineData(1029, Deeds.EnterMap, "101", 1, "101")]
    public void What_was_done_before_its_task_began_counts(int task, string what, string id, int count = 1, string map = "1")
    {
        Enter("new");
        // Empty for 1001. The loop then doesn't run, so earlier[^1] is not reached, and the deed
        // is done after it instead.
        int[] earlier = [.. Line.TakeWhile(other => other != task)];
        foreach (int before in earlier)
        {
            // Comes just before the last earlier task is finished: for 1003 the deed is done when
            // 1001 is paid and 1002 is still open.
            if (before == earlier[^1]) Do(what, id, count, map);
            Finish(before);
        }
        if (task == 1001) Do(what, id, count, map);
        // One goal with this kind of deed has to be done; other goals of the same task may still
        // be open.
        Assert.Contains(moduleTask.GetTaskMain(task)!.taskSubs!,
            goal => goal.status == TaskState.DONE && moduleTpl.GetTaskSubTpl(goal.taskSubId)!.logic == what);
    }

    /// <summary>Otherwise most wishes would come fulfilled, with thanks for something that nobody has put there.</summary>
    [Theory]
    [InlineData(3, 0)]
    [InlineData(1, 2)]
    [InlineData(0, 3)]
    public void A_wish_wants_new_decorations_unless_the_shop_has_no_more(int left, int counted)
    {
        const string LAMP = "2020002";
        Enter("new");
        var home = PlayerMap.Home(Account);
        // Buys as many lamps as leave just the wanted number in the shop, minding those that stand
        // in town already. In each case left and counted add up to 3: what the shop can't supply
        // any more is counted as there.
        int bought = Account.Need<TplMapBuilding>(LAMP).maxNum[0] - home.Objects.Count(static item => item.resourceId == LAMP) - left;
        // Puts the lamps on the map, in cells 0 to bought - 1; the deed that tells of them is
        // recorded separately below.
        home.Change([.. Enumerable.Range(0, bought).Select(cell => home.New(LAMP, cell))]);
        Do(Deeds.BuyBuild, LAMP, bought);
        foreach (int task in Line.TakeWhile(static task => task != 1031)) Finish(task);
        Assert.Equal(counted, moduleTask.GetTaskMain(1066)!.taskSubs![0].current);
    }

    [Fact]
    public void A_fence_that_stood_before_a_neighbour_wished_for_one_does_not_count()
    {
        const string EBB = "25007", WISH = "1063";
        Enter("new");
        // Has to come before the wish is opened, as the test is about fences that are older than
        // the wish.
        Do(Deeds.BuyBuild, "2020001", 6);
        Assert.True(Wait(moduleRift.OpenTaskMain("1", PlayerMap.Home(Account).Person(EBB)!.itemId, WISH)));
        Assert.Equal(0, moduleTask.GetTaskMain(WISH)!.taskSubs![0].current);
    }

    [Theory]
    [InlineData(1011, 1014)]
    [InlineData(1026, 1038)]
    public void The_first_delivery_may_come_before_its_task_and_counts_for_no_other(int first, int next)
    {
        Enter("new");
        foreach (int task in Line.TakeWhile(task => task != first))
        {
            Account.Figures.submitOrderBoard = 2;
            Do(Deeds.SubmitOrderShip, "30501");
            Finish(task);
        }
        // Nothing was done for this task since it opened, so the earlier deliveries must have
        // fulfilled it. It is claimed directly because Finish would deliver once more and hide a
        // failure.
        Assert.True(TaskLists.IsDoneTask());
        Assert.True(Claim(first));
        Step(5);
        // Finishes the tasks strictly between the two, so next has just opened when its goal is
        // read and must start from 0.
        foreach (int task in Line.SkipWhile(task => task <= first).TakeWhile(task => task != next)) Finish(task);
        Assert.Equal(0, moduleTask.GetTaskMain(next)!.taskSubs![0].current);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(5, 2)]
    public void What_lies_in_the_bag_counts_but_one_is_left_to_make(int planks, int counted)
    {
        Enter("new");
        for (int task = 1001; task < 1005; task++) Finish(task);
        // The planks must be in the bag before 1005 is paid, since that opens 1006 and sets what
        // its goal begins with. Five planks count as 2, which leaves one to make.
        Account.Give("1301", planks);
        Finish(1005);
        Assert.Equal(counted, moduleTask.GetTaskMain(1006)!.taskSubs![0].current);
    }

    [Fact]
    public void Gems_end_a_goal_for_the_price_that_was_shown()
    {
        Enter("new");
        for (int task = 1001; task < 1006; task++) Finish(task);
        Account.Give(QMConfig.ITEM_SUPERMONEY, 20);
        // One plank is made first, so the price expected below is the one for a current count of
        // 1.
        Do(Deeds.Produce, "1301");
        var row = moduleTpl.GetTaskSubTpl(10061)!;
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        // Both requests are on their way before either is answered, yet the price may be taken
        // once only. ToArray starts them and keeps Until from sending more.
        var twice = Enumerable.Range(0, 2).Select(_ => moduleTask.FinishSubTaskByCost(1006, 10061)).ToArray();
        Until(() => twice.All(static request => request.IsCompleted));
        Assert.Equal((gems - TaskRules.FinishPrice(row, 1), true),
            (Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), TaskLists.IsDoneTask()));
        var late = moduleTask.FinishSubTaskByCost(1006, 10061); // agreed to when it is done already
        Until(() => late.IsCompleted);
        Assert.DoesNotContain(ServerLog, static line => line.Contains("taskSubFinish", StringComparison.Ordinal));
    }

    /// <summary>
    /// The rows fit a price of missing pieces times cost: for the mine (3 - 1) * 1 = 2. Producing
    /// takes one gem off, 5 * 2 - 1 = 9, and where that would leave 1 * 1 - 1 = 0, the price stays
    /// at 1.
    /// </summary>
    [Theory]
    [InlineData("produce", 5, 0, 2, 9)] // what is being made counts for one already
    [InlineData("mine", 3, 1, 1, 2)]
    [InlineData("produce", 3, 2, 1, 1)] // never for nothing
    public void Finishing_has_its_price(string logic, int count, int current, int cost, int gems) =>
        Assert.Equal(gems, TaskRules.FinishPrice(new() { logic = logic, count = count, speedCost = cost }, current));

    [Fact]
    public void Goals_of_a_group_stand_together_and_what_is_done_goes_last()
    {
        Enter();
        Do(Deeds.EnterMap, "301", map: "301");
        Do(Deeds.Produce, "5241", 3, "301");
        Do(Deeds.Produce, "5242", 5, "301");
        var groups = moduleTask.GetTaskSubByGroup(moduleTpl.GetTaskScoreTpl("3019")!, out var points);
        // Each string is one group with its goals in the order shown. What is done sinks twice:
        // 301901 goes behind 301902 within their group, and 301903, alone in its group, goes
        // behind all the others.
        Assert.Equal(["301902 301901", "301904 301905", "301906", "301907 301908", "301903"],
            groups.Select(static group => string.Join(' ', group)));
        Assert.Equal([30, 20], points[0]);
        Assert.Equal((60, true), (moduleTask.GetTaskCurScore(301), moduleTask.HasTaskScoreReward("301")));
    }

    /// <summary>The window of the task shows the same amount that is paid.</summary>
    [Theory]
    [InlineData(9, 200)]
    [InlineData(13, 300)]
    [InlineData(20, 450)]
    public void A_task_may_pay_by_the_level_on_arrival(int level, int gold)
    {
        Enter();
        var info = PlayerMap.Of(Account, "301").Info;
        info.enterLevel = level;
        Account.GrowTo(20); // a new level would bring gold, too
        // The level was changed on the server's side, so it is pushed to the client, which works
        // out the amount to show.
        Account.Push(new RespMapDataUpdate { mapInfo = [info] });
        Do(Deeds.EnterMap, "301", map: "301");
        Finish(30101);
        Finish(30102);
        Assert.Equal(gold, ModuleTask.RewardsOf(moduleTpl.GetTaskMainTpl("30103")!)
            .Single(static reward => reward.rewardId == QMConfig.PRICE_TYPE_MONEY).rewardCount);
        // Read after the first two tasks are paid, so that the difference holds the pay of 30103
        // alone.
        int before = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Finish(30103);
        Assert.Equal(gold, Account.Finance(QMConfig.PRICE_TYPE_MONEY) - before);
    }

    /// <summary>Goals that were left unfinished at an older event don't matter any more.</summary>
    [Fact]
    public void The_goals_of_an_event_are_done_whatever_became_of_others()
    {
        Enter();
        Do(Deeds.EnterMap, "301", map: "301");
        // Map 301 has just been entered and its goals are open; 302 was not entered here and
        // counts as finished, so nothing of it holds the player up.
        Assert.Equal((false, true), (moduleTask.GetFinishActivityScoreTask("301"), moduleTask.GetFinishActivityScoreTask("302")));
    }

    [Fact]
    public void An_event_that_begins_anew_has_all_its_tasks_again()
    {
        Enter();
        Do(Deeds.EnterMap, "301", map: "301");
        Assert.Equal([30101], TaskLists.GetMainTaskList(301).Select(static task => task.Id));
        Finish(30101);
        // Gives the event some points, so that the score of 0 at the end shows a reset.
        Do(Deeds.Produce, "5241", 10, "301");
        Assert.Equal([30102], TaskLists.GetMainTaskList(301).Select(static task => task.Id));

        // A changed enterTime marks a new run of the event; entering the map again then drops its
        // old tasks, score and progress.
        PlayerMap.Of(Account, "301").Info.enterTime += 1;
        Do(Deeds.EnterMap, "301", map: "301");
        Assert.Equal([30101], TaskLists.GetMainTaskList(301).Select(static task => task.Id));
        Assert.Equal((0, 0),
            (moduleTask.GetTaskCurScore(301), TaskLists.GetSubTaskByMainTaskID(TaskLists.GetMainTask(30101)!)[0].CurrentProgress));
    }

    /// <summary>So the player sees every chest open, also one that has waited since the last visit.</summary>
    [Theory]
    [InlineData(0, 15, 15)]
    [InlineData(0, 60, 0)]
    [InlineData(1, 30, 30)]
    [InlineData(1, 60, 20)]
    [InlineData(3, 60, 60)]
    public void The_bar_begins_before_the_first_chest_that_waits(int taken, int score, int start)
    {
        Enter();
        Do(Deeds.EnterMap, "301", map: "301");
        // These goods earn the real score that the chests are claimed with. The score handed to
        // the bar further down is a number of its own.
        Do(Deeds.Produce, "5241", 10, "301");
        Do(Deeds.Produce, "5242", 5, "301");
        for (int chest = 0; chest < taken; chest++)
        {
            Assert.True(Wait(moduleTask.GetScoreTaskReward(3019, chest, null)));
            // The same chest, counted from 0, must not pay a second time.
            Assert.False(Wait(moduleTask.GetScoreTaskReward(3019, chest, null)));
        }
        moduleTask.SetCacheTaskActScore("3019", score, init: true);
        // If no chest waits, the bar begins at the score itself, as with 15, or with 60 once three
        // are taken. If one waits, it begins where the stretch before that chest does: at 0 with
        // none taken, at 20 with one taken.
        Assert.Equal(start, moduleTask.GetCacheTaskActScore("3019"));
    }

    /// <summary>Otherwise a guest would take the wish along when leaving.</summary>
    [Fact]
    public void A_guest_in_town_has_no_wish()
    {
        const string FAVOUR = "5110", PLANKS = "3"; // Bram wants both
        Enter("workshops");
        Step(70); // the break before the first one begins
        for (int i = 0; i < 12; i++)
        {
            // A guest with an errand is in town in each round, which gives the wish for planks
            // twelve chances to turn up wrongly.
            HomeEvents.Begin(Account, "510", FAVOUR);
            Later(4 * 3600);
            Until(static () => moduleTask.GetNpcTaskData() is { status: RespCommon.NPCTaskData.OFFERED }, 5);
            Assert.NotEqual(PLANKS, moduleTask.GetNpcTaskData()!.taskId);
            // Hears the wish out without fulfilling it, so that four hours are enough for the next
            // one to be offered.
            Ask(new ReqNpcTaskOpenStory(moduleTask.GetNpcTaskData()!.taskId));
        }
    }

    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 21)]
    public void Who_has_had_a_wish_lets_others_have_theirs_first(bool isHeard, int hours)
    {
        Enter("workshops");
        Step(70); // the break before the first one begins
        List<string> heard = [];
        for (int i = 0; i < 12; i++)
        {
            // A wish that was heard makes way within 4 hours, one that nobody listened to within
            // 21.
            Later(hours * 3600); // nobody has kept the last one
            Until(static () => moduleTask.GetNpcTaskData() is { status: RespCommon.NPCTaskData.OFFERED }, 5);
            string wish = moduleTask.GetNpcTaskData()!.taskId;
            // Compared before it is added, or the wish would find itself. Any three in a row must
            // therefore differ; in the first round the list is empty and nothing can clash.
            Assert.DoesNotContain(wish, heard.TakeLast(2));
            heard.Add(wish);
            if (isHeard) Ask(new ReqNpcTaskOpenStory(wish));
        }
    }

    [Fact]
    public void New_marks_outlive_a_restart()
    {
        Enter("new");
        Assert.False(TaskLists.IsNewTask()); // what is there at the login is not new
        for (int task = 1001; task <= 1003; task++) Finish(task);
        Assert.True(TaskLists.IsNewTask());
        // Empties the lists in memory, as a restart would, so the mark found below must come from
        // what was stored.
        TaskLists.ClearData();
        TaskLists.LoadNewTasks();
        Assert.True(TaskLists.IsNewTask(1004));
        TaskLists.ClearNewTaskBuffer(1004);
        // Loads again without clearing the lists, to show that the removal of the mark was stored
        // as well.
        TaskLists.LoadNewTasks();
        Assert.False(TaskLists.IsNewTask(1004));
        // Stored text that can't be read must count as no marks at all, and loading it must not
        // throw.
        Preferences.Set($"newTaskList_{moduleUser.userId}", "{nonsense");
        TaskLists.LoadNewTasks();
        Assert.False(TaskLists.IsNewTask());
    }
}
