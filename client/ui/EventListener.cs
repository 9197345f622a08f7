using System.Collections;

namespace Town;

/// <summary>
/// Gives a node's touches to whoever sets its callbacks, and is the gate for all of them: a tap does nothing while windows come
/// and go, while something spins, and, during a story, anywhere but where the story points.
/// </summary>
public sealed partial class EventListener : Component
{
    public delegate void VoidDelegate(Node go);
    public delegate void BoolDelegate(Node go, bool state);
    public delegate void VectorDelegate(Node go, Vector2 delta);

    const float LONG_PRESS_TIME = 0.3f;

    public VoidDelegate? onClick, onBeginDrag, onEndDrag, onEnter, onExit;

    /// <summary>True when it is pressed, false when it is let go.</summary>
    public BoolDelegate? onPress;

    /// <summary>True once it has been held for a while, false when it is let go, however early.</summary>
    public BoolDelegate? onLongPress;

    /// <summary>Pixels of every step. Whoever listens keeps the drag from the list around it.</summary>
    public VectorDelegate? onDrag;

    public Action<bool>? OnToggleValueChanged;

    /// <summary>From the beginning of a drag to its end. Whoever moves the node elsewhere meanwhile clears it.</summary>
    [NonSerialized] public bool is_drag;

    /// <summary>For what closes when somebody taps beside it: whatever the pointer is over now gets the tap as well.</summary>
    /// <param name="closes">It may close the window below, too.</param>
    public static void TapBelow(bool closes = true) => TapBelow(below => closes || below.Name != "mask");

    /// <summary>For a note. Whoever taps once more what it belongs to has read it.</summary>
    internal static void TapBeside() => TapBelow(static below => below.Name != "mask" && below != QuickTaps.BeforeLast);

    static void TapBelow(Func<Node, bool> isMeant)
    {
        if (PointerEvents.Hit(Input.Position)?.GetAbove<EventListener>() is not { onClick: { } tap } below || !isMeant(below.Node)) return;
        QuickTaps.Answered(below.Node);
        tap(below.Node);
    }

    /// <summary>Seconds after a tap in which the next one does nothing.</summary>
    public float clickCDTime = 0.25f;

    /// <summary>Taps count also while windows come and go: one of them may wait for this very answer.</summary>
    public bool answersWhileBusy;

    /// <summary>It closes something that lies within a window: the back key does that first.</summary>
    internal bool leadsBack;

    /// <summary>A tap has passed the gate and flips a toggle: so do the changes that follow from it.</summary>
    static bool _isFlipping;

    /// <summary>What the last tap has begun.</summary>
    Task _answer = Task.CompletedTask;

    double _clickableFrom;

    /// <summary>It has just answered a tap, and the second click of a double click does nothing.</summary>
    internal bool IsResting => Clock.Time < _clickableFrom;

    bool _isPressed;

    /// <summary>The finger came down when a story pointed elsewhere: even if that has changed since, it is no tap.</summary>
    bool _isStray;
    Routine? _hold, _late;

    /// <summary>Whoever holds something wants to know what it is: letting go is no tap.</summary>
    bool _wasHeld;

    public static EventListener Get(Node go) => go.GetOrAdd<EventListener>();

    internal void Answer(Func<Task> begin)
    {
        if (_answer.IsCompleted) (_answer = begin()).Forget();
    }

    /// <summary>Taps on the toggle pass the gate like those on buttons.</summary>
    public void AddToggleListener(Action<bool>? valueChanged)
    {
        if (Get<Toggle>() is not { } toggle) return;
        toggle.Interactive = false;
        onClick = _ => Flip(toggle);
        OnToggleValueChanged = valueChanged;
        toggle.Changed -= OnToggleValueChangedCall;
        toggle.Changed += OnToggleValueChangedCall;
    }

    static void Flip(Toggle toggle)
    {
        _isFlipping = true;
        try { toggle.On = !toggle.On; }
        finally { _isFlipping = false; }
    }

    void OnToggleValueChangedCall(bool valueChange)
    {
        if (_isFlipping || PassesStory()) OnToggleValueChanged?.Invoke(valueChange);
    }

    protected override void OnEnabled() => _clickableFrom = 0;

    IEnumerator HoldLong()
    {
        yield return Wait.Seconds(LONG_PRESS_TIME);
        _wasHeld = true;
        onLongPress?.Invoke(Node, true);
    }
}

public static class TapExtension
{
    /// <summary>What a tap on this node does; null: nothing any more.</summary>
    public static void OnTap(this Node node, Action? action) => Hear(node).onClick = action is null ? null : _ => action();

    /// <summary>A tap closes what lies within a window, and so does the back key before it closes the window.</summary>
    public static void LeadsBack(this Node way, Action close)
    {
        Hear(way).leadsBack = true;
        way.OnTap(close);
    }

    /// <summary>The veil under a note: a tap beside the note takes it away, and means what lies there.</summary>
    public static void TakesAway(this Node veil, Action close) => veil.LeadsBack(() =>
    {
        close();
        if (Input.Touches.Count > 0) EventListener.TapBeside();
    });

    public static void TakesAway(this Node veil, Node note) => veil.TakesAway(() => note.SetActive(false));

    /// <summary>Whoever taps the pictures and words beside a button means the button.
    /// To be called whenever the button comes or goes.</summary>
    /// <param name="without">What a tap does while there is no button.</param>
    public static void LeadsTo(this Node beside, Node button, Action? without = null) =>
        beside.OnTap(button.ActiveSelf ? () => EventListener.Get(button).onClick?.Invoke(button) : without);

    /// <summary>Whoever taps the pictures and words beside a button that costs something, or leads away, is shown the button.</summary>
    public static void PointsTo(this Node beside, Node button) => beside.OnTap(() => button.Pulse());

    /// <summary>What takes its time: until it is over, further taps do nothing.</summary>
    public static void OnTap(this Node node, Func<Task> action)
    {
        var listener = Hear(node);
        listener.onClick = _ => listener.Answer(action);
    }

    /// <summary>Pictures let touches through by themselves, those of cells above all.</summary>
    static EventListener Hear(Node node)
    {
        node.Get<Graphic>()?.Hits = true;
        return EventListener.Get(node);
    }

    public static void OnTap(this Component component, Action? action) => component.Node.OnTap(action);

    public static void OnTap(this Component component, Func<Task> action) => component.Node.OnTap(action);
}
