/*
 * Fills the shared upgrade window with the trade of one building on an event map, identified by
 * map and building together. SetData stores both ids before Refresh, which reads them through the
 * overrides. The second class uses the same trade's total level to switch parts of a building's
 * model on or off, but only when its SetData is called.
 */
namespace Town;

/// <summary>The trade of a building on an event map. It closes after each payment.</summary>
public sealed class MapIndustryUpgradeView : TradeUpgradeView
{
    string _mapId = "", _buildingId = "";

    public static void Show(string mapId, string buildingId) =>
        Open<MapIndustryUpgradeView>(view => view.SetData(mapId, buildingId), about: buildingId);

    void SetData(string mapId, string buildingId)
    {
        _mapId = mapId;
        _buildingId = buildingId;
        Refresh();
    }

    protected override int TotalLevel => moduleIndustry.GetMapIndustryDataById(_mapId, _buildingId).totalLevel;

    protected override (string, string, string[], string)? Trade =>
        moduleTpl.GetMapIndustryTpl(_buildingId) is { } row
            ? (UtilsFunc.I18n(row.nameId), UtilsFunc.I18n(moduleTpl.GetMapBuildingTpl(row.buildingId)?.nameId ?? ""),
                row.buffList, row.costDictId)
            : null;

    protected override int RequiredLevel(int buff) => moduleIndustry.GetMapReqLevelByBuffType(_mapId, _buildingId, buff);

    protected override bool IsMax(int buff) => moduleIndustry.IsMapBuffMax(_mapId, _buildingId, buff);

    protected override string ValueOf(int buff, bool isNext) =>
        moduleIndustry.GetMapIndustryBuffValString(_mapId, _buildingId, buff, isNext);

    /// <summary>
    /// The request is wrapped in HideAfter, so this window needs no level-up listener of its own,
    /// unlike the town's.
    /// </summary>
    protected override Task Upgrade(string buff, bool autoBuy) =>
        HideAfter(moduleIndustry.UpgradeActivityMapIndustry(_mapId, _buildingId, buff, autoBuy));
}

/// <summary>Parts of a building on an event map that appear with the levels of its trade.</summary>
public sealed class MapIndustryChangeApperanceItem : Component
{
    public Node[] nodes;

    public void SetData(string mapId, int buildingId)
    {
        if (moduleTpl.GetMapIndustryTpl(buildingId) is not { } row) return;
        // Levels are keyed by the building id as text, so the number is converted to reach the
        // same entry as the window.
        int level = moduleIndustry.GetMapIndustryDataById(mapId, $"{buildingId}").totalLevel;
        // Each node has its own threshold: with levels 1 and 5, a trade at level 3 shows node 0
        // and hides node 1. Nodes beyond the list of thresholds stay hidden.
        for (int i = 0; i < nodes.Length; i++)
            nodes[i].SetActive(i < row.changeAppearanceLevel.Length && level >= row.changeAppearanceLevel[i]);
    }
}
