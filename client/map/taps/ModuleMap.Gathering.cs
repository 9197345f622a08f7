/*
 * Asks the server for what the player takes from the map and books the loot that the reply brings.
 * The methods for mining, chests, boxes and bombs follow one path: send, return false if no drop
 * comes back, then hand the loot to BagDataManager. After that come stories and analytics, where a
 * method has them. What is needed from the map records is read before the await, because the
 * object may be gone afterwards.
 */
namespace Town;

// What the player takes from the map: obstacles, chests, and whatever a bomb leaves.
public partial class ModuleMap
{
    /// <summary>
    /// True while a MapAirShipInit request is under way; a second call then returns false at once.
    /// </summary>
    public bool airShipLock;

    public async Task<bool> MapMine(object mapId, object itemId, int cost, MapManager.TriggerParams triggerParams,
        int checkCost, string? fogData)
    {
        // A cost below 1 never reaches the server.
        if (cost < 1) return false;
        var record = GetMapItem($"{itemId}"); // a push removes it before the reply is there
        var found = Found(triggerParams);
        if (await moduleNet.SendAsync(new ReqMine($"{mapId}", $"{itemId}", cost, found.traderIdList, found.interactiveTargetIdList,
                found.findItemData, found.storyId, fogData, checkCost, triggerParams.triggered_step)) is not { } drop)
            return false;

        BagDataManager.Instance.OnMineOutput(drop.AsPlayerDropOut(BagDataManager.MINED), QMConfig.MAPITEM_TYPE_ITEM, null);
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) AnnounceLater(EventConfig.PLAYER_POWER_CHANGE);
        // Stories about clearing are told only when the reply marks the object as used up. Partly
        // mined ones tell none, and a missing table or id counts as not used up.
        if (drop.outOfCost?.GetValueOrDefault($"{itemId}") == true) TellStories($"{mapId}", $"{itemId}", record?.resourceId);
        moduleAnalyze.ReportMine($"{mapId}", record);
        modulePayment.RefreshCheckCountDown();
        return true;
    }

    static void TellStories(string mapId, string itemId, string? resourceId)
    {
        StoryDataManager.Instance.CheckMineStoryById(mapId, itemId);
        // Without a record the kind is unknown, so only the story tied to this very object is
        // checked.
        if (resourceId is not null) StoryDataManager.Instance.CheckMineStory(resourceId);
    }

    /// <param name="costItemId">The key that it takes; null when it takes none.</param>
    public async Task<bool> MapChest(object mapId, object itemId, object resource_id, string? costItemId)
    {
        // Blocks a second request for the same chest while the first is waiting; another chest can
        // still be opened meanwhile.
        if (moduleNet.IsWaiting<ReqReceiveChest>(ask => ask.itemId == $"{itemId}")) return false;
        var record = GetMapItem($"{itemId}");
        if (await moduleNet.SendAsync(new ReqReceiveChest($"{mapId}", $"{itemId}", costItemId)) is not { } drop) return false;

        BagDataManager.Instance.OnMineOutput(drop.AsPlayerDropOut(BagDataManager.BOUNCING), QMConfig.MAPITEM_TYPE_ITEM, null);
        BagDataManager.Instance.OnMineOutput(drop.AsPlayerSpecialDropOut(BagDataManager.BOUNCING), QMConfig.MAPITEM_TYPE_SPECIAL_ITEM,
            null);
        // Posted after both hauls are booked, so that listeners who look in the bag find the
        // special items too.
        EventManager.Instance.PostEvent(EventConfig.EVENT_CHECK_COLLECTION_CLAIM);
        EventManager.Instance.PostEvent(EventConfig.EVENT_CHECK_SPECIAL_CLAIM);
        StoryDataManager.Instance.CheckOpenChestStoryById($"{mapId}", $"{itemId}");
        StoryDataManager.Instance.CheckOpenChestStory($"{resource_id}");
        moduleAnalyze.ReportChest($"{mapId}", record);
        return true;
    }

    /// <summary>
    /// Books a single haul and, unlike MapChest, checks no stories and reports nothing.
    /// </summary>
    public async Task<bool> OpenBuildingBox(object itemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqOpenBuildingBox(curMapId, $"{itemId}")) is not { } drop) return false;
        BagDataManager.Instance.OnMineOutput(drop.AsPlayerDropOut(BagDataManager.BOUNCING), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }

    /// <param name="tplId">The bomb's row, with <paramref name="isMini"/> that of a small one.</param>
    /// <param name="bombId">The bomb on the map, where one stands there.</param>
    /// <param name="isAd">Whether an advert paid for it.</param>
    public async Task<bool> MapBomb(object tplId, string[]? itemIds, int[] costs, MapManager.TriggerParams triggerParams, int[] checkCosts,
        string? fogData, string? bombId, bool isAd, bool isMini)
    {
        if (itemIds is not { Length: > 0 }) return false;
        // Kept for the whole call: curMapId may change during the await, but stories and reports
        // must name the map where the bomb went off.
        string mapId = curMapId;
        // In the same order as itemIds, since the two are paired by position after the reply. An
        // object without a record gives null.
        string?[] resources = [.. itemIds.Select(id => GetMapItem(id)?.resourceId)];
        // The guild mine decides first, even for a small bomb. Otherwise the type comes from the
        // bomb's row, or is 0 if there is none.
        int bombType = IsGuildMineMap() ? QMConfig.BOMB_TYPE_GUILDMINE
            : isMini ? QMConfig.BOMB_TYPE_MINI
            : moduleTpl.GetBombTpl(tplId)?.type ?? 0;
        var found = Found(triggerParams);
        var drop = await moduleNet.SendAsync(new ReqBomb(mapId, bombType, itemIds, costs, found.traderIdList,
            found.interactiveTargetIdList, found.findItemData, fogData ?? "", bombId ?? "", isAd, found.storyId,
            Now, checkCosts, triggerParams.triggered_step));
        if (drop is null) return false;

        BagDataManager.Instance.OnMineOutput(drop.AsPlayerDropOut(BagDataManager.MINED), QMConfig.MAPITEM_TYPE_ITEM, null);
        // Each object is judged alone: if a bomb hits three and only the second is marked as used
        // up, only the second tells its stories.
        foreach (var (id, resource) in itemIds.Zip(resources))
            if (drop.outOfCost?.GetValueOrDefault(id) == true) TellStories(mapId, id, resource);
        // tplId names the row of a small bomb here, so it isn't looked up among the others, and
        // nothing is reported.
        if (isMini) return true;
        if (moduleTpl.GetBombTpl(tplId) is { costType: QMConfig.MAPITEM_TYPE_FINANCE, costId: QMConfig.PRICE_TYPE_SUPERMONEY } bought)
            moduleAnalyze.ItemBuy(bought.name, 1, bought.costNum);
        moduleAnalyze.ReportBombUse(mapId, $"{tplId}");
        return true;
    }

    /// <summary>Lets the balloon come down on a cell.</summary>
    public async Task<bool> MapAirShipInit(int posId)
    {
        if (airShipLock) return false;
        // The await stands inside the using block, so the lock holds until the reply has come, and
        // is let go even if sending throws.
        using (Meanwhile.On(on => airShipLock = on)) return await moduleNet.SendAsync(new ReqAirShipInit(curMapId, posId));
    }

    // ---- resources that grow back

    /// <param name="type">"item" for speed-up items, empty for gems.</param>
    public async Task<bool> SpeedUpResource(object itemId, string type, int itemNum)
    {
        // One request per resource at a time, so an impatient second tap doesn't pay twice. The
        // prices on the HUD are refreshed only after success.
        if (moduleNet.IsWaiting<ReqSpeedUpResource>(ask => ask.itemId == $"{itemId}")
                || !await moduleNet.SendAsync(new ReqSpeedUpResource(curMapId, $"{itemId}", type, itemNum)))
            return false;
        DispatchEvent(EVENT_REFRESH_HUD_COST);
        return true;
    }

    /// <summary>How many gems it costs to have a resource back at once that still needs this many seconds.</summary>
    public int GetResourceGrowSpeedUpNeed(int remainTime, string tplId) =>
        moduleTpl.GetMapResourceTpl(tplId) is { } row ? Regrowth.GemsFor(row, remainTime, Settings.ResGrowSpeedUpRatio) : 9999;
}
