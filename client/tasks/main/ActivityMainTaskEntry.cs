/*
 * Chooses the event map whose main tasks this entry offers and derives icon, news, finished and
 * claimable state, day key and tap target from it. The map is looked up anew at each read, so the
 * answers follow the player from map to map.
 */
namespace Town;

/// <summary>The main tasks of an event map: of the one that the player is on, else of the one that is open.</summary>
public sealed class ActivityMainTaskEntry : StampedEntry
{
    static TplMap? Map
    {
        get
        {
            // Without a current map the result is null, even if an open event has tasks.
            if (CurrentMap is not { } here) return null;
            if (HasTasks(here)) return here;
            return OpenEvent is { } open && HasTasks(open) ? open : null;
        }
    }

    /// <summary>
    /// Throws when no map qualifies, so this and what builds on it may be read only while IsOpen is
    /// true.
    /// </summary>
    static int MapId => Map!.id.ToInt();

    public override bool IsOpen => Map is not null;

    protected override string[]? Icon => Map!.mainTaskBtnIcon;

    public override bool HasNews => TaskDataManager.Instance.IsNewMapMainTask(MapId);

    protected override bool IsFinished => TaskDataManager.Instance.GetMainTaskList(MapId).Count == 0;

    protected override bool CanClaim => TaskDataManager.Instance.IsDoneMapMainTask(MapId);

    protected override string DayKey => $"finishActMainTask_{moduleUser.userId}_{MapId}";

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(null, EventConfig.TASK_MAP_INFO_UPDATE), (moduleTask, ModuleTask.EVENT_TASKMAP_UPDATE)];

    static bool HasTasks(TplMap map) => moduleTpl.HasTaskForMap(map.id);

    protected override bool FallsNow() => TakeOnce(ref moduleTask.isPlayFinishActivityMainTaskAni);

    protected override void OnTapped() => TaskView.Show(0, MapId);
}
