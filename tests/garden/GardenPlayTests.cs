/*
 * Plays garden tasks against the test server through the client's modules, windows and touch
 * events, then compares what the client shows with what the account or the server's garden holds.
 * Most tests pick a bed with Bed or empty one with FreeBed, act on it, and let time pass with
 * Step, Until or Later before they look, because a bed changes only after the answer has been
 * worked in. Where the moment before the answer matters, a test looks without such a pause, or
 * arms Server.Faults first so that the answer to one named request comes late.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Whole tasks in the garden, from the player's taps to the server.</summary>
public sealed class GardenPlayTests : GardenTest
{
    const string GROWING_TEA = "2001", STRONG_TEA = "2003", SEED = "2021";

    /// <summary>
    /// Needs a finished, empty bed, since the server refuses a seed for a full one with NO_ROOM and
    /// for an unfinished one with TOO_EARLY. The two steps after the answer let the bed take over
    /// its new plant; only then is plant_data there to be returned.
    /// </summary>
    RespGarden.PlantData Sow(BuildPlantCultivationGameObject bed)
    {
        Assert.True(Wait(moduleGarden.UseSeed("9", $"{bed.GetID()}", SEED, Gardening.WILD)));
        Step(2);
        return bed.plant_data!;
    }

    /// <summary>
    /// Empties the first bed, by number, that has a grown plant and no brambles. Brambles are ruled
    /// out because the server won't let an overgrown plant be packed up. The plant goes into the
    /// storage, so a test that also needs a grown plant must look for another bed afterwards.
    /// </summary>
    BuildPlantCultivationGameObject FreeBed()
    {
        var bed = Bed(static bed => bed.plant_data is { IsGrown: true } && !bed.hasBramble());
        Assert.True(Wait(moduleGarden.PackUpPlant(bed.plant_data!.gId)));
        Step(2);
        Assert.Null(bed.plant_data);
        return bed;
    }

    [Fact]
    public void From_the_seed_to_the_next_seed()
    {
        var bed = FreeBed();
        string sown = Sow(bed).gId;
        int exp = moduleGarden.GetBaseData()!.exp;
        // Each round begins with a stage that waits for tea and ends one second after its time has
        // run out, so the next round finds the plant one status further on: 1, 2, 3 and then
        // GROWN.
        for (int stage = 1; stage <= Gardening.STAGES; stage++)
        {
            // An end time that has passed would give a negative rest, so it is raised to 0. That
            // way a plant that was never watered and one whose last stage is over both count as
            // waiting.
            Assert.Equal((stage, 0), (bed.plant_data!.status, Math.Max(0, bed.plant_data.endTime - Account.Now)));
            int tea = Account.Count(GROWING_TEA);
            bed.OnClick();
            Tap(Opened<GardenBuildView>().btnBuild);
            var row = Account.Need<TplGardenPlant>(bed.plant_data.plantId);
            Assert.Equal(tea - Gardening.StageCost(row, stage), Account.Count(GROWING_TEA));
            Assert.False(Wait(moduleGarden.CultivatePlant(sown))); // it has just had some
            Later(Gardening.StageTime(Account.Need<TplGardenPlantType>(row.type), stage) + 1);
        }
        Assert.Equal((Gardening.GROWN, sown), (bed.plant_data!.status, bed.plant_data.gId));
        // The garden's experience was read before the first tea, so this holds only if the whole
        // growth pays the plant's exp exactly once, and not once for each stage.
        Assert.Equal(exp + Account.Need<TplGardenPlant>(bed.plant_data.plantId).exp, moduleGarden.GetBaseData()!.exp);
        Assert.Equal(Gardening.Level(moduleTpl.Rows<TplGardenPrestigeLevel>(), moduleGarden.GetBaseData()!.effectiveExp),
            moduleGarden.GetBaseData()!.level);

        Later(3601);
        Assert.True(Wait(moduleGarden.CollectPollen(sown, "1")));
        string pollen = Account.Need<TplGardenPlant>(bed.plant_data.plantId).pollenId;
        // The formula crosses the pollen with itself, so one kind is enough. One more grain is
        // given below to go with what the moth has brought.
        var formula = moduleTpl.GetGardenHybridizationFormulaIdByPollenIds(pollen, pollen)!.id;
        // The stacks are added up rather than the entries counted, because a new seed may join a
        // stack that is already there and leave the number of entries as it was.
        int before = moduleGarden.GetSeedDatas()!.Where(seed => seed.parentTplId == formula).Sum(static seed => seed.stack);
        Account.Give(pollen, 1);
        Assert.True(Wait(moduleGarden.GetHybridSeed(formula)));
        Step(2);
        Assert.Equal(before + 1, moduleGarden.GetSeedDatas()!.Where(seed => seed.parentTplId == formula).Sum(static seed => seed.stack));
    }

    [Fact]
    public void What_is_taken_up_before_the_answer_comes_stays_in_the_hand()
    {
        FreeBed();
        var other = Bed(static bed => bed.plant_data is { IsGrown: true } && !bed.hasBramble());
        moduleGarden.UseSeedFromStorage(SEED, Gardening.WILD, isFirst: true);
        // Must be armed before the tap on btn_ok that sends the seed. The other plant is then
        // taken up while the answer is still on its way, which is the case in question.
        Server.Faults.Next("useSeed", Fault.Late(1));
        Tap(Opened<ConsoleView>().btn_ok.Node);
        other.OnHold();
        Step(120);
        // Proves that the late answer has come by now. Without this the next check could pass
        // merely because nothing had happened yet.
        Assert.False(moduleNet.isWaiting);
        Assert.Equal((true, MapInputStatus.MovingPlant), (other.isPreview, MapCameraController.instance.InputStatus));
        MapCameraController.instance.CancelMovePlant();
    }

    [Fact]
    public void A_bed_that_was_moved_stays_there_when_a_plant_is_taken_up_next()
    {
        var bed = FreeBed();
        var plant = Bed(static bed => bed.plant_data is { IsGrown: true } && !bed.hasBramble());
        bed.OnHold();
        Step(30);
        var place = bed.ServerLogicPos + new Vector2i(0, 1);
        // Only previews the new place, one cell further on in y. The bed isn't confirmed by hand;
        // the click on the plant that follows has to bring the move to the server.
        bed.PreviewLogicPos(place);
        plant.CheckClick();
        Opened<ConsoleView>();
        Step(30);
        // Reads the server's own record of map 9, not the client's bed, which would show the new
        // place even if no request had been sent. The stored posId is an index and has to be
        // turned back into a position to be compared.
        Assert.Equal(place, MapManager.Instance.Index2Pos(PlayerMap.Of(Account, "9").Get($"{bed.GetID()}").posId));
        Assert.Equal((true, false), (plant.isPreview, csConsoleLayout.Instance!.Node.Active));
        MapCameraController.instance.CancelMovePlant();
    }

    [Fact]
    public void Who_grips_a_plant_in_hand_by_its_leaves_or_its_ground_drags_it_and_not_the_view()
    {
        var hand = MapCameraController.instance;
        var bed = Bed(static bed => bed.plant_data is { IsGrown: true } && !bed.hasBramble());
        bed.OnHold();
        Step(30);
        var plant = hand.TempPlantNode.Node.GetBelow<SpriteRenderer>()!;
        var ground = hand.TempPlantNode.Node.GetBelow<MeshRenderer>()!;
        Assert.True(plant.SortingLayer == ground.SortingLayer && plant.Order > ground.Order); // the plant stands on it
        // The first grip is at the middle of the bed, where the plant's picture is, and pulls the
        // plant off every bed. The second is close to the corner of its ground, 0.2 cells in, and
        // pulls the other way, so both parts are shown to take the finger.
        Drag(bed.GetCenterWorldPos(), new(0, 300));
        Assert.False(hand.HasBed());
        Drag(hand.TempPlantNode.Node.Position + new Vector3(MapManager.Logic2WorldPos(0.2f, 0.2f), 0), new(0, -300));
        hand.CancelMovePlant();

        // Posts a touch and one movement, and never lets go, so the plant stays in the hand for
        // the next grip. The plant's place in the world is compared: if the view had moved
        // instead, that place would be unchanged.
        void Drag(Vector3 place, Vector2 movement)
        {
            var finger = hand.main_camera.ToScreen(place).xy();
            var before = hand.TempPlantNode.Node.Position;
            EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, finger);
            EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_MOVE, finger + movement, movement);
            Assert.NotEqual(before, hand.TempPlantNode.Node.Position);
        }
    }

    [Fact]
    public void A_plant_that_is_let_go_below_the_bar_does_not_stay_there()
    {
        var hand = MapCameraController.instance;
        Bed(static bed => bed.plant_data is { IsGrown: true } && !bed.hasBramble()).OnHold();
        Step(30);
        var bar = ModuleView.GetScreenRect(Opened<ConsoleView>().btn_ok.Node);
        var finger = Plant();
        // The finger goes to the lower edge of the bar in the middle of the screen. With a bar
        // from 40 to 140, the plant may be anywhere from 0 to 140 while it is held, but has to be
        // at 140 or higher once it was let go and 90 steps have passed.
        var low = new Vector2(Screen.Width / 2f, bar.At.Y);
        EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, finger);
        EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_MOVE, low, low - finger);
        Assert.InRange(Plant().Y, 0, bar.At.Y + bar.Size.Y);
        EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_TOUCH_UP, low, Vector2.Zero);
        Step(90);
        Assert.InRange(Plant().Y, bar.At.Y + bar.Size.Y, Screen.Height);
        hand.CancelMovePlant();

        // Works out the place on the screen anew at each call, from a point two cells into the
        // plant's ground, so it follows both the plant and the camera.
        Vector2 Plant() => hand.main_camera.ToScreen(hand.TempPlantNode.Node.Position + new Vector3(MapManager.Logic2WorldPos(2, 2), 0)).xy();
    }

    [Fact]
    public void What_was_put_down_has_left_its_old_bed_before_the_answer_comes()
    {
        var free = FreeBed();
        var hand = MapCameraController.instance;
        var old = Bed(static bed => bed.plant_data is { IsGrown: true } && !bed.hasBramble());
        string plant = old.plant_data!.gId;
        old.OnHold();
        hand.SetCurrentField(free.m_data);
        // The request is started but not awaited, and no step is taken before the next line. The
        // check therefore sees what the client does by itself, ahead of the answer: the plant has
        // left the old bed and stands in the new one.
        hand.RequestMovePlant(false).Forget();
        Assert.Equal((null, plant), (old.plant_data?.gId, free.plant_data?.gId));
        // The first move has to be answered before the plant is taken up again, or the second part
        // would start with a request still open.
        Until(static () => !moduleNet.isWaiting);
        free.OnHold();
        hand.RequestPackUpPlant().Forget();
        Assert.Null(free.plant_data);
        Until(() => moduleGarden.InStorage(plant), 5);
    }

    /// <summary>The garden's menu has no bag that things could fly to.</summary>
    [Fact]
    public void What_is_won_flies_to_the_way_home_and_the_menu_stays_where_it_is()
    {
        const int APPLE = 1007;
        var menu = Opened<GardenMenuView>();
        UIItemAnimationManager.Instance.PlayBounceItemAnim([new() { item_id = APPLE, value_anim = 1 }], default);
        // The button swells for a moment when something arrives, so a scale above 1.05 is the sign
        // that the apple went there. The menu is measured in that same moment, while a wrong
        // target would still be swollen.
        Until(() => menu.btn_home!.LocalScale.X > 1.05f, 5);
        Assert.Equal(Vector3.One, menu.Node.LocalScale);
    }

    [Fact]
    public void Tea_and_gems_make_it_hurry()
    {
        var bed = FreeBed();
        string gId = Sow(bed).gId;
        Assert.False(Wait(moduleGarden.SpeedUpPlantCultivation(gId, "item"))); // nothing to hurry yet
        Wait(moduleGarden.CultivatePlant(gId));
        // Counted before both hurries. The first has to take one strong tea, the second between 1
        // and 99 gems, so the range at the end also covers gems wrongly taken along with the tea.
        int tea = Account.Count(STRONG_TEA), gems = Account.Finance("superMoney");
        Assert.True(Wait(moduleGarden.SpeedUpPlantCultivation(gId, "item")));
        Step(2);
        Assert.Equal((2, tea - 1), (bed.plant_data!.status, Account.Count(STRONG_TEA)));
        Assert.False(moduleGarden.IsPlantWaitingSpeedUp(gId));
        // The second stage needs its growing tea first: as the refusal above shows, a plant whose
        // countdown hasn't begun can't be hurried.
        Wait(moduleGarden.CultivatePlant(gId));
        Assert.True(Wait(moduleGarden.SpeedUpPlantCultivation(gId, "superMoney")));
        Step(2);
        Assert.Equal(3, bed.plant_data!.status);
        Assert.InRange(gems - Account.Finance("superMoney"), 1, 99);
    }

    [Fact]
    public void A_double_click_on_the_tea_opens_no_site_behind_it()
    {
        var bed = FreeBed();
        Wait(moduleGarden.CultivatePlant(Sow(bed).gId));
        MapCameraController.instance.MoveToTarget(bed.m_data, ZoomType.Stay);
        Step(120);
        bed.OnClick();
        Step(60);
        var tea = Hand.PlaceOf(GUIManager.Instance.HUDController!.CostPanel.GetBelow<HudCField>()!.btn_speed_item)!.Value;
        // Makes sure of the setting: an unfinished building lies on the map right behind the
        // button. If it didn't, no click could reach a site and the test would prove nothing.
        Assert.False(MapManager.Instance.GetObjectByScreenPos(new(tea, 0))!.m_data.IsFinished);
        DoubleClick(tea);
        Never(static () => Window<BuildBuildingsView>() is not null, 1);
        // The first click ends stage 1. A second one that counted as well would find stage 2
        // without a countdown, so the status has to be 2 and no window may have opened.
        Assert.Equal(2, bed.plant_data!.status);
    }

    [Fact]
    public void Whoever_pours_as_soon_as_a_stage_is_over_begins_the_next_one()
    {
        string gId = Sow(FreeBed()).gId;
        Wait(moduleGarden.CultivatePlant(gId));
        // Puts the server's clock exactly on the end time, which already counts as over, and takes
        // no step. The server has to close stage 1 by itself when the request comes, instead of
        // refusing tea for a plant that is still growing.
        Server.World.Ahead += TimeSpan.FromSeconds(Truth.FindPlant(gId).endTime - Account.Now); // the player hasn't been told yet
        Assert.True(Wait(moduleGarden.CultivatePlant(gId)));
        Assert.Equal(2, Truth.FindPlant(gId).status);
    }

    [Fact]
    public void A_late_answer_about_one_bed_leaves_the_window_of_the_next_open()
    {
        var young = Bed(static bed => bed.plant_data is { IsGrown: false });
        var next = FreeBed();
        Sow(next);
        young.OnClick();
        Server.Faults.Next("cultivatePlant", Fault.Late(2));
        Tap(Opened<GardenBuildView>().btnBuild);
        Window<GardenBuildView>()!.GoBack();
        Until(static () => Window<GardenBuildView>() is null);
        next.OnClick();
        Opened<GardenBuildView>();
        // The answer about the first bed has to be outstanding while the second bed's window is
        // open. If it had come earlier, the last check would say nothing about late answers.
        Assert.True(moduleNet.isWaiting);
        Until(static () => !moduleNet.isWaiting);
        Step(30);
        Assert.NotNull(Window<GardenBuildView>());
    }

    [Fact]
    public void A_moth_fetches_and_the_bed_speaks_again()
    {
        var bed = Bed(static bed => bed.hasPollen() && !bed.hasBramble());
        string pollen = Account.Need<TplGardenPlant>(bed.plant_data!.plantId).pollenId;
        int before = Account.Count(pollen);
        bed.OnClick();
        // The bed is marked as waiting at the click, long before the moth is there. Pollen and
        // mark are then awaited one after the other, as the count may rise before the bed is free
        // again.
        Assert.True(bed.isWaitingCollect);
        Until(() => Account.Count(pollen) > before, 60);
        Until(() => !bed.isWaitingCollect, 20);
        Assert.False(bed.hasPollen());
    }

    [Fact]
    public void The_back_key_takes_what_the_nest_says_and_then_asks_whether_to_leave()
    {
        // Finds the nest by its type and passes over everything else on the map. The values are
        // copied first, so a click that adds or removes objects can't break the loop.
        foreach (var data in MapManager.Instance.GetGameObjectDict().Values.ToArray()) (data.mBaseGameObject as BuildFairyNestGameObject)?.OnClick();
        var said = GUIManager.Instance.HUDController!.Node.All<HudFairyNest>().Single().obj_tips;
        Assert.True(said.Active);
        // The loop value is also what is expected: the first press only closes the speech, the
        // second one opens the question.
        foreach (bool isAsked in (bool[])[false, true])
        {
            Input.FeedEscape();
            Step(30);
            Assert.Equal((false, isAsked), (said.Active, Window<ConfirmView>() is not null));
        }
    }

    [Fact]
    public void A_moth_that_was_left_at_its_work_has_nothing_to_do_when_the_player_returns()
    {
        Bed(static bed => bed.hasPollen() && !bed.hasBramble()).OnClick();
        Until(static () => Labels().Exists(static label => label.obj_cd.Active), 60);
        LoadMap(1);
        LoadMap(MAP);
        // The moths are on the map before their data are, so a click straight after loading could
        // meet one without fairyData.
        Until(static () => MapManager.Instance.FindFairyData() is [{ fairyData: not null }, ..], 20);
        MapManager.Instance.FindFairyData()[0].OnClick();
        Assert.Equal((true, false), (Labels().Single().obj_tips.Active, Labels().Single().obj_cd.Active));

        static List<HudFairy> Labels() => GUIManager.Instance.HUDController!.Node.All<HudFairy>();
    }

    [Fact]
    public void A_moth_whose_plant_is_gone_comes_home()
    {
        var bed = Bed(static bed => bed.hasPollen() && !bed.hasBramble());
        string gId = bed.plant_data!.gId;
        bed.OnClick();
        // The plant is sold while the moth is on its way to it. Afterwards nobody may go on
        // waiting for that plant, and no moth may still count as working.
        Wait(moduleGarden.SellPlant(gId));
        Until(() => !moduleGarden.IsAwaited(gId) && moduleGarden.GetFairyDatas()!.All(static fairy => !fairy.isWorking), 60);
    }

    [Fact]
    public void A_plant_in_hand_returns_to_its_bed_when_brambles_grow_there()
    {
        var bed = Bed(static bed => bed.plant_data is { IsGrown: true } && !bed.hasBramble());
        bed.OnHold();
        Opened<ConsoleView>();
        // Changes the server's record of the very bed whose plant is in the hand, found by its
        // item number. The client learns of it only through what the server tells it, hence the
        // wait.
        Truth.Overgrow(Truth.Beds().First(grown => grown.itemId == $"{bed.GetID()}"));
        Until(() => bed.hasBramble());
        Step(30);
        Assert.Equal((false, true, MapInputStatus.Normal), (bed.isPreview, bed.hasPlant, MapCameraController.instance.InputStatus));
        Assert.Null(Window<ConsoleView>());
    }

    [Fact]
    public void Brambles_go_home_and_leave_a_level_as_it_was()
    {
        var bed = Bed(static bed => bed.hasBramble());
        int exp = moduleGarden.GetBaseData()!.effectiveExp;
        bed.OnClick();
        Tap(Opened<GardenBuildView>().btnBuild);
        Assert.False(bed.hasBramble());
        Assert.True(moduleGarden.GetBaseData()!.effectiveExp > exp);
        // Brambles lower effectiveExp but not exp, so the two are equal again once the last
        // bramble is gone. This relies on the sample garden having one overgrown bed.
        Assert.Equal(moduleGarden.GetBaseData()!.exp, moduleGarden.GetBaseData()!.effectiveExp);
        Assert.False(moduleGarden.HasBramble());
    }

    [Fact]
    public void The_server_refuses_what_cannot_be_done_in_a_garden()
    {
        var grown = Bed(static bed => bed.hasPollen() && !bed.hasBramble());
        var overgrown = Bed(static bed => bed.hasBramble());
        string full = $"{grown.GetID()}";
        string plant = grown.plant_data!.gId;
        string stored = moduleGarden.GetPlantGIdsByType("all", isTrading: false)![0];
        string site =
            $"{MapManager.Instance.FindCultivationData().First(static bed => !bed.m_data.IsFinished).GetID()}";
        int gems = Account.Finance("superMoney");
        // The requests go out directly, past the checks that the client makes before it asks. Each
        // group shares one reason: here the bed is full; next come a wrong map, a plant that isn't
        // in a bed, and things that don't exist.
        Refused(ErrorCodes.NO_ROOM, new ReqUseSeed("9", full, SEED, "0"), new ReqPutPlant(stored, "9", full, position: 0));
        Refused(ErrorCodes.NOT_THERE,
            new ReqUseSeed("1", full, SEED, "0"),
            new ReqPutPlant("no such plant", "9", full, position: 0),
            new ReqPackUpPlant(stored),
            new ReqExterminateBramble("9", full),
            new ReqGetHybridSeed("no such formula"));
        Refused(ErrorCodes.TOO_LATE, new ReqSpeedUpFairyRest("superMoney")); // none is asleep
        Refused(ErrorCodes.TOO_EARLY,
            new ReqUseSeed("9", site, SEED, "0"),
            new ReqPackUpPlant(overgrown.plant_data!.gId),
            new ReqSellPlant(overgrown.plant_data!.gId),
            new ReqCollectPollen(stored, "1"),
            new ReqCollectPollen(plant, "77"),
            new ReqCultivatePlant(plant),
            new ReqSpeedUpPlantCultivation(plant, "item"));
        // An amount of -1 has to be refused like one that is too large, or a sale could add seeds
        // and take coins.
        Refused(ErrorCodes.NOT_ENOUGH,
            new ReqSellSeed(SEED, "0", amount: 99), new ReqSellSeed(SEED, "0", amount: -1), new ReqSellSeed("2022", "0", amount: 1));
        Refused(ErrorCodes.NOT_THERE,
            new ReqGetPlantHandbookReward("2066"), new ReqGetPlantCollectionReward("d"), new ReqGetGardenLevelUpReward());
        Assert.Equal(gems, Account.Finance("superMoney"));
        // Both halves have to be false: the hurry is refused, and the plant isn't left marked as
        // waiting for an answer.
        Assert.False(Wait(moduleGarden.SpeedUpPlantCultivation(plant, "item")) || moduleGarden.IsPlantWaitingSpeedUp(plant));
        Ask(new ReqGetGardenWeeklyReward());
        Refused(ErrorCodes.NOT_TODAY, new ReqGetGardenWeeklyReward());
    }

    [Fact]
    public void The_hamper_comes_every_week()
    {
        Assert.True(moduleGarden.CanClaimReward());
        Assert.True(Wait(moduleGarden.GetGardenWeeklyReward()));
        Assert.False(moduleGarden.CanClaimReward());
        Later(7 * DAY);
        Assert.True(moduleGarden.CanClaimReward());
    }

    [Fact]
    public void A_new_seed_stays_marked_until_it_was_on_the_screen()
    {
        Truth.GiveSeed("2030", Gardening.WILD, 1);
        Step(3);
        Assert.True(moduleGarden.GetNotice("2030-0"));
        GardenStorageView.Show(QMConfig.GARDEN_TYPE_SEED);
        Opened<GardenStorageView>();
        // Being shown in the open window doesn't take the mark away yet; it goes when the window
        // is closed.
        Assert.True(moduleGarden.GetNotice("2030-0"));
        GUIManager.Instance.HideLayout(LayoutType.GardenStorageView);
        Step(30);
        Assert.False(moduleGarden.GetNotice("2030-0"));
    }

    [Fact]
    public void Plants_in_pots_tell_of_a_better_hamper()
    {
        int level = moduleGarden.GetBaseData()!.level;
        Assert.True(moduleGarden.GetMaxAvailableLevel() > level);
        Assert.Equal(level, moduleGarden.GetGardenMaxLevel());
    }

    [Fact]
    public void Nobody_is_asked_to_watch_an_advert_for_moths_that_have_woken_up()
    {
        foreach (var fairy in Truth.All().fairies)
        {
            fairy.leftCost = 0;
            fairy.endTime = Account.Now + 60;
            // A change to the server's record alone stays unknown to the client, so each moth is
            // pushed to it. With leftCost 0 and an end time 60 seconds ahead they count as
            // resting, and 61 seconds later they are awake.
            Account.Push(new RespGarden.Fairy { data = fairy });
        }
        Until(static () => moduleGarden.GetFairyRestCount() > 0);
        GardenFairySpeedView.Show(static () => { });
        Opened<GardenFairySpeedView>();
        Later(61);
        Assert.Null(Window<GardenFairySpeedView>());
    }

    [Fact]
    public void An_advert_wakes_the_moths_three_times_and_the_next_day_again()
    {
        for (int i = 0; i < 3; i++) Ask(Wake());
        Refused(ErrorCodes.NOT_TODAY, Wake());
        Later(DAY);
        Ask(Wake());

        // Puts all moths to sleep for two hours before each request, because the server answers
        // TOO_LATE when none is asleep. The fourth request can thus fail only for the daily limit.
        // A film is watched each time as well.
        ReqSpeedUpFairyRest Wake()
        {
            foreach (var fairy in Truth.All().fairies)
            {
                fairy.leftCost = 0;
                fairy.endTime = Account.Now + 7200;
            }
            WatchFilm();
            return new("advertisement");
        }
    }
}
