/*
 * Keeps one record per run with the score and the marks of what has been paid, plus the set of
 * steps opened singly. Deeds and other activities add points through AddScore. Rewards leave in
 * one of two ways: the player claims them while the run is listed, or SendUnclaimed mails the rest
 * once it has left the list. Both ways check and set the same marks, which is what keeps a reward
 * from being paid twice. Places are worked out by Ranking whenever they are needed.
 */
namespace Town.Server;

/// <summary>The points that players collect in contests, run by run, and the rewards that they have claimed for them.</summary>
public static class Scores
{
    [Kept("Town.Server.Scores+Book")]
    sealed class Book
    {
        public Dictionary<string, OperationActivityScoreRewardData> runs = [];

        /// <summary>The steps whose rewards were claimed one by one, counted from 0.</summary>
        public Dictionary<string, HashSet<int>> opened = [];
    }

    /// <summary>How long after a contest a score still counts for the places of players who are paid later.</summary>
    const int REMEMBERED = 8 * 7 * DAY;

    extension(Account account)
    {
        /// <summary>The player's record in a run; empty until the first point.</summary>
        public OperationActivityScoreRewardData ScoreOf(string scheduleId)
        {
            var runs = account.Get<Book>().runs;
            // Even a mere look stores a record with no points. SendUnclaimed drops such records
            // when their run is no longer listed.
            return runs.GetOrAdd(scheduleId, static id => new() { scheduleId = id });
        }

        /// <summary>Adds points in a run that is open.</summary>
        public void AddScore(string scheduleId, int points)
        {
            if (points < 1) return;
            var record = account.ScoreOf(scheduleId);
            // Added as long and capped, since an int sum would wrap to a negative score:
            // 2147483600 + 100 becomes 2147483647.
            record.score = (int)Math.Min((long)record.score + points, int.MaxValue);
            // The client gets the new total, not the gain.
            account.Push(new RespCommon.UpdateOperationActivityScore { data = new() { scheduleId = scheduleId, score = record.score } });
        }
    }

    /// <summary>Adds the points for a deed in every contest that counts it.</summary>
    [Hears]
    static void Count(Account account, Deed deed)
    {
        // Within one contest only the first matching entry counts, but the same deed can score in
        // several contests. An entry worth 3 with a deed count of 4 adds 12.
        foreach (var row in account.Tables.Sorted<TplAct>())
            if (row.points.FirstOrDefault(points => new Goal(points.logic, 1, points.targetIds, points.targetMapIds)
                        .Asks(account, deed.What, deed.MapId, deed.Id)) is { } found
                    && ScheduleRequests.FindRun(account, row) is { status: ActivityState.RUNNING } run
                    && row.act.minLevel <= account.Record.level)
                account.AddScore(run.scheduleId, found.score * deed.Count);
    }

    [Request<ReqGetOperationActivityScoreRewardInfo>]
    static RespOperationActivityScoreRewardInfo GetAll(Account account)
    {
        var running = ScheduleRequests.Running(account).ToList();
        // Settles runs that have left the list before the records are read.
        SendUnclaimed(account, running);
        var book = account.Get<Book>();
        var runs = running.ToDictionary(static run => run.scheduleId);
        // Records of past runs can still be in the book, and they have no run to look up below.
        OperationActivityScoreRewardData[] current = [.. book.runs.Values.Where(record => runs.ContainsKey(record.scheduleId))];
        foreach (var record in current)
        {
            var run = runs[record.scheduleId];
            record.groupRank = Ranking.PlaceOf(account, run, QMConfig.ACTIVITY_RANK_TYPE_GROUP);
            record.globalRank = Ranking.PlaceOf(account, run, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL);
        }
        return new() { data = current };
    }

    /// <summary>Sends by mail what was won in runs that are over and never claimed.</summary>
    internal static void SendUnclaimed(Account account, List<RespCommon.OperationScheduleData> running)
    {
        // Must come before the loop, because it can add points for a finished job, and the mail is
        // worked out from the score.
        MarathonRequests.CloseBoards(account, running); // the last points
        var book = account.Get<Book>();
        // A run that has ended but can still be claimed is listed, so it is left alone here. The
        // copy lets the loop remove entries.
        foreach (var (id, record) in book.runs.Where(entry => !running.Exists(run => run.scheduleId == entry.Key)).ToArray())
        {
            // Without points or without its row there is nothing to pay, and the null makes the
            // record go below.
            var run = record.score > 0 ? ScheduleRequests.Past(account, id) : null;
            // Skips a record once all three marks are set, as this runs again every second.
            if (run is not null && !(record.targetReward.Contains(1) && record is { groupReward: 1, globalReward: 1 }))
            {
                if (account.Need<TplAct>(run.actId).mailId is not "" and var mailId)
                    account.SendPrizes(mailId,
                        [.. ChestsOf(account, run, record), .. PrizesOf(account, run, record, QMConfig.ACTIVITY_RANK_TYPE_GROUP),
                            .. PrizesOf(account, run, record, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL)]);
                // Set only after the prizes are gathered, since ChestsOf and PrizesOf leave out
                // whatever is marked.
                record.targetReward = [1];
                record.groupReward = 1;
                record.globalReward = 1;
            }
            // A paid record stays for 56 days after the end, because other players' places are
            // counted from it.
            if (run is null || account.Now > run.endTime + REMEMBERED) book.runs.Remove(id);
            // The single steps can go, as the mark in targetReward now covers them all.
            book.opened.Remove(id);
        }
    }

