namespace Town;

/// <summary>Pictures in which things are hidden, and what was found in them.</summary>
public sealed class ModuleMagnifier : ModuleBase
{
    public const string EVENT_MAGNIFIER_UPDATE = nameof(EVENT_MAGNIFIER_UPDATE);

    /// <summary>Milliseconds for which the last find can be looked at before it is reported, which ends the search.</summary>
    const int LAST_LOOK = 5000;

    List<RespCommon.MagnifierData> _magnifierDataList = [];

    /// <summary>Waits for Granny's thank-you present, which comes when everything is found.</summary>
    public override void Init() => Watch<RespSyncRewardsData>(static thanks =>
    {
        if (thanks.logEventId == Causes.Magnifier)
            BagDataManager.Instance.OnMineOutput(thanks.AsPlayerDropOut(BagDataManager.IN_A_WINDOW), QMConfig.MAPITEM_TYPE_ITEM, null);
    });

    public override void ClearUserCache() => _magnifierDataList = [];

    public override async Task<bool> OnGameInit()
    {
        await GetAllMagnifierData();
        return true;
    }

    public async Task<bool> GetAllMagnifierData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetAllMagnifierData()) is not { data: { } all }) return false;
        _magnifierDataList = [.. all];
        return true;
    }

    public RespCommon.MagnifierData GetMagnifierData(string mapId, string itemId)
    {
        if (_magnifierDataList.Find(data => data.mapId == mapId && data.itemId == itemId) is { } known) return known;
        var data = new RespCommon.MagnifierData { mapId = mapId, itemId = itemId, magnifierItems = [] };
        _magnifierDataList.Add(data);
        return data;
    }

    public bool IsMagnifierDone(string mapId, string itemId) =>
        GetMagnifierData(mapId, itemId) is { tpl: { } row } data && row.itemIds.All(data.magnifierItems.Contains);

    /// <summary>Reports a find. It counts at once, and is taken back if the server refuses it.</summary>
    public async Task<bool> ExamineMagniferItem(string mapId, string itemId, string magnifierItemId)
    {
        var data = GetMagnifierData(mapId, itemId);
        Mark(isFound: true);
        if (data.magnifierItems.Length == data.tpl?.itemIds.Length)
        {
            await Clock.Delay(LAST_LOOK);
            if (!_magnifierDataList.Contains(data)) return false; // the player has begun anew meanwhile, and finds it again
        }
        var request = new ReqExamineMagnifierItem(mapId, itemId, magnifierItemId);
        if (moduleNet.IsWaiting(request)) return false;
        bool isFound = await moduleNet.SendAsync(request);
        Mark(isFound);
        return isFound;

        void Mark(bool isFound)
        {
            var rest = data.magnifierItems.Where(id => id != magnifierItemId);
            if (!isFound) data.magnifierItems = [.. rest];
            else if (!data.magnifierItems.Contains(magnifierItemId)) data.magnifierItems = [.. rest, magnifierItemId];
            DispatchEvent(EVENT_MAGNIFIER_UPDATE);
        }
    }
}
