using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Bson;

namespace Town;

/// <summary>
/// A small store that all games of the makers on this machine share. Its key is a setting that they have in common. Without one the first
/// game makes a key for this machine and leaves it beside the store, where only its owner can read it.
/// </summary>
[OnlyPatched]
public static class CrossStorage
{
    /// <summary>Names the setting that holds the key: 16, 24 or 32 letters.</summary>
    public const string KEY = "Town.SharedStorageKey";

    internal static string StoragePath => Path.Combine(Folders.Home, "VexaSDK", "storage.bin");

    public static string? Get(string? key) => key is null ? null : Try($"获取数据 {key}", () => TextOf(ReadStorage()?[key]), null);

    /// <summary>A value for each key, or null in its place.</summary>
    public static string?[]? Gets(string[]? keys) => keys is null ? null : Try("获取多个数据", () =>
    {
        var storage = ReadStorage();
        return keys.Select(key => TextOf(storage?[key])).ToArray();
    }, null);

    public static bool Set(string? key, string val) =>
        key is not null && Try($"设置数据 {key} => {val}", () => Change([key], [val]), failed: false);

    public static bool Sets(string[]? keys, string[]? vals) =>
        keys is not null && keys.Length == vals?.Length && Try("设置多个数据", () => Change(keys, vals), failed: false);

    public static bool Del(string? key) => key is not null && Try($"删除数据 {key}", () => Remove([key]), failed: false);

    public static bool Dels(string[]? keys) => keys is not null && Try("删除多个数据", () => Remove(keys), failed: false);

    static bool Change(string[] keys, string[] vals)
    {
        var storage = ReadStorage() ?? [];
        foreach (var (key, val) in keys.Zip(vals)) storage[key] = val;
        WriteStorage(storage);
        return true;
    }

    static bool Remove(string[] keys)
    {
        if (ReadStorage() is not { } storage) return true;
        foreach (string key in keys) storage.Remove(key);
        WriteStorage(storage);
        return true;
    }

    /// <summary>Reads the store. One that can't be read counts as missing, but a copy is kept:
    /// the other games may still understand it.</summary>
    static JObject? ReadStorage()
    {
        if (!File.Exists(StoragePath)) return null;
        try
        {
            using var reader = new BsonDataReader(new MemoryStream(Decrypt(File.ReadAllBytes(StoragePath))));
            return JObject.Load(reader);
        }
        catch (Exception failure) when (failure is CryptographicException or JsonException or IOException or ArgumentException
            or EndOfStreamException)
        {
            Log.Error($"读取数据出错：{failure.Message}");
            File.Copy(StoragePath, StoragePath + ".unread", overwrite: true);
            return null;
        }
    }

    static void WriteStorage(JObject storage)
    {
        using var bytes = new MemoryStream();
        using (var writer = new BsonDataWriter(bytes)) storage.WriteTo(writer);
        FileManager.Instance.WriteAllBytes(StoragePath, Encrypt(bytes.ToArray()));
    }

#pragma warning disable CA5358 // the other games read it this way
    public static byte[] Encrypt(byte[] data)
    {
        using var cipher = Cipher();
        return cipher.EncryptEcb(data, PaddingMode.PKCS7);
    }

    public static byte[] Decrypt(byte[] data)
    {
        using var cipher = Cipher();
        return cipher.DecryptEcb(data, PaddingMode.PKCS7);
    }
#pragma warning restore CA5358

    static Aes Cipher()
    {
        var cipher = Aes.Create();
        cipher.Key = Encoding.UTF8.GetBytes((string?)AppContext.GetData(KEY)
            ?? Environment.GetEnvironmentVariable("TOWN_SHARED_STORAGE_KEY") ?? KeyOfThisMachine());
        return cipher;
    }

    static string KeyOfThisMachine()
    {
        string path = StoragePath + ".key";
        if (File.Exists(path)) return File.ReadAllText(path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var onlyMine = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) onlyMine.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        string key = RandomNumberGenerator.GetString("abcdefghijklmnopqrstuvwxyz.", 24);
        using (var file = new StreamWriter(path, onlyMine)) file.Write(key);
        return key;
    }

    static string? TextOf(JToken? value) =>
        value is null ? null : value.Type == JTokenType.String ? (string?)value : value.ToString(Formatting.None);

    static T Try<T>(string what, Func<T> work, T failed)
    {
        try { return work(); }
        catch (Exception failure) when (failure is CryptographicException or IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"{what} 失败：{failure.Message}");
            return failed;
        }
    }
}
