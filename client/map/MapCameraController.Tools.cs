namespace Town;

// Seeds, sickles and star stones that are dragged over the map.
public partial class MapCameraController
{
    public void OnPlantingMove(Vector3 touch_position) { }

    public Task OnHarvestingMove(Vector3 touch_position) => Task.CompletedTask;

    public bool OnStarStoneMove(Vector3 touch_position) => false;
}
