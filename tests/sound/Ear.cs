using System.Reflection;

namespace Town.Tests;

/// <summary>Records what a player would hear: with every frame it takes the samples of that time, and notes which clip began when and how
/// loud.</summary>
public sealed class Ear : Component
{
    public readonly record struct Sound(double Time, string Clip, float Volume, float Peak);

    static readonly FieldInfo EndOf = typeof(SoundSource).GetField("_end", BindingFlags.Instance | BindingFlags.NonPublic)!;

    readonly Dictionary<SoundSource, double> _known = [];
    double _begin, _heard;

    /// <summary>Left, right, left, right …</summary>
    public List<float> Samples { get; } = [];

    public List<Sound> Sounds { get; } = [];

    public static Ear Open()
    {
        var node = new Node("Ear");
        Scene.KeepAcrossLoads(node);
        Speaker.Mixer.IsHeard = true;
        return node.Add<Ear>();
    }

    protected override void OnCreated() => _begin = Clock.RealSeconds;

    protected override void OnDisabled() => Speaker.Mixer.IsHeard = false;

    protected override void LateUpdate()
    {
        double now = Clock.RealSeconds - _begin;
        foreach (var (clip, volume) in Begun(_known))
            Sounds.Add(new(now, clip.Name, volume, volume * clip.Samples.Max(static sample => MathF.Abs(sample)) / short.MaxValue));
        int count = (int)(now * Speaker.Rate) - (int)(_heard * Speaker.Rate);
        _heard = now;
        if (count <= 0) return;
        var piece = new float[2 * count];
        Speaker.Mixer.Mix(piece);
        Samples.AddRange(piece);
    }

    /// <summary>Returns the clips that have begun to play since the last call with the same "known".</summary>
    /// <param name="known">Kept by the caller: until when each source plays.</param>
    public static IEnumerable<(SoundClip Clip, float Volume)> Begun(Dictionary<SoundSource, double> known)
    {
        foreach (var source in SoundManager.Instance?.Node.All<SoundSource>() ?? [])
        {
            double end = (double)EndOf.GetValue(source)!;
            if (!source.IsPlaying || !source.Clip.Exists() || (known.TryGetValue(source, out double last) && last == end)) continue;
            known[source] = end;
            yield return (source.Clip, source.Volume);
        }
    }

    /// <summary>Writes a WAV file to listen to, and a list of the sounds beside it.</summary>
    public void Save(string file)
    {
        using var wav = new BinaryWriter(File.Create(file + ".wav"));
        wav.Write("RIFF"u8);
        wav.Write(36 + 2 * Samples.Count);
        wav.Write("WAVEfmt "u8);
        wav.Write(16);
        foreach (short value in (short[])[1, 2]) wav.Write(value);
        wav.Write(Speaker.Rate);
        wav.Write(4 * Speaker.Rate);
        foreach (short value in (short[])[4, 16]) wav.Write(value);
        wav.Write("data"u8);
        wav.Write(2 * Samples.Count);
        foreach (float sample in Samples) wav.Write((short)(Math.Clamp(sample, -1, 1) * short.MaxValue));
        File.WriteAllLines(file + ".txt",
            Sounds.Select(static sound => $"{sound.Time:F2}\t{sound.Clip}\t{sound.Volume:F2}\t{sound.Peak:F2}"));
    }
}
