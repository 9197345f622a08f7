namespace Town;

/// <summary>The race of the guilds.</summary>
public sealed class GuildActPageMatch : GuildActPageBase
{
}
