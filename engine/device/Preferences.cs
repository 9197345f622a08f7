using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Town.Engine;

/// <summary>
/// Settings that stay on this machine, by key. Written soon after a change and when the game ends. A long text, such as a painting, has a
/// file of its own, so that it isn't written again with every setting.
/// </summary>
public static class Preferences
{
    const int LongText = 1 << 15, SecondsBetween = 2;

    static Dictionary<string, JsonElement> _values = [];
    static string _file = "";
    static bool _changed;
    static double _savedAt;

    /// <summary>Reads the settings from a file. Without this call nothing is ever written.</summary>
    public static void Open(string file)
    {
        _file = file;
        _values = [];
        _changed = false;
        _savedAt = Clock.RealSeconds;
        if (!File.Exists(file)) return;
        try { _values = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(file)) ?? []; }
        catch (Exception failure) when (failure is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"settings in {file} cannot be read, starting with none", failure);
        }
    }

    public static bool Has(string key) => _values.ContainsKey(key);
    public static int GetInt(string key, int otherwise = 0) =>
        _values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number)
            ? number
            : otherwise;
    public static float GetFloat(string key, float otherwise = 0) =>
        _values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetSingle() : otherwise;
    public static string GetText(string key, string otherwise = "") =>
        !_values.TryGetValue(key, out var value) ? otherwise : value.ValueKind switch
        {
            JsonValueKind.String => value.GetString()!,
            JsonValueKind.Object when File.Exists(FileOf(key)) => File.ReadAllText(FileOf(key)),
            _ => otherwise
        };

    public static void Set(string key, int value) => Set(key, JsonSerializer.SerializeToElement(value));
    public static void Set(string key, float value) => Set(key, JsonSerializer.SerializeToElement(value));

    public static void Set(string key, string value)
    {
        bool isLong = value.Length > LongText && _file != "" && Write(FileOf(key), value);
        Set(key, isLong ? JsonSerializer.SerializeToElement(new { }) : JsonSerializer.SerializeToElement(value));
    }

    public static void Delete(string key)
    {
        if (!_values.Remove(key, out var value)) return;
        _changed = true;
        if (value.ValueKind == JsonValueKind.Object) File.Delete(FileOf(key));
    }

    /// <summary>Saves changes after a moment. Called every frame, so that hardly anything is lost if the game crashes.</summary>
    internal static void SaveNowAndThen()
    {
        if (_changed && Clock.RealSeconds - _savedAt > SecondsBetween) Save();
    }

    /// <summary>Writes now if anything changed.</summary>
    public static void Save()
    {
        if (!_changed || _file == "") return;
        _savedAt = Clock.RealSeconds;
        _changed = !Write(_file, JsonSerializer.Serialize(_values));
    }

    static string FileOf(string key) =>
        $"{Path.ChangeExtension(_file, null)}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key)).AsSpan(0, 8))}.txt";

    /// <summary>Writes to a new file first, so that a crash never leaves half of one. Returns false if the disk is full or the file is in
    /// use: the next attempt may succeed.</summary>
    static bool Write(string file, string text)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file + ".new", text);
            File.Move(file + ".new", file, overwrite: true);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{file} cannot be written: {failure.Message}");
            return false;
        }
    }

    static void Set(string key, JsonElement value)
    {
        if (_values.TryGetValue(key, out var old))
        {
            if (JsonElement.DeepEquals(old, value)) return;
            Delete(key);
        }
        _values[key] = value;
        _changed = true;
    }
}
