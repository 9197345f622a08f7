using System.Globalization;

namespace Town;

/// <summary>Shorthands for texts, and for the ways in which the game writes times, numbers and prices.</summary>
public static partial class UtilsFunc
{
    /// <summary>The text of a key with its placeholders filled.</summary>
    public static string I18n(string key, params object?[] args) => moduleLang.FormatText(key, args);

    /// <summary>Logs an error if the condition is false. The game goes on.</summary>
    [ForScripts] public static void Assert(bool cond, string err)
    {
        if (!cond) Log.Error(err);
    }

    /// <summary>"RRGGBB" as a colour of alpha 0, or <paramref name="fail"/> as it is.</summary>
    public static Color ParseColor(string? text, Color fail)
    {
        if (text is not { Length: 6 }) return fail;
        Span<float> parts = stackalloc float[3];
        for (int i = 0; i < 3; i++)
        {
            if (!byte.TryParse(text.AsSpan(i * 2, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out byte value)) return fail;
            parts[i] = value / 255f;
        }
        return new(parts[0], parts[1], parts[2], 0);
    }

    // ---- settings of the player who is logged in, on this machine

    public static void SetString(string key, string value) => Preferences.Set(OfUser(key), value);

    public static string GetString(string key) => Preferences.GetText(OfUser(key));

    public static void SetInt(string key, int value) => Preferences.Set(OfUser(key), value);

    public static int GetInt(string key, int defaultValue = 0) => Preferences.GetInt(OfUser(key), defaultValue);

    static string OfUser(string key) => $"{moduleUser.userId}_{key}";
}
