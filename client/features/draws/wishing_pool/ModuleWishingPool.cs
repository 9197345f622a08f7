namespace Town;

/// <summary>Wishing wells: what lies in them, what they gave, and the chests for many wishes.</summary>
public sealed class ModuleWishingPool : ModuleBase
{
    public const string EVENT_WISHING_UPDATE = nameof(EVENT_WISHING_UPDATE), EVENT_WISHING_ITEM_UPDATE = nameof(EVENT_WISHING_ITEM_UPDATE),
        EVENT_WISHING_COUNT_REWARD_UPDATE = nameof(EVENT_WISHING_COUNT_REWARD_UPDATE);

    /// <summary>What one kind of well holds. Nothing of it leaves the bag before the wish is made.</summary>
    sealed class Pool
    {
        /// <summary>How many of each item were thrown in, in the order of the first of each.</summary>
        public OrderedDictionary<string, int> items = [];
        public HashSet<int> places = [];

        /// <summary>The gift that waits in the water, and everything that the last wish has given with it.</summary>
        public string preview = "";
        public List<Player.StructIDNum>? drops;
    }

    readonly Dictionary<string, Pool> _pools = [];
    readonly Dictionary<string, WishingRewardData> _dictScore = [];

    /// <summary>Whether another item can be thrown in: not while one sinks or is bought, or while a wish is under way.</summary>
    public bool canPut = true;

    public override void ClearUserCache()
    {
        _pools.Clear();
        _dictScore.Clear();
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetWishingData(), reply =>
    {
        foreach (var record in reply?.list ?? []) _dictScore[ObjectKey.Of(record.mapId, record.itemId)] = record;
    });

    Pool PoolOf(string ruleId) => _pools.GetOrAdd(ruleId);

    // ---- what lies in it

    public void PutPoolItem(string ruleId, string itemId)
    {
        var items = PoolOf(ruleId).items;
        items[itemId] = items.GetValueOrDefault(itemId) + 1;
        DispatchEvent(EVENT_WISHING_ITEM_UPDATE);
    }

    public void ClearPoolItem(string ruleId)
    {
        if (PoolOf(ruleId).items.Count == 0) return;
        PoolOf(ruleId).items.Clear();
        DispatchEvent(EVENT_WISHING_ITEM_UPDATE);
    }

    public int GetItemCount(string ruleId, string itemId) => PoolOf(ruleId).items.GetValueOrDefault(itemId);

    public int CalculateWishingCount(string ruleId) => PoolOf(ruleId).items.Values.Sum();

    public void SetItemPos(string ruleId, int idx) => PoolOf(ruleId).places.Add(idx);

    public bool GetItemPos(string ruleId, int idx) => PoolOf(ruleId).places.Contains(idx);

    public void ClearItemPos(string ruleId) => PoolOf(ruleId).places.Clear();

    // ---- what it gives

    /// <param name="rewardItemId">The gift that waits in the water; empty once it is taken out.</param>
    public void SetRewardBigIcon(string ruleId, string rewardItemId) => PoolOf(ruleId).preview = rewardItemId;

    public string GetRewardBigIcon(string ruleId) => PoolOf(ruleId).preview;

    public List<Player.StructIDNum>? GetRewardDataByRuleId(string ruleId) => PoolOf(ruleId).drops;

    /// <summary>The gift for the items that lie in the well now.</summary>
    public string GetRewardItemId(string ruleId) =>
        moduleTpl.GetWishingPoolRules(ruleId) is { } rule
            ? WishingRules.GiftFor(rule, PoolOf(ruleId).items, moduleTpl.GetWishingPoolBonusRewardList(rule.bonusRewardId),
                moduleTpl.GetNumberTpl(rule.pointsRewardDictId))
            : "";

    public async Task<bool> MakeWish(string mapId, string buildingId, string ruleId)
    {
        var pool = PoolOf(ruleId);
        var items = pool.items.Select(static item => new RespCommon.ItemInfo { itemId = item.Key, count = item.Value });
        if (await moduleNet.SendOnceAsync(new ReqWish(mapId, buildingId, [.. items])) is not { } reply) return false;
        pool.drops = reply.AsPlayerDropOutList();
        GetWishingRewardData(mapId, buildingId).wishCount = reply.wishCount;
        DispatchEvent(EVENT_WISHING_UPDATE);
        DispatchEvent(EVENT_WISHING_COUNT_REWARD_UPDATE);
        return true;
    }

    /// <summary>Whether the player owns enough to make a wish.</summary>
    public bool GetShowTips(string ruleId) =>
        moduleTpl.GetWishingPoolRules(ruleId) is { } rule
        && rule.itemList.Sum(static item => moduleItem.CountInMainBag(item)) >= rule.needItemNum;

    // ---- chests for many wishes

    public WishingRewardData GetWishingRewardData(string mapId, string itemId) =>
        _dictScore.GetOrAdd(ObjectKey.Of(mapId, itemId), _ => new() { mapId = mapId, itemId = itemId });

    /// <summary>Whether a chest for many wishes waits.</summary>
    public bool GetHaveScoreReward(string mapId, string itemId, string ruleId) =>
        _dictScore.GetValueOrDefault(ObjectKey.Of(mapId, itemId)) is { } record && moduleTpl.GetWishingPoolRules(ruleId) is { } rule
        && Enumerable.Range(0, rule.rewardWishCount.Length).Any(i => record.IsDue(rule, i));

    /// <param name="exchanged">Rewards that the player has already and wants to exchange for something else;
    /// null when there is nothing to choose.</param>
    public async Task<bool> GetWishingCountReward(string mapId, string itemId, int index, List<TplReproductionConversion>? exchanged = null)
    {
        bool isTaken = await this.Claim(new ReqGetWishingCountReward(mapId, itemId, index, ModuleTask.BuildingsIn(exchanged)), reply =>
        {
            var record = GetWishingRewardData(mapId, itemId);
            record.rewardProcess = reply.rewardProcess;
            record.needCalculate = true;
            return reply.rewards;
        }, EVENT_WISHING_COUNT_REWARD_UPDATE);
        if (isTaken && exchanged is not null) ModuleTask.ShowExchanged(exchanged);
        return isTaken;
    }
}

/// <summary>Which chests for many wishes are reached at one well, and which were taken.</summary>
public static class WishingRewardDataExtension
{
    /// <summary>1 when the chest was taken, else 0.</summary>
    public static int GetStatusByIdx(this WishingRewardData record, TplWishingPoolRules rule, int idx)
    {
        if (record.needCalculate)
        {
            record.status = Claims.Decode(record.rewardProcess, rule.rewardWishCount.Length);
            record.needCalculate = false;
        }
        return record.status[idx];
    }

    public static bool IsDue(this WishingRewardData record, TplWishingPoolRules rule, int idx) =>
        record.wishCount >= rule.rewardWishCount[idx] && record.GetStatusByIdx(rule, idx) == 0;
}
