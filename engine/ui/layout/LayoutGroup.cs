/*
 * Measures and places children in a line or a grid. Layouts calls Content to learn what the group
 * needs, and Place once the node has its size. Both take their numbers from Sizes or CellOf, so
 * measuring and placing follow the same rules; these ask Layouts.Measure, which comes back to
 * Content for nested groups. Slots are counted from the upper left with y down, and Put turns them
 * into rect coordinates with y up.
 */
using System.Numerics;

namespace Town.Engine;

public enum LayoutKind { Row, Column, Grid }

public enum Pack { Start, Center, End, Spread }

/// <summary>Places the children of its node one after the other. Switched off, it leaves them where they are, free to move.</summary>
public sealed class LayoutGroup : LayoutPart
{
    [field: Authored] public LayoutKind Kind { get; set => Set(ref field, value); }

    /// <summary>Between columns and between rows.</summary>
    [field: Authored] public Vector2 Gap { get; set => Set(ref field, value); }

    /// <summary>Left, bottom, right, top.</summary>
    [field: Authored] public Vector4 Padding { get; set => Set(ref field, value); }

    /// <summary>
    /// Only rows and columns heed it; a grid is centred across and starts at the top.
    /// </summary>
    [field: Authored] public Pack Pack { get; set => Set(ref field, value); }

    /// <summary>Where a child stands in a slot that is larger than itself, 0 to 1 from the lower left.</summary>
    [field: Authored] public Vector2 Spot { get; set => Set(ref field, value); } = new(0.5f);

    /// <summary>
    /// For grids only. At least 1, since row counts are divided by it.
    /// </summary>
    [field: Authored] public int Columns { get; set => Set(ref field, value); } = 1;

    /// <summary>The children that the group places now.</summary>
    List<Node> Members =>
        [.. Node.Children.Where(static child =>
            child.ActiveSelf && !child.IsDestroyed && child.Get<LayoutSize>() is not { IgnoresLayout: true })];

    bool IsRow => Kind == LayoutKind.Row;

    /// <summary>What its children need, without padding.</summary>
    internal Vector2 Content(Vector2 room)
    {
        var members = Members;
        // Max would throw on an empty list.
        if (members.Count == 0) return default;
        if (Kind == LayoutKind.Grid)
        {
            var cell = CellOf(members, room);
            // Rounds up: 5 children in 3 columns take 2 rows. Fewer children than columns need
            // only their own number.
            int rows = (members.Count + Columns - 1) / Columns, columns = Math.Min(Columns, members.Count);
            return new Vector2(columns, rows) * cell + new Vector2(columns - 1, rows - 1) * Gap;
        }
        var sizes = Sizes(members, room);
        return IsRow
            ? new(sizes.Sum(static size => size.X) + Gap.X * (sizes.Length - 1), sizes.Max(static size => size.Y))
            : new(sizes.Max(static size => size.X), sizes.Sum(static size => size.Y) + Gap.Y * (sizes.Length - 1));
    }

    internal void Place()
    {
        var members = Members;
        if (members.Count == 0) return;
        // Taken from the node's present size, so Layouts fits the node before it calls this.
        var inner = Node.Rect.Size - new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        if (Kind == LayoutKind.Grid) PlaceCells(members, inner);
        else PlaceLine(members, inner);
    }

    void PlaceLine(List<Node> members, Vector2 inner)
    {
        var sizes = Sizes(members, inner);
        // Length 300 with children of 50, 70 and 60 and gap 10 leaves 100 to spare: Center starts
        // at 50, End at 100, and Spread widens the gap to 60. When children overflow, spare is
        // negative, and Center lets them stick out on both sides.
        float gap = IsRow ? Gap.X : Gap.Y, length = IsRow ? inner.X : inner.Y,
            spare = length - sizes.Sum(size => IsRow ? size.X : size.Y) - gap * (sizes.Length - 1);
        float at = Pack switch { Pack.Center => spare / 2, Pack.End => spare, _ => 0 };
        // A lone child has no gap to widen and stays at the start.
        if (Pack == Pack.Spread && sizes.Length > 1) gap += MathF.Max(0, spare) / (sizes.Length - 1);
        for (int i = 0; i < sizes.Length; i++)
        {
            float along = IsRow ? sizes[i].X : sizes[i].Y;
            if (IsRow) Put(members[i], new(at, 0), new(along, inner.Y), sizes[i]);
            else Put(members[i], new(0, at), new(inner.X, along), sizes[i]);
            at += along + gap;
        }
    }

