namespace Town.Server;

/// <summary>One thing to do, whichever kind of task asks for it.</summary>
/// <param name="Ids">Empty: any.</param>
/// <param name="MapIds">Empty: anywhere.</param>
readonly record struct Goal(string Logic, int Count, string[] Ids, string[] MapIds)
{
    /// <summary>Null if no table has this goal any more.</summary>
    public static Goal? Of(Account account, string id)
    {
        if (account.Tables.Row<TplTaskMapSub>(id) is { } map) return new(map.logic, map.count, map.targetIds, map.targetMapIds);
        if (account.Tables.Row<TplReproductionTaskSub>(id) is { } own) return new(own.logic, own.count, own.targetIds, own.targetMapIds);
        return account.Recall<TplTaskSub>(id) is { } main ? new(main.logic, main.count, main.targetIds, main.targetMapIds) : null;
    }

    public bool Asks(Account account, string what, string mapId, string id) =>
        what == Logic && (MapIds.Length == 0 || MapIds.Contains(mapId))
        && (Ids.Length == 0 || Ids.Contains(id) || (what == Deeds.SubmitOrderBoard && Ids.Intersect(GoodsOf(account, id)).Any()));

    /// <summary>The goods of an order: a goal can name an order by them, too.</summary>
    static string[] GoodsOf(Account account, string orderId) => account.Tables.Row<TplOrderBoard>(orderId)?.castItemId ?? [];
}

