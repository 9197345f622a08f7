/*
 * Answers calls from the map with fixed results: flags are false, lists and names are empty, and
 * looked-up plant and seed data are null. None of the methods keeps state, so they can be called
 * in any order and repeatedly. Those that return a task hand back one already completed, so an
 * await on them goes straight on with false.
 */
namespace Town;

// What taps on the map ask of features that are still being written. Whoever writes the real one deletes its line here.

public partial class ModuleRift
{
    public void TriggerStory(List<int> events) { }
}

public partial class ModuleTask
{
    /// <summary>
    /// Empty rather than null, so a caller can compare it without a null check.
    /// </summary>
    public string GetOwnerMapId(string taskId) => "";
}

public partial class TaskDataManager
{
    public bool IsFinishMainTask(int taskId) => false;

    /// <summary>
    /// False together with IsFinishMainTask for the same id, so neither answer can be had by
    /// negating the other.
    /// </summary>
    public bool IsHaveMainTask(int taskId) => false;
}

public partial class ComposeDataManager
{
    /// <summary>
    /// A new list on each call; what a caller adds to it doesn't show up in the next.
    /// </summary>
    public List<Player.ComposeItem> GetComposeListByBuilding(int id) => [];
}

public static class TaskManualView { public static void Show(BaseGameObjectData data) { } }

public static class TaskView { public static void Show(string taskId, string mapId) { } }


public static class GuildMineEndView { public static void Show(int type) { } }

public partial class ModuleProduct
{
    public Task<bool> ProductSeed(int itemId, string resourceId, int resourceType) => Task.FromResult(false);

    public Task<bool> ProductHarvest(string gId) => Task.FromResult(false);

    public List<RespCommon.ProductInfo> GetProductByItem(object itemId, int status) => [];
}

public partial class ModuleResearchCenter
{
    /// <summary>
    /// Zero changes nothing when it is added, but as a bare factor it would make the product 0.
    /// </summary>
    public float GetResearchCenterBuffVal(string logic) => 0;
}

public partial class ModuleStarStone
{
    public Task<bool> PutStarStoneToWell(string mapId, string itemId, string starStoneId) => Task.FromResult(false);
}

/// <summary>Seeds to drag over fields.</summary>
public sealed class CropsPlantView : LayoutBase { public Node spr_bg; }

/// <summary>A sickle to drag over ripe fields.</summary>
public sealed class CropsHarvestView : LayoutBase { public Node spr_bg; }

public partial class ModuleGarden
{
    /// <summary>
    /// Check for null before passing the result on, since IsRandomSeed takes plant data that isn't
    /// nullable.
    /// </summary>
    public RespGarden.PlantData? GetPlantData(string gId) => null;

    public RespGarden.SeedData? GetSeedData(string gId) => null;

    public string GetPlantResName(string gId) => "";

    public string GetNextPlantFromSameType(string gId) => "";

    public bool IsRandomSeed(RespGarden.PlantData plant_data) => false;

    public void UsePlantFromStorage(string gId, string resName, bool isFirst) { }

    public void UseSeedFromStorage(string seedId, string parentTplId, bool isFirst) { }

    public Task<bool> PutPlant(string gId, string mapId, string itemId, int position) => Task.FromResult(false);

    public Task<bool> UseSeed(string mapId, string itemId, string seedId, string parentTplId) => Task.FromResult(false);

    public Task<bool> PackUpPlant(string gId) => Task.FromResult(false);
}
