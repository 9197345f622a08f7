using System.Collections;

namespace Town;

/// <summary>Prepares every effect before it is first seen, and holds the shaders that scripts know by name.</summary>
public sealed class ShaderManager
{
    const string BUNDLE = "shader";

    public Shader? transparent_colored_shader_, grey_color_shader_, text_shader_, background_shader_, common_outline_;

    bool inited;

    public static ShaderManager Instance { get; } = new();

    public IEnumerator InitCo()
    {
        if (inited) yield break;
        Effects.Prepare().Forget();
        yield return SharedAssets.Load<Shader>(BUNDLE, "Unlit - Transparent Colored", it => transparent_colored_shader_ = it);
        yield return SharedAssets.Load<Shader>(BUNDLE, "GreyColor", it => grey_color_shader_ = it);
        yield return SharedAssets.Load<Shader>(BUNDLE, "Unlit - Text", it => text_shader_ = it);
        yield return SharedAssets.Load<Shader>(BUNDLE, "Background", it => background_shader_ = it);
        yield return SharedAssets.Load<Shader>(BUNDLE, "CommonOutline", it => common_outline_ = it);
        inited = true;
    }

    /// <summary>Makes the three shaders that need no bundle.</summary>
    [ForScripts] public void Init()
    {
        if (inited) return;
        transparent_colored_shader_ = new("");
        grey_color_shader_ = new("mat_ui_grey");
        text_shader_ = new("");
        inited = true;
    }

    public void Destroy()
    {
        inited = false;
        transparent_colored_shader_ = grey_color_shader_ = text_shader_ = background_shader_ = common_outline_ = null;
    }
}

/// <summary>The materials that map objects and windows share. To change one for a single object, copy it.</summary>
public sealed class MaterialManager
{
    /// <summary>Draws things as they are. Used until the other materials are loaded, and in place of missing ones.</summary>
    static readonly Material Plain = new("");

    /// <summary>For map objects.</summary>
    public Material model_normal = Plain, model_highlight = Plain, model_transparent = Plain, model_fade = Plain, model_add = Plain;

    /// <summary>For pictures and texts in grey, and as flat shapes.</summary>
    public Material ui_grey = Plain, image_shadow_grey = Plain, image_shadow_light_grey = Plain;

    bool inited;

    public static MaterialManager Instance { get; } = new();

    public IEnumerator InitCo()
    {
        if (inited) yield break;
        yield return LoadMaterialImpl("mat_model_normal", it => model_normal = it);
        yield return LoadMaterialImpl("mat_model_highlight", it => model_highlight = it);
        yield return LoadMaterialImpl("mat_model_transparent", it => model_transparent = it);
        yield return LoadMaterialImpl("mat_model_fade", it => model_fade = it);
        yield return LoadMaterialImpl("mat_model_add", it => model_add = it);
        yield return LoadMaterialImpl("mat_ui_grey", it => ui_grey = it);
        yield return LoadMaterialImpl("mat_image_shadow_grey", it => image_shadow_grey = it);
        yield return LoadMaterialImpl("mat_image_shadow_light_grey", it => image_shadow_light_grey = it);
        inited = true;
    }

    public void Destroy()
    {
        inited = false;
        model_normal = model_highlight = model_transparent = model_fade = model_add = ui_grey = image_shadow_grey =
            image_shadow_light_grey = Plain;
    }

    static IEnumerator LoadMaterialImpl(string asset_name, Action<Material> callback) =>
        SharedAssets.Load<Material>("material", asset_name, it => callback(it ?? Plain));
}

static class SharedAssets
{
    public static IEnumerator Load<T>(string bundle, string name, Action<T?> callback) where T : EngineObject
    {
        var loading = AssetBundleManager.LoadAssetAsync(bundle, name, typeof(T));
        yield return loading;
        callback(loading.GetAsset<T>());
    }
}
