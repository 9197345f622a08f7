namespace Town;

/// <summary>The player's guild: whether he is in one, which one, and who else is there.</summary>
public sealed partial class ModuleGuild : ModuleBase
{
    public const string EVENT_GUILD_BADGE_CHANGE = nameof(EVENT_GUILD_BADGE_CHANGE), EVENT_GUILD_CHAT_SIGN = nameof(EVENT_GUILD_CHAT_SIGN),
        EVENT_GUILD_MEMBER_UPDATE = nameof(EVENT_GUILD_MEMBER_UPDATE);

    /// <summary>Somebody wants to hear what happens in the guild, until he calls it off.</summary>
    [Unbuilt] public Task CheckPush() => Task.CompletedTask;

    [Unbuilt] public void CancelPush() { }

    public static int GuildMinLevel => ModuleTemplate.GetConfigValue("guild.GuildMinLevel", int.MaxValue);

    /// <summary>Of a guild that has not chosen one.</summary>
    [Unbuilt] public static string DefaultBadge => "";

    public string GetGuildBadgeOrDefault() => DefaultBadge;

    /// <summary>"" without a guild.</summary>
    [Unbuilt] public string GetGuildId() => "";

    [Unbuilt] public string GetGuildName() => "";

    [Unbuilt] public string GetGuildBadge() => "";

    /// <summary>0 without a guild.</summary>
    [Unbuilt] public int GetGuildLevel() => 0;

    /// <summary>A won contest has raised it.</summary>
    [Unbuilt] public void SetGuildLevel(int level) { }

    /// <summary>Whether the player takes part in the guild's contests.</summary>
    [Unbuilt] public int GetActSign() => 0;

    [Unbuilt] public void SetActSign(int actSign) { }

    [Unbuilt] public bool CheckOfflineHelps() => false;

    [Unbuilt] public bool IsOpened() => false;

    [Unbuilt] public bool IsJoined() => false;

    /// <summary>Null for who isn't in the player's guild.</summary>
    [Unbuilt] public RespCommon.GuildMemberInfo? GetMemberInfo(string playerId) => null;

    /// <summary>0 for who isn't in the player's guild.</summary>
    [Unbuilt] public int GetMemberRole(string playerId) => 0;

    [Unbuilt] public int GetSelfRole() => 0;

    /// <param name="sort">By level, then by role, the highest first.</param>
    [Unbuilt] public RespCommon.GuildMemberInfo[] GetMembers(bool sort, bool includeSelf) => [];

    [Unbuilt] public int GetMemberCount() => 0;

    // What waits for the player: letters to him and from the guild, those who want to come in, and what was said meanwhile.

    [Unbuilt] public int GetMsgNum() => 0;

    [Unbuilt] public int GetSysMsgNum() => 0;

    [Unbuilt] public int GetApplyNum() => 0;

    [Unbuilt] public int GetChatNum() => 0;
}
