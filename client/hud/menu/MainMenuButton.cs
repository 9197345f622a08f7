namespace Town;

/// <summary>The entry that most features need: a picture, a line below it that may stand on a bar,
/// and a dot when something waits.</summary>
public abstract class MainMenuButton : MainMenuEntry
{
    public Picture img_icon;
    public Slider sld_progress;
    public Text lbl_info;
    public Node obj_done, obj_news;

    /// <summary>Its picture; null for that of the template.</summary>
    protected virtual string[]? Icon => null;

    /// <summary>The key of its name in the overview of folded events; null for the name in the template.</summary>
    protected virtual string? Title => null;

    public virtual string Info => "";

    /// <summary>How full its bar is, from 0 to 1; null if there is none.</summary>
    protected virtual float? Progress => null;

    /// <summary>Whether a check mark takes the place of the line.</summary>
    protected virtual bool IsDone => false;

    protected override void Redraw()
    {
        if (Icon is { Length: > 1 } icon) img_icon.SetTexture(icon);
        if (Title is { } title) Node.Find("lbl_name")?.Get<Text>()?.Value = UtilsFunc.I18n(title);
        obj_news.SetActive(HasNews);
        obj_done.SetActive(IsDone);
    }

    public override void Tick()
    {
        lbl_info.Value = Info;
        lbl_info.Node.SetActive(!IsDone && Info != "");
        sld_progress.Node.SetActive(Progress is not null && !IsDone);
        sld_progress.Value = Progress ?? 0;
    }
}
