/*
 * Turns finished sound files into figures on the console and pictures in a folder. Write reads the
 * files, tells effects from tunes by looking their names up in the recipes, and sends each kind
 * its own way: effects get a table line each and share one picture, tunes get a block of text and
 * a picture each. The two Measure methods take their figures partly from Balance and Spectrum.At.
 * Both kinds of picture share DrawWave and DrawSpectrum, and a tune is also held against its
 * Score.
 */
namespace Town.Sound;

/// <summary>Measures the finished files and draws them, for those who can't listen to them.</summary>
public sealed class SoundReport(SoundBook recipes, string folder)
{
    static readonly int[] Colours = [0xE9573F, 0x559CE0, 0x66B53A, 0xFBB040, 0x8F55A8, 0x42B3A6, 0xF9949A, 0x8390AB, 0xC08549, 0x3F5E9E];

    public void Write(string[] paths)
    {
        Directory.CreateDirectory(folder);
        // Files are read in parallel, but AsOrdered keeps them in the order of paths, which is
        // also the order tunes are reported in.
        var sounds = paths.AsParallel().AsOrdered()
            .Select(path => (Name: Path.GetFileNameWithoutExtension(path), Mix: SoundFiles.Read(path))).ToList();
        var effects = sounds.Where(sound => recipes.Effects.ContainsKey(sound.Name)).OrderBy(sound => sound.Name).ToList();
        var tunes = sounds.Where(sound => recipes.Tunes.ContainsKey(sound.Name)).ToList();

        if (effects.Count > 0)
        {
            Console.WriteLine($"\n{"effect",-22}{"ms",6}{"attack",8}{"peak",8}{"loud",8}{"middle Hz",11}{"> 8 kHz",9}{"ends",8}");
            foreach (var line in effects.AsParallel().AsOrdered().Select(sound => Measure(sound.Name, sound.Mix))) Console.WriteLine(line);
            DrawEffects(effects);
        }
        foreach (var line in tunes.AsParallel().AsOrdered().Select(sound => Measure(sound.Name, sound.Mix, recipes.Tunes[sound.Name])))
            Console.WriteLine(line);
        Parallel.ForEach(tunes, sound => DrawTune(sound.Name, sound.Mix, new Score(recipes.Tunes[sound.Name])));
    }

    static string Measure(string name, Mix mix)
    {
        // The attack ends at the first sample where both sides together exceed the peak: with
        // equal sides and a peak of 0.8, at 0.41 each.
        double peak = mix.Peak,
            attack = 1000.0 * Enumerable.Range(0, mix.Length).First(i => Math.Abs(mix.Left[i]) + Math.Abs(mix.Right[i]) > peak) / Wave.Rate;
        var (middle, high) = Balance(mix);
        double ends = Math.Max(Math.Max(Math.Abs(mix.Left[0]), Math.Abs(mix.Right[0])),
            Math.Max(Math.Abs(mix.Left[^1]), Math.Abs(mix.Right[^1])));
        // The widths here must match those of the heading in Write.
        return $"{name,-22}{1000.0 * mix.Length / Wave.Rate,6:0}{attack,8:0.0}{Wave.Decibels(peak),8:0.0}{Loudness.Loudest(mix),8:0.0}{middle,11:0}{high,9:0.0%}{Wave.Decibels(ends),8:0}";
    }

