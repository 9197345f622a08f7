namespace Town.Server;

/// <summary>The tasks of the town, one after the other, and the side tasks of event maps.</summary>
static class MainTasks
{
    /// <summary>Returns the open tasks. First they follow what has changed in the game since the player was last here: new tasks and goals
    /// begin, and those that were taken out are forgotten.</summary>
    [Request<ReqGetTaskData>]
    static RespGetTaskData GetTasks(Account account)
    {
        var open = account.Get<TaskBook>().main;
        foreach (var task in open.Values.ToArray())
            if (account.Recall<TplTaskMain>(task.taskMainId) is not { } row) open.Remove(task.taskMainId);
            else if (task.status == TaskState.DOING)
            {
                task.taskSubs = Goals.Begin(account, row.id, row.subTaskList, inBag: row.is_main_task, begun: task.taskSubs);
                FinishWhenDone(account, task);
            }
        BeginDue(account, static _ => { });
        return new() { data = [.. open.Values] };
    }

    public static void BeginDue(Account account)
    {
        BeginDue(account, task => account.Push(new RespTaskCreate { data = task }));
        OfferDue(account);
    }

    static void BeginDue(Account account, Action<RespCommon.TaskMainData> tell)
    {
        foreach (var row in account.Tables.Sorted<TplTaskMain>())
            if (IsDue(account, row) && !IsOfferedByPerson(account, row.id)) tell(Begin(account, row));
    }

    static bool IsDue(Account account, TplTaskMain row)
    {
        var book = account.Get<TaskBook>();
        return row.mapType != QMConfig.MAP_TYPE_RIFT && !book.main.ContainsKey(row.id) && !book.finished.Contains(row.id)
            && row.condition.All(book.IsClaimed) && (row.is_main_task || row.OwnerMapIds.Any(book.runs.ContainsKey));
    }

    /// <summary>Lets people offer their task once the tasks that it waits for are done.</summary>
    static void OfferDue(Account account)
    {
        var home = PlayerMap.Home(account);
        foreach (var offer in account.Tables.Sorted<TplTaskManual>())
            if (account.Tables.Row<TplTaskMain>(offer.taskMainId) is { condition.Length: > 0 } row && IsDue(account, row)
                    && home.Person(offer.resId) is { status: QMConfig.NPC_STATUS_NORMAL } person)
            {
                person.status = QMConfig.NPC_STATUS_MANUAL_TASK;
                home.Change(person);
            }
    }

    /// <summary>Whether somebody on a map offers a task, or a guest brings it along.</summary>
    static bool IsOfferedByPerson(Account account, string taskId) =>
        account.Tables.Sorted<TplTaskManual>().Any(manual => manual.taskMainId == taskId)
        || account.Tables.Sorted<TplHomeEvent>().Any(guest => guest.targetId == taskId);

    static RespCommon.TaskMainData Begin(Account account, TplTaskMain row)
    {
        var task = account.Get<TaskBook>().main[row.id] = new()
        {
            taskMainId = row.id, status = TaskState.DOING, taskSubs = Goals.Begin(account, row.id, row.subTaskList, inBag: row.is_main_task)
        };
        account.ExpectStory(QMConfig.STORY_TRIGGER_TYPE_RECEIVETASK, row.id);
        FinishWhenDone(account, task);
        return task;
    }

    static bool FinishWhenDone(Account account, RespCommon.TaskMainData task)
    {
        if (task.status != TaskState.DOING || task.taskSubs!.Any(static goal => goal.status != TaskState.DONE)) return false;
        task.status = TaskState.DONE;
        account.Get<TaskBook>().finished.Add(task.taskMainId);
        account.ExpectStory(QMConfig.STORY_TRIGGER_TYPE_FINISHTASK, task.taskMainId);
        if (account.Tables.Row<TplTaskMain>(task.taskMainId)?.unlockNewMapId is { Length: > 0 } mapId)
            PlayerMap.Unlock(account, mapId);
        return true;
    }

    /// <summary>Whether no task keeps a map locked.</summary>
    public static bool IsMapFree(Account account, string mapId) =>
        Array.Find(account.Tables.Sorted<TplTaskMain>(), row => row.unlockNewMapId == mapId) is not { } task
        || account.Get<TaskBook>().finished.Contains(task.id);

    public static void Hear(Account account, Deed deed)
    {
        foreach (var task in account.Get<TaskBook>().main.Values.Where(static task => task.status == TaskState.DOING).ToArray())
            TellMoved(account, task, Goals.Count(account, task.taskSubs, deed));
        if (deed.What != Deeds.EnterMap) return;
        BeginDue(account);
        account.Push(new RespFinishTaskOfMapUsed { mapId = deed.MapId, finishTaskIds = [.. account.Get<TaskBook>().finished] });
    }

    /// <summary>Tells the client of goals that have moved, before the task: when that is done, the client looks at its goals.</summary>
    static void TellMoved(Account account, RespCommon.TaskMainData task, List<RespCommon.TaskSubData> moved)
    {
        foreach (var goal in moved) account.Push(new RespTaskSubUpdate { data = goal });
        if (moved.Count > 0 && FinishWhenDone(account, task))
            account.Push(new RespTaskMainUpdate { data = new() { taskMainId = task.taskMainId, status = task.status } });
    }

