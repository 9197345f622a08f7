namespace Town;

/// <summary>The maze, an event in which one map leads to the next:
/// its run, the map that the player is on, goals, shop, and what is left afterwards.</summary>
public sealed partial class ModuleMaze : ModuleBase
{
    public const string EVENT_MAZE_STATUS_UPDATE = nameof(EVENT_MAZE_STATUS_UPDATE),
        EVENT_MAZE_SCORE_UPDATE = nameof(EVENT_MAZE_SCORE_UPDATE), EVENT_MAZE_TASK_UPDATE = nameof(EVENT_MAZE_TASK_UPDATE),
        EVENT_MAZE_GOODS_UPDATE = nameof(EVENT_MAZE_GOODS_UPDATE);

    string _scheduleId = "", _mapId = "";
    int _status, _score, _refreshTime;
    TplMaze? _tpl;

    /// <summary>The goods in the shop, one for each place; "" where they were bought.</summary>
    string[]? _goodsIds;
    RespCommon.MazeTaskData? _taskData;
    readonly List<RespCommon.ItemInfo> _exclusiveItems = [];

    /// <summary>Whether the current run is loading or loaded (a failure is tried again), and whether old runs are cleaned up.</summary>
    bool _isLoading, _isLoaded, _isClean;

    public override void Init()
    {
        Watch<RespCommon.MazeTaskData>(StoreTask);
        Watch<RespMazeGoodsData>(StoreGoods);
        WatchState<RespUpdateMazeExclusiveItemData>(StoreLeftovers);
        Watch<RespLeaveMap>(news => { if (IsMazeMap(news.from, isFirstMap: false)) LeaveMap(); });
        WatchEvent(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, (_, _) => _OnActivityUpdate().Forget());
        WatchEvent(moduleActivity, ModuleActivity.EVENT_SCORE_UPDATE, (_, _) => _CheckScore());
        WatchEvent(moduleActivity, ModuleActivity.EVENT_REWARD_UPDATE, (_, _) => _CheckStatus().Forget());
        WatchEvent(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, (_, _) => _CheckStatus().Forget());
    }

    public override void ClearUserCache()
    {
        _status = ActivityState.NONE;
        _score = 0;
        _scheduleId = "";
        _isClean = false;
        ForgetRun();
        _exclusiveItems.Clear();
    }

    void ForgetRun()
    {
        _mapId = "";
        _refreshTime = 0;
        _tpl = null;
        _goodsIds = null;
        _taskData = null;
        _isLoading = _isLoaded = false;
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetMazeExclusiveItemData(), StoreLeftovers);

    // ---- questions

    public string GetMapId() => _mapId;

    /// <summary>Whether a map is the one of the maze that the player is on, or, if asked for, its first one.</summary>
    public bool IsMazeMap(object? sceneId, bool isFirstMap) =>
        $"{sceneId}" is { Length: > 0 } id && id == (isFirstMap ? FIRST_MAP : _mapId);

    const string FIRST_MAP = "600";

    public bool IsMazeOpen() => _status == ActivityState.RUNNING;

    public int GetStatus() => _status;

    [ForScripts] public int GetScore() => _score;

    public string GetScheduleId() => _scheduleId;

    public TplMaze? GetMazeTpl() => _tpl;

    public string[]? GetGoodsIds() => _goodsIds;

    public int GetRefreshTime() => _refreshTime;

    public RespCommon.MazeTaskData? GetSubTaskData() => _taskData;

    public List<RespCommon.ItemInfo> GetExclusiveItems() => _exclusiveItems;

    public int GetTaskStatus() => _taskData?.mainStatus ?? 0;

    public string GetActName() => _scheduleId == "" ? "" : UtilsFunc.I18n(moduleActivity.GetActName(_scheduleId));

    public RespCommon.OperationScheduleData? GetScheduleInfo() =>
        _scheduleId == "" ? null : moduleActivity.GetOperationSchedeleDataByScheduleId(_scheduleId);

    public OperationActivityScoreRewardData? GetScoreInfo() => _scheduleId == "" ? null : moduleActivity.GetScoreInfo(_scheduleId);

    /// <inheritdoc cref="GameSettings.MazeGoodsCostItemId"/>
    public string CostItemId => Settings.MazeGoodsCostItemId;

    /// <inheritdoc cref="GameSettings.MazeGoodsRefreshCost"/>
    public int GoodsSpeedupCost => Settings.MazeGoodsRefreshCost;

    /// <summary>How far the player is with any goal: all before the current one are done, those after it not begun.</summary>
    public RespCommon.MazeTaskData? GetTaskData(string taskSubId)
    {
        if (_tpl is null) return null;
        if (_taskData is not { } now) return new() { taskMainId = _tpl.taskId, taskSubId = taskSubId };
        if (now.taskSubId == taskSubId) return now;
        string[] all = moduleTpl.GetTaskMazeTpl(_tpl.taskId)?.subTaskList ?? [];
        bool isOver = Array.IndexOf(all, taskSubId) < Array.IndexOf(all, now.taskSubId);
        return new()
        {
            taskMainId = now.taskMainId, mainStatus = now.mainStatus, taskSubId = taskSubId,
            status = isOver ? TaskState.OVER : 0, current = isOver ? moduleTpl.GetTaskMazeSubTpl(taskSubId)?.count ?? 0 : 0
        };
    }

