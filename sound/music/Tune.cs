namespace Town.Sound;

/// <summary>A sequencer, which plays a score: every voice on its own, brought to its loudness, then all together in one room.</summary>
public static class Tune
{
    const double Target = -23, Ceiling = 0.8;
    const double LeadIn = 0.04; // the loop point lies in the quiet just before the first beat, where no seam is heard

    public static Mix Render(SoundPart recipe)
    {
        var score = new Score(recipe);
        int length = (int)Math.Round(score.Seconds * Wave.Rate);
        Mix mix = new(length, loops: true), send = new(length, loops: true);
        foreach (string voice in score.Voices)
        {
            var settings = score.Settings(voice);
            var stem = Play(score, voice, length, recipe.Number("swing", 0.5), recipe.Count("seed", 1));
            double gain = Wave.Gain(settings.Number("db", 0) - Loudness.Whole(stem) + Target);
            mix.Add(stem, gain);
            send.Add(stem, gain * settings.Number("room", 0.2));
        }
        mix.AddRoom(send, recipe.Number("echo", 1.3));
        mix.Brighten(2200, 5);
        mix.Scale(Wave.Gain(Target - Loudness.Whole(mix)));
        mix.Limit(Ceiling);
        return mix;
    }

    /// <summary>Small chances of time and strength, and a breath over every four bars, keep it from sounding like a machine.</summary>
    static Mix Play(Score score, string voice, int length, double swing, int seed)
    {
        var settings = score.Settings(voice);
        var stem = new Mix(length, loops: true);
        var chance = Chance.For(voice, seed);
        string block = settings.Text("play");
        double pan = settings.Number("pan", 0), strum = settings.Number("strum", 0.018), loose = settings.Number("loose", 0.006),
            held = settings.Number("held", 1);
        foreach (var note in score.Read(voice))
        {
            double start = Seconds(note.At), end = Seconds(note.At + note.Length);
            double phrase = note.At / score.Beats % 4 / 4, breath = 0.95 + 0.09 * Math.Sin(Math.PI * phrase);
            double strength = Math.Clamp(note.Strength * breath * (1 + 0.06 * chance.Noise()) * (note.At % score.Beats == 0 ? 1.05 : 1),
                0.1, 1);
            double at = LeadIn + start + note.Order * strum + loose * chance.Noise();
            var tone = new Tone(Notes.Hertz(note.Pitch), Math.Max(0.05, (end - start) * held), strength, settings, chance);
            if (settings.Has("wide"))
            {
                stem.Place(AllBlocks.Play(block, tone), at, 0.7, -settings.Number("wide", 0.6));
                stem.Place(AllBlocks.Play(block, tone), at, 0.7, settings.Number("wide", 0.6));
            }
            else stem.Place(AllBlocks.Play(block, tone), at, 1, pan);
        }
        return stem;

        // Swing moves the middle of every beat; 0.5 is straight.
        double Seconds(double beat)
        {
            double whole = Math.Floor(beat + 1e-6), part = Math.Max(0, beat - whole);
            return (whole + (part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing))) * 60 / score.Tempo;
        }
    }
}
