/*
 * Fills the shared upgrade window with one trade of the town, found by the id in _tplId. Show
 * hands that id to SetData, which stores it before the inherited Refresh runs, because Refresh
 * reads everything through the overrides here. Upgrade doesn't redraw anything itself; the
 * level-up event that the module sends does.
 */
namespace Town;

/// <summary>The details of a trade of the town.</summary>
public sealed class IndustryUpgradeView : TradeUpgradeView
{
    string _tplId = "";

    /// <summary>
    /// Index 0 is a real buff, so without this the first one would be chosen from the start.
    /// </summary>
    public IndustryUpgradeView() => _currBuffIndex = -1;

    /// <summary>Opens the window. Without a trade school, it only says that one is needed.</summary>
    public static void Show(string tplId)
    {
        if (moduleIndustry.IsIndustryOpen()) Open<IndustryUpgradeView>(view => view.SetData(tplId));
        else ShowTip(UtilsFunc.I18n("ui.industry.nobuild"), "industry_nobuild_tips");
    }

    public override void OnShow()
    {
        // Keeps the base class's redraw on bag changes.
        base.OnShow();
        Listen(moduleIndustry, ModuleIndustry.EVENT_INDUSTRY_LEVELUP, Refresh);
    }

    void SetData(string tplId)
    {
        _tplId = tplId;
        Refresh();
    }

    protected override int TotalLevel => moduleIndustry.GetIndustryDataById(_tplId).totalLevel;

    protected override (string, string, string[], string)? Trade =>
        moduleTpl.GetIndustryTpl(_tplId) is { } row
            ? (UtilsFunc.I18n(row.nameId), UtilsFunc.I18n(row.nameId), row.buffList, row.costDictId)
            : null;

    protected override int RequiredLevel(int buff) => moduleIndustry.GetReqLevelByBuffType(_tplId, buff);

    protected override bool IsMax(int buff) => moduleIndustry.IsBuffMax(_tplId, buff);

    protected override string ValueOf(int buff, bool isNext) => moduleIndustry.GetIndustryBuffValString(_tplId, buff, isNext);

    protected override Task Upgrade(string buff, bool autoBuy) => moduleIndustry.UpgradeIndustry(_tplId, buff, autoBuy);
}
