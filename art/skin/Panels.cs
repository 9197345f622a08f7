using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>Pieces that hold other things: windows, boards, cards, cells and speech bubbles.</summary>
static class Panels
{
    /// <summary>A window: parchment inside a carved wooden frame with a peg in each corner.</summary>
    public static SkinPiece Panel() => Paint(240, 240, 76, canvas =>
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

    /// <summary>A wooden board without paper: for toolbars, signs, and the player's own row below a list.</summary>
    public static SkinPiece Board() => Paint(140, 120, 46, canvas =>
    {
        var area = Area(140, 120);
        Shadow(canvas, area, 30, 5, 5);
        Plate(canvas, area, 30, Wood, lip: 8);
        Grain(canvas, area, 30, 10, 18);
    });

    public static SkinPiece Parchment(Part part) => Paint(120, 120, 36, canvas =>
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

    /// <summary>A flat strip of paper for lists; lighter than a card, so that a list of thirty looks calm.</summary>
    public static SkinPiece Row(Part part) => Paint(100, 80, 30, canvas =>
    {
        var area = new SKRect(3, 3, 97, 76);
        bool own = part.Has("color");
        var color = own ? Color(part, "gold") : new(0xFFE2C08A);
        Box(canvas, new(area.Left, area.Top + 2, area.Right, area.Bottom + 2), 20, Dark(color, own ? 0.66f : 0.80f).WithAlpha(150));
        Box(canvas, area, 20, own ? Dark(color, 0.80f) : color);
        Box(canvas, Grow(area, -2.5f), 17.5f, own ? Light(color, 0.76f) : new(0xFFFFFAEB), own ? Light(color, 0.46f) : new(0xFFFDF0D2));
    }, top: 30, bottom: 30);

    /// <summary>A sunken field of paper that holds a grid of cells.</summary>
    public static SkinPiece Tray() => Paint(120, 120, 40, canvas =>
    {
        var area = new SKRect(3, 3, 117, 117);
        Box(canvas, area, 26, new(0xFFDDB981));
        Box(canvas, Grow(area, -2.5f), 23.5f, new(0xFFEFD5A6), new(0xFFF6E2BC));
        Inset(canvas, Grow(area, -2.5f), 23.5f, 8);
    });

    public static SkinPiece Slot(Part part) => Paint(112, 112, 36, canvas =>
    {
        var area = Area(112, 112);
        if (!part.Has("color"))
        {
            Box(canvas, area, 24, new(0xFFCFA068));
            Box(canvas, Grow(area, -3), 21, new(0xFFF0D6A4), new(0xFFFCEBC6));
        }
        else // the colour says how rare the thing is
        {
            var color = Color(part, "blue");
            Box(canvas, area, 24, Dark(color, 0.72f));
            Box(canvas, Grow(area, -3), 21, Light(color, 0.15f), Light(color, 0.45f));
            Box(canvas, Grow(area, -8), 17, Light(color, 0.50f), Light(color, 0.86f));
        }
        Inset(canvas, Grow(area, -3), 21, 6);
    });

    /// <summary>A frame with a hole, laid over a player's picture.</summary>
    public static SkinPiece Frame(SKColor color) => Paint(120, 120, 40, canvas =>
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

    public static SkinPiece Tooltip() => Paint(100, 80, 28, canvas =>
    {
        var area = Area(100, 80);
        Shadow(canvas, area, 18, 3);
        Box(canvas, area, 18, new(0xF2744A30), new(0xF25A3826));
        Stroke(canvas, Grow(area, -3), 15, new SKColor(0xFFE8B878).WithAlpha(150), 2.5f);
    });

    /// <summary>The little bubble above a building, tail included; it keeps its size.</summary>
    public static SkinPiece Bubble() => Paint(140, 130, 44, canvas =>
    {
        var area = new SKRect(8, 8, 132, 100);
        using var tail = Shape(52, 92, 88, 92, 70, 122);
        Talk(canvas, area, 28, tail);
    }, bottom: 64);

    /// <summary>A speech bubble of any size; its tail is a piece of its own.</summary>
    public static SkinPiece Speech() => Paint(120, 110, 44, canvas => Talk(canvas, new(8, 6, 112, 100), 32));

    /// <summary>The tail of a speech bubble, which covers its rim by 6 units. It points down; "left" and "up" turn it.</summary>
    public static SkinPiece Tail(Part part) => Paint(64, 64, 0, canvas =>
    {
        canvas.RotateDegrees(part.Has("left") ? 90 : part.Has("up") ? 180 : 0, 32, 32);
        using var shape = Shape(8, 6, 56, 6, 40, 54);
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 9, Color = new(0xFFC08A55),
            StrokeJoin = SKStrokeJoin.Round
        };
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
        using (var shade = new SKPaint
        {
            IsAntialias = true, Color = Ink.WithAlpha(90), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3)
        })
        {
            canvas.Translate(0, 3);
            canvas.DrawPath(outline, shade);
            canvas.Translate(0, -3);
        }
        Fill(canvas, outline, SKColors.White, Paper);
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, Color = new(0xFFC08A55), StrokeJoin = SKStrokeJoin.Round
        };
        canvas.DrawPath(outline, pen);
    }

    /// <summary>Darkens the left of header art, so that white words can be read on it.</summary>
    public static SkinPiece Shade() => Paint(200, 100, 0, canvas =>
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(200, 0), [new(0xC0221C48), new(0x70221C48), new(0x00221C48)],
                [0, 0.4f, 0.72f], SKShaderTileMode.Clamp)
        };
        canvas.DrawRect(0, 0, 200, 100, paint);
    });

    /// <summary>A dark band that fades out to both sides, for messages over the map.</summary>
    public static SkinPiece Strip() => Paint(400, 60, 150, canvas =>
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(400, 0),
                [new(0x004A2A1C), new(0xE04A2A1C), new(0xE04A2A1C), new(0x004A2A1C)], [0, 0.36f, 0.64f, 1], SKShaderTileMode.Clamp)
        };
        canvas.DrawRect(0, 3, 400, 54, paint);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(400, 0),
            [new(0x00FFD98C), new(0xFFFFD98C), new(0xFFFFD98C), new(0x00FFD98C)], [0, 0.36f, 0.64f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 2, 400, 2, paint);
        canvas.DrawRect(0, 56, 400, 2, paint);
    }, top: 6, bottom: 6);

    /// <summary>A groove between two parts of a page.</summary>
    public static SkinPiece Line() => Paint(200, 8, 80, canvas =>
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(200, 0),
                [new(0x00C79A62), new(0xFFD3A970), new(0xFFD3A970), new(0x00C79A62)], [0, 0.3f, 0.7f, 1], SKShaderTileMode.Clamp)
        };
        canvas.DrawRect(0, 2, 200, 2.5f, paint);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(200, 0),
            [new(0x00FFFFFF), SKColors.White, SKColors.White, new(0x00FFFFFF)], [0, 0.3f, 0.7f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 4.5f, 200, 2, paint);
    }, top: 3, bottom: 3);
}
