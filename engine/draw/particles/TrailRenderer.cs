using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A trail along the way that its node has just come, fading out behind it.</summary>
public sealed class TrailRenderer : Renderer, IColored
{
    /// <summary>Seconds until a point is gone.</summary>
    public float Lifetime = 0.4f;

    /// <summary>World units at the node; it ends in a tip.</summary>
    public float Width = 0.3f;

    public bool Additive;

    [Authored] Color _color = Color.White;

    readonly List<(Vector2 At, double Time)> _points = [];

    public Color Color { get => _color; set { if (_color != value) { _color = value; Changed(); } } }

    /// <summary>Removes the trail. To be called before the node jumps somewhere else.</summary>
    public void Clear() => _points.Clear();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    protected override void LateUpdate()
    {
        var here = new Vector2(Node.Position.X, Node.Position.Y);
        int old = _points.FindIndex(point => point.Time > Clock.Time - Lifetime);
        _points.RemoveRange(0, old < 0 ? _points.Count : old);
        if (_points.Count == 0 || _points[^1].At != here) _points.Add((here, Clock.Time));
        if (_points.Count > 1) Changed();
    }

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        Span<Vector2> points = stackalloc Vector2[Math.Min(_points.Count, 256)];
        for (int i = 0; i < points.Length; i++) points[i] = _points[_points.Count - points.Length + i].At;
        using var paint = new SKPaint { BlendMode = Additive ? SKBlendMode.Plus : SKBlendMode.SrcOver };
        Ribbon.Draw(canvas, points, share => (Width * share, _color with { A = _color.A * share }), paint);
    }
}
