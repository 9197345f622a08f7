namespace Town;

/// <summary>The events: when they run, what can be won in them, and when they open a window or tell a story by themselves.</summary>
public sealed partial class ModuleActivity : ModuleBase
{
    public const string EVENT_ACTIVITY_UPDATE = nameof(EVENT_ACTIVITY_UPDATE), EVENT_ACTIVITY_CHECK = nameof(EVENT_ACTIVITY_CHECK),
        EVENT_GIFTSIGN_UPDATE = nameof(EVENT_GIFTSIGN_UPDATE), EVENT_SCORE_UPDATE = nameof(EVENT_SCORE_UPDATE),
        EVENT_REWARD_UPDATE = nameof(EVENT_REWARD_UPDATE), EVENT_MARATHON_START = nameof(EVENT_MARATHON_START);

    [ForScripts]
    public const int PENDING = ActivityState.PENDING, RUNNING = ActivityState.RUNNING, ENDED = ActivityState.ENDED;

    /// <summary>Whether the player has looked at the list of events since it last changed.</summary>
    bool _isCheck = true;

    /// <summary>The events that the hub shows, as they were last asked for.</summary>
    List<RespCommon.OperationScheduleData>? _actiList;

    /// <summary>The events by schedule, in the order in which the server named them.</summary>
    OrderedDictionary<string, RespCommon.OperationScheduleData> _actiDict = [];

    /// <summary>Kinds of events that began, and may have a story to tell.</summary>
    readonly List<string> _openActivityLogicList = [];

    /// <summary>Whether the window with the chests of a contest is open.</summary>
    public bool isOpenScoreRewardView;

    /// <summary>Whether rewards of a contest are being handed over. Its windows can neither be closed nor changed meanwhile.</summary>
    public bool isPlayRewardStory;

    public override void Init()
    {
        WatchState<RespOprationData>(_OnUpdateOperationScheduleData);
        WatchState<RespCommon.UpdateOperationActivityScore>(_OnUpdateOperationActivityScore);
    }

    public override void ClearUserCache()
    {
        _actiDict.Clear();
        _personalScoreDict.Clear();
        _openActivityLogicList.Clear();
        _actScoreList.Clear();
        isGetRankData.Clear();
        isPlayRewardStory = isOpenScoreRewardView = false;
    }

    public override Task<bool> OnGameInit() => Load(
        For(new ReqGetOperationActivityList(), reply => { foreach (var schedule in reply?.list ?? []) Keep(schedule); }),
        For(new ReqGetOperationActivityScoreRewardInfo(), reply =>
        {
            StoreScores(reply);
            if (_actiDict.Count > 0) Begin().Forget();
        }));

    /// <summary>Whether a push is about an event with a map of its own. Modules that keep data for such a map then reload it.</summary>
    public static bool AnnouncesMap(RespOprationData news) =>
        news.data?.actTpl is { logic: QMConfig.LOGIC_ACTIVITY_OPERATEMAP } row && row.GetMapId() > 0;

    void Keep(RespCommon.OperationScheduleData schedule)
    {
        _actiDict[schedule.scheduleId] = schedule;
        if (schedule.actTpl is null && schedule.status != ActivityState.OVER) Log.Error($"调度数据存在，但是活动模板数据为空， 调度id: {schedule.scheduleId}");
    }

    /// <summary>Loads what some events need besides their schedule, and only then announces the events.</summary>
    async Task Begin()
    {
        foreach (var schedule in _actiDict.Values.Where(static schedule => schedule.status == ActivityState.RUNNING).ToArray())
            switch (schedule.actTpl?.logic)
            {
                case QMConfig.LOGIC_ACTIVITY_MARATHON: await moduleMarathon.UpdateMarathon(schedule.scheduleId); break;
                case QMConfig.LOGIC_ACTIVITY_PAYPREFERENTIAL: await modulePayment.GetPayPreferentialData(); break;
                case QMConfig.LOGIC_ACTIVITY_GUILDMINE: _openActivityLogicList.Add(QMConfig.LOGIC_ACTIVITY_GUILDMINE); break;
            }
        SetCheck(false);
        DispatchEvent(EVENT_ACTIVITY_UPDATE);
    }

