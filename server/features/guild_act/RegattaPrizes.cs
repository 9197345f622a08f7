/*
 * Hands out what a finished round of the regatta has earned: one prize for the place and chests
 * for the score. All three requests go through Result, which gives a round only from the settling
 * stage on and only to those who were in. The page of the race holds the ids of those already
 * paid; GetState reads them, while TakePlace and OpenChests add to them, so that nobody is paid
 * twice.
 */
using static Town.RespCommon;

namespace Town.Server;

/// <summary>What a round brings on Tuesday: prizes for the place, and the chests whose buoys were passed. Only for those who rowed.</summary>
static class RegattaPrizes
{
    const string CAUSE = "GuildActivity";

    /// <summary>
    /// Null stands for no regatta, a round not yet settling, and an account that isn't among the
    /// rowers or isn't in.
    /// </summary>
    static (Regatta.Heat Heat, RegattaRace.Page Page, Regatta.Moment Now)? Result(Account account) =>
        Regatta.Of(account) is { Now.Stage: >= GuildContest.STAGE_SETTLE } found && found.Heat.rowers.GetValueOrDefault(account.Id) is { IsIn: true }
            ? (found.Heat, RegattaRace.PageOf(found.Circle, found.Heat, found.Now), found.Now) : null;

    static TplGuildActivityScoreReward[] Chests(Account account, Regatta.Heat heat, Regatta.Moment now)
    {
        // Keeps the thresholds from being worked out for zero players.
        int players = Math.Max(1, heat.Players);
        // Reaching a threshold exactly is enough: with thresholds of 100, 200 and 300, a score of
        // 200 earns two chests. The order, lowest first, gives OpenChests its indexes.
        return [.. account.Tables.Sorted<TplGuildActivityScoreReward>().Where(tier => tier.rewardId == now.Season.scoreRewardId && tier.level <= heat.level && tier.Threshold(players) <= heat.Score).OrderBy(tier => tier.Threshold(players))];
    }

    /// <summary>
    /// Paid goes before due, as a reward already taken is still due by its conditions.
    /// </summary>
    static int StatusOf(bool isDue, bool isPaid) => isPaid ? QMConfig.GUILD_ACT_REWARD_STATUS_DONE : isDue ? QMConfig.GUILD_ACT_REWARD_STATUS_VALID : QMConfig.GUILD_ACT_REWARD_STATUS_NONE;

    [Request("guildGetActivityRewardData")]
    static RespGuildGetActivityRewardData GetState(Account account)
    {
        // Looking is answered with an empty list, where the two requests that pay refuse.
        if (Result(account) is not { } round) return new() { data = [] };
        return new()
        {
            data =
            [
                new()
                {
                    // Whoever gets past Result has a place, so that prize is due in any case;
                    // chests need at least one threshold reached.
                    times = round.Now.Round, score = round.Heat.Score, rank = round.Page.rank, rankStatus = StatusOf(true, round.Page.placePaid.Contains(account.Id)),
                    status = StatusOf(Chests(account, round.Heat, round.Now).Length > 0, round.Page.chestsPaid.Contains(account.Id))
                }
            ]
        };
    }

    [Request("guildGetActivityGroupRankReward")]
    static RespGuildGetActivityGroupRankReward TakePlace(Account account)
    {
        // Add both asks and marks: it returns false for somebody already paid. It stands last, so
        // nobody is marked without a valid round.
        if (Result(account) is not { } round || !round.Page.placePaid.Add(account.Id)) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Both ends belong to the row: one from 4 to 10 fits rank 4 as well as rank 10.
        var row = account.Tables.Sorted<TplGuildActivityRankReward>().FirstOrDefault(row => row.rewardId == round.Now.Season.rankRewardId && row.start <= round.Page.rank && round.Page.rank <= row.end);
        return new() { oldLevel = round.Heat.level, level = round.Page.level, rewards = row is null ? new() : account.Give(row, CAUSE, round.Heat.level) };
    }

    [Request("guildGetActivityScoreReward")]
    static object OpenChests(Account account)
    {
        // Marks the account only once there is a chest to open.
        if (Result(account) is not { } round || Chests(account, round.Heat, round.Now) is not { Length: > 0 } chests || !round.Page.chestsPaid.Add(account.Id)) throw new RefusedException(ErrorCodes.NOT_THERE);
        // ToArray makes the drops happen here, once and in order, and not whenever the answer is
        // read.
        return new { data = chests.Select((tier, index) => new RespGuildActScoreReward { index = index, itemDrop = [.. account.Drop(tier.dropListId, CAUSE)] }).ToArray() };
    }
}
