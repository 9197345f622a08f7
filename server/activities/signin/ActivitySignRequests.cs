/*
 * Keeps one sign-in record per account and moves it on a day at a time while a gift event is open.
 * Turn does all the moving: it starts, drops or advances the record and returns whether it
 * changed. Tell runs it each second and pushes changes; Get and Claim run it first too, so that
 * they work on the current day.
 */
namespace Town.Server;

/// <summary>Gifts of an event, one for each day on which the player comes. Missing a day loses none.</summary>
static class ActivitySignRequests
{
    [Kept("Town.Server.ActivitySignRequests+Days")]
    sealed class Days
    {
        public ActicityGiftSignData? record;
    }

    static TplActivityGiftSign[] RowsOf(Account account, RespCommon.OperationScheduleData run) =>
        account.Tables.Group<TplActivityGiftSign>(static row => row.groupId, static row => row.day)[run.actTpl?.groupId] ?? [];

    [Request<ReqGetActivitySignData>]
    static RespActivityGiftSign Get(Account account)
    {
        Turn(account);
        return new() { data = account.Get<Days>().record! };
    }

    [EverySecond]
    static void Tell(Account account)
    {
        if (Turn(account)) account.Push(new RespActivityGiftSign { data = account.Get<Days>().record! });
    }

    static bool Turn(Account account)
    {
        var days = account.Get<Days>();
        var run = ScheduleRequests.FindOpen(account, QMConfig.LOGIC_ACTIVITY_GIFTSIGN);
        // Both ids are null when there is neither a record nor a run, so nothing changes then. A
        // different run starts again at day 1.
        if (days.record?.scheduleId != run?.scheduleId)
        {
            days.record = run is null ? null : new() { scheduleId = run.scheduleId, signDay = 1, status = ActicityGiftSignData.WAITING };
            return true;
        }
        // A claimed day gives way to the next after nextRewardTime, and an unclaimed one waits.
        // With 7 rows, day 7 stays claimed and Claim answers NOT_TODAY.
        if (run is null || days.record is not { status: ActicityGiftSignData.CLAIMED } record || account.Now < record.nextRewardTime
                || record.signDay >= RowsOf(account, run).Length)
            return false;
        record.signDay++;
        record.status = ActicityGiftSignData.WAITING;
        return true;
    }

    [Request<ReqGetActivityGiftSign>]
    static RespActivityGiftSignReward Claim(Account account)
    {
        Turn(account);
        if (account.Get<Days>().record is not { } record
                || ScheduleRequests.FindOpen(account, QMConfig.LOGIC_ACTIVITY_GIFTSIGN) is not { } run)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (record.status != ActicityGiftSignData.WAITING) throw new RefusedException(ErrorCodes.NOT_TODAY);
        record.status = ActicityGiftSignData.CLAIMED;
        record.nextRewardTime = account.World.NextMidnight;
        // Days count from 1 and rows from 0: day 3 takes row 2.
        var row = RowsOf(account, run)[record.signDay - 1];
        var rewards = account.Give(row, Causes.ActivityGiftSign);
        account.Push(new RespActivityGiftSign { data = record });
        return new() { rewards = rewards };
    }
}
