using System.Collections;
using System.Text;
using Newtonsoft.Json;

namespace Town;

// Content from the server: the check at every start, the update that follows it, and single files that the package left out.
public partial class ModuleUpdate
{
    public enum Result { NONE, DOWNLOAD, REINSTALL, FAIL }

    /// <summary>What the platform service says about the newest content.</summary>
    sealed record Reply(ContentVersion? version, string? baseUrl, string? storeUrl, bool downloadConfirm);

    /// <summary>Where players get the client if the service doesn't say.</summary>
    const string STORE_URL = "https://town.example/get";

    const int MOVES_PER_PAUSE = 10, LONGEST_LIST = 1 << 26;

    static readonly string PLATFORM = AssetBundles.Utility.GetPlatformName().ToLowerInvariant();

    readonly List<FileItem> _updateList = [];
    ContentVersion? _verServer;
    string _baseUrl = "";
    bool _updating;

    /// <summary>Whether to look for updates. If not, the content stays as it is, and no server is asked.</summary>
    public static bool updateEnabled = true;

    /// <summary>Bytes of the update that the last check found.</summary>
    public int totalSize { get; private set; }

    /// <summary>Whether the player has to be asked before anything is downloaded.</summary>
    public bool downloadConfirm { get; private set; }

    public string storeUrl { get; private set; } = STORE_URL;

    /// <summary>The address of single bundles; empty until a server has answered.</summary>
    public string resUrl { get; private set; } = "";

    /// <summary>Whether the server's version is installed, even if it changed no file.</summary>
    public bool IsUpToDate => _verServer is not null && _verServer <= verUpdate;

    /// <summary>The result if the server doesn't help: a full package can be played without it, others can't.</summary>
    Result WithoutServer => isFullPackage ? Result.NONE : Result.FAIL;

    public async Task<Result> CheckUpdate()
    {
        totalSize = 0;
        _verServer = null;
        resUrl = _baseUrl = "";
        _updateList.Clear();
        if (!updateEnabled) return Result.NONE;
        var request = new
        {
            os = PLATFORM, verUpdate.major, verUpdate.minor, verUpdate.patch, verUpdate.hotfix, bundleId = QMConfig.BUNDLE_ID
        };
        if (await moduleNet.PostsAsync(QMConfig.URLS_UPDATE, request) is not { } answer) return WithoutServer;
        try
        {
            var reply = Json.Read<Reply>(answer);
            if (reply?.version is not { } newest || string.IsNullOrEmpty(reply.baseUrl)) return WithoutServer;
            _verServer = newest;
            downloadConfirm = reply.downloadConfirm;
            if (!string.IsNullOrEmpty(reply.storeUrl)) storeUrl = reply.storeUrl;
            _baseUrl = $"{reply.baseUrl.TrimEnd('/')}/{PLATFORM}/";
            resUrl = $"{_baseUrl}{newest}/assetbundles/{PLATFORM}/assets/";
            if (newest <= verUpdate) return Result.NONE;
            if (newest.major > verUpdate.major || newest.minor > verUpdate.minor) return Result.REINSTALL;
            return await ReadNewLists() ? Result.DOWNLOAD : WithoutServer;
        }
        catch (Exception damage) when (damage is FormatException or JsonException or OverflowException)
        {
            Log.Warning($"the server's answer about new content can't be read: {damage.Message}");
            return WithoutServer;
        }
        catch (Exception failure) when (IsOfDisk(failure))
        {
            Log.Warning($"the lists of new content can't be saved: {failure.Message}");
            return WithoutServer;
        }
    }

    /// <summary>Whether a file couldn't be written: the disk is full or write-protected, there is a folder of that name,
    /// or the name is too long. The game then goes on as after a failed download.</summary>
    static bool IsOfDisk(Exception failure) => failure is IOException or UnauthorizedAccessException or NotSupportedException;

    async Task<bool> ReadNewLists()
    {
        if (!isFullPackage)
        {
            if (await Get(FileItem.EXTRA_FILE) is not { } extra) return false;
            var items = FileItem.ReadList(Encoding.UTF8.GetString(extra), Log.Warning);
            FileManager.Instance.WriteAllBytes(UpdateFolder + FileItem.EXTRA_FILE, extra);
            _dictExtra = items;
            foreach (var item in items.Values)
                if (item.IsSafe && File.Exists(UpdateFolder + item.path) && !IsCurrent(UpdateFolder + item.path, item))
                    File.Delete(UpdateFolder + item.path);
        }
        if (await Get(FileItem.LIST_FILE) is not { } list) return false;
        var all = FileItem.ReadList(Encoding.UTF8.GetString(list), Log.Warning);
        FileManager.Instance.WriteAllBytes(UpdateFolder + TEMP_DIR + FileItem.LIST_FILE, list);
        if (await Get(FileItem.SIGNATURE_FILE) is { } signature)
            FileManager.Instance.WriteAllBytes(UpdateFolder + TEMP_DIR + FileItem.SIGNATURE_FILE, signature);
        _updateList.AddRange(all.Values.Where(item => Local.GetValueOrDefault(item.name)?.md5 != item.md5));
        totalSize = (int)Math.Min(int.MaxValue, _updateList.Sum(static item => (long)item.size));
        return true;
    }

