namespace Town.Server;

/// <summary>What is saved of a player's maze: the map that they are on, the goals and the shop.</summary>
[Kept("Town.Server.Maze")]
sealed class Maze
{
    /// <summary>The id of the current run. Empty between two runs.</summary>
    public string scheduleId = "";
    public RespCommon.MazeData data = new() { resourceRandom = [], resourceRandom0 = [], goodsIds = [] };
    public RespCommon.MazeTaskData task = new();

    /// <summary>Things that only exist in the maze. After its end they wait here to be exchanged.</summary>
    public List<RespCommon.ItemInfo> leftovers = [];
}

/// <summary>The maze, an event in which one map leads to the next: the patches of a quilt.
/// What lies on them is drawn by lot for each player.</summary>
static class Mazes
{
    /// <summary>The current run with its row. Refuses while there is none for the player. The first call begins it.</summary>
    public static (Maze Maze, TplMaze Row) Open(Account account)
    {
        var run = ScheduleRequests.FindOpen(account, QMConfig.LOGIC_ACTIVITY_MAZE) ?? throw new RefusedException(ErrorCodes.TOO_EARLY);
        var maze = account.Get<Maze>();
        var row = account.Need<TplMaze>(run.actTpl!.mazeId);
        if (maze.scheduleId == run.scheduleId) return (maze, row);
        if (maze.scheduleId != "") Close(account, maze);
        maze.scheduleId = run.scheduleId;
        maze.data = new() { resourceRandom = [], resourceRandom0 = [], goodsIds = [] };
        MazeGoals.Begin(account, maze, row);
        MazeShop.Restock(account, maze, row);
        return (maze, row);
    }

    public static bool IsOpen(Account account, string mapId) =>
        account.Get<Maze>() is { scheduleId: not "" } maze && maze.data.mapId == mapId;

    /// <summary>What was drawn by lot for the maze's current map, or null for other maps.</summary>
    public static RespCommon.MapRiftData? RandomLayoutOf(Account account, string mapId)
    {
        if (!IsOpen(account, mapId)) return null;
        var data = account.Get<Maze>().data;
        return new() { mapId = mapId, time = data.time, resourceRandom = data.resourceRandom, resourceRandom0 = data.resourceRandom0 };
    }

    /// <summary>Returns the player's maze. After the last map it begins again, with other things in it.</summary>
    [Request<ReqGetMazeData>]
    static RespCommon.MazeData Get(Account account)
    {
        var (maze, row) = Open(account);
        if (maze.data.mapId == "") Enter(account, maze, row.firstMapId);
        return maze.data;
    }

    static void Enter(Account account, Maze maze, string mapId)
    {
        var data = maze.data;
        data.mapId = mapId;
        data.time = account.Now;
        DrawnMaps.Forget(account);
        var layout = account.World.Maps.Find(mapId)?.Layout ?? throw new RefusedException(ErrorCodes.NO_SUCH_MAP);
        data.resourceRandom = DrawnMaps.Draw(account, mapId, layout, null);
        data.resourceRandom0 = [];
        var map = PlayerMap.Of(account, mapId);
        map.BeginAnew();
        Tell(account, map, QMConfig.MAP_STATUS_UNLOCK);
    }

    static void Tell(Account account, PlayerMap map, int status)
    {
        map.Info.status = status;
        map.Info.isEnter = 0;
        account.Push(new RespMapDataUpdate { mapInfo = [map.Info] });
    }

