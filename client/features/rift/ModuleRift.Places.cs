/*
 * Leaves the search for a free cell to MapManager, passing everything on.
 */
namespace Town;

public partial class ModuleRift
{
    public Vector2i GetNearestPos(Vector2i origin, BaseGameObjectData objData, int cells, bool inSight = false) =>
        MapManager.Instance.GetFreeCellBeside(objData, cells, origin, inSight);
}
