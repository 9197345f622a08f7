using System.Globalization;

namespace Town;

/// <summary>Reads what tables and replies write as text.</summary>
public static class TextExtension
{
    /// <summary>Reads a number written as text, as ids are. Anything else gives 0.</summary>
    public static int ToInt(this string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>The width of a text, as the limits of names count it: wide characters count twice.</summary>
    public static int DisplayWidth(this string text) =>
        text.Sum(static c => c is (>= '\u0800' and <= '\u9FA5') or (>= '\uAC00' and <= '\uD7FF') ? 2 : 1);

    /// <summary>Splits "bundle|name", which stands for a picture, into its two parts; null for anything else.</summary>
    public static string[]? AsPicture(this string? text) =>
        text?.Split('|', StringSplitOptions.TrimEntries) is [var bundle, var name, ..] ? [bundle, name] : null;
}
