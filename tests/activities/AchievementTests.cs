/*
 * Checks achievements with their banners, the adventurer's chests and the albums. Most tests
 * report deeds to Account by way of Do, let the client catch up, and then compare what the windows
 * show with what Account has paid. Many first close all windows but the main menu, since open
 * windows hold banners back. Sixty steps make one second. The last tests also check the content
 * itself, such as whether the maps hold enough for every stage.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The bragging bench: achievements, the buttons on the coat, and albums.</summary>
public sealed class AchievementTests() : MenuTest("told")
{
    /// <summary>
    /// Reports the deed to Account and then runs five steps, so that the client has heard of it
    /// when the test goes on.
    /// </summary>
    void Do(string what, string id, int count = 1)
    {
        Account.Did(what, "1", id, count);
        Step(5);
    }

    /// <summary>
    /// Read anew at each use, so tests copy it into a local before a reward to have something to
    /// compare with.
    /// </summary>
    int Gems => Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);

    /// <summary>Two stages that are reached at once bring two banners, one after the other, and two prizes.</summary>
    [Fact]
    public void Every_stage_is_told_and_paid_once()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Do(Deeds.Produce, "1402", 120);
        Until(static () =>
            Windows.GetLayoutData(LayoutType.AchievementWindowView)?.LayoutIntance is AchievementWindowView { isShow: true });
        string first = Window<AchievementWindowView>()!.lbl_name.Value;
        // Both banners use the same view, so the second is known only by its different name.
        Until(() => Window<AchievementWindowView>() is { isShow: true } next && next.lbl_name.Value != first, 10);
        // The achievement has two stages to pay but must stand at the head of the list as a single
        // row.
        Assert.Equal(["2"], moduleAchievement.GetShowAchievementList().TakeWhile(static row => row.id == "2").Select(static row => row.id));
        int gems = Gems;
        // Each call pays one stage: the first two pay 201 and 202, the third finds nothing left.
        // The sum below would show a stage that was paid twice or not at all.
        Assert.True(Wait(moduleAchievement.GetAchievementReward("2")));
        Assert.True(Wait(moduleAchievement.GetAchievementReward("2")));
        Assert.False(Wait(moduleAchievement.GetAchievementReward("2")));
        Assert.Equal(gems + new[] { "201", "202" }.Sum(stage => Account.Need<TplAchievementStage>(stage).Brings("superMoney")), Gems);
    }

    [Fact]
    public void What_waits_when_a_visit_begins_is_told_at_home()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        ClickAt(new(5, 5)); // news waits for a moment after a tap
        Do(Deeds.Produce, "1402", 20);
        // While windows are not allowed, the banner has to wait without being lost; it opens as
        // soon as they are allowed again.
        moduleAchievement.OnWindowsAllowed(allowed: false);
        Never(static () => Window<AchievementWindowView>() is { isShow: true }, 5);
        moduleAchievement.OnWindowsAllowed(allowed: true);
        Opened<AchievementWindowView>();
    }

    [Fact]
    public void A_banner_makes_way_for_a_window_and_for_news_and_is_read_afterwards()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Do(Deeds.Produce, "1402", 20);
        Opened<AchievementWindowView>();
        moduleAchievement.OnWindowsAllowed(allowed: false); // a story begins
        // This closes the banner too, before it has been read, so it has to come a second time.
        Windows.HideLayouts([LayoutType.MainMenuView]);
        moduleAchievement.OnWindowsAllowed(allowed: true);
        var banner = Opened<AchievementWindowView>();
        Step(60);
        // The banner's height at rest, once it has dropped into place. Values more than 100 above
        // it mean that the banner has moved up out of the way, though it still counts as shown.
        float shown = Height();
        Open<BagView>();
        // Ten seconds are more than a banner stays when nothing covers it, as the last wait of
        // this test shows. Still being there means that time under a window doesn't use up its
        // reading time.
        Step(60 * 10);
        Assert.True(banner.isShow && Height() > shown + 100);
        Windows.HideLayout(LayoutType.BagView);
        moduleView.ShowStaticTips("The kettle is on.", HUDController.NEWS);
        Step(60);
        Assert.True(Height() > shown + 100);
        Until(static () => Windows.HUDController is { IsTelling: false }, 5);
        Step(60);
        // It must come back to exactly the same place, and only then run out and close by itself.
        Assert.Equal(shown, Height());
        Until(() => !banner.isShow, 5);

        float Height() => banner.bg.Rect.AnchoredPosition.Y;
    }

    [Fact]
    public void A_tap_that_a_banner_drops_under_goes_to_what_it_covers()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Do(Deeds.Produce, "1402", 20);
        var banner = Opened<AchievementWindowView>();
        Step(20);
        // Measured once, so both checks ask about the same spot. After 20 steps the banner is too
        // new to take a tap, which goes to what lies below; 60 steps later the banner takes it.
        var place = Hand.PlaceOf(banner.bg)!.Value;
        Assert.False(IsHit());
        Step(60);
        Assert.True(IsHit());

        // A hit on anything inside the banner counts as a hit on the banner.
        bool IsHit() => PointerEvents.Hit(place) is { } hit && (hit == banner.bg || hit.IsBelow(banner.bg));
    }

    /// <summary>If the window closes between two chests, or the server refuses one, each is either paid or still closed
    /// afterwards.</summary>
    [Theory]
    [InlineData(0.5f, false)]
    [InlineData(1.5f, false)]
    [InlineData(2.5f, true)]
    [InlineData(30, false)]
    public void No_chest_is_lost_or_paid_twice(float seconds, bool isRefused)
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Do(Deeds.Mine, "31001", 700); // three targets: 80 points
        Assert.Equal(80, moduleAchievement.GetAdvLevelData().exp);
        Until(static () => !Windows.IsBusy);
        // Only one request is refused; the chest concerned must be paid on the second visit to the
        // window.
        if (isRefused) Server.Faults.Next("getAdventurerReward", Fault.Refuse(ErrorCodes.NOT_THERE));
        AdventureView.Show();
        // Decides where the closing falls: 0.5 gives 30 steps, in the midst of the opening, while
        // 30 gives 1800, long after it.
        Step((int)(60 * seconds));
        CloseWindows();
        AdventureView.Show();
        Until(static () => !moduleAchievement.GetHasAdvReward(), 20);
        // Leaves time for a late second payment, which would otherwise come after the sums are
        // compared.
        Step(300);
        // The index holds the id of the last chest opened, so 3703 means that all three are done.
        // Only the gold of 3701 is expected; any more would be a chest paid twice.
        Assert.Equal((3703, gold + Account.Need<TplAdventurerReward>("3701").Brings(QMConfig.PRICE_TYPE_MONEY)),
            (moduleAchievement.GetAdvLevelData().rewardIdx, Account.Finance(QMConfig.PRICE_TYPE_MONEY)));
    }

    [Fact]
    public void A_chest_that_was_opened_meanwhile_is_not_announced()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        ClickAt(new(5, 5)); // news waits for a moment after a tap
        Do(Deeds.Mine, "31001", 700);
        AdventureView.Show();
        // All chests are open before their news could appear, so the news has lost its reason and
        // must not come in the twelve seconds that follow.
        Until(static () => moduleAchievement.GetAdvLevelData().rewardIdx == 3703, 20);
        CloseWindows();
        Never(static () => Window<AdventureRewardView>() is not null, 12);
    }

    [Fact]
    public void Refused_chests_keep_nobody_in_the_window()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Do(Deeds.Mine, "31001", 700);
        Until(static () => !Windows.IsBusy);
        // Ten refusals for each of both requests, so that neither the rewards nor a reload of the
        // adventurer's data gets through while the window is open.
        for (int i = 0; i < 10; i++)
            foreach (string op in (string[])["getAdventurerReward", "getAdventurerByOnlineData"])
                Server.Faults.Next(op, Fault.Refuse(ErrorCodes.NOT_THERE));
        AdventureView.Show();
        Step(60 * 12); // long enough for all of them to open twice
        // Nothing was paid and the chests are still due, yet a tap on the mask must close the
        // window.
        Assert.Equal(0, moduleAchievement.GetAdvLevelData().rewardIdx);
        Assert.True(moduleAchievement.GetHasAdvReward());
        Tap(Window<AdventureView>()!.Node.Find("mask")!);
        Assert.False(Window<AdventureView>() is { isShow: true });
    }

    /// <summary>A tap on the cell that the note belongs to only closes it.</summary>
    [Fact]
    public void A_tap_beside_a_note_also_means_what_lies_there()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        AdventureView.Show();
        var coat = Opened<AdventureView>();
        Step(60);
        var cells = coat.gv_target.Node.All<AdventureItem>();
        // The first tap opens the note, the second on the same cell closes it and the third opens
        // it again. A tap on another cell moves the note there at once, and a second tap on that
        // one closes it.
        string[] read = [.. new[] { cells[0], cells[0], cells[0], cells[2], cells[2] }.Select(cell =>
        {
            Press(cell.Node);
            return coat.target_tips.Node.ActiveSelf ? coat.target_tips.lbl_name.Value : "";
        })];
        Assert.Equal([cells[0].lbl_name.Value, "", cells[0].lbl_name.Value, cells[2].lbl_name.Value, ""], read);
        Press(cells[0].Node);
        // The note is open here, and the one tap must reach the close button behind it.
        Press(coat.Node.All<Button>().Single(static button => button.Sound == "close").Node);
        Assert.False(coat.isShow);

        void Press(Node node)
        {
            // Presses and lets go at the same point, then waits 40 steps for the routine to end
            // and the window to answer.
            var at = Hand.PlaceOf(node)!.Value;
            CoroutineManager.instance!.StartRoutine(Hand.Press(at, at));
            Step(40);
        }
    }

    [Fact]
    public void The_next_chest_is_known_by_its_id_and_its_place()
    {
        // This is the module's own object, so the values set here steer its answers. Level 2 with
        // no points leaves exactly the chests of the first level to be opened.
        var player = moduleAchievement.GetAdvLevelData();
        player.level = 2;
        player.exp = 0;
        player.rewardIdx = 0;
        foreach (var (index, id) in moduleTpl.adventurerLevel[0].rewardList.Index())
        {
            // The same question gives the chest's id by default and its position in the list with
            // "realIndex". SetAdvRewardId then moves on by one chest.
            Assert.Equal((id.ToInt(), index, 1), Next());
            moduleAchievement.SetAdvRewardId();
        }
        // Once the first level's chests are through, nothing is due: both forms give -1, and the
        // level stays at 1.
        Assert.Equal((-1, -1, 1), Next());
        Assert.Equal((true, false), (CanReward(1), CanReward(2)));

        bool CanReward(int level) => moduleAchievement.CanReward(level, moduleTpl.adventurerLevel[level - 1].rewardList[0].ToInt(), "");

        static (int, int, int) Next() =>
            (moduleAchievement.GetNextRewardIdx(""), moduleAchievement.GetNextRewardIdx("realIndex"),
                moduleAchievement.GetLevelByCurrRewardIdx());
    }

    [Fact]
    public void Stars_and_open_chests_tell_what_they_stand_for()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        AchievementView.Show(QMConfig.ACHIEVEMENT_TYPE_COMMON);
        var bench = Opened<AchievementView>();
        Step(60);
        // Takes an achievement whose second star is lit. Its note is checked while the finger is
        // still down, and the finger is lifted before the album opens.
        var star = bench.gridView_common.Node.All<AchievementItem>().First(static deed => deed.stage_bg_stars[1].Active).stage_bg_stars[1];
        Input.Feed(TouchPhase.Began, Hand.PlaceOf(star)!.Value);
        Step(5);
        Assert.True(bench.stage_tips.Node.Active);
        Input.Feed(TouchPhase.Ended, Hand.PlaceOf(star)!.Value);
        IllustrationView.Show(Account.Tables.Sorted<TplActivityIllustration>()[0].id);
        var album = Opened<IllustrationView>();
        Tap(album.reward_chest_open);
        Assert.True(album.reward_tips.Active);
    }

    [Fact]
    public void A_thousand_points_reach_every_chest()
    {
        // The fixed seed makes each run the same.
        var random = new Random(5);
        HashSet<string> offered = [];
        var player = new AdventurerLevelData();
        for (int visit = 0; visit < 1000; visit++)
        {
            // At most 59 points a visit, so 99 become 158 at most and one level is gained at a
            // time. At level 10 the points just go on growing.
            player.exp += random.Next(60);
            while (player.exp >= 100 && player.level < 10)
            {
                player.level++;
                player.exp -= 100;
            }
            // Each chest found becomes the place to search on from. One offered twice fails at
            // Add, and one passed over is missing from the 40 at the end.
            while (moduleTpl.GetNextChest(player, player.rewardIdx) is { } chest)
            {
                Assert.True(offered.Add(chest.Id));
                player.rewardIdx = chest.Id.ToInt();
            }
        }
        Assert.Equal(40, offered.Count);
    }

    [Fact]
    public void Only_going_to_another_place_counts_as_going_out()
    {
        string home = moduleTpl.GetHomeMapId();
        // Four arrivals make two: staying in 101 is no move, and coming home is not going out.
        foreach (string place in (string[])["101", "101", home, "101"]) Account.Did(Deeds.EnterMap, place, place);
        Assert.Equal(2, Ask(new ReqGetAdventurerData()).data.list.Single(static line => line.tplId == "1").curr);
    }

    [Fact]
    public void A_target_that_comes_nearer_gives_its_points_once_to_whoever_is_past_it()
    {
        var second = Account.Tables.Row<TplAdventurerTarget>("52")!;
        // Plays a change of content: the target is 90 farther away while the deeds are done and
        // moves back afterwards, so the player is suddenly past it. The row is changed in place,
        // so the 90 must be taken off again before the login.
        second.count += 90;
        Do(Deeds.FindMapItem, "2010209", 12);
        second.count -= 90;
        int before = moduleAchievement.GetAdvLevelData().exp;
        // The first login raises 20 points to 45, and the second must leave them at 45.
        for (int login = 0; login < 2; login++)
        {
            Assert.True(Wait(moduleAchievement.OnGameInit()));
            Assert.Equal((20, 45), (before, moduleAchievement.GetAdvLevelData().exp));
        }
    }

    /// <summary>What stands on the lasting maps must be enough for the last stage, unless home events or other maps bring more of its
    /// kind.</summary>
    [Fact]
    public void There_is_enough_to_brag_about()
    {
        // Holds the kinds that home events or other maps can bring. Whether there are any is
        // enough here, so it is a set, while stand is a list because each single thing counts.
        HashSet<string> come = [.. Account.Tables.Sorted<TplHomeEvent>().Select(static knock => knock.resourceId)];
        List<string> stand = [];
        foreach (var map in Account.Tables.Sorted<TplMap>())
            foreach (var thing in Server.World.Maps.Find(map.id)?.Layout.obj_json_data ?? [])
                if (map.type is QMConfig.MAP_TYPE_HOME or QMConfig.MAP_TYPE_NORMAL) stand.Add($"{thing.resource_id}");
                else come.Add($"{thing.resource_id}");
        // Collects the stages that can't be reached. One that asks for 5 is listed if only 4 of
        // its targets stand on lasting maps and none of its kinds comes from elsewhere. Deeds
        // other than hunting and building are left out.
        Assert.Empty(
            from stage in Account.Tables.Sorted<TplAchievementStage>()
            let row = Account.Tables.Row<TplAchievement>(stage.achId)
            where row.logic is Deeds.Hunting or Deeds.BuildingFinish && !come.Overlaps(row.targetIds)
                && stand.Count(row.targetIds.Contains) < stage.count
            select stage.id);
    }

    [Fact]
    public void A_full_album_has_one_prize_and_its_buildings_wait_for_a_place()
    {
        Assert.False(Wait(moduleAchievement.GetActivityIllustrationReward("almanac")));
        // One building comes twice: three kinds fill the album, but all four wait as prizes.
        Account.Give(["2435001", "2435002", "2435003", "2435001"], [1, 1, 1, 1], [2, 2, 2, 2]);
        Until(static () => moduleAchievement.IsAlbumClaimable("almanac"));
        Step(5);
        Assert.Equal(4, moduleGift.GetPrizeDataList().Count(static prize => prize.type == QMConfig.MAPITEM_TYPE_BUILD));
        // Taken after the buildings have arrived, so that the difference holds only the album's
        // prize, which the second claim must not pay again.
        int gems = Gems;
        Assert.True(Wait(moduleAchievement.GetActivityIllustrationReward("almanac")));
        Assert.False(Wait(moduleAchievement.GetActivityIllustrationReward("almanac")));
        Assert.Equal(gems + Account.Need<TplActivityIllustration>("almanac").Brings(QMConfig.PRICE_TYPE_SUPERMONEY), Gems);
    }

    /// <summary>Players who look for it among the buildings on sale would think it lost.</summary>
    [Fact]
    public void Who_wins_a_building_for_an_album_reads_where_it_waits()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Account.Give(["2435001"], [1], [2]);
        var news = Opened<IllustrationActiveView>();
        Assert.Contains(news.Node.All<Text>(), static text => text.Value == UtilsFunc.I18n("ui.album.waits"));
        news.Hide();
        // The button appears only when a prize is waiting, and its place is measured once the
        // windows are at rest.
        Until(static () => Menu!.btn_prize.Active && !Windows.IsBusy, 10);
        var way = Hand.PlaceOf(Menu!.btn_prize)!.Value - Hand.PlaceOf(Menu.btn_bag)!.Value;
        // The way from the bag to the button must lead more upwards than sideways: (10, 80)
        // passes, (80, 10) doesn't.
        Assert.True(way.Y > Math.Abs(way.X)); // above the bag
    }
}
