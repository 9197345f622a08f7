namespace Town.Sound;

/// <summary>Small helpers for mono waves: arrays of samples, 44100 a second.</summary>
public static class Wave
{
    public const int Rate = 44100;

    public static float[] Empty(double seconds) => new float[Math.Max(1, (int)(seconds * Rate))];

    public static double Gain(double decibels) => Math.Pow(10, decibels / 20);

    /// <summary>Rises over the attack, then falls to exactly zero at the end. Curve 1 falls evenly, 4 at once.</summary>
    public static double Envelope(double time, double length, double attack, double curve)
    {
        if (time >= length) return 0;
        double rise = time < attack ? 0.5 - 0.5 * Math.Cos(Math.PI * time / attack) : 1;
        return rise * Math.Pow(1 - Math.Max(0, time - attack) / Math.Max(1e-4, length - attack), curve);
    }

    /// <summary>Damps a ringing body, as a hand would: from then on it fades within the given time, and the wave ends.</summary>
    public static float[] Damp(float[] wave, double from, double fade)
    {
        int start = (int)(from * Rate), end = Math.Min(wave.Length, (int)((from + fade) * Rate));
        for (int i = start; i < end; i++)
        {
            float rest = 1 - (i - start) / (float)(end - start);
            wave[i] *= rest * rest;
        }
        return end < wave.Length ? wave[..end] : wave;
    }

    /// <summary>Scales a wave so that its loudest sample reaches the given peak.</summary>
    public static float[] Level(float[] wave, double peak)
    {
        float loudest = 0;
        foreach (float sample in wave) loudest = Math.Max(loudest, Math.Abs(sample));
        if (loudest < 1e-9f) return wave;
        float gain = (float)peak / loudest;
        for (int i = 0; i < wave.Length; i++) wave[i] *= gain;
        return wave;
    }

    public static void Add(float[] wave, float[] other, double gain = 1)
    {
        for (int i = 0; i < other.Length && i < wave.Length; i++) wave[i] += (float)(other[i] * gain);
    }
}
