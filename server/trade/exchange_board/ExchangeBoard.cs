/*
 * Holds the state of each exchange board and the wishes that others hang on it. Requests get their
 * board through Find, by way of Need or NeedWhole, which also bring its rules and goods. A new
 * board shows the first wishes until Fill has served the last of them; then HangUpAll makes it
 * whole and fills every place. From then on HangUp replaces a wish that was filled, has run out or
 * was declined. Time isn't watched in the background here: GetShown and Fill compare the stored
 * times with the clock when the client asks.
 */
namespace Town.Server;

/// <summary>The exchange board (a swap rope):
/// the player fills the wishes of others, and hangs up their own, which somebody fills after a while.</summary>
static partial class ExchangeBoard
{
    /// <summary>Tells the client that somebody else has filled the wish.</summary>
    const int TAKEN = 1;

    /// <summary>
    /// The times are in seconds. LOCALS is the chance for a wish from the town's own people, one in
    /// six.
    /// </summary>
    const int SOONEST_FILL = 60, LATEST_FILL = 600, SHORTEST_STAY = 1200, LONGEST_STAY = 5400, LOCALS = 6;

    [Kept("Town.Server.SwapRope+Ropes")]
    sealed class Boards
    {
        /// <summary>The player's exchange boards, by the kind of building.</summary>
        public Dictionary<string, Board> ropes = [];
        /// <summary>
        /// Counts up for sent orders and shown wishes alike, across all boards of the player, so
        /// their ids don't collide.
        /// </summary>
        public int lastId;
    }

    sealed class Board
    {
        /// <summary>
        /// This part goes to the client as it is, through GetOwn. The fill and gone times are kept
        /// outside it.
        /// </summary>
        public RespExchangeBoard.BaseData own = new() { rewardId = "", sendList = [], logList = [] };
        public List<RespExchangeBoard.Show> shown = [];

        /// <summary>Whether the neighbours' first wishes are filled. From then on everybody uses the board.</summary>
        public bool isWhole;

        /// <summary>When somebody will fill the player's own wishes, by their ids.</summary>
        public Dictionary<string, int> fillTimes = [];

        /// <summary>When somebody else will fill the wishes of others, by place.</summary>
        public Dictionary<string, int> goneTimes = [];
    }

    /// <summary>One of the player's exchange boards with its rules.</summary>
    readonly record struct Line(Account Account, Board Board, TplExchangeBoard Rules, TplExchangeBoardLib[] Goods)
    {
        public int Wanted(string item, int num, string wanted) => ExchangeBoardRules.Wanted(Goods, item, num, wanted);
    }

    /// <summary>
    /// Gives null unless the building is an exchange board, has rules and stands in the player's
    /// home town. The first successful call creates the board, so callers needn't set one up.
    /// </summary>
    static Line? Find(Account account, string buildId)
    {
        if (account.Tables.Row<TplMapBuilding>(buildId) is not { logic: QMConfig.LOGIC_TYPE_EXCHANGE_BOARD }) return null;
        if (account.Tables.Row<TplExchangeBoard>(account.Tables.Row<TplMapBuildingParam>(buildId)?.exchangeBoardId) is not { } rules)
            return null;
        if (!PlayerMap.Home(account).Has(buildId)) return null;
        var boards = account.Get<Boards>().ropes;
        var board = boards.GetOrAdd(buildId, static id => new() { own = { buildId = id } });
        return new(account, board, rules, [.. account.Tables.Sorted<TplExchangeBoardLib>().Where(row => row.libId == rules.libId)]);
    }

