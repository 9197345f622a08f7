/*
 * Stores painted kites as text, at most one per pattern. HandIn accepts a painting only while the
 * named event runs and an easel for that pattern stands on the event's map, then swaps it for the
 * older one and gives a reward. GetPaintings returns the list to its owner, and ShowPaintings adds
 * the host's paintings to a town that is visited.
 */
namespace Town.Server;

/// <summary>A painting game: saves the kites that players have painted.
/// Each pattern can be painted once in every run of its event; the latest is kept.</summary>
static class TurkeyDrawRequests
{
    /// <summary>The longest picture, in characters. A painted canvas takes about twenty thousand.</summary>
    const int LONGEST = 400_000;

    [Kept("Town.Server.KiteRequests+Kites")]
    sealed class Paintings
    {
        public List<RespCommon.TurkeyDraw> paintings = [];
    }

    [Request<ReqGetTurkeyDrawData>]
    static RespCommonGetData<RespCommon.TurkeyDraw> GetPaintings(Account account) =>
        new() { data = [.. account.Get<Paintings>().paintings] };

    [Visited]
    static void ShowPaintings(Account host, RespEnterMap town) => town.turkeyDrawData = [.. host.Get<Paintings>().paintings];

    [Request<ReqSubmitTurkeyDrawData>]
    static RespTurkeyDraw HandIn(Account account, string scheduleId, string tplId, string data)
    {
        var row = account.Need<TplTurkeyDraw>(tplId);
        var run = ScheduleRequests.Running(account)
            .FirstOrDefault(run => run.scheduleId == scheduleId && run.status == ActivityState.RUNNING);
        // The pattern comes from the client, so it is compared with the easels on the map, by way
        // of PatternOf.
        if (run?.actTpl?.mapId is not { } mapId
                || !PlayerMap.Of(account, mapId).BuildingsOf(QMConfig.LOGIC_TYPE_TURKEYDRAW)
                    .Any(easel => PatternOf(account, easel) == tplId))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        // Decoded base64 is shorter than its text, so a buffer of data.Length is large enough and
        // a failure means bad text. The bytes are thrown away; the text itself is kept.
        if (data.Length is 0 or > LONGEST || !Convert.TryFromBase64String(data, new byte[data.Length], out _))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var paintings = account.Get<Paintings>().paintings;
        var last = paintings.Find(painting => painting.tplId == tplId);
        // The stored scheduleId shows whether the pattern was already painted in this run. An
        // older run's painting is replaced.
        if (last?.scheduleId == scheduleId) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // Without an earlier painting this removes nothing, since the list holds no null.
        paintings.Remove(last!);
        var painting = new RespCommon.TurkeyDraw { scheduleId = scheduleId, tplId = tplId, data = data };
        paintings.Add(painting);
        // A player who painted this pattern in an earlier run gets currency in place of the
        // building, if the table has a conversion for it. Otherwise the building is given.
        var other = last is null
            ? null
            : account.Tables.Row<TplReproductionConversion>($"{mapId}{row.rewardId}{QMConfig.MAPITEM_TYPE_BUILD}");
        return new()
        {
            data = painting,
            rewards = other is null
                ? account.Give([row.rewardId], [1], [QMConfig.MAPITEM_TYPE_BUILD], Causes.TurkeyDraw)
                : account.Give([other.currencyId], [other.currencyNum], [QMConfig.MAPITEM_TYPE_ITEM], Causes.TurkeyDraw)
        };
    }

    /// <summary>
    /// Null when the easel has no parameter row, which then matches no pattern.
    /// </summary>
    static string? PatternOf(Account account, RespCommon.MapItemInfo easel) =>
        account.Tables.Row<TplMapBuildingParam>(easel.resourceId)?.turkeyDrawId;
}
