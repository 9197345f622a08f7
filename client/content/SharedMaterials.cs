namespace Town;

/// <summary>Has everything ready that paints in a special way.</summary>
public static class ShaderManager
{
    public static void Init() => Effects.Prepare().Forget();
}

/// <summary>The materials that map objects and windows share. Who wants to change one for himself copies it.</summary>
public sealed class MaterialManager
{
    /// <summary>How map objects are painted; the first two are the plain way.</summary>
    public Material model_normal = new("") { Name = "mat_model_normal" }, model_fade = new("") { Name = "mat_model_fade" };
    public Material model_highlight = Make("mat_model_highlight"), model_transparent = Make("mat_model_transparent"), model_add = Make("mat_model_add");

    /// <summary>Pictures and texts without colours, and as flat shapes.</summary>
    public Material ui_grey = Make("mat_ui_grey"), image_shadow_grey = Make("mat_image_shadow_grey"), image_shadow_light_grey = Make("mat_image_shadow_light_grey");

    public static MaterialManager Instance { get; private set; } = new();

    /// <summary>Every start of the client gets new ones.</summary>
    public static void Init() => Instance = new();

    static Material Make(string name) => new(name) { Name = name };
}
