namespace Town.Engine;

/// <summary>A scheduler for repeated calls: hundreds of map objects count down once a second. They wait in one queue, sorted by time. If
/// many are due together, they are spread over several frames.</summary>
static class Repeats
{
    const int MostPerFrame = 200;

    static readonly PriorityQueue<Repeat, (double, long)> Queue = new();
    static long _order;

    public static Repeat Start(Component owner, Action call, float first, float every)
    {
        var repeat = new Repeat(owner, call, every);
        if (first <= 0) repeat.Call();
        Enqueue(repeat, Clock.Time + (first <= 0 ? every : first));
        return repeat;
    }

    public static void Run()
    {
        for (int i = 0; i < MostPerFrame && Queue.TryPeek(out var repeat, out var due) && due.Item1 <= Clock.Time + 1e-6; i++)
        {
            Queue.Dequeue();
            if (repeat.IsOver) continue;
            repeat.Call();
            if (!repeat.IsOver) Enqueue(repeat, due.Item1 + Math.Max(repeat.Every, 0.001f));
        }
    }

    public static void Clear() => Queue.Clear();

    static void Enqueue(Repeat repeat, double at) => Queue.Enqueue(repeat, (at, _order++));
}

/// <summary>A call that a component gets at regular intervals. It goes on while its node is inactive and ends with the component.</summary>
public sealed class Repeat
{
    readonly Component _owner;
    readonly Action _call;
    bool _stopped;

    internal Repeat(Component owner, Action call, float every) => (_owner, _call, Every) = (owner, call, every);

    internal float Every { get; }

    internal bool IsOver => _stopped || !_owner.Exists();

    public void Stop() => _stopped = true;

    internal void Call()
    {
        try { _call(); }
        catch (Exception failure) { Log.Error($"repeated call of {_owner.GetType().Name}", failure); }
    }
}
