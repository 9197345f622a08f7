/*
 * Holds the state of springs by map and item, and sends the requests that improve them or collect
 * their reward. A full list replaces everything, while answers and updates from the server go
 * through StoreSpring, which overwrites one entry and then raises the event on which views read it
 * again.
 */
namespace Town;

// Springs that give something again and again.
public partial class ModuleMap
{
    readonly Dictionary<string, RespCommon.EternalSpringData> _dictEternalSpringData = [];

    /// <summary>
    /// Finds springs of the current map only; null if none is stored.
    /// </summary>
    public RespCommon.EternalSpringData? GetEternalSpringData(object itemId) =>
        _dictEternalSpringData.GetValueOrDefault(ObjectKey.Of(curMapId, itemId));

    void _HandEternalSpring(RespCommon.RespEternalSpringData respEternal)
    {
        _dictEternalSpringData.Clear(); // those of another account
        foreach (var spring in respEternal.data) _dictEternalSpringData[ObjectKey.Of(spring.mapId, spring.itemId)] = spring;
    }

    public Task<bool> UpgradeEternalSpring(string itemId) => AskSpring(new ReqUpgradeEternalSpring(curMapId, itemId), itemId);

    public Task<bool> GetEternalSpringReward(string itemId) => AskSpring(new ReqGetEternalSpringReward(curMapId, itemId), itemId);

    async Task<bool> AskSpring(Request<RespCommon.EternalSpringData> request, string itemId)
    {
        // Taken before the wait, since curMapId may change until the answer arrives and the key is
        // built from it.
        string mapId = curMapId;
        if (await moduleNet.SendOnceAsync(request) is not { } spring) return false;
        spring.mapId = mapId;
        spring.itemId = itemId;
        StoreSpring(spring);
        return true;
    }

    void _OnEternalSpringDataUpdate(JObject? data)
    {
        if (Json.Read<RespCommon.EternalSpringData>(data) is { } spring) StoreSpring(spring);
    }

    void StoreSpring(RespCommon.EternalSpringData spring)
    {
        _dictEternalSpringData[ObjectKey.Of(spring.mapId, spring.itemId)] = spring;
        DispatchEvent(EVENT_ETERNAL_SPRING_UPDATE);
    }
}
