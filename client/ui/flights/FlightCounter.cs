namespace Town;

/// <summary>
/// A counter of the main menu that climbs while things fly to it, a step with each landing. It never shows more than the player has,
/// however many bursts overlap, and the last landing sets it exactly.
/// </summary>
/// <param name="pending">Changes that the menu has not taken yet: it shows them one by one, whenever it is told.</param>
/// <param name="before">What a change began with.</param>
/// <param name="make">A change from … to.</param>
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
        if (_root != root) (_root, _flying, _shown) = (root, 0, null); // the game began anew: what flew before never landed
        _flying++;
    }

    public void Land(int gained)
    {
        bool isLast = --_flying <= 0;
        _shown ??= pending.TryPeek(out var first) ? before(first) : null;
        if (_shown is not { } shown) return; // the menu already shows everything
        int all = owned(), now = isLast ? all : Math.Min(shown + gained, all);
        pending.Clear(); // these steps are its changes
        _shown = isLast ? null : now;
        if (now == shown) return;
        pending.Enqueue(make(shown, now));
        EventManager.Instance.PostEvent(changed);
    }
}

public interface IFlightCounter
{
    /// <summary>Something is on its way.</summary>
    void Start();

    /// <summary>Once for each start, also for what got lost.</summary>
    void Land(int gained);
}
