/*
 * Lets a player enter a map, and reads or writes its partitions, fog and actors through PlayerMap.
 * EnterMap brings the map up to date, refuses it while it is locked or only announced, and does
 * what a first or a later visit needs. Its answer holds only what differs from the layout, along
 * with the games and traders there.
 */
namespace Town.Server;

/// <summary>Entering a map, its fog and partitions, and who leads the way.</summary>
static class MapRequests
{
    [Request<ReqEnterMap>]
    static RespEnterMap EnterMap(Account account, string mapId)
    {
        var map = PlayerMap.Of(account, mapId);
        // Comes before the check, as it may unlock the map, and before isEnter is read, as a new
        // run of an event sets that back to 0.
        MapCalendar.Update(account, map);
        if (map.Info.status == QMConfig.MAP_STATUS_LOCKED || MapCalendar.IsAwaited(account, mapId))
            throw new RefusedException(ErrorCodes.LOCKED_MAP);
        if (map.Info.isEnter == 0)
        {
            if (account.Tables.Row<TplMap>(mapId) is { type: not QMConfig.MAP_TYPE_HOME }) account.Figures.normalMapNum++;
            map.Info.isEnter = 1;
            // Has to be set before the objects are read below: their activeTime is enterTime plus
            // the rest in the layout, so 1000 and 300 give 1300.
            map.Info.enterTime = account.Now;
            map.Info.enterLevel = account.Record.level;
            map.Keep([.. map.Objects.Where(static item => item.activeTime > 0)]); // the client can't know since when they rest
        }
        else map.MakeWay(account.Tables);
        map.Info.lastEntry = account.Now;
        // Sets an end only while there is none, so later visits don't prolong a limited map.
        MapCalendar.Entered(account, map);
        Bombs.SendAirshipAway(account, map, mapId);
        account.Record.currentMapId = mapId;
        account.Did(Deeds.EnterMap, mapId, mapId);
        return new()
        {
            mapData = new() { mapItems = [.. map.Changed], fogData = map.Fog },
            mapDelete = new() { itemIds = [.. map.Removed] },
            mapInfoList = [map.Info],
            turnOverCardData = MemoryRequests.Of(account, map),
            meltList = MeltRequests.Of(account, mapId),
            businessmanList = Traders.Of(account, mapId),
            huntingAttributeData = BossHunting.MoodsOn(account, mapId),
            waterSortingData = WaterSortRequests.Of(account, mapId),
            airshipInfo = account.Tables.Row<TplMap>(mapId) is { type: QMConfig.MAP_TYPE_NORMAL }
                ? new() { appearTime = Bombs.NextAirship(account) }
                : null
        };
    }

    [Request<ReqGetPartitions>]
    static RespCommonGetData<RespCommon.MapPartition> GetPartitions(Account account, string mapId) =>
        new() { data = [.. PlayerMap.Of(account, mapId).Partitions] };

    [Request<ReqSetFogData>]
    static void SetFogData(Account account, string mapId, string fogData, string[] interactiveTargetIdList,
            ReqCommon.UnlockItemData[] findItemData) =>
        PlayerMap.Of(account, mapId).Opened(account, fogData, interactiveTargetIdList, findItemData);

    [Request<ReqSetMainActor>]
    static void SetMainActor(Account account, string[] mapIds, string[] mainActors, string[] followActors)
    {
        // Checked before the loop, so that an unknown actor leaves the maps as they were.
        if (!mainActors.Concat(followActors).All(id => account.Tables.Row<TplNPC>(id) is not null))
            throw new RefusedException(ErrorCodes.NO_SUCH_ACTOR);
        foreach (string mapId in mapIds)
        {
            var info = PlayerMap.Of(account, mapId).Info;
            // The maps named here share the same two arrays, so replace an array rather than
            // change what is in it.
            info.mainActors = mainActors;
            info.followActors = followActors;
        }
    }
}
