/*
 * Checks the map's tables against simple models worked out in the tests themselves. Build lays
 * open ground and registers objects in the order given, which matters where they share cells.
 * Scatter makes repeatable crowds from a seed, and Sort brings their drawing order up to date. The
 * tests then compare owners of cells, drawing order, block types, paths and fog with what plain
 * loops or small hand-made maps say.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>The map as a table of objects: cells, drawing order, free cells and paths. That needs neither a server nor pictures.</summary>
public sealed class MapTableTests : ClientTest
{
    static MapManager Map => MapManager.Instance;

    public MapTableTests()
    {
        WriteTables(Content);
        Start();
    }

    void Build(int width, int height, params MapObject[] objects)
    {
        OpenGround(Content, width, height);
        Step(5); // until the ground has loaded
        foreach (var one in objects)
        {
            // Writing and reading JSON turns the test's object into the record that the map holds,
            // so later changes to the record don't touch the test's own object.
            var record = Json.Read<BaseGameObjectData>(Json.Write(one))!;
            Map.GetGameObjectDict()[record.id] = record;
            Map.RegisterObject(record);
        }
    }

    /// <summary>Makes objects of all sizes that don't share any cells, and some more that overlap others.</summary>
    static List<MapObject> Scatter(int width, int height, int count, int overlaps, int seed)
    {
        var random = new Random(seed);
        var taken = new bool[width, height];
        var objects = new List<MapObject>();
        // Draws again until a place fits, so the map must have room. Sizes from 1 to 4 average
        // 6.25 cells, so 5000 objects take some 31,000 of the 57,600 cells of a map of 240 x 240.
        while (objects.Count < count + overlaps)
        {
            int sizeX = random.Next(1, 5), sizeY = random.Next(1, 5), x = random.Next(width - sizeX), y = random.Next(height - sizeY);
            var cells = from i in Enumerable.Range(x, sizeX) from j in Enumerable.Range(y, sizeY) select (i, j);
            // The first objects, up to count, are refused if they touch a taken cell; the later
            // ones are refused if they don't.
            if (cells.Any(cell => taken[cell.i, cell.j]) != (objects.Count >= count)) continue;
            foreach (var (i, j) in cells) taken[i, j] = true;
            // The resource number carries the size: 4 x 2 cells give 200 + 40 + 2 = 242.
            objects.Add(Thing(objects.Count + 1, 200 + 10 * sizeX + sizeY, x, y));
        }
        return objects;
    }

    void Sort()
    {
        Map.UpdateAllUnitSortingOrder();
        // Moves the clock on by a second, so that sorting that waits for its time is done within
        // the two frames.
        Time.Now += TimeSpan.FromSeconds(1);
        Step(2);
    }

    [Fact]
    public void Cells_worlds_and_screens_agree_for_every_cell()
    {
        Build(200, 200);
        var camera = Camera.Main!;
        foreach (float zoom in new[] { 15f, 19.3f, 25f })
        {
            camera.Size = zoom;
            for (int x = 0; x < 200; x++)
                for (int y = 0; y < 200; y++)
                {
                    var world = MapManager.Logic2WorldPos(x, y);
                    // Fails by hand, so that the message is put together only for a wrong cell and
                    // not 120,000 times.
                    if (MapManager.World2LogicPos(world) != new Vector2i(x, y)) Assert.Fail($"cell {x},{y}");
                    if (MapManager.GetLogicPosByScreenPos(camera.ToScreen(new(world, 0))) != new Vector2i(x, y))
                        Assert.Fail($"cell {x},{y} on the screen");
                }
        }
        Assert.Equal(0, Vector2.Distance(new(0.8823528f, -0.4705883f), MapManager.Logic2WorldPos(0, 1)), 1e-6f);
    }

    [Fact]
    public void The_first_on_a_cell_owns_it_and_numbers_are_never_used_again()
    {
        // Thing 1 covers only 5,5, and thing 2 covers 2 x 2 cells from there. Thing 1 came first
        // and keeps 5,5, where thing 2 waits behind it; the other three cells go to thing 2.
        Build(20, 20, Thing(1, 311, 5, 5), Thing(2, 222, 5, 5), Thing(900_007, 211, 9, 9));
        Assert.Equal((1, 2, 2), (Map.GetRegistObj(5, 5)!.id, Map.GetRegistObj(6, 5)!.id, Map.GetRegistObj(6, 6)!.id));
        Assert.Equal([2], Map.GetRegistObj(5, 5)!.GetAllRegister().Select(static other => other.id));
        Assert.Equal(900_008, Map.GetUniqueID());
        // No object has the number 900050, yet the next number must go beyond it. Thing 1 loses
        // its cell, which stays empty until the registration is renewed and thing 2 moves up.
        Map.UpdateMapFromServerData([900_050, 1]);
        Assert.Equal(900_051, Map.GetUniqueID());
        Assert.Null(Map.GetRegistObj(5, 5));
        Map.UpdateAllRegisterObject();
        Assert.Equal(2, Map.GetRegistObj(5, 5)!.id);
        Assert.Equal((-243, 12, "3"), (MapManager.GetGlobalId(12, "3"), MapManager.GetItemId(-243), MapManager.GetPartitionId(-243)));
    }

    [Theory]
    [InlineData(5000, 0)]
    [InlineData(1500, 300)]
    public void Nobody_is_drawn_over_who_stands_in_front(int count, int overlaps)
    {
        var objects = Scatter(240, 240, count, overlaps, seed: count);
        Build(240, 240, [.. objects]);
        BaseGameObjectData[] all = [.. Map.GetGameObjectDict().Values];
        foreach (var data in all) Map.CreateGameObject(data, null);
        Step(3);
        Sort();
        Assert.DoesNotContain(all, static data => data.GetSortingOrder() == 0);

        // Counts pairs where one is clearly behind the other, their models can meet, and the order
        // doesn't put the one behind lower. Equal orders count as wrong too, and without overlaps
        // not one such pair is allowed.
        int wrong = 0;
        for (int i = 0; i < count; i++)
            for (int j = 0; j < count; j++)
                if (IsBehind(all[i], all[j]) && !IsBehind(all[j], all[i]) && Meet(all[i], all[j])
                        && all[i].GetSortingOrder() >= all[j].GetSortingOrder())
                    wrong++;
        Assert.InRange(wrong, 0, overlaps); // what overlaps others can't be in the right order with all of them

        // Behind means further along x or less far along y, with no shared cells in that
        // direction. A 1 x 1 at 5,5 is behind a 2 x 2 at 3,5, as 5 >= 3 + 2. Things at 9,9 and 5,5
        // are each behind the other by this rule, so such pairs are left out above.
        static bool IsBehind(BaseGameObjectData a, BaseGameObjectData b) =>
            a.logic_pos.x >= b.logic_pos.x + b.GetSize().x || a.logic_pos.y + a.GetSize().y <= b.logic_pos.y;

        // Only models that lie above each other on the screen can hide one another.
        static bool Meet(BaseGameObjectData a, BaseGameObjectData b) =>
            a.logic_pos.x + a.logic_pos.y < b.logic_pos.x + b.logic_pos.y + b.GetSize().x + b.GetSize().y &&
            b.logic_pos.x + b.logic_pos.y < a.logic_pos.x + a.logic_pos.y + a.GetSize().x + a.GetSize().y;
    }

    [Fact]
    public void Free_cells_follow_every_change_as_if_all_were_looked_at_anew()
    {
        const int side = 40;
        Build(side, side, [.. Scatter(side, side, 60, 5, seed: 3)]);
        var random = new Random(5);
        var ground = BlockManager.Instance.GetBlockData()!;
        var fog = FogManager.Instance.GetFogData()!;
        for (int round = 0; round < 100; round++)
        {
            // At most 20 of the 65 objects are removed in 100 rounds, so there is one left to
            // pick.
            var data = random.GetItems([.. Map.GetGameObjectDict().Values], 1)[0];
            if (round % 5 == 0) ground[random.Next(ground.Length)] = (byte)random.Next(7);
            else if (round % 5 == 1) fog[random.Next(fog.Length)] = (byte)random.Next(3);
            else
            {
                // Must come before the new position, since the cells to give back follow from the
                // old one.
                Map.UnRegisterObject(data);
                data.logic_pos = new(random.Next(side), random.Next(side));
                data.style = random.Next(2);
                data.status = random.Next(2);
                if (round % 5 == 2) Map.RemoveGameObject(data.id);
                else Map.RegisterObject(data);
            }
            Map.UpdateAllVisibleObjectNow();

            var covered = Map.GetGameObjectDict().Values
                .SelectMany(static one => from x in Enumerable.Range(one.logic_pos.x, one.GetSize().x)
                    from y in Enumerable.Range(one.logic_pos.y, one.GetSize().y)
                    select (x, y)).ToHashSet();
            for (int x = 0; x < side; x++)
                for (int y = 0; y < side; y++)
                {
                    // Soft blocks stay as they are, other codes but None and LockFog count as
                    // hard, and only what is left can be fog. An object then hides all of these
                    // but fog: on a hard cell it gives BuildingOrRes, on open ground in fog the
                    // cell stays Fog.
                    var code = (BlockType)ground[x + y * side];
                    var free = code is BlockType.SoftBlock ? code
                        : code is not (BlockType.None or BlockType.LockFog) ? BlockType.HardBlock
                        : FogManager.Instance.IsFog(x / 4, y / 4) ? BlockType.Fog
                        : BlockType.None;
                    if (Map.GetBlockType(new(x, y)) != (covered.Contains((x, y)) && free != BlockType.Fog ? BlockType.BuildingOrRes : free))
                        Assert.Fail($"cell {x},{y} after change {round}");
                }
            // The grid as kept up by single changes must equal the one that Refresh works out.
            bool[] ways = Ways();
            Map.AStar_Grid.Refresh();
            Assert.Equal(ways, Ways());
        }

        static bool[] Ways() =>
        [
            .. from x in Enumerable.Range(0, 2 * side + 1) from y in Enumerable.Range(0, 2 * side + 1) select Map.AStar_Grid.IsBlock(x, y)
        ];
    }

    [Fact]
    public void People_walk_around_things_and_between_them_but_not_through()
    {
        // Houses side by side close the way from edge to edge; only the seams between them are open.
        Build(12, 12, Thing(1, 242, 0, 5), Thing(2, 242, 4, 5), Thing(3, 242, 8, 5));
        Map.UpdateAllVisibleObjectNow();
        var grid = Map.AStar_Grid;
        // Cell n has its middle at node 2n + 1 and its edges at 2n and 2n + 2. So the way leads
        // from cell 2,2 to cell 2,9, and node 8,13 lies on the seam at x = 4, between the first
        // two houses.
        var way = grid.FindPath(5, 5, 5, 19, force: true)!;
        Assert.Equal((5, 5, 5, 19), (way[0]._x, way[0]._y, way[^1]._x, way[^1]._y));
        Assert.Contains(way, static node => node is { _x: 8, _y: 13 });
        foreach (var (from, to) in way.Zip(way.Skip(1)))
        {
            Assert.InRange(Math.Max(Math.Abs(to._x - from._x), Math.Abs(to._y - from._y)), 1, 1);
            // A slanting step may pass one blocked corner but not squeeze between two. On a
            // straight step the two corners are the nodes from and to themselves.
            Assert.False(grid.IsBlock(to._x, to._y) || (grid.IsBlock(from._x, to._y) && grid.IsBlock(to._x, from._y)));
        }

        // A row of hard cells behind the houses closes the seams as well. The grid has 2 x 12 + 1
        // = 25 nodes a side and is built anew to take it in.
        for (int x = 0; x < 12; x++) BlockManager.Instance.SetBlock(x, 8, BlockType.HardBlock);
        grid.Init(25, 25);
        Assert.Null(grid.FindPath(5, 5, 5, 19, force: true));
        Assert.Null(grid.FindPath(5, 5, 1, 11, force: true)); // into a house
        Assert.Equal([new(1, 1), new(3, 1)], MapGrid.FindPathSimple(Vector2.Zero, new(3, 1)));
    }

    [Fact]
    public void Fog_opens_as_far_as_nothing_keeps_it_shut_and_tells_what_was_found()
    {
        // Blocks of 4 x 4 cells: one clear, then four of fog, with a tree in the last but one.
        Build(20, 4, Thing(1, 311, 1, 1), Thing(2, 211, 5, 1), Thing(3, 311, 13, 1), Thing(4, 211, 17, 1));
        FogManager.Instance.Clear();
        FogManager.Instance.Init(5, 1, [0, 2, 2, 2, 2]);
        Map.UpdateAllRegisterObject();
        Map.GetGameObjectData(2)!.task_id = 77;
        var revealed = new List<object?>();
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_FOG_UNLOCK, found => revealed.Add(found[0]));

        var found = new MapManager.TriggerParams();
        Assert.False(FogManager.Instance.CheckUnlockFog(null, found, 1, 1)); // the tree still stands
        Assert.False(found.fog_changed);
        Assert.True(FogManager.Instance.CheckUnlockFog(Map.GetGameObjectData(1), found));
        // The opening runs through blocks 1 and 2 and into block 3, where the tree at 13,1 stops
        // it. Block 4 only goes from 2 to 1, so thing 4 isn't among those revealed.
        Assert.Equal([0, 0, 0, 0, 1], FogManager.Instance.GetFogData()!);
        Assert.Equal([2, 3], revealed);
        Assert.Equal((77, "2"), (found.triggered_task_id, found.triggered_task_item_data.Single().itemId));

        // A block behind which all is open already: nothing spreads, but the server must hear of it.
        found = new();
        Assert.False(FogManager.Instance.CheckUnlockFog(null, found, 17, 1));
        Assert.True(found.fog_changed);
    }
}
