namespace Town;

/// <summary>What the guild has reached in its mine, while a reward for it waits.</summary>
public sealed class GuildMineTargetEntry : MainMenuButton
{
    protected override LayoutType Window => LayoutType.GuildMineTargetView;

    public override bool IsOpen => ZOZire.moduleGuildMine.HasEnded() && ZOZire.moduleGuildMine.GetHasRewardTarget();

    public override bool HasNews => true; // it is only there to be emptied

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(ZOZire.moduleGuildMine, ModuleGuildMine.EVENT_TARGET_UPDATE), (ZOZire.moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE)];
}
