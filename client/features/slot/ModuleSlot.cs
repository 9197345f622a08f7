namespace Town;

/// <summary>The slot machine.</summary>
public sealed class ModuleSlot : ModuleBase
{
    public const string EVENT_STATUS_UPDATE = nameof(EVENT_STATUS_UPDATE), EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_LOG_RP_UPDATE = nameof(EVENT_LOG_RP_UPDATE);

    public bool CanOpenSlotView() => false;

    public bool NeedShowEntranceTips() => false;

    public bool HasUnreadLog() => false;

    public bool HasReward() => false;

    public void SelectSlotView() { }

    public const int BIGMONEY_MULTIPLIER = RespSlot.BIGMONEY_MULTIPLIER;

    /// <summary>Its screen takes every touch.</summary>
    public static bool AutoPlay;
    public static bool IsInSlot;

    /// <summary>While its reels turn, no tap counts.</summary>
    public static bool IsBlockingInput;

    public bool IsSpecialBuilding(string id) => false;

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
    public void SetWindowPopStatus(bool allowed) { }

    public void CheckDisplayWindow() { }

    public bool CheckGuideStory(bool isEnter) => false;

    public void SlotMachineExit() { }

    public TplSlotMachine? GetActiveTpl() => null;

    public string[] GetBuildingResNames(string buildingId) => [];
}
