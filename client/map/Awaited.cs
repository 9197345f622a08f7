namespace Town;

// What taps on the map ask of features that are still being written. Whoever writes the real one deletes its line here.

public partial class HUDController
{
    public void HideWorkerInfo() { }

    public void SetBombCostInfo(BaseGameObjectData? res_data) { }

    public void SetResCDInfo(BaseGameObjectData res_data) { }

    public void HideResCDInfo() { }

    public void HideResCostInfo(bool hideAll) { }

    public BaseGameObjectData? ShowNextCostInfo() => null;
}

public partial class ModuleGuildMine
{
    /// <summary>The share of a resource's cost that the player really pays.</summary>
    public float GetResRealCost(BaseGameObjectData data) => 1;
}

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
