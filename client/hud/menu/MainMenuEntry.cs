namespace Town;

/// <summary>
/// A feature's own place in the main menu of the home map: a template and a class of its own. The menu finds all of them, puts each into
/// the slot that its template names, and asks it anew whenever something has changed.
/// </summary>
public abstract class MainMenuEntry : Component
{
    /// <summary>A row or column of the menu, by the name of its node.</summary>
    public string slot = "slot_events";

    /// <summary>The smaller ones come first; those below 0 also before what else stands there.</summary>
    public int rank;

    /// <summary>Where it stands in the list of what has no room: gifts, what is going on, shops.</summary>
    public int part;

    /// <summary>The key of a sentence that says what it is for, when it opens for the first time.</summary>
    public string lesson = "";

    /// <summary>Another one is being introduced.</summary>
    public bool Waits { get; set; }

    /// <summary>A feature may need several of its kind: so many, and which of them this is.</summary>
    public virtual int Count => 1;

    public int Index { get; set; }

    /// <summary>Also on maps that have a menu of their own.</summary>
    public virtual bool IsEverywhere => false;

    /// <summary>What a tap opens. Without it in the content the entry never shows.</summary>
    protected abstract LayoutType Window { get; }

    /// <summary>Whether the feature has something for the player now.</summary>
    public abstract bool IsOpen { get; }

    /// <summary>A tap gives something, or shows something new.</summary>
    public virtual bool HasNews => false;

    /// <summary>The player works on something that it counts.</summary>
    public virtual bool IsUnderWay => false;

    /// <summary>The news after which it must be asked again, by whoever tells them; null: they come over the bus.</summary>
    public virtual IEnumerable<(ModuleBase? Module, string Name)> News => [];

    /// <summary>What such news said. It is drawn anew afterwards.</summary>
    public virtual void Hear(object?[] news) { }

    public void Tap() => OnTapped();

    protected virtual void OnTapped() => GUIManager.Instance.ShowLayout(Window);

    /// <summary>Badges, labels and pictures, while it shows.</summary>
    protected virtual void Redraw() { }

    /// <summary>The player has tapped on the map: tips close.</summary>
    public virtual void OnClickScene() { }

    /// <summary>Once a second, while it shows.</summary>
    public virtual void Tick() { }

    /// <summary>For tours and tests: all of them, as their templates draw them, whatever the features say.</summary>
    public static bool AreAllShown { get; set; }

    /// <summary>It has something to show, though it may be folded away.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Its time is over, and nobody has told.</summary>
    public bool HasExpired => IsShown && !IsOpen;

    /// <summary>It could show, if it had its turn.</summary>
    public bool IsReady => MenuWindows.Has(Window) && IsOpen;

    public void Refresh()
    {
        IsShown = AreAllShown || IsReady && !Waits;
        Node.SetActive(IsShown);
        if (!IsShown || AreAllShown) return;
        Redraw();
        Tick();
    }

    public static IEnumerable<string> AllNames =>
        typeof(MainMenuEntry).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(MainMenuEntry)) && !type.IsAbstract)
            .Select(static type => type.Name);
}
