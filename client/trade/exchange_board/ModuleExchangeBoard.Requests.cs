/*
 * Sends the player's actions to the server and carries the answers over into _baseDataList and
 * _showDataList. Without a reply a method returns false and leaves both lists alone. With one it
 * changes the lists first and then dispatches an event, because the windows redraw from these
 * lists as soon as the event arrives. GetExchangeBoardData is the exception: it fills the list at
 * the start of the game without an event.
 */
namespace Town;

// What the player does on exchange boards. Each method returns whether the server did it. Until it answers, a second tap does nothing.
public partial class ModuleExchangeBoard
{
    static void ShowRewards(RespGetCommonReward reply) =>
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);

    public async Task<bool> GetExchangeBoardData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetExchangeBoardData()) is not { } reply) return false;
        // Missing lists become empty ones, since the windows and the methods below use them
        // without a null check. An empty rewardId means that no step was claimed yet.
        _baseDataList =
        [
            .. from board in reply.data ?? []
               select new RespExchangeBoard.BaseDataList
               {
                   buildId = board.buildId, score = board.score, rewardId = board.rewardId ?? "", sendList = [.. board.sendList ?? []],
                   logList = [.. board.logList ?? []], nextSendTime = board.nextSendTime, nextShareTime = board.nextShareTime,
                   nextSubmitTime = board.nextSubmitTime
               }
        ];
        return true;
    }

    public async Task<bool> GetExchangeBoardShowData(string buildId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetExchangeBoardShowData(buildId)) is not { } reply) return false;
        _showDataList ??= [];
        // The first load of a board adds its entry; later ones only exchange the list in it.
        if (_showDataList.Find(board => board.buildId == buildId) is not { } shown) _showDataList.Add(shown = new() { buildId = buildId });
        shown.showList = [.. reply.data ?? []];
        DispatchEvent(EVENT_EXBOARD_ORDER_UPDATE);
        return true;
    }

    // ---- own wishes

    public async Task<bool> SendExchangeBoard(string buildId, string itemId, int num, string exItemId, int exNum)
    {
        if (await moduleNet.SendOnceAsync(new ReqSendExchangeBoard(buildId, itemId, num, exItemId, exNum)) is not { } reply) return false;
        if (GetBaseDataByBuildId(buildId) is { } board)
        {
            board.nextSendTime = reply.nextSendTime;
            // The reply holds just the id and the times, so the rest comes from the arguments. The
            // playerId stays empty until StoreFilled enters who filled the wish.
            board.sendList.Add(
                new() { gId = reply.gId, startTime = reply.startTime, itemId = itemId, num = num, exItemId = exItemId, playerId = "" });
        }
        DispatchEvent(EVENT_EXBOARD_SELF_UPDATE);
        return true;
    }

    public async Task<bool> CancelExchangeBoard(string buildId, string gId)
    {
        if (await moduleNet.SendOnceAsync(new ReqCancelExchangeBoard(buildId, gId)) is not { } reply) return false;
        ShowRewards(reply);
        // This also frees the place, as free places are counted from the length of this list.
        GetSendListByBuildId(buildId)?.RemoveAll(order => order.gId == gId);
        DispatchEvent(EVENT_EXBOARD_SELF_UPDATE);
        return true;
    }

    public async Task<bool> ShareExchangeBoard(string buildId, string gId)
    {
        if (await moduleNet.SendOnceAsync(new ReqShareExchangeBoard(buildId, gId)) is not { } reply) return false;
        // The time belongs to the board, so sharing one wish delays the others on it, too.
        GetBaseDataByBuildId(buildId)?.nextShareTime = reply.nextShareTime;
        DispatchEvent(EVENT_EXBOARD_SELF_UPDATE);
        return true;
    }

    /// <summary>Fetches what a filled wish has brought.</summary>
    public async Task<bool> GetExchangeBoardExItem(string buildId, string gId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetExchangeBoardExItem(buildId, gId)) is not { } reply) return false;
        ShowRewards(reply);
        if (GetBaseDataByBuildId(buildId) is { } board)
        {
            StoreScore(board, reply.score);
            if (reply.logData is { } entry) board.logList.Add(entry);
            board.sendList.RemoveAll(order => order.gId == gId);
        }
        // Needed even if StoreScore has sent its event, because that one goes out before the wish
        // has moved from sendList to logList.
        DispatchEvent(EVENT_EXBOARD_SELF_UPDATE);
        return true;
    }

    void StoreScore(RespExchangeBoard.BaseDataList board, int score)
    {
        // Set before the check, which reads the score from the same board. If the next step takes
        // 50, a score of 52 sends the event and 49 doesn't.
        board.score = score;
        if (canClaimReward(board.buildId)) DispatchEvent(EVENT_EXBOARD_REWARD_UPDATE);
    }

    public async Task<bool> GetExchangeBoardReward(string buildId, string rewardId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetExchangeBoardReward(buildId, rewardId)) is not { } reply) return false;
        ShowRewards(reply);
        // GetNextRewardId and canClaimReward look for the step after this one, so storing it moves
        // the bar on. The score isn't spent.
        GetBaseDataByBuildId(buildId)?.rewardId = rewardId;
        DispatchEvent(EVENT_EXBOARD_REWARD_UPDATE);
        return true;
    }

    // ---- wishes of others

    /// <param name="index">Its place on the board; empty for a wish that was shared in the guild.</param>
    /// <returns>True even if the wish was gone. An event says so then.</returns>
    public async Task<bool> SubmitExchangeBoard(string buildId, string boardGId, string index)
    {
        if (await moduleNet.SendOnceAsync(new ReqSubmitExchangeBoard(buildId, boardGId, index)) is not { } reply) return false;
        if (reply.type == 0) ShowRewards(reply);
        if (GetBaseDataByBuildId(buildId) is { } board)
        {
            StoreScore(board, reply.score);
            board.nextSubmitTime = reply.nextSubmitTime;
        }
        // Done whether or not the wish was filled, and before the error event, whose listener
        // redraws the board at once. A wish shared in the guild has no place to replace.
        if (index != "") Replace(buildId, index.ToInt(), reply.newBoard);
        // A type of 3 is sent as -3, which the window uses as the key of its text.
        if (reply.type != 0) DispatchEvent(EVENT_EXBOARD_ERROR_UPDATE, -reply.type);
        // Loads the whole board again for a townsperson's wish. If that fails, the result is still
        // true, and the event below redraws what Replace left.
        if (boardGId == QMConfig.ACCOUNT_NPC) await GetExchangeBoardShowData(buildId);
        DispatchEvent(EVENT_EXBOARD_ORDER_UPDATE);
        return true;
    }

    void Replace(string buildId, int index, RespExchangeBoard.Show[]? fresh)
    {
        if (GetShowListByBuildId(buildId) is not { } shown) return;
        shown.RemoveAll(order => order.index == index);
        // The new wish lands at the end, so places 0, 1, 2 become 0, 2, 1 when 1 is replaced;
        // GetShowListByBuildId sorts them at the next read. Without a new wish the place is gone
        // from the list.
        shown.AddRange(fresh ?? []);
    }

    /// <summary>Declines a wish. Those of all townspeople have the same id, so the place is needed, too.</summary>
    public async Task<bool> DeleteExchangeBoard(string buildId, string boardGId, int index)
    {
        if (await moduleNet.SendOnceAsync(new ReqDeleteExchangeBoard(buildId, boardGId, index)) is not { } reply) return false;
        // The wish stays in the list and only gets a time. The window shows such a place as empty,
        // and still counts it when it checks whether the board has all its places.
        foreach (var order in GetShowListByBuildId(buildId)?.Where(order => order.boardGId == boardGId && order.index == index) ?? [])
            order.refreshTime = reply.refreshTime;
        DispatchEvent(EVENT_EXBOARD_ORDER_UPDATE);
        return true;
    }

    /// <summary>Buys a new wish for an empty place, for gems.</summary>
    public async Task<bool> SpeedExchangeBoard(string buildId, int index)
    {
        if (await moduleNet.SendOnceAsync(new ReqSpeedExchangeBoard(buildId, index)) is not { } reply) return false;
        Replace(buildId, index, reply.newBoard);
        DispatchEvent(EVENT_EXBOARD_ORDER_UPDATE);
        return true;
    }

    /// <param name="autoBuy">Whether gems pay for what this takes.</param>
    public async Task<bool> RefreshExchangeBoard(string buildId, bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqRefreshExchangeBoard(buildId, autoBuy)) is not { } reply) return false;
        // Does nothing for a board that was never loaded, unlike GetExchangeBoardShowData, which
        // adds it.
        _showDataList?.Find(board => board.buildId == buildId)?.showList = [.. reply.newBoard ?? []];
        DispatchEvent(EVENT_EXBOARD_ORDER_UPDATE);
        return true;
    }
}
