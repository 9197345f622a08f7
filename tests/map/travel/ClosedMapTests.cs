/*
 * Moves the server's clock past the end of maps that are open for a limited time, and checks what
 * client and server still allow. A test signs in with a prepared account, loads a map and raises
 * World.Ahead; the result is read from the client's windows and current map, from refused requests
 * and from the account. The two tests about letters go through the closing twice with a restart of
 * server and client between, using EnterWithoutAlmanac to keep other prizes out and Letters to
 * compare. The last two deal with maps that aren't open yet.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Maps that are open only for a while: when they close, nobody is sent to the title, and nothing more can be won there.</summary>
public sealed class ClosedMapTests : GameTest
{
    /// <summary>
    /// Written as text because requests and map records use text; the client's loading calls take
    /// the number, hence the ToInt calls.
    /// </summary>
    const string ATTIC = "201", LANTERN_NIGHT = "301", HICCUP_HOLLOW = "302", SIGNPOST = "2450014";

    public ClosedMapTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
    }

    [Fact]
    public void Whoever_left_the_game_on_a_map_that_has_closed_begins_at_home()
    {
        Enter("attic");
        LoadMap(ATTIC.ToInt());
        // Remembered while the map is open and taken from outside the fog, so that the later
        // refusal is due to the closed map and not to a bad target.
        var heap = MapManager.Instance.GetGameObjectDict().Values
            .First(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog());
        // The connection is cut before the clock moves, so the client can't hear of the end while
        // it is still on the map.
        moduleNet.Disconnect();
        Server.World.Ahead += TimeSpan.FromDays(1);
        Enter("attic");
        Assert.Equal("1", moduleUser.GetMapId());
        Refused(ErrorCodes.LOCKED_MAP, Clearing(ATTIC, $"{heap.id}", cost: 1));
    }

    [Fact]
    public void Whoever_is_on_a_map_that_closes_reads_why_he_is_at_home()
    {
        Enter("lanterns");
        LoadMap(LANTERN_NIGHT.ToInt());
        // Adds just the time that is left, which puts the clock at the end itself: with an end at
        // 1000 and now at 940 it moves 60 seconds.
        Server.World.Ahead += TimeSpan.FromSeconds(moduleMap.GetMapInfo(LANTERN_NIGHT)!.endTime - Account.Now);
        Until(() => Account.Record.currentMapId == "1", 5);
        int order = OrderBoardDataManager.Instance.GetOrderItemData()[0].OrderId; // the news of the end is still on its way
        // Has to be set before the order is sent, since it applies to the next such request. The
        // late reply lets the failed order and the news of the end overlap.
        Server.Faults.Next("submitOrderMap", Fault.Late(0.2));
        Assert.False(Wait(moduleOrder.SubmitOrderMap($"{order}", autoBuy: false)));
        Until(static () =>
        {
            var said = GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>()
                .ConvertAll(static said => said.lblTips.Value.Replace("\n", ""));
            // Checked at each poll, so the wrong message may not show up even for a moment. A text
            // that is only partly written out is caught by its beginning; an empty one is left out
            // because it begins every text.
            Assert.DoesNotContain(said, static text => text != "" && UtilsFunc.I18n("1007").StartsWith(text, StringComparison.Ordinal));
            return said.Contains(UtilsFunc.I18n("350"));
        }, 20);
        Assert.Equal("1", moduleMap.curMapId);
    }

    [Fact]
    public void Nobody_goes_to_a_map_that_has_closed_while_the_list_was_open()
    {
        Enter("attic");
        LoadMap(1);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // today's gift
        ChapterView.Show();
        Until(static () => Window<ChapterView>() is { isShow: true }, 5);
        Step(30);
        Server.World.Ahead += TimeSpan.FromSeconds(moduleMap.GetMapInfo(ATTIC)!.endTime - Account.Now);
        // Waits until the client itself knows of the end, while the window with the list stays
        // open. The click then falls on a button that was put there before.
        Until(static () => moduleMap.GetMapInfo(ATTIC)!.status == QMConfig.MAP_STATUS_DONE, 5);
        EventListener.Get(Window<ChapterView>()!.btn_limited.Node).OnClick(new PointerEvent());
        Never(static () => Window<ConfirmView>() is not null, 1);
        // Goes past the button and the question, so the switch itself has to turn the closed map
        // down.
        MapChapterDataManager.Instance.RequestSwitchMap(ATTIC.ToInt()); // the question may have been open already
        Step(60);
        Assert.Equal("1", moduleMap.curMapId);
    }

    [Fact]
    public void What_the_things_of_a_closed_map_turn_into_is_seen_before_anybody_asks_how_it_was()
    {
        Enter("attic");
        LoadMap(ATTIC.ToInt());
        Server.World.Ahead += TimeSpan.FromMinutes(2);
        Tap(Opened<MapExclusiveItemView>(20).okBtn);
        // Without this wait the loop below could be skipped and would prove nothing about the
        // order of the windows.
        Until(static () => Window<ClaimRewardsView>() is not null, 5);
        while (Window<ClaimRewardsView>() is not null)
        {
            Assert.Null(Window<MapEvaluateView>());
            Step(5);
        }
        Opened<MapEvaluateView>();
    }

    /// <summary>"left" is everything that can be earned there, without the first chest, which the player has claimed.</summary>
    [Theory]
    [InlineData("attic", ATTIC, "1501 3, 1504 2, 2001 5, money 470, stamina 25, superMoney 15")]
    [InlineData("lanterns", LANTERN_NIGHT,
        "1501 5, 1504 3, 1902 1, 2437001 1, 2437002 1, 2437003 1, 4 30, money 1230, stamina 5, superMoney 11")]
    public void What_was_earned_on_a_closed_map_and_not_taken_comes_by_letter_once(string ticket, string mapId, string left)
    {
        (string, string)[] deeds =
        [
            (Deeds.Mine, "35001"), (Deeds.Mine, "35002"), (Deeds.Mine, "35241"), (Deeds.Produce, "5241"), (Deeds.Produce, "5242"),
            (Deeds.ReceiveChest, "55031"), (Deeds.ReceiveChest, "55032"), (Deeds.ReceiveChest, "55241"), (Deeds.SubmitOrderBoard, "")
        ];
        // The prizes of the almanac and of the daily tasks are taken beforehand, so that the
        // letters hold only what the deeds on this map have earned.
        EnterWithoutAlmanac(ticket);
        LoadMap(mapId.ToInt());
        foreach (var (what, id) in deeds) Account.Did(what, mapId, id, 20);
        foreach (var point in Account.Ask(new ReqGetDailyTaskData()).data!.Where(static point => point.status == TaskState.DONE))
            Account.Ask(new ReqGetDailyTaskReward(point.taskSubId, 0)); // it would also come by letter
        string points = $"{mapId}9";
        // The three partial goals stand before the reward for the whole. Lantern night has one
        // task reward instead.
        Request[] tasks = mapId == LANTERN_NIGHT
            ? [new ReqGetTaskReward("30101", [])]
            : [.. ((string[])["2011", "2012", "2013"]).Select(static goal => new ReqGetReproductionTaskSubReward(ATTIC, goal)),
                new ReqGetReproductionTaskReward(ATTIC)];
        // One claim for each chest of the score, by its index, and then the tasks. The same array
        // is refused later on, including the first claim, which was already granted.
        Request[] claims =
            [.. Account.Need<TplTaskScore>(points).rewardIds.Select((_, chest) => new ReqGetTaskScoreReward(points, chest, [])), .. tasks];
        Ask(claims[0]);
        // The first run sees the map close. The second begins after a restart and must find the
        // same letters: none lost and none sent again.
        for (int run = 0; run < 2; run++)
        {
            // Goes one second past the end. With 100 seconds left it adds 101; in the second run
            // the end has passed, the difference is below zero, and it adds just 1.
            Server.World.Ahead += TimeSpan.FromSeconds(Math.Max(0, moduleMap.GetMapInfo(mapId)!.endTime - Account.Now) + 1);
            Step(190);
            Assert.Equal(left, Letters());
            Assert.False(moduleTask.HasTaskScoreReward(mapId)); // no button leads to them any more
            Refused(ErrorCodes.NOT_THERE, claims);
            StopServer();
            StartServerAgain();
            Restart();
            Until(static () => GUIManager.Instance.IsInit);
            Enter(ticket);
            // The claims are tried once more after the map was asked for, so entering it again
            // must not bring them back.
            Ask(new ReqEnterMap(mapId));
            Refused(ErrorCodes.NOT_THERE, claims);
        }
    }

    /// <summary>Two pieces are done; the third would take until long after the map has closed.</summary>
    [Theory]
    [InlineData("lanterns", LANTERN_NIGHT, "5242 2", "")]
    [InlineData("attic", ATTIC, "5242 2", "5011 16, 5012 9")] // goods of this map are exchanged together with those in the bag
    public void What_lies_ready_in_workshops_of_a_closed_map_comes_by_letter_once(string ticket, string mapId, string left, string changed)
    {
        const string FLOAT_YARD = "2452002";
        EnterWithoutAlmanac(ticket);
        var map = PlayerMap.Of(Account, mapId);
        // Takes the yard that the map has or makes one, so both accounts have the same workshop to
        // produce in.
        var yard = map.BuildingsOf(QMConfig.LOGIC_TYPE_COMPOSE).FirstOrDefault(static item => item.resourceId == FLOAT_YARD)
            ?? map.New(FLOAT_YARD, 0);
        map.Keep(yard);
        string[] goods = changed == "" ? ["5242"] : ["5242", "5011"];
        // Three pieces of each good: those of 0 and 1 seconds are ready when the map closes, the
        // one of 100 days is not. That is why the letters hold 2 of 5242.
        foreach (string good in goods)
            foreach (int seconds in (int[])[0, 1, 100 * DAY])
                Account.Produce(mapId, yard.itemId, good, QMConfig.MAPITEM_TYPE_ITEM, seconds);
        for (int run = 0; run < 2; run++)
        {
            Server.World.Ahead += TimeSpan.FromSeconds(Math.Max(0, moduleMap.GetMapInfo(mapId)!.endTime - Account.Now) + 1);
            Step(190);
            Assert.Equal(left, Letters());
            // Nothing may remain in the workshop, not even the unfinished third piece, or the next
            // run could hand it out.
            Assert.Empty(Account.ProductsOf(mapId));
            Assert.Equal(changed, string.Join(", ", Account.Ask(new ReqGetMapExclusiveItemData()).data
                .SelectMany(static map => map.itemList).Select(static item => $"{item.itemId} {item.count}")));
            StopServer();
            StartServerAgain();
            Restart();
            Until(static () => GUIManager.Instance.IsInit);
            Enter(ticket);
        }
    }

    /// <summary>Signs in and claims the prizes of the almanac, which would also come by letter.</summary>
    void EnterWithoutAlmanac(string ticket)
    {
        Enter(ticket);
        // Fails here if the claim is turned down, as the prizes would otherwise turn up in the
        // letters and spoil the comparison.
        Assert.True(Wait(moduleSeasonPass.GetSeasonPassReward("3501")));
    }

    /// <summary>The contents of all letters with unclaimed prizes.</summary>
    string Letters()
    {
        // Only letters with this mailId are counted. The list doesn't give the prizes, so each
        // letter is asked for by its gId.
        RespMail.Info[] letters = [.. Account.Ask(new ReqGetMailList()).data.Where(static mail => mail.mailId == "3903")
            .Select(mail => Account.Ask(new ReqGetMailInfo(mail.gId)).data)];
        Assert.All(letters, static letter => Assert.InRange(letter.rewardIds.Length, 1, 6)); // a letter can't show more
        // Pairs ids with numbers across the letters and sorts them as text, so it doesn't matter
        // how they were shared out. As text "2437003 1" comes before "4 30", and the expected
        // strings follow that order. Equal ids are not added up.
        return string.Join(", ", letters
            .SelectMany(static letter => letter.rewardIds.Zip(letter.rewardNums, static (id, num) => $"{id} {num}")).Order());
    }

    /// <summary>The server refuses requests for maps where the player can't be: one that is still locked, and one that is only
    /// announced.</summary>
    [Theory]
    [InlineData("new", "101")]
    [InlineData("nightlight", HICCUP_HOLLOW)]
    public void Nothing_can_be_done_where_nobody_may_go(string account, string mapId)
    {
        Enter(account);
        // A thing that really is on the map, so the refusal can't come from an unknown item.
        string itemId = PlayerMap.Of(Account, mapId).Objects.First().itemId;
        Refused(ErrorCodes.LOCKED_MAP,
            new ReqOpenCard(mapId, itemId), new ReqSubmitItemsToNpc(mapId, itemId.ToInt(), ""),
            new ReqReceiveChest(mapId, itemId, costItemId: null), new ReqAnswerBuildingQuestion(mapId, itemId, answer: 1),
            new ReqHunting(mapId, itemId, useLuckItem: false));
        // Asked only for maps that have a row for this game.
        if (Account.Tables.Row<TplWhackAMole>(mapId) is not null) Refused(ErrorCodes.LOCKED_MAP, new ReqWamGameStart("", mapId, itemId));
    }

    /// <summary>The list of maps has such an event days before it opens.</summary>
    [Fact]
    public void No_way_leads_to_an_event_that_is_only_announced()
    {
        Enter("nightlight");
        LoadMap(1);
        Assert.Equal(QMConfig.MAP_STATUS_UNLOCK, moduleMap.GetMapInfo(HICCUP_HOLLOW)!.status);
        // The signpost may lie under fog, so it is looked for there too. Its click must not open
        // the question, and the direct request after it must not lead there either.
        MapManager.Instance.GetObjectDataByResourceID(SIGNPOST.ToInt(), find_in_fog: true)!.mBaseGameObject!.OnClick();
        Never(static () => Window<ConfirmView>() is not null, 1);
        MapChapterDataManager.Instance.RequestSwitchMap(HICCUP_HOLLOW.ToInt());
        Step(60);
        Assert.Equal("1", moduleMap.curMapId);
    }
}
