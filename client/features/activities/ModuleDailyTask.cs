namespace Town;

/// <summary>Daily tasks.</summary>
public sealed partial class ModuleDailyTask : ModuleBase
{
    public const string EVENT_TASK_UPDATE = nameof(EVENT_TASK_UPDATE);

    [Unbuilt] public bool IsDailyTaskOpen() => false;

    [Unbuilt] public bool CanClaimAnyTaskRewards() => false;

    /// <summary>Seconds until there are new ones.</summary>
    [Unbuilt] public int GetRemainTime() => 0;
}
