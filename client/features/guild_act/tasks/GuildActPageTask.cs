namespace Town;

/// <summary>The guild's board of tasks.</summary>
public sealed class GuildActPageTask : GuildActPageBase
{
}
