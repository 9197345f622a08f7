/*
 * Draws the decorative pieces of the game's windows in code, without source pictures. Each method
 * gives Paint a size and a callback that draws on the canvas, and returns the resulting piece.
 * Some take a plain colour; the others read their colours or number of repeats from a Part, and
 * the repeats of awning, garland and float rope also set the picture's width. No state is kept
 * between calls. Within a callback the order matters, because later shapes cover the edges of
 * earlier ones.
 */
using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>Ribbons, awnings, wheels and other decorations of windows.</summary>
static class Banners
{
    /// <summary>
    /// Both tails are drawn before the plate, which starts at x = 46 and so covers their inner
    /// ends, which reach to 74.
    /// </summary>
    public static SkinPiece Ribbon(SKColor color) => Paint(320, 100, 92, canvas =>
    {
        foreach (bool right in (ReadOnlySpan<bool>)[false, true])
        {
            canvas.Save();
            // Mirrors around x = 160, half the width, so the tail's outer edge at 8 lands on 312.
            // The outer Restore ends the mirroring before the plate is drawn.
            if (right) canvas.Scale(-1, 1, 160, 0);
            using var tail = Shape(8, 32, 74, 32, 74, 92, 8, 92, 28, 62);
            Fill(canvas, tail, Dark(color, 0.50f));
            canvas.Save();
            canvas.Translate(0.6f, 0.6f);
            // This shape is smaller than the dark tail under it, so what remains visible of that
            // tail becomes the outline.
            using var cloth = Shape(14, 35, 72, 35, 72, 88, 14, 88, 32, 62);
            Fill(canvas, cloth, Dark(color, 0.82f), Dark(color, 0.66f));
            canvas.Restore();
            // The dark triangle joins the plate's lower edge to the tail, as if the cloth turned
            // back behind it. It starts at 78, two pixels inside the plate, so that no gap shows.
            using var fold = Shape(46, 78, 74, 78, 74, 92);
            Fill(canvas, fold, Dark(color, 0.42f));
            canvas.Restore();
        }
        Plate(canvas, new(46, 10, 274, 80), 14, color, lip: 5);
    }, top: 48, bottom: 48);

    /// <summary>A small label for a corner: new, sale, a step's number.</summary>
    public static SkinPiece Tag(SKColor color) =>
        Paint(80, 52, 24, canvas => Plate(canvas, new(5, 3, 75, 46), 14, color, lip: 4), top: 25, bottom: 25);

    public static SkinPiece Badge(SKColor color) => Paint(60, 60, 29, canvas =>
    {
        var area = new SKRect(6, 5, 54, 53);
        Shadow(canvas, area, 24, 2);
        Box(canvas, area, 24, SKColors.White);
        // The inner disc leaves a white rim. Its radius shrinks by the same 4 as its area, so both
        // stay round: 24 is half of the outer 48.
        Box(canvas, Grow(area, -4), 20, Light(color, 0.2f), Dark(color, 0.88f));
    });

