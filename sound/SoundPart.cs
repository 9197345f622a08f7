using System.Text.Json;

namespace Town.Sound;

/// <summary>One line of a recipe: the name of a block and its settings. "d5, g5" takes turns:
/// d5 in a recipe's first clip, g5 in its second.</summary>
public sealed class SoundPart(JsonElement settings, int turn = 0)
{
    public JsonElement Json => settings;

    public bool Has(string name) => settings.TryGetProperty(name, out _);

    public string Text(string name, string otherwise = "")
    {
        string[] turns = (settings.TryGetProperty(name, out var value) ? value.ToString() : otherwise).Split(", ");
        return turns[turn % turns.Length];
    }

    public double Number(string name, double otherwise) =>
        settings.TryGetProperty(name, out var value) ? value.GetDouble() : otherwise;

    public int Count(string name, int otherwise) => (int)Number(name, otherwise);

    public double[] Numbers(string name, params double[] otherwise) =>
        settings.TryGetProperty(name, out var value) ? [.. value.EnumerateArray().Select(item => item.GetDouble())] : otherwise;

    public IEnumerable<SoundPart> Parts(string name) =>
        settings.TryGetProperty(name, out var value) ? value.EnumerateArray().Select(item => new SoundPart(item, turn)) : [];
}
