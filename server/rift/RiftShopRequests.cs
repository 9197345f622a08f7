/*
 * Runs a weekly shop for each player, paid in the rift currency, with rewards for adverts beside
 * it. The requests reach the saved state through Of, which renews goods and adverts when they are
 * due, so no timer is needed. Buy adds to the player's total spending and calls Restock at once,
 * since that total decides which shelves are open. An advert takes two calls: Watch marks it as
 * seen, then Thank pays and starts the pause.
 */
namespace Town.Server;

/// <summary>The shop that takes the currency of the rifts (moonpennies).
/// Its goods change once a week, and the more a player has spent, the more shelves are open.</summary>
static class RiftShopRequests
{
    /// <summary>
    /// Caps one purchase, and is checked before the number is multiplied by the price.
    /// </summary>
    const int MOST = 999;

    [Kept("Town.Server.RiftShopRequests+Stall")]
    sealed class Shop
    {
        public RespRiftShopData data = new() { list = [] };

        /// <summary>How much was bought in all weeks: some goods are gone for good once they are sold out.</summary>
        public Dictionary<string, int> bought = [];
        public int day;
    }

    /// <summary>Returns the player's shop. The first call in a week brings new goods, the first on a day new adverts.</summary>
    static Shop Of(Account account)
    {
        var shop = account.Get<Shop>();
        // A new shop has a refresh time of 0, so its first call stocks it. Spending and lifetime
        // purchases are left alone here, so opened shelves stay open in later weeks.
        if (account.Now >= shop.data.shopRefreshTime)
        {
            shop.data.list = [];
            shop.data.shopRefreshTime = NextWeek(account);
            Restock(account, shop);
        }
        // An advert that was watched but not yet rewarded lapses here too.
        if (account.World.IsNewDay(ref shop.day)) shop.data.adTimes = shop.data.adNextTime = shop.data.adStatus = 0;
        return shop;
    }

    /// <summary>When the goods change next: on the weekday and at the hour that the rules give, in the town's own time.</summary>
    static int NextWeek(Account account)
    {
        var rules = Rifts.Rules(account);
        int midnight = account.World.NextMidnight - DAY,
            offset = (int)TimeSpan.Parse(rules.riftShopRefreshTime, System.Globalization.CultureInfo.InvariantCulture).TotalSeconds;
        // Adding 7 keeps the remainder from going negative. On a Wednesday (3) with Monday (1) as
        // the rule, (1 - 3 + 7) % 7 gives 5 days. On the day itself it gives 0, and if the hour
        // has passed, the next line adds a week.
        int weekday = (int)account.World.WallTime.DayOfWeek, next = midnight + (rules.riftShopRefreshWeek - weekday + 7) % 7 * DAY + offset;
        return next > account.Now ? next : next + 7 * DAY;
    }

    /// <summary>Fills the shelves that are open and still empty.</summary>
    /// <returns>The goods that have come.</returns>
    static RespRiftShopData.GoodsInfo[] Restock(Account account, Shop shop)
    {
        var goods = account.Tables.Sorted<TplRiftShopGoods>();
        var known = shop.data.list.Select(static one => one.goodsId).ToHashSet();
        List<RespRiftShopData.GoodsInfo> come = [];
        foreach (var lib in account.Tables.Sorted<TplRiftShopLib>().Where(lib => lib.costLimit <= shop.data.shopCost))
        {
            var choice = goods.Where(row => row.libId == lib.libId).ToList();
            // One item on display marks its whole shelf as filled, so calls after a purchase leave
            // it as it is.
            if (choice.Exists(row => known.Contains(row.id))) continue;
            choice.RemoveAll(row => row.unlockLevel > account.Record.level
                || (row.notReset != 0 && row.times > 0 && shop.bought.GetValueOrDefault(row.id) >= row.times));
            // Goods that don't reset start with their lifetime count: with a limit of 3 and 2
            // bought in earlier weeks, 1 is left.
            come.AddRange(Drops.OneByOne(choice, static row => row.weight, account.World.Dice()).Take(lib.goodsNum)
                .Select(row => new RespRiftShopData.GoodsInfo
                {
                    goodsId = row.id, times = row.notReset != 0 ? shop.bought.GetValueOrDefault(row.id) : 0
                }));
        }
        shop.data.list = [.. shop.data.list, .. come];
        return [.. come];
    }

    [Request<ReqGetRiftShopData>]
    static RespRiftShopData Get(Account account) => account.Tables.Row<TplRiftBase>("1") is null ? new() { list = [] } : Of(account).data;

    [Request<ReqRiftShopOpen>]
    static void Look(Account account) => Of(account);

    [Request<ReqBuyRiftGoods>]
    static RespBuyRiftGoods Buy(Account account, string goodsId, int times)
    {
        var shop = Of(account);
        var row = account.Need<TplRiftShopGoods>(goodsId);
        if (times is < 1 or > MOST || Array.Find(shop.data.list, one => one.goodsId == goodsId) is not { } goods)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        // A negative limit means that any number may be bought.
        if (row.times >= 0 && goods.times + times > row.times) throw new RefusedException(ErrorCodes.NOT_TODAY);
        if (row.unlockGardenMaxLevel > (Garden.Find(account)?.Record.maxLevel ?? 0)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.Pay(account.Settings.RiftGoldItemId, row.costNum * times, Causes.BuyRiftGoods);
        goods.times += times;
        shop.bought[goodsId] = shop.bought.GetValueOrDefault(goodsId) + times;
        shop.data.shopCost += row.costNum * times;
        // Must follow the rise in shopCost: a shelf with a limit of 100 opens when spending goes
        // from 90 to 100. The client is sent just the new goods.
        if (Restock(account, shop) is { Length: > 0 } come) account.Push(new RespRiftShopData { list = come });
        return new()
        {
            times = goods.times, shopCost = shop.data.shopCost,
            rewards = account.Give([row.rewardIds[0]], [row.rewardNums[0]], [row.rewardTypes[0]], Causes.BuyRiftGoods, times)
        };
    }

    [Request<ReqRiftShopAdFinish>]
    static RespRiftShopAdFinish Watch(Account account)
    {
        var data = Of(account).data;
        if (!AdvertRequests.SeesAdverts(account) || data.adStatus == RespRiftShopData.WATCHED
                || data.adTimes >= Rifts.Rules(account).riftShopAdTimes || data.adNextTime > account.Now)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        data.adStatus = RespRiftShopData.WATCHED;
        return new() { adStatus = data.adStatus };
    }

    [Request<ReqRiftShopAdReward>]
    static RespRiftShopAdReward Thank(Account account)
    {
        var data = Of(account).data;
        var rules = Rifts.Rules(account);
        if (data.adStatus != RespRiftShopData.WATCHED) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Cleared before the reward is given, so each watched advert pays once.
        data.adStatus = 0;
        data.adTimes++;
        // The pause runs from the claim, not from the watching.
        data.adNextTime = account.Now + rules.riftShopAdCd;
        return new()
        {
            adTimes = data.adTimes, adNextTime = data.adNextTime, adStatus = data.adStatus,
            rewards = account.Give([rules.AdItem(data.shopCost)], [1], [QMConfig.MAPITEM_TYPE_ITEM], Causes.RiftShopAd)
        };
    }
}
