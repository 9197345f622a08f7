/*
 * Plays the map side of the game as a scripted player, in coroutines that touch the screen and
 * wait for the outcome. Work picks the routine for a subtask. Have is the hub for goods: it loops
 * until enough is owned, and each round goes to Farm, Make, Collect or Clear. Make, Build, Deliver
 * and Load call Have for what they need, so the calls go down through the recipes. Steps often end
 * early when a window or thing isn't there, and leave another try to the caller.
 */
using System.Collections;

namespace Town;

// Work on the map: clearing, building, making, delivering.
sealed partial class Newcomer
{
    IEnumerator Work(TplTaskSub row, Player.SubTask goal)
    {
        // Count is what is still missing: 5 wanted with a progress of 2 leaves 3. "pick" adds what
        // is owned already, because Have compares with a total and not with an increase.
        int count = row.count - goal.CurrentProgress, id = row.targetIds.FirstOrDefault().ToInt();
        // Work is no iterator itself, so an unknown kind throws at the call. The searches are
        // passed as functions and so run when the routine starts, against the map as it is then.
        return row.logic switch
        {
            "receiveChest" => Uncover(() => Map.GetChestObjDataByChestID(id, find_in_fog: true, find_fog_first: false)),
            "mine" => Map.GetObjectDataByResourceID(id, need_no_cd: true) is null
                ? Uncover(() => Map.GetObjectDataByResourceID(id, find_in_fog: true, find_fog_first: true))
                : Clear(() => Map.GetObjectDataByResourceID(id, need_no_cd: true)),
            "buildingFinish" => Build(id),
            "buyBuild" => Buy(id),
            "pick" => Have(id, Owned(id) + count),
            "seed" => Farm(id),
            "produce" => Make(id, count),
            "submitOrderBoard" => Deliver(id),
            "submitOrderShip" => Load(),
            "findMapItem" => Uncover(() => Map.GetObjectDataByResourceID(id, find_in_fog: true, find_fog_first: true)),
            "readDiary" => Touch(Map.GetObjectDataByResourceID(row.itemNums[0])),
            _ => throw new InvalidOperationException($"the scripted player can't do tasks of the kind \"{row.logic}\"")
        };
    }

    /// <summary>Taps a thing on the map.</summary>
    public static IEnumerator Touch(BaseGameObjectData? data)
    {
        if (data?.mBaseGameObject.OrNull() is not { } thing) yield break;
        yield return Hand.Reach(thing);
        // Reach takes a second and a half, in which the thing may have gone from the map.
        if (!thing.Exists()) yield break;
        Vector2 middle = Hand.PlaceOf(thing), up = new(0, 12 * Screen.Scale);
        // Tries the middle and then places ever farther off on alternating sides: 0, -12, 24, -36
        // and so on up to 96 pixels at scale 1.
        foreach (var place in Enumerable.Range(0, 9).Select(step => middle + (step % 2 == 0 ? step : -step) * up))
        {
            // A place counts only if the map would pick this very thing there and nothing of the
            // interface lies over it.
            if (Map.GetObjectByScreenPos(new(place, 0)) != thing.GetSelectableObj() || PointerEvents.Hit(place) is not null) continue;
            yield return Hand.Press(place, place);
            yield return Wait.Seconds(LOOKS);
            yield break;
        }
        if (Others.Any()) yield break; // a new level or a letter has come up meanwhile, and comes first
        Console.WriteLine($"hour: {data.resource_id} at {data.logic_pos} cannot be tapped");
        // Hands the click straight to the map when none of the nine places would do, so that the
        // play can go on.
        Map.OnClickSceneObj(thing);
        yield return Wait.Seconds(LOOKS);
    }

