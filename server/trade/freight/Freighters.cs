namespace Town.Server;

/// <summary>The freighters: bought one after the other, loaded crate by crate, away for hours,
/// and back with a gift in every crate.</summary>
static class Freighters
{
    const int FIRST_CRATES = 3, MOST_PIECES = 24;

    /// <summary>For how many seconds others are shown that a player needs help.</summary>
    const int ASKS = 20 * HOUR;

    /// <summary>The ports to which they sail, as keys of texts.</summary>
    static readonly string[] Ports =
        ["ui.freighter.port1", "ui.freighter.port2", "ui.freighter.port3", "ui.freighter.port4", "ui.freighter.port5"];

    [Kept("Town.Server.Freight+Fleet")]
    sealed class Fleet
    {
        /// <summary>The player's freighters, in the order of their rows.</summary>
        public List<FreighterData> ships = [];

        /// <summary>For each ship, when somebody helps.</summary>
        public Dictionary<string, int> helpTimes = [];

        public int askTime;
    }

    static void Tell(Account account, FreighterData ship) => account.Push(new UpdateFreighterData { data = ship });

    static FreighterData Find(Account account, string tplId, int status) =>
        account.Get<Fleet>().ships.Find(ship => ship.tplId == tplId) is { } ship && ship.status == status
            ? ship
            : throw new RefusedException(status == FreighterData.AWAY ? ErrorCodes.TOO_LATE : ErrorCodes.NOT_THERE);

    /// <summary>Whether the player has this freighter.</summary>
    public static bool Owns(Account account, string tplId) => account.Get<Fleet>().ships.Exists(ship => ship.tplId == tplId);

    [Request<ReqGetFreighterData>]
    static RespFreighterData GetAll(Account account) => new() { data = [.. account.Get<Fleet>().ships] };

    [Request<ReqUnlockFreighter>]
    static void Buy(Account account, string tplId)
    {
        var fleet = account.Get<Fleet>();
        if (account.Tables.Sorted<TplFreighter>().ElementAtOrDefault(fleet.ships.Count) is not { } row || row.id != tplId)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (account.Record.level < row.level) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.PayFinance(QMConfig.PRICE_TYPE_MONEY, row.money, Causes.UnlockFreighter);
        var ship = new FreighterData { tplId = tplId };
        fleet.ships.Add(ship);
        Prepare(account, ship);
    }

    // ---- her comings and goings. They wait for the next second, when the client's request has been answered

    [EverySecond]
    static void Turn(Account account)
    {
        foreach (var ship in account.Get<Fleet>().ships)
            if (ship.order is null) Prepare(account, ship); // she was bought before there was anything to carry
            else if (ship.status == FreighterData.LOADING && ship.progress.Length == ship.order.Length) Leave(account, ship);
            else if (ship.status == FreighterData.AWAY && account.Now >= ship.cdTime) Return(account, ship);
            else if (ship.status == FreighterData.RETURNED && ship.progress.Length == ship.rewards.Length) Prepare(account, ship);
            else SendHelper(account, ship);
    }

    /// <summary>Gives a ship new crates to fill, one more than the ship before her has.</summary>
    static void Prepare(Account account, FreighterData ship)
    {
        if (CratesFor(account, FIRST_CRATES + account.Get<Fleet>().ships.IndexOf(ship)) is not { Length: > 0 } order) return;
        ship.status = FreighterData.LOADING;
        ship.cdTime = 0;
        ship.order = order;
        ship.progress = [];
        ship.rewards = [];
        ship.helpInfo = new();
        account.Get<Fleet>().helpTimes.Remove(ship.tplId);
        Tell(account, ship);
    }

