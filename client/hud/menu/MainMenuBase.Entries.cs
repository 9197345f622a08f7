/*
 * Loads the entries once, puts them into slots and folds what doesn't fit. ShowEntries runs at
 * each opening, waits for the load and subscribes to the entries' news. News only marks the menu
 * as changed; the next Redraw calls ShowEntriesAnew, which refreshes the entries, adds copies
 * where one needs several buttons, and lets FoldEvents decide who stands where. Nodes are moved
 * only when the resulting order differs from _standing.
 */
namespace Town;

// Entries of features stand in slots of the frame. Events for which the screen has no room are folded behind one button.
public partial class MainMenuBase
{
    const int MOST_EVENTS = 4, MOST_HERE = 3;

    /// <summary>How many events keep their places.
    /// The next place goes to one that the player is working on, or else one that has a gift.</summary>
    const int ALWAYS_OUT = 2;

    /// <summary>
    /// The position in this array is the part number that an entry carries.
    /// </summary>
    static readonly string[] PARTS = ["slot_gifts", "slot_running", "slot_shops"];

    public Node slot_events, slot_more_events, btn_more_events, obj_more_news;

    readonly List<MainMenuEntry> _entries = [];
    Task? _loading;
    bool _isUnfolded;

    /// <summary>The events in their current order.</summary>
    Node[] _standing = [];

    async Task ShowEntries()
    {
        btn_more_events.OnTap(() => Unfold(!_isUnfolded));
        // The task is kept, so opening the menu again awaits the same load and makes no second set
        // of entries.
        await Here(_loading ??= LoadEntries());
        // Copies have an Index above 0 and are skipped, otherwise one piece of news would be heard
        // several times when the menu opens again.
        foreach (var entry in _entries.Where(static entry => entry.Index == 0))
            foreach (var (module, name) in entry.News)
                if (module is null) Listen(name, news => Hear(entry, news));
                else Listen(module, name, (_, news) => Hear(entry, news));
        Refresh();

        void Hear(MainMenuEntry entry, object?[] news)
        {
            entry.Hear(news);
            Refresh();
        }
    }

    async Task LoadEntries()
    {
        var templates = await Task.WhenAll(MainMenuEntry.AllNames.Select(static name => AssetBundleManager.Load<Template>("layout", name)));
        // The menu may have been destroyed during the load.
        if (!this.Exists()) return;
        foreach (var made in templates.OfType<Template>().Select(template => template.Make(Node).Get<MainMenuEntry>()!)
            .OrderBy(static entry => entry.rank))
        {
            if (this is not MainMenuView && !made.IsEverywhere)
            {
                made.Node.Destroy();
                continue;
            }
            made.Node.SetParent(Node.FindDeep(made.slot), keepPlace: false);
            // Entries come in ascending rank and each negative one moves to the front, so ranks
            // -2, -1, 3 end up as -1, -2, 3.
            if (made.rank < 0) made.Node.SetAsFirst();
            Wire(made.Node, made.Tap);
            made.Node.SetActive(false);
            _entries.Add(made);
        }
    }

    void Unfold(bool isUnfolded)
    {
        _isUnfolded = isUnfolded;
        // The predicate matches presses on the button itself, whose tap already toggles the
        // overview.
        if (isUnfolded)
            HUDController.CloseOnPressOutside(slot_more_events, () => Unfold(false),
                pressed => pressed == btn_more_events || pressed.IsBelow(btn_more_events));
        else HUDController.Forget(slot_more_events);
        Refresh();
    }

    void ShowEntriesAnew()
    {
        for (int i = 0; i < _entries.Count; i++)
        {
            var entry = _entries[i];
            entry.Refresh();
            // An entry with a Count of 3 gets copy 1 inserted behind it; the loop then reaches
            // that copy, which inserts copy 2. Copies that already follow are not made again. The
            // list grows during the loop, which a foreach would not allow.
            if (entry.Index + 1 < entry.Count && _entries.ElementAtOrDefault(i + 1)?.Index != entry.Index + 1)
                _entries.Insert(i + 1, OneMore(entry));
        }
        FoldEvents();
    }

