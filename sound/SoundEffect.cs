namespace Town.Sound;

/// <summary>Builds one effect from its recipe.</summary>
public static class SoundEffect
{
    const double Target = -17, Ceiling = 0.84;

    public static Mix Render(string name, SoundPart recipe)
    {
        var placed = new List<(float[] Wave, double At, double Gain, double Pan)>();
        foreach (var part in recipe.Parts("parts")) Build(name + placed.Count, part, placed);

        bool loops = recipe.Has("loop"); // its exact length in seconds: played again and again without a seam
        double room = recipe.Number("room", 0.14), end = placed.Max(item => item.At + item.Wave.Length / (double)Wave.Rate);
        var mix = new Mix((int)((loops ? recipe.Number("loop", 1) : end + 0.5) * Wave.Rate), loops);
        foreach (var (wave, at, gain, pan) in placed) mix.Place(wave, at, gain, pan);
        var send = new Mix(mix.Length, loops);
        send.Add(mix, room);
        mix.AddRoom(send, recipe.Number("echo", 0.35));

        double target = Target + recipe.Number("db", 0);
        mix.Scale(Wave.Gain(target - Loudness.Loudest(mix)));
        const double loudest = Ceiling * 1.6; // the limiter may take 4 decibels, more would be heard
        if (mix.Peak > loudest) mix.Scale(loudest / mix.Peak);
        mix.Limit(Ceiling);
        if (!loops) mix.TrimEnd(Wave.Gain(-52));
        return mix;
    }

    /// <summary>
    /// {"block": "c5 e5", ...}: the notes (or hertz) follow each other by "step" seconds, from "at" on.
    /// "copies" scatters the part over "over" seconds, each copy off by up to "vary" semitones and a little in strength.
    /// </summary>
    static void Build(string seed, SoundPart part, List<(float[], double, double, double)> placed)
    {
        string block = AllBlocks.NameIn(part);
        string[] pitches = part.Text(block).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var chance = Chance.For(seed);
        int copies = part.Count("copies", 1);
        double vary = part.Number("vary", 0), over = part.Number("over", 0), pan = part.Number("pan", 0), step = part.Number("step", 0);
        for (int copy = 0; copy < copies; copy++)
            for (int i = 0; i < pitches.Length; i++)
            {
                double pitch = Notes.Pitch(pitches[i]) * Math.Pow(2, vary * chance.Noise() / 12), strength = part.Number("strength", 0.8);
                if (copies > 1) strength *= chance.Between(0.6, 1.1);
                var tone = new Tone(pitch, part.Number("length", AllBlocks.LengthOf(block)), strength, part, chance);
                double at = part.Number("at", 0) + i * step + (copies > 1 ? over * (copy + 0.7 * chance.Next()) / copies : 0);
                double side = copies > 1 ? pan + 0.5 * chance.Noise() : pan;
                placed.Add((AllBlocks.Play(block, tone), at, Wave.Gain(part.Number("db", 0)), side));
            }
    }
}
