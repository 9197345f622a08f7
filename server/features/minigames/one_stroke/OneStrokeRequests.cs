/*
 * Tracks how far a player is with the boards of a house, one game per map and object. Submit moves
 * idx to the next board and reports a deed after the last one; Take gives the chests whose
 * condition idx has reached. Both go through Find, which creates the game on first use and looks
 * up its row by the building.
 */
namespace Town.Server;

/// <summary>A one-stroke puzzle (lamp wires): which board is next, and the chests on the way.</summary>
static class OneStrokeRequests
{
    /// <summary>
    /// ALL_DONE is stored in idx itself, so code that compares idx must test for it first.
    /// </summary>
    const int ALL_DONE = -1, TAKEN = 1;

    [Kept("Town.Server.OneStrokeRequests+Boards")]
    sealed class Boards
    {
        /// <summary>The games, by map and object.</summary>
        public Dictionary<string, RespCommon.OneStrokeData> games = [];
    }

    [Request<ReqGetOneStrokeData>]
    static RespCommonGetData<RespCommon.OneStrokeData> GetBoards(Account account) =>
        new() { data = [.. account.Get<Boards>().games.Values] };

    static (RespCommon.OneStrokeData Game, TplOneStroke Row, string Building) Find(Account account, string mapId, string itemId)
    {
        var (_, house, _) = PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_ONESTROKE);
        var games = account.Get<Boards>().games;
        var game = games.GetOrAdd(ObjectKey.Of(mapId, itemId), _ => new() { mapId = mapId, itemId = itemId });
        return (game,
            account.Need<TplOneStroke>(account.Need<TplMapBuildingParam>(house.resourceId).strokeId), house.resourceId);
    }

    [Request<ReqSubmitOneStrokeData>]
    static RespSubmitOneStrokeData Submit(Account account, string mapId, string itemId)
    {
        var (game, row, building) = Find(account, mapId, itemId);
        if (game.idx == ALL_DONE) throw new RefusedException(ErrorCodes.NO_MORE);
        // With three layouts idx goes 0, 1, 2 and then -1.
        game.idx = game.idx + 1 < row.layouts.Length ? game.idx + 1 : ALL_DONE;
        // Reported once per game, since later submissions are refused above.
        if (game.idx == ALL_DONE) account.Did(Deeds.FinishOneStroke, mapId, building);
        return new() { idx = game.idx };
    }

    [Request<ReqGetOneStrokeReward>]
    static RespGetCommonReward Take(Account account, string mapId, string itemId, string rewardId, Dictionary<string, int> convertRewards)
    {
        var (game, row, _) = Find(account, mapId, itemId);
        var reward = account.Need<TplOneStrokeReward>(rewardId);
        // A chest must belong to this house's reward library; otherwise rewards of other puzzles
        // could be claimed here.
        if (reward.libId != row.rewardLibId) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (game.rewardStatus.ContainsKey(rewardId)) return new() { rewards = new() }; // the reply was lost: the player has it already
        // The finished state needs its own test, because -1 is below the conditions that idx is
        // compared with.
        Claiming.RefuseUnless(isLeft: true, isDue: game.idx == ALL_DONE || game.idx >= reward.condition);
        // Marked under the reward's id, which is what the check for a lost reply looks up.
        game.rewardStatus[rewardId] = TAKEN;
        return new() { rewards = account.GiveConverted(reward, [mapId], convertRewards, Causes.OneStroke) };
    }

    [Prepared("gallery"), Prepared("wires")]
    static void WithBoards(Account account) => GameHouses.Build(account, "2441000", 10);
}
