namespace Town;

/// <summary>The resources in a rift are drawn by lot for each one. Client and server draw the same from a few numbers.</summary>
public static class RiftLayout
{
    extension(Tables tables)
    {
        /// <summary>The resources of one type and size.</summary>
        public int[]? ResourcesOf(int type, int sizeX, int sizeY) =>
            tables.Group<TplMapResource>(static row => (row.type, row.sizeX, row.sizeY), static row => Tables.Order(row.id))[(type, sizeX,
                    sizeY)]
                ?.Select(static resource => resource.id.ToInt()).ToArray();

        /// <summary>The id of the row that says what replaces resources of a type on a map of the rift.</summary>
        public string? ReplacementIn(object? mapId, int type)
        {
            string series = $"{type}";
            var replacements = tables.Group<TplRiftResReplace>(static row => row.resReplaceId)[tables.Row<TplRiftMap>(mapId)?.resReplaceId];
            return replacements?.LastOrDefault(row => row.series.Contains(series))?.id;
        }

        /// <summary>Decides the kinds of the resources of a layout. Those that the numbers don't mention stay as
        /// they were laid out.</summary>
        public void SetRiftResources<T>(MapLayout<T> layout, RespCommon.MapRiftData rift) where T : MapObject
        {
            foreach (var one in layout.obj_json_data)
                if (one.type == OBJECT_TYPE.RESOURCE && tables.KindOf(one, layout.width, rift) is { } kind) one.resource_id = kind;
        }

        int? KindOf(MapObject one, int width, RespCommon.MapRiftData rift)
        {
            if (one.group_id == 0 && rift.resourceRandom0?.TryGetValue($"{one.id}", out int certain) == true) return certain;
            if (one.group_id <= 0 || rift.resourceRandom?.GetValueOrDefault($"{one.group_id}") is not { } types) return null;
            if (tables.Row<TplMapResource>(one.resource_id) is not { } row
                    || tables.ReplacementIn(rift.mapId, row.type) is not { } replacement)
                return null;
            if (!types.TryGetValue(replacement, out int type)
                    || tables.ResourcesOf(type, row.sizeX, row.sizeY) is not { Length: > 0 } choice)
                return null;
            return choice[(one.logic_pos.x + (long)one.logic_pos.y * width + rift.time) % choice.Length];
        }
    }
}
