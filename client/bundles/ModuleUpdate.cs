using System.IO.Compression;

namespace Town;

/// <summary>
/// Reads all content files, and keeps them up to date. A file is in the package or, if it is newer, in the update folder,
/// which is looked into first. Packages may leave out files, which are then downloaded when they are needed.
/// </summary>
[OnlyPatched]
public sealed partial class ModuleUpdate : ModuleBase
{
    const string BUNDLE_DIR = "assetbundles/", TEMP_DIR = "download/";

    Dictionary<string, FileItem>? _dictLocal, _dictExtra;

    public ContentVersion verOrigin { get; private set; } = new();
    public ContentVersion verUpdate { get; private set; } = new();

    public string version => $"{verUpdate}";

    /// <summary>Whether the package is complete, so that nothing has to be downloaded during the game.</summary>
    public bool isFullPackage => Extra is null;

    static string UpdateFolder => FileManager.Instance.GetWriteablePath() + "Update/";
    static string PackageFolder => FileManager.Instance.GetReadOnlyPath();

    /// <summary>The files that are installed, by the package or by an update.</summary>
    Dictionary<string, FileItem> Local => _dictLocal ??= ReadList(FileItem.LIST_FILE);

    /// <summary>The files that are downloaded when they are needed; null for a full package.</summary>
    Dictionary<string, FileItem>? Extra =>
        _dictExtra ??= File.Exists(PackageFolder + FileItem.EXTRA_FILE) ? ReadList(FileItem.EXTRA_FILE) : null;

    public override void Init()
    {
        ReportStartupInfo("游戏启动"); // the game starts
        verOrigin = VersionIn(PackageFolder) ?? new();
        verUpdate = VersionIn(UpdateFolder) ?? verOrigin;
        Log.Info($"origin version: {verOrigin}, update version: {verUpdate}\n");
        ReportStartupInfo("游戏启动(取得版本号)"); // its versions are known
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

    /// <summary>Reads a file. Empty if there is none of that name.</summary>
    public string ReadAllText(string name) => Find(name) is { } file ? File.ReadAllText(file) : "";

    /// <summary>Reads a file again at each call. Empty if there is none of that name.</summary>
    public byte[] ReadAllBytes(string name) => Find(name) is { } file ? File.ReadAllBytes(file) : [];

    public string ReadZipText(string name) => ReadAllText(name);

    public byte[] ReadZipBytes(string name) => ReadAllBytes(name);

    /// <summary>Reads an entry of a packed archive that is a content file itself. If an update has brought a file of that name,
    /// that is read instead.</summary>
    [OpenToScripts]
    public MemoryStream ReadZipFile(string entry, string archive)
    {
        if (!FileItem.StaysBelow(entry) || !FileItem.StaysBelow(archive))
            throw new ArgumentException($"{entry} in {archive} isn't a content file");
        if (File.Exists(UpdateFolder + entry) || Find(archive) is not { } file)
            return new MemoryStream(ReadAllBytes(entry), writable: false);
        using var packed = ZipFile.OpenRead(file);
        if (packed.GetEntry(entry) is not { } found) return new MemoryStream(ReadAllBytes(entry), writable: false);
        var unpacked = new MemoryStream();
        using (var stream = found.Open()) stream.CopyTo(unpacked);
        unpacked.Position = 0;
        return unpacked;
    }

    /// <summary>Whether some list names a file, even an empty one.</summary>
    public bool IsListed(string name) => GetAssetInfo(name) is not null;

    /// <summary>Whether a file of that name is there in its current version.</summary>
    public bool AssetExist(string name)
    {
        if (GetAssetInfo(name) is not { } item) return false;
        return Local.ContainsKey(item.name) || IsCurrent(UpdateFolder + item.path, item);
    }

    /// <summary>Whether the lists of the content name this table. It isn't enough that the file exists.</summary>
    public bool TemplateExist(string name)
    {
        if (name.StartsWith("Template/", StringComparison.Ordinal)) name = name["Template/".Length..];
        return Local.ContainsKey(name) || Extra?.ContainsKey(name) == true;
    }

    /// <summary>The size of a file in bytes; 0 if no list names it.</summary>
    public int GetAssetSize(string name) => GetAssetInfo(name)?.size ?? 0;

    static string? Find(string name)
    {
        string updated = name.StartsWith(FileManager.Instance.GetWriteablePath(), StringComparison.Ordinal) ? name : UpdateFolder + name;
        return File.Exists(updated) ? updated : File.Exists(PackageFolder + name) ? PackageFolder + name : null;
    }

    FileItem? GetAssetInfo(string name) => Look(name) ?? Look(name.ToLowerInvariant());

    FileItem? Look(string name) => Extra?.GetValueOrDefault(name) ?? Local.GetValueOrDefault(name);

    static bool IsCurrent(string file, FileItem item) => File.Exists(file) && FileManager.GetFileMD5(file) == item.md5;

    /// <summary>Reads a list of files. If an update left a damaged one, that of the package is used.</summary>
    static Dictionary<string, FileItem> ReadList(string name)
    {
        Log.Info($"get items in {name}\n");
        foreach (string file in new[] { UpdateFolder + name, PackageFolder + name }.Where(File.Exists))
            try { return FileItem.ReadList(File.ReadAllText(file), Log.Warning); }
            catch (FormatException failure) { Log.Warning($"{file} is damaged: {failure.Message}"); }
        return [];
    }

    // ---- cleaning

    /// <summary>Deletes downloaded files once the package is as new as they are.
    /// Only those stay that the package itself would download.</summary>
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
            StartUp.LoadScripts(); // those of the update have already run
            return;
        }
        File.Delete(UpdateFolder + FileItem.EXTRA_FILE);
        var wanted = _dictExtra = ReadList(FileItem.EXTRA_FILE);
        bool scriptsGo = false;
        foreach (string file in Directory.GetFiles(UpdateFolder, "*", SearchOption.AllDirectories)
            .Select(static file => file.Replace(Path.DirectorySeparatorChar, '/')))
        {
            // The next update can use what an interrupted one has already downloaded.
            if (file.StartsWith(UpdateFolder + TEMP_DIR, StringComparison.Ordinal)
                    || (wanted.TryGetValue(Path.GetFileName(file), out var item) && IsCurrent(file, item)))
                continue;
            scriptsGo |= file.EndsWith(".lua", StringComparison.Ordinal);
            File.Delete(file);
        }
        if (scriptsGo) StartUp.LoadScripts();
    }

    /// <summary>Deletes everything that was downloaded, so that only the package is left.</summary>
    public void CleanCache(bool restart)
    {
        Log.Info($"检查并清空目录 {UpdateFolder}");
        AssetBundleManager.DestroyAssetBundleManager(); // systems that lock open files would not delete them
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
