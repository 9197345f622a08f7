/*
 * Keeps two sets of progress by template id, the guild's milestones and the player's own goals,
 * and runs the requests that load and claim them. Both are filled by a load and then changed by
 * server pushes and by claims, and each change ends in an update event that has open windows
 * redraw. They differ before loading: milestones accept pushes at once, while goals ignore them
 * until the first load has created their dictionary. The results of a run are fetched here too,
 * but go straight to a window and are not stored.
 */
namespace Town;

// Goals of each member, milestones that the first of a guild reaches for all, and the results of a run.
public sealed partial class ModuleGuildMine
{
    /// <summary>The milestones that somebody has reached.</summary>
    readonly Dictionary<string, GuildMineMilepostData> _dictMilepost = [];

    /// <summary>The player's own goals; null until they have been loaded.</summary>
    Dictionary<string, GuildMineTargetData>? _dictGuildMineTargetData;

    void ForgetGoals()
    {
        // The goals become null instead of being emptied, because GuildMineGetTargetData only asks
        // the server while they are null.
        _dictMilepost.Clear();
        _dictGuildMineTargetData = null;
    }

    // ---- milestones

    /// <summary>Who was first at a milestone; null if nobody has reached it.</summary>
    public GuildMineMilepostData? GetGuildMineMilepostData(string tplId) => _dictMilepost.GetValueOrDefault(tplId);

    public bool HasMilepostReward() =>
        _dictMilepost.Values.Any(static post => post is { playerId: not (null or ""), status: Claims.UNCLAIMED });

    /// <summary>All milestones: first those that can be claimed, then claimed ones, then those that nobody has reached.</summary>
    public List<string> GetSortMileTplList() =>
        [.. moduleTpl.guildMineMilepost.Select(static row => row.id)
            .OrderBy(id => GetGuildMineMilepostData(id) switch { null => 2, { status: Claims.UNCLAIMED } => 0, _ => 1 })];

    void _OnUpdateMilepost(JObject? body)
    {
        // A push without a body is ignored, but one without a milestone in it still raises the
        // event. The milestone is stored before the popup is queued, and only the member who
        // reached it gets that popup.
        if (body is null) return;
        if (Json.Read<UpdateGuildMineMilepostData>(body)?.data is { } post)
        {
            _dictMilepost[post.tplId] = post;
            if (post.playerId == moduleUser.userId) GUIManager.Instance.WhenFree(() => GuildMineMilepostPopView.Show(post.tplId)).Forget();
        }
        DispatchEvent(EVENT_MILEPOST_UPDATE);
    }

    public async Task<bool> GuildMineGetMilepostData()
    {
        // True here means that a request is already under way, not that its data has arrived; the
        // event tells when it has.
        if (moduleNet.IsWaiting<ReqGuildMineGetMilepostData>()) return true;
        if (await moduleNet.SendAsync(new ReqGuildMineGetMilepostData()) is not { } reply) return false;
        // The reply is merged in, so a milestone that was pushed in the meantime and isn't in the
        // reply stays known.
        foreach (var post in reply.list ?? []) _dictMilepost[post.tplId] = post;
        DispatchEvent(EVENT_MILEPOST_UPDATE); // the window may be open already
        return true;
    }

    public Task<bool> GuildMineGetMilepostReward(string tplId) => this.Claim(new ReqGuildMineGetMilepostReward(tplId), reply =>
    {
        GetGuildMineMilepostData(tplId)?.status = Claims.CLAIMED;
        return reply.rewards;
    }, EVENT_MILEPOST_UPDATE);

    public Task<bool> GuildMineGetAllMilepostReward() => this.Claim(new ReqGuildMineGetAllMilepostReward(), reply =>
    {
        foreach (var post in _dictMilepost.Values) post.status = Claims.CLAIMED;
        return WhatIsIn(reply);
    }, EVENT_MILEPOST_UPDATE);

    /// <summary>
    /// Gives null if the reply's rewards are missing or come to an empty list.
    /// </summary>
    static RespCommon.RewardsInfo? WhatIsIn(RespGetCommonReward reply) =>
        reply.rewards?.AsPlayerDropOutList() is { Count: > 0 } ? reply.rewards : null;

    // ---- the player's own goals

