namespace Town;

// Which event runs, and for whom.
public sealed partial class ModuleActivity
{
    public static int MinReqLevel => Settings.ParticipateInActivitiesMinLevel;

    static bool HasLevelFor(RespCommon.OperationScheduleData schedule) =>
        schedule.actTpl is { } row && row.minLevel <= moduleUser.GetLevel();

    /// <summary>All events of a kind that the player may take part in.</summary>
    IEnumerable<RespCommon.OperationScheduleData> Of(string logic) =>
        _actiDict.Values.Where(schedule => schedule.actTpl?.logic == logic && HasLevelFor(schedule));

    RespCommon.OperationScheduleData? Running(string logic) =>
        Of(logic).FirstOrDefault(static schedule => schedule.status == ActivityState.RUNNING);

    public RespCommon.OperationScheduleData? GetOperationSchedeleDataByScheduleId(string scheduleId) =>
        _actiDict.GetValueOrDefault(scheduleId);

    /// <summary>An event by the id that other tables use for it.</summary>
    /// <param name="ignoreStatus">Whether to return it even when it isn't running for this player.</param>
    public RespCommon.OperationScheduleData? GetOperationScheduleDataByActId(string actId, bool ignoreStatus = false) =>
        _actiDict.Values.FirstOrDefault(schedule => schedule.actId == actId
            && (ignoreStatus || (schedule.status == ActivityState.RUNNING && HasLevelFor(schedule))));

    // ---- what the hub shows

    /// <summary>The events that are running, by their end, and after them those that are announced.</summary>
    /// <param name="includeNotShow">Whether to include those that have a place of their own elsewhere.</param>
    public List<RespCommon.OperationScheduleData> GetActivityInfoList(bool includeNotShow)
    {
        List<RespCommon.OperationScheduleData> list =
        [
            .. _actiDict.Values.Where(schedule => HasLevelFor(schedule) && schedule.status is ActivityState.PENDING or ActivityState.RUNNING
                    && (includeNotShow || schedule.actTpl!.notShow == 0))
                .OrderBy(static schedule => schedule.ShowOrder).ThenBy(static schedule => schedule.order)
        ];
        if (!includeNotShow) _actiList = list;
        return list;
    }

    public RespCommon.OperationScheduleData? GetOperationScheduleData(int index) =>
        index >= 0 ? _actiList?.ElementAtOrDefault(index) : null;

    public RespCommon.OperationScheduleData? GetOperationScheduleData(string actId) =>
        GetActivityInfoList(includeNotShow: false).Find(schedule => schedule.actId == actId);

    /// <summary>All events, from now on in the order that their tables ask for.</summary>
    [ForScripts] public OrderedDictionary<string, RespCommon.OperationScheduleData> GetUpdateOperationScheduleData() =>
        _actiDict = new(_actiDict.OrderBy(static entry => entry.Value.order));

    // ---- by kind

    /// <summary>Events of a kind that run or still have rewards.</summary>
    public List<string> GetActivityScheduleIds(string logic) =>
        [.. Of(logic).Where(static schedule => schedule.status is ActivityState.RUNNING or ActivityState.ENDED)
            .Select(static schedule => schedule.scheduleId)];

    /// <summary>Contests of a kind, even if they are only announced, the first to begin in front.</summary>
    public List<RespCommon.OperationScheduleData> GetScoreActivitySchedules(string logic) =>
        [.. _actiDict.Values.Where(schedule => IsSeen(schedule, logic)
                && schedule.status is ActivityState.PENDING or ActivityState.RUNNING or ActivityState.ENDED)
            .OrderBy(static schedule => schedule.startTime)];

    /// <summary>A contest in which the player collects points: announced, running, or over with a reward that waits.
    /// "" when there is none.</summary>
    public string GetScoreActivityScheduleId(string logic) =>
        _actiDict.Values.Where(schedule => IsSeen(schedule, logic)
                && (schedule.status is ActivityState.PENDING or ActivityState.RUNNING
                    || (schedule.status == ActivityState.ENDED && GetRewardStatus(schedule) != 0)))
            .MinBy(static schedule => schedule.showEndTime)?.scheduleId ?? "";

    static bool IsSeen(RespCommon.OperationScheduleData schedule, string logic) =>
        schedule.actTpl is { } row && row.logic == logic && row.showLevel <= moduleUser.GetLevel();

    public RespCommon.OperationScheduleData? GetActivityGiftSignScheduleData() => Running(QMConfig.LOGIC_ACTIVITY_GIFTSIGN);

    /// <summary>The event in which orders bring presents.</summary>
    public RespCommon.OperationScheduleData? GetActivityOrderScheduleData() => Running(QMConfig.LOGIC_ACTIVITY_ORDER);

    /// <summary>The discount at the town market.</summary>
    public RespCommon.OperationScheduleData? GetLimitTownMarketScheduleData() => Running(QMConfig.LOGIC_ACTIVITY_TOWNMARKET_LIMITDISCOUNT);

    /// <summary>The pass that belongs to an event.</summary>
    public RespCommon.OperationScheduleData? GetActivitySeasoncheduleData() =>
        Of(QMConfig.LOGIC_ACTIVITY_SEASONPASS)
            .FirstOrDefault(static schedule => schedule.status == ActivityState.RUNNING
                && schedule.actTpl!.kind == QMConfig.LOGIC_ACTIVITY_SEASON);

