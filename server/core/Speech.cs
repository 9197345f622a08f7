namespace Town.Server;

/// <summary>What the server itself says to players, in their own language: the texts whose keys begin with "server.".</summary>
public sealed class Speech(string content)
{
    /// <summary>The texts by file. A language without a file has the English ones.</summary>
    readonly Dictionary<string, Dictionary<string, string>> _texts = [];

    public string Text(LanguageEnum language, string key) => TextsOf(language).GetValueOrDefault(key, key);

    /// <summary>Returns one of the texts whose keys begin like this. After the last one the first follows again.</summary>
    public string OneOf(LanguageEnum language, string beginning, int which)
    {
        string[] texts = [.. TextsOf(language).Where(text => text.Key.StartsWith(beginning, StringComparison.Ordinal))
            .Select(static text => text.Value)];
        return texts.Length == 0 ? beginning : texts[which % texts.Length];
    }

    Dictionary<string, string> TextsOf(LanguageEnum language)
    {
        string file = Path.Combine(content, TextFile.Of(language) ?? TextFile.Of(LanguageEnum.en)!);
        if (_texts.TryGetValue(file, out var known)) return known;
        return _texts[file] = File.Exists(file) ? TextFile.Read(File.ReadAllText(file), "server.") : [];
    }
}
