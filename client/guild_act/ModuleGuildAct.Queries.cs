using static Town.RespCommon;

namespace Town;

// What windows and buildings ask: tasks, the board, rewards and the shop.
public partial class ModuleGuildAct
{
    // ---- the player's task

    [ForScripts] public RespGuildActData? GetActData() => _actData;

    /// <summary>The row of a task. A random task stands for another one, which the player does for the random one's score.</summary>
    public TplGuildActivityTask? GetTaskTpl(string taskId, string logicTaskId)
    {
        if (string.IsNullOrEmpty(taskId) || moduleTpl.GetGuildActivityTaskTpl(taskId) is not { } task) return null;
        if (!task.IsRandomTask() || string.IsNullOrEmpty(logicTaskId)) return task;
        return moduleTpl.GetGuildActivityTaskTpl(logicTaskId)?.InPlaceOf(task) ?? task;
    }

    public bool HasReceivedTask() =>
        GetSeasonStatus() == SeasonStatus.Active && _actData is { logicTaskId: not "" } record && Now < record.time;

    public int GetTaskRecvCount() => _actData?.getTaskNum ?? 0;

    public int GetTaskMaxCount() => _actData is { } record ? (GetGuildLevelTpl()?.getTaskNum ?? 0) + record.buyTaskNum : 0;

    public bool HasRecvCount() => GetTaskRecvCount() < GetTaskMaxCount();

    public bool CanStartTask() => HasRecvCount() && !HasReceivedTask();

    /// <summary>Whether the player can reserve the next task, as they work on another one now.</summary>
    public bool CanReserveTask() => moduleGuild.CanRetainTask() && HasRecvCount() && HasReceivedTask();

    public bool CanBuyTask() => _actData is { } record && GetActTpl() is { } season && record.buyTaskNum < season.buyTaskNum;

    /// <summary>Whether the player's task is done and can be handed in.</summary>
    public bool HasTaskReward() =>
        GetSeasonStatus() == SeasonStatus.Active && _actData is { } record && record.GetTaskTpl() is { } task
        && record.curr >= task.targetNum;

    public TplGuildActivityLevel? GetGuildLevelTpl() =>
        moduleGuild.IsJoined() ? moduleTpl.GetGuildActivityLevelTpl(moduleGuild.GetGuildLevel()) : null;

    public TaskInfo? GetLastTaskInfo() => moduleGuild.IsJoined() && GetSeasonStatus() == SeasonStatus.Active ? _lastTaskInfo : null;

    /// <summary>The task that the player works on, or has just done.</summary>
    public RespGuildActData? GetActDataForHUD() =>
        GetSeasonStatus() != SeasonStatus.Active ? null
        : _actData is { } record && record.GetTaskTpl() is not null ? record
        : _lastTaskInfo?.ToActData();

    /// <summary>Notes that the player has seen the finished task. The second time it is forgotten.</summary>
    public void ResetTaskHud()
    {
        if (_lastTaskInfo is not { } done) return;
        if (done.valid) done.valid = false;
        else
        {
            _lastTaskInfo = null;
            DispatchEvent(EVENT_GUILD_ACT_HUD_CHANGE);
        }
    }

    // ---- the guild's board

    public List<RespGuildActWaitTask> GetWaitTasks() => [.. _dictWaitTask.Values.OrderBy(static task => task.index)];

    public bool HasWaitTask(int index) => _dictWaitTask.GetValueOrDefault(index) is { taskId: not "" };

    public string GetReservedTaskId() =>
        _dictWaitTask.Values.FirstOrDefault(static task => task.status == QMConfig.GUILD_ACT_TASK_STATUS_RETAIN
            && task.retainPlayerId == moduleUser.userId)?.taskId
        ?? "";

    public int GetReserveCd(int index) => _dictRetain.GetValueOrDefault(index);

    public bool CanReserveIndex(int index) => Now >= GetReserveCd(index);

    /// <summary>The tasks that members work on, the player's first.</summary>
    public List<RespGuildActTasking> GetRecvTasks() =>
    [
        .. _dictTasking.Values.Where(static task => task.taskId != "" && task.logicTaskId != "" && (task.time < 1 || task.time >= Now))
            .OrderByDescending(static task => task.playerId == moduleUser.userId).ThenByDescending(static task => task.time)
            .ThenBy(static task => task.playerId, StringComparer.Ordinal)
    ];

    /// <summary>What members have done, the newest first. The task that the player works on comes before everything else.</summary>
    public List<RespGuildActTaskLog> GetTaskLogs()
    {
        List<RespGuildActTaskLog> logs = [.. _dictTaskLog.Values.OrderByDescending(static entry => entry.index)];
        if (GetRecvTasks().Find(static task => task.playerId == moduleUser.userId) is { } own)
            logs.Insert(0, new() { index = -1, taskId = own.taskId, logicTaskId = own.logicTaskId });
        return logs;
    }

    // ---- what a finished round brings

    RespGuildActRewardData? RoundRewards => _dictRewardStatus.GetValueOrDefault(GetActIndex() - 1);

    public bool HasScoreReward() => RoundRewards is { score: >= 1, status: QMConfig.GUILD_ACT_REWARD_STATUS_VALID };

    public bool HasGroupReward() => RoundRewards is { rankStatus: QMConfig.GUILD_ACT_REWARD_STATUS_VALID };

    public bool HasGlobalReward() => _globalRankInfo is { globalRank: > 0, globalRankStatus: QMConfig.GUILD_ACT_REWARD_STATUS_VALID };

    public bool IsRewardValid() =>
        moduleGuild.IsJoined() && IsGetRewardTime() && (HasScoreReward() || HasGroupReward() || HasGlobalReward());

    public TplGuildActivityScoreReward[]? GetScoreRewardTpls() =>
        GetActTpl() is { } season ? moduleTpl.GetGuildActivityScoreRewardTpl(season.scoreRewardId) : null;

    public int GetScoreRewardCount(int score, int playerNum, int guildLevel) =>
        GuildContest.TiersReached(GetScoreRewardTpls() ?? [], score, playerNum, guildLevel);

    // ---- the shop

    public bool IsShopOpened() => GetSeasonStatus() != SeasonStatus.NotOpen && moduleGuild.IsOpened();

    /// <summary>How many coins the player has at home, also while they are in the guild mine.</summary>
    public int GetActCoin() => moduleItem.CountInMainBag(CoinItemId);

    /// <summary>How many coins the player can hold.</summary>
    public int GetMaxCoin() => moduleTpl.GetItemTpl(CoinItemId)?.maxStack ?? 0;

    public int GetGoodsBuyCount(string goodsId) => _dictGoods?.GetValueOrDefault(goodsId) ?? 0;

    /// <summary>How many of a good are left for the player; -1 for any number.</summary>
    public int GetRemainCount(TplGuildGoods goods) => goods.count < 0 ? -1 : Math.Max(0, goods.count - GetGoodsBuyCount(goods.id));

    /// <summary>Whether there is anything that the player can buy now.</summary>
    public bool IsGoodsAvaiable() =>
        IsShopOpened() && GetActTpl() is { } season && moduleTpl.GetGuildGoodsByLibId(season.goodsLibId)?.Any(CanBuy) == true;

    bool CanBuy(TplGuildGoods goods) =>
        moduleGuild.GetGuildLevel() >= goods.guildLevel && moduleUser.GetLevel() >= goods.level && GetActCoin() >= goods.cost
        && GetRemainCount(goods) != 0
        && (goods.buildId == "" || moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), goods.buildId));
}
