/*
 * Paints a word twice, first dark and thick, then white and thin two units higher, so that the
 * dark pass stays visible as an outline that is deeper below.
 */
using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>A tile with a word on it, in the game's own fonts: for the choice of a language.</summary>
static class Letters
{
    /// <summary>
    /// The file is read at the first use of Value and the face is then shared, so a caller must not
    /// dispose it.
    /// </summary>
    public static readonly Lazy<SKTypeface> Latin = new(static () => Load("Quicksand-Bold.ttf"));
    static readonly Lazy<SKTypeface> Chinese = new(static () => Load("NotoSansSC-Bold.otf"));

    public static SkinPiece Draw(Part part) => Paint(120, 92, 0, canvas =>
    {
        var (text, color) = (part.Text("text"), Color(part, "blue"));
        Plate(canvas, Area(120, 92), 24, color, lip: 6);
        // The first character picks the face for the whole word, so the text must not be empty.
        using var font = new SKFont(text[0] >= 0x2E80 ? Chinese.Value : Latin.Value, 46);
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round, Color = Dark(color, 0.5f),
            StrokeWidth = 9
        };
        canvas.DrawText(text, 60, 60, SKTextAlign.Center, font, pen);
        pen.Color = SKColors.White;
        pen.StrokeWidth = 1;
        canvas.DrawText(text, 60, 58, SKTextAlign.Center, font, pen);
    });

    static SKTypeface Load(string file) => SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file));
}
