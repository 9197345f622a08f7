using System.Collections;

namespace Town;

/// <summary>
/// Passes a node's touches on to its callbacks, if they count: a tap does nothing while windows open and close, while input is held back,
/// and, during a story, anywhere but where the story points.
/// </summary>
public sealed partial class EventListener : Component
{
    public delegate void VoidDelegate(Node go);
    public delegate void BoolDelegate(Node go, bool state);
    public delegate void VectorDelegate(Node go, Vector2 delta);

    const float LONG_PRESS_TIME = 0.3f;

    public VoidDelegate? onClick, onBeginDrag, onEndDrag, onEnter, onExit;

    /// <summary>Called with true when it is pressed, and with false when it is let go.</summary>
    public BoolDelegate? onPress;

    /// <summary>Called with true once it has been held for a while, and with false when it is let go, however early.</summary>
    public BoolDelegate? onLongPress;

    /// <summary>Gets the pixels of each movement. If it is set, a drag doesn't scroll the list around the node.</summary>
    public VectorDelegate? onDrag;

    public Action<bool>? OnToggleValueChanged;

    /// <summary>Whether the node is being dragged. Code that moves the node elsewhere meanwhile clears it.</summary>
    [NonSerialized] public bool is_drag;

    /// <summary>Passes on a tap that has closed something by hitting beside it: whatever the pointer is over now gets it as well.</summary>
    /// <param name="closes">Whether the tap may close the window below, too.</param>
    public static void TapBelow(bool closes = true) => TapBelow(below => closes || below.Name != "mask");

    /// <summary>Passes on a tap that has closed a note, except to what the note belongs to: there it only closes the note.</summary>
    internal static void TapBeside() => TapBelow(static below => below.Name != "mask" && below != QuickTaps.BeforeLast);

    static void TapBelow(Func<Node, bool> isMeant)
    {
        if (PointerEvents.Hit(Input.Position)?.GetAbove<EventListener>() is not { } below || !isMeant(below.Node)) return;
        if (below.onClick is not { } tap)
        {
            if (below.Node == BubbleExtension.LastPressed) return; // the note was about this
            below.onPress?.Invoke(below.Node, true);
            below.onPress?.Invoke(below.Node, false);
            return;
        }
        if (QuickTaps.PricesOn(below.Node).Any())
        {
            below.LogIgnored("nobody pays by closing something");
            return;
        }
        QuickTaps.Answered(below.Node);
        tap(below.Node);
    }

    /// <summary>Seconds after a tap in which the next one does nothing.</summary>
    public float clickCDTime = 0.25f;

    /// <summary>Whether taps count even while windows open and close: one of them may be waiting for this very answer.</summary>
    public bool answersWhileBusy;

    /// <summary>Whether it closes something within a window. The back key does that before it closes the window itself.</summary>
    internal bool leadsBack;

    /// <summary>Whether a tap that counts is flipping a toggle. The changes that follow from it count, too.</summary>
    static bool _isFlipping;

    /// <summary>The action that the last tap has started.</summary>
    Task _answer = Task.CompletedTask;

    double _clickableFrom;

    /// <summary>Whether it has just answered a tap, so that the second click of a double click does nothing.</summary>
    internal bool IsResting => Clock.Time < _clickableFrom;

    bool _isPressed;

    /// <summary>Why the press didn't count, or null. Then its click doesn't either, even if the reason has gone by then.</summary>
    string? _stray;

    /// <summary>Since when the window has shown what was pressed. If it changes before the finger lets go, that is no tap.</summary>
    double _shownFrom = double.PositiveInfinity;

    Routine? _hold, _late;

    /// <summary>Whether it was held long enough to ask what it is: letting go is then no tap.</summary>
    bool _wasHeld;

    public static EventListener Get(Node go) => go.GetOrAdd<EventListener>();

    /// <summary>Ends what a long press tells about the node, as that has gone.</summary>
    internal void StopTelling()
    {
        if (_isPressed) onLongPress?.Invoke(Node, false); // the player may just be reading it
        onLongPress = null;
    }

    internal void Answer(Func<Task> begin)
    {
        if (_answer.IsCompleted) (_answer = begin()).Forget();
        else LogIgnored("what the last one has started isn't over yet");
    }

    /// <summary>Calls back when the toggle changes. Taps on it count under the same conditions as those on buttons.</summary>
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
        using (Meanwhile.On(static on => _isFlipping = on)) toggle.On = !toggle.On;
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
    /// <summary>Sets what a tap on this node does; null for nothing.</summary>
    public static void OnTap(this Node node, Action? action) => ListenerOf(node).onClick = action is null ? null : _ => action();

    /// <summary>Lets a tap on this node close something within a window. The back key does that before it closes the window.</summary>
    public static void LeadsBack(this Node way, Action close)
    {
        ListenerOf(way).leadsBack = true;
        way.OnTap(close);
    }

    /// <summary>Lets a tap on the veil beside a note close the note, and passes the tap on to what lies there.</summary>
    public static void Closes(this Node veil, Action close) => veil.LeadsBack(() =>
    {
        close();
        if (Input.Touches.Count > 0) EventListener.TapBeside();
    });

    public static void Closes(this Node veil, Node note) => veil.Closes(() => note.SetActive(false));

    /// <summary>Lets taps on pictures and words beside a button press the button. Call it whenever the button comes or goes.</summary>
    /// <param name="without">What a tap does while there is no button.</param>
    public static void LeadsTo(this Node beside, Node button, Action? without = null) =>
        beside.OnTap(button.ActiveSelf ? () => EventListener.Get(button).onClick?.Invoke(button) : without);

    /// <summary>Lets taps on pictures and words beside a button only point it out, as it costs something or leads away.</summary>
    /// <param name="without">What a tap does while there is no button.</param>
    public static void PointsTo(this Node beside, Node button, Action? without = null) => beside.OnTap(() =>
    {
        if (button.ActiveSelf) button.Pulse();
        else without?.Invoke();
    });

    /// <summary>Sets what a tap does if that takes time: until it is over, further taps do nothing.</summary>
    public static void OnTap(this Node node, Func<Task> action)
    {
        var listener = ListenerOf(node);
        listener.onClick = _ => listener.Answer(action);
    }

    /// <summary>Gets the node's listener, and lets its picture catch touches, which pictures don't by default.</summary>
    static EventListener ListenerOf(Node node)
    {
        node.Get<Graphic>()?.Hits = true;
        return EventListener.Get(node);
    }

    public static void OnTap(this Component component, Action? action) => component.Node.OnTap(action);

    public static void OnTap(this Component component, Func<Task> action) => component.Node.OnTap(action);
}
