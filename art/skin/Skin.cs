using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>The window pieces. What can be touched is a Plate, what holds things is a Box with an Inset, what lies on paper is a card.</summary>
public static class Skin
{
    static readonly Dictionary<string, Func<Part, SkinPiece>> Pieces = new()
    {
        ["panel"] = _ => Panel(), ["board"] = _ => Board(), ["parchment"] = Parchment, ["row"] = Row, ["ribbon"] = part => Ribbon(Color(part, "red")), ["button"] = Button, ["round"] = Round,
        ["tab"] = Tab, ["side-tab"] = SideTab, ["bar"] = _ => Well(120, 36, 18, new(0xFF8A5A38)), ["fill"] = part => Liquid(Color(part, "lime")), ["slot"] = Slot,
        ["counter"] = _ => Well(120, 60, 30, new(0xE65A3A28)), ["badge"] = part => Badge(Color(part, "red")), ["bubble"] = _ => Bubble(), ["speech"] = _ => Speech(), ["tail"] = Tail, ["tooltip"] = _ => Tooltip(),
        ["toggle"] = Toggle, ["check"] = Check, ["input"] = _ => Input(), ["slider"] = _ => Well(120, 24, 12, new(0xFF8A5A38)), ["knob"] = part => Knob(Color(part, "honey")),
        ["tag"] = part => Tag(Color(part, "red")), ["frame"] = part => Frame(Color(part, "gold")), ["tray"] = _ => Tray(), ["shade"] = _ => Shade(), ["strip"] = _ => Strip(), ["line"] = _ => Line(), ["awning"] = Awning, ["garland"] = Garland, ["wheel"] = Wheel,
        ["veil"] = part => Shine.Veil(Color(part, "ink")), ["rays"] = _ => Shine.Rays(), ["glow"] = part => Shine.Glow(Color(part, "straw")), ["spark"] = _ => Shine.Spark(), ["glyph"] = Glyphs.Draw, ["speck"] = Specks.Draw, ["letters"] = Letters.Draw,
    };

    public static SkinPiece Draw(Part part) => Pieces[part.Text("skin")](part);

