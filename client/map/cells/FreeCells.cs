namespace Town;

/// <summary>
/// An occupancy grid of the cells that are free on a map: ground, fog and everything that stands there in one table. It remembers what it
/// last saw and works out only what has changed since, so that a change costs the same on the largest map.
/// </summary>
sealed class FreeCells(int width, int height)
{
    /// <summary>Cells from the first corner up to, but not including, the second.</summary>
    readonly record struct Area(Vector2i From, Vector2i To);

    /// <summary>All that decides which cells an object takes and who gets past it.</summary>
    readonly record struct Look(Vector2i Place, int Kind, int Style, int Status);

    sealed class Seen
    {
        public Look Look;
        public Area Area;
        public int Round;

        /// <summary>How often it counts on its cells: once, but not at all for pens, which may be entered.</summary>
        public int Stands;
    }

    readonly BlockType[,] _cells = new BlockType[width, height];

    /// <summary>How many objects stand on each cell.</summary>
    readonly int[,] _standing = new int[width, height];

    readonly Dictionary<BaseGameObjectData, Seen> _seen = [];
    readonly BaseGameObjectData?[] _owners = new BaseGameObjectData?[width * height];
    readonly byte[] _ground = new byte[width * height], _fog = new byte[width / Fog.BLOCK * (height / Fog.BLOCK)];
    readonly List<Area> _changed = [];
    int _round;

    /// <summary>Outside the map everything is blocked.</summary>
    public BlockType this[Vector2i cell] =>
        cell.x >= 0 && cell.y >= 0 && cell.x < width && cell.y < height ? _cells[cell.x, cell.y] : BlockType.HardBlock;

    /// <param name="owners">The object that holds each cell.</param>
    /// <param name="skipped">The object in the player's hand, which stands nowhere.</param>
    /// <param name="paths">Is updated for every cell where people may be able to walk differently now.</param>
    public void Update(IEnumerable<BaseGameObjectData> all, BaseGameObjectData?[] owners, int skipped, MapGrid paths)
    {
        _round++;
        _changed.Clear();
        LookAt(all, skipped);
        Compare(BlockManager.Instance.GetBlockData() ?? [], _ground, 1);
        Compare(FogManager.Instance.GetFogData() ?? [], _fog, Fog.BLOCK);
        for (int i = 0; i < _owners.Length; i++)
            if (owners[i] != _owners[i])
            {
                _owners[i] = owners[i];
                Change(i, 1);
            }

        // The first time, and when much has changed at once, it is quicker to look at everything.
        if (_round == 1 || _changed.Count > width + height)
        {
            _changed.Clear();
            _changed.Add(new(Vector2i.zero, new(width, height)));
        }
        foreach (var area in _changed)
        {
            ForEach(area, (x, y) =>
            {
                var ground = GroundAt(x, y);
                _cells[x, y] = ground != BlockType.Fog && _standing[x, y] > 0 ? BlockType.BuildingOrRes : ground;
            });
            paths.Refresh(area.From, area.To);
        }
    }

    void LookAt(IEnumerable<BaseGameObjectData> all, int skipped)
    {
        int count = 0;
        foreach (var data in all)
        {
            if (data.id == skipped) continue;
            count++;
            var look = new Look(data.logic_pos, data.resource_id, data.style, data.status);
            var seen = _seen.GetOrAdd(data);
            seen.Round = _round;
            if (seen.Look == look) continue;
            Put(seen, -1);
            seen.Look = look;
            seen.Area = new(data.logic_pos, data.logic_pos + data.GetSize());
            seen.Stands = MapBuildingConfig.GetRow(data.resource_id) is { type: (int)BuildType.Poultry or (int)BuildType.Livestock }
                ? 0
                : 1;
            Put(seen, 1);
        }
        if (count == _seen.Count) return;
        foreach (var (data, seen) in _seen)
            if (seen.Round != _round)
            {
                Put(seen, -1);
                _seen.Remove(data);
            }
    }

    void Put(Seen seen, int times)
    {
        ForEach(seen.Area, (x, y) => _standing[x, y] += seen.Stands * times);
        _changed.Add(seen.Area);
    }

    /// <summary>Notes where two tables differ and makes the second like the first.</summary>
    /// <param name="side">Cells that one entry covers, each way.</param>
    void Compare(ReadOnlySpan<byte> now, Span<byte> before, int side)
    {
        int end = Math.Min(now.Length, before.Length);
        for (int i = Same(now, before); i < end; i += 1 + Same(now[(i + 1)..], before[(i + 1)..]))
        {
            before[i] = now[i];
            Change(i, side);
        }

        static int Same(ReadOnlySpan<byte> a, ReadOnlySpan<byte> b) => a.CommonPrefixLength(b);
    }

    void Change(int index, int side)
    {
        var from = new Vector2i(index % (width / side) * side, index / (width / side) * side);
        _changed.Add(new(from, from + new Vector2i(side, side)));
    }

    void ForEach(Area area, Action<int, int> call)
    {
        for (int x = Math.Max(area.From.x, 0); x < Math.Min(area.To.x, width); x++)
            for (int y = Math.Max(area.From.y, 0); y < Math.Min(area.To.y, height); y++) call(x, y);
    }

    static BlockType GroundAt(int x, int y)
    {
        var ground = BlockManager.Instance;
        if (ground.IsBlock(x, y, exceptSoftBlock: true, includeLockFog: false, exceptLockWalk: false)) return BlockType.HardBlock;
        if (ground.IsSoftBlock(x, y)) return BlockType.SoftBlock;
        return FogManager.Instance.IsFog(x / Fog.BLOCK, y / Fog.BLOCK) ? BlockType.Fog : BlockType.None;
    }
}
