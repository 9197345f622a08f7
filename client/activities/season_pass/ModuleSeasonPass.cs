namespace Town;

/// <summary>The season pass: its levels, drawn as pages, are reached with points for daily tasks.
/// Each has a reward for everybody and one for players who have paid.</summary>
public sealed partial class ModuleSeasonPass : ModuleBase
{
    /// <summary>Sent with true when a pass has come or gone, and without it when only its contents have changed.</summary>
    public const string SEASONPASS_INFO_UPDATE = nameof(SEASONPASS_INFO_UPDATE);

    [ForScripts] public const int RUNNING = SeasonPassData.RUNNING, ENDED = SeasonPassData.ENDED;

    /// <summary>All passes that the server has sent. The first one that is running or has ended is shown.</summary>
    readonly List<SeasonPassData> _passes = [];

    /// <summary>Seasons whose golden pages the store has sold. The server confirms them a little later.</summary>
    readonly HashSet<string> _recharged = [];

    /// <summary>The rewards of the last claim, until they fly to their counters.</summary>
    RespCommon.RewardsInfo? _rewards;

    public override void Init()
    {
        WatchState<RespSeasonPassCreate>(news => { if (news.data is { } pass) Announce(InitSeasonPassData(pass)).Forget(); });
        WatchState<RespSeasonPassUpdate>(_OnUpdateSeasonPassData);
        WatchState<RespSeasonPassRemove>(news => RemoveSeasonPassData(news.seasonId));
    }

    public override void ClearUserCache()
    {
        _passes.Clear();
        _recharged.Clear();
        _pages = null;
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetSeasonPassData(), reply =>
    {
        foreach (var pass in reply?.list ?? []) InitSeasonPassData(pass);
    });

    /// <summary>Takes over a pass, unless the player has already seen its end.</summary>
    SeasonPassData? InitSeasonPassData(SeasonPassData pass)
    {
        if (pass.isShowEnd != 0) return null;
        int known = _passes.FindIndex(other => other.seasonId == pass.seasonId);
        if (known < 0) _passes.Add(pass);
        else _passes[known] = pass;
        _pages = null;
        DispatchEvent(SEASONPASS_INFO_UPDATE, true);
        return pass;
    }

    /// <summary>Takes over changes of a pass. A value of -1 is unchanged.</summary>
    void _OnUpdateSeasonPassData(JObject? body)
    {
        if (Json.Read<RespSeasonPassUpdate>(body) is not { } news || Find(news.seasonId) is not { } pass) return;
        int level = pass.level;
        if (news.exp >= 0) pass.exp = news.exp;
        if (news.level >= 0) pass.level = news.level;
        if (news.isAdvance >= 0) pass.isAdvance = news.isAdvance;
        if (news.isExtra >= 0) pass.isExtra = news.isExtra;
        if (news.isShowEnd >= 0) pass.isShowEnd = news.isShowEnd;
        _pages = null;
        if (pass.level != level) ShowLevelUp(pass.level);
        if (news.status >= 0) pass.status = news.status;
        if (news.status == SeasonPassData.ENDED) ModuleActivity.TellWhenFree(CheckSeasonPassShowStatusReward);
        DispatchEvent(SEASONPASS_INFO_UPDATE);
    }

    public void RemoveSeasonPassData(string seasonId)
    {
        if (_passes.RemoveAll(pass => pass.seasonId == seasonId) == 0) return;
        _pages = null;
        DispatchEvent(SEASONPASS_INFO_UPDATE, true);
    }

    SeasonPassData? Find(string seasonId) => _passes.Find(pass => pass.seasonId == seasonId);

    /// <summary>The pass that is shown now; null between two seasons.</summary>
    public SeasonPassData? GetSeasonPassData() =>
        _passes.Find(static pass => pass.status is SeasonPassData.RUNNING or SeasonPassData.ENDED);

    public TplSeasonPass? Season => moduleTpl.GetSeasonPassTpl(GetSeasonPassData()?.seasonId);

    /// <summary>Whether the player has paid for the second reward of each page, called golden pages.</summary>
    public static bool IsUnlocked(SeasonPassData? pass) => pass is { IsGolden: true };

    /// <summary>Whether an event of the season is running alongside.</summary>
    public static bool IsFestive => moduleActivity.GetActivitySeasoncheduleData() is not null;

    /// <summary>The last page of a season. Only with golden pages does the pass go on after it.</summary>
    public int GetAdvanceLength(string seasonId) =>
        moduleTpl.GetSeasonPassTpl(seasonId) is { } season ? moduleTpl.GetSeasonPassGroupMaxLevelByGroupId(season.advanceRewardGroupId) : 0;

    /// <summary>The time at which the pass ends; 0 if there is none.</summary>
    public int GetSeasonPassRemainTime() => GetSeasonPassData()?.endTime ?? 0;

    public override void OnPaid(string[] what)
    {
        if (what is [Purchases.SEASON_PASS, var seasonId, ..]) SetSeasonPassRecharged(seasonId);
    }

    /// <summary>Remembers that the player has paid for the golden pages, which the server will open a little later.</summary>
    public void SetSeasonPassRecharged(string seasonId) => _recharged.Add(seasonId);

    public bool IsSeasonPassRecharged(string seasonId) => _recharged.Contains(seasonId);

    /// <summary>Has the server check whether a season has begun or ended.</summary>
    public void CheckSeasonPasss()
    {
        if (GetSeasonPassData() is { seasonId: var seasonId }) moduleNet.SendOnceAsync(new ReqCheckSeasonPass(seasonId)).Forget();
    }

    /// <summary>Claims all prizes that are due, on both tracks.</summary>
    public async Task<bool> GetSeasonPassReward(string seasonId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSeasonPassReward(seasonId)) is not { } reply || Find(reply.seasonId) is not { } pass)
            return false;
        _rewards = reply.rewards;
        EventManager.Instance.PostEvent(EventConfig.PLAYER_POWER_CHANGE);
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
        if (pass.status == SeasonPassData.ENDED) SeasonPassShowRewardView.Show(seasonId);
        else SeasonPassRecieveView.Show(pass.normalRewardLevel, pass.advanceRewardLevel);
        pass.normalRewardLevel = reply.normalRewardLevel;
        pass.advanceRewardLevel = reply.advanceRewardLevel;
        DispatchEvent(SEASONPASS_INFO_UPDATE);
        return true;
    }

    /// <summary>Lets the rewards of the last claim fly to their counters.</summary>
    public void PlaySeasonPassRewardAni(Vector3 from)
    {
        if (_rewards is { } rewards) UIItemAnimationManager.Instance.PlayRewardItemAnim(rewards.AsPlayerDropOutList(), from);
        _rewards = null;
    }

    /// <param name="toLevel">The page up to which to buy.</param>
    public async Task<bool> BuySeasonPassLevel(int toLevel)
    {
        if (GetSeasonPassData() is not { } pass
                || !await moduleNet.SendOnceAsync(new ReqBuySeasonPassLevel(pass.seasonId, toLevel)))
            return false;
        bool isNew = pass.level != toLevel;
        pass.level = toLevel;
        _pages = null;
        if (isNew) ShowLevelUp(toLevel);
        DispatchEvent(SEASONPASS_INFO_UPDATE);
        return true;
    }

    /// <summary>Tells the server that the player has seen the end of a season, and removes its pass.</summary>
    public async Task<bool> SetSeasonPassShowEnd(string seasonId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqSetSeasonPassShowEnd(seasonId)) || Find(seasonId) is null) return false;
        RemoveSeasonPassData(seasonId);
        return true;
    }
}
