/*
 * Finds the language once, when the class is first used: a LANG that isn't empty wins, otherwise
 * SDL's first preferred locale counts.
 */
using static SDL.SDL3;

namespace Town.Engine;

/// <summary>The language set in the system, such as "de-DE"; "" if there is none.</summary>
public static unsafe class SystemLanguage
{
    /// <summary>
    /// "de_DE.UTF-8" becomes "de-DE".
    /// </summary>
    public static string First { get; } = Environment.GetEnvironmentVariable("LANG") is { Length: > 0 } set
        ? set.Replace('_', '-').Split('.')[0]
        : Ask();

    static string Ask()
    {
        int count;
        var locales = SDL_GetPreferredLocales(&count);
        if (locales is null) return "";
        // Without a country, "de-" is cut to "de".
        string first = count == 0 ? "" : $"{Text(locales[0]->language)}-{Text(locales[0]->country)}".TrimEnd('-');
        SDL_free(locales);
        return first;
    }

    static string Text(byte* text) => System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)text) ?? "";
}
