/*
 * Moves tweens and calls along one time line, with _now as the position inside the current pass.
 * The inherited GoTo turns seconds into a pass and a progress; Show plays out the passes in
 * between, then Play takes _now forwards from stop to stop or leaves it to PlayBack. Callbacks may
 * stop the sequence, so the forward loops ask IsStopped as they go.
 */
namespace Town.Engine;

/// <summary>
/// Tweens, pauses and calls on one time line. Each tween reads its start values when its turn comes first; every later pass and
/// every restart begins with them again. A long frame passes through everything in the same order as short ones.
/// </summary>
public sealed class Sequence : Tween
{
    readonly List<Item> _items = []; // by time; what was added earlier comes first
    double _now;
    int _pass;

    internal Sequence(EngineObject? target) : base(target, 0, null, null) { }

    public Sequence Append(Tween tween) => Insert(Length, tween);

    public Sequence Insert(float at, Tween tween)
    {
        tween.Owner = this;
        return Add(new(at, tween, null));
    }

    public Sequence AppendPause(float seconds)
    {
        Length += seconds;
        return this;
    }

    public Sequence AppendCall(Action call) => InsertCall(Length, call);

    /// <summary>Called on every pass that goes forwards.</summary>
    public Sequence InsertCall(float at, Action call) => Add(new(at, null, call));

    internal override void End(bool silently)
    {
        base.End(silently);
        foreach (var item in _items) item.Tween?.End(silently || item.Tween.IsOrphan);
    }

    internal override void Wake()
    {
        base.Wake();
        foreach (var item in _items) item.Tween?.Wake();
    }

    protected override void ShowStart()
    {
        _pass = 0;
        Begin();
    }

    protected override void Show(int pass, double progress)
    {
        // With Restart and a Length of 2, a jump from pass 0 to a quarter of pass 2 plays to 2 and
        // rewinds, twice, then plays to 0.5.
        for (; _pass < pass && !IsStopped; _pass++)
        {
            Play(IsMirrored(_pass) ? 0 : Length);
            if (Kind == LoopKind.Restart) Begin();
        }
        _pass = pass;
        Play(Length * (IsMirrored(pass) ? 1 - progress : progress));
    }

    Sequence Add(Item item)
    {
        int index = _items.Count;
        while (index > 0 && _items[index - 1].At > item.At) index--;
        _items.Insert(index, item);
        // Takes the tween's delay and loops as they are now; set later, they no longer lengthen
        // the sequence.
        Length = MathF.Max(Length, (float)item.End);
        return this;
    }

    void Begin()
    {
        // Last to first, so that where several tweens move the same thing, the earliest one's
        // start value remains.
        for (int i = _items.Count - 1; i >= 0; i--) _items[i].Rewind();
        _now = 0;
    }

    void Play(double to)
    {
        if (to < _now) PlayBack(to);
        else
            do
            {
                // Runs once even if to equals _now, so that a call at 0 is made at time 0.
                _now = NextStop(to);
                for (int i = 0; i < _items.Count && _items[i].At <= _now && !IsStopped; i++) Advance(_items[i]);
            }
            while (_now < to && !IsStopped);
    }

    /// <summary>The next moment at which something begins or ends.</summary>
    double NextStop(double to)
    {
        foreach (var item in _items)
        {
            if (item.At > _now && item.At < to) to = item.At;
            if (item.End > _now && item.End < to) to = item.End;
        }
        return to;
    }

    void Advance(Item item)
    {
        if (item.IsDone) return;
        // Total itself at the end, as rounding could leave _now - At just below it and the tween
        // incomplete.
        if (item.Tween is { } tween) tween.GoTo(_now >= item.End ? tween.Total : _now - item.At);
        else
        {
            // Marked first, because the call may complete the sequence, which comes through here
            // again.
            item.WasCalled = true;
            Raise(item.Call);
        }
    }

    void PlayBack(double to)
    {
        // Back from 3 to 1, a tween from 2 to 4 is rewound, one from 0 to 2 goes to 1, and one
        // that ended by 1 stays. Calls passed on the way are not made, but become due again.
        for (int i = _items.Count - 1; i >= 0; i--)
        {
            var item = _items[i];
            if (item.At > _now) continue;
            if (item.At >= to) item.Rewind();
            else if (item.End > to) item.Tween?.GoTo(to - item.At);
        }
        _now = to;
    }

    sealed record Item(float At, Tween? Tween, Action? Call)
    {
        public bool WasCalled { get; set; }

        public double End => At + (Tween?.Total ?? 0);

        public bool IsDone => Tween is null ? WasCalled : Tween.IsCompleted || Tween.IsStopped;

        public void Rewind()
        {
            WasCalled = false;
            if (Tween is { IsStopped: false }) Tween.Rewind();
        }
    }
}
