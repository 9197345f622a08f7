using System.Text;
using System.Text.RegularExpressions;
using Town.Art;

namespace Town.Pack;

/// <summary>Texts: the lines of every <c>text.tsv</c> (key, English, Chinese) become one file for each language.</summary>
sealed partial class TextStep : IStep
{
    static readonly string[] Languages = ["English", "Chinese"];

    public IEnumerable<Job> Plan(Source source)
    {
        var texts = new SortedDictionary<string, string[]>(StringComparer.Ordinal);
        var places = new Dictionary<string, string>();
        foreach (string file in source.Files.Where(file => file.EndsWith("/text.tsv", StringComparison.Ordinal)))
        {
            string[] lines = source.Text(file).Split('\n');
            for (int i = 0; i < lines.Length; i++)
            {
                if (lines[i].Trim() is "" or ['#', ..]) continue;
                string place = $"{file}:{i + 1}";
                string[] parts = lines[i].TrimEnd('\r').Split('\t');
                if (parts.Length != Languages.Length + 1 || parts.Contains("")) source.Problem(place, $"\"{parts[0]}\" needs an English and a Chinese text, separated by tabs");
                else if (places.TryAdd(parts[0], place)) texts[parts[0]] = parts[1..];
                else source.Problem(place, $"the key {parts[0]} is taken, see {places[parts[0]]}");
            }
        }
        foreach (var (key, english, chinese, place) in source.Stories.Texts)
            if (places.TryAdd(key, place)) texts[key] = [english, chinese];
            else source.Problem(place, $"the key {key} is taken, see {places[key]}");
        foreach (string file in source.In("tables", ".json").Concat(source.In("windows", ".xml")).Concat(source.Code))
            foreach (Match use in (file.EndsWith(".cs", StringComparison.Ordinal) ? CodeUse() : Use()).Matches(source.Text(file)))
                if (use.Groups["key"] is var key && !texts.ContainsKey(key.Value))
                    source.Problem($"{file}:{source.Text(file).AsSpan(0, key.Index).Count('\n') + 1}", $"there is no text \"{key.Value}\"");
        foreach (string orders in (string[])["OrderBoardTemplate", "OrderMapTemplate"])
            foreach (var (id, order) in source.Tables[orders])
                if (!texts.ContainsKey($"order.text.{id}")) source.Problem(order.Place, $"there is no text \"order.text.{id}\"");
        for (int i = 0; i < Languages.Length; i++)
        {
            byte[] content = Write(texts.Select(text => (text.Key, text.Value[i])));
            yield return new($"Template/Language_{Languages[i]}.json", Cache.Mark(content), () => content);
        }
    }

    /// <summary>Where a row or a window names a text. Keys have dots; whatever else stands there is shown as it is.</summary>
    [GeneratedRegex("""(name|desc|title|text|hint)\w*"?\s*[:=]\s*"(?<key>[a-z]\w*(\.\w+)+)["]""", RegexOptions.IgnoreCase)]
    private static partial Regex Use();

    [GeneratedRegex("""\bI18n\("(?<key>[a-z]\w*(\.\w+)+)["]""", RegexOptions.IgnoreCase)]
    private static partial Regex CodeUse();

    /// <summary>The client scans these lines instead of parsing JSON, so they must look exactly like this.</summary>
    static byte[] Write(IEnumerable<(string Key, string Text)> texts)
    {
        var file = new StringBuilder("[\r\n");
        foreach (var (key, text) in texts) file.Append($"{{\r\n\"id\":\"{key}\",\r\n\"str\":\"{text.Replace("\"", "\\\"")}\"\r\n}},\r\n");
        if (file.Length > 3) file.Remove(file.Length - 3, 1); // no comma after the last
        return Encoding.UTF8.GetBytes(file.Append(']').ToString());
    }
}
