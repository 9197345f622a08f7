/*
 * Runs the player's own wishes from paying in the goods to collecting the swapped ones. Send takes
 * the goods and draws a fill time, and SendNeighbours looks every second for times that have come
 * and has Grant mark those wishes as filled. A filled wish stays in own.sendList until Fetch hands
 * over the goods, while Cancel returns the goods of an open one. The score from swaps opens the
 * rewards of Thank.
 */
namespace Town.Server;

// The player's own wishes, and the thanks for every swap.
static partial class ExchangeBoard
{
    [Request<ReqSendExchangeBoard>]
    static RespExchangeBoard.SendOrder Send(Account account, string buildId, string itemId, int num, string exItemId, int exNum)
    {
        var line = NeedWhole(account, buildId);
        var board = line.Board;
        var rules = line.Rules;
        var own = board.own;
        bool isOffered = Array.Exists(line.Goods, row => row.itemId == itemId && row.selNumList.Contains(num)) && itemId != exItemId
            && Array.Exists(line.Goods, row => row.itemId == exItemId);
        // The client's exNum must equal the amount worked out here. This and the next checks come
        // before Pay, so a refused wish costs nothing.
        if (!isOffered || exNum < 1 || exNum != line.Wanted(itemId, num, exItemId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Filled wishes count, too, until they are fetched, as they stay in sendList.
        if (own.sendList.Length >= rules.sendBoardCount) throw new RefusedException(ErrorCodes.NO_MORE);
        if (account.Now < own.nextSendTime) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.Pay(itemId, num, Causes.SendExchangeBoard);
        var order = new RespExchangeBoard.Send
        {
            gId = NewId(account), itemId = itemId, num = num, exItemId = exItemId, startTime = account.Now, playerId = "", icon = "",
            name = ""
        };
        own.sendList = [.. own.sendList, order];
        own.nextSendTime = account.Now + rules.sendCd;
        // Next leaves out its upper bound, so the time lies 60 to 599 seconds ahead.
        board.fillTimes[order.gId] = account.Now + account.World.Dice().Next(SOONEST_FILL, LATEST_FILL);
        return new() { gId = order.gId, startTime = order.startTime, nextSendTime = own.nextSendTime };
    }

    /// <summary>
    /// Cancel asks for open wishes and Fetch for filled ones, so no wish can both return its goods
    /// and bring the swapped ones.
    /// </summary>
    static RespExchangeBoard.Send Own(Line line, string gId, bool isFilled) =>
        Array.Find(line.Board.own.sendList, order => order.gId == gId && order.IsFilled == isFilled)
        ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>
    /// Clears the wish from the list, the guild's shared wishes and the fill times. A time left
    /// behind would keep SendNeighbours busy with a wish that is gone.
    /// </summary>
    static void TakeDown(Line line, RespExchangeBoard.Send order)
    {
        line.Board.own.sendList = [.. line.Board.own.sendList.Where(other => other != order)];
        TakeBack(line.Account, order.gId);
        line.Board.fillTimes.Remove(order.gId);
    }

    [Request<ReqCancelExchangeBoard>]
    static RespGetCommonReward Cancel(Account account, string buildId, string gId)
    {
        var line = Need(account, buildId);
        var order = Own(line, gId, isFilled: false);
        // The wait counts from the start of the wish. Cancelling leaves nextSendTime alone, so it
        // doesn't bring the next wish forward.
        if (account.Now < order.startTime + line.Rules.cancelCd) throw new RefusedException(ErrorCodes.TOO_EARLY);
        TakeDown(line, order);
        return new() { rewards = account.Give([order.itemId], [order.num], [QMConfig.MAPITEM_TYPE_ITEM], Causes.CancelExchangeBoard) };
    }

    [EverySecond]
    static void SendNeighbours(Account account)
    {
        foreach (string buildId in account.Get<Boards>().ropes.Keys.ToArray())
        {
            if (!account.Get<Boards>().ropes[buildId].fillTimes.Values.Any(time => time <= account.Now)
                    || Find(account, buildId) is not { } line)
                continue;
            // Grant runs while this filter is still being read. That works because it changes the
            // order and fillTimes, but doesn't replace sendList.
            foreach (var order in line.Board.own.sendList.Where(order => !order.IsFilled
                    && line.Board.fillTimes.GetValueOrDefault(order.gId, int.MaxValue) <= account.Now))
                Grant(line, order, Friendships.PickSomebody(account));
        }
    }

    /// <summary>
    /// Marks the wish as filled and tells its owner. The fill time and the guild's copy go at once,
    /// so nobody fills it again, but the order itself waits for Fetch.
    /// </summary>
    static void Grant(Line line, RespExchangeBoard.Send order, Account neighbour)
    {
        line.Board.fillTimes.Remove(order.gId);
        TakeBack(line.Account, order.gId);
        order.status = RespExchangeBoard.Send.FILLED;
        order.playerId = neighbour.Id;
        order.icon = neighbour.Record.icon;
        order.name = neighbour.Record.name;
        line.Account.Push(new RespExchangeBoard.UpdateOrder
        {
            buildId = line.Board.own.buildId, gId = order.gId, status = order.status,
            playerId = order.playerId, icon = order.icon, name = order.name
        });
    }

    /// <summary>Gives the player what a neighbour has swapped for their goods. These swaps count, too.</summary>
    [Request<ReqGetExchangeBoardExItem>]
    static RespExchangeBoard.GetExItem Fetch(Account account, string buildId, string gId)
    {
        var line = Need(account, buildId);
        var order = Own(line, gId, isFilled: true);
        var own = line.Board.own;
        // The order doesn't hold this amount, so it is worked out again by the rule that Send
        // checked.
        int num = line.Wanted(order.itemId, order.num, order.exItemId);
        TakeDown(line, order);
        own.score++;
        var entry = new RespExchangeBoard.Log
        {
            logTime = account.Now, playerId = order.playerId, icon = order.icon, name = order.name, itemId = order.itemId, num = order.num,
            exItemId = order.exItemId, exNum = num
        };
        own.logList = [.. own.logList.Append(entry).TakeLast(line.Rules.logBoardCount)];
        return new()
        {
            score = own.score, logData = entry,
            rewards = account.Give([order.exItemId], [num], [QMConfig.MAPITEM_TYPE_ITEM], Causes.GetExchangeBoardExItem)
        };
    }

    [Request<ReqGetExchangeBoardReward>]
    static RespGetCommonReward Thank(Account account, string buildId, string rewardId)
    {
        var line = Need(account, buildId);
        TplExchangeBoardReward[] steps = [.. account.Tables.Sorted<TplExchangeBoardReward>()
            .Where(row => row.libId == line.Rules.rewardLibId).OrderBy(static row => row.score)];
        // Rewards come in order of score, which isn't spent. If no step has the id, FindIndex
        // gives -1 and next is 0, the first step. After the second of three, next is 2, and after
        // the last there is no step and the request is refused.
        int next = Array.FindIndex(steps, step => step.id == line.Board.own.rewardId) + 1;
        if (steps.ElementAtOrDefault(next) is not { } step || step.id != rewardId || line.Board.own.score < step.score)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        line.Board.own.rewardId = rewardId;
        return new() { rewards = account.Give(step, Causes.ExchangeBoardReward) };
    }

    [Prepared("gallery")]
    [Prepared("rope")]
    [Prepared("trade")]
    static void HangOneUp(Account account)
    {
        account.GrowTo(12);
        account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        account.Give(Goods.CLOTHES_PEG, 1);
        account.Give(Goods.ROPE, 1);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        foreach (var building in town.Objects.Where(item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD
            && account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_EXCHANGE_BOARD }).ToArray())
        {
            building.status = Construction.FINISHED;
            town.Change(building);
            if (Find(account, building.resourceId) is not { } line) continue;
            foreach (var good in line.Goods) account.Give(good.itemId, 30);
            // This also makes the board whole, so that Send works without the first wishes being
            // filled.
            HangUpAll(line);
        }
    }
}
