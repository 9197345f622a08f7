using static Town.RespCommon.OrderShipData;

namespace Town.Server;

/// <summary>Granny Lull, a made-up friend whom every player has.
/// She has no account: what is between her and a player is kept with the player.</summary>
static class Granny
{
    const int WRITES_AFTER = 20;

    [Kept("Town.Server.Granny+Day")]
    sealed class Day
    {
        public int ends;

        /// <summary>Her merchant ship, which lacks one thing every day.</summary>
        public RespCommon.OrderShipData ferry = new() { progress = [], helps = [] };

        /// <summary>The ship at her pier, which lacks something, too. Null as long as the player has no freighter.</summary>
        public FreighterData? ship;

        /// <summary>When she thanks the player for help; 0 if there is nothing to thank for.</summary>
        public int thanksAt;

        /// <summary>When her next present is ready.</summary>
        public int presentAt;
    }

    /// <summary>Returns what is between her and a player today. The first call of the day decides what she lacks.</summary>
    static Day Today(Account account)
    {
        var day = account.Get<Day>();
        if (account.Now < day.ends) return day;
        day.ends = account.World.NextMidnight;
        day.ship = Freighters.Lacking(account);
        if (OrderShip.WishOf(account) is not { castItemId.Length: > 0 and var width } order) return day;
        int row = account.World.Dice().Next(ROWS);
        int column = account.World.Dice().Next(width);
        day.ferry = new()
        {
            orderTplId = order.id, status = DOCKED,
            progress = [.. Enumerable.Range(0, ROWS)
                .Select(i => Enumerable.Range(0, width).Where(k => i != row || k != column).ToArray())],
            helps = [.. Enumerable.Range(0, ROWS).Select(i => new RespCommon.OrderShipExtend { idx = i == row ? column : -1 })]
        };
        return day;
    }

    static RespCommon.OrderShipExtend? Wish(Day day) => Array.Find(day.ferry.helps, static help => help is { idx: >= 0, accountId: "" });

    public static FreighterData? ShipOf(Account account) => Today(account).ship;

    /// <summary>Until when she needs help. 0 if she has all she needs, or if the player has no merchant ship yet.</summary>
    public static int NeedsHelpUntil(Account account) =>
        (OrderShip.IsOpen(account) && Wish(Today(account)) is not null) || ShipOf(account) is { helpInfo.accountId: "" }
            ? account.Get<Day>().ends
            : 0;

    [Request<ReqGetNpcHomeData>]
    static RespCommon.RespNPCHomeData Visit(Account account)
    {
        var orderShip = Today(account).ferry;
        var ship = ShipOf(account);
        // She is in no hurry: the merchant ship always came a minute ago.
        orderShip.refreshTime = account.Now + account.Settings.OrderShipOpenTime - 60;
        account.See(orderShip, ship is null ? [] : [ship]);
        return new()
        {
            data = new()
            {
                liked = Likes.CountOf(account, QMConfig.ACCOUNT_NPC), setLiked = Likes.PraiseOf(account, QMConfig.ACCOUNT_NPC),
                orderShipData = new() { isOpen = orderShip.orderTplId != "", data = orderShip }, freighterData = ship is null ? [] : [ship],
                buildingPlaceData = []
            }
        };
    }

    /// <summary>Brings her what was missing on the merchant ship.</summary>
    public static FriendApplyResult Help(Account account, int index, bool autoBuy)
    {
        var day = Today(account);
        if (!account.HasSeen(day.ferry.orderTplId)) return new() { result = FriendApplyResult.GONE };
        var order = account.Need<TplOrderShip>(day.ferry.orderTplId);
        var (row, column) = Math.DivRem(index, order.castItemId.Length);
        if (index < 0 || row >= ROWS) throw new RefusedException(ErrorCodes.NOT_THERE);
        var help = day.ferry.helps[row];
        if (help.idx != column) return new() { result = FriendApplyResult.GONE };
        if (help.accountId != "") return new() { result = FriendApplyResult.FILLED };
        OrderShip.PayHelp(account, order, column, autoBuy);
        day.ferry.progress[row] = [.. day.ferry.progress[row].Append(column).Order()];
        Thank(account, help);
        return new();
    }

    /// <summary>Notes who has helped her. She will soon write a letter.</summary>
    public static void Thank(Account account, RespCommon.OrderShipExtend help)
    {
        help.accountId = account.Id;
        help.name = account.Record.name;
        help.icon = account.Record.icon;
        help.level = account.Record.level;
        account.Figures.helpTimes++;
        account.Get<Day>().thanksAt = account.Now + WRITES_AFTER;
    }

    /// <summary>Sends her presents, one a day, and to players who have helped her a letter of thanks with something baked.</summary>
    [EverySecond]
    static void Write(Account account)
    {
        var day = account.Get<Day>();
        if (account.Now >= day.presentAt && account.Record.level >= account.Settings.FriendOpenLevel)
        {
            day.presentAt = account.World.NextMidnight;
            Presents.Leave(account, QMConfig.ACCOUNT_NPC);
        }
        if (day.thanksAt == 0 || account.Now < day.thanksAt) return;
        day.thanksAt = 0;
        Letters.Send(account, QMConfig.ACCOUNT_NPC);
        account.AddPrize(QMConfig.MAPITEM_TYPE_ITEM, account.Settings.NpcThanksItemId, 1, prizeType: QMConfig.PRIZE_TYPE_GIFT);
    }
}
