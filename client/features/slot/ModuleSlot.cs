namespace Town;

/// <summary>The slot machine.</summary>
public sealed partial class ModuleSlot : ModuleBase
{
    /// <summary>Its screen takes every touch.</summary>
    public static bool AutoPlay;
    public static bool IsInSlot;

    /// <summary>While its reels turn, no tap counts.</summary>
    public static bool IsBlockingInput;

    public const int BIGMONEY_MULTIPLIER = RespSlot.BIGMONEY_MULTIPLIER;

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
}
