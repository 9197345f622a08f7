/*
 * Paints the pieces that windows are built from, as images with stretch borders. Paint opens a
 * surface, scales it and hands its canvas to a callback, which draws with the other methods in the
 * piece's own units. Those methods keep no state: they paint straight onto the canvas they get, so
 * the order of calls decides what covers what. Plate is the largest of them and is composed of
 * Shadow, Box and Stroke. Shades are derived from a base colour through Light and Dark, which both
 * end in Blend.
 */
using SkiaSharp;

namespace Town.Art;

/// <summary>The few strokes every window piece is painted with: what can be touched is a Plate,
/// what holds things is a Box with an Inset.</summary>
public static class Strokes
{
    public const int Margin = 8; // room for the shadow

    const float Fine = 1.5f; // pixels for one unit of a piece's drawing, which is 0.75 units of the canvas

    public static readonly SKColor Paper = new(0xFFFFF4DC), PaperEdge = new(0xFFF3DDB0), Wood = new(0xFFD6975A), Groove = new(0xFF8A5A38),
        Ink = new(0xFF6B4226);

    /// <summary>
    /// Sizes and borders are given in units and come back as pixels, cut down to whole numbers: a
    /// border of 10 becomes 15, one of 15 becomes 22. Even numbers avoid that loss. Top and bottom
    /// fall back to border when they are left out.
    /// </summary>
    public static SkinPiece Paint(int width, int height, int border, Action<SKCanvas> draw, int? top = null, int? bottom = null)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(width * Fine), (int)(height * Fine), SKColorType.Rgba8888,
            SKAlphaType.Premul));
        // Scaling has to come before the callback, or the piece would fill only part of the
        // surface.
        surface.Canvas.Scale(Fine);
        draw(surface.Canvas);
        return new(surface.Snapshot(),
            new((int)(border * Fine), (int)((top ?? border) * Fine), (int)(border * Fine), (int)((bottom ?? border) * Fine)));
    }

    /// <summary>Something to touch: a soft shadow, a coloured outline, a thick lower lip, a glossy face and a light rim.</summary>
    public static void Plate(SKCanvas canvas, SKRect area, float radius, SKColor color, float lip)
    {
        // From here each layer covers the middle of the one before, so only the edges of the lower
        // layers stay visible.
        Shadow(canvas, area, radius, 4);
        Box(canvas, area, radius, Dark(color, 0.48f));
        Box(canvas, Grow(area, -3), radius - 3, Dark(color, 0.70f));
        // The face ends higher than the layer below it by the height of the lip, and that
        // uncovered strip is the lip. An area 60 high with a lip of 6 leaves a face of 48.
        var face = new SKRect(area.Left + 3, area.Top + 3, area.Right - 3, area.Bottom - 3 - lip);
        Box(canvas, face, radius - 4, Light(color, 0.28f), Dark(color, 0.95f));
        var gloss = new SKRect(face.Left + 6, face.Top + 5, face.Right - 6, face.Top + face.Height * 0.48f);
        // The radius may not exceed half the height of the gloss. For a face 48 high the gloss is
        // about 18 high, so its radius stays near 9 even on a very round plate.
        Box(canvas, gloss, MathF.Min(radius - 8, gloss.Height / 2), SKColors.White.WithAlpha(85), SKColors.White.WithAlpha(12));
        // A stroke lies half on each side of its path. Moved in by 1.5 and 2.5 wide, it stays 0.25
        // inside the face.
        Stroke(canvas, Grow(face, -1.5f), radius - 5, SKColors.White.WithAlpha(115), 2.5f);
    }

    /// <summary>
    /// The shadow moves only downwards, but the blur spreads it to all sides, beyond the area.
    /// </summary>
    public static void Shadow(SKCanvas canvas, SKRect area, float radius, float drop, float blur = 3)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = Ink.WithAlpha(110), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)
        };
        canvas.DrawRoundRect(new SKRect(area.Left, area.Top + drop, area.Right, area.Bottom + drop), radius, radius, paint);
    }

    public static void Box(SKCanvas canvas, SKRect area, float radius, SKColor top, SKColor? bottom = null)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = top };
        if (bottom is { } end) paint.Shader = Fade(area.Top, area.Bottom, top, end);
        canvas.DrawRoundRect(area, radius, radius, paint);
    }

    /// <summary>The soft shadow a rim throws into a sunken face.</summary>
    public static void Inset(SKCanvas canvas, SKRect area, float radius, float depth)
    {
        // The clip keeps the blurred stroke inside the face; Restore lifts it again for whatever
        // is drawn next.
        canvas.Save();
        using var clip = new SKRoundRect(area, radius);
        canvas.ClipRoundRect(clip, antialias: true);
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = depth, Color = Ink.WithAlpha(105),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, depth / 2)
        };
        // The stroke is centred on the top edge, a little outside the sides and well below the
        // bottom. With a depth of 6, before blurring, it reaches 3 units in at the top and 1 at
        // the sides, and starts 3 units below the bottom edge.
        canvas.DrawRoundRect(new SKRect(area.Left - depth / 3, area.Top, area.Right + depth / 3, area.Bottom + depth),
            radius, radius, paint);
        canvas.Restore();
    }

    /// <summary>A rim that fades out downwards, like light from above.</summary>
    public static void Stroke(SKCanvas canvas, SKRect area, float radius, SKColor color, float width)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width,
            Shader = Fade(area.Top, area.Top + area.Height * 0.8f, color, color.WithAlpha(0))
        };
        canvas.DrawRoundRect(area, radius, radius, paint);
    }

    public static void Ring(SKCanvas canvas, SKRect area, float radius, SKColor color, float width)
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = color };
        canvas.DrawRoundRect(area, radius, radius, paint);
    }

    /// <summary>Grooves that follow a board's rim at the given depths.</summary>
    public static void Grain(SKCanvas canvas, SKRect area, float radius, params ReadOnlySpan<float> depths)
    {
        // Each groove's radius shrinks with its depth to stay parallel to the rim, but not below
        // 4. The lower side lies 7 units further in than the others.
        foreach (float depth in depths)
            Ring(canvas, new(area.Left + depth, area.Top + depth, area.Right - depth, area.Bottom - depth - 7),
                MathF.Max(4, radius - depth), Dark(Wood, 0.70f).WithAlpha(50), 1.6f);
    }

    /// <summary>A round wooden peg, lit from above.</summary>
    public static void Peg(SKCanvas canvas, float x, float y)
    {
        foreach (var (radius, color, drop) in (ReadOnlySpan<(float, SKColor, float)>)[(7.5f, Dark(Wood, 0.55f), 1),
            (5.5f, Light(Wood, 0.20f), 0), (2.6f, Light(Wood, 0.75f), -1.6f)])
        {
            using var paint = new SKPaint { IsAntialias = true, Color = color };
            // Only a negative drop also moves the circle to the left: the dark base sits 1 lower,
            // the highlight 1.6 up and 1.6 left.
            canvas.DrawCircle(x + MathF.Min(0, drop), y + drop, radius, paint);
        }
    }

    public static void Fill(SKCanvas canvas, SKPath path, SKColor top, SKColor? bottom = null)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = top };
        if (bottom is { } end) paint.Shader = Fade(path.Bounds.Top, path.Bounds.Bottom, top, end);
        canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// Points are pairs of x and y, at least one pair; an odd count fails with an index out of
    /// range. The path is closed back to the first point and belongs to the caller.
    /// </summary>
    public static SKPath Shape(params ReadOnlySpan<float> points)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(points[0], points[1]);
        for (int i = 2; i < points.Length; i += 2) path.LineTo(points[i], points[i + 1]);
        path.Close();
        return path.Detach();
    }

    public static SKShader Fade(float top, float bottom, SKColor from, SKColor to) =>
        SKShader.CreateLinearGradient(new(0, top), new(0, bottom), [from, to], SKShaderTileMode.Clamp);

    /// <summary>
    /// Leaves 4 units free at the top and 8 elsewhere, as shadows fall downwards: 100 by 60 gives
    /// 8, 4 to 92, 52.
    /// </summary>
    public static SKRect Area(int width, int height) => new(Margin, Margin - 4, width - Margin, height - Margin);

    public static SKRect Grow(SKRect area, float by) => new(area.Left - by, area.Top - by, area.Right + by, area.Bottom + by);

    public static SKColor Color(Part part, string otherwise) => Palette.Color(part.Text("color", otherwise));

    public static SKColor Light(SKColor color, float share) => Blend(color, new(0xFFFFFBE0), share);

    /// <summary>Darker, but warm: shadows lean to plum instead of black.</summary>
    public static SKColor Dark(SKColor color, float keep) => Blend(new SKColor(0xFF4A2238).WithAlpha(color.Alpha), color, keep);

    /// <summary>
    /// A share of 0 gives a, 1 gives b, and 0.25 between 100 and 200 gives 125. The alpha is that
    /// of a, which is why Dark gives its plum the alpha of the colour. Shares are not clamped, so
    /// they must lie between 0 and 1.
    /// </summary>
    public static SKColor Blend(SKColor a, SKColor b, float share) =>
        new((byte)(a.Red + (b.Red - a.Red) * share), (byte)(a.Green + (b.Green - a.Green) * share),
            (byte)(a.Blue + (b.Blue - a.Blue) * share), a.Alpha);
}
