namespace Town.Server;

/// <summary>What the server itself says to players, each in his language: the texts whose keys begin with "server.".</summary>
public sealed class Speech(string content)
{
    readonly Dictionary<LanguageEnum, Dictionary<string, string>> _texts = [];

    public string Say(LanguageEnum language, string key) => TextsOf(language).GetValueOrDefault(key, key);

    /// <summary>One of all whose keys begin so, counted around.</summary>
    public string SayOne(LanguageEnum language, string beginning, int which)
    {
        string[] texts = [.. TextsOf(language).Where(text => text.Key.StartsWith(beginning, StringComparison.Ordinal))
            .Select(static text => text.Value)];
        return texts.Length == 0 ? beginning : texts[which % texts.Length];
    }

    Dictionary<string, string> TextsOf(LanguageEnum language)
    {
        if (_texts.TryGetValue(language, out var known)) return known;
        string file = Path.Combine(content, TextFile.Of(language) ?? TextFile.Of(LanguageEnum.en)!);
        return _texts[language] = File.Exists(file) ? TextFile.Read(File.ReadAllText(file), "server.") : [];
    }
}
