namespace Town;

// What buildings and windows ask.
public partial class ModuleProduct
{
    static string KeyOf(string buildingId) => ObjectKey.Of($"{MapManager.CurMapId}", buildingId);

    /// <summary>The goods that were ordered in a building while the server hasn't yet said that they are being made.</summary>
    /// <param name="id">The building, or a part of one.</param>
    public IEnumerable<int> GetOrders(object id) =>
        _orders.Where(order => order.itemId == $"{id}" && order.mapId == CurMap).Select(static order => order.resourceId.ToInt());

    public RespCommon.ProductInfo? GetProductByGid(string gId) => _dictProduct.GetValueOrDefault(gId);

    /// <summary>What a building of this map makes, in the order in which it will be done. Animals are never done:
    /// they go on with the next piece.</summary>
    /// <param name="itemId">The building, or a part of one.</param>
    /// <param name="status">Below zero for any.</param>
    public List<RespCommon.ProductInfo> GetProductByItem(object itemId, int status)
    {
        string id = itemId as string ?? $"{itemId}", map = moduleMap.curMapId;
        List<RespCommon.ProductInfo> found = [];
        NoteWhatIsDone();
        foreach (var product in _dictProduct.Values)
            if (product.itemId == id && (status < 0 || product.status == status) && product.mapId == map) found.Add(product);
        if (found.Count > 1) found.Sort(static (one, other) => one.endTime.CompareTo(other.endTime));
        return found;
    }

    /// <summary>Marks everything that is done by now: the server only says when it will be.</summary>
    void NoteWhatIsDone()
    {
        int now = Now;
        foreach (var product in _dictProduct.Values)
            if (product.status == QMConfig.PRODUCT_STATUS_WORK && now >= product.endTime
                    && product.GetProductType() != TplCompose.Type.Livestock)
                product.status = QMConfig.PRODUCT_STATUS_DONE;
    }

    public bool IsItemWorking(object itemId) => GetProductByItem(itemId, -1).Exists(static product => product.endTime > Now);

    /// <summary>A helper who was hired for a while.</summary>
    public RespCommon.WorkerInfo? GetWorkerInfo(int workerNum) => _dictWorker.GetValueOrDefault(workerNum);

    public RespCommon.GraduateInfo? GetGraduateInfo() => _graduateInfo;

    // ---- places

    static bool IsFor(RespCommon.RespTempQueue place, string mapId, int globalId) =>
        place.mapId == mapId && place.itemId == $"{MapManager.GetItemId(globalId)}"
        && place.partitionId == MapManager.GetPartitionId(globalId);

    /// <summary>Whether the building has one more place for a while. After its time, the place stays as long as it is in use.</summary>
    public bool HasTempQueue(string id)
    {
        if (_tempQueueList.Count == 0) return false;
        int globalId = id.ToInt();
        foreach (var place in _tempQueueList)
        {
            if (!IsFor(place, moduleMap.curMapId, globalId)) continue;
            if (MapManager.Instance.GetGameObjectData(MapManager.GetItemId(globalId)) is not { } building) return false;
            int own = building.queue_num + moduleIndustry.GetIndustryBuffByBuilding("queue", $"{building.resource_id}");
            int working = GetProductByItem(building.id, QMConfig.PRODUCT_STATUS_WORK).Count;
            if (Workshops.HasLentPlace(place.endTime, Now, own, working)) return true;
        }
        return false;
    }

    /// <summary>How many seconds a building still has its extra place; 0 without one.</summary>
    public int GetTempQueueRemainTime(int globalId) =>
        _tempQueueList.Find(place => IsFor(place, $"{MapManager.CurMapId}", globalId)) is { } found ? Math.Max(found.endTime - Now, 0) : 0;

    /// <summary>How many things can be under way there at once.</summary>
    public int GetPlaces(object id, int owned, string buildingId) =>
        Making.Places(owned, moduleIndustry.GetIndustryBuffByBuilding("queue", buildingId), HasTempQueue($"{id}"));

    // ---- free speed-ups, as many as the building allows

    public int GetBuildingFreeSpeedTimes(string mapId, string tplId) =>
        _dictBuildingFreeSpeed.GetValueOrDefault(ObjectKey.Of(mapId, tplId));

    public void AddBuildingFreeSpeedTimes(string mapId, string tplId) =>
        _dictBuildingFreeSpeed[ObjectKey.Of(mapId, tplId)] = GetBuildingFreeSpeedTimes(mapId, tplId) + 1;

    void _HandBuildFreeSpeed(RespCommon.BuildingFreeSpeedData[] records)
    {
        foreach (var record in records) _dictBuildingFreeSpeed[ObjectKey.Of(record.mapId, record.tplId)] = record.times;
    }

    // ---- recipes that give way to another one after a number of pieces

    void _HandBuildBuildingComposeTimes(RespCommon.RespBuildingComposeTimesInfo[] records)
    {
        foreach (var record in records) TimesOf(ObjectKey.Of(record.mapId, record.buildingId))[record.outputId] = record.times;
    }

    Dictionary<int, int> TimesOf(string key) => _dictComposeTimes.GetOrAdd(key);

    public int GetBuildingComposeTimes(string tplId, int outputId) =>
        _dictComposeTimes.GetValueOrDefault(KeyOf(tplId))?.GetValueOrDefault(outputId) ?? 0;

    /// <summary>Counts one more piece that was begun.</summary>
    public void SetBuildingComposeTimes(string tplId, int outputId)
    {
        if (moduleTpl.GetComposeTplByOutput(outputId) is not { composeChangeNum: > 0 } recipe) return;
        var times = TimesOf(KeyOf(tplId));
        times[outputId] = times.GetValueOrDefault(outputId) + 1;
        if (times[outputId] >= recipe.composeChangeNum) DispatchEvent(EVENT_COMPOSE_TIMES_LIMIT, true);
    }

    /// <inheritdoc cref="Workshops.InPlaceOf"/>
    public int GetChangeOutputId(string tplId, int outputId) =>
        Workshops.InPlaceOf($"{outputId}", moduleTpl.GetComposeTplByOutput, good => GetBuildingComposeTimes(tplId, good.ToInt())).ToInt();
}
