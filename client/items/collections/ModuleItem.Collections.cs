/*
 * Keeps the player's progress in two kinds of sets. For ordinary sets it remembers how many
 * complete ones the bag held at the last check, so that CheckCollections can tell a new one from
 * those known before. For special sets it holds the number of claimed rewards per set and the
 * amount per item, which come from the server through Load, OnSpecialItemUpdate and the reply to a
 * claim. The claim status isn't stored but worked out from these two when asked for. Announcements
 * of both kinds wait on IsQuiet and are dropped, not queued, if it is false.
 */
namespace Town;

// Sets of items, which are handed in together, and special things, which the player keeps.
public partial class ModuleItem
{
    const int COLLECTING = QMConfig.COLLECTION_SPECIAL_REWARD_NOREWARD;

    readonly Dictionary<string, int> _dictNumByCollections = [], _dictSpecialCollectionData = [];
    readonly Dictionary<string, RespCommon.SpecialItemData> _dictSpecialItemData = [];
    readonly List<string> _newTagList = [];

    void ClearCollections()
    {
        _dictNumByCollections.Clear();
        _dictSpecialCollectionData.Clear();
        _dictSpecialItemData.Clear();
    }

    public void initCollections()
    {
        foreach (var set in moduleTpl.collections) _dictNumByCollections[set.id] = 0;
    }

    /// <summary>Counts again how many times the player has the set to which an item belongs, and announces a newly completed one.</summary>
    public void CheckCollections(string itemId, bool canPop)
    {
        if (moduleTpl.GetCollectionTpl(moduleTpl.GetCollectionsTplByItemId(itemId)) is not { } set) return;
        // The scarcest item sets the number: amounts of 3, 1 and 2 make 1 complete set. The count
        // starts at the largest int so that the first item always replaces it.
        int before = _dictNumByCollections.GetValueOrDefault(set.id), sets = int.MaxValue;
        foreach (string id in set.castItemIds) sets = Math.Min(sets, BagDataManager.Instance.GetItemCountById(id.ToInt(), 0));
        // Stored even if nothing may be announced, so that a set completed silently isn't taken
        // for a new one at the next check.
        _dictNumByCollections[set.id] = sets;
        if (canPop && sets > before && IsQuiet) CollectionHint.Show(set.icon);
    }

    /// <summary>Whether there is no story or window that an announcement would cover.</summary>
    bool IsQuiet =>
        !isShowItemCollectionView && !StoryDataManager.Instance.IsCurrentStoryPlaying() && !GUIManager.Instance.HasViewOpenExceptMainMenu();

    /// <summary>How many different sets are complete.</summary>
    public int GetCollectionNum() => moduleTpl.collections.Count(set => set.castItemIds.All(id => GetItemCount(id) > 0));

    public async Task<bool> ItemCollect(object id)
    {
        if (!await Ask(new ReqCollectionItem($"{id}"))) return false;
        // Posted only once the server has agreed; the open list redraws its rows on this event.
        EventManager.Instance.PostEvent(EventConfig.EVENT_CHECK_COLLECTION_CLAIM, $"{id}");
        moduleAnalyze.ReportItemCollect(moduleMap.curMapId, $"{id}");
        return true;
    }

    // ---- special things: each further reward of a set needs one more of each

    void Load(RespCommon.SpecialCollectionData set)
    {
        _dictSpecialCollectionData[set.tplId] = set.rewardTimes;
        foreach (var item in set.items ?? []) _dictSpecialItemData[item.itemId] = item;
    }

    void OnSpecialItemUpdate(RespSpecialCollectionUpdate news)
    {
        if (news.data is not { } push) return;
        // Only an item without an entry gets the new tag. For a known one, the amount and time are
        // overwritten.
        if (!_dictSpecialItemData.TryGetValue(push.itemId, out var item))
        {
            _dictSpecialItemData[push.itemId] = item = new();
            AddNewTag(push.itemId);
        }
        item.itemId = push.itemId;
        item.firstTime = push.firstTime;
        item.amount = push.amount;
        // The set needs an entry even with 0 rewards claimed, since GetSpecialClaimStatus takes a
        // set without one as still collecting. TryAdd leaves an existing count as it is.
        _dictSpecialCollectionData.TryAdd(push.tplId, 0);
    }

    /// <summary>
    /// For an item that was never found, this returns a new object with just the id filled in. It
    /// isn't stored, so asking for an item doesn't make it count as found.
    /// </summary>
    public RespCommon.SpecialItemData GetSpecialItem(string id) => _dictSpecialItemData.GetValueOrDefault(id) ?? new() { itemId = id };

    /// <summary>How many rewards were claimed for a set.</summary>
    public int GetSpecialCollection(string id) => _dictSpecialCollectionData.GetValueOrDefault(id);

    public int GetSpecialRewardTotalNum() => _dictSpecialCollectionData.Values.Sum();

    /// <summary>
    /// Each claimed reward raises the demand by one: after 2 claims, every item of the set needs an
    /// amount of at least 3. The limit is tested first, so a finished set can't become claimable
    /// again, however many items are found.
    /// </summary>
    public int GetSpecialClaimStatus(string id)
    {
        if (!_dictSpecialCollectionData.TryGetValue(id, out int claimed)) return COLLECTING;
        if (claimed >= Settings.SpecialCollectionItemNum)
            return QMConfig.COLLECTION_SPECIAL_REWARD_FINISH;
        return moduleTpl.GetSpecialCollectionTpl(id) is { } set && set.castItemIds.All(item => GetSpecialItem(item).amount > claimed)
            ? QMConfig.COLLECTION_SPECIAL_REWARD_RECEIVE
            : COLLECTING;
    }

    public async Task GetSpecialCollectionReward(string id)
    {
        if (await moduleNet.SendAsync(new ReqGetSpecialCollectionReward(id)) is not { } reply) return;
        // The server's count is stored before the events go out, because their listeners read the
        // status again at once.
        _dictSpecialCollectionData[id] = reply.rewardTimes;
        DispatchEvent(EVENT_CLAIM_SPECIAL_COLLECTION);
        EventManager.Instance.PostEvent(EventConfig.EVENT_CHECK_SPECIAL_CLAIM);
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
    }

    [ForScripts] public bool GetSpecialNewTag() => _newTagList.Count > 0;

    public bool GetSpecialNewTag(string id) => _newTagList.Contains(id);

    public void AddNewTag(string id)
    {
        // An id is listed at most once, so that a single Remove is enough to clear its tag.
        if (!_newTagList.Contains(id)) _newTagList.Add(id);
    }

    public void RemoveNewTag(string id) => _newTagList.Remove(id);

    /// <summary>Shows a special thing that was just found.</summary>
    public void CheckSpecialCollection(string itemId)
    {
        if (!string.IsNullOrEmpty(moduleTpl.GetSpecialCollectionTplIdByItemId(itemId)) && IsQuiet) SpecialItemCollectionView.Show(itemId);
    }
}
