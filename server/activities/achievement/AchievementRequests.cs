/*
 * Counts deeds for each achievement and pays its stages one at a time. Hear adds each matching
 * deed to a total, and Claim compares that total with the next unclaimed stage. Both reach their
 * entry through Record, which creates it on first use. A claim doesn't lower the total, so the
 * stages' counts are measured from the very beginning.
 */
namespace Town.Server;

/// <summary>Achievements: what players do is counted for good, and each stage is rewarded once.</summary>
static class AchievementRequests
{
    [Kept("Town.Server.AchievementRequests+Bench")]
    sealed class Achievements
    {
        public Dictionary<string, AchievementData> deeds = [];
    }

    static AchievementData Record(Account account, string id)
    {
        var deeds = account.Get<Achievements>().deeds;
        return deeds.GetOrAdd(id, static tplId => new() { tplId = tplId });
    }

    [Request<ReqGetAchievementData>]
    static RespAchievementData GetAll(Account account) => new() { data = [.. account.Get<Achievements>().deeds.Values] };

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        foreach (var row in account.Tables.Sorted<TplAchievement>())
        {
            // A row without target ids takes every deed of its kind.
            if (row.logic != deed.What || (row.targetIds.Length > 0 && !row.targetIds.Contains(deed.Id))) continue;
            var record = Record(account, row.id);
            record.curr += deed.Count;
            account.Push(new RespAchievementUpdate { data = new() { tplId = row.id, curr = record.curr } });
        }
    }

    [Request<ReqGetAchievementReward>]
    static RespAchievementReward Claim(Account account, string tplId)
    {
        // The index is the number of stages already claimed, and stages count from 1: with an
        // index of 2, stage 3 is next. If there is no such stage, nothing is left to claim. A
        // total that reaches several stages needs one claim for each.
        var record = Record(account, tplId);
        var stage = account.Tables.Part<TplAchievementStage>(tplId, record.rewardIdx + 1, per: 100)
            ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        if (record.curr < stage.count) throw new RefusedException(ErrorCodes.TOO_EARLY);
        record.rewardIdx++;
        return new() { rewards = account.Give(stage, Causes.AchievementReward), rewardIdx = record.rewardIdx };
    }

    /// <summary>Some achievements can be claimed, others are well on their way.</summary>
    [Prepared("gallery"), Prepared("bragging")]
    static void WithDeeds(Account account)
    {
        foreach (var (index, row) in account.Tables.Sorted<TplAchievement>().Index())
            if (index < 7 && account.Tables.Part<TplAchievementStage>(row.id, 1, per: 100) is { } first)
                Record(account, row.id).curr = index < 2 ? first.count : first.count * 3 / 5;
        // This replaces what the loop gave the third achievement: 55 done and two stages claimed,
        // so that the next claim is for stage 3.
        if (account.Tables.Sorted<TplAchievement>() is [_, _, var third, ..])
        {
            Record(account, third.id).curr = 55;
            Record(account, third.id).rewardIdx = 2;
        }
    }
}
