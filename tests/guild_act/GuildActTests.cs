/*
 * Tests the guild contest from the task board to the race table, on three levels. GuildActTests
 * plays through moduleGuildAct and the views, or speaks to the server through Account; it moves
 * time with Server.World.Ahead and then steps the game so that the client learns of it.
 * GuildContestTests calls the rules for schedule, coins and rival scores as plain functions with
 * fixed numbers. GuildActBoardTests pushes single changed places to the client while a window or a
 * chosen task depends on them.
 */
using Town.Server;
using static Town.ModuleGuildAct;

namespace Town.Tests;

/// <summary>A member of a Circle takes tasks off the board, and the boat moves.</summary>
public sealed class GuildActTests : GameTest
{
    /// <summary>
    /// The request for the board is sent without being awaited, so the 60 steps are what lets the
    /// answer arrive. Tests that use Free or Take build on a filled board and would fail in First
    /// without it.
    /// </summary>
    public GuildActTests() : base(sampleWorld: true)
    {
        Start();
        Enter("regatta");
        moduleGuildAct.RequestActTaskData().Forget();
        Step(60);
    }

    static string Self => moduleUser.userId;

    /// <summary>
    /// Searches the board anew at each use, so after a Take it gives another place than before; a
    /// test that needs the same place twice must keep the result. Tasks with the logic "random" are
    /// passed over, as are those above the player's level. First throws if nothing fits.
    /// </summary>
    RespCommon.RespGuildActWaitTask Free =>
        moduleGuildAct.GetWaitTasks()
            .First(task => task.status == 0 && moduleTpl.GetGuildActivityTaskTpl(task.taskId) is { logic: not "random" } row
                && row.unlockLevel <= moduleUser.GetLevel());

    /// <summary>
    /// Needs a player with no task in hand and a try left, or the first assertion fails. The
    /// template returned is that of the task now held according to the module, not that of the
    /// place chosen on the board.
    /// </summary>
    TplGuildActivityTask Take()
    {
        var wait = Free;
        Assert.True(Wait(moduleGuildAct.GuildStartTask(wait.index, wait.taskId)));
        return moduleGuildAct.GetActData()!.GetTaskTpl()!;
    }

    /// <summary>
    /// Reports the deed on the server's side of the account; the five steps let the client hear of
    /// the progress before the test reads it. Counts add up over several calls.
    /// </summary>
    void Do(TplGuildActivityTask task, int count)
    {
        Account.Did(task.logic, "1", task.targetId, count);
        Step(5);
    }

    [Fact]
    public void Another_Circle_has_a_board_of_its_own()
    {
        Assert.NotEmpty(moduleGuildAct.GetWaitTasks());
        // The question about a free task is left open on purpose: when the player quits, the board
        // empties, and the window must close with it.
        GuildActConfirmView.Show(GuildActConfirmView.Type.StartTask, Free);
        Opened<GuildActConfirmView>();
        var circle = moduleGuild;
        var leaving = circle.ConfirmQuit();
        Assert.Contains("You leave the boat", Opened<MessageView>().txtDesc.Value);
        Tap(Opened<MessageView>().btnOK);
        Assert.True(Wait(leaving));
        Assert.Empty(moduleGuildAct.GetWaitTasks());
        Until(static () => Window<GuildActConfirmView>() is null, 3);
        Assert.True(Wait(circle.GuildCreate("Night Owls", "We are up anyway.", ModuleGuild.DefaultBadge,
            QMConfig.GUILD_STATUS_APPLY, 1, 10, 1)));
        // A new Circle starts with an empty board on the client, so the data is asked for again,
        // just as in the constructor.
        moduleGuildAct.RequestActTaskData().Forget();
        Step(60);
        Assert.NotEmpty(moduleGuildAct.GetWaitTasks());
    }

