/*
 * Paints the forms of effects in pale tones around the point (0, 0). Draw moves and scales the
 * canvas to that field, then runs the entry of Forms that the part names; an unknown name throws
 * KeyNotFoundException. Closed outlines go through Piece, which rounds and shades them, and soft
 * light goes through Light. The forms rely on the transform that Draw has set.
 */
using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>The small pale pieces that effects are made of, and that each effect colours. They are drawn between -50 and 50.</summary>
public static class Specks
{
    const int Size = 72;

    static readonly SKColor Pale = SKColors.White, Shade = new(0xFFD8C8D0);

    static readonly Dictionary<string, Action<SKCanvas>> Forms = new()
    {
        ["puff"] = Puff, ["spark"] = Spark, ["ring"] = Ring, ["chip"] = Chip, ["flash"] = Flash,
        ["star"] = canvas => Piece(canvas, "M0-38L11-13L37-11L17 7L23 34L0 20L-23 34L-17 7L-37-11L-11-13Z", 9),
        ["confetti"] = canvas => Piece(canvas, "M-24-38H24V38H-24Z", 6),
        ["drop"] = canvas => Piece(canvas, "M0-42C10-16 26-4 26 14A26 26 0 0 1-26 14C-26-4-10-16 0-42Z"),
        ["blade"] = canvas => Piece(canvas, "M-46 14C-14-14 18-18 46-8C18-6-10 4-40 20Z"), ["shadow"] = Shadow, ["wave"] = Wave,
        ["gull-up"] = canvas => Gull(canvas, -30), ["gull"] = canvas => Gull(canvas, -9), ["gull-down"] = canvas => Gull(canvas, 12),
        ["leaf"] = Leaf, ["petal"] = canvas => Piece(canvas, "M-36 4C-34-26 6-30 38-16C30-6 34 2 40 12C8 30-30 28-36 4Z"),
    };

    /// <summary>"height" leaves out the empty space above and below large, flat ones: even that takes time to paint.</summary>
    public static SkinPiece Draw(Part part)
    {
        // The scale follows Size alone, so a smaller height cuts the field off and doesn't squash
        // the form: at 36, y is seen from -25 to 25.
        int height = part.Count("height", Size);
        return Paint(Size, height, 0, canvas =>
        {
            canvas.Translate(Size / 2, height / 2);
            canvas.Scale(Size / 100f);
            Forms[part.Text("form")](canvas);
        });
    }

