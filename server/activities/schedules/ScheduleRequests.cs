namespace Town.Server;

/// <summary>The calendar of activities. An event that takes place on a map begins again whenever it has ended;
/// all others follow their rows.</summary>
public static class ScheduleRequests
{
    [Kept("Town.Server.ScheduleRequests+Calendar")]
    sealed class Calendar
    {
        /// <summary>The status that the client was last told, by schedule.</summary>
        public Dictionary<string, int> told = [];

        /// <summary>Activities that began for this player at a time of their own.</summary>
        public Dictionary<string, int> begun = [];
    }

    [Request<ReqGetOperationActivityList>]
    static RespUpdateOperationScheduleData GetSchedules(Account account)
    {
        RespCommon.OperationScheduleData[] runs = [.. Running(account)];
        account.Get<Calendar>().told = runs.ToDictionary(static run => run.scheduleId, static run => run.status);
        return new() { list = runs };
    }

    /// <summary>Tells the client at once what begins, ends or disappears.</summary>
    [EverySecond]
    static void Turn(Account account)
    {
        var told = account.Get<Calendar>().told;
        var running = Running(account).ToList();
        foreach (string over in told.Keys.Except(running.Select(static schedule => schedule.scheduleId)).ToArray())
        {
            told.Remove(over);
            account.Push(new RespOprationData { data = new() { scheduleId = over, status = ActivityState.OVER } });
        }
        Scores.SendUnclaimed(account, running);
        foreach (var schedule in running.Where(schedule => told.GetValueOrDefault(schedule.scheduleId) != schedule.status))
        {
            told[schedule.scheduleId] = schedule.status;
            if (schedule.status == ActivityState.RUNNING) MarathonRequests.Begin(account, schedule);
            account.Push(new RespOprationData { data = schedule });
        }
    }

    /// <summary>Every activity that is announced, is running or still has rewards to claim. Callers take the first that fits, so those that
    /// began for this player alone come before those of the calendar.</summary>
    public static IEnumerable<RespCommon.OperationScheduleData> Running(Account account) =>
    [
        .. from map in account.Tables.Sorted<TplMap>()
           where IsEvent(map) && account.World.Maps.Find(map.id) is not null
           select RunOf(account, map),
        .. account.Tables.Sorted<TplAct>().OrderByDescending(row => account.Get<Calendar>().begun.ContainsKey(row.id))
            .Select(row => FindRun(account, row)).OfType<RespCommon.OperationScheduleData>()
    ];

    /// <summary>The current run of an event that takes place on a map. What it offers is in a row of its own, without times.</summary>
    public static RespCommon.OperationScheduleData RunOf(Account account, TplMap map)
    {
        var run = Of(map, account.World);
        if (account.Tables.Row<TplAct>(run.actId) is { act: var dress }) run.actTpl = dress;
        return UnionBuild.Await(account, run);
    }

    /// <summary>Returns the open run of an activity of this kind, such as "Marathon".</summary>
    public static RespCommon.OperationScheduleData? FindOpen(Account account, string logic) =>
        Running(account).FirstOrDefault(schedule => schedule.status == ActivityState.RUNNING && schedule.actTpl?.logic == logic
            && schedule.actTpl.minLevel <= account.Record.level);

    /// <summary>The current run of an activity, or the next one once it is announced. Null if the player's level is too low.</summary>
    public static RespCommon.OperationScheduleData? Find(Account account, string actId) =>
        actId == "" ? null : Running(account).FirstOrDefault(run => run.actId == actId
            && run.status is ActivityState.PENDING or ActivityState.RUNNING && run.actTpl?.minLevel <= account.Record.level);

    /// <summary>For prepared accounts: begins an activity now, whatever the calendar says.</summary>
    /// <param name="ago">How many seconds ago it began instead. It may be over.</param>
    /// <returns>The run's id.</returns>
    public static string BeginAct(this Account account, string actId, int ago = 0)
    {
        account.Get<Calendar>().begun[actId] = account.Now - ago;
        return FindRun(account, account.Need<TplAct>(actId))?.scheduleId
            ?? throw new InvalidDataException($"the activity \"{actId}\" is no longer listed {ago} seconds after its start");
    }

    public static bool IsEvent(TplMap map) => map is { type: QMConfig.MAP_TYPE_EVENT, duration: > 0 };

    /// <summary>Begins and ends at the town's midnight. The id is that of a town in Greenwich, as all towns once had it.</summary>
    static RespCommon.OperationScheduleData Of(TplMap map, World world)
    {
        int offset = world.TimeZoneOffset * MINUTE, run = (world.Now - offset) / map.duration * map.duration;
        int start = run + offset, end = start + map.duration;
        return new()
        {
            scheduleId = $"map{map.id}-{run}", actId = $"map{map.id}", status = ActivityState.RUNNING,
            preStartTime = start, startTime = start, endTime = end, showEndTime = end, isDailyRefresh = 0, order = 0,
            actTpl = new()
            {
                id = $"map{map.id}", nameId = map.nameId, logic = "OperateMap", paraname1 = "mapId", para1 = map.id,
                minLevel = map.unlockLevel, showLevel = map.unlockLevel
            }
        };
    }

    /// <summary>The current run of an activity. Each has an id of its own, so that scores and claims never mix.
    /// Null while it rests.</summary>
    public static RespCommon.OperationScheduleData? FindRun(Account account, TplAct row)
    {
        if (row.duration <= 0) return null;
        int first = account.Get<Calendar>().begun.TryGetValue(row.id, out int own) ? own : account.World.MidnightOf(row.firstDay);
        int cycle = row.duration + row.pause, now = account.Now;
        // The next one, as soon as it is announced.
        int start = first + (int)Math.Floor((now - first + row.announced) / (double)cycle) * cycle;
        return start < first || now >= start + row.duration + row.claimable ? null : RunFrom(row, start, now);
    }

    /// <summary>Returns a run that is over, or null if its row no longer exists.</summary>
    public static RespCommon.OperationScheduleData? Past(Account account, string scheduleId) =>
        scheduleId.LastIndexOf('-') is > 0 and var cut && account.Tables.Row<TplAct>(scheduleId[..cut]) is { } row
            ? RunFrom(row, scheduleId[(cut + 1)..].ToInt(), account.Now)
            : null;

    static RespCommon.OperationScheduleData RunFrom(TplAct row, int start, int now)
    {
        int end = start + row.duration;
        return new()
        {
            scheduleId = $"{row.id}-{start}", actId = row.id,
            status = now < start ? ActivityState.PENDING : now < end ? ActivityState.RUNNING : ActivityState.ENDED,
            preStartTime = start - row.announced, startTime = start, endTime = end, showEndTime = end + row.claimable,
            isDailyRefresh = row.isDailyRefresh, order = row.order, actTpl = row.act, actScoreRewardTpl = row.scores,
            actGlobalRankRewardTpl = row.ranks, actGroupRankRewardTpl = row.groupRanks
        };
    }
}
