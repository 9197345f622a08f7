/*
 * Collects star ratings of maps and settles what an account still has on a map that closes. Close
 * moves the items that belong to the map from the bag into Leftovers, and TakeLeftovers later
 * exchanges them for rewards. Ratings are shared by the whole world while Leftovers belong to one
 * account; both are keyed by map id.
 */
namespace Town.Server;

/// <summary>Maps that have closed: what is left of their things, and how the player liked them.</summary>
static class RatingRequests
{
    /// <summary>What all players think: the number of ratings and their sums, by map.</summary>
    [Kept("Town.Server.RatingRequests+Ratings")]
    sealed class Ratings
    {
        /// <summary>
        /// Index 0 holds the number of ratings, and 1 to 4 the sums for reward, image, story and
        /// difficulty. Rate depends on this order.
        /// </summary>
        public Dictionary<string, float[]> maps = [];
    }

    [Kept("Town.Server.RatingRequests+Leftovers")]
    sealed class Leftovers
    {
        public Dictionary<string, RespCommon.MapExclusiveItemData> maps = [];
    }

    [Request<ReqSetMapScore>]
    static RespMapEvaluateData Rate(Account account, string mapId, bool skip, int rewardScore = 0, int imageScore = 0, int storyScore = 0,
        int difficultyScore = 0)
    {
        var info = PlayerMap.Of(account, mapId).Info;
        var all = account.World.Shared.Get<Ratings>().maps;
        // The starting values give averages of 4.3, 4.7, 4 and 3.7, and they keep Average from
        // dividing by zero when the first player skips.
        if (!all.TryGetValue(mapId, out float[]? sums)) all[mapId] = sums = [3, 13, 14, 12, 11]; // begins with three townspeople
        if (!skip && info.isScore == 0)
        {
            float[] own = [1, Stars(rewardScore), Stars(imageScore), Stars(storyScore), Stars(difficultyScore)];
            for (int i = 0; i < sums.Length; i++) sums[i] += own[i];
        }
        // Skipping sets this as well, so a rating sent later no longer changes the sums. The
        // averages are returned either way.
        info.isScore = 1;
        account.Push(new RespMapDataUpdate { mapInfo = [info] });
        return new() { rewardScore = Average(1), imageScore = Average(2), storyScore = Average(3), difficultyScore = Average(4) };

        float Average(int index) => MathF.Round(sums[index] / sums[0], 1);
        static int Stars(int given) => Math.Clamp(given, 1, 5);
    }

    [Request<ReqGetMapExclusiveItemData>]
    static RespGetMapExclusiveItemData GetLeftovers(Account account) => new() { data = [.. account.Get<Leftovers>().maps.Values] };

    [Request<ReqGetMapExclusiveItemReward>]
    static RespGetCommonReward TakeLeftovers(Account account, string mapId)
    {
        // The entry is removed before anything is given, so a second request finds nothing and is
        // refused.
        if (!account.Get<Leftovers>().maps.Remove(mapId, out var left)) throw new RefusedException(ErrorCodes.NOT_THERE);
        var rewards = new RespCommon.RewardsInfo();
        foreach (var item in left.itemList)
        {
            // An item without a row for this map is passed over and brings nothing, but the others
            // still count.
            if (account.Tables.Part<TplMapExclusiveItem>(item.itemId, mapId.ToInt(), per: 1000) is not { } row) continue;
            rewards.AddReward(row.rewardId, row.rewardType, row.Yields(item.count));
        }
        account.Give(rewards, Causes.ExclusiveItem);
        return new() { rewards = rewards };
    }

    /// <summary>Closes a map. Things that only exist there leave the bag and its workshops, and wait to be exchanged. Other goods that are
    /// ready there come by letter, and so do the rewards of its tasks that weren't claimed.</summary>
    public static void Close(Account account, string mapId)
    {
        var map = PlayerMap.Of(account, mapId);
        string[] own = [.. account.Tables.Sorted<TplMapExclusiveItem>().Where(row => row.mapId == mapId).Select(static row => row.itemId)];
        // Has to run before endTime is overwritten below, because it takes what was ready by the
        // planned end. The lookup splits the goods: true for items that belong to this map, false
        // for the rest.
        var ready = Workshop.TakeUnclaimed(account, map, map.Info.endTime).ToLookup(good => own.Contains(good.Id));
        // These go into the bag first so that the count below includes them and they end up among
        // the leftovers.
        foreach (var (id, _, count) in ready[true]) account.Give(id, count, Causes.HarvestProduction);
        account.SendPrizes(Mail.UNCLAIMED, ready[false]);
        map.Info.status = QMConfig.MAP_STATUS_DONE;
        map.Info.endTime = account.Now;
        // The counts are fixed in an array before Pay empties the bag. Items the player doesn't
        // have are left out.
        RespCommon.ItemInfo[] left = [.. from id in own
                                         where account.Count(id) > 0
                                         select new RespCommon.ItemInfo { itemId = id, count = account.Count(id) }];
        foreach (var item in left) account.Pay(item.itemId, item.count, Causes.MapClosed);
        if (left.Length > 0)
        {
            // Replaces an earlier entry for the same map. If nothing is left, no entry is made and
            // TakeLeftovers refuses.
            var data = account.Get<Leftovers>().maps[mapId] = new() { mapId = mapId, itemList = left };
            account.Push(new RespUpdateMapExclusiveItemData { data = data });
        }
        MapTasks.SendUnclaimed(account, mapId);
        account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
        MapCalendar.SendHome(account, mapId);
    }
}
