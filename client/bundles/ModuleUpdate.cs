using System.IO.Compression;

namespace Town;

/// <summary>
/// The one reader of content files, and what keeps them current. A file lies in the package or, newer, in the update folder; that one
/// wins. Packages may leave out files that are then fetched when they are needed.
/// </summary>
[OnlyPatched]
public sealed partial class ModuleUpdate : ModuleBase
{
    const string BUNDLE_DIR = "assetbundles/", TEMP_DIR = "download/";

    Dictionary<string, FileItem>? _dictLocal, _dictExtra;

    public ContentVersion verOrigin { get; private set; } = new();
    public ContentVersion verUpdate { get; private set; } = new();

    public string version => $"{verUpdate}";

    /// <summary>Nothing has to be fetched on the way.</summary>
    public bool isFullPackage => Extra is null;

    static string UpdateFolder => FileManager.Instance.GetWriteablePath() + "Update/";
    static string PackageFolder => FileManager.Instance.GetReadOnlyPath();

    /// <summary>What is there, in the package or by update.</summary>
    Dictionary<string, FileItem> Local => _dictLocal ??= ReadList(FileItem.LIST_FILE);

    /// <summary>What comes when it is needed; none in a full package.</summary>
    Dictionary<string, FileItem>? Extra =>
        _dictExtra ??= File.Exists(PackageFolder + FileItem.EXTRA_FILE) ? ReadList(FileItem.EXTRA_FILE) : null;

    public override void Init()
    {
        ReportStartupInfo("游戏启动");
        verOrigin = VersionIn(PackageFolder) ?? new();
        verUpdate = VersionIn(UpdateFolder) ?? verOrigin;
        Log.Info($"origin version: {verOrigin}, update version: {verUpdate}\n");
        ReportStartupInfo("游戏启动(取得版本号)");
        if (verUpdate <= verOrigin) RemoveOutdatedFiles();

        static ContentVersion? VersionIn(string folder) =>
            File.Exists(folder + FileItem.VERSION_FILE) ? ContentVersion.Parse(File.ReadAllText(folder + FileItem.VERSION_FILE)) : null;
    }

    public override void OnDestroy()
    {
        _startUpIndex = 0;
        base.OnDestroy();
    }

    // ---- reading

    /// <summary>Empty when there is no such file.</summary>
    public string ReadAllText(string name) => Find(name) is { } file ? File.ReadAllText(file) : "";

    /// <summary>Empty when there is no such file. Each call reads it anew.</summary>
    public byte[] ReadAllBytes(string name) => Find(name) is { } file ? File.ReadAllBytes(file) : [];

    public string ReadZipText(string name) => ReadAllText(name);

    public byte[] ReadZipBytes(string name) => ReadAllBytes(name);

    /// <summary>A file, or, where no update brought it, the entry of that name in a packed archive that is a content file itself.</summary>
    [ForScripts]
    public MemoryStream ReadZipFile(string entry, string archive)
    {
        if (!FileItem.StaysBelow(entry) || !FileItem.StaysBelow(archive))
            throw new ArgumentException($"{entry} in {archive} is no content");
        if (File.Exists(UpdateFolder + entry) || Find(archive) is not { } file)
            return new MemoryStream(ReadAllBytes(entry), writable: false);
        using var packed = ZipFile.OpenRead(file);
        if (packed.GetEntry(entry) is not { } found) return new MemoryStream(ReadAllBytes(entry), writable: false);
        var unpacked = new MemoryStream();
        using (var stream = found.Open()) stream.CopyTo(unpacked);
        unpacked.Position = 0;
        return unpacked;
    }

    /// <summary>Some list names it, even if it is empty.</summary>
    public bool IsListed(string name) => GetAssetInfo(name) is not null;

    /// <summary>Whether a file of that name is there in its present version.</summary>
    public bool AssetExist(string name)
    {
        if (GetAssetInfo(name) is not { } item) return false;
        return Local.ContainsKey(item.name) || IsCurrent(UpdateFolder + item.path, item);
    }

    /// <summary>Whether the lists of the content name this table. A file that only lies there doesn't count.</summary>
    public bool TemplateExist(string name)
    {
        if (name.StartsWith("Template/", StringComparison.Ordinal)) name = name["Template/".Length..];
        return Local.ContainsKey(name) || Extra?.ContainsKey(name) == true;
    }

    /// <summary>Bytes; 0 for a file that no list names.</summary>
    public int GetAssetSize(string name) => GetAssetInfo(name)?.size ?? 0;

    static string? Find(string name)
    {
        string updated = name.StartsWith(FileManager.Instance.GetWriteablePath(), StringComparison.Ordinal) ? name : UpdateFolder + name;
        return File.Exists(updated) ? updated : File.Exists(PackageFolder + name) ? PackageFolder + name : null;
    }

    FileItem? GetAssetInfo(string name) => Look(name) ?? Look(name.ToLowerInvariant());

    FileItem? Look(string name) => Extra?.GetValueOrDefault(name) ?? Local.GetValueOrDefault(name);

    static bool IsCurrent(string file, FileItem item) => File.Exists(file) && FileManager.GetFileMD5(file) == item.md5;

    /// <summary>A list that an update left damaged is replaced by the package's.</summary>
    static Dictionary<string, FileItem> ReadList(string name)
    {
        Log.Info($"get items in {name}\n");
        foreach (string file in new[] { UpdateFolder + name, PackageFolder + name }.Where(File.Exists))
            try { return FileItem.ReadList(File.ReadAllText(file), Log.Warning); }
            catch (FormatException failure) { Log.Warning($"{file} is damaged: {failure.Message}"); }
        return [];
    }

    // ---- cleaning

    /// <summary>The package has caught up with what was downloaded. Of that only those files stay that the
    /// package itself would fetch.</summary>
    void RemoveOutdatedFiles()
    {
        bool isUpdated = File.Exists(UpdateFolder + FileItem.VERSION_FILE);
        if (isFullPackage ? !isUpdated : !Directory.Exists(UpdateFolder + BUNDLE_DIR)) return;
        Log.Info($"remove cache in {UpdateFolder}");
        verUpdate = verOrigin;
        _dictLocal = null;
        if (isFullPackage)
        {
            RemoveDirectory(UpdateFolder);
            return;
        }
        File.Delete(UpdateFolder + FileItem.EXTRA_FILE);
        var wanted = _dictExtra = ReadList(FileItem.EXTRA_FILE);
        bool scriptsGo = false;
        foreach (string file in Directory.GetFiles(UpdateFolder, "*", SearchOption.AllDirectories)
            .Select(static file => file.Replace(Path.DirectorySeparatorChar, '/')))
        {
            // What an update had fetched when it was cut off spares the next one the way.
            if (file.StartsWith(UpdateFolder + TEMP_DIR, StringComparison.Ordinal)
                    || wanted.TryGetValue(Path.GetFileName(file), out var item) && IsCurrent(file, item))
                continue;
            scriptsGo |= file.EndsWith(".lua", StringComparison.Ordinal);
            File.Delete(file);
        }
        if (scriptsGo) StartUp.LoadScripts();
    }

    /// <summary>Back to what came with the package.</summary>
    public void CleanCache(bool restart)
    {
        Log.Info($"检查并清空目录 {UpdateFolder}");
        AssetBundleManager.DestroyAssetBundleManager(); // systems that lock open files would not let them go
        AssetBundleManager.UnloadAll();
        RemoveDirectory(UpdateFolder);
        if (restart) EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
    }

    static void RemoveDirectory(string folder)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    static void MoveFile(string source, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Move(source, target, overwrite: true);
    }
}
