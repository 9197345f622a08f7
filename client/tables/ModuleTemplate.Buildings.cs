namespace Town;

public partial class ModuleTemplate
{
    public TplMapBuilding[] mapBuildings => Sorted<TplMapBuilding>();
    public TplMapBuildingLimit[] mapBuildingLimits => Sorted<TplMapBuildingLimit>();
    public TplMapBuildingAppearance[] mapBuildingAppearance => Sorted<TplMapBuildingAppearance>();
    public TplMapBuildingChange[] mapBuildingChange => Sorted<TplMapBuildingChange>();

    public TplMapBuildingAppearance? GetMapBuildingAppearanceTpl(object? key) => Row<TplMapBuildingAppearance>(key);
    public TplMapBuildingPartition? GetMapBuildingPartitionTpl(object? key) => Row<TplMapBuildingPartition>(key);
    public TplMapBuildingDynamic? GetMapBuildingDynamicTpl(object? key) => Row<TplMapBuildingDynamic>(key);
    public TplMapBuildingLimit? GetMapBuildingLimitTpl(object? key) => Row<TplMapBuildingLimit>(key);
    public TplMapBuildingCost? GetMapBuildingCostTpl(object? key) => Row<TplMapBuildingCost>(key);
    public TplMapBuildingTurn? GetMapBuildingTurnTpl(object? key) => Row<TplMapBuildingTurn>(key);
    public TplMapBuildingParam? GetMapBuildingParamTpl(object? key) => Row<TplMapBuildingParam>(key);
    public TplMapBuildingPart? GetMapBuildingPartTpl(object? key) => Row<TplMapBuildingPart>(key);
    public TplMapBuildingPartBuild? GetMapBuildingPartBuildTpl(object? key) => Row<TplMapBuildingPartBuild>(key);
    public TplMapBuildingChange? GetMapBuildingChangeTpl(object? key) => Row<TplMapBuildingChange>(key);
    public TplEternalSpring? GetEternalSpringTpl(object? key) => Row<TplEternalSpring>(key);
}
