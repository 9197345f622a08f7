namespace Town.Sound;

/// <summary>Karplus-Strong synthesis of a plucked string: a burst of noise runs round a loop as long as the
/// string, and softens with every turn.</summary>
public static class Strings
{
    /// <summary>soft: 0 nail, 1 thumb. ring: how long it sounds. body: how much of the wooden box is heard.</summary>
    public static float[] Pluck(Tone tone)
    {
        double soft = Math.Clamp(tone.Part.Number("soft", 0.5) + (0.8 - tone.Strength) * 0.3, 0, 1);
        double fade = tone.Part.Number("ring", 1) * 2.6 * Math.Pow(196 / tone.Pitch, 0.5);
        double damping = 0.18 + 0.3 * soft; // share of the last sample in the softening filter
        double angle = Math.Tau * tone.Pitch / Wave.Rate;

        // The loop's length is the period less what the softening filter delays; the rest below one sample goes to an all-pass.
        double filterDelay = Math.Atan2(damping * Math.Sin(angle), 1 - damping + damping * Math.Cos(angle)) / angle;
        double period = Wave.Rate / tone.Pitch - filterDelay;
        int length = (int)(period - 0.3);
        double rest = period - length, tune = (1 - rest) / (1 + rest);
        double filterGain = Math.Sqrt(Math.Pow(1 - damping + damping * Math.Cos(angle), 2) + Math.Pow(damping * Math.Sin(angle), 2));
        double loss = Math.Min(0.99995, Math.Pow(10, -3 / (tone.Pitch * fade)) / filterGain);

        var loop = new double[length];
        var finger = Filter.Low(Math.Min(9000, tone.Pitch * (10 - 6.5 * soft)));
        for (int i = -length; i < length; i++)
        {
            double noise = finger.Next(tone.Chance.Noise());
            if (i >= 0) loop[i] = noise;
        }
        int place = Math.Max(1, (int)(length * 0.21)); // plucked at a fifth of the string: some overtones stay silent
        var picked = new double[length];
        double mean = 0;
        for (int i = 0; i < length; i++) mean += picked[i] = loop[i] - loop[(i + length - place) % length];
        for (int i = 0; i < length; i++) loop[i] = picked[i] - mean / length;

        var wave = Wave.Empty(Math.Min(fade * 0.85, tone.Length + 0.3));
        double last = 0, allIn = 0, allOut = 0;
        for (int i = 0, at = 0; i < wave.Length; i++)
        {
            double now = loop[at], softened = (now * (1 - damping) + last * damping) * loss;
            last = now;
            allOut = tune * softened + allIn - tune * allOut;
            allIn = softened;
            loop[at] = allOut;
            if (++at == length) at = 0;
            wave[i] = (float)(now * (1 - Math.Exp(-i / 30.0)));
        }

        double box = tone.Part.Number("body", 0.35);
        Filter low = Filter.Low(240, 2.2), top = Filter.Low(7000);
        for (int i = 0; i < wave.Length; i++) wave[i] = (float)(top.Next(wave[i]) + box * low.Next(wave[i]));
        return Wave.Damp(wave, Math.Min(tone.Length, wave.Length / (double)Wave.Rate - 0.2), 0.2);
    }
}
