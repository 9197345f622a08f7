namespace Town;

/// <summary>Shops that stay for a few days. Several may be open at once, and purchases are counted for each.</summary>
public sealed class ModuleLimitStore : ModuleBase
{
    public const string EVENT_LIMIT_STORE_STATUS_UPDATE = nameof(EVENT_LIMIT_STORE_STATUS_UPDATE),
        EVENT_LIMIT_STORE_GOODS_UPDATE = nameof(EVENT_LIMIT_STORE_GOODS_UPDATE);

    /// <summary>When the shops are open, in the order of the calendar, each with the status it had last.</summary>
    List<(string Id, int Status)> _schedules = [];

    /// <summary>How many were bought, by schedule and good.</summary>
    readonly Dictionary<(string, string), int> _bought = [];

    public override void Init()
    {
        WatchEvent(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, (_, _) => _CheckStatus());
        WatchEvent(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, (_, _) => _CheckStatus());
    }

    public override void ClearUserCache() => _schedules = [];

    /// <summary>Loads what was bought. The game starts even if that fails.</summary>
    public override async Task<bool> OnGameInit()
    {
        UpdateInfo();
        if (await moduleNet.SendAsync(new ReqGetLimitStoreData()) is not { } reply) return true;
        _bought.Clear();
        foreach (var record in reply.data ?? []) Note(record);
        DispatchEvent(EVENT_LIMIT_STORE_GOODS_UPDATE);
        return true;
    }

    void _CheckStatus()
    {
        if (moduleUser.GetLevel() >= ModuleActivity.MinReqLevel) UpdateInfo();
    }

    public void UpdateInfo()
    {
        _schedules = [.. moduleActivity.GetActivityScheduleIds(QMConfig.LOGIC_ACTIVITY_LIMITSTORE).Select(id => (id, GetStatus(id)))];
        DispatchEvent(EVENT_LIMIT_STORE_STATUS_UPDATE);
    }

    // ---- which shops there are

    public List<string> GetScheduleId() => [.. _schedules.Select(static schedule => schedule.Id)];

    public RespCommon.OperationScheduleData? GetScheduleInfo(string scheduleId) =>
        scheduleId == "" ? null : moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId);

    /// <summary>The status of a schedule; -1 if there is none with this id.</summary>
    public int GetStatus(string scheduleId) => GetScheduleInfo(scheduleId)?.status ?? -1;

    public string GetStoreId(string scheduleId) => GetScheduleInfo(scheduleId)?.actTpl?.storeId ?? "";

    [ForScripts] public bool IsLimitStoreOpen() => _schedules.Exists(static schedule => schedule.Status == ActivityState.RUNNING);

    public bool IsLimitStoreOpen(string scheduleId) =>
        _schedules.Exists(schedule => schedule.Id == scheduleId && schedule.Status == ActivityState.RUNNING);

    // ---- what they sell

    static (string, string) KeyOf(string scheduleId, string goodsId) => (scheduleId, goodsId);

    void Note(RespLimitStore.LimitStoreData record) => _bought[KeyOf(record.scheduleId, record.goodsId)] = record.buyTimes.ToInt();

    public int GetBuyTimesByGoodsId(string goodsId, string scheduleId) => _bought.GetValueOrDefault(KeyOf(scheduleId, goodsId));

    /// <summary>How many of a good are left for the player; -1 for any number.</summary>
    public int GetRemainCount(TplLimitStoreGoods goods, string scheduleId) =>
        goods.maxNum == 0 ? -1 : Math.Max(0, goods.maxNum - GetBuyTimesByGoodsId(goods.id, scheduleId));

    /// <summary>Whether the shop has anything left that the player can pay for.</summary>
    public bool canBuyItem(string scheduleId)
    {
        if (moduleTpl.GetLimitStoreTpl(GetStoreId(scheduleId)) is not { } store) return false;
        var purse = store.currencyItemIds.ToDictionary(static id => id,
            static id => BagDataManager.Instance.GetItemCountById(id.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL));
        return (moduleTpl.GetLimitStoreGoodsByLibId(store.goodsLibId) ?? []).Any(goods => GetRemainCount(goods, scheduleId) != 0
            && goods.costItemIds.Zip(goods.costItemNums).All(cost => purse.GetValueOrDefault(cost.First, int.MaxValue) >= cost.Second));
    }

    public async Task<bool> BuyLimitStoreGoods(string goodsId, string scheduleId, int goodsCount)
    {
        if (await moduleNet.SendOnceAsync(new ReqBuyLimitStoreGoods(scheduleId, goodsId, goodsCount)) is not { goods: { } record } reply)
            return false;
        if (reply.rewards is { builds: null } && reply.AsPlayerDropOut() is { ItemDrops.Count: > 0 } drop)
            BagDataManager.Instance.OnMineOutput(drop, QMConfig.MAPITEM_TYPE_ITEM, null);
        Note(record);
        if (moduleTpl.GetLimitStoreGoodsTpl(goodsId) is { maxNum: > 0 } goods)
            DispatchEvent(EVENT_LIMIT_STORE_GOODS_UPDATE, GetRemainCount(goods, scheduleId) == 0 ? [true] : []);
        _CheckStatus();
        return true;
    }
}
