/*
 * Derives the runs of event maps from the time and the map's duration alone, so that no start or
 * end has to be saved.
 */
namespace Town.Server;

/// <summary>When which event runs. An event that takes place on a map begins anew whenever it has ended.</summary>
static class ScheduleRequests
{
    [Request("getOperationActivityList")]
    static RespUpdateOperationScheduleData GetSchedules(Account account) => new()
    {
        list = [.. from map in account.Tables.Sorted<TplMap>() where IsEvent(map) && account.World.Maps.Find(map.id) is not null select Of(map, account.Now)]
    };

    /// <summary>
    /// A duration of 0 must fail here, because Of divides by it.
    /// </summary>
    public static bool IsEvent(TplMap map) => map is { type: QMConfig.MAP_TYPE_EVENT, duration: > 0 };

    public static RespCommon.OperationScheduleData Of(TplMap map, int now)
    {
        // Integer division drops the time since the run began: with a duration of 100 and now at
        // 250, the run lasts from 200 to 300, and at 300 the next one starts.
        int start = now / map.duration * map.duration, end = start + map.duration;
        return new()
        {
            scheduleId = $"map{map.id}", actId = $"map{map.id}", status = QMConfig.ACTIVITY_OPEN,
            preStartTime = start, startTime = start, endTime = end, showEndTime = end, isDailyRefresh = 0, order = 0,
            actTpl = new() { id = $"map{map.id}", nameId = map.nameId, logic = "OperateMap", paraname1 = "mapId", para1 = map.id, minLevel = map.unlockLevel, showLevel = map.unlockLevel }
        };
    }
}
