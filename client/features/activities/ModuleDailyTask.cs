namespace Town;

/// <summary>Daily tasks.</summary>
public sealed partial class ModuleDailyTask : ModuleBase
{
    public const string EVENT_TASK_UPDATE = nameof(EVENT_TASK_UPDATE);

    public bool IsDailyTaskOpen() => false;

    public bool CanClaimAnyTaskRewards() => false;

    /// <summary>Seconds until there are new ones.</summary>
    public int GetRemainTime() => 0;
}