    [Theory]
    [InlineData(0.25)]
    [InlineData(12)]
    [InlineData(23.5)]
    public void Whoever_plays_around_midnight_sees_how_a_round_has_ended(double hour)
    {
        // With the hour already gone, the three cases lie 144.25, 156 and 167.5 hours into the
        // round. The race lasts six days, or 144 hours, and the next round begins after 168, so
        // they cover the rest between rounds from its first minutes to its last half hour.
        Server.World.Ahead += TimeSpan.FromHours(6 * 24 - 1 + hour); // the round began an hour ago
        Until(static () => moduleGuildAct.IsRewardValid(), 10);
        Assert.NotNull(Wait(moduleGuildAct.GuildGetActivityGroupRankReward()));
    }

    [Fact]
    public void A_task_is_taken_done_and_paid()
    {
        Assert.Equal((SeasonStatus.Active, 2, JoinStatus.Joined),
            (moduleGuildAct.GetSeasonStatus(), moduleGuildAct.GetActIndex(), moduleGuildAct.GetJoinStatus()));
        int index = Free.index;
        var task = Take();
        Assert.True(moduleGuildAct.HasReceivedTask());
        Assert.False(moduleGuildAct.HasWaitTask(index));
        Assert.Equal(Self, moduleGuildAct.GetRecvTasks()[0].playerId);

        // One short of the target the task must bring nothing, even when the pay is asked for. The
        // next 5 take the count to targetNum + 4, so overshooting the target must count as done
        // too.
        Do(task, task.targetNum - 1);
        Assert.False(moduleGuildAct.HasTaskReward());
        Assert.False(Wait(moduleGuildAct.GuildFinishTask()));
        Do(task, 5);
        Assert.True(moduleGuildAct.HasTaskReward());

        // Both values are read before the pay is fetched, since the checks below compare
        // differences. The expected coins come from the server's own rule, which adds the bonus
        // for tasks of the season.
        int coins = moduleGuildAct.GetActCoin(), score = Wait(moduleGuildAct.GetGuildScore());
        Assert.True(Wait(moduleGuildAct.GuildFinishTask()));
        Step(5);
        Assert.Null(moduleGuildAct.GetActDataForHUD()); // it is paid, and has left the menu
        Assert.Equal(score + task.score, Wait(moduleGuildAct.GetGuildScore()));
        Assert.Equal(coins + GuildContest.CoinsOf(task, moduleGuildAct.GetActTpl()), moduleGuildAct.GetActCoin());
        Assert.Equal(task.score, moduleGuildAct.GetActData()!.score);
        Assert.Equal(task.score, Wait(moduleGuildAct.GuildGetTaskStatistics())!.Single(row => row.playerId == Self).score);
        Assert.Equal(QMConfig.GUILD_ACT_LOG_TYPE_DONE, moduleGuildAct.GetTaskLogs()[0].type);
        Assert.False(moduleGuildAct.HasReceivedTask());
    }

    [Fact]
    public void Until_the_board_has_come_no_task_is_offered()
    {
        Restart();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("regatta");
        // Holds back the answer with the whole board, so that the single pushed task arrives
        // first. The short wait in Never lies well inside this delay; after it, more than one card
        // proves that the full board has come and not just the pushed row.
        Server.Faults.Next("guildGetActivityTaskData", Fault.Late(5));
        GuildActView.Show((int)GuildActView.Tab.Task);
        var page = Opened<GuildActView>().tabPages[(int)GuildActView.Tab.Task].Get<GuildActPageTask>()!;
        Assert.Empty(moduleGuildAct.GetWaitTasks());
        Assert.False(page.taskDetail.panelDetail.ActiveSelf);
        Account.Guild!.Show(new RespGuildGetActivityTaskData { taskList = [new() { index = 3, taskId = "1" }] });
        Never(() => Cards() > 0 || page.taskDetail.panelDetail.ActiveSelf, 0.5f); // one task isn't a board
        Until(() => Cards() > 1, 10);
        Assert.False(page.taskDetail.panelDetail.ActiveSelf);

        int Cards() => page.scrollTask.Node.All<GuildActItemTaskInfo>().Count(static card => card.Node.Active);
    }

