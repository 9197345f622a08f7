/*
 * Takes in what the server pushes about maps, after Init has registered the handlers. An update
 * runs through _ProcessMapDataUpdate, which notes the tags, drops removed objects, stores changed
 * ones, renews the map list and enters building sites under their costs. Partitions first wait in
 * a queue, then go down the same path as changes made from them. Records of the current map are
 * also kept by object number alone, so the steps compare map numbers before they touch those.
 */
namespace Town;

// What the server says about the maps without being asked.
public partial class ModuleMap
{
    readonly List<RespCommon.MapPartition> _partitionQueue = [];

    /// <summary>What the last update said about single objects: by map, then by object.</summary>
    public readonly Dictionary<string, Dictionary<string, RespCommon.ItemTagInfo>> _dictTag = [];

    // Animals, feed and fields have tables of their own.
    static readonly string[] KEPT_ELSEWHERE = [QMConfig.LOGIC_TYPE_POULTRY, QMConfig.LOGIC_TYPE_POULTRYFOOD, QMConfig.LOGIC_TYPE_LIVESTOCK,
        QMConfig.LOGIC_TYPE_LIVESTOCKFOOD, QMConfig.LOGIC_TYPE_FIELD];

    void _OnMapDataUpdate(JObject? data)
    {
        if (Json.Read<RespMapDataUpdate>(data) is not { } push) return;
        _ProcessMapDataUpdate(push);
        // The update may have brought the building that a queued part waits for, so the queue is
        // tried again.
        _ProcessPartitionQueue();
    }

    void _ProcessMapDataUpdate(RespMapDataUpdate resp)
    {
        // The tags must be in place before the next two steps, because both ask IsHunted.
        _dictTag.Clear();
        foreach (var tag in resp.tag ?? []) TableOf(_dictTag, tag.mapId)[tag.itemId] = tag;

        if (resp.remove is { } removed) ForgetRemoved(resp, removed);
        if (resp.change is { } changed) StoreChanged(resp, changed);
        if (resp.mapRemove is { } lost)
        {
            foreach (string id in lost) _dictMapInfo.Remove(id);
            // Passing the held records back in finds the current maps anew without the lost ones.
            // Each record is compared with itself, so no chest event is sent.
            _HandleMapInfoList([.. _dictMapInfo.Values]);
        }
        _HandleMapInfoList(resp.mapInfo);

        var known = _dictBuildingByMapId.GetValueOrDefault(curMapId)?.Values;
        // Runs after StoreChanged, which took these sites off their old cost lists. finishNum
        // picks the price: with stage costs 50, 60, 80 and two finished, the site is listed under
        // cost 80. During a visit MapManager holds the host's objects, so the count comes from the
        // records.
        foreach (var item in resp.change ?? [])
        {
            if (item.mapId != curMapId || item.resourceType != QMConfig.MAPITEM_TYPE_BUILD) continue;
            AddBuildingData(new()
            {
                mapId = item.mapId, itemId = item.itemId, resourceId = item.resourceId, status = item.status,
                finishNum = IsOwnShown ? MapManager.Instance.GetBuildingFinishCountByResourceId(item.resourceId.ToInt())
                    : known?.Count(building => building.resourceId == item.resourceId && building.status == Construction.FINISHED) ?? 0
            });
            AddGroundBuilding(item);
        }
        ZOZire.Tell(module => module.OnObjectsChanged(resp));
    }

    /// <summary>Whether it was hit in a hunt: then it only goes when the shot has been seen.</summary>
    bool IsHunted(string mapId, string itemId) => _dictTag.GetValueOrDefault(mapId)?.GetValueOrDefault(itemId)?.IsHunted == true;

    void ForgetRemoved(RespMapDataUpdate resp, RespMapDataUpdate.RemoveInfo[] removed)
    {
        foreach (var gone in removed)
        {
            // A hunted object keeps its records here, yet it leaves the ground buildings and the
            // whole push is still handed on.
            if (!IsHunted(gone.mapId, gone.itemId)) Forget(gone.mapId, gone.itemId);
            RemoveGroundBuilding(gone.mapId, gone.itemId);
        }
        CsNetworkHandler.RpMapDelete(resp.AsPlayerMapDelete());
    }

