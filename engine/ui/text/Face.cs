using SkiaSharp;

namespace Town.Engine;

/// <summary>One of the game's rounded typefaces, each for a script of its own. It is loaded when its first character is needed.
/// Fonts of the system are never used.</summary>
sealed class Face
{
    public static readonly Face Latin = new("Quicksand-Bold.ttf", 1);

    static readonly Face Cyrillic = new("Nunito-Bold.ttf", 1), Chinese = new("NotoSansSC-Bold.otf", 0.94f),
        Japanese = new("MPlusRounded1c-Bold.ttf", 0.94f), Korean = new("NanumSquareRoundB.ttf", 1), Emoji = new("NotoEmoji-Bold.ttf", 0.9f),
        Rare = new("NotoSansSC-Rare.otf", 0.94f); // rare characters in names

    const float MeasuredAt = 256;

    readonly float _scale;
    readonly Lazy<SKTypeface> _typeface;
    readonly Lazy<SKFont> _measure;
    readonly Dictionary<int, (ushort Glyph, float Width)> _signs = [];
    readonly Dictionary<float, SKFont> _fonts = [];

    Face(string file, float scale)
    {
        _scale = scale;
        _typeface = new(() => SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file))
            ?? throw new FileNotFoundException($"the font {file} is missing"));
        _measure = new(() => new(_typeface.Value, MeasuredAt) { Hinting = SKFontHinting.None, LinearMetrics = true });
    }

    /// <summary>Punctuation that all languages use, each with its own width and height.</summary>
    const string Shared = "“”‘’…—";

    /// <summary>Chinese and Japanese share many characters, but not how they are drawn.</summary>
    static Face Han => Texts.IsJapanese ? Japanese : Chinese;

    /// <summary>The face for a character: that of its script or, if it is missing there, another. What none has is a box.</summary>
    /// <param name="amongHan">Whether the text is Chinese or Japanese: its quotes and dots then are, too.</param>
    public static Face Of(int sign, bool amongHan)
    {
        var own = sign switch
        {
            >= 0x400 and < 0x530 => Cyrillic,
            >= 0x3040 and < 0x3100 => Japanese,
            _ when IsKorean(sign) => Korean,
            _ => sign >= 0x2E80 || (amongHan && Shared.Contains((char)sign)) ? Han : Latin
        };
        return own.Has(sign) ? own : Array.Find([Han, Chinese, Japanese, Korean, Emoji, Rare], face => face.Has(sign)) ?? Latin;
    }

    /// <summary>Whether a character is Chinese or Japanese: these have no blanks between words.</summary>
    public static bool IsHan(int sign) => sign >= 0x2E80 && !IsKorean(sign);

    static bool IsKorean(int sign) => sign is (>= 0x1100 and < 0x1200) or (>= 0x3130 and < 0x3190) or (>= 0xAC00 and < 0xD7B0);

    /// <summary>The glyph of a character and its width at size 1.</summary>
    public (ushort Glyph, float Width) this[int sign]
    {
        get
        {
            if (_signs.TryGetValue(sign, out var known)) return known;
            ushort glyph = _measure.Value.GetGlyph(sign);
            return _signs[sign] = (glyph, _measure.Value.GetGlyphWidths([glyph])[0] / MeasuredAt * _scale);
        }
    }

    public SKFont At(float size)
    {
        if (!_fonts.TryGetValue(size, out var font))
            _fonts[size] = font = new(_typeface.Value, size * _scale) { Edging = SKFontEdging.Antialias, Subpixel = true };
        return font;
    }

    bool Has(int sign) => this[sign].Glyph != 0;
}
