/*
 * Drives the maze through the client's modules and windows, and reads or changes the server's side
 * through Account, PlayerMap and Server in the same process. The constructor starts the game with
 * the sample world. Most tests then call Come to reach map 1 with the stories silenced, open the
 * window with Open, and wait in GoTo until the client has arrived on a patch. Kept and Seen
 * describe the same patch from the two sides, so that equal arrays mean that client and server
 * agree.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The maze, from the first map to the last prize.</summary>
public sealed class MazeTests : GameTest
{
    public MazeTests() : base(sampleWorld: true) => Start();

    /// <summary>
    /// The ticket picks the account the player enters with. With "mazeend" the activity is over
    /// already. Stories are ended and the main menu's views are hidden, since either could get in
    /// the way of the windows under test.
    /// </summary>
    void Come(string ticket = "maze")
    {
        Enter(ticket);
        LoadMap(1);
        Step(10);
        StoryDataManager.Instance.skip_all_story = true;
        Until(NobodyTalks, 20);
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Step(30);
    }

    /// <summary>
    /// Has a side effect: while a story plays, each call ends it and still returns false. Polled by
    /// Until, it therefore also clears a story that begins right after the one before.
    /// </summary>
    static bool NobodyTalks()
    {
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) return true;
        StoryDataManager.Instance.ForceEndCurrentStory().Forget();
        return false;
    }

    MazeView Open(MazeView.Tab tab)
    {
        MazeView.Show(tab);
        return Opened<MazeView>();
    }

    /// <summary>The things to clear, as the client has them.</summary>
    static string[] Seen() =>
        [.. MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.type == OBJECT_TYPE.RESOURCE)
            .OrderBy(static data => data.id).Select(static data => $"{data.id}:{data.resource_id}")];

    /// <summary>
    /// Gives the server's side in the same "id:resource" form and the same order by id as Seen,
    /// because the arrays are compared element by element.
    /// </summary>
    string[] Kept(string map) =>
        [.. PlayerMap.Of(Account, map).Objects.Where(static item => item.resourceType == (int)OBJECT_TYPE.RESOURCE)
            .OrderBy(static item => item.itemId.ToInt()).Select(static item => $"{item.itemId}:{item.resourceId}")];

    /// <summary>
    /// Doesn't travel itself, but waits for a journey already begun. The second wait ends a story
    /// that starts in the sixty frames after the arrival.
    /// </summary>
    void GoTo(string map)
    {
        Until(() => moduleMap.curMapId == map && NobodyTalks(), 30);
        Step(60);
        Until(NobodyTalks, 20);
    }

    [Fact]
    public void The_way_leads_through_three_patches_and_home()
    {
        Come();
        var window = Open(MazeView.Tab.Auto);
        // Sets out from the window's first active goal, as a player would. The later patches
        // follow from finishing the one before.
        Tap(window.tabPages[0].Node.All<MazeTabGoalItem>().First(static item => item.Node.Active).btnGoTo);
        foreach (string map in (string[])["600", "601", "602"])
        {
            GoTo(map);
            Assert.Equal(Kept(map), Seen());
            Assert.True(moduleMaze.IsMazeMap(map, isFirstMap: false));
            Refused(ErrorCodes.TOO_EARLY, new ReqFinishMazeMap()); // the zip lies under fog
            // Lifts the fog on the server's map directly. The same request that was refused a
            // moment ago must now go through.
            PlayerMap.Of(Account, map).LiftFog();
            Assert.True(Wait(moduleMaze.FinishMazeMap()));
        }
        // After the third patch the client goes home by itself, and no maze map is current any
        // more.
        GoTo("1");
        Assert.Equal("", moduleMaze.GetMapId());
        moduleMaze.EnterMap(); // the quilt begins again
        GoTo("600");
        Assert.Equal(Kept("600"), Seen());
    }

    [Fact]
    public void Whoever_comes_back_finds_the_patch_as_the_server_has_it_even_if_he_was_elsewhere_in_between()
    {
        Come();
        moduleMaze.EnterMap();
        GoTo("600");
        // Entering again in the middle of a patch must bring back the same objects.
        Enter("maze");
        LoadMap(600);
        Assert.Equal(Kept("600"), Seen());
        foreach (string map in (string[])["600", "601", "602"]) // on another device
        {
            PlayerMap.Of(Account, map).LiftFog();
            Ask(new ReqFinishMazeMap());
        }
        // The three patches are finished, so 600 comes round a second time. What the client saved
        // on its first visit is out of date, and the server's list must win.
        Enter("maze");
        LoadMap(1);
        moduleMaze.EnterMap();
        GoTo("600");
        Assert.Equal(Kept("600"), Seen());
    }

    /// <summary>The saved patch is cut off in the middle, or holds nothing but zeros, as after a power cut.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_torn_patch_is_drawn_anew(bool isEmpty)
    {
        Come();
        moduleMaze.EnterMap();
        GoTo("600");
        // Single also checks that there is just one saved file for the patch.
        string file = Directory.GetFiles(Path.Combine(Folders.Home, ModuleMaze.MAZE_DIR)).Single();
        byte[] drawn = File.ReadAllBytes(file);
        File.WriteAllBytes(file, isEmpty ? new byte[drawn.Length] : drawn[..(drawn.Length / 2)]);
        Enter("maze");
        LoadMap(600);
        Assert.Equal(Kept("600"), Seen());
        // The file must come out the same byte for byte, so drawing the patch again may not depend
        // on chance.
        Assert.Equal(drawn, File.ReadAllBytes(file));
    }

    [Fact]
    public void What_a_knock_kept_from_being_told_comes_later_and_not_on_the_way_to_something()
    {
        // Come is not used here, because it sets skip_all_story and this test waits for a story.
        Until(static () => GUIManager.Instance.IsInit);
        Enter("maze");
        HomeEvents.Begin(Account, "510", "5105");
        Step(10);
        LoadMap(1);
        Step(60);
        Until(NobodyTalks, 20);
        Step(200);
        // The arrow stands for a player on the way to something. As long as it shows, closing a
        // window must not start the story.
        GuideArrow.Show(MapManager.Instance.CurPlayerGameobject!, needOffset: true, needMove: false, needHide: true);
        Assert.False(IsToldAfterAWindow());
        GuideArrow.Hide();
        Assert.True(IsToldAfterAWindow());

        // Opens and closes a window, which is the moment when a story held back may begin. Both
        // conditions are needed, as after 300 frames the story may be playing or may be over.
        bool IsToldAfterAWindow()
        {
            GUIManager.Instance.ShowLayout(LayoutType.BagView);
            Opened<BagView>().Hide();
            Step(300);
            return moduleMaze.IsStoryFinish(moduleMaze.StoryIdActivityStart) || StoryDataManager.Instance.IsCurrentStoryPlaying();
        }
    }

    [Fact]
    public void Goals_are_handed_over_one_after_the_other()
    {
        Come();
        // Taken before anything is reached, so that the check below sees just what the goal adds.
        int buttons = Account.Count("4000");
        var window = Open(MazeView.Tab.Goal);
        Account.Did(Deeds.Mine, "1", "34001", 4); // the wrong map
        Step(5);
        Assert.Equal(0, moduleMaze.GetSubTaskData()!.current);
        Account.Did(Deeds.Mine, "600", "34001", 3);
        Account.Did(Deeds.Mine, "600", "34011", 3);
        // Nobody taps anything: with the window open on its goals, the reward is taken and the
        // next goal moves up.
        Until(() => moduleMaze.GetSubTaskData() is { taskSubId: "460012" }, 5);
        Assert.Equal(buttons + 15, Account.Count("4000"));
        // Waits on to see that the second goal, which is not reached yet, isn't handed over along
        // with the first.
        Step(300);
        Assert.Equal("460012", moduleMaze.GetSubTaskData()!.taskSubId);
        Account.Did(Deeds.ConsumeItem, "", "4000", 20);
        Until(() => moduleMaze.GetSubTaskData() is { taskSubId: "460013" }, 10);
        Assert.True(window.isShow);
    }

    [Fact]
    public void A_goal_reached_in_the_shop_is_handed_over_and_so_is_one_reached_before_its_turn()
    {
        Come();
        moduleMaze.EnterMap();
        GoTo("600");
        PlayerMap.Of(Account, "600").LiftFog();
        Assert.True(Wait(moduleMaze.FinishMazeMap()));
        GoTo("601"); // which is the third goal
        var window = Open(MazeView.Tab.Goal);
        Account.Did(Deeds.Mine, "601", "34001", 4);
        Until(() => moduleMaze.GetSubTaskData() is { taskSubId: "460012" }, 10);
        Step(300);
        // The goal is reached while the shop is in front, so it stays at 460012 for now. Once
        // another window has lain over the shop and closed, 460012 goes, and 460013, which was
        // done early, goes with it. That is why the wait is for 460014.
        window._SwitchTo((int)MazeView.Tab.Shop);
        Assert.DoesNotContain("{", ((MazeTabShop)window.tabPages[1]).txtCountdown.Value); // the time is filled in already
        Account.Did(Deeds.ConsumeItem, "", "4000", 20);
        Step(30);
        Assert.Equal("460012", moduleMaze.GetSubTaskData()!.taskSubId);
        HelpItemView.Show("ui.watersort.help");
        Opened<HelpItemView>().Hide(); // something else lay over the shop
        Until(() => moduleMaze.GetSubTaskData() is { taskSubId: "460014" }, 20);
    }

    [Fact]
    public void Who_begins_anew_in_front_of_the_quilt_visits_people_from_any_ranking()
    {
        Come();
        Open(MazeView.Tab.Goal);
        Assert.NotNull(RankOtherInfoView.onClick);
        // The handler is static and would outlive the window that set it. Starting the game anew
        // has to clear it.
        Assert.True(Wait(ZOZire.GameInit(null), 60));
        Assert.Null(RankOtherInfoView.onClick);
    }

    [Fact]
    public void What_costs_buttons_is_paid_once()
    {
        Come();
        Open(MazeView.Tab.Shop);
        string good = moduleMaze.GetGoodsIds()![0];
        int price = moduleTpl.GetMazeGoodsTpl(good)!.costNum, buttons = Account.Count("4000");
        Assert.True(Wait(moduleMaze.BuyMazeGoods(0, good)));
        // The place is empty after the first purchase, and the good named is not the one in place
        // 1, so neither try may cost anything.
        Assert.False(Wait(moduleMaze.BuyMazeGoods(0, good)));
        Assert.False(Wait(moduleMaze.BuyMazeGoods(1, good)));
        Assert.Equal((buttons - price, ""), (Account.Count("4000"), moduleMaze.GetGoodsIds()![0]));
        int gems = Account.Finance("superMoney");
        Assert.True(Wait(moduleMaze.RefreshMazeGoods(useItem: false)));
        // Without an item the refresh costs 12 gems, and it fills the place that was sold out.
        Assert.Equal(gems - 12, Account.Finance("superMoney"));
        Assert.DoesNotContain("", moduleMaze.GetGoodsIds()!);
    }

    [Fact]
    public void Whoever_thinks_about_it_until_the_goods_are_new_pays_nothing()
    {
        // Makes the client ask before it spends gems, and that question is what the test leaves
        // open.
        SettingManager.Instance.CurGemCostTips = true;
        Come();
        var shop = (MazeTabShop)Open(MazeView.Tab.Shop).tabPages[1];
        // Moves the server to three seconds before the goods change. The 90 frames take about half
        // of that, so the question opens before the change and is answered after it.
        Server.World.Ahead += TimeSpan.FromSeconds(moduleMaze.GetRefreshTime() - Account.Now - 3);
        Step(90);
        Tap(shop.btnRefresh);
        var question = Opened<CostGemConfirmView>();
        int gems = Account.Finance("superMoney"), due = moduleMaze.GetRefreshTime();
        Until(() => moduleMaze.GetRefreshTime() > due, 5);
        Tap(question.btn_ok);
        Assert.Equal(gems, Account.Finance("superMoney"));
    }

    [Fact]
    public void After_the_end_prizes_come_and_buttons_turn_into_gold()
    {
        Come("mazeend");
        Assert.Equal(ActivityState.ENDED, moduleMaze.GetStatus());
        Assert.Equal(0, Account.Count("4000"));
        Assert.True(moduleMaze.GetExclusiveShowData(out _, out var worth));
        // The buttons have left the bag and are worth 90 gold here. Taking them adds exactly that
        // and leaves nothing to take again.
        Assert.Equal(90, worth["7|money"]);
        int gold = Account.Count(QMConfig.ITEM_MONEY);
        Assert.True(Wait(moduleMaze.GetMazeExclusiveItemReward()));
        Assert.Equal(gold + 90, Account.Count(QMConfig.ITEM_MONEY));
        Assert.Empty(moduleMaze.GetExclusiveItems());
        MazeView.Show(MazeView.Tab.Shop);
        // The shop no longer opens after the end, while the first tab does, and opening it brings
        // the ranking's prize.
        Never(static () => Window<MazeView>() is not null, 0.5f);
        Open(MazeView.Tab.Auto);
        Until(() => moduleActivity.GetScoreInfo(moduleMaze.GetScheduleId()).groupReward == 1, 20);
    }

    /// <summary>The second goal is reached, and with it the third, which was done before its turn.</summary>
    [Fact]
    public void Goals_that_nobody_took_come_by_letter_after_the_end_once_and_their_buttons_with_the_rest()
    {
        Come();
        moduleMaze.EnterMap();
        GoTo("600");
        PlayerMap.Of(Account, "600").LiftFog();
        int buttons;
        Account.Ask(new ReqFinishMazeMap());
        Account.Did(Deeds.Mine, "600", "34001", 4);
        // Takes the first goal's reward by request, so that the letter and the sum below are left
        // with the second and third.
        Account.Ask(new ReqGetTaskMazeSubReward("460001"));
        Account.Did(Deeds.ConsumeItem, "", "4000", 20);
        buttons = Account.Count("4000");
        Server.World.Ahead += TimeSpan.FromDays(5);
        Step(200);
        var letter = Account.Ask(new ReqGetMailList()).data.Single(static mail => mail.mailId == "3903");
        var inside = Account.Ask(new ReqGetMailInfo(letter.gId)).data;
        Assert.Equal(["1504 1", "money 100"], inside.rewardIds.Zip(inside.rewardNums, static (id, num) => $"{id} {num}"));
        // The rewards' buttons, 10 and 20, join those not spent. With 50 left over, 80 would be
        // listed.
        Assert.Equal(buttons + 10 + 20, Account.Ask(new ReqGetMazeExclusiveItemData()).data!.Sum(static item => item.count));
    }

    [Fact]
    public void A_ranking_that_closes_before_its_prizes_have_come_begins_anew()
    {
        Come("mazeend");
        var window = Open(MazeView.Tab.RankL);
        Until(() => window.tabPages[2].Node.All<ScoreActivityRankItem>().Count > 0, 5);
        window.Hide();
        Step(60);
        // Closing empties the list, so no old ranks show while a new list is on its way.
        Assert.Equal(0, ((MazeTabRank)window.tabPages[2]).scrollCtrl.Count); // the next list may be late
        Open(MazeView.Tab.RankL);
        Until(() => moduleActivity.GetScoreInfo(moduleMaze.GetScheduleId()).groupReward == 1, 20);
    }

    [Fact]
    public void Who_turns_to_the_other_ranking_while_the_last_prize_comes_hears_no_excuse()
    {
        Come("mazeend");
        // Marks both stories as told, so that they don't interrupt the prizes.
        foreach (string story in (string[])[moduleMaze.StoryIdGetGlobalReward, moduleMaze.StoryIdWatchGlobalRank])
            moduleMaze.SetStoryStatus(story, 1);
        var window = Open(MazeView.Tab.RankL);
        var street = (MazeTabRank)window.tabPages[2];
        var town = (MazeTabRank)window.tabPages[3];
        Until(() => moduleActivity.GetScoreInfo(moduleMaze.GetScheduleId()).groupReward == 1 && !street.rewardMask.ActiveSelf, 20);
        window._SwitchTo((int)MazeView.Tab.RankG);
        Until(() => town.rewardMask.ActiveSelf, 10);
        // Leaves the town's ranking while its prize is still coming. Asking for the same prize
        // twice would show up as a refusal in the server's log.
        window._SwitchTo((int)MazeView.Tab.RankL);
        Until(() => !window.isShow, 20); // with the last prize, the maze is over
        Step(10);
        Assert.DoesNotContain(ServerLog, static line => line.Contains("refused"));
    }

    /// <summary>
    /// Fractions are cut off, not rounded, as 2.7 gives 2. A share below one still counts as 1, as
    /// 0.4 shows. The rows are doubles because attributes can't hold decimals.
    /// </summary>
    [Theory]
    [InlineData(0.75, 1)]
    [InlineData(0.4, 1)]
    [InlineData(2.7, 2)]
    [InlineData(4.5, 4)]
    public void Parts_of_a_reward_count_whole(double parts, int whole) => Assert.Equal(whole, MazeRules.Whole((decimal)parts));
}
