/*
 * Turns deeds into contest points and pays for them in steps and by rank. Count hears a deed and
 * adds points through AddScore, which updates the record of that run in the account's Book. While
 * a run is listed, steps can be claimed singly; once it has ended, the remaining steps can be
 * claimed together, and so can the prizes for rank. GetAll also cleans up: runs that are no longer
 * listed are settled by mail and dropped. What was claimed is noted in the record and in the set
 * of opened steps, and the ways to claim steps check both.
 */
namespace Town.Server;

/// <summary>The points that players collect in contests, run by run, and what they took for them.</summary>
public static class Scores
{
    /// <summary>
    /// Both dictionaries are keyed by schedule id, and an entry may be in one without the other,
    /// since each is created when first asked for.
    /// </summary>
    sealed class Book
    {
        public Dictionary<string, OperationActivityScoreRewardData> runs = [];

        /// <summary>Steps that were taken one by one, counted from 0.</summary>
        public Dictionary<string, HashSet<int>> opened = [];
    }

    extension(Account account)
    {
        /// <summary>The player's record in a run; empty as long as he has no point.</summary>
        public OperationActivityScoreRewardData ScoreOf(string scheduleId)
        {
            // Even a mere look creates and keeps a record, so callers that get an id from a client
            // check that the run exists before they come here.
            var runs = account.Get<Book>().runs;
            if (!runs.TryGetValue(scheduleId, out var record)) runs[scheduleId] = record = new() { scheduleId = scheduleId };
            return record;
        }

        /// <summary>More points in a run that is open.</summary>
        public void AddScore(string scheduleId, int points)
        {
            if (points < 1) return;
            var record = account.ScoreOf(scheduleId);
            // The sum is made in long and capped: 2,147,483,000 plus 1,000 stays at 2,147,483,647
            // instead of turning negative.
            record.score = (int)Math.Min((long)record.score + points, int.MaxValue);
            account.Push("updateOperationActivityScore", new RespCommon.UpdateOperationActivityScore { data = new() { scheduleId = scheduleId, score = record.score } });
        }
    }

    /// <summary>Contests that count deeds.</summary>
    [Hears]
    static void Count(Account account, Deed deed)
    {
        // Within one contest only the first matching entry of points counts, but the same deed can
        // score in several contests. An entry worth 5 and a deed with a count of 3 give 15 points.
        foreach (var row in account.Tables.Sorted<TplAct>())
            if (row.points.FirstOrDefault(points => new Goal(points.logic, 1, points.targetIds, points.targetMapIds).Asks(account, deed.What, deed.MapId, deed.Id)) is { } found
                && ScheduleRequests.FindRun(account, row) is { status: QMConfig.ACTIVITY_OPEN } run && row.act.minLevel <= account.Record.level)
                account.AddScore(run.scheduleId, found.score * deed.Count);
    }

    [Request("getOperationActivityScoreRewardInfo")]
    static RespOperationActivityScoreRewardInfo GetAll(Account account)
    {
        var runs = ScheduleRequests.Running(account).ToDictionary(static run => run.scheduleId);
        var book = account.Get<Book>();
        // The ids are copied into an array first, because the loop removes entries from the
        // dictionary they come from.
        foreach (string over in book.runs.Keys.Where(id => !runs.ContainsKey(id)).ToArray())
        {
            // Must come before the removals: it still reads which steps were opened.
            SendForgotten(account, book.runs[over]);
            book.runs.Remove(over);
            book.opened.Remove(over);
        }
        foreach (var record in book.runs.Values)
        {
            // Can't miss: records without a listed run were removed above, and a record carries
            // the same id as its key.
            var run = runs[record.scheduleId];
            record.groupRank = Ranking.PlaceOf(account, run, QMConfig.ACTIVITY_RANK_TYPE_GROUP);
            record.globalRank = Ranking.PlaceOf(account, run, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL);
        }
        return new() { data = [.. book.runs.Values] };
    }

    /// <summary>Chests that were reached but never opened come by mail.</summary>
    static void SendForgotten(Account account, OperationActivityScoreRewardData record)
    {
        // The id of the contest's row is whatever stands before the last hyphen of the schedule
        // id: "a-b-7" belongs to row "a-b". Nothing is sent without points, after everything was
        // claimed at once, or if the row names no mail.
        if (record.score < 1 || record.targetReward.Contains(1) || account.Tables.Row<TplAct>(record.scheduleId[..record.scheduleId.LastIndexOf('-')]) is not { mailId: { Length: > 0 } mailId } row) return;
        var opened = OpenedIn(account, record.scheduleId);
        // The index is the one that ClaimStep stores, since TakeWhile keeps the list's beginning.
        // With steps at 10, 20 and 30 points, a score of 25 and step 0 opened, only the step at 20
        // is left.
        RespCommon.RewardTargetList[] left = [.. ScoreTargets.Extend(row.scores?.targetList).TakeWhile(step => step.score <= record.score).Where((_, index) => !opened.Contains(index))];
        var gifts = left.SelectMany(static step => step.rewardIds.Zip(step.rewardNums, step.rewardTypes)).GroupBy(static gift => (Id: gift.First, Type: gift.Third)).ToArray(); // of each kind one heap
        if (left.Length > 0) account.SendMail(mailId, [.. gifts.Select(static heap => heap.Key.Id)], [.. gifts.Select(static heap => heap.Sum(static gift => gift.Second))], [.. gifts.Select(static heap => heap.Key.Type)]);
    }

