namespace Town;

/// <summary>Keeps bubbles on the screen, beside what they describe.</summary>
public static class BubbleExtension
{
    const float MARGIN = 24;

    /// <summary>
    /// Moves a bubble away from the edges of the screen. To be called when it has moved or its text has changed. What is shifted is its
    /// parent, an empty node that is only there for this; a tail beside that stays where it is.
    /// </summary>
    /// <param name="list">The list with what it describes. The bubble doesn't cover the tabs above that.</param>
    /// <returns>How far the bubble was moved.</returns>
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

    /// <summary>Has a bubble stand on a point or hang below it, as told unless there is only room on the other side.
    /// To hang, its frame is turned over, and the text in it is turned back.</summary>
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

    /// <summary>What the player has pressed last to see its description.</summary>
    public static Node? LastPressed { get; set; }

    /// <summary>Returns how much closer a bubble comes to what is lower than a cell. In the templates its tail ends at the edge of a cell,
    /// and would point at the next row.</summary>
    static float Gap(Vector3 point, bool hangs)
    {
        const float CELL = 66; // from its middle
        if (LastPressed.OrNull() is not { } thing || thing.Position != point) return 0;
        var (from, to) = thing.Rect.Area;
        return MathF.Max(0, CELL - (hangs ? -from.Y : to.Y));
    }
}
