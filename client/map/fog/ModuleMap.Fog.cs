namespace Town;

// What client and server tell each other about the fog of a map.
public partial class ModuleMap
{
    /// <summary>The fog of the map on the screen, in Base64.</summary>
    public static string FogText => Convert.ToBase64String(FogManager.Instance.GetFogData() ?? []);

    /// <summary>Tells the server how the fog lies now. The story that came to light begins when it has answered.</summary>
    public void SetFogData(string mapId, string fogData, MapManager.TriggerParams triggerParams)
    {
        int story = triggerParams.triggered_story_id;
        moduleNet.Send(new ReqSetFogData(mapId, fogData, triggerParams.triggered_trader_id_list,
            triggerParams.triggered_interactive_target_ids, triggerParams.triggered_task_item_data, Found(triggerParams).storyId), reply =>
        {
            if (reply is null) return;
            if (story > 0)
            {
                StoryDataManager.Instance.InitStory(story);
                TimerManager.Instance.DelayCallFunc(_ => StoryDataManager.Instance.CheckOpenFogTriggered(story), 1);
            }
            MapManager.Instance.UpdateAllVisibleObject();
            FogManager.Instance.UpdateFogEdgeEffect();
        });
    }

    void _OnFogDataUpdate(JObject? data)
    {
        if (Json.Read<RespMapFogUpdate>(data) is not { } push || push.mapId != curMapId || !IsOwnShown) return;
        MapManager.Instance.SetFog(push.fogData);
        CsNetworkHandler.RpMapDatas(push.AsPlayerMapData());
    }

    // ---- places that the server wants to be open

    public async Task<bool> GetForceUnlockFog(string mapId)
    {
        if (await moduleNet.SendAsync(new ReqGetForceUnlockFog(mapId)) is not { } reply) return false;
        CheckForceFog(mapId, reply.posList);
        return true;
    }

    void _OnForceUnlockFog(JObject? data)
    {
        if (Json.Read<RespForceFogUnLock>(data) is { } push) CheckForceFog(push.mapId, push.posList);
    }

    /// <summary>Opens the fog at these places. Those of another map wait on the server until the player goes there.</summary>
    public void CheckForceFog(string mapId, ForceFogUnLockData[] posList)
    {
        if (posList.Length == 0 || mapId != curMapId || !hasEntered || !IsOwnShown) return;
        foreach (var place in posList)
        {
            if (!FogManager.Instance.IsGridEmpty(place.x, place.y)) continue;
            var found = new MapManager.TriggerParams();
            FogManager.Instance.CheckUnlockFog(null, found, place.x, place.y);
            if (found.fog_changed) SetFogData(mapId, FogText, found);
        }
        DeleteForceUnlockFog(mapId);
    }

    public void DeleteForceUnlockFog(string mapId) => moduleNet.Send(new ReqDeleteForceUnlockFog(mapId));

    // ---- repair

    /// <summary>Opens what should be open already. As long as something on the map can still be cleared to open fog,
    /// nothing is wrong.</summary>
    public void CheckUnlockFog()
    {
        var found = new MapManager.TriggerParams();
        if (!MapManager.Instance.GetGameObjectDict().Values.Any(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog()
                && moduleTpl.GetMapResourceTpl(data.resource_id) is { unlockFog: > 0, cost: > 0 }))
            foreach (var block in BlocksBesideFog())
                FogManager.Instance.CheckUnlockFog(null, found, block.x * Fog.BLOCK, block.y * Fog.BLOCK);
        if (found.fog_changed) SetFogData(curMapId, FogText, found);
        if (found.fog_changed) moduleView.ShowStaticTipsWithId("ui.fog.loose", HUDController.NEWS);
        else moduleView.ShowStaticTipsWithId("ui.fog.notstuck");
    }

    /// <summary>All clear blocks that border on fog now. The list is made first,
    /// so that blocks which open later don't become starts themselves.</summary>
    static List<Vector2i> BlocksBesideFog()
    {
        int width = MapManager.Instance.GetMapWidth() / Fog.BLOCK, height = MapManager.Instance.GetMapHeight() / Fog.BLOCK;
        return
        [
            .. from x in Enumerable.Range(0, width) from y in Enumerable.Range(0, height) where Borders(x, y) select new Vector2i(x, y)
        ];

        bool Borders(int x, int y) => IsClear(x, y) && Fog.Around.Any(step => IsFoggy(x + step.x, y + step.y));

        static bool IsClear(int x, int y) =>
            !FogManager.Instance.IsFog(x, y) && FogManager.Instance.GetFogGridData(x * Fog.BLOCK, y * Fog.BLOCK) is { } block
            && !block.IsHaveBlock(exceptSoftBlock: true, includeLockFog: true, exceptLockWalk: true) && block.IsGridEmpty();

        bool IsFoggy(int x, int y) => x >= 0 && x < width && y >= 0 && y < height && FogManager.Instance.IsFog(x, y);
    }
}
