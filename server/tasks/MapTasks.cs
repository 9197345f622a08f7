namespace Town.Server;

/// <summary>One task for each map, and one for each farm: every goal pays by itself, and all of them together.</summary>
static class MapTasks
{
    /// <param name="Push">The word with which the names of its messages begin.</param>
    /// <param name="GoalsOf">The goals that a task has by now, or null if it was taken out of the game.</param>
    /// <param name="RewardOf">What a task pays.</param>
    /// <param name="RewardOfGoal">What one of its goals pays.</param>
    sealed record Kind(string Push, Func<TaskBook, Dictionary<string, RespCommon.TaskMainData>> TasksOf,
        Func<Account, string, string[]?> GoalsOf, Func<Account, string, WithRewards> RewardOf,
        Func<Account, string, WithRewards> RewardOfGoal);

    static readonly Kind
        Map = new("taskMap", static book => book.maps, static (account, id) => account.Recall<TplTaskMap>(id)?.subTaskList,
            static (account, id) => account.Need<TplTaskMap>(id), static (account, id) => account.Need<TplTaskMapSub>(id)),
        Farm = new("reproductionTask", static book => book.farms,
            static (account, id) => account.Recall<TplReproductionTask>(id)?.subTaskList, RewardOfFarm, RewardOfFarmGoal);

    static TplRewardLib RewardOfFarm(Account account, string id)
    {
        var row = account.Need<TplReproductionTask>(id);
        return new() { rewardIds = [row.rewardId], rewardNums = [row.rewardNum], rewardTypes = [row.rewardType] };
    }

    static TplRewardLib RewardOfFarmGoal(Account account, string id)
    {
        var row = account.Need<TplReproductionTaskSub>(id);
        return new() { rewardIds = [row.rewardId], rewardNums = [row.rewardNum], rewardTypes = [row.rewardType] };
    }

    [Request<ReqGetTaskMapData>]
    static RespGetTaskMapData GetMapTasks(Account account) => new() { data = [.. UpToDate(account, Map).Values] };

    [Request<ReqGetReproductionTaskData>]
    static RespGetTaskMapData GetFarmTasks(Account account) => new() { data = [.. UpToDate(account, Farm).Values] };

    /// <summary>Returns the tasks of a kind after they have followed what has changed in the game since they began.</summary>
    static Dictionary<string, RespCommon.TaskMainData> UpToDate(Account account, Kind kind)
    {
        var tasks = kind.TasksOf(account.Get<TaskBook>());
        foreach (var task in tasks.Values.ToArray())
            if (kind.GoalsOf(account, task.taskMainId) is not { } goals) tasks.Remove(task.taskMainId);
            else if (task.status == TaskState.DOING)
            {
                task.taskSubs = Goals.Begin(account, task.taskMainId, goals, begun: task.taskSubs);
                if (task.taskSubs.All(static goal => goal.status == TaskState.OVER)) task.status = TaskState.DONE;
            }
        return tasks;
    }

    /// <summary>Begins the tasks of a map at the first visit, and again when the map starts over.</summary>
    public static void Enter(Account account, string mapId)
    {
        var book = account.Get<TaskBook>();
        string main = account.Tables.MainMapId(mapId);
        int run = PlayerMap.Of(account, main).Info.enterTime;
        if (book.runs.TryGetValue(main, out int known) && known != run) Forget(account, main);
        book.runs[main] = run;
        if (account.Tables.Row<TplTaskMap>(main) is { } map && !book.maps.ContainsKey(map.id)) Begin(account, Map, map.id, map.subTaskList);
        if (FarmOf(account, mapId) is { } farm && !book.farms.ContainsKey(farm.id)) Begin(account, Farm, farm.id, farm.subTaskList);
        ScoreTasks.Enter(account, main);
    }

    static TplReproductionTask? FarmOf(Account account, string mapId) =>
        account.Tables.Sorted<TplReproductionTask>()
            .FirstOrDefault(row => row.id == account.Tables.MainMapId(mapId) || row.relatedMapIds.Contains(mapId));

    /// <summary>Forgets the tasks of a map that starts over. They begin again with the next visit.</summary>
    public static void Forget(Account account, string mapId)
    {
        SendUnclaimed(account, mapId);
        var book = account.Get<TaskBook>();
        book.runs.Remove(mapId);
        book.lasting.RemoveAll(known => known.mapId == mapId && known.what != Deeds.EnterMap);
        book.maps.Remove(mapId);
        foreach (var goals in account.Tables.Sorted<TplTaskScore>().Where(row => row.ownerMapId == mapId)) book.scores.Remove(goals.id);
        foreach (var task in account.Tables.Sorted<TplTaskMain>().Where(row => row.OwnerMapIds.Contains(mapId)))
        {
            MainTasks.Withdraw(account, task.id);
            book.finished.Remove(task.id);
        }
    }

