namespace Town;

/// <summary>Where a step of a story happens.</summary>
static class StoryCells
{
    /// <summary>An authored cell, shifted with the story if it is told around another place.
    /// Coordinates of -1 mean "not given" and stay.</summary>
    public static Vector2i Shifted(this StoryTriggerManager story, Vector2i cell, bool use_reference_pos) =>
        use_reference_pos && cell.x != -1 && cell.y != -1 ? cell + story.key_offset : cell;

    /// <summary>An authored cell where somebody is to stand.</summary>
    public static Vector2i PlaceFor(this StoryTriggerManager story, Vector2i cell, bool use_reference_pos) =>
        Free(story.Shifted(cell, use_reference_pos));

    /// <summary>A cell; if something has been put there, a free one beside that.</summary>
    public static Vector2i Free(Vector2i cell)
    {
        var map = MapManager.Instance;
        return map.GetGameObjectData(map.GetRegistObjNotPlayer(cell.x, cell.y)) is { } thing
            ? map.GetFreeCellBeside(thing, 1, cell, inSight: true)
            : cell;
    }

    /// <summary>Finds a free cell beside the nearest thing of a kind: the closest one for somebody who comes from another cell, preferably
    /// not hidden by a house. Null, with a line in the log, if there is no such thing.</summary>
    /// <param name="cells">How far from the thing.</param>
    public static Vector2i? Beside(int resource_id, int cells, Vector2i from)
    {
        if (MapManager.Instance.GetObjectDataByResourceID(resource_id) is { } thing)
            return MapManager.Instance.GetFreeCellBeside(thing, cells, BeforeIt(thing, from), inSight: true);
        Log.Error($"地图中没有找到对应的物体， 查找的end_resource_id是 {resource_id}");
        return null;
    }

    /// <summary>Mirrors the cell of somebody who comes from behind a house to its front: they go around it, and are seen.</summary>
    static Vector2i BeforeIt(BaseGameObjectData thing, Vector2i from)
    {
        var size = thing.GetSize();
        Vector2i middle = thing.logic_pos + new Vector2i(size.x / 2, size.y / 2), way = from - middle;
        return thing.type == OBJECT_TYPE.BUILD && way.y < way.x ? middle + new Vector2i(way.y, way.x) : from;
    }
}
