namespace Town;

// What other parts of the game ask about rifts.
public partial class ModuleRift
{
    /// <inheritdoc cref="GameSettings.RiftKeySpeedUpCost"/>
    public static int KeySpeedupCost => Settings.RiftKeySpeedUpCost;

    /// <inheritdoc cref="GameSettings.RiftMapSpeedUpCost"/>
    public static int MapSpeedupCost => Settings.RiftMapSpeedUpCost;

    /// <inheritdoc cref="GameSettings.RiftBuildingId"/>
    public string entryTplId => Settings.RiftBuildingId;

    /// <summary>The level from which on there are rifts; out of reach if there is no gate.</summary>
    public static int limitLevel =>
        moduleTpl.GetMapBuildingTpl(Settings.RiftBuildingId)?.unlockLevel is [var level, ..] ? level : int.MaxValue;

    public bool isEntryBuild => entryTplId != "" && moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), entryTplId);

    /// <summary>The rift that is open; "" when there is none.</summary>
    public string mapId => _rift.mapId;

    /// <summary>The key (a kind of bottle) that opened the rift, which says what rewards wait in it.</summary>
    public string keyId => _rift.keyId;

    public TplRiftBase baseTpl => moduleTpl.GetRiftBaseTpl(1) ?? new();

    public bool entryHudVisible => _riftCanOpen;

    public bool IsRiftMap(object? sceneId) => mapId != "" && $"{sceneId}" == mapId;

    public bool IsRiftOpen() => _rift.status > RespCommon.MapRiftData.NONE;

    /// <summary>Whether the way home is built.</summary>
    public bool IsRewarded() => _rift.status > RespCommon.MapRiftData.RUNNING;

    /// <summary>Seconds until the next rift can be opened; below 0 when it already can.</summary>
    public int GetCooldownRemainTime() => IsRiftOpen() ? 0 : (int)Math.Floor(_rift.time - moduleNet.sysTime);

    /// <summary>Seconds left to build the way home and win what the key has promised; below 0 when it is too late.</summary>
    public int GetRewardRemainTime() =>
        !IsRiftOpen() || IsRewarded()
            ? 0
            : (int)Math.Floor(_rift.time + (moduleTpl.GetRiftKeyTpl(keyId)?.rewardTime ?? 0) - moduleNet.sysTime);

    // ---- the chain

    public int GetFinishedMapCount() => _rift.finishMapList?.Length ?? 0;

    /// <summary>A station of the chain: its map, if it has one, and what it is to the player.</summary>
    public (string mapId, RiftMapStatus status) GetRiftMapInfo(int index)
    {
        int finished = GetFinishedMapCount();
        if (index < finished) return (_rift.finishMapList![index].mapId, RiftMapStatus.Finished);
        if (index == finished && mapId != "" && _rift.status == RespCommon.MapRiftData.RUNNING) return (mapId, RiftMapStatus.Running);
        return ("", index == finished && _CanOpenRift() ? RiftMapStatus.ToOpen : RiftMapStatus.Locked);
    }

    /// <summary>Whether the next rift can be opened, which isn't so while the chest of a station still waits.</summary>
    bool _CanOpenRift() =>
        isEntryBuild && mapId == "" && GetCooldownRemainTime() <= 0 && baseTpl.DueStation(GetFinishedMapCount(), rewardIdx) is null;

    /// <summary>Whether the keys from the bag fit this station.</summary>
    public bool IsSpecialMap(int index) => _rift.specialMapList?.Contains(index) == true;

    public bool IsSpecialMapToOpen() => _rift.specialMapList?.Any(index => GetRiftMapInfo(index).status == RiftMapStatus.ToOpen) == true;

    public void HideEntryHud()
    {
        if (!_riftCanOpen) return;
        _riftCanOpen = false;
        DispatchEvent(EVENT_RIFT_ENTRY_HUD);
    }

    // ---- keys

    Dictionary<string, string> KeyItems =>
        _itemIdToKeyId ??= moduleTpl.items.Where(static item => item.logic == QMConfig.ITEM_LOGIC_RIFTKEY)
            .ToDictionary(static item => item.id, static item => item.keyId);

    public string GetKeyIdFromItemId(string itemId) => KeyItems.GetValueOrDefault(itemId, "");

    /// <summary>The keys in the bag, the one that came last first.</summary>
    public List<string> GetAllKeyItemIds() =>
        [.. KeyItems.Keys.Where(static id => moduleItem.CountInMainBag(id) > 0)
            .OrderByDescending(static id => moduleItem.GetGidsByTpl(id)?.LastOrDefault()?.Split('-')[^1].ToInt())];

    public List<RespCommon.RiftKeyInfo> GetRiftKeys() => [.. _keyList];

    /// <summary>The chapter map that brings room for one more key.</summary>
    public string? GetNextRiftMapId()
    {
        int Room(string id) => moduleTpl.GetMapTpl(id)?.riftKeyNum ?? 0;
        string[] maps = moduleTpl.chapterMapIds;
        int now = maps.Where(static id => moduleMap.GetMapInfo(id) is { status: not QMConfig.MAP_STATUS_LOCKED })
            .Select(Room).DefaultIfEmpty().Max();
        return Array.Find(maps, id => Room(id) > now);
    }

    // ---- what the menu has said

    static string CountdownKey => $"RiftCountdownShow_{moduleUser.userId}";

    /// <summary>Whether this was the last warning that the player got about the time of the open rift.</summary>
    public bool IsCountdownShow(int index) => mapId != "" && Preferences.GetText(CountdownKey) == $"{mapId}|{index}";

    public void SetCountdownShow(int index)
    {
        if (mapId != "") Preferences.Set(CountdownKey, $"{mapId}|{index}");
    }

    public bool NeedShowGardenRewardTips() => moduleGarden.CanClaimReward() && !_gardenRewardTipsViewed;

    public void CancelGardenRewardTips() => _gardenRewardTipsViewed |= moduleGarden.CanClaimReward();

    // ---- tasks

    public static bool IsRiftTask(object? taskId) => moduleTpl.GetTaskMainTpl(taskId) is { mapType: QMConfig.MAP_TYPE_RIFT };

    /// <summary>Whether the reward of a finished task still waits here. It would be lost with the rift.</summary>
    public bool HasRiftTaskRewards() =>
        IsRiftMap(MapManager.CurMapId)
        && TaskDataManager.Instance.GetMainTaskList(0)
            .Exists(static task => moduleTask.GetTaskMain(task.ConfigId) is { status: TaskState.DONE });
}
