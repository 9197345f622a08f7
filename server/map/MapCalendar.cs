namespace Town.Server;

/// <summary>Maps that are open only for a while. An event's map is new each time;
/// a limited one closes some days after the player first came.</summary>
static class MapCalendar
{
    [EverySecond]
    static void Check(Account account)
    {
        var due = account.Get<PlayerMaps>().maps.Where(map => IsOver(map.Value.info, account.Now));
        foreach (string mapId in due.Select(static map => map.Key).ToArray())
            if (PlayerMap.Recall(account, mapId) is { } map) Update(account, map);
    }

    /// <summary>Lets a player who returns to the game begin at home if their map has closed, or is no longer part of the game.</summary>
    public static void Return(Account account)
    {
        if (account.Tables.Sorted<TplMap>() is []) return; // a server without a world
        Check(account);
        string mapId = account.Record.currentMapId;
        if (!PlayerMap.IsKnown(account, mapId) || IsAwaited(account, mapId)
                || account.Get<PlayerMaps>().maps.GetValueOrDefault(mapId) is { info.status: QMConfig.MAP_STATUS_DONE })
            SendHome(account, mapId);
    }

    static bool IsOver(RespCommon.MapInfo info, int now) =>
        info.status == QMConfig.MAP_STATUS_UNLOCK && info.endTime > 0 && info.endTime <= now;

    public static void Update(Account account, PlayerMap map)
    {
        map.OpenWhenDue();
        if (account.Tables.Row<TplMap>(map.Id) is not { } row) return;
        if (ScheduleRequests.IsEvent(row)) BeginEvent(account, map, row);
        else if (row.type == QMConfig.MAP_TYPE_LIMIT && IsOver(map.Info, account.Now)) RatingRequests.Close(account, map.Id);
    }

    /// <summary>Begins the next run of an event's map once the last one is over.</summary>
    static void BeginEvent(Account account, PlayerMap map, TplMap row)
    {
        if (map.Info.endTime % DAY == 0 && map.Info.endTime > 0)
            map.Info.endTime += account.World.TimeZoneOffset * MINUTE; // it once ended at midnight in Greenwich
        int last = map.Info.endTime;
        if (last > account.Now) return;
        var schedule = ScheduleRequests.RunOf(account, row);
        map.Info.endTime = schedule.endTime;
        if (last == 0) return;
        if (map.Info.status == QMConfig.MAP_STATUS_DONE) map.Info.status = QMConfig.MAP_STATUS_UNLOCK; // closed by an older version
        account.SendPrizes(Mail.UNCLAIMED, [.. Workshop.TakeUnclaimed(account, map, last), .. MoleRequests.TakeUnclaimed(account, map)]);
        map.BeginAnew();
        IndustryRequests.Forget(account, map.Id);
        ActivityTurntables.Forget(account, map);
        MapTasks.Forget(account, map.Id);
        account.Push(new RespOprationData { data = schedule });
        account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
        SendHome(account, map.Id);
    }

    /// <summary>Whether this is an event's map that is only announced.</summary>
    public static bool IsAwaited(Account account, string mapId) =>
        account.Tables.Row<TplMap>(mapId) is { } row && ScheduleRequests.IsEvent(row)
        && ScheduleRequests.RunOf(account, row).status == ActivityState.PENDING;

    /// <summary>Begins to count the days of a limited map at the first visit.</summary>
    public static void Entered(Account account, PlayerMap map)
    {
        if (map.Info.endTime == 0 && account.Tables.Row<TplMap>(map.Id) is { type: QMConfig.MAP_TYPE_LIMIT, duration: > 0 } row)
            map.Info.endTime = account.Now + row.duration;
    }

    /// <summary>Sends a player home from a map that has closed.</summary>
    public static void SendHome(Account account, string mapId)
    {
        if (account.Record.currentMapId != mapId) return;
        string home = account.Record.currentMapId = PlayerMap.Home(account).Id;
        account.Push(new RespLeaveMap { from = mapId, to = home });
    }
}