    /// <summary>A round cloud of smoke, lit from above.</summary>
    static void Puff(SKCanvas canvas)
    {
        // SrcATop paints only where something already is. This layer holds nothing but the cloud,
        // so the shading keeps to its shape and leaves the canvas beneath alone.
        canvas.SaveLayer();
        using var soft = new SKPaint { IsAntialias = true, Color = Pale, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3) };
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(-16, 11, 21), (15, 12, 22), (0, -12, 25), (0, 8, 24),
                (19, -6, 17), (-20, -6, 16)])
            canvas.DrawCircle(x, y, size, soft);
        // The three colours are spread evenly: white up to 26 from the centre, then a change to
        // Shade, which holds from 52 on.
        Light(canvas, -8, -14, 52, [Pale, Pale, Shade], SKBlendMode.SrcATop);
        // These end in alpha 0, so they brighten two lower lobes and leave the rest as it is.
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(15, 12, 15), (-14, 12, 12)])
            Light(canvas, x, y, size, [Pale, Pale.WithAlpha(0)], SKBlendMode.SrcATop);
        canvas.Restore();
    }

    /// <summary>A star with four thin points.</summary>
    static void Spark(SKCanvas canvas)
    {
        Light(canvas, 0, 0, 26, [Pale.WithAlpha(150), Pale.WithAlpha(0)]);
        using var path = SKPath.ParseSvgPathData("M0-48C4-12 12-4 48 0C12 4 4 12 0 48C-4 12-12 4-48 0C-12-4-4-12 0-48Z");
        Fill(canvas, path, Pale);
    }

    /// <summary>The first moment of a blast.</summary>
    static void Flash(SKCanvas canvas) => Light(canvas, 0, 0, 48, [Pale, Pale.WithAlpha(210), Pale.WithAlpha(0)]);

    static void Ring(SKCanvas canvas)
    {
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 6, Color = Pale,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 1.5f)
        };
        // The radius and half the pen make 46, which leaves 4 for the blur before the edge of the
        // field.
        canvas.DrawCircle(0, 0, 43, pen);
    }

    /// <summary>A splinter of wood or stone: a lit top, a side in the shade.</summary>
    static void Chip(SKCanvas canvas)
    {
        // The whole splinter comes first, in dark tones. The lit face shares its three upper
        // corners and covers that part, so the side below stays dark.
        Piece(canvas, "M-34-10L-6-32L34-18L26 16L-8 32L-32 14Z", 4, Shade, new(0xFFB8A4B0));
        Piece(canvas, "M-34-10L-6-32L34-18L4 0Z", 3, Pale, Pale);
    }

    /// <summary>The shadow of a cloud.</summary>
    static void Shadow(SKCanvas canvas)
    {
        using var soft = new SKPaint { IsAntialias = true, Color = Pale, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5) };
        canvas.SaveLayer();
        // The ovals reach from y -16.5 to 16.1 and the blur spreads them farther, so a lower
        // "height" must leave room for both.
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(-20, 3, 13), (-4, -6, 15), (13, -2, 13),
                (25, 4, 9), (2, 7, 13)])
            canvas.DrawOval(x, y, size, size * 0.7f, soft);
        canvas.Restore();
    }

    /// <summary>A crest of two short arcs.</summary>
    static void Wave(SKCanvas canvas)
    {
        using var path = SKPath.ParseSvgPathData("M-44 4C-30-10-14-10 0 2C14-10 30-10 44 4");
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 6, StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round, Color = Pale
        };
        canvas.DrawPath(path, pen);
    }

    /// <summary>A gull that flies to the right.</summary>
    /// <param name="tips">How high it holds the ends of its wings.</param>
    static void Gull(SKCanvas canvas, float tips)
    {
        // y grows downward, so lower values lift the wings: -30 puts the near tip at -26 and the
        // far one at -34. The order is from back to front: far wing, body, beak, near wing.
        var far = new SKColor(0xFFDDE4EE);
        // Invariant keeps the decimal point. With tips of -9, a culture that writes -14,1 for
        // -14.1 would give the path two numbers instead of one.
        Piece(canvas,
            FormattableString.Invariant($"M-2-2C6 {tips * 0.9f - 6} 18 {tips - 8} 30 {tips - 4}C22 {tips * 0.6f} 16-1 12 3Z"), 2, far, far);
        Piece(canvas, "M-32 2C-20-6 4-9 18-5C25-8 33-4 33 0C28 5 8 10-8 8C-18 7-26 6-32 2Z");
        Piece(canvas, "M32-3L41 0L32 2Z", 1, new(0xFFF6A63A), new(0xFFF6A63A));
        Piece(canvas, FormattableString.Invariant($"M8-3C0 {tips * 0.9f - 2}-16 {tips}-40 {tips + 4}C-30 {tips * 0.5f + 4}-20 3-8 4Z"), 2,
            Pale, new(0xFFB9C6D8));
    }

    static void Leaf(SKCanvas canvas)
    {
        Piece(canvas, "M-44 8C-30-26 8-32 44-6C16 26-22 30-44 8Z");
        // The vein starts at -46, left of the leaf's end at -44, and so sticks out as a short
        // stalk.
        using var path = SKPath.ParseSvgPathData("M-46 9C-20 4 8-2 34-5");
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 3.5f, StrokeCap = SKStrokeCap.Round, Color = new(0x90A08090)
        };
        canvas.DrawPath(path, pen);
    }

    /// <summary>
    /// Inside this class the name hides the Light of Strokes, which tints a colour.
    /// </summary>
    static void Light(SKCanvas canvas, float x, float y, float size, SKColor[] colors, SKBlendMode mode = SKBlendMode.SrcOver)
    {
        using var paint = new SKPaint
        {
            BlendMode = mode, Shader = SKShader.CreateRadialGradient(new(x, y), size, colors, SKShaderTileMode.Clamp)
        };
        // With SrcATop the circle covers the whole field, as the last colour must also apply
        // beyond size. Otherwise it ends at size, where the callers have brought alpha to 0.
        canvas.DrawCircle(x, y, mode == SKBlendMode.SrcATop ? 100 : size, paint);
    }

    /// <param name="round">How much its corners are rounded.</param>
    static void Piece(SKCanvas canvas, string form, float round = 2, SKColor? top = null, SKColor? bottom = null)
    {
        // The pen adds half of round outside the form: the star's 9 moves its upper tip from -38
        // to -42.5. Fade gets the path's own top and bottom, so a flat form runs through both
        // shades as a tall one does.
        using var path = SKPath.ParseSvgPathData(form);
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = round, StrokeJoin = SKStrokeJoin.Round,
            Shader = Fade(path.Bounds.Top, path.Bounds.Bottom, top ?? Pale, bottom ?? Shade)
        };
        canvas.DrawPath(path, paint);
    }
}
