namespace Town;

/// <summary>The two roots of all files: the packed content, which is only read,
/// and the folder that holds whatever the game writes.</summary>
[ClosedToScripts]
public sealed class FileManager
{
    public static FileManager Instance { get; } = new();

    // Each path ends in "/".

    public string GetReadOnlyPath() => Folders.Content + "/";

    public string GetWriteablePath() => Folders.Home + "/";

    public string GetBundleReadOnlyPath() => GetReadOnlyPath() + BundleFolder;

    public string GetBundleWriteablePath() => GetWriteablePath() + "Update/" + BundleFolder;

    static string BundleFolder => $"assetbundles/{AssetBundles.Utility.GetPlatformName()}/assets/".ToLowerInvariant();

    /// <summary>Reads a file, from the writeable folder if there is a copy. Empty if there is no such file.</summary>
    public string ReadAllText(string path) => ReadAllTextByFullPath(Find(path));

    public byte[] ReadAllBytes(string path) => ReadAllBytesByFullPath(Find(path));

    /// <summary>Takes a path or a file address. Empty when there is no such file.</summary>
    public string ReadAllTextByFullPath(string path) => File.Exists(path = Local(path)) ? File.ReadAllText(path) : "";

    public byte[] ReadAllBytesByFullPath(string path) => File.Exists(path = Local(path)) ? File.ReadAllBytes(path) : [];

    /// <summary>Writes a file completely or not at all.</summary>
    public void WriteAllBytes(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path + ".new", bytes);
        File.Move(path + ".new", path, overwrite: true);
    }

    public bool IsFileExist(string path) => File.Exists(path.StartsWith(GetWriteablePath(), StringComparison.Ordinal) ? path : Find(path));

    /// <summary>32 lower-case hexadecimal digits.</summary>
    public static string GetFileMD5(string path)
    {
        using var file = File.OpenRead(path);
        return FileItem.Digest(file);
    }

    public static string GetBytesMD5(byte[] data) => FileItem.Digest(data);

    /// <summary>The full path of a file. Names may come from the server: one that leads out of the two roots gives an empty path.</summary>
    public string Find(string path)
    {
        if (Path.IsPathRooted(path) || path.Split('/', '\\').Contains("..")) return "";
        return File.Exists(GetWriteablePath() + path) ? GetWriteablePath() + path : GetReadOnlyPath() + path;
    }

    static string Local(string path) => path.StartsWith("file:", StringComparison.OrdinalIgnoreCase) ? new Uri(path).LocalPath : path;
}
