/*
 * Shows the open orders of the map where the player is, and pays for filled ones. Only the ids of
 * filled orders are kept; OpenOn takes the first few rows of the map that aren't among them, so
 * each delivery lets another row move up. The list is reached through FilledOn, which empties it
 * when the map has a new run.
 */
namespace Town.Server;

/// <summary>Orders of other maps: a few at a time. When all were filled, whoever comes again finds them anew.</summary>
static class MapOrderRequests
{
    const int AT_A_TIME = 4;

    [Kept("Town.Server.MapOrderRequests+Filled")]
    sealed class Filled
    {
        /// <summary>The filled orders by map, and when that map closes: an event's map has new orders each time.</summary>
        public Dictionary<string, List<string>> orders = [];
        public Dictionary<string, int> runs = [];
    }

    static List<string> FilledOn(Account account, string mapId)
    {
        var filled = account.Get<Filled>();
        int run = PlayerMap.Of(account, mapId).Info.endTime;
        // Towns from before events ended at their own midnight have noted another hour.
        if (Math.Abs(filled.runs.GetValueOrDefault(mapId) - run) >= DAY) filled.orders.Remove(mapId);
        // Noted at each call, so a shift of less than a day is taken over and keeps the list.
        filled.runs[mapId] = run;
        return filled.orders.GetOrAdd(mapId);
    }

    static TplOrderMap[] OpenOn(Account account, string mapId)
    {
        var done = FilledOn(account, mapId);
        return [.. account.Tables.Sorted<TplOrderMap>().Where(row => row.mapId == mapId && !done.Contains(row.id)).Take(AT_A_TIME)];
    }

    [Request<ReqGetOrderMapData>]
    static RespCommonGetData<RespCommon.OrderMapData> GetOrders(Account account)
    {
        string map = account.Record.currentMapId;
        // Only asking for the orders starts the round again; after the last delivery the board
        // stays empty until then.
        if (OpenOn(account, map) is []) FilledOn(account, map).Clear();
        return new() { data = [.. OpenOn(account, map).Select(static row => new RespCommon.OrderMapData { orderTplId = row.id })] };
    }

    [Request<ReqSubmitOrderMap>]
    static RespGetCommonReward Submit(Account account, string orderTplId, bool autoBuy)
    {
        string map = account.Record.currentMapId;
        // Taken before the delivery: only orders on show can be filled, and the comparison below
        // finds those that moved up.
        var before = OpenOn(account, map);
        var row = Array.Find(before, row => row.id == orderTplId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        account.PayAll(row.castItemId, row.castItemNum, Causes.SubmitOrderMap, autoBuy);
        var reply = account.PayOrder(map, row.castItemId, row.castItemNum, Causes.SubmitOrderMap);
        foreach (var (item, count) in row.rewardItemIds.Zip(row.rewardItemNums))
        {
            account.Give(item, count, Causes.SubmitOrderMap);
            reply.rewards!.AddReward(item, QMConfig.MAPITEM_TYPE_ITEM, count);
        }
        // Counts as filled only once it is paid for, and has to be noted before OpenOn is asked
        // again.
        FilledOn(account, map).Add(row.id);
        Tell("removeOrderMap", row);
        foreach (var next in OpenOn(account, map).Except(before)) Tell("updateOrderMap", next);
        account.Did(Deeds.SubmitOrderBoard, map, row.id);
        return reply;

        void Tell(string op, TplOrderMap order) => account.Push(new RespCommon.OrderMapData { orderTplId = order.id }, op);
    }
}
