using System.Text.Json;

namespace Town.Art;

/// <summary>What an animation shows right now. Frame runs from 0 to 1; Turn is where a figure looks, in degrees.</summary>
public readonly record struct Moment(float Frame = 0, string Pose = "", float Turn = 0);

/// <summary>One line of a recipe: the name of a block and its settings.</summary>
public sealed class Part(JsonElement settings, Moment moment = default)
{
    public float Frame => moment.Frame;

    public string Pose => moment.Pose != "" ? moment.Pose : Text("pose", "idle");

    public bool Has(string name) => settings.TryGetProperty(name, out _);

    public string Text(string name, string otherwise = "") =>
        settings.TryGetProperty(name, out var value) ? value.GetString()! : otherwise;

    public float Number(string name, float otherwise) =>
        settings.TryGetProperty(name, out var value) ? value.GetSingle() : otherwise;

    public int Count(string name, int otherwise) => (int)Number(name, otherwise);

    public float[] Numbers(string name, params float[] otherwise)
    {
        if (!settings.TryGetProperty(name, out var value)) return otherwise;
        var given = value.EnumerateArray().Select(item => item.GetSingle());
        return [.. given, .. otherwise.Skip(value.GetArrayLength())];
    }

    public Surface Surface(string name, string otherwise) => Palette.Surface(Text(name, otherwise));
}
