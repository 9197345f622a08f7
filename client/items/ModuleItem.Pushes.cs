/*
 * Applies the server's pushes to the bag's dictionaries and tells the rest of the game. Store and
 * Remove keep the stacks and the lists of their ids in step, since Sum looks up a listed id
 * without checking that it exists. OnItemUpdate compares each changed stack with the one held so
 * far: a drop is reported as use, a rise goes to Welcome. It posts BAG_INFO_UPDATE after all
 * changes, as OnStockUpdate does, and an open BagView then lists its stacks anew. Rewards and
 * story items are only passed on to OnMineOutput.
 */
using System.Globalization;

namespace Town;

// What the server reports about the bag.
public partial class ModuleItem
{
    void Store(RespCommon.BagItemInfo stack, bool isUpdate)
    {
        // Read before the stack is overwritten. A new stack counts from 0; growth from 3 to 5
        // passes on 2.
        int before = _dictByGid.GetValueOrDefault(stack.gId)?.stack ?? 0;
        _dictByGid[stack.gId] = stack;
        // Oldest first by number: x-9 comes before x-12, which a comparison as text would reverse.
        Add(_dictGidByTplId, stack.tplId, stack.gId, static (one, other) => NumberOf(one).CompareTo(NumberOf(other)));
        Add(_dictItemByPosition, stack.position, stack.tplId, null);
        if (moduleTpl.GetItemTpl(stack.tplId) is { } item)
        {
            if (stack.position == Bags.Main) Add(_dictGidByCategory, item.category, stack.gId, string.CompareOrdinal);
            else Add(_dictItemByType, item.type, stack.gId, string.CompareOrdinal);
        }
        moduleView?.CheckItemSpecialLogicPopView(stack.tplId, stack.stack - before, isUpdate);
    }

    static void Add<TKey>(Dictionary<TKey, List<string>> lists, TKey key, string id, Comparison<string>? order) where TKey : notnull
    {
        var list = lists.GetOrAdd(key);
        // An update of a known stack ends here, so its id is neither doubled nor sorted again.
        if (list.Contains(id)) return;
        list.Add(id);
        if (order is not null) list.Sort(order);
    }

    /// <summary>Returns the number at the end of a stack's id. The older the stack, the lower the number.</summary>
    public static long NumberOf(string gid) =>
        long.TryParse(gid.AsSpan(gid.LastIndexOf('-') + 1), CultureInfo.InvariantCulture, out long number) ? number : 0;

    void Remove(RespCommon.BagItemInfo stack)
    {
        _dictByGid.Remove(stack.gId);
        // Emptied lists stay, so GetGidsByTpl then returns an empty list, not null.
        foreach (var list in _dictGidByTplId.Values.Concat(_dictGidByCategory.Values).Concat(_dictItemByType.Values))
            list.Remove(stack.gId);
    }

    void OnItemUpdate(JObject? data)
    {
        if (Json.Read<RespItemUpdate>(data) is not { } push) return;
        // Gathered over both loops, so that one push sends the event at most once.
        bool riftGold = false;
        foreach (var stack in push.change ?? [])
        {
            riftGold |= stack.tplId == ModulePlantTrading.RiftGoldItemId;
            // Has to be read before Store replaces the stack. From 5 to 3, 2 are reported as used.
            int before = _dictByGid.GetValueOrDefault(stack.gId)?.stack ?? 0;
            if (stack.stack < before) moduleAnalyze.ItemUse(stack.tplId, before - stack.stack);
            Store(stack, isUpdate: true);
            if (push.eventType == Causes.Robot || stack.stack < before) CheckCollections(stack.tplId, canPop: true);
            if (stack.stack > before) Welcome(stack.tplId, push.eventType);
        }
        foreach (string gid in push.remove ?? [])
        {
            // An id that isn't held is skipped, so one listed twice counts as used only once.
            if (!_dictByGid.TryGetValue(gid, out var stack)) continue;
            moduleAnalyze.ItemUse(stack.tplId, stack.stack);
            Remove(stack);
            CheckCollections(stack.tplId, canPop: true);
            riftGold |= stack.tplId == ModulePlantTrading.RiftGoldItemId;
        }
        EventManager.Instance.PostEvent(EventConfig.BAG_INFO_UPDATE);
        if (riftGold) DispatchEvent(ModulePlantTrading.PlANTING_TRADING_GOLD_UPDATE);
    }

    /// <summary>Reacts to a received item: marks it as new in the garden, points at a site that can be built, or opens a memoir.</summary>
    static void Welcome(string id, string cause)
    {
        var item = moduleTpl.GetItemTpl(id);
        if (item?.category is QMConfig.ITEM_CATEGORY_POLLEN or QMConfig.ITEM_CATEGORY_REAGENT)
            moduleGarden.SetNotice(id, 1, checkPrev: false);
        bool isStory = StoryDataManager.Instance.IsCurrentStoryPlaying();
        // During a story or under a covering window the id is only queued in awaitBuildIds.
        if (isStory || GUIManager.Instance.IsMapCovered) moduleMap.awaitBuildIds.Add(id);
        else moduleMap.CheckBuildingData(id);
        if (isStory) return;
        if (item?.logic == QMConfig.ITEM_LOGIC_MEMOIR && cause == Causes.GM) MemoirView.Show(item.memoirId);
    }

    void OnStockUpdate(RespBuildingStockUpdate news)
    {
        // Amounts replace the old ones, they aren't added. A 0 stays in the dictionary, and
        // GetStockIds filters it out.
        foreach (var line in news.change ?? []) _dictStock[line.buildingId] = line.amount;
        EventManager.Instance.PostEvent(EventConfig.BAG_INFO_UPDATE);
    }

    static void OnRewardsSync(RespSyncRewardsData push)
    {
        if (push.logEventId == QMConfig.CHANGE_TYPE_CHEST)
            BagDataManager.Instance.OnMineOutput(push.AsPlayerDropOut(BagDataManager.BOUNCING), QMConfig.MAPITEM_TYPE_ITEM, null);
    }

    static void OnStoryItems(RespCommon.RespReceiveStoryItem news)
    {
        if (news.AsPlayerDropOut() is not { } drop) return;
        BagDataManager.Instance.OnMineOutput(drop, QMConfig.MAPITEM_TYPE_ITEM, () =>
        {
            foreach (var entry in drop.ItemDrops)
                if (moduleTpl.GetItemTpl(entry.ItemId) is { isTriggerStory: not 0 } item)
                    StoryDataManager.Instance.CheckReceiveItemStory(item.id);
        });
    }
}
