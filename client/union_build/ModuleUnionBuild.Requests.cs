/*
 * Sends the player's requests to the server, writes the answers into the records in
 * _dictUnionBuildData, and tells the windows and the map by events. Loading, giving and pushed
 * messages share one order: note the old stage, change the record, raise EVENT_SCORE_CHANGED, then
 * let Rise compare the stages. The stage is worked out from the record, so this order must be
 * kept. Requests return false without an answer and leave the records as they were.
 */
using static Town.RespCommon;

namespace Town;

// What the player gives and gets, and what the server says about the others.
public partial class ModuleUnionBuild
{
    public async Task<bool> _GetUnionBuildBaseData()
    {
        RespUnionBuildData[] records = [];
        if (!await Load(new ReqGetUnionBuildBaseData(), reply =>
        {
            records = reply?.data ?? [];
            foreach (var record in records)
            {
                // The record goes in before LookAtEnd, because _OnPlayFinished reads the player's
                // score from it and keeps only the first result; the other way round, the closing
                // story could be missed.
                _dictUnionBuildData[record.buildId] = record;
                LookAtEnd(record.buildId, record.totalScore);
            }
        })) return false;
        // Without any record, the building now under way is asked for by itself; if nothing is
        // being built either, loading has succeeded.
        return records is not [] || GetCurrentUnionBuildId() is not { Length: > 0 } current || await _GetUnionBuildInfo(current);
    }

    /// <summary>Loads how far a building is, for a player who has no record of it yet.</summary>
    public async Task<bool> _GetUnionBuildInfo(string buildId)
    {
        if (await moduleNet.SendAsync(new ReqGetUnionBuildInfo(buildId)) is not { } reply) return false;
        // The total serves only to see whether building has ended; no record is made from it.
        LookAtEnd(buildId, reply.totalScore);
        return true;
    }

    void LookAtEnd(string buildId, int total)
    {
        // Noting the status here keeps _OnActivityUpdate from taking a next map that already runs
        // for one that has just opened.
        int next = _dictScheduleStatus[buildId] = NextMapStatus(buildId);
        // Points are checked before the schedule: with 1000 needed, 1000 count as finished even
        // when the next map runs, while 999 are then a timeout. If it doesn't run yet, building
        // goes on and no event is raised.
        if (total >= GetMaxScore(buildId)) DispatchEvent(_EVENT_PLAY_FINISHED, buildId, true);
        else if (next == ActivityState.RUNNING) DispatchEvent(_EVENT_PLAY_FINISHED, buildId, false);
    }

    /// <summary>Loads everything about a building again.</summary>
    public async Task<bool> GetUnionBuildData(string buildId)
    {
        // Both are read before the record is replaced, or there would be nothing to compare the
        // new values with.
        int total = GetUnionBuildTotalScore(buildId);
        int stage = GetUnionBuildStage(buildId);
        if (await moduleNet.SendAsync(new ReqGetUnionBuildData(buildId)) is not { data: { } record }) return false;
        _dictUnionBuildData[record.buildId] = record;
        if (record.totalScore > total) DispatchEvent(EVENT_SCORE_CHANGED, buildId, record.totalScore);
        Rise(buildId, stage, record.totalScore);
        return true;
    }

    /// <summary>Whether the player's last gift is still on its way to the server.</summary>
    public bool IsGiving(string buildId) => moduleNet.IsWaiting<ReqUpgradeUnionBuild>(ask => ask.buildId == buildId);

    /// <summary>
    /// Refuses a second gift for the same building while the first is unanswered. The reply's
    /// scores are new sums, so they replace the old ones and are not added.
    /// </summary>
    public async Task<bool> UpgradeUnionBuild(string buildId, List<ItemInfo> costs)
    {
        int stage = GetUnionBuildStage(buildId);
        if (IsGiving(buildId) || await moduleNet.SendAsync(new ReqUpgradeUnionBuild(buildId, [.. costs])) is not { } reply) return false;
        var record = RecordOf(buildId);
        record.score = reply.score;
        record.totalScore = reply.totalScore;
        DispatchEvent(EVENT_SCORE_CHANGED, buildId, record.totalScore);
        Rise(buildId, stage, record.totalScore);
        return true;
    }

    /// <param name="before">The stage that was known until now.</param>
    void Rise(string buildId, int before, int total)
    {
        // The record must hold the new total by now. A jump over several stages, say from 1 to 3,
        // raises one event, with stage 3.
        int stage = GetUnionBuildStage(buildId);
        if (stage > before) DispatchEvent(EVENT_STAGE_CHANGED, buildId, stage);
        if (total >= GetMaxScore(buildId)) DispatchEvent(_EVENT_PLAY_FINISHED, buildId, true);
    }

    /// <summary>
    /// Once this has made a record, GetUnionBuildStatus no longer answers NotOpen for the building.
    /// </summary>
    RespUnionBuildData RecordOf(string buildId) => _dictUnionBuildData.GetOrAdd(buildId, static id => new() { buildId = id });

    void _OnUpdateUnionBuildData(RespUpdateUnionBuildData pushed)
    {
        if (pushed.buildId == "") return;
        int stage = GetUnionBuildStage(pushed.buildId);
        // A total that is already known, such as that of the player's own gift, raises no events
        // again. Without a record the comparison fails, and even a total of 0 goes on to make one.
        if (GetUnionBuildInfo(pushed.buildId)?.totalScore == pushed.totalScore) return;
        RecordOf(pushed.buildId).totalScore = pushed.totalScore;
        DispatchEvent(EVENT_SCORE_CHANGED, pushed.buildId, pushed.totalScore);
        Rise(pushed.buildId, stage, pushed.totalScore);
    }

    // ---- rewards

    public async Task<bool> GetUnionBuildScoreReward(string buildId, int stage)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetUnionBuildScoreReward(buildId, stage)) is not { } reply) return false;
        // The new list must be in place before the event, since listeners ask IsRewardsAvaiable
        // whether a chest is left.
        RecordOf(buildId).rewardList = reply.rewardList;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        DispatchEvent(EVENT_SCORE_REWARD, buildId);
        return true;
    }

    public async Task<bool> GetUnionBuildRankReward(string buildId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetUnionBuildRankReward(buildId)) is not { } reply) return false;
        // A status above UNION_BUILD_STATUS_FINISHED turns the building to Rewarded, and
        // HasRankReward then becomes false.
        RecordOf(buildId).status = reply.status;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        DispatchEvent(EVENT_SCORE_REWARD, buildId);
        return true;
    }

    /// <summary>Who gave how much, the best first; behind them an empty row that ends the list. Null without an answer.</summary>
    public async Task<RespUnionBuildRank?[]?> GetUnionBuildRankData(string buildId) =>
        await moduleNet.SendAsync(new ReqGetUnionBuildRankData(buildId)) is { } reply
            ? [.. (reply.data ?? []).OrderBy(static row => row.rank), null]
            : null;

    /// <param name="itemGid">The player's own copy of the plaque.</param>
    public async Task<RespGetUnionBuildNameList?> GetUnionBuildNameList(string buildId, string itemGid) =>
        await moduleNet.SendAsync(new ReqGetUnionBuildNameList(buildId, itemGid)) is { finishTime: not 0 } names ? names : null;
}
