namespace Town.Sound;

/// <summary>Plain waves, air, water and soft drums. All know attack (seconds) and curve (1 fades evenly, 4 at once).</summary>
public static class Basics
{
    /// <summary>shape: sine, triangle or saw (a soft one); to: where the pitch glides.</summary>
    public static float[] Plain(Tone tone)
    {
        string shape = tone.Part.Text("shape", "sine");
        int count = shape == "sine" ? 1 : (int)Math.Min(16, 7000 / tone.Pitch);
        double angle = 0, to = Goal(tone);
        return Draw(tone, 0.004, 2, (_, progress) =>
        {
            angle += Math.Tau * Glide(tone.Pitch, to, progress) / Wave.Rate;
            double sum = 0;
            for (int k = 1; k <= count; k += shape == "saw" ? 1 : 2)
                sum += Math.Sin(k * angle) / (shape == "saw" ? Math.Pow(k, 1.4) : k * k);
            return sum;
        });
    }

    /// <summary>Noise like wind, around a pitch that may move (to); width: 0.1 whistles, 1 rustles, 3 roars.</summary>
    public static float[] Noise(Tone tone)
    {
        double width = Math.Min(1.6, tone.Part.Number("width", 0.8)), to = Goal(tone), low = 0, band = 0;
        var soft = Filter.Low(7500);
        return Draw(tone, 0.004, 2.5, (_, progress) =>
        {
            double turn = 2 * Math.Sin(Math.PI * Math.Min(7000, Glide(tone.Pitch, to, progress)) / Wave.Rate);
            low += turn * band;
            band += turn * (tone.Chance.Noise() - low - width * band);
            return soft.Next(band);
        });
    }

    /// <summary>A soft drum: the skin starts tight and relaxes.</summary>
    public static float[] Thump(Tone tone)
    {
        double angle = 0, drop = tone.Part.Number("drop", 1);
        return Draw(tone, 0.002, 3, (time, _) =>
        {
            angle += Math.Tau * tone.Pitch * (1 + drop * Math.Exp(-time / 0.025)) / Wave.Rate;
            return Math.Sin(angle) + 0.12 * Math.Sin(2.1 * angle) * Math.Exp(-time / 0.04);
        });
    }

    /// <summary>A water drop: a bubble that rises in pitch as it closes.</summary>
    public static float[] Drop(Tone tone)
    {
        double angle = 0, rise = tone.Part.Number("rise", 0.7);
        return Draw(tone, 0.003, 3, (_, progress) =>
        {
            angle += Math.Tau * tone.Pitch * (1 + rise * progress) / Wave.Rate;
            return Math.Sin(angle);
        });
    }

    static double Goal(Tone tone) => tone.Part.Has("to") ? Notes.Pitch(tone.Part.Text("to")) : tone.Pitch;

    static double Glide(double from, double to, double progress) => from == to ? to : from * Math.Pow(to / from, progress);

    static float[] Draw(Tone tone, double attack, double curve, Func<double, double, double> next)
    {
        attack = tone.Part.Number("attack", attack);
        curve = tone.Part.Number("curve", curve);
        var wave = Wave.Empty(tone.Length);
        for (int i = 0; i < wave.Length; i++)
        {
            double time = i / (double)Wave.Rate;
            wave[i] = (float)(next(time, time / tone.Length) * Wave.Envelope(time, tone.Length, attack, curve));
        }
        return wave;
    }
}
