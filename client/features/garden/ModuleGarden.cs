namespace Town;

/// <summary>The garden map.</summary>
public sealed partial class ModuleGarden : ModuleBase
{
    public IEnumerable<RespGarden.PlantData> GetPlantDatas() => [];

    public List<RespGarden.CultivationFieldData>? GetCultivationFieldDatas() => null;

    public Task<bool> GetGardenData() => Task.FromResult(true);

    public bool InStorage(string gId) => false;

    /// <summary>Marks something in the storage as new, or as seen.</summary>
    public void SetNotice(string id, int type, bool seen) { }
}
