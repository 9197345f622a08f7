/*
 * Runs the cake tower from ticket to payout, with one game per map kept in the account's Bakes.
 * Start pays for a ticket and opens a tower, Play takes the result of one drop at a time, and Use
 * spends an item on help for the running tower. A miss that no help absorbs leads to End, which
 * pays for that tower and adds its score to totalScore. Thank compares that total with the
 * targets.
 */
namespace Town.Server;

/// <summary>A stacking game (the cake tower): counts the layers, and pays for each tower and for all of them together.</summary>
static class FlyingCakeRequests
{
    const int DAILY_TICKETS = 2;

    /// <summary>Nobody can drop more layers a second, but a slow connection may deliver some at once.</summary>
    const float LAYERS_A_SECOND = 1.25f, AT_ONCE = 3;

    /// <summary>
    /// The string is a literal of its own and doesn't follow the name of the class, so renaming the
    /// class leaves it as it is.
    /// </summary>
    [Kept("Town.Server.CakeRequests+Bakes")]
    sealed class Bakes
    {
        /// <summary>The games, by map.</summary>
        public Dictionary<string, RespCommon.RespFlyingCakeScoreInfo> games = [];
        public int ticketDay;

        /// <summary>When the current tower was begun, and how many layers it has.</summary>
        public int began, layers;
    }

    [Request<ReqFlyingCakeInfo>]
    static RespCommon.RespFlyingCakeData GetAll(Account account)
    {
        LeaveTickets(account);
        return new() { list = [.. account.Get<Bakes>().games.Values] };
    }

    /// <summary>Gives the player some free tickets each day. They don't pile up.</summary>
    [EverySecond]
    static void LeaveTickets(Account account)
    {
        // The first row of the sorted table decides which item serves as the ticket. IsNewDay
        // comes last because it gets ticketDay by reference: while there is no row or no finished
        // house, the day is left untouched and the tickets can still come on the day the house is
        // built.
        var bakes = account.Get<Bakes>();
        if (account.Tables.Sorted<TplFlyingCake>() is not [var row, ..] || !PlayerMap.HasBuilt(account, QMConfig.LOGIC_TYPE_FLYINGCAKE)
                || !account.World.IsNewDay(ref bakes.ticketDay))
            return;
        // Tops up to two instead of adding two: a player with none gets 2, one with 1 gets 1, and
        // one with 2 or more gets nothing.
        if (account.Count(row.costItemId) is < DAILY_TICKETS and var left)
            account.Give(row.costItemId, DAILY_TICKETS - left, Causes.FlyingCake);
    }

