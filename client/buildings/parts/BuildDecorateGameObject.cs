namespace Town;

/// <summary>A building that the player dresses part by part, like the summer house. A badge says that there is something new for one.
/// Decorations have no class: content/README.md shows how to add one.</summary>
[ForBuildings(BuildType.Decorate)]
public sealed class BuildDecorateGameObject : BuildGameObject
{
    PlacedParts? _parts;
    HudDecorate? _hud;
    bool _loadingHud;

    static bool Viewing => ZOZire.moduleOtherUser.Viewing;

    string BuildId => $"{GetConfigID()}";

    public override void Init(BaseGameObjectData data)
    {
        _parts = new(this, Layers.MapUnit, _ =>
        {
            SetRenderStyle(OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
            SetRenderSortingOrder(render_order);
        });
        base.Init(data);
        var module = ZOZire.moduleMapBuilding;
        Listen(module, ModuleMapBuilding.EVENT_BUILD_PART_UNLOCK_CHANGE, _RefreshHud);
        Listen(module, ModuleMapBuilding.EVENT_BUILD_PLACE_CHANGE, _RefreshPlaces);
        Listen(module, ModuleMapBuilding.EVENT_BUILD_PART_CHANGE, _RefreshPlaces);
    }

    public override void Clear()
    {
        _parts?.Return();
        base.Clear();
        _HideHud();
    }

    public override void OnModelRecycle() => _parts?.Return();

    public override void OnModelChanged()
    {
        _parts?.Take(current_child_obj.OrNull());
        _RefreshPlaces();
        _RefreshHud();
    }

    public override void OnClick()
    {
        if (!Viewing) BuildDecorateView.Show(BuildId);
    }

    void _RefreshPlaces()
    {
        string turned = GetStyle() == 0 ? "" : $"_style{GetStyle()}";
        foreach (var place in _parts?.Places ?? [])
        {
            var (host, own) = (ZOZire.moduleOtherUser, ZOZire.moduleMapBuilding);
            string part = Viewing ? host.GetPartByPlace(BuildId, place.placeId) : own.GetPartByPlace(BuildId, place.placeId);
            string resName = Viewing ? host.GetResNameByPart(part) : own.GetResNameByPart(part);
            _parts!.Show(place, part, resName == "" ? "" : resName + turned);
        }
    }

    // ---- the badge

    void _RefreshHud()
    {
        if (m_data.status != Construction.FINISHED || Viewing || !ZOZire.moduleMapBuilding.HasNewUnlockedPart()) _HideHud();
        else if (_hud is null && !_loadingHud)
        {
            _loadingHud = true;
            HudDecorate.Load(m_data, badge =>
            {
                _loadingHud = false;
                if (this.Exists())
                {
                    _hud = badge;
                    _RefreshHud();
                }
                else badge.Hide();
            });
        }
    }

    void _HideHud()
    {
        _hud?.Hide();
        _hud = null;
    }
}
