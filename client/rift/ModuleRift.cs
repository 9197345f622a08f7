/*
 * Holds the state of the player's rift and its keys and tells the views when it changes. Init ties
 * server pushes and events of other modules to handlers, and OnGameInit loads the first state.
 * Both routes hand the rift to Take, which compares it with the old one, drops what is left of
 * that, swaps _rift and then rebuilds what is derived from it. Keys live apart in _keyList, sorted
 * by idx. OnUpdate drives only the shop check.
 */
namespace Town;

/// <summary>Rifts, called yawns in the game: maps that a key opens, one at a time, until the way home is built and the player leaves.
/// There are other things on them each time. Five make a chain.</summary>
public sealed partial class ModuleRift : ModuleBase
{
    public const string EVENT_RIFT_UPDATE = nameof(EVENT_RIFT_UPDATE), EVENT_RIFT_KEY_UPDATE = nameof(EVENT_RIFT_KEY_UPDATE),
        EVENT_RIFT_SHOP_UPDATE = nameof(EVENT_RIFT_SHOP_UPDATE), EVENT_RIFT_SHOP_HUD = nameof(EVENT_RIFT_SHOP_HUD),
        EVENT_RIFT_ENTRY_HUD = nameof(EVENT_RIFT_ENTRY_HUD), EVENT_RIFT_EVENT_HISTORY_UPDATE = nameof(EVENT_RIFT_EVENT_HISTORY_UPDATE),
        EVENT_RIFT_CHAIN_EVENT_REWARD_UPDATE = nameof(EVENT_RIFT_CHAIN_EVENT_REWARD_UPDATE),
        EVENT_RIFT_MILESTONE_REWARD_UPDATE = nameof(EVENT_RIFT_MILESTONE_REWARD_UPDATE);

    /// <summary>What a station of the chain is to the player.</summary>
    public enum RiftMapStatus { Finished, Running, ToOpen, Locked }

    const int REWARD_WAITS = 1500; // milliseconds from the finished arch to the light

    /// <summary>By item, the kind of key that it is.</summary>
    Dictionary<string, string>? _itemIdToKeyId;

    RespCommon.MapRiftData _rift = new();
    List<RespCommon.RiftKeyInfo> _keyList = [];
    Dictionary<string, string> _dictItemEvent = [];
    bool _riftCanOpen, _gardenRewardTipsViewed;
    double _lastUpdateTime;

    public override void Init()
    {
        WatchState<RespUpdateMapRiftData>(news =>
        {
            if (news.data is { } rift) Take(rift);
            DispatchEvent(EVENT_RIFT_UPDATE);
        });
        WatchState<RespUpdateMapRiftKeyData>(news => { if (news.data is { } key) StoreKey(key); });
        Watch<RespSyncRewardsData>(news =>
        {
            if (news.logEventId == Causes.FinishRiftExitBuilding) ShowExitReward(news).Forget();
        });
        WatchState<RespRiftShopData>(_OnUpdateRiftShopData);
        WatchState<RespResetRiftShopRefreshTime>(_OnResetRiftShopRefreshTime);
        WatchState<RespCommon.RespRiftEventHistroy>(_OnUpdateMapRiftEventHistory);
        WatchState<RespCommon.RespRiftTopFinishSelfData>(_OnUpdateMapRiftTopFinish);
        WatchEvent(moduleStory, ModuleStory.EVENT_STORY_START, (_, param) => OnStoryStart($"{param[0]}"));
        WatchEvent(moduleStory, ModuleStory.EVENT_STORY_END, (_, param) => OnStoryEnd($"{param[0]}"));
        WatchEvent(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, (_, param) => OnBuildingUpgrade($"{param[0]}"));
        WatchEvent(moduleUser, ModuleUser.EVENT_NEW_DAY, (_, _) => BeginShopDay());
        // The &= can only clear the flag: once nothing is left to claim it falls to false, so the
        // next reward counts as not viewed.
        WatchEvent(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, (_, _) => _gardenRewardTipsViewed &= moduleGarden.CanClaimReward());
    }

    /// <summary>
    /// A field that holds player data has to be reset here or in one of the Forget methods, or it
    /// would carry over to the next user.
    /// </summary>
    public override void ClearUserCache()
    {
        _rift = new();
        _keyList = [];
        _dictItemEvent = [];
        _riftCanOpen = false;
        _gardenRewardTipsViewed = false;
        _drawn = default;
        _exclusiveItems = null;
        _exclusiveRewards = null;
        ForgetEvents();
        ForgetChapters();
        ForgetHistory();
        ForgetShop();
    }

