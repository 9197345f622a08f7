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
