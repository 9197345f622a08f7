namespace Town.Engine;

/// <summary>On or off. Reports only real changes, but also those made by code.</summary>
public sealed class Toggle : Component, IClick
{
    [Authored] bool _on;

    /// <summary>Whether a tap flips it; code always can.</summary>
    public bool Interactive = true;

    [field: Authored]
    public ToggleGroup? Group
    {
        get;
        set
        {
            if (IsRunning) field?.Leave(this);
            field = value;
            if (IsRunning) field?.Join(this);
        }
    }

    /// <summary>Shown while it is on.</summary>
    public Node? Mark;

    public event Action<bool>? Changed;

    public void ForgetListeners() => Changed = null;

    public bool On
    {
        get => _on;
        set
        {
            if (_on == value || (!value && Group.Exists() && Group.Holds(this))) return;
            _on = value;
            Mark?.SetActive(value);
            if (value && Group.Exists()) Group.Choose(this);
            Changed?.Invoke(value);
        }
    }

    void IClick.OnClick(PointerEvent it)
    {
        if (Interactive) On = !On || Group.Exists();
    }

    protected override void OnEnabled()
    {
        Mark?.SetActive(_on);
        if (Group.Exists()) Group.Join(this);
    }

    protected override void OnDisabled()
    {
        if (Group.Exists()) Group.Leave(this);
    }
}

/// <summary>Radio buttons: at most one of its toggles is on; only a tap on another one switches it off.</summary>
public sealed class ToggleGroup : Component
{
    readonly List<Toggle> _members = [];

    /// <summary>Whether code may switch all of them off. A tap never does.</summary>
    public bool MayBeNone;

    Toggle? _chosen;

    internal void Join(Toggle toggle)
    {
        _members.Add(toggle);
        if (!toggle.On) return;
        if (_chosen.Exists() && _chosen != toggle) toggle.On = false;
        else _chosen = toggle;
    }

    internal void Leave(Toggle toggle) => _members.Remove(toggle);

    internal bool Holds(Toggle toggle) => !MayBeNone && _chosen == toggle;

    internal void Choose(Toggle toggle)
    {
        _chosen = toggle;
        foreach (var other in _members.ToArray())
            if (other != toggle) other.On = false;
    }
}
