using System.Text;

namespace Town;

/// <summary>A signature, which shows that somebody knows the testers' key without sending it.</summary>
public static class TesterSign
{
    public const int KEY_LENGTH = 32;

    /// <summary>Seconds for which a signed request can be used.</summary>
    public const int LASTS = 60;

    /// <param name="key">32 lower-case hexadecimal digits.</param>
    public static string Of(string op, int ts, string key) => Digest(op + Digest($"{ts}{key}"));

    public static bool IsKey(string key) => key.Length == KEY_LENGTH && key.All(char.IsAsciiHexDigitLower);

    static string Digest(string text) => FileItem.Digest(Encoding.UTF8.GetBytes(text));
}
