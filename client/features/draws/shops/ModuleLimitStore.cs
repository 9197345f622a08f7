/*
 * Holds two tables: the schedules with the status read last, and how often each good was bought
 * under each schedule. Activity updates and level-ups rebuild the first through _CheckStatus. The
 * second is filled from the server when the game starts, then record by record after each
 * purchase. Each change is announced by an event, after which listeners can read the new state
 * here.
 */
namespace Town;

/// <summary>Shops that stay for a few days. Several may be open at once, each with what was bought in it.</summary>
public sealed class ModuleLimitStore : ModuleBase
{
    public const string EVENT_LIMIT_STORE_STATUS_UPDATE = nameof(EVENT_LIMIT_STORE_STATUS_UPDATE),
        EVENT_LIMIT_STORE_GOODS_UPDATE = nameof(EVENT_LIMIT_STORE_GOODS_UPDATE);

    /// <summary>In the order of the calendar, with what it said of them last.</summary>
    List<(string Id, int Status)> _schedules = [];

    /// <summary>By schedule and good.</summary>
    readonly Dictionary<(string, string), int> _bought = [];

    public override void Init()
    {
        WatchEvent(ZOZire.moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, (_, _) => _CheckStatus());
        WatchEvent(ZOZire.moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, (_, _) => _CheckStatus());
    }

    public override void ClearUserCache() => _schedules = [];

    /// <summary>Without the purchases the game begins all the same.</summary>
    public override async Task<bool> OnGameInit()
    {
        // Runs before the request and without the level check, so the shops are known even if the
        // purchases never arrive.
        UpdateInfo();
        if (await ZOZire.moduleNet.SendAsync<RespLimitStore>(new { op = "getLimitStoreData" }) is not { } reply) return true;
        // Emptied first, so that a good missing from the reply counts as not bought.
        _bought.Clear();
        foreach (var record in reply.data ?? []) Note(record);
        DispatchEvent(EVENT_LIMIT_STORE_GOODS_UPDATE);
        return true;
    }

    void _CheckStatus()
    {
        // Below the required level the list stays as it is and no event goes out.
        if (ZOZire.moduleUser.GetLevel() >= ModuleActivity.MinReqLevel) UpdateInfo();
    }

    public void UpdateInfo()
    {
        // The status is a snapshot. IsLimitStoreOpen judges by it, while GetStatus asks the
        // activity module each time, so the two can differ until the next update.
        _schedules =
            [.. ZOZire.moduleActivity.GetActivityScheduleIds(QMConfig.LOGIC_ACTIVITY_LIMITSTORE).Select(id => (id, GetStatus(id)))];
        DispatchEvent(EVENT_LIMIT_STORE_STATUS_UPDATE);
    }

    // ---- which shops there are

    public List<string> GetScheduleId() => [.. _schedules.Select(static schedule => schedule.Id)];

    public RespCommon.OperationScheduleData? GetScheduleInfo(string scheduleId) =>
        scheduleId == "" ? null : ZOZire.moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId);

    /// <summary>-1: there is no such schedule.</summary>
    public int GetStatus(string scheduleId) => GetScheduleInfo(scheduleId)?.status ?? -1;

    public string GetStoreId(string scheduleId) => GetScheduleInfo(scheduleId)?.actTpl?.GetParam("storeId") ?? "";

    public bool IsLimitStoreOpen() => _schedules.Exists(static schedule => schedule.Status == ModuleActivity.RUNNING);

    public bool IsLimitStoreOpen(string scheduleId) =>
        _schedules.Exists(schedule => schedule.Id == scheduleId && schedule.Status == ModuleActivity.RUNNING);

    // ---- what they sell

    static (string, string) KeyOf(string scheduleId, string goodsId) => (scheduleId, goodsId);

    /// <summary>
    /// Overwrites and does not add: buyTimes is the total so far, not the size of the last
    /// purchase.
    /// </summary>
    void Note(RespLimitStore.LimitStoreData record) => _bought[KeyOf(record.scheduleId, record.goodsId)] = record.buyTimes.ToInt();

    /// <summary>
    /// The good comes first here, but the schedule comes first in the key. Both are strings, so the
    /// compiler does not notice a swap. An unknown pair gives 0.
    /// </summary>
    public int GetBuyTimesByGoodsId(string goodsId, string scheduleId) => _bought.GetValueOrDefault(KeyOf(scheduleId, goodsId));

    /// <summary>-1: as many as the player likes.</summary>
    public int GetRemainCount(TplLimitStoreGoods goods, string scheduleId) =>
        goods.maxNum == 0 ? -1 : Math.Max(0, goods.maxNum - GetBuyTimesByGoodsId(goods.id, scheduleId));

    /// <summary>Something is left for which the player has what the shop takes.</summary>
    public bool canBuyItem(string scheduleId)
    {
        if (ZOZire.moduleTpl.GetLimitStoreTpl(GetStoreId(scheduleId)) is not { } store) return false;
        // Counted once for all goods. An id listed twice would make ToDictionary throw.
        var purse = store.currencyItemIds.ToDictionary(static id => id,
            static id => BagDataManager.Instance.GetItemCountById(id.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL));
        // Goods without a limit pass with -1; one with a limit of 5 that was bought 5 times gives
        // 0 and drops out. The cost is that of a single piece, and an item that is not among the
        // store's currencies never stands in the way.
        return (ZOZire.moduleTpl.GetLimitStoreGoodsByLibId(store.goodsLibId) ?? []).Any(goods => GetRemainCount(goods, scheduleId) != 0
            && goods.costItemIds.Zip(goods.costItemNums).All(cost => purse.GetValueOrDefault(cost.First, int.MaxValue) >= cost.Second));
    }

    public async Task<bool> BuyLimitStoreGoods(string goodsId, string scheduleId, int goodsCount)
    {
        // A reply without a goods record counts as a failure, and nothing is noted.
        if (await ZOZire.moduleNet.SendOnceAsync<RespLimitStore.LimitStoreGoods>(
                new { op = "buyLimitStoreGoods", scheduleId, goodsId, goodsCount }) is not { goods: { } record } reply)
            return false;
        if (reply.rewards is { builds: null } && reply.AsPlayerDropOut() is { ItemDrops.Count: > 0 } drop)
            BagDataManager.Instance.OnMineOutput(drop, QMConfig.MAPITEM_TYPE_ITEM, null);
        // Noted before the event, because the remaining count below and the listeners read it.
        Note(record);
        // Only goods with a limit raise the event. It carries true when the last piece went, as
        // with 3 bought of 3, and no argument otherwise.
        if (ZOZire.moduleTpl.GetLimitStoreGoodsTpl(goodsId) is { maxNum: > 0 } goods)
            DispatchEvent(EVENT_LIMIT_STORE_GOODS_UPDATE, GetRemainCount(goods, scheduleId) == 0 ? [true] : []);
        _CheckStatus();
        return true;
    }
}
