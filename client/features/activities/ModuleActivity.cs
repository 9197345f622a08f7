namespace Town;

/// <summary>When which event runs.</summary>
public sealed class ModuleActivity : ModuleBase
{
    public const string EVENT_ACTIVITY_UPDATE = nameof(EVENT_ACTIVITY_UPDATE), EVENT_GIFTSIGN_UPDATE = nameof(EVENT_GIFTSIGN_UPDATE);

    const int PENDING = 1, RUNNING = 2, OVER = 4;

    /// <summary>By schedule, in the order in which the server named them.</summary>
    readonly Dictionary<string, RespCommon.OperationScheduleData> _actiDict = [];

    public override void Init() => WatchState("updateOperationScheduleData", _OnUpdateOperationScheduleData);

    public override void ClearUserCache() => _actiDict.Clear();

    public override Task<bool> OnGameInit() => Load(["getOperationActivityList"], replies =>
    {
        foreach (var schedule in Json.Read<RespUpdateOperationScheduleData>(replies[0])?.list ?? []) _actiDict[schedule.scheduleId] = schedule;
        DispatchEvent(EVENT_ACTIVITY_UPDATE);
    });

    void _OnUpdateOperationScheduleData(JObject? body)
    {
        if (Json.Read<RespOprationData>(body)?.data is not { } schedule) return;
        if (schedule.status == OVER) _actiDict.Remove(schedule.scheduleId);
        else _actiDict[schedule.scheduleId] = schedule;
        DispatchEvent(EVENT_ACTIVITY_UPDATE);
    }

    static bool IsOldEnough(RespCommon.OperationScheduleData schedule) => schedule.actTpl is { } row && row.minLevel <= ZOZire.moduleUser.GetLevel();

    /// <summary>The first event that takes place on a map.</summary>
    public RespCommon.OperationScheduleData? GetOperationSchedeleDataByMapID(int mapId) => _actiDict.Values.FirstOrDefault(schedule => schedule.actTpl?.GetMapId() == mapId);

    public RespCommon.OperationScheduleData? GetActivityGuildMineData(bool getMap) => null;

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

    /// <summary>An event map that the player could enter and never has; the first that began. 0: none.</summary>
    public int GetAlertBubbleActivityMapId()
    {
        int now = TimeManager.Instance.GetServerTime();
        if (ZOZire.moduleUser.GetLevel() < ModuleTemplate.GetConfigValue("account.participateInActivitiesMinLevel", 0)) return 0;
        return _actiDict.Values.Where(schedule => schedule.actTpl?.logic == "OperateMap" && schedule.startTime < now && now < schedule.endTime && IsOldEnough(schedule) && IsNewMap(schedule.actTpl.GetMapId()))
            .MinBy(static schedule => schedule.startTime)?.actTpl!.GetMapId() ?? 0;

        static bool IsNewMap(int map) => ZOZire.moduleTpl.GetMapTpl(map) is { bubbleDesc: not "" } && ZOZire.moduleMap.GetMapInfo(map) is not { isEnter: QMConfig.COMMON_FUNC_STATUS_UNLOCK };
    }

    public bool CheckScoreActivityReward(bool isClick, bool isUpdate) => false;

    public bool CheckScoreActivityStart() => false;

    public bool CheckActivityOpenStory() => false;

    public bool CheckShowPayPreferential() => false;

    public bool CheckActivityRewardShow() => false;

    public RespCommon.OperationScheduleData? GetActivityGiftSignScheduleData() => null;
}
