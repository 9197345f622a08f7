namespace Town.Engine;

/// <summary>One choice of several: a tap shows them all, the next tap takes one.</summary>
public sealed class DropDown : Component, IClick
{
    readonly List<Node> _rows = [];

    [Authored] int _value = -1;

    public List<string> Options = [];

    /// <summary>Shows what is chosen.</summary>
    public Text? Caption;

    /// <summary>Holds the choices while they are shown.</summary>
    public Node? Choices;

    /// <summary>One choice, with a text in it. It is copied.</summary>
    public Node? Template;

    public event Action<int>? Changed;

    /// <summary>Index of the choice, -1 for none. Reports only real changes.</summary>
    public int Value
    {
        get => _value;
        set
        {
            if (_value == value || value >= Options.Count) return;
            _value = value;
            if (Caption.Exists()) Caption.Value = value < 0 ? "" : Options[value];
            Changed?.Invoke(value);
        }
    }

    protected override void OnCreated() => Close();

    void IClick.OnClick(PointerEvent it)
    {
        if (Choices is { ActiveSelf: true }) Close();
        else Open();
    }

    void Open()
    {
        if (!Choices.Exists() || !Template.Exists()) return;
        for (int i = 0; i < Options.Count; i++)
        {
            int choice = i;
            var row = Template.Copy(Choices);
            row.SetActive(true);
            if (row.GetBelow<Text>(inactiveToo: true) is { } text) text.Value = Options[i];
            row.GetOrAdd<Button>().Clicked += () =>
            {
                Value = choice;
                Close();
            };
            _rows.Add(row);
        }
        Choices.SetActive(true);
    }

    void Close()
    {
        foreach (var row in _rows) row.Destroy();
        _rows.Clear();
        Template?.SetActive(false);
        Choices?.SetActive(false);
    }
}
