namespace Town;

/// <summary>The menu's button for the gifts for playing time: cups of tea that get better the longer the player stays.</summary>
public sealed class GiftOnlineEntry : MainMenuButton
{
    public override bool IsOpen => ZOZire.moduleUser.IsGiftOnlineOpen() && GUIManager.Instance.MainMenuType != LayoutType.GuildMineMenuView;

    public override bool IsEverywhere => true;

    public override bool HasNews => ZOZire.moduleUser.CanClaimAnyOnlineTimeReward();

    /// <summary>Nothing else tells when the last cup is ready.</summary>
    public override bool IsOutdated => base.IsOutdated || IsShown && obj_news.ActiveSelf != HasNews;

    protected override string[]? Icon => ZOZire.moduleUser.GetCurStageChestIcon();

    protected override float? Progress => ZOZire.moduleUser.GetSliderValueForTotalProgress() is >= 0 and var progress ? progress : null;

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleUser, ModuleUser.EVENT_GIFTONLINE_UPDATE)];

    protected override void OnTapped() => GiftOnlineView.Show();
}
