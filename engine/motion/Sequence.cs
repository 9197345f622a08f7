/*
 * Places tweens and calls at points in time and moves them as a single tween. The base class turns
 * time into a pass and a point within it and hands both to Apply, which lets Play bring the items
 * from the last point, _now, to the new one. Tweens added here are marked so that Tweens.Run
 * leaves them alone.
 */
namespace Town.Engine;

/// <summary>Tweens, pauses and calls on one time line. Each reads its start values when its turn comes.</summary>
public sealed class Sequence : Tween
{
    /// <summary>
    /// Either Tween or Call is set, not both.
    /// </summary>
    readonly List<(float At, Tween? Tween, Action? Call)> _items = [];
    /// <summary>
    /// Before the first step _now is -1, so that a call at 0 still lies after it.
    /// </summary>
    float _lastStart, _now = -1;
    int _pass;

    internal Sequence(EngineObject? target) : base(target, 0, null, null) { }

    public Sequence Append(Tween tween) => Insert(Length, tween);

    /// <summary>Together with the one added last.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    public Sequence Insert(float at, Tween tween)
    {
        // From now on only this sequence moves the tween; Tweens.Run skips it and drops it from
        // its list.
        tween.IsInSequence = true;
        _items.Add((_lastStart = at, tween, null));
        // Total counts delay and loops, so an endless tween makes the sequence endlessly long.
        Length = MathF.Max(Length, at + tween.Total);
        return this;
    }

    public Sequence AppendPause(float seconds)
    {
        // A Join after a pause starts together with the pause, while InsertCall leaves this mark
        // alone.
        _lastStart = Length;
        Length += seconds;
        return this;
    }

    public Sequence AppendCall(Action call) => InsertCall(Length, call);

    public Sequence InsertCall(float at, Action call)
    {
        _items.Add((at, null, call));
        Length = MathF.Max(Length, at);
        return this;
    }

    protected override void Apply(int pass, float at)
    {
        if (pass != _pass)
        {
            if (at >= _now || pass - _pass > 1) Play(Length); // a long frame must not skip what stood at the end
            if (at < _now && pass % 2 == 0 || at >= _now) Start();
            _pass = pass;
        }
        Play(at);
    }

    internal override void Rewind()
    {
        base.Rewind();
        _pass = 0;
        Start();
    }

    void Start()
    {
        _now = -1;
        // Rewinding sets back the time but not the start values, which each tween reads only once.
        foreach (var item in _items) item.Tween?.Rewind();
    }

    void Play(float to)
    {
        float from = _now;
        _now = to;
        // Forwards, a call runs if it lies after from and up to to, and a tween is held at its
        // end: one at 1 lasting 0.5, in a step from 1.4 to 1.7, goes to 0.5 and completes.
        // Backwards, calls are left out and tweens go in reverse order, so the earliest has the
        // last word on a shared value.
        if (to >= from)
        {
            // Works on a copy, since a call may add items.
            foreach (var (at, tween, call) in _items.ToArray())
                if (call is not null ? at > from && at <= to : at <= to && at + tween!.Total > from)
                    if (tween is null) call!();
                    else if (tween.Target is not { IsDestroyed: true }) tween.GoTo(MathF.Min(to - at, tween.Total));
        }
        else
            for (int i = _items.Count - 1; i >= 0; i--)
                if (_items[i] is { Tween: { } tween, At: var at } && at <= from && at + tween.Total >= to && tween.Target is not { IsDestroyed: true })
                    tween.GoTo(MathF.Max(to - at, 0));
    }
}
