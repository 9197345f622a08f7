namespace Town.Engine;

/// <summary>
/// One voice. A node may have many; destroying one stops it, and so does switching it off. Whether it plays follows from the clock
/// and the length of its clip, so a game without a sound card runs the same way.
/// </summary>
public sealed class SoundSource : Component
{
    [Authored] float _volume = 1;
    [Authored] bool _loops;

    public SoundClip? Clip;

    /// <summary>Seconds that are short enough to be exact, and long enough not to click.</summary>
    internal const float Quick = 0.008f;

    /// <summary>Seconds from full to silent when it is stopped.</summary>
    public float Fade = Quick;

    Voice? _voice;
    double _end;

    /// <summary>1 is as loud as the clip. May change while it plays.</summary>
    public float Volume { get => _volume; set { _volume = value; _voice?.Volume = value; } }

    public bool Loops { get => _loops; set { _loops = value; _voice?.Loops = value; } }

    public bool IsPlaying => _voice is not null && (_loops || Clock.RealSeconds < _end);

    /// <summary>Plays its clip from the start.</summary>
    public void Play()
    {
        Stop();
        if (!Clip.Exists() || !Enabled || !Node.Active) return;
        _voice = new(Clip, Fade) { Volume = _volume, Loops = _loops };
        _end = Clock.RealSeconds + Clip.Length;
        Speaker.Mixer.Add(_voice);
    }

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    protected override void OnDisabled() => Stop();
}
