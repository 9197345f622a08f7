/*
 * Runs two kinds of wheels that stand as buildings on a map. A turn finds the wheel's row through
 * its building, takes the tokens, draws one field by weight and pays it out multiplied by the
 * rate. Only the prize wheel counts its turns, in Turns; that count decides which chests Open
 * hands out, and the same turns score in a contest on that map. Forget clears the counts when the
 * map starts over.
 */
namespace Town.Server;

/// <summary>The wheels of fortune of events, paid in tokens:
/// one gives prizes and a chest every few turns (Ebb's wheel), the other pays out tokens (Granny's card table).</summary>
static class ActivityTurntables
{
    [Kept("Town.Server.EventWheels+Turns")]
    sealed class Turns
    {
        /// <summary>The turns of each wheel with chests, since its event began.</summary>
        public List<RespCommon.RewardTurntableTarget> list = [];
    }

    [Request<ReqGetRewardTurntableData>]
    static RespCommonGetData<RespCommon.RewardTurntableTarget> Get(Account account) => new() { data = [.. account.Get<Turns>().list] };

    /// <summary>
    /// The way to the rules leads from the building on the map, through its resourceId, to the
    /// parameter row whose tplId names the row of type T. The logic says which kind of wheel the
    /// caller expects.
    /// </summary>
    static T Rules<T>(Account account, string mapId, string itemId, string logic) where T : class
    {
        var (_, item, _) = PlayerMap.Finished(account, mapId, itemId, logic);
        return account.Need<T>(RowIdOf(account, item));
    }

    static string? RowIdOf(Account account, RespCommon.MapItemInfo turntable) =>
        account.Tables.Row<TplMapBuildingParam>(turntable.resourceId)?.tplId;

    /// <summary>
    /// The rate comes from the client and later multiplies the prize as well, so it must be one
    /// that the row lists. A cost of 2 at rate 10 takes 20 tokens.
    /// </summary>
    static void Pay(Account account, string itemId, int cost, int rate, int[] rates)
    {
        if (!rates.Contains(rate)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(itemId, cost * rate, Causes.PlayTurntable);
    }

    /// <summary>
    /// Finding no field is an error in the content, not in the request, hence a different exception
    /// from the refusals.
    /// </summary>
    static T Draw<T>(Account account, IEnumerable<T> fields, Func<T, int> weight) where T : class =>
        Drops.One([.. fields], weight, account.World.Dice()) ?? throw new InvalidDataException("the library of a wheel is empty");

    /// <param name="rate">How many turns at once.</param>
    [Request<ReqPlayRewardTurntable>]
    static RespPlayTurntable Turn(Account account, string mapId, string itemId, int rate)
    {
        var row = Rules<TplRewardTurntable>(account, mapId, itemId, QMConfig.LOGIC_TYPE_REWARDTURNTABLE);
        Pay(account, row.itemId, row.costNum, rate, row.rateList);
        // One draw serves all turns: rate 10 gives the same field ten times, not ten different
        // ones.
        var drawn = Draw(account, account.Tables.Sorted<TplRewardTurntableLib>().Where(field => field.libId == row.libId),
            static field => field.weight);
        account.Give([drawn.rewardId], [drawn.rewardNum], [drawn.rewardType], Causes.PlayTurntable, times: rate);
        if (ScheduleRequests.Running(account)
                .FirstOrDefault(run => run is { status: ActivityState.RUNNING, actTpl: { logic: QMConfig.LOGIC_ACTIVITY_SCORERANK } act }
                    && act.mapId == mapId) is { } contest)
            account.AddScore(contest.scheduleId, rate);
        // Turns are counted by rate, not by request, so one request can reach several chests.
        var turns = TurnsOf(account, row.id);
        turns.totalTimes += rate;
        return new() { libTplId = drawn.id, totalTimes = turns.totalTimes };
    }

    /// <summary>
    /// Records are kept by row, so wheels that share a row also share their turns and chests.
    /// </summary>
    static RespCommon.RewardTurntableTarget TurnsOf(Account account, string tplId)
    {
        var list = account.Get<Turns>().list;
        if (list.Find(record => record.tplId == tplId) is not { } record) list.Add(record = new() { tplId = tplId });
        return record;
    }

    /// <param name="index">Chests are counted in the order in which they are reached.</param>
    [Request<ReqGetRewardTurntableTargetReward>]
    static RespGetRewardTurntableTargetReward Open(Account account, string mapId, string itemId, int index)
    {
        var row = Rules<TplRewardTurntable>(account, mapId, itemId, QMConfig.LOGIC_TYPE_REWARDTURNTABLE);
        var record = TurnsOf(account, row.id);
        // A negative index or one past the last chest yields null here and is refused.
        if (ChestsOf(account, row).ElementAtOrDefault(index) is not { } chest) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        Claiming.RefuseUnless(IsClosed(record, index), record.totalTimes >= chest.times);
        // Each chest has one bit: after chests 0 and 2 the value is 1 + 4 = 5. The shift wraps at
        // 32, so only indexes 0 to 31 have a bit of their own.
        record.targetReward |= 1 << index;
        return new() { rewards = account.Give(chest, Causes.PlayTurntable), targetReward = record.targetReward };
    }

    /// <summary>
    /// The position in this order is what the saved bits refer to. A chest inserted between others
    /// would shift the meaning of bits that players already have.
    /// </summary>
    static IEnumerable<TplRewardTurntableTargetLib> ChestsOf(Account account, TplRewardTurntable row) =>
        account.Tables.Sorted<TplRewardTurntableTargetLib>().Where(target => target.libId == row.targetLibId)
            .OrderBy(static target => target.times);

    static bool IsClosed(RespCommon.RewardTurntableTarget record, int index) => (record.targetReward >> index & 1) == 0;

    /// <summary>For an event's map that starts over: its wheels count from the first turn again, and the contents of chests that were
    /// reached but not opened come by letter.</summary>
    public static void Forget(Account account, PlayerMap map)
    {
        var list = account.Get<Turns>().list;
        foreach (var turntable in map.BuildingsOf(QMConfig.LOGIC_TYPE_REWARDTURNTABLE))
            if (account.Tables.Row<TplRewardTurntable>(RowIdOf(account, turntable)) is { } row
                && list.Find(record => record.tplId == row.id) is { } record)
            {
                /// <summary>
                /// With the record gone, a second wheel with the same row finds nothing, so its
                /// chests aren't sent twice. The query below still reads the removed record.
                /// </summary>
                list.Remove(record);
                account.SendUnclaimed(ChestsOf(account, row)
                    .Where((chest, index) => IsClosed(record, index) && record.totalTimes >= chest.times));
            }
    }

    [Request<ReqPlayGamblingTableTurntable>]
    static RespPlayTurntable DrawCard(Account account, string mapId, string itemId, int rate)
    {
        var row = Rules<TplGamblingTableTurntable>(account, mapId, itemId, QMConfig.LOGIC_TYPE_GAMBLINGTABLE);
        Pay(account, row.itemId, row.costNum, rate, row.rateList);
        var drawn = Draw(account, account.Tables.Sorted<TplGamblingTableTurntableLib>().Where(field => field.libId == row.libId),
            static field => field.weight);
        // The prize is paid in the same item as the stake: with a cost of 10, rate 2 and a card
        // worth 15, the player pays 20 and gets 30.
        account.Give(row.itemId, drawn.rewardNum * rate, Causes.PlayTurntable);
        return new() { libTplId = drawn.id };
    }
}