/// <summary>Counts what the goals of tasks ask for.</summary>
static class Goals
{
    static readonly HashSet<string> StaysDone =
    [
        Deeds.BuyBuild, Deeds.BuildingFinish, Deeds.BuildingPartitionFinish, Deeds.EnterMap, Deeds.FindMapItem, Deeds.FindMapItemById,
        Deeds.ReceiveChest, Deeds.BombBuilding, Deeds.FinishOneStroke, Deeds.ReadDiary, Deeds.SubmitOrderShip
    ];

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        StoryRequests.Expect(account, deed); // stories that are due are told one after the other: this one before those of tasks
        Note(account, deed);
        if (deed.What == Deeds.EnterMap) MapTasks.Enter(account, deed.MapId);
        MainTasks.Hear(account, deed);
        MapTasks.Hear(account, deed);
        ScoreTasks.Hear(account, deed);
    }

    /// <summary>Notes deeds that stay done, for tasks that begin later. Clearing what grows back can be done again at any time.</summary>
    static void Note(Account account, Deed deed)
    {
        if (!StaysDone.Contains(deed.What) && !(deed.What == Deeds.Mine && account.Tables.Row<TplMapResource>(deed.Id) is { cdTime: 0 }))
            return;
        var lasting = account.Get<TaskBook>().lasting;
        if (lasting.Find(known => known.what == deed.What && known.mapId == deed.MapId && known.id == deed.Id) is not { } known)
            lasting.Add(known = new() { what = deed.What, mapId = deed.MapId, id = deed.Id });
        known.count += deed.Count;
    }

    /// <summary>Makes the goals of a task that begins now, and counts what was done for good before.</summary>
    /// <param name="inBag">Whether goods in the bag count. One is always left to make, so that the task is seen.</param>
    /// <param name="begun">The goals of a task that is open already, but may have others by now. Those that it still has stay as they
    /// are.</param>
    public static RespCommon.TaskSubData[] Begin(Account account, string taskId, string[] goalIds, bool inBag = false,
            RespCommon.TaskSubData[]? begun = null) =>
        [.. goalIds.Select(id =>
        {
            if (Goal.Of(account, id) is not { } goal) return null;
            if (Array.Find(begun ?? [], state => state.taskSubId == id) is { } known) return known;
            int current = inBag && goal.Logic == Deeds.Produce
                ? Math.Min(goal.Count - 1, goal.Ids.Sum(made => account.Count(made)))
                : Math.Min(goal.Count, Before(account, goal));
            return new RespCommon.TaskSubData
            {
                taskMainId = taskId, taskSubId = id, status = current >= goal.Count ? TaskState.DONE : TaskState.DOING, current = current,
                param = StageOf(account, goal)
            };
        }).OfType<RespCommon.TaskSubData>()];

    static int Before(Account account, Goal goal)
    {
        int done = account.Get<TaskBook>().lasting.Where(known => goal.Asks(account, known.what, known.mapId, known.id))
            .Sum(static known => known.count);
        return goal.Logic switch
        {
            // Some were there from the beginning.
            Deeds.BuildingFinish => Math.Max(done, Standing(account, goal).Count(static item => item.IsFinished)),
            Deeds.MineById => goal.MapIds.Concat(goal.MapIds.Length == 0 ? [PlayerMap.Home(account).Id] : [])
                .Sum(map => PlayerMap.Recall(account, map)?.Removed.Intersect(goal.Ids).Count() ?? 0),
            // Only the very first order, and the first row of the ship: players who know the board and the dock have already done it.
            Deeds.SubmitOrderBoard when goal is { Count: 1, Ids: [], MapIds: [] } => account.Figures.submitOrderBoard,
            Deeds.SubmitOrderShip when goal.Count > 1 => 0,
            // Wishes for decorations want new ones, unless the shop has no more.
            Deeds.BuyBuild when DecorationsForSale(account, goal) is { } left => Math.Max(0, goal.Count - left),
            _ => done
        };
    }

    /// <summary>How many decorations for a goal the shop still has; null if it asks for something else.</summary>
    public static int? DecorationsForSale(Account account, Goal goal)
    {
        goal = goal with { Ids = Array.FindAll(goal.Ids, id => BuildingRequests.IsInSeason(account, id)) };
        TplMapBuilding[] rows = [.. goal.Ids.Select(account.Tables.Row<TplMapBuilding>).OfType<TplMapBuilding>()];
        return Array.Exists(rows, static row => row.tag is QMConfig.BUILD_TAG_DECORATE or QMConfig.BUILD_TAG_FENCE)
            ? rows.Sum(row => row.maxNum.LastOrDefault(goal.Count) - account.Stock(row.id)) - Standing(account, goal).Count()
            : null;
    }

    static IEnumerable<RespCommon.MapItemInfo> Standing(Account account, Goal goal) =>
        from map in goal.MapIds.Length == 0 ? [PlayerMap.Home(account).Id] : goal.MapIds
        where account.World.Maps.Find(map) is not null
        from item in PlayerMap.Of(account, map).Objects
        where item.resourceType == QMConfig.MAPITEM_TYPE_BUILD && goal.Ids.Contains(item.resourceId)
        select item;

    /// <summary>The current stage of the building that is to be finished, or empty.</summary>
    static string StageOf(Account account, Goal goal) =>
        goal.Logic == Deeds.BuildingFinish && Standing(account, goal).FirstOrDefault(static item => item.status > 0) is { } site
            ? $"{site.status}"
            : "";

    /// <summary>The goods that main tasks want delivered with an order.</summary>
    public static string[] GoodsToDeliver(Account account) => [..
        from task in account.Get<TaskBook>().main.Values
        from state in task.taskSubs ?? []
        where state.status == TaskState.DOING
        let goal = Goal.Of(account, state.taskSubId)
        where goal?.Logic == Deeds.SubmitOrderBoard
        from id in goal.Value.Ids
        select id];

    /// <summary>Counts a deed, and returns the goals that it has brought further.</summary>
    public static List<RespCommon.TaskSubData> Count(Account account, IEnumerable<RespCommon.TaskSubData>? goals, Deed deed)
    {
        List<RespCommon.TaskSubData> moved = [];
        foreach (var state in goals ?? [])
        {
            if (state.status != TaskState.DOING || Goal.Of(account, state.taskSubId) is not { } goal
                    || !goal.Asks(account, deed.What, deed.MapId, deed.Id))
                continue;
            state.current = Math.Min(goal.Count, state.current + deed.Count);
            if (state.current >= goal.Count) state.status = TaskState.DONE;
            moved.Add(state);
        }
        return moved;
    }
}
