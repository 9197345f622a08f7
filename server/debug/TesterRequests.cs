/*
 * Lets a tester give himself experience, items, money and buildings, move main tasks along and
 * uncover maps. Each request handler first calls Check with its own request name, because the
 * signature is made from that name, and touches the account only afterwards. Counts pass through
 * Amount, and the ids of items, money and buildings go through a row of their table before they
 * are used. Both fog requests end in the same helper, which also tells the client.
 */
namespace Town.Server;

/// <summary>Requests from the testers' panel. Only a server started for testers answers them, and only if they know its key.</summary>
static class TesterRequests
{
    const int MOST = 1_000_000;

    /// <summary>
    /// The time may be off by up to LASTS seconds in either direction. The subtraction is done in
    /// long, because a ts such as int.MinValue would overflow an int. An empty key refuses
    /// everything, even on a server for testers.
    /// </summary>
    static void Check(Account account, string op, int ts, string sign)
    {
        string key = account.World.TestersKey;
        if (!account.World.IsForTesters || key == "" || Math.Abs((long)account.Now - ts) > TesterSign.LASTS
                || sign != TesterSign.Of(op, ts, key))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }

    /// <summary>
    /// Accepts 1 to 1,000,000, both included; with 0 or a negative count, a gift could do nothing
    /// or take something away.
    /// </summary>
    static int Amount(int count) => count is > 0 and <= MOST ? count : throw new RefusedException(ErrorCodes.INCOMPLETE);

    [Request("robotAddExp")]
    static void GiveExperience(Account account, int exp, int ts, string sign)
    {
        Check(account, "robotAddExp", ts, sign);
        account.GiveExperience(Amount(exp));
    }

    [Request("robotAddFinanceItem")]
    static void GiveThings(Account account, RespCommon.ItemInfo[] items, ReqCommon.Money[] financeArr, int ts, string sign)
    {
        Check(account, "robotAddFinanceItem", ts, sign);
        foreach (var item in items) account.Give(account.Need<TplItem>(item.itemId).id, Amount(item.count));
        foreach (var money in financeArr) account.ChangeFinance(account.Need<TplFinance>(money.financeId).id, Amount(money.amount));
    }

    [Request("robotGmAccountOperation")]
    static void GiveBuilding(Account account, ReqCommon.Prize data, int ts, string sign)
    {
        Check(account, "robotGmAccountOperation", ts, sign);
        // A missing prize (null) fails this pattern too, so it is refused before its fields are
        // read.
        if (data is not { type: "addPrize", prizeType: QMConfig.MAPITEM_TYPE_BUILD }) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.ChangeStock(account.Need<TplMapBuilding>(data.itemId).id, Amount(data.itemNum));
    }

    [Request("robotOpenTask")]
    static void OpenTask(Account account, string taskId, int ts, string sign)
    {
        Check(account, "robotOpenTask", ts, sign);
        MainTasks.Offer(account, taskId);
    }

    [Request("robotFinishTask")]
    static void FinishTask(Account account, string taskId, int ts, string sign)
    {
        Check(account, "robotFinishTask", ts, sign);
        MainTasks.Finish(account, taskId);
    }

    [Request("robotRemoveCurrMapFog")]
    static void LiftFog(Account account, int ts, string sign)
    {
        Check(account, "robotRemoveCurrMapFog", ts, sign);
        LiftFog(account, account.Record.currentMapId);
    }

    /// <summary>
    /// The fog is lifted before the push, so that the client gets the new state.
    /// </summary>
    static void LiftFog(Account account, string mapId)
    {
        var map = PlayerMap.Of(account, mapId);
        map.LiftFog();
        account.Push(new RespMapFogUpdate { mapId = mapId, fogData = map.Fog });
    }

    /// <summary>Opens every map that a level or a task keeps locked, and clears its fog.</summary>
    [Request("robotOpenAllMap")]
    static void OpenMaps(Account account, int ts, string sign)
    {
        Check(account, "robotOpenAllMap", ts, sign);
        // Event maps are left out, and so are rows for which the server has no map.
        foreach (var row in account.Tables.Sorted<TplMap>()
            .Where(row => row.type is QMConfig.MAP_TYPE_HOME or QMConfig.MAP_TYPE_NORMAL && account.World.Maps.Find(row.id) is not null))
        {
            var map = PlayerMap.Of(account, row.id);
            map.Info.status = QMConfig.MAP_STATUS_UNLOCK;
            account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
            LiftFog(account, row.id);
        }
    }
}
