/*
 * Plays daily tasks through moduleDailyTask and DailyTaskView against a server whose clock the
 * tests push forward with Server.World.Ahead. Deeds are recorded on the account, the client hears
 * of them while Until or Step runs frames, and claims go back as requests. Moving the clock by a
 * day changes the list, so whatever a test needs from the old list has to be read before that. Two
 * tests ask the server side directly, because they are about which tasks are chosen or what the
 * letter pays.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The Mayor's list of daily tasks: doing them, their pay, and the list of the next day.</summary>
public sealed class DailyTaskTests : GameTest
{
    public DailyTaskTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void What_is_done_pays_once_and_the_next_day_brings_new_tasks()
    {
        Enter("days");
        var tasks = moduleDailyTask.GetDailyTasks()!;
        Assert.Equal(ModuleDailyTask.DAILY_TASK_COUNT, tasks.Count);
        var open = tasks[4];
        var row = moduleTpl.GetDailyTaskTpl(open.taskSubId)!;
        Assert.False(Wait(moduleDailyTask.GetDailyTaskReward(open.taskSubId, 0))); // not done yet
        // Seven more than needed are done, so the check below shows that progress stops at the
        // target: with a count of 20, 27 deeds still read as 20. Tasks without a list of targets
        // get "31001" as a stand-by.
        Account.Did(row.logic, "1", row.targetIds.FirstOrDefault("31001"), row.count + 7);
        Until(() => open.status == TaskState.DONE);
        Assert.Equal(row.count, open.current);

        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        WatchFilm();
        // Both claims are sent before either is awaited, so the second one is on its way while the
        // first is still open. Only the first may pay, and it pays twice the reward because it
        // passes 1 after a film was watched.
        var first = moduleDailyTask.GetDailyTaskReward(open.taskSubId, 1);
        var second = moduleDailyTask.GetDailyTaskReward(open.taskSubId, 0);
        Assert.True(Wait(first));
        Assert.False(Wait(second));
        Assert.Equal(gold + 2 * open.rewardNums[0], Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        // One of the six tasks is paid, so five remain. The next day's list is recognised below by
        // the count going back to 6.
        Assert.Equal((5, 5), (moduleDailyTask.GetRemainTaskCount(), moduleDailyTask.GetActiveDailyTasks().Count));

        Server.World.Ahead += TimeSpan.FromDays(1);
        Until(() => moduleDailyTask.GetRemainTaskCount() == 6);
        Assert.All(moduleDailyTask.GetDailyTasks()!, static task => Assert.Equal(0, task.current));
    }

    /// <summary>The new list often has some of the same tasks, and a yes would cross out one of those.</summary>
    [Fact]
    public void A_question_about_the_old_list_goes_with_it()
    {
        Enter("days");
        DailyTaskView.Show();
        Tap(Opened<DailyTaskView>().taskList.Node.All<DailyTaskItem>().First(static task => !task.btn_claim.Active).btn_delete);
        var question = Opened<ConfirmView>();
        // The very same tasks are sent again, so the question has to close because a list has
        // arrived, not because its task is missing from it.
        Account.Push(new RespDailyTaskDataUpdate { data = [.. moduleDailyTask.GetDailyTasks()!] });
        Step(30);
        Assert.False(question.isShow);
    }

    [Fact]
    public void Whoever_opens_a_chest_before_midnight_and_claims_it_after_that_is_told_that_it_is_too_late()
    {
        Enter("days");
        DailyTaskView.Show();
        Tap(Opened<DailyTaskView>().taskList.Node.All<DailyTaskItem>().First(static task => task.btn_claim.Active).btn_claim);
        var chest = Opened<CommonChestRewardAnimView>();
        Server.World.Ahead += TimeSpan.FromDays(1);
        // The client must have the new list before the tap. Otherwise the claim would still be
        // judged by the old one.
        Until(static () => !moduleDailyTask.CanClaimAnyTaskRewards());
        Tap(chest.btn_claim);
        Assert.False(chest.isShow);
        var told = GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>().Single();
        // The label is passed as the expected beginning and the full message as the text, so a
        // label that shows only the first part of the message passes too.
        Assert.StartsWith(told.lblTips.Value, UtilsFunc.I18n("1007"));
    }

    [Fact]
    public void What_was_done_and_not_claimed_by_midnight_comes_by_letter()
    {
        Enter("days");
        var done = moduleDailyTask.GetDailyTasks()!.Where(static task => task.status == TaskState.DONE).ToArray();
        Assert.True(Wait(moduleDailyTask.GetDailyTaskReward(done[0].taskSubId, 0)));
        // The first finished task was claimed by hand, so the letter has to bring the gold of the
        // others and not that of the first again.
        int gold = done[1..].Sum(static task => task.rewardNums[0]);
        Server.World.Ahead += TimeSpan.FromDays(1);
        Until(() => Account.HasMail(Mail.UNCLAIMED), 5);
        var letter = Account.Ask(new ReqGetMailList()).data.Single(static mail => mail.mailId == Mail.UNCLAIMED);
        int before = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Ask(new ReqGetMailAttach([letter.gId]));
        Assert.Equal(before + gold, Account.Finance(QMConfig.PRICE_TYPE_MONEY));
    }

    /// <summary>The Mayor's list asks for such things, and so do some of the tasks.</summary>
    [Fact]
    public void The_Mayor_finds_everything_pretty_that_is_sold_as_pretty()
    {
        Enter("days");
        string[][] counted =
        [
            moduleTpl.GetDailyTaskTpl("18")!.targetIds,
            .. ((string[])["10641", "10671", "10721"]).Select(static id => moduleTpl.GetTaskSubTpl(id)!.targetIds)
        ];
        var sold = MarketDataManager.Instance.GetMarketIdsByType(QMConfig.BUILD_TAG_DECORATE - 1, all: true);
        // The check goes one way: everything on sale must be among the targets, while the targets
        // may also name things that are not on sale.
        Assert.All(counted, ids => Assert.Empty(sold.Select(static id => $"{id}").Except(ids)));
    }

    /// <summary>What is only sold in another season doesn't help, and what is stored has to be put up first.</summary>
    [Theory]
    [InlineData(2, 0, true)]
    [InlineData(1, 0, false)]
    [InlineData(2, 1, false)]
    public void The_Mayor_asks_for_no_more_decorations_than_the_shop_has(int left, int stored, bool asks)
    {
        const string BUY = "18";
        Enter("days");
        var home = PlayerMap.Home(Account);
        // Lists each wanted decoration once for every copy that can still be put up. With a
        // maximum of 3 and 1 standing, its id appears twice. More copies standing than the maximum
        // would make the range negative and throw.
        string[] missing =
        [
            .. from id in Account.Need<TplDailyTask>(BUY).targetIds
               where MarketDataManager.Instance.IsSelling(id.ToInt())
               let standing = home.Objects.Count(item => item.resourceId == id)
               from _ in Enumerable.Range(standing, Account.Need<TplMapBuilding>(id).maxNum[0] - standing)
               select id
        ];
        // Everything after the first copies is put up at home, so exactly "left" places stay free.
        // The stored item is one of those free copies: with 2 left and 1 stored, only 1 has to be
        // bought, which is as few as in the second case.
        home.Change([.. missing[left..].Select((id, cell) => home.New(id, cell))]);
        Account.ChangeStock(missing[0], stored);
        HashSet<string> asked = [];
        // A single list shows only some of the tasks, so the lists of thirty days are joined. The
        // task must turn up at least once in the first case and not at all in the others.
        for (int day = 0; day < 30; day++)
        {
            Server.World.Ahead += TimeSpan.FromDays(1);
            asked.UnionWith(Account.Ask(new ReqGetDailyTaskData()).data!.Select(static task => task.taskSubId));
        }
        Assert.Equal(asks, asked.Contains(BUY));
    }

    /// <summary>Even if the first reply fails, the client can use what the server sends later.</summary>
    [Fact]
    public void A_lost_first_list_does_not_lose_the_news()
    {
        Login("days");
        Server.Faults.Next("getDailyTaskData", Fault.Refuse(ErrorCodes.NOT_THERE));
        // The start has to succeed although the list was refused. The list then counts as closed
        // until the single pushed task opens it.
        Assert.True(Wait(moduleDailyTask.OnGameInit()));
        Assert.False(moduleDailyTask.IsDailyTaskOpen());
        Account.Push(new RespCommon.DailyTask { taskSubId = "1", status = 2, rewardNums = [1, 1] });
        Until(moduleDailyTask.IsDailyTaskOpen);
        Assert.True(moduleDailyTask.CanClaimAnyTaskRewards());
    }
}
