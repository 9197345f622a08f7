namespace Town;

/// <summary>Draws a line below a text, row by row.</summary>
public class Underline : Component
{
    readonly List<Image> _lines = [];
    TextLayout? _drawn;

    protected Text Text => field ??= Get<Text>() ?? throw new InvalidOperationException($"{Node.Path} needs a Text component");

    /// <summary>The underlined letters: the index of the first, and that after the last.</summary>
    protected virtual (int From, int To) Letters => (0, Text.Value.Length);

    protected override void LateUpdate()
    {
        if (Text.Layout == _drawn) return;
        _drawn = Text.Layout;
        int count = 0;
        foreach (var (place, size) in Rows())
        {
            if (count == _lines.Count) _lines.Add(Make());
            var line = _lines[count++];
            line.Node.SetActive(true);
            line.Color = Text.Color;
            line.Node.Rect.Size = new(size.X, MathF.Max(2, size.Y * 0.06f));
            line.Node.LocalPosition = new(place.X + size.X / 2, place.Y - size.Y * 0.92f, 0);
        }
        foreach (var line in _lines.Skip(count)) line.Node.SetActive(false);
    }

    /// <summary>The part of every row that these letters cover: upper left corner and size.</summary>
    protected IEnumerable<(Vector2 Place, Vector2 Size)> Rows()
    {
        var (layout, origin, (from, to)) = (Text.Layout, Text.Origin, Letters);
        foreach (var row in layout.Lines)
        {
            int first = Math.Max(from, row.Start), end = Math.Min(to, row.End);
            if (first >= end) continue;
            float left = layout.Letters[first].X, right = end < row.End ? layout.Letters[end].X : layout.Letters[row.Start].X + row.Width;
            yield return (origin + new Vector2(left, -row.Top), new(right - left, row.Height));
        }
    }

    Image Make()
    {
        var line = new Node("Underline", Node) { Layer = Node.Layer }.Add<Image>();
        line.Hits = false;
        return line;
    }
}

/// <summary>Underlines one word that can be tapped, or the whole text if the word isn't in it.</summary>
public sealed class KeywordUnderline : Underline
{
    public string keyword = "";

    /// <summary>Called when the underlined letters are tapped.</summary>
    public Action? onClick;

    protected override (int From, int To) Letters =>
        keyword != "" && Text.Value.IndexOf(keyword, StringComparison.Ordinal) is >= 0 and var at
            ? (at, at + keyword.Length)
            : base.Letters;

    protected override void OnStarted()
    {
        Text.Hits = true;
        EventListener.Get(Node).onClick = _ =>
        {
            var at = Canvas.ToLocal(Node, Input.Position);
            if (Rows().Any(row => at.X >= row.Place.X && at.X <= row.Place.X + row.Size.X && at.Y <= row.Place.Y
                    && at.Y >= row.Place.Y - row.Size.Y))
                onClick?.Invoke();
        };
    }
}
