namespace Town;

/// <summary>The tea that gets better the longer one stays.</summary>
public sealed class GiftOnlineEntry : MainMenuEntry
{
    public Picture img_giftonline;
    public Node obj_giftonline_notice;
    public Slider sld_giftonline_progress;

    protected override LayoutType Window => LayoutType.GiftOnlineView;

    public override bool IsOpen => ZOZire.moduleUser.IsGiftOnlineOpen() && GUIManager.Instance.MainMenuType != LayoutType.GuildMineMenuView;

    public override bool IsEverywhere => true;

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleUser, ModuleUser.EVENT_GIFTONLINE_UPDATE)];

    public override bool HasNews => ZOZire.moduleUser.CanClaimAnyOnlineTimeReward();

    protected override void OnTapped() => GiftOnlineView.Show();

    protected override void Redraw()
    {
        if (ZOZire.moduleUser.GetCurStageChestIcon() is { Length: 2 } icon) img_giftonline.SetTexture(icon);
        obj_giftonline_notice.SetActive(HasNews);
    }

    public override void Tick()
    {
        float progress = ZOZire.moduleUser.GetSliderValueForTotalProgress();
        sld_giftonline_progress.Node.SetActive(progress >= 0);
        sld_giftonline_progress.Value = MathF.Max(0, progress);
    }
}