    /// <summary>
    /// Leaves out steps opened singly: with steps 0 to 2 reached and 1 opened, the rewards of 0 and
    /// 2 remain.
    /// </summary>
    static IEnumerable<(string, int, int)> ChestsOf(Account account, RespCommon.OperationScheduleData run,
        OperationActivityScoreRewardData record)
    {
        var opened = OpenedIn(account, run.scheduleId);
        return record.targetReward.Contains(1) ? [] : Reached(run, record).Where((_, index) => !opened.Contains(index))
            .SelectMany(static step => step.Rewards);
    }

    static IEnumerable<(string, int, int)> PrizesOf(Account account, RespCommon.OperationScheduleData run,
            OperationActivityScoreRewardData record, int type) =>
        !IsPaid(record, type) && BandOf(account, run, type) is { } band ? band.Rewards : [];

    /// <summary>
    /// A mark of 1 means paid. Any type other than the global one is treated as the group.
    /// </summary>
    static bool IsPaid(OperationActivityScoreRewardData record, int type) =>
        (type == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL ? record.globalReward : record.groupReward) == 1;

    /// <summary>The prizes for the player's place, or null.</summary>
    static RespCommon.ActRankRewardList? BandOf(Account account, RespCommon.OperationScheduleData run, int type)
    {
        // Both ends of a band belong to it, so 4 to 10 includes places 4 and 10. Place 0 means no
        // points, which a band starting at 1 leaves out.
        int rank = Ranking.PlaceOf(account, run, type);
        return (type == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL ? run.actGlobalRankRewardTpl : run.actGroupRankRewardTpl)
            ?.list.FirstOrDefault(band => band.start <= rank && rank <= band.end);
    }

    /// <summary>
    /// Stops at the first step above the score, so the steps must rise. At 120 points, steps of 50,
    /// 100 and 200 yield the first two. Being the start of the full list, the result has the same
    /// indexes as those stored in opened.
    /// </summary>
    static RespCommon.RewardTargetList[] Reached(RespCommon.OperationScheduleData run, OperationActivityScoreRewardData record) =>
        [.. ScoreTargets.Extend(run.actScoreRewardTpl?.targetList).TakeWhile(step => step.score <= record.score)];

    /// <summary>Gives the reward of a single step, as soon as it is reached.</summary>
    [Request<ReqGetOperationActivityScoreReward>]
    static RespGetCommonReward ClaimStep(Account account, string scheduleId, int index)
    {
        var run = ScheduleRequests.Running(account)
            .FirstOrDefault(run => run.scheduleId == scheduleId && run.status != ActivityState.PENDING);
        var steps = ScoreTargets.Extend(run?.actScoreRewardTpl?.targetList);
        if (index < 0 || index >= steps.Count) throw new RefusedException(ErrorCodes.NOT_THERE);
        var record = account.ScoreOf(scheduleId);
        var opened = OpenedIn(account, scheduleId);
        // Once ClaimSteps or the mail has settled the run, single steps are refused too. A step at
        // 0 still needs at least one point.
        Claiming.RefuseUnless(!record.targetReward.Contains(1) && !opened.Contains(index),
            record.score > 0 && steps[index].score <= record.score);
        opened.Add(index);
        return new() { rewards = account.Give(steps[index], Causes.ActivityScoreReward) };
    }

    /// <summary>
    /// Returns the stored set itself, so what ClaimStep adds to it is kept.
    /// </summary>
    static HashSet<int> OpenedIn(Account account, string scheduleId)
    {
        var all = account.Get<Book>().opened;
        return all.GetOrAdd(scheduleId);
    }

    /// <summary>After the end: gives the rewards of all steps up to the player's score at once.</summary>
    [Request<ReqGetOperationActivityAfterScoreReward>]
    static RespGetCommonReward ClaimSteps(Account account, string scheduleId)
    {
        var run = Ended(account, scheduleId);
        var record = account.ScoreOf(scheduleId);
        var reached = Reached(run, record);
        Claiming.RefuseUnless(!record.targetReward.Contains(1), record.score > 0 && reached.Length > 0);
        // Marks the whole run as settled, while the filter below leaves out steps already opened.
        // If all were opened, the claim succeeds but gives nothing.
        record.targetReward = [1];
        var opened = OpenedIn(account, scheduleId);
        return new() { rewards = account.Give(reached.Where((_, index) => !opened.Contains(index)), Causes.ActivityScoreReward) };
    }

    /// <summary>Gives the prizes for the player's place: first in their group, then among all players.</summary>
    [Request<ReqGetOperationActivityRankReward>]
    static RespGetCommonReward ClaimRank(Account account, string scheduleId, int type)
    {
        var run = Ended(account, scheduleId);
        var record = account.ScoreOf(scheduleId);
        bool isTown = type == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;
        var band = BandOf(account, run, type);
        // The town prize has to wait until the group prize is claimed, unless the run has no group
        // prizes. A place outside all bands is refused, so band is not null below.
        Claiming.RefuseUnless(!IsPaid(record, type),
            band is not null && (!isTown || record.groupReward == 1 || run.actGroupRankRewardTpl is null));
        if (isTown) record.globalReward = 1;
        else record.groupReward = 1;
        return new() { rewards = account.Give(band!, Causes.ActivityRankReward) };
    }

    /// <summary>
    /// Tells apart a run that is unlisted from one that is pending or still running. Claims work
    /// only between the end and the moment the run leaves the list; after that the mail takes over.
    /// </summary>
    static RespCommon.OperationScheduleData Ended(Account account, string scheduleId) =>
        ScheduleRequests.Running(account).FirstOrDefault(run => run.scheduleId == scheduleId) switch
        {
            null => throw new RefusedException(ErrorCodes.NOT_THERE),
            { status: ActivityState.ENDED } run => run,
            _ => throw new RefusedException(ErrorCodes.TOO_EARLY)
        };
}
