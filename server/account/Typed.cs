using System.Globalization;

namespace Town.Server;

/// <summary>What players type and others read.</summary>
static class Typed
{
    /// <summary>The same without blanks around it and without signs that nobody sees. Refuses what doesn't fit.</summary>
    /// <param name="most">How wide it may be.</param>
    /// <param name="hasLines">Whether it may have more than one.</param>
    public static string Fitting(string text, int most, bool hasLines = false)
    {
        text = string.Concat(text.Where(static sign => char.GetUnicodeCategory(sign) != UnicodeCategory.Format)).Trim();
        return text.DisplayWidth() <= most && !text.Any(sign => char.IsControl(sign) && !(hasLines && sign == '\n') || char.GetUnicodeCategory(sign) is UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator)
            ? text
            : throw new RefusedException(ErrorCodes.BAD_NAME);
    }
}
