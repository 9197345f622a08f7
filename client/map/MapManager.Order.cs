namespace Town;

// What is drawn in front of what, and which cells are free. Changes only mark both as stale; one late step a frame works them out.
public partial class MapManager
{
    public void UpdateAllUnitSortingOrder() => _sortingOrderDirty = true;

    public void UpdateAllVisibleObject(List<int>? select_ids = null) => _needUpdateVisibleObject = true;

    public void UpdateAllVisibleObjectNow() => _needUpdateVisibleObject = false;

    public BlockType GetBlockType(Vector2i pos) => BlockType.HardBlock;

    public bool IsBlock(Vector2i pos) => GetBlockType(pos) is not (BlockType.None or BlockType.LockFog);

    public bool IsWalkable(Vector2i pos, bool building_walkable) => GetBlockType(pos) switch
    {
        BlockType.None or BlockType.SoftBlock or BlockType.LockFog => true,
        BlockType.BuildingOrRes => building_walkable,
        _ => false
    };
}
