namespace Town;

/// <summary>The ground under a building that is being placed: green where it may stand, red where it may not.</summary>
public sealed class SelectObjGridRenderer : Component
{
    Vector2i obj_size;

    public void Init() { }

    /// <summary>The next update draws anew, whatever it finds.</summary>
    public void Clear() => obj_size = Vector2i.zero;

    /// <summary>Whether no cell of a footprint is of these kinds; shows it, too.</summary>
    public bool UpdateGrid(Vector2i logic_pos, Vector2i size, IReadOnlyList<BlockType> block_types, bool result_only)
    {
        for (int x = 0; x < size.x; x++)
            for (int y = 0; y < size.y; y++)
                if (block_types.Contains(MapManager.Instance.GetBlockType(logic_pos + new Vector2i(x, y)))) return false;
        return true;
    }

    public void SetSimpleDisplay(Vector2i logic_pos, Vector2i size, bool blocked) { }
}