    MainMenuEntry OneMore(MainMenuEntry entry)
    {
        var copy = entry.Node.Copy(entry.Node.Parent).Get<MainMenuEntry>()!;
        copy.Index = entry.Index + 1;
        Wire(copy.Node, copy.Tap);
        return copy;
    }

    /// <summary>Moves events for which the columns have no room into the overview of folded events.</summary>
    void FoldEvents()
    {
        var events = Shown("slot_events");
        if (events.Count > MOST_EVENTS)
        {
            // Ties go to the earlier entry, since MaxBy keeps the first. If only E of A, B, C, D,
            // E is under way, the order becomes A, B, E, C, D.
            var next = events.Skip(ALWAYS_OUT).MaxBy(static entry => entry.IsUnderWay ? 2 : entry.HasNews ? 1 : 0)!;
            events.Remove(next);
            events.Insert(ALWAYS_OUT, next);
        }
        var here = Shown("slot_left");
        // The button for folded events takes up one event's place. Five events therefore leave
        // three out and fold two; four events with four entries on the left fold one of each,
        // because the button is needed anyway.
        int most = events.Count > MOST_EVENTS || here.Count > MOST_HERE ? MOST_EVENTS - 1 : MOST_EVENTS;
        MainMenuEntry[] folded = [.. here.Skip(MOST_HERE), .. events.Skip(most)];
        btn_more_events.SetActive(folded is not []);
        slot_more_events.SetActive(_isUnfolded && folded is not []);
        Node[] standing = [.. here.Concat(events).Select(static entry => entry.Node)];
        // While the overview is open, a mere change of order waits; a different number of entries
        // is still arranged at once. Closing it calls Refresh, which catches up.
        bool isReading = slot_more_events.ActiveSelf && _standing.Length == standing.Length; // nothing moves away under a finger
        if (!isReading && !_standing.SequenceEqual(standing)) Arrange(standing, here.Take(MOST_HERE), events.Take(most), folded);
        int gifts = folded.Count(static entry => entry.HasNews);
        obj_more_news.SetActive(gifts > 0);
        Node.FindDeep("lbl_more_news")!.Get<Text>()!.Value = $"{gifts}";
        Node.FindDeep("lbl_more_events")!.Get<Text>()!.Value = $"+{folded.Length}";
    }

    List<MainMenuEntry> Shown(string slot) => [.. _entries.Where(entry => entry.slot == slot && entry.IsShown)];

    void Arrange(Node[] standing, IEnumerable<MainMenuEntry> here, IEnumerable<MainMenuEntry> events, MainMenuEntry[] folded)
    {
        _standing = standing;
        foreach (var entry in here) Put(entry, Node.FindDeep("slot_left")!, isNamed: false);
        foreach (var entry in events) Put(entry, slot_events, isNamed: false);
        // Put makes its entry the last sibling, so the button has to move after the events are
        // placed.
        btn_more_events.SetAsLast();
        for (int part = 0; part < PARTS.Length; part++)
        {
            var place = Node.FindDeep(PARTS[part])!;
            // Hides a section of the overview into which nothing is folded.
            place.Parent!.SetActive(Array.Exists(folded, entry => entry.part == part));
            foreach (var entry in folded)
                if (entry.part == part) Put(entry, place, isNamed: true);
        }

        static void Put(MainMenuEntry entry, Node place, bool isNamed)
        {
            entry.Node.SetParent(place, keepPlace: false);
            entry.Node.SetAsLast();
            entry.Node.Find("lbl_name")?.SetActive(isNamed);
        }
    }

    /// <summary>The button that is on the screen in place of a folded event; null if the event itself is.</summary>
    public Node? Unfolding(Node entry) => entry.IsBelow(slot_more_events) && !slot_more_events.ActiveSelf ? btn_more_events : null;

    public override void UpdatePerSecond()
    {
        ShowSale();
        // The sale's clock above still runs, but while this is set no entry ticks or triggers a
        // redraw from here.
        if (MainMenuEntry.AreAllShown) return;
        if (_entries.Exists(static entry => entry.IsOutdated)) Refresh();
        foreach (var entry in _entries)
            if (entry.IsShown) entry.Tick();
    }
}
