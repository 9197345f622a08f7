/*
 * Turns a JSON array into colours for Json.NET: ReadJson passes each plain value as text to Parse,
 * while a nested array or object throws.
 */
using System.Globalization;
using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Town;

/// <summary>Reads a list of "RRGGBBAA" as red, green, blue and alpha from 0 to 1. Missing or invalid parts count as 1.</summary>
public sealed class ColorsConverter : JsonConverter<List<Vector4>>
{
    public override List<Vector4> ReadJson(JsonReader reader, Type objectType, List<Vector4>? existingValue, bool hasExistingValue,
            JsonSerializer serializer) =>
        [.. JArray.Load(reader).Select(static element =>
            element is JValue value ? Parse($"{value.Value}") : throw new JsonSerializationException($"{element.Path} isn't a colour"))];

    /// <summary>
    /// With false here, Json.NET writes such lists in its default way and doesn't call WriteJson.
    /// </summary>
    public override bool CanWrite => false;

    public override void WriteJson(JsonWriter writer, List<Vector4>? value, JsonSerializer serializer) => throw new NotSupportedException();

    static Vector4 Parse(string text)
    {
        // Padding keeps the slices below in range: "FF8000" becomes "FF8000FF", so alpha is 1, and
        // a JSON null becomes opaque white.
        string digits = text.PadRight(8, 'F');
        return new(Part(0), Part(1), Part(2), Part(3));

        float Part(int i) =>
            byte.TryParse(digits.AsSpan(i * 2, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out byte part) ? part / 255f : 1;
    }
}
