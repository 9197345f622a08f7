using static Town.RespCommon;

namespace Town;

/// <summary>The guild contest (a regatta): the season, its rounds, and what the player and the guild do in them.
/// Each topic has a file.</summary>
public sealed partial class ModuleGuildAct : ModuleBase
{
    public const string
        EVENT_GUILD_ACT_HUD_CHANGE = nameof(EVENT_GUILD_ACT_HUD_CHANGE), // what buildings and the menu show
        EVENT_GUILD_ACT_PROG_CHANGE = nameof(EVENT_GUILD_ACT_PROG_CHANGE), // another round or stage
        EVENT_GUILD_ACT_JOIN_CHANGE = nameof(EVENT_GUILD_ACT_JOIN_CHANGE),
        EVENT_GUILD_ACT_TASK_CHANGE = nameof(EVENT_GUILD_ACT_TASK_CHANGE),
        EVENT_GUILD_ACT_SHOP_CHANGE = nameof(EVENT_GUILD_ACT_SHOP_CHANGE),
        EVENT_GUILD_ACT_SCORE_CHANGE = nameof(EVENT_GUILD_ACT_SCORE_CHANGE),
        EVENT_GUILD_ACT_REWARD_CHANGE = nameof(EVENT_GUILD_ACT_REWARD_CHANGE);

    public const int MAX_GUILD_LEVEL = GuildContest.TOP_LEVEL;

    public enum SeasonStatus { NotOpen, Active, Ranking, Settle, Truce }

    public enum JoinStatus { NoGuild, GuildNotJoin, SelfNotJoin, Joined }

    public enum RewardType { Score, GroupRank, GlobalRank }

    /// <summary>A stage of a round of a season.</summary>
    public sealed record StageInfo(string scheduleId, int actIndex, SeasonStatus status)
    {
        public bool IsCurrentSeason() => moduleGuildAct.GetScheduleInfo()?.scheduleId == scheduleId;

        public bool IsCurrentStage() => this == moduleGuildAct.GetCurrentStageInfo();
    }

    /// <summary>A task that the player has just done. It is remembered here, as the server's record goes on without it.</summary>
    public sealed class TaskInfo
    {
        public string taskId = "", logicTaskId = "";
        public int curr;

        /// <summary>Whether the player still has to see that it is done.</summary>
        public bool valid = true;

        public static TaskInfo FromActData(RespGuildActData task) =>
            new() { taskId = task.taskId, logicTaskId = task.logicTaskId, curr = task.curr };

        public TplGuildActivityTask? GetTaskTpl() => moduleGuildAct.GetTaskTpl(taskId, logicTaskId);

        public RespGuildActData ToActData() => new() { taskId = taskId, logicTaskId = logicTaskId, curr = curr };

        public RespGuildActTasking ToTaskingData() => new() { playerId = moduleUser.userId, taskId = taskId, logicTaskId = logicTaskId };
    }

    /// <summary>The race as the player saw it last, and in which stage that was.</summary>
    public RespGuildActGroupRankData[]? lastShowGroupRank;
    public StageInfo? stageWhenGroupRank;

    /// <summary>The guild's score as it was shown last; -1: never.</summary>
    public int lastShowGuildScore = -1;

    /// <summary>The task that the player is just taking from the board.</summary>
    public RespGuildActWaitTask? lastWaitTask;

    int _nextKeyTime, _seasonProg;

    /// <summary>The schedule of the season whose rounds and goods are known.</summary>
    string _season = "";
    OperationScheduleData? _scheduleInfo;
    JoinStatus _joinStatus;

    // ---- settings

    public static string CoinItemId => Settings.GuildGoodsItemId;

    public static int GuildActivityGroupTime => Settings.GuildActivityGroupTime;

    /// <inheritdoc cref="GameSettings.TaskIdsForIconShow"/>
    public static string[] IconTaskIds => Settings.TaskIdsForIconShow;

    public static string StoryIdForFirstOpen => Settings.GuildActStoryIdForFirstOpen;

    public static string StoryIdForGlobalRank => Settings.GuildActStoryIdForGlobalRank;

