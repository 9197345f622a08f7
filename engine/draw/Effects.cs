using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// Turns materials into paint, for sprites and for graphics of the user interface alike:
/// <c>using var brush = Effects.Begin(canvas, material, tint, area);</c>, then draw on <c>brush.Canvas</c> with <c>brush.Paint</c>.
/// </summary>
public static class Effects
{
    static readonly SKPaint Paint = new();

    /// <param name="tint">Multiplied into whatever is drawn with the paint. Text has colours of its own: give white, then set the paint's colour.</param>
    /// <param name="area">Where the thing stands on the canvas; effects that know left from right measure in it.</param>
    public static Brush Begin(SKCanvas canvas, Material? material, Color tint, SKRect area)
    {
        Paint.Reset();
        Paint.IsAntialias = true;
        Paint.ColorF = new(1, 1, 1, tint.A);
        if (tint with { A = 1 } != Color.White) Paint.ColorFilter = SKColorFilter.CreateBlendMode((tint with { A = 1 }).ToSkiaBytes(), SKBlendMode.Modulate);
        return new(canvas, Paint);
    }
}

/// <summary>What one thing is painted with. Its paint is good until it is disposed, which ends the effect.</summary>
public readonly ref struct Brush
{
    public SKCanvas Canvas { get; }
    public SKPaint Paint { get; }

    internal Brush(SKCanvas canvas, SKPaint paint) => (Canvas, Paint) = (canvas, paint);

    public void Dispose() { }
}
