namespace Town;

/// <summary>The wheels of fortune of events:
/// one gives prizes (Ebb's wheel), the other gives back what was paid, or more, or nothing (Granny's card table).</summary>
public sealed class ModuleActivityTurntable : ModuleBase
{
    public const string EVENT_SPIN_FINISH = nameof(EVENT_SPIN_FINISH), EVENT_TARGET_REWARD_UPDATE = nameof(EVENT_TARGET_REWARD_UPDATE);

    const string RESULT = "ActivityTurntableResult_", RATE = "ActivityTurntableRate_";

    /// <summary>Whether a wheel turns. No tap counts meanwhile, and no story begins, so a window that sets this must clear it in every
    /// case, also when it is closed from outside.</summary>
    public static bool IsSpinning
    {
        get => _turn is not null;
        set
        {
            Input.Block(ref _turn, value);
            StoryDataManager.IsHeldBack = value;
        }
    }

    static IDisposable? _turn;
    RespCommon.ActivityTurntableResult? _curAnimReward;
    List<RespCommon.RewardTurntableTarget> _rewardTurntableData = [];

    public override void Init() => Watch<RespOprationData>(news =>
    {
        if (ModuleActivity.AnnouncesMap(news)) GetRewardTurntableData().Forget();
    });

    public override void ClearUserCache() => (_curAnimReward, _rewardTurntableData, IsSpinning) = (null, [], false);

    /// <summary>Loads the counts of turns and claimed chests. The game starts even if that fails.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetRewardTurntableData();
        return true;
    }

    public async Task<bool> GetRewardTurntableData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetRewardTurntableData()) is not { } reply) return false;
        _rewardTurntableData = [.. reply.data ?? []];
        return true;
    }

    // ---- what each wheel remembers on this machine

    public void SaveLastResult(string mapId, string itemId, string tplId) => UtilsFunc.SetString($"{RESULT}{mapId}_{itemId}", tplId);

    public string GetLastResult(string mapId, string itemId) => UtilsFunc.GetString($"{RESULT}{mapId}_{itemId}");

    public void SaveRate(string mapId, string itemId, int rate) => UtilsFunc.SetInt($"{RATE}{mapId}_{itemId}", rate);

    /// <summary>The index of the rate that was chosen last; -1 if none ever was.</summary>
    public int GetRate(string mapId, string itemId) => UtilsFunc.GetInt($"{RATE}{mapId}_{itemId}", -1);

    // ---- a turn

    public async Task<bool> PlayRewardTurntable(string mapId, string itemId, int rate, string tplId)
    {
        if (await Play(new ReqPlayRewardTurntable(mapId, itemId, rate), mapId, itemId, rate) is not { } reply) return false;
        if (Find(tplId) is not { } record) _rewardTurntableData.Add(record = new() { tplId = tplId });
        record.totalTimes = reply.totalTimes ?? record.totalTimes;
        return true;
    }

    /// <param name="costId">The item that a turn costs. The prize is paid in it, too.</param>
    public async Task<bool> PlayGamblingTableTurntable(string mapId, string itemId, int rate, string costId)
    {
        if (await Play(new ReqPlayGamblingTableTurntable(mapId, itemId, rate), mapId, itemId, rate) is null) return false;
        _curAnimReward!.costId = costId;
        return true;
    }

    async Task<RespPlayTurntable?> Play(Request<RespPlayTurntable> request, string mapId, string itemId, int rate)
    {
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return null;
        _curAnimReward = new() { libTplId = reply.libTplId, rate = rate };
        SaveLastResult(mapId, itemId, _curAnimReward.libTplId);
        return reply;
    }

    public void ReportSpinFinish() => DispatchEvent(EVENT_SPIN_FINISH);

    public RespGetCommonReward GetRewardTurntableLastAnimReward() =>
        Won(moduleTpl.GetRewardTurntableLibTpl(_curAnimReward?.libTplId) is { } row ? (row.rewardId, row.rewardType, row.rewardNum) : null);

    public RespGetCommonReward GetGamblingTableLastAnimReward() =>
        Won(moduleTpl.GetGamblingTableTurntableLibTpl(_curAnimReward?.libTplId) is { } row
            ? (_curAnimReward!.costId, QMConfig.MAPITEM_TYPE_ITEM, row.rewardNum)
            : null);

    RespGetCommonReward Won((string Id, int Type, int Num)? field)
    {
        var rewards = new RespCommon.RewardsInfo();
        if (field is var (id, type, num)) rewards.AddReward(id, type, num * _curAnimReward!.rate);
        return new() { rewards = rewards };
    }

    // ---- prizes for many turns

    RespCommon.RewardTurntableTarget? Find(string tplId) => _rewardTurntableData.Find(record => record.tplId == tplId);

    public int GetTotalTimes(string tplId) => Find(tplId)?.totalTimes ?? 0;

    public bool IsTargetRewardClaimed(string tplId, int id) => Find(tplId) is { } record && (record.targetReward >> id & 1) == 1;

    /// <summary>The prizes for many turns, in the order in which they are reached.</summary>
    public static TplRewardTurntableTargetLib[] TargetsOf(TplRewardTurntable row) =>
        [.. (moduleTpl.GetRewardTurntableLibTargetTplByLibId(row.targetLibId) ?? []).OrderBy(static target => target.times)];

    /// <summary>The index of the first prize for many turns that wasn't claimed yet; -1 if none is left.</summary>
    public int NextTarget(TplRewardTurntable row) =>
        Array.FindIndex([.. Enumerable.Range(0, TargetsOf(row).Length)], i => !IsTargetRewardClaimed(row.id, i));

    public bool CanClaimRewardTurntableTargetReward(string resourceId) =>
        moduleTpl.GetRewardTurntableTpl(moduleTpl.GetMapBuildingParamTpl(resourceId)?.tplId) is { } row
        && NextTarget(row) is >= 0 and var next && GetTotalTimes(row.id) >= TargetsOf(row)[next].times;

    /// <param name="index">Counted in the order of <see cref="TargetsOf"/>.</param>
    public async Task<bool> GetRewardTurntableTargetReward(string mapId, string itemId, int index, string tplId) =>
        Find(tplId) is { } record && await this.Claim(new ReqGetRewardTurntableTargetReward(mapId, itemId, index), reply =>
        {
            record.targetReward = reply.targetReward ?? record.targetReward;
            return reply.rewards;
        }, EVENT_TARGET_REWARD_UPDATE);
}
