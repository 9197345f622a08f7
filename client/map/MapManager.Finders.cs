namespace Town;

// Objects of one kind that a single feature asks for, and free places.
public partial class MapManager
{
    public List<BuildPlantCultivationGameObject> FindCultivationData() => gardenFields ??= [];

    public List<BaseGameObjectData> FindEmptyCultivationData() => [];

    public List<BaseGameObjectData> FindCultivationDataWithPlant(string plantId) => [];

    public List<FairyBuildGameObject> FindFairyData() => fairies;

    public BaseGameObjectData? FindWishingpoolData() => null;

    public void SetWishingpoolInfo() { }

    public string GetWishingpoolInfo() => "";

    public List<BuildMoleGameObject> FindMoleData() => [];

    public string FindMoleRewardChest(TplWhackAMole tpl) => "";

    public RespGarden.CultivationFieldData[] GetFieldDataFromMapData() => map_data.field_json_data;

    public RespGarden.PlantData[] GetPlantDataFromMapData() => map_data.plant_json_data;

    public RespGarden.CultivationFieldData? GetCultivationFieldData(string itemId) => map_data.field_json_data.FirstOrDefault(field => field.itemId == itemId);

    public RespGarden.PlantData? GetPlantData(string gId) => map_data.plant_json_data.FirstOrDefault(plant => plant.gId == gId);

    /// <summary>A free place in growing squares around a cell, as an index; -1 when there is none.</summary>
    /// <param name="max_radius">-1: as far as the map goes.</param>
    public int GetCanPutPosition(Vector2i start_pos, int start_radius, Vector2i size, Vector2i offset, int max_radius = -1) => -1;

    public void EnableUpdatePerSecond(bool enabled) { }

    /// <summary>For scripts.</summary>
    public void SetCameraBoundShow(bool show) { }
}
