using System.Collections;

namespace Town;

// Taking the edited object off the map: into the bag, for gold, or for good.
public partial class MapCameraController
{
    public Task RequestPackUpBuilding() => Task.CompletedTask;

    public IEnumerator RequestPackUpBuildingAnim(int id, Vector3 from, Vector2i logic_pos) { yield break; }

    public void CheckOtherPackUpBuilding(int resource_id, Vector2i logic_pos) { }

    public Task RequestSellBuilding() => Task.CompletedTask;

    public Task RequestDeleteSharedChest() => Task.CompletedTask;
}