    /// <summary>Groups the items that are left over from the maze by what they turn into.</summary>
    /// <returns>Whether any are left.</returns>
    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNum)
    {
        var rows = _exclusiveItems.Select(static item => (Item: item, Row: moduleTpl.GetMazeExclusiveItemTpl(item.itemId)))
            .Where(static one => one.Row is not null).ToLookup(static one => $"{one.Row!.rewardType}|{one.Row.rewardId}");
        dictFrom = rows.ToDictionary(static heap => heap.Key, static heap => heap.Select(static one => one.Item.itemId).ToList());
        dictNum = rows.ToDictionary(static heap => heap.Key,
            static heap => MazeRules.Whole(heap.Sum(static one => (decimal)one.Row!.rewardNum * one.Item.count)));
        return _exclusiveItems.Count > 0;
    }

    // ---- its run

    async Task _OnActivityUpdate()
    {
        if (GetScheduleInfo() is { status: ActivityState.ENDED } over)
            foreach (int kind in (int[])[QMConfig.ACTIVITY_RANK_TYPE_GROUP, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL])
                if (!moduleActivity.IsGetRankData(over.scheduleId, kind)) await moduleActivity.GetScoreRankDataList(over.scheduleId, kind);
        await _CheckStatus();
    }

    async Task _CheckStatus()
    {
        string run = moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MAZE), before = _scheduleId;
        if (run != "" && before != "" && run != before) ForgetRun(); // the next one begins with its own goals
        _scheduleId = run;
        if (moduleUser.GetLevel() < ModuleActivity.MinReqLevel) return;
        var schedule = GetScheduleInfo();
        int status = schedule?.status ?? ActivityState.NONE;
        if (status == ActivityState.RUNNING && moduleUser.GetLevel() >= schedule!.actTpl?.minLevel)
        {
            if (!_isLoaded && !_isLoading && !await LoadRun(schedule)) return;
            if (!IsStoryFinish(StoryIdActivityStart)) _EnsureStory(StoryIdActivityStart);
        }
        if (_scheduleId != run) return; // another run has begun meanwhile
        if (status == ActivityState.NONE && !_isClean) CleanUp(before);
        if (status == _status) return;
        _status = status;
        DispatchEvent(EVENT_MAZE_STATUS_UPDATE);
        if (status == ActivityState.NONE) CleanUp(before);
        else if (status == ActivityState.ENDED) _EnsureStory(StoryIdGuideGetReward);
    }

    /// <summary>Deletes what a run has left on the disk. It may have ended while the player was away.</summary>
    void CleanUp(string scheduleId)
    {
        _isClean = true;
        _CleanMapData();
        _CleanStoryStatus(scheduleId);
        ForgetRun();
    }

    async Task<bool> LoadRun(RespCommon.OperationScheduleData schedule)
    {
        _isLoading = true;
        _tpl = moduleTpl.GetMazeTpl(schedule.actTpl?.mazeId);
        bool[] answers = await Task.WhenAll(_GetMazeData(), _GetTaskMazeData());
        if (_scheduleId != schedule.scheduleId) return false;
        _isLoading = false;
        return _isLoaded = answers.All(static ok => ok);
    }

    void _CheckScore()
    {
        int score = GetScoreInfo()?.score ?? 0;
        if (score == _score) return;
        _score = score;
        DispatchEvent(EVENT_MAZE_SCORE_UPDATE);
    }

    public void SetRankDirty()
    {
        if (_scheduleId != "") moduleActivity.ForgetRanks(_scheduleId);
    }

    // ---- pushes

    void StoreTask(RespCommon.MazeTaskData? news)
    {
        if (news is null) return;
        if (_taskData is { } known
                && (known.taskMainId, known.mainStatus, known.taskSubId, known.status, known.current) == (news.taskMainId, news.mainStatus,
                    news.taskSubId, news.status, news.current))
            return;
        if (news.mainStatus > TaskState.DOING) news.status = TaskState.OVER;
        _taskData = news;
        if (news.mainStatus != TaskState.OVER) DispatchEvent(EVENT_MAZE_TASK_UPDATE);
        if (news.status != TaskState.DONE || AutoShowGoalPage(false) || MazeView.IsShow(MazeView.Tab.Goal)) return;
        // From the shop, the goals open as soon as the player has seen what they bought.
        _waiting.Add("goal",
            static () => moduleMaze._taskData is not { status: TaskState.DONE } || moduleMaze.AutoShowGoalPage(force: MazeView.IsShow()),
            AfterABreath);

        static async Task AfterABreath(Action tell)
        {
            await Delay(BREATH_MS);
            tell();
        }
    }

    void StoreGoods(RespMazeGoodsData? shop)
    {
        if (shop is null) return;
        _goodsIds = shop.goodsIds;
        _refreshTime = shop.refreshTime;
        DispatchEvent(EVENT_MAZE_GOODS_UPDATE, ALL_GOODS);
    }

    /// <summary>Sent instead of the number of a place when all goods are new.</summary>
    public const int ALL_GOODS = -1;

    void StoreLeftovers(RespCommonGetData<RespCommon.ItemInfo>? news)
    {
        _exclusiveItems.Clear();
        _exclusiveItems.AddRange(news?.data ?? []);
    }
}
