namespace Town;

/// <summary>The slot machine.</summary>
public sealed class ModuleSlot : ModuleBase
{
    public const string EVENT_STATUS_UPDATE = nameof(EVENT_STATUS_UPDATE), EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_LOG_RP_UPDATE = nameof(EVENT_LOG_RP_UPDATE);

    /// <summary>Null before the player has met it.</summary>
    [Unbuilt] public RespSlot.Base? GetBaseData() => null;

    [Unbuilt] public bool CanOpenSlotView() => false;

    [Unbuilt] public bool NeedShowEntranceTips() => false;

    [Unbuilt] public bool HasUnreadLog() => false;

    [Unbuilt] public bool HasReward() => false;

    [Unbuilt] public void SelectSlotView() { }

    public const int BIGMONEY_MULTIPLIER = RespSlot.BIGMONEY_MULTIPLIER;

    /// <summary>Its screen takes every touch.</summary>
    public static bool AutoPlay;
    public static bool IsInSlot;

    /// <summary>While its reels turn, no tap counts.</summary>
    public static bool IsBlockingInput;

    [Unbuilt] public bool IsSpecialBuilding(string id) => false;

    /// <summary>How many stages so many stars make; never the one behind the last.</summary>
    public int GetBuildStageByStar(string tplId, int stars)
    {
        int[] stages = ZOZire.moduleTpl.GetSlotMachineBuildingTpl(tplId)!.starStages;
        int stage = 0;
        foreach (int threshold in stages)
            if (stars >= threshold) (stars, stage) = (stars - threshold, stage + 1);
        return Math.Min(stage, stages.Length - 1);
    }

    /// <summary>Its window may come by itself.</summary>
    [Unbuilt] public void SetWindowPopStatus(bool allowed) { }

    [Unbuilt] public void CheckDisplayWindow() { }

    [Unbuilt] public bool CheckGuideStory(bool isEnter) => false;

    /// <summary>The story that explains the machine, and whether it may be told now.</summary>
    [Unbuilt] public static string GUIDE_ID => "";

    [Unbuilt] public bool CanPlayGuideStory() => false;

    [Unbuilt] public void SlotMachineExit() { }

    [Unbuilt] public TplSlotMachine? GetActiveTpl() => null;

    [Unbuilt] public string[] GetBuildingResNames(string buildingId) => [];
}
