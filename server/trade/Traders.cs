namespace Town.Server;

/// <summary>Travelling traders: now and then one stands on the square for an hour and buys what the player has.</summary>
static class Traders
{
    const int OPEN = QMConfig.ORDER_BUSINESSMAN_STATUS_OPEN, SATISFIED = QMConfig.ORDER_BUSINESSMAN_STATUS_FINISH,
        CLAIMED = QMConfig.ORDER_BUSINESSMAN_STATUS_CLOSE;
    const int SPECIAL = RespCommon.OrderBusinessmanInfo.SPECIAL, FIRST_LEVEL = 6, STAYS = HOUR, PAUSE = 2 * HOUR, FAREWELL = 6;

    /// <summary>Where traders stand: beside the order board.</summary>
    static readonly Vector2i Stand = new(92, 85);

    [Kept("Town.Server.Traders+Visit")]
    sealed class Visit
    {
        public string tplId = "";

        /// <summary>The trader who is there, or null.</summary>
        public RespCommon.OrderBusinessmanInfo? trader;

        /// <summary>When the current trader leaves, or the next one comes.</summary>
        public int nextTime;
    }

    public static RespCommon.OrderBusinessmanInfo[] Of(Account account, string mapId)
    {
        Turn(account);
        return account.Get<Visit>().trader is { } trader && trader.mapId == mapId ? [trader] : [];
    }

    [EverySecond]
    static void Turn(Account account)
    {
        var visit = account.Get<Visit>();
        if (account.Record.level < FIRST_LEVEL || account.Now < visit.nextTime) return;
        if (visit.trader is { } trader)
        {
            if (trader.status != CLAIMED && account.Tables.Row<TplOrderBusinessman>(visit.tplId) is { } order
                    && IsSatisfied(account, trader, order))
                account.SendPrizes(Mail.UNCLAIMED, order.completeRewardIds.Zip(order.completeRewardTypes, order.completeRewardNums));
            PlayerMap.Of(account, trader.mapId).Remove(trader.itemId);
            visit.trader = null;
            visit.nextTime += PAUSE; // from when the trader left, or somebody who plays an hour a day would mostly meet nobody
        }
        else Arrive(account);
    }

    /// <summary>Brings a trader who only wants what the player can get. The same one comes twice in a row only if no other would.</summary>
    public static void Arrive(Account account)
    {
        var visit = account.Get<Visit>();
        visit.nextTime = account.Now + STAYS;
        if (visit.trader is not null || account.Tables.Sorted<TplOrderBusinessman>() is [] or [_]) return;
        var larder = new Larder(account);
        TplOrderBusinessman[] fitting =
            [.. account.Tables.Sorted<TplOrderBusinessman>().Where(row => row.itemIds.All(larder.CanGet))];
        if (fitting is []) return;
        if (Array.FindAll(fitting, row => row.id != visit.tplId) is { Length: > 0 } others) fitting = others;
        var row = fitting[account.World.Dice().Next(fitting.Length)];
        var map = PlayerMap.Home(account);
        var item = new RespCommon.MapItemInfo
        {
            mapId = map.Id, itemId = map.NewId(), resourceId = row.id, resourceType = QMConfig.MAPITEM_TYPE_ROLE,
            posId = map.IndexOf(Stand), businessmanId = row.id
        };
        visit.tplId = row.id;
        visit.trader = new() { mapId = map.Id, itemId = item.itemId, saleInfo = new int[SPECIAL + 1], endTime = account.Now + STAYS / 2 };
        Tell(account, visit.trader); // sent first: the client asks at once what a newcomer on the map wants
        map.Change(item);
    }

    static void Tell(Account account, RespCommon.OrderBusinessmanInfo trader) => account.Push(new RespOrderBusinessman { data = trader });

    static (RespCommon.OrderBusinessmanInfo Trader, TplOrderBusinessman Order) Find(Account account, string mapId, string itemId) =>
        account.Get<Visit>() is { trader: { status: not CLAIMED } trader } visit && trader.mapId == mapId && trader.itemId == itemId
            ? (trader, account.Need<TplOrderBusinessman>(visit.tplId))
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Sells goods to the trader: of a simple one as many as the player has, the special one only all at once.</summary>
    [Request<ReqSubmitOrderBusinessman>]
    static RespGetCommonReward Sell(Account account, string mapId, string itemId, int index)
    {
        var (trader, order) = Find(account, mapId, itemId);
        if (index < 0 || index > SPECIAL || (index < SPECIAL && index >= order.itemIds.Length))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var reply = new RespGetCommonReward();
        if (index == SPECIAL)
        {
            if (account.Now >= trader.endTime || trader.saleInfo[SPECIAL] >= order.specialNum)
                throw new RefusedException(ErrorCodes.NOT_THERE);
            account.Pay(order.specialId, order.specialNum, Causes.SubmitOrderBusinessman);
            trader.saleInfo[SPECIAL] = order.specialNum;
            reply.rewards = account.Give(order.specialRewardIds, order.specialRewardNums, order.specialRewardTypes,
                Causes.SubmitOrderBusinessman);
        }
        else
        {
            int count = Math.Min(account.Count(order.itemIds[index]), order.itemNums[index] - trader.saleInfo[index]);
            if (count < 1) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
            account.Pay(order.itemIds[index], count, Causes.SubmitOrderBusinessman);
            trader.saleInfo[index] += count;
            reply.rewards = account.GivePay(order.itemPrices[index] * count, 0, Causes.SubmitOrderBusinessman);
        }
        trader.status = IsSatisfied(account, trader, order) ? SATISFIED : OPEN;
        Tell(account, trader);
        return reply;
    }

    /// <summary>Whether the trader has got everything. The special good doesn't matter once its time is over.</summary>
    static bool IsSatisfied(Account account, RespCommon.OrderBusinessmanInfo trader, TplOrderBusinessman order) =>
        order.itemNums.Zip(trader.saleInfo).All(static deal => deal.First == deal.Second)
        && (trader.saleInfo[SPECIAL] == order.specialNum || account.Now >= trader.endTime);

    /// <summary>Gives the player the trader's thanks. Then the trader packs up.</summary>
    [Request<ReqGetOrderBusinessmanReward>]
    static RespGetCommonReward Thank(Account account, string mapId, string itemId)
    {
        var (trader, order) = Find(account, mapId, itemId);
        if (!IsSatisfied(account, trader, order)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var rewards = account.Give(order.completeRewardIds, order.completeRewardNums, order.completeRewardTypes,
            Causes.OrderBusinessmanReward);
        trader.status = CLAIMED;
        account.Get<Visit>().nextTime = account.Now + FAREWELL;
        Tell(account, trader);
        return new() { rewards = rewards };
    }

    [Prepared("gallery")]
    [Prepared("trader")]
    static void Meet(Account account)
    {
        account.GrowTo(10);
        foreach (var good in account.Tables.Sorted<TplOrderItem>()) account.Give(good.id, 5);
        Arrive(account);
    }
}
