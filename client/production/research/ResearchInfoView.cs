namespace Town;

/// <summary>How long a cloud still sleeps, and a way to shorten that.</summary>
public sealed class ResearchInfoView : CountdownView
{
    public Text lbl_reseach_name, lbl_text, lbl_item_num;
    public Node btn_speedup;
    public Picture tex_icon_item;

    Player.GraduateInfo? graduate_info;

    protected override int RemainTime => ResearchDataManager.GetRemainTime(graduate_info);

    public static void Show(Player.GraduateInfo research, BuildResearchGameObject building) =>
        Open<ResearchInfoView>(view => view.SetResearchData(research, building));

    public void SetResearchData(Player.GraduateInfo research, BuildResearchGameObject building)
    {
        graduate_info = research;
        float needed = ZOZire.moduleTpl.GetMapBuildingTpl(building.GetConfigID())?.composeItemSpeedUpRatio ?? 0;
        var item = ZOZire.moduleTpl.GetItemTpl(ZOZire.Settings.SpeedGraduateItemId);
        lbl_reseach_name.Value = UtilsFunc.I18n(ZOZire.moduleTpl.GetMapResourceTpl(research.ResourceId)?.nameId ?? "");
        lbl_text.Value = UtilsFunc.I18n("ui.researching", UtilsFunc.I18n("ui.researching"));
        tex_icon_item.SetTexture(item?.icon);
        lbl_item_num.Value = FormattableString.Invariant($"{needed}");
        btn_speedup.SetActive(needed > 0 && item is not null);
        btn_speedup.OnTap(() => SpeedUp(needed));
        Begin(building);
    }

    /// <summary>The new time comes with a push.</summary>
    async Task SpeedUp(float needed)
    {
        if (needed > BagDataManager.Instance.GetItemCountById(ZOZire.Settings.SpeedGraduateItemId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL))
        {
            ZOZire.moduleView.ShowStaticTipsWithId("ui.notinstorage.title", "graduate_speed_up_item");
            return;
        }
        await HideAfter(ZOZire.moduleNet.SendOnceAsync(new { op = "graduateSpeed" }));
    }
}
