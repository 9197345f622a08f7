namespace Town;

/// <summary>Keeps bubbles on the screen that stand beside what they speak of.</summary>
public static class BubbleExtension
{
    const float MARGIN = 24;

    /// <summary>
    /// To be called when the bubble has moved or its words have changed. It gives way at the edges; a tail beside its parent stays where it
    /// is. The parent is an empty node that is there for this alone.
    /// </summary>
    /// <param name="list">What it tells about lies in this list: the tabs above it stay free.</param>
    /// <returns>How far.</returns>
    public static Vector2 KeepOnScreen(this Node bubble, Node? list = null)
    {
        if (bubble.Parent is not { } holder || bubble.GetAbove<LayoutBase>()?.Node is not { } screen) return default;
        holder.Rect.AnchoredPosition = default;
        Layouts.Run();
        var corners = Array.ConvertAll(bubble.Rect.WorldCorners, corner => screen.ToLocal(corner).xy());
        var (min, max) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        var (from, to) = screen.Rect.Area;
        if (list is not null) to.Y = list.Rect.WorldCorners.Max(corner => screen.ToLocal(corner).Y);
        var shift = Vector2.Max(from + new Vector2(MARGIN) - min, default) + Vector2.Min(to - new Vector2(MARGIN) - max, default);
        var turned = holder.WorldScale;
        holder.Rect.AnchoredPosition = shift * new Vector2(MathF.Sign(turned.X), MathF.Sign(turned.Y));
        return shift;
    }

    /// <summary>A bubble stands on its point or hangs below it: as it is told, unless there is no room.
    /// Its frame is turned over, and the words in it back.</summary>
    public static void StandOrHang(Node frame, Node words, Vector3 point, bool hangs)
    {
        if (!Fits(hangs) && !Fits(!hangs)) Fits(hangs);

        bool Fits(bool isTurned)
        {
            frame.LocalScale = words.LocalScale = new(1, isTurned ? -1 : 1, 1);
            frame.Position = point - new Vector3(0, Gap(point, isTurned) * frame.WorldScale.Y, 0);
            return words.Parent!.KeepOnScreen().Y == 0;
        }
    }

    /// <summary>What somebody presses to be told about it.</summary>
    public static Node? Asked { get; set; }

    /// <summary>Templates let the tail end at the edge of a cell. To what is lower it comes closer, or it would point at the next row.
    /// </summary>
    static float Gap(Vector3 point, bool hangs)
    {
        const float CELL = 66; // from its middle
        if (Asked.OrNull() is not { } thing || thing.Position != point) return 0;
        var (from, to) = thing.Rect.Area;
        return MathF.Max(0, CELL - (hangs ? -from.Y : to.Y));
    }
}
