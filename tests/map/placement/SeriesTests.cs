/*
 * Drives building placement through the camera controller, partly by direct calls and partly by
 * touches fed to the input, and checks what ends up on the map, in the bag and in hand. A test
 * takes a piece in hand with PreCreatBuilding, confirms or drags it, and mostly ends with
 * CancelBuilding. Nearly everything is spread over frames, so the Step calls between actions are
 * part of each scenario. Touch tests first hide the main menu's layouts and work in screen pixels,
 * while Row supplies free ground for the fence tests.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>A fence is placed post by post, faster than the server answers.</summary>
public sealed class SeriesTests : MenuTest
{
    const int FIELD = 2000101, FENCE = 2020001, LAMP = 2020002;

    public SeriesTests() : base("builder") { }

    static MapCameraController MapCamera => MapCameraController.instance;

    [Theory]
    [InlineData(0)]
    [InlineData(0.7)]
    public void A_row_placed_by_quick_ticks_has_no_gaps(double late)
    {
        // Six posts are placed and a seventh stays in hand until it is cancelled, so the row needs
        // room for seven.
        var start = Row(7);
        // One late answer is queued for each of the six ticks.
        if (late > 0)
            for (int i = 0; i < 6; i++) Server.Faults.Next("build", Fault.Late(late));
        MapCamera.PreCreatBuilding($"{FENCE}", start, isPrize: false);
        for (int i = 0; i < 6; i++)
        {
            MapCamera.CreateOrMoveBuilding();
            Step(6);
        }
        MapCamera.CancelBuilding();
        Step(120);
        // Looks over the whole 14 cells of the row and does not remove duplicates, so a gap, a
        // doubled post and one too many would each fail the comparison.
        int[] posts = [.. MapManager.Instance.GetGameObjectDict().Values
            .Where(data => data.resource_id == FENCE && data.logic_pos.y == start.y && data.logic_pos.x >= start.x
                && data.logic_pos.x < start.x + 14)
            .Select(static data => data.logic_pos.x).Order()];
        Assert.Equal(Enumerable.Range(0, 6).Select(i => start.x + 2 * i), posts);
    }

    [Fact]
    public void Quick_ticks_on_a_slow_line_place_what_is_in_the_bag_and_buy_nothing()
    {
        // The stock has to reach the client before the piece is taken in hand, hence the frames
        // that follow.
        Account.ChangeStock($"{FENCE}", 2);
        Step(10);
        var start = Row(7);
        int gold = moduleUser.GetFinance("money");
        MapCamera.PreCreatBuilding($"{FENCE}", start, isPrize: false);
        // While the line is held, four ticks meet a stock of two. The client has to stop by its
        // own count, as no answer can tell it that the bag is empty.
        moduleNet.isHeld = true;
        for (int i = 0; i < 4; i++)
        {
            MapCamera.CreateOrMoveBuilding();
            Step(6);
        }
        moduleNet.isHeld = false;
        Step(60);
        // Normal status means that the series ended by itself, since nothing here cancels it.
        // Unchanged gold shows that the two surplus ticks were not turned into purchases.
        Assert.Equal((MapInputStatus.Normal, 0, gold),
            (MapCamera.InputStatus, BagDataManager.Instance.GetItemCountById(FENCE), moduleUser.GetFinance("money")));
    }

    [Fact]
    public void With_a_fence_in_hand_a_drag_that_begins_elsewhere_moves_the_view()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Step(30);
        MapCamera.PreCreatBuilding($"{FENCE}", Row(1), isPrize: false);
        Step(60);
        var held = MapCamera.CurEditingObj!.GetLogicPosition();
        var eye = MapCamera.main_camera;
        // The drag must begin on a building that a touch really reaches: well inside the screen,
        // out of the fog, under no control, and the one that the map itself finds at that point.
        // First throws if there is none.
        var other = MapManager.Instance.GetGameObjectDict().Values.First(data => data.type == OBJECT_TYPE.BUILD
            && data.mBaseGameObject.Exists() && !data.IsInFog() && data.mBaseGameObject != MapCamera.CurEditingObj
            && Place(data.mBaseGameObject) is var at && at.X is > 300 and < 1600 && at.Y is > 300 and < 800 && PointerEvents.Hit(at) is null
            && MapManager.Instance.GetObjectByScreenPos(new(at, 0)) == data.mBaseGameObject);
        var from = Place(other.mBaseGameObject!);
        var before = eye.Node.Position;
        Input.Feed(TouchPhase.Began, from);
        for (int i = 1; i <= 10; i++)
        {
            Step();
            Input.Feed(TouchPhase.Moved, from + new Vector2(10 * i, 0));
        }
        Step();
        // Checked while the finger is still down: neither the fence in hand nor the touched
        // building may follow it. The view does, and a pull to the right lowers the camera's x.
        Assert.Equal((held, other.logic_pos), (MapCamera.CurEditingObj.GetLogicPosition(), other.mBaseGameObject!.GetLogicPosition()));
        Assert.True(eye.Node.Position.X < before.X);
        Input.Feed(TouchPhase.Ended, from + new Vector2(100, 0));
        Step(5);

        static Vector2 Place(BaseGameObject thing) => Town.Hand.PlaceOf(thing);
    }

    [Fact]
    public void The_next_ones_stand_as_far_apart_as_the_player_has_put_the_last_two()
    {
        var start = Row(7);
        MapCamera.PreCreatBuilding($"{FENCE}", start, isPrize: false);
        MapCamera.CreateOrMoveBuilding();
        // With only one post set, the next stands one post's width of 2 further on.
        Assert.Equal(start + new Vector2i(2, 0), Next());
        MapCamera.CurEditingObj!.PreviewLogicPos(start + new Vector2i(3, 0));
        MapCamera.CreateOrMoveBuilding();
        // The posts now stand at 0 and 3, so the step becomes 3 and the next is offered at 6.
        Assert.Equal(start + new Vector2i(6, 0), Next());
        MapCamera.CurEditingObj!.PreviewLogicPos(start + new Vector2i(8, 0)); // too far to show the way
        MapCamera.CreateOrMoveBuilding();
        // From 3 to 8 is a step of 5, which is not taken over. The old step of 3 stays, and 8 + 3
        // gives 11.
        Assert.Equal(start + new Vector2i(11, 0), Next());
        csConsoleLayout.Instance!.EventEscape([]);
        // Leaving the series must clear the remembered step and place, or the next series would
        // begin with them.
        Assert.Equal((default, default), (moduleMap.offsetPos, moduleMap.lastSetPos));

        static Vector2i Next() => MapCamera.CurEditingObj!.GetLogicPosition();
    }

    [Theory]
    [InlineData(FIELD, 20, 2)] // the second tap of a double tap buys nothing
    [InlineData(FENCE, 30, 3)] // grows as fast as the player clicks
    public void A_double_tap_buys_one_field_but_every_piece_of_a_fence(int kind, int soon, int bought)
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Step(30);
        var map = MapManager.Instance;
        int before = Count();
        // Yields a cell index, not a position, so it goes through Index2Pos before use. The 8 by 4
        // area keeps lack of room from being the reason that a tap buys nothing.
        int roomForTwo = map.GetCanPutPosition(map.GetObjectDataByResourceID(25003)!.logic_pos, 1, new(8, 4), Vector2i.zero, forBuilding: true);
        MapCamera.PreCreatBuilding($"{kind}", map.Index2Pos(roomForTwo), isPrize: false);
        Step(60);
        // Measured once, so the three taps hit the same point on the screen.
        var tick = Town.Hand.PlaceOf(csConsoleLayout.Instance!.btn_ok.Node)!.Value;
        // For the field the tap after 20 frames is dropped and the one after 60 more counts, which
        // makes 2. For the fence all 3 count.
        foreach (int rest in (int[])[soon, 60, 60]) ClickAt(tick, rest); // frames until the next tap
        MapCamera.CancelBuilding();
        Assert.Equal(before + bought, Count());

        int Count() => MapManager.Instance.GetBuildingCountByResourceId(kind);
    }

    [Fact]
    public void Sliding_off_the_tick_moves_nothing()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Step(30);
        // That cell belongs to another building, so MoveToFreePlace has to find the field a place
        // before its position is noted.
        MapCamera.PreCreatBuilding($"{FIELD}", MapManager.Instance.GetObjectDataByResourceID(25003)!.logic_pos, isPrize: false);
        MapCamera.MoveToFreePlace();
        Step(60);
        var held = MapCamera.CurEditingObj!;
        var edge = new Vector2(1200, 1078);
        var before = held.GetLogicPosition();
        Input.Feed(TouchPhase.Began, Town.Hand.PlaceOf(csConsoleLayout.Instance!.btn_ok.Node)!.Value);
        Step(2);
        Input.Feed(TouchPhase.Moved, edge);
        Step(2);
        Input.Feed(TouchPhase.Ended, edge);
        Step(60);
        // The same object still in hand means that nothing was bought, and the same cell means
        // that the slide was not taken for a drag.
        Assert.Equal((held, before), (MapCamera.CurEditingObj, held.GetLogicPosition()));
        MapCamera.CancelBuilding();
    }

    [Fact]
    public void What_is_dragged_stays_under_the_hand_and_the_map_waits_for_the_edge()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Step(30);
        MapCamera.PreCreatBuilding($"{FENCE}", Row(1), isPrize: false);
        MapCamera.MoveToFreePlace();
        Step(60);
        var held = MapCamera.CurEditingObj!;
        var eye = MapCamera.main_camera.Node;
        // MoveSpeed is world units per pixel, so dividing by it gives the size of a cell step on
        // the screen.
        Vector2 from = Middle(), cell = MapManager.x_dir / MapCamera.MoveSpeed, place = eye.Position.xy();
        Input.Feed(TouchPhase.Began, from);
        // Also where the bar is.
        foreach (var to in (Vector2[])[new(300, 500), new(700, 250), new(960, 100), new(1500, 200), new(1700, 900)])
        {
            Step();
            Input.Feed(TouchPhase.Moved, to);
            Step(30);
            var off = Vector2.Abs(Middle() - to);
            // The piece snaps to cells, so it may lag the finger by up to one cell on each axis,
            // plus a pixel for rounding.
            Assert.True(off.X <= cell.X + 1 && off.Y <= cell.Y + 1, $"pulled to {to}, it is {off} away");
            Assert.Equal(place, eye.Position.xy());
        }
        Input.Feed(TouchPhase.Moved, new(1919, 900));
        Step(30);
        // The finger rests at the right edge for 30 frames. The lower bound of 25 allows for a few
        // frames in which the view does not move yet.
        Assert.InRange(eye.Position.X - place.X, 25, 30); // one unit a frame
        Input.Feed(TouchPhase.Ended, new(1919, 900));
        Step(5);
        MapCamera.CancelBuilding();

        Vector2 Middle() => MapCamera.main_camera.ToScreen(held.GetCenterWorldPos()).xy();
    }

    [Fact]
    public void What_is_in_hand_is_not_swapped_for_what_lies_below()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Step(30);
        var start = Row(4);
        MapCamera.PreCreatBuilding($"{FENCE}", start, isPrize: false);
        MapCamera.CreateOrMoveBuilding();
        MapCamera.CancelBuilding();
        Step(60);
        // Single throws unless exactly one such building stands there, which also proves that the
        // placing went through.
        var fence = At(FENCE, start);
        MapCamera.PreCreatBuilding($"{LAMP}", start + new Vector2i(4, 0), isPrize: false);
        MapCamera.CreateOrMoveBuilding();
        MapCamera.CancelBuilding();
        Step(60);
        var lamp = At(LAMP, start + new Vector2i(4, 0));
        MapCamera.EditorBuilding(lamp);
        // Moves only what is shown: the lamp's data keeps its old cell, as the last check on
        // logic_pos needs.
        lamp.mBaseGameObject!.PreviewLogicPos(start); // over the fence
        Step(30);
        // A point inside the fence's first cell, where the lamp and the fence now overlap, so the
        // touch could mean either.
        var foot = MapCamera.main_camera.ToScreen(new(MapManager.Logic2WorldPos(start + new Vector2(0.8f, 0.6f)), 0)).xy();
        Input.Feed(TouchPhase.Began, foot);
        Step(40); // a slow hand
        for (int i = 1; i <= 8; i++)
        {
            Input.Feed(TouchPhase.Moved, foot + new Vector2(12 * i, 0));
            Step();
        }
        Input.Feed(TouchPhase.Ended, foot + new Vector2(96, 0));
        Step(5);
        // The lamp must still be in hand and the fence's data unmoved, even after a long press and
        // a drag of 96 pixels.
        Assert.Equal((lamp, start), (MapCamera.CurEditingObj?.m_data, fence.logic_pos));
        Assert.NotEqual(start, lamp.logic_pos);
        MapCamera.CancelBuilding();

        static BaseGameObjectData At(int kind, Vector2i cell) =>
            MapManager.Instance.GetGameObjectDict().Values.Single(data => data.resource_id == kind && data.logic_pos == cell);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(1)] // while the shop still closes
    public void What_is_pulled_out_of_the_shop_stands_where_the_hand_lets_it_go(int rest)
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Step(30);
        var map = MapManager.Instance;
        var row = MapBuildingConfig.GetRow(FIELD)!;
        var size = new Vector2i(row.size_x, row.size_y);
        var free = map.Index2Pos(map.GetCanPutPosition(map.GetObjectDataByResourceID(25003)!.logic_pos, 4, size, Vector2i.zero,
            forBuilding: true));
        // Half the size is turned into world units and added to the corner, which gives the middle
        // of the field's ground.
        Vector2 middle = MapManager.Logic2WorldPos(free) + MapManager.Logic2WorldPos(size) / 2, besideTheShop = new(60, 0);
        // The camera stands 60 pixels to the right of that middle, so the target shows 60 pixels
        // left of the screen's centre.
        MapCamera.SetCameraXYPosition(middle.X + besideTheShop.X * MapCamera.MoveSpeed.X, middle.Y);
        MarketView.Show(FIELD);
        // The card is looked up anew on each try, because it may not exist until the shop has
        // opened.
        Until(() => MarketView.Current is { is_open_animate: false } && Card() is not null, 10);
        Step(60);
        var at = Town.Hand.PlaceOf(Card()!.Node)!.Value;
        var to = MapCamera.main_camera.ToScreen(new(middle, 0)).xy();
        Input.Feed(TouchPhase.Began, at);
        // The path first leaves the card sideways in two moves, then crosses to the target and
        // stays there for a second move, so the release comes from a resting hand.
        foreach (var point in (Vector2[])[at + new Vector2(20, 0), at + new Vector2(80, 0), (at + to) / 2, to, to])
        {
            Step(3);
            Input.Feed(TouchPhase.Moved, point);
        }
        Step(rest);
        Input.Feed(TouchPhase.Ended, to);
        Step(30);
        Assert.Equal(free, MapCamera.CurEditingObj?.GetLogicPosition());
        MapCamera.CancelBuilding();

        MarketDragDropItem? Card() => MarketView.Current?.Node.All<MarketDragDropItem>().Find(static card => card.building_id == FIELD);
    }

    /// <summary>Finds free ground for the given number of posts.</summary>
    Vector2i Row(int posts)
    {
        // A cell must be free both on the account's home map and on the client's map.
        var home = PlayerMap.Home(Account);
        // Each post takes 2 by 2 cells, so 4 cells per post are tried. For 7 posts, i runs to 27,
        // which is the cell (13, 1).
        return Enumerable.Range(0, 112 * 112).Select(MapManager.Instance.Index2Pos)
            .First(cell => home.IsFree(Account.Tables, cell, new(2 * posts, 2))
                && Enumerable.Range(0, 4 * posts).All(i => !MapManager.Instance.IsBlock(cell + new Vector2i(i / 2, i % 2))));
    }
}