    static string Measure(string name, Mix mix, SoundPart recipe)
    {
        var score = new Score(recipe);
        var (middle, high) = Balance(mix);

        // A click is a sudden bend in the wave: compares the bends at the loop point with all others.
        double Bend(int i) => Math.Abs(mix.Left[(i + 1) % mix.Length] - 2 * mix.Left[i % mix.Length] + mix.Left[(i - 1) % mix.Length]);
        // The four places are the last two samples and the first two, so both bends that reach
        // across the seam are among them. The report prints 1 - sharper, the share of bends no
        // sharper than the seam: near 100% means the seam stands out.
        double seam = Enumerable.Range(mix.Length - 2, 4).Max(Bend),
            sharper = Enumerable.Range(1, mix.Length - 2).Average(i => Bend(i) > seam ? 1 : 0);

        // Which notes sound, from the peaks of long spectra.
        const int size = 16384;
        var heard = new double[12];
        double off = 0, sum = 0;
        for (int at = size / 2; at < mix.Length; at += size)
        {
            double[] power = Spectrum.At(mix, at, size);
            double floor = power.Max() * 0.003;
            for (int i = 24; i < 800; i++)
            {
                if (power[i] < floor || power[i] < power[i - 1] || power[i] < power[i + 1]) continue;
                double before = Math.Log(power[i - 1]), here = Math.Log(power[i]), after = Math.Log(power[i + 1]);
                // A parabola through the logarithms of three neighbours puts the peak between the
                // steps: 1, 3, 2 gives 0.5 * -1 / -3, about 0.17 of a step towards the higher
                // neighbour. Note 69 is the A of 440 Hz.
                double hertz = (i + 0.5 * (before - after) / (before - 2 * here + after)) * Wave.Rate / size,
                    note = 69 + 12 * Math.Log2(hertz / 440);
                heard[((int)Math.Round(note) % 12 + 12) % 12] += Math.Sqrt(power[i]);
                off += Math.Abs(note - Math.Round(note)) * 100 * Math.Sqrt(power[i]);
                sum += Math.Sqrt(power[i]);
            }
        }
        double inKey = score.Scale.Sum(note => heard[note]) / sum;

        // What the score says about the melody: the voices marked as such.
        var melody = score.Voices.SelectMany(voice => score.Settings(voice).Has("melody") ? score.Read(voice) : [])
            .OrderBy(note => note.At).ToList();
        // At counts beats, so these are the notes that start on a beat and last at least one.
        var strong = melody.Where(note => note.At % 1 == 0 && note.Length >= 1).ToList();
        // Only full stretches count: 47 seconds give four, and the last seven are left out.
        var stretches = Enumerable.Range(0, (int)(score.Seconds / 10)).Select(part => Loudness.Whole(Cut(mix, part * 10, 10))).ToList();
        return $"""

            {name}: {mix.Length / (double)Wave.Rate:0.000} s (expected {score.Seconds:0.000}), {score.Bars} bars, loudness {Loudness.Whole(mix):0.0} (in stretches of ten seconds {stretches.Min():0.0} to {stretches.Max():0.0}), peak {Wave.Decibels(mix.Peak):0.0} dB
              middle of the spectrum {middle:0} Hz, above 8 kHz {high:0.00%}, bend at the loop point {seam:0.0000}, sharper than {1 - sharper:0.0%} of all others
              in key {inKey:0%}, out of tune by {off / sum:0} cents, melody in key {melody.Average(note => score.Scale.Contains(note.Pitch % 12) ? 1 : 0):0%}, long notes on chord tones {strong.Average(note => score.ChordAt(note.At).Has(note.Pitch) ? 1 : 0):0%}, range {melody.Min(note => note.Pitch)} to {melody.Max(note => note.Pitch)}
            """;
    }

    static Mix Cut(Mix mix, double from, double seconds)
    {
        var part = new Mix((int)(seconds * Wave.Rate), false);
        int start = (int)(from * Wave.Rate);
        for (int i = 0; i < part.Length && start + i < mix.Length; i++)
            (part.Left[i], part.Right[i]) = (mix.Left[start + i], mix.Right[start + i]);
        return part;
    }

    /// <summary>The middle of the spectrum and the share above 8 kHz.</summary>
    static (double Middle, double High) Balance(Mix mix)
    {
        const int size = 2048;
        double all = 0, weighted = 0, high = 0;
        // Windows overlap by half, so what one fades out at its edge stands in the middle of the
        // next. The limit lies half a window past the end, so that the last samples get their turn
        // too.
        for (int at = 0; at < mix.Length + size / 2; at += size / 2)
        {
            double[] power = Spectrum.At(mix, at, size);
            for (int i = 1; i < power.Length; i++)
            {
                double hertz = i * (double)Wave.Rate / size;
                all += power[i];
                weighted += power[i] * hertz;
                if (hertz > 8000) high += power[i];
            }
        }
        return (weighted / all, high / all);
    }

    void DrawEffects(List<(string Name, Mix Mix)> effects)
    {
        const int wide = 232, high = 150, columns = 8;
        var picture = new Chart(columns * wide, (effects.Count + columns - 1) / columns * high);
        // Dot cuts off what lies outside, so 10000 fills the sheet without working out its height
        // again. It has to come before the tiles, or it would cover them.
        picture.Box(0, 0, picture.Width, 10000, 0x2A2430);
        for (int i = 0; i < effects.Count; i++)
        {
            var (name, mix) = effects[i];
            int x = i % columns * wide, y = i / columns * high;
            picture.Text(x + 4, y + 3, $"{name} {1000 * mix.Length / Wave.Rate}", 0xFFEFCF);
            DrawWave(picture, mix, x + 4, y + 16, wide - 8, 46);
            DrawSpectrum(picture, mix, x + 4, y + 64, wide - 8, 80, 1024);
        }
        picture.Save(folder + "/effects.png");
    }

