/*
 * Loads the feature entries into their slots, connects them to their events and ticks them each
 * second. ShowEntries waits for LoadEntries, then subscribes each entry's Refresh and redraws the
 * menu. FoldEvents decides which of the shown events fit, going by IsShown and _isUnfolded.
 */
namespace Town;

// Entries of features stand in slots of the frame. More events than the screen has room for fold behind one button.
public partial class MainMenuView
{
    const int MOST_EVENTS = 4;

    public Node slot_events, slot_left, btn_more_events;

    readonly List<MainMenuEntry> _entries = [];
    Task? _loading;
    bool _isUnfolded;

    async Task ShowEntries()
    {
        btn_more_events.OnTap(() =>
        {
            _isUnfolded = !_isUnfolded;
            FoldEvents();
        });
        // The task is kept, so showing the menu again awaits the same load instead of making the
        // entries twice.
        await (_loading ??= LoadEntries());
        if (!this.Exists() || !isShow) return;
        foreach (var entry in _entries)
            foreach (var (module, name) in entry.News)
                if (module is null) Listen(name, _ => entry.Refresh());
                else Listen(module, name, entry.Refresh);
        Refresh();
    }

    async Task LoadEntries()
    {
        await MenuWindows.Load();
        var templates = await Task.WhenAll(MainMenuEntry.AllNames.Where(MenuWindows.HasPiece).Select(static name => AssetBundleManager.Load<Template>("layout", name)));
        if (!this.Exists()) return;
        // Templates that came back null are dropped. Sorting by rank comes before parenting,
        // because the order of adding sets the order in the slot.
        foreach (var made in templates.OfType<Template>().Select(template => template.Make(Node).Get<MainMenuEntry>()!).OrderBy(static entry => entry.rank))
        {
            made.Node.SetParent(made.slot == "slot_left" ? slot_left : slot_events, keepPlace: false);
            made.Node.SetActive(false);
            _entries.Add(made);
        }
        btn_more_events.SetAsLast();
    }

    void FoldEvents()
    {
        // Reads IsShown rather than the node's state, since folding itself switches nodes off.
        Node[] shown = [.. _entries.Where(entry => entry.slot == "slot_events" && entry.IsShown).Select(static entry => entry.Node)];
        btn_more_events.SetActive(shown.Length > MOST_EVENTS);
        // Four events all show; with five, the first three stay and the button takes the fourth
        // place.
        for (int i = 0; i < shown.Length; i++) shown[i].SetActive(_isUnfolded || shown.Length <= MOST_EVENTS || i < MOST_EVENTS - 1);
    }

    public override void UpdatePerSecond()
    {
        if (MarketDataManager.Instance.GetNeedUpdateTime() is > 0 and var start && start < TimeManager.Instance.GetServerTime())
        {
            Log.Info("refresh mainmenu for limit building");
            MarketDataManager.Instance.RefreshNewTips();
            MarketDataManager.Instance.SetNeedUpdateTime(false);
            Refresh();
        }
        WobbleTaskButton();
        ShowTimers();
        // _hideTime is int.MaxValue while no bubble is due to close.
        if (TimeManager.Instance.GetServerTime() >= _hideTime) HideBubble();
        foreach (var entry in _entries)
            if (entry.Node.Active) entry.Tick();
    }
}
