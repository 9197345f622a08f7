namespace Town.Sound;

/// <summary>The blocks by the names that recipes use, with the length each one has if the recipe gives none.</summary>
public static class AllBlocks
{
    static readonly Dictionary<string, (Func<Tone, float[]> Play, double Length)> Blocks = new()
    {
        ["marimba"] = (Mallets.Marimba, 0.35), ["kalimba"] = (Mallets.Kalimba, 0.35), ["bell"] = (Mallets.Bell, 0.4),
        ["wood"] = (Mallets.Wood, 0.2), ["stone"] = (Mallets.Stone, 0.2), ["metal"] = (Mallets.Metal, 0.25),
        ["glass"] = (Mallets.Glass, 0.3),
        ["creak"] = (Mallets.Creak, 0.3),
        ["pluck"] = (Strings.Pluck, 0.3),
        ["flute"] = (Winds.Flute, 0.2), ["choir"] = (Winds.Choir, 0.4), ["reed"] = (Winds.Reed, 0.25), ["horn"] = (Winds.Horn, 0.4),
        ["animal"] = (Winds.Animal, 0.4), ["plain"] = (Basics.Plain, 0.15), ["noise"] = (Basics.Noise, 0.15),
        ["thump"] = (Basics.Thump, 0.18), ["drop"] = (Basics.Drop, 0.09),
    };

    /// <summary>The block that a recipe line uses: the first of its settings that has a block's name.</summary>
    public static string NameIn(SoundPart part) => part.Json.EnumerateObject().Select(setting => setting.Name).First(Blocks.ContainsKey);

    public static double LengthOf(string name) => Blocks[name].Length;

    /// <summary>Plays a tone. All blocks have the same peak, which only its strength changes. low and high are filters.</summary>
    public static float[] Play(string name, Tone tone)
    {
        var wave = Blocks[name].Play(tone);
        if (tone.Part.Has("low")) Filter.Low(tone.Part.Number("low", 0)).Run(wave);
        if (tone.Part.Has("high")) Filter.High(tone.Part.Number("high", 0)).Run(wave);
        return Wave.Level(wave, Math.Pow(tone.Strength, 1.5));
    }
}
