using static Town.RespCommon;

namespace Town;

// The altar, a pillow: the points that a guild has collected there, the rewards for them, and the rankings of guilds.
public sealed partial class ModuleGuildMine
{
    /// <summary>How old a list of scores may be, in seconds.</summary>
    const float FRESH = 10;

    RespGuildMineScoeData? _scoreData;
    RespGuildMineRankData[]? _groupData, _globalData;

    /// <summary>The members by score, with an empty row at the end.</summary>
    readonly List<GuildMinePlayerScoreData?> _playerScoreList = [];

    /// <summary>Whether the members' scores and the two rankings have to be loaded again.</summary>
    bool _regetInfo = true, _regetGroupInfo = true, _regetGlobalInfo = true;
    float _elapsed;

    static OperationScheduleData? Schedule => moduleActivity.GetActivityGuildMineData(getMap: false);

    static RewardTargetList[] ScoreSteps => Schedule?.actScoreRewardTpl?.targetList ?? [];

    void WatchAltar()
    {
        Watch<UpdateGuildMineMilepostData>(_OnUpdateMilepost);
        Watch<GuildMineTargetData>(_OnUpdateTarget);
    }

    void ForgetAltar()
    {
        _scoreData = null;
        _groupData = _globalData = null;
        _elapsed = 0;
        _playerScoreList.Clear();
        ForgetLists();
        ForgetGoals();
    }

    void ForgetLists() => _regetInfo = _regetGroupInfo = _regetGlobalInfo = true;

    /// <summary>Has lists of scores loaded again after a while, and the altar's own score while its window is open.</summary>
    void GrowStale(float seconds)
    {
        if ((_elapsed += seconds) <= FRESH) return;
        _elapsed = 0;
        ForgetLists();
        if (moduleView.GetLayout(LayoutType.GuildMineAltarView) is { isShow: true }) GuildGetMineRewardData().Forget();
    }

    /// <summary>Loads scores, milestones and goals, one after the other. The event of the last ones says that all of it is there.</summary>
    async Task GetRewardData()
    {
        await GuildGetMineRewardData();
        await GuildMineGetMilepostData();
        await GuildMineGetTargetData();
    }

    // ---- the altar

    /// <summary>The altar's score; null until it has been loaded.</summary>
    public RespGuildMineScoeData? GetScoreData() => _scoreData;

    /// <summary>Whether a step of the altar is reached whose reward is still to be claimed.</summary>
    public bool HasAltarReward()
    {
        if (_scoreData is not { } data) return false;
        var steps = ScoreSteps;
        return steps.Where((step, i) => data.score >= step.score && data.GetStatusByIdx(steps.Length, i) == 0).Any();
    }

    /// <summary>Whether the player has anything that can be given to the altar.</summary>
    public bool HasScoreItem() => GetTplGuildMine()?.scoreItemList.Any(static id => moduleItem.GetItemCount(id) > 0) == true;

    /// <summary>The altar's current size; null if the building isn't an altar.</summary>
    public TplGuildMineAltarStage? GetGuildMineAltarCurrStageTpl(string buildId) =>
        moduleTpl.GetGuildMineAltarStageTpls(buildId) is not { Length: > 0 } stages ? null
        : _scoreData is not { score: > 0 and var score } ? stages[0]
        : Array.FindLast(stages, stage => stage.score <= score);

    public int GetGuildMineAltarStage(string buildId) => GetGuildMineAltarCurrStageTpl(buildId)?.stage ?? 0;

