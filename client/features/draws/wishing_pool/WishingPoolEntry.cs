namespace Town;

/// <summary>The main menu's entry for the wishing well that the player saw last, shown on the well's map and its parts.</summary>
public sealed class WishingPoolEntry : MainMenuButton
{
    /// <summary>The well's map, its id there, and its parameters.</summary>
    static (string Map, string Item, TplMapBuildingParam Row)? Pool =>
        MapManager.Instance.GetWishingpoolInfo().Split('_') is [var map, var item, var kind]
        && moduleTpl.GetMapBuildingParamTpl(kind) is { } row ? (map, item, row) : null;

    public override bool IsOpen =>
        Pool is var (map, item, row) && IsNear(map, item)
        && row.taskId != "" && TaskDataManager.Instance.IsFinishMainTask(row.taskId.ToInt());

    /// <summary>Whether the player is on the well's map, where it may still be a ruin, or on a part of that map.</summary>
    static bool IsNear(string map, string item) =>
        moduleMap.curMapId == map
            ? moduleMap.GetMapItem(item) is { IsFinished: true }
            : moduleTpl.GetMapTpl(map)?.subMapIdList.Contains(moduleMap.curMapId) == true;

    public override bool HasNews =>
        Pool is var (map, item, row)
        && (moduleWishingPool.GetShowTips(row.ruleId) || moduleWishingPool.GetHaveScoreReward(map, item, row.ruleId));

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleWishingPool, ModuleWishingPool.EVENT_WISHING_COUNT_REWARD_UPDATE),
            (moduleTask, ModuleTask.EVENT_MAINTASK_DONE_UPDATE), (moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE)];

    protected override void OnTapped()
    {
        if (Pool is var (map, item, row) && moduleTpl.GetWishingPoolRules(row.ruleId) is { } rule)
            GUIManager.Instance.ShowLayout(LayoutType.WishingPoolView,
                window => (window as WishingPoolView)?.SetData(row.ruleId, item, map), rule.assetName);
    }
}
