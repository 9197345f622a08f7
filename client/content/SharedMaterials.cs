using System.Collections;

namespace Town;

/// <summary>The shaders that effects share.</summary>
public sealed class ShaderManager
{
    public static ShaderManager Instance { get; } = new();

    public IEnumerator InitCo() { yield break; }

    public void Destroy() { }
}

/// <summary>The materials that map objects and windows share.</summary>
public sealed class MaterialManager
{
    public static MaterialManager Instance { get; } = new();

    /// <summary>How map objects are painted.</summary>
    public Material model_normal = new("") { Name = "mat_model_normal" }, model_highlight = new("mat_model_highlight") { Name = "mat_model_highlight" };
    public Material model_fade = new("mat_model_fade") { Name = "mat_model_fade" }, model_add = new("mat_model_add") { Name = "mat_model_add" };

    /// <summary>Pictures and texts without colours, and as flat shapes.</summary>
    public Material ui_grey = new("mat_ui_grey"), image_shadow_grey = new("mat_image_shadow_grey"), image_shadow_light_grey = new("mat_image_shadow_light_grey");

    public IEnumerator InitCo() { yield break; }

    public void Destroy() { }
}
