/*
 * Brings requests for new buildings together: the overloads that take a screen position turn it
 * into a cell through MapManager and end in the one that takes a cell, with a flag that tells
 * prizes apart.
 */
namespace Town;

// Putting new things on the map, moving and turning those that stand there.
public partial class MapCameraController
{
    /// <summary>
    /// The number becomes text, 12 turning into "12", because the shared overload takes ids as
    /// strings.
    /// </summary>
    public void PreCreatBuilding(int create_id, Vector3 screen_pos) => PreCreatBuilding($"{create_id}", MapManager.GetLogicPosByScreenPos(screen_pos), false);

    public void PreCreatePrizeBuilding(string create_id, Vector3 screen_pos) => PreCreatBuilding(create_id, MapManager.GetLogicPosByScreenPos(screen_pos), true);

    public void PreCreatBuilding(string create_id, Vector2i logic_pos, bool isPrize) { }

    public void EditorBuilding(BaseGameObjectData build_data) { }

    public void CreateOrMoveBuilding() { }

    /// <summary>
    /// The callback runs before this returns, not in a later frame.
    /// </summary>
    public void CancelBuilding(Action? callback = null) => callback?.Invoke();

    public void ChangeBuildingStyle() { }

    public Task RequestBuildBuilding() => Task.CompletedTask;

    public Task RequestMoveBuilding() => Task.CompletedTask;

    public Vector3 GetObjSize() => objSize;

    public void MoveCameraXYByCurEditingObj(Vector3 touch_position) { }

    public bool GetCanNext() => false;

    public Vector2i GetNextPos(Vector2i offsetPos) => offsetPos;

    public bool CheckTargetPosIsViliable(int x_offset, int y_offset) => false;
}
