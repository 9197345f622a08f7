namespace Town;

/// <summary>
/// A feature's own place in the main menu of the home map: a template and a class of its own. The menu finds all of them, puts each into
/// the slot that its template names, and asks it again whenever something has changed.
/// </summary>
public abstract class MainMenuEntry : Component
{
    /// <summary>A row or column of the menu, by the name of its node.</summary>
    public string slot = "slot_events";

    /// <summary>Its place in the slot: smaller numbers come first, those below 0 even before what else stands there.</summary>
    public int rank;

    /// <summary>Its group in the overview of folded events: 0 gifts, 1 what is going on, 2 shops.</summary>
    public int part;

    /// <summary>How many entries of its kind the feature needs; <see cref="Index"/> says which of them this is.</summary>
    public virtual int Count => 1;

    public int Index { get; set; }

    /// <summary>Whether it also appears on maps that have a menu of their own.</summary>
    public virtual bool IsEverywhere => false;

    /// <summary>Whether the feature has something for the player now.</summary>
    public abstract bool IsOpen { get; }

    /// <summary>Whether a tap gives something, or shows something new.</summary>
    public virtual bool HasNews => false;

    /// <summary>Whether the player is working on something that it counts.</summary>
    public virtual bool IsUnderWay => false;

    /// <summary>The events after which it has to be redrawn, with the module that sends each;
    /// null for those of the event manager.</summary>
    public virtual IEnumerable<(ModuleBase? Module, string Name)> News => [];

    /// <summary>Gets the content of such an event, before it is redrawn.</summary>
    public virtual void Hear(object?[] news) { }

    public void Tap() => OnTapped();

    protected abstract void OnTapped();

    /// <summary>Draws its badges, labels and pictures. Called only while it shows.</summary>
    protected virtual void Redraw() { }

    /// <summary>Called when the player taps the map: tips close.</summary>
    public virtual void OnClickScene() { }

    /// <summary>Called once a second while it shows.</summary>
    public virtual void Tick() { }

    /// <summary>For tours and tests: whether all entries show as their templates draw them, whatever the features say.</summary>
    public static bool AreAllShown { get; set; }

    /// <summary>Whether it has something to show, though it may be folded away.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Whether time has changed what it has to show, though no event has said so.</summary>
    public virtual bool IsOutdated => IsShown && !IsOpen;

    public void Refresh()
    {
        IsShown = AreAllShown || IsOpen;
        Node.SetActive(IsShown);
        if (!IsShown || AreAllShown) return;
        Redraw();
        Tick();
    }

    public static IEnumerable<string> AllNames =>
        typeof(MainMenuEntry).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(MainMenuEntry)) && !type.IsAbstract)
            .Select(static type => type.Name);
}
