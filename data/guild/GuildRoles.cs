using static Town.QMConfig;

namespace Town;

/// <summary>Who may do what in a guild. Who is in none has the role 0 and may do nothing.</summary>
public static class GuildRoles
{
    /// <summary>Asks others in, and opens to those who ask.</summary>
    public static bool MayInvite(int role) => role >= GUILD_ROLE_ELITE;

    /// <summary>Changes the guild's settings and writes to all.</summary>
    public static bool MayManage(int role) => role >= GUILD_ROLE_VICE;

    public static bool MayChange(int own, int other) => MayManage(own) && other != GUILD_ROLE_NONE && other < own;

    /// <summary>Whether somebody may give another one that role. Only the leader makes and unmakes those next to him.</summary>
    public static bool MaySet(int own, int other, int role) => MayChange(own, other) && role switch
    {
        _ when role == other => true,
        _ when role < other => other == GUILD_ROLE_ELITE || own == GUILD_ROLE_LEADER,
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

    /// <summary>Who leaves guilds again and again waits longer each time, until he has stayed away from it for long enough.</summary>
    /// <param name="waits">Seconds before the next guild, step by step.</param>
    /// <param name="last">The step of the last time.</param>
    /// <param name="until">When that wait ended or will end.</param>
    /// <returns>The step that leaving now would take.</returns>
    public static int NextWait(int[] waits, int last, int until, int forgottenAfter, double now)
    {
        int step = Math.Clamp(last, 0, waits.Length - 1);
        return now - forgottenAfter > until + waits[step] ? 0 : Math.Min(step + 1, waits.Length - 1);
    }
}
