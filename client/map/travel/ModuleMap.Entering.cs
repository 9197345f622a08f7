namespace Town;

// The exchange with the server that lets the player onto a map.
public partial class ModuleMap
{
    /// <summary>Forgets what is only true of the map on the screen.</summary>
    void ClearMapCache()
    {
        _dictMapItem.Clear();
        _partitionQueue.Clear();
        _fogData = "";
        _hasEntered = false;
        ForgetMelting();
        ForgetOrders();
        EndHunting();
        PutCardsAway();
        ForgetRafts();
        ForgetPillars();
        LeaveMoles();
    }

    /// <summary>The number of the latest attempt to enter a map, even if it is the same one again.
    /// Answers to older ones come too late.</summary>
    int _way;

    /// <summary>Asks the server to let the player onto a map, and takes over what stands there now.
    /// Returns false if the load ends here.</summary>
    public async Task<bool> MapEnter(string mapId)
    {
        int way = ++_way;
        MapManager.Instance.is_enter_map = false; // an older question may still wait for its answer
        if (moduleOtherUser.Viewing) return await moduleOtherUser.OtherMapEnter(mapId);
        Log.Info($"~~~~~~~~ LoadMap: Send enterMap Protocol for {mapId}");
        ModuleUpdate.ReportLoadMapInfo(mapId.ToInt(), "进地图前清理缓存数据");
        ClearMapCache();
        _curMapId = mapId;
        if (moduleTpl.GetWhackAMoleTpl(mapId) is { } hunt) _whackMoleChestGId = MapManager.Instance.FindMoleRewardChest(hunt);

        if (!await Exchange(mapId, way)) return false;
        _hasEntered = true;
        if (!await moduleOrder.HandleOrderMapData()) return await GiveUp();
        ModuleUpdate.ReportLoadMapInfo(mapId.ToInt(), "进地图后地图订单数据处理完成");
        if (IsGardenMap(mapId) && moduleGarden.GetCultivationFieldDatas() is null) await moduleGarden.GetGardenData();
        if (way != _way) return false;
        DispatchEvent(EVENT_MAP_ENTER, mapId);
        moduleAnalyze.ReportEnterMap(mapId);
        return true;
    }

    async Task<bool> Exchange(string mapId, int way)
    {
        MapManager.Instance.is_enter_map = true;
        try
        {
            ModuleUpdate.ReportLoadMapInfo(mapId.ToInt(), "发送进地图协议");
            var replies = await moduleNet.SendsAsync([new ReqEnterMap(mapId), new ReqGetPartitions(mapId)]);
            if (way != _way) return false; // a later load has taken over
            if (replies is not [{ } entered, { } parts]) return replies[0] is not null && await GiveUp();
            moduleNet.isHeld = true;
            var reply = await Background.Run(() => Json.Read<RespEnterMap>(entered)); // thousands of objects
            if (way != _way) return false;
            if (reply is null) return await GiveUp();
            _HandleEnterMap(reply, Json.Read<RespCommon.MapPartition[]>(parts["data"]) ?? []);
            ModuleUpdate.ReportLoadMapInfo(mapId.ToInt(), "进地图协议处理完成");
            return true;
        }
        finally
        {
            moduleNet.isHeld = false;
            if (way == _way) MapManager.Instance.is_enter_map = false;
        }
    }

    /// <summary>Opens the login window, because a refusal would leave the player on the loading screen.
    /// A lost connection is restored by itself.</summary>
    static async Task<bool> GiveUp()
    {
        if (moduleNet.isConnected) await moduleView.ShowLoginView();
        return false;
    }

    void _HandleEnterMap(RespEnterMap resp, RespCommon.MapPartition[] partitions)
    {
        if (resp.mapData is { } data) StoreMapData(data, partitions);
        if (resp.mapDelete is { } gone)
        {
            foreach (string id in gone.itemIds ?? []) _dictMapItem.Remove(id);
            CsNetworkHandler.RpMapDelete(gone.AsPlayerMapDelete());
        }
        if (resp.businessmanList is { } traders) moduleOrder.OrderBusinessmanInfoUpdateAll(traders);
        if (resp.meltList is { } melting)
        {
            foreach (var melt in melting) _dictMeltItem[melt.itemId] = melt;
            _UpdateMeltList();
        }
        if (resp.airshipInfo is { } airship) PlayerDataManager.Instance.OnRpAirshipTime(new() { AppearTime = airship.appearTime });
        if (resp.turnOverCardData is { } cards) StoreCards(cards);
        if (resp.huntingAttributeData is { } bosses)
            _dictBoosRatioData = bosses.GroupBy(static boss => boss.itemId)
                .ToDictionary(static boss => boss.Key, static boss => boss.Last().ratio);
        ZOZire.Tell(module => module.OnMapEntered(resp));
        _HandleMapInfoList(resp.mapInfoList);
    }

    void StoreMapData(RespEnterMap.MapData data, RespCommon.MapPartition[] partitions)
    {
        foreach (var item in data.mapItems ?? []) _dictMapItem[item.itemId] = item;
        _fogData = data.fogData;
        var record = data.AsPlayerMapData();
        foreach (var part in partitions)
        {
            if (GetMapItem(part.itemId) is null) continue;
            var item = part.AsMapItem(GetMapItem);
            _dictMapItem[item.itemId] = item;
            record.mapItems.Add(item.AsPlayerMapItem());
        }
        CsNetworkHandler.RpMapDatas(record);
    }

    // ---- who plays here

    /// <param name="mapIds">The maps on which they are to play; empty for this one only.</param>
    public void MapSetMainActor(string[] actors, string[] followActors, string[] mapIds, bool delOtherActor)
    {
        if (curMapId != "") SetMainActor().Forget();

        async Task SetMainActor()
        {
            if (!await moduleNet.SendAsync(new ReqSetMainActor(curMapId, mapIds is [] ? [curMapId] : mapIds, actors, followActors,
                    delOtherActor)))
                return;
            if (GetMapInfo(curMapId) is not { } map) return;
            map.mainActors = actors;
            map.followActors = followActors;
            MapManager.Instance.UpdateCurrentMainActor(Vector2i.zero, null);
        }
    }
}
