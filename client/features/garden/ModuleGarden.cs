namespace Town;

/// <summary>The garden map.</summary>
public sealed class ModuleGarden : ModuleBase
{
    public const string EVENT_GARDEN_BASE_UPDATE = nameof(EVENT_GARDEN_BASE_UPDATE);

    public IEnumerable<RespGarden.PlantData> GetPlantDatas() => [];

    public List<RespGarden.CultivationFieldData>? GetCultivationFieldDatas() => null;

    public Task<bool> GetGardenData() => Task.FromResult(true);

    public bool InStorage(string gId) => false;

    /// <summary>Marks something in the storage as new, or as seen.</summary>
    public void SetNotice(string id, int type, bool seen) { }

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

    public RespGarden.BaseData? GetBaseData() => null;

    public Task<bool> GetGardenBaseData() => Task.FromResult(true);

    public RespGarden.PlantData? GetPlantDataByField(string fieldId) => null;
}
