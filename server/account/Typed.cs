using System.Globalization;
using System.Text;

namespace Town.Server;

/// <summary>What players type and others read.</summary>
static class Typed
{
    /// <summary>The same without blanks around it and without signs that nobody sees. Refuses what doesn't fit.</summary>
    /// <param name="most">How wide it may be.</param>
    /// <param name="hasLines">Whether it may have more than one. What has one is a name, and everybody must be able to read it.</param>
    public static string Fitting(string text, int most, bool hasLines = false)
    {
        text = string.Concat(text.EnumerateRunes().Where(static sign => !IsUnseen(sign))).Trim();
        if (text.EnumerateRunes().All(IsBlank)) text = "";
        return text.DisplayWidth() <= most && (hasLines || !text.EnumerateRunes().Any(IsFaceless))
                && !text.Any(sign => char.IsControl(sign) && !(hasLines && sign == '\n')
                    || char.GetUnicodeCategory(sign) is UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator)
            ? text
            : throw new RefusedException(ErrorCodes.BAD_NAME);
    }

    /// <summary>It only guides others, or no font has it. The last ones: a headless note, the frame of a key, colours of skin.</summary>
    static bool IsUnseen(Rune sign) =>
        Rune.GetUnicodeCategory(sign) is UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned
        || sign.Value is 0x1D159 or 0x20E3 or >= 0x1F3FB and <= 0x1F3FF;

    /// <summary>No font of the game has these scripts, nor what 16 bits can't hold, but for emoji.</summary>
    static bool IsFaceless(Rune sign) =>
        sign.Value is >= 0x530 and < 0x1100 or >= 0x1200 and < 0x1E00 or >= 0xA000 and < 0xAC00 or >= 0xFB00 and < 0xFE00
            or >= 0xFFF0 and < 0x1F000 or >= 0x1FB00;

    /// <summary>Some letters and signs are empty, and accents need something to stand on.</summary>
    static bool IsBlank(Rune sign) =>
        sign.Value is 0x115F or 0x1160 or 0x3164 or 0xFFA0 or 0x2800 || Rune.IsWhiteSpace(sign)
        || Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
}
