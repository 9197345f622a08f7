using System.Text.Json;

namespace Town.Art;

/// <summary>What an animation shows right now. Frame runs from 0 to 1; Turn is where a figure looks, in degrees.</summary>
public readonly record struct Moment(float Frame = 0, string? Pose = null, float Turn = 0);

/// <summary>One line of a recipe: the name of a block and its settings. With "as" it takes the settings that it leaves out from the first
/// line of another recipe.</summary>
public sealed class Part(JsonElement settings, Moment moment = default, JsonElement? like = null)
{
    /// <summary>The names of the settings that have been read; null if nobody keeps track of them.</summary>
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

    /// <summary>A setting that nothing has read: it is misspelt or has no effect here. Null if there is none.</summary>
    public string? Unread =>
        Asked is null
            ? null
            : settings.EnumerateObject().Select(static setting => setting.Name).FirstOrDefault(name => !Asked.Contains(name));

    /// <summary>Finds a setting here, or in the line that "as" refers to; the value "nothing" removes what that line has.</summary>
    bool Find(string name, out JsonElement value)
    {
        Asked?.Add(name);
        return (settings.TryGetProperty(name, out value) || like?.TryGetProperty(name, out value) == true)
            && !(value.ValueKind == JsonValueKind.String && value.ValueEquals("nothing"));
    }

    public Surface Surface(string name, string otherwise) => Palette.Surface(Text(name, otherwise));
}
