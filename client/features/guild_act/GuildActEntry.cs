namespace Town;

/// <summary>The contest of the guilds, as long as there is one: the time that is left of the round,
/// and what a finished one has brought.</summary>
public sealed class GuildActEntry : MainMenuButton
{
    static ModuleGuildAct Contest => ZOZire.moduleGuildAct;

    protected override LayoutType Window => LayoutType.GuildActView;

    /// <summary>Whoever has a task sees that instead.</summary>
    public override bool IsOpen => Contest.Exists && ZOZire.moduleGuild.IsJoined() && GuildActItemTaskEntry.Task is null;

    public override string Info =>
        Contest.GetNextKeyTime() - TimeManager.Instance.GetServerTime() is > 0 and var left ? TimeManager.FormatCountdown2(left) : "";

    public override bool HasNews => Contest.IsRewardValid();

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(Contest, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE), (Contest, ModuleGuildAct.EVENT_GUILD_ACT_REWARD_CHANGE),
            (Contest, ModuleGuildAct.EVENT_GUILD_ACT_JOIN_CHANGE)];

    protected override void OnTapped() => GuildActView.Show((int)GuildActView.Tab.Auto);
}
