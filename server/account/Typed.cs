using System.Globalization;
using System.Text;

namespace Town.Server;

/// <summary>Checks what players type and others read.</summary>
static class Typed
{
    /// <summary>Returns the text without surrounding blanks and invisible characters. Refuses a text that isn't allowed.</summary>
    /// <param name="most">How wide it may be. Wide characters count twice.</param>
    /// <param name="hasLines">Whether it may have several lines. If not, it is a name, and everybody must be able to read it.</param>
    public static string Fitting(string text, int most, bool hasLines = false)
    {
        text = string.Concat(text.EnumerateRunes().Where(static sign => !IsUnseen(sign))).Trim();
        if (text.EnumerateRunes().All(IsBlank)) text = "";
        if (text.DisplayWidth() > most || (!hasLines && text.EnumerateRunes().Any(IsFaceless)) || text.Any(IsForbidden))
            throw new RefusedException(ErrorCodes.BAD_NAME);
        return text;

        bool IsForbidden(char sign) =>
            (char.IsControl(sign) && !(hasLines && sign == '\n'))
            || char.GetUnicodeCategory(sign) is UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
    }

    /// <summary>Whether a character only affects others or is in no font. The last: a headless note, a key's frame, skin colours.</summary>
    static bool IsUnseen(Rune sign) =>
        Rune.GetUnicodeCategory(sign) is UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned
        || sign.Value is 0x1D159 or 0x20E3 or (>= 0x1F3FB and <= 0x1F3FF);

    /// <summary>Whether the game's fonts lack a character: some scripts, and everything beyond 16 bits but emoji.</summary>
    static bool IsFaceless(Rune sign) =>
        sign.Value is (>= 0x530 and < 0x1100) or (>= 0x1200 and < 0x1E00) or (>= 0xA000 and < 0xAC00) or (>= 0xFB00 and < 0xFE00)
            or (>= 0xFFF0 and < 0x1F000) or >= 0x1FB00;

    /// <summary>Whether a character alone shows nothing: some letters and signs are empty, and accents need a letter below them.</summary>
    static bool IsBlank(Rune sign) =>
        sign.Value is 0x115F or 0x1160 or 0x3164 or 0xFFA0 or 0x2800 || Rune.IsWhiteSpace(sign)
        || Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
}