    /// <summary>A window: parchment inside a carved wooden frame with a peg in each corner.</summary>
    static SkinPiece Panel() => Paint(240, 240, 76, canvas =>
    {
        var area = Area(240, 240);
        Shadow(canvas, area, 44, 6, 6);
        Plate(canvas, area, 44, Wood, lip: 8);
        Grain(canvas, area, 44, 9, 15, 20);
        var inner = new SKRect(30, 29, 210, 206);
        Box(canvas, Grow(inner, 4), 28, Dark(Wood, 0.62f));
        Box(canvas, Grow(inner, 1), 26, Light(Wood, 0.35f));
        Box(canvas, inner, 25, Paper, PaperEdge);
        Inset(canvas, inner, 25, 8);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(26, 23), (214, 23), (26, 211), (214, 211)]) Peg(canvas, x, y);
    });

    /// <summary>A wooden board without paper: bars of tools, signs, the own row below a list.</summary>
    static SkinPiece Board() => Paint(140, 120, 46, canvas =>
    {
        var area = Area(140, 120);
        Shadow(canvas, area, 30, 5, 5);
        Plate(canvas, area, 30, Wood, lip: 8);
        Grain(canvas, area, 30, 10, 18);
    });

    static SkinPiece Parchment(Part part) => Paint(120, 120, 36, canvas =>
    {
        var area = Area(120, 120);
        Shadow(canvas, area, 20, 3);
        if (part.Has("color"))
        {
            var color = Color(part, "gold");
            Box(canvas, Grow(area, 4), 24, Dark(color, 0.62f));
            Box(canvas, Grow(area, 2), 22, Light(color, 0.45f), color);
            Box(canvas, Grow(area, -4), 17, Light(color, 0.90f), Light(color, 0.62f));
            return;
        }
        Box(canvas, area, 20, new(0xFFD9B27C));
        Box(canvas, Grow(area, -2.5f), 18, new(0xFFFFFAEC), new(0xFFFBEBC8));
        Stroke(canvas, Grow(area, -5), 15, SKColors.White.WithAlpha(200), 3);
    });

    /// <summary>A flat strip of paper for lists; lighter than a card, so that thirty of them stay calm.</summary>
    static SkinPiece Row(Part part) => Paint(100, 80, 30, canvas =>
    {
        var area = new SKRect(3, 3, 97, 76);
        bool own = part.Has("color");
        var color = own ? Color(part, "gold") : new(0xFFE2C08A);
        Box(canvas, new(area.Left, area.Top + 2, area.Right, area.Bottom + 2), 20, Dark(color, own ? 0.66f : 0.80f).WithAlpha(150));
        Box(canvas, area, 20, own ? Dark(color, 0.80f) : color);
        Box(canvas, Grow(area, -2.5f), 17.5f, own ? Light(color, 0.76f) : new(0xFFFFFAEB), own ? Light(color, 0.46f) : new(0xFFFDF0D2));
    }, top: 30, bottom: 30);

    static SkinPiece Ribbon(SKColor color) => Paint(320, 100, 92, canvas =>
    {
        foreach (bool right in (ReadOnlySpan<bool>)[false, true])
        {
            canvas.Save();
            if (right) canvas.Scale(-1, 1, 160, 0);
            using var tail = Shape(8, 32, 74, 32, 74, 92, 8, 92, 28, 62);
            Fill(canvas, tail, Dark(color, 0.50f));
            canvas.Save();
            canvas.Translate(0.6f, 0.6f);
            using var cloth = Shape(14, 35, 72, 35, 72, 88, 14, 88, 32, 62);
            Fill(canvas, cloth, Dark(color, 0.82f), Dark(color, 0.66f));
            canvas.Restore();
            using var fold = Shape(46, 78, 74, 78, 74, 92);
            Fill(canvas, fold, Dark(color, 0.42f));
            canvas.Restore();
        }
        Plate(canvas, new(46, 10, 274, 80), 14, color, lip: 5);
    }, top: 48, bottom: 48);

    static SkinPiece Button(Part part) => Paint(120, 88, 40, canvas =>
        Plate(canvas, Area(120, 88), 26, Color(part, "leaf"), lip: part.Has("pressed") ? 0 : 9, pressed: part.Has("pressed")), top: 40, bottom: 40);

    static SkinPiece Round(Part part) => Paint(112, 112, 55, canvas =>
    {
        var color = Color(part, "honey");
        Plate(canvas, Area(112, 112), 48, color, lip: part.Has("pressed") ? 0 : 8, pressed: part.Has("pressed"));
        if (part.Has("mark")) Glyphs.Stroke(canvas, part.Text("mark"), new(20, 16, 92, 88), Dark(part.Text("mark") == "help" ? Palette.Color("navy") : color, 0.55f));
    });

    /// <summary>A wheel to be turned: sectors in turn in the given colours, the first one in the middle above, in a wooden rim with a peg between two of them.</summary>
    static SkinPiece Wheel(Part part)
    {
        const int size = 460, middle = size / 2;
        const float rim = 34;
        string[] colors = part.Text("colors").Split(' ');
        int sectors = (int)part.Number("sectors", 6);
        return Paint(size, size, 0, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true };
            Disc(middle - 3, Dark(Wood, 0.55f));
            Disc(middle - 7, Wood);
            Disc(middle - 13, Light(Wood, 0.22f));
            Disc(middle - rim + 5, Dark(Wood, 0.62f));
            float sweep = 360f / sectors, radius = middle - rim;
            var area = new SKRect(middle - radius, middle - radius, middle + radius, middle + radius);
            for (int i = 0; i < sectors; i++)
            {
                var color = Palette.Color(colors[i % colors.Length]);
                paint.Shader = SKShader.CreateRadialGradient(new(middle, middle), radius, [Light(color, 0.42f), Light(color, 0.12f), color], [0.2f, 0.7f, 1], SKShaderTileMode.Clamp);
                canvas.DrawArc(area, -90 + (i - 0.5f) * sweep, sweep, useCenter: true, paint);
            }
            paint.Shader = null;
            for (int i = 0; i < sectors; i++)
            {
                var (sin, cos) = MathF.SinCos((i + 0.5f) * sweep * MathF.PI / 180);
                paint.Color = Light(Paper, 0.3f).WithAlpha(200);
                paint.StrokeWidth = 5;
                canvas.DrawLine(middle, middle, middle + sin * radius, middle - cos * radius, paint);
                Peg(canvas, middle + sin * (middle - rim / 2), middle - cos * (middle - rim / 2));
            }
            Disc(64, Dark(Wood, 0.62f));
            Disc(60, Paper);

            void Disc(float reach, SKColor color)
            {
                paint.Color = color;
                canvas.DrawCircle(middle, middle, reach, paint);
            }
        });
    }

    static SkinPiece Tab(Part part) => Paint(120, 84, 34, canvas =>
    {
        canvas.ClipRect(new(0, 0, 120, 78));
        bool open = part.Has("open");
        TabLeaf(canvas, new(8, open ? 8 : 16, 112, 120), open);
    }, top: 40, bottom: 10);

    /// <summary>A tab that sticks out to the right of a drawer.</summary>
    static SkinPiece SideTab(Part part) => Paint(100, 110, 34, canvas =>
    {
        bool open = part.Has("open");
        canvas.ClipRect(new(open ? 0 : 14, 0, 100, 110));
        TabLeaf(canvas, new(-40, 6, open ? 92 : 84, 100), open);
    });

    static void TabLeaf(SKCanvas canvas, SKRect area, bool open)
    {
        Shadow(canvas, area, 24, 2);
        Box(canvas, area, 24, Dark(Wood, 0.62f));
        Box(canvas, Grow(area, -3), 21, open ? Paper : Light(Wood, 0.25f), open ? Paper : Wood);
        Stroke(canvas, Grow(area, -5), 19, SKColors.White.WithAlpha(130), 3);
    }

    static SkinPiece Slot(Part part) => Paint(112, 112, 36, canvas =>
    {
        var area = Area(112, 112);
        if (!part.Has("color"))
        {
            Box(canvas, area, 24, new(0xFFCFA068));
            Box(canvas, Grow(area, -3), 21, new(0xFFF0D6A4), new(0xFFFCEBC6));
        }
        else // how rare the thing is
        {
            var color = Color(part, "blue");
            Box(canvas, area, 24, Dark(color, 0.72f));
            Box(canvas, Grow(area, -3), 21, Light(color, 0.15f), Light(color, 0.45f));
            Box(canvas, Grow(area, -8), 17, Light(color, 0.50f), Light(color, 0.86f));
        }
        Inset(canvas, Grow(area, -3), 21, 6);
    });

    /// <summary>A sunken field of paper that holds a grid of cells.</summary>
    static SkinPiece Tray() => Paint(120, 120, 40, canvas =>
    {
        var area = new SKRect(3, 3, 117, 117);
        Box(canvas, area, 26, new(0xFFDDB981));
        Box(canvas, Grow(area, -2.5f), 23.5f, new(0xFFEFD5A6), new(0xFFF6E2BC));
        Inset(canvas, Grow(area, -2.5f), 23.5f, 8);
    });

    /// <summary>Darkens the left of header art, so that white words can be read on it.</summary>
    static SkinPiece Shade() => Paint(200, 100, 0, canvas =>
    {
        using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 0), new(200, 0), [new(0xC0221C48), new(0x70221C48), new(0x00221C48)], [0, 0.4f, 0.72f], SKShaderTileMode.Clamp) };
        canvas.DrawRect(0, 0, 200, 100, paint);
    });

    static SkinPiece Liquid(SKColor color) => Paint(80, 36, 17, canvas =>
    {
        var area = new SKRect(5, 5, 75, 31);
        Box(canvas, area, 13, Light(color, 0.30f), Dark(color, 0.90f));
        Box(canvas, new(14, 8, 66, 14), 3, SKColors.White.WithAlpha(120));
    });

    static SkinPiece Badge(SKColor color) => Paint(60, 60, 29, canvas =>
    {
        var area = new SKRect(6, 5, 54, 53);
        Shadow(canvas, area, 24, 2);
        Box(canvas, area, 24, SKColors.White);
        Box(canvas, Grow(area, -4), 20, Light(color, 0.2f), Dark(color, 0.88f));
    });

    /// <summary>A small label for a corner: new, sale, a step's number.</summary>
    static SkinPiece Tag(SKColor color) => Paint(80, 52, 24, canvas => Plate(canvas, new(5, 3, 75, 46), 14, color, lip: 4), top: 25, bottom: 25);

    /// <summary>The little bubble above a building, tail included; it keeps its size.</summary>
    static SkinPiece Bubble() => Paint(140, 130, 44, canvas =>
    {
        var area = new SKRect(8, 8, 132, 100);
        using var tail = Shape(52, 92, 88, 92, 70, 122);
        Talk(canvas, area, 28, tail);
    }, bottom: 64);

    /// <summary>Speech of any size; its tail is a piece of its own.</summary>
    static SkinPiece Speech() => Paint(120, 110, 44, canvas => Talk(canvas, new(8, 6, 112, 100), 32));

    /// <summary>Covers a speech's rim by 6 units. It points down; "left" and "up" turn it.</summary>
    static SkinPiece Tail(Part part) => Paint(64, 64, 0, canvas =>
    {
        canvas.RotateDegrees(part.Has("left") ? 90 : part.Has("up") ? 180 : 0, 32, 32);
        using var shape = Shape(8, 6, 56, 6, 40, 54);
        using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 9, Color = new(0xFFC08A55), StrokeJoin = SKStrokeJoin.Round };
        canvas.ClipRect(new(0, 7, 64, 64));
        canvas.DrawPath(shape, pen);
        pen.Color = part.Has("up") ? SKColors.White : part.Has("left") ? new(0xFFFFFAEE) : Paper;
        pen.StrokeWidth = 2;
        canvas.DrawPath(shape, pen);
    });

    static void Talk(SKCanvas canvas, SKRect area, float radius, SKPath? tail = null)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(area, radius, radius);
        using var round = builder.Detach();
        using var outline = tail is null ? round.Op(round, SKPathOp.Union) : round.Op(tail, SKPathOp.Union);
        using (var shade = new SKPaint { IsAntialias = true, Color = Ink.WithAlpha(90), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3) })
        {
            canvas.Translate(0, 3);
            canvas.DrawPath(outline, shade);
            canvas.Translate(0, -3);
        }
        Fill(canvas, outline, SKColors.White, Paper);
        using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, Color = new(0xFFC08A55), StrokeJoin = SKStrokeJoin.Round };
        canvas.DrawPath(outline, pen);
    }

    static SkinPiece Tooltip() => Paint(100, 80, 28, canvas =>
    {
        var area = Area(100, 80);
        Shadow(canvas, area, 18, 3);
        Box(canvas, area, 18, new(0xF2744A30), new(0xF25A3826));
        Stroke(canvas, Grow(area, -3), 15, new SKColor(0xFFE8B878).WithAlpha(150), 2.5f);
    });

    static SkinPiece Toggle(Part part) => Paint(128, 72, 35, canvas =>
    {
        bool on = part.Has("on");
        var area = new SKRect(6, 8, 122, 64);
        Box(canvas, area, 28, Ink);
        Box(canvas, Grow(area, -3), 25, Palette.Color(on ? "leaf" : "slate"), Palette.Color(on ? "lime" : "stone"));
        Inset(canvas, Grow(area, -3), 25, 6);
        Plate(canvas, on ? new(68, 6, 124, 64) : new(4, 6, 60, 64), 28, Paper, lip: 5);
    });

    static SkinPiece Check(Part part) => Paint(64, 64, 30, canvas =>
    {
        var area = new SKRect(5, 5, 59, 59);
        Box(canvas, area, 16, Dark(Wood, 0.72f));
        Box(canvas, Grow(area, -3), 13, new(0xFFF3DFB6), SKColors.White);
        Inset(canvas, Grow(area, -3), 13, 6);
        if (!part.Has("on")) return;
        Box(canvas, Grow(area, -3), 13, Light(Palette.Color("leaf"), 0.25f), Palette.Color("leaf"));
        Glyphs.Stroke(canvas, "check", new(9, 9, 55, 55), Dark(Palette.Color("leaf"), 0.55f));
    });

    static SkinPiece Input() => Paint(100, 80, 30, canvas =>
    {
        var area = new SKRect(3, 3, 97, 77);
        Box(canvas, area, 22, new(0xFFC4945C));
        Box(canvas, Grow(area, -3), 19, new(0xFFF6E6C4), new(0xFFFFFBF0));
        Inset(canvas, Grow(area, -3), 19, 6);
    });

    static SkinPiece Knob(SKColor color) => Paint(72, 72, 35, canvas => Plate(canvas, Area(72, 72), 28, color, lip: 6));

    /// <summary>A ring with a hole, laid over a face.</summary>
    static SkinPiece Frame(SKColor color) => Paint(120, 120, 40, canvas =>
    {
        var area = new SKRect(8, 6, 112, 110);
        canvas.Save();
        using var hole = new SKRoundRect(Grow(area, -9), 21);
        canvas.ClipRoundRect(hole, SKClipOperation.Difference, antialias: true);
        Shadow(canvas, area, 30, 3);
        Box(canvas, area, 30, Dark(color, 0.60f));
        Box(canvas, Grow(area, -2.5f), 27, Light(color, 0.50f), color);
        canvas.Restore();
        Ring(canvas, Grow(area, -9), 21, Dark(color, 0.60f), 3);
    });

    /// <summary>A dark band that fades out to both sides, for messages over the map.</summary>
    static SkinPiece Strip() => Paint(400, 60, 150, canvas =>
    {
        using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 0), new(400, 0), [new(0x004A2A1C), new(0xE04A2A1C), new(0xE04A2A1C), new(0x004A2A1C)], [0, 0.36f, 0.64f, 1], SKShaderTileMode.Clamp) };
        canvas.DrawRect(0, 3, 400, 54, paint);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(400, 0), [new(0x00FFD98C), new(0xFFFFD98C), new(0xFFFFD98C), new(0x00FFD98C)], [0, 0.36f, 0.64f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 2, 400, 2, paint);
        canvas.DrawRect(0, 56, 400, 2, paint);
    }, top: 6, bottom: 6);

    /// <summary>A groove between two parts of a page.</summary>
    static SkinPiece Line() => Paint(200, 8, 80, canvas =>
    {
        using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 0), new(200, 0), [new(0x00C79A62), new(0xFFD3A970), new(0xFFD3A970), new(0x00C79A62)], [0, 0.3f, 0.7f, 1], SKShaderTileMode.Clamp) };
        canvas.DrawRect(0, 2, 200, 2.5f, paint);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(200, 0), [new(0x00FFFFFF), SKColors.White, SKColors.White, new(0x00FFFFFF)], [0, 0.3f, 0.7f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 4.5f, 200, 2, paint);
    }, top: 3, bottom: 3);

    /// <summary>A shop's striped roof of cloth; "stripes" sets its length (each 56 wide).</summary>
    static SkinPiece Awning(Part part)
    {
        int stripes = part.Count("stripes", 9);
        const int step = 56;
        return Paint(stripes * step + 16, 96, 0, canvas =>
        {
            var color = Color(part, "red");
            for (int pass = 0; pass < 2; pass++)
                for (int i = 0; i < stripes; i++)
                {
                    var cloth = i % 2 == 0 ? color : new(0xFFFFF6E4);
                    var lap = new SKRect(8 + i * step, 8, 8 + (i + 1) * step, 84);
                    using var builder = new SKPathBuilder();
                    builder.MoveTo(lap.Left, lap.Top);
                    builder.LineTo(lap.Right, lap.Top);
                    builder.LineTo(lap.Right, lap.Bottom - 22);
                    builder.ArcTo(new SKRect(lap.Left, lap.Bottom - 44, lap.Right, lap.Bottom), 0, 180, false);
                    builder.Close();
                    using var path = builder.Detach();
                    if (pass == 0)
                    {
                        using var edge = new SKPaint { IsAntialias = true, Color = Dark(color, 0.45f), Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 6, StrokeJoin = SKStrokeJoin.Round };
                        using var shade = new SKPaint { IsAntialias = true, Color = Ink.WithAlpha(120), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4) };
                        canvas.Translate(0, 7);
                        canvas.DrawPath(path, shade);
                        canvas.Translate(0, -7);
                        canvas.DrawPath(path, edge);
                        continue;
                    }
                    Fill(canvas, path, Light(cloth, 0.22f), Dark(cloth, 0.90f));
                    canvas.Save();
                    canvas.ClipPath(path, antialias: true);
                    using var fold = new SKPaint { Shader = Fade(52, 62, Ink.WithAlpha(0), Ink.WithAlpha(46)) };
                    canvas.DrawRect(new(lap.Left, 52, lap.Right, 62), fold);
                    using var light = new SKPaint { Shader = Fade(8, 26, SKColors.White.WithAlpha(120), SKColors.White.WithAlpha(0)) };
                    canvas.DrawRect(new(lap.Left, 8, lap.Right, 26), light);
                    canvas.Restore();
                }
        });
    }

    /// <summary>A string of little flags; "flags" sets its length (each 52 wide).</summary>
    static SkinPiece Garland(Part part)
    {
        int flags = part.Count("flags", 14);
        string[] colors = ["red", "honey", "teal", "cream", "blue"];
        float length = flags * 52;
        return Paint((int)length + 20, 130, 0, canvas =>
        {
            for (int i = 0; i < flags; i++)
            {
                float left = 10 + i * 52 + 5, right = left + 42;
                var color = Palette.Color(colors[i % colors.Length]);
                using var flag = Shape(left, Hang(left), right, Hang(right), (left + right) / 2, Hang((left + right) / 2) + 50);
                using var edge = new SKPaint { IsAntialias = true, Color = Dark(color, 0.50f), Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 6, StrokeJoin = SKStrokeJoin.Round };
                canvas.DrawPath(flag, edge);
                Fill(canvas, flag, Light(color, 0.35f), Dark(color, 0.93f));
            }
            using var builder = new SKPathBuilder();
            builder.MoveTo(4, Hang(4));
            for (float x = 4; x <= length + 16; x += 8) builder.LineTo(x, Hang(x));
            using var rope = builder.Detach();
            using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 7, Color = Dark(Wood, 0.5f), StrokeCap = SKStrokeCap.Round };
            canvas.DrawPath(rope, pen);
            (pen.StrokeWidth, pen.Color) = (3.5f, Light(Wood, 0.3f));
            canvas.DrawPath(rope, pen);
        });

        float Hang(float x) => 10 + 62 * (1 - MathF.Pow(2 * x / (length + 20) - 1, 2));
    }

    /// <summary>A sunken groove for bars, sliders and counters.</summary>
    static SkinPiece Well(int width, int height, int radius, SKColor color) => Paint(width, height, radius, canvas =>
    {
        var area = new SKRect(1, 1, width - 1, height - 1);
        Box(canvas, area, radius - 1, Light(Wood, 0.35f));
        Box(canvas, Grow(area, -3), radius - 4, Dark(color, 0.80f), color);
        Inset(canvas, Grow(area, -3), radius - 4, 5);
    }, top: height / 2, bottom: height / 2 - 1);

    /// <summary>Grooves that follow a board's rim at the given depths.</summary>
    static void Grain(SKCanvas canvas, SKRect area, float radius, params ReadOnlySpan<float> depths)
    {
        foreach (float depth in depths)
            Ring(canvas, new(area.Left + depth, area.Top + depth, area.Right - depth, area.Bottom - depth - 7), MathF.Max(4, radius - depth), Dark(Wood, 0.70f).WithAlpha(50), 1.6f);
    }

    static void Peg(SKCanvas canvas, float x, float y)
    {
        foreach (var (radius, color, drop) in (ReadOnlySpan<(float, SKColor, float)>)[(7.5f, Dark(Wood, 0.55f), 1), (5.5f, Light(Wood, 0.20f), 0), (2.6f, Light(Wood, 0.75f), -1.6f)])
        {
            using var paint = new SKPaint { IsAntialias = true, Color = color };
            canvas.DrawCircle(x + MathF.Min(0, drop), y + drop, radius, paint);
        }
    }
}
