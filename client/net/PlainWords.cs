namespace Town;

/// <summary>What players write is shown as they wrote it: marks for colours and sizes in a name or a message mean nothing. Everything that the game server says passes here.</summary>
static class PlainWords
{
    /// <summary>Members that hold what somebody typed. All other texts are written by the game.</summary>
    static readonly HashSet<string> Typed = ["name", "guildName", "content", "msg", "desc", "message", "notice", "inviteDesc", "memberName"];

    /// <summary>An opening bracket with nothing behind it begins no mark.</summary>
    const string BRACKET = "<", SAFE = "<\u200B";

    public static void In(JObject body)
    {
        foreach (var member in body.Descendants().OfType<JProperty>())
            if (member.Value.Type == JTokenType.String && Typed.Contains(member.Name) && (string)member.Value! is var text && text.Contains(BRACKET)) member.Value = Make(text);
    }

    public static string Make(string typed) => AsTyped(typed).Replace(BRACKET, SAFE);

    /// <summary>To be written on.</summary>
    public static string AsTyped(string plain) => plain.Replace(SAFE, BRACKET);
}
