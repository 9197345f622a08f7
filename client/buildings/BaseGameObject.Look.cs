using System.Collections;

namespace Town;

public enum OBJ_RENDER_STYLE { NORMAL = 1, HIGHLIGHTED, TRANSPARENT, FADE_IN_FADE_OUT }

// How the model is drawn. A new model takes over the settings of the last one.
public partial class BaseGameObject
{
    static readonly Color Locked = new(0.5f, 0.5f, 0.5f), Flash = new(178 / 255f, 178 / 255f, 178 / 255f);

    const int MOST_LAYERS = 29;

    /// <summary>0 until it is set for the first time.</summary>
    OBJ_RENDER_STYLE render_style;
    bool hide_model, _needBreakFade;

    /// <summary>The colour in which it glows while it is edited.</summary>
    Color _glow;

    /// <summary>The glow to use now: none while the player tries on a look, whose own colours should show.</summary>
    Color Glow => moduleBuildingAppearance.isPreview ? default : _glow;

    protected bool _isFading;

    public OBJ_RENDER_STYLE RenderStyle => render_style;

    public int render_order { get; private set; }

    /// <summary>How many drawing orders above its own the pieces of its model take up.</summary>
    public int render_order_offset { get; set; }

    List<T> Pieces<T>(bool inactiveToo = true) where T : class => current_child_obj.OrNull()?.All<T>(inactiveToo) ?? [];

    void Paint(OBJ_RENDER_STYLE style)
    {
        var glowing = style == OBJ_RENDER_STYLE.HIGHLIGHTED ? MaterialManager.Instance.model_highlight.Copy() : null;
        glowing?.SetColor("_GlowColor", Glow);
        var color = style == OBJ_RENDER_STYLE.NORMAL && m_data.target_item_ids != "" ? Locked : Color.White;
        if (style == OBJ_RENDER_STYLE.TRANSPARENT) color = color with { A = 0.2f };
        foreach (var sprite in Pieces<SpriteRenderer>())
        {
            sprite.Material = MaterialOf(sprite.Material, style, glowing);
            sprite.Color = color;
        }
        foreach (var outline in Pieces<Shape>()) outline.Enabled = style != OBJ_RENDER_STYLE.TRANSPARENT;
        foreach (var smoke in Pieces<Particles>()) smoke.Enabled = IsSeen(smoke);
    }

    void Fade(OBJ_RENDER_STYLE before, OBJ_RENDER_STYLE style, bool needFade)
    {
        if (!needFade) _needBreakFade = _isFading;
        else if (!_isFading)
            this.SafeStartCoroutine(style switch
            {
                OBJ_RENDER_STYLE.TRANSPARENT => SetRenderersFadeAnimation(0, 0.5f, 1),
                OBJ_RENDER_STYLE.NORMAL => SetRenderersFadeAnimation(before == OBJ_RENDER_STYLE.TRANSPARENT ? 0.5f : 0, 1, 2),
                _ => SetRenderersFadeAnimation(0, 0, 2)
            });
    }

    /// <summary>Returns the material for a style. Water and light keep their own.</summary>
    static Material? MaterialOf(Material? now, OBJ_RENDER_STYLE style, Material? glowing)
    {
        var materials = MaterialManager.Instance;
        if (now is { Name: "mat_model_add" } && style == OBJ_RENDER_STYLE.NORMAL) return materials.model_add;
        if (now is not null && (now.Name.Contains("water") || now.Name.Contains("add"))) return now;
        return style switch
        {
            OBJ_RENDER_STYLE.HIGHLIGHTED => glowing,
            OBJ_RENDER_STYLE.FADE_IN_FADE_OUT => materials.model_fade,
            _ => materials.model_normal
        };
    }

    public IEnumerator SetRenderersFadeAnimation(float startAlpha, float endAlpha, float duration)
    {
        if (!this.Exists()) yield break;
        _isFading = true;
        var sprites = Pieces<SpriteRenderer>(inactiveToo: false);
        for (float elapsed = 0; elapsed < duration && !_needBreakFade; elapsed += Clock.Delta)
        {
            foreach (var sprite in sprites) _SetRenderderAlpha(sprite, float.Lerp(startAlpha, endAlpha, elapsed / duration));
            yield return Wait.EndOfFrame;
        }
        if (!_needBreakFade)
            foreach (var sprite in sprites) _SetRenderderAlpha(sprite, endAlpha);
        _isFading = _needBreakFade = false;
    }

    public void ClearFadeAnimation()
    {
        _isFading = _needBreakFade = false;
        foreach (var sprite in Pieces<SpriteRenderer>(inactiveToo: false))
            _SetRenderderAlpha(sprite, render_style == OBJ_RENDER_STYLE.TRANSPARENT ? 0.5f : 1);
    }

    protected void _SetRenderderAlpha(SpriteRenderer? render, float alpha)
    {
        if (render.Exists()) render.Color = render.Color with { A = alpha };
    }

    /// <summary>Fades the object out, then removes it from the map.</summary>
    public IEnumerator FadeoutDestroyCo(float duration)
    {
        yield return SetRenderersFadeAnimation(1, 0, duration);
        yield return DestoryGameObjectCo();
    }

    public void RefreshRenderOffset()
    {
        foreach (var marker in Pieces<RenderOrderOffset>()) render_order_offset = Math.Max(render_order_offset, marker.Offset);
        render_order_offset = Math.Clamp(render_order_offset, 0, MOST_LAYERS);
    }

    public void SetHideModel(bool setting)
    {
        hide_model = setting;
        foreach (var piece in Pieces<Renderer>()) piece.Enabled = IsSeen(piece);
        if (this.Exists()) OnModelHideChange(setting);
    }

    public bool IsHideModel() => hide_model;

    /// <summary>Whether a piece of the model is drawn. Smoke isn't under thin fog.</summary>
    bool IsSeen(Renderer piece) => !hide_model && !(piece is Particles && render_style == OBJ_RENDER_STYLE.TRANSPARENT);

    public void SetHighlightColor(Color color)
    {
        _glow = color;
        if (render_style != OBJ_RENDER_STYLE.HIGHLIGHTED) return;
        foreach (var sprite in Pieces<SpriteRenderer>()) sprite.Material?.SetColor("_GlowColor", Glow);
    }
}
