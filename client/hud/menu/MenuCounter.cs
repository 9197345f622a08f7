namespace Town;

/// <summary>
/// A number at the top of the screen. What was won flies there first: the number waits for the news that it has landed, then runs to
/// its new value. Changes that nothing flies for are taken after a while.
/// </summary>
/// <param name="oldest">What was owned before the oldest change that has not landed; null when there is none.</param>
/// <param name="take">Takes the oldest change, or all, and says what is owned after it.</param>
/// <param name="write">Shows a value.</param>
public sealed class MenuCounter(Func<int?> oldest, Func<bool, int> take, Func<int> owned, Action<int> write)
{
    const float RUN = 0.3f, PATIENCE = 3;

    /// <summary>Something was won that the player doesn't know of yet, however long that takes.</summary>
    public static bool Waits { get; set; }

    int _from, _to, _shown;
    float _time = RUN, _waiting;

    public static MenuCounter OfHush(Action<int> write) => new(
        static () => ModuleUser.spritual_change_queue.TryPeek(out var next) ? next.old_spritual : null,
        static all => Take(ModuleUser.spritual_change_queue, all).new_spritual,
        static () => ZOZire.moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL), write);

    /// <summary>The first change that waits, or the last of them all.</summary>
    public static T Take<T>(Queue<T> changes, bool all)
    {
        var last = changes.Dequeue();
        while (all && changes.TryDequeue(out var next)) last = next;
        return last;
    }

    /// <summary>The menu opens: nothing runs, and what has not landed does not count.</summary>
    public void Reset()
    {
        (_time, _waiting) = (RUN, 0);
        Show(_to = oldest() ?? owned());
    }

    /// <summary>Something has landed.</summary>
    public void Land(bool all)
    {
        if (oldest() is null) return;
        (_from, _to, _time, _waiting) = (_shown, take(all), 0, 0);
    }

    /// <summary>At rest it shows what is owned, also when only its limit has changed.</summary>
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
