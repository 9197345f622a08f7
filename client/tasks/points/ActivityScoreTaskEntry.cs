namespace Town;

/// <summary>The goals that give points on an event map. On a map that is open for a while its own go first, see
/// <see cref="LimitedTaskEntry"/>.</summary>
public sealed class ActivityScoreTaskEntry : StampedEntry
{
    static TplMap? Map => CurrentMap switch
    {
        null => null,
        { type: QMConfig.MAP_TYPE_EVENT } here => GoalsOf(here) is null ? null : here,
        { type: QMConfig.MAP_TYPE_LIMIT } here when GoalsOf(here) is not null => null,
        _ => OpenEvent is { } open && moduleTpl.GetTaskScoreTplByMapId(open.id) is { } goals
            && moduleTask.GetTaskScoreData(goals.id) is not null ? open : null
    };

    /// <summary>Sub-maps share the goals of their main map.</summary>
    static string MapId => moduleTpl.GetMainMapId(Map?.id ?? "");

    public override bool IsOpen => Map is not null;

    protected override string[]? Icon => Map!.scoreTaskBtnIcon;

    public override string Info => IsFinished ? "" : UtilsFunc.I18n("ui.menu.todo");

    public override bool HasNews => Map is not null && moduleTask.HasTaskScoreReward(MapId);

    protected override bool IsFinished => moduleTask.GetFinishActivityScoreTask(MapId);

    protected override string DayKey => $"finishActScoreTask_{moduleUser.userId}_{MapId}";

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleTask, ModuleTask.EVENT_TASKSCORE_UPDATE), (moduleTask, ModuleTask.EVENT_TASKMAP_UPDATE)];

    internal static TplTaskScore? GoalsOf(TplMap map) => moduleTpl.GetTaskScoreTplByMapId(moduleTpl.GetMainMapId(map.id));

    protected override bool FallsNow() => TakeOnce(ref moduleTask.isPlayFinishActivityScoreTaskAni);

    protected override void OnTapped() => TaskActivityView.Show("");
}
