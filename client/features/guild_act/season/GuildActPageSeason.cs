namespace Town;

/// <summary>The season at a glance.</summary>
public sealed class GuildActPageSeason : GuildActPageBase
{
}
