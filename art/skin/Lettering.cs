using SkiaSharp;

namespace Town.Art;

/// <summary>How a text looks: its size, its colour and, on colours and on the open map, the outline that carries it.</summary>
public readonly record struct Letters(float Size, SKColor Color, SKColor? Outline = null);

/// <summary>Text in the game's two rounded faces: one for Latin letters and numbers, one for Chinese. Both are thickened a little, which also rounds their corners.</summary>
public static class Lettering
{
    public static readonly SKColor Ink = new(0xFF6A4128), Faint = new(0xFF946A45);

    static readonly SKTypeface Latin = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "Quicksand-Bold.ttf"));
    static readonly SKTypeface Chinese = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "NotoSansSC-Bold.otf"));

    /// <summary>Draws one line on its base line.</summary>
    public static void Draw(SKCanvas canvas, string text, float x, float y, Letters look, SKTextAlign align = SKTextAlign.Left)
    {
        if (align != SKTextAlign.Left) x -= Measure(text, look.Size) * (align == SKTextAlign.Center ? 0.5f : 1);
        if (look.Outline is { } edge)
        {
            if (look.Size >= 40) Pass(edge.WithAlpha(110), 0.20f, 0.115f); // big words also throw a shadow
            Pass(edge, 0.22f, 0.045f);
        }
        Pass(look.Color, 0.022f, 0);

        void Pass(SKColor color, float thick, float lower)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = color, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = look.Size * thick, StrokeJoin = SKStrokeJoin.Round };
            float at = x;
            foreach (var (part, face) in Runs(text))
            {
                using var font = Font(face, look.Size);
                canvas.DrawText(part, at, y + look.Size * lower, SKTextAlign.Left, font, paint);
                at += font.MeasureText(part);
            }
        }
    }

    public static float Measure(string text, float size)
    {
        float width = 0;
        foreach (var (part, face) in Runs(text))
        {
            using var font = Font(face, size);
            width += font.MeasureText(part);
        }
        return width;
    }

    /// <summary>Breaks a text into lines: between words, and between any two Chinese signs unless the second is a mark.</summary>
    public static List<string> Wrap(string text, float size, float width)
    {
        var lines = new List<string>();
        foreach (string paragraph in text.Split('\n'))
        {
            int start = 0, good = 0;
            for (int end = 1; end <= paragraph.Length; end++)
            {
                if (Measure(paragraph[start..end].TrimEnd(), size) > width + 0.5f && good > start)
                {
                    lines.Add(paragraph[start..good].Trim());
                    start = good;
                }
                if (end == paragraph.Length || paragraph[end - 1] == ' ' || IsChinese(paragraph[end]) && !"，。！？、：；”’）…".Contains(paragraph[end]) && paragraph[end - 1] is not ('“' or '（')) good = end;
            }
            lines.Add(paragraph[start..].Trim());
        }
        return lines;
    }

    public static void Write(SKCanvas canvas, string text, float x, float y, float size, SKColor? color = null, SKTextAlign align = SKTextAlign.Left) =>
        Draw(canvas, text, x, y, new(size, color ?? Ink), align);

    public static void Shout(SKCanvas canvas, string text, float x, float y, float size, SKTextAlign align = SKTextAlign.Center, SKColor? outline = null) =>
        Draw(canvas, text, x, y, new(size, SKColors.White, outline ?? new(0xFF5A2E22)), align);

    static SKFont Font(SKTypeface face, float size) => new(face, face == Latin ? size : size * 0.94f) { Edging = SKFontEdging.Antialias, Subpixel = true };

    static bool IsChinese(char sign) => sign >= 0x2E80;

    static IEnumerable<(string, SKTypeface)> Runs(string text)
    {
        for (int start = 0, end; start < text.Length; start = end)
        {
            bool chinese = IsChinese(text[start]);
            for (end = start + 1; end < text.Length && IsChinese(text[end]) == chinese;) end++;
            yield return (text[start..end], chinese ? Chinese : Latin);
        }
    }
}
