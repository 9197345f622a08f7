namespace Town;

/// <summary>A picture in an album; a blank until the player has won what it shows.</summary>
public sealed class ActivityIllustrationLibItem : Component
{
    public Picture icon;
    public Text lbl_name, lbl_desc;
    public Node obj_done;

    /// <summary>The activity in which the building can still be won; null once the player has it.</summary>
    TplActivityIllustration? _missing;

    protected override void OnCreated() => Node.OnTap(() =>
    {
        Node.Pulse();
        if (_missing is { } album) moduleView.ShowStaticTips(UtilsFunc.I18n("ui.album.blank", UtilsFunc.I18n(album.nameId)));
    });

    public void SetData(TplActivityIllustrationLib tpl, bool isGain)
    {
        _missing = isGain ? null : moduleTpl.GetActivityIllustrationTpl(tpl.actId);
        icon.SetTexture(tpl.icon);
        icon.SetGreyColor(!isGain);
        obj_done.SetActive(isGain);
        lbl_name.Node.SetActive(isGain);
        lbl_name.Value = UtilsFunc.I18n(tpl.nameId);
        lbl_desc.Value = isGain ? UtilsFunc.I18n(tpl.desc) : "???";
    }
}
