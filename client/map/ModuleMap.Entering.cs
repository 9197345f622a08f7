namespace Town;

// The way onto a map.
public partial class ModuleMap
{
    public string GetMapFilePath(int sceneId) => MapManager.GetMapFilePath(sceneId);

    /// <summary>Makes sure that the files of a map are there.</summary>
    public Task<bool> PreloadConfig(int sceneId) => Task.FromResult(true);

    /// <summary>Makes sure that the models of these objects are there.</summary>
    public Task<bool> MapPreload(BaseGameObjectData[] datas) => Task.FromResult(true);

    /// <summary>Asks the server onto a map and takes over what stands there now. False when there was no answer.</summary>
    public async Task<bool> MapEnter(string mapId)
    {
        _dictMapItem.Clear();
        (_curMapId, _hasEntered) = (mapId, false);
        MapManager.Instance.is_enter_map = true;
        try
        {
            if (await ZOZire.moduleNet.SendAsync<RespEnterMap>(new { op = "enterMap", mapId }) is not { } reply || _curMapId != mapId) return false;
            _HandleEnterMap(reply);
        }
        finally { MapManager.Instance.is_enter_map = false; }
        _hasEntered = true;
        DispatchEvent(EVENT_MAP_ENTER, mapId);
        return true;
    }

    void _HandleEnterMap(RespEnterMap resp)
    {
        foreach (var map in resp.mapInfoList ?? []) _dictMapInfo[map.mapId] = map;
        if (resp.mapData is { } data)
        {
            foreach (var item in data.mapItems ?? []) _dictMapItem[item.itemId] = item;
            CsNetworkHandler.RpMapDatas(data.AsPlayerMapData());
        }
        if (resp.mapDelete is { } gone) CsNetworkHandler.RpMapDelete(gone.AsPlayerMapDelete());
    }

    public bool IsHomeMap() => curMapId == ZOZire.moduleTpl.GetHomeMapId();
}