    [Fact]
    public void Whoever_gets_into_the_boat_before_an_open_window_sees_the_board()
    {
        Restart();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("regatta");
        // The player is first marked as outside the boat, so the window opens without a board. The
        // second push must make the client load the board by itself, as nothing here asks for it.
        Account.Push(new RespGuildUpdateActivityData { status = QMConfig.GUILD_ACT_JOIN_STATUS_NOTJOIN });
        Step(5);
        GuildActView.Show((int)GuildActView.Tab.Task);
        Opened<GuildActView>();
        Account.Push(new RespGuildUpdateActivityData { status = QMConfig.GUILD_ACT_JOIN_STATUS_JOINED });
        Until(static () => moduleGuildAct.GetWaitTasks().Count > 0, 5);
    }

    [Fact]
    public void Whoever_comes_in_with_a_finished_task_sees_his_pay()
    {
        var task = Take();
        Do(task, task.targetNum);
        GuildActView.Show((int)GuildActView.Tab.Auto);
        Opened<ClaimRewardsView>();
        Assert.IsType<ClaimRewardsView>(GUIManager.Instance.OverMap.First()); // above the window
    }

    /// <summary>The window is made quickly the second time, while the menu still makes way for it.</summary>
    [Fact]
    public void The_boathouse_stays_open_while_its_board_is_explained()
    {
        LoadMap(1);
        GUIManager.Instance.ShowMainMenu();
        Step(60);
        // Status 1 keeps the first opening free of the story, so the window has been made once
        // before the real test. Setting it back to 0 lets the second opening start the story, and
        // the window must still be there 120 steps later.
        moduleGuildAct.SetStoryStatus(StoryIdForFirstOpen, 1);
        GuildActView.Show((int)GuildActView.Tab.Task);
        Opened<GuildActView>().Hide();
        Step(60);
        moduleGuildAct.SetStoryStatus(StoryIdForFirstOpen, 0);
        GuildActView.Show((int)GuildActView.Tab.Task);
        Until(static () => StoryDataManager.Instance.IsCurrentStoryPlaying(), 10);
        Step(120);
        Opened<GuildActView>();
    }

    [Fact]
    public void Chests_that_fall_due_while_the_player_looks_at_them_open()
    {
        // Four finished tasks give the player a score of his own, without which there might be no
        // chest to open.
        for (int i = 0; i < 4; i++)
        {
            var task = Take();
            Do(task, task.targetNum);
            Assert.True(Wait(moduleGuildAct.GuildFinishTask()));
        }
        GuildActRewardView.Show(-1);
        var chests = Opened<GuildActRewardView>();
        // Each pass checks that the chests are still shut and then jumps one second past the next
        // key time. The first pass checks during the race and the second during the ranking; the
        // chests open after the jump into Settle.
        foreach (var stage in (SeasonStatus[])[SeasonStatus.Ranking, SeasonStatus.Settle])
        {
            Assert.False(chests.rewardMask.ActiveSelf);
            Server.World.Ahead += TimeSpan.FromSeconds(moduleGuildAct.GetNextKeyTime() - Account.Now + 1);
            Until(() => moduleGuildAct.GetSeasonStatus() == stage, 5);
        }
        Until(() => chests.txtCollect.Value == UtilsFunc.I18n("ui.guild.act.match.reward.click"), 20);
        Assert.False(moduleGuildAct.HasScoreReward());
    }

    [Fact]
    public void Nobody_gives_up_a_task_that_is_done_by_now()
    {
        var task = Take();
        // The question is opened while the task is unfinished, and the task is done before the
        // answer. A yes at that point must leave the reward in place, as the player would
        // otherwise lose what he has earned.
        GuildActConfirmView.Show(GuildActConfirmView.Type.DeleteTask, moduleGuildAct.GetRecvTasks()[0]);
        var question = Opened<GuildActConfirmView>();
        Do(task, task.targetNum);
        Tap(question.btnRed);
        Assert.True(moduleGuildAct.HasTaskReward());
    }