    // ---- life

    public override void Init()
    {
        WatchEvent(moduleGuild, ModuleGuild.EVENT_GUILD_PUSH_CANCEL, (_, _) => _isPushingTask = false);
        WatchEvent(moduleGuild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, (_, _) => _OnGuildBaseUpdate());
        WatchEvent(moduleGuild, ModuleGuild.EVENT_GUILD_OPEN_CHANGE, (_, _) => _OnGuildOpenChange());
        WatchEvent(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, (_, _) => _RefreshProgress());
        WatchEvent(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, (_, _) => _RefreshProgress());
        Watch<RespGuildUpdateActivityData>(_OnGuildUpdateActivityData);
        Watch<RespGuildGetActivityRewardData>(_OnGuildUpdateActivityRewardData);
        Watch<RespGuildGetActivityTaskData>(_OnGuildUpdateActivityTaskData);
    }

    public override void ClearUserCache()
    {
        ForgetGuild();
        _nextKeyTime = _seasonProg = 0;
        _season = "";
        _scheduleInfo = null;
        _joinStatus = JoinStatus.NoGuild;
        _lastTaskInfo = null;
        _dictGoods = null;
        _taskGetAllAct = null;
        _isRequestTask = false;
    }

    /// <summary>Forgets everything that the player shares with the guild.</summary>
    void ForgetGuild()
    {
        _actData = null;
        _globalRankInfo = null;
        lastWaitTask = null;
        lastShowGroupRank = null;
        stageWhenGroupRank = null;
        lastShowGuildScore = -1;
        ForgetHistory();
        _isPushingTask = HasBoard = false; // another guild has another board
        _dictRewardStatus.Clear();
        _dictWaitTask.Clear();
        _dictTasking.Clear();
        _dictTaskLog.Clear();
        _dictRetain.Clear();
    }

    void ForgetHistory() => (_historyCache, _stageWhenCache) = (null, null);

    public override void OnUpdate()
    {
        if (_nextKeyTime > 0 && Now >= _nextKeyTime) _RefreshProgress();
    }

    // ---- the season

    public OperationScheduleData? GetScheduleInfo() => _scheduleInfo;

    /// <summary>Whether there is a contest, even if it is only announced.</summary>
    public bool Exists => GetSeasonStatus() != SeasonStatus.NotOpen;

    /// <summary>The rules of the season.</summary>
    public TplGuildActivity? GetActTpl() => SeasonOf(_scheduleInfo);

    static TplGuildActivity? SeasonOf(OperationScheduleData? schedule) =>
        schedule?.actTpl?.seasonId is { } id ? moduleTpl.GetGuildActivityTpl(id) : null;

    public string GetActName() => _scheduleInfo?.actTpl is { } row ? UtilsFunc.I18n(row.nameId) : "";

    public SeasonStatus GetSeasonStatus() => (SeasonStatus)(_seasonProg % 10);

    /// <summary>The number of the round; 0 before the first.</summary>
    public int GetActIndex() => _seasonProg / 10;

    /// <summary>When the stage changes.</summary>
    public int GetNextKeyTime() => _nextKeyTime;

    public StageInfo? GetCurrentStageInfo() =>
        _scheduleInfo is { } schedule ? new(schedule.scheduleId, GetActIndex(), GetSeasonStatus()) : null;

    /// <summary>Whether guilds are being grouped for the next round. Players can't join or leave the contest meanwhile.</summary>
    public bool IsGroupTime() =>
        _scheduleInfo is { } schedule && GetActTpl() is { } season
        && GuildContest.IsGrouping(schedule.startTime, season, GuildActivityGroupTime, Now);

    /// <summary>Whether the prizes of the finished round can be claimed.</summary>
    public bool IsGetRewardTime() => GetSeasonStatus() is SeasonStatus.Settle or SeasonStatus.Truce && !IsGroupTime() && GetActIndex() > 0;

