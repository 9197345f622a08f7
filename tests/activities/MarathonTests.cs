/*
 * Plays the marathon and similar contests from both ends: through the windows, as a player would,
 * and through moduleMarathon and moduleActivity. Jobs are taken, worked on and reported for
 * points; after the end, the points open chests, and then the prizes of the street and of the town
 * follow. Begin enters an account at the right stage, and Take, Work and Finish lead through a
 * job. The flag isPlayRewardStory is on while prizes are handed over, and many tests check that it
 * goes off again, since windows can't be closed until then.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The marathon, from its first job to the last prize.</summary>
public sealed class MarathonTests : GameTest
{
    public MarathonTests() : base(sampleWorld: true) => Start();

    /// <summary>
    /// Looked up anew at each use, and empty once a contest is paid out. Tests that go past the end
    /// therefore keep the id in a variable first.
    /// </summary>
    static string Id => moduleActivity.GetScoreActivityScheduleId("Marathon");

    int Gold => Account.Finance(QMConfig.PRICE_TYPE_MONEY);

    int Gems => Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);

    /// <summary>
    /// Leaves only the main menu open, so that no window that greets the player gets in the way of
    /// the test.
    /// </summary>
    void Begin(string ticket)
    {
        Until(() => GUIManager.Instance.IsInit);
        Enter(ticket);
        LoadMap(1);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
    }

    /// <summary>
    /// Does part of the job at this place, with places counted from 1, and gives the client five
    /// frames to hear of it. The deed fits whatever job lies there now, so after a replacement it
    /// would count for the new one.
    /// </summary>
    void Work(int index, int count)
    {
        var job = moduleMarathon.GetMarathonOrderTplByIndex(Id, index)!;
        Account.Did(job.logic, "1", job.targetId, count);
        Step(5);
    }

    bool Finish() => Wait(moduleActivity.FinishMarathonOrder(Id));

    /// <summary>
    /// Nobody looks at the result here, so a refusal goes unnoticed. Tests have to read the job's
    /// index afterwards.
    /// </summary>
    void Take(int index)
    {
        moduleMarathon.StartMarathonOrder(index, Id).Forget();
        Step(5);
    }

    [Fact]
    public void Whoever_looks_at_the_chests_at_midnight_finds_no_way_back_to_the_jobs()
    {
        Begin("builder");
        Server.World.Ahead += TimeSpan.FromHours(16); // it is Tuesday
        Step(130);
        string id = Id;
        ScoreRewardView.Show(id);
        var tabs = Opened<ScoreRewardView>().togglesItem;
        // The two arrays run in parallel: the place of the window's type is also the place of its
        // tab.
        var jobs = tabs.toggles[Array.IndexOf(tabs.type, LayoutType.MarathonView)].obj;
        Assert.True(jobs.ActiveSelf);
        Server.World.Ahead += TimeSpan.FromDays(1);
        Until(() => moduleActivity.GetOperationSchedeleDataByScheduleId(id) is { status: ActivityState.ENDED });
        Step(5);
        Assert.False(jobs.ActiveSelf);
    }

    [Fact]
    public void Whoever_comes_home_again_and_again_is_not_told_each_time_how_it_goes()
    {
        Begin("builder");
        Server.World.Ahead += TimeSpan.FromHours(16); // it is Tuesday
        Step(130);
        moduleActivity.GetActivityGiftSignScheduleData()?.status = ActivityState.OVER; // else other gifts come first
        Ask(new ReqGetGiftSign(isViewAds: false, msgSendTime: 0));
        int told = 0;
        // Counts only the starts of this one story. It has to listen before the first map is
        // loaded, or the one expected start would be missed.
        moduleStory.RegistListener(ModuleStory.EVENT_STORY_START, (_, param) => told += $"{param[0]}" == "1036001" ? 1 : 0);
        for (int i = 0; i < 4; i++)
        {
            // A story still playing from the round before is ended first, so that it can't keep
            // the next one from starting.
            var isOver = StoryDataManager.Instance.ForceEndCurrentStory();
            Until(() => isOver.IsCompleted);
            LoadMap(1);
            Step(60);
        }
        Assert.Equal(1, told);
    }

    [Fact]
    public void A_job_is_taken_done_and_paid_once()
    {
        Begin("tuesday");
        int before = moduleActivity.GetScoreInfo(Id).score;
        var job = moduleMarathon.GetMarathonOrderTplByIndex(Id, 1)!;
        Assert.Equal("3601", job.id);
        MarathonView.Show(Id);
        var board = Opened<MarathonView>();
        Step(10);
        Tap(board.scroll_view.GetItemByIndex(0)!);
        Tap(board.btn_accpet);
        Tap(Opened<MarathonContractStartView>().btn_start);
        Until(() => moduleMarathon.GetMarathonOrderIndex(Id) == 1, 5);
        Take(2); // one at a time
        Assert.Equal(1, moduleMarathon.GetMarathonOrderIndex(Id));
        // One short of the target isn't enough to be paid. With a target of 20, 19 are done here,
        // and the next call goes on to 24, which is more than needed but pays the same score.
        Work(1, job.targetNum - 1);
        Assert.False(Finish());
        Work(1, 5); // the window reports a finished job by itself
        Until(() => moduleActivity.GetScoreInfo(Id).score > before, 5);
        Step(120);
        // An index of -1 means that no job is in hand. The points are compared exactly, so a
        // second payment during the 120 frames would show.
        Assert.Equal((before + job.score, -1), (moduleActivity.GetScoreInfo(Id).score, moduleMarathon.GetMarathonOrderIndex(Id)));
        Assert.False(Finish());
        // A place without a job has an empty orderId. After the payment, nine places still have
        // one.
        Assert.Equal(9, moduleMarathon.GetMarathonOrderList(Id).Count(static place => place.orderId != ""));
    }

    [Fact]
    public void The_chosen_job_keeps_its_frame_when_the_board_is_pulled()
    {
        Begin("tuesday");
        MarathonView.Show(Id);
        var board = Opened<MarathonView>();
        Step(10);
        var card = board.scroll_view.GetItemByIndex(4)!;
        Tap(card);
        Step(60);
        var at = Hand.PlaceOf(card)!.Value;
        // The finger goes down on the chosen card itself and pulls 80 upwards, so the press must
        // count as a pull and not as a second tap on the card.
        CoroutineManager.instance!.StartRoutine(Hand.Press(at, at + new Vector2(0, 80)));
        Step(60);
        Assert.True(card.Get<MarathonBoardItem>()!.obj_select.ActiveSelf);
    }

    [Fact]
    public void The_menu_keeps_the_counter_of_a_job_in_sight()
    {
        Begin("busy#15");
        MainMenuView.Show();
        // The menu has to be filled first. Otherwise the missing counter below would prove
        // nothing.
        Until(static () => Window<MainMenuView>()?.slot_events.Children.Count > 4);
        Assert.Null(Counter());
        Take(1);
        Work(1, 2);
        Assert.Equal($"2/{moduleMarathon.GetMarathonOrderTplByIndex(Id, 1)!.targetNum}", Counter());

        static string? Counter() => Window<MainMenuView>()!.slot_events.All<MarathonEntry>().FirstOrDefault()?.lbl_info.Value;
    }

    /// <summary>Otherwise the finished job would block the next one.</summary>
    [Fact]
    public void A_done_job_is_paid_though_a_story_closes_the_board()
    {
        Begin("tuesday");
        int before = moduleActivity.GetScoreInfo(Id).score, worth = moduleMarathon.GetMarathonOrderTplByIndex(Id, 1)!.score;
        Take(1);
        MarathonView.Show(Id);
        Opened<MarathonView>();
        Work(1, 99);
        Assert.Equal(before, moduleActivity.GetScoreInfo(Id).score); // the points are on their way
        // Closes the board while the report is still on its way. The points must come all the
        // same, and the last check makes sure that they don't come twice.
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(10);
        Assert.Equal((before + worth, -1), (moduleActivity.GetScoreInfo(Id).score, moduleMarathon.GetMarathonOrderIndex(Id)));
        Step(120);
        Assert.Equal(before + worth, moduleActivity.GetScoreInfo(Id).score);
    }

    [Fact]
    public void A_chest_that_was_opened_alone_is_not_paid_again_with_the_others()
    {
        Begin("midnight");
        string id = Id;
        int first = Paid(() => moduleActivity.GetOperationActivityScoreReward(id, 0));
        Assert.True(first > 0);
        // Taken already, impossible, and not reached yet.
        foreach (int index in (int[])[0, -1, 11, 5000])
            Assert.Equal(0, Paid(() => moduleActivity.GetOperationActivityScoreReward(id, index)));
        // Adds up the gold of every step that the score has reached. TakeWhile stops at the first
        // step that is too high, so the steps have to be in rising order.
        int reached = ScoreTargets.Extend(moduleActivity.GetOperationSchedeleDataByScheduleId(id)!.actScoreRewardTpl!.targetList)
            .TakeWhile(step => step.score <= moduleActivity.GetScoreInfo(id).score).Sum(GoldIn);
        // Claiming all pays only what is still closed: if the reached steps hold 100 and the first
        // held 30, 70 must come. After that a single chest brings nothing.
        Assert.Equal(reached - first, Paid(() => moduleActivity.GetOperationActivityAfterScoreReward(id).Forget()));
        Assert.Equal(0, Paid(() => moduleActivity.GetOperationActivityScoreReward(id, 1)));

        static int GoldIn(RespCommon.RewardTargetList step) =>
            step.rewardIds.Zip(step.rewardNums).Where(static prize => prize.First == "money").Sum(static prize => prize.Second);

        // Runs the claim without waiting for its task, gives it ten frames and returns by how much
        // the gold has grown. A refused claim therefore shows as 0, and gems or items don't count.
        int Paid(Action claim)
        {
            int gold = Gold;
            claim();
            Step(10);
            return Gold - gold;
        }
    }

    [Fact]
    public void A_job_runs_out_and_a_torn_off_one_is_replaced_in_time_or_for_gems()
    {
        Begin("tuesday");
        string first = moduleMarathon.GetMarathonOrderList(Id)[0].orderId;
        Take(1);
        Work(1, 1);
        // The job's whole time passes with only one deed done. It is then no longer in hand, and
        // another job lies at its place.
        Later(moduleMarathon.GetMarathonOrderTplByIndex(Id, 1)!.time);
        Assert.Equal((-1, false), (moduleMarathon.GetMarathonOrderIndex(Id), moduleMarathon.GetMarathonOrderList(Id)[0].orderId == first));

        Wait(Done(moduleMarathon.DeleteMarathonOrder(2, Id)));
        Wait(Done(moduleMarathon.DeleteMarathonOrder(3, Id)));
        // The price falls with the time that is left: 5 gems right after the job was torn off and
        // 2 after 600 seconds.
        Assert.Equal(5, moduleMarathon.GetSpeedUpGemNum(Id, 2));
        Later(600);
        int gems = Gems, price = moduleMarathon.GetSpeedUpGemNum(Id, 2);
        Wait(Done(moduleMarathon.SpeedUpMarathonOrder(2, Id)));
        Wait(Done(moduleMarathon.SpeedUpMarathonOrder(2, Id))); // nothing waits there any more
        // The second call must cost nothing, so only 2 gems are gone. The list counts from 0, so
        // its entry 1 is place 2.
        Assert.Equal((2, gems - 2, 0), (price, Gems, moduleMarathon.GetMarathonOrderList(Id)[1].time));
        // By now 900 seconds have passed since place 3 was cleared. It was not paid for, so its
        // new job has come through waiting alone.
        Later(300);
        Assert.NotEqual("", moduleMarathon.GetMarathonOrderList(Id)[2].orderId);

        // Wait needs a task with a result, so this turns a plain task into one that gives true
        // once it is done.
        static async Task<bool> Done(Task task)
        {
            await task;
            return true;
        }
    }

    /// <summary>A job that was done in the last minute brings its points, even if the player never looks at the board again.</summary>
    [Fact]
    public void What_is_done_at_midnight_counts()
    {
        Begin("tuesday");
        string id = Id;
        int before = moduleActivity.GetScoreInfo(id).score, worth = moduleMarathon.GetMarathonOrderTplByIndex(id, 1)!.score;
        Take(1);
        Work(1, 99);
        Assert.False(Wait(moduleActivity.GetOperationActivityAfterScoreReward(id))); // not before the end
        // Five seconds past the end, the client must have reported the finished job by itself.
        // Status 1 means that the chests can now be claimed.
        Later(moduleActivity.GetRemainTime(id) + 5);
        Assert.Equal((before + worth, 1),
            (moduleActivity.GetScoreInfo(id).score,
                moduleActivity.GetRewardStatus(moduleActivity.GetOperationSchedeleDataByScheduleId(id)!)));
        Assert.True(moduleActivity.GetScoreInfo(id).groupRank > 0);
        Assert.True(Wait(moduleActivity.GetOperationActivityAfterScoreReward(id)));
    }

    /// <summary>The prizes come by letter then, and these are the last points for them.</summary>
    [Fact]
    public void What_was_done_but_not_reported_counts_a_week_later()
    {
        Begin("tuesday");
        string id = Id;
        // The score is read from the account, as the client may have turned to another contest a
        // week later.
        int before = Account.ScoreOf(id).score, worth = moduleMarathon.GetMarathonOrderTplByIndex(id, 1)!.score;
        Take(1);
        Work(1, 99);
        Server.World.Ahead += TimeSpan.FromDays(7);
        Step(130);
        Assert.Equal(before + worth, Account.ScoreOf(id).score);
        Assert.True(Account.HasMail(Mail.UNCLAIMED));
    }

    [Theory]
    [InlineData("tuesday", 9)] // Long Tuesday ends
    [InlineData("builder", 16)] // it begins
    [InlineData("almanac", 600)] // a season of the Night Almanac ends
    public void A_story_about_the_calendar_waits_until_the_player_has_put_down_what_is_in_hand(string ticket, int hours)
    {
        Begin(ticket);
        var house = TakeHouseInHand();
        Later(hours * HOUR);
        // The story is due, but it must neither start nor take the house out of the player's hand.
        // Only the escape below puts the house down and lets it begin.
        Never(StoryDataManager.Instance.IsCurrentStoryPlaying, 5);
        Assert.Equal(house, MapCameraController.instance.CurEditingObj);
        csConsoleLayout.Instance!.EventEscape([]);
        Until(static () => StoryDataManager.Instance.IsCurrentStoryPlaying(), 10);
    }

    [Fact]
    public void A_story_about_the_calendar_follows_the_one_that_is_being_told()
    {
        Begin("builder");
        var stories = StoryDataManager.Instance;
        Assert.True(stories.TriggerStoryById("10280"));
        Later(16 * HOUR);
        // Touch moves the current story on each time the condition is asked, until one about the
        // marathon takes its place. Between two stories there is no config, and the wait just goes
        // on.
        Until(() =>
        {
            stories.GetCurrentStory()?.Touch();
            return stories.GetCurrentStoryConfig() is { } row && moduleMarathon.IsMarathonStoryId(row.id);
        });
    }

    [Fact]
    public void After_a_contest_chests_street_and_town_pay_once_each_in_this_order()
    {
        Begin("midnight");
        string id = Id;
        Assert.False(Wait(moduleActivity.GetOperationActivityRankReward(id, 1))); // the town comes last
        int gold = Gold, gems = Gems;
        ScoreRewardView.Show(id);
        var chests = Opened<ScoreRewardView>();
        Step(10);
        Tap(chests.reward_grid.GetItemByIndex(0)!.Children[0].Get<ScoreActivityRewardItem>()!.image_reach.Node);
        Tap(chests.btn_close); // does nothing while the chests burst open
        Assert.True(chests.isShow);
        // A 1 in targetReward marks the chests as paid. Status 2 below then says that the rankings
        // are next.
        Until(() => moduleActivity.GetScoreInfo(id).targetReward.Contains(1), 20);
        Assert.True(Gold > gold && Gems > gems);
        Step(30);
        Assert.Equal((false, 2), (moduleActivity.isPlayRewardStory, Status(id)));

        gold = Gold;
        gems = Gems;
        // Type 2 is the street and type 1 the town. The town was refused at the start of this test
        // and is paid only now, after the chests and the street.
        Assert.True(Wait(moduleActivity.GetOperationActivityRankReward(id, 2)));
        Assert.True(Wait(moduleActivity.GetOperationActivityRankReward(id, 1)));
        Assert.True(Gold > gold);
        gold = Gold;
        // Everything has been paid, so each further claim is refused and the gold stays as it is.
        // Status 0 and an empty id show that nothing is left of the contest.
        foreach (int type in (int[])[1, 2]) Assert.False(Wait(moduleActivity.GetOperationActivityRankReward(id, type)));
        Assert.False(Wait(moduleActivity.GetOperationActivityAfterScoreReward(id)));
        Assert.Equal((gold, 0, ""), (Gold, Status(id), Id));
    }

    [Fact]
    public void Open_chests_can_be_left_while_the_answer_is_late()
    {
        Begin("midnight");
        string id = Id;
        int gold = Gold;
        Server.Faults.Next("getOperationActivityAfterScoreReward", Fault.Late(10));
        ScoreRewardView.Show(id);
        var chests = Opened<ScoreRewardView>();
        Step(10);
        Tap(chests.reward_grid.GetItemByIndex(0)!.Children[0].Get<ScoreActivityRewardItem>()!.image_reach.Node);
        // The gold is read on the account, so it grows as soon as the server has paid, while the
        // client still waits for the late answer. Closing has to work in just that time.
        Until(() => Gold > gold, 20);
        Tap(chests.btn_close);
        Assert.Equal((false, false), (chests.isShow, moduleActivity.isPlayRewardStory));
    }

    [Fact]
    public void Points_that_come_late_are_counted_at_the_chests()
    {
        Begin("tuesday");
        string id = Id;
        ScoreRewardView.Show(id);
        var chests = Opened<ScoreRewardView>();
        int before = chests.lbl_Integral.Value.ToInt();
        // The points are added on the server while the window is already open, so its label must
        // follow without being opened again.
        Account.AddScore(id, 5);
        Until(() => chests.lbl_Integral.Value == $"{before + 5}", 5);
    }

    /// <summary>A story that begins while prizes are handed over closes the windows. Nothing is lost, nothing stays locked.</summary>
    [Theory]
    [InlineData(5), InlineData(100), InlineData(300), InlineData(420), InlineData(700)]
    public void Prizes_survive_a_story_at_any_time(int frames)
    {
        Begin("midnight");
        string id = Id;
        int gold = Gold;
        // The story cuts in after the given number of frames. If the chests were not paid by then,
        // a second visit with 900 frames must bring them, so an interruption may delay a prize but
        // not lose it.
        OpenChests(frames);
        if (!AreChestsEmpty()) OpenChests(900);
        Assert.True(AreChestsEmpty() && Gold > gold);

        gold = Gold;
        // The ranking is cut short earlier than the chests: 5, 100, 300, 420 and 700 become 5, 10,
        // 30, 60 and 70 frames. A second look is taken only if the prize hasn't come by then.
        SeeRanking(frames % 90);
        if (moduleActivity.GetScoreInfo(id).groupReward != 1) SeeRanking(600);
        Assert.Equal(1, moduleActivity.GetScoreInfo(id).groupReward);
        Assert.True(Gold > gold);

        bool AreChestsEmpty() => moduleActivity.GetScoreInfo(id).targetReward.Contains(1);

        void OpenChests(int frames)
        {
            ScoreRewardView.Show(id);
            var chests = Opened<ScoreRewardView>();
            Step(10);
            Tap(chests.reward_grid.GetItemByIndex(0)!.Children[0].Get<ScoreActivityRewardItem>()!.image_reach.Node);
            CloseAfter(frames);
        }

        void SeeRanking(int frames)
        {
            ScoreActivityGroupRankView.Show(id);
            Until(() => moduleActivity.isPlayRewardStory, 10);
            CloseAfter(frames);
        }

        // Closes all but the main menu, as a story would, and allows 200 frames to settle. If
        // isPlayRewardStory stayed on, the player would be locked in.
        void CloseAfter(int frames)
        {
            Step(frames);
            GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
            Step(200);
            Assert.False(moduleActivity.isPlayRewardStory);
        }
    }

    [Fact]
    public void A_ranking_opened_again_at_once_asks_for_its_prize_once()
    {
        Begin("midnight");
        string id = Id;
        // The chests have to be paid first, because the ranking's prize comes after them.
        Wait(moduleActivity.GetOperationActivityAfterScoreReward(id));
        // The second round closes the ranking while its prize is being handed over and opens it
        // again at once.
        for (int look = 0; look < 2; look++)
        {
            GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
            Until(static () => Window<ScoreActivityGroupRankView>() is null or { isShow: false });
            ScoreActivityGroupRankView.Show(id);
            Until(static () => moduleActivity.isPlayRewardStory, 10);
        }
        Until(() => moduleActivity.GetScoreInfo(id).groupReward == 1, 10);
        Step(200);
        // The prize would look right even after two requests. Only the server's log shows the
        // second one, which would be refused.
        Assert.DoesNotContain(ServerLog, static line => line.Contains("refused"));
    }

    /// <summary>Players needn't close and reopen it for their prizes.</summary>
    [Fact]
    public void A_ranking_that_is_open_at_the_end_hands_over_what_was_won_and_leaves_with_its_contest()
    {
        Begin("days");
        string id = Account.BeginAct("3650");
        Account.AddScore(id, 96);
        Later(1);
        ScoreActivityGroupRankView.Show(id);
        Opened<ScoreActivityGroupRankView>();
        // The clock reaches the end while the window is open, and the prize must come without a
        // tap. At showEndTime the contest goes, and its window has to go with it.
        Later(moduleActivity.GetRemainTime(id));
        Until(() => moduleActivity.GetScoreInfo(id).groupReward == 1, 20);
        Later(moduleActivity.GetOperationSchedeleDataByScheduleId(id)!.showEndTime - Account.Now);
        Assert.Null(Window<ScoreActivityGroupRankView>());
    }

    [Fact]
    public void A_refused_prize_locks_nobody_in()
    {
        Begin("midnight");
        string id = Id;
        Assert.True(Wait(moduleActivity.GetOperationActivityAfterScoreReward(id)));
        Server.Faults.Next("getOperationActivityRankReward", Fault.Refuse(ErrorCodes.SERVER));
        ScoreActivityGroupRankView.Show(id);
        // The flag has to go on before it can go off. Waiting only for the second would pass at
        // once, before the prize was even asked for.
        Until(() => moduleActivity.isPlayRewardStory, 10);
        Until(() => !moduleActivity.isPlayRewardStory, 10);
        Tap(Opened<ScoreActivityGroupRankView>().btn_close);
        Assert.Null(Window<ScoreActivityGroupRankView>());
    }

    [Theory]
    [InlineData(1), InlineData(2)]
    public void A_tap_on_the_band_at_the_top_leads_to_its_first(int type)
    {
        Begin("tuesday");
        string id = Id;
        if (type == 1) ScoreActivityGlobalRankView.Show(id);
        else ScoreActivityGroupRankView.Show(id);
        ScoreRankWindow ranks = type == 1 ? Opened<ScoreActivityGlobalRankView>() : Opened<ScoreActivityGroupRankView>();
        var scroll = ranks is ScoreActivityGlobalRankView town
            ? town.global_rank_scroll
            : ((ScoreActivityGroupRankView)ranks).group_rank_scroll;
        Step(30);
        var rows = Wait(moduleActivity.GetScoreRankDataList(id, type));
        // Finds the band of prizes that begins at rank 4. The list is then scrolled four rows past
        // its heading, so that the band at the top stands for it.
        int first = rows.FindIndex(static row => row[0].actTpl?.start == 4);
        scroll.ScrollTo(first + 4, 5000);
        Step(60);
        Tap(ranks.fixed_prize.Node);
        Step(90);
        var cell = scroll.CellOf(first)!;
        // Compares the scroll position with the heading's upper edge, within 1. A cell at -250
        // with a height of 100 and its pivot at 0.5 has its edge at 250 - 50 = 200, so the content
        // must be moved by 200.
        Assert.Equal(scroll.Content!.Rect.AnchoredPosition.Y,
            -cell.Rect.AnchoredPosition.Y - cell.Rect.Height * (1 - cell.Rect.Pivot.Y), 1f);
    }

    /// <summary>
    /// Tells what can be claimed next: 1 for the chests, 2 for the rankings and 0 when nothing is
    /// left.
    /// </summary>
    static int Status(string id) => moduleActivity.GetRewardStatus(moduleActivity.GetOperationSchedeleDataByScheduleId(id)!);

    /// <summary>Everybody is listed once, in order, and has a card that can be opened. More points never lead to a lower place.</summary>
    [Fact]
    public void The_ranking_is_whole_and_knows_everybody()
    {
        Begin("tuesday");
        string id = Id;
        foreach (int type in (int[])[1, 2])
        {
            var all = Wait(moduleActivity.GetRankData(id, type))!.data;
            // The ranks must run from 1 without a gap or a shared place, and the scores must
            // already be in falling order. The last player's card is opened as a sample.
            Assert.Equal(Enumerable.Range(1, all.Length), all.Select(static row => row.rank));
            Assert.Equal(all.Length, all.DistinctBy(static row => row.gId).Count());
            Assert.Equal(all.Length, all.DistinctBy(static row => row.name).Count());
            Assert.Equal(all.Select(static row => row.score).OrderDescending(), all.Select(static row => row.score));
            Assert.Single(all, static row => row.gId == moduleUser.userId);
            Assert.NotNull(Wait(moduleOtherUser.GetOtherAccountBaseInfo(all[^1].gId, 0)));
        }
        int rank = moduleActivity.GetScoreInfo(id).globalRank;
        Account.AddScore(id, 500);
        Step(5);
        // The ranking is asked for again before the rank is compared. A smaller number is a better
        // place.
        Wait(moduleActivity.GetRankData(id, 1));
        Assert.True(moduleActivity.GetScoreInfo(id).globalRank < rank);

        var rows = Wait(moduleActivity.GetScoreRankDataList(id, 1));
        // The first row holds the three best together, and each row after it one entry: first the
        // heading of a prize band, then a player. The last row belongs to no player.
        Assert.Equal([3, 1, 1], rows.Take(3).Select(static row => row.Count));
        Assert.Equal((ScoreRankType.Reward, ScoreRankType.Rank, true), (rows[1][0].type, rows[2][0].type, rows[^1][0].userData is null));
    }
}