    /// <summary>Chooses goods for the crates that the player can get. Each crate is worth an order of the board,
    /// and no good comes twice while there are others.</summary>
    static ItemData[] CratesFor(Account account, int crates)
    {
        var larder = new Larder(account);
        var dice = account.World.Dice();
        int worth = account.OrderWorth;
        var wanted = account.Tables.Sorted<TplOrderBoard>().SelectMany(static order => order.castItemId).ToHashSet();
        TplOrderItem[] goods = [.. account.Tables.Sorted<TplOrderItem>()
                .Where(good => good.money > 0 && wanted.Contains(good.id) && larder.CanGet(good.id))],
            fitting = [.. goods.Where(good => worth / good.money is >= 1 and <= MOST_PIECES)];
        if (fitting.Length >= crates) goods = fitting;
        if (goods is []) return [];
        dice.Shuffle(goods);
        return [.. Enumerable.Range(0, crates).Select(i => goods[i % goods.Length])
            .Select(good => new ItemData { itemId = good.id, num = Math.Clamp(worth / good.money, 1, MOST_PIECES) })];
    }

    /// <summary>Makes a ship that players only know from a visit, and that lacks one crate.
    /// Null for players who have no ship themselves.</summary>
    public static FreighterData? Lacking(Account visitor)
    {
        return visitor.Tables.Sorted<TplFreighter>() is not [var first, ..] || visitor.Get<Fleet>().ships is []
                || CratesFor(visitor, FIRST_CRATES) is not { Length: > 0 and var crates } order
            ? null
            : new() { tplId = first.id, status = FreighterData.LOADING, order = order, progress = [], rewards = [],
                helpInfo = new() { idx = visitor.World.Dice().Next(crates) } };
    }

