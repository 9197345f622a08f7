/*
 * Converts the server's map records, whose ids are text, into Player records with numeric ids.
 * Objects in replies and pushes go one by one through AsPlayerMapItem; pushed changes and removals
 * first pass Shows, which lets through only objects of the open map. Two helpers make a
 * server-style MapItemInfo instead, from the map's own data or from a part of a building, and it
 * can then take the same path.
 */
namespace Town;

/// <summary>Turns what the server says of maps and their objects into the records of the map on the screen.</summary>
public static class MapReplies
{
    /// <summary>
    /// Item and resource ids must be numeric text, or int.Parse throws and the whole reply fails
    /// with it. Output counts become one entry per piece: 2 of item 5 and 1 of item 7 give 5, 5, 7.
    /// Counts below zero are raised to 0, because Enumerable.Repeat throws on them.
    /// </summary>
    public static Player.MapItem AsPlayerMapItem(this RespCommon.MapItemInfo item) => new()
    {
        ItemId = int.Parse(item.itemId),
        ResourceId = int.Parse(item.resourceId),
        PosId = item.posId,
        Style = item.style,
        Status = item.status,
        LeftCost = item.leftCost,
        TotalCost = item.totalCost,
        QueueNum = item.queueNum,
        Outputs = [.. (item.output ?? []).SelectMany(static output => Enumerable.Repeat(int.Parse(output.Key), Math.Max(output.Value, 0)))],
        ResourceType = item.resourceType,
        CanEdit = item.canEdit == 1,
        TargetItemIds = item.targetItemIds,
        BuildLockItemIds = item.buildLockItemIds,
        MineSubTaskId = item.mineSubTaskId,
        TraderId = string.IsNullOrEmpty(item.businessmanId) ? 0 : int.Parse(item.businessmanId),
        LightName = item.lightName,
        QuestionId = item.questionId,
        CurrQuestion = item.currQuestion,
        CDTime = item.cdTime,
        LeftCount = item.leftCount,
        ActiveTime = item.activeTime
    };

    [ForScripts]
    public static string GetNoteName(this RespCommon.MapItemInfo item) => moduleTpl.GetNoteName(item.resourceType, item.resourceId);

    extension(RespCommon.MapItemInfo)
    {
        /// <summary>Makes the record of an object that came with the map and that the server has never mentioned.</summary>
        public static RespCommon.MapItemInfo FromBaseGameObjectData(BaseGameObjectData data, string mapId)
        {
            // Only buildings get a cost here; other types, and buildings without a table row, get
            // 0. Both leftCost and totalCost take this figure, so a building starts with nothing
            // paid.
            int cost = data.type == OBJECT_TYPE.BUILD ? moduleTpl.GetMapBuildingTpl(data.resource_id)?.totalCost ?? 0 : 0;
            return new()
            {
                mapId = mapId,
                itemId = data.id.ToString(),
                posId = MapManager.Instance!.Pos2Index(data.logic_pos),
                resourceId = data.resource_id.ToString(),
                resourceType = (int)data.type,
                style = data.style,
                status = data.status,
                leftCost = cost,
                totalCost = cost,
                queueNum = data.queue_num,
                canEdit = data.can_edit ? 1 : 0,
                targetItemIds = data.target_item_ids,
                buildLockItemIds = data.build_lock_item_ids,
                mineSubTaskId = data.mine_sub_task_id,
                businessmanId = data.trader_id.ToString()
            };
        }
    }

    /// <summary>A part of a building as an object of its own. Its building must be known.</summary>
    public static RespCommon.MapItemInfo AsMapItem(this RespCommon.MapPartition part, Func<string, RespCommon.MapItemInfo?> getMapItem)
    {
        var building = getMapItem(part.itemId)
            ?? throw new InvalidOperationException($"part {part.partitionId} belongs to an unknown building {part.itemId}");
        // The resource id is the building's number times 100 plus the part's: building 12 and part
        // 3 give 1203. Such ids stay distinct only while part numbers are below 100.
        return new()
        {
            mapId = part.mapId,
            itemId = Partition.GlobalId(part.itemId, part.partitionId),
            resourceId = (int.Parse(building.resourceId) * 100 + int.Parse(part.partitionId)).ToString(),
            resourceType = QMConfig.MAPITEM_TYPE_BUILD,
            style = building.style,
            status = part.status,
            queueNum = part.queueNum
        };
    }

    /// <summary>A map whose time is over counts as done, here and in the record itself.</summary>
    public static Player.MapInfo AsPlayerMapInfo(this RespCommon.MapInfo map)
    {
        // An endTime of 0 means no time limit, and in the very second of endTime the map is not
        // over yet. The status must be changed before it is copied into the new record below.
        if (map.endTime != 0 && map.endTime < Now) map.status = (int)Player.MapStatus.Done;
        return new()
        {
            MapId = int.Parse(map.mapId),
            MapState = (Player.MapStatus)map.status,
            IsEnter = map.isEnter != 0,
            Timestamp = map.endTime,
            MainActors = string.Join('|', map.mainActors ?? []),
            FollowActors = string.Join('|', map.followActors ?? [])
        };
    }

    extension(RespCommon.MagnifierData magnifier)
    {
        /// <summary>Null while its map is not open.</summary>
        public TplMagnifier? tpl
        {
            get
            {
                // A row that was found is kept in _tpl and returned from then on, even after a
                // move to another map. The first lookup needs the object's data, so it waits until
                // that map is the current one. A null result is not kept, so the next read tries
                // again.
                if (magnifier._tpl is not null || magnifier.mapId != moduleMap.curMapId) return magnifier._tpl;
                var place = MapManager.Instance?.GetGameObjectData(int.Parse(magnifier.itemId));
                return magnifier._tpl = moduleTpl.GetMagnifierTpl(moduleTpl.GetMapBuildingParamTpl(place?.resource_id)?.magnifierId);
            }
        }
    }

    // ---- whole replies

    public static Player.MapData AsPlayerMapData(this RespEnterMap.MapData data) =>
        new() { FogData = data.fogData, mapItems = [.. (data.mapItems ?? []).Select(AsPlayerMapItem)] };

    public static Player.MapDelete AsPlayerMapDelete(this RespEnterMap.DeleteInfo data) =>
        new() { ItemIdLists = [.. (data.itemIds ?? []).Select(int.Parse)] };

    /// <summary>What has changed on the open map. Animals that are being hunted are left out: they have a window of their own.</summary>
    public static Player.MapData AsPlayerMapData(this RespMapDataUpdate push) =>
        new() { mapItems = [.. (push.change ?? []).Where(static item => Shows(item.mapId, item.itemId)).Select(AsPlayerMapItem)] };

    /// <summary>
    /// Uses the same filter as the changes, so the removal of a hunted animal or of an object on
    /// another map is left out.
    /// </summary>
    public static Player.MapDelete AsPlayerMapDelete(this RespMapDataUpdate push) => new()
    {
        ItemIdLists = [.. (push.remove ?? []).Where(static item => Shows(item.mapId, item.itemId))
            .Select(static item => int.Parse(item.itemId))]
    };

    public static Player.MapData AsPlayerMapData(this RespMapFogUpdate push) => new() { FogData = push.fogData };

    /// <summary>
    /// An object without a tag gives null, which is not true, so it is shown. While IsOwnShown is
    /// false, nothing passes and both lists come out empty.
    /// </summary>
    static bool Shows(string mapId, string itemId) =>
        ModuleMap.IsOwnShown && mapId == moduleMap.curMapId
        && moduleMap._dictTag.GetValueOrDefault(mapId)?.GetValueOrDefault(itemId)?.IsHunted != true;
}
