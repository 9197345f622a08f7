namespace Town;

/// <summary>The guild contest's entry in the main menu: the time left in the round, and a dot when the prizes
/// of a finished one wait.</summary>
public sealed class GuildActEntry : MainMenuButton
{
    static ModuleGuildAct Contest => ZOZire.moduleGuildAct;

    /// <summary>Whether the contest has its button. While the player has a task in it, that has an entry of its own instead.</summary>
    public override bool IsOpen => Contest.Exists && ZOZire.moduleGuild.IsJoined() && GuildActItemTaskEntry.Task is null;

    public override string Info =>
        Contest.GetNextKeyTime() - TimeManager.Instance.GetServerTime() is > 0 and var left ? TimeManager.FormatCountdown2(left) : "";

    public override bool HasNews => Contest.IsRewardValid();

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(Contest, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE), (Contest, ModuleGuildAct.EVENT_GUILD_ACT_REWARD_CHANGE),
            (Contest, ModuleGuildAct.EVENT_GUILD_ACT_JOIN_CHANGE)];

    protected override void OnTapped() => GuildActView.Show((int)GuildActView.Tab.Auto);
}