    static Line Need(Account account, string buildId) => Find(account, buildId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>
    /// For requests that make sense only after the first wishes. Fill and GetShown use Need
    /// instead, as they are what leads a new board there.
    /// </summary>
    static Line NeedWhole(Account account, string buildId) =>
        Need(account, buildId) is { Board.isWhole: true } line ? line : throw new RefusedException(ErrorCodes.TOO_EARLY);

    /// <summary>
    /// The part before the slash is the account's id, by which FillShared finds the owner: \"42/7\"
    /// leads to account 42. Changing this form would break that search.
    /// </summary>
    static string NewId(Account account) => $"{account.Id}/{++account.Get<Boards>().lastId}";

    [Request<ReqGetExchangeBoardData>]
    static RespExchangeBoard.ExchangeBoardBaseData GetOwn(Account account) => new()
    {
        data = [.. from row in account.Tables.Sorted<TplMapBuilding>()
                   where row.logic == QMConfig.LOGIC_TYPE_EXCHANGE_BOARD
                   let line = Find(account, row.id)
                   where line is not null
                   select line.Value.Board.own]
    };

    [Request<ReqGetExchangeBoardShowData>]
    static RespExchangeBoard.ExchangeBoardShowData GetShown(Account account, string buildId)
    {
        var line = Need(account, buildId);
        // An empty list alone isn't enough to go by: only a board that isn't whole yet may begin
        // with the first wishes.
        if (!line.Board.isWhole && line.Board.shown.Count == 0) HangUpFirst(line);
        // HangUp removes from and adds to shown, so the loop needs a copy.
        foreach (var wish in line.Board.shown.ToArray())
            if (IsGone(line, wish) || (wish.refreshTime != 0 && wish.refreshTime <= account.Now)) HangUp(line, wish.index);
        return new() { data = [.. line.Board.shown] };
    }

    // ---- what others hang up

    /// <summary>A new board begins with what the neighbours have waited for.</summary>
    static void HangUpFirst(Line line)
    {
        // The index is read before the wish is added, so the places run 0, 1, 2. These wishes get
        // no gone time and don't run out, since IsGone is false until the board is whole.
        foreach (var row in line.Goods.Where(static row => row.firstItemId != ""))
            line.Board.shown.Add(new()
            {
                index = line.Board.shown.Count, boardGId = QMConfig.ACCOUNT_NPC, playerId = row.npcId, icon = "", name = "",
                itemId = row.firstItemId, num = row.firstItemNum, exItemId = row.itemId
            });
        // Without any first wishes there is nothing to fill beforehand, so the board is whole from
        // the start.
        if (line.Board.shown.Count == 0) HangUpAll(line);
    }

    static RespExchangeBoard.Show[] HangUpAll(Line line)
    {
        line.Board.isWhole = true;
        // Emptied first, or the old wishes would still count as taken goods when HangUp looks for
        // fresh ones.
        line.Board.shown = [];
        for (int i = 0; i < line.Rules.showBoardCount; i++) HangUp(line, i);
        return [.. line.Board.shown];
    }

    /// <summary>Hangs up a new wish, for something that the player can get and, if possible, no other wish asks for.</summary>
    static RespExchangeBoard.Show HangUp(Line line, int index)
    {
        var (account, board, _, goods) = line;
        var dice = account.World.Dice();
        // The old wish goes first, so the good it asked for may be asked for again.
        board.shown.RemoveAll(wish => wish.index == index);
        var larder = new Larder(account);
        TplExchangeBoardLib[] known = [.. goods.Where(row => larder.CanGet(row.itemId))],
            fresh = [.. known.Where(row => board.shown.TrueForAll(wish => wish.exItemId != row.itemId))];
        // Falls back step by step: goods the player can get and nobody asks for, then any they can
        // get, then all goods.
        var wanted = Pick(fresh.Length > 0 ? fresh : known.Length > 0 ? known : goods);
        var given = Pick([.. goods.Where(row => row != wanted)]);
        var wish = new RespExchangeBoard.Show
        {
            index = index, boardGId = QMConfig.ACCOUNT_NPC, icon = "", name = "", itemId = given.itemId,
            num = given.selNumList[dice.Next(Math.Min(2, given.selNumList.Length))], exItemId = wanted.itemId
        };
        // Wishes from these people keep ACCOUNT_NPC as their id and carry no name or icon. Other
        // wishes get an id of their own and the neighbour's name and icon.
        TplExchangeBoardLib[] locals = [.. goods.Where(static row => row.npcId != "")];
        if (locals.Length > 0 && dice.Next(LOCALS) == 0) wish.playerId = Pick(locals).npcId;
        else
        {
            var neighbour = Friendships.PickSomebody(account);
            wish.boardGId = NewId(account);
            wish.playerId = neighbour.Id;
            wish.icon = neighbour.Record.icon;
            wish.name = neighbour.Record.name;
        }
        board.shown.Add(wish);
        // Kept by place, so a new wish overwrites the time of the one before it. It stays 1200 to
        // 5399 seconds.
        board.goneTimes[$"{index}"] = account.Now + dice.Next(SHORTEST_STAY, LONGEST_STAY);
        return wish;

        TplExchangeBoardLib Pick(TplExchangeBoardLib[] rows) => rows[dice.Next(rows.Length)];
    }

    /// <summary>
    /// A declined wish has a refreshTime and isn't gone: its place waits for that time instead. A
    /// missing gone time counts as 0, which is long past.
    /// </summary>
    static bool IsGone(Line line, RespExchangeBoard.Show wish) =>
        line.Board.isWhole && wish.refreshTime == 0 && line.Board.goneTimes.GetValueOrDefault($"{wish.index}") <= line.Account.Now;

    /// <summary>
    /// Both place and id must match, so a request for a wish that has since been replaced by one
    /// with another id is refused. Declined wishes aren't found either.
    /// </summary>
    static RespExchangeBoard.Show Hanging(Line line, string boardGId, int index) =>
        line.Board.shown.Find(wish => wish.index == index && wish.boardGId == boardGId && wish.refreshTime == 0)
        ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <param name="index">Empty for a wish that another player has shared with the guild.</param>
    [Request<ReqSubmitExchangeBoard>]
    static RespExchangeBoard.SubmitOrder Fill(Account account, string buildId, string boardGId, string index)
    {
        var line = Need(account, buildId);
        if (account.Now < line.Board.own.nextSubmitTime) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (index == "") return FillShared(line, boardGId);
        var wish = Hanging(line, boardGId, index.ToInt());
        // Somebody else was quicker: the player pays nothing, the score stays, and the reply
        // brings the next wish for this place.
        if (IsGone(line, wish)) return Answer(line, TAKEN, null, HangUp(line, wish.index));
        var rewards = Swap(line, wish.exItemId, line.Wanted(wish.itemId, wish.num, wish.exItemId), wish.itemId, wish.num);
        if (line.Board.isWhole) return Answer(line, 0, rewards, HangUp(line, wish.index));
        // First wishes aren't replaced. Filling the last one makes the board whole, and the client
        // gets the new wishes from GetShown, not from this reply.
        line.Board.shown.Remove(wish);
        if (line.Board.shown.Count == 0) HangUpAll(line);
        return Answer(line, 0, rewards);
    }

    /// <summary>
    /// Swaps goods for both shown and shared wishes. An amount below 1 is refused before anything
    /// is paid, and score and waiting time change only after Pay.
    /// </summary>
    static RespCommon.RewardsInfo Swap(Line line, string paid, int paidNum, string got, int gotNum)
    {
        if (paidNum < 1) throw new RefusedException(ErrorCodes.NOT_THERE);
        line.Account.Pay(paid, paidNum, Causes.SubmitExchangeBoard);
        line.Board.own.score++;
        line.Board.own.nextSubmitTime = line.Account.Now + line.Rules.submitCd;
        return line.Account.Give([got], [gotNum], [QMConfig.MAPITEM_TYPE_ITEM], Causes.SubmitExchangeBoard);
    }

    /// <summary>Makes the reply. It always holds score and time, as the client takes over whatever comes.</summary>
    static RespExchangeBoard.SubmitOrder Answer(Line line, int type, RespCommon.RewardsInfo? rewards,
            params RespExchangeBoard.Show[] newBoard) => new()
    {
        score = line.Board.own.score, type = type, nextSubmitTime = line.Board.own.nextSubmitTime, newBoard = newBoard, rewards = rewards
    };

    static RespExchangeBoard.SubmitOrder FillShared(Line line, string boardGId)
    {
        // Wrong owners and guilds are NOT_THERE. A wish that was shared but has been filled or
        // taken back since is TOO_LATE.
        var owner = line.Account.World.Find(boardGId.Split('/')[0]);
        if (owner is null || owner == line.Account || line.Account.Guild is not { } guild || owner.Guild != guild)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (SharedIn(guild).All(wish => wish.boardGId != boardGId) || Find(owner, line.Board.own.buildId) is not { } other
                || Array.Find(other.Board.own.sendList, order => order.gId == boardGId && !order.IsFilled) is not { } order)
            throw new RefusedException(ErrorCodes.TOO_LATE);
        // The amount follows the owner's goods, but the score and the wait go to the player who
        // fills it. Grant comes after, so a refused swap leaves the order open.
        var rewards = Swap(line, order.exItemId, other.Wanted(order.itemId, order.num, order.exItemId), order.itemId, order.num);
        Grant(other, order, line.Account);
        return Answer(line, 0, rewards);
    }

    [Request<ReqDeleteExchangeBoard>]
    static RespExchangeBoard.DeleteOrder Decline(Account account, string buildId, string boardGId, int index)
    {
        var line = NeedWhole(account, buildId);
        var wish = Hanging(line, boardGId, index);
        // The wish stays in the list to hold its place, and GetShown hangs up a new one when the
        // time has come.
        wish.refreshTime = account.Now + line.Rules.deleteCd;
        return new() { refreshTime = wish.refreshTime };
    }

    /// <summary>Brings a new wish to an empty place at once. The client counts the last second, too, so the price does as well.</summary>
    [Request<ReqSpeedExchangeBoard>]
    static RespExchangeBoard.SpeedOrder Dry(Account account, string buildId, int index)
    {
        var line = NeedWhole(account, buildId);
        // Only a declined wish has a refreshTime. If the place has been filled again meanwhile,
        // the request is refused before anything is paid.
        if (line.Board.shown.Find(wish => wish.index == index && wish.refreshTime != 0) is not { } wish)
            throw new RefusedException(ErrorCodes.TOO_LATE);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, ExchangeBoardRules.HurryPrice(line.Rules, wish.refreshTime - account.Now + 1),
            Causes.SpeedExchangeBoard);
        return new() { newBoard = [HangUp(line, index)] };
    }

    [Request<ReqRefreshExchangeBoard>]
    static RespExchangeBoard.RefreshOrder Renew(Account account, string buildId, bool autoBuy)
    {
        var line = NeedWhole(account, buildId);
        account.PayAll([line.Rules.refreshAllItem], [1], Causes.RefreshExchangeBoard, autoBuy);
        // Replaces every place, including those still waiting after a declined wish.
        return new() { newBoard = HangUpAll(line) };
    }
}
