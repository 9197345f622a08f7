/*
 * Keeps each player's town market, sells what lies at its stalls and lets a hired trader offer
 * amounts of one item. The state is in the account's Market object; Of creates its data on first
 * use, and the request handlers get it from there. Turn runs every second, adds stalls for friends
 * and restocks when the hour is up. Goods reach a stall through Fill, which chooses them and has
 * Price set amounts and prices. Changed stalls are pushed through Tell, or returned by GetMarket
 * and RefillNow. The trader must be hired before Search, and BuyFound takes one of the offers that
 * Search left.
 */
namespace Town.Server;

/// <summary>The town market: stalls with goods that change every hour, and a trader who can be hired to look for things.</summary>
static class MarketRequests
{
    const int FIRST_SLOTS = 6, REFILL = HOUR, REST = 300, OFFERS = 3;

    [Kept("Town.Server.MarketRequests+Market")]
    sealed class Market
    {
        /// <summary>
        /// Null until Of is first called. Turn relies on this to pass over players who have no
        /// market yet.
        /// </summary>
        public MarketData? data;
        /// <summary>
        /// Pieces sold at the first stall since the last hourly refill. A paid refresh doesn't
        /// reset it.
        /// </summary>
        public int sold;
    }

    /// <summary>Returns the player's market. The first call fills its stalls.</summary>
    static MarketData Of(Account account)
    {
        var market = account.Get<Market>();
        if (market.data is { } known) return known;
        market.data = new()
        {
            traderSlots = [],
            slotsList = [.. Enumerable.Range(0, FIRST_SLOTS).Select(static i => new MarketGridData { slotIndex = i, goodsInfo = [] })]
        };
        Refill(account, market.data);
        return market.data;
    }

    [Request<ReqGetMarketData>]
    static RespMarketData GetMarket(Account account)
    {
        // Without any goods in the tables the answer carries no data, and no market is created.
        if (account.Tables.Sorted<TplMarketGoods>() is []) return new();
        // An overdue refill has to happen before the stalls are read, or the player would be shown
        // goods that are about to vanish.
        Turn(account);
        return new() { data = Of(account) };
    }

    [EverySecond]
    static void Turn(Account account)
    {
        if (account.Get<Market>().data is not { } market) return;
        // Adds at most one stall a call. Somebody with friends enough for three gets them over
        // three calls, as the raised friendSlotNum is what the next call asks about.
        if (MarketPrices.FriendsFor(account.Tables.Row<TplNumber>(account.Settings.MarketFriendUnlockSlotDictId),
                market.friendSlotNum) is > 0 and var needed
            && account.Friends.Count >= needed)
        {
            market.friendSlotNum++;
            PutUp(account, market);
        }
        // The next refill counts from now, not from the time that was missed, so a long absence
        // leads to one refill and not to one for each hour.
        if (account.Now < market.refreshTime) return;
        Refill(account, market);
        Tell(account, new() { refreshTime = market.refreshTime, refreshCount = market.refreshCount, slotsList = market.slotsList });
    }

    static void Tell(Account account, RespUpdateMarketData change) => account.Push(change);

    // ---- the stalls

    static void Refill(Account account, MarketData market)
    {
        market.refreshTime = account.Now + REFILL;
        // MarketPrices.Next gets this count, so the price of a paid refresh starts over each hour.
        market.refreshCount = 0;
        account.Get<Market>().sold = 0;
        FillAll(account, market);
    }

    static void FillAll(Account account, MarketData market)
    {
        // All stalls are emptied before the first is filled. Otherwise Fill would see the old
        // goods at later stalls and avoid them as if they were still on show.
        foreach (var slot in market.slotsList)
        {
            slot.goodsId = "";
            slot.goodsInfo = [];
        }
        foreach (var slot in market.slotsList) Fill(account, market, slot);
    }

    /// <summary>Fills a stall: the first with what it always sells, every fourth with something for gems, others with goods worth about an
    /// order. Nothing is at two stalls while there are other goods.</summary>
    static void Fill(Account account, MarketData market, MarketGridData slot)
    {
        // Stalls 3, 7, 11 and so on are for gems. Index 0 never is.
        bool isForGems = slot.slotIndex % 4 == 3;
        string first = account.Settings.MarketFirstSlot;
        // Goods that name a market item without a row are dropped here, before Need asks for those
        // rows below.
        var all = account.Tables.Sorted<TplMarketGoods>()
            .Where(goods => goods.itemIds.All(id => account.Recall<TplMarketItem>(id) is not null));
        TplMarketGoods[] choice = slot.slotIndex == 0 ? [.. all.Where(goods => goods.id == first)] :
        [
            .. from goods in all
               where goods.id != first
               let rows = goods.itemIds.Select(account.Need<TplMarketItem>).ToArray()
               where (rows[0].financeType == QMConfig.PRICE_TYPE_SUPERMONEY) == isForGems
               where rows.All(row => (account.Tables.Row<TplItem>(row.itemId)?.levelLimit ?? 0) <= account.Record.level)
               where goods.libId != FairLibrary(account) || FindFair(account) is not null
               select goods
        ];
        // The stall stays as it is, which means empty, since the callers clear it or have just
        // made it.
        if (choice is []) return;
        // This comes before the choice of discount goods. Once those that suit this stall are all
        // on show, it gets ordinary goods and not a second helping of the same.
        if (Array.FindAll(choice, goods => market.slotsList.All(other => other.goodsId != goods.id)) is { Length: > 0 } others)
            choice = others;
        // Goods that are only sold for these few days come first, so that they are seen.
        if (Array.FindAll(choice, goods => goods.libId == FairLibrary(account)) is { Length: > 0 } fair) choice = fair;
        var chosen = choice[account.World.Dice().Next(choice.Length)];
        slot.goodsId = chosen.id;
        slot.goodsInfo = [.. chosen.itemIds.Select(id => Price(account, account.Need<TplMarketItem>(id)))];
    }

