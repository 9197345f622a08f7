using System.Globalization;

namespace Town;

/// <summary>Reading what tables and replies write as text.</summary>
public static class TextExtension
{
    /// <summary>Ids are numbers written as text. What is no number is 0.</summary>
    public static int ToInt(this string? text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>"bundle|name" as a picture; null for anything else.</summary>
    public static string[]? AsPicture(this string? text) => text?.Split('|', StringSplitOptions.TrimEntries) is [var bundle, var name, ..] ? [bundle, name] : null;
}
