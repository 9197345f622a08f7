namespace Town.Server;

/// <summary>The order board of the town: as many places as the player's level says, each with an order or waiting for the next.</summary>
public static class OrderBoardRequests
{
    const string SUBMIT = QMConfig.CHANGE_TYPE_ORDERBOARD_SUBMIT;
    const int AFTER_DELIVERY = 20, AGAIN = 60, LIMITED_EVERY = 3, FRESH_AFTER = 3;

    [Kept("Town.Server.OrderBoardRequests+Board")]
    sealed class Board
    {
        public List<RespCommon.OrderData> places = [];

        /// <summary>The last few orders that have left the board.</summary>
        public List<string> gone = [];
    }

    [Request<ReqGetOrderBoardData>]
    static RespGetOrderBoardData GetBoard(Account account)
    {
        Fill(account);
        return new() { data = [.. account.Get<Board>().places] };
    }

    [EverySecond]
    static void Turn(Account account)
    {
        foreach (var place in Fill(account)) Tell(account, place);
    }

    static void Tell(Account account, RespCommon.OrderData place) => account.Push(new RespUpdateOrderBoard { data = place });

    /// <summary>Adds the places that a new level brings, and puts the next order where the wait is over.</summary>
    static List<RespCommon.OrderData> Fill(Account account)
    {
        var places = account.Get<Board>().places;
        int count = account.Tables.Row<TplAccountLevel>(account.Record.level)?.orderBoardCount ?? 0;
        while (places.Count < count) places.Add(new() { orderIdx = $"{places.Count + 1}", refreshTime = 1 });
        foreach (var place in places.Where(place => place.refreshTime == 0 && !CanStay(account, place))) place.refreshTime = account.Now;
        MakeRoom(account, places);
        var due = places.FindAll(place => place.refreshTime > 0 && place.refreshTime <= account.Now);
        if (due.Count == 0) return due;
        var larder = new Larder(account);
        List<RespCommon.OrderData> written = [];
        foreach (var place in due)
            if (Write(account, larder, place)) written.Add(place);
        return written;
    }

    /// <summary>Whether an order and its goods are still part of the game.</summary>
    static bool CanStay(Account account, RespCommon.OrderData place) =>
        account.Recall<TplOrderBoard>(place.orderTplId) is not null
        && Array.TrueForAll(place.castItemId ?? [], id => account.Recall<TplItem>(id) is not null);

    /// <summary>Makes the last order give way to another if a task wants something delivered
    /// for which nobody on a full board asks.</summary>
    static void MakeRoom(Account account, List<RespCommon.OrderData> places)
    {
        if (Goals.GoodsToDeliver(account) is not { Length: > 0 } asked
                || places.Exists(place => place.refreshTime > 0 || (place.castItemId ?? []).Intersect(asked).Any()))
            return;
        var larder = new Larder(account);
        if (Array.Exists(account.Tables.Sorted<TplOrderBoard>(),
                row => row.minLevel <= account.Record.level && row.castItemId.Intersect(asked).Any() && row.castItemId.All(larder.CanGet)))
            places[^1].refreshTime = account.Now;
    }

    /// <summary>Puts an order in a place. Returns false if there is nothing to ask for yet.</summary>
    static bool Write(Account account, Larder larder, RespCommon.OrderData place)
    {
        if (Choose(account, larder, place) is not { } row)
        {
            place.refreshTime = account.Now + AGAIN;
            return false;
        }
        place.orderTplId = row.id;
        place.npcId = row.npcId;
        place.extraRewardId = row.extraRewardId;
        place.castItemId = row.castItemId;
        place.castItemNum = row.castItemNum;
        place.refreshTime = place.initRefreshTime = 0;
        place.scheduleId = place.orderIdx.ToInt() % LIMITED_EVERY == 0
            ? ScheduleRequests.FindOpen(account, QMConfig.LOGIC_ACTIVITY_ORDER)?.scheduleId ?? ""
            : "";
        return true;
    }

    /// <summary>
    /// Chooses an order for things that the player can get. While there is a choice: none twice, none of the last that left the board, at
    /// every second place nothing that costs stamina, none that is too easy by now, and no good that another order asks for. Goods that a
    /// task wants delivered come first.
    /// </summary>
    static TplOrderBoard? Choose(Account account, Larder larder, RespCommon.OrderData place)
    {
        var board = account.Get<Board>();
        RespCommon.OrderData[] others = [.. board.places.Where(other => other != place && other.refreshTime == 0)];
        var wanted = others.SelectMany(static other => other.castItemId ?? []).ToHashSet();
        string[] asked = Goals.GoodsToDeliver(account);
        if (asked.Any(wanted.Contains)) asked = [];
        bool isRestful = place.orderIdx.ToInt() % 2 == 1;
        int level = account.Record.level;
        var best = account.Tables.Sorted<TplOrderBoard>()
            .Where(row => row.minLevel <= level && row.id != place.orderTplId && row.castItemId.All(larder.CanGet))
            .GroupBy(row => ( // reasons against the order, the weightiest first
                IsUnasked: asked.Length > 0 && !row.castItemId.Any(asked.Contains),
                IsTwice: others.Any(other => other.orderTplId == row.id),
                IsStale: board.gone.Contains(row.id),
                IsTiring: isRestful && row.castItemId.Any(larder.CostsStamina),
                LevelsTooEasy: Math.Max(0, level - row.maxLevel),
                IsWantedElsewhere: row.castItemId.Any(wanted.Contains)))
            .MinBy(static group => group.Key)?.ToArray();
        return best is null ? account.Tables.Row<TplOrderBoard>(place.orderTplId) : best[account.World.Dice().Next(best.Length)];
    }

