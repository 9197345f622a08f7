using static Town.RespCommon.OrderShipData;

namespace Town.Server;

/// <summary>The merchant ship of a town (a ferry).
/// It lies at the dock for some hours, leaves a gift for every row of goods that is filled, and comes back after a while.</summary>
static class OrderShip
{
    const int GROWN_UP_LEVEL = 10, SOON = 1200; // beginners wait only twenty minutes

    [Kept("Town.Server.Ferry+Ship")]
    internal sealed class Ship
    {
        public bool isOpen;
        public RespCommon.OrderShipData visit = new() { progress = [], helps = [] };

        /// <summary>For each row, when somebody will have helped.</summary>
        public int[] helpTimes = new int[ROWS];

        public int askTime;
    }

    public static bool IsOpen(Account account) => account.Get<Ship>().isOpen;

    static void Tell(Account account) => account.Push(new RespUpdateOrderShip { data = account.Get<Ship>().visit });

    [Request<ReqGetOrderShipData>]
    static RespGetOrderShipData GetShip(Account account)
    {
        var ship = account.Get<Ship>();
        if (!ship.isOpen && account.Tables.Sorted<TplOrderShip>().Length > 0
                && PlayerMap.Home(account).Objects.Any(item => IsDock(account, item)))
            Open(account);
        Turn(account);
        return new() { isOpen = ship.isOpen, data = ship.visit };
    }