    public override async Task<bool> OnGameInit()
    {
        ClearOldVersionCache();
        // Held back until the callback for the keys, so that Take runs with _keyList filled. That
        // needs the callback for the rift to run first; if its reply is null, Take gets an empty
        // state.
        RespCommon.MapRiftData? rift = null;
        bool isLoaded = await Load(
            For(new ReqGetMapRiftData(), reply => rift = reply?.data),
            For(new ReqGetMapRiftKeyData(), reply =>
            {
                _keyList = [.. (reply?.data ?? []).OrderBy(static key => key.idx)];
                Take(rift ?? new());
            }),
            For(new ReqGetRiftShopData(), reply => _RefreshRiftShop(reply ?? new())),
            For(new ReqGetMapRiftEventHistory(), reply => _riftEventHistoryList = [.. reply?.list ?? []]),
            For(new ReqGetMapRiftEventTypeData(), reply => _riftChainEventRewardStatusList = [.. reply?.list ?? []]),
            For(new ReqGetMapRiftEventRewardData(), StoreChapters));
        if (!isLoaded) return false;
        await GetMapRiftFriendChapter();
        await GetMapRiftMaxChapter();
        LoadEvents();
        return true;
    }

    public override void OnUpdate()
    {
        if (Clock.RealSeconds - _lastUpdateTime < 1) return;
        _lastUpdateTime = Clock.RealSeconds;
        CheckShop();
    }

    /// <summary>Takes over the new state of everything that belongs to the current chain.</summary>
    public void Take(RespCommon.MapRiftData rift)
    {
        // mapId still belongs to the state held so far, so this comparison has to stay ahead of
        // the change of _rift.
        if (rift.status == RespCommon.MapRiftData.NONE || rift.mapId != mapId) _DeleteMapData();
        if (rift.status == RespCommon.MapRiftData.NONE) ForgetKept(); // also when the answer to closing it got lost
        if (rift.resetCache == 1)
        {
            _DeleteRiftCache();
            MapRiftResetCache();
        }
        // finishChapterNum follows _rift, so it is read before and after the swap. The top
        // finishers are asked for only when the number moved, say from 4 to 5.
        int chainBefore = finishChapterNum;
        _rift = rift;
        if (finishChapterNum != chainBefore) TryUpdateCurChapterTopFinishList();
        // An item named by two events keeps the first: with A holding x, y and B holding y, z the
        // result is x-A, y-A, z-B. Without DistinctBy, ToDictionary would throw on the second y.
        _dictItemEvent = (rift.eventList ?? [])
            .SelectMany(static happens => happens.itemIds ?? [], static (happens, item) => (item, happens.eventId))
            .DistinctBy(static one => one.item).ToDictionary();
        RefreshEntry();
        if (IsRiftOpen()) SaveLayoutWhenNew();
    }

    /// <summary>
    /// Announces the entry only when the answer changed, so frequent calls cause no needless
    /// events. With always it is announced regardless.
    /// </summary>
    void RefreshEntry(bool always = false)
    {
        bool canOpen = _CanOpenRift();
        if (canOpen == _riftCanOpen && !always) return;
        _riftCanOpen = canOpen;
        DispatchEvent(EVENT_RIFT_ENTRY_HUD);
    }

    void StoreKey(RespCommon.RiftKeyInfo key)
    {
        // A known key is changed in place, so references to that object stay current; a new idx
        // leads to a new list, sorted again.
        if (_keyList.Find(known => known.idx == key.idx) is { } held)
        {
            held.tplId = key.tplId;
            held.refreshTime = key.refreshTime;
        }
        else _keyList = [.. _keyList.Append(key).OrderBy(static one => one.idx)];
        DispatchEvent(EVENT_RIFT_KEY_UPDATE);
    }

    /// <summary>Opens the shop and the way into the rifts once the gate is built.</summary>
    void OnBuildingUpgrade(string itemId)
    {
        if (moduleMap.GetMapItem(itemId) is not { IsFinished: true } item || item.resourceId != entryTplId) return;
        OpenShop();
        RefreshEntry(always: true);
    }

    async Task ShowExitReward(RespSyncRewardsData reward)
    {
        await Delay(REWARD_WAITS);
        // If the view does not open, the reward goes out at once. Otherwise rewardDelayTime, in
        // seconds, is turned into milliseconds: 0.5 gives a wait of 500.
        if (await RiftRewardView.Show() is { } view) await Delay((int)(view.rewardDelayTime * 1000));
        BagDataManager.Instance.OnMineOutput(reward.AsPlayerDropOut(BagDataManager.IN_A_WINDOW), QMConfig.MAPITEM_TYPE_ITEM, null);
    }
}
