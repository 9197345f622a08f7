namespace Town;

// What was left of the items of a map that has closed: the player changes them into something useful.
public partial class ModuleMap
{
    readonly Dictionary<string, RespCommon.MapExclusiveItemData> _dictMapExclusiveItemData = [];

    void _HandleMapExclusiveItemDataList(RespCommon.MapExclusiveItemData[] list)
    {
        foreach (var map in list) _dictMapExclusiveItemData[map.mapId] = map;
    }

    void _OnMapExclusiveItemDataUpdate(JObject? data)
    {
        if (Json.Read<RespUpdateMapExclusiveItemData>(data)?.data is { } map) _dictMapExclusiveItemData[map.mapId] = map;
    }

    /// <summary>Opens the window of the first map that has left something. True when there was one.</summary>
    public bool checkNeedExclusiveItem()
    {
        if (IsGuildMineMap() || Array.Find(moduleTpl.maps, map => _dictMapExclusiveItemData.ContainsKey(map.id)) is not { } closed)
            return false;
        MapExclusiveItemView.Show(closed.id);
        return true;
    }

    /// <summary>Groups what is left by what it turns into.</summary>
    /// <param name="dictFrom">By "kind|id" of the reward the items that turn into it.</param>
    /// <param name="dictNum">By the same key how much there will be.</param>
    public bool GetMapExclusiveItemDataByMapId(string mapId, out Dictionary<string, List<string>> dictFrom,
        out Dictionary<string, int> dictNum)
    {
        dictFrom = [];
        dictNum = [];
        if (!_dictMapExclusiveItemData.TryGetValue(mapId, out var left)) return false;
        foreach (var item in left.itemList)
        {
            if (moduleTpl.GetMapExclusiveItemTpl(mapId, item.itemId) is not { } row)
            {
                Log.Error($"no row says what item {item.itemId} of map {mapId} turns into");
                continue;
            }
            string key = $"{row.rewardType}|{row.rewardId}";
            dictFrom.GetOrAdd(key).Add(item.itemId);
            dictNum[key] = dictNum.GetValueOrDefault(key) + row.Yields(item.count);
        }
        return true;
    }

    public async Task<bool> GetMapExclusiveItemReward(string mapId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMapExclusiveItemReward(mapId)) is not { } reply) return false;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        _dictMapExclusiveItemData.Remove(mapId);
        return true;
    }
}
