/*
 * Counts how often a guild came first, second or third in each league. GuildActRace.End adds to
 * the counts through Win; Show reads them and, for guilds without players, adds numbers taken from
 * a hash of the guild's id and the league.
 */
using static Town.RespCommon;

namespace Town.Server;

/// <summary>The trophies of a guild, by the league in which it won them.</summary>
static class Trophies
{
    const int KINDS = 3;

    [Kept("Town.Server.Trophies+Shelf")]
    sealed class Cups
    {
        /// <summary>
        /// From the league to its counts by place: index 0 is for first places, index 2 for third.
        /// </summary>
        public Dictionary<int, int[]> cups = [];
    }

    public static void Win(Guild guild, int level, int rank)
    {
        if (rank > KINDS) return;
        var cups = guild.Get<Cups>().cups;
        if (!cups.TryGetValue(level, out int[]? won)) cups[level] = won = new int[KINDS];
        won[rank - 1]++;
    }

    /// <summary>Returns a guild's trophies. Guilds without players also have some from before anybody counted.</summary>
    [Request<ReqGuildGetAchievement>]
    static RespCommonGetData<RespGuildActAchieve> Show(Account account, string guildId)
    {
        var guild = account.World.FindGuild(guildId);
        int level = guild?.Sign.level ?? FarGuilds.Look(account, guildId)?.guildInfo.level
            ?? throw new RefusedException(ErrorCodes.NO_SUCH_GUILD);
        var cups = guild?.Get<Cups>().cups ?? [];
        // Also true if guild is null, because null != true; that is the case for far guilds.
        bool isOld = guild?.Members.Any(static member => !Townspeople.IsOne(member)) != true;
        return new()
        {
            data = [.. Enumerable.Range(1, level).Select(row =>
            {
                int[] won = cups.GetValueOrDefault(row) ?? new int[KINDS];
                // One hash is split into 0 to 2, 0 to 3 and 0 to 4 extra trophies: 100 gives 100 %
                // 3 = 1, 33 % 4 = 1 and 8 % 5 = 3.
                uint past = isOld ? FarGuilds.Hash($"{guildId}/{row}") : 0;
                return new RespGuildActAchieve
                {
                    level = row, num1 = won[0] + (int)(past % 3), num2 = won[1] + (int)(past / 3 % 4), num3 = won[2] + (int)(past / 12 % 5)
                };
            })]
        };
    }
}
