using Town.Art;

namespace Town.Pack;

/// <summary>
/// Procedural generation of what a plan leaves open: the kind of every cell, the fog of the first day, and woods, orchards and rubble that
/// hide what lies behind them but never keep a lamp from clearing its district.
/// </summary>
sealed class MapGrower
{
    const int Size = 2; // whatever grows takes 2 x 2 cells

    readonly bool[,] _taken;
    readonly HashSet<(int, int)> _overgrown = [], _borders = [], _lamps;

    /// <summary>Blocks that stay under fog when their lamp is lit, until what the author has put in front of them is gone.</summary>
    readonly HashSet<(int X, int Y)> _nooks = [];
    readonly Dictionary<char, List<(int X, int Y)>> _districts = [];

    public MapGrower(MapPlan plan, MapRows rows)
    {
        Plan = plan;
        _taken = new bool[plan.Width, plan.Height];
        _lamps = [.. plan.Objects.Where(rows.OpensFog).Select(static lamp => (lamp.Cell.x / Fog.BLOCK, lamp.Cell.y / Fog.BLOCK))];
        for (int y = 0; y < plan.Rows; y++)
            for (int x = 0; x < plan.Columns; x++)
                if (plan.IsDistrict(x, y))
                    (_districts.TryGetValue(plan.Block(x, y), out var blocks) ? blocks : _districts[plan.Block(x, y)] = []).Add((x, y));
        Objects = [.. plan.Objects];
        foreach (var placed in plan.Objects.Where(static placed => !placed.Instead))
        {
            Take(placed.Cell, rows.SizeOf(placed));
            if (placed.Type == OBJECT_TYPE.RESOURCE) _overgrown.Add((placed.Cell.x / Fog.BLOCK, placed.Cell.y / Fog.BLOCK));
        }
        Cells = new byte[plan.Width * plan.Height];
        for (int y = 0; y < plan.Height; y++)
            for (int x = 0; x < plan.Width; x++)
            {
                var kind = KindOf(x, y);
                // Where something stands on a street, the ground stays free, so that it can come back there.
                if (kind != BlockType.SoftBlock || !_taken[x, y]) Cells[x + y * plan.Width] = (byte)kind;
            }
        Take(plan.Start - Vector2i.one, (3, 3));
        DrawBorders();
        foreach (char district in _districts.Keys) _nooks.UnionWith(LeftInFog(district).ToArray());
        foreach (var growth in plan.Growths) Grow(growth, rows);
        Number();
        foreach (var late in plan.Objects.Where(static placed => placed.Instead))
            Objects.RemoveAll(grown => grown is { Type: OBJECT_TYPE.RESOURCE, Instead: false }
                && Overlap(grown.Cell, (Size, Size), late.Cell, rows.SizeOf(late)));
    }

    public MapPlan Plan { get; }

    public List<MapPlan.Placed> Objects { get; }

    /// <summary>Gives everything without a number of its own the next one of its district.</summary>
    void Number()
    {
        var counts = new Dictionary<char, int>();
        for (int i = 0; i < Objects.Count; i++)
            if (Objects[i] is { Id: 0, District: var district } placed)
                Objects[i] = placed with
                {
                    Id = (Convert.ToInt32($"{district}", 16) + 1) * 1000 + (counts[district] = counts.GetValueOrDefault(district) + 1)
                };
    }

    static bool Overlap(Vector2i one, (int X, int Y) size, Vector2i other, (int X, int Y) otherSize) =>
        one.x < other.x + otherSize.X && other.x < one.x + size.X && one.y < other.y + otherSize.Y && other.y < one.y + size.Y;

    /// <summary>One byte for each cell: see <see cref="Ground"/>.</summary>
    public byte[] Cells { get; }

    /// <summary>The fog of the first day. The first district lies open, with the edge of everything that touches it.
    /// Woods and sea are foggy only where a lamp will clear them one day.</summary>
    public byte[] FirstFog()
    {
        byte[] fog = new byte[Plan.Columns * Plan.Rows];
        for (int y = 0; y < Plan.Rows; y++)
            for (int x = 0; x < Plan.Columns; x++)
            {
                bool isOpen = Plan.Block(x, y) == '0' || Around(x, y).Any(next => Plan.Block(next.X, next.Y) == '0'),
                    isTown = Plan.IsDistrict(x, y) || Beside(x, y).Any(next => Plan.IsDistrict(next.X, next.Y));
                fog[x + y * Plan.Columns] = (byte)(isOpen || !isTown ? FogGridType.None : FogGridType.Full);
            }
        Fog.MarkEdges(fog, Plan.Columns, Plan.Rows);
        return fog;
    }

    BlockType KindOf(int x, int y) => Plan.Block(x / Fog.BLOCK, y / Fog.BLOCK) switch
    {
        MapPlan.Forest or MapPlan.Sea => BlockType.HardBlock,
        MapPlan.Bay => BlockType.LockWalk,
        _ => IsStreet(x, y) ? BlockType.SoftBlock : BlockType.None,
    };

    bool IsStreet(int x, int y) => Plan.Strips.Exists(strip => strip.Letter is 'p' or 'd' or 'o' && strip.Covers(x + 0.5f, y + 0.5f));

