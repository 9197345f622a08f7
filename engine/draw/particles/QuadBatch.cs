using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A sprite batch: many coloured pieces of one picture in a single draw call. There is one batch
/// for each size, which is reused.</summary>
sealed class QuadBatch
{
    const int Smallest = 16, Largest = 16384; // an index has 16 bits

    static readonly Dictionary<int, QuadBatch> Batches = [];

    readonly SKPoint[] _corners, _pixels;
    readonly SKColor[] _colors;
    readonly ushort[] _order;
    readonly SKPaint _paint = new();
    int _count;

    QuadBatch(int size)
    {
        _corners = new SKPoint[size * 4];
        _pixels = new SKPoint[size * 4];
        _colors = new SKColor[size * 4];
        _order = new ushort[size * 6];
        for (int i = 0; i < size; i++)
        {
            int at = i * 4;
            ReadOnlySpan<ushort> two = [(ushort)at, (ushort)(at + 1), (ushort)(at + 2), (ushort)at, (ushort)(at + 2), (ushort)(at + 3)];
            two.CopyTo(_order.AsSpan(i * 6));
        }
    }

    /// <summary>Returns an empty batch with room for that many pieces, at most 16384.</summary>
    public static QuadBatch For(int count)
    {
        int size = Math.Clamp((int)BitOperations.RoundUpToPowerOf2((uint)count), Smallest, Largest);
        if (!Batches.TryGetValue(size, out var batch)) Batches[size] = batch = new(size);
        batch._count = 0;
        return batch;
    }

    /// <summary>Adds a piece around its middle; right and up lead to its edges.</summary>
    public void Add(Vector2 middle, Vector2 right, Vector2 up, SKRectI area, SKColor color)
    {
        int at = _count * 4;
        if (at >= _corners.Length) return;
        _count++;
        Set(at, middle - right + up, area.Left, area.Top, color);
        Set(at + 1, middle + right + up, area.Right, area.Top, color);
        Set(at + 2, middle + right - up, area.Right, area.Bottom, color);
        Set(at + 3, middle - right - up, area.Left, area.Bottom, color);
    }

    public void Draw(SKCanvas canvas, SKImage image, SKBlendMode mode)
    {
        Array.Clear(_corners, _count * 4, _corners.Length - _count * 4); // what is left over has no area
        using var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Drawing.Smooth);
        _paint.Shader = shader;
        _paint.BlendMode = mode;
        using var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, _corners, _pixels, _colors, _order);
        canvas.DrawVertices(vertices, SKBlendMode.Modulate, _paint);
        _paint.Shader = null;
    }

    void Set(int at, Vector2 corner, float x, float y, SKColor color) =>
        (_corners[at], _pixels[at], _colors[at]) = (new(corner.X, corner.Y), new(x, y), color);
}
