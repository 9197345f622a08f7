using System.Text;
using System.Text.RegularExpressions;
using Town.Art;

namespace Town.Pack;

/// <summary>
/// Texts: the lines of every <c>text.tsv</c> (key, English, Chinese) become a file for each of the two languages. All other languages
/// have files of their own in <c>content/languages</c> (key, English, translation). A text that is missing there, or whose English has
/// changed since, stays English.
/// </summary>
sealed partial class TextStep : IStep
{
    static readonly string[] Languages = ["English", "Chinese"];

    public IEnumerable<Job> Plan(Source source)
    {
        var texts = Read(source);
        for (int i = 0; i < Languages.Length; i++) yield return Write(Languages[i], texts.Select(text => (text.Key, text.Value[i])));
        foreach (string file in source.In("languages", ".tsv"))
        {
            var translated = Translate(source, file, texts);
            string language = Path.GetFileNameWithoutExtension(file);
            if (translated.Count(static text => text.Translation is null) is > 0 and var waiting) source.Waiting[language] = waiting;
            yield return Write(language, translated.Select(static text => (text.Key, text.Translation ?? text.English)));
        }
    }

    /// <summary>The lines of a language's file as they should be now. What waits for a translation stands at their end,
    /// below a note of what it was before.</summary>
    public static List<string> Lines(Source source, string file)
    {
        List<string> lines = [], waiting = [];
        foreach (var (key, english, translation, before) in Translate(source, file, Read(source)))
        {
            if (translation is null && before is not null) waiting.Add($"#{before}");
            (translation is null ? waiting : lines).Add($"{key}\t{english}\t{translation}");
        }
        return [.. lines, .. waiting];
    }

    /// <summary>All texts in this language; those that wait for a translation have none. A line of a story that has moved is found by its
    /// English words, unless they mean two things: then there are two Chinese texts for them.</summary>
    static List<(string Key, string English, string? Translation, string? Before)> Translate(Source source, string file,
        SortedDictionary<string, string[]> texts)
    {
        Dictionary<(string, string), string> known = [];
        Dictionary<string, string> byWords = [], before = [];
        foreach (var (i, line) in source.Text(file).Split('\n').Index())
        {
            string text = line.TrimStart('#').TrimEnd('\r');
            if (text.Trim() == "") continue;
            string[] parts = text.Split('\t');
            // Translators may leave out the English text.
            string? english = parts.Length == 3 ? parts[1] : parts.Length == 2 ? texts.GetValueOrDefault(parts[0])?[0] : null;
            string key = parts[0];
            string translation = parts[^1];
            if (english is null && line[0] != '#')
                source.Problem($"{file}:{i + 1}", "a line needs a key, the English text and its translation, separated by tabs");
            if (english is null || translation == "") continue;
            before[key] = text;
            if (line[0] == '#') continue;
            if (!Marks(english).SequenceEqual(Marks(translation)))
                source.Problem($"{file}:{i + 1}", $"\"{key}\" needs the same {{0}} and <color> as the English text");
            else known[(key, english)] = byWords[english] = translation;
        }
        var meanings = texts.Values.ToLookup(static text => text[0], static text => text[1]);
        return [.. texts.Select(text => (text.Key, text.Value[0], Find(text.Key, text.Value[0]), before.GetValueOrDefault(text.Key)))];

        string? Find(string key, string english) => known.GetValueOrDefault((key, english))
            ?? (meanings[english].Distinct().Count() == 1 ? byWords.GetValueOrDefault(english) : null);

        static IEnumerable<string> Marks(string text) =>
            Mark().Matches(text).Select(static mark => mark.Value).Order(StringComparer.Ordinal);
    }

