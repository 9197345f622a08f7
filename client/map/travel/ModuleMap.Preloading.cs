namespace Town;

// Fetches the pictures that a map needs before it is shown.
public partial class ModuleMap
{
    public const string SOUND = "sound";
    const string LAYOUT = "layout";
    const float MB = 1_000_000;

    static readonly string[] ALWAYS =
        [LAYOUT, SOUND, "common_materials", "headicon", "piggybankicon", .. Enumerable.Range(1, 10).Select(static i => $"m_f_pfb{i}")];
    static readonly string[] SHARED_ICONS = ["", "mapbuildingicon", "mapresourceicon", "mapchesticon"];

    /// <summary>Objects whose models were already looked up in this search.</summary>
    static readonly HashSet<int> _processedIds = [];

    /// <summary>Makes sure that the layout, the fog and the ground of a map are there.</summary>
    public async Task<bool> PreloadConfig(int sceneId)
    {
        ModuleUpdate.ReportLoadMapInfo(sceneId, "地图配置文件下载开始");
        if (!moduleUpdate.isFullPackage)
        {
            Log.Info("~~~~~~~~ LoadMap: Preload Config Files");
            foreach (string name in new[] { $"scene_map_{sceneId}", $"fog_data_{sceneId}", $"block_data_{sceneId}" })
                if (!moduleUpdate.AssetExist(name) && !await Fetch(name, null)) return false;
        }
        ModuleUpdate.ReportLoadMapInfo(sceneId, "地图配置文件下载完成");
        return true;
    }

    /// <summary>Downloads a file, trying until it is there. Returns false only if the game restarts meanwhile.</summary>
    async Task<bool> Fetch(string name, IProgress<int>? progress)
    {
        while (!await moduleUpdate.DownloadAsset(name, progress))
        {
            if (_destroyed) return false;
            await moduleView.MessageBox(UtilsFunc.I18n(CommonTexts.SERVICE), UtilsFunc.I18n(CommonTexts.NO_DOWNLOAD), top: true);
        }
        return true;
    }

    /// <summary>Fetches the models of these objects and everything else that the map shows.
    /// Returns false if the player doesn't want that.</summary>
    public async Task<bool> MapPreload(BaseGameObjectData[] datas)
    {
        Report("地图资源文件下载开始");
        await UntilPacked(datas);
        string[] names = moduleUpdate.isFullPackage ? [] : [.. GetMapAssets(ShownMapId, datas)];
        if (names.Length > 0)
        {
            Report("真地图资源文件下载开始"); // only now is anything downloaded
            if (!await FetchAll(names)) return false;
            Report("真地图资源文件下载完成");
        }
        Report("地图资源文件下载完成");
        return true;

        static void Report(string step) => ModuleUpdate.ReportLoadMapInfo(MapManager.CurMapId, step);
    }

    /// <summary>Waits until all that the player is about to see is packed. What lies in the fog comes next.
    /// Windows wait for their own pictures.</summary>
    async Task UntilPacked(BaseGameObjectData[] datas)
    {
        if (AssetBundleManager.AssetBundleManifestObject is not { } manifest || !Packing.IsGoingOn(Folders.Content)) return;
        string[] models = [GroundOf(ShownMapId), .. PlayersOn(ShownMapId), .. MapManager.Party.Select(ModelOf),
            .. datas.Where(static data => data.GetFogGridType() != FogGridType.Full).Select(static data => data.GetResName())];
        string[] needed = [.. models.Concat(models.SelectMany(manifest.DependenciesOf)).Distinct()];
        MissingBundles.Want(needed);
        await MissingBundles.UntilPacked(default, needed, share => DispatchEvent(EVENT_PRELOAD_PACKING, share));
        MissingBundles.Want(GetMapAssetNames(ShownMapId, datas)
            .Except([SOUND, .. manifest.DependenciesOf(SOUND), .. manifest.DependenciesOf(LAYOUT)]));

        static string ModelOf(int actor) => moduleDressUp.GetResNameByNPCId($"{actor}");
    }

    async Task<bool> FetchAll(string[] names)
    {
        Log.Info("~~~~~~~~ LoadMap: Preload Asset Files");
        int total = names.Sum(moduleUpdate.GetAssetSize);
        if (total > 0 && moduleUpdate.downloadConfirm)
        {
            bool? agrees = await moduleView.Ask(UtilsFunc.I18n("ui.attention"),
                UtilsFunc.I18n("ui.download.prompt.entermap", UtilsFunc.Number(total / MB, "F2") + "MB"), top: true);
            if (agrees == false) Loop.Quit();
            if (agrees != true) return false; // the connection may have been lost meanwhile
        }
        DispatchEvent(EVENT_PRELOAD_START, total);
        long downloaded = 0;
        var progress = new DownloadProgress(bytes => DispatchEvent(EVENT_PRELOAD_LOADING, (int)(downloaded + bytes)));
        foreach (string name in names)
        {
            if (!await Fetch(name, progress)) return false;
            downloaded += moduleUpdate.GetAssetSize(name);
            DispatchEvent(EVENT_PRELOADED_FILE, name);
        }
        DispatchEvent(EVENT_PRELOAD_FINISH);
        return true;
    }