    /// <summary>Gets to a chest, or to something else that is hidden: what stands before it is cleared first.</summary>
    IEnumerator Uncover(Func<BaseGameObjectData?> find)
    {
        // Takes one step per call. A thing out of the fog is touched; for a hidden one, the
        // clearable thing nearest to it that opens fog is cleared, so deep fog takes several
        // calls.
        if (find() is not { } thing) yield break;
        if (!thing.IsInFog()) yield return Touch(thing);
        else
            yield return Clear(() => Map.GetGameObjectDict().Values.Where(static data => !data.IsInFog() && OpensFog(data))
                .MinBy(data => (data.logic_pos - thing.logic_pos).sqrMagnitude));
        yield return Wait.Seconds(1);
    }

    /// <summary>Whether something can be cleared now, and opens fog.</summary>
    static bool OpensFog(BaseGameObjectData data) =>
        data.type == OBJECT_TYPE.RESOURCE && data.cd_time <= Now && data.mBaseGameObject.Exists()
        && moduleTpl.GetMapResourceTpl(data.resource_id) is { unlockFog: > 0, cost: > 0 };

    IEnumerator Clear(Func<BaseGameObjectData?> find)
    {
        // With nothing to clear, it idles before returning, so that a caller in a loop, such as
        // Have, doesn't spin.
        if (find() is not { } thing)
        {
            yield return Idle(5);
            yield break;
        }
        // The cost is read once, before the waiting; the stamina is read anew after each pause.
        int need = thing.LeftCost;
        while (moduleUser.GetStamina() < need) yield return Idle(5);
        yield return Touch(thing);
        // The second touch is left out if the first was enough: the thing is gone, is cooling down
        // or is being mined already.
        if (Map.GetGameObjectData(thing.id) is null || thing.cd_time > Now || Map.IsTargetMining(thing)) yield break;
        yield return Touch(thing);
        // Looks every 0.2 seconds until the thing is gone or cooling down, but for no more than
        // about 12 seconds, so a stuck thing can't hold up the play for ever.
        for (float waited = 0;
                waited < 12 && Map.GetGameObjectData(thing.id) is not null && thing.cd_time <= Now; waited += 0.2f)
            yield return Wait.Seconds(0.2f);
        yield return Wait.Seconds(0.3f);
    }

    IEnumerator Build(int kind)
    {
        // These two kinds are made from a recipe and not bought. One call either places the one in
        // the bag or makes one, which a later call then places.
        if (moduleTpl.GetMapBuildingTpl(kind) is { logic: QMConfig.LOGIC_TYPE_POULTRYFOOD or QMConfig.LOGIC_TYPE_LIVESTOCKFOOD })
        {
            if (BagDataManager.Instance.GetBuildingIDsInBag().Contains(kind)) yield return Place(kind, inSight: true);
            else yield return Make(kind, 1);
            yield break;
        }
        // Without a site on the map, this call only buys the building; raising it is left to a
        // later call.
        if (Map.GetUnfinishBuildObjDataByBuildingID(kind, find_in_fog: true, find_fog_first: false) is not { } site)
        {
            yield return Buy(kind);
            yield break;
        }
        var row = MapBuildingConfig.GetRow(kind)!;
        int[] costs = row.GetStage1Cost(MapManager.CurMapId);
        var cost = moduleTpl.GetMapBuildingCostTpl(costs[0])!;
        // The goods are gathered before the site is touched. The two arrays run in parallel:
        // costNums[i] is the amount of costIds[i].
        for (int i = 0; i < cost.costIds.Length; i++) yield return Have(cost.costIds[i].ToInt(), cost.costNums[i]);
        yield return Raise(site);
    }

    /// <summary>Goes on with a building site, using the goods in the bag.</summary>
    public IEnumerator Raise(BaseGameObjectData site)
    {
        yield return Listen();
        yield return Touch(site);
        yield return Wait.Seconds(LOOKS);
        if (Open<BuildBuildingsView>() is not { } view) yield break;
        yield return Show($"{site.resource_id}-site");
        if (view.btnBuild.Active) yield return Press(view.btnBuild);
        yield return Wait.Seconds(3);
    }

