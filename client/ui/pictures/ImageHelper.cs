namespace Town;

public static class ImageHelperExtension
{
    /// <summary>Loads and shows a sprite. If another one was set meanwhile,
    /// both are shown as they arrive, and the last one stays.</summary>
    public static void SetSprite(this Image image, string bundle_name, string asset_name, Action? callback = null) =>
        image.GetOrAddComponent<ImageHelper>().SetSprite(bundle_name, asset_name, callback);

    /// <summary>Shows nothing.</summary>
    [ForScripts] public static void SetSprite(this Image image) => image.GetOrAddComponent<ImageHelper>().SetSprite();
}

/// <summary>Remembers which sprite its image is to show.</summary>
public sealed class ImageHelper : Component
{
    (string Bundle, string Asset)? _wanted;

    public void SetSprite()
    {
        _wanted = null;
        Show(null);
    }

    public void SetSprite(string bundle_name, string asset_name, Action? callback)
    {
        var wanted = (bundle_name.ToLowerInvariant(), asset_name);
        if (_wanted == wanted) callback?.Invoke();
        else
        {
            _wanted = wanted;
            LoadIcon(wanted, callback).Forget();
        }
    }

    async Task LoadIcon((string Bundle, string Asset) wanted, Action? callback)
    {
        Show(await AssetBundleManager.Load<Sprite>(wanted.Bundle, wanted.Asset));
        callback?.Invoke();
    }

    void Show(Sprite? sprite)
    {
        if (Get<Image>() is not { } image) return;
        image.Sprite = sprite;
        image.Color = RawImageHelper.ColorFor(sprite, image.Color);
    }
}
