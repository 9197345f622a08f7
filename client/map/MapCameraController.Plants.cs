/*
 * Holds the calls for a garden plant in hand; the field it is meant for is kept in new_field, and
 * the requests return completed tasks.
 */
namespace Town;

// A garden plant in hand, between fields and storage.
public partial class MapCameraController
{
    /// <summary>
    /// Passed through OrNull, so check for null on each use instead of keeping the result.
    /// </summary>
    public BaseGameObject? TempPlantNode => temp_plant_node.OrNull();

    public void EditGardenPlant(BaseGameObjectData build_data, string plant_gId, string resName) { }

    public bool UseGardenPlant(string plant_gId, string resName, bool isFirst) => false;

    public bool CreateGardenPlant(string resName, bool isFirst) => false;

    /// <summary>
    /// Overwrites the field set before; only the last one counts.
    /// </summary>
    public void SetCurrentField(BaseGameObjectData field) => new_field = field;

    public void MoveTempPlantToClickPos(Vector2i new_pos) { }

    public void SetPlantLogicPosition(Vector2i logic_pos) { }

    public void SetTempPlantModel(string crops_model_name) { }

    public void _ResetTempPlantModel() { }

    public Task RequestMovePlant(bool fromStorage) => Task.CompletedTask;

    public Task RequestUseSeed(string seedId, string parentPlantId) => Task.CompletedTask;

    public Task RequestPackUpPlant() => Task.CompletedTask;

    public void CancelMovePlant() { }
}