    /// <summary>Another member was quicker, or the round is over.</summary>
    [Theory]
    [InlineData(GuildActConfirmView.Type.SpeedTask)]
    [InlineData(GuildActConfirmView.Type.BuyTaskTimes)]
    public void A_late_yes_to_gems_costs_nothing(GuildActConfirmView.Type question)
    {
        // With this setting on, a second window asks about the price. The test needs it, because
        // the offer goes stale between the first yes and the second.
        SettingManager.Instance.CurGemCostTips = true;
        var place = Free;
        // Deleting the task leaves an empty place that has to wait for a new one, which is what
        // there is to speed up. The place is looked up again by index, as the free task read
        // earlier no longer describes it.
        Assert.True(Wait(moduleGuildAct.GuildDeleteTask(place.index, place.taskId)));
        Step(5);
        GuildActConfirmView.Show(question, moduleGuildAct.GetWaitTasks().Find(wait => wait.index == place.index));
        Tap(Opened<GuildActConfirmView>().btnBuy);
        var price = Opened<CostGemConfirmView>();
        if (question == GuildActConfirmView.Type.SpeedTask) Assert.True(Wait(moduleGuildAct.GuildSpeedTask(place.index, 0)));
        else
        {
            Server.World.Ahead += TimeSpan.FromDays(6);
            Until(static () => moduleGuildAct.GetSeasonStatus() != SeasonStatus.Active, 5);
        }
        // Gems are counted after the offer has gone stale, so the comparison covers the late yes
        // alone. Unchanged gems could also come from a refusal by the server, so the log is
        // checked as well: the client must not send the request.
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        Tap(price.btn_ok);
        Step(30);
        Assert.Equal(gems, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Assert.DoesNotContain(ServerLog, static line => line.Contains("refused", StringComparison.Ordinal));
    }

    /// <summary>The question stays open, as the task is still there.</summary>
    [Fact]
    public void A_task_that_somebody_reserves_before_it_is_deleted_stays()
    {
        var neighbour = Townspeople.Neighbour(Server.World, Townspeople.MAN);
        HabitAttribute.Run(neighbour); // takes a task: only then can he reserve another
        // With this role, and a task of his own in hand, the neighbour may reserve a place. He
        // does so after the player's question has opened, so the player says yes to deleting a
        // task that was free when he was asked. The request does go out here, and the server
        // answers TOO_LATE.
        neighbour.Membership.role = QMConfig.GUILD_ROLE_ELITE;
        Step(5);
        var task = Free;
        GuildActConfirmView.Show(GuildActConfirmView.Type.DeleteTask, task);
        Ask(neighbour, new ReqGuildRetainTask(task.index, task.taskId));
        Step(5);
        Tap(Opened<GuildActConfirmView>().btnRed);
        Step(5);
        Assert.Contains(ServerLog, static line => line.Contains(ErrorCodes.Describe(ErrorCodes.TOO_LATE), StringComparison.Ordinal));
        Assert.Equal(task.taskId, moduleGuildAct.GetWaitTasks().Find(place => place.index == task.index)?.taskId);
    }

    [Fact]
    public void Nobody_takes_two_at_once_or_more_than_are_his()
    {
        Take();
        var next = Free;
        Assert.False(Wait(moduleGuildAct.GuildStartTask(next.index, next.taskId)));
        // Giving a task up doesn't return the try. If three were allowed, the loop would check
        // counts 1 and 2, take the third task and stop with it in hand.
        for (int taken = 1; moduleGuildAct.HasRecvCount(); taken++)
        {
            Assert.Equal(taken, moduleGuildAct.GetTaskRecvCount());
            Assert.True(Wait(moduleGuildAct.GuildCancelTask()));
            Take();
        }
        // Gives the last task up first, so that the refusal below is due to the used-up tries and
        // not to a task still in hand.
        Assert.True(Wait(moduleGuildAct.GuildCancelTask()));
        next = Free;
        Assert.False(Wait(moduleGuildAct.GuildStartTask(next.index, next.taskId)));
    }

    [Fact]
    public void A_kept_task_waits_for_whoever_works_on_another()
    {
        var first = Free;
        // Without a task in hand the player can't reserve one, so this is refused; after Take the
        // same kind of request succeeds.
        Assert.False(Wait(moduleGuildAct.GuildRetainTask(first.index, first.taskId)));
        Take();
        var kept = Free;
        Assert.True(Wait(moduleGuildAct.GuildRetainTask(kept.index, kept.taskId)));
        Step(5);
        Assert.Equal(kept.taskId, moduleGuildAct.GetReservedTaskId());
        Assert.True(Wait(moduleGuildAct.GuildCancelRetainTask(kept.index)));
        Step(5);
        Assert.Equal("", moduleGuildAct.GetReservedTaskId());
        // Once a reservation has been given up, that place can't be reserved by this player again.
        // The client's own check and the server's answer have to agree on it.
        Assert.False(moduleGuildAct.CanReserveIndex(kept.index));
        Assert.False(Wait(moduleGuildAct.GuildRetainTask(kept.index, kept.taskId)));
    }

    [Fact]
    public void Whoever_leaves_the_circle_leaves_the_boat_until_he_is_back()
    {
        var task = Take();
        Do(task, task.targetNum);
        Assert.True(Wait(moduleGuildAct.GuildFinishTask()));
        // A second task is in hand when the player leaves, so two things are tested at once: the
        // score of the first outlives the way out and back, while the second is laid down.
        Take();
        var guild = Account.Guild!;
        guild.Remove(Account);
        guild.Add(Account);
        var row = Account.Ask(new ReqGuildGetTaskStatistics()).data!.Single(static row => row.playerId == Self);
        Assert.Equal((task.score, QMConfig.GUILD_ACT_JOIN_STATUS_JOINED), (row.score, row.status));
        Assert.False(IsAtWork(Self));
    }

    /// <summary>
    /// Asks the server for its list of tasks in progress instead of reading the module, so it works
    /// for neighbours as well as for the player.
    /// </summary>
    bool IsAtWork(string who) => Account.Ask(new ReqGuildGetActivityTaskData()).taskings.Any(row => row.playerId == who);

    [Fact]
    public void A_neighbour_who_leaves_the_circle_lays_his_task_down()
    {
        var neighbour = Townspeople.Neighbour(Server.World, Townspeople.MAN);
        HabitAttribute.Run(neighbour);
        // Makes sure that the neighbour's habit really took a task, or the check after his leaving
        // would prove nothing.
        Assert.True(IsAtWork(neighbour.Id));
        neighbour.Guild!.Remove(neighbour);
        Assert.False(IsAtWork(neighbour.Id));
    }

    [Fact]
    public void What_was_done_is_paid_when_its_rower_leaves()
    {
        // The task is finished but its pay not fetched. Quitting must pay it out, by the same rule
        // as a fetch by hand.
        var task = Take();
        Do(task, task.targetNum);
        int coins = moduleGuildAct.GetActCoin();
        Ask(new ReqGuildQuit());
        Step(5);
        Assert.Equal(coins + GuildContest.CoinsOf(task, moduleGuildAct.GetActTpl()), moduleGuildAct.GetActCoin());
    }

    [Fact]
    public void What_was_done_counts_when_the_round_ends()
    {
        var task = Take();
        Do(task, task.targetNum);
        // 143.1 hours after a start one hour into the round make 144.1, six minutes past the end
        // of the six-day race. The finished task has not been handed in, yet its score must stand
        // in the entry at 1, which belongs to round 2.
        Server.World.Ahead += TimeSpan.FromHours(6 * 24 - 0.9);
        Ask(new ReqGetFinanceData());
        Step(120);
        Assert.Equal(SeasonStatus.Ranking, moduleGuildAct.GetSeasonStatus());
        Assert.Equal(task.score, Wait(moduleGuildAct.GuildGetAllActivityData())![1].score);
        Assert.Null(moduleGuildAct.GetActDataForHUD());
    }

    /// <summary>A round is under way before and after, so the stage alone doesn't show that another one has begun.</summary>
    [Fact]
    public void Whoever_slept_from_one_round_into_the_next_begins_it_with_all_his_tasks()
    {
        // Uses up one try, so that the count of 0 at the end shows a reset and not a player who
        // never took a task.
        Take();
        Assert.True(Wait(moduleGuildAct.GuildCancelTask()));
        Server.World.Ahead += TimeSpan.FromDays(7);
        Ask(new ReqGetFinanceData());
        Step(120);
        Assert.Equal((SeasonStatus.Active, 3, 0),
            (moduleGuildAct.GetSeasonStatus(), moduleGuildAct.GetActIndex(), moduleGuildAct.GetTaskRecvCount()));
    }

    [Fact]
    public void Rivals_are_of_the_own_class_and_others_in_each_round()
    {
        string[] first = Rivals();
        Assert.Equal(14, first.Length);
        // The class of a rival is its guild level, which must equal that of the player's own.
        // Fourteen rivals and the own boat make up a group of fifteen.
        Assert.All(first, rival => Assert.Equal(moduleGuild.GetGuildLevel(), Wait(moduleGuild.CacheGetGuildInfo(rival))!.guildInfo.level));
        Server.World.Ahead += TimeSpan.FromDays(7);
        // Both lists are sorted, so the same rivals in another order would still count as equal
        // and fail the test.
        Assert.NotEqual(first.Order(), Rivals().Order());

        string[] Rivals() =>

        [
            .. Ask(new ReqGuildGetActivityGroupRankData()).data!.Select(static row => row.guildId)
                .Where(static id => id.StartsWith("far-", StringComparison.Ordinal))
        ];
    }

    [Fact]
    public void A_friend_who_gets_in_late_brings_no_rival_forward()
    {
        // Ids and scores are compared in order, so a newcomer may change neither who races nor how
        // far any boat has come.
        var before = Race();
        var friend = Server.World.Open("circle#2");
        Account.Guild!.Add(friend);
        Assert.Equal(before, Race());
        Assert.Equal(1, Ask(friend, new ReqGuildGetActivityData()).status);

        (string Guild, int Score)[] Race() =>
            [.. Ask(new ReqGuildGetActivityGroupRankData()).data!.Select(static row => (row.guildId, row.score))];
    }

    [Fact]
    public void A_neighbour_rows_along()
    {
        int before = Wait(moduleGuildAct.GuildGetTaskStatistics())!.Sum(static row => row.score);
        // Two passes of two days reach hour 97 of the round, well before the race ends at 144, so
        // what the neighbour does still counts.
        for (int i = 0; i < 2; i++)
        {
            HabitAttribute.Run(Townspeople.Neighbour(Server.World, Townspeople.POSY));
            Server.World.Ahead += TimeSpan.FromDays(2);
            Step(70);
        }
        Assert.True(Wait(moduleGuildAct.GuildGetTaskStatistics())!.Sum(static row => row.score) > before);
    }

    [Fact]
    public void A_race_isn_t_won_before_the_player_rows()
    {
        // 120 hourly passes end at hour 121, with the race still on. Every neighbour gets a turn
        // in each pass while the player does nothing, which is the most the others can do for the
        // boat here; it still must not lead.
        for (int hour = 0; hour < 5 * 24; hour++)
        {
            Server.World.Ahead += TimeSpan.FromHours(1);
            Step(65); // the board is filled up
            for (int who = 0; who < Townspeople.NeighbourCount; who++) HabitAttribute.Run(Townspeople.Neighbour(Server.World, who));
        }
        Assert.NotEqual(Account.Guild!.Id, Ask(new ReqGuildGetActivityGroupRankData()).data![0].guildId);
    }
}

/// <summary>The rules of a season, without a game.</summary>
public sealed class GuildContestTests
{
    const int START = 1_000_000;

