namespace Town;

public partial class MapManager
{
    /// <summary>The free cell nearest to a place, on a ring that runs this many
    /// cells around a thing; the place itself if none is free.</summary>
    public Vector2i GetFreeCellBeside(BaseGameObjectData thing, int cells, Vector2i from, bool inSight = false)
    {
        var size = thing.GetSize();
        int left = thing.logic_pos.x - cells, right = thing.logic_pos.x + size.x + cells, low = thing.logic_pos.y - cells,
            high = thing.logic_pos.y + size.y + cells;
        var columns = Enumerable.Range(left, right - left + 1);
        var rows = Enumerable.Range(low + 1, high - low - 1);
        Vector2i[] ring = [.. columns.Select(x => new Vector2i(x, low)), .. columns.Select(x => new Vector2i(x, high)),
            .. rows.Select(y => new Vector2i(left, y)), .. rows.Select(y => new Vector2i(right, y))];
        return ring.Where(cell => cell == from || IsFree(cell)).DefaultIfEmpty(from)
            .MinBy(cell => (inSight && !IsInSight(cell, Vector2i.one), (cell - from).sqrMagnitude));
    }

    bool IsFree(Vector2i cell) =>
        !FogManager.Instance.IsFog(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK) && IsWalkable(cell, building_walkable: false)
        && GetRegistObj(cell.x, cell.y) is null;
}
