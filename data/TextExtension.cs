using System.Globalization;

namespace Town;

/// <summary>Reading what tables and replies write as text.</summary>
public static class TextExtension
{
    /// <summary>Ids are numbers written as text. What is no number is 0.</summary>
    public static int ToInt(this string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>How wide a text is for the limits of names: wide signs count twice.</summary>
    public static int DisplayWidth(this string text) =>
        text.Sum(static c => c is >= '\u0800' and <= '\u9FA5' or >= '\uAC00' and <= '\uD7FF' ? 2 : 1);

    /// <summary>"bundle|name" as a picture; null for anything else.</summary>
    public static string[]? AsPicture(this string? text) =>
        text?.Split('|', StringSplitOptions.TrimEntries) is [var bundle, var name, ..] ? [bundle, name] : null;
}
