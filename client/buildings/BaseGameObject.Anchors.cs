namespace Town;

// The anchors of labels, tips and arrows, and the countdown over an object that isn't active yet.
public partial class BaseGameObject
{
    HudActiveTimeInfo? _activeTimeHud;
    bool _loadingActiveTimeHud;

    Vector3 Beside => new(MapManager.Logic2WorldPos(m_data.GetCenterPos()), 0);

    Vector3? PlaceOf<T>() where T : Component => current_child_obj.OrNull()?.GetBelow<T>(inactiveToo: true)?.Node.Position;

    /// <summary>Where labels hang, or where an arrow points.</summary>
    public Vector3 GetHUDWorldPosition(bool is_arrow) => (is_arrow ? PlaceOf<ObjArrowNode>() : null) ?? PlaceOf<ObjHudNode>() ?? Beside;

    /// <summary>Where tips begin to rise.</summary>
    public Vector3 GetBaseWorldPos() => PlaceOf<ObjTipsNode>() ?? Beside;

    /// <summary>Where tips begin to rise that mustn't hide what the object does.</summary>
    public Vector3 Above => GetHUDWorldPosition(false) + 1.5f * Vector3.UnitY;

    /// <summary>Where the guide's finger points: at the object itself. Beside its price, the finger would lie on a neighbour.</summary>
    public Vector3 Tip => (GetBaseWorldPos() + GetHUDWorldPosition(is_arrow: true)) / 2;

    public Vector3 GetCenterWorldPos()
    {
        var half = MapManager.Logic2WorldPos(GetSize() * 0.5f);
        return (m_data.isPartition ? Node.Position : new(MapManager.Logic2WorldPos(m_data.logic_pos), 0)) + new Vector3(half, 0);
    }

    public Vector3 GetPlantHarvestNodePosition() => ToCanvas(PlaceOf<PlantHarvestNode>() ?? Node.Position);

    /// <summary>Returns one of the anchors as a position on the canvas.</summary>
    /// <param name="adjust">Whether it stays adjust_pixel below the upper edge, unless the object itself stands higher.</param>
    public Vector3 GetUIPosition(bool adjust, bool is_base, int adjust_pixel, bool is_arrow)
    {
        if (!this.Exists() || !Camera.Main.Exists()) return Vector3.Zero;
        var place = ToCanvas(is_base ? GetBaseWorldPos() : GetHUDWorldPosition(is_arrow));
        float highest = GUIManager.CanvasHeight / 2 - adjust_pixel;
        return adjust && place.Y > highest ? place with { Y = MathF.Max(highest, ToCanvas(GetBaseWorldPos()).Y) } : place;
    }

    public static Vector3 ToCanvas(Vector3 world) =>
        Camera.Main.OrNull() is { } camera ? GUIManager.Instance.ScreenPosToUIPos(camera.ToScreen(world)) : Vector3.Zero;

    /// <summary>Counts down until the object becomes active. The next call takes the countdown away, so taps toggle it.</summary>
    public void RefreshActiveTimeHud()
    {
        if (m_data.IsActive() || m_data.IsInFog() || _activeTimeHud is not null) _HideActiveTimeHud();
        else if (!_loadingActiveTimeHud)
        {
            _loadingActiveTimeHud = true;
            HudActiveTimeInfo.Load(m_data, _SetActiveTimeHud);
        }
    }

    void _SetActiveTimeHud(HudActiveTimeInfo? hud)
    {
        _loadingActiveTimeHud = false;
        if (this.Exists())
        {
            _activeTimeHud = hud;
            GUIManager.Instance.HUDController?.SetHudTarget(hud?.Node, this);
        }
        else hud?.Hide();
    }

    /// <summary>Called when the countdown has ended by itself.</summary>
    public void ForgetActiveTimeHud(HudActiveTimeInfo hud)
    {
        if (_activeTimeHud == hud) _activeTimeHud = null;
    }

    void _HideActiveTimeHud(bool force = false)
    {
        if (_activeTimeHud is not { } hud || (!force && !hud.Node.Active)) return;
        hud.Hide();
        _activeTimeHud = null;
    }
}