    public RespCommon.OperationScheduleData? GetActivityScoreRankScheduleData() => GetActivityScoreRankScheduleDataList().FirstOrDefault();

    public List<RespCommon.OperationScheduleData> GetActivityScoreRankScheduleDataList() =>
        [.. Of(QMConfig.LOGIC_ACTIVITY_SCORERANK)
            .Where(static schedule => schedule.status is ActivityState.RUNNING or ActivityState.ENDED)];

    /// <summary>The sale that runs now.</summary>
    public RespCommon.OperationScheduleData? GetPayPreferentialScheduleData() => Running(QMConfig.LOGIC_ACTIVITY_PAYPREFERENTIAL);

    /// <summary>Whether anything in the current sale can still be bought.</summary>
    public bool HasAvailablePayPreferential() =>
        GetPayPreferentialScheduleData() is { scheduleId: var sale, actTpl.libId: { } packs }
        && moduleTpl.GetPayPreferentialTplsByLibId(packs)?.Exists(pack => modulePayment.GetLeftPayTimes(sale, pack.id) > 0) == true;

    /// <summary>The season of the guild mine: the one that is running, or else the first that is announced or has ended.</summary>
    /// <param name="getMap">Whether to leave out those that have ended.</param>
    public RespCommon.OperationScheduleData? GetActivityGuildMineData(bool getMap) =>
        Running(QMConfig.LOGIC_ACTIVITY_GUILDMINE)
        ?? Of(QMConfig.LOGIC_ACTIVITY_GUILDMINE)
            .FirstOrDefault(schedule => schedule.status == ActivityState.PENDING || (schedule.status == ActivityState.ENDED && !getMap));

    // ---- by map

    /// <summary>The first event that takes place on a map. A maze has many.</summary>
    public RespCommon.OperationScheduleData? GetOperationSchedeleDataByMapID(int mapId)
    {
        bool isMaze = moduleTpl.GetMapTpl(mapId) is { type: QMConfig.MAP_TYPE_MAZE };
        return _actiDict.Values.FirstOrDefault(schedule => schedule.actTpl is { } row
            && (row.GetMapId() == mapId || (isMaze && row.logic == QMConfig.LOGIC_ACTIVITY_MAZE)));
    }

    public string? GetScoreRankScheduleIdByMapID(int mapId) =>
        _actiDict.Values.FirstOrDefault(schedule => schedule.actTpl is { logic: QMConfig.LOGIC_ACTIVITY_SCORERANK } row
            && row.GetMapId() == mapId)?.scheduleId;

    /// <summary>The event of the current map, or of the main map that it belongs to; "" if there is none.</summary>
    public string GetCurMapScheduleId() =>
        GetOperationSchedeleDataByMapID(moduleTpl.GetMainMapId(moduleMap.curMapId).ToInt())?.scheduleId ?? "";

    /// <summary>Events with a map of their own.
    /// What all players build together (the Great Night-Light) is of the same kind, but stands in town and has none.</summary>
    IEnumerable<RespCommon.OperationScheduleData> EventsWithMap =>
        _actiDict.Values.Where(static schedule => schedule.actTpl is { logic: QMConfig.LOGIC_ACTIVITY_OPERATEMAP } row
            && row.GetMapId() != 0);

    /// <summary>Event maps that are announced; null when there are no events at all.</summary>
    public List<int>? GetNotOpenMapID() =>
        _actiDict.Count == 0
            ? null
            : [.. EventsWithMap.Where(static schedule => schedule.startTime > Now).Select(static schedule => schedule.actTpl!.GetMapId())];

    /// <summary>The event map that is open. 0: none.</summary>
    /// <param name="needEnter">Whether it must be one that the player has been on.</param>
    public int GetOpenActivityMapID(bool needEnter) => FindOpenMap(map => !needEnter || IsEntered(map));

    /// <summary>Maps with tasks come first, then the one that began first.</summary>
    int FindOpenMap(Func<int, bool> fits) =>
        EventsWithMap.Where(schedule => schedule.startTime < Now && Now < schedule.endTime && HasLevelFor(schedule)
                && fits(schedule.actTpl!.GetMapId()))
            .MinBy(static schedule =>
                (TaskDataManager.Instance.GetMainTaskList(schedule.actTpl!.GetMapId()).Count == 0, schedule.startTime))
            ?.actTpl!.GetMapId() ?? 0;

    /// <summary>Whether the player has been on this map.</summary>
    public static bool IsEntered(int map) => moduleMap.GetMapInfo(map) is { isEnter: 1 };

    // ---- one event

    /// <summary>Whether an event is over for good. Rewards that weren't claimed come by letter.</summary>
    public bool IsGone(string scheduleId) => !_actiDict.ContainsKey(scheduleId);

    /// <summary>Seconds until an event ends; 0 if it is over or unknown.</summary>
    public int GetRemainTime(string scheduleId) =>
        _actiDict.TryGetValue(scheduleId, out var schedule) ? TimeManager.Instance.GetRemainTime(schedule.endTime) : 0;

    /// <summary>The picture of an event's points.</summary>
    public string[]? GetActIcon(string scheduleId) =>
        _actiDict.GetValueOrDefault(scheduleId)?.actTpl is { } row ? row.scoreIcon.AsPicture() : null;

    public string GetActName(string scheduleId) => _actiDict.GetValueOrDefault(scheduleId)?.actTpl?.nameId ?? "";
}
