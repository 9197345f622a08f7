namespace Town;

/// <summary>
/// A counter of the main menu that climbs while things fly to it, a step with each landing. It never shows more than the player has,
/// however many bursts overlap, and the last landing sets it exactly.
/// </summary>
/// <param name="pending">Changes that the menu hasn't shown yet. It shows them one by one, whenever the event is posted.</param>
/// <param name="before">The number before a change.</param>
/// <param name="make">Creates a change from one number to another.</param>
/// <param name="owned">What the player really has.</param>
public sealed class FlightCounter<TChange>(Queue<TChange> pending, Func<TChange, int> before, Func<int, int, TChange> make, Func<int> owned,
        string changed) : IFlightCounter
{
    int _flying;
    int? _shown;
    Node? _root;

    public void Start()
    {
        var root = GUIManager.Instance.ugui_cache_root;
        if (_root != root) (_root, _flying, _shown) = (root, 0, null); // the game restarted: what flew before never landed
        _flying++;
    }

    public void Land(int gained)
    {
        bool isLast = --_flying <= 0;
        _shown ??= pending.TryPeek(out var first) ? before(first) : null;
        if (_shown is not { } shown) return; // the menu already shows everything
        int all = owned(), now = isLast ? all : Math.Min(shown + gained, all);
        pending.Clear(); // replaced by the step below
        _shown = isLast ? null : now;
        if (now == shown) return;
        pending.Enqueue(make(shown, now));
        EventManager.Instance.PostEvent(changed);
    }
}

public interface IFlightCounter
{
    /// <summary>Call it when something starts to fly to the counter.</summary>
    void Start();

    /// <summary>Call it once for each start, even if the thing got lost on the way.</summary>
    void Land(int gained);
}
