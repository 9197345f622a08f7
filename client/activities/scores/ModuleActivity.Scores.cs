namespace Town;

// The points that the player collects in contests, and the chests on the way.
public sealed partial class ModuleActivity
{
    /// <summary>How many chests are always in sight, and how many more once the last of them is reached.</summary>
    const int _minScoreRewardNum = 9, MORE = 3;

    readonly Dictionary<string, OperationActivityScoreRewardData> _personalScoreDict = [];

    /// <summary>All chests of a contest, including those that follow the ones in its table.</summary>
    readonly Dictionary<string, List<RespCommon.RewardTargetList>> _actScoreList = [];

    /// <summary>The player's record in a contest. Never null: without any points, it is empty.</summary>
    public OperationActivityScoreRewardData GetScoreInfo(string scheduleId) =>
        _personalScoreDict.GetOrAdd(scheduleId, static id => new() { scheduleId = id });

    void StoreScores(RespOperationActivityScoreRewardInfo? reply)
    {
        if (reply?.data is not { Length: > 0 } records) return;
        foreach (var record in records)
        {
            record.lastScore = record.score;
            _personalScoreDict[record.scheduleId] = record;
        }
        DispatchEvent(EVENT_SCORE_UPDATE);
        DispatchEvent(EVENT_REWARD_UPDATE);
    }

    async Task RequestScores() => StoreScores(await moduleNet.SendOnceAsync(new ReqGetOperationActivityScoreRewardInfo()));

    [ForScripts] public void GetOperationActivityScoreRewardInfo() => RequestScores().Forget();

    void _OnUpdateOperationActivityScore(JObject? body)
    {
        if (Json.Read<RespCommon.UpdateOperationActivityScore>(body)?.data is not { } pushed) return;
        var record = GetScoreInfo(pushed.scheduleId);
        record.lastScore = record.score;
        record.score = pushed.score;
        Log.Info($"<color=green>个人积分变化：</color>变化前： {record.lastScore}, 变化后：{record.score}, 积分值变化：{record.score - record.lastScore}");
        ForgetRanks(pushed.scheduleId);
        DispatchEvent(EVENT_SCORE_UPDATE);
    }

    /// <summary>The chests that a window shows now.</summary>
    public List<RespCommon.RewardTargetList> GetScoreRewardList(string scheduleId)
    {
        if (!_actScoreList.TryGetValue(scheduleId, out var all))
            _actScoreList[scheduleId] = all = ScoreTargets.Extend(GetOperationSchedeleDataByScheduleId(scheduleId)
                ?.actScoreRewardTpl?.targetList);
        int score = GetScoreInfo(scheduleId).score, shown = _minScoreRewardNum;
        while (shown < all.Count && score >= all[shown - 1].score) shown += MORE;
        return all[..Math.Min(shown, all.Count)];
    }

    /// <summary>What waits after a contest:
    /// 0 nothing, 1 the chests, 2 the prizes for the place in the group (street), 3 those for the place among all players (town).</summary>
    public int GetRewardStatus(RespCommon.OperationScheduleData schedule)
    {
        if (schedule.status != ActivityState.ENDED) return 0;
        var record = GetScoreInfo(schedule.scheduleId);
        bool areChestsOpen = record.targetReward.Contains(1);
        if (record.score != 0 && !areChestsOpen && schedule.actScoreRewardTpl?.targetList is [var first, ..] && record.score >= first.score)
            return QMConfig.ACTIVITY_REWARD_STATUS_SCORE;
        bool isStreetNext = schedule.actScoreRewardTpl is null || areChestsOpen
            || schedule.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_SCORERANK;
        if (schedule.actGroupRankRewardTpl is not null && isStreetNext && record.groupRank != 0 && record.groupReward != 1)
            return QMConfig.ACTIVITY_REWARD_STATUS_GROUP;
        return schedule.actGlobalRankRewardTpl is not null && record.globalRank != 0 && record.globalReward != 1 && record.groupReward == 1
            ? QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL
            : 0;
    }

    /// <summary>Which of the five tabs a contest has: jobs, two kinds of chests, the ranking of the group, that of all players.</summary>
    public bool[] GetScoreActivityToggleShow(string scheduleId)
    {
        if (scheduleId == "") return [false, true, false, false, false];
        if (GetOperationSchedeleDataByScheduleId(scheduleId) is not { } schedule) return new bool[5];
        bool isRank = schedule.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_SCORERANK;
        int? chests = isRank ? null : schedule.actScoreRewardTpl?.rewardType;
        return [!isRank, (isRank && schedule.status == ActivityState.RUNNING) || chests == 1, chests is not (null or 1),
            schedule.actGroupRankRewardTpl is not null, schedule.actGlobalRankRewardTpl is not null];
    }

    /// <summary>Claims all chests that the player has reached. The window has already shown what was in them.</summary>
    public Task<bool> GetOperationActivityAfterScoreReward(string scheduleId) =>
        this.Claim(new ReqGetOperationActivityAfterScoreReward(scheduleId), _ =>
        {
            var record = GetScoreInfo(scheduleId);
            if (record.targetReward.Length == 0) record.targetReward = [1];
            else record.targetReward[0] = 1;
            return null;
        });

    [ForScripts] public void GetOperationActivityScoreReward(string scheduleId, int orderIndex) =>
        moduleNet.SendOnceAsync(new ReqGetOperationActivityScoreReward(scheduleId, orderIndex)).Forget();

    /// <summary>Reports a finished job of the marathon. Its points follow.</summary>
    public Task<bool> FinishMarathonOrder(string scheduleId) => moduleNet.SendOnceAsync(new ReqFinishMarathonOrder(scheduleId));
}
