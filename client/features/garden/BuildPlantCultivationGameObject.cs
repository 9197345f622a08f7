namespace Town;

/// <summary>A bed of the garden with its plant.</summary>
[ForBuildings(BuildType.PlantCultivation)]
public class BuildPlantCultivationGameObject : BuildGameObject
{
    public RespGarden.CultivationFieldData? field_data;
    public RespGarden.PlantData? plant_data;
    public bool isFirst;

    public bool hasPlant => plant_data is not null;

    [Unbuilt] public bool hasPollen() => false;
}
