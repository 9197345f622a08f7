namespace Town.Sound;

/// <summary>Modal synthesis of bodies that are struck and ring by themselves. A body is a few modes: how high, how
/// loud and how long each one sings.</summary>
public static class Mallets
{
    const double Silence = 6.9; // e to the minus this is 60 decibels down: a mode that has faded

    readonly record struct Mode(double Ratio, double Level, double Fade);

    /// <param name="Soft">Seconds the blow takes: felt is slower than wood.</param>
    /// <param name="Tap">How much of the blow itself is heard, and how dull it is.</param>
    sealed record Body(double Soft, double Tap, double TapTone, Mode[] Modes);

    static readonly Body
        MarimbaBar = new(0.0016, 0.10, 900, [new(1, 1, 1.1), new(3.93, 0.16, 0.28), new(9.5, 0.05, 0.09)]),
        KalimbaTine = new(0.0011, 0.16, 420, [new(1, 1, 1.7), new(2.005, 0.10, 0.9), new(5.42, 0.09, 0.16), new(8.9, 0.03, 0.07)]),
        WoodBlock = new(0.0006, 0.30, 1600, [new(1, 1, 0.12), new(1.58, 0.45, 0.08), new(2.71, 0.30, 0.06), new(4.35, 0.12, 0.04)]),
        StoneLump = new(0.0004, 0.45, 3000, [new(1, 0.8, 0.09), new(1.73, 0.8, 0.07), new(2.91, 0.45, 0.05), new(4.13, 0.25, 0.035)]),
        MetalPlate = new(0.0006, 0.12, 3500, [new(1, 1, 0.55), new(1.505, 0.55, 0.45), new(2.53, 0.35, 0.30), new(3.87, 0.15, 0.18)]),
        GlassCup = new(0.0007, 0.05, 4000, [new(1, 1, 0.8), new(2.32, 0.30, 0.4), new(4.25, 0.10, 0.2)]);

    public static float[] Marimba(Tone tone) => Strike(tone, MarimbaBar);
    public static float[] Kalimba(Tone tone) => Strike(tone, KalimbaTine);
    public static float[] Wood(Tone tone) => Strike(tone, WoodBlock);
    public static float[] Stone(Tone tone) => Strike(tone, StoneLump);
    public static float[] Metal(Tone tone) => Strike(tone, MetalPlate);
    public static float[] Glass(Tone tone) => Strike(tone, GlassCup);

    /// <summary>A small bell or music box, by frequency modulation. ratio: 4 rings purely, 3.5 like a church.</summary>
    public static float[] Bell(Tone tone)
    {
        double fade = tone.Part.Number("ring", 1) * 1.9 * Math.Pow(660 / tone.Pitch, 0.4), ratio = tone.Part.Number("ratio", 4);
        double brightness = tone.Part.Number("bright", 0.5) * (0.5 + tone.Strength) * Math.Min(1, 900 / tone.Pitch);
        var wave = Wave.Empty(fade);
        double step = Math.Tau * tone.Pitch / Wave.Rate;
        for (int i = 0; i < wave.Length; i++)
        {
            double time = i / (double)Wave.Rate, body = Math.Exp(-Silence * time / fade), shine = Math.Exp(-Silence * time / (fade * 0.35));
            double sound = Math.Sin(step * i + brightness * shine * Math.Sin(ratio * step * i)) + 0.18 * shine * Math.Sin(2.003 * step * i);
            wave[i] = (float)(sound * body * (1 - Math.Exp(-time / 0.0012)));
        }
        return Wave.Damp(wave, Math.Min(tone.Length, fade - 0.12), 0.35);
    }

    /// <summary>Wood that turns or bends: it sticks and slips, and each slip knocks on the body. slips:
    /// how many a second, at the start and at the end.</summary>
    public static float[] Creak(Tone tone)
    {
        double[] slips = tone.Part.Numbers("slips", 24, 40);
        double attack = tone.Part.Number("attack", tone.Length * 0.3), next = 0;
        var bodies = WoodBlock.Modes.Select(mode => (mode.Level, Sound: Filter.Low(tone.Pitch * mode.Ratio, 14))).ToArray();
        var wave = Wave.Empty(tone.Length);
        for (int i = 0; i < wave.Length; i++)
        {
            double time = i / (double)Wave.Rate, knock = 0;
            if (time >= next)
            {
                knock = tone.Chance.Between(0.5, 1);
                next = time + tone.Chance.Between(0.8, 1.2) / (slips[0] * Math.Pow(slips[^1] / slips[0], time / tone.Length));
            }
            foreach (var (level, sound) in bodies) wave[i] += (float)(level * sound.Next(knock));
            wave[i] *= (float)Wave.Envelope(time, tone.Length, attack, 1);
        }
        return wave;
    }

    static float[] Strike(Tone tone, Body body)
    {
        double ring = tone.Part.Number("ring", 1) * Math.Clamp(Math.Pow(440 / tone.Pitch, 0.45), 0.35, 2);
        double longest = body.Modes.Max(mode => mode.Fade) * ring;
        var wave = Wave.Empty(longest);
        foreach (var (ratio, level, fade) in body.Modes)
        {
            double hertz = tone.Pitch * ratio;
            if (hertz > 12000) continue;
            double angle = Math.Tau * hertz / Wave.Rate, shrink = Math.Exp(-Silence / (fade * ring * Wave.Rate));
            double loud = level * (ratio > 1 ? Math.Pow(tone.Strength, 0.8) : 1);
            double before = 0, now = shrink * Math.Sin(angle), turn = 2 * shrink * Math.Cos(angle), square = shrink * shrink;
            for (int i = 1; i < wave.Length; i++)
            {
                wave[i] += (float)(now * loud);
                (before, now) = (now, turn * now - square * before);
            }
        }
        double soft = body.Soft * (1.6 - 0.8 * tone.Strength) * Wave.Rate;
        for (int i = 0; i < wave.Length && i < soft * 12; i++) wave[i] *= (float)(1 - Math.Exp(-i / soft));

        var tap = Filter.Low(body.TapTone);
        int tapLength = Math.Min(wave.Length, (int)(0.03 * Wave.Rate));
        for (int i = 0; i < tapLength; i++)
            wave[i] += (float)(tap.Next(tone.Chance.Noise()) * body.Tap * 4 * Wave.Envelope(i / (double)Wave.Rate, 0.03, 0.001, 4)
                * tone.Part.Number("tap", 1));
        return Wave.Damp(wave, Math.Min(tone.Length, longest * 0.8), Math.Min(0.3, longest * 0.2));
    }
}