    IEnumerator Buy(int kind)
    {
        var row = MapBuildingConfig.GetRow(kind)!;
        // The price depends on how many of the kind are on the map: with two there, entry 2 is
        // taken, the third. Past the end of the list the price is 0, so the loop below doesn't
        // run. Otherwise orders of any sort are delivered until the money suffices.
        int price = row.price.ElementAtOrDefault(Map.GetGameObjectDict().Values.Count(data => data.resource_id == kind));
        while (moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY) < price) yield return Deliver(0);
        yield return Place(kind, inSight: true);
    }

    /// <summary>Takes a building out of the shop and puts it on a free place.</summary>
    /// <param name="inSight">Whether the place that the shop offers has to be in sight, with nothing in front.
    /// In a full town that isn't always possible.</param>
    public IEnumerator Place(int kind, bool inSight = false)
    {
        // A shop that is open already is used as it is.
        if (Open<MarketView>() is null)
        {
            yield return Listen();
            // The finger in the menu points there.
            if (moduleTask.fingerAniBuildingId == kind && Scene.Find("btn_shop") is { Active: true } shop) yield return Press(shop);
            else MarketView.Show(kind);
        }
        yield return Wait.Seconds(1.2f);
        if (MarketView.Current?.Node.All<MarketDragDropItem>().Find(card => card.building_id == kind) is not { } card)
            throw new InvalidOperationException($"building {kind} isn't in the shop");
        yield return Show($"{kind}-shop");
        yield return Press(card.Node);
        yield return Wait.Seconds(LOOKS);
        // Taking the card has to put the map into the creating state; going on without it would
        // press the button for a building that isn't held.
        if (MapCameraController.instance.InputStatus != MapInputStatus.Creating)
            throw new InvalidOperationException($"building {kind} can't be taken out of the shop");
        yield return Wait.Seconds(LOOKS);
        yield return Show($"{kind}-placing");
        if (inSight && MapCameraController.instance.CurEditingObj is { } held)
        {
            // Setting the building to the place where it already is serves as a test: a refusal,
            // or three or more hidden points, stops the script with an error.
            var place = held.GetLogicPosition();
            if (!held.SetLogicPosition(place) || MapManager.HiddenPoints(place, held.GetSize()) >= 3)
                throw new InvalidOperationException($"the shop suggests {place} for building {kind}, which is occupied or hidden");
        }
        yield return Press(Scene.Find("btn_ok")!);
        yield return Wait.Seconds(1.5f);
        // If the map is still creating after the confirmation, the placing is cancelled, so that
        // the next step doesn't begin with a building in hand.
        if (MapCameraController.instance.InputStatus == MapInputStatus.Creating && Scene.Find("btn_cancel") is { } cancel)
            yield return Press(cancel);
    }

    // ---- goods

    IEnumerator Have(int item, int count)
    {
        // Owned is read again after each round, because a round may bring less than asked for, or
        // nothing. With 8 wanted and 5 owned, Make is asked for 3.
        while (Owned(item) < count)
        {
            yield return Listen();
            if (Open<TaskView>() is { } list) list.Hide();
            // If no finished building yields the item, something on the map that does is cleared;
            // otherwise the type of the first such building decides.
            if (TaskLists.GetBuildingIDByOutput(item, isBuilded: true) is not [var maker, ..])
                yield return Clear(() =>
                    Map.GetObjectDataByOutputItem($"{item}", find_in_fog: false, find_fog_first: false, need_no_cd: true));
            else yield return (BuildType)MapBuildingConfig.GetRow(maker)!.type switch
            {
                BuildType.Field => Farm(item),
                BuildType.Compose => Make(item, count - Owned(item)),
                BuildType.Poultry => Collect(2000104, 2000141),
                _ => Collect(maker, 2000142)
            };
        }
    }

    /// <summary>Reaps what is ripe, sows where nothing grows, and waits otherwise.</summary>
    IEnumerator Farm(int crop)
    {
        yield return Listen();
        var ripe = Fields.Ready(empty: false).ToList();
        var empty = Fields.Ready(empty: true).ToList();
        // Ripe fields come first. While there are any, the stroke covers only those, and the empty
        // ones wait for a later call.
        if (ripe.Concat(empty).FirstOrDefault() is not { } field)
        {
            yield return Idle(2);
            yield break;
        }
        yield return Touch(field);
        yield return Wait.Seconds(LOOKS);
        // The harvest window is asked first, then the planting window for the seed of this crop.
        Node? tool = Open<CropsHarvestView>()?.drag_drop_item.Node
            ?? Open<CropsPlantView>()?.crops_item.FirstOrDefault(seed => seed.crops_id == crop)?.Node;
        // Without a tool on the screen nothing is drawn, and Have tries again in its next round.
        if (tool is null || Hand.PlaceOf(tool) is not { } at) yield break;
        yield return Show(ripe.Count > 0 ? "sickle" : $"seed-{crop}");
        yield return Hand.Stroke(at, Hand.WayThrough(at, ripe.Count > 0 ? ripe : empty));
        yield return Wait.Seconds(1);
    }

    IEnumerator Make(int item, int count)
    {
        var recipe = moduleTpl.GetComposeTplByOutput(item)!;
        // One call makes no more than QUEUE; Have asks again for the rest. The ingredients are
        // fetched for all rounds at once: 2 rounds at 3 apiece need 6.
        int rounds = Math.Min(count, QUEUE);
        for (int i = 0; i < recipe.costIds.Length; i++) yield return Have(recipe.costIds[i].ToInt(), recipe.costNums[i] * rounds);
        yield return Listen();
        if (Open<TaskView>() is { } list) list.Hide();
        int house = TaskLists.GetBuildingIDByOutput(item, isBuilded: true).FirstOrDefault();
        // Falls back to the first kind of building whose recipes include the item when no finished
        // one is found. One of that kind has to be on the map, or the next line fails.
        if (house == 0) house = moduleTpl.mapBuildings.First(row => row.composeItemIds.Contains($"{item}")).id.ToInt();
        ComposeDataManager.Instance.wanted_items[Map.GetObjectDataByResourceID(house)!.id] = item; // as the finger on an ingredient does
        yield return Touch(Map.GetObjectDataByResourceID(house));
        yield return Wait.Seconds(1);
        if (Open<ItemComposeView>() is not { } view) yield break;
        yield return Show($"{item}-workshop");
        for (int i = 0; i < rounds; i++)
        {
            // Each drag of the first item starts one round, so the drag is repeated once per
            // round. The distance grows with the screen's scale.
            yield return Hand.Hold(Hand.PlaceOf(view.dragDropItems[0].Node)!.Value, new Vector2(-560, -60) * Screen.Scale);
            yield return Wait.Seconds(LOOKS);
        }
        yield return Show($"{item}-begun");
        var site = Map.GetObjectDataByResourceID(house)!;
        // Waits until this building's list is empty or the window closes. The speed-up is pressed
        // only while its free label shows.
        while (view is { isShow: true } && ComposeDataManager.Instance.GetComposeListByBuilding(site.id).Count > 0)
        {
            if (view.btn_speed_up.Active && view.lbl_free_speed_up.Node.Active)
                yield return Press(view.btn_speed_up);
            yield return Idle(0.5f);
        }
        yield return Wait.Seconds(1);
    }

    IEnumerator Collect(int house, int feed)
    {
        // Idles first, because Have calls this over and over until the goods are there.
        yield return Idle(5);
        // One call does one thing: it provides the missing feed building, or touches the house if
        // the feed is there.
        if (Map.GetObjectDataByResourceID(feed) is null) yield return Build(feed);
        else yield return Touch(Map.GetObjectDataByResourceID(house));
    }

    // ---- people who want something

    IEnumerator Deliver(int wanted)
    {
        yield return Listen();
        if (Open<TaskView>() is { } list) list.Hide();
        // A wanted item of 0 accepts any order; otherwise only orders that ask for that item are
        // left.
        var orders = OrderBoardDataManager.Instance.GetOrderItemData().Where(static order => order.end_time == 0)
            .Where(order => wanted == 0 || order.GetCostItemIdsNums().Exists(need => need.ItemId == wanted)).ToList();
        if (orders.Count == 0)
        {
            yield return Idle(5);
            yield break;
        }
        // An order that can be handed in now wins. Otherwise the one whose missing goods are worth
        // least is taken: 2 missing at 10 and 1 at 30 make 50. Surplus counts as 0, and an item
        // without a row as 1 apiece.
        var order = orders.Find(static order => order.IsFinish())
            ?? orders.MinBy(static order => order.GetCostItemIdsNums().Sum(static need =>
                Math.Max(0, need.ItemNum - Owned(need.ItemId)) * (moduleTpl.GetOrderItemTpl(need.ItemId)?.money ?? 1)))!;
        // Goes over a copy, because Have runs for many frames and a list that changed meanwhile
        // would break the loop.
        foreach (var need in order.GetCostItemIdsNums().ToArray()) yield return Have(need.ItemId, need.ItemNum);
        yield return Listen();
        yield return Touch(Map.GetObjectDataByResourceID(2010201));
        yield return Wait.Seconds(1);
        if (Open<OrderBoardView>() is not { } board) yield break;
        yield return Show("orders");
        // The board must still show the order chosen before the goods were gathered; if it
        // doesn't, the call ends without handing in.
        if (board.order_items.FirstOrDefault(cell => cell.Node.Active && cell.item_data == order) is not { } note) yield break;
        yield return Press(note.Node);
        yield return Wait.Seconds(LOOKS);
        yield return Press(board.btn_commit.Node);
        yield return Wait.Seconds(3);
    }

    IEnumerator Load()
    {
        // Gathers goods only for the ship's first row, and only for places with an amount above 0.
        // Without a ship, it goes straight on to the touch.
        if (OrderMerchantShipDataManager.Instance.GetCurMerchantShipInfo() is { } ship)
            foreach (var place in ship.OrderLists.Take(MerchantShipView.RowLength(ship)).Where(static place => place.ItemNum > 0).ToArray())
                yield return Have(place.ItemId, place.ItemNum);
        yield return Listen();
        yield return Touch(Map.GetObjectDataByResourceID(2000301));
        yield return Wait.Seconds(1);
        if (Open<MerchantShipView>() is not { } hold) yield break;
        yield return Show("ferry");
        // The filter is evaluated as the loop goes on, so a place that is no longer to do when its
        // turn comes is passed over.
        foreach (var place in hold.targetUIItems[0].dealUIItems.Where(static place => place.Node.Active && place.obj_todo.Active))
        {
            yield return Press(place.Node);
            yield return Wait.Seconds(LOOKS);
            // Pressing a place should bring up its details; the deal is pressed only if they are
            // showing.
            if (hold.deal_info_item.Node.Active) yield return Press(hold.deal_info_item.btn_deal);
            yield return Wait.Seconds(1.5f);
        }
    }

    IEnumerator Travel()
    {
        yield return Wait.Seconds(1);
        // Travel relies on the guide's arrow to find the way, and ends at once if none is shown.
        if (Windows.guideArrow is not { Node.Active: true } arrow) yield break;
        var tip = Windows.m_ui_camera!.ToScreen(arrow.Node.Position).xy() - new Vector2(0, 40);
        yield return Hand.Press(tip, tip);
        yield return Wait.Seconds(5);
        yield return Show("arrived");
    }
}
