/*
 * Keeps the player's history of rift events and pays for complete chains of them. Rifts calls Meet
 * when the player finds an event's object, and Rifts.Choose later reads the counts to decide which
 * events may still be drawn. TakeChain checks the same history and records what was paid, so that
 * a chain pays once.
 */
namespace Town.Server;

/// <summary>The events in rifts: which ones the player has met, and what complete chains pay.</summary>
public static class RiftEvents
{
    [Request<ReqGetMapRiftEventHistory>]
    static RespCommonGetList<RespCommon.RespRiftEventHistroy> GetHistory(Account account) =>
        new() { list = [.. Rifts.Of(account).history] };

    [Request<ReqGetMapRiftEventTypeData>]
    static RespCommonGetList<RespCommon.RespRiftChainEventRewardStatus> GetChains(Account account) =>
        new() { list = [.. Rifts.Of(account).chains] };

    /// <summary>Notes that an event has come out of the fog, and offers the task that belongs to it.</summary>
    public static void Meet(Account account, string eventId)
    {
        var history = Rifts.Of(account).history;
        if (history.Find(known => known.eventId == eventId) is not { } known) history.Add(known = new() { eventId = eventId });
        known.times++;
        account.Push(known);
        MainTasks.Offer(account, account.Need<TplRiftEvent>(eventId).taskMainId);
    }

    [Request<ReqGetMapRiftEventTypeReward>]
    static void TakeChain(Account account, string type)
    {
        var rifts = Rifts.Of(account);
        var row = account.Need<TplRiftEventType>(type);
        // Complete means that each event listed in the chain's chapters is in the history; how
        // often it was met doesn't matter.
        bool isComplete = row.type == QMConfig.RIFT_EVENT_CHAIN
            && account.Tables.Sorted<TplRiftEventChapter>().Where(chapter => chapter.chainId == type)
                .SelectMany(static chapter => chapter.eventIds).All(id => rifts.history.Exists(known => known.eventId == id));
        if (!isComplete || rifts.chains.Exists(taken => taken.eventType == type)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        rifts.chains.Add(new() { eventType = type });
        account.Give(row, Causes.RiftChain);
    }

    [Request<ReqGetMapRiftReport>]
    static RespCommon.RespRiftReport GetReport(Account account)
    {
        // An endTime of 0 means that no rift of this chain has been finished yet. The reply then
        // carries the current time, while the saved report keeps its 0.
        var report = Rifts.Of(account).report;
        return new()
        {
            startTime = report.startTime, endTime = report.endTime == 0 ? account.Now : report.endTime, openChestNum = report.openChestNum,
            finishEventNum = report.finishEventNum, getGoldNum = report.getGoldNum
        };
    }
}
