/*
 * Checks the guild's altar from both ends: what members give must be taken from the bag and scored
 * once, and each prize must come once, either fetched by hand or sent as letter 3903. Enter picks
 * a prepared player, with "pillow" in a running season and "pillow-over" after its end. Open
 * brings up the altar at a tab, Server.Faults spoils or delays answers, and Server.World.Ahead
 * moves the server's clock so that seasons end during a test. Several tests add more accounts or
 * move the player between guilds, because the season is shared while prizes are personal.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The guild's altar: what is given counts once, and every prize comes once, be it by hand or by post.</summary>
public sealed class GuildMineAltarTests : GameTest
{
    const string SOCK = "2811", SHEEP = "2812", PLANET = "2814";

    public GuildMineAltarTests() : base(sampleWorld: true) => Start();

    static int Socks => moduleItem.GetItemCount(SOCK);

    /// <summary>
    /// Needs the score data to be there already, or it throws.
    /// </summary>
    static int Score => moduleGuildMine.GetScoreData()!.score;

    static int Gems => moduleUser.GetFinance("superMoney");

    GuildMineAltarView Open(GuildMineAltarView.GuildMineTab tab)
    {
        GuildMineAltarView.Show(tab);
        var view = Opened<GuildMineAltarView>();
        // One second, in which the tab can fill itself.
        Step(60);
        return view;
    }

    [Fact]
    public void Held_things_go_in_five_a_second_and_never_more_than_there_are()
    {
        Enter("pillow");
        var page = (GuildMineTabGoal)Open(GuildMineAltarView.GuildMineTab.Goal).tab_view[0];
        int before = Score;
        var socks = page.drag_items[0];
        var sheep = page.drag_items[1];

        Hold(socks, 1);
        // Four of the 24 socks went in during this second, at 10 points each.
        Assert.Equal((20, before + 40), (Socks, Score));

        Server.Faults.Next("guildMineUpgradeScoreBuilding", Fault.Late(3)); // a slow link
        Hold(sheep, 3);
        // The display counts down with the hand and doesn't wait for the answers, which are still
        // on their way.
        Assert.Equal(0, sheep.Left);
        Step(60 * 5);
        // Three seconds were time for more sheep than there were, yet the score rose only by what
        // was in the bag.
        Assert.Equal((0, before + 40 + 90), (moduleItem.GetItemCount(SHEEP), Score));

        Server.Faults.Next("guildMineUpgradeScoreBuilding", Fault.Deny(-1006));
        Hold(socks, 0.4f);
        Step(60);
        Assert.Equal((19, 19), (socks.Left, Socks)); // the answer said no, but the sock was taken: what is shown follows the bag

        Tap(page.btn_allin, times: 5);
        Step(60);
        // The 200 are 190 for the last 19 socks and 10 for the one whose answer said no; the 120
        // come from the other things in the bag. Five taps give all of it once.
        Assert.Equal((0, before + 40 + 90 + 200 + 120), (Socks, Score));
        // An empty id with a count of 0 means everything, and with nothing left to give that is
        // refused.
        Assert.False(Wait(moduleGuildMine.GuildMineUpgradeScoreBuilding("", 0)));

        // Presses and lets go as a finger would, at 60 steps a second; the last five let the
        // release take effect.
        void Hold(GuildMineScoreDragItem thing, float seconds)
        {
            var touches = EventListener.Get(thing.icon.Node);
            touches.OnPress(new() { Pressed = thing.icon.Node });
            Step((int)(60 * seconds));
            touches.OnRelease(new() { Pressed = thing.icon.Node });
            Step(5);
        }
    }

    [Fact]
    public void An_open_window_shows_what_others_give()
    {
        Enter("pillow");
        var page = (GuildMineTabGoal)Open(GuildMineAltarView.GuildMineTab.Goal).tab_view[0];
        string before = page.lbl_score.Value;
        // Another member gives all they have; this player's client asks for nothing itself.
        Ask(Server.World.Open("pillow#2"), new ReqGuildMineUpgradeScoreBuilding("", count: 0));
        Until(() => page.lbl_score.Value != before, 12);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(50, 1 / 6f)]
    [InlineData(200, 0.5f)]
    [InlineData(300, 2 / 3f)]
    [InlineData(9000, 1)]
    public void Parcels_hang_equally_far_apart(int score, float share)
    {
        Enter("pillow");
        var page = (GuildMineTabGoal)Open(GuildMineAltarView.GuildMineTab.Goal).tab_view[0];
        // The three parcels hang at 1/3, 2/3 and 1, whatever their scores, and between them the
        // bar grows evenly. 50 is half the way to the first, so 1/6; 200 is half the way from 100
        // to 300, so 1/2; 9000 stops at the end.
        page.CalculateSchedule(score, [new() { score = 100 }, new() { score = 300 }, new() { score = 600 }]);
        Assert.Equal(share, page.schedule_score.Value, 0.001f);
    }

    /// <summary>
    /// The bag holds 24 socks, so 25 is one too many. The empty id is refused here because it comes
    /// with a count of 1; with 0 it would mean everything.
    /// </summary>
    [Theory]
    [InlineData(SOCK, 0)]
    [InlineData(SOCK, -1)]
    [InlineData(SOCK, 25)]
    [InlineData("1301", 1)] // a log
    [InlineData(PLANET, 1)]
    [InlineData("", 1)]
    public void What_is_not_soft_or_not_there_is_refused(string item, int count)
    {
        Enter("pillow");
        Assert.False(Wait(moduleGuildMine.GuildMineUpgradeScoreBuilding(item, count)));
        Assert.Equal(24, Socks);
    }

    [Fact]
    public void Each_step_is_unpacked_once_and_none_before_its_time()
    {
        Enter("pillow");
        Wait(moduleGuildMine.GuildGetMineRewardData());
        int steps = moduleActivity.GetActivityGuildMineData(getMap: false)!.actScoreRewardTpl!.targetList
            .Count(static step => step.score <= Score);
        // Makes sure that the sample has a step to fetch, and so that the refusals below mean
        // something.
        Assert.InRange(steps, 1, 4);
        Assert.True(moduleGuildMine.HasAltarReward());
        Assert.True(Wait(moduleGuildMine.GuildMineGetScoreReward(0)));
        // In turn: the step just fetched, the first one not yet reached, and numbers out of range
        // on either side.
        foreach (int no in (int[])[0, steps, 31, -1]) Assert.False(Wait(moduleGuildMine.GuildMineGetScoreReward(no)));
        Assert.True(Wait(moduleGuildMine.GuildMineGetAllScoreReward()));
        Assert.False(moduleGuildMine.HasAltarReward());
    }

    [Fact]
    public void Whoever_loses_the_Circle_gives_the_pillow_nothing_more()
    {
        Enter("pillow");
        var view = Open(GuildMineAltarView.GuildMineTab.Goal);
        // Tells only the client that the player is out; the window must close on that news alone.
        Account.Push(new RespGuildRemoveToPlayer());
        Until(() => !view.isShow, 5);
    }

    [Fact]
    public void Places_win_something_after_the_season_unless_the_window_was_closed_before()
    {
        Enter("pillow-over");
        int gems = Gems;
        var view = Open(GuildMineAltarView.GuildMineTab.RankG);
        // Goes back before the prize has been handed over, so nothing may be fetched: the gems
        // stay and the status remains 1.
        view.GoBack();
        Step(60 * 3);
        Assert.Equal((gems, 1), (Gems, moduleGuildMine.GetScoreData()!.globalStatus));
        view = Open(GuildMineAltarView.GuildMineTab.RankG);
        // Left open this time, the window fetches the prize by itself and the status falls to 0.
        Until(static () => moduleGuildMine.GetScoreData()!.globalStatus == 0, 10);
        Assert.False(Wait(moduleGuildMine.GuildMineGetGlobalRankReward()));
        // The prize has been shown, so its mask may not come up again.
        Never(() => ((GuildMineTabGlobal)view.tab_view[3]).ranking.rewardMask.ActiveSelf, 3);
    }

    /// <summary>Wick doesn't appear in the garden, so his words can't stand over his head there.</summary>
    [Fact]
    public void Wick_tells_of_the_end_of_a_season_also_where_he_isnt()
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter("pillow-over");
        LoadMap(9);
        var stories = StoryDataManager.Instance;
        // The check does more than look: it can start the story, so it is repeated until it does
        // or until one is playing.
        Until(() => moduleActivity.CheckActivityRewardStory() || stories.IsCurrentStoryPlaying());
        Until(() => stories.current_button_name == NPCAssistantView.MASK && Scene.Find(NPCAssistantView.MASK) is not null);
        Step(60);
        // The story goes on only when its mask is clicked, and then it leads to the altar.
        Scene.Find(NPCAssistantView.MASK)!.Get<EventListener>()!.OnClick(new() { Pressed = Scene.Find(NPCAssistantView.MASK) });
        Opened<GuildMineAltarView>();
    }

    [Fact]
    public void Whoever_is_at_home_when_the_season_ends_hears_of_his_prizes()
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter("pillow");
        LoadMap(1);
        // Moves only the server's clock; the client has to find out by itself, within the limit.
        Server.World.Ahead += TimeSpan.FromDays(7);
        Until(static () => moduleGuildMine.HasEnded() && moduleGuildMine.HasAltarReward(), 10);
    }

    [Fact]
    public void Whoever_builds_when_the_season_ends_hears_of_it_afterwards()
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter("pillow");
        LoadMap(1);
        // Gives everything, so that there is a prize to tell of when the season ends.
        Assert.True(Wait(moduleGuildMine.GuildMineUpgradeScoreBuilding("", 0)));
        moduleSeasonPass.RemoveSeasonPassData(moduleSeasonPass.GetSeasonPassData()!.seasonId); // it ends on the way
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Opened<GuildMineMilepostPopView>().Hide(); // the story would wait for that, too
        Until(static () => !GUIManager.Instance.IsWindowOpen);
        // With a house in hand the story must hold back, although the client already knows that
        // the season is over.
        var house = TakeHouseInHand();
        Server.World.Ahead += TimeSpan.FromDays(7);
        Until(static () => moduleGuildMine.HasEnded() && moduleGuildMine.HasAltarReward(), 10);
        Never(StoryDataManager.Instance.IsCurrentStoryPlaying, 5);
        Assert.Equal(house, MapCameraController.instance.CurEditingObj);
        // Lets go of the house, after which the story that was held back has to start.
        csConsoleLayout.Instance!.EventEscape([]);
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == Settings.GuildMineActEndStoryId, 20);
    }

    [Fact]
    public void A_milepost_leads_to_its_own_letter()
    {
        const string MILEPOST = "2841";
        Until(static () => GUIManager.Instance.IsInit);
        Enter("pillow");
        // Two letters of the same kind, a minute apart, so that only the gId tells them apart and
        // the later one is clearly the last.
        for (int i = 0; i < 2; i++)
        {
            Account.SendMail(MILEPOST);
            Server.World.Ahead += TimeSpan.FromMinutes(1);
            Step(10);
        }
        var last = moduleMail.GetMailList()!.Where(static mail => mail.mailId == MILEPOST).MaxBy(static mail => mail.sendTime)!;
        GuildMineMilepostPopView.Show(MILEPOST);
        Tap(Opened<GuildMineMilepostPopView>().btn_reward);
        // Looking for the mailId alone could open the older letter; the window must end at the
        // newest.
        Until(() => moduleMail.InfoListContains(last.gId), 10);
    }

    [Fact]
    public void Whoever_is_faster_than_the_line_still_hears_who_was_first()
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter("pillow");
        Until(static () => moduleGuildMine.GetGuildMineMilepostData("2842") is not null, 10); // the last one that neighbours have reached
        moduleGuildMine.ClearUserCache(); // as after a new login: what was told before isn't told again
        Wait(moduleGuildMine.OnGameInit());
        // Holds the mileposts back for five seconds, so that the window is open before they
        // arrive.
        Server.Faults.Next("guildMineGetMilepostData", Fault.Late(5));
        LoadMap(701);
        var view = Open(GuildMineAltarView.GuildMineTab.Miles);
        // Nothing may be promised yet; the sign appears in the open window once the late answer is
        // in, and so does the button in its row.
        Assert.False(view.obj_reward.ActiveSelf);
        Until(() => view.obj_reward.ActiveSelf, 10);
        Assert.Contains(view.tab_view[1].Node.All<GuildMineMilesItem>(), static row => row.btn_reward.Active);
    }

    [Fact]
    public void A_ranking_opened_again_at_once_is_there_again()
    {
        Enter("pillow-over");
        var view = Open(GuildMineAltarView.GuildMineTab.RankG);
        view.GoBack();
        // Waits just until the window is closed and opens it at once, when leftovers of the last
        // closing could still empty the list.
        Until(() => !view.isShow);
        var ranking = ((GuildMineTabGlobal)Open(GuildMineAltarView.GuildMineTab.RankG).tab_view[3]).ranking;
        Assert.NotEmpty(ranking.scrollCtrl.Node.All<GuildRankItem>());
    }

    [Fact]
    public void Who_looks_at_the_street_hears_what_the_circle_does()
    {
        Enter("pillow");
        // The guild's news is received only while somebody looks: off before the window opens, on
        // with it, and off again within twelve seconds of leaving.
        Assert.False(moduleGuild.IsReceivingPush());
        var view = Open(GuildMineAltarView.GuildMineTab.RankL);
        Assert.True(moduleGuild.IsReceivingPush());
        view.GoBack();
        Step(60 * 12);
        Assert.False(moduleGuild.IsReceivingPush());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_nobody_has_fetched_comes_by_post_when_the_season_or_its_winner_is_gone(bool leaves)
    {
        Enter("pillow-over");
        Wait(moduleGuildMine.GuildMineGetTargetData());
        // Makes sure that something is still to be fetched, or no letter would be due.
        Assert.True(moduleGuildMine.GetHasRewardTarget());
        if (leaves) Ask(new ReqGuildQuit());
        else Server.World.Ahead += TimeSpan.FromDays(1);
        Until(static () => moduleMail.GetGIdByMailId("3903") != "", 10);
        // What went by post can't be fetched by hand as well.
        Assert.Equal(0, Ask(new ReqGuildGetMineRewardData()).rankStatus);
    }

    [Fact]
    public void Whoever_dreams_and_leaves_without_a_look_at_the_pillow_gets_their_rewards_by_post()
    {
        Enter("dreamer-deep");
        var goal = Account.Tables.Sorted<TplGuildMineTarget>().First(static row => row.logic == Deeds.Mine);
        // Credits the full count on the server alone, without a look at the altar, so the prize is
        // owed though the client never asked about it.
        Account.Did(goal.logic, GuildMine.Need(Account).MapId, "", goal.count);
        Ask(new ReqGuildQuit());
        Until(static () => moduleMail.GetGIdByMailId("3903") != "", 10);
    }

    /// <summary>If nobody has looked at a pillow since the last season, its prizes are settled when a member joins.</summary>
    [Fact]
    public void Who_changes_Circles_between_seasons_is_paid_for_none_twice()
    {
        Enter("pillow");
        var home = Account.Guild!;
        var other = Server.World.Guilds.First(guild => guild != Account.Guild && guild.Members.Count is > 2 and < 9);
        var act = Account.Need<TplAct>("dreams");
        // There and back within the season, so both guilds have known the player before it ends.
        Move(other);
        Move(home);
        // Skips the rest of the season and the pause after it, so that the old prizes are due.
        Server.World.Ahead += TimeSpan.FromSeconds(act.duration + act.pause);
        Step(180);
        Wait(moduleGuildMine.GuildMineGetAllScoreReward());
        // Counted after the old season has been settled; joining the other guild again may add no
        // letter.
        int letters = Letters();
        Move(other);
        Assert.Equal(letters, Letters());

        void Move(Guild guild)
        {
            guild.Add(Account);
            Step(180);
        }

        int Letters() => Ask(new ReqGetMailList()).data.Count(static letter => letter.mailId == "3903");
    }

    [Fact]
    public void Members_who_dream_at_other_times_stuff_one_pillow()
    {
        Enter("pillow");
        var guild = Account.Guild!;
        Account[] friends = [Account, .. Enumerable.Range(2, 2).Select(i => Server.World.Open($"pillow#{i}"))];
        // Shifts the calendars of the second and third friend against the first by about five
        // days, while all three stay in one guild.
        for (int i = 1; i < friends.Length; i++) friends[i].BeginAct("dreams", 5 * DAY + i);
        Assert.All(friends, friend => Assert.Equal(guild, friend.Guild));
        // Three rounds fetch what is owed already, so that the coins counted next change only if
        // something is paid twice.
        foreach (var friend in (Account[])[.. friends, .. friends, .. friends]) friend.Ask(new ReqGuildMineGetAllScoreReward());
        int[] coins = [.. friends.Select(Coins)];
        friends[0].Ask(new ReqGuildMineUpgradeScoreBuilding(SOCK, count: 1));
        int score = friends[1].Ask(new ReqGuildGetMineRewardData()).totalScore;
        foreach (var friend in (Account[])[.. friends, .. friends])
        {
            friend.Ask(new ReqGuildMineGetAllScoreReward());
            // Each look, by whichever calendar, must find the same total; a season begun anew by
            // one friend would wipe out the sock of another.
            Assert.Equal(score, friend.Ask(new ReqGuildGetMineRewardData()).totalScore);
        }
        guild.Remove(friends[0]); // the season followed this friend's calendar
        foreach (var friend in friends[1..]) friend.Ask(new ReqGuildMineGetAllScoreReward());
        // One sock earns nobody a new prize, so any difference would be an old one paid again.
        Assert.Equal(coins, friends.Select(Coins));

        static int Coins(Account friend) => friend.Count(QMConfig.ITEM_MONEY);
    }

    [Fact]
    public void Deeds_in_dreams_reach_goals_and_the_first_at_a_milepost_gets_a_letter()
    {
        Enter("dreamer");
        LoadMap(701);
        Assert.True(Wait(moduleGuildMine.GuildMineEnterMap("", "", "", autoBuy: false)));
        Until(static () => moduleGuildMine.GetGuildMineMilepostData("2841") is { status: 0 }, 10);
        Assert.Equal(moduleUser.userId, moduleGuildMine.GetGuildMineMilepostData("2841")!.playerId);
        Assert.NotEqual("", moduleMail.GetGIdByMailId("2841"));
        Assert.Equal("2841", moduleGuildMine.GetSortMileTplList()[0]);
        Assert.True(Wait(moduleGuildMine.GuildMineGetMilepostReward("2841")));
        // One that has been fetched, one that isn't this player's to fetch, and one that doesn't
        // exist.
        foreach (string id in (string[])["2841", "2842", "nothing"]) Assert.False(Wait(moduleGuildMine.GuildMineGetMilepostReward(id)));
        Until(() => MapManager.CurMapId == GuildMine.Need(Account).MapId.ToInt(), 60);
        Assert.True(Wait(moduleGuildMine.GuildMineFinishMap()));
        var night = Ask(new ReqGuildMineGetStatisticsData()).list;
        Assert.Contains(night, static row => row is { tplId: "2842", curr: 1 });
        // The account of the night is handed out once; a second request finds it empty.
        Assert.Empty(Ask(new ReqGuildMineGetStatisticsData()).list);
        foreach (string goal in (string[])["2841", "2843"]) // too short a dream
            Assert.False(Wait(moduleGuildMine.GuildMineGetTargetReward(goal)));
        LoadMap(701);
        Assert.True(Wait(moduleGuildMine.GuildMineEnterMap("", "", "", autoBuy: false)));
        // Moves the run on the server straight to the first stage beyond row 1 and then beyond row
        // 2, so that this dream is deep enough for the goal refused before.
        foreach (int row in (int[])[1, 2])
            GuildMineWays.Go(Account, Account.Tables.Sorted<TplGuildMineMapStage>().First(stage => stage.row > row).id);
        Assert.True(Wait(moduleGuildMine.GuildMineFinishMap()));
        Assert.True(Wait(moduleGuildMine.GuildMineGetTargetReward("2841")));

        // Removes the member on the server without any window, then sends the news that makes the
        // client forget the guild's mileposts.
        Account.Guild!.Remove(Account);
        Account.Push(new RespGuildRemoveToPlayer());
        Until(static () => moduleGuildMine.GetGuildMineMilepostData("2841") is null, 10); // it belonged to the Circle
    }
}
