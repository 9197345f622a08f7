namespace Town;

/// <summary>The fog of war over the map: where it lies, and how it opens. Places are blocks of 4 x 4 cells unless said otherwise.</summary>
public sealed partial class FogManager
{
    int width_, height_;

    /// <summary>The file's own bytes, changed in place; they travel to the server as they are. Null while no map is there.</summary>
    byte[]? fog_grid_data;
    readonly Dictionary<int, FogGridData> all_fog_data = [];
    bool _needUpdateFog;
    Node? _root;

    public static FogManager Instance { get; } = new();

    public void Init(int width, int height, byte[] data)
    {
        width_ = width;
        height_ = height;
        fog_grid_data = data;
        for (int x = 0; x < width; x++)
            for (int y = 0; y < height; y++)
            {
                var block = new FogGridData(x, y, data[XY2Index(x, y)]);
                block.Init();
                all_fog_data[XY2Index(x, y)] = block;
            }
        int order = all_fog_data.Count + 1; // what lies further up the screen is drawn first
        foreach (var block in all_fog_data.Values.OrderBy(static block => block.GetGridX() - block.GetGridY())
                .ThenBy(static block => block.GetGridX()))
            block.SetSortingOrder(order--);
    }

    public void Clear()
    {
        ClearBigClouds();
        foreach (var block in all_fog_data.Values) block.Clear();
        all_fog_data.Clear();
        fog_grid_data = null;
        _root.OrNull()?.Destroy();
        _root = null;
        OpensFrom = null;
        _isWorthALook = false;
    }

    /// <summary>All clouds hang here, and drift a little to and fro.</summary>
    public Node GetFogRootObj()
    {
        if (_root.Exists()) return _root;
        _root = new("FogRootObj", MapManager.Instance.MapRoot);
        var drift = _root.Add<Drift>();
        Tweens.Value(drift, 7, () => drift.Offset, value => drift.Offset = value, new Vector2(1.2f, 0.4f)).SetEase(Ease.InOutSine)
            .SetLoops(-1, LoopKind.BackAndForth);
        return _root;
    }

    public int XY2Index(int x, int y) => x + y * width_;

    [ForScripts] public Vector2i Index2XY(int index) => new(index % width_, index / width_);

    // ---- questions. Only the index is bounded: beside a row lies the next one.

    bool IsInside(int index) => index >= 0 && fog_grid_data is not null && index < fog_grid_data.Length;

    /// <summary>A <see cref="FogGridType"/> as a number.</summary>
    public int GetFogGridType(int x, int y) =>
        fog_grid_data is null ? (int)FogGridType.Full : IsInside(XY2Index(x, y)) ? fog_grid_data[XY2Index(x, y)] : 0;

    /// <summary>Where there is no map there is fog.</summary>
    public bool IsFog(int x, int y) => !IsInside(XY2Index(x, y)) || fog_grid_data![XY2Index(x, y)] != 0;

    /// <summary>The block over a cell of the map.</summary>
    public FogGridData? GetFogGridData(int x, int y) => all_fog_data.GetValueOrDefault(XY2Index(x / Fog.BLOCK, y / Fog.BLOCK));

    /// <summary>For a cell of the map: whether nothing there keeps its block shut.</summary>
    public bool IsGridEmpty(int x, int y) => GetFogGridData(x, y)?.IsGridEmpty() ?? false;

    public byte[]? GetFogData() => fog_grid_data;

    /// <summary>A clear block whose first cell is free; null when there is none.</summary>
    public Vector2i? GetRandomNotFogPoint()
    {
        FogGridData[] free = [.. all_fog_data.Values.Where(block => !IsFog(block.GetGridX(), block.GetGridY()) &&
            !BlockManager.Instance.IsBlock(block.GetGridX() * Fog.BLOCK, block.GetGridY() * Fog.BLOCK,
                exceptSoftBlock: false, includeLockFog: false, exceptLockWalk: false))];
        if (free.Length == 0) return null;
        var drawn = Luck.Dice().GetItems(free, 1)[0];
        return new(drawn.GetGridX(), drawn.GetGridY());
    }

    // ---- changes

    public void SetFog(int x, int y, bool setting, bool needFade)
    {
        int index = XY2Index(x, y);
        if (!IsInside(index)) return;
        fog_grid_data![index] = (byte)(setting ? FogGridType.Full : FogGridType.None);
        all_fog_data.GetValueOrDefault(index)?.UpdateData(fog_grid_data[index], needFade);
    }

    /// <summary>Takes over the fog that the server has sent. It can't be seen before <see cref="UpdateFogEdgeEffect"/>.</summary>
    public void UpdateFogFromServer(byte[] fog_data)
    {
        if (fog_grid_data is { } mine) fog_data.AsSpan(0, Math.Min(fog_data.Length, mine.Length)).CopyTo(mine);
    }

    /// <summary>Has edges and clouds updated once, late in this frame.</summary>
    public void UpdateFogEdgeEffect() => _needUpdateFog = true;

    public void LateUpdate()
    {
        if (!_needUpdateFog) return;
        _needUpdateFog = false;
        if (fog_grid_data is not { } fog) return;
        Fog.MarkEdges(fog, width_, height_);
        foreach (var (index, block) in all_fog_data) block.UpdateData(fog[index], needFadeItem: false);
    }
}