    static MarketItemData Price(Account account, TplMarketItem row)
    {
        // The upper bound of Next is exclusive, so the added 1 lets maxPrice itself come up.
        int price = account.World.Dice().Next(row.minPrice, row.maxPrice + 1);
        // With an order worth 500 and a price of 30, 500 / 30 gives 16 pieces; a row that allows 2
        // to 10 then cuts that to 10. Goods for gems, or with a fixed amount, take maxNum. The Max
        // keeps a price of 0 from dividing by zero.
        int fitting = row.financeType == QMConfig.PRICE_TYPE_MONEY && row.minNum < row.maxNum
            ? account.OrderWorth / Math.Max(price, 1)
            : row.maxNum;
        return new() { id = row.id, num = Math.Clamp(fitting, row.minNum, row.maxNum), price = price };
    }

    /// <summary>
    /// Null while no discount is open. Fill then leaves out the discount's library, and Buy and
    /// BuyFound charge the full price.
    /// </summary>
    static RespCommon.OperationScheduleData? FindFair(Account account) =>
        ScheduleRequests.FindOpen(account, QMConfig.LOGIC_ACTIVITY_TOWNMARKET_LIMITDISCOUNT);

    /// <summary>The library of goods that are only sold while there is a discount.</summary>
    static string? FairLibrary(Account account) =>
        account.Tables.Sorted<TplAct>()
            .FirstOrDefault(static row => row.act.logic == QMConfig.LOGIC_ACTIVITY_TOWNMARKET_LIMITDISCOUNT)?.act.marketLibId;

    /// <summary>Sells what is at a stall. The server's price counts, but nobody pays more than they were shown.</summary>
    [Request<ReqBuyMarketGoods>]
    static RespBuyMarketGoods Buy(Account account, int slotIndex, string goodsId, int price)
    {
        var market = Of(account);
        // Empty stalls have the id "", so that is refused first. Comparing the id as well as the
        // index refuses a purchase if other goods have come to the stall since the client last saw
        // it.
        if (goodsId == ""
                || Array.Find(market.slotsList, slot => slot.slotIndex == slotIndex && slot.goodsId == goodsId) is not { } slot)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        string finance = account.Need<TplMarketItem>(slot.goodsInfo[0].id).financeType;
        int total = slot.goodsInfo.Sum(static goods => goods.num * goods.price);
        // Only stalls that sell for money get the discount; gem prices stay whole.
        if (finance == QMConfig.PRICE_TYPE_MONEY && FindFair(account)?.actTpl is { } fair)
            total = MarketPrices.AtStall(total, fair.percent);
        // If the player was shown 180 under a discount that has since ended and the total is now
        // 200, the purchase is refused. If they were shown 200 and it is now 180, they pay 180.
        if (total > price) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.PayFinance(finance, total, Causes.BuyMarketGoods);
        var drops = slot.goodsInfo.Select(goods =>
            new RespCommon.DropInfo { itemId = account.Need<TplMarketItem>(goods.id).itemId, count = goods.num }).ToArray();
        foreach (var drop in drops) account.Give(drop.itemId, drop.count, Causes.BuyMarketGoods);

        bool isFirst = goodsId == account.Settings.MarketFirstSlot;
        // Has to be counted before goodsInfo is emptied below.
        if (isFirst) account.Get<Market>().sold += slot.goodsInfo[0].num;
        slot.goodsId = "";
        slot.goodsInfo = [];
        // Only the first stall is restocked after a sale; others stay empty until the next refill
        // or refresh. With a limit of 20 and lots of 8, it is restocked at 8 and 16 but not at 24,
        // so the last lot may pass the limit.
        if (isFirst && account.Get<Market>().sold < account.Settings.MarketFirstSlotNum) Fill(account, market, slot);
        Tell(account, new() { slotsList = [slot] });
        return new() { itemDrop = drops };
    }

