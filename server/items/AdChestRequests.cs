using static Town.RespCommon.AdChestData;

namespace Town.Server;

/// <summary>A chest that is found among other things now and then. An advert opens it, or a key of its own.
/// If it isn't opened in time, it is gone.</summary>
public static class AdChestRequests
{
    /// <summary>For how many seconds it stays, and after how many the next can be found.</summary>
    const int OFFERED = 10 * MINUTE, REST = 4 * HOUR;

    /// <summary>One find in this many is a chest.</summary>
    const int ODDS = 12;

    [Kept("Town.Server.AdChestRequests+Rest")]
    sealed class Rest
    {
        public int until;

        /// <summary>When its advert began.</summary>
        public int watchedSince;
    }

    static bool IsThere(Account account) =>
        account.Get<RespCommon.AdChestData>() is { } chest && (chest.endTime > account.Now || chest.status == WATCHED);

    extension(Account account)
    {
        /// <summary>Lets the player find a chest now and then, for replies about clearing, harvesting and collecting. Returns until when it
        /// can be opened, or 0 if there is none.</summary>
        public int DropAdChest()
        {
            var rest = account.Get<Rest>();
            if (!AdvertRequests.SeesAdverts(account) || IsThere(account) || rest.until > account.Now
                    || account.World.Dice().Next(ODDS) != 0)
                return 0;
            rest.until = account.Now + REST;
            PutDown(account);
            return account.Get<RespCommon.AdChestData>().endTime;
        }
    }

    internal static void PutDown(Account account)
    {
        var chest = account.Get<RespCommon.AdChestData>();
        chest.endTime = account.Now + OFFERED;
        chest.status = QMConfig.AD_CHEST_STATUS_CLOSE;
        account.Push(chest);
    }

    [Request<ReqGetAdChestData>]
    static RespCommon.AdChestData Get(Account account) => account.Get<RespCommon.AdChestData>();

    [Request<ReqStartWatchAd>]
    static void Start(Account account)
    {
        if (!IsThere(account)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var chest = account.Get<RespCommon.AdChestData>();
        chest.status = WATCHED;
        account.Get<Rest>().watchedSince = account.Now;
        account.Push(chest);
    }

    [Request<ReqGetAdChestReward>]
    static RespGetCommonReward Open(Account account, bool useItem, bool autoBuy)
    {
        var chest = account.Get<RespCommon.AdChestData>();
        if (!IsThere(account)
                || (!useItem && (chest.status != WATCHED || account.Now - account.Get<Rest>().watchedSince < AdvertRequests.SHORTEST)))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (useItem) account.PayAll([account.Settings.OpenAdChestItemId], [1], Causes.AdChest, autoBuy);
        chest.endTime = 0;
        chest.status = QMConfig.AD_CHEST_STATUS_CLOSE;
        account.Push(chest);
        return new()
        {
            rewards = Drops.AsRewards(account.Drop(account.Need<TplItem>(account.Settings.AdChestItemId).dropListId, Causes.AdChest))
        };
    }
}
