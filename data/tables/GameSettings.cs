using System.Globalization;

namespace Town;

/// <summary>
/// The settings of the game's rules, as properties with the names of their keys: what each means, and its value when the table has none.
/// They are divided by the parts of the game, see <c>data/*/GameSettings.*.cs</c>. Nobody changes their lists.
/// </summary>
/// <param name="valueOf">Returns what the table ModuleConfig says; null when it says nothing.</param>
public sealed partial class GameSettings(Func<string, object?> valueOf)
{
    // Tables may have a number as a text or the other way round. Scripts give numbers as long, and lists as object[].

    string? Text(string name) => valueOf(name) is { } value and not Array ? value as string ?? $"{value}" : null;

    int? Number(string name) =>
        valueOf(name) switch { int number => number, { } value when int.TryParse($"{value}", out int number) => number, _ => null };

    string[]? Texts(string name) =>
        valueOf(name) switch { string[] texts => texts, object[] list => [.. list.Select(static value => $"{value}")], _ => null };

    int[]? Numbers(string name) =>
        valueOf(name) switch { int[] numbers => numbers, object[] list => [.. list.Select(static value => $"{value}".ToInt())], _ => null };
}

/// <summary>One setting as the table has it. Its name is "module.key".</summary>
[Table("ModuleConfig")]
public sealed class TplModuleConfig
{
    public string id = "", module = "", key = "", value = "";
    /// <summary>Str, num, and with "|" between several: strs, nums.</summary>
    public string type = "";

    object? _realVal;

    public string? realKey => (module, key) switch
    {
        ("", "") => null,
        ("", _) => key,
        (_, "") => module,
        _ => $"{module}.{key}"
    };

    /// <summary>A text, a number or an array of them; always the same object. Null when the value is empty or makes no sense.</summary>
    public object? realVal => _realVal ??= value == "" ? null : type switch
    {
        "str" => value,
        "strs" => value.Split('|'),
        "num" => Number(value),
        "nums" =>
            value.Split('|').Select(Number).ToArray() is var numbers && !numbers.Contains(null) ? numbers.OfType<int>().ToArray() : null,
        _ => null
    };

    static int? Number(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : null;
}

public partial class Tables
{
    Dictionary<string, TplModuleConfig>? _settings;

    public TplModuleConfig? SettingRow(object? name) =>
        name is null ? null : (_settings ??= ReadSettings())?.GetValueOrDefault(TextOf(name));

    public GameSettings Settings { get => field ??= new(name => SettingRow(name)?.realVal); init; }

    /// <summary>Reads the settings, and reports what is wrong with them once, rather than at every look-up.</summary>
    Dictionary<string, TplModuleConfig>? ReadSettings()
    {
        if (Load<TplModuleConfig>() is not { } rows) return null;
        var settings = new Dictionary<string, TplModuleConfig>();
        foreach (var row in rows.Values)
        {
            if (row.realKey is not { } name)
            {
                warn($"setting {row.id} has no name");
                continue;
            }
            if (!settings.TryAdd(name, row))
            {
                warn($"setting {name} is in two rows, the later one is used");
                settings[name] = row;
            }
            if (row.realVal is null && row.value != "") warn($"setting {name}: \"{row.value}\" isn't of the type {row.type}");
        }
        return settings;
    }
}
