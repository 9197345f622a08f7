namespace Town;

/// <summary>The season pass: a track of pages that turn with experience. Each has a prize for everybody and
/// one for those who paid.</summary>
public sealed partial class ModuleSeasonPass : ModuleBase
{
    /// <summary>With true when a pass has come or gone, else only what is in it has changed.</summary>
    public const string SEASONPASS_INFO_UPDATE = nameof(SEASONPASS_INFO_UPDATE);

    public const int RUNNING = 1, ENDED = 2; // and still shown, for its rewards

    /// <summary>The first one that is shown counts.</summary>
    readonly List<SeasonPassData> _passes = [];

    /// <summary>Seasons whose pass the store has sold; the server says so a little later.</summary>
    readonly HashSet<string> _recharged = [];

    /// <summary>What the last claim brought, until it flies.</summary>
    RespCommon.RewardsInfo? _rewards;

    public override void Init()
    {
        WatchState("seasonPassCreate",
            body => { if (Json.Read<RespSeasonPassCreate>(body)?.data is { } pass) Announce(InitSeasonPassData(pass)).Forget(); });
        WatchState("seasonPassUpdate", _OnUpdateSeasonPassData);
        WatchState("seasonPassRemove", body => RemoveSeasonPassData((string?)body?["seasonId"] ?? ""));
    }

    public override void ClearUserCache()
    {
        _passes.Clear();
        _recharged.Clear();
        _pages = null;
    }

    public override Task<bool> OnGameInit() => Load(["getSeasonPassData"], replies =>
    {
        foreach (var pass in Json.Read<RespSeasonPassData>(replies[0])?.list ?? []) InitSeasonPassData(pass);
    });

    /// <summary>One whose end the player has seen is no longer kept.</summary>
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

    /// <summary>-1: unchanged.</summary>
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
        if (pass.level != level) TellLevel(pass.level);
        if (news.status >= 0) pass.status = news.status;
        if (news.status == ENDED) CheckSeasonPassShowStatusReward();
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
    public SeasonPassData? GetSeasonPassData() => _passes.Find(static pass => pass.status is RUNNING or ENDED);

    public TplSeasonPass? Season => ZOZire.moduleTpl.GetSeasonPassTpl(GetSeasonPassData()?.seasonId);

    /// <summary>The golden pages are open.</summary>
    public static bool IsUnlocked(SeasonPassData? pass) => pass is { isAdvance: not 0 } or { isExtra: not 0 };

    /// <summary>An event of the season runs with it.</summary>
    public static bool IsFestive => ZOZire.moduleActivity.GetActivitySeasoncheduleData() is not null;

    /// <summary>The last page of a season. Only with golden pages does it go on.</summary>
    public int GetAdvanceLength(string seasonId) =>
        ZOZire.moduleTpl.GetSeasonPassTpl(seasonId) is { } season
            ? ZOZire.moduleTpl.GetSeasonPassGroupMaxLevelByGroupId(season.advanceRewardGroupId)
            : 0;

    /// <summary>When it ends.</summary>
    public int GetSeasonPassRemainTime() => GetSeasonPassData()?.endTime ?? 0;

    /// <summary>The store has the money, the golden pages are on their way.</summary>
    public void SetSeasonPassRecharged(string seasonId) => _recharged.Add(seasonId);

    public bool IsSeasonPassRecharged(string seasonId) => _recharged.Contains(seasonId);

    /// <summary>The server looks whether a season has begun or ended.</summary>
    public void CheckSeasonPasss()
    {
        if (GetSeasonPassData() is { seasonId: var seasonId })
            ZOZire.moduleNet.SendOnceAsync(new { op = "checkSeasonPass", seasonId }).Forget();
    }

    /// <summary>Takes all that waits, on both tracks.</summary>
    public async Task<bool> GetSeasonPassReward(string seasonId)
    {
        if (await ZOZire.moduleNet.SendOnceAsync<RespGetSeasonPassReward>(new { op = "getSeasonPassReward", seasonId }) is not { } reply
                || Find(reply.seasonId) is not { } pass)
            return false;
        _rewards = reply.rewards;
        EventManager.Instance.PostEvent(EventConfig.PLAYER_POWER_CHANGE);
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
        if (pass.status == ENDED) SeasonPassShowRewardView.Show(seasonId);
        else SeasonPassRecieveView.Show(pass.normalRewardLevel, pass.advanceRewardLevel);
        (pass.normalRewardLevel, pass.advanceRewardLevel) = (reply.normalRewardLevel, reply.advanceRewardLevel);
        DispatchEvent(SEASONPASS_INFO_UPDATE);
        return true;
    }

    /// <summary>What was claimed last flies to its counters.</summary>
    public void PlaySeasonPassRewardAni(Vector3 from)
    {
        if (_rewards is { } rewards) UIItemAnimationManager.Instance.PlayRewardItemAnim(rewards.AsPlayerDropOutList(), from);
        _rewards = null;
    }

    /// <param name="toLevel">The page that shall be open then.</param>
    public async Task<bool> BuySeasonPassLevel(int toLevel)
    {
        if (GetSeasonPassData() is not { } pass
                || !await ZOZire.moduleNet.SendOnceAsync(new { op = "buySeasonPassLevel", pass.seasonId, toLevel }))
            return false;
        bool isNew = pass.level != toLevel;
        pass.level = toLevel;
        _pages = null;
        if (isNew) TellLevel(toLevel);
        DispatchEvent(SEASONPASS_INFO_UPDATE);
        return true;
    }

    /// <summary>The player has seen how the season ended: it goes.</summary>
    public async Task<bool> SetSeasonPassShowEnd(string seasonId)
    {
        if (!await ZOZire.moduleNet.SendOnceAsync(new { op = "setSeasonPassShowEnd", seasonId }) || Find(seasonId) is null) return false;
        RemoveSeasonPassData(seasonId);
        return true;
    }
}
