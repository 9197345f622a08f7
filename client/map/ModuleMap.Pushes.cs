/*
 * Init binds two server messages to handlers that keep the current map's item table and fog up to
 * date between requests.
 */
namespace Town;

// What the server tells of the maps without being asked.
public partial class ModuleMap
{
    public override void Init()
    {
        WatchProtocol("mapDataUpdate", _OnMapDataUpdate);
        WatchProtocol("updateMapFog", _OnFogDataUpdate);
    }

    void _OnMapDataUpdate(JObject? data)
    {
        if (Json.Read<RespMapDataUpdate>(data) is not { } push) return;
        foreach (var item in push.change ?? [])
            if (item.mapId == curMapId) _dictMapItem[item.itemId] = item;
        // Removals run after changes, so an item named in both lists ends up gone.
        foreach (var gone in push.remove ?? [])
            if (gone.mapId == curMapId) _dictMapItem.Remove(gone.itemId);
        CsNetworkHandler.RpMapDatas(push.AsPlayerMapData());
        CsNetworkHandler.RpMapDelete(push.AsPlayerMapDelete());
    }

    void _OnFogDataUpdate(JObject? data)
    {
        // MapEnter sets curMapId before it asks the server, so fog for the map being entered
        // already passes here.
        if (Json.Read<RespMapFogUpdate>(data) is not { } push || push.mapId != curMapId) return;
        MapManager.Instance.TakeFog(push.fogData);
        FogManager.Instance.UpdateFogEdgeEffect();
    }
}
