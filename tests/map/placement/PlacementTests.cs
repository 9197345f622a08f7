/*
 * Drives MapCameraController the way a player does, with buttons, fingers and the escape key, and
 * compares the client's map with the server's PlayerMap. The usual path is to take something in
 * hand with PreCreatBuilding or EditorBuilding, shift it with PreviewLogicPos, and end with
 * CreateOrMoveBuilding or CancelBuilding. AssertAgreement waits for the replies and compares the
 * fields; AssertWholeMap does so for buildings and resources, with pictures and cells. Other tests
 * delay the server's replies or change maps and windows meanwhile, to see that the hand ends up
 * empty or still holds the right thing.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Placing, moving, turning, storing and selling with the hand: after every step the map,
/// its cells and the server agree.</summary>
public sealed class PlacementTests : GameTest
{
    const int FIELD = 2000101;

    static MapManager Map => MapManager.Instance;

    static MapCameraController MapCamera => MapCameraController.instance;

    public PlacementTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
        LoadMap(1);
        Step(5);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Account.Give("2", 500);
        foreach (var ripe in Account.ProductsOf().ToArray()) Account.EndProduct(ripe.gId); // a sown field can't be moved
        Step(5);
    }

    /// <summary>
    /// A new array on each use, lowest id first. A field from the shop counts as soon as it is in
    /// hand, so the two at the start become three before anything is built.
    /// </summary>
    BaseGameObjectData[] Fields =>
        [.. Map.GetGameObjectDict().Values.Where(static data => data.resource_id == FIELD).OrderBy(static data => data.id)];

    /// <summary>
    /// Goes through the 4 by 4 cells of a field: i = 6, for instance, looks at the offset (1, 2).
    /// </summary>
    static bool Fits(Vector2i place) => Enumerable.Range(0, 16).All(i => !Map.IsBlock(place + new Vector2i(i / 4, i % 4)));

    /// <summary>The nearest free places for a field, so far from each other that nothing touches.</summary>
    Vector2i[] Free(int count)
    {
        var near = Map.CurPlayerGameobject!.GetLogicPosition();
        var places = new List<Vector2i>();
        // Places must be more than 5 apart on one axis. With fields 4 wide, x = 10 and x = 16
        // leave the cells 14 and 15 empty between them. The server's map is asked as well, since
        // it has the last word, and the result is shorter than asked for if the map has no more
        // room.
        foreach (var place in Enumerable.Range(0, 112 * 112).Select(Map.Index2Pos).OrderBy(place => (place - near).sqrMagnitude))
            if (Fits(place) && places.TrueForAll(other => Math.Abs(other.x - place.x) > 5 || Math.Abs(other.y - place.y) > 5)
                && PlayerMap.Of(Account, "1").IsFree(Account.Tables, place, new(4, 4)))
            {
                places.Add(place);
                if (places.Count == count) break;
            }
        return [.. places];
    }

    /// <summary>Waits for the replies, then checks that client and server have the same fields.</summary>
    void AssertAgreement()
    {
        // Replies need some steps to arrive; without them the comparison would catch the client
        // ahead of the server.
        Step(40);
        var kept = PlayerMap.Of(Account, "1").Objects.Where(static item => item.resourceId == $"{FIELD}")
            .ToDictionary(static item => item.itemId);
        // Ids from ClientSetUniqueIDStart on are left out: a field that is still in hand has no
        // counterpart on the server yet.
        Assert.Equal(kept.Keys.Order(),
            Fields.Where(data => data.id < MapManager.ClientSetUniqueIDStart).Select(static data => $"{data.id}").Order());
        foreach (var data in Fields.Where(static data => data.id < MapManager.ClientSetUniqueIDStart))
        {
            Assert.Equal((kept[$"{data.id}"].posId, kept[$"{data.id}"].style), (Map.Pos2Index(data.logic_pos), data.style));
            // The cell at +3, +3 is the far corner of the 4 by 4 cells, so this shows that the
            // field is registered beyond its first cell.
            Assert.Same(data, Map.GetRegistObj(data.logic_pos.x + 3, data.logic_pos.y + 3));
            // No move may be left that the server hasn't heard of.
            Assert.Equal(data.logic_pos, data.mBaseGameObject!.ServerLogicPos);
        }
    }

    /// <summary>The price of a field, by how many there are already.</summary>
    static int[] Prices => moduleTpl.GetMapBuildingTpl(FIELD)!.price;

    [Fact]
    public void New_fields_come_in_turn_until_there_are_enough()
    {
        var places = Free(1);
        int gold = moduleUser.GetFinance("money");
        MapCamera.PreCreatBuilding($"{FIELD}", places[0], isPrize: false);
        Assert.Equal((MapInputStatus.Creating, 3), (MapCamera.InputStatus, Fields.Length));
        MapCamera.CreateOrMoveBuilding();
        Assert.Equal(MapInputStatus.Creating, MapCamera.InputStatus); // the next one
        AssertAgreement();
        // The price goes by the number already there: with two fields standing, the third costs
        // Prices[2].
        Assert.Equal(gold - Prices[2], moduleUser.GetFinance("money"));

        // Free is asked again, because the first place is now taken and the new one must keep its
        // distance from it.
        MapCamera.CurEditingObj!.PreviewLogicPos(Free(1)[0]);
        MapCamera.CreateOrMoveBuilding();
        Assert.Equal((MapInputStatus.Normal, null), (MapCamera.InputStatus, MapCamera.CurEditingObj)); // four are allowed
        AssertAgreement();
        Assert.Equal(4, Fields.Length);
        Assert.Equal(gold - Prices[2] - Prices[3], moduleUser.GetFinance("money"));
    }

    [Fact]
    public void What_is_put_down_for_the_player_does_not_hide_behind_a_house()
    {
        const int SCARECROW = 2020015;
        Vector2i size = new(2, 2);
        // Looks for a 2 by 2 place that is free but out of sight, so being hidden is the only
        // reason for moving away from it.
        var hidden = Enumerable.Range(0, 112 * 112).Select(Map.Index2Pos).First(place =>
            Enumerable.Range(0, 4).All(i => !Map.IsBlock(place + new Vector2i(i / 2, i % 2))) && !MapManager.IsInSight(place, size));
        MapCamera.PreCreatBuilding($"{SCARECROW}", hidden, isPrize: false);
        MapCamera.MoveToFreePlace();
        var place = MapCamera.CurEditingObj!.GetLogicPosition();
        Assert.True(MapManager.IsInSight(place, MapCamera.CurEditingObj.GetSize()), $"{hidden} became {place}");
        MapCamera.CancelBuilding();
    }

    [Fact]
    public void What_is_let_go_on_a_house_stays_there_and_is_not_sold()
    {
        const int SCARECROW = 2020015;
        int gold = moduleUser.GetFinance("money");
        var house = Map.GetGameObjectDict().Values.First(static data => data.type == OBJECT_TYPE.BUILD && !data.IsInFog());
        MapCamera.PreCreatBuilding($"{SCARECROW}", Free(1)[0], isPrize: false);
        // PutAt goes by the middle: a thing of 2 by 2 put at (x + 1, y + 1) has its corner at (x,
        // y), which is why the house's own position is expected below.
        MapCamera.PutAt(house.logic_pos + Vector2i.one);
        var held = MapCamera.CurEditingObj!;
        // Pressing the button on a taken place must neither build nor drop the thing: it stays in
        // hand, and the money stays too.
        EventListener.Get(csConsoleLayout.Instance!.btn_ok.Node).OnClick(new PointerEvent());
        Step(20);
        Assert.Equal((held, house.logic_pos, gold), (MapCamera.CurEditingObj, held.GetLogicPosition(), moduleUser.GetFinance("money")));
        MapCamera.CancelBuilding();
    }

    [Fact]
    public void What_is_called_off_costs_nothing_and_leaves_nothing()
    {
        int gold = moduleUser.GetFinance("money");
        MapCamera.PreCreatBuilding($"{FIELD}", Free(1)[0], isPrize: false);
        MapCamera.CancelBuilding();
        // The field in hand is gone at once, without waiting for the server, and the two old ones
        // are left.
        Assert.Equal((MapInputStatus.Normal, 2), (MapCamera.InputStatus, Fields.Length));
        AssertAgreement();
        Assert.Equal(gold, moduleUser.GetFinance("money"));
    }

    [Fact]
    public void A_move_reaches_the_server_or_is_undone()
    {
        var places = Free(2);
        var field = Fields[0];
        var other = Fields[1];
        var home = field.logic_pos;
        MapCamera.EditorBuilding(field);
        field.mBaseGameObject!.PreviewLogicPos(other.logic_pos + new Vector2i(1, 1)); // that place is taken
        MapCamera.CreateOrMoveBuilding();
        // The refused move has also let go of the field, which is why it is picked up afresh for
        // the next try.
        Assert.Equal(home, field.logic_pos);

        MapCamera.EditorBuilding(field);
        field.mBaseGameObject!.PreviewLogicPos(places[0]);
        MapCamera.CancelBuilding();
        Assert.Equal(home, field.logic_pos);
        AssertAgreement();

        MapCamera.EditorBuilding(field);
        field.mBaseGameObject!.PreviewLogicPos(places[0]);
        MapCamera.EditorBuilding(other); // commits the first
        Step(20);
        var item = PlayerMap.Of(Account, "1").Get($"{other.id}");
        item.canEdit = 0; // the server no longer allows a move
        PlayerMap.Of(Account, "1").Change(item);
        Step(20);
        // The place the server knows, to which the field has to return when the move is turned
        // down.
        var before = other.mBaseGameObject!.ServerLogicPos;
        // The place is free, so the client has nothing against it; only the server's refusal can
        // send the field back.
        other.mBaseGameObject!.PreviewLogicPos(places[1]);
        MapCamera.CreateOrMoveBuilding();
        Step(20);
        Assert.Equal((places[0], before), (field.logic_pos, other.logic_pos));
        AssertAgreement();

        var sawbench = PutUp("2030001");
        MapCamera.EditorBuilding(sawbench);
        // The sawbench is shifted onto the field and turned. As it can't stay there, letting go of
        // it must undo the turn together with the move.
        sawbench.mBaseGameObject!.PreviewLogicPos(field.logic_pos);
        MapCamera.ChangeBuildingStyle();
        Step(20);
        MapCamera.EditorBuilding(field); // the sawbench turns back, and isn't lit up any more
        Assert.Equal((0, OBJ_RENDER_STYLE.NORMAL), (sawbench.style, sawbench.mBaseGameObject!.RenderStyle));
    }

    [Fact]
    public void What_is_in_hand_is_drawn_over_the_fog_and_below_it_again_when_it_is_put_down()
    {
        var fog = FogManager.Instance;
        // Looks for a cell whose block and both neighbours along x are closed, so the fog really
        // covers the bench there and not just its edge.
        var place = Enumerable.Range(0, 112 * 112).Select(Map.Index2Pos)
            .First(cell => Enumerable.Range(-1, 3).All(way => fog.IsClosed(new(cell.x / Fog.BLOCK + way, cell.y / Fog.BLOCK))));
        const string BENCH = "2020003";
        var bench = PutUp(BENCH).mBaseGameObject!;
        // The layer of the clouds is the yardstick: in hand the bench is drawn on the same layer,
        // and once put back on a lower one.
        int clouds = fog.GetFogRootObj().All<SpriteRenderer>()[0].SortingLayer;
        MapCamera.EditorBuilding(bench.m_data);
        MapCamera.PutAt(place);
        MapCamera.ChangeBuildingStyle();
        fog.UpdateFogEdgeEffect(); // as whenever the server says something about the map
        Step(40);
        // The picture must be that of the turned bench, so the refresh of the fog hasn't brought
        // back the old one.
        Assert.Equal((1, bench.m_data.GetResName()), (bench.GetStyle(), bench.current_child_obj?.Name));
        Assert.All(bench.Node.All<SpriteRenderer>(), piece => Assert.Equal((true, clouds), (piece.Enabled, piece.SortingLayer)));
        MapCamera.CancelBuilding();
        Step(5);
        Assert.All(bench.Node.All<SpriteRenderer>(), piece => Assert.True(piece.Enabled && piece.SortingLayer < clouds));
    }

    /// <summary>Moves the view until only the upper half of a field is on the screen, and returns where its middle is then.</summary>
    static Vector2 LookFromAbove(BaseGameObject field)
    {
        // A point 5 pixels above the lower edge: with its middle there, the lower half of the
        // field is cut off.
        var low = new Vector2(Screen.Width / 2f, 5);
        // MoveSpeed turns pixels on the screen into a distance for the camera, so the product is
        // how far the view has to go.
        var way = (PlaceOf(field) - low) * MapCamera.MoveSpeed;
        MapCamera.MoveCameraXY(way.X, way.Y);
        return PlaceOf(field);
    }

    static Vector2 PlaceOf(BaseGameObject thing) => MapCamera.main_camera.ToScreen(thing.GetCenterWorldPos()).xy();

    [Fact]
    public void What_is_picked_up_low_on_the_screen_does_not_stay_below_the_bar()
    {
        var field = Fields[0].mBaseGameObject!;
        LookFromAbove(field);
        MapCamera.EditorBuilding(field.m_data);
        Step(90);
        // The bar has opened, and the view has moved so far that the field isn't covered by it.
        Assert.Equal((true, false), (csConsoleLayout.Instance!.Node.Active, MapCamera.IsUnderBar));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(150)]
    public void What_is_held_stays_under_the_finger_although_the_bar_opens_there(int way)
    {
        var field = Fields[0].mBaseGameObject!;
        var finger = LookFromAbove(field);
        // Half the size of a cell, in pixels. A field jumps from cell to cell while the finger
        // glides, so it may lag behind by that much.
        float halfCell = MapManager.Logic2WorldSize(1, 1).Length() / 2 / MapCamera.MoveSpeed.X;
        Input.Feed(TouchPhase.Began, finger);
        Step(90);
        // As long as the finger is down, the view mustn't move, even with the field under the bar:
        // it would slip away from the finger.
        Assert.Equal((field, true, finger), (MapCamera.CurEditingObj, MapCamera.IsUnderBar, PlaceOf(field)));
        // With 0 the finger is lifted without having moved; with 150 it goes up in 15 moves of 10
        // pixels.
        for (int i = 0; i < way; i += 10)
        {
            finger.Y += 10;
            Input.Feed(TouchPhase.Moved, finger);
            Step();
            Assert.InRange(Vector2.Distance(finger, PlaceOf(field)), 0, halfCell);
        }
        Input.Feed(TouchPhase.Ended, finger);
        Step(90);
        // Only after the finger is gone may the view shift, and then the field comes out from
        // under the bar while still in hand.
        Assert.Equal((field, false), (MapCamera.CurEditingObj, MapCamera.IsUnderBar));
    }

    [Fact]
    public void What_is_held_while_a_second_finger_zooms_does_not_stay_below_the_bar()
    {
        var finger = LookFromAbove(Fields[0].mBaseGameObject!);
        Input.Feed(TouchPhase.Began, finger);
        Step(60);
        // The last argument tells the fingers apart: this is the second one, put down while the
        // first still holds the field.
        Input.Feed(TouchPhase.Began, new(finger.X, Screen.Height / 2f), 1);
        Step(5);
        // The first finger goes first, so the drag has to end properly although another one is
        // still on the screen.
        Input.Feed(TouchPhase.Ended, finger);
        Input.Feed(TouchPhase.Ended, new(finger.X, Screen.Height / 2f), 1);
        Step(90);
        Assert.Equal((false, false), (MapCamera.IsDragging, MapCamera.IsUnderBar));
    }

    /// <summary>The bar takes the presses there, so it couldn't be picked up again.</summary>
    [Fact]
    public void What_is_put_down_below_the_bar_does_not_stay_there()
    {
        var field = Fields[0].mBaseGameObject!;
        MapCamera.EditorBuilding(field.m_data);
        Step(60);
        var finger = PlaceOf(field);
        // A tenth of the way to a point low on the screen, where the bar is; the loop below goes
        // it in ten moves.
        var way = (new Vector2(Screen.Width / 2f, Screen.Height / 10f) - finger) / 10;
        Input.Feed(TouchPhase.Began, finger);
        Step();
        for (int i = 0; i < 10; i++)
        {
            finger += way;
            Input.Feed(TouchPhase.Moved, finger);
            Step();
        }
        // Shows that the drag did end under the bar; otherwise the check after letting go would
        // prove nothing.
        Assert.True(MapCamera.IsUnderBar);
        Input.Feed(TouchPhase.Ended, finger);
        Step(90);
        Assert.Equal((field, false), (MapCamera.CurEditingObj, MapCamera.IsUnderBar));
    }

    /// <summary>The menu closes as soon as something is picked up, and the town doesn't answer taps meanwhile.</summary>
    [Fact]
    public void What_is_dragged_and_let_go_while_the_menu_closes_follows_the_finger_all_the_way()
    {
        var field = Fields[0].mBaseGameObject!;
        float halfCell = MapManager.Logic2WorldSize(1, 1).Length() / 2 / MapCamera.MoveSpeed.X;
        // Lets go after 4, 9, 14 and so on up to 39 frames, so that the release falls at different
        // moments of the menu's closing.
        for (int frames = 4; frames < 40; frames += 5)
        {
            // The round before has to be over completely, with the menu back, or this one wouldn't
            // begin with a menu that closes.
            Until(static () => !GUIManager.Instance.IsBusy && Window<MainMenuView>() is { isShow: true });
            var finger = PlaceOf(field);
            Input.Feed(TouchPhase.Began, finger);
            Until(() => MapCamera.CurEditingObj == field, 1);
            for (int i = 0; i < frames; i++)
            {
                finger.X += 8;
                Input.Feed(TouchPhase.Moved, finger);
                Step();
                Assert.InRange(Vector2.Distance(finger, PlaceOf(field)), 0, halfCell);
            }
            Input.Feed(TouchPhase.Ended, finger);
            Step();
            // Letting go must count at once, even if the menu is still on its way out.
            Assert.False(MapCamera.IsDragging);
            Until(static () => csConsoleLayout.Instance!.Node.Active);
            // Puts the field back without keeping the move, which also brings the menu back for
            // the next round.
            csConsoleLayout.Instance!.EventEscape([]);
        }
    }

    /// <summary>The bar isn't there yet, and the key must not ask whether to leave the game.</summary>
    [Fact]
    public void Escape_right_after_something_was_picked_up_puts_it_back()
    {
        var field = Fields[0].mBaseGameObject!;
        var finger = PlaceOf(field);
        Input.Feed(TouchPhase.Began, finger);
        Until(() => MapCamera.CurEditingObj == field, 1);
        // The key comes while the finger is still down; lifting the finger afterwards mustn't pick
        // the field up again.
        Input.FeedEscape();
        Step(2);
        Input.Feed(TouchPhase.Ended, finger);
        Step(60);
        Assert.Equal((null, false, MapInputStatus.Normal), (MapCamera.CurEditingObj, csConsoleLayout.Instance!.Node.Active, MapCamera.InputStatus));
        Assert.True(Window<MainMenuView>() is { isShow: true });
        Assert.False(Window<ConfirmView>() is { isShow: true });
    }

    /// <summary>Hens eat out of a trough that is being moved.</summary>
    [Fact]
    public void What_is_in_hand_stays_there_when_the_server_says_something_about_it()
    {
        var place = Free(1)[0];
        var field = Fields[0];
        var home = field.logic_pos;
        MapCamera.EditorBuilding(field);
        field.mBaseGameObject!.PreviewLogicPos(place);
        Touch();
        // The server still reports the old place, and this must not pull the field out of the
        // hand, neither in its data nor in the cells.
        Assert.Equal(place, field.logic_pos);
        Assert.Same(field, Map.GetRegistObj(place.x, place.y));
        MapCamera.CancelBuilding();
        // The news must not have replaced the place to return to, either.
        Assert.Equal(home, field.logic_pos);

        // The same once more, but ended by putting the field down: now the new place has to reach
        // the server.
        MapCamera.EditorBuilding(field);
        field.mBaseGameObject!.PreviewLogicPos(place);
        Touch();
        MapCamera.CreateOrMoveBuilding();
        AssertAgreement();
        Assert.Equal(place, field.logic_pos);

        void Touch()
        {
            var map = PlayerMap.Of(Account, "1");
            // Changes nothing, but makes the server send its view of the field again, with the
            // place it had before it was picked up.
            map.Change(map.Get($"{field.id}"));
            Step(20);
        }
    }

    /// <summary>Checks that client and server have the same things at the same places on the whole map.</summary>
    void AssertWholeMap()
    {
        Step(40);
        // Partitions are left out on the client's side, and so is whatever is neither a building
        // nor a resource.
        BaseGameObjectData[] here = [.. Map.GetGameObjectDict().Values
            .Where(static data => data is { type: OBJECT_TYPE.BUILD or OBJECT_TYPE.RESOURCE, isPartition: false })];
        var there = PlayerMap.Of(Account, "1").Objects
            .Where(static item => item.resourceType is (int)OBJECT_TYPE.BUILD or (int)OBJECT_TYPE.RESOURCE);
        // Sorted on both sides, so only the content counts: the same ids, kinds, places and
        // styles.
        Assert.Equal(there.Select(static item => (item.itemId, item.resourceId, item.posId, item.style)).Order(),
            here.Select(static data => ($"{data.id}", $"{data.resource_id}", Map.Pos2Index(data.logic_pos), data.style)).Order());
        // What lies in fog is left out, as its picture is not checked there.
        Assert.All(here.Where(static data => !data.IsInFog()),
            static data => Assert.Equal(data.GetResName(), data.mBaseGameObject!.current_child_obj?.Name));
        var owners = here.ToHashSet();
        // Finds cells that still point to something removed or replaced: a building or resource
        // registered in a cell must be one of those on the map.
        Assert.All(Enumerable.Range(0, 112 * 112).Select(index => Map.GetRegistObj(index)),
            data => Assert.True(data is null || data.type is not (OBJECT_TYPE.BUILD or OBJECT_TYPE.RESOURCE) || owners.Contains(data)));
        // The other direction: where something stands, its cell can't be empty.
        Assert.All(here, static data => Assert.NotNull(Map.GetRegistObj(data.logic_pos.x, data.logic_pos.y)));
    }

    [Fact]
    public void Three_alike_are_placed_turned_moved_stored_and_sold_and_a_bomb_clears_the_rest()
    {
        const int SCARECROW = 2020015;
        Account.GiveExperience(100);
        Account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, 1000);
        Step(10);
        AssertWholeMap();
        foreach (var place in Free(3))
        {
            // After one is put down, the next may already be in hand and then only has to be
            // shifted; otherwise a new one is taken from the shop.
            if (MapCamera.InputStatus != MapInputStatus.Creating) MapCamera.PreCreatBuilding($"{SCARECROW}", place, isPrize: false);
            else MapCamera.CurEditingObj!.PreviewLogicPos(place);
            MapCamera.CreateOrMoveBuilding();
            Step(20);
        }
        MapCamera.CancelBuilding();
        AssertWholeMap();
        // The highest ids are the newest, so these are the three just placed and not scarecrows
        // that were there before.
        BaseGameObjectData[] crows = [.. Map.GetGameObjectDict().Values.Where(static data => data.resource_id == SCARECROW)
            .OrderByDescending(static data => data.id).Take(3)];

        MapCamera.EditorBuilding(crows[0]);
        MapCamera.ChangeBuildingStyle();
        MapCamera.CreateOrMoveBuilding();
        AssertWholeMap();
        Assert.Equal(1, crows[0].style);

        MapCamera.EditorBuilding(crows[1]);
        var juno = Map.GetGameObjectDict().Values.Single(static data => data.resource_id == 25008);
        // Each thing in the way calls for its own words: the place where the player stands counts
        // as street, the others as taken, with the name of what is there.
        foreach (var (inTheWay, reason) in new[] { (Map.CurPlayerGameobject!.m_data, "street"), (juno, "taken"), (crows[0], "taken") })
        {
            crows[1].mBaseGameObject!.PreviewLogicPos(inTheWay.logic_pos);
            MapCamera.SayWhyNotHere();
            Until(() => GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>()
                .Exists(tip => tip.lblTips.Value == UtilsFunc.I18n($"ui.place.{reason}", inTheWay.DisplayName)), 3);
        }
        // The scarecrow is still on a taken place, so this has to undo the move; the comparison
        // after it would show a half-finished one.
        MapCamera.CreateOrMoveBuilding();
        AssertWholeMap();

        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // news of the level
        MapCamera.EditorBuilding(crows[0]);
        Step(30);
        for (int stored = 1; stored <= 3; stored++)
        {
            var before = MapCamera.CurEditingObj;
            Store();
            // Storing one takes the next of its kind in hand. After the last there is none, and
            // the status goes back to Normal instead, so either counts as done.
            Until(() => MapCamera.InputStatus == MapInputStatus.Normal || (MapCamera.CurEditingObj is { } next && next != before), 5);
            AssertWholeMap();
            Assert.Equal(stored, BagDataManager.Instance.GetItemCountById(SCARECROW));
        }
        Assert.Equal(MapInputStatus.Normal, MapCamera.InputStatus);

        MapCamera.PreCreatBuilding($"{SCARECROW}", Free(1)[0], isPrize: false);
        MapCamera.CreateOrMoveBuilding();
        MapCamera.CancelBuilding();
        AssertWholeMap();
        MapCamera.EditorBuilding(Map.GetGameObjectDict().Values.Last(static data => data.resource_id == SCARECROW));
        // The request runs on by itself; the status returning to Normal shows that the sale is
        // through.
        MapCamera.RequestSellBuilding().Forget();
        Until(static () => MapCamera.InputStatus == MapInputStatus.Normal, 5);
        AssertWholeMap();

        Account.Give("10099", 1);
        Step(10);
        MapCamera.PreCreateBomb(new(1245, 573, 0));
        MapCamera.CreateOrMoveBuilding();
        Until(() => !Map.isBombing, 8);
        // Whatever the bomb took must be gone or changed on both sides alike, with no cell left
        // pointing to it.
        AssertWholeMap();
    }

    [Fact]
    public void A_prize_that_is_called_off_while_the_server_thinks_brings_no_next_one()
    {
        Account.AddPrize(QMConfig.MAPITEM_TYPE_BUILD, $"{FIELD}", 3);
        Step(10);
        MapCamera.PreCreatBuilding(moduleGift.GetPrizeDataList().Single().gId, Free(1)[0], isPrize: true);
        // The late reply leaves a gap in which the prize is already put down but not yet
        // confirmed.
        Server.Faults.Next("placingPrize", Fault.Late(1));
        MapCamera.CreateOrMoveBuilding();
        Step(10);
        MapCamera.CancelBuilding();
        // Long enough for the reply to arrive, as it is the reply that could bring the next prize
        // into hand.
        Step(80);
        AssertAgreement();
        // Two fields from before and the one confirmed make three. Two more prizes are left, but
        // none of them may appear in hand.
        Assert.Equal((MapInputStatus.Normal, null, 3), (MapCamera.InputStatus, MapCamera.CurEditingObj, Fields.Length));
    }

    [Fact]
    public void The_town_goes_on_answering_where_somebody_has_tapped_it_when_the_bar_goes()
    {
        var ground = new Vector2(Screen.Width / 4f, Screen.Height / 2f);
        MapCamera.EditorBuilding(Fields[0]);
        Step(60);
        EventListener.Get(csConsoleLayout.Instance!.btn_rotate).OnClick(new PointerEvent());
        ClickAt(ground, 20);
        csConsoleLayout.Instance.EventEscape([]);
        // The tap on the ground came before the bar was closed, so closing it mustn't make the
        // town deaf at that spot.
        Assert.False(QuickTaps.IsIgnored(ground));
    }

    void Store()
    {
        // One storing can follow right on another, so the interface has to be free again before
        // the button is pressed.
        Until(() => !GUIManager.Instance.IsBusy, 5);
        EventListener.Get(csConsoleLayout.Instance!.btn_store).OnClick(new PointerEvent());
    }

    [Fact]
    public void Storing_leaves_alone_what_lies_in_fog()
    {
        var first = Fields[0];
        var hidden = Fields[1];
        // Storing goes on with the next of the same kind, and the only other field is now in fog:
        // the hand has to stay empty and that field on the map.
        FogManager.Instance.SetFog(hidden.logic_pos.x / Fog.BLOCK, hidden.logic_pos.y / Fog.BLOCK, setting: true, needFade: false);
        MapCamera.EditorBuilding(first);
        Step(30);
        Store();
        Until(() => MapCamera.InputStatus == MapInputStatus.Normal, 5);
        Assert.Equal([hidden], Fields);
    }

    [Fact]
    public void Whoever_leaves_while_something_is_being_stored_has_free_hands_on_the_next_map()
    {
        MapCamera.EditorBuilding(Fields[0]);
        Step(30);
        // Set before the button is pressed, so that the map changes while the answer is still out.
        Server.Faults.Next("packUp", Fault.Late(1));
        Store();
        Step(20);
        moduleMap.SwitchMap("101", force: true);
        Until(static () => moduleMap.IsStillOn("101"), 60);
        Assert.Equal(MapInputStatus.Normal, MapCamera.InputStatus);
        Assert.False(AnimalDataManager.Instance.isAIStop); // the animals walk about again, too
    }

    [Theory]
    [InlineData(LayoutType.BagView)]
    [InlineData(LayoutType.SettingView)] // the menu stays beside it
    public void Whoever_opens_a_window_while_something_is_being_stored_holds_nothing_behind_it(LayoutType window)
    {
        MapCamera.EditorBuilding(Fields[0]);
        Step(30);
        Server.Faults.Next("packUp", Fault.Late(1));
        Store();
        Step(20);
        GUIManager.Instance.ShowLayout(window);
        // The storing itself still goes through: one of the two fields is gone, and the other one
        // isn't taken in hand.
        Until(() => Fields.Length == 1, 5);
        Until(static () => MapCamera.InputStatus == MapInputStatus.Normal, 5);
        Assert.Null(MapCamera.CurEditingObj);
        Step(30);
        Assert.Equal(window == LayoutType.SettingView, Window<MainMenuView>() is not null); // the bag brings it back
    }

    /// <summary>A map of some days may close while the player holds a building.</summary>
    [Fact]
    public void Whoever_has_just_picked_something_up_when_the_map_goes_has_free_hands_on_the_next_one()
    {
        moduleMap.SwitchMap("101", force: true);
        Step(5);
        // The change of maps has already begun, but the old one is still there to pick something
        // up from.
        MapCamera.EditorBuilding(Fields[0]);
        Until(static () => moduleMap.IsStillOn("101"), 60);
        Assert.Equal((MapInputStatus.Normal, false), (MapCamera.InputStatus, AnimalDataManager.Instance.isAIStop));
    }

    [Fact]
    public void Storing_ends_although_the_view_moves_on()
    {
        var first = Fields[0];
        var second = Fields[1];
        MapCamera.EditorBuilding(first);
        Step(30);
        Store();
        Until(() => Map.GetGameObjectData(first.id) is null, 5);
        // Sends the view elsewhere just as the storing goes on to the second field, which must
        // come into hand all the same.
        MapCamera.MoveToScreenPosLerp(Vector2.Zero, open_building: false);
        Until(() => MapCamera.CurEditingObj?.GetID() == second.id, 5);
    }

    [Fact]
    public void Storing_goes_on_with_the_next_of_its_kind()
    {
        var first = Fields[0];
        var second = Fields[1];
        MapCamera.EditorBuilding(first);
        Step(30);
        Store();
        Until(() => MapCamera.CurEditingObj?.GetID() == second.id, 5);
        Store();
        Until(() => MapCamera.InputStatus == MapInputStatus.Normal, 5);
        AssertAgreement();
        // Both are in the bag now, although only the first was picked up by hand.
        Assert.Equal((0, 2), (Fields.Length, BagDataManager.Instance.GetItemCountById(FIELD)));
        // The field's cells have to be released too, or nothing could be built there again.
        Assert.Null(Map.GetRegistObj(first.logic_pos.x, first.logic_pos.y));

        int gold = moduleUser.GetFinance("money");
        // With fields in the bag, one of those is used and nothing is paid. Putting it down brings
        // the second into hand, which is then called off and stays in the bag.
        MapCamera.PreCreatBuilding($"{FIELD}", first.logic_pos, isPrize: false);
        MapCamera.CreateOrMoveBuilding();
        MapCamera.CancelBuilding();
        AssertAgreement();
        Assert.Equal((1, gold), (Fields.Length, moduleUser.GetFinance("money")));

        MapCamera.EditorBuilding(Fields[0]);
        MapCamera.RequestSellBuilding().Forget();
        Until(() => MapCamera.InputStatus == MapInputStatus.Normal, 5);
        AssertAgreement();
        Assert.Equal((0, gold + moduleTpl.GetMapBuildingTpl(FIELD)!.salePrice), (Fields.Length, moduleUser.GetFinance("money")));
    }

    [Fact]
    public void What_is_taken_in_hand_before_a_sale_is_confirmed_can_still_be_called_off()
    {
        MapCamera.EditorBuilding(Fields[0]);
        // The sale is confirmed late, so the reply arrives while the new field is already in hand
        // and must leave that one alone.
        Server.Faults.Next("sellBuilding", Fault.Late(1));
        MapCamera.RequestSellBuilding().Forget();
        Step(10);
        MapCamera.PreCreatBuilding($"{FIELD}", Free(1)[0], isPrize: false);
        Step(90);
        MapCamera.CancelBuilding();
        AssertAgreement();
        // Of the two fields one is sold, and the new one was never built.
        Assert.Single(Fields);
    }

    [Fact]
    public void What_goes_by_itself_while_it_is_moved_takes_the_bar_along()
    {
        string pot = SharedChests.PutUp(Account).itemId;
        // The client learns of the pot only through the server's news, so it can't be picked up
        // before its object exists.
        Until(() => Map.GetGameObjectData(pot.ToInt())?.mBaseGameObject is not null);
        MapCamera.EditorBuilding(Map.GetGameObjectData(pot.ToInt())!);
        Until(static () => csConsoleLayout.Instance!.Node.Active);
        // The server takes the pot away while it is in hand. With nothing left to hold, the bar
        // has to close by itself.
        SharedChests.CarryAway(Account, pot);
        Step(10);
        Assert.Null(Map.GetGameObjectData(pot.ToInt()));
        Assert.Equal((MapInputStatus.Normal, false), (MapCamera.InputStatus, csConsoleLayout.Instance!.Node.Active));
    }

    [Fact]
    public void Quick_hands_on_a_slow_line_get_what_they_can_pay()
    {
        const int FENCE = 2020001, PAID = 6;
        int price = Account.Need<TplMapBuilding>(FENCE).price[0];
        Account.GiveExperience(100);
        // ChangeFinance takes a difference, so what is there already is subtracted. At a price of
        // 10 the player would have 63: enough for six fences, with 3 left over.
        Account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, price * PAID + 3 - Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        Step(10);
        int before = Map.GetBuildingCountByResourceId(FENCE);
        // One late reply for each of the twenty tries, so that none is answered quickly.
        for (int i = 0; i < 20; i++) Server.Faults.Next("build", Fault.Late(1));
        foreach (var place in Free(20))
        {
            if (MapCamera.InputStatus != MapInputStatus.Creating) MapCamera.PreCreatBuilding($"{FENCE}", place, isPrize: false);
            else MapCamera.CurEditingObj!.PreviewLogicPos(place);
            MapCamera.CreateOrMoveBuilding();
            // Far shorter than the delay, so the next fence is put down while earlier ones are
            // still unanswered, and the money has to be reckoned without the replies.
            Step(3);
        }
        // The last one may still be in hand, and it would count as a building on the client.
        if (MapCamera.InputStatus == MapInputStatus.Creating) MapCamera.CancelBuilding();
        Step(180);
        // Exactly as many as the money allows, with the rest of 3 untouched: no fence too many,
        // and none paid for twice.
        Assert.Equal((before + PAID, 3), (Map.GetBuildingCountByResourceId(FENCE), moduleUser.GetFinance("money")));
        Assert.Equal(before + PAID, PlayerMap.Of(Account, "1").Objects.Count(static item => item.resourceId == $"{FENCE}"));
    }
}
