namespace Town.Engine;

public enum LoopKind { Restart, BackAndForth }

/// <summary>
/// A change over time. It starts by itself, reads its start values when it begins to move, and always reports its end once:
/// after a long frame, with duration 0 and on inactive nodes too. It ends silently when its target is destroyed.
/// A motion or a callback that fails is logged and does not stop the rest, so whoever waits for the end still gets it.
/// </summary>
public class Tween
{
    // An endless loop of next to nothing must not hold up a frame.
    const double ShortestEndlessPass = 0.001;

    readonly Action? _begin;
    readonly Action<float>? _apply;
    double _time; // on its own time line: first the delay, then every pass
    float _delay;
    int _loops = 1;
    Ease _ease;
    Curve? _curve;
    Action? _onStart, _onUpdate, _onComplete, _onEnd;
    TaskCompletionSource? _done;
    bool _begun, _started, _broken, _backwards, _completing;

    /// <param name="begin">Reads the start values.</param>
    /// <param name="apply">Gets the eased progress.</param>
    internal Tween(EngineObject? target, float duration, Action? begin, Action<float>? apply)
    {
        Target = target;
        Length = MathF.Max(0, duration);
        _begin = begin;
        _apply = apply;
    }

    /// <summary>What it belongs to: a node, a component or a material. Each is a target of its own.</summary>
    public EngineObject? Target { get; private set; }

    /// <summary>Seconds of one pass.</summary>
    public float Length { get; protected set; }

    /// <summary>Seconds since it began to move.</summary>
    public float Elapsed => (float)Math.Max(0, _time - _delay);

    public bool IsPaused { get; private set; }

    /// <summary>False once it has ended in any way.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPlaying => IsAlive && !IsPaused;

    /// <summary>The sequence it is part of: only that can be stopped, paused and restarted.</summary>
    internal Sequence? Owner { get; set; }

    internal bool UsesRealTime { get; private set; }
    internal bool IsCompleted { get; private set; }
    internal double Total => _loops < 0 ? double.PositiveInfinity : _delay + (double)Length * _loops;
    protected LoopKind Kind { get; private set; }

    /// <summary>Whether it must not go on, because it was stopped or its target is gone.</summary>
    internal bool IsStopped => !IsAlive || IsOrphan || Owner is { IsStopped: true };

    internal bool IsOrphan => Target is { IsDestroyed: true };

    public Tween SetDelay(float seconds) { _delay = seconds; return this; }
    public Tween SetEase(Ease ease) { (_ease, _curve) = (ease, null); return this; }
    public Tween SetEase(Curve curve) { _curve = curve; return this; }

    /// <summary>-1 is endless.</summary>
    public Tween SetLoops(int count, LoopKind kind = LoopKind.Restart) { (_loops, Kind) = (count == 0 ? 1 : count, kind); return this; }

    /// <summary>Counts real seconds, even those that a slow frame leaves out of the game's time.</summary>
    public Tween InRealTime() { UsesRealTime = true; return this; }

    /// <summary>When it begins to move, after its delay.</summary>
    public Tween OnStart(Action call) { _onStart += call; return this; }
    public Tween OnUpdate(Action call) { _onUpdate += call; return this; }

    /// <summary>When it reaches its end, even if it was sent there.</summary>
    public Tween OnComplete(Action call) { _onComplete += call; return this; }

    /// <summary>When it is over in any way but its target's destruction.</summary>
    public Tween OnEnd(Action call) { _onEnd += call; return this; }

    /// <summary>Done when the tween is over, however it ended.</summary>
    public Task Task => IsAlive ? (_done ??= new()).Task : Task.CompletedTask;

    public void Pause() => IsPaused = true;

    /// <summary>Goes on from where it is. One that has ended can be played back to its start, and from there again.</summary>
    public void Play(bool backwards = false)
    {
        _backwards = backwards;
        IsPaused = false;
        if (backwards ? _time > 0 : _time < Total) Revive();
    }

