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
                return item.buildingList.Prepend(item.buildingId).Any(has)
                    ? new(item.itemId, QMConfig.MAPITEM_TYPE_ITEM, item.itemNum ?? count)
                    : new(item.buildingId, QMConfig.MAPITEM_TYPE_BUILD, 1);

            case QMConfig.ITEM_LOGIC_BUILDING_CHANGE: // the first house of a series, until the last one stands
                var row = tables.Group<TplMapBuildingChange>(static change => change.groupId)[item.groupId] ?? [];
                return row is [.., var last] && has(last.id)
                    ? new(item.itemId, QMConfig.MAPITEM_TYPE_ITEM, count)
                    : new(row.LastOrDefault(static house => house.isStart == 1)?.id ?? "", QMConfig.MAPITEM_TYPE_BUILD, 1);

            default: return null;
        }
    }
}
