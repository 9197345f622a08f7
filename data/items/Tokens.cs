namespace Town;

/// <summary>Items that turn into a building for players who haven't got it, and into something else for those who have.</summary>
public static class Tokens
{
    public readonly record struct Thing(string Id, int Type, int Count);

    /// <summary>What such an item turns into for this player; null for all others, which stay as they are.</summary>
    /// <param name="has">Whether the player has a building: on a map, in the bag, or among prizes not yet accepted.</param>
    public static Thing? TurnsInto(this Tables tables, string itemId, int count, Func<string, bool> has)
    {
        if (tables.Row<TplItem>(itemId) is not { } item) return null;
        switch (item.logic)
        {
            case QMConfig.ITEM_LOGIC_BUILDINGORITEM:
                string building = Parameter("buildingId");
                string[] same = [building, .. Parameter("buildingList").Split('|', StringSplitOptions.RemoveEmptyEntries)];
                if (!same.Any(has)) return new(building, QMConfig.MAPITEM_TYPE_BUILD, 1);
                return new(Parameter("itemId"), QMConfig.MAPITEM_TYPE_ITEM,
                    Parameter("itemNum") is { Length: > 0 } num ? num.ToInt() : count);

            case QMConfig.ITEM_LOGIC_BUILDING_CHANGE: // the first house of a series, until the last one stands
                var row = tables.Group<TplMapBuildingChange>(static change => change.groupId)[Parameter("groupId")] ?? [];
                return row is [.., var last] && has(last.id)
                    ? new(Parameter("itemId"), QMConfig.MAPITEM_TYPE_ITEM, count)
                    : new(row.LastOrDefault(static house => house.isStart == 1)?.id ?? "", QMConfig.MAPITEM_TYPE_BUILD, 1);

            default: return null;
        }

        string Parameter(string name) => item.GetParam(name) ?? "";
    }
}
