namespace Town;

/// <summary>Escapes texts by players, so that they are shown as they were typed: tags for colours and sizes have no effect in names and
/// messages. Everything that the game server sends passes through here.</summary>
static class PlainWords
{
    /// <summary>Members that hold what somebody typed. All other texts are written by the game.</summary>
    static readonly HashSet<string> Typed =
        ["name", "nameList", "guildName", "content", "msg", "desc", "message", "notice", "inviteDesc", "memberName"];

    /// <summary>A bracket that is followed by a zero-width space doesn't begin a tag.</summary>
    const string BRACKET = "<", SAFE = "<\u200B";

    public static void In(JObject body)
    {
        foreach (var text in body.Descendants().OfType<JValue>())
            if (text.Type == JTokenType.String && Typed.Contains(NameOf(text)) && ((string)text!).Contains(BRACKET))
                text.Value = Make((string)text!);
    }

    /// <summary>The name of the member that holds a text. Texts in a list have the name of the list.</summary>
    static string NameOf(JToken text) => (text.Parent as JProperty ?? text.Parent?.Parent as JProperty)?.Name ?? "";

    public static string Make(string typed) => AsTyped(typed).Replace(BRACKET, SAFE);

    /// <summary>The text as the player typed it, so that it can be edited.</summary>
    public static string AsTyped(string plain) => plain.Replace(SAFE, BRACKET);
}