    void PlaceCells(List<Node> members, Vector2 inner)
    {
        var cell = CellOf(members, inner);
        // A group that hugs its width was measured by its filled columns, so it is centred by them
        // too. Otherwise empty columns count, and 2 children in 4 columns stand left of the
        // middle.
        int columns = Node.Get<LayoutSize>() is { Width.Kind: ExtentKind.Hug } ? Math.Min(Columns, members.Count) : Columns;
        float left = (inner.X - columns * cell.X - (columns - 1) * Gap.X) / 2;
        for (int i = 0; i < members.Count; i++)
            Put(members[i], new(left + i % Columns * (cell.X + Gap.X), i / Columns * (cell.Y + Gap.Y)), cell,
                Layouts.Measure(members[i], cell));
    }

    /// <param name="at">Upper left corner of the slot, y down.</param>
    void Put(Node child, Vector2 at, Vector2 slot, Vector2 size)
    {
        var wish = child.Get<LayoutSize>();
        var spot = wish?.Spot ?? Spot;
        var offset = wish?.Offset ?? default;
        var rect = child.Rect;
        // Padding.W is the top. Spot.Y counts from below, hence 1 minus it: at 1 the child touches
        // the top of its slot.
        var corner = at + new Vector2(Padding.X, Padding.W) + (slot - size) * new Vector2(spot.X, 1 - spot.Y);
        // Along the line the slot is as long as the child: only the way across is free.
        if (Kind != LayoutKind.Row) corner.X += spot.X > 0.9f ? -offset.X : offset.X;
        // Down is positive here, so an offset moves a child up, except near the top edge, where it
        // moves inwards, down.
        if (Kind != LayoutKind.Column) corner.Y += spot.Y > 0.9f ? offset.Y : -offset.Y;
        corner = new(MathF.Round(corner.X), MathF.Round(corner.Y));
        // Both anchors at the parent's upper left corner make SizeDelta the size itself.
        rect.AnchorMin = Vector2.UnitY;
        rect.AnchorMax = Vector2.UnitY;
        rect.SizeDelta = size;
        // The position is that of the pivot: corner (10, 20), size (40, 30) and a middle pivot
        // give (30, -35).
        rect.AnchoredPosition = new(corner.X + size.X * rect.Pivot.X, -corner.Y - size.Y * (1 - rect.Pivot.Y));
    }

    /// <summary>Fixed children first; those that fill share what is left.</summary>
    Vector2[] Sizes(List<Node> members, Vector2 room)
    {
        var sizes = new Vector2[members.Count];
        // Room 300, gap 10 and three children, one of them 80 long, leave 200: the two that fill
        // get 100 each. Their share is known only after the others are measured, hence two passes.
        float gap = IsRow ? Gap.X : Gap.Y, left = (IsRow ? room.X : room.Y) - gap * (members.Count - 1);
        int filling = 0;
        for (int i = 0; i < sizes.Length; i++)
            if (Fills(members[i])) filling++;
            else
            {
                sizes[i] = Layouts.Measure(members[i], room);
                left -= IsRow ? sizes[i].X : sizes[i].Y;
            }
        if (filling == 0) return sizes;
        // Zero when the others already use up the room, never negative.
        float share = MathF.Max(0, left / filling);
        for (int i = 0; i < sizes.Length; i++)
            if (Fills(members[i])) sizes[i] = Layouts.Measure(members[i], IsRow ? room with { X = share } : room with { Y = share });
        return sizes;
    }

    /// <summary>
    /// A switched off LayoutSize doesn't fill; Measure then returns the child's present size.
    /// </summary>
    bool Fills(Node child) =>
        child.Get<LayoutSize>() is { Enabled: true } size && (IsRow ? size.Width : size.Height).Kind == ExtentKind.Fill;

    Vector2 CellOf(List<Node> members, Vector2 room)
    {
        // Room 320 with 3 columns and gap 10 offers each child 100. A wider fixed child still
        // widens every cell, so the grid can exceed the room.
        var share = room with { X = (room.X - (Columns - 1) * Gap.X) / Columns };
        var cell = Vector2.Zero;
        foreach (var member in members) cell = Vector2.Max(cell, Layouts.Measure(member, share));
        return cell;
    }
}
