using SkiaSharp;

namespace Town.Engine;

/// <summary>One of the game's two rounded faces: Latin letters and numbers, or Chinese. No other font is ever loaded.</summary>
sealed class Face
{
    public static readonly Face Latin = new("Quicksand-Bold.ttf", 1), Chinese = new("NotoSansSC-Bold.otf", 0.94f);

    const float MeasuredAt = 256;

    readonly float _scale;
    readonly SKTypeface _typeface;
    readonly SKFont _measure;
    readonly Dictionary<int, (ushort Glyph, float Width)> _signs = [];
    readonly Dictionary<float, SKFont> _fonts = [];

    Face(string file, float scale)
    {
        _scale = scale;
        _typeface = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file)) ?? throw new FileNotFoundException($"the font {file} is missing");
        _measure = new(_typeface, MeasuredAt) { Hinting = SKFontHinting.None, LinearMetrics = true };
    }

    /// <summary>What both languages write, each in its own width and height.</summary>
    const string Shared = "“”‘’…—";

    /// <summary>Chinese also lends the few Latin signs that the other face lacks.</summary>
    /// <param name="amongChinese">The text is Chinese: its quotes and dots are, too.</param>
    public static Face Of(int sign, bool amongChinese) =>
        IsChinese(sign) || amongChinese && sign <= char.MaxValue && Shared.Contains((char)sign) || !Latin.Has(sign) && Chinese.Has(sign) ? Chinese : Latin;

    public static bool IsChinese(int sign) => sign >= 0x2E80;

    /// <summary>The glyph of a sign and its width at size 1.</summary>
    public (ushort Glyph, float Width) this[int sign]
    {
        get
        {
            if (_signs.TryGetValue(sign, out var known)) return known;
            ushort glyph = _measure.GetGlyph(sign);
            return _signs[sign] = (glyph, _measure.GetGlyphWidths([glyph])[0] / MeasuredAt * _scale);
        }
    }

    public SKFont At(float size)
    {
        if (!_fonts.TryGetValue(size, out var font))
            _fonts[size] = font = new(_typeface, size * _scale) { Edging = SKFontEdging.Antialias, Subpixel = true };
        return font;
    }

    bool Has(int sign) => this[sign].Glyph != 0;
}
