namespace Town;

/// <summary>The goals that give points on a map that is open for a while.</summary>
public sealed class LimitedTaskEntry : MainMenuButton
{
    static TplMap? CurrentMap => moduleTpl.GetMapTpl(moduleMap.curMapId);

    public override bool IsOpen =>
        CurrentMap is { type: QMConfig.MAP_TYPE_LIMIT } map && ActivityScoreTaskEntry.GoalsOf(map) is not null;

    protected override string[]? Icon => CurrentMap!.scoreTaskBtnIcon;

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleTask, ModuleTask.EVENT_TASKMAP_UPDATE)];

    protected override void OnTapped() => TaskActivityView.RealShow(moduleMap.curMapId.ToInt());
}
