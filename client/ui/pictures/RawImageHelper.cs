namespace Town;

/// <summary>Shows icons, which tables name by bundle and picture, in images of any kind.</summary>
public static class RawImageExtension
{
    /// <summary>
    /// Shows an icon, at once if it is already loaded. Until it arrives the old one stays, unless that was the template's, or from before
    /// the image was last hidden: a window never opens with a picture that belongs to something else. If yet another icon is set meanwhile,
    /// this one is dropped, with its callback.
    /// </summary>
    public static void SetTexture(this Picture image, string bundle_name, string asset_name, Action? callback = null) =>
        RawImageHelper.Of(image).SetTexture(bundle_name, asset_name, callback);

    /// <param name="icon">A table's bundle and picture. Anything else shows nothing.</param>
    public static void SetTexture(this Picture image, string[]? icon, Action? callback = null)
    {
        if (icon is [var bundle, var asset, ..]) image.SetTexture(bundle, asset, callback);
        else
        {
            image.SetTexture();
            callback?.Invoke();
        }
    }

    /// <summary>Shows a player's face: the icon that they have chosen.</summary>
    public static void SetFace(this Picture image, string? icon) => image.SetTexture(moduleUser.GetAccountIcon(icon ?? "")?.icon);

    /// <summary>Loads the faces of players, so that a list of people doesn't open with empty frames.</summary>
    public static Task FetchFaces(IEnumerable<string> icons) =>
        Task.WhenAll(icons.Distinct().Select(static icon => RawImageHelper.Fetch(moduleUser.GetAccountIcon(icon)?.icon)));

    /// <summary>Shows nothing.</summary>
    public static void SetTexture(this Picture image) => RawImageHelper.Of(image).SetTexture();
}

/// <summary>Remembers which icon an image is to show.</summary>
public sealed class RawImageHelper : Component
{
    public static readonly Color Alpha_color = Color.White with { A = 0 }, Normal_color = Color.White;

    static readonly Dictionary<(string, string), Sprite> _dictLoaded = [];

    [Authored] Picture? raw_image;
    (string Bundle, string Asset)? _wanted;

    /// <summary>Whether an icon was shown since the image was last hidden.</summary>
    bool _isShown;

    /// <summary>The helper of an image. A node can have several images, and each has its own.</summary>
    public static RawImageHelper Of(Picture image)
    {
        foreach (var component in image.Node.Components)
            if (component is RawImageHelper known && known.raw_image == image) return known;
        var helper = image.Node.Add<RawImageHelper>();
        helper.raw_image = image;
        return helper;
    }

    public void SetTexture()
    {
        _wanted = null;
        Show(null);
    }

    public void SetTexture(string bundle_name, string asset_name, Action? callback)
    {
        var wanted = (bundle_name.ToLowerInvariant(), asset_name);
        if (_wanted != wanted)
        {
            _wanted = wanted;
            if (!IsLoaded(wanted))
            {
                if (raw_image.Exists()) raw_image.IsAwaited = !_isShown;
                LoadIcon(wanted, callback).Forget();
                return;
            }
            Show(_dictLoaded[wanted]);
        }
        callback?.Invoke();
    }

    protected override void OnDisabled() => _isShown = false;

    /// <summary>Loads an icon that will be needed soon, so that it can then be shown at once.</summary>
    public static async Task Fetch(string[]? icon)
    {
        if (icon is [var bundle, var asset, ..] && !IsLoaded((bundle.ToLowerInvariant(), asset)))
            await Load((bundle.ToLowerInvariant(), asset));
    }

    /// <summary>Lets go of all icons. Those that an image still shows stay in memory.</summary>
    public static void Forget() => _dictLoaded.Clear();

    static bool IsLoaded((string, string) icon) =>
        _dictLoaded.TryGetValue(icon, out var known) && known.Exists() && known.Texture.Exists();

    static async Task<Sprite?> Load((string Bundle, string Asset) icon)
    {
        var loaded = await AssetBundleManager.Load<Sprite>(icon.Bundle, icon.Asset);
        if (loaded is not null) _dictLoaded[icon] = loaded;
        return loaded;
    }

    async Task LoadIcon((string Bundle, string Asset) wanted, Action? callback)
    {
        var icon = await Load(wanted);
        if (!this.Exists() || _wanted != wanted) return;
        Show(icon);
        callback?.Invoke();
    }

    void Show(Sprite? icon)
    {
        _isShown = true;
        if (raw_image is Image image) image.Sprite = icon;
        if (raw_image is RawImage raw) raw.Texture = icon?.Texture;
        if (raw_image.Exists())
        {
            raw_image.Color = ColorFor(icon, raw_image.Color);
            raw_image.IsAwaited = false;
        }
    }

    /// <summary>The colour that makes an image invisible without a picture, and visible with one. A translucent tint stays.</summary>
    internal static Color ColorFor(Sprite? icon, Color now) => (icon, now.A) switch
    {
        (null, 1) => Alpha_color,
        (not null, 0) => Normal_color,
        _ => now,
    };
}
