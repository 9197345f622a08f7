using System.Numerics;
using SkiaSharp;

namespace Town.Art;

/// <summary>Traces the contour of what can be seen of a picture, so that taps hit a tree and not the air beside it.</summary>
public static class Outline
{
    const int Step = 4;       // pixels per step of the tracing
    const float Straight = 7; // points may lie this far from the line that replaces them
    const float Air = 12;
    static readonly Vector2 Small = new Vector2(2 * Studio.CellX, 2.2f * Studio.CellY) * Studio.Unit; // as much as one square of ground
    const byte Solid = 150;   // shadows on the ground are fainter

    /// <summary>The outlines of the larger pieces, each a few dozen points at most.</summary>
    public static Vector2[][] Trace(SKImage image)
    {
        int width = image.Width / Step + 3, height = image.Height / Step + 3;
        using var pixels = new SKBitmap(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        image.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        bool[] solid = new bool[width * height];
        for (int y = 1; y < height - 1; y++)
            for (int x = 1; x < width - 1; x++)
                solid[y * width + x] = IsSolid((x - 1) * Step + Step / 2, (y - 1) * Step + Step / 2);

        var outlines = new List<Vector2[]>();
        bool[] seen = new bool[solid.Length];
        for (int i = 0; i < solid.Length; i++)
            if (solid[i] && !seen[i])
            {
                int size = Flood(solid, seen, width, i);
                if (size >= 12) outlines.Add(Simplify(Walk(solid, width, i)));
            }
        return HullOf(outlines) is { } hull ? [hull] : [.. outlines];

        bool IsSolid(int x, int y) => x < image.Width && y < image.Height && pixels.GetPixel(x, y).Alpha >= Solid;
    }

    /// <summary>One outline around everything in a small picture, with a little air: a finger can't hit one of several stones.
    /// Null for larger pictures.</summary>
    static Vector2[]? HullOf(List<Vector2[]> outlines)
    {
        var points = outlines.SelectMany(static outline => outline).ToArray();
        if (points.Length < 3 || points.Max(static point => point.X) - points.Min(static point => point.X) > Small.X
                || points.Max(static point => point.Y) - points.Min(static point => point.Y) > Small.Y)
            return null;
        var hull = Hull(points);
        var middle = hull.Aggregate(static (sum, point) => sum + point) / hull.Length;
        return [.. hull.Select(point => point + Vector2.Normalize(point - middle) * Air)];
    }

    /// <summary>The shortest line around all points, as a rubber band would lie.</summary>
    public static Vector2[] Hull(IEnumerable<Vector2> points)
    {
        var sorted = points.OrderBy(static point => point.X).ThenBy(static point => point.Y).ToArray();
        return [.. Half(sorted), .. Half(sorted.Reverse())];

        static List<Vector2> Half(IEnumerable<Vector2> points)
        {
            var line = new List<Vector2>();
            foreach (var point in points)
            {
                while (line is [.., var before, var last]
                        && (last.X - before.X) * (point.Y - before.Y) - (last.Y - before.Y) * (point.X - before.X) <= 0)
                    line.RemoveAt(line.Count - 1);
                line.Add(point);
            }
            line.RemoveAt(line.Count - 1);
            return line;
        }
    }

    static int Flood(bool[] solid, bool[] seen, int width, int start)
    {
        var open = new Stack<int>([start]);
        seen[start] = true;
        int size = 0;
        while (open.TryPop(out int i))
        {
            size++;
            foreach (int next in (ReadOnlySpan<int>)[i - 1, i + 1, i - width, i + width])
                if (solid[next] && !seen[next])
                {
                    seen[next] = true;
                    open.Push(next);
                }
        }
        return size;
    }

    /// <summary>Follows the border of a piece with the right hand on it, from its first cell in reading order.</summary>
    static List<Vector2> Walk(bool[] solid, int width, int start)
    {
        // Corners between cells; directions right, down, left, up.
        ReadOnlySpan<(int X, int Y)> ways = [(1, 0), (0, 1), (-1, 0), (0, -1)];
        int x = start % width, y = start / width, way = 0, firstX = x, firstY = y;
        var points = new List<Vector2>();
        do
        {
            points.Add(new Vector2(x - 1, y - 1) * Step);
            (x, y) = (x + ways[way].X, y + ways[way].Y);
            // The two cells ahead: the piece lies on the right, the open on the left.
            var (ahead, beside) = way switch
            {
                0 => (Cell(x, y), Cell(x, y - 1)),
                1 => (Cell(x - 1, y), Cell(x, y)),
                2 => (Cell(x - 1, y - 1), Cell(x - 1, y)),
                _ => (Cell(x, y - 1), Cell(x - 1, y - 1)),
            };
            if (!ahead) way = (way + 1) % 4;
            else if (beside) way = (way + 3) % 4;
        }
        while (x != firstX || y != firstY || way != 0);
        return points;

        bool Cell(int cx, int cy) => solid[cy * width + cx];
    }

    static Vector2[] Simplify(List<Vector2> points)
    {
        int far = Enumerable.Range(0, points.Count).MaxBy(i => Vector2.DistanceSquared(points[i], points[0]));
        var kept = new List<Vector2>();
        Keep(0, far);
        Keep(far, points.Count);
        return [.. kept];

        void Keep(int from, int to)
        {
            Vector2 start = points[from], end = points[to % points.Count], along = Vector2.Normalize(end - start);
            int worst = -1;
            float most = Straight;
            for (int i = from + 1; i < to; i++)
            {
                var away = points[i] - start;
                float distance = MathF.Abs(away.X * along.Y - away.Y * along.X);
                if (distance > most) (worst, most) = (i, distance);
            }
            if (worst < 0)
            {
                kept.Add(start);
                return;
            }
            Keep(from, worst);
            Keep(worst, to);
        }
    }
}
