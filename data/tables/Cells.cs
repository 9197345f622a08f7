using System.Globalization;
using Newtonsoft.Json;

namespace Town;

/// <summary>How a table asks for an animation: "jump", or "jump*3" for three times.</summary>
[JsonConverter(typeof(TextConverter<AnimParam>))]
public sealed record AnimParam(string name = "", int times = 1) : ITextRecord<AnimParam>
{
    public static AnimParam? Parse(string text) => Cells.Read(text) is { } cell ? new(cell.Name, cell.Times) : null;

    public override string ToString() => $"{name}*{times}";
}

/// <summary>Taps on one kind of building: its id, or "2041*3" for three of them.</summary>
[JsonConverter(typeof(TextConverter<TriggerItem>))]
public sealed record TriggerItem(string id = "", int times = 1) : ITextRecord<TriggerItem>
{
    public static TriggerItem? Parse(string text) => Cells.Read(text) is { } cell ? new(cell.Name, cell.Times) : null;

    public override string ToString() => $"{id}*{times}";
}

/// <summary>How a table asks for a sound: "door", "door*3" (three times) or "rain*0*60" (without end, at 60 percent).</summary>
[JsonConverter(typeof(TextConverter<AudioParam>))]
public sealed record AudioParam(string name = "", int times = 1, int volume = 100) : ITextRecord<AudioParam>
{
    public static AudioParam? Parse(string text)
    {
        string[] parts = text.Split('*');
        return parts[0] == "" ? null : new(parts[0], Number(1, 1), Number(2, 100));

        int Number(int part, int otherwise) => parts.Length > part ? int.Parse(parts[part], CultureInfo.InvariantCulture) : otherwise;
    }

    public override string ToString() => $"{name}*{times}*{volume}";
}

/// <summary>Cells of tables that say a name and how often: NAME*TIMES.</summary>
static class Cells
{
    /// <summary>Splits a cell into the name before the first star and the number after it; null if there is no name.</summary>
    public static (string Name, int Times)? Read(string text) => text.Split('*') switch
    {
        ["", ..] => null,
        [var name] => (name, 1),
        [var name, var times, ..] => (name, int.Parse(times, CultureInfo.InvariantCulture)),
        _ => null
    };
}
