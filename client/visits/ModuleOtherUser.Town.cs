namespace Town;

// What the server sends about the host's town when the player comes in, and questions about it.
public partial class ModuleOtherUser
{
    /// <summary>People who stand in the player's own town from the start.</summary>
    List<string>? _homeMapNpcIds;
    Dictionary<string, RespCommon.ProductInfo>? _dictProduct;
    Dictionary<string, RespCommon.MapItemInfo>? _dictMapItem;
    BaseGameObjectData? _poultryYardData;
    BuildingAppearanceData[]? _buildingAppearanceData;
    RespCommon.TurkeyDraw[] _turkeyDrawData = [];
    GreetingCardData[]? _greetingCardData;
    string[]? _workingBuildingList;

    /// <summary>Parts by building and place.</summary>
    readonly Dictionary<string, Dictionary<string, string>> _dictBuildPlace = [];
    readonly List<string> _showBadges = [];
    readonly List<int> _showBadgeUnlockTimes = [];

    public int staminaPotLevel { get; private set; }

    void ForgetTown()
    {
        _dictProduct = null;
        _dictMapItem = null;
        _poultryYardData = null;
        _buildingAppearanceData = null;
        _turkeyDrawData = [];
        _greetingCardData = null;
        _workingBuildingList = null;
        _dictBuildPlace.Clear();
        staminaPotLevel = 0;
        ForgetShips();
        ForgetGarden();
    }

    // ---- coming in

    /// <summary>Fills the map that has just been laid out. False when the load ends here.</summary>
    public async Task<bool> OtherMapEnter(string mapId)
    {
        string home = moduleTpl.GetHomeMapId(), garden = moduleTpl.GetGardenMapId();
        if (_account is not { } host) return false;
        bool isNpc = host.gId == QMConfig.ACCOUNT_NPC;
        if (mapId != garden && mapId != (isNpc ? npcHomeMapId : home) && !(isNpc && mapId == _npcGardenMapId))
        {
            EndVisit(); // a way that leads elsewhere was taken in the host's town
            return await moduleMap.MapEnter(mapId);
        }
        viewMapId = mapId;
        if (isNpc)
        {
            if (mapId != npcHomeMapId) InitNPCGarden();
            return true;
        }
        Request<RespEnterMap> request = mapId == home ? new ReqGetOtherPlayerHomeData(host.gId) : new ReqGetOtherPlayerGardenData(host.gId);
        Log.Info($"~~~~~~~~ LoadMap: Send {request.op} Protocol for {host.gId}");
        var reply = await moduleNet.SendAsync<JObject>(request);
        var town = reply is null ? null : await Background.Run(() => Json.Read<RespEnterMap>(reply)); // thousands of objects
        if (_account != host) return false;
        if (town is null)
        {
            if (moduleNet.isConnected) TurnBack(); // a lost connection finds its own way back
            return false;
        }
        MapManager.Instance.is_enter_map = true;
        try { Enter(town); }
        finally { MapManager.Instance.is_enter_map = false; }
        return true;
    }

    void Enter(RespEnterMap town)
    {
        _dictMapItem = [];
        if (town.mapData is { } data) StoreObjects(data, town.buildingPartitionData ?? []);
        if (town.mapDelete is { } gone) ForgetRemoved(gone);
        if (town.productList is { } products)
        {
            _dictProduct = products.ToDictionary(static product => product.gId);
            CropsDataManager.Instance.UpdateCropsData(_AsCropsDataList());
        }
        _orderShipStatus = town.orderShipStatus ?? _orderShipStatus;
        staminaPotLevel = town.staminaPotLevel ?? staminaPotLevel;
        StoreShips(town);
        StoreGarden(town);
        _greetingCardData = town.greetingCardData ?? _greetingCardData;
        _buildingAppearanceData = town.buildingAppearanceData ?? _buildingAppearanceData;
        _turkeyDrawData = town.turkeyDrawData ?? _turkeyDrawData;
        _workingBuildingList = town.workingBuildingList ?? _workingBuildingList;
        if (town.buildingPlaceData is { } places) LoadBuildPlaceData(places);
    }

    /// <summary>Takes over the objects of the host's town, without the people who walk about there.</summary>
    void StoreObjects(RespEnterMap.MapData data, RespCommon.MapPartition[] parts)
    {
        data.mapItems = [.. (data.mapItems ?? []).Where(static item => item.resourceType != QMConfig.MAPITEM_TYPE_ROLE)];
        foreach (var item in data.mapItems) _dictMapItem![item.itemId] = item;
        var nests = data.mapItems.FirstOrDefault(static item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD
            && moduleTpl.GetMapBuildingTpl(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_POULTRYHOUSE });
        _poultryYardData = nests is null ? null : new(nests.AsPlayerMapItem());
        var record = data.AsPlayerMapData();
        foreach (var part in parts)
        {
            if (GetMapItem(part.itemId) is null) continue;
            var item = part.AsMapItem(GetMapItem);
            _dictMapItem![item.itemId] = item;
            record.mapItems.Add(item.AsPlayerMapItem());
        }
        CsNetworkHandler.RpMapDatas(record);
    }

