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
    public static void Note(GuildAct.Heat heat, GuildAct.Moment now, int time)
    {
        int gone = Math.Clamp((time - now.Run.startTime - now.Round * now.Season.RoundTime()) / DAY, 0, now.Season.runTime / DAY);
        while (heat.days.Count < gone) heat.days.Add(heat.Score);
    }

    /// <summary>Ends a round. The first guilds rise into a higher league, the last fall into a lower one. Absent guilds stay.</summary>
    public static void End(Guild guild, GuildAct.Crew crew, TplGuildActivity season)
    {
        var heat = crew.heats[^1];
        heat.rank = Array.Find(Rank(guild, crew, crew.heats.Count - 1, season, season.runTime), row => row.guildId == guild.Id)!.rank;
        int way = heat.Players == 0 ? 0 : heat.rank <= season.upRank ? 1 : heat.rank >= season.downRank ? -1 : 0;
        int highest = Math.Max(1, guild.World.Tables.Sorted<TplGuildActivityLevel>().Length);
        guild.Sign.level = heat.nextLevel = Math.Clamp(heat.level + way, 1, highest);
        if (heat.Score > 0) Trophies.Win(guild, heat.level, heat.rank);
        guild.UnlockBadges();
    }

    /// <summary>A random number that decides how a far guild does in a round.</summary>
    static uint Chance(string season, int round, int number) => FarGuilds.Hash($"{season}/{round}/{number}");

    /// <summary>How many tasks a crew may do in a round: more in a higher league.</summary>
    static int TasksOf(World world, int players, int level) =>
        players * (world.Tables.Row<TplGuildActivityLevel>(level)?.getTaskNum ?? 0);

    /// <summary>The far guilds that race in a round: some of the same league, others each time.</summary>
    static IEnumerable<int> RivalsOf(string season, int round, int level) =>
        Enumerable.Range(0, FarGuilds.COUNT).Where(number => FarGuilds.LevelOf(number) == level)
            .OrderBy(number => FarGuilds.Hash($"{number}/{season}/{round}")).Take(RIVALS);

    static RespGuildActGroupRankData[] Rank(Guild guild, GuildAct.Crew crew, int round, TplGuildActivity season, int gone)
    {
        var heat = crew.heats[round];
        int own = heat.Score, tasks = TasksOf(guild.World, Math.Max(1, heat.Players), heat.level);
        List<RespGuildActGroupRankData> rows = [new()
        {
            guildId = guild.Id, name = guild.Sign.name, badge = guild.Sign.badge, guildLevel = heat.level, score = own,
            scoreList = [.. heat.days, own]
        }];
        foreach (int rival in RivalsOf(crew.scheduleId, round, heat.level))
        {
            uint chance = Chance(crew.scheduleId, round, rival);
            int At(int seconds, int ownThen) => FarGuilds.ScoreOf(chance, tasks, seconds / (double)Math.Max(1, season.runTime), ownThen);
            int score = At(gone, own);
            rows.Add(new()
            {
                guildId = FarGuilds.IdOf(rival), name = FarGuilds.NameOf(guild.World, rival), badge = FarGuilds.BadgeOf(rival),
                guildLevel = heat.level, score = score,
                scoreList = [.. heat.days.Select((then, day) => Math.Min(score, At((day + 1) * DAY, then))), score]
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
        var (run, season, round, _) = found.Now;
        int gone = Math.Min(season.runTime, account.Now - run.startTime - round * season.RoundTime());
        return new() { data = Rank(found.Guild, found.Crew, round, season, gone) };
    }

    // ---- the season

    /// <summary>What a round was worth to a far guild that didn't race against the player's. Higher leagues have larger crews.</summary>
    static long Unseen(World world, string season, int round, int number)
    {
        uint chance = Chance(season, round, number);
        int level = FarGuilds.LevelOf(number), crew = 1 + level, rank = 1 + RIVALS - (int)((chance & 0xFFFF) * (RIVALS + 1) >> 16);
        return GuildAct.Worth(FarGuilds.ScoreOf(chance, TasksOf(world, crew, level)), rank, crew);
    }

    /// <summary>The ranking of all guilds by their two best rounds. Rivals have the scores that everybody saw in the race.</summary>
    static List<RespGuildActGlobalRankData> Everybody(Guild guild, GuildAct.Crew crew, TplGuildActivity season, int rounds, long own)
    {
        var seen = Enumerable.Range(0, Math.Min(rounds, crew.heats.Count))
            .SelectMany(round => Rank(guild, crew, round, season, season.runTime), (round, row) => (round, row))
            .ToDictionary(static it => (it.round, it.row.guildId),
                it => GuildAct.Worth(it.row.score, it.row.rank, Math.Max(1, crew.heats[it.round].Players)));
        var rows = Enumerable.Range(0, FarGuilds.COUNT).Select(number => new RespGuildActGlobalRankData
        {
            guildId = FarGuilds.IdOf(number), name = FarGuilds.NameOf(guild.World, number), badge = FarGuilds.BadgeOf(number),
            guildLevel = FarGuilds.LevelOf(number),
            score = Enumerable.Range(0, rounds).Select(round => WorthOf(round, number))
                .OrderDescending().Take(GuildContest.COUNTED_ROUNDS).Sum()
        }).ToList();
        if (own > 0) rows.Add(new()
        {
            guildId = guild.Id, name = guild.Sign.name, badge = guild.Sign.badge,
            guildLevel = crew.heats.Select(static heat => heat.level).DefaultIfEmpty(guild.Sign.level).Max(), score = own
        });
        rows = [.. rows.OrderByDescending(static row => row.score).ThenByDescending(row => row.guildId == guild.Id)];
        for (int i = 0; i < rows.Count; i++) rows[i].rank = i + 1;
        return rows;

        long WorthOf(int round, int number) =>
            seen.TryGetValue((round, FarGuilds.IdOf(number)), out long worth) ? worth : Unseen(guild.World, crew.scheduleId, round, number);
    }

    /// <summary>A guild's place at the end of a season, 0 if it hasn't taken part.</summary>
    public static int SeasonRank(Guild guild, GuildAct.Crew crew, TplGuildActivity season) =>
        Everybody(guild, crew, season, crew.heats.Count, crew.Total).Find(row => row.guildId == guild.Id)?.rank ?? 0;

    /// <param name="type">0: only the best. Until the first round is over, the ranking is that of the season before.</param>
    [Request<ReqGuildGetActivityGlobalRankData>]
    static RespCommonGetData<RespGuildActGlobalRankData> GetSeason(Account account, int type)
    {
        if (GuildAct.Of(account) is not { } found) return new() { data = [] };
        int rounds = found.Crew.heats.Count(static heat => heat.isOver);
        var guild = found.Guild;
        var crew = found.Crew;
        var season = found.Now.Season;
        var rows = rounds > 0
            ? Everybody(guild, crew, season, rounds, crew.Total)
            : Everybody(guild, new() { scheduleId = crew.lastId, heats = crew.lastHeats }, season, season.times, crew.before);
        return new()
        {
            data = type == QMConfig.GUILD_ACT_GLOBAL_RANK_TOP3
                ? [.. rows.Take(BEST)]
                : [.. rows.Where(row => row.rank <= SHOWN_PLACES || row.guildId == found.Guild.Id)]
        };
    }
}
