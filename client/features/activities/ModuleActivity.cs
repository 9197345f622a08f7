namespace Town;

/// <summary>When which event runs.</summary>
public sealed class ModuleActivity : ModuleBase
{
    public const string EVENT_ACTIVITY_UPDATE = nameof(EVENT_ACTIVITY_UPDATE), EVENT_GIFTSIGN_UPDATE = nameof(EVENT_GIFTSIGN_UPDATE),
        EVENT_REWARD_UPDATE = nameof(EVENT_REWARD_UPDATE), EVENT_MARATHON_START = nameof(EVENT_MARATHON_START);

    public const int RUNNING = 2, ENDED = 3; // and still shown, for its rewards

    const int PENDING = 1, OVER = 4;

    /// <summary>By schedule, in the order in which the server named them.</summary>
    readonly Dictionary<string, RespCommon.OperationScheduleData> _actiDict = [];

    public override void Init() => WatchState("updateOperationScheduleData", _OnUpdateOperationScheduleData);

    public override void ClearUserCache() => _actiDict.Clear();

    public override Task<bool> OnGameInit() => Load(["getOperationActivityList"], replies =>
    {
        foreach (var schedule in Json.Read<RespUpdateOperationScheduleData>(replies[0])?.list ?? []) _actiDict[schedule.scheduleId] = schedule;
        CountSales();
        DispatchEvent(EVENT_ACTIVITY_UPDATE);
    });

    /// <summary>What is left of a sale the payments must know before the shop opens.</summary>
    void CountSales()
    {
        if (GetPayPreferentialScheduleData() is not null) ZOZire.modulePayment.GetPayPreferentialData().Forget();
    }

    void _OnUpdateOperationScheduleData(JObject? body)
    {
        if (Json.Read<RespOprationData>(body)?.data is not { } schedule) return;
        if (schedule.status == OVER) _actiDict.Remove(schedule.scheduleId);
        else _actiDict[schedule.scheduleId] = schedule;
        if (schedule.actTpl?.logic == "PayPreferential") CountSales();
        DispatchEvent(EVENT_ACTIVITY_UPDATE);
    }

    static bool IsOldEnough(RespCommon.OperationScheduleData schedule) => schedule.actTpl is { } row && row.minLevel <= ZOZire.moduleUser.GetLevel();

    public static int MinReqLevel => ModuleTemplate.GetConfigValue("account.participateInActivitiesMinLevel", 0);

    public RespCommon.OperationScheduleData? GetOperationSchedeleDataByScheduleId(string scheduleId) => _actiDict.GetValueOrDefault(scheduleId);

    /// <summary>Events of a kind that run or still have rewards.</summary>
    List<RespCommon.OperationScheduleData> ShownOf(string logic) =>
        [.. _actiDict.Values.Where(schedule => schedule.actTpl?.logic == logic && schedule.status is RUNNING or ENDED && IsOldEnough(schedule))];

    public List<string> GetActivityScheduleIds(string logic) => [.. ShownOf(logic).Select(static schedule => schedule.scheduleId)];

    public List<RespCommon.OperationScheduleData> GetActivityScoreRankScheduleDataList() => ShownOf("ScoreRank");

    /// <summary>An event in which the player collects points: announced, running, or over with a reward that waits. "" when there is none.</summary>
    public string GetScoreActivityScheduleId(string logic) => _actiDict.Values
        .Where(schedule => schedule.actTpl?.logic == logic && schedule.actTpl.showLevel <= ZOZire.moduleUser.GetLevel() && (schedule.status is PENDING or RUNNING || schedule.status == ENDED && GetRewardStatus(schedule) != 0))
        .MinBy(static schedule => schedule.showEndTime)?.scheduleId ?? "";

    /// <summary>What waits after such an event: 0 nothing, 1 the reward for points, 2 that of the group, 3 that of all players.</summary>
    [Unbuilt] public int GetRewardStatus(RespCommon.OperationScheduleData schedule) => 0;

    /// <summary>The first event that takes place on a map.</summary>
    public RespCommon.OperationScheduleData? GetOperationSchedeleDataByMapID(int mapId) => _actiDict.Values.FirstOrDefault(schedule => schedule.actTpl?.GetMapId() == mapId);

    [Unbuilt] public RespCommon.OperationScheduleData? GetActivityGuildMineData(bool getMap) => null;

    /// <summary>The schedule of an event that runs now.</summary>
    public RespCommon.OperationScheduleData? GetOperationScheduleDataByActId(string actId) =>
        _actiDict.Values.FirstOrDefault(schedule => schedule.actId == actId && schedule.status == RUNNING && IsOldEnough(schedule));

