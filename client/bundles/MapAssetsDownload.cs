/*
 * Downloads files of other maps in the background and reports progress through events. Entering a
 * map starts a run for the maps named in the settings that are not done; it replaces an earlier
 * run. Run collects the file names of these maps, then Fetch loads the files one by one. The
 * static fields describe the current run only, so a cancelled run has to leave them alone and
 * checks its token after each wait.
 */
using System.Globalization;

namespace Town;

/// <summary>Downloads what other maps need while the player is busy on this one.</summary>
public static class MapAssetsDownload
{
    public const string EVENT_PREDOWNLOAD_ISRUNNING = "EVENT_PREDOWNLOAD_ISRUNNING",
        EVENT_PREDOWNLOAD_MAPSTART = "EVENT_PREDOWNLOAD_MAPSTART", EVENT_PREDOWNLOAD_PROGRESS = "EVENT_PREDOWNLOAD_PROGRESS";

    static CancellationTokenSource? _run;
    static string[] _mapIds = [];
    /// <summary>
    /// Index of the map last announced. At -1 the first report, which gives 0, announces the first
    /// map.
    /// </summary>
    static int _index = -1;

    /// <summary>Bytes that have been downloaded. <see cref="totalSize"/> is the number of all bytes, -1 while it is unknown.</summary>
    public static int downlSize { get; private set; }
    public static int totalSize { get; private set; } = -1;

    public static bool IsDownload => _run is not null;

    /// <summary>The map that the progress stands for; empty when there is none.</summary>
    public static string MapId => _mapIds.Length == 0 ? "" : _mapIds[Math.Clamp(_index, 0, _mapIds.Length - 1)];

    public static void DoAfterShowLogin() { }

    public static void DoAfterEnterMap(string curMapId) =>
        StartDownload([.. Settings.PreDownloadMapIds.Where(id => id != curMapId
            && MapChapterDataManager.Instance.GetMapStatusByID(int.Parse(id, CultureInfo.InvariantCulture)) != QMConfig.MAP_STATUS_DONE)]);

    public static void StartDownload(string[] mapIds)
    {
        // Comes before the checks, so that a call with nothing to download still ends the earlier
        // run and resets the progress.
        StopDownload();
        if (moduleUpdate.downloadConfirm) return; // the player wants to be asked
        if (mapIds.Length == 0 || moduleUpdate.isFullPackage)
        {
            Log.Info("-------- 无需资源预下载"); // nothing to download
            return;
        }
        Log.Info($"-------- 资源预下载开始: {string.Join(',', mapIds)}");
        _mapIds = mapIds;
        var run = _run = new();
        // Posted before Run starts, because Run may finish within the call and post false.
        EventManager.Instance.PostEvent(EVENT_PREDOWNLOAD_ISRUNNING, true);
        Run(run).Forget();
    }

    public static void StopDownload()
    {
        if (_run is { } run)
        {
            Log.Info("-------- 资源预下载停止");
            run.Cancel();
            // Cancelling only signals the run, which then returns without calling End, so it is
            // done here.
            End();
        }
        _mapIds = [];
        _index = -1;
        downlSize = 0;
        totalSize = -1;
    }

    static void End()
    {
        _run = null;
        EventManager.Instance.PostEvent(EVENT_PREDOWNLOAD_ISRUNNING, false);
    }

    static async Task Run(CancellationTokenSource run)
    {
        try
        {
            var names = new HashSet<string>();
            foreach (string id in _mapIds)
            {
                string map = $"scene_map_{id}";
                if (!moduleUpdate.AssetExist(map))
                {
                    Log.Info($"-------- 预下载配置文件：{map}");
                    await moduleUpdate.DownloadAsset(map, null, run.Token);
                    if (run.IsCancellationRequested) return;
                }
                // DownloadAsset reports failure by its result, and gives true for a name in no
                // list, so the file itself is checked. Without it the map's assets are unknown and
                // the whole run ends.
                if (!moduleUpdate.AssetExist(map)) throw new FileNotFoundException(map);
                names.UnionWith(ModuleMap.GetMapAssets(id,
                    Json.Read<MapSaveData>(moduleUpdate.ReadZipText($"SavedMap/{map}"))?.obj_json_data ?? []));
                names.UnionWith([$"block_data_{id}", $"fog_data_{id}"]);
            }
            // The set counts a file that several maps share once. Names without a size are
            // dropped.
            await Fetch([.. names.Where(static name => moduleUpdate.GetAssetSize(name) > 0)], run.Token);
            if (run.IsCancellationRequested) return;
            Log.Info("-------- 资源预下载完成");
        }
        catch (Exception failure)
        {
            Log.Info($"-------- 资源预下载失败: {failure.Message}");
            // StopDownload has already called End for a cancelled run, and _run may belong to a
            // newer one.
            if (run.IsCancellationRequested) return;
        }
        End();
    }

    /// <summary>Downloads files one by one. One that fails is skipped, and downloaded when the map is entered.</summary>
    static async Task Fetch(string[] names, CancellationToken run)
    {
        // Includes files that are already here; they count as done when the loop reaches them.
        totalSize = names.Sum(moduleUpdate.GetAssetSize);
        if (totalSize == 0)
        {
            Log.Info("-------- 所有资源已存在"); // all of it is here
            return;
        }
        Log.Info($"-------- {names.Length} 个资源待下载，共 {totalSize / 1e6:F3} MB");
        int done = 0;
        Report(0);
        foreach (var (i, name) in names.Index())
        {
            bool isHere = moduleUpdate.AssetExist(name);
            Log.Info($"-------- {(isHere ? "资源文件已存在" : "预下载资源文件")}：{name} ({i + 1}/{names.Length})");
            if (!isHere) await moduleUpdate.DownloadAsset(name, new DownloadProgress(Report), run);
            if (run.IsCancellationRequested) return;
            // Added after a failed download too, so the progress still reaches the total.
            done += moduleUpdate.GetAssetSize(name);
            Report(0);
        }

        void Report(int bytes)
        {
            if (run.IsCancellationRequested) return;
            downlSize = done + bytes;
            EventManager.Instance.PostEvent(EVENT_PREDOWNLOAD_PROGRESS, downlSize, totalSize);
            // Each map stands for an equal share of the bytes, whatever its own files weigh: with
            // 3 maps and 450 of 900 bytes the index is 1, the second map. The product is a long
            // because it can exceed an int.
            int index = totalSize > 0 ? (int)((long)downlSize * _mapIds.Length / totalSize) : 0;
            if (index == _index) return;
            _index = index;
            // At the full size the index equals the number of maps, so no further map is
            // announced.
            if (index < _mapIds.Length) EventManager.Instance.PostEvent(EVENT_PREDOWNLOAD_MAPSTART, MapId);
        }
    }
}
