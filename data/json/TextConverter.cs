using Newtonsoft.Json;

namespace Town;

/// <summary>A small record that tables write as one text, its parts joined by "*".</summary>
public interface ITextRecord<T> where T : class, ITextRecord<T>
{
    /// <summary>Null when the first part is empty.</summary>
    static abstract T? Parse(string text);
}

/// <summary>Reads and writes an <see cref="ITextRecord{T}"/> wherever it occurs.</summary>
public sealed class TextConverter<T> : JsonConverter<T> where T : class, ITextRecord<T>
{
    public override T? ReadJson(JsonReader reader, Type objectType, T? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        reader.Value is { } value ? T.Parse($"{value}") : null;

    public override void WriteJson(JsonWriter writer, T? value, JsonSerializer serializer) => writer.WriteValue(value?.ToString());
}
