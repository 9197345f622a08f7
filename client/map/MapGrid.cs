namespace Town;

/// <summary>Where people can walk: a node for every cell, every edge between cells and every corner. It finds their way.</summary>
public sealed class MapGrid
{
    int _width, _height;

    public void Init(int width, int height) => (_width, _height) = (width, height);

    /// <summary>Looks anew at what stands on the cells.</summary>
    public void Refresh() { }

    public void SetBlock(int x, int y) { }

    public void SetBlock(int x, int y, bool value) { }

    public bool IsBlock(int x, int y) => x < 0 || y < 0 || x >= _width || y >= _height;

    /// <summary>From node to node; null when there is no way, or none was found soon enough.</summary>
    public List<AStarNode>? FindPath(int x_start, int y_start, int x_end, int y_end, bool force) => null;

    /// <summary>Slanting first, then straight, whatever stands there.</summary>
    public static List<Vector2> FindPathSimple(Vector2 start_map_pos, Vector2 end_map_pos)
    {
        var way = end_map_pos - start_map_pos;
        float slant = MathF.Min(MathF.Abs(way.X), MathF.Abs(way.Y));
        return [start_map_pos + new Vector2(MathF.Sign(way.X), MathF.Sign(way.Y)) * slant, end_map_pos];
    }
}

/// <summary>One step of a search.</summary>
public sealed class AStarNode
{
    public int _x, _y, _g, _h, _f;
    public AStarNode? _parent;
}
