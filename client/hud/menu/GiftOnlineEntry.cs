namespace Town;

/// <summary>The menu's button for the gifts for playing time: cups of tea that get better the longer the player stays.</summary>
public sealed class GiftOnlineEntry : MainMenuButton
{
    public override bool IsOpen => moduleUser.IsGiftOnlineOpen() && GUIManager.Instance.MainMenuType != LayoutType.GuildMineMenuView;

    public override bool IsEverywhere => true;

    public override bool HasNews => moduleUser.CanClaimAnyOnlineTimeReward();

    /// <summary>Nothing else tells when the last cup is ready.</summary>
    public override bool IsOutdated => base.IsOutdated || (IsShown && obj_news.ActiveSelf != HasNews);

    protected override string[]? Icon => moduleUser.GetCurStageChestIcon();

    protected override float? Progress => moduleUser.GetSliderValueForTotalProgress() is >= 0 and var progress ? progress : null;

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleUser, ModuleUser.EVENT_GIFTONLINE_UPDATE)];

    protected override void OnTapped() => GiftOnlineView.Show();
}
