/*
 * Draws what the rest of the class holds as text, cursor and selection, and finds the letter under
 * a pointer. Show is to run after each change of that state: it fills the text node, and Place
 * then slides it and puts the marks on it. Blink, called from Update while the player writes, only
 * toggles the cursor's image, and calls Show again if the field's size differs from _room.
 */
using System.Numerics;

namespace Town.Engine;

public sealed partial class TextInput
{
    const float BlinkTime = 0.53f, CursorWidth = 3, SelectionHeight = 1.2f;

    static readonly Color SelectionColor = new(0.35f, 0.62f, 0.95f, 0.4f);

    Node? _cursorNode;

    /// <summary>One for each line.</summary>
    readonly List<Node?> _selectionNodes = [];
    double _blinkStart;

    /// <summary>How large the field was when the cursor took its place.</summary>
    Vector2 _room;

    void Show()
    {
        if (Shown.Exists())
        {
            Shown.HasMarks = false;
            Shown.SmallestShare = 1;
            Shown.Wraps = IsMultiline;
            // With "Town", the cursor at 2 and "xy" being composed, this shows "Toxywn"; Place
            // then puts the cursor at letter 4.
            Shown.Value = _text.Insert(Math.Min(_cursor, _text.Length), _composing);
            Place(Shown);
        }
        if (Placeholder.Exists()) Placeholder.Node.SetActive(_text == "" && _composing == "");
    }

    /// <summary>Keeps the cursor in sight: what has no room slides under the edges of the field.
    /// While nobody writes, the beginning of many lines is seen.</summary>
    void Place(Text shown)
    {
        var rect = shown.Node.Rect;
        var room = _room = Room(shown);
        // An unwrapped line needs width only, with space for the cursor at both ends; zero height
        // keeps it from sliding vertically.
        var needed = !shown.Wraps ? new(shown.PreferredWidth + 2 * CursorWidth, 0)
            : IsWriting ? new(0, shown.Measure(room.X).Y)
            : Vector2.Zero;
        if (rect.Stretches) rect.SizeDelta = Vector2.Max(needed - room, Vector2.Zero);
        else if (needed.X > room.X) rect.SizeDelta = rect.SizeDelta with { X = needed.X };
        var at = At(shown, _cursor + _composing.Length);
        // The text may slide by half of what juts out either way. If 300 are needed in 200, that
        // is 50: a cursor at 147 moves the text to -50, one at 20 to -20.
        var hidden = Vector2.Max(needed - room, Vector2.Zero) / 2;
        rect.AnchoredPosition = Vector2.Clamp(-at, -hidden, hidden);

        var (start, end) = IsWriting ? Selection : default;
        // Counts nodes as well as lines, so that marks left over from a longer text get hidden.
        for (int i = 0; i < Math.Max(shown.Layout.Lines.Count, _selectionNodes.Count); i++) MarkLine(shown, i, start, end);
        Mark(ref _cursorNode, "cursor", shown, IsWriting, at, CursorWidth, shown.Color);
        _blinkStart = Clock.Time;
        if (!IsWriting) return;
        var place = shown.Node.ToWorld(new(at.X, at.Y - shown.FontSize / 2, 0));
        if (Canvas.Of(Node)?.Camera?.ToScreen(place) is { } screen) Typing.Begin(new(screen.X, screen.Y));
    }

    /// <summary>Marks what is selected of a line.</summary>
    void MarkLine(Text shown, int number, int start, int end)
    {
        if (number == _selectionNodes.Count) _selectionNodes.Add(null);
        var node = _selectionNodes[number];
        var line = number < shown.Layout.Lines.Count ? shown.Layout.Lines[number] : default;
        start = Math.Max(start, line.Start);
        end = Math.Min(end, line.End);
        var left = At(shown, Math.Min(start, line.End));
        // The letter at line.End may already stand on the next line, so the line's own width gives
        // the right edge.
        float width = start >= end ? 0 : end == line.End ? shown.Origin.X + line.Width - left.X : At(shown, end).X - left.X;
        Mark(ref node, "selection", shown, start < end, left with { X = left.X + width / 2 }, width, SelectionColor);
        _selectionNodes[number] = node;
    }

    static void Mark(ref Node? node, string name, Text shown, bool visible, Vector2 at, float width, Color color)
    {
        if (!visible && !node.Exists()) return;
        if (!node.Exists())
        {
            node = new(name, shown.Node);
            (node.Layer, node.Rect.Pivot) = (shown.Node.Layer, new(0.5f));
            node.Add<Image>().Hits = false;
        }
        node.SetActive(visible);
        node.Get<Image>()!.Color = color;
        // Anchored at the pivot of the text node, the mark can use the coordinates from At
        // unchanged, and slides along with the text.
        node.Rect.AnchorMin = node.Rect.AnchorMax = shown.Node.Rect.Pivot;
        node.Rect.AnchoredPosition = at;
        node.Rect.SizeDelta = new(width, shown.FontSize * SelectionHeight);
    }

    static Vector2 Room(Text shown) => (shown.Node.Parent is { HasRect: true } parent ? parent : shown.Node).Rect.Size;

    void Blink()
    {
        if (Shown.Exists() && Room(Shown) != _room) Show(); // its window has just been laid out
        // Even intervals show the cursor: after 0.6 s the count is 1, hidden; after 1.1 s it is 2,
        // visible.
        if (_cursorNode.Exists()) _cursorNode.Get<Image>()!.Enabled = (int)((Clock.Time - _blinkStart) / BlinkTime) % 2 == 0;
    }

    /// <summary>Where a letter of the text begins, half way up its line, in the coordinates of the node that shows it.</summary>
    static Vector2 At(Text shown, int letter)
    {
        var place = shown.Layout.Letters[Math.Min(letter, shown.Layout.Letters.Count - 1)];
        return shown.Origin + new Vector2(place.X, -place.Y - shown.FontSize * TextLayout.LineHeight / 2);
    }

    /// <summary>The letter nearest to a pixel, in the nearest line.</summary>
    int LetterAt(Vector2 screen)
    {
        if (!Shown.Exists()) return _text.Length;
        var touched = Canvas.ToLocal(Shown.Node, screen);
        // Tuples compare height first, so a distant letter in the touched line beats a close one
        // in another. The extra index stands for the end of the text.
        return Enumerable.Range(0, _text.Length + 1).MinBy(letter =>
        {
            var place = At(Shown, letter);
            return (MathF.Abs(place.Y - touched.Y), MathF.Abs(place.X - touched.X));
        });
    }
}