    /// <summary>Of several seasons the one that runs; else one that is over and still shown; else the next.</summary>
    static OperationScheduleData? _GetScheduleInfo() => moduleActivity.GetScoreActivitySchedules(QMConfig.LOGIC_ACTIVITY_GUILDACT)
        .MinBy(static schedule => schedule.status switch { ActivityState.RUNNING => 0, ActivityState.ENDED => 1, _ => 2 });

    void _RefreshProgress()
    {
        _scheduleInfo = _GetScheduleInfo();
        (int progress, _nextKeyTime) = GuildContest.At(_scheduleInfo, GetActTpl(), Now);
        if (progress == _seasonProg) return;
        _seasonProg = progress;
        _isPushingTask = HasBoard = false; // each round has a board of its own
        var status = GetSeasonStatus();
        Enter(status);
        if (status == SeasonStatus.Active && _season != _scheduleInfo!.scheduleId)
        {
            _season = _scheduleInfo.scheduleId;
            ForgetHistory();
            if (_dictGoods is not null) _GuildGetShopData().Forget();
        }
        else if (status is SeasonStatus.Settle or SeasonStatus.Truce)
        {
            _lastTaskInfo = null;
            DispatchEvent(EVENT_GUILD_ACT_PROG_CHANGE);
            return;
        }
        else if (status == SeasonStatus.NotOpen) DispatchEvent(EVENT_GUILD_ACT_SHOP_CHANGE);
        _globalRankInfo = null;
        _dictRewardStatus.Clear();
        DispatchEvent(EVENT_GUILD_ACT_REWARD_CHANGE);
        if (status != SeasonStatus.Active) _lastTaskInfo = null;
        DispatchEvent(EVENT_GUILD_ACT_PROG_CHANGE);
    }

    void Enter(SeasonStatus status)
    {
        DispatchEvent(EVENT_GUILD_ACT_HUD_CHANGE);
        if (!moduleGuild.IsJoined()) return;
        if (status != SeasonStatus.NotOpen)
        {
            LoadRound().Forget();
            if (GetActIndex() > 0) GuildGetAllActivityData().Forget();
        }
        if (status == SeasonStatus.Active) AnnounceRound();
        if (IsGetRewardTime()) _GuildGetActivityRewardData().Forget();
    }

    /// <summary>Loads the player's record, and the race as it stands at first.</summary>
    async Task LoadRound()
    {
        await _GuildGetActivityData();
        if (_joinStatus is JoinStatus.SelfNotJoin or JoinStatus.Joined && GetActIndex() > 0 && lastShowGroupRank is null)
            await GuildGetActivityGroupRankData();
    }

    /// <summary>Makes the chat say that a round has begun, until the player has read it.</summary>
    void AnnounceRound()
    {
        if (_HasPushedChatMessage(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_ACT)) return;
        _SetLastChatPushIndex(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_ACT, GetActIndex());
        moduleGuild.AddTempSysMsg(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_ACT);
        moduleGuild.AddTempSysMsg(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SHOP);
    }

    // ---- taking part

    public JoinStatus GetJoinStatus() => _joinStatus;

    /// <summary>Whether the player wants to take part whenever the guild does.</summary>
    public bool IsJoinAct() => moduleGuild.GetActSign() == 1;

    JoinStatus _GetJoinStatus() =>
        !moduleGuild.IsJoined() || _actData is not { } record ? JoinStatus.NoGuild
        : record.guildStatus == 0 ? JoinStatus.GuildNotJoin
        : record.status is QMConfig.GUILD_ACT_JOIN_STATUS_NOTJOIN or QMConfig.GUILD_ACT_JOIN_STATUS_EXIT ? JoinStatus.SelfNotJoin
        : JoinStatus.Joined;

    void _RefreshJoinStatus()
    {
        var status = _GetJoinStatus();
        if (status == _joinStatus) return;
        _joinStatus = status;
        if (status == JoinStatus.NoGuild)
        {
            _lastTaskInfo = null;
            DispatchEvent(EVENT_GUILD_ACT_HUD_CHANGE);
        }
        DispatchEvent(EVENT_GUILD_ACT_JOIN_CHANGE);
    }
}