    /// <summary>Downloads what the last check found and puts it in place.
    /// False when something failed, and for an update without files.</summary>
    /// <param name="progress">From 0 to 1.</param>
    public async Task<bool> DoUpdate(IProgress<float>? progress)
    {
        if (_updating)
        {
            Log.Error("game is hot updating now\n");
            return false;
        }
        if (_verServer is not { } newest || !File.Exists(UpdateFolder + TEMP_DIR + FileItem.LIST_FILE)) return false;
        _updating = true;
        try
        {
            long done = 0;
            foreach (var item in _updateList)
            {
                if (_destroyed
                        || !await Download(item,
                            new DownloadProgress(bytes => progress?.Report((done + bytes) * 0.9f / Math.Max(totalSize, 1)))))
                    return false;
                done += item.size;
            }
            return await Install(newest, progress);
        }
        catch (Exception failure) when (IsOfDisk(failure))
        {
            Log.Error($"the update can't be saved: {failure.Message}\n");
            return false;
        }
        finally { _updating = false; }
    }

    async Task<bool> Install(ContentVersion newest, IProgress<float>? progress)
    {
        long done = 0;
        for (int i = 0; i < _updateList.Count; i++)
        {
            if (_destroyed) return false;
            var item = _updateList[i];
            MoveFile(UpdateFolder + TEMP_DIR + item.name, UpdateFolder + item.path);
            Local[item.name] = item;
            done += item.size;
            progress?.Report(done * 0.1f / Math.Max(totalSize, 1) + 0.9f);
            if ((i + 1) % MOVES_PER_PAUSE == 0 || i + 1 == _updateList.Count) await Clock.Delay(10);
        }
        MoveFile(UpdateFolder + TEMP_DIR + FileItem.LIST_FILE, UpdateFolder + FileItem.LIST_FILE);
        if (File.Exists(UpdateFolder + TEMP_DIR + FileItem.SIGNATURE_FILE))
            MoveFile(UpdateFolder + TEMP_DIR + FileItem.SIGNATURE_FILE, UpdateFolder + FileItem.SIGNATURE_FILE);
        FileManager.Instance.WriteAllBytes(UpdateFolder + FileItem.VERSION_FILE, Encoding.UTF8.GetBytes($"{newest}"));
        verUpdate = newest;
        RemoveDirectory(UpdateFolder + TEMP_DIR);
        _updateList.Clear();
        totalSize = 0;
        return done > 0;
    }

    /// <summary>Downloads a file of the update. One that is left over from an interrupted update is used as it is.</summary>
    async Task<bool> Download(FileItem item, DownloadProgress progress)
    {
        string file = UpdateFolder + TEMP_DIR + item.name;
        if (!item.IsSafe || !IsCurrent(file, item)) return await Fetch(item, file, progress);
        await Clock.Delay(10);
        progress.Report(item.size);
        return true;
    }

    /// <summary>Downloads a single file that the package left out. True also if no list names it.</summary>
    /// <param name="progress">Bytes so far.</param>
    public async Task<bool> DownloadAsset(string name, IProgress<int>? progress = null, CancellationToken cancel = default)
    {
        if (GetAssetInfo(name) is { } item) return await Fetch(item, UpdateFolder + item.path, progress, cancel);
        Log.Warning($"no info found in file_list for: {name}");
        return true;
    }

    /// <summary>Downloads a single file as a routine. If it succeeds, the last thing that it yields is true.</summary>
    public IEnumerator DownloadAssetCo(string name, IProgress<int>? progress = null)
    {
        if (GetAssetInfo(name) is null)
        {
            Log.Warning($"no info found in file_list for: {name}");
            yield break;
        }
        var download = DownloadAsset(name, progress);
        while (!download.IsCompleted) yield return null;
        if (download.Result) yield return true;
    }

    async Task<bool> Fetch(FileItem item, string target, IProgress<int>? progress, CancellationToken cancel = default)
    {
        if (!item.IsSafe)
        {
            Log.Warning($"the path of {item.name} leads out of its folder: {item.path}");
            return false;
        }
        if (_baseUrl == "" || await Get(item.path, progress, cancel, item.size) is not { } bytes)
        {
            Log.Warning($"Download Error: get async data is null: {item.name}\n");
            return false;
        }
        if (FileManager.GetBytesMD5(bytes) == item.md5)
        {
            try { FileManager.Instance.WriteAllBytes(target, bytes); }
            catch (Exception failure) when (IsOfDisk(failure))
            {
                Log.Error($"{item.name} cannot be written: {failure.Message}\n");
                return false;
            }
            return true;
        }
        Log.Warning($"file md5 error: {item.name}\n");
        return false;
    }

    /// <param name="size">The file's size as its list says; 0 if it is in no list.</param>
    Task<byte[]?> Get(string path, IProgress<int>? progress = null, CancellationToken cancel = default, int size = 0) =>
        moduleNet.GetAsync($"{_baseUrl}{_verServer}/{path}", progress, cancel, size > 0 ? size : LONGEST_LIST);
}
