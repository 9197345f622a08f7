namespace Town;

/// <summary>Hums along with a line, in the voice of the speaker.</summary>
public sealed class TalkVoice : Component
{
    const float EVERY = 0.14f, LETTERS_A_SECOND = 40;

    int _speaker;
    double _next, _end;

    public void Say(int speaker, string line) =>
        (_speaker, _next, _end) = (speaker, Clock.RealSeconds, Clock.RealSeconds + line.Length / LETTERS_A_SECOND);

    /// <summary>Where the line is typed, the voice ends with the typing.</summary>
    protected override void Update()
    {
        if (Clock.RealSeconds < _next || Clock.RealSeconds > _end || Get<TypewriterEffectEx>() is { isActive: false }) return;
        _next += EVERY;
        SoundManager.Instance.PlayEffect(VoiceOf(_speaker));
    }

    /// <summary>The sound of somebody's voice, which is one of eight.</summary>
    public static string VoiceOf(int speaker) => Settings.Voice(speaker);
}
