namespace Town;

// Bubbles and small panels close when the player presses something else in the interface.
public sealed partial class HUDController
{
    static readonly Dictionary<Node, (Action Close, Func<Node, bool>? IsInside)> _closing = [];

    /// <param name="isInside">What else can be pressed without closing it, besides the piece itself and everything in it.</param>
    public static void CloseOnPressOutside(Node piece, Action close, Func<Node, bool>? isInside = null) =>
        _closing[piece] = (close, isInside);

    /// <summary>Shows a note that closes with the next press on something else, or with the back key.</summary>
    public static void ShowNote(Node note)
    {
        note.SetActive(true);
        note.Grow();
        CloseOnPressOutside(note, () => note.SetActive(false));
    }

    public static void Forget(Node piece) => _closing.Remove(piece);

    /// <summary>Closes everything that is open, as the back key does before it leaves the game. Returns false if nothing was.</summary>
    public static bool CloseBubbles()
    {
        var open = _closing.Where(static entry => entry.Key is { Active: true }).Select(static entry => entry.Value.Close).ToArray();
        foreach (var close in open) close();
        return open is not [];
    }

    protected override void OnCreated() => EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_DOWN, OnUIDown);

    protected override void OnDestroyed()
    {
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_DOWN, OnUIDown);
        _closing.Clear();
    }

    /// <summary>One listener for all. If each had its own, one that stopped
    /// listening during an event would make the next one miss it.</summary>
    static void OnUIDown(object?[] all_params)
    {
        if (all_params is not [PointerEvent { Hovered: { } pressed } it, ..]) return;
        if (it.Pressed?.Get<EventListener>() is { IsResting: true }) return; // what the first of two clicks has opened stays
        foreach (var (piece, (close, isInside)) in _closing.ToArray())
            if (!piece.Exists()) _closing.Remove(piece);
            else if (_closing.ContainsKey(piece) && piece != pressed && !pressed.IsBelow(piece) && isInside?.Invoke(pressed) != true)
                close();
    }
}
