namespace Town.Sound;

/// <summary>Everything that sounds by breath or bellows: a flute, a choir, an accordion, a horn, and the animals of the farm.</summary>
public static class Winds
{
    const int Points = 2048; // of one drawn period

    /// <summary>Loudness of a harmonic: its number, its frequency and how far the note has come (0 to 1).</summary>
    delegate double Colour(int harmonic, double hertz, double progress);

    // Where the mouth lets sound through: frequency, width, loudness, twice or three times.
    static readonly Dictionary<char, double[]> Vowels = new()
    {
        ['m'] = [240, 90, 1, 1000, 200, 0.03, 2200, 300, 0.01], ['u'] = [320, 100, 1, 800, 140, 0.30, 2300, 300, 0.03],
        ['o'] = [460, 120, 1, 880, 160, 0.50, 2500, 300, 0.06], ['a'] = [760, 150, 1, 1250, 200, 0.60, 2600, 320, 0.15],
        ['e'] = [520, 130, 1, 1800, 240, 0.40, 2550, 320, 0.20], ['i'] = [310, 100, 1, 2150, 260, 0.30, 2900, 320, 0.15],
    };

    /// <summary>A wooden flute with a little air in it.</summary>
    public static float[] Flute(Tone tone)
    {
        double[] harmonics = [1, 0.34, 0.13, 0.05, 0.02];
        var wave = Sing(tone,
            (harmonic, _, _) => harmonic <= harmonics.Length ? harmonics[harmonic - 1] * (harmonic > 1 ? 0.6 + 0.5 * tone.Strength : 1) : 0,
            attack: 0.055, release: 0.11, vibrato: 0.11, time => -0.5 * Math.Exp(-time / 0.02), top: 5.5 * tone.Pitch);
        return Breathe(wave, tone, tone.Part.Number("air", 0.10));
    }

    /// <summary>Soft voices behind the tune. vowel: u, o or a.</summary>
    public static float[] Choir(Tone tone)
    {
        char vowel = tone.Part.Text("vowel", "o")[0];
        var wave = new float[1];
        foreach (double detune in (double[])[-0.07, 0.01, 0.08])
        {
            double drift = tone.Chance.Next() * Math.Tau;
            var voice = Sing(tone, (harmonic, hertz, _) => Mouth(vowel, hertz) / Math.Pow(harmonic, 0.7), tone.Part.Number("attack", 0.35),
                tone.Part.Number("release", 0.6), vibrato: 0.08, time => detune + 0.03 * Math.Sin(1.7 * time + drift), top: 3600);
            if (wave.Length < voice.Length) wave = new float[voice.Length];
            Wave.Add(wave, voice);
        }
        return wave;
    }

    /// <summary>A small accordion: two reeds, not quite in tune with each other.</summary>
    public static float[] Reed(Tone tone)
    {
        var wave = Reeds(0.06);
        Wave.Add(wave, Reeds(-0.05), 0.8);
        return wave;

        float[] Reeds(double detune) =>
            Sing(tone, (harmonic, hertz, _) => (harmonic % 2 == 1 ? 1 : 0.6) / Math.Pow(harmonic, 1.1) / (1 + Math.Pow(hertz / 2600, 4)),
                attack: 0.045, release: 0.09, vibrato: 0, _ => detune);
    }

    /// <summary>A horn for ships, trains and good news: it opens while it sounds. bend: semitones on the way.</summary>
    public static float[] Horn(Tone tone)
    {
        double bright = tone.Part.Number("bright", 1);
        var bend = Bend(tone);
        return Sing(tone,
            (harmonic, hertz, progress) =>
                Math.Exp(-hertz / (bright * (350 + 900 * Math.Min(1, progress * 5)))) * (harmonic == 1 ? 0.8 : 1),
            tone.Part.Number("attack", 0.06), tone.Part.Number("release", 0.14), vibrato: 0.03,
            time => bend(time) - 0.6 * Math.Exp(-time / 0.04), changes: true);
    }

    /// <summary>An animal. sound: the vowels it makes, such as "muo"; bend: semitones on the way; shake [times a second, depth].</summary>
    public static float[] Animal(Tone tone)
    {
        string sound = tone.Part.Text("sound", "muo");
        double[] shake = tone.Part.Numbers("shake", 0, 0);
        var bend = Bend(tone);
        var wave = Sing(tone, (harmonic, hertz, progress) =>
            {
                double position = progress * (sound.Length - 1);
                int from = Math.Min((int)position, sound.Length - 1), to = Math.Min(from + 1, sound.Length - 1);
                return (Mouth(sound[from], hertz) * (1 - position + from) + Mouth(sound[to], hertz) * (position - from))
                    / Math.Pow(harmonic, 0.45);
            },
            tone.Part.Number("attack", 0.04), tone.Part.Number("release", 0.09), vibrato: 0,
            time => bend(time) + 0.4 * shake[1] * Math.Sin(Math.Tau * shake[0] * time), changes: true);
        for (int i = 0; i < wave.Length; i++)
            wave[i] *= (float)(1 - shake[1] * (0.5 + 0.5 * Math.Sin(Math.Tau * shake[0] * i / Wave.Rate)));
        return Breathe(wave, tone, tone.Part.Number("air", 0.05));
    }

