namespace Town;

/// <summary>The goals of the guild's mine, while there are ranks to see or rewards to fetch.</summary>
public sealed class GuildMineAltarEntry : MainMenuButton
{
    protected override LayoutType Window => LayoutType.GuildMineAltarView;

    public override bool IsOpen =>
        ZOZire.moduleGuildMine.HasEnded() && (ZOZire.moduleGuildMine.GetRankStatus() || ZOZire.moduleGuildMine.HasAltarReward());

    public override bool HasNews => true; // it is only there to be emptied

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(ZOZire.moduleGuildMine, ModuleGuildMine.EVENT_GUILDMINE_UPDATE), (ZOZire.moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE)];

    protected override void OnTapped() => GuildMineAltarView.Show(GuildMineAltarView.GuildMineTab.Goal);
}
