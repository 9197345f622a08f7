/*
 * Keeps the monument's model, its like count and its badge in step with the player's data. The
 * model has two sources: _OnModelRefresh sets the look in use, while _OnModelPreview sets the one
 * being tried on and remembers it in _previewed. As long as that is filled and the module is in
 * preview, refreshes leave the model alone. Each model that arrives goes through OnModelChanged,
 * which writes the count on it and updates the badge.
 */
namespace Town;

/// <summary>The monument that counts the likes of a town. It has several looks; a badge says when the player can get a new one.</summary>
[ForBuildings(BuildType.Liked)]
public sealed class BuildLikedGameObject : BuildGameObject
{
    readonly PooledHud hud_building_change = new("hud_building_change");

    /// <summary>The model of the look that is being tried on; empty for none. Other models that arrive don't replace it.</summary>
    string _previewed = "";

    static bool Viewing => moduleOtherUser.Viewing;

    string BuildingId => $"{GetConfigID()}";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_GET_LIKED, _OnRefreshLiked);
        Listen(moduleOtherUser, ModuleOtherUser.EVENT_OTHER_INFO_UPDATE, _OnRefreshLiked);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, _OnModelRefresh);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_PREVIEW, _OnModelPreview);
        Listen(EventConfig.PLAYER_INFO_UPDATE, _OnRefreshTips);
        // RefreshTips does nothing while there is no badge, so it has to run again here, once the
        // badge has arrived.
        hud_building_change.Show(this, badge =>
        {
            badge.OnTap(OnClick);
            RefreshTips(false);
        });
        SetData();
    }

    public override bool HasLooks => true;

    public override void OnClick()
    {
        if (Viewing) return;
        BuildingAppearanceView.Show(BuildingId);
        // Hidden only until the next RefreshTips, which may show it again.
        hud_building_change.Piece?.SetActive(false);
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        if (_previewed == "") _OnModelRefresh("");
        SetData();
        RefreshTips(false);
    }

    void SetData() => current_child_obj.OrNull()?.GetBelow<hud_liked_count>(inactiveToo: true)?.SetData(isFlip: GetStyle() == 1);

    void _OnRefreshLiked(string name, params object?[] param)
    {
        SetData();
        RefreshTips(false);
    }

    void _OnRefreshTips(object?[] param) => RefreshTips(false);

    void _OnModelRefresh(string name, params object?[] param)
    {
        // ModuleBuildingAppearance.End clears isPreview before it sends its events, so the refresh
        // at the end of a preview gets past this check.
        if (_previewed != "" && moduleBuildingAppearance.isPreview) return;
        string host = moduleOtherUser.HostsLook(BuildingId);
        _previewed = "";
        // HostsLook comes first; when it gives an empty string, the building's own model name is
        // used.
        SetModelName(host == "" ? m_data.GetResName() : host);
        if (param.Length > 0) RefreshTips(editEnd: false, param[0]);
    }

    void _OnModelPreview(string name, params object?[] param)
    {
        // Without arguments the event ends the preview. Only the memory is cleared here; the
        // update event that End sends next brings the model back.
        if (param is not [string look, string building, ..])
        {
            _previewed = "";
            return;
        }
        if (building != BuildingId || moduleTpl.GetMapBuildingAppearanceTpl(look) is not { } row) return;
        MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
        // A turned building needs the model for its direction: style 1 adds "_style1" to the name,
        // style 0 adds nothing.
        _previewed = row.resName + (GetStyle() == 0 ? "" : $"_style{GetStyle()}");
        SetModelName(_previewed);
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        if (hud_building_change.Piece is not { } badge) return;
        // A look that is new to the player shows the badge even during editing; otherwise the
        // building must be finished, not being edited, and have a look within reach.
        bool isJustWon = objs is [true, ..], isStanding = !IsEditing(editEnd) && m_data.IsFinished;
        badge.SetActive(!Viewing && (isJustWon || (isStanding && moduleBuildingAppearance.GetNewBuildingAppearance(BuildingId))));
    }
}

/// <summary>The number of likes on the monument.</summary>
public sealed class hud_liked_count : Component
{
    public Node? lbl_liked_count, lbl_liked_count_flip;

    /// <param name="isFlip">Whether the monument is turned. It changes nothing: the digits aren't mirrored.</param>
    public void SetData(bool isFlip)
    {
        string count = UtilsFunc.GetNumText(moduleOtherUser.Viewing ? moduleOtherUser.GetOtherLikedCount() : moduleUser.GetLikedCount());
        foreach (var label in new[] { lbl_liked_count, lbl_liked_count_flip })
            foreach (var text in label?.All<TextMesh>(inactiveToo: true) ?? []) text.Text = count;
    }
}
