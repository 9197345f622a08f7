namespace Town;

/// <summary>One step of an A* search: the cost from the start, the guess to the end, and both together.</summary>
public sealed class AStarNode
{
    public int _x, _y, _g, _h, _f;
    public AStarNode? _parent;
}

// The way from node to node. A search looks at no more than about a hundred nodes: if the way is longer, people simply walk straight.
public partial class MapGrid
{
    const int MOST_EXPANSIONS = 100, MOST_FORCED_EXPANSIONS = 1000;
    const int STRAIGHT = 10, SLANTING = 14;

    /// <summary>All nodes from start to end; null when there is no way, or none was found soon enough.</summary>
    /// <param name="force">Whether to search ten times as long.</param>
    public List<AStarNode>? FindPath(int x_start, int y_start, int x_end, int y_end, bool force)
    {
        if (IsBlock(x_start, y_start) || IsBlock(x_end, y_end)) return null;
        var start = new AStarNode { _x = x_start, _y = y_start };
        var open = new List<AStarNode> { start };
        var known = new Dictionary<(int, int), AStarNode> { [(x_start, y_start)] = start };
        int most = force ? MOST_FORCED_EXPANSIONS : MOST_EXPANSIONS;
        for (int expansions = 0; expansions <= most && open.Count > 0; expansions++)
        {
            int best = 0;
            for (int i = 1; i < open.Count; i++)
                if (open[i]._f < open[best]._f) best = i;
            var current = open[best];
            open.RemoveAt(best);

            for (int dx = -1; dx <= 1; dx++)
                for (int dy = -1; dy <= 1; dy++)
                {
                    int x = current._x + dx, y = current._y + dy;
                    if ((dx == 0 && dy == 0) || x < 0 || y < 0 || x >= _width || y >= _height) continue;
                    if (x == x_end && y == y_end) return Way(new() { _x = x, _y = y, _parent = current });
                    if (_grid_array[x, y] || (x != 0 && y != 0 && _grid_array[current._x, y] && _grid_array[x, current._y])) continue;
                    int cost = current._g + (dx == 0 || dy == 0 ? STRAIGHT : SLANTING);
                    if (!known.TryGetValue((x, y), out var next))
                    {
                        known[(x, y)] = next = new() { _x = x, _y = y, _h = STRAIGHT * (Math.Abs(x_end - x) + Math.Abs(y_end - y)) };
                        open.Add(next);
                    }
                    else if (cost >= next._g || !open.Contains(next)) continue;
                    next._g = cost;
                    next._f = cost + next._h;
                    next._parent = current;
                }
        }
        return null;

        static List<AStarNode> Way(AStarNode end)
        {
            var way = new List<AStarNode>();
            for (var node = end; node is not null; node = node._parent) way.Add(node);
            way.Reverse();
            return way;
        }
    }

    /// <summary>A way in cells of the map that goes diagonally first, then straight, whatever stands there.</summary>
    public static List<Vector2> FindPathSimple(Vector2 start_map_pos, Vector2 end_map_pos)
    {
        var way = end_map_pos - start_map_pos;
        float slant = MathF.Min(MathF.Abs(way.X), MathF.Abs(way.Y));
        return [start_map_pos + new Vector2(MathF.Sign(way.X), MathF.Sign(way.Y)) * slant, end_map_pos];
    }
}
