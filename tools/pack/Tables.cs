/*
 * Joins the JSON files of the features into tables in memory and writes each out again with its
 * picture names resolved. The constructor reads the files through the source, so Source must have
 * listed its files before it creates this. Other code can add rows by Add and look them up by the
 * indexer; Write turns a table into bytes and asks BundleOf for the bundle of each picture. Taken
 * ids, broken JSON and unknown pictures become problems of the source, and work goes on.
 */
using System.Text;
using System.Text.Json;

namespace Town.Pack;

/// <summary>
/// The tables of the game, each joined from the rows that the features bring in <c>content/*/tables/NAME.json</c>. A row's key is its id;
/// "@item-bread" stands for the picture of that name, as the pair of its bundle and its name; "@item-bread|" for both in one text.
/// </summary>
sealed class Tables
{
    readonly SortedDictionary<string, Dictionary<string, Row>> _all = new(StringComparer.Ordinal);
    readonly Source _source;

    public sealed record Row(string Place, JsonElement Json)
    {
        /// <summary>
        /// A missing field gives "", and a number gives its digits. The row itself must be a JSON
        /// object, or TryGetProperty throws.
        /// </summary>
        public string Text(string field) => Json.TryGetProperty(field, out var value) ? value.ToString() : "";

        /// <summary>
        /// Takes 12 and "12" alike. What is missing, has a fraction or overflows an int counts as
        /// 0, so callers can't tell these from a real 0.
        /// </summary>
        public int Number(string field) =>
            Json.TryGetProperty(field, out var value) && int.TryParse(value.ToString(), out int number) ? number : 0;
    }

    public Tables(Source source)
    {
        _source = source;
        foreach (string file in source.In("tables", ".json"))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            // Files of the same name in different features share one table.
            if (!_all.TryGetValue(name, out var table)) _all[name] = table = [];
            // Rows read before a mistake stay in the table. LineNumber counts from 0, hence the 1;
            // the message repeats the position at its end, which the split cuts off.
            try { Read(file, Encoding.UTF8.GetBytes(source.Text(file)), table); }
            catch (JsonException failure) { source.Problem($"{file}:{failure.LineNumber + 1}", failure.Message.Split(" LineNumber:")[0]); }
        }
        Sold = this["MapBuildingTemplate"].Values
            .Where(static row => row.Number("tag") is >= QMConfig.BUILD_TAG_ANIM and <= QMConfig.BUILD_TAG_FENCE)
            .Select(static row => row.Text("icon").TrimStart('@')).ToHashSet();
    }

    /// <summary>The pictures of what the building shop sells.</summary>
    public HashSet<string> Sold { get; }

    /// <summary>Adds a row that is not written as JSON.</summary>
    public void Add(string name, string id, string place, JsonElement row)
    {
        // The first row with an id stays; a second one is only reported, with the place of the
        // first.
        if (!_all.TryGetValue(name, out var table)) _all[name] = table = [];
        if (!table.TryAdd(id, new(place, row))) _source.Problem(place, $"the id {id} is taken, see {table[id].Place}");
    }

    public IEnumerable<string> Names => _all.Keys;

    /// <summary>
    /// An unknown name gives an empty table, which is not stored, so asking for it doesn't add to
    /// Names.
    /// </summary>
    public IReadOnlyDictionary<string, Row> this[string name] => _all.GetValueOrDefault(name) ?? [];

    void Read(string file, byte[] json, Dictionary<string, Row> table)
    {
        var reader = new Utf8JsonReader(json, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        int line = 1, counted = 0;
        // Steps over the opening brace, so that the loop starts at the first id.
        reader.Read();
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            line += json.AsSpan(counted, (int)reader.TokenStartIndex - counted).Count((byte)'\n');
            counted = (int)reader.TokenStartIndex;
            string id = reader.GetString()!, place = $"{file}:{line}";
            reader.Read();
            // ParseValue leaves the reader at the last token of the value; the next Read then
            // finds another id, or the closing brace, which ends the loop.
            var row = new Row(place, JsonElement.ParseValue(ref reader));
            if (!table.TryAdd(id, row)) _source.Problem(place, $"the id {id} is taken, see {table[id].Place}");
        }
    }

    /// <summary>The table as the client reads it.</summary>
    public byte[] Write(string name)
    {
        using var stream = new MemoryStream();
        // The writer must be disposed before ToArray, since that flushes what it still holds to
        // the stream.
        using (var writer = new Utf8JsonWriter(stream,
            new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            writer.WriteStartObject();
            foreach (var (id, row) in this[name])
            {
                writer.WriteStartObject(id);
                // The key becomes the field "id" unless the row brings its own.
                if (!row.Json.TryGetProperty("id", out _)) writer.WriteString("id", id);
                foreach (var field in row.Json.EnumerateObject())
                {
                    writer.WritePropertyName(field.Name);
                    Write(writer, row.Place, field.Value);
                }
                writer.WriteEndObject();
            }
            writer.WriteEndObject();
        }
        return stream.ToArray();
    }

    /// <summary>Writes one value. Pictures may also stand deeper in a row.</summary>
    void Write(Utf8JsonWriter writer, string place, JsonElement value)
    {
        switch (value.ValueKind)
        {
            case JsonValueKind.String when value.GetString() is ['@', .. var picture, '|']:
                writer.WriteStringValue($"{BundleOf(place, picture)}|{picture}");
                break;
            case JsonValueKind.String when value.GetString() is ['@', .. var picture]:
                writer.WriteStartArray();
                writer.WriteStringValue(BundleOf(place, picture));
                writer.WriteStringValue(picture);
                writer.WriteEndArray();
                break;
            case JsonValueKind.Object:
                writer.WriteStartObject();
                foreach (var field in value.EnumerateObject())
                {
                    writer.WritePropertyName(field.Name);
                    Write(writer, place, field.Value);
                }
                writer.WriteEndObject();
                break;
            // Only an array with an object directly in it is gone through; others are copied as
            // they are, with a "@" text in them left as text.
            case JsonValueKind.Array when value.EnumerateArray().Any(static element => element.ValueKind == JsonValueKind.Object):
                writer.WriteStartArray();
                foreach (var element in value.EnumerateArray()) Write(writer, place, element);
                writer.WriteEndArray();
                break;
            default:
                value.WriteTo(writer);
                break;
        }
    }

    string BundleOf(string place, string picture)
    {
        if (_source.Recipes.Has(picture)) return PictureStep.BundleOf(_source.Recipes[picture], _source);
        // The problem is noted and "" returned, so that the rest of the table is still written and
        // further unknown pictures are found in the same run.
        _source.Problem(place, $"there is no picture \"{picture}\"");
        return "";
    }
}
