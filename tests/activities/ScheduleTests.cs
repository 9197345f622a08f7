using Town.Server;

namespace Town.Tests;

/// <summary>What the client knows of the server's calendar.</summary>
public sealed class ScheduleTests : MenuTest
{
    public ScheduleTests() : base("tuesday") { }

    /// <summary>So there is news for players who come for ten minutes a day. Sales don't count, nor does the attic, which is always
    /// open.</summary>
    [Fact]
    public void Something_begins_on_every_day()
    {
        const int LEVEL = 10, ROUND = 7 * DAY;
        for (int day = 0; day < 28; day++)
        {
            Server.World.Ahead += TimeSpan.FromDays(1);
            var somebody = Townspeople.Of(Server.World, 7);
            Assert.Contains(ScheduleRequests.Running(somebody),
                run => run.status == ActivityState.RUNNING && run.actTpl is { } row && row.minLevel <= LEVEL
                    && row.logic != QMConfig.LOGIC_ACTIVITY_PAYPREFERENTIAL && run.actId != "map201" && somebody.Now >= run.startTime
                    && (somebody.Now - run.startTime) % (row.logic == QMConfig.LOGIC_ACTIVITY_GUILDACT ? ROUND : int.MaxValue) < DAY);
        }
    }

    /// <summary>Players who share a town make its ranking longer, so the last prize is for everybody from there on.</summary>
    [Fact]
    public void Every_place_in_a_contest_has_its_prize()
    {
        var contests = Account.Tables.Sorted<TplAct>()
            .SelectMany(static row => new[] { row.ranks, row.groupRanks }).OfType<RespCommon.ActRankRewardTpl>().ToArray();
        Assert.NotEmpty(contests);
        foreach (var contest in contests)
        {
            int next = 1;
            foreach (var band in contest.list)
            {
                Assert.Equal(next, band.start);
                next = band.end + 1;
            }
            Assert.True(next > 900, $"{contest.id} ends at {next}");
        }
    }

    /// <summary>Whatever the server has sent, and in whichever order, the client then knows the same events as the server.</summary>
    [Fact]
    public void Follows_the_calendar_through_two_months()
    {
        for (int i = 0; i < 180; i++)
        {
            Server.World.Ahead += TimeSpan.FromHours(8);
            Step(70);
            Assert.Equal(ScheduleRequests.Running(Account).Select(static run => (run.scheduleId, run.status)).Order(), Known().Order());
        }
        Assert.NotEmpty(Known());

        static List<(string, int)> Known() =>
            [.. moduleActivity.GetUpdateOperationScheduleData().Values.Select(static run => (run.scheduleId, run.status))];
    }

    /// <summary>Most players have cleared them all before the procession begins, and maples don't grow back.</summary>
    [Fact]
    public void The_procession_leads_to_something_to_clear_when_the_maples_are_gone()
    {
        const string MAPLE = "35241";
        LoadMap(301);
        Account.BeginAct("3650");
        Account.ChangeStamina(500);
        foreach (var maple in PlayerMap.Of(Account, "301").Objects.Where(static thing => thing.resourceId == MAPLE).ToArray())
            Ask(Clearing("301", maple.itemId, maple.leftCost));
        Step(120);
        ActivityView.Show("3650");
        var goals = Opened<ActivityView>().Node;
        Until(() => goals.All<ActivityBordItem>().Exists(static goal => goal.describe.Value == UtilsFunc.I18n("activity.todo.3650.1")), 5);
        Step(60);
        Tap(goals.All<ActivityBordItem>().Find(static goal => goal.describe.Value == UtilsFunc.I18n("activity.todo.3650.1"))!.help_btn);
        Until(static () => GuideArrow.Target is ResourceGameObject, 5);
    }

    [Fact]
    public void A_push_changes_only_what_it_names()
    {
        string id = moduleActivity.GetScoreActivityScheduleId("Marathon");
        var run = moduleActivity.GetOperationSchedeleDataByScheduleId(id)!;
        int end = run.endTime;
        var row = run.actTpl;
        Push(new() { scheduleId = id, status = ActivityState.RUNNING, order = 7 });
        Assert.Equal((end, 7, row), (run.endTime, run.order, run.actTpl));
        Push(new() { scheduleId = id, status = ActivityState.OVER });
        Assert.Null(moduleActivity.GetOperationSchedeleDataByScheduleId(id));
        Assert.Equal(0, moduleActivity.GetRemainTime(id));
    }

    [Fact]
    public void What_runs_comes_first_by_its_end_then_what_is_announced()
    {
        foreach (var known in moduleActivity.GetUpdateOperationScheduleData().Values.ToArray())
            Push(new() { scheduleId = known.scheduleId, status = ActivityState.OVER });
        Add("soon", ActivityState.PENDING, start: 100, end: 900);
        Add("long", ActivityState.RUNNING, start: 0, end: 9 * DAY);
        Add("short", ActivityState.RUNNING, start: 0, end: DAY);
        Add("hidden", ActivityState.RUNNING, start: 0, end: DAY, notShow: 1);
        Add("old", ActivityState.ENDED, start: 0, end: 1);
        Assert.Equal(["short", "long", "soon"],
            moduleActivity.GetActivityInfoList(includeNotShow: false).Select(static run => run.scheduleId));
    }

    /// <summary>The bell rings until the player has looked, and again when something has changed.</summary>
    [Fact]
    public void The_street_of_doors_opens_one_at_a_time()
    {
        Assert.True(moduleActivity.GetShowBell());
        ActivityView.Show("3600");
        var street = Opened<ActivityView>();
        Assert.False(moduleActivity.GetShowBell());
        Step(80);
        var door = street.scrollRect.CellOf(0)!.Get<ActivityTotalItem>()!;
        Assert.Equal((ActivityView.OPEN, true, false), (door.Node.Rect.Width, door.item2.Node.ActiveSelf, door.item1.Node.ActiveSelf));
        Tap(door.spread_in);
        Tap(door.item2.Node); // ignored, as the door is already moving
        Step(80);
        Assert.Equal((ActivityView.CLOSED, false), (door.Node.Rect.Width, door.item2.Node.ActiveSelf));
    }

    /// <summary>Even the last one, though the street grows longer while it opens.</summary>
    [Fact]
    public void A_door_opens_in_full_view()
    {
        ActivityView.Show();
        var street = Opened<ActivityView>();
        int last = street.scrollRect.Count - 2; // after it comes only the card "more to come"
        street.scrollRect.Position = Vector2.UnitX;
        street.SetOpen(last, go: false).Forget();
        Step(80);
        Assert.Equal((last - 1, last + 1), street.scrollRect.InSight); // something can be seen on either side of it
    }

    void Add(string id, int status, int start, int end, int notShow = 0) => Push(new()
    {
        scheduleId = id, actId = id, status = status, startTime = Account.Now + start, endTime = Account.Now + end,
        showEndTime = Account.Now + end, actTpl = new() { nameId = id, logic = "Test", notShow = notShow }
    });

    void Push(RespCommon.OperationScheduleData data)
    {
        Account.Push(new RespOprationData { data = data });
        Step(3);
    }
}
