namespace Town;

// What the player does, from using a key to the way home. The new state comes by push, before the reply.
public partial class ModuleRift
{
    RespCommon.ItemInfo[]? _exclusiveItems;
    Player.DropOut? _exclusiveRewards;

    public Task<bool> OpenMapByKey(int index) => Open(new ReqOpenMapRiftByKey(index));

    public Task<bool> OpenMapByItem(string itemId) => Open(new ReqOpenMapRiftByItem(itemId));

    /// <summary>Opens a rift. What is left of earlier ones on the disk is deleted first.</summary>
    async Task<bool> Open(Request<RespOpenMapRift> request)
    {
        if (moduleNet.IsWaiting(request)) return false;
        _DeleteRiftCache();
        _drawn = default;
        var reply = await moduleNet.DoOnceAsync(request);
        if (reply?.mapId is { } opened) PersonalLayouts.ForgetPlace(opened);
        _riftReport = null;
        return reply is not null;
    }

    public Task<bool> DeleteKey(int index) => moduleNet.SendOnceAsync(new ReqResetMapRiftKey(index));

    public Task<bool> SpeedupKey(int index) => moduleNet.SendOnceAsync(new ReqSpeedMapRiftKey(index));

    public Task<bool> SpeedupMap() => moduleNet.SendOnceAsync(new ReqSpeedMapRift());

    public static void MapRiftResetCache() => moduleNet.Send(new ReqMapRiftResetCache());

    public void EnterMap() => moduleMap.SwitchMap(mapId, force: false);

    /// <summary>Takes on the task that something on a map offers.</summary>
    public Task<bool> OpenTaskMain(string mapId, string itemId, string taskMainId) =>
        moduleNet.SendOnceAsync(new ReqOpenTaskMain(mapId, itemId, taskMainId));

    /// <summary>Closes the rift. Items that exist only in it turn into something that lasts.</summary>
    public async Task<bool> CloseMap()
    {
        if (await moduleNet.DoOnceAsync(new ReqCloseMapRift()) is not { } reply) return false;
        _exclusiveItems = reply.itemList;
        _exclusiveRewards = reply.rewards?.AsPlayerDropOut();
        ForgetEvents();
        StoryDataManager.Instance.RemoveRiftStoryData();
        moduleStory.RemoveRiftStoryData();
        _dictItemEvent = [];
        TaskDataManager.Instance.ClearRiftNewTask();
        moduleTask.ClearRiftTasks();
        return true;
    }

    // ---- what is left of a rift

    public bool HasExclusiveRewards() => _exclusiveRewards is { ItemDrops.Count: > 0 };

    public bool CheckRiftExclusive()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || moduleOtherUser.Viewing || GUIManager.Instance.HasViewOpenExceptMainMenu())
            return false;
        if (_exclusiveItems is not { Length: > 0 } || !HasExclusiveRewards()) return false;
        MapExclusiveItemView.Show("");
        return true;
    }

    /// <summary>Says which items turn into which reward, and how many of it, both by "type|id" of the reward.</summary>
    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNums)
    {
        var groups = (_exclusiveItems ?? []).Select(static item => (Item: item, Row: moduleTpl.GetRiftExclusiveItemTpl(item.itemId)))
            .Where(static one => one.Row is not null).GroupBy(static one => $"{one.Row!.rewardType}|{one.Row.rewardId}").ToArray();
        dictFrom = groups.ToDictionary(static same => same.Key, static same => same.Select(static one => one.Item.itemId).ToList());
        dictNums = groups.ToDictionary(static same => same.Key, static same => same.Sum(static one => one.Row!.rewardNum * one.Item.count));
        return _exclusiveItems is { Length: > 0 };
    }

    public void GetExclusiveRewards()
    {
        if (HasExclusiveRewards()) BagDataManager.Instance.OnMineOutput(_exclusiveRewards, QMConfig.MAPITEM_TYPE_ITEM, null);
        _exclusiveItems = null;
        _exclusiveRewards = null;
    }
}
