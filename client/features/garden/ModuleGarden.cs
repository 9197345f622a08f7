namespace Town;

/// <summary>The garden map.</summary>
public sealed partial class ModuleGarden : ModuleBase
{
    public IEnumerable<RespGarden.PlantData> GetPlantDatas() => [];

    public bool InStorage(string gId) => false;
}
