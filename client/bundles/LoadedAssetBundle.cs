namespace Town;

/// <summary>A bundle that is open or on its way, and how many hold it.</summary>
public sealed class LoadedAssetBundle(Task<Bundle?> opening)
{
    public int m_ReferencedCount = 1;

    /// <summary>It closes.</summary>
    public event Action? unload;

    public Bundle? m_AssetBundle => Opening.IsCompletedSuccessfully ? Opening.Result : null;

    /// <summary>Gives null where there is no such bundle.</summary>
    internal Task<Bundle?> Opening { get; } = opening;

    /// <summary>Held from its opening to its end.</summary>
    internal LoadedAssetBundle[] Needs { get; set; } = [];

    /// <summary>What was loaded from it lives on.</summary>
    public void OnUnload()
    {
        m_AssetBundle?.Close(withAssets: false);
        unload?.Invoke();
    }
}
