/*
 * Opens the yearly report from a building, once the player's level is high enough and pages have
 * arrived for the year that the building's parameters name. Until then a tap does what the base
 * class does.
 */
namespace Town;

/// <summary>The building that opens the yearly report, a flower bed.</summary>
[ForBuildings(BuildType.AnnualReport)]
public sealed class BuildAnnualReportGameObject() : BuildWithBubble("hud_annualreport_tips", BubbleRule.All)
{
    string _year = "";

    static bool HasLevel => moduleUser.GetLevel() >= ModuleActivity.MinReqLevel;

    RespAnniversaryStats.StatsInfo[]? Pages => HasLevel ? moduleAnniversaryStats.GetCachedData(_year) : null;

    protected override bool HasSomethingToDo => Pages is not null;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        _year = moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.annualReportId ?? "";
        // Below the needed level the fetch in Init sends nothing, so a level-up has to ask again.
        Listen(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, () => FetchReport().Forget());
        FetchReport().Forget();
    }

    async Task FetchReport()
    {
        if (!HasLevel || _year == "") return;
        await Here(moduleAnniversaryStats.GetStats(_year));
        RefreshTips(false);
    }

    public override void OnClick()
    {
        if (Pages is { } pages) AnniversaryStatsView.Show(pages);
        else base.OnClick();
    }
}
