namespace Town;

// Which cells are free, worked out once a frame at most.
public partial class MapManager
{
    public MapGrid AStar_Grid = new();
    FreeCells m_block_data = new(0, 0);

    /// <summary>Marks the table of free cells as stale.</summary>
    public void UpdateAllVisibleObject([ForScripts] List<int>? select_ids = null) => _needUpdateVisibleObject = true;

    /// <summary>Updates the table of free cells. What is in the player's hand doesn't count.</summary>
    public void UpdateAllVisibleObjectNow()
    {
        _needUpdateVisibleObject = false;
        if (BlockManager.Instance.GetBlockData() is not null)
            m_block_data.Update(m_dict_scene_obj_datas.Values, obj_register,
                MapCameraController.instance.CurEditingObj?.GetID() ?? 0, AStar_Grid);
    }

    /// <summary>Outside the map everything is blocked.</summary>
    public BlockType GetBlockType(Vector2i pos) => m_block_data[pos];

    public bool IsBlock(Vector2i pos) => GetBlockType(pos) is not (BlockType.None or BlockType.LockFog);

    public bool IsWalkable(Vector2i pos, bool building_walkable) => GetBlockType(pos) switch
    {
        BlockType.None or BlockType.SoftBlock or BlockType.LockFog => true,
        BlockType.BuildingOrRes => building_walkable,
        _ => false
    };
}