    void _OnUpdateOperationScheduleData(JObject? body)
    {
        if (Json.Read<RespOprationData>(body)?.data is not { } pushed) return;
        bool isHandled = false;
        if (!_actiDict.TryGetValue(pushed.scheduleId, out var schedule))
        {
            Keep(schedule = pushed);
            React(schedule, isNew: true);
        }
        else
        {
            if (schedule.status != pushed.status)
            {
                schedule.status = pushed.status;
                isHandled = React(schedule, isNew: false);
            }
            Merge(schedule, pushed);
        }
        _actScoreList.Remove(schedule.scheduleId);
        SetCheck(false);
        if (schedule.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_PAYPREFERENTIAL && schedule.status != ActivityState.OVER)
        {
            modulePayment.GetPayPreferentialData().Forget();
            if (HasLevelFor(schedule) && IsTownFree) Announce(() => AutoShowPayPreferential(schedule.scheduleId));
        }
        if (schedule.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_GIFTSIGN) DispatchEvent(EVENT_GIFTSIGN_UPDATE);
        if (!isHandled && IsTownFree) Announce(CheckActivityRewardShow);
        if (pushed.status == ActivityState.OVER) _actiDict.Remove(pushed.scheduleId);
        DispatchEvent(EVENT_ACTIVITY_UPDATE);
    }

    /// <summary>Tells other modules and the player of an event's new status.</summary>
    /// <returns>Whether the marathon had its turn, so that nothing else should be announced now.</returns>
    bool React(RespCommon.OperationScheduleData schedule, bool isNew)
    {
        string? logic = schedule.actTpl?.logic;
        bool isMarathon = logic == QMConfig.LOGIC_ACTIVITY_MARATHON && schedule.status is ActivityState.RUNNING or ActivityState.ENDED;
        switch (schedule.status)
        {
            case ActivityState.RUNNING when isMarathon:
                TellWhenFree(CheckScoreActivityStart);
                DispatchEvent(EVENT_MARATHON_START);
                break;
            case ActivityState.RUNNING when logic == QMConfig.LOGIC_ACTIVITY_GUILDMINE:
                _openActivityLogicList.Add(logic);
                TellWhenFree(CheckActivityOpenStory);
                break;
            case ActivityState.ENDED:
                LeadToRewards(schedule, isMarathon).Forget();
                break;
        }
        ZOZire.Tell(module => module.OnEventChanged(schedule, isNew));
        CheckScheduleEndStory(schedule).Forget();
        return isMarathon && !isNew;
    }

    /// <summary>Loads the final places, which are only known after the end, and leads to the rewards of the marathon.</summary>
    async Task LeadToRewards(RespCommon.OperationScheduleData schedule, bool isMarathon)
    {
        ForgetRanks(schedule.scheduleId);
        await RequestScores();
        if (isMarathon) GUIManager.Instance.WhenFree(() => CheckScoreActivityReward(isClick: false, isUpdate: true)).Forget();
    }

    /// <summary>Takes over what has changed in a schedule. -1 and null mean that a value is unchanged.</summary>
    static void Merge(RespCommon.OperationScheduleData schedule, RespCommon.OperationScheduleData pushed)
    {
        Update(ref schedule.preStartTime, pushed.preStartTime);
        Update(ref schedule.startTime, pushed.startTime);
        Update(ref schedule.endTime, pushed.endTime);
        Update(ref schedule.showEndTime, pushed.showEndTime);
        Update(ref schedule.order, pushed.order);
        Update(ref schedule.isDailyRefresh, pushed.isDailyRefresh);
        schedule.actTpl = pushed.actTpl ?? schedule.actTpl;
        schedule.actScoreRewardTpl = pushed.actScoreRewardTpl ?? schedule.actScoreRewardTpl;
        schedule.actGroupRankRewardTpl = pushed.actGroupRankRewardTpl ?? schedule.actGroupRankRewardTpl;
        schedule.actGlobalRankRewardTpl = pushed.actGlobalRankRewardTpl ?? schedule.actGlobalRankRewardTpl;

        static void Update(ref int own, int given) => own = given == -1 ? own : given;
    }
}