    /// <param name="convertRewards">Buildings that the player wants to exchange for something else.</param>
    [Request<ReqGetTaskReward>]
    static void GiveReward(Account account, string taskMainId, Dictionary<string, int> convertRewards)
    {
        var book = account.Get<TaskBook>();
        if (book.main.GetValueOrDefault(taskMainId) is not { status: TaskState.DONE }) throw new RefusedException(ErrorCodes.NOT_THERE);
        book.main.Remove(taskMainId);
        var row = account.Need<TplTaskMain>(taskMainId);
        account.GiveConverted(RewardOf(account, row), row.OwnerMapIds, convertRewards, Causes.TaskReward);
        BeginDue(account);
    }

    static WithRewards RewardOf(Account account, TplTaskMain row)
    {
        var own = row.relatedMapId == ""
            ? null
            : account.Tables.AtLevel<TplTaskMainDynamic>(row.id, PlayerMap.Of(account, row.relatedMapId).Info.enterLevel);
        return own ?? (WithRewards)row;
    }

    /// <summary>Ends the tasks of a map that are done but not claimed, and returns their rewards.</summary>
    public static WithRewards[] TakeUnclaimed(Account account, string mapId)
    {
        TplTaskMain[] done = [.. account.Tables.Sorted<TplTaskMain>().Where(row => row.OwnerMapIds.Contains(mapId)
            && account.Get<TaskBook>().main.GetValueOrDefault(row.id) is { status: TaskState.DONE })];
        foreach (var row in done) Withdraw(account, row.id);
        return [.. done.Select(row => RewardOf(account, row))];
    }

    [Request<ReqTaskSubFinish>]
    static void BuyGoal(Account account, string taskMainId, string taskSubId)
    {
        var task = account.Get<TaskBook>().main.GetValueOrDefault(taskMainId);
        var row = account.Need<TplTaskSub>(taskSubId);
        if (row.speedCost <= 0
                || Array.Find(task?.taskSubs ?? [], goal => goal.taskSubId == taskSubId) is not { status: TaskState.DOING } goal)
            throw new RefusedException(ErrorCodes.TOO_LATE);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, TaskRules.FinishPrice(row, goal.current), QMConfig.CHANGE_TYPE_TASKSUB_FINISH);
        goal.current = row.count;
        goal.status = TaskState.DONE;
        TellMoved(account, task!, [goal]);
    }

    /// <summary>Accepts a task that somebody on a map offers.</summary>
    [Request<ReqOpenTaskMain>]
    static void Accept(Account account, string mapId, string itemId, string taskMainId)
    {
        var map = PlayerMap.Of(account, mapId);
        var item = map.Get(itemId);
        if (item.status != QMConfig.NPC_STATUS_MANUAL_TASK
                || account.Tables.Part<TplTaskManual>(item.resourceId, item.resourceType, per: 100)?.taskMainId != taskMainId)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        item.status = QMConfig.NPC_STATUS_NORMAL;
        map.Change(item);
        HomeEvents.Stay(account, itemId);
        Offer(account, taskMainId);
    }

    /// <summary>Begins a task that no other one leads to, even if it was done before.</summary>
    public static void Offer(Account account, string taskId)
    {
        var book = account.Get<TaskBook>();
        if (taskId == "" || book.main.ContainsKey(taskId)) return; // somebody else offered the same
        book.finished.Remove(taskId);
        account.Push(new RespTaskCreate { data = Begin(account, account.Need<TplTaskMain>(taskId)) });
    }

    /// <summary>Takes back a task, because the person who offered it has gone, or the map on which it was to be done.</summary>
    public static void Withdraw(Account account, string taskId)
    {
        if (account.Get<TaskBook>().main.Remove(taskId))
            account.Push(new RespTaskMainUpdate { data = new() { taskMainId = taskId, status = TaskState.OVER } });
    }

    /// <summary>For testers: reaches all goals of a task at once.</summary>
    public static void Finish(Account account, string taskId)
    {
        if (account.Get<TaskBook>().main.GetValueOrDefault(taskId) is not { status: TaskState.DOING } task)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        List<RespCommon.TaskSubData> moved = [.. task.taskSubs!.Where(static goal => goal.status != TaskState.DONE)];
        foreach (var goal in moved)
        {
            goal.current = account.Tables.Row<TplTaskSub>(goal.taskSubId)?.count ?? goal.current;
            goal.status = TaskState.DONE;
        }
        TellMoved(account, task, moved);
    }

    /// <summary>Ends the tasks of a rift that is over. What was done there doesn't count in the next one.</summary>
    public static void ForgetRift(Account account)
    {
        var book = account.Get<TaskBook>();
        foreach (var task in account.Tables.Sorted<TplTaskMain>().Where(static row => row.mapType == QMConfig.MAP_TYPE_RIFT))
        {
            book.main.Remove(task.id);
            book.finished.Remove(task.id);
        }
        book.lasting.RemoveAll(known => account.Tables.Row<TplMap>(known.mapId) is { type: QMConfig.MAP_TYPE_RIFT });
    }
}
