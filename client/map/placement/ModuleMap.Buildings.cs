namespace Town;

// What the player does with buildings: placing, moving, raising, storing, selling, changing.
public partial class ModuleMap
{
    /// <summary>While the player puts up one building after another: the way from one to the next, and where the last one stands.
    /// (0, 0) means that there is none yet.</summary>
    public Vector2i offsetPos, lastSetPos;

    readonly Dictionary<string, string> _dictPackUpOrSellBuilding = [];
    readonly Dictionary<int, bool> _isOperatingBuilding = [];
    readonly Dictionary<string, bool> _dictHomeMapBuildingExists = [];

    void ForgetOrders()
    {
        _dictPackUpOrSellBuilding.Clear();
        _isOperatingBuilding.Clear();
    }

    /// <summary>Places a building from the stock. If there is none and it costs gems, one is bought at the same time.</summary>
    public async Task<bool> BuildCreate(int posId, object resourceId, int style)
    {
        var bought = moduleItem.GetStockCount(resourceId) == 0
            && moduleTpl.GetMapBuildingTpl(resourceId) is { priceType: QMConfig.PRICE_TYPE_SUPERMONEY } row ? row : null;
        bool autoBuy = bought is not null;
        var before = Standing();
        if (!await moduleNet.SendAsync(new ReqBuild(curMapId, posId, $"{resourceId}", style, autoBuy))) return false;
        if (bought is not null) moduleAnalyze.ItemBuy(bought.name, 1, bought.price[0]);
        foreach (string id in Standing().Except(before))
        {
            moduleAnalyze.ReportBuildCreate(curMapId, GetMapItem(id));
            // It has no stages.
            if (GetMapItem(id) is { IsFinished: true })
                StoryDataManager.Instance.CheckBuiltStories(id.ToInt(), $"{resourceId}".ToInt(), Construction.FINISHED);
            else moduleView.ShowStaticTipsWithId("ui.site.waits", HUDController.NEWS);
        }
        AnnounceLater(EventConfig.PLAYER_MONEY_CHANGE);
        return true;

        List<string> Standing() => GetItemIdsByRerouceId($"{resourceId}", QMConfig.MAPITEM_TYPE_BUILD);
    }

    public async Task<bool> BuildMove(int posId, object itemId, int style) =>
        await moduleNet.SendAsync(new ReqMove(curMapId, posId, $"{itemId}", style));

    public async Task<bool> BuildPackup(object itemId)
    {
        var record = GetMapItem($"{itemId}"); // a push removes it before the reply is there
        if (!await GiveAway(new ReqPackUp(curMapId, $"{itemId}"), $"{itemId}")) return false;
        SoundManager.Instance.PlayEffect("crate");
        MapManager.Instance.DeleteMapGameObject($"{itemId}".ToInt(), now: true);
        moduleAnalyze.ReportBuildPackup(curMapId, record);
        return true;
    }

    public async Task<bool> BuildSell(object itemId)
    {
        var record = GetMapItem($"{itemId}");
        if (!await GiveAway(new ReqSellBuilding(curMapId, $"{itemId}"), $"{itemId}")) return false;
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
        moduleAnalyze.ReportBuildSell(curMapId, record);
        return true;
    }

    /// <summary>After a failure the building stays locked until the map is entered again:
    /// nobody knows whether it is still the player's.</summary>
    async Task<bool> GiveAway(Request request, string itemId)
    {
        if (!_dictPackUpOrSellBuilding.TryAdd(itemId, itemId) || !await moduleNet.SendAsync(request)) return false;
        _dictPackUpOrSellBuilding.Remove(itemId);
        return true;
    }

    /// <summary>Whether a building is neither being stored nor sold.</summary>
    public bool CheckPackUpOrSellBuild(string itemId) => !_dictPackUpOrSellBuilding.ContainsKey(itemId);

    /// <summary>Seconds in which the player sees what has been built.</summary>
    const float FANFARE = 0.7f;

