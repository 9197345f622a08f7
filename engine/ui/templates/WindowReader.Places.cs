namespace Town.Engine;

public sealed partial class WindowReader
{
    static bool IsGroup(Element element) => element.Kind is "Row" or "Column" or "Grid";

    /// <summary>Places a node. In a group it says what size it wants; everywhere else it hangs on its parent by anchors.</summary>
    static void Place(UiRect rect, Node node, Element element, Element parent)
    {
        var ((width, height), spot) = (element.Size, element.Spot);
        if (IsGroup(parent) && !element.Has("free"))
        {
            var wish = node.Add<LayoutSize>();
            wish.Width = width;
            wish.Height = height;
            wish.Padding = element.Padding;
            wish.Largest = element.Largest;
            if (spot is { } own) (wish.Spot, wish.Offset) = own;
            return;
        }
        var pad = element.Has("rim") ? default : parent.Padding;
        var (at, offset) = spot ?? (new(0.5f), default);
        var (left, right, extra, x) = Axis(width, at.X, offset.X, pad.X, pad.Z);
        var (bottom, top, more, y) = Axis(height, at.Y, offset.Y, pad.Y, pad.W);
        rect.AnchorMin = new(left, bottom);
        rect.AnchorMax = new(right, top);
        rect.SizeDelta = new(extra, more);
        rect.AnchoredPosition = new(x, y);
        if (width.Kind != ExtentKind.Hug && height.Kind != ExtentKind.Hug && !element.Has("free")) return;
        var size = node.Add<LayoutSize>();
        size.Width = width;
        size.Height = height;
        size.Padding = element.Padding;
        size.Largest = element.Largest;
        size.Spot = at;
        size.IgnoresLayout = element.Has("free");
    }

    /// <summary>Anchors, length and position of the middle on one axis.</summary>
    /// <param name="at">0: it keeps to the near edge, 1: to the far one.</param>
    /// <param name="offset">Inwards from an edge; from the middle right and up.</param>
    static (float Min, float Max, float Length, float Position) Axis(Extent length, float at, float offset, float near, float far)
    {
        float inwards = at == 1 ? -offset : offset;
        if (length.Kind is ExtentKind.Fill or ExtentKind.Share)
        {
            float share = length.Kind == ExtentKind.Fill ? 1 : length.Value, start = at * (1 - share), lost = (near + far) * share;
            // Of the padding it keeps its own share on each side.
            float shift = near * (1 - start) - far * start - lost / 2;
            return (start, start + share, -lost, shift + inwards);
        }
        float own = length.Kind == ExtentKind.Fixed ? length.Value : 0,
            middle = at switch { 0 => near + own / 2, 1 => -far - own / 2, _ => (near - far) / 2 };
        return (at, at, own, middle + inwards);
    }
}
