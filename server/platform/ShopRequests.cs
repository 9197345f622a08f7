/*
 * Sells goods in three ways: alone, as packs of a scheduled sale, or as gifts for a range of
 * levels. SaleAttribute.Check picks the method by the first word of the purchase; that method
 * checks the rest and returns a function that hands over the goods. StoreService checks once
 * before the purse pays and again just before it runs the function, so only the function may
 * change the account. The counts in Bought link the parts: handing over raises them, the checks
 * compare them with limits, and the Get requests report them.
 */
namespace Town.Server;

/// <summary>What is always in the shop: gold and gems, what a sale adds to them, and gifts for the player's level.</summary>
static class ShopRequests
{
    const string PLAIN = Causes.Pay, SALE = Causes.PayPreferential, GIFT = Causes.PayLevelGift;

    /// <summary>
    /// A new schedule id starts its packs at zero, while the counts of gifts carry on.
    /// </summary>
    [Kept("Town.Server.ShopRequests+Bought")]
    sealed class Bought
    {
        /// <summary>How often each gift was bought.</summary>
        public Dictionary<string, int> gifts = [];

        /// <summary>How often each pack of a sale was used, by schedule.</summary>
        public Dictionary<string, Dictionary<string, int>> sales = [];
    }

    /// <summary>
    /// Goods without a base reward are refused here, before anything is paid.
    /// </summary>
    static string FinanceOf(TplPayGoods goods) =>
        goods.baseReward > 0 ? goods.financeType : throw new RefusedException(ErrorCodes.IMPOSSIBLE);

    [Sale("")]
    static Func<RespCommon.RewardsInfo?> Sell(Account account, TplPayGoods goods, string[] words)
    {
        string finance = words is [] ? FinanceOf(goods) : throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        return () =>
        {
            account.ChangeFinance(finance, goods.baseReward, PLAIN);
            return null; // the shop itself shows it
        };
    }

    // ---- sales

    [Request<ReqGetPayPreferentialData>]
    static RespPayPreferential.RespGetPayPreferentialData GetSales(Account account) => new()
    {
        data = [.. account.Get<Bought>().sales.Select(static sale => new RespPayPreferential.InfoList
        {
            scheduleId = sale.Key, list = [.. sale.Value.Select(pack => Info(sale.Key, pack.Key, pack.Value))]
        })]
    };

    static RespPayPreferential.Info Info(string schedule, string pack, int times) =>
        new() { scheduleId = schedule, tplId = pack, times = times };

    /// <summary>Returns a pack of the current sale. Refuses one that isn't on sale, or is used up.</summary>
    static TplPayPreferential NeedSale(Account account, string scheduleId, string tplId)
    {
        var pack = account.Need<TplPayPreferential>(tplId);
        // The pack must belong to the very sale that is open now, so a purchase paid under an
        // earlier schedule is refused at delivery and its money returned.
        if (ScheduleRequests.FindOpen(account, SALE) is not { } sale || sale.scheduleId != scheduleId || sale.actTpl?.libId != pack.libId)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        // With payTimes 2, a count of 1 passes and 2 is refused. A schedule without purchases
        // gives null, which compares as false and passes.
        return account.Get<Bought>().sales.GetValueOrDefault(scheduleId)?.GetValueOrDefault(tplId) >= pack.payTimes
            ? throw new RefusedException(ErrorCodes.NOT_TODAY)
            : pack;
    }

    /// <summary>
    /// Only checks: the refusal is what matters, and nothing is noted.
    /// </summary>
    [Request<ReqInitPayPreferentialData>]
    static void Begin(Account account, string scheduleId, string tplId) => NeedSale(account, scheduleId, tplId);

    [Sale(Purchases.SALE)]
    static Func<RespCommon.RewardsInfo?> SellMore(Account account, TplPayGoods goods, string[] words)
    {
        if (words is not [var schedule, var tplId]) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var pack = NeedSale(account, schedule, tplId);
        string finance = FinanceOf(goods);
        // Ties the price that was paid to this pack.
        if (pack.payGoodsId != goods.id) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        return () =>
        {
            var sales = account.Get<Bought>().sales;
            var packs = sales.GetOrAdd(schedule);
            packs[tplId] = packs.GetValueOrDefault(tplId) + 1;
            // Base and extra come as one sum: 100 and 20 are given as 120.
            var rewards = account.Give([finance], [goods.baseReward + pack.reward], [QMConfig.MAPITEM_TYPE_FINANCE], SALE);
            account.Push(new RespPayPreferential.RespUpdatePayPreferentialData { data = Info(schedule, tplId, packs[tplId]) });
            return rewards;
        };
    }

    // ---- gifts of a level

    [Request<ReqGetPayLevelGiftData>]
    static RespPayLevelGift GetGifts(Account account) => new()
    {
        data = [.. account.Get<Bought>().gifts.Select(static gift => new PayLevelGiftData { tplId = gift.Key, times = gift.Value })]
    };

    [Sale(Purchases.LEVEL_GIFT)]
    static Func<RespCommon.RewardsInfo?> SellGift(Account account, TplPayGoods goods, string[] words)
    {
        var gift = account.Need<TplLevelPayGift>(words.ElementAtOrDefault(0));
        int level = account.Record.level, times = account.Get<Bought>().gifts.GetValueOrDefault(gift.id);
        // Both bounds count: 5 to 10 admits levels 5 and 10, but not 11. Two zeros admit every
        // level.
        bool isDue = gift is { minLevel: 0, maxLevel: 0 } || (gift.minLevel <= level && level <= gift.maxLevel);
        if (gift.payGoodsId != goods.id || !isDue) throw new RefusedException(ErrorCodes.NOT_THERE);
        // A limit of 0 means no limit.
        if (gift.limitCount > 0 && times >= gift.limitCount) throw new RefusedException(ErrorCodes.NO_MORE);
        return () =>
        {
            // The count dates from the check, so run the function once and straight after it; a
            // second run would write the same number again.
            account.Get<Bought>().gifts[gift.id] = times + 1;
            var rewards = account.Give(gift, GIFT);
            account.Push(new RespUpdatePayLevelGift { data = new() { tplId = gift.id, times = times + 1 } });
            return rewards;
        };
    }
}
