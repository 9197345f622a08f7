/*
 * Puts a bubble over the building once the yearly stats are cached, and opens them on a tap. Init
 * reads the report id and starts ShowReport, which runs again at each level-up because the player
 * may have been too young before.
 */
namespace Town;

/// <summary>The flower bed that shows what grew this year. A tap opens the report.</summary>
[ForBuildings(BuildType.AnnualReport)]
public sealed class BuildAnnualReportGameObject : BuildGameObject
{
    readonly PooledHud _bubble = new("hud_annualreport_tips");
    string _year = "";

    static bool IsOldEnough => ZOZire.moduleUser.GetLevel() >= ModuleActivity.MinReqLevel;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        // An empty id means no report: ShowReport then stops before asking for stats.
        _year = ZOZire.moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.GetParam("annualReportId") ?? "";
        Listen(ZOZire.moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, () => ShowReport().Forget());
        ShowReport().Forget();
    }

    async Task ShowReport()
    {
        if (!IsOldEnough || _year == "") return;
        await ZOZire.moduleAnniversaryStats.GetStats(_year);
        // Checked after the wait, because meanwhile the building may have gone or a visit begun,
        // and the stats may not have come.
        if (!this.Exists() || ZOZire.moduleOtherUser.Viewing || ZOZire.moduleAnniversaryStats.GetCachedData(_year) is null) return;
        _bubble.Show(this, piece =>
        {
            piece.OnTap(OnClick);
            RefreshTips(false);
        });
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override void RefreshTips(bool editEnd, params object?[] objs) =>
        _bubble.Piece?.SetActive(!IsEditing(editEnd) && !m_data.IsInFog() && m_data.status == 0);

    public override void OnClick()
    {
        // A tap before the stats are cached falls back to the base behaviour.
        if (IsOldEnough && ZOZire.moduleAnniversaryStats.GetCachedData(_year) is { } pages) AnniversaryStatsView.Show(pages);
        else base.OnClick();
    }
}
