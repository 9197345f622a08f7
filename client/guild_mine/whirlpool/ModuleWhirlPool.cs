namespace Town;

/// <summary>Whirlpools, which exchange items during a run: baths without a plug, in the game. Eggs come up in another one.</summary>
public sealed class ModuleWhirlPool : ModuleBase
{
    public const string EVENT_WHIRLPOOL_UPDATE = nameof(EVENT_WHIRLPOOL_UPDATE);

    /// <summary>The eggs that are on their way to another whirlpool, by type of map.</summary>
    Dictionary<int, WhirlPoolData>? _dictWhirlPoolData;

    /// <summary>What each kind of whirlpool takes.</summary>
    readonly Dictionary<string, List<string>> _dictDropItemList = [];

    /// <summary>Whether the current drag takes something out of the list, rather than scrolling it.</summary>
    public bool verticalBegin;

    public override Task<bool> OnGameInit() => Load(new ReqGetWhirlpoolData(), reply =>
    {
        _dictWhirlPoolData = [];
        foreach (var record in reply?.list ?? []) _dictWhirlPoolData[record.mapType] = record;
        DispatchEvent(EVENT_WHIRLPOOL_UPDATE);
    });

    public override void ClearUserCache()
    {
        _dictWhirlPoolData = null;
        _dictDropItemList.Clear();
    }

    /// <summary>Forgets what was thrown in, as the run is over.</summary>
    public void FinishMap()
    {
        _dictWhirlPoolData?.Clear();
        _dictDropItemList.Clear();
    }

    public TplWhirlPool? RulesOf(object buildingId) =>
        moduleTpl.GetWhirlPoolTpl(moduleTpl.GetMapBuildingParamTpl(buildingId)?.whirlpoolId);

    /// <summary>What a kind of whirlpool takes, with eggs first.</summary>
    public List<string> GetItemList(string buildingId)
    {
        if (_dictDropItemList.TryGetValue(buildingId, out var known)) return known;
        var rules = RulesOf(buildingId);
        return _dictDropItemList[buildingId] =
            [.. rules?.eggItemList ?? [],
                .. moduleTpl.whirlPoolLib.Where(row => row.libId == rules?.libId).Select(static row => row.itemId)];
    }

    /// <param name="self">Whether the eggs can't be fetched here:
    /// they have just been thrown into this whirlpool, or there are none.</param>
    public string[] GetEggList(string itemId, out bool self)
    {
        self = true;
        if (moduleTpl.GetMapTpl(moduleMap.curMapId) is not { type: var type }
                || _dictWhirlPoolData?.GetValueOrDefault(type) is not { } record)
            return [];
        self = record.mapId == moduleMap.curMapId && record.itemId == itemId
            && (record.eggTime == 0 || record.eggTime >= (moduleMap.GetMapInfo(moduleMap.curMapId)?.lastEntry ?? 0));
        return record.deviledEggList;
    }

    /// <summary>Throws one thing in.</summary>
    public async Task<bool> UseWhirlpool(string mapId, string itemId, string costItemId)
    {
        // Each throw has been confirmed, so equal ones count, too.
        if (await moduleNet.SendAsync(new ReqUseWhirlpool(mapId, itemId, costItemId)) is not { } reply) return false;
        if (moduleTpl.GetItemTpl(costItemId) is { logic: QMConfig.ITEM_LOGIC_DEVILEEGG })
        {
            int type = moduleTpl.GetMapTpl(mapId)?.type ?? 0;
            (_dictWhirlPoolData ??= [])[type] = new()
            {
                mapType = type, mapId = mapId, itemId = itemId, deviledEggList = reply.deviledEggList, eggTime = reply.eggTime
            };
        }
        else
        {
            var found = new Player.StructIDNum
            {
                ItemId = QMConvert.ConvertRewardStrToConfigItemId(QMConfig.MAPITEM_TYPE_ITEM, reply.changeItemId),
                ItemNum = reply.changeItemNum
            };
            BagDataManager.Instance.OnMineOutput(new Player.DropOut { Type = BagDataManager.IN_A_WINDOW, ItemDrops = [found] },
                QMConfig.MAPITEM_TYPE_ITEM, null);
        }
        DispatchEvent(EVENT_WHIRLPOOL_UPDATE);
        return true;
    }

    /// <summary>Fetches one egg.</summary>
    public async Task<bool> GetWhirlpoolReward(string mapId, string itemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetWhirlpoolReward(mapId, itemId)) is not { } reply) return false;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        int type = moduleTpl.GetMapTpl(mapId)?.type ?? 0;
        if (_dictWhirlPoolData?.GetValueOrDefault(type) is { } record)
        {
            record.deviledEggList = record.deviledEggList[..Math.Max(record.deviledEggList.Length - 1, 0)];
            if (record.deviledEggList is []) _dictWhirlPoolData.Remove(type);
        }
        DispatchEvent(EVENT_WHIRLPOOL_UPDATE);
        return true;
    }
}
