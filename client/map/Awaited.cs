namespace Town;

// What taps on the map ask of features that are still being written. Whoever writes the real one deletes its line here.

public partial class ModuleRift
{
    public void TriggerStory(List<int> events) { }
}

public partial class ModuleTask
{
    public string GetOwnerMapId(string taskId) => "";
}

public partial class TaskDataManager
{
    public bool IsFinishMainTask(int taskId) => false;

    public bool IsHaveMainTask(int taskId) => false;
}

public partial class ComposeDataManager
{
    public List<Player.ComposeItem> GetComposeListByBuilding(int id) => [];
}

public static class TaskManualView { public static void Show(BaseGameObjectData data) { } }

public static class TaskView { public static void Show(string taskId, string mapId) { } }

public static class MapBuildingChangeView { public static void Show(BaseGameObjectData data) { } }

public static class BuildBuildingsView { public static void Show(BaseGameObjectData data) { } }

public static class GuildMineEndView { public static void Show(int type) { } }

public partial class ModuleBuildingAppearance
{
    public Task UseBuildingAppearance(string buildingId) => Task.CompletedTask;

    public void CancelPreview(string buildingId) { }
}

public static class MarketUIItem
{
    public static int GetLimitBuildingCountByResourceId(int building_id) =>
        MapBuildingConfig.GetRow(building_id) is { } row ? BuildingTrade.Limit(row.unlock, row.max_num, ZOZire.moduleUser.GetLevel()) : 0;
}

public partial class csConsoleLayout
{
    public static int PriceOfNext(int id) => MapBuildingConfig.GetRow(id) is { } row
        ? BuildingTrade.Price(row.price, row.max_num, MarketUIItem.GetLimitBuildingCountByResourceId(id), MapManager.Instance.GetBuildingCountByResourceId(id) - 1)
        : 0;
}
