namespace Town;

/// <summary>The rules of contests between guilds. Client and server follow them alike.</summary>
public static class GuildContest
{
    public const int STAGE_ACTIVE = 1, STAGE_RANKING = 2, STAGE_SETTLE = 3, STAGE_TRUCE = 4;

    /// <summary>The highest level of a guild, and how many of its rounds count for the season: the best ones.</summary>
    public const int TOP_LEVEL = 5, COUNTED_ROUNDS = 2;

    /// <summary>Seconds from the start of one round to the start of the next.</summary>
    public static int RoundTime(this TplGuildActivity season) => season.runTime + season.sleepTime;

    /// <returns>The round's number x 10 + its stage, or 0 without a season; and when to look again, or 0 for never.</returns>
    public static (int Progress, int Next) At(RespCommon.OperationScheduleData? schedule, TplGuildActivity? season, int now)
    {
        if (schedule?.status == ActivityState.PENDING) return (STAGE_TRUCE, schedule.startTime);
        if (schedule is null || season is not { times: > 0 } || season.RoundTime() <= 0) return default;
        int rest = season.times * 10 + STAGE_TRUCE;
        if (schedule.status == ActivityState.ENDED) return (rest, schedule.showEndTime);
        if (schedule.status != ActivityState.RUNNING) return default;
        int round = (now - schedule.startTime) / season.RoundTime(), into = (now - schedule.startTime) % season.RoundTime(),
            ranked = season.runTime + season.rankTime;
        var (stage, end) = into < season.runTime ? (STAGE_ACTIVE, season.runTime)
            : into < ranked ? (STAGE_RANKING, ranked)
            : (STAGE_SETTLE, season.RoundTime());
        return (round >= season.times ? rest : (round + 1) * 10 + stage, schedule.startTime + season.RoundTime() * round + end);
    }

    /// <summary>Whether guilds are being grouped now for the next round.</summary>
    /// <param name="window">For how many seconds before each start this happens.</param>
    public static bool IsGrouping(int start, TplGuildActivity season, int window, double now) =>
        Enumerable.Range(0, Math.Max(0, season.times)).Select(round => start + round * season.RoundTime())
            .Any(begin => begin - window < now && now < begin);

    /// <summary>The coins that a task pays. Tasks of the whole season pay more.</summary>
    public static int CoinsOf(TplGuildActivityTask task, TplGuildActivity? season) =>
        task.IsSeasonTask() ? (int)MathF.Floor(((season?.seasonTaskBonus ?? 0) + 100) / 100f * task.goodsItemNum) : task.goodsItemNum;

    /// <summary>The score that a tier of rewards asks of this many players.</summary>
    public static int Threshold(this TplGuildActivityScoreReward tier, int players) =>
        tier.scoreList.Length == 0 ? int.MaxValue : tier.scoreList[Math.Clamp(players - 1, 0, tier.scoreList.Length - 1)];

    public static int TiersReached(IEnumerable<TplGuildActivityScoreReward> tiers, int score, int players, int guildLevel) =>
        tiers.Count(tier => tier.level <= guildLevel && tier.Threshold(players) <= score);

    /// <summary>Gems that bring the next task to an empty place at once.</summary>
    public static int HurryPrice(TplGuildActivity? season, int left) => Prices.HurryPrice(left, HOUR, season?.speedTaskCost ?? 0);
}
