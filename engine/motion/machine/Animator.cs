namespace Town.Engine;

/// <summary>
/// Plays the clips of a model: parameters choose the state, or code plays one by name. Whatever its machine does not know is
/// ignored, and without a machine nothing happens.
/// </summary>
public sealed class Animator : Animated
{
    public Machine? Machine;

    /// <summary>The model's own clips; they come before the machine's of the same name.</summary>
    public ClipSet? Clips;

    public float Speed = 1;

    /// <summary>Keeps state and parameters while the node is switched off. Otherwise it starts over with its node.</summary>
    public bool KeepState;

    readonly Dictionary<string, float> _values = [];
    Playback? _playback;
    State? _state;
    (State State, float At)? _next;
    Clip? _clip;
    double _time, _raised;
    bool _chosen;

    // ---- parameters

    public bool GetBool(string name) => GetFloat(name) != 0;
    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);
    public int GetInt(string name) => (int)GetFloat(name);
    public void SetInt(string name, int value) => SetFloat(name, value);

    public float GetFloat(string name) =>
        _values.TryGetValue(name, out float value) ? value : Parameters.TryGetValue(name, out var parameter) ? parameter.Value : 0;

    public void SetFloat(string name, float value)
    {
        if (!Parameters.ContainsKey(name)) return;
        _values[name] = value;
        _chosen = false;
    }

    /// <summary>Stays set until a way out of a state has used it.</summary>
    public void SetTrigger(string name) => SetFloat(name, 1);

    public IReadOnlyDictionary<string, (ParameterKind Kind, float Value)> Parameters => Machine?.Parameters ?? Nothing;

    static readonly Dictionary<string, (ParameterKind, float)> Nothing = [];

    // ---- states and clips

    /// <summary>Starts a state, even one that is running already, from a point between 0 and 1.
    /// It is the current one from the next step on.</summary>
    public void Play(string state, float at = 0)
    {
        if (Node.Active && Machine?.Find(state) is { } found) _next = (found, at);
    }

    public bool IsState(string name) => _state?.Name == name;

    /// <summary>How often the current clip has played: 0.5 is its middle, 1 its end. It goes on growing.</summary>
    public float Progress => (float)(_time / Math.Max(_clip?.Length ?? 0, 0.001f));

    /// <summary>Empty while no clip plays.</summary>
    public string ClipName => _clip?.Name ?? "";

    public float ClipLength => _clip?.Length ?? 0;

    /// <summary>Every clip it can play, the machine's first.</summary>
    public IEnumerable<Clip> AllClips => (Machine?.Clips?.All ?? []).Where(clip => Clips?.Find(clip.Name) is null).Concat(Clips?.All ?? []);

    /// <summary>Whether the model brings a clip of that name itself.</summary>
    public bool HasOwnClip(string name) => Clips?.Find(name) is not null;

    internal override void Animate()
    {
        if (Machine is null) return;
        if (_state is null) Enter(Machine.States[0], 0);
        _time += Clock.Delta * Speed * _state!.Speed;
        double from = _raised;
        _raised = _time;
        if (_clip is { Events.Length: > 0 } clip) _playback!.RaiseEvents(clip, from, _time, () => !IsRunning);
        if (!IsRunning) return; // an event has sent the model back to its pool
        foreach (var script in _state.Scripts) script.OnStep(this);
        if (_next is { } next) Enter(next.State, next.At);
        else if (FindWay() is { } way && Machine.Find(way.To) is { } to)
        {
            foreach (var condition in way.When)
                if (Parameters[condition.Parameter].Kind == ParameterKind.Trigger) _values[condition.Parameter] = 0;
            Enter(to, 0);
        }
        Show();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_state is not null || Machine is not { States.Length: > 0 }) return;
        Enter(Machine.States[0], 0);
        Show();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (KeepState || Node.Active) return; // only this component is off: the model stands still
        if (_clip is not null) _playback!.Restore(_clip);
        _values.Clear();
        _state = null;
        _next = null;
        _clip = null;
    }

    void Enter(State state, float at)
    {
        if (_state is { } old)
            foreach (var script in old.Scripts) script.OnExit(this);
        _state = state;
        _next = null;
        _time = 0;
        _chosen = false;
        Choose();
        _time = at * ClipLength;
        _raised = at > 0 ? _time : -1;
        foreach (var script in state.Scripts) script.OnEnter(this);
    }

    Way? FindWay()
    {
        foreach (var way in _state!.Ways)
            if (IsOpen(way)) return way;
        foreach (var way in Machine!.Ways)
            if (way.To != _state.Name && IsOpen(way)) return way;
        return null;
    }

    bool IsOpen(Way way)
    {
        if (way.AtEnd && Progress < 1) return false;
        foreach (var condition in way.When) // runs in every frame for all who walk: a lambda would leave garbage behind
            if (!condition.Holds(GetFloat(condition.Parameter))) return false;
        return true;
    }

    /// <summary>Takes the pose whose values are nearest to the parameters; those without a clip don't count.
    /// The clip goes on where the last one was.</summary>
    void Choose()
    {
        if (_chosen) return;
        _chosen = true;
        (Clip? Clip, float Way) best = (null, float.PositiveInfinity);
        foreach (var pose in _state!.Poses)
        {
            if ((Clips?.Find(pose.Clip) ?? Machine!.Clips?.Find(pose.Clip)) is not { } clip) continue;
            float way = 0;
            for (int i = 0; i < pose.At.Length; i++) way += MathF.Pow(pose.At[i] - GetFloat(_state.By[i]), 2);
            if (way < best.Way) best = (clip, way);
        }
        if (best.Clip == _clip) return;
        _playback ??= new(Node);
        if (_clip is { } old)
        {
            _playback.Restore(old, best.Clip);
            if (best.Clip is { } next && old.Length > 0)
            {
                _time = _time * next.Length / old.Length;
                _raised = _raised * next.Length / old.Length;
            }
        }
        _clip = best.Clip;
    }

    void Show()
    {
        Choose();
        if (_clip is not null) _playback!.Show(_clip, _time);
    }
}
