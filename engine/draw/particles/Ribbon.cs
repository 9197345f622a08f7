using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A band of colour along points, clear at its edges: what trails and lines are drawn with.</summary>
static class Ribbon
{
    /// <param name="at">Width and colour for the share of the way (0 to 1) that a point lies on.</param>
    public static void Draw(SKCanvas canvas, ReadOnlySpan<Vector2> points, Func<float, (float Width, Color Color)> at, SKPaint paint)
    {
        if (points.Length < 2) return;
        var corners = new SKPoint[points.Length * 3];
        var colors = new SKColor[corners.Length];
        var order = new ushort[(points.Length - 1) * 12];
        for (int i = 0; i < points.Length; i++)
        {
            var along = points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)];
            var (width, color) = at(i / (points.Length - 1f));
            var side = along == Vector2.Zero ? Vector2.Zero : new Vector2(-along.Y, along.X) * (width / 2 / along.Length());
            for (int row = 0; row < 3; row++)
            {
                var corner = points[i] + side * (row - 1);
                corners[i * 3 + row] = new(corner.X, corner.Y);
                colors[i * 3 + row] = (row == 1 ? color : color with { A = 0 }).ToSkiaBytes();
            }
        }
        for (int i = 0; i < points.Length - 1; i++)
            for (int row = 0; row < 2; row++)
            {
                int here = i * 3 + row, next = here + 3;
                ReadOnlySpan<ushort> two =
                    [(ushort)here, (ushort)(here + 1), (ushort)next, (ushort)(here + 1), (ushort)(next + 1), (ushort)next];
                two.CopyTo(order.AsSpan((i * 2 + row) * 6));
            }
        using var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, null, colors, order);
        canvas.DrawVertices(vertices, SKBlendMode.Dst, paint); // the colours of the corners, nothing else
    }
}
