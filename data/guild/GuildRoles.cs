using static Town.QMConfig;

namespace Town;

/// <summary>Who may do what in a guild. Players without a guild have the role 0 and may do nothing.</summary>
public static class GuildRoles
{
    /// <summary>Whether members with this role may invite players and accept those who apply.</summary>
    public static bool MayInvite(int role) => role >= GUILD_ROLE_ELITE;

    /// <summary>Whether members with this role may change the guild's settings and write to everybody.</summary>
    public static bool MayManage(int role) => role >= GUILD_ROLE_VICE;

    public static bool MayChange(int own, int other) => MayManage(own) && other != GUILD_ROLE_NONE && other < own;

    /// <summary>Whether a member may give another one this role. Only the leader makes and unmakes deputies.</summary>
    public static bool MaySet(int own, int other, int role) => MayChange(own, other) && role switch
    {
        _ when role == other => true,
        _ when role < other => other == GUILD_ROLE_ELITE || (other == GUILD_ROLE_VICE && own == GUILD_ROLE_LEADER),
        GUILD_ROLE_ELITE => true,
        GUILD_ROLE_VICE or GUILD_ROLE_LEADER => own == GUILD_ROLE_LEADER,
        _ => false
    };

    public static bool MayRemove(int own, int other) => other switch
    {
        GUILD_ROLE_MEMBER or GUILD_ROLE_ELITE => MayManage(own),
        GUILD_ROLE_VICE => own == GUILD_ROLE_LEADER,
        _ => false
    };

    /// <summary>Players who leave guilds again and again wait longer each time, until they haven't left one for long enough.</summary>
    /// <param name="waits">Seconds before the next guild, step by step.</param>
    /// <param name="last">The step of the last time.</param>
    /// <param name="until">When that wait ended or will end.</param>
    /// <returns>The step that applies when the player leaves now.</returns>
    public static int NextWait(int[] waits, int last, int until, int forgottenAfter, double now)
    {
        int step = Math.Clamp(last, 0, waits.Length - 1);
        return now - forgottenAfter > until + waits[step] ? 0 : Math.Min(step + 1, waits.Length - 1);
    }
}
