/*
 * Holds what the server has said about the contest and keeps it current. The loads replace a cache
 * once a reply has come, the push handlers write changes into what is known, and both raise their
 * events after the state is written, so that listeners read the new values. A null _actData,
 * _globalRankInfo, _historyCache or _dictGoods means not loaded, which the guild handlers check
 * before they request it. The methods on rounds read _historyCache, whose keys count from 0, so
 * the current round is found under GetActIndex() - 1.
 */
using static Town.RespCommon;

namespace Town;

// What the server says about the contest and its past rounds.
public partial class ModuleGuildAct
{
    /// <summary>
    /// Pushes and task requests change this object in place, so whoever got it from GetActData sees
    /// those changes until a full load puts a new one here.
    /// </summary>
    RespGuildActData? _actData;
    RespGuildActGlobalRankInfo? _globalRankInfo;

    /// <summary>By round, counted from 0.</summary>
    readonly Dictionary<int, RespGuildActRewardData> _dictRewardStatus = [];
    Dictionary<int, RespGuildActHistory>? _historyCache;

    /// <summary>The guild's board: its places, who does what, what has been done, and from when on a place can be reserved again.</summary>
    readonly Dictionary<int, RespGuildActWaitTask> _dictWaitTask = [];
    readonly Dictionary<string, RespGuildActTasking> _dictTasking = [];
    readonly Dictionary<int, RespGuildActTaskLog> _dictTaskLog = [];
    readonly Dictionary<int, int> _dictRetain = [];

    /// <summary>Whether the board has come. News of single tasks may come before it.</summary>
    public bool HasBoard { get; private set; }

    /// <summary>How often the player has bought each good; null before the shop is loaded.</summary>
    Dictionary<string, int>? _dictGoods;

    TaskInfo? _lastTaskInfo;
    StageInfo? _stageWhenCache;
    /// <summary>
    /// The first stays true after a successful load of the board and keeps RequestActTaskData from
    /// loading again; the second is true while that load runs.
    /// </summary>
    bool _isPushingTask, _isRequestTask;

