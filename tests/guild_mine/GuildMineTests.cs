/*
 * Plays dreams with a running client against a running server and compares the two. Truth and
 * Account read the server's state, while moduleGuildMine, Map and Spiritual read what the client
 * believes. A test first enters a sample account, then moves with Go, which starts a trip, waits
 * for the map and ends in Agree, or changes the server's state inside There, which ends in the
 * same comparison. FindWayOut, GoOn and WakeUp build whole runs from these steps.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Runs through the guild mine, from the entrance until the player leaves it.</summary>
public sealed class GuildMineTests : GameTest
{
    /// <summary>
    /// The map from which dreams are entered, and on which the player stands again after waking up.
    /// </summary>
    const string BED = "701";

    public GuildMineTests() : base(sampleWorld: true) => Start();

    static MapManager Map => MapManager.Instance;

    /// <summary>
    /// Looked up anew at each use, so it follows the player into the next dream. Whoever needs the
    /// place that was left has to store it before moving.
    /// </summary>
    GuildMineRun Truth => GuildMine.Need(Account);

    static int Spiritual => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL);

    /// <summary>
    /// Looks on the map that is loaded now and ignores fog. Single makes a map with no way out, or
    /// with two, fail the test.
    /// </summary>
    static BaseGameObjectData Exit =>
        Map.GetGameObjectDict().Values.Single(static data => data.type == OBJECT_TYPE.BUILD
            && moduleTpl.GetMapBuildingTpl(data.resource_id) is { logic: QMConfig.LOGIC_TYPE_GUILDMINE_EXIT });

    void FallAsleep()
    {
        LoadMap(BED.ToInt());
        // An empty building, stage and layer begin a new run. The task is not awaited, since Go
        // waits for the map instead.
        Go(() => moduleGuildMine.GuildMineEnterMap("", "", "", autoBuy: false).Forget());
    }

    /// <summary>Enters another dream, and waits until its map is complete.</summary>
    void Go(Action enter)
    {
        // The listener has to be in place before the trip starts, or an event that comes early
        // would be missed and the wait would run out.
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        enter();
        Until(() => loaded.IsCompleted, 60);
        Step(10);
        Agree();
    }

    /// <summary>Checks that client and server agree on where the player is, what things cost, and how restless the Hill is.</summary>
    void Agree()
    {
        var data = moduleGuildMine.GetBaseData()!;
        Assert.Equal((Truth.stageId, Truth.MapId, Truth.layer, Truth.awakeValue),
            (moduleGuildMine.GetCurStageId(), moduleMap.curMapId, moduleGuildMine.GetMapInfo()!.layer, data.awakeValue));
        Assert.Equal(Account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL), Spiritual);
        // The server's factor is computed from the kind of thing alone, so one thing of each kind
        // is enough.
        foreach (var thing in Things.DistinctBy(static thing => thing.resource_id))
            Assert.Equal(GuildMine.CostFactor(Account, Account.Need<TplMapResource>(thing.resource_id)),
                moduleGuildMine.GetResRealCost(thing));
    }

    static IEnumerable<BaseGameObjectData> Things => Map.GetGameObjectDict().Values.Where(static data => data.type == OBJECT_TYPE.RESOURCE);

    /// <summary>Clears whatever lies nearest to the way out until that is free.</summary>
    /// <returns>False when the hush is used up before.</returns>
    bool FindWayOut()
    {
        // Each round clears one thing and looks again, since clearing can lift fog and bring
        // nearer things into reach.
        while (Exit.IsInFog())
        {
            // Squared distance gives the same order as distance. MinBy returns null if nothing
            // visible is left to clear, so a map whose way out stays shut in fails here.
            var next = Things.Where(static thing => !thing.IsInFog() && thing.LeftCost > 0)
                .MinBy(static thing => (thing.logic_pos - Exit.logic_pos).sqrMagnitude)!;
            // Price and balance are taken before the request, because the request changes both
            // LeftCost and Spiritual. Spending the last bit of hush is allowed; only a price above
            // the balance ends the search.
            int price = Buffs.Pay(next.LeftCost, moduleGuildMine.GetResRealCost(next)), before = Spiritual;
            if (price > before) return false;
            Map.RequestMine(MapManager.CurMapId, next.id).Forget();
            // The client's balance changes only once the mining has gone through, so this wait
            // also shows that the request was answered.
            Until(() => Spiritual != before, 10);
            Assert.Equal(before - price, Spiritual);
            Step(5);
        }
        return true;
    }

    /// <summary>The Circle's chat leads to friends also from a dream. What they lack comes from the bag at home.</summary>
    [Fact]
    public void Nothing_of_a_dream_follows_the_player_to_a_friend()
    {
        const string CORN = "1104";
        Enter("dreamer");
        FallAsleep();
        Have(CORN, 14);
        // In the dream the client counts none of the 14 that the player has just been given; at
        // the friend's it has to count them all again.
        Assert.Equal(0, moduleItem.GetItemCount(CORN));
        var isThere = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        moduleOtherUser.ViewHomeMap(Townspeople.Neighbour(Server.World, Townspeople.FERN).Id, null, isGarden: false);
        Until(() => isThere.IsCompleted);
        // A window opening here would mean that the client still treats the player as a dreamer,
        // or finds something lacking.
        Never(static () => GUIManager.Instance.IsWindowOpen, 5);
        Assert.Equal(14, moduleItem.GetItemCount(CORN));
    }

    /// <summary>No menu there has a button at which a finger could point.</summary>
    [Fact]
    public void Whoever_is_sent_home_for_something_finds_it_pointed_out_there()
    {
        const int FLOUR = 1401, MILL = 2030002;
        Enter("dreamer");
        Ask(new ReqGetGiftSign(isViewAds: false, Now)); // these gifts would come first at home
        Assert.True(Wait(moduleGift.GetActivityGiftSignReward()));
        LoadMap(BED.ToInt());
        // Asked for on the entrance map, where no mill can be pointed at. The wish has to outlive
        // the change of map, and the arrow appears only after map 1 is loaded.
        Assert.True(TaskDataManager.Instance.GotoResourceByOutput(FLOUR, goto_in_fog: true, go_fog_first: false, goMultiTargets: true));
        LoadMap(1);
        Until(static () => GuideArrow.Target?.GetConfigID() == MILL, 10);
    }

    /// <summary>Whatever happens in a dream, in whatever order: client and server agree at every step, and the player can always wake
    /// up.</summary>
    [Fact]
    public void Every_run_can_be_ended()
    {
        const int RUNS = 2, STEPS = 12;
        Enter("dreamer");
        for (int run = 0; run < RUNS; run++)
        {
            // The run's number is the seed, so a run that fails takes the same choices when it is
            // repeated.
            var dice = new Random(run);
            FallAsleep();
            for (int step = 0; step < STEPS; step++) Act(dice);
            WakeUp();
        }
    }

    void Act(Random dice)
    {
        // An open choice of blessing is settled first, so that none is pending when the step
        // itself begins.
        if (moduleGuildMine.GetMapBuffList() is { Length: > 0 } wishes)
            Assert.True(Wait(moduleGuildMine.GuildMineSelectBuffForMap(dice.Next(wishes.Length))));
        // Stored now, because the requests below have to name the map on which the step began.
        string here = Truth.MapId;
        string[] next = NextStages;
        // Cases 4 and 5 fall through to the default when their building is not in sight or there
        // is no next stage. Numbers 4 to 7 can therefore all lead to the way out, and a step
        // without enough hush for it simply ends.
        switch (dice.Next(8))
        {
            case 0: TripHome(); break;
            // Gives -60 to 89, so the Hill grows more restless on average but also calms down at
            // times.
            case 1: There(() => GuildMine.Stir(Account, dice.Next(-60, 90))); break;
            // This refill is what lets later steps get on after FindWayOut has run out of hush.
            case 2 or 3: There(() => Account.ChangeFinance(QMConfig.PRICE_TYPE_SPIRITUAL, 200)); break;
            case 4 when next is [.., var stage] && Find(QMConfig.LOGIC_TYPE_MIGICMIRROE) is { status: < 0 } mirror:
                Assert.True(Wait(moduleGuildMine.GuildMineMagicMirror(here, $"{mirror.id}", stage)));
                // The mirror tells the client which map a stage has before the player goes there,
                // and it must be the one the server has drawn.
                Assert.Equal(Truth.maps[stage], moduleGuildMine.GetMapIdByStageId(stage));
                break;
            case 5 when Find(QMConfig.LOGIC_TYPE_CELLAR) is { } bed:
                Assert.True(Wait(moduleGuildMine.GuildMineRandomCellarQuestion(here, $"{bed.id}")));
                // With no way offered, the step ends here and the player stays on the same map.
                if (moduleGuildMine.GetCellarQuestionData() is [var way, ..])
                    Go(() => moduleGuildMine.GuildMineEnterMapByCellar(here, $"{bed.id}", way).Forget());
                break;
            default: if (FindWayOut()) GoOn(dice); break;
        }
    }

    /// <summary>Finds a building of this kind outside the fog; null if there is none.</summary>
    static BaseGameObjectData? Find(string logic) =>
        Map.GetGameObjectDict().Values.FirstOrDefault(data => data.type == OBJECT_TYPE.BUILD && !data.IsInFog()
            && moduleTpl.GetMapBuildingTpl(data.resource_id)?.logic == logic);

    /// <summary>
    /// The table says where the current stage leads, and the server's run says which of these
    /// stages are empty. Nothing left means that the layer ends here.
    /// </summary>
    string[] NextStages => [.. moduleTpl.GetGuildMineMapStageTpl(moduleGuildMine.GetCurStageId())!.nextIds.Except(Truth.empty)];

    void There(Action happens)
    {
        happens();
        // Gives the server's news time to reach the client; comparing at once would find the old
        // values.
        Step(10);
        Agree();
    }

    /// <summary>Goes home and comes back. The dream must be as it was left.</summary>
    void TripHome()
    {
        // Sorted, because the order in which a dictionary yields its things may differ after the
        // map is loaded again.
        string Left() => string.Join(' ', Things.Select(static thing => $"{thing.id}:{thing.LeftCost}").Order());
        string before = Left();
        LoadMap(1);
        // Going back through Go also compares place, prices and balance, while the line below
        // compares what is left of each thing.
        Go(() => moduleGuildMine.GoThroughGate());
        Assert.Equal(before, Left());
    }

    void GoOn(Random dice)
    {
        int layer = Truth.layer;
        string[] next = NextStages;
        // At the end of a layer there is no stage to name. The empty one leads down, so layer 3
        // becomes 4, while a named stage keeps the layer.
        if (next is []) Go(() => moduleGuildMine.GuildMineEnterMap($"{Exit.id}", "", "", autoBuy: false).Forget());
        else Go(() => moduleGuildMine.GuildMineEnterMap($"{Exit.id}", next[dice.Next(next.Length)], "", autoBuy: false).Forget());
        Assert.Equal(next is [] ? layer + 1 : layer, Truth.layer);
    }

    void WakeUp()
    {
        // Go cannot be used here: it ends in Agree, which compares with the server's run, and
        // after waking up there is none.
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        Assert.True(Wait(moduleGuildMine.GuildMineFinishMap()));
        Until(() => loaded.IsCompleted, 60);
        Assert.Equal((BED, null, 0), (moduleMap.curMapId, moduleGuildMine.OpenDream, moduleGuildMine.GetBaseData()!.awakeValue));
        Assert.Null(GuildMine.Of(Account));
    }

    /// <summary>Everything that can be cleared in dreams, with every tool, however restless the Hill is.</summary>
    [Fact]
    public void Both_sides_agree_on_every_price()
    {
        Enter("dreamer");
        FallAsleep();
        var tables = moduleTpl;
        var season = moduleGuildMine.GetTplGuildMine()!;
        // These things stand on no map. Kind and type are all that is set, and all that the price
        // factor needs.
        var things = tables.Sorted<TplMapResource>().Where(static row => row.costId == QMConfig.PRICE_TYPE_SPIRITUAL)
            .Select(static row => new BaseGameObjectData { type = OBJECT_TYPE.RESOURCE, resource_id = row.id.ToInt() }).ToArray();
        string[] tools = [QMConfig.GUILDMINE_TOOLSATTR_SHOVEL, QMConfig.GUILDMINE_TOOLSATTR_AXE, QMConfig.GUILDMINE_TOOLSATTR_HOE];
        // Handed out inside There, so that the client knows of the material before it asks for the
        // first upgrade.
        There(() =>
        {
            foreach (string stuff in tools.SelectMany(tool => tables.GetGuildMineToolsTplByAttr(tool)!)
                    .SelectMany(static level => level.costIds).Distinct())
                Account.Give(stuff, 1000);
        });
        // Levels count from 0, so a table of 5 rows ends at level 4. The shortest table sets the
        // limit, as all three tools are raised together.
        int best = tools.Min(tool => tables.GetGuildMineToolsTplByAttr(tool)!.Length) - 1;
        for (int level = 0; level <= best; level++)
        {
            if (level > 0) Assert.All(tools, tool => Assert.True(Wait(moduleGuildMine.GuildMineLevelUpToolsAttr(tool, level))));
            // Tries a calm Hill and then each threshold exactly, where the factor changes.
            foreach (int awake in season.awakeValues.Prepend(0))
            {
                // Stir takes a difference, not a target: from 100 to 200 it needs 100.
                There(() => GuildMine.Stir(Account, awake - Truth.awakeValue));
                Assert.All(things, thing =>
                    Assert.Equal(GuildMine.CostFactor(Account, Account.Need<TplMapResource>(thing.resource_id)),
                        moduleGuildMine.GetResRealCost(thing)));
            }
        }
        // With the Hill calm again, only the best tools are left to act: everything must be
        // cheaper than its full price, yet nothing free.
        There(() => GuildMine.Stir(Account, -Truth.awakeValue));
        Assert.All(things, static thing => Assert.InRange(moduleGuildMine.GetResRealCost(thing), 0.1f, 0.9f));
    }

    [Fact]
    public void A_dream_with_the_map_of_the_last_one_is_another_place()
    {
        Enter("dreamer");
        FallAsleep();
        int before = Places();
        There(() =>
        {
            PlayerMap.Of(Account, Truth.MapId).LiftFog();
            // Makes the next stage use the map the player is already on. The client has to load it
            // again although its id stays the same, or Go would wait in vain.
            Truth.maps["201"] = Truth.MapId;
        });
        Go(() => moduleGuildMine.GuildMineEnterMap($"{Exit.id}", "201", "", autoBuy: false).Forget());
        Assert.Equal(before + 1, Places());

        // Asks the server anew at each call, so the second call sees the dream that was entered in
        // between.
        int Places() => Ask(new ReqGetAdventurerData()).data.list.Single(static line => line.tplId == "1").curr;
    }

    [Fact]
    public void Nobody_gets_into_a_dream_past_the_way_there()
    {
        Enter("dreamer");
        LoadMap(BED.ToInt());
        // Without a run a dream map is locked, and there is nothing to wake up from.
        Refused(ErrorCodes.LOCKED_MAP, new ReqEnterMap("712"));
        Refused(ErrorCodes.NOT_THERE, new ReqGuildMineFinishMap());
        Go(() => moduleGuildMine.GuildMineEnterMap("", "", "", autoBuy: false).Forget());
        string here = Truth.MapId;
        var wayOn = new ReqGuildMineEnterMap(here, $"{Exit.id}", "201", "", autoBuy: false);
        // Being part of the run does not open a map either; only the way out of the stage before
        // leads there.
        Refused(ErrorCodes.LOCKED_MAP, new ReqEnterMap(Truth.maps["404"]));
        Refused(ErrorCodes.TOO_EARLY, wayOn); // it still lies in fog
        There(() => PlayerMap.Of(Account, here).LiftFog());
        // From 101 neither 401 nor 101 itself comes next. The fog is lifted by now, so the stage
        // alone is the reason for the refusal.
        Refused(ErrorCodes.IMPOSSIBLE, wayOn with { stageId = "401" }, wayOn with { stageId = "101" });
        Assert.Equal("101", Truth.stageId);
        // The same request that came too early is now granted, which shows that nothing but the
        // fog stood in its way.
        Ask(wayOn);
    }

    [Fact]
    public void A_push_changes_only_what_it_names()
    {
        Enter("dreamer");
        List<string> told = [];
        foreach (string news in (string[])[ModuleGuildMine.EVENT_JUMP_LAYER_UPDATE, ModuleGuildMine.EVENT_BASE_UPDATE])
            moduleGuildMine.RegistListener(news, (name, _) => told.Add(name));
        Push(new { awakeValue = 30, maxLayer = 7, recoverySign = 1 });
        Assert.Equal([ModuleGuildMine.EVENT_JUMP_LAYER_UPDATE, ModuleGuildMine.EVENT_BASE_UPDATE], told);
        Assert.Equal(["1", "2", "3"], moduleGuildMine.GetUnlockJumpLayerIdList());
        // An empty push must leave 30 and 7 as they were. Only recoverySign reads 0 afterwards,
        // although 1 was sent before.
        Push(new { });
        var data = moduleGuildMine.GetBaseData()!;
        Assert.Equal((30, 7, 0, QMConfig.GUILDMINE_STATUS_TYPE_JOIN, true),
            (data.awakeValue, data.maxLayer, data.recoverySign, data.status, data.awakeIncrease));
    }

    /// <summary>
    /// Sends straight to the client and leaves the server's own state alone, so Agree would fail
    /// after it. The names in the body are the fields that arrive.
    /// </summary>
    void Push(object body)
    {
        Account.Connection!.Send("guildMineUpdateBaseData", body: body);
        Step(5);
    }

    /// <summary>For tickets or gems, a run begins at a layer that the player has reached before.</summary>
    [Fact]
    public void A_run_can_begin_deeper()
    {
        Enter("dreamer");
        FallAsleep();
        // Draws the deeper layers on the server without playing them, so that the player counts as
        // having reached layer 6.
        for (int layer = 2; layer <= 6; layer++) GuildMine.Draw(Account, Truth, GuildMine.Season(Account)!, layer);
        GuildMineWays.Go(Account, "101");
        WakeUp();
        Assert.Equal(["1", "2", "3"], moduleGuildMine.GetUnlockJumpLayerIdList());
        Assert.Equal(5, Account.Count("2808"));
        Refused(ErrorCodes.TOO_EARLY, new ReqGuildMineEnterMap(BED, "", "101", "4", autoBuy: false));
        Go(() => moduleGuildMine.GuildMineEnterMap("", "", "3", autoBuy: false).Forget());
        // Entry 3 leads to layer 6 and takes two of the five tickets. Entry 4 was refused above as
        // not reached yet.
        Assert.Equal((6, 3), (Truth.layer, Account.Count("2808")));
    }

    [Fact]
    public void Whoever_falls_asleep_as_the_season_ends_reads_that_it_is_over()
    {
        Enter("dreamer");
        LoadMap(BED.ToInt());
        GuildMineJumpLayerView.Show();
        var layers = Opened<GuildMineJumpLayerView>();
        // Thirteen days pass while the window stays open, so the tap comes from a view that was
        // filled before the season ended.
        Later(13 * 24 * 3600);
        Tap(layers.btn_enter);
        Assert.DoesNotContain(ServerLog, static line => line.Contains("refused", StringComparison.Ordinal));
    }

    /// <summary>The server has let the player go on, or wake up, but the reply was lost.</summary>
    [Fact]
    public void Whoever_loses_the_line_on_his_way_begins_where_it_leads()
    {
        Enter("dreamer-deep");
        LoadMap(moduleUser.GetMapId().ToInt());
        string left = Truth.MapId;
        // Needs a sample account whose current stage has at least one stage after it.
        Lose(new ReqGuildMineEnterMap(left, $"{Exit.id}", NextStages[0], "", autoBuy: false));
        Assert.NotEqual(left, moduleMap.curMapId);
        Agree();
        Lose(new ReqGuildMineFinishMap());
        Assert.Equal(BED, moduleMap.curMapId);

        void Lose(Request request)
        {
            // Put to the server directly, so it takes effect there while the client hears nothing
            // of it. After the new login, the map id from the server has to lead the player to the
            // right place.
            Account.Ask(request);
            moduleNet.Disconnect();
            Enter("dreamer-deep");
            LoadMap(moduleUser.GetMapId().ToInt());
        }
    }

    [Fact]
    public void Who_taps_home_on_his_way_to_the_next_dream_gets_home_and_stays_in_this_one()
    {
        Enter("dreamer-deep");
        LoadMap(Truth.MapId.ToInt());
        string here = Truth.stageId;
        GuildMineMapView.Show($"{Exit.id}", "", onlyShow: false, showBtnHome: true);
        var map = Opened<GuildMineMapView>();
        Tap(map.map_items.First(static next => next.select.Active).Node);
        Tap(Opened<GuildMineMapInfoView>().btn_goto);
        // Tapped when the trip to the next dream has already been asked for, so the two trips
        // compete. The trip home must win, and the server must not have moved the run on.
        Tap(map.btn_home);
        Until(static () => moduleMap is { curMapId: "1", hasEntered: true }, 60);
        Assert.Equal(here, Truth.stageId);
    }

    /// <summary>Wick tells of the door in the hill as soon as it is open.</summary>
    [Fact]
    public void Whoever_grows_old_enough_for_dreams_finds_the_way_there_open_at_once()
    {
        Enter("dreamer");
        var bed = PlayerMap.Of(Account, BED).Info;
        Account.Record.level = 17;
        bed.status = QMConfig.MAP_STATUS_LOCKED;
        Account.Push(new RespMapDataUpdate { mapInfo = [bed] });
        // Waits until the client has taken in the locked state; otherwise the JOIN below could be
        // left over from the login.
        Until(static () => moduleGuildMine.GetBaseData() is { status: QMConfig.GUILDMINE_STATUS_TYPE_NOTJOIN }, 5);
        Account.GrowTo(18);
        Until(static () => moduleGuildMine.GetBaseData() is { status: QMConfig.GUILDMINE_STATUS_TYPE_JOIN }, 5);
        Assert.Equal(QMConfig.MAP_STATUS_UNLOCK, MapChapterDataManager.Instance.GetMapStatusByID(BED.ToInt()));
    }

    [Fact]
    public void Whoever_joins_a_Circle_in_the_middle_of_a_season_hears_at_once_how_it_began()
    {
        const string BEGINNING = "1028000";
        Login("dreamer");
        // Done between login and GameInit, so that the client starts up without a Circle and joins
        // one later.
        Account.Guild!.Remove(Account);
        Assert.True(Wait(ZOZire.GameInit(null)));
        LoadMap(1);
        Opened<ActivityLoginRewardView>().Hide();
        // The sample account may have seen the beginning already, and a finished story would not
        // show that joining starts it.
        StoryDataManager.Instance.SetStoryFinishLocal(BEGINNING.ToInt(), finished: false);
        var tea = Wait(moduleGuild.GuildSelect("Belated Tea"))!.Single();
        Assert.True(Wait(moduleGuild.GuildApply(tea.guildId, tea.badge, tea.name)));
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == BEGINNING, 10);
    }

    /// <summary>A dreamer who loses the Circle wakes up at home, whether or not the game was open at that moment.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_has_lost_his_Circle_gets_home(bool isThere)
    {
        Enter("dreamer-deep");
        LoadMap(Truth.MapId.ToInt());
        // Without a connection the client cannot hear of the loss, and has to learn of it at the
        // next login.
        if (!isThere) moduleNet.Disconnect();
        lock (Server.World.Lock) Account.Guild!.Remove(Account); // the connection may end at the same time
        if (isThere) Until(() => moduleMap.curMapId == "1", 60);
        else Enter("dreamer-deep");
        // After a mere login no map has been loaded yet, so the place is read from the user data
        // instead.
        Assert.Equal(("1", null, QMConfig.GUILDMINE_STATUS_TYPE_NOTJOIN),
            (isThere ? moduleMap.curMapId : moduleUser.GetMapId(), moduleGuildMine.OpenDream, moduleGuildMine.GetBaseData()!.status));
        Assert.Null(GuildMine.Of(Account));
    }

    [Fact]
    public void A_day_brings_its_hush_once_even_if_the_Circle_comes_later()
    {
        Enter("dreamer");
        var home = Account.Guild!;
        int full = Spiritual;
        home.Remove(Account);
        Later(DAY);
        // Joining brings the whole day's hush the first time and nothing the second time, although
        // the player left in between.
        foreach (int brought in (int[])[full, 0])
        {
            // Emptied first, so that the balance afterwards is exactly what joining has brought.
            Account.ChangeFinance(QMConfig.PRICE_TYPE_SPIRITUAL, -Account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL));
            home.Add(Account);
            Step(130);
            Assert.Equal(brought, Spiritual);
            home.Remove(Account);
            Step(130);
        }
    }
}
