namespace Town;

/// <summary>The entry that most features need: a picture, a line below it, and a dot when something waits.</summary>
public abstract class MainMenuButton : MainMenuEntry
{
    public Picture img_icon;
    public Text lbl_info;
    public Node obj_news;

    /// <summary>Null: the one of the template.</summary>
    protected virtual string[]? Icon => null;

    protected virtual string Info => "";

    protected virtual bool HasNews => false;

    protected override void Redraw()
    {
        if (Icon is { Length: > 1 } icon) img_icon.SetTexture(icon);
        obj_news.SetActive(HasNews);
    }

    public override void Tick() => lbl_info.Value = Info;
}
