namespace Town.Server;

/// <summary>One task for each map, and one for each farm: every goal pays by itself, and all of them together.</summary>
static class MapTasks
{
    const int DOING = QMConfig.TASK_STATUS_DOING, DONE = QMConfig.TASK_STATUS_DONE, OVER = QMConfig.TASK_STATUS_CLOSE;

    /// <param name="Push">The word with which its pushes begin.</param>
    sealed record Kind(string Push, Func<TaskBook, Dictionary<string, RespCommon.TaskMainData>> TasksOf);

    static readonly Kind Map = new("taskMap", static book => book.maps), Farm = new("reproductionTask", static book => book.farms);

    [Request("getTaskMapData")]
    static RespGetTaskMapData GetMapTasks(Account account) => new() { data = [.. account.Get<TaskBook>().maps.Values] };

    [Request("getReproductionTaskData")]
    static RespGetTaskMapData GetFarmTasks(Account account) => new() { data = [.. account.Get<TaskBook>().farms.Values] };

    /// <summary>The tasks of a map begin with the first visit, and anew when the map does.</summary>
    public static void Enter(Account account, string mapId)
    {
        var book = account.Get<TaskBook>();
        string main = account.Tables.MainMapId(mapId);
        int run = PlayerMap.Of(account, main).Info.enterTime;
        if (book.runs.TryGetValue(main, out int known) && known != run) Forget(account, main);
        book.runs[main] = run;
        if (account.Tables.Row<TplTaskMap>(main) is { } map && !book.maps.ContainsKey(map.id)) Begin(account, Map, map.id, map.subTaskList);
        if (account.Tables.Sorted<TplReproductionTask>()
                .FirstOrDefault(row => row.id == main || row.relatedMapIds.Contains(mapId)) is { } farm && !book.farms.ContainsKey(farm.id))
            Begin(account, Farm, farm.id, farm.subTaskList);
        ScoreTasks.Enter(account, main);
    }

    static void Forget(Account account, string mapId)
    {
        var book = account.Get<TaskBook>();
        book.lasting.RemoveAll(known => known.mapId == mapId && known.what != Deeds.EnterMap);
        book.maps.Remove(mapId);
        foreach (var goals in account.Tables.Sorted<TplTaskScore>().Where(row => row.ownerMapId == mapId)) book.scores.Remove(goals.id);
        foreach (var task in account.Tables.Sorted<TplTaskMain>().Where(row => row.OwnerMapIds.Contains(mapId)))
        {
            MainTasks.Withdraw(account, task.id);
            book.finished.Remove(task.id);
        }
    }

    static void Begin(Account account, Kind kind, string id, string[] goals)
    {
        var task = kind.TasksOf(account.Get<TaskBook>())[id] = new()
        {
            taskMainId = id, status = DOING, taskSubs = Goals.Begin(account, id, goals)
        };
        account.Push($"{kind.Push}Create", new RespTaskMapCreate { data = task });
    }

    public static void Hear(Account account, Deed deed)
    {
        foreach (var kind in (Kind[])[Map, Farm])
            foreach (var task in kind.TasksOf(account.Get<TaskBook>()).Values)
                foreach (var goal in Goals.Count(account, task.taskSubs, deed))
                    account.Push($"{kind.Push}SubUpdate", new RespTaskMapSubUpdate { data = goal });
    }

    // ---- rewards

    [Request("getTaskMapSubReward")]
    static RespGetCommonReward GiveForMapGoal(Account account, string taskMainId, string taskSubId)
    {
        Claim(account, Map, taskMainId, taskSubId);
        return new() { rewards = account.Give(account.Need<TplTaskMapSub>(taskSubId), Causes.TaskMapReward) };
    }

    [Request("getTaskMapReward")]
    static RespGetCommonReward GiveForMap(Account account, string taskMainId)
    {
        Claim(account, Map, taskMainId);
        return new() { rewards = account.Give(account.Need<TplTaskMap>(taskMainId), Causes.TaskMapReward) };
    }

    [Request("getReproductionTaskSubReward")]
    static RespGetCommonReward GiveForFarmGoal(Account account, string taskMainId, string taskSubId)
    {
        Claim(account, Farm, taskMainId, taskSubId);
        var row = account.Need<TplReproductionTaskSub>(taskSubId);
        return new() { rewards = account.Give([row.rewardId], [row.rewardNum], [row.rewardType], Causes.ReproductionTaskReward) };
    }

    [Request("getReproductionTaskReward")]
    static RespGetCommonReward GiveForFarm(Account account, string taskMainId)
    {
        Claim(account, Farm, taskMainId);
        var row = account.Need<TplReproductionTask>(taskMainId);
        return new() { rewards = account.Give([row.rewardId], [row.rewardNum], [row.rewardType], Causes.ReproductionTaskReward) };
    }

    static void Claim(Account account, Kind kind, string taskId)
    {
        if (kind.TasksOf(account.Get<TaskBook>()).GetValueOrDefault(taskId) is not { status: DONE } task)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        ChangeStatus(account, kind, task, OVER);
    }

    /// <summary>With the last goal the task itself can be claimed: that is told first,
    /// for the client looks at it when it hears of the goal.</summary>
    static void Claim(Account account, Kind kind, string taskId, string goalId)
    {
        var task = kind.TasksOf(account.Get<TaskBook>()).GetValueOrDefault(taskId);
        if (Array.Find(task?.taskSubs ?? [], goal => goal.taskSubId == goalId) is not { status: DONE } goal)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        goal.status = OVER;
        if (task!.taskSubs!.All(static goal => goal.status == OVER)) ChangeStatus(account, kind, task, DONE);
        account.Push($"{kind.Push}SubUpdate", new RespTaskMapSubUpdate { data = goal });
    }

    static void ChangeStatus(Account account, Kind kind, RespCommon.TaskMainData task, int status)
    {
        task.status = status;
        account.Push($"{kind.Push}Update", new RespTaskMapUpdate { data = new() { taskMainId = task.taskMainId, status = status } });
    }
}
