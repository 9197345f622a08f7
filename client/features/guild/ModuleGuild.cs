namespace Town;

/// <summary>The player's guild.</summary>
public sealed class ModuleGuild : ModuleBase
{
    public const string EVENT_GUILD_BADGE_CHANGE = nameof(EVENT_GUILD_BADGE_CHANGE);

    /// <summary>Of a guild that has not chosen one.</summary>
    public static string DefaultBadge => "";

    public string GetGuildBadgeOrDefault() => DefaultBadge;

    public string GetGuildName() => "";

    /// <summary>0 without a guild.</summary>
    public int GetGuildLevel() => 0;

    public bool CheckOfflineHelps() => false;

    public bool IsOpened() => false;

    public bool IsJoined() => false;
}