    /// <summary>A single step, as soon as it is reached.</summary>
    [Request("getOperationActivityScoreReward")]
    static RespGetCommonReward ClaimStep(Account account, string scheduleId, int index)
    {
        var run = ScheduleRequests.Running(account).FirstOrDefault(run => run.scheduleId == scheduleId && run.status != QMConfig.ACTIVITY_PRE_OPEN);
        var steps = ScoreTargets.Extend(run?.actScoreRewardTpl?.targetList);
        // Refuses a bad index before the next line can create a record for it.
        if (index < 0 || index >= steps.Count) throw new RefusedException(ErrorCodes.NOT_THERE);
        var (record, opened) = (account.ScoreOf(scheduleId), OpenedIn(account, scheduleId));
        // The first condition is that the step is still unclaimed, singly or with all others; the
        // second that it is reached. Without any point, not even a step at 0 counts as reached.
        Claiming.Take(!record.targetReward.Contains(1) && !opened.Contains(index), record.score > 0 && steps[index].score <= record.score);
        opened.Add(index);
        return Pay(account, [steps[index]]);
    }

    static HashSet<int> OpenedIn(Account account, string scheduleId)
    {
        var all = account.Get<Book>().opened;
        if (!all.TryGetValue(scheduleId, out var opened)) all[scheduleId] = opened = [];
        return opened;
    }

    static RespGetCommonReward Pay(Account account, RespCommon.RewardTargetList[] steps) => new()
    {
        rewards = account.Give([.. steps.SelectMany(static step => step.rewardIds)], [.. steps.SelectMany(static step => step.rewardNums)], [.. steps.SelectMany(static step => step.rewardTypes)], Causes.ActivityScoreReward)
    };

    /// <summary>Everything on the way to the player's score at once, after the end.</summary>
    [Request("getOperationActivityAfterScoreReward")]
    static RespGetCommonReward ClaimSteps(Account account, string scheduleId)
    {
        // Ended runs first and throws for an unknown or unfinished run, so no record is created
        // for it.
        var (run, record) = (Ended(account, scheduleId), account.ScoreOf(scheduleId));
        RespCommon.RewardTargetList[] reached = [.. ScoreTargets.Extend(run.actScoreRewardTpl?.targetList).TakeWhile(step => step.score <= record.score)];
        Claiming.Take(!record.targetReward.Contains(1), record.score > 0 && reached.Length > 0);
        // The 1 marks the whole run as claimed: it stops ClaimStep, a second call of this method
        // and the mail of SendForgotten.
        record.targetReward = [1];
        var opened = OpenedIn(account, scheduleId);
        // Steps that were already paid singly are left out here, by the same index.
        return Pay(account, [.. reached.Where((_, index) => !opened.Contains(index))]);
    }

    /// <summary>The prizes of the player's place: first among his neighbours, then in the whole town.</summary>
    [Request("getOperationActivityRankReward")]
    static RespGetCommonReward ClaimRank(Account account, string scheduleId, int type)
    {
        var (run, record) = (Ended(account, scheduleId), account.ScoreOf(scheduleId));
        bool isTown = type == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;
        int place = Ranking.PlaceOf(account, run, type);
        // Both ends of a band belong to it, so a band from 4 to 10 covers places 4 and 10; if
        // bands overlap, the first in the list wins.
        var band = (isTown ? run.actGlobalRankRewardTpl : run.actGroupRankRewardTpl)?.list.FirstOrDefault(band => band.start <= place && place <= band.end);
        // The town's prize can be taken only after the group's, unless the run has no group prizes
        // at all.
        Claiming.Take((isTown ? record.globalReward : record.groupReward) == 0, band is not null && (!isTown || record.groupReward == 1 || run.actGroupRankRewardTpl is null));
        if (isTown) record.globalReward = 1;
        else record.groupReward = 1;
        return new() { rewards = account.Give(band!.rewardIds, band.rewardNums, band.rewardTypes, Causes.ActivityRankReward) };
    }

    /// <summary>
    /// Distinguishes a run that isn't listed from one that is listed but not yet in its final
    /// display phase.
    /// </summary>
    static RespCommon.OperationScheduleData Ended(Account account, string scheduleId) =>
        ScheduleRequests.Running(account).FirstOrDefault(run => run.scheduleId == scheduleId) switch
        {
            null => throw new RefusedException(ErrorCodes.NOT_THERE),
            { status: QMConfig.ACTIVITY_END_SHOW } run => run,
            _ => throw new RefusedException(ErrorCodes.TOO_EARLY)
        };
}