    /// <summary>
    /// Round length is runTime + sleepTime = 5400, because rankTime is the first part of the sleep
    /// and not added to it. Three rounds therefore end at 16200.
    /// </summary>
    static readonly TplGuildActivity Season = new() { runTime = 3600, rankTime = 600, sleepTime = 1800, times = 3 };

    /// <summary>
    /// Progress is round * 10 + stage. At 5400 the second round starts, giving 21, and its race
    /// lasts until 5400 + 3600 = 9000. At 4200 the ranking is over and 13 holds until the round
    /// ends at 5400. From 16200 on the last round stays at 34.
    /// </summary>
    [Theory]
    [InlineData(0, 11, 3600)]
    [InlineData(3600, 12, 4200)]
    [InlineData(4200, 13, 5400)]
    [InlineData(5400, 21, 9000)]
    [InlineData(16199, 33, 16200)]
    [InlineData(16200, 34, 19800)]
    public void Rounds_follow_the_clock(int after, int progress, int next)
    {
        var run = new RespCommon.OperationScheduleData { status = ActivityState.RUNNING, startTime = START };
        Assert.Equal((progress, START + next), GuildContest.At(run, Season, START + after));
    }

    /// <summary>
    /// Here the status outweighs the clock: an ended run gives 34 even at its start time, with
    /// showEndTime as the next moment. A pending one gives stage 4 of round 0 until it starts, and
    /// a missing template gives zeros.
    /// </summary>
    [Fact]
    public void Before_and_after_the_boats_rest()
    {
        Assert.Equal((4, START), GuildContest.At(new() { status = ActivityState.PENDING, startTime = START }, Season, START - 9));
        Assert.Equal((34, START + 9),
            GuildContest.At(new() { status = ActivityState.ENDED, showEndTime = START + 9 }, Season, START));
        Assert.Equal(default, GuildContest.At(new() { status = ActivityState.RUNNING, startTime = START }, null, START));
    }