    static bool IsDock(Account account, RespCommon.MapItemInfo item) =>
        item is { resourceType: QMConfig.MAPITEM_TYPE_BUILD, IsFinished: true }
        && account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_ORDERSHIP };

    /// <summary>The first visit comes as soon as the dock is built.</summary>
    [Hears]
    static void SeeDock(Account account, Deed deed)
    {
        if (deed.What == Deeds.BuildingFinish && !account.Get<Ship>().isOpen
                && account.Tables.Row<TplMapBuilding>(deed.Id) is { logic: QMConfig.LOGIC_TYPE_ORDERSHIP })
            Open(account);
    }

    static void Open(Account account)
    {
        account.Get<Ship>().isOpen = true;
        Arrive(account);
    }

    // ---- its comings and goings

    [EverySecond]
    static void Turn(Account account)
    {
        var ship = account.Get<Ship>();
        if (!ship.isOpen) return;
        SendHelpers(account, ship);
        if (ship.visit.status == DOCKED && account.Now >= ship.visit.refreshTime)
        {
            ThankAll(account); // players who were away couldn't, but what helpers have brought counts all the same
            Leave(account, ship.visit.refreshTime);
        }
        if (ship.visit.status == GIFT && account.Now > ship.visit.refreshTime + MINUTE)
        {
            ship.visit.refreshTime = account.Now + MINUTE; // the player was away, and nobody would see a gift handed over during the login
            Tell(account);
        }
        else if (ship.visit.status != DOCKED && account.Now >= ship.visit.refreshTime) Arrive(account);
    }

    /// <summary>Lets the ship arrive. Gifts of the last visit that weren't claimed are handed over first.</summary>
    static void Arrive(Account account)
    {
        var visit = account.Get<Ship>().visit;
        if (visit.status == GIFT) account.ShowRewards(GiveGifts(account));
        if (visit.status == GIFT || visit.orderTplId == "") Prepare(account);
        visit.status = DOCKED;
        visit.refreshTime = account.Now + account.Settings.OrderShipOpenTime;
        Tell(account);
    }

    static void Leave(Account account, int at)
    {
        var visit = account.Get<Ship>().visit;
        visit.status = FullRows(account) > 0 ? GIFT : AWAY;
        visit.refreshTime = at + (account.Record.level < GROWN_UP_LEVEL ? Math.Min(SOON, TimeAway(account)) : TimeAway(account));
        if (visit.status == AWAY) Prepare(account);
        Tell(account);
    }

    static int TimeAway(Account account) =>
        ResearchCenterRules.Shorten(account.Settings.OrderShipUnopenTime,
            account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_TIME));

    /// <summary>Shortens the rest of the ship's way back, if it is away.</summary>
    public static void Hasten(Account account, int percent)
    {
        var visit = account.Get<Ship>().visit;
        int left = visit.refreshTime - account.Now;
        if (visit.status == DOCKED || left <= 0) return;
        visit.refreshTime = account.Now + ResearchCenterRules.Shorten(left, percent);
        Tell(account);
    }

    /// <summary>Chooses what the next visit asks for: the first one is always the same.</summary>
    static void Prepare(Account account)
    {
        var ship = account.Get<Ship>();
        var next = ship.visit.orderTplId == "" ? account.Tables.Sorted<TplOrderShip>().FirstOrDefault() : WishOf(account);
        ship.visit.status = AWAY;
        ship.visit.orderTplId = next?.id ?? "";
        ship.helpTimes = new int[ROWS];
        ship.visit.progress = [[], [], []];
        ship.visit.helps = [new(), new(), new()];
    }

    /// <summary>Chooses an order that the player can fill, and that isn't the current one of their own merchant ship.</summary>
    public static TplOrderShip? WishOf(Account account)
    {
        var larder = new Larder(account);
        int level = account.Record.level;
        string now = account.Get<Ship>().visit.orderTplId;
        TplOrderShip[] rows = [.. account.Tables.Sorted<TplOrderShip>()];
        TplOrderShip[] fitting =
            [.. rows.Where(row => row.minLevel <= level && level <= row.maxLevel && row.id != now && row.castItemId.All(larder.CanGet))];
        return fitting is []
            ? rows.LastOrDefault(row => row.minLevel <= level && row.castItemId.All(larder.CanGet)) ?? rows.FirstOrDefault()
            : fitting[account.World.Dice().Next(fitting.Length)];
    }

    static int FullRows(Account account) =>
        account.Tables.Row<TplOrderShip>(account.Get<Ship>().visit.orderTplId) is { castItemId.Length: var width }
            ? account.Get<Ship>().visit.progress.Count(row => row.Length == width)
            : 0;

    /// <summary>Gives a gift for each row that is full.</summary>
    static RespCommon.RewardsInfo GiveGifts(Account account)
    {
        var order = account.Need<TplOrderShip>(account.Get<Ship>().visit.orderTplId);
        var gifts = new RespCommon.RewardsInfo();
        foreach (string gift in ((string[])[order.extraRewardId1, order.extraRewardId2, order.extraRewardId3]).Take(FullRows(account)))
            if (account.Tables.Row<TplOrderShipReward>(gift) is { } row)
            {
                account.Give(row, Causes.OrderShipReward);
                for (int i = 0; i < row.rewardIds.Length; i++) gifts.AddReward(row.rewardIds[i], row.rewardTypes[i], row.rewardNums[i]);
            }
        return gifts;
    }

    // ---- what the player does

    static (Ship Ship, TplOrderShip Order) Docked(Account account) =>
        account.Get<Ship>() is { isOpen: true, visit.status: DOCKED } ship
            ? (ship, account.Need<TplOrderShip>(ship.visit.orderTplId))
            : throw new RefusedException(ErrorCodes.TOO_EARLY);

    /// <summary>Returns a place that can be filled. Refuses one that is full, or where only the thanks are missing.</summary>
    static (int Row, int Column) Free(Ship ship, TplOrderShip order, int index)
    {
        var (row, column) = Math.DivRem(index, order.castItemId.Length);
        if (index < 0 || row >= ROWS || ship.visit.progress[row].Contains(column)) throw new RefusedException(ErrorCodes.NOT_THERE);
        return ship.visit.helps[row] is { accountId: not "", isSend: 0 } help && help.idx == column
            ? throw new RefusedException(ErrorCodes.TOO_LATE)
            : (row, column);
    }

    [Request<ReqSubmitOrderShip>]
    static void Submit(Account account, int index, bool useTicket, bool autoBuy)
    {
        var (ship, order) = Docked(account);
        var (row, column) = Free(ship, order, index);
        if (useTicket) account.Pay(account.Settings.OrderShipTicket, 1, Causes.SubmitOrderShip);
        else account.PayAll([order.castItemId[column]], [order.castItemNum[column]], Causes.SubmitOrderShip, autoBuy);
        PayPlace(account, order, column);
        Fill(account, order, row, column);
    }

    static void PayPlace(Account account, TplOrderShip order, int column)
    {
        if (account.Tables.Row<TplOrderItem>(order.castItemId[column]) is not { } good) return;
        int gold = good.money * order.castItemNum[column], exp = good.exp * order.castItemNum[column];
        account.GivePay(gold + OrderPay.Extra(gold, account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_MONEY)),
            exp + OrderPay.Extra(exp, account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_EXP)), Causes.SubmitOrderShip);
    }

    static void Fill(Account account, TplOrderShip order, int row, int column)
    {
        var visit = account.Get<Ship>().visit;
        visit.progress[row] = [.. visit.progress[row].Append(column).Order()];
        Tell(account);
        if (visit.progress[row].Length == order.castItemId.Length) account.Did(Deeds.SubmitOrderShip, PlayerMap.Home(account).Id, order.id);
    }

    [Request<ReqDoneOrderShip>]
    static void SendOff(Account account)
    {
        Docked(account);
        if (FullRows(account) == ROWS) account.Figures.finishOrderShip++;
        Leave(account, account.Now);
    }

    [Request<ReqGetOrderShipReward>]
    static RespGetCommonReward GetReward(Account account)
    {
        if (account.Get<Ship>().visit.status != GIFT) throw new RefusedException(ErrorCodes.NOT_THERE);
        var gifts = GiveGifts(account);
        Prepare(account);
        Tell(account);
        return new() { rewards = gifts };
    }

    [Request<ReqOpenOrderShip>]
    static void CallIn(Account account, bool useItem)
    {
        if (account.Get<Ship>() is not { isOpen: true, visit.status: AWAY } ship) throw new RefusedException(ErrorCodes.TOO_LATE);
        int left = ship.visit.refreshTime - account.Now;
        if (useItem && left > 0)
            account.Pay(account.Settings.SpeedShipOrderItemId, account.Settings.SpeedShipOrderItemNum, Causes.OpenOrderShip);
        else
            account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, account.HurryPrice(left, TimeAway(account)),
                Causes.OpenOrderShip);
        Arrive(account);
    }

    // ---- help, and thanks for it

    [Request<ReqSetOrderShipHelp>]
    static void AskForHelp(Account account, int index)
    {
        var (ship, order) = Docked(account);
        var (row, column) = Free(ship, order, index);
        if (ship.visit.helps[row].idx != -1) throw new RefusedException(ErrorCodes.NO_MORE);
        ship.visit.helps[row] = new() { idx = column };
        ship.helpTimes[row] = Friendships.HelpTime(account);
        ship.askTime = account.Now;
        Tell(account);
    }

    /// <summary>For neighbours: brings everything on board but one thing, and asks for help with that.
    /// Nothing changes while they are waiting for it.</summary>
    public static void FillAllButOne(Account person)
    {
        var ship = person.Get<Ship>();
        GetShip(person);
        if (!ship.isOpen
                || (ship.visit.status == DOCKED && Array.Exists(ship.visit.helps, static help => help is { idx: >= 0, accountId: "" })))
            return;
        Prepare(person);
        Arrive(person);
        int width = person.Need<TplOrderShip>(ship.visit.orderTplId).castItemId.Length, row = person.World.Dice().Next(ROWS),
            column = person.World.Dice().Next(width);
        ship.visit.progress =
            [.. Enumerable.Range(0, ROWS).Select(i => Enumerable.Range(0, width).Where(k => i != row || k != column).ToArray())];
        ship.visit.helps[row] = new() { idx = column };
        ship.askTime = person.Now;
    }

    /// <summary>Thanks all helpers. Returns false if there is nobody to thank.</summary>
    public static bool ThankAll(Account person)
    {
        var visit = person.Get<Ship>().visit;
        if (visit.status != DOCKED || person.Tables.Row<TplOrderShip>(visit.orderTplId) is not { castItemId.Length: var width })
            return false;
        int[] helped = [.. Enumerable.Range(0, ROWS).Where(row => visit.helps[row] is { accountId: not "", isSend: 0 })];
        foreach (int row in helped) Thank(person, row * width + visit.helps[row].idx);
        return helped is not [];
    }

    /// <summary>Shows others until when they can help.</summary>
    [OnRow]
    static void ShowNeed(Account person, FriendData row)
    {
        var ship = person.Get<Ship>();
        if (ship.visit.status != DOCKED
                || !ship.visit.helps.Where((help, i) => help is { idx: >= 0, accountId: "" }
                    && !ship.visit.progress[i].Contains(help.idx)).Any())
            return;
        row.shipHelp = ship.visit.refreshTime;
        row.lastSetHelpTime = Math.Max(row.lastSetHelpTime, ship.askTime);
    }

    /// <summary>Sends somebody from the town to places where no friend has helped before the ship sails.</summary>
    static void SendHelpers(Account account, Ship ship)
    {
        int now = Math.Min(account.Now, ship.visit.refreshTime);
        for (int row = 0; row < ROWS; row++)
        {
            if (ship.helpTimes[row] == 0 || ship.helpTimes[row] > now || ship.visit.status != DOCKED) continue;
            ship.helpTimes[row] = 0;
            var help = ship.visit.helps[row];
            if (help.accountId != "" || ship.visit.progress[row].Contains(help.idx)) continue;
            Help(account, row, Friendships.FindHelper(account));
        }
    }

    static void Help(Account account, int row, Account helper)
    {
        var help = account.Get<Ship>().visit.helps[row];
        help.accountId = helper.Id;
        help.name = helper.Record.name;
        help.icon = helper.Record.icon;
        help.level = helper.Record.level;
        account.WasHelped(helper);
        Tell(account);
    }

    /// <summary>Thanks a helper. Only then does the place count as filled.</summary>
    [Request<ReqSendThanksLetter>]
    static void Thank(Account account, int index)
    {
        var (ship, order) = Docked(account);
        var (row, column) = Math.DivRem(index, order.castItemId.Length);
        if (index < 0 || row >= ROWS || ship.visit.helps[row] is not { accountId: not "", isSend: 0 } help || help.idx != column)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        help.isSend = 1;
        if (account.World.Find(help.accountId) is { } helper) Letters.Send(helper, account.Id);
        Fill(account, order, row, column);
    }

    /// <summary>Fills a place on somebody else's ship, for which the player is paid.</summary>
    [Request<ReqHelpPlayerOrderShip>]
    static FriendApplyResult HelpOther(Account account, string accountId, int index, bool autoBuy)
    {
        if (accountId == QMConfig.ACCOUNT_NPC) return Granny.Help(account, index, autoBuy);
        if (accountId == account.Id || account.World.Find(accountId) is not { } host) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (host.Get<Ship>() is not { isOpen: true, visit.status: DOCKED } ship || ship.visit.refreshTime <= account.Now
                || !account.HasSeen(ship.visit.orderTplId))
            return new() { result = FriendApplyResult.GONE };
        var order = host.Need<TplOrderShip>(ship.visit.orderTplId);
        var (row, column) = Math.DivRem(index, order.castItemId.Length);
        if (index < 0 || row >= ROWS) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (ship.visit.helps[row].idx != column) return new() { result = FriendApplyResult.GONE }; // the next one wants the same elsewhere
        if (ship.visit.helps[row].accountId != "" || ship.visit.progress[row].Contains(column))
            return new() { result = FriendApplyResult.FILLED };
        PayHelp(account, order, column, autoBuy);
        Help(host, row, account);
        return new();
    }

    /// <summary>Takes the goods for a place on another ship, and pays for them as if it were the player's own.</summary>
    public static void PayHelp(Account account, TplOrderShip order, int column, bool autoBuy)
    {
        account.PayAll([order.castItemId[column]], [order.castItemNum[column]], Causes.HelpOrderShip, autoBuy);
        PayPlace(account, order, column);
    }

    /// <summary>Guests are shown the way to the merchant ship, unless its dock still lies in the fog.</summary>
    [Visited]
    static void Show(Account host, RespEnterMap town)
    {
        var ship = host.Get<Ship>();
        var map = PlayerMap.Home(host);
        bool isInSight = map.BuildingsOf(QMConfig.LOGIC_TYPE_ORDERSHIP).Any(dock => dock.IsFinished && !map.IsInFog(dock));
        town.orderShipData = new() { isOpen = ship.isOpen && isInSight, data = ship.visit };
        town.orderShipStatus = ship.visit.status;
    }
}
