namespace Town.Engine;

/// <summary>A decoded sound.</summary>
public sealed class SoundClip : EngineObject
{
    public required float[] Samples { get; init; }
    public int Channels { get; init; } = 2;
    public int Rate { get; init; } = 48000;

    public float Length => Samples.Length / (float)(Channels * Rate);
}

/// <summary>One voice. A node may have many; destroying it stops it.</summary>
public sealed class SoundSource : Component
{
    public SoundClip? Clip;
    public bool Loops;
    public float Volume = 1;

    public bool IsPlaying { get; private set; }

    public void Play() => IsPlaying = Clip.Exists();

    public void Stop() => IsPlaying = false;
}
