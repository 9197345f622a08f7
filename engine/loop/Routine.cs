using System.Collections;

namespace Town.Engine;

/// <summary>What a routine can wait for, besides null (one frame), another routine, an iterator and a task.</summary>
public abstract class Wait
{
    /// <summary>Asked once per frame.</summary>
    public abstract bool KeepWaiting { get; }

    /// <summary>Game time; 0 is the next frame.</summary>
    public static Wait Seconds(float seconds) => new Timed(() => Clock.Time, Clock.Time + seconds);

    public static Wait RealSeconds(float seconds) => new Timed(() => Clock.RealSeconds, Clock.RealSeconds + seconds);

    public static Wait While(Func<bool> condition) => new Condition(condition);

    public static Wait Until(Func<bool> condition) => new Condition(() => !condition());

    /// <summary>After everything in this frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new Condition(() => false);

    sealed class Timed(Func<double> clock, double end) : Wait
    {
        public override bool KeepWaiting => clock() < end - 1e-6;
    }

    sealed class Condition(Func<bool> waits) : Wait
    {
        public override bool KeepWaiting => waits();
    }
}

/// <summary>
/// A coroutine: work that a component spreads over frames. Its first step runs inside the call that starts it. It ends for good when its
/// node is deactivated or destroyed; switching the node on again does not resume it.
/// </summary>
public sealed class Routine
{
    static readonly List<Routine> Running = [];

    readonly Component _owner;
    readonly Stack<IEnumerator> _steps = new();
    readonly TaskCompletionSource _done = new();
    object? _wait;
    int _frame;

    Routine(Component owner, IEnumerator steps)
    {
        _owner = owner;
        _steps.Push(steps);
        Name = steps.GetType().Name is ['<', .. var rest] ? rest[..rest.IndexOf('>')] : "";
    }

    /// <summary>The method that made the routine.</summary>
    public string Name { get; }

    public bool IsOver { get; private set; }

    /// <summary>Ends with the routine. It fails if the routine fails, and is cancelled if the routine is stopped.</summary>
    public Task Task => _done.Task;

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        if (!owner.Exists() || !owner.Node.Active)
        {
            Log.Warning($"{owner.GetType().Name} is not active: its routine {routine.Name} does not start");
            routine.Stop();
            return routine;
        }
        routine.Step();
        if (!routine.IsOver) Running.Add(routine);
        return routine;
    }

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        _done.TrySetCanceled();
    }

    internal static void StopAll(Component owner, string? name = null)
    {
        foreach (var routine in Running.ToArray())
            if (routine._owner == owner && (name is null || routine.Name == name)) routine.Stop();
    }

    internal static void StopAll(Node node)
    {
        if (Running.Count == 0) return;
        foreach (var routine in Running.ToArray())
            if (routine._owner.Node == node) routine.Stop();
    }

    internal static void Run(bool endOfFrame)
    {
        for (int i = 0; i < Running.Count; i++)
        {
            var routine = Running[i];
            if (!routine.IsOver && (routine._wait == Wait.EndOfFrame) == endOfFrame && (endOfFrame || routine._frame != Clock.Frame))
                routine.Continue();
        }
        if (endOfFrame) Running.RemoveAll(static routine => routine.IsOver);
    }

    void Continue()
    {
        bool waits = _wait switch
        {
            Routine other => !other.IsOver,
            Task task => !task.IsCompleted,
            Wait wait => wait.KeepWaiting,
            _ => false,
        };
        if (!waits) Step();
    }

    void Step()
    {
        try
        {
            while (!IsOver)
            {
                if (!_steps.Peek().MoveNext())
                {
                    _steps.Pop();
                    if (_steps.Count > 0) continue;
                    IsOver = true;
                    _done.TrySetResult();
                    return;
                }
                if (IsOver) return; // stopped from inside its own step
                _wait = _steps.Peek().Current;
                _frame = Clock.Frame;
                if (_wait is not IEnumerator inner) return;
                _steps.Push(inner);
            }
        }
        catch (Exception failure)
        {
            IsOver = true;
            Log.Error($"routine {Name} of {_owner.GetType().Name}", failure);
            _done.TrySetException(failure);
            _ = _done.Task.Exception; // logged above; those who wait still get it
        }
    }
}