    /// <summary>Where a district touches an older one, puts a cell into each of its blocks that stops the fog from opening further,
    /// except in the lamp's own block.</summary>
    void DrawBorders()
    {
        for (int y = 0; y < Plan.Rows; y++)
            for (int x = 0; x < Plan.Columns; x++)
            {
                if (!Plan.IsDistrict(x, y) || _lamps.Count == 0 || _lamps.Contains((x, y))
                        || !Beside(x, y).Any(next => Plan.IsDistrict(next.X, next.Y) && Plan.Block(next.X, next.Y) < Plan.Block(x, y)))
                    continue;
                Shut(x, y);
            }
        foreach (var cell in Plan.Shut) Shut(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK);
    }

    void Shut(int x, int y)
    {
        if (!_borders.Add((x, y))) return;
        var cells = from cy in Enumerable.Range(y * Fog.BLOCK, Fog.BLOCK)
                    from cx in Enumerable.Range(x * Fog.BLOCK, Fog.BLOCK)
                    orderby Cells[cx + cy * Plan.Width], Noise.Hash(cx, cy, 7)
                    select cx + cy * Plan.Width;
        Cells[cells.First()] = (byte)BlockType.LockFog;
    }

    /// <summary>Lets things grow, dense in the middle and thinner towards the rim, or in straight rows.
    /// Neighbours are mostly of the same kind.</summary>
    void Grow(MapPlan.Growth growth, MapRows rows)
    {
        int reach = (int)MathF.Ceiling(growth.Radius), step = growth.Step;
        var cells = from y in Enumerable.Range(growth.Middle.y - reach, 2 * reach)
                    from x in Enumerable.Range(growth.Middle.x - reach, 2 * reach)
                    select (x, y);
        if (step > 0)
            cells = cells.Where(cell => (cell.x - growth.Middle.x + reach) % step == 0 && (cell.y - growth.Middle.y + reach) % step == 0);
        else cells = cells.OrderBy(static cell => Noise.Hash(cell.x, cell.y, 3));
        foreach (var (x, y) in cells)
        {
            float away = MathF.Sqrt(MathF.Pow(x + 1 - growth.Middle.x, 2) + MathF.Pow(y + 1 - growth.Middle.y, 2)) / growth.Radius;
            if (away > 1 || (step == 0 && Noise.Hash(x, y, 5) > 1.25f - away) || IsTaken(x, y) || !Clear(growth.District, x, y)) continue;
            float kind = Noise.Value(x * 0.21f, y * 0.21f, growth.Middle.x) * 0.75f + Noise.Hash(x, y, 13) * 0.35f - 0.05f;
            int resource = rows.ResourceOf(growth.Names[(int)(Math.Clamp(kind, 0, 0.999f) * growth.Names.Length)]);
            Objects.Add(new(growth.District, OBJECT_TYPE.RESOURCE, resource, new(x, y))
            {
                Style = (int)(Noise.Hash(x, y, 19) * MapRows.ResourceStyles), Group = growth.Group
            });
            Take(new(x, y), (Size, Size));
        }
    }

    /// <summary>Whether something may grow here without keeping fog on its district for ever. Lamps must come into sight, so nothing grows
    /// beside them, nor where something is hidden.</summary>
    bool Clear(char district, int x, int y)
    {
        var block = (x / Fog.BLOCK, y / Fog.BLOCK);
        if (Plan.Block(block.Item1, block.Item2) != district || _lamps.Contains(block)
                || Beside(block.Item1, block.Item2).Any(_lamps.Contains))
            return false;
        if (_nooks.Contains(block) || Beside(block.Item1, block.Item2).Any(_nooks.Contains)) return false;
        if (!_overgrown.Add(block)) return true;
        if (LeftInFog(district).All(_nooks.Contains)) return true;
        _overgrown.Remove(block);
        return false;
    }

    /// <summary>The blocks of a district that its lamp leaves in fog. The clearing runs from the lamp through every block without growth or
    /// border, and opens those beside them.</summary>
    IEnumerable<(int X, int Y)> LeftInFog(char district)
    {
        var blocks = _districts[district];
        int own = blocks.FindIndex(_lamps.Contains);
        if (own < 0) return [];
        HashSet<(int X, int Y)> open = [blocks[own]];
        var queue = new Queue<(int X, int Y)>(open);
        while (queue.TryDequeue(out var block))
            if (!_overgrown.Contains(block) && !_borders.Contains(block))
                foreach (var next in Beside(block.X, block.Y))
                    if (Plan.IsDistrict(next.X, next.Y) && open.Add(next)) queue.Enqueue(next);
        return blocks.Where(block => !open.Contains(block) && !_borders.Contains(block));
    }

    bool IsTaken(int x, int y)
    {
        if (x < 0 || y < 0 || x + Size > Plan.Width || y + Size > Plan.Height) return true;
        for (int i = 0; i < Size * Size; i++)
            if (_taken[x + i % Size, y + i / Size] || Cells[x + i % Size + (y + i / Size) * Plan.Width] != (byte)BlockType.None)
                return true;
        return false;
    }

    void Take(Vector2i cell, (int X, int Y) size)
    {
        for (int y = Math.Max(0, cell.y); y < Math.Min(Plan.Height, cell.y + size.Y); y++)
            for (int x = Math.Max(0, cell.x); x < Math.Min(Plan.Width, cell.x + size.X); x++) _taken[x, y] = true;
    }

    static IEnumerable<(int X, int Y)> Beside(int x, int y) => Fog.Around.Select(step => (x + step.x, y + step.y));

    static IEnumerable<(int X, int Y)> Around(int x, int y) =>
        from dy in Enumerable.Range(-1, 3) from dx in Enumerable.Range(-1, 3) where dx != 0 || dy != 0 select (x + dx, y + dy);
}
