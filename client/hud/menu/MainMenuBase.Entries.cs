namespace Town;

// Entries of features stand in slots of the frame. More events than the screen has room for fold behind one button.
public partial class MainMenuBase
{
    const int MOST_EVENTS = 4;

    /// <summary>Most at once in a row of those that unfold.</summary>
    const int ACROSS = 5;

    public Node slot_events, slot_more_events, btn_more_events, obj_more_news;

    readonly List<MainMenuEntry> _entries = [];
    Task? _loading;
    bool _isUnfolded;

    /// <summary>The events as they stand now.</summary>
    Node[] _standing = [];

    async Task ShowEntries()
    {
        btn_more_events.OnTap(() => Unfold(!_isUnfolded));
        await (_loading ??= LoadEntries());
        if (!isShow) return;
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
        await MenuWindows.Load();
        var templates = await Task.WhenAll(MainMenuEntry.AllNames.Where(MenuWindows.HasPiece).Select(static name => AssetBundleManager.Load<Template>("layout", name)));
        if (!this.Exists()) return;
        foreach (var made in templates.OfType<Template>().Select(template => template.Make(Node).Get<MainMenuEntry>()!).OrderBy(static entry => entry.rank))
        {
            if (this is not MainMenuView && !made.IsEverywhere)
            {
                made.Node.Destroy();
                continue;
            }
            made.Node.SetParent(Node.FindDeep(made.slot), keepPlace: false);
            if (made.rank < 0) made.Node.SetAsFirst();
            Wire(made.Node, made.Tap);
            made.Node.SetActive(false);
            _entries.Add(made);
        }
    }

    void Unfold(bool isUnfolded)
    {
        _isUnfolded = isUnfolded;
        Refresh();
    }

    void ShowEntriesAnew()
    {
        for (int i = 0; i < _entries.Count; i++)
        {
            var entry = _entries[i];
            entry.Refresh();
            if (entry.Index + 1 < entry.Count && _entries.ElementAtOrDefault(i + 1)?.Index != entry.Index + 1) _entries.Insert(i + 1, OneMore(entry));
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

    /// <summary>What the column has no room for unfolds beside it.</summary>
    void FoldEvents()
    {
        Node[] shown = [.. _entries.Where(static entry => entry.slot == "slot_events" && entry.IsShown).Select(static entry => entry.Node)];
        int most = shown.Length > MOST_EVENTS ? MOST_EVENTS - 1 : MOST_EVENTS;
        btn_more_events.SetActive(shown.Length > most);
        slot_more_events.SetActive(_isUnfolded && shown.Length > most);
        if (!_standing.SequenceEqual(shown)) Arrange(shown, most);
        obj_more_news.SetActive(_entries.Exists(entry => entry.Node.Parent == slot_more_events && entry.IsShown && entry.HasNews));
    }

    void Arrange(Node[] shown, int most)
    {
        _standing = shown;
        for (int i = 0; i < shown.Length; i++)
        {
            shown[i].SetParent(i < most ? slot_events : slot_more_events, keepPlace: false);
            shown[i].SetAsLast();
        }
        btn_more_events.SetAsLast();
        slot_more_events.Get<LayoutGroup>()!.Columns = Math.Clamp(shown.Length - most, 1, ACROSS);
    }

    /// <summary>What stands on the screen in the place of a folded event; null when that itself does.</summary>
    public Node? Unfolding(Node entry) => entry.IsBelow(slot_more_events) && !slot_more_events.ActiveSelf ? btn_more_events : null;

    public override void UpdatePerSecond()
    {
        ShowSale();
        if (MainMenuEntry.AreAllShown) return;
        if (_entries.Exists(static entry => entry.HasExpired)) Refresh();
        foreach (var entry in _entries)
            if (entry.IsShown) entry.Tick();
    }
}
