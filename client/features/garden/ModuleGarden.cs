namespace Town;

/// <summary>The garden map.</summary>
public sealed partial class ModuleGarden : ModuleBase
{
    public IEnumerable<RespGarden.PlantData> GetPlantDatas() => [];

    public List<RespGarden.CultivationFieldData>? GetCultivationFieldDatas() => null;

    public Task<bool> GetGardenData() => Task.FromResult(true);

    public bool InStorage(string gId) => false;
}
