namespace Town;

// What a player may build, and at what price. Placing and the edit bar use this too.
public partial class MarketUIItem
{
    const string BY_TASK = QMConfig.BUILDING_UNLOCK_LOGIC_TASK;

    public static bool IsBuildingUnlock(int building_id)
    {
        if (MapBuildingConfig.GetRow(building_id) is not { } row) return false;
        return row.unlockLogic switch
        {
            "" => PlayerDataManager.Instance.Player is not { } player || player.Level >= row.unlock.FirstOrDefault(),
            BY_TASK => TaskDataManager.Instance.IsFinishMainTask(row.unlockParam.ToInt()),
            _ => true
        };
    }

    /// <summary>How many the player may have at this level; 0 while it is locked.</summary>
    public static int GetLimitBuildingCountByResourceId(int building_id) =>
        PlayerDataManager.Instance.Player is { } player && MapBuildingConfig.GetRow(building_id) is { } row && IsBuildingUnlock(building_id)
            ? BuildingTrade.Limit(row.unlock, row.max_num, player.Level)
            : 0;

    /// <summary>What the next copy costs.</summary>
    /// <param name="standing">Copies on the map, and those that are ordered.</param>
    public static int GetPrice(int building_id, int standing) =>
        MapBuildingConfig.GetRow(building_id) is { } row
            ? BuildingTrade.Price(row.price, row.max_num, GetLimitBuildingCountByResourceId(building_id), standing)
            : 0;

    /// <summary>What the player must do before it can be bought.</summary>
    public static string GetBuildingUnlockDesc(int building_id)
    {
        if (MapBuildingConfig.GetRow(building_id) is not { } row) return "";
        if (row.unlockLogic == BY_TASK && !IsBuildingUnlock(building_id))
            return UtilsFunc.I18n("barrage.unlock.task",
                moduleTpl.GetTaskMainTpl(row.unlockParam) is { } task ? UtilsFunc.I18n(task.nameId) : "");
        return UtilsFunc.I18n("barrage.unlock.level.1", row.unlock.FirstOrDefault());
    }
}
