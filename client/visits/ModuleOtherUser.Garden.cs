/*
 * Holds the garden of the town being visited, filled by StoreGarden from a server reply or by
 * InitNPCGarden from Granny's map, until ForgetGarden drops it.
 */
namespace Town;

// The host's garden, with its beds, plants and fairies.
public partial class ModuleOtherUser
{
    RespGarden.BaseData? _gardenBaseData;
    RespGarden.CultivationFieldData[]? _gardenCulFields;
    RespGarden.PlantData[]? _gardenPlants;
    RespGarden.FairyData[]? _gardenFairies;

    void ForgetGarden()
    {
        _gardenBaseData = null;
        _gardenCulFields = null;
        _gardenPlants = null;
        _gardenFairies = null;
    }

    void StoreGarden(RespEnterMap town)
    {
        // A reply may leave parts out; null keeps what is already known.
        _gardenBaseData = town.gardenBaseData ?? _gardenBaseData;
        _gardenCulFields = town.gardenCulFields ?? _gardenCulFields;
        _gardenPlants = town.gardenPlants ?? _gardenPlants;
        _gardenFairies = town.gardenFairies ?? _gardenFairies;
    }

    public RespGarden.BaseData? GetOtherBaseData() => _gardenBaseData;

    public RespGarden.CultivationFieldData[]? GetOtherFieldData() => _gardenCulFields;

    /// <summary>
    /// Without data an empty array is stored, so callers needn't check for null, unlike with the
    /// fields.
    /// </summary>
    public RespGarden.PlantData[] GetOtherPlantData() => _gardenPlants ??= [];

    public int GetFairyCount() => _gardenFairies?.Length ?? 0;

    /// <summary>
    /// A fairy counts as resting while her endTime isn't 0.
    /// </summary>
    public int GetFairyRestCount() => _gardenFairies?.Count(static fairy => fairy.endTime != 0) ?? 0;

    public RespGarden.FairyData? GetFairyDataByIndex(int index) => _gardenFairies?.FirstOrDefault(fairy => fairy.idx == index);
}
