using System.Globalization;
using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Town;

/// <summary>A cell that joins a name and numbers with stars: "jump*3".</summary>
public interface IStarredCell<T>
{
    /// <param name="parts">What stands between the stars; the name comes first.</param>
    static abstract T Parse(string[] parts);

    static int Number(string[] parts, int at, int otherwise) => at < parts.Length ? int.Parse(parts[at], CultureInfo.InvariantCulture) : otherwise;
}

/// <summary>A cell without a name is none.</summary>
public sealed class StarredCellConverter<T> : JsonConverter<T> where T : class, IStarredCell<T>
{
    public override T? ReadJson(JsonReader reader, Type objectType, T? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        Convert.ToString(reader.Value, CultureInfo.InvariantCulture)?.Split('*') is [not "", ..] and var parts ? T.Parse(parts) : null;

    public override void WriteJson(JsonWriter writer, T? value, JsonSerializer serializer) => writer.WriteValue(value?.ToString());
}

/// <summary>An animation and how often it plays.</summary>
[JsonConverter(typeof(StarredCellConverter<AnimParam>))]
public sealed class AnimParam : IStarredCell<AnimParam>
{
    public string name = "";
    public int times = 1;

    public static AnimParam Parse(string[] parts) => new() { name = parts[0], times = IStarredCell<AnimParam>.Number(parts, 1, 1) };

    public override string ToString() => $"{name}*{times}";
}

/// <summary>A sound, how often it plays and how loud, in percent.</summary>
[JsonConverter(typeof(StarredCellConverter<AudioParam>))]
public sealed class AudioParam : IStarredCell<AudioParam>
{
    public string name = "";
    public int times = 1, volume = 100;

    public static AudioParam Parse(string[] parts) => new()
    {
        name = parts[0],
        times = IStarredCell<AudioParam>.Number(parts, 1, 1),
        volume = IStarredCell<AudioParam>.Number(parts, 2, 100)
    };

    public override string ToString() => $"{name}*{times}*{volume}";
}

/// <summary>Taps on one kind of building, and how many.</summary>
[JsonConverter(typeof(StarredCellConverter<TriggerItem>))]
public sealed class TriggerItem : IStarredCell<TriggerItem>
{
    public string id = "";
    public int times = 1;

    public static TriggerItem Parse(string[] parts) => new() { id = parts[0], times = IStarredCell<TriggerItem>.Number(parts, 1, 1) };

    public override string ToString() => $"{id}*{times}";
}

/// <summary>Colours as "RRGGBBAA". What is missing or makes no sense is 255.</summary>
public sealed class ColorsConverter : JsonConverter<Vector4[]>
{
    public override Vector4[] ReadJson(JsonReader reader, Type objectType, Vector4[]? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        [.. JArray.Load(reader).Select(static cell => ParseColor((string?)cell ?? ""))];

    public override void WriteJson(JsonWriter writer, Vector4[]? value, JsonSerializer serializer) => throw new NotSupportedException();

    static Vector4 ParseColor(string text)
    {
        text = text.PadRight(8, 'F');
        return new Vector4(Channel(0), Channel(2), Channel(4), Channel(6)) / 255;

        float Channel(int at) => byte.TryParse(text.AsSpan(at, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out byte value) ? value : 255;
    }
}
