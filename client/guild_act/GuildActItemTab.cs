namespace Town;

/// <summary>A tab of the contest's window.</summary>
public sealed class GuildActItemTab : Component
{
    public enum Status { Selected, Unselect, Grey }

    public Image imageBg, imageIcon;
    public Text txtTitle;

    Tween? _beat;

    public void SetStatus(Status status)
    {
        imageBg.Get<Styles>()?.Apply(status == Status.Selected ? "selected" : "unselect");
        txtTitle.Get<Styles>()?.Apply(status switch { Status.Selected => "selected", Status.Grey => "grey", _ => "unselect" });
        imageBg.SetGreyColor(status == Status.Grey);
        imageIcon.SetGreyColor(status == Status.Grey);
    }

    /// <summary>Lets the icon beat, to say that something on the tab's page is done.</summary>
    public void PlayIconAnim(bool plays)
    {
        if (plays == (_beat is { IsAlive: true })) return;
        _beat?.Kill();
        imageIcon.Node.LocalScale = new(1);
        _beat = plays ? imageIcon.Node.Scale(1.2f, 0.4f).SetLoops(-1, LoopKind.BackAndForth) : null;
    }
}
