using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>How words are set.</summary>
readonly record struct TextStyle(float Size, float Spacing = 1, Align Align = Align.Left, bool HasMarks = true);

/// <summary>One line of a text: its letters, how far it lies below the top, how wide and high it is.</summary>
public readonly record struct TextLine(int Start, int End, float Top, float Width, float Height);

/// <summary>
/// Words broken into lines, with the place of every letter. Letters count as in the string itself; marks like
/// <c>&lt;color=…&gt;</c> are counted, but take no room. Lines hang on x = 0 by their left end, middle or right end; y counts down.
/// </summary>
public sealed partial class TextLayout
{
    /// <summary>A line is this much higher than its letters are large.</summary>
    public const float LineHeight = 1.26f;

    readonly List<Sign> _signs = [];
    readonly List<(int Start, int End)> _ranges = [];
    readonly List<TextLine> _lines = [];
    readonly Vector2[] _letters;
    readonly float _anchor;
    bool _isHan, _isJapanese;
    List<TextRun>? _runs;
    int _shown;

    /// <param name="width">Where lines break; infinite: only where the text says so.</param>
    /// <param name="most">What does not fit into this many lines is cut, with an ellipsis.</param>
    internal TextLayout(string text, TextStyle style, float width = float.PositiveInfinity, int most = int.MaxValue)
    {
        Size = style.Size;
        _anchor = style.Align switch { Align.Left => 0, Align.Center => 0.5f, _ => 1 };
        _letters = new Vector2[text.Length + 1];
        Read(text, style.HasMarks);
        Queue<int>? ends = null;
        if (style.Align == Align.Center || (_isHan && style.HasMarks)) // while somebody writes, lines that have begun stay as they are
        {
            float length = 0;
            foreach (var sign in _signs) length += sign.Width;
            if (length > width) ends = Plan(width, isEven: style.Align == Align.Center || length < Few * width, most);
        }
        Break(text, width, style.Spacing * LineHeight, most, ends);
    }

    public float Size { get; }

    public IReadOnlyList<TextLine> Lines => _lines;

    public float Width { get; private set; }

    public float Height { get; private set; }

    /// <summary>Whether a word is longer than a line.</summary>
    public bool IsTorn { get; private set; }

    /// <summary>How many letters of the string there was room for.</summary>
    public int FittingLetters { get; private set; }

    /// <summary>Left edge and top of every letter; one more for the end of the text.</summary>
    public IReadOnlyList<Vector2> Letters => _letters;

    /// <summary>Whether its characters have many strokes, as Chinese, Japanese and Korean ones do.</summary>
    internal bool IsDense { get; private set; }

    /// <summary>The first letters ready to draw: one run for each colour and size.</summary>
    internal List<TextRun> Runs(int shown = int.MaxValue)
    {
        shown = Math.Min(shown, _signs.Count);
        if (_runs is null || _shown != shown)
        {
            _runs = Shape(shown);
            _shown = shown;
        }
        return _runs;
    }

    void Read(string text, bool hasMarks)
    {
        var sizes = new Stack<float>();
        var colors = new Stack<Color>();
        _isHan = text.AsSpan().ContainsAnyInRange('\u2E80', '\u9FFF');
        _isJapanese = _isHan && text.AsSpan().ContainsAnyInRange('\u3041', '\u30FF');
        for (int i = 0; i < text.Length; i++)
        {
            if (hasMarks && text[i] == '<' && TextMark.Read(text, i) is { } mark)
            {
                mark.Apply(sizes, colors);
                i += mark.Length - 1;
                continue;
            }
            int code = char.IsSurrogatePair(text, i) ? char.ConvertToUtf32(text, i) : text[i];
            int seen = Seen(code);
            var face = Face.Of(seen, _isHan);
            var (glyph, width) = code == '\n' ? default : face[seen];
            float size = sizes.TryPeek(out float own) ? own : Size;
            _signs.Add(new(i, code, face, glyph, size, width * size, colors.TryPeek(out var color) ? color : null));
            if (code > 0xFFFF) i++;
            IsDense |= code >= 0x2E80;
        }
    }

