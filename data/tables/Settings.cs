using System.Globalization;

namespace Town;

/// <summary>One setting of the game's rules. Its name is "module.key".</summary>
[Table("ModuleConfig")]
public sealed class TplModuleConfig
{
    public string id = "", module = "", key = "", value = "";
    public string type = ""; // str, num, and with "|" between several: strs, nums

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

    /// <summary>The value of a setting; <paramref name="otherwise"/> when it is missing or of another type.</summary>
    public T Setting<T>(string name, T otherwise) => SettingRow(name)?.realVal is T value ? value : otherwise;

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
