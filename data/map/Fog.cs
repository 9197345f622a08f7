namespace Town;

/// <summary>How thick the fog lies on a block of 4 x 4 cells. Whatever isn't 0 counts as fog.</summary>
public enum FogGridType : byte { None, Half, Full }

/// <summary>The fog of war over a map, one byte for each block of cells, row after row. Client and
/// server open it by the same rules.</summary>
public static class Fog
{
    /// <summary>Cells along one side of a block.</summary>
    public const int BLOCK = 4;

    /// <summary>The neighbours of a block, in the order in which fog spreads.</summary>
    public static readonly Vector2i[] Around = [new(-1, 0), new(1, 0), new(0, -1), new(0, 1)];

    /// <summary>
    /// Clears the fog from a block onwards: it spreads through blocks that let it, and clears those beside them as well. Changes the bytes,
    /// new edges included, and returns the cleared blocks in their order.
    /// </summary>
    /// <param name="letsThrough">Whether neither an object nor the ground of a block stops the clearing there.</param>
    /// <param name="spread">Whether it got any further than the first block.</param>
    public static List<Vector2i> Open(byte[] fog, int width, int height, Vector2i from, Func<Vector2i, bool> letsThrough, out bool spread)
    {
        var opened = new List<Vector2i>();
        var queue = new Queue<Vector2i>([from]);
        var queued = new HashSet<Vector2i>();
        spread = false;
        while (queue.TryDequeue(out var block))
        {
            if (letsThrough(block))
                foreach (var step in Around)
                {
                    var next = block + step;
                    if (next.x < 0 || next.y < 0 || next.x >= width || next.y >= height) continue;
                    if (fog[next.x + next.y * width] == 0 || !queued.Add(next)) continue;
                    queue.Enqueue(next);
                    spread = true;
                }
            if (fog[block.x + block.y * width] == 0) continue;
            fog[block.x + block.y * width] = 0;
            opened.Add(block);
        }
        if (opened.Count > 0) MarkEdges(fog, width, height);
        return opened;
    }

    /// <summary>Fog beside a clear block is thin, all other fog is thick.</summary>
    public static void MarkEdges(byte[] fog, int width, int height)
    {
        for (int x = 0; x < width; x++)
            for (int y = 0; y < height; y++)
                if (fog[x + y * width] != 0) fog[x + y * width] = (byte)(IsEdge(new(x, y)) ? FogGridType.Half : FogGridType.Full);

        bool IsEdge(Vector2i block)
        {
            foreach (var step in Around)
            {
                var next = block + step;
                if (next.x >= 0 && next.y >= 0 && next.x < width && next.y < height && fog[next.x + next.y * width] == 0) return true;
            }
            return false;
        }
    }
}