    /// <summary>Leaves out skin colours and key frames: they belong to the emoji before them, which always looks the same here.</summary>
    static int Seen(int code) => code is 0x20E3 or (>= 0x1F3FB and <= 0x1F3FF) ? 0xFE0F : code;

    /// <param name="ends">Where lines end; null: where the next word has no room.</param>
    void Break(string text, float width, float lineHeight, int most, Queue<int>? ends)
    {
        Array.Fill(_letters, new(float.NaN));
        FittingLetters = text.Length;
        int start = 0, next;
        float top = 0;
        do
        {
            (int end, next) = ends?.TryDequeue(out int planned) == true
                ? (WithoutSpaces(start, planned), planned)
                : EndOfLine(start, width);
            bool isCut = _lines.Count + 1 == most && next < _signs.Count;
            if (isCut)
            {
                FittingLetters = IndexOf(Fitting(start, width));
                end = next = Ellipsis(start, width);
            }
            float length = 0, size = start == end ? SizeAt(start) : 0;
            for (int i = start; i < end; i++)
            {
                length += _signs[i].Width;
                size = MathF.Max(size, _signs[i].Size);
            }
            var at = new Vector2(-length * _anchor, top);
            for (int i = start; i < next; i++)
            {
                _letters[_signs[i].Index] = at;
                if (i < end) at.X += _signs[i].Width;
            }
            _letters[^1] = at;
            _ranges.Add((start, end));
            _lines.Add(new(IndexOf(start), IndexOf(end), top, length, size * lineHeight));
            Width = MathF.Max(Width, length);
            top += size * lineHeight;
            start = next;
            if (isCut) break;
        }
        while (next < _signs.Count || (next > _ranges[^1].End && _signs[next - 1].Code == '\n'));
        Height = top;
        for (int i = _letters.Length - 2; i >= 0; i--)
            if (float.IsNaN(_letters[i].X)) _letters[i] = _letters[i + 1]; // marks stand where the next letter does

        int IndexOf(int sign) => sign < _signs.Count ? _signs[sign].Index : text.Length;
        float SizeAt(int sign) => _signs.Count == 0 ? Size : _signs[Math.Min(sign, _signs.Count - 1)].Size;
    }

    /// <summary>The last line takes as many letters as leave room for "…", which stands in the place of the next one.</summary>
    int Ellipsis(int start, float width)
    {
        var face = Face.Of('…', _isHan);
        var (glyph, share) = face['…'];
        int end = Fitting(start, width - share * Size);
        _signs[end] = _signs[end] with { Face = face, Glyph = glyph, Width = share * _signs[end].Size };
        return end + 1;
    }

    int Fitting(int start, float width)
    {
        int end = start;
        for (float length = 0; end < _signs.Count - 1 && _signs[end].Code != '\n' && (length += _signs[end].Width) <= width; end++) { }
        return end;
    }

    List<TextRun> Shape(int shown)
    {
        var runs = new List<TextRun>();
        foreach (var group in _ranges.SelectMany((range, line) =>
                Enumerable.Range(range.Start, Math.Max(0, Math.Min(range.End, shown) - range.Start)).Select(sign => (sign, line)))
            .GroupBy(it => (_signs[it.sign].Color, _signs[it.sign].Size)))
        {
            using var builder = new SKTextBlobBuilder();
            foreach (var part in group.GroupBy(it => (it.line, _signs[it.sign].Face)))
            {
                var (line, face) = part.Key;
                float middle = _lines[line].Top + _lines[line].Height / 2;
                builder.AddHorizontalRun([.. part.Select(it => _signs[it.sign].Glyph)], face.At(group.Key.Size),
                    [.. part.Select(it => _letters[_signs[it.sign].Index].X)], middle + group.Key.Size * 0.35f);
            }
            if (builder.Build() is { } blob) runs.Add(new(blob, group.Key.Color, group.Key.Size));
        }
        return runs;
    }

    readonly record struct Sign(int Index, int Code, Face Face, ushort Glyph, float Size, float Width, Color? Color);
}

/// <summary>Letters of one colour (null: the text's own) and size.</summary>
sealed record TextRun(SKTextBlob Blob, Color? Color, float Size);
