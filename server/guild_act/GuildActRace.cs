using static Town.RespCommon;

namespace Town.Server;

/// <summary>The rankings in the guild contest: of a round, and of all guilds in a season.</summary>
static class GuildActRace
{
    const int RIVALS = 14;

    /// <summary>How many places are shown besides the player's own.</summary>
    const int SHOWN_PLACES = 50, BEST = 3;

    // ---- a round

    /// <summary>Writes down the score of each day that is over.</summary>
    public static void Note(GuildAct.Round round, GuildAct.Moment now, int time)
    {
        int gone = Math.Clamp((time - now.Run.startTime - now.RoundIndex * now.Season.RoundTime()) / DAY, 0, now.Season.runTime / DAY);
        while (round.days.Count < gone) round.days.Add(round.Score);
    }

    /// <summary>Ends a round. The first guilds rise into a higher league, the last fall into a lower one. Absent guilds stay.</summary>
    public static void End(Guild guild, GuildAct.Record record, TplGuildActivity season)
    {
        var round = record.heats[^1];
        round.rank = Array.Find(Rank(guild, record, record.heats.Count - 1, season, season.runTime), row => row.guildId == guild.Id)!.rank;
        int way = round.Players == 0 ? 0 : round.rank <= season.upRank ? 1 : round.rank >= season.downRank ? -1 : 0;
        int highest = Math.Max(1, guild.World.Tables.Sorted<TplGuildActivityLevel>().Length);
        guild.Sign.level = round.nextLevel = Math.Clamp(round.level + way, 1, highest);
        if (round.Score > 0) Trophies.Win(guild, round.level, round.rank);
        guild.UnlockBadges();
    }

    /// <summary>A random number that decides how a far guild does in a round.</summary>
    static uint Chance(string season, int roundIndex, int number) => FarGuilds.Hash($"{season}/{roundIndex}/{number}");

    /// <summary>How many tasks a guild may do in a round: more in a higher league.</summary>
    static int TasksOf(World world, int players, int level) =>
        players * (world.Tables.Row<TplGuildActivityLevel>(level)?.getTaskNum ?? 0);

    /// <summary>The far guilds that race in a round: some of the same league, others each time.</summary>
    static IEnumerable<int> RivalsOf(string season, int roundIndex, int level) =>
        Enumerable.Range(0, FarGuilds.COUNT).Where(number => FarGuilds.LevelOf(number) == level)
            .OrderBy(number => FarGuilds.Hash($"{number}/{season}/{roundIndex}")).Take(RIVALS);

    static RespGuildActGroupRankData[] Rank(Guild guild, GuildAct.Record record, int roundIndex, TplGuildActivity season, int gone)
    {
        var round = record.heats[roundIndex];
        int own = round.Score, tasks = TasksOf(guild.World, Math.Max(1, round.Players), round.level);
        List<RespGuildActGroupRankData> rows = [new()
        {
            guildId = guild.Id, name = guild.Sign.name, badge = guild.Sign.badge, guildLevel = round.level, score = own,
            scoreList = [.. round.days, own]
        }];
        foreach (int rival in RivalsOf(record.scheduleId, roundIndex, round.level))
        {
            uint chance = Chance(record.scheduleId, roundIndex, rival);
            int At(int seconds, int ownThen) => FarGuilds.ScoreOf(chance, tasks, seconds / (double)Math.Max(1, season.runTime), ownThen);
            int score = At(gone, own);
            rows.Add(new()
            {
                guildId = FarGuilds.IdOf(rival), name = FarGuilds.NameOf(guild.World, rival), badge = FarGuilds.BadgeOf(rival),
                guildLevel = round.level, score = score,
                scoreList = [.. round.days.Select((then, day) => Math.Min(score, At((day + 1) * DAY, then))), score]
            });
        }
        RespGuildActGroupRankData[] ranked =
            [.. rows.OrderByDescending(static row => row.score).ThenByDescending(row => row.guildId == guild.Id)];
        for (int i = 0; i < ranked.Length; i++) ranked[i].rank = i + 1;
        return ranked;
    }