    /// <summary>
    /// Creates the game of a map on first use, so callers needn't check for null. The row is
    /// reached through the stand's building parameters, which name its cake.
    /// </summary>
    static (RespCommon.RespFlyingCakeScoreInfo Game, TplFlyingCake Row) Find(Account account, string mapId, string itemId)
    {
        var (_, stand, _) = PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_FLYINGCAKE);
        var games = account.Get<Bakes>().games;
        var game = games.GetOrAdd(mapId, static id => new() { mapId = id, info = new() });
        return (game, account.Need<TplFlyingCake>(account.Need<TplMapBuildingParam>(stand.resourceId).cakeId));
    }

    /// <summary>
    /// Like Find, but refuses unless a tower is under way. Requests that change a running tower go
    /// through here.
    /// </summary>
    static (RespCommon.RespFlyingCakeScoreInfo Game, TplFlyingCake Row) Running(Account account, string mapId, string itemId)
    {
        var found = Find(account, mapId, itemId);
        return found.Game.status == FlyingCakeRules.RUNNING ? found : throw new RefusedException(ErrorCodes.TOO_EARLY);
    }

    [Request<ReqFlyingCakeStart>]
    static void Start(Account account, string mapId, string itemId)
    {
        var (game, row) = Find(account, mapId, itemId);
        if (game.status == FlyingCakeRules.RUNNING)
        {
            // It never began for the player: the ticket is still good.
            if (game is { score: 0, info: { lifeTimes: 0, revive: 0, doubleScore: 0 } }) return;
            // A tower left standing is settled before the new one is paid for. Without this its
            // score would be lost when score goes back to 0 below.
            End(account, game, row);
        }
        account.Pay(row.costItemId, row.costItemNum, Causes.FlyingCake);
        game.status = FlyingCakeRules.RUNNING;
        game.score = 0;
        // Fresh info also clears lifeTimes, so the limit on lives counts per tower.
        game.info = new();
        var bakes = account.Get<Bakes>();
        bakes.began = account.Now;
        bakes.layers = 0;
    }

    [Request<ReqFlyingCakePlay>]
    static RespCommon.RespFlyingCakeScoreInfo Play(Account account, string mapId, string itemId, int result)
    {
        var (game, row) = Find(account, mapId, itemId);
        // It has already ended, and the reply was lost.
        if (result == FlyingCakeRules.MISSED && game.status != FlyingCakeRules.RUNNING) return game;
        (game, row) = Running(account, mapId, itemId);
        switch (result)
        {
            case FlyingCakeRules.STACKED or FlyingCakeRules.PERFECT:
                var bakes = account.Get<Bakes>();
                // The allowance grows with the time since Start. After 4 seconds it is 4 * 1.25 +
                // 3 = 8 layers, so a ninth is refused.
                if (++bakes.layers > (account.Now - bakes.began) * LAYERS_A_SECOND + AT_ONCE)
                    throw new RefusedException(ErrorCodes.TOO_EARLY);
                // Points must see doubleScore before it is lowered: with 1 left, this layer still
                // counts double and the next one doesn't.
                game.score += FlyingCakeRules.Points(result, game.info.doubleScore > 0, bakes.layers);
                game.info.doubleScore = Math.Max(game.info.doubleScore - 1, 0);
                break;
            // The order of these cases decides what a miss costs: a revive goes first, then a
            // life, and only with neither left does the tower end.
            case FlyingCakeRules.MISSED when game.info.revive > 0: game.info.revive--; break;
            case FlyingCakeRules.MISSED when game.info.life > 0: game.info.life--; break;
            case FlyingCakeRules.MISSED: End(account, game, row); break;
            default: throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        }
        return game;
    }

    /// <summary>
    /// Closes a tower. Its own score decides the reward given here, while totalScore carries on
    /// over later towers for the targets in Thank.
    /// </summary>
    static void End(Account account, RespCommon.RespFlyingCakeScoreInfo game, TplFlyingCake row)
    {
        game.status = FlyingCakeRules.OVER;
        game.totalScore += game.score;
        if (FlyingCakeRules.EndReward(row, game.score) is > 0 and var reward) account.Give(row.rankItemId, reward, Causes.FlyingCake);
    }

    [Request<ReqFlyingCakeUseItem>]
    static RespCommon.RespFlyingCakeInfo Use(Account account, string mapId, string itemId, string useItemId)
    {
        var (game, row) = Running(account, mapId, itemId);
        if (!row.itemList.Contains(useItemId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var item = account.Need<TplItem>(useItemId);
        var helps = game.info;
        // A help of one kind can't be piled up: doubling and revive are accepted only when used
        // up, and otherwise fall through to NO_MORE. Math.Max makes an item whose row says 0 count
        // as 1.
        switch (item.logic)
        {
            case QMConfig.ITEM_LOGIC_FLYINGCAKE_DOUBLE when helps.doubleScore == 0: helps.doubleScore = Math.Max(item.layers, 1); break;
            case QMConfig.ITEM_LOGIC_FLYINGCAKE_REVIVE when helps.revive == 0: helps.revive = Math.Max(item.layers, 1); break;
            // Returns before the payment below, so asking again while a life is waiting costs
            // nothing.
            case QMConfig.ITEM_LOGIC_FLYINGCAKE_LIFE when helps.life > 0: return helps; // one is already waiting for a miss
            case QMConfig.ITEM_LOGIC_FLYINGCAKE_LIFE when helps.lifeTimes < Math.Max(item.times, 1):
                helps.life = 1;
                helps.lifeTimes++;
                break;
            default: throw new RefusedException(ErrorCodes.NO_MORE);
        }
        // Paid only once a case has accepted the item; refusals leave the switch by throwing.
        account.Pay(useItemId, 1, Causes.FlyingCake);
        return helps;
    }

    /// <summary>Gives the reward for the lowest target that was reached and not claimed.</summary>
    [Request<ReqFlyingCakeGetTargetReward>]
    static RespCommon.RespFlyingCakeReward Thank(Account account, string mapId, string itemId)
    {
        var (game, row) = Find(account, mapId, itemId);
        // Each claim moves targetScore up to the target just paid. A total that has passed several
        // targets therefore takes one request for each, from the lowest up.
        int target = FlyingCakeRules.NextTarget(row, game.targetScore);
        Claiming.RefuseUnless(isLeft: true, isDue: target <= game.totalScore);
        game.targetScore = target;
        return new()
        {
            targetScore = target,
            rewards = account.Give(account.Need<TplRewardLib>(FlyingCakeRules.RewardOf(row, target)), Causes.FlyingCake)
        };
    }

    [Prepared("gallery"), Prepared("cake")]
    static void WithCake(Account account)
    {
        GameHouses.Build(account, "2444000", 10);
        foreach (string id in (string[])["4400", "4401", "4402", "4403"]) account.Give(id, 3);
        account.Give(QMConfig.ITEM_SUPERMONEY, 50);
    }
}
