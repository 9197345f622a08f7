/*
 * Leaves the search for a free cell beside an object to MapManager.
 */
namespace Town;

public partial class ModuleRift
{
    public Vector2i GetNearestPos(Vector2i origin, BaseGameObjectData objData, int cells) =>
        MapManager.Instance.GetFreeCellBeside(objData, cells, origin);
}
