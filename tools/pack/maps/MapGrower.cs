using Town.Art;

namespace Town.Pack;

/// <summary>
/// Works out what a plan leaves open: the kind of every cell, the fog of the first day, and thickets that hide what lies behind
/// them but never keep a lamp from clearing its district.
/// </summary>
sealed class MapGrower
{
    const int Size = 2; // whatever grows takes 2 x 2 cells

    readonly MapPlan _plan;
    readonly bool[,] _taken;
    readonly HashSet<(int, int)> _thickets = [], _borders = [], _lamps;

    public MapGrower(MapPlan plan, MapRows rows)
    {
        _plan = plan;
        _taken = new bool[plan.Width, plan.Height];
        _lamps = [.. plan.Objects.Where(rows.OpensFog).Select(static lamp => (lamp.Cell.x / Fog.BLOCK, lamp.Cell.y / Fog.BLOCK))];
        Objects = [.. plan.Objects];
        foreach (var placed in plan.Objects) Take(placed.Cell, rows.SizeOf(placed));
        Take(plan.Start - Vector2i.one, (3, 3));
        Cells = new byte[plan.Width * plan.Height];
        for (int y = 0; y < plan.Height; y++)
            for (int x = 0; x < plan.Width; x++) Cells[x + y * plan.Width] = (byte)KindOf(x, y);
        DrawBorders();
        foreach (char district in plan.Growth.Keys) Grow(district, rows.ResourceOf);
    }

    public MapPlan Plan => _plan;

    public List<MapPlan.Placed> Objects { get; }

    /// <summary>One byte for each cell: see <see cref="Ground"/>.</summary>
    public byte[] Cells { get; }

    /// <summary>The first district lies open, with the edge of whatever touches it. Woods and sea are foggy only where a lamp will clear them one day.</summary>
    public byte[] FirstFog()
    {
        byte[] fog = new byte[_plan.Columns * _plan.Rows];
        for (int y = 0; y < _plan.Rows; y++)
            for (int x = 0; x < _plan.Columns; x++)
            {
                bool isOpen = _plan.Block(x, y) == '0' || Around(x, y).Any(next => _plan.Block(next.X, next.Y) == '0'), isTown = _plan.IsDistrict(x, y) || Beside(x, y).Any(next => _plan.IsDistrict(next.X, next.Y));
                fog[x + y * _plan.Columns] = (byte)(isOpen || !isTown ? FogGridType.None : FogGridType.Full);
            }
        return fog;
    }

    int KindOf(int x, int y) => _plan.Block(x / Fog.BLOCK, y / Fog.BLOCK) switch
    {
        MapPlan.Forest or MapPlan.Sea => 1,
        MapPlan.Bay => 6,
        _ => _plan.IsStreet(x, y) ? 4 : 0,
    };

    /// <summary>Where a district touches an older one, each of its blocks holds a cell that stops the fog from opening further. The lamp's own block does not.</summary>
    void DrawBorders()
    {
        for (int y = 0; y < _plan.Rows; y++)
            for (int x = 0; x < _plan.Columns; x++)
            {
                if (!_plan.IsDistrict(x, y) || _lamps.Contains((x, y)) || !Beside(x, y).Any(next => _plan.IsDistrict(next.X, next.Y) && _plan.Block(next.X, next.Y) < _plan.Block(x, y))) continue;
                _borders.Add((x, y));
                var cells = from cy in Enumerable.Range(y * Fog.BLOCK, Fog.BLOCK) from cx in Enumerable.Range(x * Fog.BLOCK, Fog.BLOCK) orderby Cells[cx + cy * _plan.Width], Noise.Hash(cx, cy, 7) select cx + cy * _plan.Width;
                Cells[cells.First()] = 5;
            }
    }

    void Grow(char district, Func<string, int> resourceOf)
    {
        var (share, names) = _plan.Growth[district];
        var blocks = (from y in Enumerable.Range(0, _plan.Rows) from x in Enumerable.Range(0, _plan.Columns) where _plan.Block(x, y) == district select (X: x, Y: y)).ToList();
        int wanted = (int)(blocks.Count * share);
        foreach (var block in blocks.OrderBy(static block => Noise.Hash(block.X, block.Y, 3)))
        {
            if (wanted == 0) return;
            if (_lamps.Contains(block) || Beside(block.X, block.Y).Any(_lamps.Contains) || !_thickets.Add(block)) continue; // lamps must come into sight
            if (!FogFindsItsWay(district, blocks) || !Plant(district, block.X, block.Y, names, resourceOf)) _thickets.Remove(block);
            else wanted--;
        }
    }

    /// <summary>One to four things to a block, of the same kind more often than not.</summary>
    bool Plant(char district, int blockX, int blockY, string[] names, Func<string, int> resourceOf)
    {
        int planted = 0;
        string first = names[(int)(Noise.Hash(blockX, blockY, 11) * names.Length)];
        for (int i = 0; i < 4; i++)
        {
            int x = blockX * Fog.BLOCK + i % 2 * Size, y = blockY * Fog.BLOCK + i / 2 * Size;
            if (Noise.Hash(x, y, 5) > 0.85f || IsTaken(x, y)) continue;
            string name = Noise.Hash(x, y, 13) < 0.6f ? first : names[(int)(Noise.Hash(x, y, 17) * names.Length)];
            Objects.Add(new(district, OBJECT_TYPE.RESOURCE, resourceOf(name), new(x, y), 0));
            Take(new(x, y), (Size, Size));
            planted++;
        }
        return planted > 0;
    }

    /// <summary>From its lamp the clearing runs through every block without thicket or border, and opens those beside them: none may be left out.</summary>
    bool FogFindsItsWay(char district, List<(int X, int Y)> blocks)
    {
        if (_lamps.Where(lamp => _plan.Block(lamp.Item1, lamp.Item2) == district).Select(static lamp => ((int, int)?)lamp).FirstOrDefault() is not { } lamp) return true;
        HashSet<(int X, int Y)> open = [lamp];
        var queue = new Queue<(int X, int Y)>([lamp]);
        while (queue.TryDequeue(out var block))
            if (!_thickets.Contains(block) && !_borders.Contains(block))
                foreach (var next in Beside(block.X, block.Y))
                    if (_plan.IsDistrict(next.X, next.Y) && open.Add(next)) queue.Enqueue(next);
        return blocks.TrueForAll(block => open.Contains(block) || _borders.Contains(block));
    }

    bool IsTaken(int x, int y)
    {
        for (int i = 0; i < Size * Size; i++)
            if (_taken[x + i % Size, y + i / Size] || Cells[x + i % Size + (y + i / Size) * _plan.Width] != 0) return true;
        return false;
    }

    void Take(Vector2i cell, (int X, int Y) size)
    {
        for (int y = Math.Max(0, cell.y); y < Math.Min(_plan.Height, cell.y + size.Y); y++)
            for (int x = Math.Max(0, cell.x); x < Math.Min(_plan.Width, cell.x + size.X); x++) _taken[x, y] = true;
    }

    static IEnumerable<(int X, int Y)> Beside(int x, int y) => Fog.Around.Select(step => (x + step.x, y + step.y));

    static IEnumerable<(int X, int Y)> Around(int x, int y) => from dy in Enumerable.Range(-1, 3) from dx in Enumerable.Range(-1, 3) where dx != 0 || dy != 0 select (x + dx, y + dy);
}
