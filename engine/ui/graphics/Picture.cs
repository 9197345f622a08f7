using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>What all kinds of images can do with their picture.</summary>
public abstract class Picture : Graphic
{
    /// <summary>Makes light cover nothing, so that it is just as bright when it falls on a layer or a kept picture first.</summary>
    static readonly SKColorFilter Uncovering = SKRuntimeEffect.CreateColorFilter("half4 main(half4 color) { return half4(color.rgb, 0); }",
        out _).ToColorFilter();

    /// <summary>Whether it keeps its shape, as large as fits into the rectangle.</summary>
    [field: Authored] public bool KeepsShape { get; set => Set(ref field, value); }

    /// <summary>Shows a piece of the picture: its middle (0 to 1, from the upper left) and how much larger it gets. 0: all of it.</summary>
    [field: Authored] public Vector3 Focus { get; set => Set(ref field, value); }

    /// <summary>Radius of its corners.</summary>
    [field: Authored] public float Round { get; set => Set(ref field, value); }

    /// <summary>How far below it its soft shadow falls.</summary>
    [field: Authored] public float Shade { get; set => Set(ref field, value); }

    /// <summary>Whether the picture adds its light to what lies behind.</summary>
    [field: Authored] public bool Light { get; set => Set(ref field, value); }

    /// <summary>Whether its picture is still on the way. It then paints nothing, not even the one that it still has.</summary>
    public bool IsAwaited { get; set => Set(ref field, value); }

    /// <summary>Hits count only where the picture is at least this opaque.</summary>
    public float HitAlpha;

    protected internal override float Bleed => Shade * 4;

    /// <summary>Where a picture of this size lands in the rectangle.</summary>
    protected SKRect Land(SKRect area, float width, float height)
    {
        if (!KeepsShape || width <= 0 || height <= 0) return area;
        float grow = Focus.Z > 0 ? Focus.Z : 1, fit = MathF.Min(area.Width / width, area.Height / height) * grow;
        var middle = Focus.Z > 0 ? Focus : new(0.5f);
        return SKRect.Create(area.MidX - middle.X * width * fit, area.MidY - middle.Y * height * fit, width * fit, height * fit);
    }

    protected void Paint(SKCanvas canvas, SKRect area, SKImage image, SKRect source, float alpha)
    {
        var target = Land(area, source.Width, source.Height);
        if (Shade > 0) Shadows.Paint(canvas, image, source, target, Shade, alpha * Color.A);
        int state = canvas.Save();
        if (Round > 0)
        {
            using var frame = new SKRoundRect(area, Round);
            canvas.ClipRoundRect(frame, antialias: true);
        }
        // Light has no edges to keep crisp, and often fills the screen.
        var sampling = Light ? Drawing.Smooth : Sampling(canvas, source, target);
        using (var brush = Begin(canvas, target, alpha)) brush.Canvas.DrawImage(image, source, target, sampling, brush.Paint);
        canvas.RestoreToCount(state);
    }

    protected Brush Begin(SKCanvas canvas, SKRect area, float alpha)
    {
        var brush = Effects.Begin(canvas, Material, Color with { A = Color.A * alpha }, area);
        if (!Light) return brush;
        brush.Paint.BlendMode = SKBlendMode.Plus;
        brush.Paint.ColorFilter = brush.Paint.ColorFilter is { } filter ? SKColorFilter.CreateCompose(Uncovering, filter) : Uncovering;
        return brush;
    }

    /// <summary>How to scale a picture. If it gets much smaller it needs the smaller copies, otherwise it looks crisper without them.
    /// The crispest way would take half of the frame where there is no graphics card.</summary>
    internal static SKSamplingOptions Sampling(SKCanvas canvas, SKRect source, SKRect target)
    {
        var m = canvas.TotalMatrix;
        float shrunk = MathF.Max(MathF.Abs(m.ScaleX), MathF.Abs(m.SkewY)) * target.Width / MathF.Max(1, source.Width);
        return shrunk < 0.6f ? new(SKFilterMode.Linear, SKMipmapMode.Linear)
            : Drawing.IsSoftware ? new(SKFilterMode.Linear)
            : new(SKCubicResampler.Mitchell);
    }

    /// <summary>Whether a picture is opaque enough at a point. Those on the graphics card are read back, so ask only for taps.</summary>
    protected bool IsOpaque(SKPoint point, SKRect area, SKImage image, SKRect source)
    {
        var target = Land(area, source.Width, source.Height);
        if (HitAlpha <= 0) return true;
        if (!target.Contains(point)) return false;
        int x = (int)(source.Left + (point.X - target.Left) / target.Width * source.Width),
            y = (int)(source.Top + (point.Y - target.Top) / target.Height * source.Height);
        using var pixel = new SKBitmap(new SKImageInfo(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul));
        return image.ReadPixels(pixel.Info, pixel.GetPixels(), pixel.RowBytes, Math.Min(x, image.Width - 1), Math.Min(y, image.Height - 1))
            && pixel.GetPixel(0, 0).Alpha >= HitAlpha * 255;
    }
}