    void Forget(string mapId, string itemId)
    {
        _dictBuildingByMapId.GetValueOrDefault(mapId)?.Remove(itemId);
        // _dictMapItem has no map in its key, so a removal elsewhere could otherwise drop an
        // object with the same number here.
        if (mapId != curMapId) return;
        DeleteBuildBuildingData(itemId, mapId);
        _dictMapItem.Remove(itemId);
    }

    void StoreChanged(RespMapDataUpdate resp, RespCommon.MapItemInfo[] changed)
    {
        foreach (var item in changed.Where(item => !IsHunted(item.mapId, item.itemId))) StoreItem(item);
        CsNetworkHandler.RpMapDatas(resp.AsPlayerMapData());
    }

    void StoreItem(RespCommon.MapItemInfo item)
    {
        if (item.mapId == curMapId)
        {
            // The stage may have changed, and with it the cost; a site left in its old list would
            // be found under both.
            DeleteBuildBuildingData(item.itemId, item.mapId);
            _dictMapItem[item.itemId] = item;
            if (IsOwnShown && MapManager.Instance.GetGameObjectData(item.itemId.ToInt())?.mBaseGameObject is { } live)
                foreach (var sprite in live.Node.All<SpriteRenderer>(inactiveToo: true)) sprite.Color = sprite.Color with { A = 1 };
        }
        if (item.resourceType != QMConfig.MAPITEM_TYPE_BUILD
                || KEPT_ELSEWHERE.Contains(moduleTpl.GetMapBuildingTpl(item.resourceId)?.logic))
            return;
        var table = TableOf(_dictBuildingByMapId, item.mapId);
        // Changed in place, so what a held record knows beyond these four fields survives.
        var building = table.GetOrAdd(item.itemId);
        building.mapId = item.mapId;
        building.resourceId = item.resourceId;
        building.itemId = item.itemId;
        building.status = item.status;
    }

    static Dictionary<string, T> TableOf<T>(Dictionary<string, Dictionary<string, T>> tables, string mapId) => tables.GetOrAdd(mapId);

    // ---- parts of buildings wait until their building is there

    void _OnInitPartitions(JObject? data)
    {
        _partitionQueue.AddRange(Json.Read<RespCommon.MapPartition[]>(data?["data"]) ?? []);
        _ProcessPartitionQueue();
    }

    void _OnPartitionUpdate(JObject? data)
    {
        if (Json.Read<RespCommon.MapPartition>(data?["data"]) is { } part) _partitionQueue.Add(part);
        _ProcessPartitionQueue();
    }

    void _ProcessPartitionQueue()
    {
        if (!IsOwnShown) return; // on the way home all of them are asked for
        RespCommon.MapPartition[] ready = [.. _partitionQueue.Where(part => part.mapId == curMapId && GetMapItem(part.itemId) is not null)];
        // Even an empty update would clear _dictTag and notify the modules.
        if (ready.Length == 0) return;
        // Taken out before they are processed, so that no part is applied twice.
        _partitionQueue.RemoveAll(ready.Contains);
        _ProcessMapDataUpdate(new() { change = [.. ready.Select(part => part.AsMapItem(GetMapItem))] });
    }

    void _OnAirshipInfoUpdate(JObject? data)
    {
        if (Json.Read<RespUpdateAirshipInfo>(data) is { err: 0 } push)
            PlayerDataManager.Instance.OnRpAirshipTime(new() { AppearTime = push.appearTime });
    }

    // ---- single objects

    /// <summary>What the server last said about an object, or what the map knows about it if the server never said anything.</summary>
    public RespCommon.MapItemInfo? GetMapItem(string itemId) =>
        _dictMapItem.GetValueOrDefault(itemId)
        ?? (MapManager.Instance?.GetGameObjectData(itemId.ToInt()) is { } data
            ? RespCommon.MapItemInfo.FromBaseGameObjectData(data, curMapId)
            : null);

    /// <summary>
    /// Searches the server's records alone; unlike GetMapItem, it doesn't fall back on MapManager.
    /// </summary>
    public List<string> GetItemIdsByRerouceId(string resourceId, int resourceType) =>
        [.. _dictMapItem.Values.Where(item => item.resourceId == resourceId && item.resourceType == resourceType)
            .Select(static item => item.itemId)];

    /// <summary>The item that throws a small bomb on this map; -1 when there is none.</summary>
    public int GetMiniBombItemId() => moduleTpl.GetMiniBombTpl(curMapId) is { costId: not "" and var item } ? item.ToInt() : -1;
}
