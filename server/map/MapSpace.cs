namespace Town.Server;

/// <summary>An occupancy grid: which cells of a player's map are taken.</summary>
public static class MapSpace
{
    extension(PlayerMap map)
    {
        public Vector2i CellOf(int posId) => new(posId % map.File.Layout.width, posId / map.File.Layout.width);

        public int IndexOf(Vector2i cell) => cell.x + cell.y * map.File.Layout.width;

        /// <summary>Refuses unless an object of this kind can stand there.</summary>
        public void CheckRoom(Tables tables, string resourceId, int posId, int style, string exceptId = "",
            int type = QMConfig.MAPITEM_TYPE_BUILD)
        {
            int styles = type == QMConfig.MAPITEM_TYPE_BUILD ? tables.Row<TplMapBuilding>(resourceId)?.styleCount ?? 0 : 1;
            var size = SizeOf(tables, new() { resourceId = resourceId, resourceType = type, style = style });
            if (style < 0 || style >= Math.Max(styles, 1) || size == Vector2i.zero
                    || !map.IsFree(tables, map.CellOf(posId), size, exceptId))
                throw new RefusedException(ErrorCodes.NO_ROOM);
        }

        /// <summary>Removes things that a newer version of the map has put where the player had built before,
        /// as long as they could be cleared or moved.</summary>
        public void MakeWay(Tables tables)
        {
            var built = map.Changed.Where(item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD && !Hovers(tables, item))
                .Select(item => (From: map.CellOf(item.posId), Size: FootprintOf(tables, item))).ToArray();
            var late = map.File.Objects
                .Where(static one => one.Value is { type: OBJECT_TYPE.RESOURCE } or { type: OBJECT_TYPE.BUILD, can_edit: true })
                .Where(one => !map.Changed.Any(item => item.itemId == one.Key) && IsBuiltOver(one.Key, one.Value.logic_pos));
            foreach (var (id, _) in late.ToArray()) map.Forget(id);

            bool IsBuiltOver(string id, Vector2i cell) =>
                map.Find(id) is { } item && FootprintOf(tables, item) is var size
                && built.Any(house => Overlaps(house.From, house.Size, cell, size));
        }

        /// <summary>Whether an object still lies in fog.</summary>
        public bool IsInFog(RespCommon.MapItemInfo item)
        {
            var cell = map.CellOf(item.posId);
            return map.FogBytes[cell.x / Fog.BLOCK + cell.y / Fog.BLOCK * (map.File.Layout.width / Fog.BLOCK)] == (byte)FogGridType.Full;
        }

        /// <param name="streetsToo">Whether streets are free as well, for things that only stand there for a while.</param>
        public bool IsFree(Tables tables, Vector2i from, Vector2i size, string exceptId = "", bool streetsToo = false)
        {
            var layout = map.File.Layout;
            if (from.x < 0 || from.y < 0 || from.x + size.x > layout.width || from.y + size.y > layout.height) return false;
            byte[] fog = map.FogBytes;
            for (int x = from.x; x < from.x + size.x; x++)
                for (int y = from.y; y < from.y + size.y; y++)
                    if (!Carries((BlockType)map.File.Ground[x + y * layout.width], streetsToo)
                        || fog[x / Fog.BLOCK + y / Fog.BLOCK * (layout.width / Fog.BLOCK)] != 0) return false;
            return !map.Objects.Any(other => other.itemId != exceptId
                && Overlaps(from, size, map.CellOf(other.posId), FootprintOf(tables, other)));
        }
    }

    static bool Carries(BlockType ground, bool streetsToo) => Ground.Carries(ground) || (streetsToo && ground == BlockType.SoftBlock);

    /// <summary>Whether this is Magda's balloon, which hovers over whatever lies below.</summary>
    static bool Hovers(Tables tables, RespCommon.MapItemInfo item) =>
        tables.Row<TplMapBuilding>(item.resourceId)?.logic == QMConfig.LOGIC_TYPE_AIRSHIPBOMb;

    static bool Overlaps(Vector2i a, Vector2i sizeA, Vector2i b, Vector2i sizeB) =>
        sizeB != Vector2i.zero && a.x < b.x + sizeB.x && b.x < a.x + sizeA.x && a.y < b.y + sizeB.y && b.y < a.y + sizeA.y;

    static Vector2i Size(int x, int y, int style) => style == 1 ? new(y, x) : new(x, y);

    /// <summary>How many cells an object takes. Animals take none: they step aside, as people do.</summary>
    static Vector2i FootprintOf(Tables tables, RespCommon.MapItemInfo item) =>
        item.resourceType == QMConfig.MAPITEM_TYPE_BUILD
        && tables.Row<TplMapBuilding>(item.resourceId)?.logic is QMConfig.LOGIC_TYPE_POULTRY or QMConfig.LOGIC_TYPE_LIVESTOCK
            ? Vector2i.zero
            : SizeOf(tables, item);

    static Vector2i SizeOf(Tables tables, RespCommon.MapItemInfo item) => (OBJECT_TYPE)item.resourceType switch
    {
        OBJECT_TYPE.RESOURCE when tables.Row<TplMapResource>(item.resourceId) is { } row => Size(row.sizeX, row.sizeY, item.style),
        OBJECT_TYPE.BUILD when tables.Row<TplMapBuilding>(item.resourceId) is { } row =>
            Size(row.sizeX, row.sizeY, item.style),
        OBJECT_TYPE.CHEST when tables.Row<TplMapChestAppearance>(tables.Row<TplMapChest>(item.resourceId)?.appearanceId) is { } look =>
            Size(look.sizeX, look.sizeY, item.style),
        _ => Vector2i.zero
    };
}