    /// <summary>Removes what is gone from the host's town, and the people of the layout: that is the player's own town.</summary>
    void ForgetRemoved(RespEnterMap.DeleteInfo gone)
    {
        if (_homeMapNpcIds is null)
        {
            string layout = moduleUpdate.ReadZipText(MapManager.GetMapFilePath(moduleTpl.GetHomeMapId().ToInt()));
            _homeMapNpcIds = [.. (Json.Read<MapSaveData>(layout)?.obj_json_data ?? []).Where(static one => one.type == OBJECT_TYPE.ACTOR)
                .Select(static one => $"{one.id}")];
        }
        bool isTown = viewMapId == moduleTpl.GetHomeMapId(); // in a garden, other things have these ids
        gone.itemIds = [.. gone.itemIds ?? [], .. isTown ? _homeMapNpcIds : []];
        foreach (string id in gone.itemIds) _dictMapItem!.Remove(id);
        CsNetworkHandler.RpMapDelete(gone.AsPlayerMapDelete());
    }

    List<CropsData> _AsCropsDataList() =>
    [
        .. (_dictProduct?.Values ?? Enumerable.Empty<RespCommon.ProductInfo>())
            .Where(product => product.status != QMConfig.PRODUCT_STATUS_IDLE && GetProductType(product) == (int)TplCompose.Type.Crops
                && product.mapId == moduleTpl.GetHomeMapId())
            .Select(ProductionReplies.AsCropsData)
    ];

    // ---- buildings

    /// <summary>What the server has sent about an object; of others, what the map knows.</summary>
    public RespCommon.MapItemInfo? GetMapItem(string itemId) =>
        _dictMapItem?.GetValueOrDefault(itemId) ?? (MapManager.Instance.GetGameObjectData(itemId.ToInt()) is { } data
            ? RespCommon.MapItemInfo.FromBaseGameObjectData(data, viewMapId) : null);

    public int GetProductType(RespCommon.ProductInfo info)
    {
        if (info.resourceId != "" && moduleTpl.GetComposeTplByOutput(info.resourceId) is { } recipe) return (int)recipe.type;
        return _dictMapItem?.GetValueOrDefault(info.itemId) is { resourceType: QMConfig.MAPITEM_TYPE_BUILD } building
            && moduleTpl.GetMapBuildingTpl(building.resourceId) is { composeItemIds: [var first, ..] }
            ? (int)(moduleTpl.GetComposeTplByOutput(first)?.type ?? 0) : 0;
    }

    /// <summary>Whether one of the host's buildings is at work.</summary>
    public bool GetIsWorking(string itemId) => _workingBuildingList?.Contains(itemId) == true;

    /// <summary>The eggs in the host's nest house, each by the kind of bird that has laid it.</summary>
    public List<int> GetPoultryYardList() => _poultryYardData?.out_put ?? [];

    /// <summary>The look that the host has chosen; without a choice the first.</summary>
    public string GetOtherBuildingResName(string buildingId) =>
        _buildingAppearanceData?.Where(static look => look.isUse == 1)
            .Select(static look => moduleTpl.GetMapBuildingAppearanceTpl(look.appearanceId))
            .FirstOrDefault(row => row?.buildingId == buildingId)?.resName
        ?? moduleTpl.GetMapBuildingAppearanceListById(buildingId).FirstOrDefault()?.resName ?? "";

    /// <summary>How a building looks because it is somebody else's; "" at home, and in Granny's town.</summary>
    public string HostsLook(string buildingId) =>
        Viewing && account?.gId != QMConfig.ACCOUNT_NPC ? GetOtherBuildingResName(buildingId) : "";

    public void LoadBuildPlaceData(RespCommon.RespBuildPlace[]? list)
    {
        _dictBuildPlace.Clear();
        foreach (var place in list ?? [])
        {
            _dictBuildPlace.GetOrAdd(place.buildingId)[place.placeId] = place.partId;
        }
    }

    public string GetPartByPlace(string buildId, string placeId) =>
        _dictBuildPlace.GetValueOrDefault(buildId)?.GetValueOrDefault(placeId)
        ?? moduleMapBuilding.GetAllPartTplsByPlace(buildId, placeId)
            .Find(static row => row.unlockLogic == TplMapBuildingPart.FROM_THE_START)?.id ?? "";

    public string GetResNameByPart(string partId) => partId == "" ? "" : moduleTpl.GetMapBuildingPartTpl(partId)?.resName ?? "";

    /// <summary>The places of the host's order board, all of them empty.</summary>
    public List<OrderBoardItemData> GetOrderItemData() => _account is null ? []
        : [.. Enumerable.Range(0, moduleTpl.GetAccountLevelTpl(_account.level)?.orderBoardCount ?? 0)
            .Select(static _ => new OrderBoardItemData(new() { EndTime = 1 }))];

    // ---- badges, cards, draws

    void ForgetBadges()
    {
        _showBadges.Clear();
        _showBadgeUnlockTimes.Clear();
    }

    void WearBadge(string id, int time)
    {
        _showBadges.Add(id);
        _showBadgeUnlockTimes.Add(time);
    }

    public List<string> GetOtherBadgeList() => _showBadges;

    public List<int> GetOtherBadgeUnlockTimes() => _showBadgeUnlockTimes;

    public GreetingCardData? GetOtherGreetingCardData(string cardId) => _greetingCardData?.FirstOrDefault(card => card.cardId == cardId);

    public RespCommon.TurkeyDraw? GetTurkeyDrawData(string tplId) => _turkeyDrawData.FirstOrDefault(draw => draw.tplId == tplId);
}
