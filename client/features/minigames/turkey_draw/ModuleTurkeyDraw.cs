namespace Town;

/// <summary>The painting game:
/// the kites that the player has painted and handed in, each pattern once per event, and the reward for the next one.</summary>
public sealed class ModuleTurkeyDraw : ModuleBase
{
    public const string EVENT_DATA_UPDATE = nameof(EVENT_DATA_UPDATE);

    List<RespCommon.TurkeyDraw> _data = [];

    public override void ClearUserCache() => _data = [];

    /// <summary>Loads the player's kites. The game also starts without them.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetTurkeyDrawData();
        return true;
    }

    /// <summary>Saves the kite on the easel. A game that ends closes no windows before.</summary>
    public override void OnDestroy()
    {
        (moduleView?.GetLayout(LayoutType.TurkeyDrawView) as TurkeyDrawView)?.Save();
        base.OnDestroy();
    }

    // ---- questions

    public RespCommon.TurkeyDraw? GetData(string? tplId) => _data.Find(painting => painting.tplId == tplId);

    /// <summary>The painting of a pattern: the player's own, or that of the person whose town is being visited.</summary>
    public string GetContent(string tplId) =>
        (moduleOtherUser.Viewing ? moduleOtherUser.GetTurkeyDrawData(tplId) : GetData(tplId))?.data ?? "";

    public string? GetTplIdByBuildingId(int buildingId) => moduleTpl.GetMapBuildingParamTpl(buildingId)?.turkeyDrawId;

    /// <summary>The reward for handing in a kite: the first time the flying kite as a building, later perhaps something else.</summary>
    public RewardItemData? GetReward(string? tplId)
    {
        if (moduleTpl.GetTurkeyDrawTpl(tplId) is not { } row) return null;
        string map = moduleTpl.GetMainMapIdForReproduction(moduleTpl.GetMainMapId(moduleMap.curMapId));
        return GetData(tplId) is not null
                && moduleTask.CheckReproductionRewardConversion(map, row.rewardId, QMConfig.MAPITEM_TYPE_BUILD) is { } other
            ? new(other.currencyId, QMConfig.MAPITEM_TYPE_ITEM, other.currencyNum)
            : new(row.rewardId, QMConfig.MAPITEM_TYPE_BUILD, 1);
    }

    public bool CanSubmit(string? tplId) =>
        GetData(tplId) is not { } last || (moduleActivity.GetCurMapScheduleId() is { Length: > 0 } now && now != last.scheduleId);

    public bool IsReproduction(string? tplId) => moduleTpl.GetTurkeyDrawTpl(tplId) is { } row && GetReward(tplId)?.rewardId != row.rewardId;

    // ---- requests

    public async Task<bool> GetTurkeyDrawData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetTurkeyDrawData()) is not { data: { } paintings }) return false;
        _data = [.. paintings];
        return true;
    }

    public async Task<bool> SubmitTurkeyDrawData(string scheduleId, string tplId, string data)
    {
        if (await moduleNet.SendOnceAsync(new ReqSubmitTurkeyDrawData(scheduleId, tplId, data)) is not { } reply) return false;
        if (reply.rewards is { builds: null } && reply.AsPlayerDropOut() is { ItemDrops.Count: > 0 } drop)
            BagDataManager.Instance.OnMineOutput(drop, QMConfig.MAPITEM_TYPE_ITEM, null);
        if (reply.data is { } painting)
        {
            _data.RemoveAll(old => old.tplId == tplId);
            _data.Add(painting);
        }
        foreach (var house in reply.rewards?.builds ?? [])
            moduleView.ShowBuildingReward(house.id, QMConfig.MAPITEM_TYPE_BUILD, house.amount);
        DispatchEvent(EVENT_DATA_UPDATE);
        return true;
    }
}
