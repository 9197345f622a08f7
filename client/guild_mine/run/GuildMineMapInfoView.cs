namespace Town;

/// <summary>Says what there is to find on the map of a stage, and leads there.</summary>
public sealed class GuildMineMapInfoView : LayoutBase
{
    public Node mask, btn_close, obj_building, btn_building_tips, obj_buff, btn_goto, btn_ok, btn_cancle, bg_building_tips;
    public Text lbl_title, lbl_map_desc, lbl_nobuilding, lbl_nobuff, lbl_building_tips;
    public RawImage icon_map, icon_special_building;
    public RawImage[] icon_buffs;

    /// <param name="select">Whether the player can go there now.</param>
    /// <param name="blessings">The blessings that help there; null for none.</param>
    public static void Show(string mapId, string buildingId, string stageId, bool select, GuildMineMapView view, int index,
            List<string>? blessings) =>
        Open<GuildMineMapInfoView>(info => info.SetData(mapId, buildingId, stageId, select, view, index, blessings));

    protected override void OnCreated()
    {
        btn_ok.OnTap(Hide);
        btn_cancle.OnTap(Hide);
        moduleView.BindTipsInWindow(btn_building_tips, bg_building_tips);
    }

    public override void OnShow() => bg_building_tips.SetActive(false);

    void SetData(string mapId, string buildingId, string stageId, bool select, GuildMineMapView view, int index, List<string>? blessings)
    {
        var mine = moduleGuildMine;
        var tables = moduleTpl;
        var dream = tables.GetGuildMineMapTpl(mapId);
        lbl_title.Value = UtilsFunc.I18n(tables.GetMapTpl(mapId)?.nameId ?? "");
        icon_map.SetTexture(dream?.icon);
        lbl_map_desc.Value = UtilsFunc.I18n(dream?.desc ?? "");
        btn_goto.SetActive(select);
        btn_cancle.SetActive(select);
        btn_ok.SetActive(!select);
        btn_goto.OnTap(() =>
        {
            Hide();
            view.SelfMove(index, () => mine.GuildMineEnterMap(buildingId, stageId, "", autoBuy: false).Forget());
        });

        bool hasBuilding = dream is { specialObjId: not "" };
        btn_building_tips.SetActive(hasBuilding);
        obj_building.SetActive(hasBuilding);
        lbl_nobuilding.Node.SetActive(!hasBuilding);
        if (hasBuilding)
        {
            if (tables.GetMapBuildingTpl(dream!.specialObjId) is { icon: { Length: 2 } icon }) icon_special_building.SetTexture(icon);
            else Log.Error($"建筑{dream.specialObjId}的图标未正确配置"); // an icon needs a bundle and a picture
            lbl_building_tips.Value = UtilsFunc.I18n(dream.specialObjDesc);
        }

        // One of those that end with the current map won't help there any more.
        List<string> left = [.. blessings ?? []];
        if (left.Find(id => !mine.LastsLonger(id)) is { } ending) left.Remove(ending);
        obj_buff.SetActive(left is not []);
        lbl_nobuff.Node.SetActive(left is []);
        icon_buffs.Show(left.Count, (cell, i) => cell.SetTexture(tables.GetGuildMineBuffTpl(left[i])?.icon));
    }
}
