namespace Town;

/// <summary>What players write is shown as they wrote it: marks for colours and sizes in a name or a message mean nothing. Everything that
/// the game server says passes here.</summary>
static class PlainWords
{
    /// <summary>Members that hold what somebody typed. All other texts are written by the game.</summary>
    static readonly HashSet<string> Typed =
        ["name", "nameList", "guildName", "content", "msg", "desc", "message", "notice", "inviteDesc", "memberName"];

    /// <summary>An opening bracket with nothing behind it begins no mark.</summary>
    const string BRACKET = "<", SAFE = "<\u200B";

    public static void In(JObject body)
    {
        foreach (var text in body.Descendants().OfType<JValue>())
            if (text.Type == JTokenType.String && Typed.Contains(NameOf(text)) && ((string)text!).Contains(BRACKET))
                text.Value = Make((string)text!);
    }

    /// <summary>What stands in a list is called as the list.</summary>
    static string NameOf(JToken text) => (text.Parent as JProperty ?? text.Parent?.Parent as JProperty)?.Name ?? "";

    public static string Make(string typed) => AsTyped(typed).Replace(BRACKET, SAFE);

    /// <summary>To be written on.</summary>
    public static string AsTyped(string plain) => plain.Replace(SAFE, BRACKET);
}