    public GuildMineTargetData? GetGuildMineTargetData(string tplId) => _dictGuildMineTargetData?.GetValueOrDefault(tplId);

    /// <summary>
    /// Without data the comparison with null is false, so an unknown goal is never reached. With a
    /// count of 5, a curr of 5 is reached and 4 is not.
    /// </summary>
    static bool IsReached(TplGuildMineTarget goal, GuildMineTargetData? data) => data?.curr >= goal.count;

    public bool GetHasRewardTarget() =>
        moduleTpl.guildMineTarget.Any(goal => GetGuildMineTargetData(goal.id) is { status: Claims.UNCLAIMED } data
            && IsReached(goal, data));

    /// <summary>All goals: first those that can be claimed, then those under way, then claimed ones.</summary>
    public List<TplGuildMineTarget> GetSortGuildMineTargetList() =>
        [.. moduleTpl.guildMineTarget.OrderBy(IsClaimed).ThenBy(goal => !IsReached(goal, GetGuildMineTargetData(goal.id)))];

    /// <summary>
    /// False sorts before true: a claimable goal has the keys (false, false), one under way (false,
    /// true), and a claimed one (true, false), which puts it last.
    /// </summary>
    bool IsClaimed(TplGuildMineTarget goal) =>
        GetGuildMineTargetData(goal.id) is { status: Claims.CLAIMED } data && IsReached(goal, data);

    void _OnUpdateTarget(JObject? body)
    {
        if (_dictGuildMineTargetData is not { } goals || Json.Read<GuildMineTargetData>(body) is not { } news) return;
        if (goals.TryGetValue(news.tplId, out var known))
        {
            // The known entry is changed in place, so whoever holds it sees the new progress as
            // well.
            known.curr = news.curr;
            known.status = news.status;
        }
        else goals[news.tplId] = news;
        DispatchEvent(EVENT_TARGET_UPDATE);
    }

    public async Task<bool> GuildMineGetTargetData()
    {
        // Goals are loaded once; after that pushes and claims keep them current until ForgetGoals.
        if (_dictGuildMineTargetData is not null) return true;
        if (await moduleNet.SendAsync(new ReqGuildMineGetTargetData()) is not { } reply) return false;
        _dictGuildMineTargetData = (reply.list ?? []).ToDictionary(static goal => goal.tplId);
        DispatchEvent(EVENT_TARGET_UPDATE);
        return true;
    }

    public async Task<bool> GuildMineGetTargetReward(string tplId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildMineGetTargetReward(tplId)) is not { } reply) return false;
        // The status comes from the reply, whereas claiming all goals sets it locally.
        GetGuildMineTargetData(tplId)?.status = reply.status;
        DispatchEvent(EVENT_TARGET_UPDATE);
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, () =>
        {
            // The check for an upgrade is handed over as a callback, and does something only if
            // the rewards contain material for gems.
            if (reply.rewards is { } won
                    && moduleDreamStarPlate.HasGemUpgradeMaterial(won.AsPlayerRewardList().Select(static reward => reward.rewardId)))
                moduleDreamStarPlate.CheckUpgradeViewPopUp();
        });
        return true;
    }

    public Task<bool> GuildMineGetAllTargetReward() => this.Claim(new ReqGuildMineGetAllTargetReward(), reply =>
    {
        // Goals still under way keep their status, so that they can be claimed later: with a count
        // of 10, a curr of 7 is left alone.
        foreach (var goal in moduleTpl.guildMineTarget)
            if (GetGuildMineTargetData(goal.id) is { } data && IsReached(goal, data)) data.status = Claims.CLAIMED;
        return WhatIsIn(reply);
    }, EVENT_TARGET_UPDATE);

    // ---- the results of a run

    /// <summary>Loads the results of the run, and shows them.</summary>
    public async Task<bool> GuildMineGetStatisticsData()
    {
        if (await moduleNet.SendAsync(new ReqGuildMineGetStatisticsData()) is not { } reply) return false;
        // With no results there is no window to show, so the upgrade check is made directly.
        // Either way the answer is true; only a missing reply gives false.
        if (reply.list is { Length: > 0 } list) GuildMineStatisticsView.Show(list);
        else moduleDreamStarPlate.CheckUpgradeViewPopUp();
        return true;
    }
}
