namespace Town.Server;

/// <summary>Players of one town may have different languages. The server keeps the names of the people and guilds that it makes up, and what
/// they say, in one of them; this puts them into that of whoever reads them.</summary>
sealed class Interpreter(World world)
{
    readonly Lazy<Dictionary<string, Func<LanguageEnum, string>>> _phrases = new(() =>
    {
        var phrases = new Dictionary<string, Func<LanguageEnum, string>>();
        foreach (var (key, text) in world.Speech.InAllLanguages("server.circle."))
            phrases.TryAdd(text, language => world.Speech.Text(language, key));
        foreach (var (english, chinese) in Townspeople.AllNames.Concat(FarGuilds.AllNames))
            foreach (string name in (string[])[english, chinese])
                phrases.TryAdd(name, language => language == LanguageEnum.zh ? chinese : english);
        return phrases;
    });

    /// <summary>Returns a name or saying in the player's language, and any other text as it is. A player may have such a name, too: that is
    /// never changed.</summary>
    public string For(Account reader, string text) =>
        _phrases.Value.TryGetValue(text, out var phrase) && phrase(reader.Language) is var own && own != text
            && !world.Players.Any(player => player.Record.name == text)
            ? own
            : text;

    /// <summary>Changes all names and sayings in a message.</summary>
    public void Translate(JObject message, Account reader)
    {
        foreach (var value in message.Descendants().OfType<JValue>())
            if (value.Value is string text) value.Value = For(reader, text);
    }
}
