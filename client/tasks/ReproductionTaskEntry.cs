namespace Town;

/// <summary>The menu's button for the task of a copy of a map, which is what "reproduction" means here.</summary>
public sealed class ReproductionTaskEntry : StampedEntry
{
    static string Map => ZOZire.moduleTpl.GetMainMapIdForReproduction(ZOZire.moduleTpl.GetMainMapId(ZOZire.moduleMap.curMapId));

    public override bool IsOpen => CurrentMap is not null && Tasks.GetReproductionTaskMainData(Map) is not null;

    public override bool HasNews => Tasks.IsNewReproductionTask(Map);

    protected override bool IsFinished => Tasks.FinishReproductionTask(Map);

    protected override bool CanClaim => Tasks.CanClaimReproductionTaskReward(Map);

    protected override string DayKey => $"finishReproductionTask_{Map}";

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(Tasks, ModuleTask.EVENT_REPRODUCTION_TASK_UPDATE), (Tasks, ModuleTask.EVENT_REPRODUCTION_TASK_SUB_UPDATE)];

    protected override void OnTapped() => ReproductionTaskView.Show(ZOZire.moduleMap.curMapId);
}