    void DrawTune(string name, Mix mix, Score score)
    {
        var picture = new Chart(1800, 900);
        picture.Box(0, 0, 1800, 900, 0x2A2430);
        picture.Text(4, 4, name, 0xFFEFCF);
        DrawWave(picture, mix, 0, 20, 1800, 120);
        DrawSpectrum(picture, mix, 0, 145, 1800, 300, 4096);

        // The notes, one colour a voice.
        double scale = 1800.0 / (score.Bars * score.Beats);
        for (int bar = 0; bar < score.Bars; bar++)
            picture.Box((int)(bar * score.Beats * scale), 450, 1, 440, bar % 8 == 0 ? 0x8390AB : 0x43384A);
        foreach (var (voice, index) in score.Voices.Select((voice, index) => (voice, index)))
        {
            picture.Text(100 + index * 120, 4, voice, Colours[index % Colours.Length]);
            // Seven pixels a semitone: pitch 60 lies at 890 - 26 * 7 = 708, and 96 is the highest
            // that stays below the top of the bar lines. The pixel taken off the length parts
            // notes that follow each other on one pitch.
            foreach (var note in score.Read(voice))
                picture.Box((int)(note.At * scale), 890 - (note.Pitch - 34) * 7, Math.Max(2, (int)(note.Length * scale) - 1), 5,
                    Colours[index % Colours.Length]);
        }
        picture.Save($"{folder}/{name}.png");
    }

    static void DrawWave(Chart picture, Mix mix, int x, int y, int wide, int high)
    {
        picture.Box(x, y, wide, high, 0x372F40);
        float peak = (float)mix.Peak;
        for (int column = 0; column < wide; column++)
        {
            // The long keeps the product from overflowing in long files. Math.Max gives a column
            // at least one sample when there are fewer samples than columns, since Min and Max
            // fail on an empty range.
            int from = (int)((long)column * mix.Length / wide), to = Math.Max(from + 1, (int)((long)(column + 1) * mix.Length / wide));
            float low = mix.Left[from..to].Min() / peak, top = mix.Left[from..to].Max() / peak;
            int up = (int)((1 - top) * high / 2), down = (int)((1 - low) * high / 2);
            picture.Box(x + column, y + up, 1, Math.Max(1, down - up), 0xFBB040);
        }
    }

    /// <summary>Time to the right, frequency upwards from 40 Hz to 18 kHz by octaves, 70 decibels from dark to bright.</summary>
    static void DrawSpectrum(Chart picture, Mix mix, int x, int y, int wide, int high, int size)
    {
        for (int column = 0; column < wide; column++)
        {
            double[] power = Spectrum.At(mix, (int)((column + 0.5) * mix.Length / wide), size);
            for (int row = 0; row < high; row++)
            {
                double hertz = 40 * Math.Pow(450, 1 - row / (double)high), next = hertz * Math.Pow(450, 1.0 / high);
                // Low down, several rows share one step of the spectrum; high up, one row spans
                // many and shows the loudest of them.
                int from = (int)(hertz * size / Wave.Rate), to = Math.Min(power.Length - 1, Math.Max(from, (int)(next * size / Wave.Rate)));
                // -85 dB becomes 0 and -15 dB becomes 1, so -50 dB gives 0.5. The 1e-12 keeps the
                // logarithm finite in silence.
                double level = Math.Clamp((10 * Math.Log10(power[from..(to + 1)].Max() + 1e-12) + 85) / 70, 0, 1);
                // Red is full from about 0.59, blue is highest at 0.4 and green comes up last, so
                // the scale runs from black through violet and orange to pale yellow.
                int red = (int)(255 * Math.Min(1, level * 1.7)), green = (int)(255 * Math.Pow(level, 1.6)),
                    blue = (int)(255 * (level < 0.4 ? level * 1.2 : 0.48 - (level - 0.4) * 0.3));
                picture.Dot(x + column, y + row, red << 16 | green << 8 | blue);
            }
        }
    }
}
