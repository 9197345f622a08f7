/*
 * Rebuilds m_block_data in two passes, first ground and fog for each cell, then the footprints of
 * objects over it. UpdateAllVisibleObject only sets a flag, so until UpdateAllVisibleObjectNow
 * runs, the queries answer from the old table.
 */
namespace Town;

// Which cells are free: ground, fog and everything that stands there in one table, worked out once a frame at most.
public partial class MapManager
{
    /// <summary>Marks the table as stale.</summary>
    public void UpdateAllVisibleObject(List<int>? select_ids = null) => _needUpdateVisibleObject = true;

    /// <summary>What the player holds in his hand doesn't count.</summary>
    public void UpdateAllVisibleObjectNow()
    {
        _needUpdateVisibleObject = false;
        if (BlockManager.Instance.GetBlockData() is null) return;
        for (int x = 0; x < map_data.width; x++)
            for (int y = 0; y < map_data.height; y++) m_block_data[x, y] = GroundAt(x, y);

        // With nothing being edited this is 0, and only an object with id 0 would be passed over.
        int skipped = MapCameraController.instance.CurEditingObj?.GetID() ?? 0;
        foreach (var data in m_dict_scene_obj_datas.Values)
        {
            // Poultry and livestock don't occupy cells.
            if (data.id == skipped || MapBuildingConfig.GetRow(data.resource_id) is { type: (int)BuildType.Poultry or (int)BuildType.Livestock }) continue;
            // The footprint is clipped to the map: at x = -1 with a width of 3 it marks columns 0
            // and 1. Foggy cells stay Fog.
            var size = data.GetSize();
            for (int x = Math.Max(data.logic_pos.x, 0); x < Math.Min(data.logic_pos.x + size.x, map_data.width); x++)
                for (int y = Math.Max(data.logic_pos.y, 0); y < Math.Min(data.logic_pos.y + size.y, map_data.height); y++)
                    if (m_block_data[x, y] != BlockType.Fog) m_block_data[x, y] = BlockType.BuildingOrRes;
        }
        // Comes last, when the table is complete.
        AStar_Grid.Refresh();
    }

    /// <summary>
    /// The first match wins: hard ground hides soft, and soft hides fog.
    /// </summary>
    static BlockType GroundAt(int x, int y)
    {
        var ground = BlockManager.Instance;
        if (ground.IsBlock(x, y, exceptSoftBlock: true, includeLockFog: false, exceptLockWalk: false)) return BlockType.HardBlock;
        if (ground.IsSoftBlock(x, y)) return BlockType.SoftBlock;
        // Fog is stored per block, hence the division of cell coordinates.
        return FogManager.Instance.IsFog(x / Fog.BLOCK, y / Fog.BLOCK) ? BlockType.Fog : BlockType.None;
    }

    /// <summary>Outside the map everything is blocked.</summary>
    public BlockType GetBlockType(Vector2i pos) =>
        pos.x >= 0 && pos.y >= 0 && pos.x < m_block_data.GetLength(0) && pos.y < m_block_data.GetLength(1) ? m_block_data[pos.x, pos.y] : BlockType.HardBlock;

    /// <summary>
    /// Soft ground counts as blocked here, yet IsWalkable lets people cross it.
    /// </summary>
    public bool IsBlock(Vector2i pos) => GetBlockType(pos) is not (BlockType.None or BlockType.LockFog);

    public bool IsWalkable(Vector2i pos, bool building_walkable) => GetBlockType(pos) switch
    {
        BlockType.None or BlockType.SoftBlock or BlockType.LockFog => true,
        BlockType.BuildingOrRes => building_walkable,
        _ => false
    };
}
