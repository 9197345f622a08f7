using static Town.RespCommon;

namespace Town.Server;

/// <summary>The prizes of the guild contest: for the place and the score in a round and, after the last one, for the whole season.
/// Only for members who took part.</summary>
static class GuildActPrizes
{
    static (GuildAct.Crew Crew, GuildAct.Heat Heat, GuildAct.Moment Now)? Result(Account account) =>
        GuildAct.Of(account) is { Now.Stage: >= GuildContest.STAGE_SETTLE } found
        && found.Heat.rowers.GetValueOrDefault(account.Id) is { IsAboard: true }
            ? (found.Crew, found.Heat, found.Now)
            : null;

    // ---- what is due

    /// <summary>The row with the prizes for the guild's place. In the third league they are given three times, and so on.</summary>
    static TplGuildActivityRankReward? Place(Account account, GuildAct.Heat heat, TplGuildActivity season) =>
        account.Tables.Sorted<TplGuildActivityRankReward>()
            .FirstOrDefault(row => row.rewardId == season.rankRewardId && row.start <= heat.rank && heat.rank <= row.end);

    static TplGuildActivityScoreReward[] Chests(Account account, GuildAct.Heat heat, TplGuildActivity season)
    {
        int players = Math.Max(1, heat.Players);
        return [.. account.Tables.Sorted<TplGuildActivityScoreReward>()
            .Where(tier => tier.rewardId == season.scoreRewardId && tier.level <= heat.level && tier.Threshold(players) <= heat.Score)
            .OrderBy(tier => tier.Threshold(players))];
    }

    static (int Rank, ActRankRewardList? Band) OfSeason(Guild guild, GuildAct.Crew crew, GuildAct.Moment now)
    {
        int rank = GuildActRace.SeasonRank(guild, crew, now.Season);
        return (rank, now.Run.actGlobalRankRewardTpl?.list.FirstOrDefault(band => band.start <= rank && rank <= band.end));
    }

    static bool IsLast(GuildAct.Moment now) => now.Round + 1 >= now.Season.times;

    // ---- on the quay

    static int StatusOf(bool isDue, bool isPaid) =>
        isPaid ? QMConfig.GUILD_ACT_REWARD_STATUS_DONE
        : isDue ? QMConfig.GUILD_ACT_REWARD_STATUS_VALID
        : QMConfig.GUILD_ACT_REWARD_STATUS_NONE;

    [Request<ReqGuildGetActivityRewardData>]
    static RespGuildGetActivityRewardData GetState(Account account)
    {
        if (Result(account) is not { } found) return new() { data = [] };
        var (crew, heat, now) = found;
        var (rank, band) = IsLast(now) ? OfSeason(account.NeedGuild(), crew, now) : default;
        return new()
        {
            globalRank = rank, globalRankStatus = StatusOf(band is not null, heat.seasonPaid.Contains(account.Id)),
            data =
            [
                new()
                {
                    times = now.Round, score = heat.Score, rank = heat.rank,
                    rankStatus = StatusOf(isDue: true, heat.placePaid.Contains(account.Id)),
                    status = StatusOf(Chests(account, heat, now.Season).Length > 0, heat.chestsPaid.Contains(account.Id))
                }
            ]
        };
    }

    [Request<ReqGuildGetActivityGroupRankReward>]
    static RespGuildGetActivityGroupRankReward TakePlace(Account account)
    {
        if (Result(account) is not { } round || !round.Heat.placePaid.Add(account.Id)) throw new RefusedException(ErrorCodes.NOT_THERE);
        var row = Place(account, round.Heat, round.Now.Season);
        return new()
        {
            oldLevel = round.Heat.level, level = round.Heat.nextLevel,
            rewards = row is null ? new() : account.Give(row, Causes.GuildActivity, round.Heat.level)
        };
    }

    [Request<ReqGuildGetActivityScoreReward>]
    static RespCommonGetData<RespGuildActScoreReward> OpenChests(Account account)
    {
        if (Result(account) is not { } round || Chests(account, round.Heat, round.Now.Season) is not { Length: > 0 } chests
                || !round.Heat.chestsPaid.Add(account.Id))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return new()
        {
            data = [.. chests.Select((tier, index) =>
                new RespGuildActScoreReward { index = index, itemDrop = [.. account.Drop(tier.dropListId, Causes.GuildActivity)] })]
        };
    }

    [Request<ReqGuildGetActivityGlobalRankReward>]
    static RespGetCommonReward TakeSeason(Account account)
    {
        if (Result(account) is not { } round || !IsLast(round.Now)
                || OfSeason(account.NeedGuild(), round.Crew, round.Now).Band is not { } band || !round.Heat.seasonPaid.Add(account.Id))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return new() { rewards = account.Give(band, Causes.GuildActivity) };
    }

    // ---- in the post

    /// <summary>Sends a member everything that they have won and not claimed.</summary>
    public static void SendUnclaimed(Account member, Guild guild, GuildAct.Crew crew, GuildAct.Heat heat, GuildAct.Moment now, bool isLast)
    {
        if (Townspeople.IsOne(member)) return;
        List<(string Id, int Type, int Count)> left = [];
        if (heat.placePaid.Add(member.Id) && Place(member, heat, now.Season) is { } prize)
            left.AddRange(prize.Rewards.Select(gift => gift with { Count = gift.Count * heat.level }));
        if (heat.chestsPaid.Add(member.Id))
            foreach (var chest in Chests(member, heat, now.Season)) left.AddRange(member.DrawPrizes(chest.dropListId));
        if (isLast && heat.seasonPaid.Add(member.Id) && OfSeason(guild, crew, now).Band is { } band)
            left.AddRange(band.Rewards);
        member.SendPrizes(member.Tables.Row<TplAct>(now.Run.actId)?.mailId ?? "", left);
    }
}
