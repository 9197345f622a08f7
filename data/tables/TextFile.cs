namespace Town;

/// <summary>The file with all texts of a language, by key. The packer writes one for each language.</summary>
public static class TextFile
{
    static readonly Dictionary<LanguageEnum, string> Names = new()
    {
        [LanguageEnum.en] = "English",
        [LanguageEnum.de] = "German",
        [LanguageEnum.es] = "Spanish",
        [LanguageEnum.fr] = "French",
        [LanguageEnum.ja] = "Japanese",
        [LanguageEnum.it] = "Italian",
        [LanguageEnum.ko] = "Korean",
        [LanguageEnum.pt] = "Portuguese",
        [LanguageEnum.ru] = "Russian",
        [LanguageEnum.zh] = "Chinese"
    };

    /// <summary>The path of a language's file in the content; null for a language without one.</summary>
    public static string? Of(LanguageEnum language) =>
        Names.TryGetValue(language, out string? name) ? $"Template/Language_{name}.json" : null;

    /// <summary>
    /// Reads the texts of a file line by line, without parsing JSON: each entry has one line for its id and one for its text.
    /// Only quotes and line breaks are escaped in such a file.
    /// </summary>
    /// <param name="beginning">Only texts whose keys begin like this are read.</param>
    public static Dictionary<string, string> Read(string file, string beginning = "")
    {
        var texts = new Dictionary<string, string>();
        string? id = null;
        foreach (var range in file.AsSpan().Split('\n'))
        {
            var line = file.AsSpan(range).TrimEnd('\r');
            if (Between(line, "\"id\":\"", "\",") is { } key) id = key.StartsWith(beginning, StringComparison.Ordinal) ? key : null;
            else if (id is not null && Between(line, "\"str\":\"", "\"") is { } text)
            {
                texts[id] = text.Replace("\\\"", "\"").Replace("\\n", "\n");
                id = null;
            }
        }
        return texts;
    }

    static string? Between(ReadOnlySpan<char> line, string start, string end)
    {
        int at = line.IndexOf(start);
        if (at < 0) return null;
        line = line[(at + start.Length)..];
        return line.EndsWith(end) ? line[..^end.Length].ToString() : null;
    }
}
