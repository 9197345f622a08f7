using System.Text.Json;

namespace Town.Engine;

/// <summary>Small settings that stay on this machine, by key. Written soon after a change and when the game ends.</summary>
public static class Preferences
{
    static Dictionary<string, JsonElement> _values = [];
    static string _file = "";
    static bool _changed;

    /// <summary>Reads what was kept; without a call nothing is ever written.</summary>
    public static void Open(string file)
    {
        _file = file;
        _values = [];
        if (!File.Exists(file)) return;
        try { _values = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(file)) ?? []; }
        catch (JsonException failure) { Log.Error($"settings in {file} cannot be read, starting with none", failure); }
    }

    public static bool Has(string key) => _values.ContainsKey(key);
    public static int GetInt(string key, int otherwise = 0) => _values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number) ? number : otherwise;
    public static float GetFloat(string key, float otherwise = 0) => _values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetSingle() : otherwise;
    public static string GetText(string key, string otherwise = "") => _values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : otherwise;
    public static void Set(string key, int value) => Set(key, JsonSerializer.SerializeToElement(value));
    public static void Set(string key, float value) => Set(key, JsonSerializer.SerializeToElement(value));
    public static void Set(string key, string value) => Set(key, JsonSerializer.SerializeToElement(value));

    public static void Delete(string key) => _changed |= _values.Remove(key);

    /// <summary>Writes now if anything changed: to a new file first, so that a crash never leaves half of one.</summary>
    public static void Save()
    {
        if (!_changed || _file == "") return;
        _changed = false;
        Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
        File.WriteAllText(_file + ".new", JsonSerializer.Serialize(_values));
        File.Move(_file + ".new", _file, overwrite: true);
    }

    static void Set(string key, JsonElement value)
    {
        _values[key] = value;
        _changed = true;
    }
}
