namespace Town;

/// <summary>Star stones: the player drops them into a well, and finds a present where they come up, elsewhere on the map.</summary>
public sealed class ModuleStarStone : ModuleBase
{
    public const string EVENT_STARSTONE_UPDATE = nameof(EVENT_STARSTONE_UPDATE);

    /// <summary>The wells, by map. Each list in a record has one entry for every stone in the well.</summary>
    readonly Dictionary<string, StarStoneData> _dictStarStoneData = [];

    public override void ClearUserCache() => _dictStarStoneData.Clear();

    public override Task<bool> OnGameInit() => Load(new ReqGetStarStoneData(), reply =>
    {
        foreach (var record in reply?.list ?? []) _dictStarStoneData[record.mapId] = record;
    });

    /// <summary>The stones in the well of the current map; null when none was ever dropped there.</summary>
    public StarStoneData? GetStarStoneData() => _dictStarStoneData.GetValueOrDefault(moduleMap.curMapId);

    /// <summary>The stone that waits at an exit; empty when there is none.</summary>
    public string GetItemIdByBuildingId(string mapId, string buildingId)
    {
        if (_dictStarStoneData.GetValueOrDefault(mapId) is not { } record) return "";
        for (int i = 0; i < record.itemList.Length; i++)
            if (record.itemList[i] == buildingId && record.statusList[i] == 0) return record.starstoneList[i];
        return "";
    }

    /// <summary>Whether the first stone that fell to an exit of the current map has been taken there.</summary>
    [ForScripts] public bool GetStatusByBuildingId(string buildingId) =>
        GetStarStoneData() is { } record && Array.IndexOf(record.itemList, buildingId) is >= 0 and var slot && record.statusList[slot] != 0;

    /// <summary>The index of the first stone that has no exit yet; -1 when each has one.</summary>
    public int GetEmptyIndex(string mapId) => Array.IndexOf(_dictStarStoneData.GetValueOrDefault(mapId)?.itemList ?? [], "");

    public async Task<bool> PutStarStoneToWell(string mapId, string itemId, string starStoneId)
    {
        if (await moduleNet.SendOnceAsync(new ReqPutStarStoneToWell(mapId, itemId, starStoneId)) is not { data: { } record }) return false;
        _dictStarStoneData[mapId] = record;
        if (MapManager.Instance.GetGameObjectDict().Values.Where(IsExit).Select(static data => $"{data.id}")
                .FirstOrDefault(exit => !record.itemList.Contains(exit)) is { } free)
            await SetDeepWellExport(mapId, free, GetEmptyIndex(mapId));
        DispatchEvent(EVENT_STARSTONE_UPDATE);
        return true;
    }

    static bool IsExit(BaseGameObjectData data) =>
        data is { type: OBJECT_TYPE.BUILD, IsFinished: true }
        && moduleTpl.GetMapBuildingTpl(data.resource_id)?.logic == QMConfig.LOGIC_TYPE_DEEPWELLEXPORT && !data.IsInFog();

    public async Task<bool> SetDeepWellExport(string mapId, string itemId, int index)
    {
        if (await moduleNet.SendOnceAsync(new ReqSetDeepWellExport(mapId, itemId, index)) is not { } reply) return false;
        _dictStarStoneData[mapId].itemList = reply.itemList;
        return true;
    }

    /// <summary>Sends every stone that has no exit yet to this one.</summary>
    public async Task CheckEmptyStarStone(string buildingId)
    {
        string map = moduleMap.curMapId;
        if (moduleOtherUser.Viewing || GetEmptyIndex(map) < 0) return;
        while (GetEmptyIndex(map) is >= 0 and var index)
            if (!await SetDeepWellExport(map, buildingId, index) || GetEmptyIndex(map) == index) return;
        DispatchEvent(EVENT_STARSTONE_UPDATE);
    }

    public async Task<bool> getStarStoneReward(string mapId, string itemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetStarStoneReward(mapId, itemId)) is not { } reply) return false;
        _dictStarStoneData[mapId].statusList = reply.statusList;
        if (MapManager.Instance.GetGameObjectData(itemId.ToInt()) is null)
            BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        DispatchEvent(EVENT_STARSTONE_UPDATE);
        return true;
    }
}
