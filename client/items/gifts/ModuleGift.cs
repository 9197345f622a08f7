namespace Town;

/// <summary>What the server has granted and the player has yet to take: the gift of the day, prizes, the sign-in of an activity.</summary>
public sealed class ModuleGift : ModuleBase
{
    public const string EVENT_SIGN_IN_UPDATE = "EVENT_SIGN_IN_UPDATE", EVENT_PRIZE_INFO_UPDATE = "EVENT_PRIZE_INFO_UPDATE",
        EVENT_ACTIVITY_GIFTSIGN_UPDATE = "EVENT_ACTIVITY_GIFTSIGN_UPDATE";

    readonly Dictionary<string, RespCommon.PrizeData> _prizeDict = [];

    /// <summary>Kinds of chests that the packed tables don't have.</summary>
    readonly Dictionary<string, TplMapChest> _dictChestTpl = [];

    RespGiftSignData.SignInfo? _signData;
    int _signLoopId = 1;
    ActicityGiftSignData? _activityGiftSignData;
    bool isGetActGift;

    public override void Init()
    {
        WatchState<RespGiftSignData>(StoreSignIn);
        WatchState<RespAddPrize>(_AddPrizeInfo);
        WatchState<RespRemovePrize>(_RemovePrize);
        WatchState<RespUpdateMapChestTemplate>(_UpdateChestTpl);
        WatchState<RespActivityGiftSign>(_UpdateActGiftSign);
    }

    public override void ClearUserCache()
    {
        _signData = null;
        _signLoopId = 1;
        _activityGiftSignData = null;
        _prizeDict.Clear();
        _dictChestTpl.Clear();
    }

    public override Task<bool> OnGameInit() =>
        Load(
            For(new ReqGetSignData(), StoreSignIn),
            For(new ReqGetPrizeData(), reply =>
            {
                var prizes = reply?.data ?? [];
                foreach (var prize in prizes) _prizeDict[prize.gId] = prize;
                if (prizes.Length > 0) DispatchEvent(EVENT_PRIZE_INFO_UPDATE);
            }),
            For(new ReqGetMapChestTemplate(), reply => { foreach (var chest in reply?.data ?? []) _dictChestTpl[chest.id] = chest; }),
            For(new ReqGetActivitySignData(), reply => _activityGiftSignData = reply?.data));

    // ---- the gift of the day

    /// <summary>0 before the login, 1: today's gift waits, 2: it was taken.</summary>
    public int signStatus => _signData?.status ?? 0;

    /// <summary>The round of days that today belongs to.</summary>
    public int signLoopId => _signLoopId;

    /// <summary>When the next gift can be taken; -1 before the login.</summary>
    public int signNextTime => _signData?.nextRewardTime ?? -1;

    /// <summary>Today's number, counted over all rounds.</summary>
    public int signDays => _signData?.signDay ?? 0;

    public int GetNextSignRemainTime() => signNextTime < 0 ? 0 : TimeManager.Instance.GetRemainTime(signNextTime);

    void StoreSignIn(RespGiftSignData? news)
    {
        _signData = news?.data;
        if (moduleTpl.GetGiftSignTpl(signDays) is { } day) _signLoopId = day.loopId;
        DispatchEvent(EVENT_SIGN_IN_UPDATE);
    }

    // ---- prizes: buildings and chests are placed one by one, the rest is taken at once

    public List<RespCommon.PrizeData> GetPrizeDataList() => [.. _prizeDict.Values];

    public RespCommon.PrizeData? GetPrizeDataByGid(string gid) => _prizeDict.GetValueOrDefault(gid);

    void _AddPrizeInfo(JObject? data)
    {
        if (Json.Read<RespAddPrize>(data) is not { data: { } prize } push) return;
        _prizeDict[prize.gId] = prize;
        DispatchEvent(EVENT_PRIZE_INFO_UPDATE);
        if (prize.type != QMConfig.MAPITEM_TYPE_BUILD || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        // The other rewards that came with it are still being shown.
        if (push.eventType == Causes.ActivityIllustrationReward)
            GUIManager.Instance.WhenFree(() => IllustrationActiveView.Show(prize.tplId, prize.num)).Forget();
        else if (push.eventType != QMConfig.CHANGE_TYPE_SPIN_LOTTERYTURNTABLE)
            moduleView.ShowBuildingReward(prize.tplId, prize.type, prize.num);
    }

    void _RemovePrize(JObject? body)
    {
        if (Json.Read<RespRemovePrize>(body) is not { } news) return;
        if (_prizeDict.Remove(news.gId)) DispatchEvent(EVENT_PRIZE_INFO_UPDATE);
    }

    /// <param name="isAutoUseBox">Whether it is a box, whose content is shown here. Any other prize is shown by the caller.</param>
    public async Task<bool> AcceptPrize(string gid, bool isAutoUseBox = false)
    {
        if (await moduleNet.SendOnceAsync(new ReqAcceptPrize(gid)) is not { } reply) return false;
        _prizeDict.Remove(gid);
        DispatchEvent(EVENT_PRIZE_INFO_UPDATE);
        if (isAutoUseBox) BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }

    /// <summary>Places one piece of a prize on the home map.</summary>
    public async Task<bool> PlacingPrize(string gid, int posId, int style)
    {
        if (await moduleNet.SendAsync(new ReqPlacingPrize(gid, posId, style)) is not { } reply) return false;
        GetPrizeDataByGid(gid)?.num = reply.data.num;
        if (reply.data.num == 0) _prizeDict.Remove(gid);
        DispatchEvent(EVENT_PRIZE_INFO_UPDATE);
        return true;
    }

    // ---- chests

    public TplMapChest? GetChestTpl(object? id) => id is null ? null : _dictChestTpl.GetValueOrDefault($"{id}");

    void _UpdateChestTpl(JObject? data)
    {
        if (Json.Read<RespUpdateMapChestTemplate>(data)?.data is { } chest) _dictChestTpl[chest.id] = chest;
    }

    // ---- the sign-in of an activity

    public ActicityGiftSignData? GetActivityGiftSignData() => _activityGiftSignData;

    public bool IsActivityRewardClaim() => _activityGiftSignData is { status: ActicityGiftSignData.CLAIMED };

    /// <summary>Opens its window when something waits there.</summary>
    public bool CheckActivityGiftSign()
    {
        if (_activityGiftSignData is null or { status: ActicityGiftSignData.CLAIMED }
                || moduleActivity.GetActivityGiftSignScheduleData() is null)
            return false;
        ActivityLoginRewardView.Show();
        return true;
    }

    void _UpdateActGiftSign(JObject? data)
    {
        _activityGiftSignData = Json.Read<RespActivityGiftSign>(data)?.data;
        DispatchEvent(EVENT_ACTIVITY_GIFTSIGN_UPDATE);
    }

    /// <summary>Claims the gift and waits until all of it has been shown. There can't be a second claim before that.</summary>
    public async Task<bool> GetActivityGiftSignReward()
    {
        if (isGetActGift) return false;
        using var claiming = Meanwhile.On(on => isGetActGift = on);
        if (await moduleNet.SendAsync(new ReqGetActivityGiftSign()) is not { } reply) return false;
        var drop = reply.AsPlayerDropOut();
        BagDataManager.Instance.OnMineOutput(drop, QMConfig.MAPITEM_TYPE_ITEM, null);
        DispatchEvent(EVENT_ACTIVITY_GIFTSIGN_UPDATE);
        await Delay(1000 * (int)(drop.ItemDrops.Count * 0.3f + 0.8f + 0.3f));
        return true;
    }
}