    /// <summary>A shop's striped roof of cloth; "stripes" sets its length (each 56 wide).</summary>
    public static SkinPiece Awning(Part part)
    {
        // Besides the stripes there are 8 pixels of margin on both sides for outline and shadow; 9
        // stripes give 9 * 56 + 16 = 520.
        int stripes = part.Count("stripes", 9);
        const int step = 56;
        return Paint(stripes * step + 16, 96, 0, canvas =>
        {
            var color = Color(part, "red");
            // The first pass lays down the shadows and outlines of the whole roof, the second the
            // cloth. In a single pass the outline of a stripe, which reaches 3 pixels outwards,
            // would cover the edge of its left neighbour.
            for (int pass = 0; pass < 2; pass++)
                for (int i = 0; i < stripes; i++)
                {
                    var cloth = i % 2 == 0 ? color : new(0xFFFFF6E4);
                    var lap = new SKRect(8 + i * step, 8, 8 + (i + 1) * step, 84);
                    using var builder = new SKPathBuilder();
                    builder.MoveTo(lap.Left, lap.Top);
                    builder.LineTo(lap.Right, lap.Top);
                    builder.LineTo(lap.Right, lap.Bottom - 22);
                    // The oval spans y = 40 to 84, so its middle is at 62, where the right side
                    // ends. Half a turn from angle 0 runs clockwise through the bottom to the left
                    // side and gives the rounded lap.
                    builder.ArcTo(new SKRect(lap.Left, lap.Bottom - 44, lap.Right, lap.Bottom), 0, 180, false);
                    builder.Close();
                    using var path = builder.Detach();
                    if (pass == 0)
                    {
                        using var edge = new SKPaint
                        {
                            IsAntialias = true, Color = Dark(color, 0.45f), Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 6,
                            StrokeJoin = SKStrokeJoin.Round
                        };
                        using var shade = new SKPaint
                        {
                            IsAntialias = true, Color = Ink.WithAlpha(120), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4)
                        };
                        // The canvas is moved only for the shadow and must be moved back before
                        // the outline, or the shift would add up over the stripes.
                        canvas.Translate(0, 7);
                        canvas.DrawPath(path, shade);
                        canvas.Translate(0, -7);
                        canvas.DrawPath(path, edge);
                        continue;
                    }
                    Fill(canvas, path, Light(cloth, 0.22f), Dark(cloth, 0.90f));
                    // Clips intersect, so without the Restore below the next stripe would be
                    // clipped to this one as well and hardly anything of it would appear.
                    canvas.Save();
                    canvas.ClipPath(path, antialias: true);
                    // The shade grows down to y = 62 and stops there, which makes a crease where
                    // the rounded lap begins.
                    using var fold = new SKPaint { Shader = Fade(52, 62, Ink.WithAlpha(0), Ink.WithAlpha(46)) };
                    canvas.DrawRect(new(lap.Left, 52, lap.Right, 62), fold);
                    using var light = new SKPaint { Shader = Fade(8, 26, SKColors.White.WithAlpha(120), SKColors.White.WithAlpha(0)) };
                    canvas.DrawRect(new(lap.Left, 8, lap.Right, 26), light);
                    canvas.Restore();
                }
        });
    }

    /// <summary>A string of little flags; "flags" sets its length (each 52 wide).</summary>
    public static SkinPiece Garland(Part part)
    {
        int flags = part.Count("flags", 14);
        string[] colors = ["red", "honey", "teal", "cream", "blue"];
        float length = flags * 52;
        return Paint((int)length + 20, 130, 0, canvas =>
        {
            for (int i = 0; i < flags; i++)
            {
                // A flag is 42 wide in its share of 52, so there are 5 pixels free on either side
                // and 10 between neighbours.
                float left = 10 + i * 52 + 5, right = left + 42;
                var color = Palette.Color(colors[i % colors.Length]);
                // Both upper corners follow the rope at their own x, so flags near the ends tilt
                // with it. The tip hangs 50 below the rope, at most about y = 122 of 130.
                using var flag = Shape(left, Hang(left), right, Hang(right), (left + right) / 2, Hang((left + right) / 2) + 50);
                using var edge = new SKPaint
                {
                    IsAntialias = true, Color = Dark(color, 0.50f), Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 6,
                    StrokeJoin = SKStrokeJoin.Round
                };
                canvas.DrawPath(flag, edge);
                Fill(canvas, flag, Light(color, 0.35f), Dark(color, 0.93f));
            }
            using var builder = new SKPathBuilder();
            builder.MoveTo(4, Hang(4));
            // The curve is made of short straight lines, 8 pixels each. It keeps at least 4 pixels
            // from the picture's ends, so the round caps of the 7 wide pen still fit.
            for (float x = 4; x <= length + 16; x += 8) builder.LineTo(x, Hang(x));
            using var rope = builder.Detach();
            using var pen = new SKPaint
            {
                IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 7, Color = Dark(Wood, 0.5f), StrokeCap = SKStrokeCap.Round
            };
            // The rope comes after the flags and hides their upper edges. The second, narrower
            // stroke leaves a dark line on both sides of the first.
            canvas.DrawPath(rope, pen);
            pen.StrokeWidth = 3.5f;
            pen.Color = Light(Wood, 0.3f);
            canvas.DrawPath(rope, pen);
        });

        // A parabola: 10 at both ends of the picture and 72 in the middle. With 14 flags the
        // picture is 748 wide, so the lowest point is at x = 374.
        float Hang(float x) => 10 + 62 * (1 - MathF.Pow(2 * x / (length + 20) - 1, 2));
    }

    /// <summary>A rope with floats between two lanes on the water; "count" sets its length (49 for each float).</summary>
    public static SkinPiece Floats(Part part)
    {
        const int step = 49;
        int count = part.Count("count", 20);
        return Paint(count * step, 24, 0, canvas =>
        {
            Box(canvas, new(0, 13, count * step, 17), 0, Ink.WithAlpha(50));
            Box(canvas, new(0, 9, count * step, 12), 0, new(0xFFFFF6E4), new(0xFFD8C8A8));
            for (int i = 0; i < count; i++)
            {
                var color = i % 3 == 0 ? Palette.Color("red") : new(0xFFFFF6E4);
                // The float takes 23 of the 49 pixels and leaves 13 on each side, so the spacing
                // also holds where two ropes are laid end to end.
                var area = new SKRect(i * step + 13, 4, i * step + 36, 17);
                Box(canvas, new(area.Left, area.Top + 4, area.Right, area.Bottom + 4), 7, Ink.WithAlpha(60));
                Box(canvas, Grow(area, 1.5f), 8, Dark(color, 0.55f));
                Box(canvas, area, 6.5f, Light(color, 0.35f), Dark(color, 0.88f));
            }
        });
    }

    /// <summary>A fold of a stage curtain with a golden hem. Many of them side by side are a curtain.</summary>
    public static SkinPiece Curtain(SKColor color) => Paint(80, 120, 0, canvas =>
    {
        // The first and last shades are equal, so folds placed side by side meet without a seam.
        // The hem is derived shade by shade and therefore has the same folds.
        SKColor[] cloth = [Dark(color, 0.42f), Dark(color, 0.74f), Light(color, 0.16f), color, Dark(color, 0.66f), Dark(color, 0.42f)],
            hem = [.. cloth.Select(static shade => Blend(Palette.Color("gold"), shade, 0.36f))];
        // There must be as many places as shades, in rising order, since the gradient pairs them
        // one to one.
        float[] places = [0, 0.2f, 0.42f, 0.6f, 0.86f, 1];
        Across(new(0, 0, 80, 120), cloth);
        Across(new(0, 84, 80, 108), hem);
        Box(canvas, new(0, 82, 80, 84), 0, Ink.WithAlpha(90));
        Box(canvas, new(0, 108, 80, 110), 0, Ink.WithAlpha(90));

        void Across(SKRect area, SKColor[] colors)
        {
            using var paint = new SKPaint
            {
                Shader = SKShader.CreateLinearGradient(new(area.Left, 0), new(area.Right, 0), colors, places, SKShaderTileMode.Clamp)
            };
            canvas.DrawRect(area, paint);
        }
    }, top: 8, bottom: 48);

    /// <summary>A wheel to spin: sectors that take turns in the given colours, the first one at the top, in a wooden rim with a peg
    /// between each two.</summary>
    public static SkinPiece Wheel(Part part)
    {
        const int size = 460, middle = size / 2;
        const float rim = 34;
        // The names are separated by single spaces; a doubled space would give an empty name.
        string[] colors = part.Text("colors").Split(' ');
        int sectors = part.Count("sectors", 6);
        return Paint(size, size, 0, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true };
            // The discs go from large to small, each leaving a ring of the one before. The last
            // has a radius of 201, so 5 pixels of it show around the sectors' 196.
            Disc(middle - 3, Dark(Wood, 0.55f));
            Disc(middle - 7, Wood);
            Disc(middle - 13, Light(Wood, 0.22f));
            Disc(middle - rim + 5, Dark(Wood, 0.62f));
            float sweep = 360f / sectors, radius = middle - rim;
            var area = new SKRect(middle - radius, middle - radius, middle + radius, middle + radius);
            for (int i = 0; i < sectors; i++)
            {
                var color = Palette.Color(colors[i % colors.Length]);
                paint.Shader = SKShader.CreateRadialGradient(new(middle, middle), radius, [Light(color, 0.42f), Light(color, 0.12f), color],
                    [0.2f, 0.7f, 1], SKShaderTileMode.Clamp);
                // Angles start at the right and run clockwise, so -90 is the top. Taking off half
                // a sector centres the first one there: with six it spans -120 to -60.
                canvas.DrawArc(area, -90 + (i - 0.5f) * sweep, sweep, useCenter: true, paint);
            }
            // A shader takes precedence over the colour, so the lines and the hub would otherwise
            // be painted with the last sector's gradient.
            paint.Shader = null;
            for (int i = 0; i < sectors; i++)
            {
                // Here the angle counts clockwise from the top, hence sine for x and minus cosine
                // for y. With six sectors the first line is at 30 degrees, the border between the
                // first two.
                var (sin, cos) = MathF.SinCos((i + 0.5f) * sweep * MathF.PI / 180);
                paint.Color = Light(Paper, 0.3f).WithAlpha(200);
                paint.StrokeWidth = 5;
                canvas.DrawLine(middle, middle, middle + sin * radius, middle - cos * radius, paint);
                // The pegs sit 213 from the centre, halfway across the rim.
                Peg(canvas, middle + sin * (middle - rim / 2), middle - cos * (middle - rim / 2));
            }
            // The hub comes last to cover the point where the dividing lines meet.
            Disc(64, Dark(Wood, 0.62f));
            Disc(60, Paper);

            void Disc(float reach, SKColor color)
            {
                paint.Color = color;
                canvas.DrawCircle(middle, middle, reach, paint);
            }
        });
    }
}
