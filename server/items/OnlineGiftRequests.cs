namespace Town.Server;

/// <summary>Up to when the player's time online has been counted, and on which day.</summary>
[Kept("Town.Server.OnlineTime")]
sealed class OnlineTime
{
    public int until, day;
}

/// <summary>Chests for the time that a player stays online each day.</summary>
static class OnlineGiftRequests
{
    /// <summary>Begins to count, as the client does: from the login on, or from when the player reaches the level for it.</summary>
    internal static void Enter(Account account) => Count(account, isThere: false);

    [EverySecond]
    static void Stay(Account account) => Count(account, isThere: true);

    static void Count(Account account, bool isThere)
    {
        var time = account.Get<OnlineTime>();
        var record = account.Record;
        bool isClosed = record.level < account.Settings.GiftOnlineLevel;
        if (account.World.IsNewDay(ref time.day) || isClosed)
        {
            record.onlineGiftId = 0;
            record.onlineGiftTime = 0;
        }
        else if (isThere) record.onlineGiftTime += account.Now - time.until;
        time.until = account.Now;
    }

    [Request<ReqGetGiftOnline>]
    static RespGetGiftOnline Claim(Account account, string giftId, int extraReward)
    {
        Count(account, isThere: true);
        var stages = account.Tables.Sorted<TplGiftOnline>();
        var record = account.Record;
        int stage = Array.FindIndex(stages, row => row.id == giftId);
        if (stage < 0 || (record.onlineGiftId & (1 << giftId.ToInt())) != 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (stages.Take(stage + 1).Sum(static row => row.duration) > record.onlineGiftTime + 1)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        record.onlineGiftId |= 1 << giftId.ToInt();
        return new()
        {
            onlineGiftId = record.onlineGiftId,
            rewards = account.Give(stages[stage], Causes.GiftOnline, AdvertRequests.TimesFor(account, extraReward == 1))
        };
    }
}
