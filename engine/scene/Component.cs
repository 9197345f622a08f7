using System.Collections;

namespace Town.Engine;

/// <summary>
/// Behaviour of a node. Hooks run inside the call that causes them: <see cref="OnCreated"/> once, when the node is first active
/// in the scene; <see cref="OnEnabled"/> and <see cref="OnDisabled"/> at every change; <see cref="OnStarted"/> before the first update.
/// </summary>
public abstract class Component : EngineObject
{
    [Authored] bool _enabled = true;
    readonly Hook _hooks;
    bool _created, _started, _running;
    CancellationTokenSource? _stay;

    protected Component() => _hooks = Hooks.Of(this);

    /// <summary>The node it belongs to, known from its first hook on.</summary>
    public Node Node { get => field!; internal set; }

    public override string Name { get => Node.Name; set => Node.Name = value; }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            Refresh();
        }
    }

    /// <summary>Whether it is switched on, on a node that is active in the scene.</summary>
    public bool IsRunning => _running;

    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStarted() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }
    protected virtual void FixedUpdate() { }
    protected virtual void Update() { }
    protected virtual void LateUpdate() { }

    public T? Get<T>() where T : class => Node.Get<T>();

    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    /// <summary>Stops the routines that the named method made.</summary>
    public void StopRoutine(string method) => Routine.StopAll(this, method);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => Routine.StopAll(this);

    /// <summary>Whether it is in use. What isn't has nothing to wait for.</summary>
    protected virtual bool IsInUse => !IsDestroyed;

    /// <summary>
    /// Waits for a task, but only as long as the component is in use. If it closes or is destroyed before, the method that waits ends at
    /// this point: only its <c>finally</c> blocks run, and whatever awaits it ends as well. The task itself goes on.
    /// </summary>
    protected async Task Here(Task task)
    {
        var stay = IsInUse ? (_stay ??= new()).Token : new(canceled: true);
        try { await task.WaitAsync(stay); }
        catch (OperationCanceledException) when (!task.IsCompleted)
        {
            task.Forget(); // if it fails, that is still logged
            throw;
        }
        stay.ThrowIfCancellationRequested();
    }

    /// <summary>Does the same, and returns the result.</summary>
    protected async Task<T> Here<T>(Task<T> task)
    {
        await Here((Task)task);
        return await task;
    }

    /// <summary>Ends every method that waits in <see cref="Here"/>, as the component closes or shows something else.</summary>
    public void StopWaiting()
    {
        var stay = _stay;
        _stay = null;
        stay?.Cancel();
    }

    /// <summary>Calls after <paramref name="first"/> seconds (0: at once), then at regular intervals until stopped.</summary>
    public Repeat Repeat(Action call, float first, float every) => Repeats.Start(this, call, first, every);

    internal void Refresh()
    {
        bool runs = _enabled && !IsDestroyed && Node.Active;
        if (Node.Active && !_created && !IsDestroyed)
        {
            _created = true;
            if (Has(Hook.OnCreated)) Guard(OnCreated);
            runs = _enabled && !IsDestroyed && Node.Active;
        }
        if (runs == _running) return;
        _running = runs;
        if (runs) Hooks.Add(this, _started);
        else Hooks.Remove(this);
        if (Has(runs ? Hook.OnEnabled : Hook.OnDisabled)) Guard(runs ? OnEnabled : OnDisabled);
    }

    /// <summary>All hooks with their methods. Looking these up by name would leave lists of methods behind, for every class.</summary>
    internal (Hook Hook, Action Method)[] Hooked =>
    [
        (Hook.OnCreated, OnCreated), (Hook.OnEnabled, OnEnabled), (Hook.OnStarted, OnStarted), (Hook.OnDisabled, OnDisabled),
        (Hook.OnDestroyed, OnDestroyed), (Hook.Update, Update), (Hook.LateUpdate, LateUpdate), (Hook.FixedUpdate, FixedUpdate)
    ];

    internal bool Has(Hook hook) => (_hooks & hook) != 0;

    internal void End()
    {
        IsDestroyed = true;
        Refresh();
        Routine.StopAll(this);
        StopWaiting();
        if (_created && Has(Hook.OnDestroyed)) Guard(OnDestroyed);
    }

    internal void RunStart()
    {
        if (_started || !_running) return;
        _started = true;
        Guard(OnStarted);
    }

    internal void RunUpdate() => Update();
    internal void RunLateUpdate() => LateUpdate();
    internal void RunFixedUpdate() => FixedUpdate();

    void Guard(Action hook)
    {
        try { hook(); }
        catch (Exception failure) { Log.Error($"{GetType().Name}.{hook.Method.Name} of {Node.Path}", failure); }
    }
}
