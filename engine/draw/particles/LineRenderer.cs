/*
 * Keeps a line's points, flattened to x and y, and paints them through Ribbon; setting the points
 * or a different colour reports a change to the renderer.
 */
using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A line through points of the world: beams, outlines.</summary>
public sealed class LineRenderer : Renderer, IColored
{
    public float StartWidth = 0.1f, EndWidth = 0.1f;

    [Authored] Color _color = Color.White;

    Vector2[] _points = [];

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }

    public void SetPoints(params ReadOnlySpan<Vector3> points)
    {
        _points = new Vector2[points.Length];
        for (int i = 0; i < points.Length; i++) _points[i] = new(points[i].X, points[i].Y);
        Changed();
    }

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        using var paint = new SKPaint();
        // The share runs from 0 at the first point to 1 at the last, so widths of 0.1 and 0.3 give
        // 0.2 halfway.
        Ribbon.Draw(canvas, _points, share => (float.Lerp(StartWidth, EndWidth, share), _color), paint);
    }
}
