namespace Town;

/// <summary>A window for tests, with a field of every kind that templates can fill.</summary>
public sealed class ProbeWindow : Component
{
    public Node mask;
    public Text txt_name;
    public Button? btn_help;
    public ProbeCell[] rewards;
    public ProbeTab tab;
    public int most;
}

public sealed class ProbeCell : Component
{
    public Image item_icon;
    public Text item_num;
}

[Serializable]
public sealed class ProbeTab
{
    public Node select, unselect;
}

public sealed class PersonCell : Component
{
    public Text who;
}