    static void Leave(Account account, FreighterData ship)
    {
        int time = ResearchCenterRules.Shorten((2 + account.Get<Fleet>().ships.IndexOf(ship)) * HOUR,
            account.ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_FREIGHTER_TIME));
        ship.status = FreighterData.AWAY;
        ship.totalTime = time;
        ship.cdTime = account.Now + time;
        ship.nameId = Ports[account.World.Dice().Next(Ports.Length)];
        Tell(account, ship);
    }

    static void Return(Account account, FreighterData ship)
    {
        ship.status = FreighterData.RETURNED;
        ship.progress = [];
        var dice = account.World.Dice();
        var gifts = Drops.OneByOne(Drops.RowsOf(account, account.Settings.FreighterGift), static row => row.weight, dice)
            .Select(row => Drops.Draw(row, dice));
        ship.rewards =
            [.. gifts.Take(ship.order.Length).Select(static gift => new ItemData[] { new() { itemId = gift.itemId, num = gift.count } })];
        Tell(account, ship);
    }

    /// <summary>Does nothing: a ship leaves by herself when she is full. The client may report it, even more than once.</summary>
    [Request<ReqDoneFreighter>]
    static void SendOff(Account account, string tplId)
    {
        if (!Owns(account, tplId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }

    [Request<ReqSpeedFreighter>]
    static void CallHome(Account account, string tplId, bool useItem)
    {
        var ship = Find(account, tplId, FreighterData.AWAY);
        int left = ship.cdTime - account.Now;
        if (useItem && left > 0)
            account.Pay(account.Settings.SpeedFreighterItemId, account.Settings.SpeedFreighterItemNum, Causes.SpeedFreighter);
        else
            account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, account.HurryPrice(left, ship.totalTime),
                Causes.SpeedFreighter);
        ship.cdTime = account.Now;
        Return(account, ship);
    }

    // ---- crates

    static ItemData Open(FreighterData ship, int index)
    {
        if (index < 0 || index >= ship.order.Length || ship.progress.Contains(index)) throw new RefusedException(ErrorCodes.NOT_THERE);
        return ship.helpInfo!.idx == index && ship.helpInfo.accountId != ""
            ? throw new RefusedException(ErrorCodes.TOO_LATE)
            : ship.order[index];
    }

    [Request<ReqSubmitFreighter>]
    static RespSubmitFreighter Load(Account account, string tplId, int index, bool useTicket, bool autoBuy)
    {
        var ship = Find(account, tplId, FreighterData.LOADING);
        var crate = Open(ship, index);
        if (useTicket) account.Pay(account.Settings.FreighterTicket, 1, Causes.SubmitFreighter);
        else account.PayAll([crate.itemId], [crate.num], Causes.SubmitFreighter, autoBuy);
        int exp = PayCrate(account, tplId, crate);
        Fill(account, ship, index);
        return new() { exp = exp, progress = ship.progress };
    }

    static int PayCrate(Account account, string tplId, ItemData crate)
    {
        int exp = (account.Tables.Row<TplOrderItem>(crate.itemId)?.exp ?? 0) * crate.num;
        exp += OrderPay.Extra(exp, account.TradeBuff("freighterExp", PlayerMap.Home(account).Id, tplId));
        account.GiveExperience(exp);
        return exp;
    }

    /// <summary>Notes that a crate is full. It counts like a row of the merchant ship.</summary>
    static void Fill(Account account, FreighterData ship, int index)
    {
        ship.progress = [.. ship.progress, index];
        account.Did(Deeds.SubmitOrderShip, PlayerMap.Home(account).Id, ship.tplId);
    }

    [Request<ReqGetFreighterReward>]
    static RespFreighterReward Unload(Account account, string tplId, int index)
    {
        var ship = Find(account, tplId, FreighterData.RETURNED);
        if (index < 0 || index >= ship.rewards.Length || ship.progress.Contains(index)) throw new RefusedException(ErrorCodes.NOT_THERE);
        ship.progress = [.. ship.progress, index];
        var gifts = ship.rewards[index];
        return new()
        {
            rewards = account.Give([.. gifts.Select(static gift => gift.itemId)], [.. gifts.Select(static gift => gift.num)],
                [.. gifts.Select(static _ => QMConfig.MAPITEM_TYPE_ITEM)], Causes.FreighterReward),
            progress = ship.progress
        };
    }

    // ---- help, and thanks for it

    [Request<ReqSetFreighterHelp>]
    static void AskForHelp(Account account, string tplId, int index)
    {
        var ship = Find(account, tplId, FreighterData.LOADING);
        Open(ship, index);
        if (ship.helpInfo!.idx != -1) throw new RefusedException(ErrorCodes.NO_MORE);
        ship.helpInfo.idx = index;
        var fleet = account.Get<Fleet>();
        fleet.helpTimes[tplId] = Friendships.HelpTime(account);
        fleet.askTime = account.Now;
    }

    /// <summary>For neighbours: fills all crates of their first ship but one, and asks for help with that.
    /// Nothing changes while they are asking.</summary>
    public static void FillAllButOne(Account person)
    {
        var ships = person.Get<Fleet>().ships;
        if (ships is []) ships.Add(new() { tplId = person.Tables.Sorted<TplFreighter>()[0].id });
        var ship = ships[0];
        bool isAsking = person.Now < person.Get<Fleet>().askTime + ASKS;
        if (isAsking && ship is { status: FreighterData.LOADING, helpInfo: { idx: >= 0, accountId: "" } }) return;
        Prepare(person, ship);
        if (ship.order is not { Length: > 0 and var crates }) return;
        ship.helpInfo = new() { idx = person.World.Dice().Next(crates) };
        ship.progress = [.. Enumerable.Range(0, crates).Where(crate => crate != ship.helpInfo.idx)];
        person.Get<Fleet>().askTime = person.Now;
    }

    /// <summary>Thanks a helper. Returns false if there is nobody to thank.</summary>
    public static bool ThankAll(Account person)
    {
        var ship = person.Get<Fleet>().ships.Find(static ship =>
            ship is { status: FreighterData.LOADING, helpInfo: { accountId: not "", isSend: 0 } });
        if (ship is null) return false;
        Thank(person, ship.tplId);
        return true;
    }

    /// <summary>Shows others until when they can help. The ship waits as long as it takes, but a request for help gets old.</summary>
    [OnRow]
    static void ShowNeed(Account person, FriendData row)
    {
        var fleet = person.Get<Fleet>();
        if (!fleet.ships.Exists(static ship =>
                ship is { status: FreighterData.LOADING, helpInfo: { idx: >= 0, accountId: "" } help }
                && !ship.progress.Contains(help.idx)))
            return;
        row.freighterHelp = fleet.askTime + ASKS;
        row.lastSetHelpTime = Math.Max(row.lastSetHelpTime, fleet.askTime);
    }

    /// <summary>Sends somebody from the town if no friend has come to help.</summary>
    static void SendHelper(Account account, FreighterData ship)
    {
        var helpTimes = account.Get<Fleet>().helpTimes;
        if (ship.status != FreighterData.LOADING || !helpTimes.TryGetValue(ship.tplId, out int time) || time > account.Now)
            return;
        helpTimes.Remove(ship.tplId);
        if (ship.helpInfo!.accountId == "" && !ship.progress.Contains(ship.helpInfo.idx))
            Help(account, ship, Friendships.FindHelper(account));
    }

    static void Help(Account account, FreighterData ship, Account helper)
    {
        var help = ship.helpInfo!;
        help.accountId = helper.Id;
        help.name = helper.Record.name;
        help.icon = helper.Record.icon;
        help.level = helper.Record.level;
        account.WasHelped(helper);
        Tell(account, ship);
    }

    /// <summary>Thanks a helper. Only then does the crate count. The client hears of the ship before the reply.</summary>
    [Request<ReqSendFreighterLetter>]
    static void Thank(Account account, string tplId)
    {
        var ship = Find(account, tplId, FreighterData.LOADING);
        if (ship.helpInfo is not { accountId: not "", isSend: 0 } help) throw new RefusedException(ErrorCodes.NOT_THERE);
        help.isSend = 1;
        if (account.World.Find(help.accountId) is { } helper) Letters.Send(helper, account.Id);
        Fill(account, ship, help.idx);
        Tell(account, ship);
    }

    /// <summary>Fills a crate of somebody else's ship, which brings the player experience.</summary>
    [Request<ReqHelpPlayerFreighter>]
    static FriendApplyResult HelpOther(Account account, string accountId, string tplId, bool autoBuy)
    {
        var host = account.World.Find(accountId);
        var ship = accountId == QMConfig.ACCOUNT_NPC
            ? Granny.ShipOf(account)
            : host?.Get<Fleet>().ships.Find(ship => ship.tplId == tplId);
        if (ship is null || accountId == account.Id) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (ship.status != FreighterData.LOADING || !account.HasSeen(Json.Write(ship.order)))
            return new() { result = FriendApplyResult.GONE };
        if (ship.helpInfo is not { idx: >= 0 } help) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (help.accountId != "" || ship.progress.Contains(help.idx)) return new() { result = FriendApplyResult.FILLED };
        var crate = ship.order[help.idx];
        account.PayAll([crate.itemId], [crate.num], Causes.HelpFreighter, autoBuy);
        PayCrate(account, tplId, crate);
        if (host is not null) Help(host, ship, account);
        else Granny.Thank(account, ship.helpInfo);
        return new();
    }

    [Visited]
    static void Show(Account host, RespEnterMap town) => town.freighterData = [.. host.Get<Fleet>().ships];

    [Prepared("gallery")]
    [Prepared("freight")]
    [Prepared("trade")]
    static void Launch(Account account)
    {
        account.GrowTo(17);
        account.Give(QMConfig.ITEM_MONEY, 25_000);
        account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        account.Give(account.Settings.SpeedFreighterItemId, 12);
        account.Give(account.Settings.FreighterTicket, 2);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        string first = account.Tables.Sorted<TplFreighter>()[0].id;
        string second = account.Tables.Sorted<TplFreighter>()[1].id;
        Buy(account, first);
        Buy(account, second);
        foreach (var crate in account.Get<Fleet>().ships.SelectMany(static ship => ship.order).SkipLast(1))
            account.Give(crate.itemId, crate.num);
    }
}
