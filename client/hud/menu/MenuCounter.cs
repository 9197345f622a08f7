namespace Town;

/// <summary>
/// A number at the top of the screen. What was won flies there first: the number waits for the news that it has landed, then runs to its
/// new value. If nothing flies for a change, the number takes it after a while.
/// </summary>
/// <param name="oldest">What was owned before the oldest change that hasn't landed; null if there is none.</param>
/// <param name="take">Takes the oldest change, or all, and says what is owned after it.</param>
/// <param name="write">Shows a value.</param>
public sealed class MenuCounter(Func<int?> oldest, Func<bool, int> take, Func<int> owned, Action<int> write)
{
    const float RUN = 0.3f, PATIENCE = 3;

    /// <summary>Whether something was won that the player doesn't know of yet. The numbers then wait for as long as that takes.</summary>
    public static bool Waits { get; set; }

    int _from, _to, _shown;
    float _time = RUN, _waiting;

    public static MenuCounter OfHush(Action<int> write) => new(
        static () => ModuleUser.spritual_change_queue.TryPeek(out var next) ? next.old_spritual : null,
        static all => Take(ModuleUser.spritual_change_queue, all).new_spritual,
        static () => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL), write);

    /// <summary>Takes the oldest change, or all of them, and returns the last one taken.</summary>
    public static T Take<T>(Queue<T> changes, bool all)
    {
        var last = changes.Dequeue();
        while (all && changes.TryDequeue(out var next)) last = next;
        return last;
    }

    /// <summary>Writes the number at once when the menu opens, without changes that haven't landed yet.</summary>
    public void Reset()
    {
        _time = RUN;
        _waiting = 0;
        Show(_to = oldest() ?? owned());
    }

    /// <summary>Lets the number run to the next value, or to the last one, because something has landed.</summary>
    public void Land(bool all)
    {
        if (oldest() is null) return;
        _from = _shown;
        _to = take(all);
        _time = _waiting = 0;
    }

    /// <summary>Writes again what is owned, unless changes are still on their way. Needed when only its limit has changed.</summary>
    public void Refresh()
    {
        if (_time >= RUN && oldest() is null) Show(owned());
    }

    public void Update(float seconds)
    {
        if (_time < RUN)
        {
            _time = MathF.Min(_time + seconds, RUN);
            Show(_from + (int)((_to - _from) * (double)(_time / RUN)));
        }
        if (Waits || oldest() is null) _waiting = 0;
        else if ((_waiting += seconds) > PATIENCE) Land(all: true);
    }

    void Show(int value)
    {
        _shown = value;
        write(value);
    }
}