    [Request<ReqGuildGetActivityGroupRankData>]
    static RespCommonGetData<RespGuildActGroupRankData> GetRace(Account account)
    {
        if (GuildAct.Of(account) is not { } found) return new() { data = [] };
        var (run, season, roundIndex, _) = found.Now;
        int gone = Math.Min(season.runTime, account.Now - run.startTime - roundIndex * season.RoundTime());
        return new() { data = Rank(found.Guild, found.Record, roundIndex, season, gone) };
    }

    // ---- the season

    /// <summary>What a round was worth to a far guild that didn't race against the player's. Guilds of higher leagues are larger.</summary>
    static long Unseen(World world, string season, int roundIndex, int number)
    {
        uint chance = Chance(season, roundIndex, number);
        int level = FarGuilds.LevelOf(number), players = 1 + level, rank = 1 + RIVALS - (int)((chance & 0xFFFF) * (RIVALS + 1) >> 16);
        return GuildAct.Worth(FarGuilds.ScoreOf(chance, TasksOf(world, players, level)), rank, players);
    }

    /// <summary>The ranking of all guilds by their two best rounds. Rivals have the scores that everybody saw in the race.</summary>
    static List<RespGuildActGlobalRankData> Everybody(Guild guild, GuildAct.Record record, TplGuildActivity season, int rounds, long own)
    {
        var seen = Enumerable.Range(0, Math.Min(rounds, record.heats.Count))
            .SelectMany(roundIndex => Rank(guild, record, roundIndex, season, season.runTime), (roundIndex, row) => (roundIndex, row))
            .ToDictionary(static it => (it.roundIndex, it.row.guildId),
                it => GuildAct.Worth(it.row.score, it.row.rank, Math.Max(1, record.heats[it.roundIndex].Players)));
        var rows = Enumerable.Range(0, FarGuilds.COUNT).Select(number => new RespGuildActGlobalRankData
        {
            guildId = FarGuilds.IdOf(number), name = FarGuilds.NameOf(guild.World, number), badge = FarGuilds.BadgeOf(number),
            guildLevel = FarGuilds.LevelOf(number),
            score = Enumerable.Range(0, rounds).Select(roundIndex => WorthOf(roundIndex, number))
                .OrderDescending().Take(GuildContest.COUNTED_ROUNDS).Sum()
        }).ToList();
        if (own > 0) rows.Add(new()
        {
            guildId = guild.Id, name = guild.Sign.name, badge = guild.Sign.badge,
            guildLevel = record.heats.Select(static round => round.level).DefaultIfEmpty(guild.Sign.level).Max(), score = own
        });
        rows = [.. rows.OrderByDescending(static row => row.score).ThenByDescending(row => row.guildId == guild.Id)];
        for (int i = 0; i < rows.Count; i++) rows[i].rank = i + 1;
        return rows;

        long WorthOf(int roundIndex, int number) =>
            seen.TryGetValue((roundIndex, FarGuilds.IdOf(number)), out long worth)
                ? worth
                : Unseen(guild.World, record.scheduleId, roundIndex, number);
    }

    /// <summary>A guild's place at the end of a season, 0 if it hasn't taken part.</summary>
    public static int SeasonRank(Guild guild, GuildAct.Record record, TplGuildActivity season) =>
        Everybody(guild, record, season, record.heats.Count, record.Total).Find(row => row.guildId == guild.Id)?.rank ?? 0;

    /// <param name="type">0: only the best. Until the first round is over, the ranking is that of the season before.</param>
    [Request<ReqGuildGetActivityGlobalRankData>]
    static RespCommonGetData<RespGuildActGlobalRankData> GetSeason(Account account, int type)
    {
        if (GuildAct.Of(account) is not { } found) return new() { data = [] };
        int rounds = found.Record.heats.Count(static round => round.isOver);
        var guild = found.Guild;
        var record = found.Record;
        var season = found.Now.Season;
        var rows = rounds > 0
            ? Everybody(guild, record, season, rounds, record.Total)
            : Everybody(guild, new() { scheduleId = record.lastId, heats = record.lastHeats }, season, season.times, record.before);
        return new()
        {
            data = type == QMConfig.GUILD_ACT_GLOBAL_RANK_TOP3
                ? [.. rows.Take(BEST)]
                : [.. rows.Where(row => row.rank <= SHOWN_PLACES || row.guildId == found.Guild.Id)]
        };
    }
}
