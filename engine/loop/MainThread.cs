namespace Town.Engine;

/// <summary>The game's synchronization context: brings awaited work back to the thread that runs the
/// game, in order, once per frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    static readonly MainThread Context = new();

    readonly Queue<(SendOrPostCallback Call, object? State)> _queue = new();

    /// <summary>
    /// Calls from other threads, with the frame in which they arrived. They wait for the next one, and run in the order in which their work
    /// was begun: what a frame does never depends on how quick the threads are.
    /// </summary>
    readonly Queue<(SendOrPostCallback Call, object? State, int Frame, long Turn)> _arrived = new();

    readonly List<(SendOrPostCallback Call, object? State, int Frame, long Turn)> _due = [];

    int _thread;

    public static bool IsCurrent => Context._thread == Environment.CurrentManagedThreadId;

    /// <summary>Makes the calling thread the game's. Everything awaited from here on comes back to it.</summary>
    public static void Enter()
    {
        Context._thread = Environment.CurrentManagedThreadId;
        SetSynchronizationContext(Context);
    }

    /// <summary>Runs something on the game's thread, in its next frame at the latest. May be called from anywhere.</summary>
    public static void Post(Action call) => Context.Post(static state => ((Action)state!)(), call);

    /// <summary>Runs the end of work that was begun as number <paramref name="turn"/>.</summary>
    internal static void Post(Action call, long turn) => Context.Arrive(static state => ((Action)state!)(), call, turn);

    public override void Post(SendOrPostCallback d, object? state)
    {
        if (IsCurrent) _queue.Enqueue((d, state));
        else Arrive(d, state, 0);
    }

    void Arrive(SendOrPostCallback call, object? state, long turn)
    {
        lock (_arrived) _arrived.Enqueue((call, state, Clock.Frame, turn));
    }

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (IsCurrent) d(state);
        else throw new NotSupportedException("other threads can't wait for the game's thread: use Post");
    }

    internal static void Clear()
    {
        Context._queue.Clear();
        lock (Context._arrived) Context._arrived.Clear();
    }

    internal static void Run()
    {
        lock (Context._arrived)
            while (Context._arrived.TryPeek(out var work) && work.Frame < Clock.Frame) Context._due.Add(Context._arrived.Dequeue());
        if (Context._due.Count > 0)
            foreach (var work in Context._due.OrderBy(static work => work.Turn)) Context._queue.Enqueue((work.Call, work.State));
        Context._due.Clear();
        for (int waiting = Context._queue.Count; waiting > 0 && Context._queue.TryDequeue(out var work); waiting--)
            try { work.Call(work.State); }
            catch (Exception failure) { Log.Error("code after an await", failure); }
    }
}

public static class TaskExtensions
{
    /// <summary>Lets a task run that nobody waits for. Its failure is logged, never lost; a cancelled one just ends.</summary>
    public static void Forget(this Task task)
    {
        _ = Watch();

        async Task Watch()
        {
            try { await task; }
            catch (OperationCanceledException) { }
            catch (Exception failure) { Log.Error("a task that nothing awaits", failure); }
        }
    }
}
