namespace Town;

/// <summary>The main menu's button for the guild's altar after a season, while rewards are waiting there.</summary>
public sealed class GuildMineAltarEntry : MainMenuButton
{
    public override bool IsOpen => moduleGuildMine.HasEnded() && (moduleGuildMine.GetRankStatus() || moduleGuildMine.HasAltarReward());

    public override bool HasNews => true; // it is only there while rewards are waiting

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleGuildMine, ModuleGuildMine.EVENT_GUILDMINE_UPDATE), (moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE)];

    protected override void OnTapped() => GuildMineAltarView.Show(GuildMineAltarView.GuildMineTab.Goal);
}