    async Task<bool> _GuildGetActivityData()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetActivityData()) is not { } reply) return false;
        _actData = reply;
        RememberDone();
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        DispatchEvent(EVENT_GUILD_ACT_SCORE_CHANGE);
        _RefreshJoinStatus();
        return true;
    }

    void RememberDone()
    {
        // With a target of 10, progress of 10 or 12 stores the task, while 9 leaves an older
        // _lastTaskInfo in place.
        if (_actData is { } record && record.GetTaskTpl() is { } task && record.curr >= task.targetNum)
            _lastTaskInfo = TaskInfo.FromActData(record);
    }

    async Task<bool> _GuildGetActivityRewardData()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetActivityRewardData()) is not { } reply) return false;
        _globalRankInfo = new() { globalRank = reply.globalRank, globalRankStatus = reply.globalRankStatus };
        // Cleared only after the reply has come, so a failed load keeps the old rewards. The new
        // ones must be in before HasScoreReward looks up the round.
        _dictRewardStatus.Clear();
        Merge(_dictRewardStatus, reply.data, static record => record.times);
        // Reading the line turns the noted index negative. In round 3 a noted 3, or none, still
        // adds the line on this load, while -3 keeps it away.
        if (HasScoreReward() && !_HasPushedChatMessage(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SCORE_REWARD))
        {
            _SetLastChatPushIndex(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SCORE_REWARD, GetActIndex());
            moduleGuild.AddTempSysMsg(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SCORE_REWARD);
        }
        DispatchEvent(EVENT_GUILD_ACT_REWARD_CHANGE);
        return true;
    }

    async Task<bool> _GuildGetActivityTaskData()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetActivityTaskData()) is not { } reply) return false;
        _dictWaitTask.Clear();
        _dictTasking.Clear();
        _dictTaskLog.Clear();
        _dictRetain.Clear();
        // Set here and not in Merge, so a push alone can't turn it on. An empty list gives false,
        // though the load itself returns true.
        HasBoard = reply.taskList is { Length: > 0 };
        Merge(reply);
        return true;
    }

    void Merge(RespGuildGetActivityTaskData news)
    {
        // News replaces whole records by key and removes none. A record with an empty taskId
        // counts as no task in HasWaitTask and GetRecvTasks.
        Merge(_dictWaitTask, news.taskList, static task => task.index);
        Merge(_dictTasking, news.taskings, static task => task.playerId);
        Merge(_dictTaskLog, news.taskLogs, static task => task.index);
        foreach (var place in news.retainList ?? []) _dictRetain[place.index] = place.time;
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
    }

    static void Merge<TKey, T>(Dictionary<TKey, T> known, T[]? news, Func<T, TKey> keyOf) where TKey : notnull
    {
        foreach (var record in news ?? []) known[keyOf(record)] = record;
    }

    async Task<bool> _GuildGetShopData()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetShopData()) is not { } reply) return false;
        // Made even when the reply lists no goods, so that _OnGuildOpenChange takes the shop as
        // loaded.
        _dictGoods = [];
        foreach (var goods in reply.data ?? []) _dictGoods[goods.goodsId] = goods.buyTimes;
        DispatchEvent(EVENT_GUILD_ACT_SHOP_CHANGE);
        return true;
    }

    // ---- pushes: only what has changed comes along

    void _OnGuildUpdateActivityData(JObject? body)
    {
        // Until the full record is loaded, pushes are dropped, as there is nothing to merge into.
        // In the news null means unchanged, whereas 0 or "" is a value and is taken over.
        if (_actData is not { } record || Json.Read<RespGuildUpdateActivityData>(body) is not { } news) return;
        record.taskId = news.taskId ?? record.taskId;
        record.logicTaskId = news.logicTaskId ?? record.logicTaskId;
        record.time = news.time ?? record.time;
        record.curr = news.curr ?? record.curr;
        record.score = news.score ?? record.score;
        record.getTaskNum = news.getTaskNum ?? record.getTaskNum;
        record.buyTaskNum = news.buyTaskNum ?? record.buyTaskNum;
        record.status = news.status ?? record.status;
        record.guildStatus = news.guildStatus ?? record.guildStatus;
        // Has to follow the merge, because the target comes from the task that the record now
        // names.
        if (news.curr is not null) RememberDone();
        // True if at least one of these fields came along. A push with nothing but a score raises
        // the score event and no task event.
        if (news is not { taskId: null, logicTaskId: null, time: null, curr: null, getTaskNum: null, buyTaskNum: null })
            DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        if (news.score is not null) DispatchEvent(EVENT_GUILD_ACT_SCORE_CHANGE);
        if (news is not { status: null, guildStatus: null }) _RefreshJoinStatus();
    }

    void _OnGuildUpdateActivityRewardData(JObject? body)
    {
        if (Json.Read<RespGuildGetActivityRewardData>(body) is not { } news) return;
        if (_globalRankInfo is { } own)
        {
            // The raw body tells whether the field was sent. A missing one would read as the
            // default in news and overwrite the known rank.
            if (body!["globalRank"] is not null) own.globalRank = news.globalRank;
            if (body["globalRankStatus"] is not null) own.globalRankStatus = news.globalRankStatus;
        }
        Merge(_dictRewardStatus, news.data, static record => record.times);
        DispatchEvent(EVENT_GUILD_ACT_REWARD_CHANGE);
    }

    void _OnGuildUpdateActivityTaskData(JObject? body)
    {
        if (Json.Read<RespGuildGetActivityTaskData>(body) is { } news) Merge(news);
    }

    // ---- the guild changes

    void _OnGuildBaseUpdate()
    {
        if (!moduleGuild.IsJoined()) ForgetGuild();
        else
        {
            if (GetSeasonStatus() != SeasonStatus.NotOpen)
            {
                if (_actData is null) LoadRound().Forget();
                // With index 0 there is no current round, as its key would be -1, so no history is
                // requested.
                if (_historyCache is null && GetActIndex() > 0) GuildGetAllActivityData().Forget();
                if (GetSeasonStatus() == SeasonStatus.Active) AnnounceRound();
            }
            if (IsGetRewardTime() && _globalRankInfo is null) _GuildGetActivityRewardData().Forget();
        }
        _RefreshJoinStatus();
    }

    void _OnGuildOpenChange()
    {
        if (moduleGuild.IsOpened() && _dictGoods is null) _GuildGetShopData().Forget();
    }

    // ---- rounds of this season

    [ForScripts] public Dictionary<int, RespGuildActHistory>? GetHistoryCache() => _historyCache;

    public StageInfo? GetStageInfoWhenCache() => _stageWhenCache;

    /// <summary>Returns the rounds of the season by number, from 0. They are loaded again when another stage has begun.</summary>
    public Task<Dictionary<int, RespGuildActHistory>?> GetRounds() =>
        _stageWhenCache?.IsCurrentStage() == true ? Task.FromResult(_historyCache) : GuildGetAllActivityData();

    /// <summary>How many rounds are over.</summary>
    public int FinishedRounds => GetActIndex() - (GetSeasonStatus() == SeasonStatus.Active ? 1 : 0);

    /// <summary>The league in which the guild competes in the current round. The guild's own may have changed with its end.</summary>
    public int RoundLevel => _historyCache?.GetValueOrDefault(GetActIndex() - 1)?.level ?? moduleGuild.GetGuildLevel();

    /// <summary>Writes a score of the season, which the server counts in ten-thousandths.</summary>
    public static string Points(long score) => UtilsFunc.Number(score / 10000.0, "#,0.00");

    /// <param name="times">The round, from 0; below 0: the current one.</param>
    async Task<RespGuildActHistory?> _GetActRecord(int times)
    {
        if (_historyCache is null) await GuildGetAllActivityData();
        // In round 3 a negative number leads to key 2. A missing round gives null, for which the
        // callers put in 0 or the guild's present league.
        return _historyCache?.GetValueOrDefault(times >= 0 ? times : GetActIndex() - 1);
    }

    public async Task<int> GetGuildScore()
    {
        int score = (await _GetActRecord(-1))?.score ?? 0;
        // The higher of history and group ranking counts: 120000 and 150000 give 150000, or 15
        // points. A ranking from another stage is left out.
        if (stageWhenGroupRank?.IsCurrentStage() == true)
            score = Math.Max(score, Array.Find(lastShowGroupRank ?? [], static row => row.guildId == moduleGuild.GetGuildId())?.score ?? 0);
        if (lastShowGuildScore < 0) lastShowGuildScore = score;
        return score;
    }

    public async Task<int> GetGuildRank() => (await _GetActRecord(-1))?.rank ?? 0;

    public async Task<int> GetGuildJoinLevel(int times) => (await _GetActRecord(times))?.level ?? moduleGuild.GetGuildLevel();

    public async Task<TplGuildActivityLevel?> GetGuildJoinLevelTpl(int times) =>
        moduleGuild.IsJoined() ? moduleTpl.GetGuildActivityLevelTpl(await GetGuildJoinLevel(times)) : null;

    /// <summary>Members who take part in the current round; at least 1.</summary>
    public async Task<int> GetPlayerNum()
    {
        int round = GetActIndex();
        // A cache from an earlier stage of the same round will do here, whereas GetRounds would
        // load again. The round is read before the await, so check and lookup use the same one.
        var known = _stageWhenCache is { } then && then.IsCurrentSeason() && then.actIndex == round
            ? _historyCache
            : await GuildGetAllActivityData();
        return Math.Max(1, known?.GetValueOrDefault(round - 1)?.playerNum ?? 1);
    }
}
