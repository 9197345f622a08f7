namespace Town.Server;

/// <summary>What the server itself says to players, in their own language: the texts whose keys begin with "server.".</summary>
public sealed class Speech(string content)
{
    /// <summary>The texts by file. A language without a file has the English ones.</summary>
    readonly Dictionary<string, Dictionary<string, string>> _texts = [];

    public string Text(LanguageEnum language, string key) => TextsOf(language).GetValueOrDefault(key, key);

    /// <summary>Returns all texts whose keys begin like this; if there are none, the beginning itself.</summary>
    public string[] All(LanguageEnum language, string beginning) =>
        [.. TextsOf(language).Where(text => text.Key.StartsWith(beginning, StringComparison.Ordinal)).Select(static text => text.Value)
            .DefaultIfEmpty(beginning)];

    Dictionary<string, string> TextsOf(LanguageEnum language)
    {
        string file = Path.Combine(content, TextFile.Of(language) ?? TextFile.Of(LanguageEnum.en)!);
        if (_texts.TryGetValue(file, out var known)) return known;
        return _texts[file] = File.Exists(file) ? TextFile.Read(File.ReadAllText(file), "server.") : [];
    }
}
