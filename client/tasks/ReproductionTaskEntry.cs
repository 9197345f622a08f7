/*
 * Menu button state for the task of the current map's copy. Map is looked up afresh at each
 * access, and its id goes to moduleTask for every state shown, so nothing is cached here.
 */
namespace Town;

/// <summary>The menu's button for the task of a copy of a map, which is what "reproduction" means here.</summary>
public sealed class ReproductionTaskEntry : StampedEntry
{
    static string Map => moduleTpl.GetMainMapIdForReproduction(moduleTpl.GetMainMapId(moduleMap.curMapId));

    public override bool IsOpen => CurrentMap is not null && moduleTask.GetReproductionTaskMainData(Map) is not null;

    public override bool HasNews => moduleTask.IsNewReproductionTask(Map);

    protected override bool IsFinished => moduleTask.FinishReproductionTask(Map);

    protected override bool CanClaim => moduleTask.CanClaimReproductionTaskReward(Map);

    /// <summary>
    /// The map id is part of the key, so each map keeps its own finishing day.
    /// </summary>
    protected override string DayKey => $"finishReproductionTask_{Map}";

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleTask, ModuleTask.EVENT_REPRODUCTION_TASK_UPDATE), (moduleTask, ModuleTask.EVENT_REPRODUCTION_TASK_SUB_UPDATE)];

    protected override void OnTapped() => ReproductionTaskView.Show(moduleMap.curMapId);
}
