namespace Town;

/// <summary>Timed hunts, each from a house on the map:
/// where the hunters may go, where they are, and what they have brought back.</summary>
public sealed class ModuleTimeHunting : ModuleBase
{
    /// <summary>Sent with the id of the house, or of the area.</summary>
    public const string EVENT_HUNTING_QUEUE_UPDATE = nameof(EVENT_HUNTING_QUEUE_UPDATE),
        EVENT_HUNTING_AREA_UNLOCK = nameof(EVENT_HUNTING_AREA_UNLOCK);

    const int BONUS = 3;

    readonly Dictionary<string, RespCommon.HuntingQueueInfo> _queues = [];
    readonly HashSet<string> _areas = [];

    static int BaseSpeedupCost => Settings.HuntingSpeedCost;

    public override void Init()
    {
        WatchState<RespUpdateHuntingQueue>(news =>
        {
            if (news.data is not { } queue) return;
            _queues[queue.itemId] = queue;
            DispatchEvent(EVENT_HUNTING_QUEUE_UPDATE, queue.itemId);
        });
        WatchState<RespUpdateHuntingArea>(news => { if (news.areaId is { } area) Open(area); });
    }

    public override void ClearUserCache()
    {
        _queues.Clear();
        _areas.Clear();
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetHuntingData(), reply =>
    {
        foreach (var queue in reply?.queueData ?? []) _queues[queue.itemId] = queue;
        _areas.UnionWith((reply?.areaData ?? []).Select(static area => area.areaId));
    });

    void Open(string areaId)
    {
        _areas.Add(areaId);
        DispatchEvent(EVENT_HUNTING_AREA_UNLOCK, areaId);
    }

    public bool IsAreaUnlock(string areaId) => _areas.Contains(areaId);

    /// <summary>The last hunt from a house; null if there has never been one.</summary>
    public RespCommon.HuntingQueueInfo? GetQueueByBuilding(string itemId) => _queues.GetValueOrDefault(itemId);

    public bool IsHunting(string itemId) => GetQueueByBuilding(itemId) is { status: Hunts.HUNTING };

    /// <summary>The hunt that is going on from this house in this area; null if there is none.</summary>
    public RespCommon.HuntingQueueInfo? HuntIn(string areaId, string itemId) =>
        GetQueueByBuilding(itemId) is { status: Hunts.HUNTING } queue && queue.areaId == areaId ? queue : null;

    public static int GetSpeedupCost(int leftTime) => Hunts.HurryPrice(leftTime, BaseSpeedupCost);

    /// <summary>The finds that wait at a house, piece by piece.</summary>
    public List<int> GetQueueRewardIdsByBuilding(string itemId) =>
        GetQueueByBuilding(itemId) is { status: Hunts.FINISHED } queue && moduleTpl.GetHuntingAreaTpl(queue.areaId) is { } area
            ? [.. queue.rewards.SelectMany((state, slot) =>
                Hunts.Worth(area, slot, state) is var (item, count) ? Enumerable.Repeat(item.ToInt(), count) : [])]
            : [];

    public async Task<bool> UnlockHuntingArea(string areaId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqUnlockHuntingArea(areaId))) return false;
        Open(areaId);
        return true;
    }

    /// <param name="specialItemId">A treat for the way; "" for none.</param>
    public Task<bool> StartHunting(string itemId, string areaId, string specialItemId) =>
        moduleNet.SendOnceAsync(new ReqDispatchHuntingQueue(itemId, areaId, specialItemId));

    public Task<bool> SpeedupQueue(string itemId) => moduleNet.SendOnceAsync(new ReqSpeedHuntingQueue(itemId));

    /// <summary>Takes the next find, one with each tap.</summary>
    public async Task GetReward(string itemId)
    {
        if (GetQueueByBuilding(itemId) is not { status: Hunts.FINISHED } queue) return;
        await GetHuntingQueueReward(itemId, Math.Max(0, Array.FindIndex(queue.rewards, static state => state != Hunts.COLLECTED)));
    }

    /// <summary>Takes one find. Only the last one is shown in a window.</summary>
    public async Task<bool> GetHuntingQueueReward(string itemId, int index)
    {
        var reply = await moduleNet.SendOnceAsync(new ReqGetHuntingQueueReward(itemId, index));
        if (reply is not null && index == BONUS && !StoryDataManager.Instance.IsCurrentStoryPlaying())
            BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return reply is not null;
    }

    // ---- with the help of trades

    public static int GetDuration(TplHuntingArea area) =>
        Hunts.Duration(area, moduleIndustry.GetIndustryBuffByHuntingArea("huntingTime", area.id));

    public static int GetChance(TplHuntingArea area, int slot, string treat) =>
        Hunts.Chance(area, slot, moduleIndustry.GetIndustryBuffByHuntingArea("huntingRatio", area.id), treat);
}
