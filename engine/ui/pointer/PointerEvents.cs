using System.Numerics;

namespace Town.Engine;

/// <summary>
/// Dispatches pointer events: finds what lies under the pointer and tells it. A drag stays with the node where the press began; enter, exit
/// and drop go to whatever the pointer meets meanwhile. At a release the order is: release, click, drop, end of drag.
/// </summary>
public static class PointerEvents
{
    /// <summary>How far a press may move before it is a drag, in pixels. It grows with screens of more than 1080 lines, but doesn't shrink
    /// with a small window: the hand is the same.</summary>
    const float Threshold = 10;

    /// <summary>The same where a drag moves nothing: a hasty hand slips on a button.</summary>
    const float Slip = 40;

    static PointerEvent _now = new();
    static float _threshold;
    static Node? _clickable;

    /// <summary>Everything of the user interface under a pixel that takes hits, front to back.</summary>
    public static List<Node> HitAll(Vector2 screen)
    {
        var found = new List<Node>();
        var canvases = Drawing.Queue.Canvases;
        foreach (var camera in Camera.All.Reverse().ToArray())
            foreach (var canvas in canvases)
                if (canvas.Camera == camera) canvas.HitAll(screen, found);
        return found;
    }

    /// <summary>The node that a touch at this pixel is meant for. Text covers nothing: it leaves touches to the button below, unless it can
    /// be clicked itself.</summary>
    public static Node? Hit(Vector2 screen)
    {
        var hits = HitAll(screen);
        int i = 0;
        while (i + 1 < hits.Count && hits[i].Get<Text>() is not null && LeavesTouch(hits[i], hits[i + 1])) i++;
        return hits.ElementAtOrDefault(i);

        static bool LeavesTouch(Node text, Node below)
        {
            var own = Handler<IClick>(text);
            var under = Handler<IClick>(below);
            return under is not null && under != own && (own is null || under.IsBelow(own));
        }
    }

    /// <summary>Sends an event to the nearest node at or above this one that handles its kind, and returns that node.</summary>
    public static Node? Send<T>(Node? from, Action<T> tell) where T : class
    {
        var node = Handler<T>(from);
        if (node is not null) Tell(node, tell);
        return node;
    }

    /// <summary>The nearest node at or above this one that handles a kind of event.</summary>
    public static Node? Handler<T>(Node? from) where T : class
    {
        for (var node = from; node is not null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is T && component.IsRunning && !IsDeaf<T>(component)) return node;
        return null;
    }

    /// <summary>Whether a drag that begins at this node would move anything.</summary>
    public static bool IsMovable(Node? from) =>
        Handler<IDrag>(from)?.Components.Any(static component => component is IDrag { IsMovable: true } && component.IsRunning) == true;

    /// <summary>Whether it leaves touches to what contains it, as a button without listeners and a slider that can't be set do.</summary>
    static bool IsDeaf<T>(Component component) =>
        component is Slider { Interactive: false } || (typeof(T) == typeof(IClick) && component is Button { HasListeners: false });

    internal static void Clear() => (_now, _clickable) = (new(), null);

    internal static void Step()
    {
        bool isTouched = Input.Touches.Count > 0;
        var touch = isTouched ? Input.Touches[0] : default;
        _now.Movement = Input.Position - _now.Position;
        _now.Position = Input.Position;
        if (isTouched)
            foreach (var place in Input.Passed) Hover(Hit(place)); // a quick finger crosses several things within a frame
        Hover(Hit(Input.Position));
        if (Input.Wheel != 0) Send<IWheel>(_now.Hovered, handler => handler.OnWheel(_now, Input.Wheel));
        if (!isTouched) return;
        if (touch.Phase == TouchPhase.Began) Press();
        Drag();
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled) Release(touch.Phase == TouchPhase.Ended);
    }

    static void Press()
    {
        // Mouse and finger at once: the release of one of them goes unheard.
        if (_now.Pressed is not null || _now.Dragged is not null) Release(counts: false);
        _now.PressPosition = _now.Position;
        _now.IsDragging = false;
        _clickable = Handler<IClick>(_now.Hovered);
        _now.Pressed = Handler<IPress>(_now.Hovered) ?? _clickable;
        _now.Dragged = Handler<IDrag>(_now.Hovered);
        _threshold = IsMovable(_now.Dragged) ? Threshold : Slip;
        Tell<IPress>(_now.Pressed, static handler => handler.OnPress(_now));
        Tell<IMayDrag>(_now.Dragged, static handler => handler.OnMayDrag(_now));
    }

    static void Drag()
    {
        if (_now.Dragged is not { } dragged) return;
        if (!_now.IsDragging)
        {
            if (Vector2.Distance(_now.Position, _now.PressPosition) < _threshold * MathF.Max(1, Screen.Scale)) return;
            _now.IsDragging = true;
            if (_now.Pressed is { } pressed && pressed != dragged)
            {
                // Another node takes the touch for its drag: what was pressed is released and will not be clicked.
                Tell<IRelease>(pressed, static handler => handler.OnRelease(_now));
                _now.Pressed = null;
                _clickable = null;
            }
            Tell<IBeginDrag>(dragged, static handler => handler.OnBeginDrag(_now));
        }
        if (_now.Movement != Vector2.Zero) Tell<IDrag>(dragged, static handler => handler.OnDrag(_now));
    }

    static void Release(bool counts)
    {
        var clickable = _clickable;
        var dragged = _now.Dragged;
        bool wasDragging = _now.IsDragging;
        Tell<IRelease>(_now.Pressed, static handler => handler.OnRelease(_now));
        if (counts && clickable is not null && clickable == Handler<IClick>(_now.Hovered))
            Tell<IClick>(clickable, static handler => handler.OnClick(_now));
        if (counts && wasDragging) Send<IDrop>(_now.Hovered, static handler => handler.OnDrop(_now));
        _now.Pressed = null;
        _clickable = null;
        if (wasDragging) Tell<IEndDrag>(dragged, static handler => handler.OnEndDrag(_now));
        _now.Dragged = null;
        _now.IsDragging = false;
    }

    static void Hover(Node? node)
    {
        if (node == _now.Hovered) return;
        var old = _now.Hovered;
        _now.Hovered = node;
        for (var left = old; left is not null && !IsPartOf(node, left); left = left.Parent)
            Tell<IExit>(left, static handler => handler.OnExit(_now));
        for (var entered = node; entered is not null && !IsPartOf(old, entered); entered = entered.Parent)
            Tell<IEnter>(entered, static handler => handler.OnEnter(_now));
    }

    static bool IsPartOf(Node? node, Node whole) => node is not null && (node == whole || node.IsBelow(whole));

    static void Tell<T>(Node? node, Action<T> tell) where T : class
    {
        if (!node.Exists()) return;
        // What has begun must end, even for those that were switched off in between.
        bool isEnd = typeof(T) == typeof(IRelease) || typeof(T) == typeof(IEndDrag);
        foreach (var component in node.Components.ToArray())
            if (component is T handler && (component.IsRunning || (isEnd && component.Exists())))
                try { tell(handler); }
                catch (Exception failure) { Log.Error($"{typeof(T).Name} of {node.Path}", failure); }
    }
}