    /// <summary>
    /// Grouping takes place in the 600 before a round, both ends excluded: -600 and 0 are outside,
    /// -599 inside. 5399 is one before the second round at 5400, so the rule repeats with the
    /// rounds.
    /// </summary>
    [Theory]
    [InlineData(-601, false)]
    [InlineData(-600, false)]
    [InlineData(-599, true)]
    [InlineData(0, false)]
    [InlineData(5399, true)]
    public void Groups_are_drawn_up_before_each_round(int after, bool isGrouping) =>
        Assert.Equal(isGrouping, GuildContest.IsGrouping(START, Season, 600, START + after));

    /// <summary>
    /// Half of 3 on top makes 4.5, which is cut down to 4; a task outside the season keeps its 3.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 3)]
    [InlineData(1, 3, 4)]
    public void Tasks_of_the_season_bring_half_as_much_again(int season, int coins, int paid) =>
        Assert.Equal(paid, GuildContest.CoinsOf(new() { season = season, goodsItemNum = coins }, new() { seasonTaskBonus = 50 }));

    /// <summary>
    /// Walks from one announced moment to the next, as a client does that sleeps in between. Each
    /// moment must lie ahead, or the walk would stand still, and samples 97 apart must show the
    /// same progress until then. Four round lengths against three rounds take the walk into the
    /// time after the last one.
    /// </summary>
    [Fact]
    public void Whoever_looks_only_when_told_to_misses_nothing()
    {
        var run = new RespCommon.OperationScheduleData { status = ActivityState.RUNNING, startTime = START };
        for (int now = START; now < START + 4 * Season.RoundTime();)
        {
            var (progress, next) = GuildContest.At(run, Season, now);
            Assert.True(next > now);
            for (int between = now; between < next; between += 97) Assert.Equal(progress, GuildContest.At(run, Season, between).Progress);
            now = next;
        }
    }