    /// <summary>Lets the player through the exit (a zip) to the next map. The client changes the map by itself.</summary>
    [Request<ReqFinishMazeMap>]
    static RespFinishMazeMap Finish(Account account)
    {
        var (maze, _) = Open(account);
        var data = maze.data;
        if (data.mapId == "" || account.Record.currentMapId != data.mapId) throw new RefusedException(ErrorCodes.NOT_THERE);
        var map = PlayerMap.Of(account, data.mapId);
        if (!map.BuildingsOf(QMConfig.LOGIC_TYPE_MAZE_EXIT).Any(exit => exit.IsFinished && !map.IsInFog(exit)))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        string next = $"{data.mapId.ToInt() + 1}";
        data.finishNum++;
        Tell(account, map, QMConfig.MAP_STATUS_LOCKED);
        if (account.Tables.Row<TplMap>(next) is { type: QMConfig.MAP_TYPE_MAZE })
        {
            Enter(account, maze, next);
            account.Record.currentMapId = next;
        }
        else
        {
            data.mapId = "";
            data.resourceRandom = [];
            account.Record.currentMapId = PlayerMap.Home(account).Id;
        }
        return new() { mapId = data.mapId, time = data.time, resourceRandom = data.resourceRandom, resourceRandom0 = data.resourceRandom0 };
    }

    // ---- the end

    [EverySecond]
    internal static void CloseInTime(Account account)
    {
        if (account.Get<Maze>() is { scheduleId: not "" } maze
                && !ScheduleRequests.Running(account).Any(run => run.scheduleId == maze.scheduleId && run.status == ActivityState.RUNNING
                    && account.Recall<TplMaze>(run.actTpl?.mazeId) is not null))
            Close(account, maze);
        else MazeShop.Renew(account);
    }

    static void Close(Account account, Maze maze)
    {
        string mapId = maze.data.mapId;
        maze.scheduleId = "";
        maze.data.mapId = "";
        MazeGoals.SendUnclaimed(account, maze);
        foreach (var row in account.Tables.Sorted<TplMazeExclusiveItem>())
        {
            if (account.Count(row.itemId) is not (> 0 and var count)) continue;
            account.Pay(row.itemId, count, Causes.MazeLeftovers);
            if (maze.leftovers.Find(known => known.itemId == row.itemId) is { } known) known.count += count;
            else maze.leftovers.Add(new() { itemId = row.itemId, count = count });
        }
        account.Push(new RespUpdateMazeExclusiveItemData { data = [.. maze.leftovers] });
        if (mapId == "") return;
        MapCalendar.SendHome(account, mapId);
        if (PlayerMap.Recall(account, mapId) is { } map) Tell(account, map, QMConfig.MAP_STATUS_LOCKED);
    }

    [Request<ReqGetMazeExclusiveItemData>]
    static RespCommonGetData<RespCommon.ItemInfo> GetLeftovers(Account account) => new() { data = [.. account.Get<Maze>().leftovers] };

    [Request<ReqGetMazeExclusiveItemReward>]
    static RespGetCommonReward ChangeLeftovers(Account account)
    {
        var left = account.Get<Maze>().leftovers;
        if (left.Count == 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        var rewards = new RespCommon.RewardsInfo();
        foreach (var heap in left.Select(item => (Row: account.Need<TplMazeExclusiveItem>(item.itemId), item.count))
                .GroupBy(static item => (item.Row.rewardType, item.Row.rewardId)))
            rewards.AddReward(heap.Key.rewardId, heap.Key.rewardType,
                MazeRules.Whole(heap.Sum(static item => (decimal)item.Row.rewardNum * item.count)));
        account.Give(rewards, Causes.MazeLeftovers);
        left.Clear();
        return new() { rewards = rewards };
    }

    // ---- for testers

    /// <summary>The row of the event that opens the maze.</summary>
    const string ACT = "4000";

    [Prepared("maze")]
    static void StepInside(Account account)
    {
        account.GrowTo(12);
        account.Record.stamina = 200;
        account.BeginAct(ACT);
        account.Give(account.Settings.MazeGoodsCostItemId, 60);
        PlayerMap.Home(account).LiftFog();
    }

    /// <summary>The maze ended an hour ago: prizes and leftovers wait.</summary>
    [Prepared("mazeend")]
    static void ComeTooLate(Account account)
    {
        StepInside(account);
        Open(account);
        int duration = account.Need<TplAct>(ACT).duration;
        string run = account.BeginAct(ACT, duration + HOUR);
        account.Get<Maze>().scheduleId = run;
        account.ScoreOf(run).score = 240;
    }
}
