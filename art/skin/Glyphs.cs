/*
 * Draws a named sign from one string of SVG path data with a round pen. Draw takes the name from a
 * part and paints a piece of 72 x 72, while Stroke does the work and can also put a sign straight
 * onto another canvas. Stroke looks the path up in Lines, so a name without an entry throws
 * KeyNotFoundException.
 */
using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>Plain signs for buttons, drawn with one thick round pen on a field of 24 x 24:
/// white with an outline on colours, brown on paper.</summary>
public static class Glyphs
{
    /// <summary>
    /// The farthest points, those of "move", lie at 3.8 and 20.2. The outline adds 3.1 and its drop
    /// 0.7, which ends at 24.0, so a sign drawn farther out would leave its area.
    /// </summary>
    static readonly Dictionary<string, string> Lines = new()
    {
        ["plus"] = "M12 5V19M5 12H19", ["minus"] = "M5 12H19", ["check"] = "M5 12.5L10 17.5L19 7",
        ["cross"] = "M6.5 6.5L17.5 17.5M17.5 6.5L6.5 17.5", ["left"] = "M14.5 5.5L8 12L14.5 18.5",
        ["right"] = "M9.5 5.5L16 12L9.5 18.5", ["up"] = "M5.5 14.5L12 8L18.5 14.5",
        ["down"] = "M5.5 9.5L12 16L18.5 9.5", ["turn"] = "M18.8 9.5A7.3 7.3 0 1 0 19.2 13.5M19.3 4.5V9.7H14.1",
        ["move"] = "M12 4V20M4 12H20M9.5 6.3L12 3.8L14.5 6.3M9.5 17.7L12 20.2L14.5 17.7M6.3 9.5L3.8 12L6.3 14.5M17.7 9.5L20.2 12L17.7 14.5",
        ["store"] = "M5 13.5V19H19V13.5M12 4.5V14M8.3 10.6L12 14.3L15.7 10.6",
        ["search"] = "M10.5 4.8A5.7 5.7 0 1 0 10.5 16.2A5.7 5.7 0 1 0 10.5 4.8M15 15L19.5 19.5",
        ["info"] = "M12 5.2V5.4M12 10.5V18.8", ["help"] = "M8 8.6A4 4 0 1 1 13.4 12.2C12.4 12.7 12 13.3 12 14.6M12 19V19.2",
        ["edit"] = "M5 19L6 15L15.8 5.2L18.8 8.2L9 18Z", ["play"] = "M8.5 6.5L17 12L8.5 17.5Z",
        ["chat"] = "M4.5 6H19.5V15.5H12L7.5 19.5V15.5H4.5Z", ["up-level"] = "M12 19V6.5M6.5 11.5L12 6L17.5 11.5",
    };

    public static SkinPiece Draw(Part part) =>
        Paint(72, 72, 0,
            canvas => Stroke(canvas, part.Text("sign"), new(4, 4, 68, 68), part.Has("color") ? Dark(Color(part, "leaf"), 0.5f) : null));

    /// <summary>With an outline the sign is white, without it brown.</summary>
    public static void Stroke(SKCanvas canvas, string sign, SKRect area, SKColor? outline)
    {
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        // Only the width sets the scale, so the area should be square: 64 wide gives 64 / 24 =
        // 2.67.
        canvas.Scale(area.Width / 24);
        using var path = SKPath.ParseSvgPathData(Lines[sign]);
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round
        };
        if (outline is { } edge)
        {
            // Painted first, so the thinner white pass leaves a rim of (6.2 - 3.5) / 2 = 1.35; the
            // drop makes it 2.05 below and 0.65 above.
            pen.Color = edge;
            pen.StrokeWidth = 6.2f;
            canvas.Translate(0, 0.7f);
            canvas.DrawPath(path, pen);
            canvas.Translate(0, -0.7f);
        }
        pen.Color = outline is null ? Ink : SKColors.White;
        pen.StrokeWidth = 3.5f;
        canvas.DrawPath(path, pen);
        canvas.Restore();
    }
}
