/*
 * Draws a blurred, tinted silhouette of an image, moved down by the depth, for the caller to cover
 * with the image itself. Paint looks the silhouette up by image, source, rounded size and depth,
 * and has Make render it on a miss. Opacity stays out of the key, since it is applied at drawing.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Soft drop shadows below icons. Blurring one costs more than the icon itself, so each size is made once
/// and kept as long as its picture.</summary>
static class Shadows
{
    /// <summary>
    /// SrcIn keeps the image's alpha and replaces its colours, so only the outline survives.
    /// </summary>
    static readonly SKColorFilter Tint = SKColorFilter.CreateBlendMode(new(0x66552A14), SKBlendMode.SrcIn);
    /// <summary>
    /// Held weakly by image: an entry doesn't keep its image alive.
    /// </summary>
    static readonly ConditionalWeakTable<SKImage, Dictionary<(SKRect, int, int, float), GpuPicture>> Known = [];

    public static void Paint(SKCanvas canvas, SKImage image, SKRect source, SKRect target, float depth, float alpha)
    {
        // Three deviations hold nearly all of a blur: depth 4 gives blur 3.2 and margin 10.
        float blur = depth * 0.8f, margin = MathF.Ceiling(blur * 3);
        // Rounded up, so widths 40.2 and 40.9 share one shadow.
        var key = (source, (int)MathF.Ceiling(target.Width), (int)MathF.Ceiling(target.Height), depth);
        var sizes = Known.GetOrCreateValue(image);
        if (!sizes.TryGetValue(key, out var shadow)) sizes[key] = shadow = new(Make(image, source, key.Item2, key.Item3, margin, blur));
        using var paint = new SKPaint { ColorF = new(1, 1, 1, alpha) };
        canvas.DrawImage(shadow.Image,
            new SKRect(target.Left - margin, target.Top - margin + depth, target.Right + margin, target.Bottom + margin + depth),
            Drawing.Smooth, paint);
    }

    static SKImage Make(SKImage image, SKRect source, int width, int height, float margin, float blur)
    {
        var info = new SKImageInfo(width + 2 * (int)margin, height + 2 * (int)margin, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = image.IsTextureBacked ? Drawing.MakeSurface(info.Width, info.Height) : SKSurface.Create(info);
        surface.Canvas.Clear();
        using var soft = SKImageFilter.CreateBlur(blur, blur);
        using var paint = new SKPaint { ImageFilter = soft, ColorFilter = Tint };
        // Inset by the margin, or the blur would be cut at the edges.
        surface.Canvas.DrawImage(image, source, SKRect.Create(margin, margin, width, height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
        return surface.Snapshot();
    }
}
