namespace Town;

/// <summary>Knows which windows the content brings: a button that would open nothing stays off the screen.</summary>
public static class MenuWindows
{
    static readonly Dictionary<string, Bundle?> Bundles = [];

    public static async Task Load()
    {
        foreach (string name in (string[])["layout", "layout_init"])
            if (Bundles.GetValueOrDefault(name).OrNull() is null && AssetBundleManager.LoadAssetBundle(name) is { } held)
                Bundles[name] = await held.Opening;
    }

    /// <summary>Whether the content has a window; false until <see cref="Load"/> has ended.</summary>
    public static bool Has(LayoutType type) =>
        GUIManager.Instance.GetLayoutData(type) is { } data
        && Bundles.GetValueOrDefault(data.bundle_name).OrNull()?.Has<Template>($"{type}") == true;

    /// <summary>Whether there is a template of that name that isn't a window.</summary>
    public static bool HasPiece(string name) => Bundles.GetValueOrDefault("layout").OrNull()?.Has<Template>(name) == true;
}
