namespace Town.Engine;

/// <summary>Plays clips one at a time, without a state machine. Stopping leaves everything as it stands; so does the end.</summary>
public sealed class ClipPlayer : Animated
{
    public ClipSet? Clips;

    /// <summary>What plays when no clip is named; "" is the first of the set.</summary>
    public string Clip = "";

    /// <summary>Whether it waits for code, instead of starting when its node appears.</summary>
    public bool Waits;

    public float Speed = 1;

    Playback? _playback;
    Clip? _playing;
    double _time, _raised;

    public bool IsPlaying => _playing is not null;

    /// <summary>Plays a clip from a point between 0 and 1, instead of what played before.</summary>
    public void Play(string? name = null, float at = 0)
    {
        _playing = Find(name);
        if (_playing is null) return;
        _time = at * _playing.Length;
        _raised = at > 0 ? _time : -1;
        Show(_playing, _time);
    }

    public void Stop() => _playing = null;

    /// <summary>Seconds; 0 for a clip that is not there.</summary>
    public float LengthOf(string? name = null) => Find(name)?.Length ?? 0;

    internal override void Animate()
    {
        if (_playing is not { } clip) return;
        _time += Clock.Delta * Speed;
        Show(clip, _time);
        double from = _raised;
        _raised = _time;
        if (!clip.Loops && _time >= clip.Length) _playing = null; // before its last events: they may ask, or play the next one
        _playback!.RaiseEvents(clip, from, _time, () => !this.Exists() || (_playing is not null && _playing != clip));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!Waits) Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Stop();
    }

    void Show(Clip clip, double time) => (_playback ??= new(Node)).Show(clip, time);

    Clip? Find(string? name)
    {
        if (string.IsNullOrEmpty(name)) name = Clip;
        return name != "" ? Clips?.Find(name) : Clips is { All: [var first, ..] } ? first : null;
    }
}
