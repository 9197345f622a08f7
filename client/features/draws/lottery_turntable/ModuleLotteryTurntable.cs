namespace Town;

/// <summary>The player's wheel of fortune (the cheese wheel).
/// Work and orders save up turns for it, bit by bit; friends may turn it, too.</summary>
public sealed partial class ModuleLotteryTurntable : ModuleBase
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_FRIEND_UPDATE = nameof(EVENT_FRIEND_UPDATE),
        EVENT_LOG_UPDATE = nameof(EVENT_LOG_UPDATE), EVENT_LOG_RP_UPDATE = nameof(EVENT_LOG_RP_UPDATE),
        EVENT_PROGRESS_UPDATE = nameof(EVENT_PROGRESS_UPDATE), EVENT_LEVEL_UP = nameof(EVENT_LEVEL_UP),
        EVENT_SPIN_FINISH = nameof(EVENT_SPIN_FINISH);

    const string LAST_RESULT = "LotteryTurntableResult";
    const float RISE = 0.45f;
    const int MOST_SPARKS = 4;

    RespLotteryTurntable.Base? _baseData;
    readonly Dictionary<string, RespLotteryTurntable.Friend> _friendDict = [];
    RespGetCommonReward? _curAnimReward;

    /// <summary>What the bars show, in hundredths of a point, full charges included. It lags behind the server's value.</summary>
    int _animProgress;
    Tween? _valueAnim;

    static string Host => moduleOtherUser.account?.gId ?? "";

    public static string FRIEND_REWARDLIBID => Settings.LotteryTurntableFriendRewardLibId;

    TplLotteryTurntable? Row => _baseData is null ? null : moduleTpl.GetLotteryTurntableTpl(_baseData.level);

    public override void Init()
    {
        WatchState<RespLotteryTurntable.Base>(data =>
        {
            _baseData = data;
            UpdateAnimProgress(isInit: false);
            DispatchEvent(EVENT_BASE_UPDATE);
        });
        Watch<RespLotteryTurntable.Log>(AddLog);
    }

    public override void ClearUserCache()
    {
        _baseData = null;
        _logData = null;
        _animProgress = 0;
        _friendDict.Clear();
        _valueAnim?.Kill();
    }

    /// <summary>Loads the wheel. The game starts even if that fails: the player may not have one yet.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetLotteryTurntableData();
        return true;
    }

    /// <summary>Asks for a friend's wheel, so that it is known when the player arrives.</summary>
    public override Task OnVisit(RespCommon.OtherAccount host) =>
        moduleFriend.GethasFriendById(host.gId) ? GetFriendLotteryTurntableData(host.gId) : Task.CompletedTask;

    public Task<bool> GetLotteryTurntableData() => Load(new ReqGetLotteryTurntableData(), reply =>
    {
        if (reply?.data is not { } data) return;
        _baseData = data;
        UpdateAnimProgress(isInit: true);
    });

    // ---- what there is

    public RespLotteryTurntable.Base? GetBaseData() => _baseData;

    public RespLotteryTurntable.Friend? GetFriendData(string accountId) => _friendDict.GetValueOrDefault(accountId);

    public RespGetCommonReward? GetLastAnimReward() => _curAnimReward;

    public int GetRemainTimesForFriend() => _baseData?.friendCharges ?? 0;

    /// <summary>The model of the player's own wheel; empty when there is none.</summary>
    public string GetResName() => Row?.resName ?? "";

    public bool CanSpinSelfTurntable() => _baseData is { charges: > 0 };

    /// <summary>The wheel in the friend's town on the screen; null at home, and when the owner is no friend.</summary>
    RespLotteryTurntable.Friend? FriendHere => moduleOtherUser.Viewing && moduleFriend.GethasFriendById(Host) ? GetFriendData(Host) : null;

    public bool CanSpinFriendTurntable() => FriendHere is { reason: QMConfig.LOTTERY_TURNTABLE_STATUS_AVAILABLE };

    public bool CanSpin() => moduleOtherUser.Viewing ? CanSpinFriendTurntable() : CanSpinSelfTurntable();

    public bool CanUpgrade() => Row is { costIds.Length: > 0 } row && row.costIds.Zip(row.costNums)
        .All(static cost => BagDataManager.Instance.GetItemCountById(cost.First.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL) >= cost.Second);

    public bool IsMaxLevel() => _baseData is null || _baseData.level >= moduleTpl.GetLotteryTurntableMaxLevel();

    /// <summary>Why the wheel on the screen can't be turned; empty when it can.</summary>
    public string ConvertStatusToDesc()
    {
        string key = !moduleOtherUser.Viewing ? CanSpinSelfTurntable() ? "" : "ui.turntable.tips.nocharge" : FriendHere?.reason switch
        {
            QMConfig.LOTTERY_TURNTABLE_STATUS_AVAILABLE => "",
            QMConfig.LOTTERY_TURNTABLE_STATUS_NOCHARGE => "ui.turntable.friend.tips.nocharge",
            QMConfig.LOTTERY_TURNTABLE_STATUS_LIMIT => "ui.turntable.friend.tips.limit",
            QMConfig.LOTTERY_TURNTABLE_STATUS_SPINNED => "ui.turntable.friend.tips.spinned",
            _ => "ui.turntable.friend.tips.notfriend"
        };
        return key == "" ? "" : UtilsFunc.I18n(key);
    }

    // ---- what the player does

    public async Task<bool> GetFriendLotteryTurntableData(string accountId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetFriendLotteryTurntableData(accountId)) is not { } friend) return false;
        _friendDict[accountId] = friend;
        DispatchEvent(EVENT_FRIEND_UPDATE);
        return true;
    }

    public async Task<bool> UpgradeLotteryTurntable()
    {
        if (!await moduleNet.SendOnceAsync(new ReqUpgradeLotteryTurntable())) return false;
        DispatchEvent(EVENT_LEVEL_UP);
        return true;
    }

    public Task<bool> SpinLotteryTurntable() => Spin(new ReqSpinLotteryTurntable());

    public async Task<bool> SpinFriendLotteryTurntable(string accountId)
    {
        if (!await Spin(new ReqSpinFriendLotteryTurntable(accountId))) return false;
        if (GetFriendData(accountId) is { } friend) friend.reason = QMConfig.LOTTERY_TURNTABLE_STATUS_SPINNED;
        DispatchEvent(EVENT_FRIEND_UPDATE);
        return true;
    }

    async Task<bool> Spin(Request<RespSpinLotteryTurntable> request)
    {
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return false;
        _curAnimReward = reply;
        SaveLastResult(reply.rewardId);
        return true;
    }

    public void ReportSpinFinish() => DispatchEvent(EVENT_SPIN_FINISH);

    /// <summary>The key of a wheel's last result: each one is shown at rest where it stopped.</summary>
    static string ResultKey => moduleOtherUser.Viewing ? $"{LAST_RESULT}_{Host}" : LAST_RESULT;

    public void SaveLastResult(string rewardId) => UtilsFunc.SetString(ResultKey, rewardId);

    public string GetLastResult() => UtilsFunc.GetString(ResultKey);

    // ---- the bar

    public int GetAnimProgress() => _animProgress;

    int Target => Row is { } row ? row.chargeThreshold * _baseData!.charges + TplLotteryTurntable.POINT * _baseData.progress : 0;

    /// <param name="isInit">True shows the new value at once; with false, what was gained flies to the bar first.</param>
    void UpdateAnimProgress(bool isInit)
    {
        if (Row is null) return;
        if (isInit)
        {
            _animProgress = Target;
            DispatchEvent(EVENT_PROGRESS_UPDATE);
        }
        else if (_animProgress < Target)
            UIItemAnimationManager.Instance.PlayTurntableProgressEffect(
                Math.Clamp((Target - _animProgress) / TplLotteryTurntable.POINT, 1, MOST_SPARKS), DoProgressAnim);
        else DoProgressAnim();
    }

    /// <summary>Moves the bar to the current target: that of when the sparks set out may count a charge that was used since.</summary>
    void DoProgressAnim()
    {
        _valueAnim?.Kill();
        _valueAnim = Tweens.Value(null, RISE, () => _animProgress, value =>
        {
            _animProgress = (int)value;
            DispatchEvent(EVENT_PROGRESS_UPDATE);
        }, (long)Target);
    }
}
