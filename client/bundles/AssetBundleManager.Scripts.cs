namespace Town;

// For scripts: closing single bundles, loading scenes from bundles, and choosing where bundles come from.
public static partial class AssetBundleManager
{
    public enum LogMode { All, JustErrors }

    public delegate string? OverrideBaseDownloadingURLDelegate(string bundleName);

    /// <summary>Asked where a bundle comes from. The first answer is used instead of <see cref="BaseDownloadingURL"/>.</summary>
    public static event OverrideBaseDownloadingURLDelegate? overrideBaseDownloadingURL;

    public static LogMode logMode { get; set; }

    /// <summary>Kept for scripts: the client finds its bundles by itself.</summary>
    public static string BaseDownloadingURL { get; set; } = "";

    public static void SetSourceAssetBundleURL(string absolutePath) =>
        BaseDownloadingURL = $"{absolutePath.TrimEnd('/')}/{AssetBundles.Utility.GetPlatformName()}/";

    public static void SetSourceAssetBundleDirectory(string relativePath) => BaseDownloadingURL = GetStreamingAssetsPath() + relativePath;

    /// <summary>Uses the server that a developer has named in a file of the content.</summary>
    public static void SetDevelopmentAssetBundleServer()
    {
        string url = FileManager.Instance.ReadAllTextByFullPath(FileManager.Instance.GetReadOnlyPath() + "AssetBundleServerURL").Trim();
        if (url == "") Log.Error("[AssetBundleManager] Development Server URL could not be found.");
        else SetSourceAssetBundleURL(url);
    }

    public static string GetStreamingAssetsPath() => "file://" + FileManager.Instance.GetReadOnlyPath().TrimEnd('/');

    public static string GetAssetBundleBaseDownloadingURL(string bundleName) =>
        (overrideBaseDownloadingURL?.GetInvocationList() ?? []).Select(ask => ((OverrideBaseDownloadingURLDelegate)ask)(bundleName))
            .FirstOrDefault(static url => url is not null) ?? BaseDownloadingURL;

    /// <summary>Always false: variants are chosen by this class.</summary>
    public static bool UsesExternalBundleVariantResolutionMechanism(string baseAssetBundleName) => false;

    public static bool IsAssetBundleDownloaded(string assetBundleName) =>
        m_LoadedAssetBundles.GetValueOrDefault(assetBundleName)?.m_AssetBundle is not null;

    /// <summary>Returns a bundle if it is open, and all that it needs. Null while one of them is being opened, and, with an error,
    /// if one can't be opened.</summary>
    public static LoadedAssetBundle? GetLoadedAssetBundle(string assetBundleName, out string? error)
    {
        error = null;
        if (!m_LoadedAssetBundles.TryGetValue(assetBundleName, out var bundle)) return null;
        LoadedAssetBundle[] all = [bundle, .. bundle.Needs];
        if (Array.Exists(all, static one => one is { Opening.IsCompleted: true, m_AssetBundle: null }))
            error = $"{assetBundleName} or a bundle that it needs can't be opened";
        return Array.TrueForAll(all, static one => one.m_AssetBundle is not null) ? bundle : null;
    }

    /// <summary>Releases a bundle. The last release closes it; assets that were loaded from it stay usable.</summary>
    public static void UnloadAssetBundle(string assetBundleName)
    {
        if (AssetBundleManifestObject is null) return;
        string name = RemapVariantName(assetBundleName);
        if (GetLoadedAssetBundle(name, out _) is { } bundle) Release(bundle);

        static void Release(LoadedAssetBundle bundle)
        {
            if (--bundle.m_ReferencedCount != 0) return;
            m_LoadedAssetBundles.Remove(m_LoadedAssetBundles.First(pair => pair.Value == bundle).Key);
            bundle.OnUnload();
            foreach (var need in bundle.Needs) Release(need);
        }
    }

    /// <summary>Loads a template that replaces the current scene, or is added to it.</summary>
    public static AssetBundleLoadAssetOperation LoadLevelAsync(string assetBundleName, string levelName, bool isAdditive)
    {
        return new(Load());

        async Task<EngineObject?> Load()
        {
            if (await Load<Template>(assetBundleName, levelName) is not { } level) return null;
            if (isAdditive) level.Make();
            else Scene.Load(() => level.Make());
            return level;
        }
    }

    static void Say(string problem)
    {
        if (logMode == LogMode.All) Log.Warning("[AssetBundleManager] " + problem);
    }
}
