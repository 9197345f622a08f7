/*
 * Covers what the town makes and sells: recipes, orders, industries and research. Recipes can be
 * looked up backwards, from the product to what makes it, and some of a building's recipes depend
 * on the present time. Industries are found by key, by their building, or by what unlocks them,
 * for which two public look-ups share IndustryOf. The searches through sorted arrays stop at the
 * first match, so where several rows fit, the table's order decides.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplIndustry[] industrys => Sorted<TplIndustry>();
    public TplResearchCenter[] researchCenter => Sorted<TplResearchCenter>();
    public TplLimitBuildingCompose[] limitBuildingCompose => Sorted<TplLimitBuildingCompose>();

    public TplCompose? GetComposeTpl(object? key) => Row<TplCompose>(key);
    public TplOrderBoard? GetOrderBoardTpl(object? key) => Row<TplOrderBoard>(key);
    public TplOrderItem? GetOrderItemTpl(object? key) => Row<TplOrderItem>(key);
    public TplOrderShip? GetOrderShipTpl(object? key) => Row<TplOrderShip>(key);
    public TplOrderShipReward? GetOrderShipRewardTpl(object? key) => Row<TplOrderShipReward>(key);
    public TplOrderBusinessman? GetOrderBusinessmanTpl(object? key) => Row<TplOrderBusinessman>(key);
    public TplOrderMap? GetOrderMapTpl(object? key) => Row<TplOrderMap>(key);
    public TplIndustry? GetIndustryTpl(object? key) => Row<TplIndustry>(key);
    public TplIndustryBuff? GetIndustryBuffTpl(object? key) => Row<TplIndustryBuff>(key);
    public TplResearchCenter? GetResearchCenterTpl(object? key) => Row<TplResearchCenter>(key);
    public TplOrderBoardActivity? GetOrderBoardActivityTpl(object? key) => Row<TplOrderBoardActivity>(key);
    public TplMapIndustry? GetMapIndustryTpl(object? key) => Row<TplMapIndustry>(key);
    public TplMapIndustryCompose? GetMapIndustryComposeTpl(object? key) => Row<TplMapIndustryCompose>(key);

    /// <summary>The recipes that make this and nothing else.</summary>
    public TplCompose[]? GetComposeTplsByOutput(object? key) =>
        Group<TplCompose>(static row => row.outputId is [var only] ? only : null, static row => Tables.Order(row.id))[key];

    /// <summary>
    /// The recipe that comes first by Tables.Order of its id. A recipe with two or more outputs
    /// isn't found here, even if this product is among them, because GetComposeTplsByOutput gives
    /// it no key.
    /// </summary>
    public TplCompose? GetComposeTplByOutput(object? key) => GetComposeTplsByOutput(key)?[0];

    /// <summary>The recipes that a building offers just now.</summary>
    public TplLimitBuildingCompose? GetLimitComposeTplByBuildingId(string buildingId)
    {
        // Read once, so that all rows are measured against the same moment. Both ends are
        // excluded: with a start of 100 and an end of 200, the row holds from 101 to 199. If two
        // rows of a building overlap, the first in sorted order wins.
        int now = Now;
        return limitBuildingCompose.FirstOrDefault(row => row.buildingId == buildingId && row.GetStartTime() < now
            && now < row.GetEndTime());
    }

    /// <summary>The gems that finish an order now: a price for each hour, or the share of a price for the whole
    /// order if that is less.</summary>
    public int GetOrderSpeedupCostGem(int remainTime, int totalTime) =>
        Prices.HurryPrice(remainTime, totalTime, Settings.OrderUnitTimeCost, Settings.OrderTotalCost);

    /// <summary>
    /// Found from two values instead of one key: dictId is the whole and the level is the part,
    /// with 1000 to each whole.
    /// </summary>
    public TplIndustryLevel? GetIndustryLevelTpl(string dictId, int level) => Part<TplIndustryLevel>(dictId, level, per: 1000);

    /// <summary>
    /// Goes by the industry's own building, whatever its unlockLogic says.
    /// </summary>
    public TplIndustry? GetIndustryTplByBuilding(string buildingId) =>
        industrys.FirstOrDefault(industry => industry.buildingId == buildingId);

    public TplIndustry? GetIndustryTplByFreighter(string freighterId) => IndustryOf("freighter", freighterId);

    public TplIndustry? GetIndustryTplByHuntingArea(string areaId) => IndustryOf("huntingarea", areaId);

    /// <summary>
    /// Both fields must match, since unlockParam only has a meaning together with unlockLogic:
    /// asking for "freighter" and "3" passes over a row with "huntingarea" and "3".
    /// </summary>
    TplIndustry? IndustryOf(string logic, string id) =>
        industrys.FirstOrDefault(industry => industry.unlockLogic == logic && industry.unlockParam == id);
}
