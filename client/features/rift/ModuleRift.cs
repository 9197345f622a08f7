namespace Town;

/// <summary>Maps that open for a while.</summary>
public sealed partial class ModuleRift : ModuleBase
{
    public const string EVENT_RIFT_UPDATE = nameof(EVENT_RIFT_UPDATE);

    /// <summary>What opened the present rift: it says which rewards wait in it.</summary>
    public string keyId => "";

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
    public int shopCost => 0;

    /// <summary>Whether the player has not looked at an event yet.</summary>
    public bool GetRiftEventNew(string eventId) => false;

    /// <summary>0 while the chain isn't complete, 1 while its reward waits, 2 when it was taken.</summary>
    public int GetChainEventRewardStatus(string typeId) => 0;

    /// <summary>The first players to reach a milestone.</summary>
    public RespCommon.RespRiftTopFinishPlayerData[]? GetRiftMilestoneTopPlayerData(int chapter) => null;

    public bool CanClaimRiftFirstFinishReward(int chapter) => false;

    public bool IsRiftMap(object? mapId) => false;

    public string GetMapFilePath() => "";

    public bool HasEventId(int itemId) => false;

    public bool CheckRiftExclusive() => false;

    public bool TriggerNextStory() => false;

    public void TriggerStory(List<int> events) { }

    public static int limitLevel => int.MaxValue;

    public bool isEntryBuild => false;

    public void HideEntryHud() { }

    public bool NeedShowGardenRewardTips() => false;

    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNum)
    {
        (dictFrom, dictNum) = ([], []);
        return false;
    }

    public bool HasExclusiveRewards() => false;

    public void GetExclusiveRewards() { }
}
