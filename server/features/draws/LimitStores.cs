/*
 * Sells goods in shops that are open while their scheduled activity runs, and counts what each
 * player has bought. Buy checks the visit, the good and the limits, takes the payment, stores the
 * new count and lets Hand deliver. Get reads the same kept counts, which are keyed by schedule id,
 * so a visit with a new id starts at zero.
 */
namespace Town.Server;

/// <summary>Shops that come for a few days. Limits on what a player can buy start over with each visit.</summary>
static class LimitStores
{
    [Kept("Town.Server.LittleShops+Purchases")]
    sealed class Purchases
    {
        /// <summary>How much was bought, by schedule, then by good.</summary>
        public Dictionary<string, Dictionary<string, int>> bought = [];
    }

    [Request<ReqGetLimitStoreData>]
    static RespLimitStore Get(Account account) => new()
    {
        data = [.. from visit in account.Get<Purchases>().bought
                   from goods in visit.Value
                   select new RespLimitStore.LimitStoreData { scheduleId = visit.Key, goodsId = goods.Key, buyTimes = $"{goods.Value}" }]
    };

    [Request<ReqBuyLimitStoreGoods>]
    static RespLimitStore.LimitStoreGoods Buy(Account account, string scheduleId, string goodsId, int goodsCount)
    {
        var open = ScheduleRequests.Running(account)
            .Where(static run => run is { status: ActivityState.RUNNING, actTpl.logic: QMConfig.LOGIC_ACTIVITY_LIMITSTORE }).ToList();
        if (open.Find(run => run.scheduleId == scheduleId)?.actTpl is not { } act) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (act.minLevel > account.Record.level) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var store = account.Need<TplLimitStore>(act.storeId);
        var goods = account.Need<TplLimitStoreGoods>(goodsId);
        // The good must belong to this shop's library, or an open shop could sell another shop's
        // goods. A count below 1 would lower the total.
        if (goods.libId != store.goodsLibId || goodsCount < 1 || !goods.IsSoldTo(account.Record.level, PlayerMap.Home(account).Has))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);

        var visits = account.Get<Purchases>().bought;
        // Counts of past visits are dropped only at a purchase, so Get may still list them until
        // then.
        foreach (string over in visits.Keys.Where(id => !open.Exists(run => run.scheduleId == id)).ToArray()) visits.Remove(over);
        var bought = visits.GetOrAdd(scheduleId);
        long total = (long)bought.GetValueOrDefault(goodsId) + goodsCount;
        // A maxNum of 0 leaves only the limit of an int, which the cast of total below relies on.
        // The price is checked as a long, because 50,000 pieces at 50,000 make 2,500,000,000,
        // which would wrap in the int product paid next.
        if (total > (goods.maxNum == 0 ? int.MaxValue : goods.maxNum)
                || goods.costItemNums.Any(cost => (long)cost * goodsCount > int.MaxValue))
            throw new RefusedException(ErrorCodes.NOT_TODAY);
        account.PayAll(goods.costItemIds, [.. goods.costItemNums.Select(cost => cost * goodsCount)], Causes.BuyLimitStoreGoods);
        bought[goodsId] = (int)total;
        return new()
        {
            goods = new() { scheduleId = scheduleId, goodsId = goodsId, buyTimes = $"{total}" },
            rewards = Hand(account, goods, goodsCount)
        };
    }

    /// <summary>Hands over what was bought. A building is given as a prize, or the player would never notice it.</summary>
    static RespCommon.RewardsInfo? Hand(Account account, TplLimitStoreGoods goods, int count)
    {
        // With a count of 3 and a building first, that one becomes a prize and the call repeats
        // with 2, asking TurnsInto anew. The first result that is no building sends the rest
        // through Give at once.
        if (goods.rewardType == QMConfig.MAPITEM_TYPE_ITEM
            && account.TurnsInto(goods.rewardId, goods.rewardNum) is { Type: QMConfig.MAPITEM_TYPE_BUILD } first)
        {
            account.AddPrize(first.Type, first.Id, first.Count);
            return count > 1 ? Hand(account, goods, count - 1) : null; // the others may be something else
        }
        if (goods.rewardType != QMConfig.MAPITEM_TYPE_BUILD)
            return account.Give([goods.rewardId], [goods.rewardNum], [goods.rewardType], Causes.BuyLimitStoreGoods, times: count);
        account.AddPrize(goods.rewardType, goods.rewardId, goods.rewardNum * count);
        return null;
    }
}
