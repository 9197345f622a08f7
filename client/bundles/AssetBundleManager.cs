using System.Collections;

namespace Town;

/// <summary>Opens bundles together with all that they need, each once, and loads assets from them.</summary>
public static partial class AssetBundleManager
{
    const string MANIFEST = "assets";

    static readonly Dictionary<string, LoadedAssetBundle> m_LoadedAssetBundles = [];
    static readonly List<Bundle> _everOpened = [];

    /// <summary>Cancelled when the client shuts down or restarts: whatever is still being loaded then never arrives.</summary>
    static CancellationTokenSource _run = new();

    /// <summary>Of bundles that come in variants ("name.variant"), the first of these is taken.</summary>
    public static string[] ActiveVariants { get; set; } = [];

    public static BundleManifest? AssetBundleManifestObject { get; set; }

    /// <summary>Reads the list of all bundles. Before it is there nothing can be loaded.</summary>
    public static AssetBundleLoadAssetOperation Initialize(string manifestAssetBundleName = MANIFEST)
    {
        return new(Load());

        async Task<EngineObject?> Load()
        {
            if (await Hold(manifestAssetBundleName).Opening is { } bundle)
                AssetBundleManifestObject = await bundle.LoadAsync<BundleManifest>("AssetBundleManifest");
            return AssetBundleManifestObject;
        }
    }

    /// <summary>Closes all bundles. Assets that were loaded from them stay usable.</summary>
    public static void DestroyAssetBundleManager()
    {
        _run.Cancel();
        _run = new();
        foreach (var bundle in m_LoadedAssetBundles.Values) bundle.OnUnload();
        m_LoadedAssetBundles.Clear();
    }

    /// <summary>Closes all bundles with everything that was ever loaded from them, even if it is still in use.</summary>
    public static void UnloadAll()
    {
        foreach (var bundle in _everOpened) bundle.Close(withAssets: true);
        _everOpened.Clear();
    }

    /// <summary>Loads an asset. Wait for the operation in a routine, then ask it for the asset.</summary>
    public static AssetBundleLoadAssetOperation LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
        new(Load(assetBundleName, assetName, type));

    /// <summary>Loads a template for the callback, which gets null if there is none.
    /// It is called within this call if the template is in memory, otherwise frames later.</summary>
    public static void LoadAsset(string assetBundleName, string assetName, Action<Template?> callback)
    {
        Load().Forget();

        async Task Load() => callback(await Load<Template>(assetBundleName, assetName));
    }

    /// <summary>Gives the callback a fresh instance at the top of the scene, or null.</summary>
    public static async Task InstantiateGameObjectAsync(string assetBundleName, string assetName, Action<Node?>? callback = null)
    {
        var template = await Load<Template>(assetBundleName, assetName);
        callback?.Invoke(template?.Make());
    }

    public static async Task<T?> Load<T>(string assetBundleName, string assetName) where T : EngineObject =>
        await Load(assetBundleName, assetName, typeof(T)) as T;

    static async Task<EngineObject?> Load(string bundleName, string assetName, Type type)
    {
        var run = _run.Token;
        if (LoadAssetBundle(bundleName) is not { } wanted)
        {
            await Task.Yield();
            return null;
        }
        if (!wanted.Opening.IsCompleted && type != typeof(SoundClip) && MissingBundles.IsLate(wanted.Name)) // sounds may join later
        {
            MissingBundles.Want(wanted.Name);
            if (type == typeof(Sprite)) MissingBundles.Explain(wanted.Opening).Forget();
        }
        var bundle = await wanted.Opening;
        var needs = wanted.Needs;
        if (Array.Exists(needs, static need => !need.Opening.IsCompleted))
        {
            // In a new checkout, a window doesn't wait for pictures that it doesn't show.
            if (bundle?.BundlesFor(type, assetName) is { } own)
                needs = Array.FindAll(needs, need => own.Contains(need.Name) || !MissingBundles.IsLate(need.Name));
            MissingBundles.Want(needs.Select(static need => need.Name));
        }
        bool isComplete = (await Task.WhenAll(needs.Select(static need => need.Opening))).All(static need => need is not null);
        run.ThrowIfCancellationRequested();
        var asset = isComplete && bundle is not null ? await bundle.LoadAsync(type, assetName) : null;
        run.ThrowIfCancellationRequested();
        if (asset is null) Say($"There is no {type.Name} {bundleName}/{assetName}");
        return asset;
    }

    /// <summary>Opens a bundle with all that it needs, or holds it once more. Null before there is a list of bundles.</summary>
    public static LoadedAssetBundle? LoadAssetBundle(string assetBundleName)
    {
        if (AssetBundleManifestObject is not null) return Hold(RemapVariantName(assetBundleName));
        Say($"{assetBundleName} was requested before the list of bundles was loaded");
        return null;
    }

    static LoadedAssetBundle Hold(string name, bool asNeed = false)
    {
        if (m_LoadedAssetBundles.TryGetValue(name, out var known))
        {
            if (asNeed || known.Opening.IsCompleted) known.m_ReferencedCount++; // requests while it opens share the first reference
            return known;
        }
        var bundle = m_LoadedAssetBundles[name] = new(Open(name)) { Name = name };
        bundle.Needs =
            [.. (AssetBundleManifestObject?.DependenciesOf(name) ?? []).Select(static need => Hold(RemapVariantName(need), asNeed: true))];
        return bundle;
    }

    static async Task<Bundle?> Open(string name)
    {
        var run = _run.Token;
        await MissingBundles.UntilPacked(run, [name]);
        var bundle = await Bundle.Open(GetActualAssetBundlePath(name));
        if (bundle is null && !run.IsCancellationRequested && MissingBundles.CanFetch(name)) bundle = await MissingBundles.Fetch(name, run);
        if (run.IsCancellationRequested) bundle?.Close(withAssets: true);
        run.ThrowIfCancellationRequested();
        if (bundle is not null) _everOpened.Add(bundle);
        return bundle;
    }

    /// <summary>The copy that an update brought wins over the packaged one.</summary>
    public static string GetActualAssetBundlePath(string bundleName)
    {
        string updated = FileManager.Instance.GetBundleWriteablePath() + bundleName;
        return File.Exists(updated) ? updated : FileManager.Instance.GetBundleReadOnlyPath() + bundleName;
    }

    /// <summary>The variant that is loaded for this name: the first active one or, without any, the first one listed.</summary>
    static string RemapVariantName(string name)
    {
        string start = name.Split('.')[0] + ".";
        return AssetBundleManifestObject!.WithVariant.Where(bundle => bundle.StartsWith(start, StringComparison.Ordinal)).MinBy(Rank)
            ?? name;

        static uint Rank(string bundle) => (uint)Array.IndexOf(ActiveVariants, bundle.Split('.')[1]); // one that is not active comes last
    }
}

/// <summary>An asset that is being loaded. Routines wait for it, then ask for the asset.</summary>
public sealed class AssetBundleLoadAssetOperation(Task<EngineObject?> loading) : IEnumerator
{
    public object? Current => null;

    public bool MoveNext() => !IsDone();

    public void Reset() { }

    public bool IsDone() => loading.IsCompleted;

    /// <summary>Null while it is on its way, and when there is none.</summary>
    public T? GetAsset<T>() where T : EngineObject => loading.IsCompletedSuccessfully ? loading.Result as T : null;
}
