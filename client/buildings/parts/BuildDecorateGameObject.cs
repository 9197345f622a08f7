/*
 * Puts the chosen parts on a decorated building and keeps them there when its model changes.
 * PlacedParts holds the places of the current model; _RefreshPlaces fills them from the player's
 * own choices or, during a visit, from those of the host. Parts go back before their model is
 * recycled or the building is cleared.
 */
namespace Town;

/// <summary>A building that the player decorates part by part, like the summer house. A badge says that there is a new part.
/// Plain decorations have no class of their own: content/README.md shows how to add one.</summary>
[ForBuildings(BuildType.Decorate)]
public sealed class BuildDecorateGameObject : BuildGameObject
{
    readonly PooledHud _badge = new("hud_decorate");
    PlacedParts? _parts;

    static bool Viewing => moduleOtherUser.Viewing;

    string BuildId => $"{GetConfigID()}";

    public override void Init(BaseGameObjectData data)
    {
        // Made before base.Init, so that a model arriving during that call already finds it. The
        // callback gives the building's render style and order to what is placed.
        _parts = new(this, Layers.MapUnit, _ =>
        {
            SetRenderStyle(OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
            SetRenderSortingOrder(render_order);
        });
        base.Init(data);
        Listen(moduleMapBuilding, ModuleMapBuilding.EVENT_BUILD_PART_UNLOCK_CHANGE, _RefreshHud);
        Listen(moduleMapBuilding, ModuleMapBuilding.EVENT_BUILD_PLACE_CHANGE, _RefreshPlaces);
        Listen(moduleMapBuilding, ModuleMapBuilding.EVENT_BUILD_PART_CHANGE, _RefreshPlaces);
    }

    public override void Clear()
    {
        _parts?.Return();
        base.Clear();
    }

    public override void OnModelRecycle() => _parts?.Return();

    public override void OnModelChanged()
    {
        _parts?.SetModel(current_child_obj.OrNull());
        _RefreshPlaces();
        _RefreshHud();
    }

    public override void OnClick()
    {
        if (!Viewing) BuildDecorateView.Show(BuildId);
    }

    void _RefreshPlaces()
    {
        // Parts turn with the building: in style 1 a part "lamp" becomes "lamp_style1". An empty
        // name stays empty, without the suffix.
        string turned = GetStyle() == 0 ? "" : $"_style{GetStyle()}";
        foreach (var place in _parts?.Places ?? [])
        {
            string part = Viewing
                ? moduleOtherUser.GetPartByPlace(BuildId, place.placeId) : moduleMapBuilding.GetPartByPlace(BuildId, place.placeId);
            string resName = Viewing ? moduleOtherUser.GetResNameByPart(part) : moduleMapBuilding.GetResNameByPart(part);
            _parts!.Show(place, part, resName == "" ? "" : resName + turned);
        }
    }

    void _RefreshHud()
    {
        // HasNewUnlockedPart isn't asked about a particular building, so one new part can bring up
        // the badge on several.
        if (!m_data.IsFinished || Viewing || !moduleMapBuilding.HasNewUnlockedPart()) _badge.Hide();
        else _badge.Show(this, piece => piece.Get<HudDecorate>()!.SetData(this));
    }
}
