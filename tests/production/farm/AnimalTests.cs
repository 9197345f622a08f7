/*
 * Plays farm scenes with the client and a server side by side and checks that both keep the same
 * account of animals, feed and products. A test puts things on the map, lets time pass with Step
 * or Later, clicks as a player would and then compares the client's records with the server's map
 * items and product entries. Step runs frames, about sixty to a second, while Later skips ahead by
 * seconds. A Step has to follow a click or a Later before the client is read, because the client
 * needs frames to catch up.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Animals that eat, lay and wait, in the client and on the server alike.</summary>
[Trait("Category", "Slow")]
public sealed class AnimalTests : FarmTest
{
    /// <summary>
    /// Resource ids are kept as strings because the server's tables are keyed by them, as in
    /// output[HEN]; client calls that want a number take ToInt().
    /// </summary>
    const string HEN = "2000102", COW = "2000103", HIVE = "2000106", HEN_FEED = "2000141", COW_FEED = "2000142", NEST = "2000104",
        COTTAGE = "2010002", EGG = "1201", MILK = "1202", HONEY = "1204";

    static AnimalData Record(BaseGameObjectData animal) => AnimalDataManager.Instance.GetAnimalData(animal.id)!;

    static List<int> Eggs => AnimalDataManager.Instance.GetPoultryYardList();

    RespCommon.MapItemInfo Truth(BaseGameObjectData thing) => Town.Get($"{thing.id}");

    /// <summary>
    /// Assert.Single also makes sure that an animal has exactly one product entry on the server, so
    /// a doubled or missing job fails here.
    /// </summary>
    Products.Product Work(BaseGameObjectData thing) => Assert.Single(Account.ProductsOf("1", $"{thing.id}"));

    /// <summary>
    /// Looked up anew at each use. No test puts a nest house up, so the starting map must have one.
    /// </summary>
    static BaseGameObjectData Nest => MapManager.Instance.GetObjectDataByResourceID(NEST.ToInt())!;

    [Fact]
    public void A_hen_eats_and_lays_until_the_nest_house_is_full()
    {
        var hen = PutUp(HEN);
        Step(120);
        Assert.Equal((0, 0), (Record(hen).output_start_time, Eggs.Count)); // nothing to eat
        var trough = PutUp(HEN_FEED);
        Step(120);
        // One portion is gone from ten as soon as the hen starts. A laying takes 40 seconds, of
        // which about two have passed in these frames.
        Assert.Equal((9, 9), (trough.LeftCost, Truth(trough).leftCost));
        Assert.InRange(Record(hen).GetRemainTime(), 37, 40);

        for (int egg = 1; egg <= 6; egg++)
        {
            // 41 seconds is just over one laying. The spare second adds up to only a few over six
            // rounds, well short of another 40, so each round brings exactly one egg.
            Step(41 * 60); // both clocks run
            Assert.Equal((egg, egg), (Eggs.Count, Truth(Nest).output![HEN]));
            Assert.Equal(Truth(trough).leftCost, trough.LeftCost);
        }
        // Longer than another laying, yet the count must stay at six: the seventh egg waits with
        // the hen until there is room.
        Step(60 * 60);
        Assert.Equal((6, true), (Eggs.Count, AnimalDataManager.Instance.IsPoultryYardFull()));
        Assert.False(((BuildGameObject)Nest.mBaseGameObject!).CanStore);
        ((BuildGameObject)hen.mBaseGameObject!).OnClick();
        Opened<PoultryyardFullView>();

        int before = Account.Count(EGG);
        Nest.mBaseGameObject!.OnClick();
        Step(30);
        Assert.Equal(before + 6, Account.Count(EGG));
        Assert.Single(Eggs); // she had one ready
        Assert.Equal(Truth(trough).leftCost, trough.LeftCost);
    }

    [Fact]
    public void Nobody_lays_into_a_ruin_or_eats_what_is_still_in_the_players_hand()
    {
        // The ruin is made on the server's own item before the hen is put up, so she never sees a
        // nest house in use.
        var ruin = Town.BuildingsOf("poultryhouse").Single();
        ruin.status = 1;
        Town.Change(ruin);
        var hen = PutUp(HEN);
        // The trough hangs in the player's hand and is not placed yet, so the hen must not find it
        // as feed.
        MapCameraController.instance.PreCreatBuilding(HEN_FEED.ToInt(), new(Screen.Width / 2f, Screen.Height / 2f, 0));
        Step(120);
        Assert.Null(Record(hen).FindFeedData());
        PutUp(HEN_FEED);
        // Time enough for five layings, but neither side may count an egg. The server's output may
        // be null as long as nothing was laid, hence the fallback to 0.
        Later(200);
        Assert.Equal((0, 0), (Eggs.Count, Truth(Nest).output?.Count ?? 0));
        Later(60); // she has one ready
        hen.mBaseGameObject!.OnClick();
        // A click on a hen with an egg ready must name the ruin as the reason and not claim that
        // the nest house is full.
        Never(static () => Window<PoultryyardFullView>() is not null, 0.5f);
        Assert.Equal(UtilsFunc.I18n("ui.poultryyard.ruin"),
            Assert.Single(GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>()).Said);
    }

    [Fact]
    public void A_hen_on_the_cells_of_a_house_walks_behind_it_whichever_came_first()
    {
        var old = PutUp(HEN);
        var cottage = PutUp(COTTAGE);
        Step(60); // until it is painted
        var young = PutUp(HEN);
        // Without this the hens would walk off the cells they are set on next.
        AnimalDataManager.Instance.SetAIStop(true);
        var inside = cottage.logic_pos + new Vector2i(2, 2);
        foreach (var hen in (BaseGameObjectData[])[old, young]) hen.mBaseGameObject!.SetLogicPosition(inside);
        Step(60);
        var drawn = Drawing.Queue.Items.ToList();
        // What comes later in the queue is painted over what came before. Taking the later of the
        // two hens proves it for the one older than the cottage and for the younger one.
        Assert.True(Math.Max(LastOf(old), LastOf(young)) < LastOf(cottage));

        // Tries points from 1.0 below to 0.9 above the hen's centre in steps of 0.1 and keeps
        // those that lie on both hen and cottage. Contains also proves that such points exist,
        // without which DoesNotContain would say nothing.
        var roof = from x in Enumerable.Range(-10, 20)
                   from y in Enumerable.Range(-10, 20)
                   let point = Camera.Main!.ToScreen(young.mBaseGameObject!.GetCenterWorldPos() + new Vector3(x, y, 0) / 10)
                   where MapManager.IsUnder(cottage.mBaseGameObject!, point) && MapManager.IsUnder(young.mBaseGameObject!, point)
                   select MapManager.Instance.GetObjectByScreenPos(point);
        Assert.Contains(cottage.mBaseGameObject, roof);
        Assert.DoesNotContain(young.mBaseGameObject, roof);

        int LastOf(BaseGameObjectData thing) =>
            drawn.FindLastIndex(piece => piece is SpriteRenderer && piece.Node.IsBelow(thing.mBaseGameObject!.Node));
    }

    [Fact]
    public void Cows_keep_their_milk_and_hives_need_nobody()
    {
        var cow = PutUp(COW);
        var hive = PutUp(HIVE);
        PutUp(COW_FEED);
        Step(120);
        Later(3600);
        // Three is as much as either keeps. The cow then stops, so her start time is back at 0,
        // and the hive got there without any feed.
        Assert.Equal((3, 3, 3, 3), (Record(cow).retain_num, Work(cow).storageNum, Record(hive).retain_num, Work(hive).storageNum));
        Assert.Equal(0, Record(cow).output_start_time);
        var keeper = (BuildGameObject)cow.mBaseGameObject!;
        keeper.ClearOutputHud(); // as after a new sign-in
        Step(90);
        var bottles = GUIManager.Instance.HUDController!.Node.All<BuildingItemHud>()
            .Where(bottle => bottle.building_obj == keeper).ToArray();
        Assert.Equal(3, bottles.Length);
        Assert.All(bottles, static bottle => Assert.Equal(0, bottle.Node.Get<Canvas>()!.Order)); // so that no label of a house hides them
        int before = Account.Count(MILK);
        // No frame runs between the clicks, so the second and third come before the first is
        // settled. They must not bring more than the three bottles.
        for (int i = 0; i < 3; i++) cow.mBaseGameObject!.OnClick(); // quick fingers
        Step(60);
        Assert.Equal((before + 3, 0), (Account.Count(MILK), Record(cow).retain_num));
        Assert.InRange(Record(cow).GetRemainTime(), 100, 120);
        // Three portions for the milk taken and one for the milk just begun: 10 - 4 = 6.
        Assert.Equal(6, Town.BuildingsOf("livestockfood").Single().leftCost);

        cow.mBaseGameObject!.OnClick();
        var view = Opened<AnimalInfoView>();
        Tap(view.btn_speedup_item);
        Step(60);
        Assert.Equal((1, 19), (Record(cow).retain_num, Account.Count("1501")));
    }

    [Fact]
    public void What_gets_ready_while_a_workshop_is_open_has_its_bubble_afterwards()
    {
        var hive = PutUp(HIVE);
        var sawbench = PutUp("2030001");
        Step(120);
        sawbench.mBaseGameObject!.OnClick();
        var window = Opened<ItemComposeView>();
        // The honey gets ready while the window is open, so its bubbles have to appear once it is
        // hidden.
        Later(3600);
        window.Hide();
        Step(120);
        Assert.Equal(3, GUIManager.Instance.HUDController!.Node.All<BuildingItemHud>()
            .Count(bubble => bubble.building_obj == hive.mBaseGameObject));
    }

    [Fact]
    public void A_click_too_many_on_a_bubble_chooses_no_tree_behind_it()
    {
        const string BREAD = "1401";
        var oven = MapManager.Instance.GetObjectDataByResourceID(2030002)!;
        Account.Produce("1", $"{oven.id}", BREAD, QMConfig.MAPITEM_TYPE_ITEM, seconds: 0);
        MapCameraController.instance.MoveToTarget(oven, ZoomType.Stay);
        Step(120);
        // Measured only after the camera has moved and come to rest, since the bubble's place on
        // the screen depends on it.
        var at = Hand.PlaceOf(GUIManager.Instance.HUDController!.Node.All<BuildingItemHud>()
            .First(bubble => bubble.building_obj == oven.mBaseGameObject).tex_icon.Node)!.Value;
        // The test needs a tree right behind the bubble; otherwise the second click could choose
        // nothing anyway.
        Assert.IsType<ResourceGameObject>(MapManager.Instance.GetObjectByScreenPos(new(at, 0)));
        DoubleClick(at);
        var view = Camera.Main!.Node.Position;
        Input.Feed(TouchPhase.Began, at);
        Step(2);
        Input.Feed(TouchPhase.Moved, at + new Vector2(90, 0));
        Step();
        Assert.NotEqual(view, Camera.Main!.Node.Position); // the map can be dragged from there all the same
        Input.Feed(TouchPhase.Ended, at + new Vector2(90, 0));
        Step(30);
        Assert.Equal((1, null), (Account.Count(BREAD), MapManager.Instance.selected_res.OrNull()));
    }

    [Fact]
    public void Cows_that_stand_together_are_milked_as_fast_as_one_clicks()
    {
        BaseGameObjectData[] cows = [PutUp(COW), PutUp(COW)];
        PutUp(COW_FEED);
        Step(120);
        Later(3600);
        AnimalDataManager.Instance.SetAIStop(true);
        // Both cows on one cell have their bottles at the same spot, so the second click of the
        // pair meets the other cow's.
        cows[1].mBaseGameObject!.SetLogicPosition(cows[0].logic_pos);
        MapCameraController.instance.MoveToTarget(cows[0], ZoomType.Stay);
        Step(120);
        DoubleClick(Hand.PlaceOf(GUIManager.Instance.HUDController!.Node.All<BuildingItemHud>()
            .First(bottle => bottle.building_obj == cows[0].mBaseGameObject).tex_icon.Node)!.Value);
        Step(30);
        Assert.All(cows, static cow => Assert.Equal(0, Record(cow).retain_num));
    }

    /// <summary>After storing one cow, the player holds the next one, which may have milk ready.</summary>
    [Fact]
    public void No_cow_is_put_away_with_her_milk()
    {
        var maker = PutUp(COW);
        PutUp(COW_FEED);
        Step(120);
        Later(3600);
        var building = (BuildGameObject)maker.mBaseGameObject!;
        Assert.Equal((false, false), (building.CanStore, building.CanSell));
        building.OnClick();
        Step(60);
        Assert.True(building.CanStore);
    }

    [Fact]
    public void The_honey_of_a_hive_that_is_stored_goes_into_the_bag()
    {
        var hive = PutUp(HIVE);
        Step(120);
        Later(3600);
        int before = Account.Count(HONEY);
        var bar = csConsoleLayout.Instance!;
        MapCameraController.instance.EditorBuilding(hive);
        Step(30);
        // Unlike a cow with milk, a hive with honey may be stored or sold.
        Assert.Equal((true, true), (bar.btn_store.Active, bar.btn_sell.Active));
        Tap(bar.btn_store);
        Assert.Equal((before + 3, 1), (Account.Count(HONEY), Account.Stock(HIVE)));
    }

    /// <summary>Otherwise cloth is made in a workshop.</summary>
    [Fact]
    public void A_sheep_on_a_good_day_is_no_workshop()
    {
        const string CLOTH = "1307";
        var sheep = PutUp("2000105");
        PutUp("2000143");
        Step(120);
        // The product is changed on the server's entry and then told to the client, which must
        // take over the new id and keep its clock running.
        Work(sheep).resourceId = CLOTH;
        Account.TellProducts(Work(sheep));
        Step(60);
        Assert.Equal((CLOTH.ToInt(), true), (Record(sheep).GetOutputID(), Record(sheep).GetRemainTime() > 0));
        Later(500);
        int before = Account.Count(CLOTH);
        sheep.mBaseGameObject!.OnClick();
        Step(60);
        Assert.Equal(before + 1, Account.Count(CLOTH));
    }

    [Fact]
    public void Whoever_has_worked_long_enough_pays_for_the_next()
    {
        var cow = PutUp(COW);
        PutUp(COW_FEED);
        Step(120);
        // One short of the 80 at which the gold is due. The 130 seconds that follow are enough for
        // one milk, which takes 120.
        Work(cow).productCount = 79;
        Later(130);
        Assert.False(Record(cow).IsGoldChest()); // its last milk comes first
        cow.mBaseGameObject!.OnClick();
        Step(90);
        Assert.True(Record(cow).IsGoldChest());
        Assert.Equal("cow_gold", cow.GetResName());
        var keeper = (BuildGameObject)cow.mBaseGameObject!;
        Assert.Equal((false, false), (keeper.CanStore, keeper.CanSell)); // that would cost the gold
        int gold = Account.Finance("money");
        cow.mBaseGameObject!.OnClick();
        Step(60);
        // The gold equals the first price in the cow's building row, and taking it removes her
        // from the map.
        Assert.Equal(gold + MapBuildingConfig.GetRow(cow.resource_id)!.price[0], Account.Finance("money"));
        Assert.Null(MapManager.Instance.GetGameObjectData(cow.id));
    }

    [Fact]
    public void Three_days_on_both_sides_end_alike()
    {
        var animals = new[] { HEN, HEN, HEN, COW, COW, HIVE }.Select(PutUp).ToArray();
        for (int i = 0; i < 3; i++) PutUp(i == 2 ? COW_FEED : HEN_FEED);
        // The fixed seed makes each run the same. Adding, dropping or reordering a call to dice
        // changes all visits after it.
        var dice = new Random(7);
        for (int visit = 0; visit < 60; visit++)
        {
            Later(dice.Next(1, 7200));
            Step(dice.Next(60, 600));
            foreach (var animal in animals)
            {
                // One side may finish a product moments before the other, so a difference of one
                // is allowed. It is checked at every visit, so that a drift shows before it can
                // even out.
                Assert.InRange(Record(animal).total_output_num - Work(animal).productCount, -1, 1);
                if (dice.Next(3) == 0) animal.mBaseGameObject!.OnClick();
            }
            if (dice.Next(2) == 0) Nest.mBaseGameObject!.OnClick();
            if (dice.Next(4) == 0) PutUp(dice.Next(2) == 0 ? HEN_FEED : COW_FEED);
            // The clicks may have opened views, which would get in the way of the next visit.
            GUIManager.Instance.HideLayouts([]);
            Step(60);
            foreach (var trough in Town.BuildingsOf("poultryfood", "livestockfood"))
                Assert.InRange(MapManager.Instance.GetGameObjectData(trough.itemId.ToInt())!.LeftCost - trough.leftCost, -1, 1);
            Assert.InRange(Eggs.Count - (Truth(Nest).output?.Values.Sum() ?? 0), -1, 1);
        }
        Assert.Empty(ServerLog);
    }
}