    /// <summary>Sends by letter the unclaimed rewards for the tasks of a map that has closed or starts over.</summary>
    public static void SendUnclaimed(Account account, string mapId) => account.SendUnclaimed(
    [
        .. MainTasks.TakeUnclaimed(account, mapId), .. ScoreTasks.TakeUnclaimed(account, mapId), .. TakeUnclaimed(account, Map, mapId),
        .. TakeUnclaimed(account, Farm, FarmOf(account, mapId)?.id ?? "")
    ]);

    static IEnumerable<WithRewards> TakeUnclaimed(Account account, Kind kind, string taskId)
    {
        if (UpToDate(account, kind).GetValueOrDefault(taskId) is not { } task) yield break;
        foreach (var goal in task.taskSubs!.Where(static goal => goal.status == TaskState.DONE))
            yield return Claim(account, kind, taskId, goal.taskSubId);
        if (task.status == TaskState.DONE) yield return Claim(account, kind, taskId);
    }

    static void Begin(Account account, Kind kind, string id, string[] goals)
    {
        var task = kind.TasksOf(account.Get<TaskBook>())[id] = new()
        {
            taskMainId = id, status = TaskState.DOING, taskSubs = Goals.Begin(account, id, goals)
        };
        account.Push(new RespTaskMapCreate { data = task }, $"{kind.Push}Create");
    }

    public static void Hear(Account account, Deed deed)
    {
        foreach (var kind in (Kind[])[Map, Farm])
            foreach (var task in kind.TasksOf(account.Get<TaskBook>()).Values)
                foreach (var goal in Goals.Count(account, task.taskSubs, deed))
                    account.Push(new RespTaskMapSubUpdate { data = goal }, $"{kind.Push}SubUpdate");
    }

    // ---- rewards

    [Request<ReqGetTaskMapSubReward>]
    static RespGetCommonReward GiveForMapGoal(Account account, string taskMainId, string taskSubId) =>
        new() { rewards = account.Give(Claim(account, Map, taskMainId, taskSubId), Causes.TaskMapReward) };

    [Request<ReqGetTaskMapReward>]
    static RespGetCommonReward GiveForMap(Account account, string taskMainId) =>
        new() { rewards = account.Give(Claim(account, Map, taskMainId), Causes.TaskMapReward) };

    [Request<ReqGetReproductionTaskSubReward>]
    static RespGetCommonReward GiveForFarmGoal(Account account, string taskMainId, string taskSubId) =>
        new() { rewards = account.Give(Claim(account, Farm, taskMainId, taskSubId), Causes.ReproductionTaskReward) };

    [Request<ReqGetReproductionTaskReward>]
    static RespGetCommonReward GiveForFarm(Account account, string taskMainId) =>
        new() { rewards = account.Give(Claim(account, Farm, taskMainId), Causes.ReproductionTaskReward) };

    /// <returns>The task's rewards.</returns>
    static WithRewards Claim(Account account, Kind kind, string taskId)
    {
        if (kind.TasksOf(account.Get<TaskBook>()).GetValueOrDefault(taskId) is not { status: TaskState.DONE } task)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        ChangeStatus(account, kind, task, TaskState.OVER);
        return kind.RewardOf(account, taskId);
    }

    /// <summary>Claims a goal. With the last one the task itself can be claimed: the client is told that first,
    /// as it looks at the task when it hears of the goal.</summary>
    /// <returns>The goal's rewards.</returns>
    static WithRewards Claim(Account account, Kind kind, string taskId, string goalId)
    {
        var task = kind.TasksOf(account.Get<TaskBook>()).GetValueOrDefault(taskId);
        if (Array.Find(task?.taskSubs ?? [], goal => goal.taskSubId == goalId) is not { status: TaskState.DONE } goal)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        goal.status = TaskState.OVER;
        if (task!.taskSubs!.All(static goal => goal.status == TaskState.OVER)) ChangeStatus(account, kind, task, TaskState.DONE);
        account.Push(new RespTaskMapSubUpdate { data = goal }, $"{kind.Push}SubUpdate");
        return kind.RewardOfGoal(account, goalId);
    }

    static void ChangeStatus(Account account, Kind kind, RespCommon.TaskMainData task, int status)
    {
        task.status = status;
        account.Push(new RespTaskMapUpdate { data = new() { taskMainId = task.taskMainId, status = status } }, $"{kind.Push}Update");
    }
}