    [Request<ReqRefreshMarket>]
    static RespRefreshMarketData RefillNow(Account account)
    {
        var market = Of(account);
        var steps = account.Need<TplNumber>(account.Settings.MarketRefreshCostDictId);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, MarketPrices.Next(steps, market.refreshCount), Causes.RefreshMarket);
        market.refreshCount++;
        // Refill would set the count back to 0 and put off the hourly refill, so only the stalls
        // are filled.
        FillAll(account, market);
        return new() { refreshCount = market.refreshCount, slotsList = market.slotsList };
    }

    /// <summary>Adds a stall for gems. The client is sent it alone, as it would overlook a new stall beside known ones.</summary>
    [Request<ReqUnlockSlot>]
    static void AddSlot(Account account, int slotIndex)
    {
        var market = Of(account);
        // The index must be that of the next new stall. A repeated request names one that exists
        // by now and is refused before anything is paid.
        if (slotIndex != market.slotsList.Length) throw new RefusedException(ErrorCodes.NO_MORE);
        var steps = account.Need<TplNumber>(account.Settings.MarketUnlockSlotCostDictId);
        // The price depends on slotNum alone, so stalls gained through friends don't make it
        // dearer.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, MarketPrices.Next(steps, market.slotNum), Causes.UnlockSlot);
        market.slotNum++;
        PutUp(account, market);
    }

    static void PutUp(Account account, MarketData market)
    {
        // The index is the stall's position in the list, which AddSlot counts on. It also decides
        // the kind: the seventh stall, index 6, is ordinary, and the eighth, index 7, is for gems.
        var slot = new MarketGridData { slotIndex = market.slotsList.Length, goodsInfo = [] };
        market.slotsList = [.. market.slotsList, slot];
        Fill(account, market, slot);
        // Sends both counts, so callers raise theirs before they call PutUp.
        Tell(account, new() { slotNum = market.slotNum, friendSlotNum = market.friendSlotNum, slotsList = [slot] });
    }

    // ---- the trader

    static RespHireMarketTraderData Hire(MarketData market, int until)
    {
        market.traderEndTime = until;
        // A new hire starts without a rest and without offers from the one before.
        market.traderCDEndTime = 0;
        market.traderSlots = [];
        return new() { traderEndTime = until, traderSlots = [] };
    }

    [Request<ReqHireMarketTrader>]
    static RespHireMarketTraderData Hire(Account account, string hireId)
    {
        var market = Of(account);
        var row = account.Need<TplMarketHire>(hireId);
        if (market.traderEndTime > account.Now) throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, row.price, Causes.HireMarketTrader);
        return Hire(market, account.Now + row.duration);
    }

    [Favour(QMConfig.AD_LOGIC_MARKET_HIRE)]
    static void HireForAdvert(Account account, Watched watched)
    {
        var market = Of(account);
        if (market.traderEndTime > account.Now) throw new RefusedException(ErrorCodes.NO_MORE);
        // Pushed, as this method returns no response that could carry the new end time.
        account.Push(Hire(market, account.Now + account.Need<TplAdFunction>(QMConfig.AD_LOGIC_MARKET_HIRE).seconds));
    }

    /// <summary>
    /// Returns the market only while the trader is hired and not resting; Search and BuyFound both
    /// start here.
    /// </summary>
    static MarketData WithCousin(Account account)
    {
        var market = Of(account);
        if (market.traderEndTime < account.PlayersNow || market.traderCDEndTime > account.Now)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        return market;
    }

    /// <summary>Lets the trader look for a good. He comes back with three amounts at three prices.</summary>
    [Request<ReqSearchGoods>]
    static RespSearchGoodsData Search(Account account, string marketItemId)
    {
        var market = WithCousin(account);
        var row = account.Need<TplMarketItem>(marketItemId);
        if (row.canSearch != 1) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Each search replaces the last offers, and each offer draws its own price. A row with
        // fewer than three amounts gives fewer offers.
        market.traderSlots = [.. row.searchNums.Take(OFFERS).Select(num =>
            new MarketItemData { id = row.id, num = num.ToInt(), price = account.World.Dice().Next(row.minPrice, row.maxPrice + 1) })];
        return new() { traderSlots = market.traderSlots };
    }

    [Request<ReqBuyTraderGoods>]
    static RespBuyTraderGoodsData BuyFound(Account account, int slotIndex)
    {
        var market = WithCousin(account);
        // An index out of range gives null, as does any index once the offers are gone.
        if (market.traderSlots.ElementAtOrDefault(slotIndex) is not { } offer) throw new RefusedException(ErrorCodes.NOT_THERE);
        int price = offer.num * offer.price;
        if (FindFair(account)?.actTpl is { } fair) price = MarketPrices.AtTrader(price, fair.traderPercent);
        account.PayFinance(QMConfig.PRICE_TYPE_MONEY, price, Causes.BuyTraderGoods);
        account.Give(account.Need<TplMarketItem>(offer.id).itemId, offer.num, Causes.BuyTraderGoods);
        // Buying one offer discards the others and starts the rest. After a purchase at time 1000,
        // the trader can search again from 1300.
        market.traderSlots = [];
        market.traderCDEndTime = account.Now + REST;
        return new() { traderSlots = [], traderCDEndTime = market.traderCDEndTime };
    }
}
