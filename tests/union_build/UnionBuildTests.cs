/*
 * Plays one light from the first gift to the last prize, through its windows and by direct
 * requests. OpenLight brings up the building window; Give lets an account give on the server,
 * after which the client has to fetch the data again before its scores, stage or times are right.
 * Later moves the clock in steps, and HelpUntilTheEnd uses both to reach the time when building is
 * over and the ranking pays. Refused checks that a request fails with a given code, and SumOfAll
 * what all have given together.
 */
using Town.Server;
using static Town.ModuleUnionBuild;

namespace Town.Tests;

/// <summary>What all players build: whatever is given counts once, for the player and for all, and each prize comes once.</summary>
public sealed class UnionBuildTests() : MenuTest("nightlight")
{
    const string LIGHT = "2427001", NEXT_MAP = "302";

    UnionBuildView OpenLight()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        // The menu must be gone before the light's window is asked for, so that the two changes
        // don't overlap.
        Until(static () => !Windows.IsBusy);
        UnionBuildView.Show(LIGHT);
        return Opened<UnionBuildView>();
    }

    void Give(Account person, string good, int count)
    {
        // The goods are handed out first because the request takes them from the account again.
        person.Give(good, count);
        person.Ask(new ReqUpgradeUnionBuild(LIGHT, [new() { itemId = good, count = count }]));
    }

    int SumOfAll()
    {
        var ranks = Wait(moduleUnionBuild.GetUnionBuildRankData(LIGHT))!;
        // The list ends with a null row, which the sum below counts as zero.
        Assert.Null(ranks[^1]);
        return ranks.Sum(static row => row?.score ?? 0);
    }

    void Later(int seconds)
    {
        const int STEP = 8 * 3600;
        // Long times are cut up so that the client sees what happens between: 20 hours become 8, 8
        // and 4. Zero or a negative time does nothing.
        for (; seconds > 0; seconds -= STEP)
        {
            Server.World.Ahead += TimeSpan.FromSeconds(Math.Min(seconds, STEP));
            Step(70);
        }
    }

    [Fact]
    public void A_tap_tells_of_a_good_and_each_piece_that_is_given_counts_once()
    {
        var view = OpenLight();
        var plank = view.stuffItems[0];
        Assert.Equal((40, Status.Running), (plank.Count, moduleUnionBuild.GetUnionBuildStatus(LIGHT)));
        Tap(plank.imageTips);
        GUIManager.Instance.HideLayout(Opened<ItemTipsWithGoView>().type);
        Assert.Equal((40, 0), (plank.Count, moduleUnionBuild.GetUnionBuildScore(LIGHT)));
        // All five calls come before any frame passes, so four of them meet a gift that is still
        // under way and must give nothing: 40 becomes 39, for 9 points.
        for (int i = 0; i < 5; i++) plank.dragItem.DoUnionBuild().Forget(); // one at a time
        Step(10);
        Assert.Equal((39, 9), (plank.Count, moduleUnionBuild.GetUnionBuildScore(LIGHT)));

        var touches = EventListener.Get(plank.imageTips);
        touches.onPress!(plank.imageTips, true);
        Step(60 * 7);
        touches.onPress(plank.imageTips, false);
        touches.onClick!(plank.imageTips); // letting go is a tap, too
        Step(60 * 4);
        // Holding for seven seconds and the click on release together give three pieces, 27
        // points.
        Assert.Equal((36, 36), (plank.Count, moduleUnionBuild.GetUnionBuildScore(LIGHT)));

        Tap(view.btnPutAll, times: 5);
        Step(60);
        Assert.All(view.stuffItems, static item => Assert.Equal(0, item.Count));
        // Each of the four goods began with 40 pieces, so the points are 40 times 179, or 7160,
        // whichever way the pieces were given.
        Assert.Equal(40 * (9 + 21 + 31 + 118), moduleUnionBuild.GetUnionBuildScore(LIGHT));
        Assert.Equal(SumOfAll(), moduleUnionBuild.GetUnionBuildTotalScore(LIGHT));
        Assert.False(view.btnPutAll.Active);
    }

    /// <summary>A tap that slips gives nothing. Whoever pulls a good up, no matter which, gives one.</summary>
    [Theory]
    [InlineData(12, 0)]
    [InlineData(200, 1)]
    public void A_good_is_given_when_it_leaves_its_row(int way, int given)
    {
        var view = OpenLight();
        foreach (var good in view.stuffItems)
        {
            var from = Hand.PlaceOf(good.imageTips)!.Value;
            // The way is in units of the layout, and the scale turns it into screen distance, so
            // the result doesn't depend on the screen's size.
            var pull = CoroutineManager.instance!.StartRoutine(Hand.Press(from, from + new Vector2(0, way * Screen.Scale)));
            // The pull runs as a routine over several frames; the next one starts only when the
            // hand is free.
            Until(() => pull.IsOver);
            Step(60);
        }
        Assert.All(view.stuffItems, good => Assert.Equal(40 - given, good.Count));
    }

    [Fact]
    public void The_light_grows_before_the_players_eyes_and_goes_on_where_he_stopped_looking()
    {
        var view = OpenLight();
        Step(60 * 4);
        var layers = view.layers.Select(static layer => layer.Node.Active).ToArray();
        Assert.Equal([false, true, true, false, false, false, false], layers);
        view.GoBack();
        // The window counts as left whether it has been removed or is only hidden.
        Until(static () => Window<UnionBuildView>() is null or { isShow: false });
        Give(Account, "1308", 50); // while nobody looks
        // Brings the client up to date while the window is closed, so the window has to catch up
        // from what it last showed.
        Wait(moduleUnionBuild.GetUnionBuildData(LIGHT));
        int progress = moduleUnionBuild.GetUnionBuildProgress(LIGHT);
        Assert.InRange(progress, 40, 49);
        view = OpenLight();
        // The growth is played and not jumped to, so this may take many seconds.
        Until(() => view.layers[4].Node.Active, 60);
        Assert.Equal([false, false, false, true, true, false, false], view.layers.Select(static layer => layer.Node.Active));
        float filled = view.maskProg.Rect.AnchorMax.Y;
        Assert.InRange(filled, 0.6f, 0.8f);
    }

    [Fact]
    public void Chests_open_once_and_only_for_those_who_helped()
    {
        var view = OpenLight();
        Assert.Equal(UnionBuildRewardItem.Status.Finished, view.rewardItems[0]._GetStatus());
        // The stage has been reached, but nobody without points may claim its chest.
        Assert.False(Wait(moduleUnionBuild.GetUnionBuildScoreReward(LIGHT, 2)));
        view.stuffItems[1].dragItem.DoUnionBuild().Forget();
        Until(() => view.rewardItems[0].ready.Active, 5);
        int gold = moduleUser.GetFinance("money");
        // Five quick taps must pay 300 only once; gold was read just before them.
        Tap(view.rewardItems[0].imageReward0.Node, times: 5);
        Until(() => view.rewardItems[0]._GetStatus() == UnionBuildRewardItem.Status.Rewarded, 5);
        Assert.Equal(300, moduleUser.GetFinance("money") - gold);
        Assert.False(Wait(moduleUnionBuild.GetUnionBuildScoreReward(LIGHT, 2)));
        Assert.False(Wait(moduleUnionBuild.GetUnionBuildScoreReward(LIGHT, 6)));
        Assert.False(moduleUnionBuild.IsRewardsAvaiable(LIGHT));
    }

    void HelpUntilTheEnd()
    {
        Give(Account, "1301", 3);
        Wait(moduleUnionBuild.GetUnionBuildData(LIGHT));
        // Read only after the gift has been fetched, because a new stage can bring this time
        // nearer.
        int opens = moduleUnionBuild.GetSecondScheculeInfo(LIGHT)!.startTime;
        // Two seconds beyond the opening, so that the time has surely passed.
        Later(opens - Server.World.Now + 2);
        Until(static () => moduleUnionBuild.GetUnionBuildStatus(LIGHT) == Status.End_Timeout, 10);
    }

    [Fact]
    public void A_ranking_opened_again_at_once_is_there_again_and_pays()
    {
        HelpUntilTheEnd();
        Windows.HideLayouts([LayoutType.MainMenuView]);
        UnionBuildRankView.Show(LIGHT);
        var view = Opened<UnionBuildRankView>();
        view.Hide();
        Until(() => !view.isShow);
        // Asked for at once after hiding. The check below still uses the first view, so its list
        // must be filled again.
        UnionBuildRankView.Show(LIGHT);
        Opened<UnionBuildRankView>();
        Step(30);
        Assert.NotEmpty(view.scrollCtrl.Node.All<UnionBuildRankItem>());
        Until(static () => moduleUnionBuild.GetUnionBuildStatus(LIGHT) == Status.Rewarded, 10);
    }

    [Fact]
    public void When_the_next_map_opens_building_ends_and_each_helper_is_paid_once()
    {
        // The same request is refused now and accepted in the last line, so only the time and the
        // ranking lie between.
        var enterNext = new ReqEnterMap(NEXT_MAP);
        Refused(ErrorCodes.LOCKED_MAP, enterNext); // it isn't open yet
        HelpUntilTheEnd();
        Refused(ErrorCodes.TOO_LATE, new ReqUpgradeUnionBuild(LIGHT, [new() { itemId = "1301", count = 1 }]));
        int gems = moduleUser.GetFinance("superMoney");
        // The second round repeats the visit: the dot must be gone, and the gems must still be 4
        // above the start and not 8.
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(i == 0, OpenLight().imgRankDot.Active);
            Windows.HideLayouts([LayoutType.MainMenuView]);
            UnionBuildRankView.Show(LIGHT);
            Opened<UnionBuildRankView>();
            Step(60 * 6);
            Assert.Equal((Status.Rewarded, 4), (moduleUnionBuild.GetUnionBuildStatus(LIGHT), moduleUser.GetFinance("superMoney") - gems));
        }
        string[] names = Wait(moduleUnionBuild.GetUnionBuildNameList(LIGHT, "Item-2701"))!.nameList;
        Assert.Equal(("Milo Drift", "Lamplighter", 12), (names[0], names[^1], names.Length));
        Ask(enterNext);
    }

    /// <summary>The next light begins from the ground, not from the stage that the window showed.</summary>
    [Fact]
    public void A_window_goes_with_its_light()
    {
        OpenLight();
        Assert.Equal("night-light_stage2", Look());
        // Jumps right to the end of this light, counted from the account's own time.
        Server.World.Ahead += TimeSpan.FromSeconds(moduleUnionBuild.GetFirstScheduleInfo(LIGHT)!.endTime - Account.Now);
        Until(static () => Window<UnionBuildView>() is null, 10);
        Until(static () => Look() == "night-light_stage1", 10);

        // Any missing link gives null, so Until can poll this while the map swaps the light's
        // object.
        static string? Look() =>
            MapManager.Instance.GetObjectDataByResourceID(LIGHT.ToInt(), find_in_fog: true)?.mBaseGameObject?.current_child_obj?.Name;
    }

    [Fact]
    public void The_story_about_its_end_takes_nothing_out_of_the_players_hand()
    {
        const int TALK = 1027006;
        CloseWindows();
        // Marks the story as not yet told, so that it can begin in this test.
        StoryDataManager.Instance.SetStoryFinishLocal(TALK, finished: false);
        var house = TakeHouseInHand();
        Step(30);
        // 230 pieces finish the light, as the 30 and 200 in the next test do, and its end calls
        // for the story.
        Give(Account, "1308", 230);
        Assert.True(Wait(moduleUnionBuild.GetUnionBuildData(LIGHT)));
        Step(200);
        Assert.Equal(house, MapCameraController.instance.CurEditingObj);
        // Escape puts the house down, and only then may the story that was held back begin.
        csConsoleLayout.Instance!.EventEscape([]);
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == $"{TALK}", 10);
    }

    [Fact]
    public void A_stage_brings_the_next_map_nearer_and_the_last_one_finishes_it()
    {
        int before = moduleUnionBuild.GetSecondScheculeInfo(LIGHT)!.startTime;
        Assert.Equal(2, moduleUnionBuild.GetUnionBuildStage(LIGHT));
        Give(Account, "1308", 30);
        Wait(moduleUnionBuild.GetUnionBuildData(LIGHT));
        Step(130);
        // Going from stage 2 to stage 3 moves the start two hours, or 7200 seconds, nearer.
        Assert.Equal((3, before - 2 * 3600),
            (moduleUnionBuild.GetUnionBuildStage(LIGHT), moduleUnionBuild.GetSecondScheculeInfo(LIGHT)!.startTime));
        Give(Account, "1308", 200);
        Wait(moduleUnionBuild.GetUnionBuildData(LIGHT));
        Until(static () => moduleUnionBuild.GetUnionBuildStatus(LIGHT) == Status.End_Finish, 10);
        Assert.Equal((moduleUnionBuild.GetMaxStage(LIGHT), 60),
            (moduleUnionBuild.GetUnionBuildStage(LIGHT), moduleUnionBuild.GetUnionBuildProgress(LIGHT)));
    }

    /// <summary>
    /// The player owns 40 of each good, so 41 is one too many. Zero and negative counts are refused
    /// as impossible, before they could take or add anything.
    /// </summary>
    [Theory]
    [InlineData("1401", 1, ErrorCodes.IMPOSSIBLE)] // flour gives no light
    [InlineData("1301", 0, ErrorCodes.IMPOSSIBLE)]
    [InlineData("1301", -3, ErrorCodes.IMPOSSIBLE)]
    [InlineData("1301", 41, ErrorCodes.NOT_ENOUGH)]
    public void What_makes_no_sense_changes_nothing(string good, int count, int reason)
    {
        int total = SumOfAll();
        Refused(reason, new ReqUpgradeUnionBuild(LIGHT, [new() { itemId = good, count = count }]));
        // Checks both sides: the sum on the ranking, asked for anew, and the goods that the client
        // still holds.
        Assert.Equal((total, 40), (SumOfAll(), moduleItem.GetItemCount("1301")));
    }
}