    /// <summary>Starts again from the first start values, even if it had ended.</summary>
    public void Restart()
    {
        if (Target is { IsDestroyed: true }) return;
        Rewind();
        _backwards = false;
        IsPaused = false;
        Revive();
    }

    /// <summary>Stops it. With <paramref name="complete"/> it jumps to its end first, and its callbacks run;
    /// an endless one has no end and just stops.</summary>
    public void Kill(bool complete = false)
    {
        if (!IsAlive || (complete && _completing)) return;
        if (complete && !double.IsInfinity(Total))
        {
            _completing = true;
            GoTo(Total);
            _completing = false;
        }
        End(IsOrphan);
    }

    /// <summary>Stops it where it is, but reports completion, so that everything waiting for it goes on.</summary>
    public void CutShort()
    {
        if (!IsAlive) return;
        Complete();
        End(IsOrphan);
    }

    internal void Run(double seconds)
    {
        if (IsStopped) End(silently: true);
        if (!IsPlaying) return;
        if (_backwards && _time <= seconds) Rewind();
        else GoTo(_backwards ? _time - seconds : _time + seconds);
        if (IsCompleted || (_backwards && _time <= 0)) End(IsOrphan);
    }

    /// <summary>Shows it at a time that counts from its creation, delay and loops included; backwards too.</summary>
    internal void GoTo(double time)
    {
        _time = Math.Min(time, Total);
        if (time < _delay)
        {
            ShowStart();
            return;
        }
        if (!_started) Start();
        bool ends = time >= Total;
        double passes = ends ? _loops : (time - _delay) / (_loops < 0 ? Math.Max(Length, ShortestEndlessPass) : Length);
        int pass = _loops < 0 ? (int)passes : Math.Min((int)passes, _loops - 1);
        Show(pass, passes - pass);
        if (!IsStopped) Raise(_onUpdate);
        if (!ends) IsCompleted = false;
        else if (!IsStopped) Complete();
    }

    /// <summary>Back to its first start values, if it ever began, and ready to run again.</summary>
    internal void Rewind()
    {
        _time = 0;
        _started = false;
        IsCompleted = false;
        ShowStart();
    }

    protected virtual void ShowStart()
    {
        if (_begun) Show(0, 0);
    }

    /// <param name="pass">Counts from 0.</param>
    /// <param name="progress">Of this pass, 0 to 1.</param>
    protected virtual void Show(int pass, double progress)
    {
        if (_apply is null || _broken) return;
        float t = (float)(IsMirrored(pass) ? 1 - progress : progress);
        try { _apply(_curve?.At(t) ?? Eases.Of(_ease, t)); }
        catch (Exception failure) { Break(failure); }
    }

    protected bool IsMirrored(int pass) => Kind == LoopKind.BackAndForth && pass % 2 == 1;

    protected void Raise(Action? calls)
    {
        foreach (var call in Delegate.EnumerateInvocationList(calls))
            try { call(); }
            catch (Exception failure) { Log.Error($"callback of a tween of {Target}", failure); }
    }

    internal virtual void End(bool silently)
    {
        if (!IsAlive) return;
        IsAlive = false;
        if (!silently) Raise(_onEnd);
        _done?.TrySetResult();
    }

    internal virtual void Wake() => (IsAlive, _done) = (true, null);

    void Start()
    {
        _started = true;
        if (!_begun)
            try { _begin?.Invoke(); }
            catch (Exception failure) { Break(failure); }
        _begun = true;
        Raise(_onStart);
    }

    void Complete()
    {
        if (IsCompleted) return;
        IsCompleted = true;
        Raise(_onComplete);
    }

    void Revive()
    {
        if (IsAlive || Owner is not null) return;
        Wake();
        Tweens.Resume(this);
    }

    void Break(Exception failure)
    {
        _broken = true;
        Log.Error($"tween of {Target}", failure);
    }
}