    public async Task<bool> GuildGetMineRewardData()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetMineRewardData()) is not { } data) return false;
        _scoreData = data;
        DispatchEvent(EVENT_SCORE_UPDATE);
        return true;
    }

    /// <param name="itemId">What to give; "" with a count of 0 for all suitable items that the player has.</param>
    public async Task<bool> GuildMineUpgradeScoreBuilding(string itemId, int count)
    {
        if (await moduleNet.SendAsync(new ReqGuildMineUpgradeScoreBuilding(itemId, count)) is not { } reply) return false;
        // Held things go in five times a second, so answers may overtake each other.
        if (_scoreData is { } data) data.score = Math.Max(data.score, reply.totalScore);
        ForgetLists();
        DispatchEvent(EVENT_SCORE_UPDATE);
        return true;
    }

    public Task<bool> GuildMineGetScoreReward(int rewardIdx) => ClaimSteps(new ReqGuildMineGetScoreReward(rewardIdx));

    public Task<bool> GuildMineGetAllScoreReward() => ClaimSteps(new ReqGuildMineGetAllScoreReward());

    Task<bool> ClaimSteps(Request<RespScoreRewardData> request) => this.Claim(request, reply =>
    {
        if (_scoreData is { } data)
        {
            data.rewardIdxs = reply.rewardIdxs;
            data.needCalculate = true;
        }
        return reply.rewards;
    }, EVENT_SCORE_UPDATE);

    // ---- other guilds

    /// <summary>Whether prizes are waiting that the player's guild has won in the rankings.</summary>
    public bool GetRankStatus() => _scoreData is { rankStatus: 1 } or { globalStatus: 1 };

    /// <summary>The prizes for places in the guild's group; null in a season without such prizes.</summary>
    public List<ActRankRewardList>? GetGuildMineGroupReward() => GetTplGuildMine()?.rankRewardId is not { Length: > 0 } id ? null :
    [
        .. from row in moduleTpl.GetGuildActivityRankRewardListByRewardId(id) ?? []
           where row.level == GuildMineAltarRules.PrizeLevel(moduleGuild.GetGuildLevel())
           select new ActRankRewardList
           {
               start = row.start, end = row.end, rewardIds = row.rewardIds, rewardTypes = row.rewardTypes, rewardNums = row.rewardNums,
               rankDesc = row.rankDesc, icon = [], chestDesc = ""
           }
    ];

    /// <summary>The guilds of the same group in the order of their places. Null without an answer.</summary>
    public async Task<RespGuildMineRankData[]?> GetGuildMineGroupRankData()
    {
        if (!_regetGroupInfo) return _groupData;
        if (await AskRanks(new ReqGuildMineGetGroupRankData()) is not { } rows) return null;
        _regetGroupInfo = false;
        return _groupData = rows;
    }

    /// <summary>The best guilds and the player's own in the order of their places, and a last row with the place -1.
    /// Null without an answer.</summary>
    public async Task<RespGuildMineRankData[]?> GetGuildMineGlobalRankData()
    {
        if (!_regetGlobalInfo) return _globalData;
        if (await AskRanks(new ReqGuildMineGetGlobalRankData()) is not { } rows) return null;
        _regetGlobalInfo = false;
        return _globalData = [.. rows, new() { rank = -1 }];
    }

    static async Task<RespGuildMineRankData[]?> AskRanks(Request<RespCommonGetData<RespGuildMineRankData>> request) =>
        await moduleNet.SendAsync(request) is { data: { } rows } ? [.. rows.OrderBy(static row => row.rank)] : null;

    public Task<bool> GuildMineGetGroupRankReward() => this.Claim(new ReqGuildMineGetGroupRankReward(), reply =>
    {
        _scoreData?.rankStatus = reply.rankStatus;
        return reply.rewards;
    }, EVENT_GUILDMINE_RANK_UPDATE);

    public Task<bool> GuildMineGetGlobalRankReward() => this.Claim(new ReqGuildMineGetGlobalRankReward(), reply =>
    {
        _scoreData?.globalStatus = reply.globalStatus;
        return reply.rewards;
    }, EVENT_GUILDMINE_RANK_UPDATE);

    // ---- the guild's members

    public List<GuildMinePlayerScoreData?> GetPlayerScoreList() => _playerScoreList;

    public async Task<bool> GuildMineGetPlayerScoreList()
    {
        if (!_regetInfo || moduleNet.IsWaiting<ReqGuildMineGetPlayerScoreList>()) return true;
        if (await moduleNet.SendAsync(new ReqGuildMineGetPlayerScoreList()) is not { } reply) return false;
        _playerScoreList.Clear();
        _playerScoreList.AddRange([.. (reply.list ?? []).OrderByDescending(static member => member.score), null]);
        _regetInfo = false;
        return true;
    }
}
