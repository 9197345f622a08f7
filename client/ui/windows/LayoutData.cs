namespace Town;

/// <summary>What the window manager knows about one type of window.</summary>
public sealed class LayoutData(LayoutType type, string asset_name, string bundle_name, bool is_3d)
{
    LayoutBase? layout_instance;

    public readonly LayoutType layout_type = type;
    public readonly string bundle_name = bundle_name;

    /// <summary>The template of the last opening: some types have several.</summary>
    public string asset_name = asset_name;

    /// <summary>Whether it stands among models, below the 3D canvas.</summary>
    public readonly bool is_3d = is_3d;

    /// <summary>The window while it is open.</summary>
    public LayoutBase? LayoutIntance => layout_instance.OrNull();

    public void SetLayoutInstance(LayoutBase? instance) => layout_instance = instance;
}
