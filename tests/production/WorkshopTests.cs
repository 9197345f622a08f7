/*
 * Drives workshops from both ends: tests click, drag and call the client's modules, then compare
 * windows, bag and queue with the server's Account. The constructor starts the sample world and
 * loads the home map, so PutUp can place buildings at once. Change alters the server's state and
 * gives the client a few frames to hear of it, Own builds on it to fix the bag, and Open brings up
 * a workshop's window. Many expectations rest on a plank taking ten seconds and two pieces of
 * wood, and on a workshop starting with three places in its queue.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Goods are made in the workshops of the sample world, from the drag to the bag.</summary>
public sealed class WorkshopTests : GameTest
{
    const string SAWBENCH = "2030001", BAKERY = "2030003", KITCHEN = "2030008", JAM_POT = "2030009", WOOD = "1001", PLANKS = "1301",
        SANDCLOCK = "1501", GEMS = "1";

    public WorkshopTests() : base(sampleWorld: true)
    {
        Start();
        Enter("builder");
        LoadMap(1);
    }

    /// <summary>
    /// Changes the server's side only. The frames afterwards let its messages reach the client, but
    /// a change that sends no message stays unknown there.
    /// </summary>
    void Change(Action<Account> change)
    {
        change(Account);
        Step(5);
    }

    /// <summary>
    /// Sets counts and doesn't add to them: with 12 in the bag, a wish for 5 gives -7. Goods that
    /// aren't named keep what the ticket had brought.
    /// </summary>
    void Own(params (string Id, int Count)[] goods) => Change(account =>
    {
        foreach (var (id, count) in goods) account.Give(id, count - account.Count(id));
    });

    /// <summary>
    /// Sixty frames make a second.
    /// </summary>
    void Pass(int seconds) => Step(seconds * 60);

    /// <summary>
    /// Orders through the client's module as a player's window would, and is false if the order
    /// wasn't taken.
    /// </summary>
    bool Make(BaseGameObjectData building, string good) =>
        Wait(moduleProduct.ProductMake(building.id, good, QMConfig.MAPITEM_TYPE_ITEM, building.resource_id));

    /// <summary>
    /// A click opens the window only if the building has nothing finished to hand out. The 30
    /// frames let it settle, since callers go on to read positions from it.
    /// </summary>
    T Open<T>(BaseGameObjectData building) where T : WorkshopView
    {
        building.mBaseGameObject!.OnClick();
        var window = Opened<T>();
        Step(30);
        return window;
    }

    /// <summary>Drags an ingredient onto the workshop, or to what stands below it.</summary>
    void Throw(WorkshopView window, IngredientDragItem good, Node? place = null)
    {
        window.StartRoutine(Hand.Press(Hand.PlaceOf(good.Node)!.Value, Hand.PlaceOf(place ?? window.drag_root)!.Value));
        Step(30);
    }

    /// <summary>
    /// Moves the pointer there before the press, as a mouse would. The click goes to a point and
    /// not to a button, so it also reaches whatever has taken the button's place.
    /// </summary>
    void Click(Vector2 at, int thenWait = 60)
    {
        Input.Feed(TouchPhase.Moved, at);
        ClickAt(at, thenWait);
    }

    [Fact]
    public void Hired_hands_are_still_there_when_one_comes_back()
    {
        Own((GEMS, 500));
        int before = WorkerDataManager.Instance.GetTotalWorkersCount();
        var hands = Account.Tables.Sorted<TplGoods>().First(static goods => goods.type == QMConfig.GOODS_TYPE_WORKER);
        Ask(new ReqBuyGoods(hands.id, goodsNum: 1));
        Assert.Equal(before + hands.itemNum, WorkerDataManager.Instance.GetTotalWorkersCount());
        // With the client started afresh, the number of workers can only come from what the server
        // has kept.
        Restart();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("builder");
        LoadMap(1);
        Assert.Equal(before + hands.itemNum, WorkerDataManager.Instance.GetTotalWorkersCount());
    }

    /// <summary>
    /// Runs once for selling and once for packing up. Of the five places, three belong to the
    /// bench, one is bought and one is lent for 600 seconds.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Places_that_were_paid_for_wait_for_the_next_workshop_of_the_kind(bool isSold)
    {
        Own((GEMS, 500));
        var bench = PutUp(SAWBENCH);
        var other = PutUp(KITCHEN);
        Assert.True(Wait(moduleProduct.ProductAddQueue(bench.id)));
        Change(account => account.LendPlace("1", $"{bench.id}", 600));
        // Both are read before the bench goes; the new one is built on the spot that it leaves.
        int places = moduleProduct.GetPlaces(bench.id, bench.queue_num, SAWBENCH), posId = PlayerMap.Home(Account).Get($"{bench.id}").posId;
        Ask(isSold ? new ReqSellBuilding("1", $"{bench.id}") : new ReqPackUp("1", $"{bench.id}"));
        Change(account => account.Give(QMConfig.ITEM_MONEY, 500));
        Ask(new ReqBuild("1", posId, SAWBENCH, style: 0, autoBuy: false));
        Step(30);
        // The newest building of the kind has the highest id. The check below makes sure that it
        // isn't the old bench.
        var next = MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.resource_id == SAWBENCH.ToInt())
            .MaxBy(static data => data.id)!;
        Assert.NotEqual(bench.id, next.id);
        Assert.Equal((5, 5), (places, moduleProduct.GetPlaces(next.id, next.queue_num, SAWBENCH)));
        // The kitchen is another kind and must not inherit anything.
        Assert.Equal(3, other.queue_num);
    }

    [Fact]
    public void Whoever_helps_for_gems_doesnt_pass_for_somebody_who_has_come_for_a_film()
    {
        Own((GEMS, 500));
        foreach (var hands in Account.Tables.Sorted<TplGoods>().Where(static goods => goods.type == QMConfig.GOODS_TYPE_WORKER))
            Ask(new ReqBuyGoods(hands.id, goodsNum: 1));
        GemChargeView.Show(GemChargeView.GemCostType.worker);
        Assert.False(Opened<GemChargeView>().ad_item.Node.ActiveSelf);
    }

    [Fact]
    public void Goods_are_made_one_after_the_other_and_collected_by_themselves()
    {
        Own((WOOD, 20), (PLANKS, 0));
        var sawbench = PutUp(SAWBENCH);
        var window = Open<ItemComposeView>(sawbench);
        // Four throws meet three places, so the fourth must cost nothing: 20 - 3 * 2 = 14. The
        // first two land on the workshop and the others on the third place of the queue, because
        // both count as a target.
        for (int i = 0; i < 4; i++) // the queue has three places
        {
            Throw(window, window.dragDropItems[0], i < 2 ? null : window.queue_items[2]);
            Step(60);
        }
        Assert.Equal((14, 3), (Account.Count(WOOD), window.queue_item_icons.Count(static icon => ((Image)icon).Sprite is not null)));
        // The throws have taken about six seconds, so seven more bring only the first plank to its
        // end. After another 22 all three are done, and the open window has collected them.
        Pass(7);
        Assert.Equal(1, Account.Count(PLANKS));
        Pass(22);
        Assert.Equal(3, Account.Count(PLANKS));
        Assert.Empty(Account.ProductsOf("1", $"{sawbench.id}"));
    }

    [Fact]
    public void What_cannot_be_made_yet_says_why_and_looks_for_no_helper()
    {
        Own((WOOD, 2));
        Make(PutUp(SAWBENCH), PLANKS); // takes one of the two people whom the kitchen needs
        // The level is lowered for the client alone, which is enough for what the window shows.
        moduleUser.account!.level = 7;
        var window = Open<ItemComposeView>(PutUp(KITCHEN));
        // Both a worker and the level are lacking. The window names the level and doesn't offer to
        // hire anyone, since a worker wouldn't help yet.
        Assert.Equal(("1/2", true, false), (window.lbl_farmer_count.Value, window.lbl_unlock_level.Node.Active, window.obj_buy_worker.Active));
    }

    [Fact]
    public void Goods_that_are_done_at_once_are_collected_at_once()
    {
        Own((WOOD, 20), (PLANKS, 0));
        var sawbench = PutUp(SAWBENCH);
        for (int i = 0; i < 3; i++) Assert.True(Make(sawbench, PLANKS));
        Open<ItemComposeView>(sawbench);
        // Gives all three planks the same end, one second from now, and tells the client, so the
        // window has to collect several at the same moment.
        Change(account =>
        {
            var goods = account.ProductsOf("1", $"{sawbench.id}").ToArray();
            foreach (var good in goods) good.endTime = account.Now + 1;
            account.TellProducts(goods);
        });
        Pass(3);
        Assert.Equal(3, Account.Count(PLANKS));
    }

    [Fact]
    public void On_the_map_one_tap_takes_one_good()
    {
        Own((WOOD, 20), (PLANKS, 0));
        var building = PutUp(SAWBENCH);
        var workshop = (BuildComposeGameObject)building.mBaseGameObject!;
        Make(building, PLANKS);
        Make(building, PLANKS);
        workshop.OnEdit();
        Assert.NotEqual(MapInputStatus.Editing, MapCameraController.instance.InputStatus); // a workshop that is working can't be moved
        Pass(22);
        // Nothing is collected while the window is closed. The two finished planks wait as bubbles
        // over the building.
        Assert.Equal(0, Account.Count(PLANKS));
        Assert.Equal(2, GUIManager.Instance.HUDController!.Node.All<BuildingItemHud>().Count(bubble => bubble.building_obj == workshop));
        for (int taken = 1; taken <= 2; taken++)
        {
            // Two clicks six frames apart count as one and take one plank; after 25 frames more
            // the next click counts again.
            workshop.OnClick();
            Step(6); // a double click
            workshop.OnClick();
            Step(25);
            Assert.Equal(taken, Account.Count(PLANKS));
        }
        Assert.Null(Window<ItemComposeView>());
        // With nothing left to take, the same click opens the window.
        Open<ItemComposeView>(building);
    }

    [Fact]
    public void Quick_taps_take_one_good_each_however_slow_the_server_is()
    {
        Own((WOOD, 20), (PLANKS, 0));
        var building = PutUp(SAWBENCH);
        for (int i = 0; i < 3; i++) Make(building, PLANKS);
        Pass(32);
        // The answer to the first harvest comes late, while the taps follow 20 frames apart. Each
        // must take a plank of its own, and none may count as a click on an empty workshop, which
        // would open the window.
        Server.Faults.Next("harvestProduction", Fault.Late(1));
        for (int i = 0; i < 3; i++)
        {
            building.mBaseGameObject!.OnClick();
            Step(20);
        }
        Until(() => Account.Count(PLANKS) == 3, 5);
        Assert.Null(Window<ItemComposeView>());
    }

    [Fact]
    public void Every_recipe_of_every_workshop_can_be_made()
    {
        // Changing the record sends no message, so the client's level is set by hand to match.
        Change(static account => account.Record.level = 20);
        moduleUser.account!.level = 20;
        var recipes = Account.Tables.Sorted<TplMapBuilding>()
            .Where(static row => row is { forHome: 1, logic: QMConfig.LOGIC_TYPE_COMPOSE or QMConfig.LOGIC_TYPE_COMPOSESINGLE }).ToArray();
        // Without this a filter that finds nothing would let the loop below pass unchecked.
        Assert.True(recipes.Length >= 10);
        foreach (var row in recipes)
        {
            var building = PutUp(row.id);
            foreach (var (good, pieces) in row.composeItemIds.Zip(row.composeItemNums))
            {
                // Passes over entries that have no recipe or whose output isn't an item.
                if (Account.Tables.Row<TplCompose>(good) is not { outputType: QMConfig.MAPITEM_TYPE_ITEM } recipe) continue;
                // The bag holds exactly the ingredients and none of the product, so the counts
                // afterwards show that all was used and how many pieces came.
                Own([.. recipe.costIds.Zip(recipe.costNums), (good, 0)]);
                Assert.True(Make(building, good), $"{row.id} doesn't make {good}");
                Assert.All(recipe.costIds, id => Assert.Equal(0, Account.Count(id)));
                Time.Now += TimeSpan.FromSeconds(recipe.costTime + 1);
                Step(90);
                // No window is open to collect the good, so it is harvested by its id. Single also
                // fails if more than one is done.
                Assert.True(Wait(moduleProduct.ProductHarvest(
                    moduleProduct.GetProductByItem(building.id, QMConfig.PRODUCT_STATUS_DONE).Single().gId)));
                Assert.Equal(pieces, Account.Count(good));
            }
            // Takes the workshop away again, so that those already tried don't pile up on the home
            // map.
            Change(account => PlayerMap.Home(account).Remove($"{building.id}"));
        }
    }

    /// <summary>
    /// Sends requests straight to the server, past the checks of the client's modules, and expects
    /// each refusal with its own error code.
    /// </summary>
    [Fact]
    public void The_server_makes_nothing_that_is_not_due()
    {
        var sawbench = PutUp(SAWBENCH);
        var kitchen = PutUp(KITCHEN);
        Own((WOOD, 20), ("1107", 5), ("1202", 5));
        Assert.True(Wait(moduleItem.BuyGoods("50021", 1))); // the cottage has two people, the kitchen takes both
        Refused(ErrorCodes.IMPOSSIBLE, Make(sawbench, "1409")); // another workshop's
        Ask(Make(kitchen, "1409"));
        // The same good was granted a moment ago, so only the lower level can be the reason for
        // the refusal.
        Change(static account => account.Record.level = 13);
        Refused(ErrorCodes.TOO_EARLY, Make(kitchen, "1409")); // too low a level
        for (int i = 0; i < 3; i++) Ask(Make(sawbench, PLANKS));
        Refused(ErrorCodes.NO_MORE, Make(sawbench, PLANKS));
        // Three planks have taken six pieces of wood; the refused fourth has taken none.
        Assert.Equal(14, Account.Count(WOOD));
        Own((WOOD, 1));
        Time.Now += TimeSpan.FromSeconds(60);
        // Harvesting removes products from the account, so the loop walks over a copy. The queue
        // is then empty, and what refuses the next order is the wood.
        foreach (var plank in Account.ProductsOf("1", $"{sawbench.id}").ToArray()) Ask(new ReqHarvestProduction(plank.gId));
        Refused(ErrorCodes.NOT_ENOUGH, Make(sawbench, PLANKS));
        Refused(ErrorCodes.NOT_THERE, new ReqHarvestProduction("no such thing"));
        Refused(ErrorCodes.TOO_EARLY, new ReqSellBuilding("1", $"{kitchen.id}")); // somebody works in it
        Ask(new ReqSellBuilding("1", $"{sawbench.id}"));

        // Hides the class's own Make within this test and only builds the request, which Ask or
        // Refused then sends.
        static ReqMake Make(BaseGameObjectData building, string good) => new("1", $"{building.id}", good, QMConfig.MAPITEM_TYPE_ITEM, "");
    }

    [Fact]
    public void Whoever_comes_back_before_a_slow_server_has_answered_sees_what_he_has_ordered()
    {
        Own((WOOD, 20));
        var building = PutUp(SAWBENCH);
        // A refused order may show at first, but after two seconds the place must be empty again.
        Server.Faults.Next("make", Fault.Refuse(ErrorCodes.TOO_EARLY));
        Assert.Equal(0, Shown());
        Window<ItemComposeView>()!.dragDropItems[0].ThrowNow();
        Step(120);
        Assert.Equal(0, Shown());
        // The first two orders meet a delaying fault each, the third none. Each has to be visible
        // after 20 frames, long before all of them are answered.
        foreach (var fault in (Fault[])[Fault.Slow(5), Fault.Late(5)]) Server.Faults.Next("make", fault);
        for (int order = 1; order <= 3; order++)
        {
            Window<ItemComposeView>()!.dragDropItems[0].ThrowNow();
            Step(20);
            Assert.Equal(order, Shown());
        }
        Pass(5);
        Assert.Equal((3, 3), (Shown(), Account.ProductsOf("1", $"{building.id}").Count()));

        // Closes and opens the window again, so the count comes from what the client remembers and
        // not from icons that were left over.
        int Shown()
        {
            Window<ItemComposeView>()?.Hide();
            Until(static () => Window<ItemComposeView>() is null, 2);
            return Open<ItemComposeView>(building).queue_item_icons.Count(static icon => ((Image)icon).Sprite is not null);
        }
    }

    [Fact]
    public void Who_buys_the_missing_wood_has_his_planks_made()
    {
        Own((GEMS, 100), (WOOD, 0));
        var building = PutUp(SAWBENCH);
        // Three taps must buy one lot of wood and start one plank. Wood left in the bag at the end
        // would mean that more had been bought.
        Tap(Open<ItemComposeView>(building).btn_buy_parts, 3);
        Until(() => ComposeDataManager.Instance.GetComposeListByBuilding(building.id).Count == 1, 5);
        Assert.Equal(0, Account.Count(WOOD));
    }

    [Fact]
    public void A_place_more_costs_what_its_button_says_and_six_are_the_most()
    {
        Own((GEMS, 100), (WOOD, 40));
        var window = Open<ItemComposeView>(PutUp(SAWBENCH));
        // The prices belong to the fourth, fifth and sixth place. After the sixth the button
        // disappears.
        foreach (int price in (int[])[10, 20, 30])
        {
            int before = Account.Count(GEMS);
            Assert.Equal($"{price}", window.lbl_add_queue_price.Value);
            Tap(window.btn_add_queue_num, 3); // quick fingers buy one
            Assert.Equal(before - price, Account.Count(GEMS));
        }
        Assert.False(window.btn_add_queue_num.ActiveSelf);
        Assert.Equal(6, window.queue_items.Count(static place => place.ActiveSelf));
    }

    [Fact]
    public void Hurrying_is_free_three_times_then_takes_sand_clocks_then_gems()
    {
        Own((WOOD, 40), (SANDCLOCK, 0), (GEMS, 50));
        var building = PutUp(SAWBENCH);
        var window = Open<ItemComposeView>(building);
        // The point is kept, as the button may go away or change between clicks.
        var at = Hand.PlaceOf(window.btn_speed_up)!.Value;
        for (int help = 0; help < 3; help++)
        {
            Assert.True(Make(building, PLANKS));
            Step(5);
            Assert.True(window.lbl_free_speed_up.Node.ActiveSelf);
            Click(at);
        }
        // The three free helps leave the gems alone. The 23 planks include the 20 that this player
        // already had.
        Assert.Equal((50, 23), (Account.Count(GEMS), Account.Count(PLANKS)));

        Make(building, PLANKS);
        Make(building, PLANKS);
        Step(5);
        // Read before the click, because the price falls as time passes.
        int price = window.lbl_speed_up_cost.Value.ToInt();
        Click(at); // it was free a moment ago
        // The click comes too soon after the last free help and is ignored, so nobody pays for a
        // click that was meant to be free. A second later the same click costs its gem.
        Assert.Equal(50, Account.Count(GEMS));
        Pass(1);
        Click(at);
        Assert.Equal((1, 50 - price, 24), (price, Account.Count(GEMS), Account.Count(PLANKS)));
        // What waited behind it has come forward.
        Assert.InRange(Account.ProductsOf("1", $"{building.id}").Single().endTime - Account.Now, 8, 10);

        // Once there are sand clocks, their button names a price of one and takes just that.
        Own((SANDCLOCK, 5));
        Assert.Equal("1", window.lbl_speed_up_item_cost.Value);
        Tap(window.btn_speed_up_item);
        Assert.Equal((4, 25), (Account.Count(SANDCLOCK), Account.Count(PLANKS)));
    }

    [Fact]
    public void What_hatches_in_the_egg_cosy_costs_as_many_gems_as_in_every_workshop()
    {
        Own((GEMS, 100), ("2814", 12));
        var cosy = PutUp("2428503");
        for (int i = 0; i < 4; i++) Assert.True(Make(cosy, "2902"));
        // Takes the last of the four in the client's queue.
        string last = moduleProduct.GetProductByItem(cosy.id, QMConfig.PRODUCT_STATUS_WORK)[^1].gId;
        int price = moduleProduct._GetSpeedupCost(last);
        Assert.True(Wait(moduleProduct.ProductSpeedup(last, Making.BY_GEMS)));
        // The client's quoted price and what the server takes must be the same: 100 - 3 = 97.
        Assert.Equal((3, 97), (price, Account.Count(GEMS)));
    }

    /// <summary>The player's clock is up to a second behind: it may then count one more than the server takes.</summary>
    [Fact]
    public void Sand_clocks_help_at_every_moment()
    {
        Own((SANDCLOCK, 40));
        var bakery = PutUp(BAKERY);
        var window = Open<ItemComposeView>(bakery);
        // Tries nine moments within a second, after 1, 8, 15 and so on up to 57 frames, since the
        // two clocks may disagree at some of them only.
        for (int frames = 1; frames < 60; frames += 7)
        {
            Change(account => account.Produce("1", $"{bakery.id}", "1401", QMConfig.MAPITEM_TYPE_ITEM, 61));
            Step(frames);
            int before = Account.Count(SANDCLOCK);
            Tap(window.btn_speed_up_item);
            Assert.InRange(before - Account.Count(SANDCLOCK), 1, 2);
            // Clears the queue for the next round if the tap has left something there; if not, an
            // empty id is passed.
            Change(account => account.EndProduct(account.ProductsOf("1", $"{bakery.id}").FirstOrDefault()?.gId ?? ""));
        }
    }

    [Fact]
    public void Whoever_goes_on_clicking_when_the_last_good_is_done_stays_in_the_workshop()
    {
        Own((WOOD, 2), (PLANKS, 0));
        var building = PutUp(SAWBENCH);
        var window = Open<ItemComposeView>(building);
        Make(building, PLANKS);
        Step(5);
        var at = Hand.PlaceOf(window.btn_speed_up)!.Value;
        // The first click finishes the only plank. The next two hit the point where the button was
        // and must neither close the window nor do anything else.
        foreach (int wait in (int[])[8, 25, 60]) Click(at, wait);
        Assert.Equal((1, true), (Account.Count(PLANKS), window.isShow));
        Click(at);
        Assert.False(window.isShow); // now the click means the town behind it
    }

    [Fact]
    public void Whoever_goes_on_clicking_when_the_last_jar_is_done_stays_at_the_pot()
    {
        Own((GEMS, 50));
        var pot = PutUp(JAM_POT);
        var window = Open<ItemComposeSingleView>(pot);
        // The jars are put into the server's queue directly, ending after 50 and 100 seconds,
        // which needs no fruit.
        foreach (int seconds in (int[])[50, 100])
            Change(account => account.Produce("1", $"{pot.id}", "1410", QMConfig.MAPITEM_TYPE_ITEM, seconds));
        Pass(1);
        var at = Hand.PlaceOf(window.btn_speed_up)!.Value;
        // Three clicks meet two jars, so one of them finds nothing to hurry and must not close the
        // window.
        foreach (int wait in (int[])[80, 35, 35]) Click(at, wait);
        Assert.Equal((0, true), (Account.ProductsOf("1", $"{pot.id}").Count(), window.isShow));
    }

    [Fact]
    public void A_double_click_hurries_one_good_not_the_next_one_too()
    {
        Own((SANDCLOCK, 5));
        var bakery = PutUp(BAKERY);
        var window = Open<ItemComposeView>(bakery);
        foreach (int seconds in (int[])[50, 100])
            Change(account => account.Produce("1", $"{bakery.id}", "1401", QMConfig.MAPITEM_TYPE_ITEM, seconds));
        Step(5);
        var at = Hand.PlaceOf(window.btn_speed_up_item)!.Value;
        // The second click follows after 33 frames, when the next good has already moved up under
        // the button. Only one sand clock may go, 5 to 4; a click after a pause takes the next.
        foreach (int wait in (int[])[33, 60]) Click(at, wait);
        Assert.Equal(4, Account.Count(SANDCLOCK));
        Click(at);
        Assert.Equal(3, Account.Count(SANDCLOCK));
    }

    [Fact]
    public void Goods_are_hurried_as_quickly_as_the_player_agrees_to_the_price()
    {
        // With this setting each payment in gems has to be confirmed in a window of its own.
        SettingManager.Instance.CurGemCostTips = true;
        Own((SANDCLOCK, 0));
        var bakery = PutUp(BAKERY);
        var window = Open<ItemComposeView>(bakery);
        foreach (int seconds in (int[])[50, 100, 150])
            Change(account => account.Produce("1", $"{bakery.id}", "1401", QMConfig.MAPITEM_TYPE_ITEM, seconds));
        Step(5);
        // Each round pays for one good by clicking the button and then the confirmation, 22 frames
        // apart. This must not be taken for a double click, so the queue shrinks to 2, 1 and 0.
        for (int goods = 2; goods >= 0; goods--)
        {
            ClickAt(Hand.PlaceOf(window.btn_speed_up)!.Value, 22, holds: 4);
            ClickAt(Hand.PlaceOf(Window<CostGemConfirmView>()!.btn_ok)!.Value, 22, holds: 4);
            Assert.Equal(goods, Account.ProductsOf("1", $"{bakery.id}").Count());
        }
    }

    [Fact]
    public void A_double_click_on_the_wheel_brings_what_it_has_hit()
    {
        var window = Open<ItemComposeView>(PutUp(BAKERY));
        int last = window.gv_targets.getItemCountHandler!() - 1;
        foreach (var (index, gaps) in ((int, int[])[])[(1, [1, 8, 15]), (last, [1, 8, 15, 30])]) // behind the last there is nothing
            foreach (int gap in gaps)
            {
                // Puts the neighbour in the middle, so that the wanted good lies beside it. The
                // first click turns the wheel, and the second hits a place where something else
                // may have arrived by then.
                window.SetSelectItem(index - 1, tween: false);
                Step(60);
                var at = Hand.PlaceOf(window.gv_targets.GetItemByIndex(index)!)!.Value;
                Click(at, gap);
                Click(at);
                Assert.True(window.isShow);
                window.gv_targets.GetCenteredObject(out int middle, stop: false);
                // The wheel must stop at the good that was clicked, and the window must still be
                // open, even when the second click falls on empty space.
                Assert.Equal(index, middle);
            }
    }

    [Fact]
    public void Whoever_goes_on_clicking_beside_the_chosen_good_leafs_with_each_click()
    {
        var window = Open<ItemComposeView>(PutUp(BAKERY));
        window.SetSelectItem(0, tween: false);
        Step(60);
        // The point stays the same while the goods move beneath it, so each click that counts
        // brings the next one to the middle.
        var at = Hand.PlaceOf(window.gv_targets.GetItemByIndex(1)!)!.Value;
        foreach (int index in (int[])[1, 1, 2, 3, 4]) // the second could belong to a double click
        {
            Click(at, thenWait: 13);
            window.gv_targets.GetCenteredObject(out int middle, stop: false);
            Assert.Equal(index, middle);
        }
    }

    [Fact]
    public void What_the_mouse_has_turned_to_is_made_though_the_wheel_still_moves()
    {
        string tart = Account.Need<TplMapBuilding>(BAKERY).composeItemIds[1];
        var recipe = Account.Need<TplCompose>(tart);
        Own([.. recipe.costIds.Zip(recipe.costNums)]);
        var building = PutUp(BAKERY);
        var window = Open<ItemComposeView>(building);
        Input.Feed(TouchPhase.Moved, Hand.PlaceOf(window.gv_targets.Node)!.Value);
        Input.FeedWheel(-1);
        // Two frames are too few for the wheel to come to rest. The order must go by the good it
        // is turning to and not by the one it is leaving.
        Step(2);
        Click(Hand.PlaceOf(window.btn_throw)!.Value);
        Assert.Equal(tart, Account.ProductsOf("1", $"{building.id}").Single().resourceId);
    }

    [Fact]
    public void The_place_in_the_queue_answers_before_the_good_is_there()
    {
        Own((WOOD, 4));
        var window = Open<ItemComposeView>(PutUp(SAWBENCH));
        // Looks four frames after the click, when the place must already respond although the good
        // is still on its way.
        Click(Hand.PlaceOf(window.btn_throw)!.Value, thenWait: 4);
        Assert.Equal((true, false), (Moves(0), Moves(1)));
        Step(60);
        Click(Hand.PlaceOf(window.btn_throw)!.Value, thenWait: 4);
        Assert.Equal((false, true), (Moves(0), Moves(1)));

        // A scale other than one shows that the place is being animated.
        bool Moves(int index) => window.queue_items[index].LocalScale != Vector3.One;
    }

    [Fact]
    public void A_place_that_was_lent_stays_until_it_is_empty()
    {
        Own((WOOD, 40));
        var building = PutUp(SAWBENCH);
        Change(account => account.LendPlace("1", $"{building.id}", 5));
        // Three places of its own and the lent one take four planks, and there is no fifth place.
        for (int i = 0; i < 4; i++) Assert.True(Make(building, PLANKS));
        Assert.False(Make(building, PLANKS));
        Pass(7);
        // The loan of five seconds is over, yet four goods are still waiting, so the place stays
        // with no time left on it. About eleven seconds in, the first plank is done and the place
        // can go.
        Assert.True(moduleProduct.HasTempQueue($"{building.id}"));
        Assert.Equal(0, moduleProduct.GetTempQueueRemainTime(building.id));
        Pass(4);
        Assert.False(moduleProduct.HasTempQueue($"{building.id}"));
    }

    [Fact]
    public void A_lent_place_leaves_the_open_window_when_its_time_is_up()
    {
        var building = PutUp(SAWBENCH);
        // The loan ends while the window is open and the queue is empty, so the window has to drop
        // the fourth place by itself.
        Change(account => account.LendPlace("1", $"{building.id}", 8));
        var window = Open<ItemComposeView>(building);
        Assert.Equal(4, Places());
        Pass(9);
        Assert.Equal(3, Places());

        int Places() => window.queue_items.Count(static place => place.ActiveSelf);
    }

    [Fact]
    public void Moon_buns_are_there_for_a_while_and_say_so()
    {
        Own(("1201", 0));
        // Moves the clock into the season of the moon buns and keeps the offset from UTC.
        Time.Now = new(2027, 1, 5, 12, 0, 0, Time.Now.Offset);
        Pass(40); // the client learns the server's time with its next message
        var window = Open<ItemComposeView>(PutUp("2030003"));
        Assert.Equal("Bread", window.lbl_select_name.Value);
        window.SetSelectItem(2, tween: false);
        Step(5);
        Assert.Equal(("Moon bun", true), (window.lbl_select_name.Value, Centre().lbl_limit_time.Node.ActiveSelf));
        // A seasonal good can be looked at without its ingredients, but the button to make it
        // turns grey.
        Assert.Equal(MaterialManager.Instance.ui_grey, window.btn_throw.Get<Image>()!.Material); // no hen, no eggs
        window.SetSelectItem(0, tween: false);
        Step(5);
        Assert.Equal(("Bread", false), (window.lbl_select_name.Value, Centre().lbl_limit_time.Node.ActiveSelf));

        Time.Now += TimeSpan.FromHours(36);
        Pass(40);
        Assert.Equal(("Bread", 1402), (window.lbl_select_name.Value, Centre().item_id)); // the wheel shows what is made
        // When the season is over, the wheel holds only the goods of the workshop's own table
        // again.
        Assert.Equal(moduleTpl.GetMapBuildingTpl("2030003")!.composeItemIds.Length, window.gv_targets.getItemCountHandler!());

        ComposeTargetUIItem Centre() => window.gv_targets.GetCenteredObject(out _, stop: false)!.Get<ComposeTargetUIItem>()!;
    }

    /// <summary>Lists of goods, like those of seeds, end with the first one that is still locked.</summary>
    [Fact]
    public void Whoever_makes_things_lists_them_by_level()
    {
        var tables = moduleTpl;
        // Joins the lists of workshops, fields and seasons, because all of them have to obey the
        // same order.
        var lists = tables.mapBuildings.Where(static row => row.logic is QMConfig.LOGIC_TYPE_COMPOSE or QMConfig.LOGIC_TYPE_FIELD)
            .Select(static row => row.composeItemIds).Concat(tables.limitBuildingCompose.Select(static row => row.composeItemIds));
        Assert.All(lists, static goods =>
        {
            int[] levels = [.. goods.Select(static good => new BagItemData(good.ToInt()).unlock)];
            // Equal levels may stand side by side; a good with a lower level after a higher one
            // fails, as the list would end before it.
            Assert.Equal(levels.Order(), levels);
        });
    }

    [Fact]
    public void What_is_still_locked_for_the_season_doesnt_hide_what_a_beginner_can_make()
    {
        Time.Now = new(2027, 1, 5, 12, 0, 0, Time.Now.Offset);
        Pass(40);
        Change(static account =>
        {
            account.Record.level = 4;
            // This time the client is told of the level by a message, so both sides agree on a
            // beginner at level 4.
            account.Push(new RespAccountUpdate { level = account.Record.level });
        });
        var bakery = PutUp(BAKERY);
        Own(("1401", 1));
        Assert.Equal("Bread", Open<ItemComposeView>(bakery).lbl_select_name.Value);
        Assert.True(Make(bakery, "1402"));
    }

    [Fact]
    public void A_refused_harvest_is_not_asked_for_again_at_once()
    {
        Own((WOOD, 10), (PLANKS, 0));
        var building = PutUp(SAWBENCH);
        Make(building, PLANKS);
        // The client still expects the plank after ten seconds, but the server now wants seventy,
        // so each harvest in this test is refused.
        Change(account => account.ProductsOf("1", $"{building.id}").Single().endTime += 60); // nobody told the client
        Open<ItemComposeView>(building);
        int asked = 0;
        moduleNet.RegistHandler("harvestProduction", _ => asked++);
        // For about seven seconds the client believes that the plank is due. It may ask again
        // after a pause, but not in every frame.
        Pass(17);
        Assert.InRange(asked, 1, 2);
    }

    [Fact]
    public void Who_lacks_fruit_buys_the_rest_and_the_pot_begins()
    {
        Own(("1006", 1), (GEMS, 50), ("1410", 0));
        var window = Open<ItemComposeSingleView>(PutUp(JAM_POT));
        // One fruit isn't enough, so the drag leads to an offer to buy the rest. That costs one
        // gem, and the pot starts without a second drag.
        Throw(window, window.parts[0].Drag);
        Tap(Opened<BuyOrderItemView>().btn_deliver);
        Assert.Equal((0, 49), (Account.Count("1006"), Account.Count(GEMS)));
        Pass(62);
        Assert.Equal(1, Account.Count("1410"));
    }

    [Fact]
    public void Workers_are_busy_while_their_workshop_is_and_can_be_hired()
    {
        Own((WOOD, 40), ("1202", 40), ("1008", 20), ("1102", 20), (GEMS, 50));
        var dairy = PutUp("2030006");
        var kitchen = PutUp(KITCHEN);
        var workers = WorkerDataManager.Instance;
        Assert.Equal((2, 2), (workers.GetTotalWorkersCount(), workers.GetUsableWorksCount()));
        Assert.True(Make(dairy, "1405"));
        // The dairy has taken both workers. For the building that is at work the count is -1,
        // which sets it apart from the kitchen's 0, where nobody is free.
        Assert.Equal((0, -1, 0), (workers.GetUsableWorksCount(), workers.GetUsableWorksCountByBuildingId(dairy.id),
            workers.GetUsableWorksCountByBuildingId(kitchen.id)));
        // The client's own rule has to give a reason where the order is refused as well.
        Assert.NotNull(WorkshopRules.WhyNot(kitchen, 1407, places: 3));
        Assert.False(Make(kitchen, "1407"));
        Assert.True(Wait(moduleItem.BuyGoods("50022", 1)));
        Assert.Equal(2, workers.GetUsableWorksCount());
        Assert.True(Make(kitchen, "1407"));
    }

    [Fact]
    public void An_open_workshop_sees_that_workers_are_free_again()
    {
        Own(("1202", 40), ("1008", 20), ("1102", 20));
        var dairy = PutUp("2030006");
        var kitchen = PutUp(KITCHEN);
        Assert.True(Make(dairy, "1405"));
        // The window opens while the dairy still holds both workers. Once the dairy's time has
        // passed, the window must withdraw its offer to hire by itself.
        var window = Open<ItemComposeView>(kitchen);
        Assert.True(window.obj_buy_worker.ActiveSelf);
        Time.Now += TimeSpan.FromSeconds(Account.Need<TplCompose>("1405").costTime);
        Pass(2);
        Assert.False(window.obj_buy_worker.ActiveSelf);
    }

    [Fact]
    public void Random_hands_leave_equal_queues_on_both_sides()
    {
        const int STEPS = 800;
        // Enough for the worst case: no step orders more than one plank, which takes two pieces of
        // wood.
        Own((WOOD, 2 * STEPS), (PLANKS, 0), (GEMS, STEPS), (SANDCLOCK, STEPS));
        var building = PutUp(SAWBENCH);
        // The fixed seed repeats the same course of actions, though the answers may be delayed by
        // up to a second.
        var dice = new Random(7);
        var open = new List<Task>();
        for (int i = 0; i < STEPS; i++)
        {
            var queue = moduleProduct.GetProductByItem(building.id, -1);
            if (dice.Next(4) == 0) Server.Faults.Next("", Fault.Late(dice.NextDouble()));
            if (dice.Next(50) == 0) Change(account => account.LendPlace("1", $"{building.id}", dice.Next(3, 30)));
            // Tasks are collected without being awaited, so requests overlap. Values 1 to 3 need
            // something in the queue and turn into an order when it is empty, like 4 to 6.
            open.Add(dice.Next(7) switch
            {
                0 => moduleProduct.ProductAddQueue(building.id),
                1 when queue is [var first, ..] => moduleProduct.ProductSpeedup(first.gId, Making.BY_GEMS),
                2 when queue is [var first, ..] => moduleProduct.ProductSpeedup(first.gId, Making.BY_ITEMS, SANDCLOCK, 1),
                3 when queue is [var first, ..] => moduleProduct.ProductHarvest(first.gId),
                _ => moduleProduct.ProductMake(building.id, PLANKS, QMConfig.MAPITEM_TYPE_ITEM, building.resource_id)
            });
            Step(dice.Next(40));
        }
        // The sides may be compared only when no answer is outstanding.
        Until(() => open.TrueForAll(static task => task.IsCompleted), 20);
        var here = moduleProduct.GetProductByItem(building.id, -1);
        var there = Account.ProductsOf("1", $"{building.id}").ToArray();
        // Sorting makes the order of the two lists irrelevant; ids and end times must match
        // exactly.
        Assert.Equal(there.Select(static product => (product.gId, product.endTime)).Order(),
            here.Select(static product => (product.gId, product.endTime)).Order());
        Assert.InRange(there.Length, 0, Making.MOST_PLACES);
        // No wood may be lost or paid twice: 100 planks in the bag and 3 in the queue would have
        // to account for 206 pieces.
        Assert.Equal(2 * STEPS - Account.Count(WOOD), 2 * (Account.Count(PLANKS) + there.Length));
    }
}
