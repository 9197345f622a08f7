using System.Text.Json;

namespace Town.Art;

/// <summary>What an animation shows right now. Frame runs from 0 to 1; Turn is where a figure looks, in degrees.</summary>
public readonly record struct Moment(float Frame = 0, string? Pose = null, float Turn = 0);

/// <summary>One line of a recipe: the name of a block and its settings. What it doesn't say is taken from the line it is "as".</summary>
public sealed class Part(JsonElement settings, Moment moment = default, JsonElement? like = null)
{
    /// <summary>The words that somebody asked for, if it is kept.</summary>
    public HashSet<string>? Asked { get; init; }

    public float Frame => moment.Frame;

    public string Pose => moment.Pose ?? Text("pose", "await");

    public bool Has(string name) => Find(name, out _);

    public string Text(string name, string otherwise = "") =>
        Find(name, out var value) ? value.GetString()! : otherwise;

    public float Number(string name, float otherwise) =>
        Find(name, out var value) ? value.GetSingle() : otherwise;

    public JsonElement? Json(string name) => Find(name, out var value) ? value : null;

    public int Count(string name, int otherwise) => (int)Number(name, otherwise);

    public float[] Numbers(string name, params float[] otherwise)
    {
        if (!Find(name, out var value)) return otherwise;
        var given = value.EnumerateArray().Select(item => item.GetSingle());
        return [.. given, .. otherwise.Skip(value.GetArrayLength())];
    }

    /// <summary>A word that nobody has asked for: misspelt, or of no use here.</summary>
    public string? Unread =>
        Asked is null
            ? null
            : settings.EnumerateObject().Select(static setting => setting.Name).FirstOrDefault(name => !Asked.Contains(name));

    /// <summary>"nothing" takes away what the other line has.</summary>
    bool Find(string name, out JsonElement value)
    {
        Asked?.Add(name);
        return (settings.TryGetProperty(name, out value) || like?.TryGetProperty(name, out value) == true)
            && !(value.ValueKind == JsonValueKind.String && value.ValueEquals("nothing"));
    }

    public Surface Surface(string name, string otherwise) => Palette.Surface(Text(name, otherwise));
}
