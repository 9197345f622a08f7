using System.Numerics;

namespace Town.Engine;

/// <summary>
/// Groups place their children again when one appears, vanishes or changes size, or when code asks: only the touched group,
/// never every frame. What code moves in between stays where it was put.
/// </summary>
public static class Layouts
{
    const int MostSteps = 20_000;

    static readonly HashSet<Node> Touched = [];
    static readonly PriorityQueue<Node, int> Waiting = new();
    static bool _isSettling;

    /// <summary>To be called when a node has other children, or has them in another order.</summary>
    internal static void Touch(Node? node)
    {
        Canvas.Touch(node);
        if (node is not null) Changed(node);
    }

    /// <summary>To be called when a node's content needs more or less room.</summary>
    internal static void Changed(Node node)
    {
        if (!node.HasRect || node.Get<LayoutPart>() is null) return;
        if (_isSettling) Wait(node);
        else Touched.Add(node);
    }

    /// <summary>To be called when a node has another size, or wants one.</summary>
    internal static void Resized(Node node)
    {
        Changed(node);
        if (!_isSettling && node.Parent is { } parent && node.Get<LayoutSize>() is not { IgnoresLayout: true }) Changed(parent);
    }

    /// <summary>Lays out this node and all below it now.</summary>
    public static void Now(Node node)
    {
        foreach (var one in node.Tree()) Changed(one);
        Run();
    }

    /// <summary>Lays out everything that was touched: for code that needs sizes before the frame ends.</summary>
    public static void Run()
    {
        if (Touched.Count == 0) return;
        Climb();
        _isSettling = true;
        try
        {
            for (int steps = 0; Waiting.TryDequeue(out var node, out _); steps++)
            {
                if (steps == MostSteps) throw new InvalidOperationException($"the layout of {node.Path} never comes to rest");
                if (node.IsDestroyed) continue;
                Fit(node);
                if (node.Get<LayoutGroup>() is { Enabled: true } group) group.Place();
            }
        }
        finally
        {
            _isSettling = false;
            Waiting.Clear();
        }
    }

    /// <summary>Forgets what was touched: another game begins.</summary>
    internal static void Clear() => Touched.Clear();

    /// <summary>Collects the nodes to lay out, from the outside in: those touched, and those whose size follows from them.</summary>
    static void Climb()
    {
        var up = new PriorityQueue<Node, int>();
        foreach (var node in Touched) up.Enqueue(node, -Depth(node));
        while (up.TryDequeue(out var node, out _))
        {
            if (node.IsDestroyed) continue;
            Wait(node);
            if (node.Parent is { HasRect: true } parent && node.Get<LayoutSize>() is { Hugs: true, IgnoresLayout: false } wish
                    && Takes(parent) && Wanted(node, wish, MostRoomOf(parent)) != node.Rect.Size && Touched.Add(parent))
                up.Enqueue(parent, -Depth(parent));
        }
        Touched.Clear();
    }

    /// <summary>The size that a node needs in a given room.</summary>
    internal static Vector2 Measure(Node node, Vector2 room)
    {
        if (node.Get<LayoutSize>() is not { Enabled: true } wish) return node.Rect.Size;
        float width = wish.Width.In(room.X, () => Content(node, wish, room).X);
        return new(width, wish.Height.In(room.Y, () => Content(node, wish, room with { X = width }).Y));
    }

    /// <summary>The size that its content needs, as far as it may grow.</summary>
    static Vector2 Content(Node node, LayoutSize wish, Vector2 room) =>
        Vector2.Min(wish.Most, Needed(node, wish, Vector2.Min(wish.Most, room)));

    static Vector2 Needed(Node node, LayoutSize wish, Vector2 room)
    {
        if (node.Get<Text>() is { } text) return text.Measure(room.X);
        var group = node.Get<LayoutGroup>();
        var pad = group?.Padding ?? wish.Padding;
        var around = new Vector2(pad.X + pad.Z, pad.Y + pad.W);
        if (group is not null) return group.Content(room - around) + around;
        var content = Vector2.Zero;
        foreach (var child in node.Children)
            if (child.ActiveSelf && !child.IsDestroyed && child.HasRect && child.Get<LayoutSize>() is not { IgnoresLayout: true })
                content = Vector2.Max(content, Needs(child, room - around));
        return content + around;
    }

    /// <summary>The size that a child needs. It needs none in a direction in which it stretches with its parent.</summary>
    static Vector2 Needs(Node child, Vector2 room)
    {
        var size = Measure(child, room);
        var spans = child.Rect.AnchorMax - child.Rect.AnchorMin;
        return new(spans.X == 0 ? size.X : 0, spans.Y == 0 ? size.Y : 0);
    }

    /// <summary>The size it has, except where it hugs its content.</summary>
    static Vector2 Wanted(Node node, LayoutSize wish, Vector2 room)
    {
        var size = node.Rect.Size;
        if (wish.Width.Kind == ExtentKind.Hug) size.X = Content(node, wish, room).X;
        if (wish.Height.Kind == ExtentKind.Hug) size.Y = Content(node, wish, room with { X = size.X }).Y;
        return size;
    }

    /// <summary>Sizes a node that hugs its content and that no group places. The edge it keeps to stays.</summary>
    static void Fit(Node node)
    {
        if (node.Get<LayoutSize>() is not { Hugs: true } wish
                || (!wish.IgnoresLayout && node.Parent?.Get<LayoutGroup>() is { Enabled: true }))
            return;
        var old = node.Rect.Size;
        var rect = node.Rect;
        var size = Wanted(node, wish, node.Parent is { HasRect: true } parent ? RoomOf(parent) : old);
        if (size == old) return;
        rect.Size = size;
        rect.AnchoredPosition += (size - old) * (rect.Pivot - (wish.Spot ?? rect.Pivot));
    }

    static bool Takes(Node parent) => parent.Get<LayoutGroup>() is { Enabled: true } || parent.Get<LayoutSize>() is { Hugs: true };

    static Vector2 RoomOf(Node parent)
    {
        var pad = parent.Get<LayoutGroup>()?.Padding ?? parent.Get<LayoutSize>()?.Padding ?? default;
        return parent.Rect.Size - new Vector2(pad.X + pad.Z, pad.Y + pad.W);
    }

    /// <summary>The room in a parent, which may grow if it hugs its content. Otherwise text could never widen a narrow one.</summary>
    static Vector2 MostRoomOf(Node parent)
    {
        var room = RoomOf(parent);
        if (parent.Get<LayoutSize>() is not { Hugs: true } wish) return room;
        var most = room + wish.Most - parent.Rect.Size;
        return new(wish.Width.Kind == ExtentKind.Hug ? most.X : room.X, wish.Height.Kind == ExtentKind.Hug ? most.Y : room.Y);
    }

    static void Wait(Node node) => Waiting.Enqueue(node, Depth(node));

    static int Depth(Node node)
    {
        int depth = 0;
        for (var at = node.Parent; at is not null; at = at.Parent) depth++;
        return depth;
    }
}
