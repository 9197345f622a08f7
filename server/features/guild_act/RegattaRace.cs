using static Town.RespCommon;

namespace Town.Server;

/// <summary>The race of a round, and the order of all Circles in a season.</summary>
static class RegattaRace
{
    const int RIVALS = 14, SHOWN = 10000;

    /// <summary>So many places are shown, and the player's own.</summary>
    const int SHOWN_PLACES = 50, BEST = 3;

    // ---- a round

    /// <summary>Writes down the score of each day that is over.</summary>
    public static void Note(Regatta.Heat heat, Regatta.Moment now, int time)
    {
        int gone = Math.Clamp((time - now.Run.startTime - now.Round * now.Season.RoundTime()) / DAY, 0, now.Season.runTime / DAY);
        while (heat.days.Count < gone) heat.days.Add(heat.Score);
    }

    /// <summary>The first row with a higher class from now on, the last with a lower one. Who hasn't rowed stays where he is.</summary>
    public static void End(Circle circle, Regatta.Crew crew, TplGuildActivity season)
    {
        var heat = crew.heats[^1];
        heat.rank = Array.Find(Rank(circle, crew, season, season.runTime), row => row.guildId == circle.Id)!.rank;
        int way = heat.Players == 0 ? 0 : heat.rank <= season.upRank ? 1 : heat.rank >= season.downRank ? -1 : 0;
        circle.Sign.level = heat.nextLevel = Math.Clamp(heat.level + way, 1, circle.World.Tables.Sorted<TplGuildActivityLevel>().Length);
        if (heat.Score > 0) Trophies.Win(circle, heat.level, heat.rank);
        circle.FindBadges();
    }

    static RespGuildActGroupRankData[] Rank(Circle circle, Regatta.Crew crew, TplGuildActivity season, int gone)
    {
        var (heat, round) = (crew.heats[^1], crew.heats.Count - 1);
        int own = heat.Score, players = Math.Max(1, heat.Players);
        List<RespGuildActGroupRankData> rows = [new() { guildId = circle.Id, name = circle.Sign.name, badge = circle.Sign.badge, guildLevel = heat.level, score = own, scoreList = [.. heat.days, own] }];
        for (int i = 0; i < RIVALS; i++)
        {
            uint chance = FarCircles.Hash($"{crew.scheduleId}/{round}/{i}");
            int At(int seconds, int ownThen) => FarCircles.ScoreOf(chance, players, seconds / (double)Math.Max(1, season.runTime), ownThen);
            int score = At(gone, own);
            rows.Add(new()
            {
                guildId = FarCircles.IdOf(i), name = FarCircles.NameOf(i), badge = FarCircles.BadgeOf(i), guildLevel = heat.level, score = score,
                scoreList = [.. heat.days.Select((then, day) => Math.Min(score, At((day + 1) * DAY, then))), score]
            });
        }
        RespGuildActGroupRankData[] ranked = [.. rows.OrderByDescending(static row => row.score).ThenByDescending(row => row.guildId == circle.Id)];
        for (int i = 0; i < ranked.Length; i++) ranked[i].rank = i + 1;
        return ranked;
    }

    [Request("guildGetActivityGroupRankData")]
    static object GetRace(Account account) => new
    {
        data = Regatta.Of(account) is { } found ? Rank(found.Circle, found.Crew, found.Now.Season, Math.Min(found.Now.Season.runTime, account.Now - found.Now.Run.startTime - found.Now.Round * found.Now.Season.RoundTime())) : []
    };

    // ---- the season

    /// <summary>The two best of so many rounds.</summary>
    static long TotalOf(int number, string season, int rounds)
    {
        const int CLASS = 600, LUCK = 900;
        return Enumerable.Range(0, rounds).Select(round => FarCircles.LevelOf(number) * CLASS + FarCircles.Hash($"{season}/{round}/{number}") % LUCK).OrderDescending().Take(2).Sum() * SHOWN;
    }

    static List<RespGuildActGlobalRankData> Everybody(Circle? circle, Regatta.Crew? crew, string season, int rounds, long own)
    {
        var rows = Enumerable.Range(0, FarCircles.COUNT).Select(number => new RespGuildActGlobalRankData
        {
            guildId = FarCircles.IdOf(number), name = FarCircles.NameOf(number), badge = FarCircles.BadgeOf(number), guildLevel = FarCircles.LevelOf(number), score = TotalOf(number, season, rounds)
        }).ToList();
        if (circle is not null && own > 0) rows.Add(new() { guildId = circle.Id, name = circle.Sign.name, badge = circle.Sign.badge, guildLevel = crew!.heats.Max(static heat => heat.level), score = own });
        rows = [.. rows.OrderByDescending(static row => row.score)];
        for (int i = 0; i < rows.Count; i++) rows[i].rank = i + 1;
        return rows;
    }

    /// <summary>Where a Circle has come to at the end of a season; 0 for one that has not rowed.</summary>
    public static int SeasonRank(Circle circle, Regatta.Crew crew, TplGuildActivity season) =>
        Everybody(circle, crew, crew.scheduleId, season.times, crew.Total).Find(row => row.guildId == circle.Id)?.rank ?? 0;

    /// <param name="type">0: the best. While nobody has finished a round, those of the season before.</param>
    [Request("guildGetActivityGlobalRankData")]
    static object GetSeason(Account account, int type)
    {
        if (Regatta.Of(account) is not { } found) return new { data = Array.Empty<RespGuildActGlobalRankData>() };
        int rounds = found.Crew.heats.Count(static heat => heat.isOver);
        var rows = rounds == 0 ? Everybody(found.Circle, found.Crew, $"before {found.Crew.scheduleId}", found.Now.Season.times, found.Crew.before) : Everybody(found.Circle, found.Crew, found.Crew.scheduleId, rounds, found.Crew.Total);
        return new { data = type == QMConfig.GUILD_ACT_GLOBAL_RANK_TOP3 ? rows.Take(BEST) : rows.Where(row => row.rank <= SHOWN_PLACES || row.guildId == found.Circle.Id) };
    }
}
