namespace Town;

/// <summary>A bundle that is open or being opened, and how many use it.</summary>
public sealed class LoadedAssetBundle(Task<Bundle?> opening)
{
    public int m_ReferencedCount = 1;

    /// <summary>Raised when the bundle closes.</summary>
    public event Action? unload;

    public Bundle? m_AssetBundle => Opening.IsCompletedSuccessfully ? Opening.Result : null;

    internal string Name { get; init; } = "";

    /// <summary>Gives null if there is no such bundle.</summary>
    internal Task<Bundle?> Opening { get; } = opening;

    /// <summary>The bundles that it needs. They stay open as long as it does.</summary>
    internal LoadedAssetBundle[] Needs { get; set; } = [];

    /// <summary>Closes the bundle. Assets that were loaded from it stay usable.</summary>
    public void OnUnload()
    {
        m_AssetBundle?.Close(withAssets: false);
        unload?.Invoke();
    }
}
