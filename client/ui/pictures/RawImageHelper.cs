namespace Town;

/// <summary>Shows icons that tables name by bundle and picture, whatever kind of image they go to.</summary>
public static class RawImageExtension
{
    /// <summary>Loaded icons are there at once. Until a new one comes the old one stays, but not what the template has, or what was there
    /// before the image was hidden: a window never opens with the picture of another. An icon that was replaced meanwhile is dropped, with
    /// its callback.</summary>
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

    /// <summary>Shows a player, by the icon that he has chosen.</summary>
    public static void SetFace(this Picture image, string? icon) => image.SetTexture(ZOZire.moduleUser.GetAccountIcon(icon ?? "")?.icon);

    /// <summary>Loads them, so that a list of people doesn't open with empty frames.</summary>
    public static Task FetchFaces(IEnumerable<string> icons) =>
        Task.WhenAll(icons.Distinct().Select(static icon => RawImageHelper.Fetch(ZOZire.moduleUser.GetAccountIcon(icon)?.icon)));

    /// <summary>Shows nothing.</summary>
    public static void SetTexture(this Picture image) => RawImageHelper.Of(image).SetTexture();
}

/// <summary>Remembers which icon an image shall show.</summary>
public sealed class RawImageHelper : Component
{
    public static readonly Color Alpha_color = Color.White with { A = 0 }, Normal_color = Color.White;

    static readonly Dictionary<(string, string), Sprite> _dictLoaded = [];

    [Authored] Picture? raw_image;
    (string Bundle, string Asset)? _wanted;

    /// <summary>An icon was shown since the image was last hidden.</summary>
    bool _isShown;

    /// <summary>A node can have several images: each has its own.</summary>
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

    /// <summary>Whoever asks for this icon soon has it at once.</summary>
    public static async Task Fetch(string[]? icon)
    {
        if (icon is [var bundle, var asset, ..] && !IsLoaded((bundle.ToLowerInvariant(), asset)))
            await Load((bundle.ToLowerInvariant(), asset));
    }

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
        if (raw_image.Exists()) (raw_image.Color, raw_image.IsAwaited) = (ColorFor(icon, raw_image.Color), false);
    }

    /// <summary>An image without a picture is invisible; a tint that lets something shine through stays.</summary>
    internal static Color ColorFor(Sprite? icon, Color now) => (icon, now.A) switch
    {
        (null, 1) => Alpha_color,
        (not null, 0) => Normal_color,
        _ => now,
    };
}
