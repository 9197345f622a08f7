using System.Numerics;

namespace Town.Engine;

public sealed partial class TextInput
{
    const float BlinkTime = 0.53f, CursorWidth = 3;

    static readonly Color SelectionColor = new(0.35f, 0.62f, 0.95f, 0.4f);

    Node? _cursorNode, _selectionNode;
    double _blinkStart;

    /// <summary>How wide the field was when the cursor took its place.</summary>
    float _room;

    void Show()
    {
        if (Shown.Exists())
        {
            (Shown.HasMarks, Shown.SmallestShare, Shown.Wraps) = (false, 1, HasLines && !IsWriting);
            Shown.Value = _text.Insert(Math.Min(_cursor, _text.Length), _composing);
            Place(Shown);
        }
        if (Placeholder.Exists()) Placeholder.Node.SetActive(_text == "" && _composing == "");
    }

    /// <summary>Keeps the cursor in sight: a long line slides under the edges of the field.</summary>
    void Place(Text shown)
    {
        var rect = shown.Node.Rect;
        float room = _room = Room(shown), needed = shown.Wraps ? 0 : shown.PreferredWidth + 2 * CursorWidth;
        if (needed > room) rect.SizeDelta = rect.SizeDelta with { X = needed - (rect.Stretches ? room : 0) };
        else if (rect.Stretches) rect.SizeDelta = rect.SizeDelta with { X = 0 };
        float at = X(shown, _cursor + _composing.Length);
        float slide = needed <= room ? 0 : Math.Clamp(-at, (room - needed) / 2, (needed - room) / 2);
        rect.AnchoredPosition = rect.AnchoredPosition with { X = slide };

        var (start, end) = Selection;
        Mark(ref _selectionNode, "selection", shown, IsWriting && start < end, (X(shown, start) + X(shown, end)) / 2, X(shown, end) - X(shown, start), SelectionColor);
        Mark(ref _cursorNode, "cursor", shown, IsWriting, at, CursorWidth, shown.Color);
        _blinkStart = Clock.Time;
        if (!IsWriting) return;
        var place = shown.Node.ToWorld(new(at, -shown.FontSize / 2, 0));
        if (Canvas.Of(Node)?.Camera?.ToScreen(place) is { } screen) Typing.Begin(new(screen.X, screen.Y));
    }

    static void Mark(ref Node? node, string name, Text shown, bool visible, float x, float width, Color color)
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
        node.Rect.AnchorMin = node.Rect.AnchorMax = shown.Node.Rect.Pivot;
        node.Rect.AnchoredPosition = new(x, 0);
        node.Rect.SizeDelta = new(width, shown.FontSize * 1.2f);
    }

    static float Room(Text shown) => shown.Node.Parent is { HasRect: true } parent ? parent.Rect.Width : shown.Node.Rect.Width;

    void Blink()
    {
        if (Shown.Exists() && Room(Shown) != _room) Show(); // its window has just been laid out
        if (_cursorNode.Exists()) _cursorNode.Get<Image>()!.Enabled = (int)((Clock.Time - _blinkStart) / BlinkTime) % 2 == 0;
    }

    /// <summary>Where a letter of the text begins, in the points of the node that shows it.</summary>
    static float X(Text shown, int letter) => shown.Origin.X + shown.Layout.Letters[Math.Min(letter, shown.Layout.Letters.Count - 1)].X;

    int LetterAt(Vector2 screen)
    {
        if (!Shown.Exists()) return _text.Length;
        float x = Canvas.ToLocal(Shown.Node, screen).X;
        int best = 0;
        for (int i = 1; i <= _text.Length; i++)
            if (MathF.Abs(X(Shown, i) - x) < MathF.Abs(X(Shown, best) - x)) best = i;
        return best;
    }
}
