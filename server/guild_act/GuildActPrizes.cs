/*
 * Works out what a member has won and pays it once, either on request or by post through
 * SendUnclaimed. Result lets requests through only from the settling stage on and for those who
 * took part; Place, Chests and OfSeason then find the table rows that apply. Both ways share the
 * round's sets placePaid, chestsPaid and seasonPaid: adding an id marks the prize as paid, and an
 * Add that returns false means that it already was.
 */
using static Town.RespCommon;

namespace Town.Server;

/// <summary>The prizes of the guild contest: for the place and the score in a round and, after the last one, for the whole season.
/// Only for members who took part.</summary>
static class GuildActPrizes
{
    static (GuildAct.Record Record, GuildAct.Round Round, GuildAct.Moment Now)? Result(Account account) =>
        GuildAct.Of(account) is { Now.Stage: >= GuildContest.STAGE_SETTLE } found
        && found.Round.rowers.GetValueOrDefault(account.Id) is { TakesPart: true }
            ? (found.Record, found.Round, found.Now)
            : null;

    // ---- what is due

    /// <summary>The row with the prizes for the guild's place. In the third league they are given three times, and so on.</summary>
    static TplGuildActivityRankReward? Place(Account account, GuildAct.Round round, TplGuildActivity season) =>
        account.Tables.Sorted<TplGuildActivityRankReward>()
            .FirstOrDefault(row => row.rewardId == season.rankRewardId && row.start <= round.rank && round.rank <= row.end);

    /// <summary>
    /// Tiers of lower leagues count too, since only those above the round's level are left out. The
    /// order, lowest threshold first, decides the index of each chest in OpenChests.
    /// </summary>
    static TplGuildActivityScoreReward[] Chests(Account account, GuildAct.Round round, TplGuildActivity season)
    {
        // At least 1, so that no threshold is worked out for zero players.
        int players = Math.Max(1, round.Players);
        return [.. account.Tables.Sorted<TplGuildActivityScoreReward>()
            .Where(tier => tier.rewardId == season.scoreRewardId && tier.level <= round.level && tier.Threshold(players) <= round.Score)
            .OrderBy(tier => tier.Threshold(players))];
    }

    /// <summary>
    /// The rank is 0 for a guild that isn't in the ranking. Band is null when no row spans the rank
    /// or the run has no table of season prizes.
    /// </summary>
    static (int Rank, ActRankRewardList? Band) OfSeason(Guild guild, GuildAct.Record record, GuildAct.Moment now)
    {
        int rank = GuildActRace.SeasonRank(guild, record, now.Season);
        return (rank, now.Run.actGlobalRankRewardTpl?.list.FirstOrDefault(band => band.start <= rank && rank <= band.end));
    }

    /// <summary>
    /// RoundIndex counts from 0: with times = 3, index 1 gives 2 and isn't the last, index 2 gives
    /// 3 and is.
    /// </summary>
    static bool IsLast(GuildAct.Moment now) => now.RoundIndex + 1 >= now.Season.times;

    // ---- on request

    static int StatusOf(bool isDue, bool isPaid) =>
        isPaid ? QMConfig.GUILD_ACT_REWARD_STATUS_DONE
        : isDue ? QMConfig.GUILD_ACT_REWARD_STATUS_VALID
        : QMConfig.GUILD_ACT_REWARD_STATUS_NONE;

    [Request<ReqGuildGetActivityRewardData>]
    static RespGuildGetActivityRewardData GetState(Account account)
    {
        if (Result(account) is not { } found) return new() { data = [] };
        var (record, round, now) = found;
        // Before the last round the default gives rank 0 and no band, so the season's prize isn't
        // shown as due.
        var (rank, band) = IsLast(now) ? OfSeason(account.NeedGuild(), record, now) : default;
        return new()
        {
            globalRank = rank, globalRankStatus = StatusOf(band is not null, round.seasonPaid.Contains(account.Id)),
            data =
            [
                new()
                {
                    // The place counts as due even if no row covers the rank; TakePlace then still
                    // answers with the old and new league, but with empty rewards.
                    times = now.RoundIndex, score = round.Score, rank = round.rank,
                    rankStatus = StatusOf(isDue: true, round.placePaid.Contains(account.Id)),
                    status = StatusOf(Chests(account, round, now.Season).Length > 0, round.chestsPaid.Contains(account.Id))
                }
            ]
        };
    }

    [Request<ReqGuildGetActivityGroupRankReward>]
    static RespGuildGetActivityGroupRankReward TakePlace(Account account)
    {
        if (Result(account) is not { } found || !found.Round.placePaid.Add(account.Id)) throw new RefusedException(ErrorCodes.NOT_THERE);
        var row = Place(account, found.Round, found.Now.Season);
        return new()
        {
            oldLevel = found.Round.level, level = found.Round.nextLevel,
            rewards = row is null ? new() : account.Give(row, Causes.GuildActivity, found.Round.level)
        };
    }

    [Request<ReqGuildGetActivityScoreReward>]
    static RespCommonGetData<RespGuildActScoreReward> OpenChests(Account account)
    {
        // Add has to come last: a claim made before any chest is earned is refused without marking
        // the chests as paid. One claim opens all of them.
        if (Result(account) is not { } found || Chests(account, found.Round, found.Now.Season) is not { Length: > 0 } chests
                || !found.Round.chestsPaid.Add(account.Id))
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
        if (Result(account) is not { } found || !IsLast(found.Now)
                || OfSeason(account.NeedGuild(), found.Record, found.Now).Band is not { } band || !found.Round.seasonPaid.Add(account.Id))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return new() { rewards = account.Give(band, Causes.GuildActivity) };
    }

    // ---- in the post

    /// <summary>Sends a member everything that they have won and not claimed.</summary>
    public static void SendUnclaimed(Account member, Guild guild, GuildAct.Record record, GuildAct.Round round, GuildAct.Moment now,
            bool isLast)
    {
        if (Townspeople.IsOne(member)) return;
        List<(string Id, int Type, int Count)> left = [];
        // The mark is set before the row is looked up, so the place is settled even if it wins
        // nothing. The league multiplies each gift: 20 of something become 60 in league 3.
        if (round.placePaid.Add(member.Id) && Place(member, round, now.Season) is { } prize)
            left.AddRange(prize.Rewards.Select(gift => gift with { Count = gift.Count * round.level }));
        if (round.chestsPaid.Add(member.Id))
            foreach (var chest in Chests(member, round, now.Season)) left.AddRange(member.DrawPrizes(chest.dropListId));
        // Testing isLast first keeps seasonPaid untouched in the earlier rounds.
        if (isLast && round.seasonPaid.Add(member.Id) && OfSeason(guild, record, now).Band is { } band)
            left.AddRange(band.Rewards);
        member.SendPrizes(member.Tables.Row<TplAct>(now.Run.actId)?.mailId ?? "", left);
    }
}
