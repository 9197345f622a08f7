using System.Collections;

namespace Town;

/// <summary>Opens the bundles of assets and everything they need.</summary>
public static class AssetBundleManager
{
    public static void SetSourceAssetBundleURL(string absolutePath) { }

    /// <summary>Loads the list of all bundles; null when that cannot even begin.</summary>
    public static IEnumerator? Initialize() => null;

    /// <summary>Wait for it as a routine, then ask for the asset.</summary>
    public static AssetBundleLoadAssetOperation LoadAssetAsync(string assetBundleName, string assetName, Type type) => new();

    /// <summary>An asset, or null.</summary>
    public static async Task<T?> Load<T>(string assetBundleName, string assetName) where T : EngineObject =>
        await Bundle.Open(FileManager.Instance.GetBundleReadOnlyPath() + assetBundleName) is { } bundle ? await bundle.LoadAsync<T>(assetName) : null;

    /// <summary>Makes a copy of a template; null where there is none.</summary>
    public static async Task InstantiateGameObjectAsync(string assetBundleName, string assetName, Action<Node?>? callback = null)
    {
        var template = await Load<Template>(assetBundleName, assetName);
        callback?.Invoke(template?.Make());
    }

    public static void DestroyAssetBundleManager() { }

    /// <summary>With everything that was loaded from them.</summary>
    public static void UnloadAll() { }
}

/// <summary>An asset on its way.</summary>
public class AssetBundleLoadAssetOperation : IEnumerator
{
    public object? Current => null;

    public bool MoveNext() => false;

    public void Reset() { }

    public T? GetAsset<T>() where T : EngineObject => null;
}
