namespace Town;

// A new level may open five features at once. They come one after the other, each with a sentence, and only while nothing else speaks.
public partial class MainMenuView
{
    const string MET = "menuMet";
    const float READ = 6, GLANCE = 1.5f, REST = 4;

    /// <summary>Hangs at the entry that is being introduced, and opens towards the middle of the screen.</summary>
    public Node tip_entry, tip_side, tip_words;
    public Text lbl_entry;

    MainMenuEntry? _newcomer;
    double _toldSince, _nextTurn;

    /// <summary>Names of the entries that the player knows. A player with an older town knows all that are open there.</summary>
    string _met = "";
    bool _isFirstLook, _someoneWaits;

    bool CanIntroduce => !HasOtherVoice && !GuideArrow.IsLeading && !btn_activity_bubble.Node.Active;

    void BeginToLook()
    {
        _met = UtilsFunc.GetString(MET);
        (_isFirstLook, _someoneWaits) = (_met == "", false);
    }

    protected override bool HasItsTurn(MainMenuEntry entry)
    {
        if (entry.lesson == "" || entry.Index > 0) return true;
        if (_isFirstLook) Remember(entry.IsOpen ? entry : null);
        if (!entry.IsOpen || entry == _newcomer || _met.Contains(NameOf(entry))) return true;
        _someoneWaits = true;
        if (_newcomer is not null || Clock.Time < _nextTurn || !CanIntroduce) return false;
        _newcomer = entry;
        return true;
    }

    static string NameOf(MainMenuEntry? entry) => $" {entry?.GetType().Name} ";

    void Remember(MainMenuEntry? entry) => UtilsFunc.SetString(MET, _met += NameOf(entry));

    void GoOnIntroducing()
    {
        if (_newcomer is null)
        {
            if (_someoneWaits) Refresh();
        }
        else if (!tip_entry.ActiveSelf)
        {
            if (!_newcomer.IsShown) _newcomer = null; // this map has no place for it: its turn comes elsewhere
            else if (CanIntroduce) Introduce(_newcomer);
        }
        else if (!CanIntroduce || Clock.Time >= _toldSince + READ) EndLesson();
    }

    [Sample("entry-new")]
    static void ShowSample()
    {
        var menu = (MainMenuView)ZOZire.moduleView.GetLayout(LayoutType.MainMenuView)!;
        menu.Introduce(menu._newcomer = menu.Node.All<MainMenuEntry>()
            .First(static entry => entry is { IsShown: true, lesson: not "", slot: "slot_events" }));
    }

    void Introduce(MainMenuEntry entry)
    {
        _toldSince = Clock.Time;
        lbl_entry.Value = UtilsFunc.I18n(entry.lesson);
        tip_entry.SetActive(true);
        PlaceLesson();
        tip_entry.Grow();
    }

    void PlaceLesson()
    {
        if (_newcomer is not { } entry || !tip_entry.ActiveSelf) return;
        Layouts.Run();
        var place = Unfolding(entry.Node) ?? entry.Node;
        var (min, max) = place.Rect.Area;
        tip_entry.Position = place.ToWorld(new((min + max) / 2, 0));
        tip_side.LocalScale = tip_words.LocalScale = new(tip_entry.Position.X <= 0 ? 1 : -1, 1, 1);
        tip_words.Parent!.KeepOnScreen();
    }

    /// <summary>Ends the introduction. If it was gone before anybody could read it, it comes once more later.</summary>
    void EndLesson()
    {
        if (!tip_entry.ActiveSelf) return;
        tip_entry.SetActive(false);
        if (Clock.Time < _toldSince + GLANCE) return;
        Remember(_newcomer);
        (_newcomer, _nextTurn) = (null, Clock.Time + REST);
        Refresh();
    }
}
