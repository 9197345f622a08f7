namespace Town;

/// <summary>Maps that open for a while.</summary>
public sealed partial class ModuleRift : ModuleBase
{
    public const string EVENT_RIFT_UPDATE = nameof(EVENT_RIFT_UPDATE), EVENT_RIFT_SHOP_HUD = nameof(EVENT_RIFT_SHOP_HUD);

    /// <summary>The shop has something new.</summary>
    [Unbuilt] public bool shopRedPointVisible => false;

    /// <summary>What opened the present rift: it says which rewards wait in it.</summary>
    [Unbuilt] public string keyId => "";

    /// <summary>The rift that is open; "" when there is none.</summary>
    public string mapId = "";

    /// <summary>Until when its reward can be claimed; 0 when there is none or it was claimed.</summary>
    public int rewardEndTime;

    /// <summary>Seconds left to claim it.</summary>
    public int GetRewardRemainTime() => TimeManager.Instance.GetRemainTime(rewardEndTime);

    static string CountdownKey => $"RiftCountdownShow_{ZOZire.moduleUser.userId}";

    /// <summary>Whether the player was told that the time of this rift runs out. Only the last time counts.</summary>
    public bool IsCountdownShow(int index) => mapId != "" && Preferences.GetText(CountdownKey) == $"{mapId}|{index}";

    public void SetCountdownShow(int index)
    {
        if (mapId != "") Preferences.Set(CountdownKey, $"{mapId}|{index}");
    }

    /// <summary>What the player spent in the rift's shop since it was filled last.</summary>
    [Unbuilt] public int shopCost => 0;

    /// <summary>Whether the player has not looked at an event yet.</summary>
    [Unbuilt] public bool GetRiftEventNew(string eventId) => false;

    /// <summary>0 while the chain isn't complete, 1 while its reward waits, 2 when it was taken.</summary>
    [Unbuilt] public int GetChainEventRewardStatus(string typeId) => 0;

    /// <summary>The first players to reach a milestone.</summary>
    [Unbuilt] public RespCommon.RespRiftTopFinishPlayerData[]? GetRiftMilestoneTopPlayerData(int chapter) => null;

    [Unbuilt] public bool CanClaimRiftFirstFinishReward(int chapter) => false;

    [Unbuilt] public bool IsRiftMap(object? mapId) => false;

    /// <summary>The building through which one goes in.</summary>
    [Unbuilt] public string entryTplId => "";

    /// <summary>Whether something that orders of a kind count still stands in the open rift.</summary>
    [Unbuilt] public bool FindResByOrderType(int orderType, RespFindResourcesAllMap found) => false;

    public static bool IsRiftTask(object? taskId) => ZOZire.moduleTpl.GetTaskMainTpl(taskId) is { mapType: QMConfig.MAP_TYPE_RIFT };

    /// <summary>Takes on the task that something on a map offers.</summary>
    public Task<bool> OpenTaskMain(string mapId, string itemId, string taskMainId) =>
        ZOZire.moduleNet.SendOnceAsync(new { op = "openTaskMain", mapId, itemId, taskMainId });

    [Unbuilt] public string GetMapFilePath() => "";

    [Unbuilt] public bool HasEventId(int itemId) => false;

    [Unbuilt] public bool CheckRiftExclusive() => false;

    [Unbuilt] public bool TriggerNextStory() => false;

    [Unbuilt] public void TriggerStory(List<int> events) { }

    public static int limitLevel => int.MaxValue;

    [Unbuilt] public bool isEntryBuild => false;

    [Unbuilt] public void HideEntryHud() { }

    [Unbuilt] public bool NeedShowGardenRewardTips() => false;

    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNum)
    {
        (dictFrom, dictNum) = ([], []);
        return false;
    }

    [Unbuilt] public bool HasExclusiveRewards() => false;

    [Unbuilt] public void GetExclusiveRewards() { }

    /// <summary>The story of one of its events, whose state it keeps.</summary>
    [Unbuilt] public bool IsRiftStoryId(string storyId) => false;

    [Unbuilt] public void SetStoryStatus(string storyId, int status) { }

    /// <summary>A story that takes place on one of its maps.</summary>
    public static bool IsRiftMapStory(string storyId) => ZOZire.moduleTpl.GetMapTpl(ZOZire.moduleTpl.GetStoryTpl(storyId)?.mapId) is { type: QMConfig.MAP_TYPE_RIFT };
}
