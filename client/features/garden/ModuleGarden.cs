/*
 * Answers questions about the garden's plants, seeds and beds from fixed values and keeps no state
 * between calls. Lookups give null, false or something empty, the two loads give true, and the
 * tasks that change something give false.
 */
namespace Town;

/// <summary>The garden map.</summary>
public sealed class ModuleGarden : ModuleBase
{
    /// <summary>
    /// The text comes from the constant's own name, so renaming the constant changes the event too.
    /// </summary>
    public const string EVENT_GARDEN_BASE_UPDATE = nameof(EVENT_GARDEN_BASE_UPDATE);

    [Unbuilt] public IEnumerable<RespGarden.PlantData> GetPlantDatas() => [];

    /// <summary>
    /// Null rather than an empty list, unlike GetPlantDatas, so check it before enumerating.
    /// </summary>
    [Unbuilt] public List<RespGarden.CultivationFieldData>? GetCultivationFieldDatas() => null;

    [Unbuilt] public Task<bool> GetGardenData() => Task.FromResult(true);

    [Unbuilt] public bool InStorage(string gId) => false;

    /// <summary>Marks something in the storage as new, or as seen.</summary>
    [Unbuilt] public void SetNotice(string id, int type, bool seen) { }

    [Unbuilt] public RespGarden.PlantData? GetPlantData(string gId) => null;

    [Unbuilt] public RespGarden.SeedData? GetSeedData(string gId) => null;

    /// <summary>
    /// Empty, not null, when there is no name; a null check won't catch it.
    /// </summary>
    [Unbuilt] public string GetPlantResName(string gId) => "";

    [Unbuilt] public string GetNextPlantFromSameType(string gId) => "";

    [Unbuilt] public bool IsRandomSeed(RespGarden.PlantData plant_data) => false;

    [Unbuilt] public void UsePlantFromStorage(string gId, string resName, bool isFirst) { }

    [Unbuilt] public void UseSeedFromStorage(string seedId, string parentTplId, bool isFirst) { }

    [Unbuilt] public Task<bool> PutPlant(string gId, string mapId, string itemId, int position) => Task.FromResult(false);

    [Unbuilt] public Task<bool> UseSeed(string mapId, string itemId, string seedId, string parentTplId) => Task.FromResult(false);

    [Unbuilt] public Task<bool> PackUpPlant(string gId) => Task.FromResult(false);

    /// <summary>
    /// Stays null even after GetGardenBaseData has given true.
    /// </summary>
    [Unbuilt] public RespGarden.BaseData? GetBaseData() => null;

    [Unbuilt] public Task<bool> GetGardenBaseData() => Task.FromResult(true);

    [Unbuilt] public RespGarden.PlantData? GetPlantDataByField(string fieldId) => null;
}
