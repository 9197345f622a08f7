namespace Town;

// The rankings of a contest: that of the player's group (a street), and that of all players (the town).
public sealed partial class ModuleActivity
{
    /// <summary>Rows as a list shows them, by contest and kind of ranking.</summary>
    readonly Dictionary<(string ScheduleId, int RankType), List<List<ScoreRankData>>> _rankList = [];

    /// <summary>The rankings that are still up to date.</summary>
    readonly HashSet<(string ScheduleId, int RankType)> isGetRankData = [];

    public bool IsGetRankData(string scheduleId, int rankType) => isGetRankData.Contains((scheduleId, rankType));

    public void SetIsGetRankData(string scheduleId, int rankType, bool status)
    {
        if (status) isGetRankData.Add((scheduleId, rankType));
        else isGetRankData.Remove((scheduleId, rankType));
    }

    /// <summary>Makes the next window ask the server for the rankings again.</summary>
    public void ForgetRanks(string scheduleId)
    {
        SetIsGetRankData(scheduleId, QMConfig.ACTIVITY_RANK_TYPE_GROUP, status: false);
        SetIsGetRankData(scheduleId, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL, status: false);
    }

    public RespCommon.ActRankRewardTpl? GetRankRewardTpl(string scheduleId, int rankType) =>
        GetOperationSchedeleDataByScheduleId(scheduleId) is not { } schedule ? null
        : rankType == QMConfig.ACTIVITY_RANK_TYPE_GROUP ? schedule.actGroupRankRewardTpl
        : schedule.actGlobalRankRewardTpl;

    /// <summary>Loads all players of a ranking in order of their places, and keeps the player's own place.</summary>
    public async Task<RespOperationRankData?> GetRankData(string scheduleId, int rankType)
    {
        if (await moduleNet.SendAsync(new ReqGetOperationRankData(scheduleId, rankType)) is not { data.Length: > 0 } reply) return null;
        int own = Array.Find(reply.data, static row => row.gId == moduleUser.userId)?.rank ?? 0;
        var record = GetScoreInfo(scheduleId);
        if (rankType == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL) record.globalRank = own;
        else record.groupRank = own;
        return reply;
    }

    /// <summary>The rows of a ranking, from the server unless they are still up to date.</summary>
    public async Task<List<List<ScoreRankData>>> GetScoreRankDataList(string scheduleId, int rankType)
    {
        if (IsGetRankData(scheduleId, rankType)) return _rankList[(scheduleId, rankType)];
        var bands = GetRankRewardTpl(scheduleId, rankType)?.list;
        var players = (await GetRankData(scheduleId, rankType))?.data;
        bool isTown = rankType == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;
        var rows = players is null || bands is null ? [] : RowsOf(players, bands, isTown);
        if (isTown) rows.Add([new(null, null, ScoreRankType.Rank)]);
        _rankList[(scheduleId, rankType)] = rows;
        SetIsGetRankData(scheduleId, rankType, players is not null);
        return rows;
    }

    /// <summary>Sorts players into rows. The first of each band also shows its prizes. In the town, the best three share a row.</summary>
    static List<List<ScoreRankData>> RowsOf(UserRankData[] players, RespCommon.ActRankRewardList[] bands, bool isTown)
    {
        var rows = new List<List<ScoreRankData>>();
        int next = 0;
        for (int i = 0; i < players.Length; i++)
        {
            if (next >= bands.Length || bands[next].start != i + 1)
                rows.Add([new(players[i], bands.ElementAtOrDefault(next - 1), ScoreRankType.Rank)]);
            else
            {
                var first = new ScoreRankData(players[i], bands[next++], ScoreRankType.Reward);
                if (isTown && i is 1 or 2) rows[0].Add(first);
                else rows.Add([first]);
            }
        }
        return rows;
    }

    public async Task<bool> GetOperationActivityRankReward(string scheduleId, int rankType)
    {
        bool isTown = rankType != QMConfig.ACTIVITY_RANK_TYPE_GROUP;
        bool isGiven = await this.Claim(new ReqGetOperationActivityRankReward(scheduleId, rankType),
            reply =>
            {
                var record = GetScoreInfo(scheduleId);
                if (isTown) record.globalReward = 1;
                else record.groupReward = 1;
                return reply.rewards;
            }, EVENT_REWARD_UPDATE);
        if (isGiven && isTown) EventManager.Instance.PostEvent(EventConfig.ACTIVITY_REWARD_FINISH);
        return isGiven;
    }
}
