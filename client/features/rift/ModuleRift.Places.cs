namespace Town;

public partial class ModuleRift
{
    /// <summary>The nearest free cell of a ring so many cells around something; where there is none, the place one is at.</summary>
    public Vector2i GetNearestPos(Vector2i origin, BaseGameObjectData objData, int cells, bool inSight = false)
    {
        var size = objData.GetSize();
        int left = objData.logic_pos.x - cells, right = objData.logic_pos.x + size.x + cells, low = objData.logic_pos.y - cells, high = objData.logic_pos.y + size.y + cells;
        var columns = Enumerable.Range(left, right - left + 1);
        var rows = Enumerable.Range(low + 1, high - low - 1);
        Vector2i[] ring = [.. columns.Select(x => new Vector2i(x, low)), .. columns.Select(x => new Vector2i(x, high)), .. rows.Select(y => new Vector2i(left, y)), .. rows.Select(y => new Vector2i(right, y))];
        return ring.Where(cell => cell == origin || IsFree(cell)).DefaultIfEmpty(origin).MinBy(cell => (inSight && !MapManager.IsInSight(cell, Vector2i.one), (cell - origin).sqrMagnitude));
    }

    static bool IsFree(Vector2i cell) =>
        !FogManager.Instance.IsFog(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK) && MapManager.Instance.IsWalkable(cell, building_walkable: false) && MapManager.Instance.GetRegistObj(cell.x, cell.y) is null;
}
