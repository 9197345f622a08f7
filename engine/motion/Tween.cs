namespace Town.Engine;

public enum LoopKind { Restart, BackAndForth }

/// <summary>
/// A change over time. It starts by itself, reads its start values when it begins to move, and always reports its end once:
/// after a long frame, with duration 0 and on inactive nodes too. It ends silently when its target is destroyed.
/// </summary>
public class Tween
{
    readonly Action? _begin;
    readonly Action<float>? _apply;
    float _delay, _time;
    int _loops = 1;
    LoopKind _kind;
    Ease _ease;
    Curve? _curve;
    Action? _onStart, _onUpdate, _onComplete, _onEnd;
    TaskCompletionSource? _done;
    bool _begun, _completed;

    /// <param name="begin">Reads the start values.</param>
    /// <param name="apply">Gets the eased progress.</param>
    internal Tween(EngineObject? target, float duration, Action? begin, Action<float>? apply) =>
        (Target, Length, _begin, _apply) = (target, MathF.Max(0, duration), begin, apply);

    /// <summary>What it belongs to: a node, a component or a material. Each is a target of its own.</summary>
    public EngineObject? Target { get; private set; }

    /// <summary>Seconds of one pass.</summary>
    public float Length { get; protected set; }

    /// <summary>Seconds since it began to move.</summary>
    public float Elapsed => MathF.Max(0, _time - _delay);

    public bool IsPaused { get; private set; }

    /// <summary>False once it has ended in any way.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPlaying => IsAlive && !IsPaused;

    internal bool IsInSequence { get; set; }
    internal float Total => _loops < 0 ? float.PositiveInfinity : _delay + Length * _loops;

    public Tween SetTarget(EngineObject? target) { Target = target; return this; }
    public Tween SetDelay(float seconds) { _delay = seconds; return this; }
    public Tween SetEase(Ease ease) { (_ease, _curve) = (ease, null); return this; }
    public Tween SetEase(Curve curve) { _curve = curve; return this; }

    /// <summary>-1 is endless.</summary>
    public Tween SetLoops(int count, LoopKind kind = LoopKind.Restart) { (_loops, _kind) = (count == 0 ? 1 : count, kind); return this; }

    /// <summary>When it begins to move, after its delay.</summary>
    public Tween OnStart(Action call) { _onStart += call; return this; }
    public Tween OnUpdate(Action call) { _onUpdate += call; return this; }

    /// <summary>When it reaches its end, also when somebody sends it there.</summary>
    public Tween OnComplete(Action call) { _onComplete += call; return this; }

    /// <summary>When it is over in any way but its target's destruction.</summary>
    public Tween OnEnd(Action call) { _onEnd += call; return this; }

    /// <summary>Done when the tween is over, however it ended.</summary>
    public Task Task
    {
        get
        {
            if (!IsAlive) return Task.CompletedTask;
            return (_done ??= new()).Task;
        }
    }

    public void Pause() => IsPaused = true;

    public void Play() => IsPaused = false;

    /// <summary>Again from the first start values.</summary>
    public void Restart()
    {
        Rewind();
        IsPaused = false;
        if (IsAlive) return;
        IsAlive = true;
        Tweens.Add(this);
    }

    /// <summary>Stops it; with <paramref name="complete"/> it jumps to its end first, and its callbacks run.</summary>
    public void Kill(bool complete = false)
    {
        if (!IsAlive) return;
        if (complete) GoTo(_loops < 0 ? _delay + Length * (MathF.Floor(Elapsed / MathF.Max(Length, 1e-6f)) + 1) : Total);
        if (complete && _loops < 0) Complete();
        End(silently: false);
    }

    internal void Run(float seconds)
    {
        if (Target is { IsDestroyed: true }) End(silently: true);
        else if (!IsPaused)
        {
            GoTo(_time + seconds);
            if (_completed) End(silently: false);
        }
    }

    /// <summary>Brings it to a time that counts from its creation, delay and loops included.</summary>
    internal void GoTo(float time)
    {
        _time = time;
        if (time < _delay && !_begun) return;
        if (!_begun)
        {
            _begun = true;
            Begin();
            _onStart?.Invoke();
        }
        float moved = Math.Clamp(time - _delay, 0, _loops < 0 ? float.MaxValue : Length * _loops);
        int pass = Length <= 0 ? _loops - 1 : (int)(moved / Length);
        float at = Length <= 0 ? 0 : moved - pass * Length;
        bool ends = _loops >= 0 && (pass >= _loops || Length <= 0);
        if (ends) (pass, at) = (_loops - 1, Length);
        Apply(pass, _kind == LoopKind.BackAndForth && pass % 2 == 1 ? Length - at : at);
        _onUpdate?.Invoke();
        if (ends && time >= Total) Complete();
        else _completed = false;
    }

    protected virtual void Begin() => _begin?.Invoke();

    protected virtual void Apply(int pass, float at)
    {
        float t = Length <= 0 ? 1 : at / Length;
        _apply?.Invoke(_curve?.At(t) ?? Eases.Of(_ease, t));
    }

    internal virtual void Rewind() => (_time, _completed) = (0, false);

    void Complete()
    {
        if (_completed) return;
        _completed = true;
        _onComplete?.Invoke();
    }

    internal void End(bool silently)
    {
        if (!IsAlive) return;
        IsAlive = false;
        if (!silently) _onEnd?.Invoke();
        _done?.TrySetResult();
    }
}