    /// <summary>Returns a place of the board that has an order, or waits for one, as the request needs. Refuses others.</summary>
    static RespCommon.OrderData Place(Account account, string orderIdx, bool isOpen) =>
        Find(account, orderIdx, isOpen) ?? throw new RefusedException(isOpen ? ErrorCodes.NOT_THERE : ErrorCodes.TOO_LATE);

    static RespCommon.OrderData? Find(Account account, string orderIdx, bool isOpen) =>
        account.Get<Board>().places.Find(place => place.orderIdx == orderIdx && (place.refreshTime == 0) == isOpen);

    /// <summary>Lets a place wait for its next order.</summary>
    static void Wait(Account account, RespCommon.OrderData place, int seconds)
    {
        var gone = account.Get<Board>().gone;
        gone.Add(place.orderTplId);
        if (gone.Count > FRESH_AFTER) gone.RemoveAt(0);
        place.refreshTime = account.Now + seconds;
        place.initRefreshTime = seconds;
        Tell(account, place);
    }

    [Request<ReqSubmitOrderBoard>]
    static RespGetCommonReward Submit(Account account, string orderIdx, bool autoBuy)
    {
        var place = Place(account, orderIdx, isOpen: true);
        var ids = place.castItemId ?? [];
        var nums = place.castItemNum ?? [];
        account.PayAll(ids, nums, SUBMIT, autoBuy);
        string home = PlayerMap.Home(account).Id;
        var reply = account.PayOrder(home, ids, nums, SUBMIT);
        int thanks = (reply.rewards?.finances?.Sum(static pay => pay.amount) ?? 0) * account.FriendBuff(place.npcId) / 100;
        account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, thanks, SUBMIT);
        if (thanks > 0) reply.rewards!.AddReward(QMConfig.PRICE_TYPE_MONEY, QMConfig.MAPITEM_TYPE_FINANCE, thanks);
        foreach (string present in PresentsOf(account, place))
            if (account.Tables.Row<TplOrderBoardReward>(present) is { } row)
                foreach (var (item, count) in row.rewardItemIds.Zip(row.rewardItemNums))
                {
                    account.Give(item, count, SUBMIT);
                    reply.rewards!.AddReward(item, QMConfig.MAPITEM_TYPE_ITEM, count);
                }
        string order = place.orderTplId;
        Wait(account, place, AFTER_DELIVERY);
        account.Figures.submitOrderBoard++;
        account.Did(Deeds.SubmitOrderBoard, home, order);
        return reply;
    }

    /// <summary>What the order itself brings, and what an activity adds while it runs.</summary>
    static IEnumerable<string> PresentsOf(Account account, RespCommon.OrderData place)
    {
        if (place.extraRewardId != "") yield return place.extraRewardId;
        if (place.scheduleId == "" || ScheduleRequests.FindOpen(account, QMConfig.LOGIC_ACTIVITY_ORDER) is not { } schedule
                || schedule.scheduleId != place.scheduleId)
            yield break;
        foreach (string present in account.Tables.Row<TplOrderBoardActivity>(schedule.actTpl?.activity)?.rewardIds ?? [])
            yield return present;
    }

    [Request<ReqDeleteOrderBoard>]
    static void Delete(Account account, string orderIdx)
    {
        if (account.Record.level < RespCommon.OrderData.DELETE_LEVEL) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var place = Place(account, orderIdx, isOpen: true);
        Wait(account, place, account.Need<TplOrderBoard>(place.orderTplId).refreshTime);
    }

    [Request<ReqRefreshOrderBoard>]
    static void Refresh(Account account, string orderIdx)
    {
        var place = Place(account, orderIdx, isOpen: false);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, account.HurryPrice(place.refreshTime - account.Now, place.initRefreshTime),
            Causes.RefreshOrderBoard);
        BringNext(account, orderIdx);
    }

    /// <summary>Ends the wait at a place: it was paid for, or an advert was watched.</summary>
    public static void BringNext(Account account, string orderIdx)
    {
        var place = Place(account, orderIdx, isOpen: false);
        place.refreshTime = account.Now;
        if (!Write(account, new(account), place)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        Tell(account, place);
    }

    /// <summary>Brings the next order for an advert, unless it has come during the film.</summary>
    [Favour(QMConfig.AD_LOGIC_ORDER_REFRESH)]
    static void BringNext(Account account, Watched watched)
    {
        string index = $"{watched.Index}";
        if (watched.ScheduleId != "") MarathonRequests.BringNext(account, watched.ScheduleId, index);
        else if (Find(account, index, isOpen: true) is null) BringNext(account, index);
    }

    /// <summary>How many gems end a wait for an order or a ship.</summary>
    public static int HurryPrice(this Account account, int left, int total) =>
        Prices.HurryPrice(left, total, account.Settings.OrderUnitTimeCost, account.Settings.OrderTotalCost);
}
