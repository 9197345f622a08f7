namespace Town.Server;

/// <summary>Tells players who don't find something on the current map on which of their others it is.</summary>
static class SearchRequests
{
    [Request<ReqFindResourceByAllMap>]
    static RespFindResourcesAllMap Find(Account account, int orderType)
    {
        var kinds = account.Tables.Sorted<TplMapResource>().Where(row => row.orderType == orderType)
            .Select(static row => row.id).ToHashSet();
        var found = from row in account.Tables.Sorted<TplMap>()
                    where kinds.Count > 0 && row.type != QMConfig.MAP_TYPE_RIFT && row.id != account.Record.currentMapId
                        && account.World.Maps.Find(row.id) is not null
                    let map = PlayerMap.Of(account, row.id)
                    where map.Info.status == QMConfig.MAP_STATUS_UNLOCK
                    from item in map.Objects
                    where item.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE && kinds.Contains(item.resourceId)
                    select new RespFindResourcesAllMap { mapId = row.id, resourceId = item.resourceId };
        return found.FirstOrDefault() ?? new() { mapDelete = Rifts.Cleared(account) }; // in a rift the client looks by itself
    }
}
