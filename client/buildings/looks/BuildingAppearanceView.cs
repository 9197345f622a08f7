/*
 * Lists the looks of one building, one BuildingAppearanceItem per row, and builds the list anew
 * whenever the looks or the player's likes change.
 */
namespace Town;

/// <summary>All looks of a building: the one in use, the others that the player owns, and the price of the rest.</summary>
public sealed class BuildingAppearanceView : LayoutBase
{
    public Node mask, btn_close;
    public LoopList gv_list;
    public Text lbl_like_count;

    List<TplMapBuildingAppearance> _list = [];
    string _buildingId = "";

    public static void Show(string buildingId) => Open<BuildingAppearanceView>(view => view.SetData(buildingId));

    public override void OnShow()
    {
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, OnRefresh);
        // Likes can unlock looks, so a new count may change the rows as well as the label.
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_GET_LIKED, OnRefresh);
    }

    public void SetData(string buildingId)
    {
        _buildingId = buildingId;
        Refresh(buildingId);
    }

    void OnRefresh(string name, params object?[] param) => Refresh(_buildingId);

    public void Refresh(string buildingId)
    {
        // The module returns null before its data is loaded or when the building has no looks; the
        // list is then empty.
        _list = moduleBuildingAppearance.GetMapBuildingAppearanceList(buildingId) ?? [];
        lbl_like_count.Value = $"{moduleUser.GetLikedCount()}";
        gv_list.Show<BuildingAppearanceItem>(_list.Count, (cell, row) => cell.SetData(_list[row], buildingId));
    }
}