    static SortedDictionary<string, string[]> Read(Source source)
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
                if (parts.Length != Languages.Length + 1 || parts.Contains(""))
                    source.Problem(place, $"\"{parts[0]}\" needs an English and a Chinese text, separated by tabs");
                else if (places.TryAdd(parts[0], place)) texts[parts[0]] = parts[1..];
                else source.Problem(place, $"the key {parts[0]} is taken, see {places[parts[0]]}");
            }
        }
        foreach (var (key, english, chinese, place) in source.Stories.Texts)
            if (places.TryAdd(key, place)) texts[key] = [english, chinese];
            else source.Problem(place, $"the key {key} is taken, see {places[key]}");
        CheckUses(source, texts);
        foreach (string orders in (string[])["OrderBoardTemplate", "OrderMapTemplate"])
            foreach (var (id, order) in source.Tables[orders])
                if (!texts.ContainsKey($"order.text.{id}")) source.Problem(order.Place, $"there is no text \"order.text.{id}\"");
        return texts;
    }

    /// <summary>How the texts begin that the code asks for. Whatever else has dots there, such as "map.items", may be anything.</summary>
    static readonly string[] InCode = ["ui.", "button.", "btn.", "tips.", "server."];

    /// <summary>Finds texts that a row, a window or the code asks for, but nobody has written. Whatever begins like a key must be one, or
    /// name a setting or a page of the help.</summary>
    static void CheckUses(Source source, SortedDictionary<string, string[]> texts)
    {
        var topics = texts.Keys.Select(TopicOf).Where(static topic => topic != "").ToHashSet();
        var others = source.Tables["HelpItemTemplate"].Values.Select(static page => page.Text("viewId"))
            .Concat(source.Tables["ModuleConfig"].Keys).ToHashSet();
        foreach (string file in source.In("tables", ".json").Concat(source.In("windows", ".xml")).Concat(source.Code))
            foreach (Match use in Use().Matches(source.Text(file)))
            {
                string key = use.Groups["key"].Value;
                bool isAsked = use.Groups["asked"].Success || file.EndsWith("/CommonTexts.cs", StringComparison.Ordinal);
                bool isKey = file.EndsWith(".cs", StringComparison.Ordinal) ? InCode.Contains(TopicOf(key)) : topics.Contains(TopicOf(key));
                if (!isAsked && !isKey) continue;
                bool isWhole = !use.Groups["more"].Success && key[^1] != '.';
                if (isWhole ? texts.ContainsKey(key) || others.Contains(key)
                        : texts.Keys.Any(text => text.StartsWith(key, StringComparison.Ordinal)))
                    continue;
                int line = source.Text(file).AsSpan(0, use.Groups["key"].Index).Count('\n') + 1;
                source.Problem($"{file}:{line}", $"there is no text \"{key}\"");
            }

        static string TopicOf(string key) => key[..(key.IndexOf('.', StringComparison.Ordinal) + 1)];
    }

    /// <summary>What must be in a translation as it is in the English text.</summary>
    [GeneratedRegex(@"\{[^{}]*\}|</?(color|size)[^>]*>")]
    private static partial Regex Mark();

    /// <summary>A word, or the beginning of one. Left out are ids, names of columns and files, and the names by which messages on the
    /// screen know each other: a colour follows them.</summary>
    [GeneratedRegex("""
        ( (?<= (?<asked> (I18n | ShowStaticTipsWithId) \( \$? ) )
        | (?<= (?<asked> \b (Say | Text) \( | (?i: name | desc | title | text | hint) \w* (":\s? | =) ) ) (?= "[A-Za-z]\w*\.\w )
        | (?<! "id":\s | Path\.Combine\([^"]* ) (?! "\w+\.(csv | db | json | log | lua | png | tsv | txt | xml | zip)" ) )
        " (?<key> \w+ (\.\w+)* \.?) ( (?<more> { ) | " (?! : | ,\s*"[0-9A-F]{6}") )
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Use();

    /// <summary>The client scans these lines instead of parsing JSON, so they must look exactly like this.</summary>
    static Job Write(string language, IEnumerable<(string Key, string Text)> texts)
    {
        var file = new StringBuilder("[\r\n");
        foreach (var (key, text) in texts) file.Append($"{{\r\n\"id\":\"{key}\",\r\n\"str\":\"{text.Replace("\"", "\\\"")}\"\r\n}},\r\n");
        if (file.Length > 3) file.Remove(file.Length - 3, 1); // no comma after the last
        byte[] content = Encoding.UTF8.GetBytes(file.Append(']').ToString());
        return new($"Template/Language_{language}.json", Cache.Mark(content), () => content);
    }
}
