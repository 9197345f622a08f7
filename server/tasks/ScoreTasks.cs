namespace Town.Server;

/// <summary>The goals of an event map that give points, and the chests that these points open.</summary>
static class ScoreTasks
{
    /// <summary>Returns the tasks after they have followed what has changed in the game since they began.</summary>
    [Request<ReqGetTaskScoreData>]
    static RespGetTaskScoreData GetTasks(Account account)
    {
        var scores = account.Get<TaskBook>().scores;
        foreach (var task in scores.Values.ToArray())
            if (account.Recall<TplTaskScore>(task.taskMainId) is not { } row) scores.Remove(task.taskMainId);
            else if (task.status == TaskState.DOING)
            {
                task.taskSubs = Goals.Begin(account, row.id, row.subTaskList, begun: task.taskSubs);
                CountPoints(row, task);
            }
        return new() { data = [.. scores.Values] };
    }

    public static void Enter(Account account, string mapId)
    {
        var scores = account.Get<TaskBook>().scores;
        if (account.Tables.Sorted<TplTaskScore>().FirstOrDefault(row => row.ownerMapId == mapId) is not { } row
                || scores.ContainsKey(row.id))
            return;
        var task = scores[row.id] = new()
        {
            taskMainId = row.id, status = TaskState.DOING, rewardStatus = new int[row.rewardPoints.Length],
            taskSubs = Goals.Begin(account, row.id, row.subTaskList)
        };
        CountPoints(row, task);
        account.Push(new RespTaskScoreCreate { data = task });
    }

    static void CountPoints(TplTaskScore row, RespCommon.TaskScoreData task)
    {
        task.point = task.taskSubs!.Where(static goal => goal.status == TaskState.DONE)
            .Sum(goal => row.finishAddPoints.ElementAtOrDefault(Array.IndexOf(row.subTaskList, goal.taskSubId)));
        if (task.taskSubs!.All(static goal => goal.status == TaskState.DONE)) task.status = TaskState.DONE;
    }

    public static void Hear(Account account, Deed deed)
    {
        foreach (var task in account.Get<TaskBook>().scores.Values.Where(static task => task.status == TaskState.DOING))
        {
            var moved = Goals.Count(account, task.taskSubs, deed);
            foreach (var goal in moved) account.Push(new RespTaskScoreSubUpdate { data = goal });
            if (!moved.Exists(static goal => goal.status == TaskState.DONE)
                    || account.Recall<TplTaskScore>(task.taskMainId) is not { } row)
                continue;
            CountPoints(row, task);
            account.Push(new RespTaskScoreMainUpdate { data = task });
        }
    }

    /// <param name="convertReward">Buildings that the player wants to exchange for something else.</param>
    [Request<ReqGetTaskScoreReward>]
    static RespGetTaskScoreReward OpenChest(Account account, string taskMainId, int index, Dictionary<string, int> convertReward)
    {
        var row = account.Need<TplTaskScore>(taskMainId);
        if (!Take(account, row, index)) throw new RefusedException(ErrorCodes.NOT_THERE);
        return new()
        {
            index = index,
            rewards = account.GiveConverted(account.Need<TplRewardLib>(row.rewardIds[index]), [row.ownerMapId], convertReward,
                Causes.TaskScoreReward)
        };
    }

    /// <summary>Marks a chest as opened. Returns false if it isn't reached yet, or was opened before.</summary>
    static bool Take(Account account, TplTaskScore row, int index)
    {
        if (account.Get<TaskBook>().scores.GetValueOrDefault(row.id) is not { } task || index < 0
                || index >= Math.Min(row.rewardPoints.Length, task.rewardStatus.Length) // a new version may have more chests, or fewer
                || task.point < row.rewardPoints[index] || task.rewardStatus[index] != QMConfig.TASKSCORE_REWARD_STATUS_NOT_GET)
            return false;
        task.rewardStatus[index] = QMConfig.TASKSCORE_REWARD_STATUS_GOT;
        return true;
    }

    /// <summary>Opens all chests of a map that were reached and not opened, and returns what is in them.</summary>
    public static WithRewards[] TakeUnclaimed(Account account, string mapId)
    {
        if (account.Tables.Sorted<TplTaskScore>().FirstOrDefault(row => row.ownerMapId == mapId) is not { } row) return [];
        List<WithRewards> left = [];
        for (int i = 0; i < row.rewardIds.Length; i++)
            if (Take(account, row, i)) left.Add(account.Need<TplRewardLib>(row.rewardIds[i]));
        if (left.Count > 0) account.Push(new RespTaskScoreMainUpdate { data = account.Get<TaskBook>().scores[row.id] });
        return [.. left];
    }
}
