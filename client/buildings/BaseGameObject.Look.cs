namespace Town;

public enum OBJ_RENDER_STYLE { NORMAL = 1, HIGHLIGHTED, TRANSPARENT, FADE_IN_FADE_OUT }

// How the model is drawn, and the points from which labels hang.
public partial class BaseGameObject
{
    protected int render_order;

    /// <summary>0 until it is set first.</summary>
    protected OBJ_RENDER_STYLE render_style;
    protected bool hide_model;

    public int RenderOrder => render_order;

    /// <summary>How many orders above its own its pieces take.</summary>
    public int render_order_offset { get; set; }

    public void SetHideModel(bool setting) => hide_model = setting;

    public bool IsHideModel() => hide_model;

    public void SetHighlightColor(Color color) { }

    /// <summary>Where labels hang, or where an arrow points.</summary>
    public Vector3 GetHUDWorldPosition(bool is_arrow) => new(MapManager.Logic2WorldPos(m_data.GetCenterPos()), 0);

    /// <summary>Where tips rise.</summary>
    public Vector3 GetBaseWorldPos() => new(MapManager.Logic2WorldPos(m_data.GetCenterPos()), 0);

    public Vector3 GetCenterWorldPos() => new(MapManager.Logic2WorldPos(m_data.logic_pos + GetSize().vector2 * 0.5f), 0);

    /// <summary>The same points on the canvas.</summary>
    public Vector3 GetUIPosition(bool adjust, bool is_base, int adjust_pixel, bool is_arrow) => Vector3.Zero;

    /// <summary>Counts down until the object becomes active; the next call takes the countdown away.</summary>
    public void RefreshActiveTimeHud() { }
}
