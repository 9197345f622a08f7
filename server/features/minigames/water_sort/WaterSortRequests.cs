/*
 * Keeps one record for each puzzle object and moves it round a circle: NEW, RUN once the price is
 * paid, DONE once a result is accepted, and NEW again when the reward is taken. The handlers look
 * the record up through Find, check its status and only then change it. The moves of the puzzle
 * are not followed here; Finish checks the claimed reward ids against the tables. The count of
 * finished rounds rises only in Take, so a whole round is judged by the same count.
 */
namespace Town.Server;

/// <summary>A sorting puzzle with coloured layers in jars. Players pay once, try as often as they like, and are rewarded once.
/// A client that asks again because a reply was lost is told how things stand.</summary>
static class WaterSortRequests
{
    [Kept("Town.Server.JarRequests+Shelves")]
    sealed class Shelves
    {
        /// <summary>The games, by map and object.</summary>
        public Dictionary<string, RespCommon.RespWaterSortData> games = [];
    }

    public static RespCommon.RespWaterSortData[] Of(Account account, string mapId) =>
        [.. account.Get<Shelves>().games.Values.Where(game => game.mapId == mapId)];

    static (RespCommon.RespWaterSortData Game, TplWaterSorting Row) Find(Account account, string mapId, string itemId)
    {
        var (_, house, _) = PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_WATERSORTING);
        var games = account.Get<Shelves>().games;
        // The record is made by the first request about an object, so Of can also list games that
        // nobody has paid for yet.
        var game = games.GetOrAdd(ObjectKey.Of(mapId, itemId), _ => new() { mapId = mapId, itemId = itemId });
        return (game, account.Need<TplWaterSorting>(house.resourceId));
    }

    static void MustRun(RespCommon.RespWaterSortData game)
    {
        if (game.status != QMConfig.WATERSORTING_STATUS_RUN) throw new RefusedException(ErrorCodes.TOO_EARLY);
    }

    [Request<ReqWaterSortingStart>]
    static RespCommon.RespWaterSortData Start(Account account, string mapId, string itemId)
    {
        var (game, row) = Find(account, mapId, itemId);
        // A game in RUN or DONE comes back as it stands, before the payment, so asking again costs
        // nothing.
        if (game.status != QMConfig.WATERSORTING_STATUS_NEW) return game;
        // Paid before the status changes, so that a payment that throws leaves the game NEW.
        account.PayAll(row.costIds, row.costNums, Causes.WaterSorting);
        game.status = QMConfig.WATERSORTING_STATUS_RUN;
        return game;
    }

    /// <summary>
    /// Charges for one more on each call while the game runs. The record keeps no count of them.
    /// </summary>
    [Request<ReqWaterSortingAddVial>]
    static void AddBottle(Account account, string mapId, string itemId)
    {
        MustRun(Find(account, mapId, itemId).Game);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, account.Settings.WaterSortingExtraVialCost, Causes.WaterSorting);
    }

    [Request<ReqWaterSortingFinish>]
    static RespCommonUpdate<RespCommon.RespWaterSortData> Finish(Account account, string mapId, string itemId, string rewardId,
        string taskRewardId)
    {
        var (game, row) = Find(account, mapId, itemId);
        // Has to come before MustRun, which would refuse a game that is DONE. Only the same pair
        // of ids counts as a repeat; other ids go on to MustRun and are refused.
        if (game.status == QMConfig.WATERSORTING_STATUS_DONE && (game.rewardId, game.taskRewardId) == (rewardId, taskRewardId))
            return new() { data = game };
        MustRun(game);
        string library = WaterSortRules.LibraryOf(row, game.finishCount);
        // An empty id claims no level reward and passes. Otherwise the row must exist, and some
        // level in this round's library must name its libId as rewardLibId.
        bool isOfLevel = rewardId == "" || (account.Tables.Row<TplWaterSortingReward>(rewardId) is { } tier
            && account.Tables.Sorted<TplWaterSortingLevel>().Any(level => level.libId == library && level.rewardLibId == tier.libId));
        bool isExtraDue = taskRewardId == ""
            || (WaterSortRules.HasExtraReward(row, game.finishCount) && taskRewardId == $"{row.taskRewardId}");
        // One of the ids may be empty, but not both: "" with an extra reward that is due passes,
        // "" with "" is refused.
        if (!isOfLevel || !isExtraDue || rewardId + taskRewardId == "") throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        game.status = QMConfig.WATERSORTING_STATUS_DONE;
        game.rewardId = rewardId;
        game.taskRewardId = taskRewardId;
        return new() { data = game };
    }

    /// <summary>Gives the rewards. No advert can double them.</summary>
    [Request<ReqWaterSortingReward>]
    static RespCommonUpdate<RespCommon.RespWaterSortData> Take(Account account, string mapId, string itemId)
    {
        var (game, _) = Find(account, mapId, itemId);
        // NEW here is also what a repeated request finds after the reward was taken, so it gets
        // the record and no second reward.
        if (game.status == QMConfig.WATERSORTING_STATUS_NEW) return new() { data = game };
        if (game.status == QMConfig.WATERSORTING_STATUS_RUN) throw new RefusedException(ErrorCodes.TOO_EARLY);
        foreach (string id in (string[])[game.rewardId ?? "", game.taskRewardId ?? ""])
            if (id != "") account.Give(account.Need<TplWaterSortingReward>(id), Causes.WaterSorting);
        game.status = QMConfig.WATERSORTING_STATUS_NEW;
        game.rewardId = "";
        game.taskRewardId = "";
        // Moves on to the next round: the library and the extra reward in Finish both depend on
        // this count.
        game.finishCount++;
        return new() { data = game };
    }

    /// <summary>The shelf is built, with colours for five games.</summary>
    [Prepared("gallery"), Prepared("jars")]
    static void WithBottles(Account account)
    {
        GameHouses.Build(account, "2442000", 9);
        foreach (var (id, num) in (ReadOnlySpan<(string, int)>)[("1006", 15), ("1103", 10)]) account.Give(id, num);
        account.Give(QMConfig.ITEM_SUPERMONEY, 50);
    }
}
