using static SDL.SDL3;

namespace Town.Engine;

/// <summary>What the system's owner reads, such as "de-DE"; "" when the system doesn't say.</summary>
public static unsafe class SystemLanguage
{
    public static string First { get; } = Environment.GetEnvironmentVariable("LANG") is { Length: > 0 } set
        ? set.Replace('_', '-').Split('.')[0]
        : Ask();

    static string Ask()
    {
        int count;
        var locales = SDL_GetPreferredLocales(&count);
        if (locales is null) return "";
        string first = count == 0 ? "" : $"{Text(locales[0]->language)}-{Text(locales[0]->country)}".TrimEnd('-');
        SDL_free(locales);
        return first;
    }

    static string Text(byte* text) => System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)text) ?? "";
}
