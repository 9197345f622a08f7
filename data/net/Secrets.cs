using System.Text.RegularExpressions;

namespace Town;

/// <summary>Redaction: keeps log-in keys, tickets, passwords and the numbers of identity cards out of the log.</summary>
public static partial class Secrets
{
    /// <summary>Returns the text with the values of such members removed, also where they are in JSON text inside JSON.</summary>
    public static string Hide(string json) => Quoted().Replace(Plain().Replace(json, "$1\"\""), "$1\\\"\\\"");

    [GeneratedRegex("""("(?:key|ticket|password|idnumber)"\s*:\s*)(?:"(?:[^"\\]|\\.)*"|[-\w.]+)""")]
    private static partial Regex Plain();

    // One level down every quote has a backslash, and every backslash has another.
    [GeneratedRegex("""(\\"(?:key|ticket|password|idnumber)\\"\s*:\s*)(?:\\"(?:[^"\\]|\\\\(?:\\.|[^\\]))*\\"|[-\w.]+)""")]
    private static partial Regex Quoted();
}
