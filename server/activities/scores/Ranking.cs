namespace Town.Server;

/// <summary>The ranking of a contest, among everybody who plays here and townspeople. The score of a townsperson follows from the run, the
/// person and the time, so it is never saved.</summary>
static class Ranking
{
    /// <summary>How many people take part, and how many of them are in one group (a street). Every contest has other groups.</summary>
    const int TOWN = 100, STREET = 50;

    /// <summary>Everybody who has a point, the best first.</summary>
    [Request<ReqGetOperationRankData>]
    static RespOperationRankData GetRanks(Account account, string scheduleId, int type)
    {
        var run = ScheduleRequests.Running(account).FirstOrDefault(run => run.scheduleId == scheduleId)
            ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        var others = Others(account, run, type);
        int own = account.ScoreOf(scheduleId).score;
        List<UserRankData> all = [.. others.Where(static other => other.Score > 0)
            .Select(other => RowOf(other.Player ?? Townspeople.Of(account.World, other.Person), other.Score))];
        int rank = PlaceOf(account, run, type);
        if (rank > 0) all.Insert(rank - 1, RowOf(account, own));
        for (int i = 0; i < all.Count; i++) all[i].rank = i + 1;
        return new() { data = [.. all] };
    }

    static UserRankData RowOf(Account account, int score) =>
        new() { gId = account.Id, name = account.Record.name, icon = account.Record.icon.Split('|')[0], guildId = "", score = score };

    /// <summary>The player's place, 0 without a point. Of two players with the same score the one who came to town first is ahead,
    /// and townspeople come after both.</summary>
    public static int PlaceOf(Account account, RespCommon.OperationScheduleData run, int type)
    {
        int own = account.ScoreOf(run.scheduleId).score;
        if (own == 0) return 0;
        HashSet<Account> elders = [.. account.World.Players.TakeWhile(player => player != account)];
        return Others(account, run, type)
            .Count(other => other.Score > own || (other.Score == own && other.Player is { } player && elders.Contains(player))) + 1;
    }

    /// <summary>Everybody else, the best first. With the same score players come first, then townspeople by their numbers.</summary>
    static (Account? Player, int Person, int Score)[] Others(Account account, RespCommon.OperationScheduleData run, int type)
    {
        int best = account.Tables.Row<TplAct>(run.actId)?.best ?? 0, street = (int)(FarGuilds.Hash(run.scheduleId) % (TOWN / STREET));
        var people = Enumerable.Range(0, TOWN)
            .Where(person => type == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL || person % (TOWN / STREET) == street);
        if (type != QMConfig.ACTIVITY_RANK_TYPE_GLOBAL) people = people.Take(STREET - 1); // the player lives there, too
        return
        [
            .. account.OtherPlayers.Select(player => ((Account?)player, 0, player.ScoreOf(run.scheduleId).score))
                .Concat(people.Select(person => ((Account?)null, person, ScoreOf(person, run, best, account.Now))))
                .OrderByDescending(static other => other.Item3).ThenBy(static other => other.Item2)
        ];
    }

    /// <summary>A townsperson's score. A few people do much, most a little; some begin at once, others later, and the first points come
    /// fastest. It never falls.</summary>
    internal static int ScoreOf(int person, RespCommon.OperationScheduleData run, int best, int now)
    {
        const int STEP = 5;
        uint chance = FarGuilds.Hash($"{run.scheduleId}/{person}");
        double zeal = (chance & 0xFFFF) / 65535.0, sleep = Math.Max(0, (chance >> 16) / 65535.0 * 0.6 - 0.2);
        double gone = Math.Clamp((now - run.startTime) / (double)Math.Max(1, run.endTime - run.startTime), 0, 1);
        double share = Math.Sqrt(Math.Clamp((gone - sleep) / (0.97 - sleep), 0, 1));
        return (int)(best * (0.04 + 0.96 * zeal * zeal * zeal) * share / STEP) * STEP;
    }
}
