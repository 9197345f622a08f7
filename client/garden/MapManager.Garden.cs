/*
 * Searches the map for the garden's beds and fairies, and map_data for the field and plant
 * records. FindCultivationData turns map objects into beds; the searches for empty and for planted
 * beds filter its result and hand back the map data instead. The bed and fairy lists are built
 * afresh at each call, so they don't follow later changes.
 */
namespace Town;

// The garden's beds, plants and fairies on the map.
public partial class MapManager
{
    [ForScripts] List<FairyBuildGameObject> fairies = [];

    /// <summary>The beds of the garden.</summary>
    public List<BuildPlantCultivationGameObject> FindCultivationData() =>
        [.. OfType(BuildType.PlantCultivation).Select(static data => data.mBaseGameObject).OfType<BuildPlantCultivationGameObject>()];

    /// <summary>Finished beds without a plant, and without brambles.</summary>
    public List<BaseGameObjectData> FindEmptyCultivationData() =>
        [.. FindCultivationData().Where(static bed => bed.m_data.IsFinished && !bed.hasPlant && bed.field_data is not { hasBramble: 1 })
            .Select(static bed => bed.m_data)];

    /// <summary>Beds with a grown plant of this kind. Those that are still making pollen only count if all of them are.</summary>
    public List<BaseGameObjectData> FindCultivationDataWithPlant(string plantId)
    {
        var planted = (moduleGarden.GetPlantDatas() ?? [])
            .Where(plant => plant.plantId == plantId && plant.IsGrown && !moduleGarden.InStorage(plant.gId));
        // Example: with end times 0 and 500 this is false, and only the plant with 0 can fit; with
        // 300 and 500 it is true and both can.
        bool allTimed = planted.All(static plant => plant.endTime != 0);
        return [.. FindCultivationData().Where(Fits).Select(static bed => bed.m_data)];

        bool Fits(BuildPlantCultivationGameObject bed)
        {
            // hasPollen is asked only when the bed has a record; without one, plant_data alone
            // decides.
            if (bed.field_data is { hasBramble: 1 } || (bed.field_data is not null && bed.hasPollen())) return false;
            return bed.plant_data is { IsGrown: true } plant && plant.plantId == plantId && (allTimed || plant.endTime == 0);
        }
    }

    public List<FairyBuildGameObject> FindFairyData()
    {
        int fairy = Settings.FairyBuildingId.ToInt();
        // The field and the caller share this list until the next call puts a new one in the
        // field.
        return fairies = [.. OfKind(fairy).Select(static data => data.mBaseGameObject).OfType<FairyBuildGameObject>()];
    }

    public RespGarden.CultivationFieldData[] GetFieldDataFromMapData() => map_data.field_json_data;

    public RespGarden.PlantData[] GetPlantDataFromMapData() => map_data.plant_json_data;

    [ForScripts] public RespGarden.CultivationFieldData? GetCultivationFieldData(string itemId) =>
        map_data.field_json_data.FirstOrDefault(field => field.itemId == itemId);

    [ForScripts]
    public RespGarden.PlantData? GetPlantData(string gId) => map_data.plant_json_data.FirstOrDefault(plant => plant.gId == gId);
}