    // ---- what a map needs

    /// <summary>The bundles that a map needs and that aren't there, each once.</summary>
    public static List<string> GetMapAssets(string mapId, BaseGameObjectData[] datas) =>
        [.. GetMapAssetNames(mapId, datas).Where(static name => !moduleUpdate.AssetExist(name) && IsListed(name))];

    static IEnumerable<string> GetMapAssetNames(string mapId, BaseGameObjectData[] datas)
    {
        _processedIds.Clear();
        List<string> names = [.. _GetDefResNames(mapId), .. datas.SelectMany(_GetResNames)];
        if (IsGardenMap(mapId) || IsNPCGardenMap(mapId)) names.AddRange(datas.SelectMany(_GetPlantNames));
        if (AssetBundleManager.AssetBundleManifestObject is { } manifest) names.AddRange([.. names.SelectMany(manifest.DependenciesOf)]);
        return names.Distinct();
    }

    /// <summary>Whether there is such a file: the game would ask for ever for one that no list names.</summary>
    static bool IsListed(string name)
    {
        if (moduleUpdate.IsListed(name)) return true;
        Log.Warning($"a map needs the file \"{name}\", which doesn't exist");
        return false;
    }

    static List<string> _GetDefResNames(string mapId) =>
    [
        .. ALWAYS,
        .. PlayersOn(mapId),
        GroundOf(mapId),
        .. moduleTpl.Sorted<TplNPC>().Where(npc => npc.appearMapId == mapId).Select(static npc => npc.resName),
        .. moduleTpl.Sorted<TplStory>().Where(story => story.mapId == mapId)
            .SelectMany(static story => ChangeTargets(story).Prepend(story.resName))
    ];

    static IEnumerable<string> PlayersOn(string mapId) =>
        (moduleTpl.GetMapTpl(mapId)?.playerIdList ?? []).Select(static id => moduleTpl.GetNPCTpl(id)?.resName).OfType<string>();

    static string GroundOf(string mapId) => "bg_scene" + mapId;

    static List<string> _GetResNames(BaseGameObjectData data) => _GetResNamesByTypeAndId(data.type, data.resource_id);

    static List<string> _GetPlantNames(BaseGameObjectData data) =>
        moduleGarden.GetPlantDataByField($"{data.id}") is { } plant
            && moduleGarden.GetPlantResName(plant.gId) is not "" and var name ? [name] : [];

    static List<string> _GetResNamesByTypeAndId(OBJECT_TYPE type, int id)
    {
        if (!_processedIds.Add(id)) return [];
        switch (type)
        {
            case OBJECT_TYPE.RESOURCE when moduleTpl.GetMapResourceTpl(id) is { } row:
                return [.. Own(row.icon, row.resName, row.simpleResName), .. ChangeTargets(row)];
            case OBJECT_TYPE.BUILD when moduleTpl.GetMapBuildingTpl(id) is { } row:
                return [.. Own(row.icon, row.resName, row.simpleResName, row.simpleMirrorResName),
                    .. ForBuildingsAttribute.KindOf(BuildingTypes.Of(row.logic)).GetOtherModels(row), .. ChangeTargets(row)];
            case OBJECT_TYPE.CHEST when moduleTpl.GetMapChestTpl(id) is { } row:
                var look = moduleTpl.GetMapChestAppearanceTpl(row.appearanceId);
                return [.. Own(look?.icon ?? [], look?.resName ?? ""), .. ChangeTargets(row)];
            case OBJECT_TYPE.ACTOR when moduleTpl.GetNPCTpl(id) is { } row:
                return [.. Own(row.icon, row.resName, row.iconRound.FirstOrDefault(""))];
            default: return [];
        }

        static IEnumerable<string> Own(string[] icon, params string[] models) =>
            models.Prepend(icon.FirstOrDefault("")).Where(static name => !SHARED_ICONS.Contains(name));
    }

    /// <summary>The models of what takes the place of an object later, unless they were already looked up.</summary>
    static IEnumerable<string> ChangeTargets(WithEnding row) =>
        row.SuccessorIds().SelectMany(static target => _GetResNamesByTypeAndId(target.Type, target.Id.ToInt()));
}