    /// <summary>
    /// Follows 500 rivals through six days with a fixed seed, so a failure can be repeated. The own
    /// score starts at 0 and grows after each check, by less than 150 a day for each player. A
    /// rival's score may not fall below its last value, nor lag more than 1510 behind or lead by
    /// more than 1500.
    /// </summary>
    [Fact]
    public void Rivals_only_come_forward_and_stay_in_sight()
    {
        var random = new System.Random(4);
        for (int i = 0; i < 500; i++)
        {
            uint chance = (uint)random.NextInt64(uint.MaxValue);
            int players = random.Next(1, 13), own = 0, before = 0;
            for (int day = 1; day <= 6; day++, own += random.Next(900 * players / 6))
            {
                int now = FarGuilds.ScoreOf(chance, tasks: 7 * players, day / 6.0, own);
                Assert.InRange(now, Math.Max(before, own - 1510), own + 1500);
                before = now;
            }
        }
    }
}

/// <summary>The task board, while others take tasks from it.</summary>
public sealed class GuildActBoardTests() : MenuTest("regatta")
{
    [Fact]
    public void Nobody_is_asked_about_a_task_that_another_member_has_taken()
    {
        GuildActView.Show((int)GuildActView.Tab.Task);
        Opened<GuildActView>();
        Until(static () => moduleGuildAct.GetWaitTasks().Count > 4);
        var task = moduleGuildAct.GetWaitTasks()[3];
        var other = moduleGuildAct.GetWaitTasks()[4];
        GuildActConfirmView.Show(GuildActConfirmView.Type.DeleteTask, task);
        Opened<GuildActConfirmView>();
        // The other task goes first, as the window must outlive a change that doesn't concern it.
        // Were the shown task taken first, the window would be closed already and this could not
        // be seen.
        Take(other);
        Assert.NotNull(Window<GuildActConfirmView>());
        Take(task);
        Assert.Null(Window<GuildActConfirmView>());

        // Imitates another member's move: the place stays on the board with an empty taskId and a
        // waiting time of 60, and the list holds just this one changed place. The steps let the
        // client react before the caller looks.
        void Take(RespCommon.RespGuildActWaitTask place)
        {
            var empty = new RespCommon.RespGuildActWaitTask
            {
                index = place.index, taskId = "", status = QMConfig.GUILD_ACT_TASK_STATUS_DELETE, time = Account.Now + 60
            };
            Account.Guild!.Show(new RespGuildGetActivityTaskData { taskList = [empty] });
            Step(60);
        }
    }

