using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Calculations in the plane.</summary>
static class Flat
{
    /// <summary>From y up to y down and back.</summary>
    public static readonly Matrix3x2 Turn = Matrix3x2.CreateScale(1, -1);

    /// <summary>A place as seen straight from the front.</summary>
    public static Matrix3x2 ToPlane(this in Matrix4x4 m) => new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);

    public static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    public static Matrix3x2 FromSkia(in SKMatrix m) => new(m.ScaleX, m.SkewY, m.SkewX, m.ScaleY, m.TransX, m.TransY);

    public static SKRect Map(in Matrix3x2 m, SKRect area)
    {
        var a = Vector2.Transform(new(area.Left, area.Top), m);
        var b = Vector2.Transform(new(area.Right, area.Top), m);
        var c = Vector2.Transform(new(area.Left, area.Bottom), m);
        var d = Vector2.Transform(new(area.Right, area.Bottom), m);
        var (min, max) = (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
        return new(min.X, min.Y, max.X, max.Y);
    }

    /// <summary>Whether two places are the same, apart from rounding errors: up to a hundredth of a pixel.</summary>
    public static bool IsSame(in Matrix3x2 a, in Matrix3x2 b) =>
        Near(a.M11, b.M11, 1e-4f) && Near(a.M12, b.M12, 1e-4f) && Near(a.M21, b.M21, 1e-4f) && Near(a.M22, b.M22, 1e-4f)
        && Near(a.M31, b.M31, 0.01f) && Near(a.M32, b.M32, 0.01f);

    static bool Near(float a, float b, float room) => MathF.Abs(a - b) <= room;
}
