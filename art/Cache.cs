using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Town.Art;

/// <summary>
/// The build cache: keeps what has been drawn in the user's cache folder, under a hash ("mark") of everything it was made from, so that all
/// checkouts share it. Deleting the folder costs nothing but time.
/// </summary>
public static class Cache
{
    public static string Folder { get; } = Path.Combine(Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } own ? own
        : OperatingSystem.IsWindows() ? Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData)
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache"), "town");

    /// <summary>Returns the file kept under this mark, or makes it and keeps it.</summary>
    public static byte[] Get(string mark, Func<byte[]> make)
    {
        string file = Path.Combine(Folder, mark[..2], mark[2..]);
        try { return File.ReadAllBytes(file); }
        catch (IOException) { } // not there yet
        byte[] made = make();
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            string draft = $"{file}.{Path.GetRandomFileName()}";
            File.WriteAllBytes(draft, made);
            File.Move(draft, file, overwrite: true); // others never see half a file
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { } // a full disk only costs time
        return made;
    }

    public static string Mark(params ReadOnlySpan<string> parts) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts))));

    public static string Mark(byte[] content) => Convert.ToHexStringLower(SHA256.HashData(content));

    /// <summary>A mark of the code in one folder of this project, which is embedded in the program.</summary>
    public static string Code(string folder) => Code(typeof(Cache).Assembly, folder + "/");

    /// <summary>A mark of all the code embedded in a program, the same however the program was built.</summary>
    public static string Code(Assembly assembly, string folder = "")
    {
        using var mark = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string name in assembly.GetManifestResourceNames().Where(name => name.StartsWith(folder, StringComparison.Ordinal))
            .Order(StringComparer.Ordinal))
        {
            using var source = assembly.GetManifestResourceStream(name)!;
            byte[] text = new byte[source.Length];
            source.ReadExactly(text);
            mark.AppendData(text);
        }
        return Convert.ToHexStringLower(mark.GetHashAndReset());
    }
}
