namespace Town;

// Where something new may stand, and is seen.
public partial class MapManager
{
    /// <summary>How many cells farther away a new house may stand for the sake of being seen.</summary>
    const int NEARBY = 8;

    /// <summary>How much a partly hidden house counts, compared with a chest: a house is still found, a chest may not be.</summary>
    const float LITTLE = 0.1f;

    /// <summary>A free place in growing squares around a cell, as an index; -1 when there is none.</summary>
    /// <param name="max_radius">-1: as far as the map goes.</param>
    /// <param name="forBuilding">Whether it is for a building: not on a street, and where most of it can be seen.</param>
    public int GetCanPutPosition(Vector2i start_pos, int start_radius, Vector2i size, Vector2i offset, int max_radius = -1,
        bool forBuilding = false)
    {
        int limit = new[] { start_pos.x, map_data.width - start_pos.x, start_pos.y, map_data.height - start_pos.y }.Max();
        if (max_radius != -1) limit = Math.Min(max_radius, limit);
        var room = new Vector2i(Math.Max(size.x, offset.x + 1), Math.Max(size.y, offset.y + 1));
        int best = -1;
        float least = float.MaxValue;
        var standing = forBuilding ? Standing() : [];
        bool hidesNothing = IsFlat(MapCameraController.instance.CurEditingObj?.m_data);
        for (int radius = start_radius; radius < limit; radius++)
            foreach (var cell in Ring(start_pos, radius))
            {
                if (!IsFree(cell, room, forBuilding)) continue;
                int index = Pos2Index(cell + offset);
                float loss = 0; // neighbours that it would hide, by their worth, then hidden points of its own
                foreach (var thing in standing)
                    if (thing.IsInTheWay(cell, size, hidesNothing)) loss += thing.Worth;
                if (forBuilding && loss < least) loss += HiddenPoints(cell, size);
                if (loss == 0) return index;
                if (best < 0) limit = Math.Min(limit, radius + NEARBY);
                if (loss < least)
                {
                    best = index;
                    least = loss;
                }
            }
        return best;
    }

    /// <summary>Something that a new building shouldn't hide.</summary>
    readonly record struct VisibleThing(Vector2i At, Vector2i Size, bool IsFlat, float Worth)
    {
        /// <summary>Whether one of the two would hide some of the other.</summary>
        public bool IsInTheWay(Vector2i house, Vector2i size, bool hidesNothing) =>
            (!hidesNothing && IsBehind(At, Size, house, size)) || (!IsFlat && IsBehind(house, size, At, Size));

        static bool IsBehind(Vector2i thing, Vector2i size, Vector2i front, Vector2i frontSize)
        {
            const int AS_HIGH_AS = 2;
            for (int up = 1; up <= AS_HIGH_AS; up++)
            {
                var at = thing + new Vector2i(-up, up) - front;
                if (at.x < frontSize.x && at.y < frontSize.y && at.x > -size.x && at.y > -size.y) return true;
            }
            return false;
        }
    }

    List<VisibleThing> Standing() =>
        [.. m_dict_scene_obj_datas.Values.Where(static data => data.type is OBJECT_TYPE.CHEST or OBJECT_TYPE.BUILD && !data.IsInFog()
                && (data.mBaseGameObject is not { } thing || StaysInFront(thing)))
            .Select(static data =>
                new VisibleThing(data.logic_pos, data.GetSize(), IsFlat(data), data.type == OBJECT_TYPE.CHEST ? 1 : LITTLE))];

    static bool IsFlat(BaseGameObjectData? data) =>
        data is { type: OBJECT_TYPE.BUILD } && MapBuildingConfig.GetRow(data.resource_id) is { type: (int)BuildType.Field };

    /// <summary>Whether a thing can be seen there, and hides nothing.</summary>
    public bool IsGoodPlace(Vector2i from, Vector2i size)
    {
        bool hidesNothing = IsFlat(MapCameraController.instance.CurEditingObj?.m_data);
        return IsInSight(from, size) && !Standing().Exists(thing => thing.IsInTheWay(from, size, hidesNothing));
    }

    /// <summary>Whether taps on this place reach it, with no house or tree in front.</summary>
    public static bool IsInSight(Vector2i from, Vector2i size) => HiddenPoints(from, size) == 0;

    /// <summary>How many of its middle and four corners are hidden.</summary>
    public static int HiddenPoints(Vector2i from, Vector2i size)
    {
        const float INSIDE = 0.2f;
        float right = size.x - INSIDE, top = size.y - INSIDE;
        return new Vector2[] { new(size.x / 2f, size.y / 2f), new(INSIDE, INSIDE), new(right, INSIDE), new(INSIDE, top), new(right, top) }
            .Count(point => Shapes.At(Logic2WorldPos(from.x + point.X, from.y + point.Y), 1 << Layers.MapUnit)
                .Exists(static shape => shape.Node.GetAbove<BaseGameObject>() is { } thing && StaysInFront(thing)));
    }

    /// <summary>Whether a thing stays where it is. People and animals go away again.</summary>
    static bool StaysInFront(BaseGameObject thing) =>
        !thing.IsInHand && thing is not ActorGameObject
        && !(thing is BuildGameObject house && (house.IsPoultry() || house.IsLiveStock()));

    /// <summary>Right, upper, left and lower side of a square.</summary>
    static IEnumerable<Vector2i> Ring(Vector2i middle, int radius)
    {
        for (int y = -radius; y <= radius; y++) yield return middle + new Vector2i(radius, y);
        for (int x = -radius; x <= radius; x++) yield return middle + new Vector2i(x, radius);
        for (int y = -radius; y <= radius; y++) yield return middle + new Vector2i(-radius, y);
        for (int x = -radius; x <= radius; x++) yield return middle + new Vector2i(x, -radius);
    }

    /// <param name="forBuilding">Whether it is for a building: streets are for walking only.</param>
    public bool IsFree(Vector2i from, Vector2i size, bool forBuilding)
    {
        for (int x = 0; x < size.x; x++)
            for (int y = 0; y < size.y; y++)
            {
                var cell = from + new Vector2i(x, y);
                if (forBuilding
                        ? IsBlock(cell) || MapCameraController.instance.IsOrdered(cell)
                        : !IsWalkable(cell, building_walkable: false))
                    return false;
            }
        return true;
    }
}
