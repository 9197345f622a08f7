/*
 * Answers the client's questions about the player's maps as a whole. Listing the maps first brings
 * those with a layout up to date, and so also covers maps the player has never visited. The
 * building lists draw on Buildings, which leaves out maps whose isEnter isn't 1, so an event's map
 * that begins anew drops out until the player enters it again.
 */
namespace Town.Server;

/// <summary>Which maps a player has, and what stands on all of them.</summary>
static class MapListRequests
{
    /// <summary>The type of maps that players only visit.</summary>
    const int SOMEBODY_ELSES = 0;

    [Request<ReqGetMapInfoList>]
    static RespGetMapInfoList GetMaps(Account account)
    {
        // PlayerMap.Of makes the saved state of a map at its first mention, so this has to run
        // before the list is read. Update may then unlock the map or begin an event's next run.
        foreach (var row in account.Tables.Sorted<TplMap>())
            if (row.type != SOMEBODY_ELSES && account.World.Maps.Find(row.id) is not null
                    && (row.type != QMConfig.MAP_TYPE_RIFT || Rifts.IsOpen(account, row.id)))
                MapCalendar.Update(account, PlayerMap.Of(account, row.id));
        return new()
        {
            list = [.. account.Get<PlayerMaps>().maps.Values.Select(static map => map.info)
                .Where(map => account.Tables.Row<TplMap>(map.mapId) is not { type: SOMEBODY_ELSES })]
        };
    }

    [Request<ReqSetMapBgBrightness>]
    static void SetBrightness(Account account, string mapId, float bgBrightness) =>
        PlayerMap.Of(account, mapId).Info.bgBrightness = Math.Clamp(bgBrightness, 0, 2);

    /// <summary>All buildings of the town and of all maps that the player has been to.</summary>
    internal static IEnumerable<RespCommon.MapItemInfo> Buildings(Account account) =>
        from map in account.Tables.Sorted<TplMap>()
        where account.World.Maps.Find(map.id) is not null
            && (map.type == QMConfig.MAP_TYPE_HOME || account.Get<PlayerMaps>().maps.GetValueOrDefault(map.id) is { info.isEnter: 1 })
        from item in PlayerMap.Of(account, map.id).Objects
        where item.resourceType == QMConfig.MAPITEM_TYPE_BUILD
        select item;

    [Request<ReqGetHomeBaseData>]
    static RespGetHomeBaseData GetBuildings(Account account) => new()
    {
        mapBuildings = [.. Buildings(account).Select(static item =>
            new RespCommon.BuildingData { mapId = item.mapId, itemId = item.itemId, resourceId = item.resourceId, status = item.status })]
    };

    [Request<ReqGetAllMapBuildingBaseData>]
    static RespGetAllMapBuildingBaseData GetSites(Account account)
    {
        // Kept as a list because it is walked twice, and walking the query again would describe
        // the objects anew.
        var all = Buildings(account).ToList();
        // Counted by map and kind: with two finished houses of a kind and a third being built on
        // the same map, the answer has one entry, with finishNum 2.
        var finished = all.Where(static item => item.IsFinished).CountBy(static item => (item.mapId, item.resourceId)).ToDictionary();
        return new()
        {
            mapBuildings = [.. all.Where(static item => !item.IsFinished).Select(item => new RespCommon.BuildData
            {
                mapId = item.mapId, itemId = item.itemId, resourceId = item.resourceId, status = item.status,
                finishNum = finished.GetValueOrDefault((item.mapId, item.resourceId))
            })]
        };
    }

    [Request<ReqGetMapSpecialBuildingList>]
    static RespCommon.UpgradeBuildingData GetGroundBuildings(Account account) => new()
    {
        list = [.. Buildings(account).Select(static item =>
            new RespCommon.UpgradeBuildingList { mapId = item.mapId, itemId = item.itemId, tplId = item.resourceId, status = item.status })]
    };
}
