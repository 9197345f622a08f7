namespace Town;

// The buildings of all maps: what stands where, which site waits for which goods.
public partial class ModuleMap
{
    readonly Dictionary<string, Dictionary<string, RespCommon.BuildingData>> _dictBuildingByMapId = [];
    readonly Dictionary<string, List<RespCommon.BuildData>> _dictBuildingData = [];
    readonly Dictionary<string, Dictionary<string, RespCommon.BuildData>> _dictUnfinishBuildingDataByMapId = [];
    readonly Dictionary<string, RespCommon.UpgradeBuildingList> _dictUpgradeBuilding = [];

    void ForgetBuildings()
    {
        _dictBuildingByMapId.Clear();
        _dictBuildingData.Clear();
        _dictUnfinishBuildingDataByMapId.Clear();
        _dictUpgradeBuilding.Clear();
    }

    void _HandleMapHomeBuildingList(RespCommon.BuildingData[] list)
    {
        foreach (var building in list) TableOf(_dictBuildingByMapId, building.mapId)[building.itemId] = building;
    }

    void _HandleMapBuildingList(RespCommon.BuildData[] list)
    {
        foreach (var building in list) AddBuildingData(building);
    }

    void _HandUpgradeBuilding(RespCommon.UpgradeBuildingList[] list)
    {
        foreach (var building in list) _dictUpgradeBuilding[ObjectKey.Of(building.mapId, building.itemId)] = building;
    }

    /// <summary>Whether a finished building of this kind stands on a map. Always true if no kind is named.</summary>
    public bool CheckBuildingByMapId(string mapId, string buildingId) =>
        buildingId == ""
        || _dictBuildingByMapId.GetValueOrDefault(mapId)
            ?.Values.Any(building => building.status == Construction.FINISHED && building.resourceId.ToInt() == buildingId.ToInt()) == true;

    // ---- sites and what they ask for

    static int[] StageCosts(RespCommon.BuildData site) =>
        MapBuildingConfig.GetRow(site.resourceId.ToInt()) is not { } row ? [] : site.status switch
        {
            1 => row.GetStage1Cost(site.mapId.ToInt()),
            2 => row.GetStage2Cost(site.mapId.ToInt()),
            3 => row.GetStage3Cost(site.mapId.ToInt()),
            _ => []
        };

    static bool IsPicture(string resourceId) => moduleTpl.GetMapBuildingTpl(resourceId) is { logic: QMConfig.LOGIC_TYPE_PICTURE };

    public void AddBuildingData(RespCommon.BuildData bd)
    {
        if (moduleTpl.GetGiveUpBuildId(bd.resourceId) is null)
        {
            if (bd.status is >= 1 and <= 3 && !IsPicture(bd.resourceId))
            {
                int[] costs = StageCosts(bd);
                if (bd.finishNum < costs.Length) SetBuildingData($"{costs[bd.finishNum]}", bd);
                else Log.Error($"建筑{bd.resourceId}的stageCost{bd.status}消耗数据配置错误，当前已建完数量{bd.finishNum}"); // more is built than it has costs
            }
            moduleTask.UpdateSubTaskParamByBuilding(bd);
        }
        TableOf(_dictUnfinishBuildingDataByMapId, bd.mapId)[bd.itemId] = bd;
    }

    public void SetBuildingData(string costId, RespCommon.BuildData bd)
    {
        foreach (string id in moduleTpl.GetMapBuildingCostTpl(costId)?.costIds ?? [])
        {
            _dictBuildingData.GetOrAdd(id).Add(bd);
        }
    }

    [ForScripts] public void DeleteBuildingData(string costId, string mapId, string itemId)
    {
        foreach (string id in moduleTpl.GetMapBuildingCostTpl(costId)?.costIds ?? [])
            _dictBuildingData.GetValueOrDefault(id)?.RemoveAll(site => site.mapId == mapId && site.itemId == itemId);
    }

    /// <summary>Removes a site that waits for nothing any more.
    /// Its price may have changed since it was entered, so every list is searched.</summary>
    public void DeleteBuildBuildingData(string itemId, string mapId)
    {
        foreach (var sites in _dictBuildingData.Values) sites.RemoveAll(site => site.mapId == mapId && site.itemId == itemId);
    }

    public void AddUnfinishBuildingData(BaseGameObjectData data)
    {
        if (data.type != OBJECT_TYPE.BUILD || data.status <= 0 || !IsOwnShown) return;
        TableOf(_dictUnfinishBuildingDataByMapId, curMapId).TryAdd($"{data.id}",
            new() { mapId = curMapId, itemId = $"{data.id}", resourceId = $"{data.resource_id}", status = data.status });
    }

    public void SetBuildingDataStutas(string mapId, string itemId, int status)
    {
        if (_dictUnfinishBuildingDataByMapId.GetValueOrDefault(mapId)?.GetValueOrDefault(itemId) is not { } site) return;
        site.status = status;
        if (status == Construction.FINISHED) site.finishNum++;
    }

    public Dictionary<string, RespCommon.BuildData> GetBuildDataByMapId(string mapId) =>
        _dictUnfinishBuildingDataByMapId.GetValueOrDefault(mapId) ?? [];

    // ---- what stands on any map, for those who ask whether the player has it

    /// <summary>Notes a building that stands on a map, in place of what it was before.</summary>
    public void AddGroundBuilding(RespCommon.MapItemInfo item) => _dictUpgradeBuilding[ObjectKey.Of(item.mapId, item.itemId)] = new()
    {
        mapId = item.mapId, itemId = item.itemId, tplId = item.resourceId, status = item.status
    };

    public void RemoveGroundBuilding(string mapId, string itemId) => _dictUpgradeBuilding.Remove(ObjectKey.Of(mapId, itemId));

    public bool GetHasBuildingByResId(string resourceId) => _dictUpgradeBuilding.Values.Any(building => building.tplId == resourceId);

    /// <summary>Whether the player has a building: on a map, in the bag, or among the prizes that wait.</summary>
    public bool HasBuildingByBuildingId(string buildingId) =>
        GetHasBuildingByResId(buildingId)
        || moduleGift.GetPrizeDataList().Any(prize => prize.tplId == buildingId)
        || BagDataManager.Instance.GetBuildingIDsInBag().Contains(buildingId.ToInt());
}