    /// <summary>
    /// Plays one drawn period over and over, at a pitch that may move: bend gives semitones over time.
    /// Where the colour changes on the way, the period is redrawn every few milliseconds and faded over.
    /// </summary>
    static float[] Sing(Tone tone, Colour colour, double attack, double release, double vibrato, Func<double, double> bend,
        double top = 8500, bool changes = false)
    {
        const int block = 512;
        var wave = Wave.Empty(tone.Length + release);
        int count = Math.Clamp((int)(top / tone.Pitch), 1, 48);
        double phase = 0, shiver = tone.Chance.Between(4.6, 5.4), total = wave.Length / (double)Wave.Rate;
        float[] now, next = Period(0);
        for (int start = 0; start < wave.Length; start += block)
        {
            double time = start / (double)Wave.Rate, sway = Sway(time), swayNext = Sway(time + block / (double)Wave.Rate);
            double step = tone.Pitch * Math.Pow(2, (bend(time) + sway) / 12) / Wave.Rate * Points;
            now = next;
            if (changes) next = Period(Math.Min(1, (time + block / (double)Wave.Rate) / tone.Length));
            for (int i = start; i < Math.Min(wave.Length, start + block); i++)
            {
                int point = (int)phase;
                float part = (float)(phase - point), mix = (i - start) / (float)block;
                float sound = now[point] + (now[point + 1] - now[point]) * part;
                if (changes) sound += (next[point] + (next[point + 1] - next[point]) * part - sound) * mix;
                phase += step;
                if (phase >= Points) phase -= Points;

                double at = i / (double)Wave.Rate, left = total - at;
                if (at < attack) sound *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * at / attack));
                if (left < release) sound *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * left / release));
                wave[i] = sound * (float)(1 + 0.8 * (sway + (swayNext - sway) * mix));
            }
        }
        return wave;

        double Sway(double time) => vibrato * Math.Clamp((time - 0.2) / 0.4, 0, 1) * Math.Sin(Math.Tau * shiver * time);

        float[] Period(double progress)
        {
            var loud = Enumerable.Range(0, count + 1)
                .Select(harmonic => harmonic == 0 ? 0 : colour(harmonic, harmonic * tone.Pitch, progress)).ToArray();
            var period = new float[Points + 1];
            for (int i = 0; i <= Points; i++)
            {
                // sin(kx) follows from the two before it: one sine and one cosine make all harmonics.
                double sine = Math.Sin(Math.Tau * i / Points), twice = 2 * Math.Cos(Math.Tau * i / Points), before = 0, sum = 0;
                for (int k = 1; k <= count; k++)
                {
                    sum += loud[k] * sine;
                    (before, sine) = (sine, twice * sine - before);
                }
                period[i] = (float)sum;
            }
            return period;
        }
    }

    static Func<double, double> Bend(Tone tone)
    {
        double[] bend = tone.Part.Numbers("bend", 0, 0);
        return time =>
        {
            double position = Math.Clamp(time / tone.Length, 0, 1) * (bend.Length - 1);
            int from = Math.Min((int)position, bend.Length - 2);
            return bend[from] + (bend[from + 1] - bend[from]) * (position - from);
        };
    }

    static double Mouth(char vowel, double hertz)
    {
        double[] shape = Vowels[vowel];
        double sum = 0.004;
        for (int i = 0; i < shape.Length; i += 3)
        {
            double away = (hertz - shape[i]) / shape[i + 1];
            sum += shape[i + 2] / (1 + away * away);
        }
        return sum;
    }

    /// <summary>Adds the noise of breath to a tone, strongest at its start.</summary>
    static float[] Breathe(float[] wave, Tone tone, double air)
    {
        Wave.Level(wave, 1);
        Filter low = Filter.Low(Math.Min(5000, tone.Pitch * 3.2)), high = Filter.High(tone.Pitch * 0.9);
        double loud = 0;
        for (int i = 0; i < wave.Length; i++)
        {
            loud += 0.002 * (Math.Abs(wave[i]) - loud);
            wave[i] += (float)(high.Next(low.Next(tone.Chance.Noise())) * loud * air * (1 + 2.5 * Math.Exp(-i / (0.03 * Wave.Rate))));
        }
        return wave;
    }
}