    [Fact]
    public void A_double_click_on_the_way_to_a_task_leaves_the_hand_that_shows_it()
    {
        CloseWindows();
        Account.Push(new RespGuildUpdateActivityData { taskId = "3009", logicTaskId = "3009", time = Account.Now + 3600 });
        Step(5);
        Tap(Scene.Find("btn_more_events")!);
        var entry = Scene.AllRoots.SelectMany(static root => root.All<GuildActItemTaskEntry>()).First();
        Tap(entry.Node);
        // The place of the button is worked out once, before the first click, so the second click
        // lands on whatever lies there by then. It must not take away the arrow that guides the
        // player.
        DoubleClick(Hand.PlaceOf(entry.tips.btnGo)!.Value, gap: 22);
        Step(120);
        Assert.NotNull(GuideArrow.Target);
    }

    [Fact]
    public void A_chosen_task_stays_chosen_while_neighbours_change_the_board()
    {
        GuildActView.Show((int)GuildActView.Tab.Task);
        var page = Opened<GuildActView>().tabPages[(int)GuildActView.Tab.Task].Get<GuildActPageTask>()!;
        Until(static () => moduleGuildAct.GetWaitTasks().Count > 4);
        page.SetSelectedData(moduleGuildAct.GetWaitTasks()[4]);
        var random = new System.Random(7);
        // The ids are copied once and then dealt out at random, so one task may lie in two places.
        // The choice must therefore hang on the place and not on the id.
        string[] tasks = [.. moduleGuildAct.GetWaitTasks().Select(static task => task.taskId)];
        for (int i = 0; i < 120; i++)
        {
            var place = new RespCommon.RespGuildActWaitTask
            {
                index = random.Next(tasks.Length), taskId = tasks[random.Next(tasks.Length)]
            };
            if (random.Next(4) == 0)
            {
                place.taskId = "";
                place.status = QMConfig.GUILD_ACT_TASK_STATUS_DELETE;
                place.time = Account.Now + 60;
            }
            Account.Guild!.Show(new RespGuildGetActivityTaskData { taskList = [place] });
            Step(20);
            // Place 4 gets new tasks or is emptied now and then, but remains the chosen one. The
            // panel for speeding up must be shown exactly while that place has no task.
            Assert.Equal(("waitTask@4", moduleGuildAct.GetWaitTasks()[4].taskId == ""),
                (page.GetSelectedHash(), page.taskDetail.panelSpeed.ActiveSelf));
        }
    }
}