    /// <summary>The same, also when it is only announced.</summary>
    public RespCommon.OperationScheduleData? GetOperationScheduleData(string activityId) =>
        _actiDict.Values.FirstOrDefault(schedule => schedule.actId == activityId && schedule.status is PENDING or RUNNING && IsOldEnough(schedule));

    /// <summary>Event maps that are announced.</summary>
    public List<int> GetNotOpenMapID() =>
        [.. _actiDict.Values.Where(static schedule => schedule.actTpl?.logic == "OperateMap" && schedule.startTime > TimeManager.Instance.GetServerTime()).Select(static schedule => schedule.actTpl!.GetMapId())];

    /// <summary>How long the main menu tells of a new event map, and how long it is silent from then on.</summary>
    public static int BUBBLE_SHOW_TIME => ModuleTemplate.GetConfigValue("account.ActivityBubbleShowTime", 10);
    public static int BUBBLE_INTERVAL => ModuleTemplate.GetConfigValue("account.ActivityBubbleInterval", 120);

    /// <summary>An event map that the player could enter and never has: one that has tasks for him, or the first that began. 0: none.</summary>
    public int GetAlertBubbleActivityMapId() =>
        ZOZire.moduleUser.GetLevel() < MinReqLevel ? 0 : FindOpenMap(static map => ZOZire.moduleTpl.GetMapTpl(map) is { bubbleDesc: not "" } && !IsEntered(map));

    /// <summary>The event map that is open. 0: none.</summary>
    /// <param name="needEnter">Only one that the player has been on.</param>
    public int GetOpenActivityMapID(bool needEnter) => FindOpenMap(map => !needEnter || IsEntered(map));

    /// <summary>Maps with tasks come first, then the one that began first.</summary>
    int FindOpenMap(Func<int, bool> fits)
    {
        int now = TimeManager.Instance.GetServerTime();
        return _actiDict.Values.Where(schedule => schedule.actTpl?.logic == "OperateMap" && schedule.startTime < now && now < schedule.endTime && IsOldEnough(schedule) && fits(schedule.actTpl.GetMapId()))
            .MinBy(static schedule => (TaskDataManager.Instance.GetMainTaskList(schedule.actTpl!.GetMapId()).Count == 0, schedule.startTime))?.actTpl!.GetMapId() ?? 0;
    }

    /// <summary>The player has been there.</summary>
    public static bool IsEntered(int map) => ZOZire.moduleMap.GetMapInfo(map) is { isEnter: QMConfig.COMMON_FUNC_STATUS_UNLOCK };

    [Unbuilt] public bool CheckScoreActivityReward(bool isClick, bool isUpdate) => false;

    [Unbuilt] public bool CheckScoreActivityStart() => false;

    [Unbuilt] public bool CheckActivityOpenStory() => false;

    [Unbuilt] public bool CheckShowPayPreferential() => false;

    [Unbuilt] public bool CheckActivityRewardShow() => false;

    public RespCommon.OperationScheduleData? GetActivityGiftSignScheduleData() => ShownOf("GiftSign").Find(static schedule => schedule.status == RUNNING);

    /// <summary>The event that runs now in which orders bring presents.</summary>
    public RespCommon.OperationScheduleData? GetActivityOrderScheduleData() =>
        ShownOf(QMConfig.LOGIC_ACTIVITY_ORDER).Find(static schedule => schedule.status == RUNNING && schedule.actTpl?.minLevel <= ZOZire.moduleUser.GetLevel());

    /// <summary>The discount that runs at the town market now.</summary>
    public RespCommon.OperationScheduleData? GetLimitTownMarketScheduleData() =>
        ShownOf(QMConfig.LOGIC_ACTIVITY_TOWNMARKET_LIMITDISCOUNT).Find(static schedule => schedule.status == RUNNING && schedule.actTpl?.minLevel <= ZOZire.moduleUser.GetLevel());

    /// <summary>The sale that runs now.</summary>
    public RespCommon.OperationScheduleData? GetPayPreferentialScheduleData() => ShownOf("PayPreferential").Find(static schedule => schedule.status == RUNNING);

    /// <summary>Something of it can still be bought.</summary>
    public bool HasAvailablePayPreferential() =>
        GetPayPreferentialScheduleData() is { scheduleId: var sale, actTpl.para1: { } packs }
        && ZOZire.moduleTpl.GetPayPreferentialTplsByLibId(packs)?.Exists(pack => ZOZire.modulePayment.GetLeftPayTimes(sale, pack.id) > 0) == true;
}
