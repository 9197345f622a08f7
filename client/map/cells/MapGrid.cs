namespace Town;

/// <summary>
/// The navigation grid: where people can walk. There is a node for the middle of every cell (both numbers odd), for every edge between two
/// cells and for every corner (both even), so that one can squeeze through between two neighbours.
/// </summary>
public sealed partial class MapGrid
{
    int _width, _height;

    /// <summary>Where nobody gets through: because of the ground alone, and with everything that stands there.</summary>
    bool[,] _block_array = new bool[0, 0], _grid_array = new bool[0, 0];

    /// <param name="width">Nodes: two for each cell and one more.</param>
    public void Init(int width, int height)
    {
        (_width, _height) = (width, height);
        _block_array = new bool[width, height];
        _grid_array = new bool[width, height];
        for (int x = 0; x < width; x++)
            for (int y = 0; y < height; y++)
                _block_array[x, y] = !IsCorner(x, y) && (IsGroundBlocked(Before(x), Before(y)) || IsGroundBlocked(x / 2, y / 2));
        Refresh();
    }

    /// <summary>Updates all nodes after changes on the cells.</summary>
    public void Refresh() => Refresh(Vector2i.zero, new(_width / 2, _height / 2));

    /// <summary>Updates the nodes of the cells from one corner up to, but not including, another.</summary>
    public void Refresh(Vector2i from, Vector2i to)
    {
        from = new(Math.Max(from.x, 0), Math.Max(from.y, 0));
        to = new(Math.Min(to.x, _width / 2), Math.Min(to.y, _height / 2));
        if (from.x >= to.x || from.y >= to.y) return;
        int[,] objects = new int[to.x - from.x + 2, to.y - from.y + 2]; // with the cells around them
        for (int x = 0; x < objects.GetLength(0); x++)
            for (int y = 0; y < objects.GetLength(1); y++) objects[x, y] = ObjectAt(from.x + x - 1, from.y + y - 1);
        int Object(int x, int y) => objects[x - from.x + 1, y - from.y + 1];

        for (int x = 2 * from.x; x <= 2 * to.x; x++)
            for (int y = 2 * from.y; y <= 2 * to.y; y++)
                if (!IsCorner(x, y)) _grid_array[x, y] = _block_array[x, y] || IsInside(Object(Before(x), Before(y)), Object(x / 2, y / 2));
        for (int x = 2 * from.x; x <= 2 * to.x; x += 2)
            for (int y = 2 * from.y; y <= 2 * to.y; y += 2)
                _grid_array[x, y] = IsEnclosed(x, y);
    }

    // A node that is no corner lies between two cells; a middle lies "between" its own cell and itself.

    static bool IsCorner(int x, int y) => x % 2 == 0 && y % 2 == 0;

    static int Before(int node) => (node + 1) / 2 - 1;

    /// <summary>Whether a node lies within one object: there is no way through one, but there is along the seam of two.</summary>
    static bool IsInside(int objectBefore, int objectAfter) => objectBefore >= 0 && objectBefore == objectAfter;

    static bool IsGroundBlocked(int x, int y) =>
        BlockManager.Instance.IsBlock(x, y, exceptSoftBlock: true, includeLockFog: false, exceptLockWalk: false);

    static int ObjectAt(int x, int y) => MapManager.Instance.IsPosInGrid(x, y) ? MapManager.Instance.GetRegistObjNotPlayer(x, y) : -1;

    /// <summary>Updates one node.</summary>
    [ForScripts] public void SetBlock(int x, int y) => SetBlock(x, y, IsCorner(x, y)
        ? IsEnclosed(x, y)
        : _block_array[x, y] || IsInside(ObjectAt(Before(x), Before(y)), ObjectAt(x / 2, y / 2)));

    public void SetBlock(int x, int y, bool value) => _grid_array[x, y] = value;

    bool IsEnclosed(int x, int y) => IsBlock(x - 1, y) && IsBlock(x + 1, y) && IsBlock(x, y - 1) && IsBlock(x, y + 1);

    public bool IsBlock(int x, int y) => x < 0 || y < 0 || x >= _width || y >= _height || _grid_array[x, y];
}
