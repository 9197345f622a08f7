namespace Town;

// What was found during a run, and what of it comes home. It is kept until the player has chosen and the server has confirmed it.
public sealed partial class ModuleGuildMine
{
    /// <summary>Kinds of items: what the player may keep, and what turns into something else at home.</summary>
    public const string FIND = QMConfig.ITEM_TYPE_ACTIVITY, CONSUMABLE = QMConfig.ITEM_TYPE_CONSUME;

    /// <summary>Chosen stacks, in the order in which they were chosen.</summary>
    readonly List<string> _recoveryItems = [];

    readonly List<RespCommon.ItemInfo> _exclusiveItems = [];

    void ForgetFinds()
    {
        _recoveryItems.Clear();
        _exclusiveItems.Clear();
    }

    // ---- the choice

    public List<string> GetRecoveryList() => _recoveryItems;

    public void ClearRecoveryList() => _recoveryItems.Clear();

    public void AddRecoveryList(string gId)
    {
        if (!_recoveryItems.Contains(gId)) _recoveryItems.Add(gId);
    }

    public void RemoveRecoveryList(string gId) => _recoveryItems.Remove(gId);

    /// <summary>Chooses the first stacks of a list, in which the best come first.</summary>
    public void AutoSelectRecovery(int itemNum, IEnumerable<string> list)
    {
        _recoveryItems.Clear();
        _recoveryItems.AddRange(list.Take(itemNum));
    }

    /// <summary>The same at the end of a run, for as much as may be taken home.</summary>
    public void FinalAutoSelectRecovery(int itemNum, IEnumerable<string> list) => AutoSelectRecovery(itemNum, list);

    // ---- on the way: the chute

    /// <summary>Sends home what was chosen, which raises the danger level.</summary>
    public async Task<bool> GuildMineRecovery(string mapId, string itemId)
    {
        bool isSent = await moduleNet.SendOnceAsync(new ReqGuildMineRecovery(mapId, itemId, _recoveryItems.ToArray()));
        _recoveryItems.Clear();
        return isSent;
    }

    // ---- in the morning

    bool IsAtBed => moduleTpl.GetMapTpl(moduleMap.curMapId) is { type: QMConfig.MAP_TYPE_GUILDMINE_ENTER };

    /// <summary>Lets the player choose what to keep. Returns false if nothing is waiting.</summary>
    /// <param name="isAsked">Whether the player has asked for it: then it opens at once, otherwise as soon as nothing else is in the
    /// way.</param>
    public bool BringHome(bool isAsked = false)
    {
        if (!IsWaiting()) return false;
        if (isAsked) Choose();
        else GUIManager.Instance.WhenFree(Choose).Forget();
        return true;

        void Choose()
        {
            if (!IsWaiting()) return;
            if (moduleItem.GetGuildMineItemList(FIND, sort: false) is { Count: > 0 }) GuildMineSelectRecycleView.Show();
            else ShowExclusiveView().Forget();
        }

        bool IsWaiting() => IsAtBed && _baseData is { recoverySign: not 0 };
    }

    /// <summary>Hands in what was chosen. Everything else in that bag is gone then, so only the player may decide about it.</summary>
    public async Task<bool> GuildMineRecoveryItem()
    {
        var reply = await moduleNet.SendOnceAsync(new ReqGuildMineRecoveryItem(_recoveryItems.ToArray()));
        if (reply is null && _baseData is not { recoverySign: 0 }) return false; // otherwise only the answer got lost
        if (_baseData is { } data) data.recoverySign = 0;
        ForgetFinds();
        if (reply is { rewards: not null }) BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }

    /// <summary>Shows what turns into something else or, if there is nothing left of that, the report of the run.</summary>
    public async Task ShowExclusiveView()
    {
        AddExclusiveItem();
        if (GetExclusiveShowData(out _, out _)) GuildMineExclusiveItemView.Show();
        else if (_baseData is not { recoverySign: not 0 } || await GuildMineRecoveryItem())
            await GUIManager.Instance.WhenFree(() => GuildMineGetStatisticsData().Forget());
    }

    public void AddExclusiveItem()
    {
        _exclusiveItems.Clear();
        foreach (string id in moduleItem.GetItemIdListByPosition(Bags.Dream) ?? [])
            if (moduleTpl.GetItemTpl(id) is { type: CONSUMABLE }
                    && moduleItem.GetItemCount(id, QMConfig.BAG_TYPE_FORCE_GUILDMINE) is > 0 and var count)
                _exclusiveItems.Add(new() { itemId = id, count = count });
    }

    public List<RespCommon.ItemInfo> GetExclusiveItems() => _exclusiveItems;

    /// <summary>Finds out what turns into something else, and into what. Returns false if there is nothing of that kind.</summary>
    /// <param name="dictNums">How many the player gets, by kind and id.</param>
    public bool GetExclusiveShowData(out List<string> dictFrom, out Dictionary<string, int> dictNums)
    {
        dictFrom = [];
        dictNums = [];
        foreach (var item in _exclusiveItems)
        {
            if (moduleTpl.GetGuildMineExclusiveItemTpl(item.itemId) is not { } row) continue;
            string key = $"{row.rewardType}|{row.rewardId}";
            dictFrom.Add(item.itemId);
            dictNums[key] = dictNums.GetValueOrDefault(key) + item.count * row.rewardNum;
        }
        return dictFrom is not [];
    }
}
