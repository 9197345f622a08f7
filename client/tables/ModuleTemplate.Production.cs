namespace Town;

public partial class ModuleTemplate
{
    public TplCompose[] composes => Sorted<TplCompose>();
    public TplIndustry[] industrys => Sorted<TplIndustry>();
    public TplResearchCenter[] researchCenter => Sorted<TplResearchCenter>();
    public TplLimitBuildingCompose[] limitBuildingCompose => Sorted<TplLimitBuildingCompose>();

    public TplCompose? GetComposeTpl(object? key) => Row<TplCompose>(key);
    public TplLimitBuildingCompose? GetLimitBuildingCompose(object? key) => Row<TplLimitBuildingCompose>(key);
    public TplOrderBoard? GetOrderBoardTpl(object? key) => Row<TplOrderBoard>(key);
    public TplOrderItem? GetOrderItemTpl(object? key) => Row<TplOrderItem>(key);
    public TplOrderBoardReward? GetOrderBoardRewardTpl(object? key) => Row<TplOrderBoardReward>(key);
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
}
