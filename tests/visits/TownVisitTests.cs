/*
 * Sends a player to neighbours and to Granny and checks what the client shows on arrival, during
 * the stay and back at home. Many tests compare OnScreen, read from the client's map, with
 * InRecord, read from the server's record in the same shape. Others push messages, move the
 * server's clock or queue a fault for a named request. A fault has to be queued before the visit
 * that sends its request, and a change at home has to come after arrival, or the test would miss
 * the moment it is about.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Visits: what is on the screen is the host's, whatever happens at home meanwhile, and there is always a way back.</summary>
public sealed class TownVisitTests : VisitTest
{
    const string GRANNY = QMConfig.ACCOUNT_NPC;

    /// <summary>What stands on the map, without what only this client knows, such as people who walk about.</summary>
    static Dictionary<string, (int, int, int)> OnScreen() =>
        MapManager.Instance.GetGameObjectDict().Values
            .Where(static data => data.type != OBJECT_TYPE.ACTOR && data.id < MapManager.ClientSetUniqueIDStart && !data.isPartition)
            .ToDictionary(static data => $"{data.id}",
                static data => (data.resource_id, MapManager.Instance.Pos2Index(data.logic_pos), data.status));

    /// <summary>
    /// Gives the server's side in the shape of OnScreen: item id to resource, position and status.
    /// Without a map id it reads the host's home. People are left out here as they are there, since
    /// they would never match. Two items with the same id make ToDictionary throw.
    /// </summary>
    static Dictionary<string, (int, int, int)> InRecord(Account host, string? mapId = null) =>
        PlayerMap.Of(host, mapId ?? PlayerMap.Home(host).Id).Objects.Where(static item => item.resourceType != QMConfig.MAPITEM_TYPE_ROLE)
            .ToDictionary(static item => item.itemId, static item => (item.resourceId.ToInt(), item.posId, item.status));

    /// <summary>Nobody plays in the gardens of townspeople. They are planted when somebody first looks.</summary>
    [Fact]
    public void Lists_show_the_level_at_which_visitors_find_a_garden()
    {
        // Takes the first townsperson whose garden is open, and fails if there is none. The row is
        // read before the visit, so its level can't come from what the visit does.
        var row = Enumerable.Range(0, Townspeople.Count).Select(who => Townspeople.Of(Server.World, who).RowOf<FriendData>())
            .First(static row => row.gardenOpen == 1);
        Visit(row.accountId, isGarden: true);
        Assert.Equal(moduleOtherUser.GetOtherBaseData()!.level, row.gardenLevel);
        // Without this, a list and a garden that both said 1 by default would agree as well.
        Assert.True(row.gardenLevel > 1);
    }

    [Fact]
    public void From_town_to_town_and_home_each_is_seen_as_its_owner_has_it_while_the_own_one_changes()
    {
        // The second round starts from the first host's garden, not from home, so one visit leads
        // straight into the next.
        foreach (int who in (int[])[Townspeople.FERN, Townspeople.NOD])
        {
            var host = Neighbour(who);
            Visit(host.Id);
            Assert.Equal((host.Id, true, true),
                (moduleOtherUser.account?.gId, moduleMap.IsHomeMap(), Window<OtherMainMenuView>() is { isShow: true }));
            var seen = OnScreen();
            Assert.Equal(InRecord(host), seen);
            // The view taken before this change has to match the one after it: news about the
            // player's own town must not reach the host's map.
            ChangeOwnTown();
            Assert.Equal(seen, OnScreen());
            Visit(host.Id, isGarden: true);
            Assert.Equal(InRecord(host, moduleTpl.GetGardenMapId()), OnScreen());
        }
        GoHome();
        Assert.False(moduleOtherUser.Viewing);
        // The record is read only now, so the screen has to show both rounds of changes that were
        // made at home during the visits.
        Assert.Equal(InRecord(Account), OnScreen());
        Assert.True(Menu is { isShow: true } && Window<OtherMainMenuView>() is not { isShow: true });
    }

    [Fact]
    public void Neighbours_are_still_at_work_after_a_month()
    {
        string host = Neighbour(Townspeople.NOD).Id;
        Visit(host);
        int[] crops = Crops();
        GoHome();
        // The month passes while the player is at home, so the second visit has to fetch the town
        // anew.
        Server.World.Ahead += TimeSpan.FromDays(31);
        Visit(host);
        Assert.Contains(OnScreen().Keys, moduleOtherUser.GetIsWorking);
        Assert.Equal(crops, Crops()); // nor has anybody sown the fields again

        // OfType also drops nulls, so things without crops don't count. The ages are compared in
        // the order of the map's dictionary.
        static int[] Crops() => [.. OnScreen().Keys.Select(static id => CropsDataManager.Instance.GetCropsData(id.ToInt())).OfType<CropsData>()
            .Select(static crop => crop.Age)];
    }

    [Fact]
    public void After_a_tune_the_hosts_town_has_its_own_music_again()
    {
        // The visit starts from another map than home, so "home" at the end can't simply be the
        // music that was playing before.
        Arrive(static () => moduleMap.SwitchMap("101", force: true));
        Visit(Neighbour(Townspeople.FERN).Id);
        SoundManager.Instance.ResetBGM();
        Step(60);
        Assert.Equal("home", SoundManager.Instance.GetCurrentBGM());
    }

    [Fact]
    public void Whoever_takes_something_in_hand_before_he_leaves_leaves_without_it()
    {
        // The late answer leaves ten steps in which the player is still at home and can take a
        // building in hand before the map changes.
        Server.Faults.Next("getOtherPlayerBaseData", Fault.Late(1));
        Arrive(() =>
        {
            moduleOtherUser.ViewHomeMap(Neighbour(Townspeople.FERN).Id, null, isGarden: false);
            Step(10);
            MapCameraController.instance.PreCreatBuilding(2000101, new(Screen.Width / 2f, Screen.Height / 2f, 0));
        });
        // Passes both when the layout was never made and when it is there but inactive.
        Assert.False(csConsoleLayout.Instance is { Node.Active: true });
    }

    [Fact]
    public void A_prize_that_comes_in_the_hosts_town_is_not_placed_there()
    {
        Visit(Neighbour(Townspeople.FERN).Id);
        Account.AddPrize(QMConfig.MAPITEM_TYPE_BUILD, "2020003", 1);
        Tap(Opened<ShowBuildingView>().btn_ok);
        // Claiming is what would start the placing of a building at home. Here the input status
        // has to stay Normal afterwards.
        Tap(Opened<PrizeClaimView>().gv_prizes.Node.All<PrizeClaimUIItem>()[0].btnClaim);
        Assert.Equal(MapInputStatus.Normal, MapCameraController.instance.InputStatus);
    }

    [Fact]
    public void A_story_that_begins_before_the_neighbour_has_answered_is_told_at_home()
    {
        const string ANYWHERE = "1028400";
        // The story is marked as unfinished first, since the test needs TriggerStoryById to accept
        // it.
        StoryDataManager.Instance.SetStoryFinishLocal(ANYWHERE.ToInt(), finished: false);
        Server.Faults.Next("getOtherPlayerBaseData", Fault.Late(0.5f));
        moduleOtherUser.ViewHomeMap(Neighbour(Townspeople.FERN).Id, null, isGarden: false);
        Step(10);
        Assert.True(StoryDataManager.Instance.TriggerStoryById(ANYWHERE));
        // Long enough for the late answer to come in. It must neither stop the story nor carry the
        // player off.
        Step(120);
        Assert.Equal((false, true), (moduleOtherUser.Viewing, StoryDataManager.Instance.IsCurrentStoryPlaying()));
    }

    [Fact]
    public void What_the_own_spring_gives_and_what_was_sown_at_home_is_not_seen_in_the_hosts_town()
    {
        const int CLOUD_BED = 2452001;
        Let(() => Account.Give(QMConfig.ITEM_MONEY, 5000));
        moduleProduct.GraduateResource(MapBuildingConfig.GetRow(CLOUD_BED)!.compose_item_id[0]).Forget();
        Later(DAY);
        // Both signs have to be there at home first, otherwise their absence in the host's town
        // would prove nothing.
        Assert.Equal((true, true), Seen());
        Visit(Neighbour(Townspeople.FERN).Id);
        Never(static () => Seen() != (false, false), 2);

        // The first value is the bubble over the spring, the second whether anything hangs below
        // the bed's research node. The host's town needs a bed of the same kind, as a missing one
        // would end in a null reference and not in false.
        static (bool, bool) Seen() => (
            Windows.HUDController!.Node.All<BuildingItemHud>().Exists(static bubble => bubble.building_obj is BuildEternalSpringGameObject),
            MapManager.Instance.GetObjectDataByResourceID(CLOUD_BED)!.mBaseGameObject!.Node
                .GetBelow<BuildResearchNode>(inactiveToo: true)!.Node.Children.Count > 0);
    }

    /// <summary>People with wishes, and windows that open by themselves, wait until the player is home.</summary>
    [Fact]
    public void Nobody_bothers_a_visitor()
    {
        Visit(Neighbour(Townspeople.FERN).Id);
        // Both messages come during the visit, so the client has to keep them until the player is
        // home. Neither is sent a second time.
        Let(() => Account.Push(new RespNpcTaskUpdate { data = new() { taskId = "1", status = 1 } }));
        Let(() => Account.Push(new RespCommon.RespBuildPart { partId = "1733" })); // "Put it up" would open the player's own summer house
        // IsIdle has to stay false here and becomes true only at the end, at home, once the
        // waiting windows have been shown and closed.
        Never(static () => Wishes > 0 || Windows.IsIdle || Windows.IsWindowOpen, 10);
        GoHome();
        Until(static () => Wishes == 1);
        Windows.HideLayouts([LayoutType.MainMenuView]); // whatever greets the player comes first
        Opened<BuildPartUnlockView>(30);
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => Windows.IsIdle, 30);
    }

    /// <summary>
    /// Searches the HUD anew at each call, so it can be polled.
    /// </summary>
    static int Wishes => Windows.HUDController!.Node.All<NpcTaskTipsHud>().Count;

    /// <summary>The person who tells it is at home, and a story would hide the visitor's menu, which has the button that leads
    /// there.</summary>
    [Fact]
    public void A_story_that_comes_up_on_a_visit_is_told_at_home()
    {
        Visit(Neighbour(Townspeople.FERN).Id);
        var stories = StoryDataManager.Instance;
        // The trigger says no, yet the story is remembered: it starts at home without a second
        // call.
        Assert.False(stories.TriggerStoryById("1040001"));
        Never(stories.IsCurrentStoryPlaying, 1);
        Assert.True(Window<OtherMainMenuView>() is { isShow: true });
        GoHome();
        Until(() => stories.GetCurrentStoryConfig()?.id == "1040001");
    }

    /// <summary>Changes the player's own town: things that stand in every town go or move, and fields are sown.</summary>
    void ChangeOwnTown() => Let(() =>
    {
        var town = PlayerMap.Home(Account);
        // Of the first hundred resources, fifty are taken away and the rest move by two positions.
        // With fewer than fifty the slice below throws, so the town needs at least that many at
        // each call, and the test of the two neighbours calls this twice.
        var things = town.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE).Take(100).ToArray();
        town.Remove([.. things.Take(50).Select(static thing => thing.itemId)]);
        foreach (var thing in things.Skip(50)) thing.posId += 2;
        town.Change(things[50..]);
        // The fields are copied into an array first, so the loop doesn't depend on a list that
        // sowing may change.
        foreach (var field in town.BuildingsOf(QMConfig.LOGIC_TYPE_FIELD).ToArray())
            Account.Produce(town.Id, field.itemId, "1102", QMConfig.MAPITEM_TYPE_ITEM, 600);
        Account.Push(new RespMapFogUpdate { mapId = town.Id, fogData = Convert.ToBase64String(new byte[town.File.FogLength]) });
    });

    /// <summary>Taps one thing of each kind: it opens something, or says what it is.</summary>
    [Theory]
    [InlineData(Townspeople.FERN, false)]
    [InlineData(Townspeople.FERN, true)]
    [InlineData(-1, false)]
    [InlineData(-1, true)]
    public void Whatever_a_guest_touches_answers(int who, bool isGarden)
    {
        // A negative number stands for Granny, who isn't one of the numbered townspeople.
        Visit(who < 0 ? GRANNY : Neighbour(who).Id, isGarden);
        var silent = new List<string>();
        // One thing for each pair of type and resource is enough. The array is made before the
        // first tap, as a tap may change the dictionary.
        foreach (var thing in MapManager.Instance.GetGameObjectDict().Values.GroupBy(static data => (data.type, data.resource_id))
            .Select(static kind => kind.First()).ToArray())
        {
            Assert.True(thing.mBaseGameObject.Exists());
            // Tips from the thing before have to go, or they would count as the answer of this
            // one.
            Windows.HUDController!.HideUITips();
            Windows.HUDController.Hide3DTips();
            Step(2);
            MapManager.Instance.OnClickSceneObj(thing.mBaseGameObject);
            Step(20);
            // Some things answer without a window: they get an InteractiveManager of their own, or
            // a HudCField appears beside the HUD.
            bool isOpen = thing.mBaseGameObject!.Node.Get<InteractiveManager>() is not null
                || Windows.HUDController.Node.Parent!.All<HudCField>().Count > 0;
            // A tip counts only if it says more than one character, so an empty one is still
            // silence.
            if (!isOpen && !Windows.HasViewOpenExceptMainMenu()
                    && !Windows.HUDController.Node.Parent!.All<hud_tips_info>().Exists(static tip => tip.Said.Length > 1))
                silent.Add($"{thing.type} {thing.resource_id} {thing.DisplayName}");
            Windows.HideLayouts([LayoutType.OtherMainMenuView]);
            Step(2);
        }
        // Silent things are gathered and not asserted one by one, so a single run names each kind
        // that fails.
        Assert.True(silent.Count == 0, string.Join('\n', silent));
    }

    [Fact]
    public void Whoever_puts_a_card_back_is_still_a_guest()
    {
        var host = Neighbour(Townspeople.FERN);
        Let(() => { for (int i = 0; i < 3; i++) HabitAttribute.Run(host); });
        Visit(host.Id);
        GreetingCardView.Show("3901");
        Opened<GreetingCardView>().Hide();
        Step(30);
        // Closing a window brings a menu back. During a visit it has to be the visitor's, and the
        // player's own must stay hidden.
        Assert.True(Window<OtherMainMenuView>() is { isShow: true } && Menu is not { isShow: true });
    }

    [Fact]
    public void Granny_is_visited_helped_and_liked_without_an_account_of_her_own()
    {
        Visit(GRANNY);
        Assert.Equal((true, true, UtilsFunc.I18n("npc.name.25012")),
            (moduleMap.IsHomeMap(), moduleOtherUser.GetNeedHelp(), moduleOtherUser.account!.name));
        var ship = moduleOtherUser.AsPlayerOrderShipInfo()!;
        int index = ship.OrderLists.FindIndex(static place => place.ItemNum != 0), likes = moduleOtherUser.GetOtherLikedCount();
        // Exactly one place on her ship wants something, so helping there once has to settle her
        // need for help.
        Assert.Single(ship.OrderLists, static place => place.ItemNum != 0);
        string good = $"{ship.OrderLists[index].ItemId}";
        int had = Account.Count(good);
        Wait(Done(moduleOrder.HelpPlayerOrderShip(GRANNY, index, autoBuy: false)));
        // The second call repeats the first. The goods may be taken only once, which is why a
        // single ItemNum is subtracted below.
        Wait(Done(moduleOrder.HelpPlayerOrderShip(GRANNY, index, autoBuy: false)));
        Assert.Equal((had - ship.OrderLists[index].ItemNum, false, false),
            (Account.Count(good), moduleOtherUser.GetNeedHelp(), moduleFriend.GetNeedHelpById(GRANNY)));
        // A hundred likes in a row raise the number by one.
        for (int i = 0; i < 100; i++) moduleOtherUser.PraiseFriend("");
        Step(10);
        Assert.Equal((likes + 1, true), (moduleOtherUser.GetOtherLikedCount(), moduleOtherUser.GetPraisedFriendById(GRANNY)));

        Visit(GRANNY, isGarden: true);
        Assert.True(moduleMap.IsNPCGardenMap());
        Assert.Equal(12, moduleOtherUser.GetOtherPlantData().Length);
        Assert.False(moduleFriend.GetNewNPCHomeMapVersion());
        Let(() => Account.GiveExperience(5000)); // the player's own level rises, even on a visit
        Assert.Equal(Account.Record.level, moduleUser.GetLevel());
        // Counted after the help was given, so the one letter more that comes with time is the
        // thanks for it, and the repeated call brings no second one.
        int letters = moduleFriend.GetThanksLetterList().Count;
        Later(30);
        Assert.Equal(letters + 1, moduleFriend.GetThanksLetterList().Count);
        GoHome();
        Assert.False(moduleOtherUser.Viewing);
        // Level, experience and goods in the client are compared with the account on the server,
        // to show that the host's data hasn't stayed behind in the player's own.
        Assert.Equal((Account.Record.level, Account.Record.exp, Account.Count(good)), (PlayerDataManager.Instance.Player!.Level,
            PlayerDataManager.Instance.Player.Exp, BagDataManager.Instance.GetItemCountById(good.ToInt())));
    }

    [Fact]
    public void Whoever_still_sees_what_a_ship_wanted_before_pays_nothing_for_what_she_wants_now()
    {
        var host = Neighbour(Townspeople.FERN);
        // The money matters: with autoBuy the missing goods could be paid for, so a refusal that
        // came too late would show in Owned.
        Let(() => Account.Give(QMConfig.ITEM_SUPERMONEY, 500));
        foreach (string there in (string[])[host.Id, GRANNY])
        {
            ShipsCome(level: 5);
            Visit(there);
            string owned = Owned();
            int place = moduleOtherUser.AsPlayerOrderShipInfo()!.OrderLists.FindIndex(static place => place.ItemNum != 0);
            // Only the server learns of the new ships. The client still holds the place it saw
            // before, and that is what the request names.
            ShipsCome(level: 16);
            Assert.Equal(FriendApplyResult.GONE, Ask(new ReqHelpPlayerOrderShip(there, place, autoBuy: true)).result);
            // Only a host with a freighter is asked about one. If the list is null or empty, this
            // check is skipped.
            if (moduleOtherUser.GetOtherFreighterData() is [{ tplId: var freighter }, ..])
                Assert.Equal(FriendApplyResult.GONE, Ask(new ReqHelpPlayerFreighter(there, freighter, autoBuy: true)).result);
            Assert.Equal(owned, Owned());
        }

        // A day later, other ships are there. What they want depends on the level.
        void ShipsCome(int level)
        {
            Server.World.Ahead += TimeSpan.FromHours(25);
            // Host and player both get the level, so the same call serves the round with Granny.
            // It is set before the habits run, since the new ships are made from it.
            host.Record.level = Account.Record.level = level;
            Let(() => HabitAttribute.Run(host));
        }

        // Puts money and stacks into one string, so a loss, a gain and even a new order of the
        // stacks would show.
        string Owned() => $"{Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY)} "
            + string.Join(' ', Account.Stacks.Select(static stack => $"{stack.tplId}x{stack.stack}"));
    }

    /// <summary>It looks like the monument that counts likes, and may reuse the model of one.</summary>
    [Fact]
    public void On_a_plain_statue_of_the_dog_stands_nobody_s_number_of_likes()
    {
        // The neighbour's town comes first so that its models are there to be used again in
        // Granny's, where a number left on one would show.
        Visit(Neighbour(Townspeople.FERN).Id);
        Visit(GRANNY);
        Assert.Equal(("", "1.2K"), (WrittenOn(2020019), WrittenOn(2417001)));

        static string WrittenOn(int kind) =>
            MapManager.Instance.GetObjectDataByResourceID(kind)!.mBaseGameObject!.current_child_obj!.GetBelow<TextMesh>()!.Text;
    }

    /// <summary>
    /// Gives a plain task a result, so that it fits where one is expected. An exception in the task
    /// still comes through the await.
    /// </summary>
    static async Task<bool> Done(Task task)
    {
        await task;
        return true;
    }

    /// <summary>Whatever goes wrong, the player is at home in the end, or has never left.</summary>
    [Theory]
    [InlineData("getOtherPlayerBaseData", false)]
    [InlineData("getOtherPlayerHomeData", true)]
    public void A_door_that_stays_shut_leads_home(string request, bool hasLeft)
    {
        Server.Faults.Next(request, Fault.Refuse(-1007));
        // If the first request is refused, the player never leaves, so there is no arrival to wait
        // for. If the second is, the journey has begun and has to end at home.
        if (hasLeft) Visit(Neighbour(Townspeople.FERN).Id);
        else moduleOtherUser.ViewHomeMap(Neighbour(Townspeople.FERN).Id, null, isGarden: false);
        Step(120);
        Assert.Equal((false, true), (moduleOtherUser.Viewing, moduleMap.IsHomeMap()));
        Assert.Equal(InRecord(Account), OnScreen());
        Assert.True(Menu is { isShow: true } && Window<SwitchSceneView>() is not { isShow: true });
    }

    /// <summary>The connection breaks at each request of a visit, or nobody answers. Afterwards the player is at home, and everything there
    /// is the player's own.</summary>
    [Theory]
    [InlineData("getOtherPlayerBaseData", Townspeople.FERN)]
    [InlineData("getOtherPlayerHomeData", Townspeople.FERN)]
    [InlineData("getNpcHomeData", -1)]
    public void A_line_that_breaks_on_the_way_ends_at_home(string request, int who)
    {
        // The faults follow each other in one session, so each visit also shows that the client
        // has recovered from the one before.
        foreach (var fault in (Fault[])[Fault.Close, Fault.Half, Fault.Drop])
        {
            Server.Faults.Next(request, fault);
            moduleOtherUser.ViewHomeMap(who < 0 ? GRANNY : Neighbour(who).Id, null, isGarden: false);
            // Without these steps the wait could end at once, as the client still counts as
            // playing before the fault takes effect.
            Step(30);
            Until(IsPlaying, 120);
            // The client may have tried again and reached the host after all. That is allowed, and
            // the way home is then checked from there.
            if (moduleOtherUser.Viewing) GoHome();
            Assert.True(moduleMap.IsHomeMap());
            Assert.Equal(InRecord(Account), OnScreen());
        }
        // Of the three faults, just one may be logged as a time-out.
        ExpectError("timed out", times: 1);

        // Quiet means connected, with nothing waited for, the map settled, no curtain or reconnect
        // window, and one of the two menus on the screen. Leaving one out could end the wait
        // halfway through a recovery.
        static bool IsPlaying() => !moduleView.isReconnect && moduleMap.IsMapSettled() && moduleNet.isConnected && !moduleNet.isWaiting
            && Window<SwitchSceneView>() is not { isShow: true } && Window<ReconnectView>() is not { isShow: true }
            && !Windows.IsBusy && (Menu is { isShow: true } || Window<OtherMainMenuView>() is { isShow: true });
    }

    [Fact]
    public void Who_leaves_for_the_woods_is_no_guest_any_more()
    {
        Visit(Neighbour(Townspeople.FERN).Id);
        Arrive(static () => moduleMap.SwitchMap("101", force: true));
        // Nobody has called GoHome here: changing the map ends the visit by itself.
        Assert.Equal((false, "101", false), (moduleOtherUser.Viewing, moduleMap.curMapId, Window<OtherMainMenuView>() is { isShow: true }));
    }

    [Fact]
    public void Who_has_left_for_the_woods_before_the_door_opens_gets_there()
    {
        Server.Faults.Next("getOtherPlayerBaseData", Fault.Late(1));
        // The woods answer later than the neighbour, so the neighbour's answer comes while the
        // player is already on the way. It has to be dropped, or it would lead to the wrong map.
        Server.Faults.Next("enterMap", Fault.Late(2));
        moduleOtherUser.ViewHomeMap(Neighbour(Townspeople.FERN).Id, null, isGarden: false);
        Arrive(static () => moduleMap.SwitchMap("101", force: true));
        Assert.Equal((false, "101", true), (moduleOtherUser.Viewing, moduleMap.curMapId, moduleMap.IsMapSettled()));
    }

    [Fact]
    public void A_garden_that_there_isn_t_leads_home_too()
    {
        // The visit ends at home although nothing was set to fail: the garden simply isn't there.
        Visit(Neighbour(Townspeople.PIP).Id, isGarden: true);
        Assert.False(moduleOtherUser.Viewing);
        Assert.True(moduleMap.IsHomeMap());
    }

    [Fact]
    public void Who_came_from_a_ranking_finds_it_open_again()
    {
        bool isBack = false;
        Visit(Neighbour(Townspeople.DENG).Id, onBackHome: () =>
        {
            isBack = true;
            InviteFriendView.Show();
        });
        // The callback belongs to the way back and must not run on arrival.
        Assert.False(isBack);
        GoHome();
        Until(() => isBack, 5);
        Opened<InviteFriendView>();
        Windows.HideLayout(LayoutType.InviteFriendView);
        Step(30);
        Assert.True(Menu is { isShow: true });
    }

    [Fact]
    public void The_card_from_a_ranking_leads_to_his_town_and_back_to_the_ranking()
    {
        Let(() => Account.AddScore(Account.BeginAct("3650"), 60)); // with points, no story comes to tell how to get them
        string schedule = "", deng = Neighbour(Townspeople.DENG).Id;
        // The assignment inside the condition keeps the id for later. It is empty until the client
        // knows of the activity.
        Until(() => (schedule = moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_SCORERANK)) != "", 70);
        ScoreActivityGroupRankView.Show(schedule);
        Opened<ScoreActivityGroupRankView>();
        RankOtherInfoView.Show(deng, QMConfig.ACTIVITY_RANK_TYPE_GROUP, schedule, isActivity: true);
        var card = Opened<RankOtherInfoView>();
        // The card opens before its content is active, so the tap on its button has to wait for
        // that.
        Until(() => card.content.Active, 5);
        Arrive(() => Tap(card.btn_goother));
        Assert.Equal((deng, false), (moduleOtherUser.account?.gId, Window<ScoreActivityGroupRankView>() is { isShow: true }));
        GoHome();
        // Nothing here shows the ranking again: it has to come back by itself after the way home.
        Opened<ScoreActivityGroupRankView>();
    }

    [Fact]
    public void A_friend_s_garden_shows_his_beds_and_one_s_own_is_near()
    {
        var host = Neighbour(Townspeople.DENG);
        Visit(host.Id, isGarden: true);
        // The number is checked first, since the assertion over the plants below would pass for an
        // empty garden.
        Assert.True(moduleMap.IsGardenMap() && moduleOtherUser.GetOtherPlantData().Length > 0);
        Assert.All(moduleOtherUser.GetOtherPlantData(), static plant => Assert.NotEqual("", moduleGarden.GetPlantResName(plant.gId)));
        // Leads from the host's garden to the player's own, not to the town.
        GoHome(isGarden: true);
        Assert.Equal((false, moduleTpl.GetGardenMapId()), (moduleOtherUser.Viewing, moduleMap.curMapId));
    }

    [Fact]
    public void A_gate_wears_what_its_owner_has_chosen()
    {
        const string PLAIN = "garden-gate", CLIPPED = "garden-gate-clipped";
        var host = Neighbour(Townspeople.FERN);
        // The look is unlocked before it is used, both on behalf of the host.
        Let(Townspeople.FERN, new ReqUnlockBuildingAppearance("2094"));
        Let(Townspeople.FERN, new ReqUseBuildingAppearance("2094"));
        // The player's own gate is checked before and after the visit, so the host's choice can't
        // have spread to it.
        Assert.Equal(PLAIN, Gate());
        Visit(host.Id);
        Assert.Equal(CLIPPED, Gate());
        GoHome();
        Assert.Equal(PLAIN, Gate());
        // Single makes this fail if the map has no gate or more than one.
        static string Gate() =>
            MapManager.Instance.GetGameObjectDict().Values
                .Select(static data => data.mBaseGameObject).OfType<BuildGardenGameObject>().Single().current_child_obj!.Name;
    }

    [Fact]
    public void Nobody_can_enter_granny_s_maps_as_his_own()
    {
        // The server refuses the map, and the client has neither an entry for it nor a building on
        // it, although Granny's home can be visited.
        Refused(ErrorCodes.LOCKED_MAP, new ReqEnterMap(moduleOtherUser.npcHomeMapId));
        Assert.Null(moduleMap.GetMapInfo(moduleOtherUser.npcHomeMapId));
        Assert.False(moduleMap.CheckBuildingByMapId(moduleOtherUser.npcHomeMapId, "2000301"));
    }
}