    /// <summary>Finishes the current stage of a building, or a part of one.</summary>
    /// <param name="status">The stage.</param>
    /// <param name="callback">Runs when the reward has been shown; never for a part.</param>
    public async Task<bool> BuildUpgrade(object itemId, int resourceId, int status, MapManager.TriggerParams triggerParams,
        string? fogData, Action? callback)
    {
        int globalId = $"{itemId}".ToInt();
        if (MapManager.IsPartition(globalId))
            return await moduleNet.DoOnceAsync(new ReqUpgradePartition(curMapId, $"{MapManager.GetItemId(globalId)}",
                MapManager.GetPartitionId(globalId))) is not null;

        var record = GetMapItem($"{itemId}");
        var found = Found(triggerParams);
        if (await moduleNet.DoOnceAsync(new ReqUpgrade(curMapId, $"{itemId}", status, found.traderIdList,
                found.interactiveTargetIdList, found.findItemData, found.storyId, fogData)) is not { } reply)
            return false;

        if (record is not null && reply.itemDrop is { } drops && StageRewards(drops, resourceId, status) is { Count: > 0 } rewards)
            ClaimRewardsView.Show(rewards, show_mask: true, callback, QMConfig.MAPITEM_TYPE_ITEM, delay: FANFARE);
        else callback?.Invoke();
        DispatchEvent(EVENT_BUILDING_UPGRADE, $"{itemId}");
        moduleAnalyze.ReportBuildUpgrade(curMapId, record);
        return true;
    }

    /// <summary>The rewards of a stage. One that gives no things gives experience.</summary>
    static List<Player.StructIDNum> StageRewards(RespCommon.DropInfo[] drops, int resourceId, int status)
    {
        if (drops.Length > 0) return [.. drops.Select(RewardReplies.AsPlayerStructIDNum)];
        int exp = MapBuildingConfig.GetRow(resourceId)?.GetRewards(MapManager.CurMapId).ElementAtOrDefault(status - 1) ?? 0;
        return exp > 0 ? [new() { ItemId = QMConvert.ConvertRewardStrToConfigItemId(QMConfig.MAPITEM_TYPE_EXP, ""), ItemNum = exp }] : [];
    }

    // ---- buildings that turn into others

    public Task<bool> UpgradeTurnableBuilding(object itemId) => moduleNet.SendAsync(new ReqUpgradeTurnableBuilding(curMapId, $"{itemId}"));

    public Task<bool> TurnBuilding(object itemId) => moduleNet.SendAsync(new ReqTurnBuilding(curMapId, $"{itemId}"));

    public Task<bool> MapBuildingChange(BaseGameObjectData data, bool autoBuy) =>
        moduleNet.SendOnceAsync(new ReqMapBuildingChange(curMapId, data.id, data.logic_pos.x, data.logic_pos.y, autoBuy));

    // ---- what stands at home

    public async Task<bool> CheckPlayerOwnsBuilding(string[] buildingIds)
    {
        if (await moduleNet.SendOnceAsync(new ReqCheckPlayerOwnsBuilding(buildingIds)) is not { } reply) return false;
        foreach (string id in buildingIds) _dictHomeMapBuildingExists[id] = reply.data?.GetValueOrDefault(id) ?? false;
        return true;
    }

    public bool HasBuildingInHomeMap(string buildId) => _dictHomeMapBuildingExists.GetValueOrDefault(buildId);

    public bool HasHomeMapBuildingData(string buildId) => _dictHomeMapBuildingExists.ContainsKey(buildId);

    // ---- what takes several steps, such as a turn of the chess stones

    public bool IsOperatingBuilding(BuildType type) => _isOperatingBuilding.GetValueOrDefault((int)type);

    public void StartOperatingBuilding(BuildType type) => _isOperatingBuilding[(int)type] = true;

    public void EndOperatingBuilding(BuildType type) => _isOperatingBuilding[(int)type] = false;

    /// <summary>What can be made in a building of one product at a time.</summary>
    public List<TplCompose> GetComposeListByBuildingId(object buildingId) =>
        moduleTpl.GetMapBuildingTpl($"{buildingId}") is { logic: QMConfig.LOGIC_TYPE_COMPOSESINGLE or QMConfig.LOGIC_TYPE_INCUBATOR } row
            ? [.. row.composeItemIds.Select(moduleTpl.GetComposeTplByOutput).OfType<TplCompose>()]
            : [];
}
