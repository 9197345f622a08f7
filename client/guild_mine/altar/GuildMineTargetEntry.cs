namespace Town;

/// <summary>The main menu's button for the player's own goals in the mine after a season, while a reward is waiting.</summary>
public sealed class GuildMineTargetEntry : MainMenuButton
{
    public override bool IsOpen => moduleGuildMine.HasEnded() && moduleGuildMine.GetHasRewardTarget();

    public override bool HasNews => true; // it is only there while rewards are waiting

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleGuildMine, ModuleGuildMine.EVENT_TARGET_UPDATE), (moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE)];

    protected override void OnTapped() => GUIManager.Instance.ShowLayout(LayoutType.GuildMineTargetView);
}
