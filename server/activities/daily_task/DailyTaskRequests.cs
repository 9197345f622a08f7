namespace Town.Server;

/// <summary>The daily tasks (the Mayor's list): six new ones each day. The third and the sixth also bring a gem.</summary>
static class DailyTaskRequests
{
    [Kept("Town.Server.DailyTaskRequests+MayorsList")]
    sealed class DailyTasks
    {
        public int day;
        public List<RespCommon.DailyTask> tasks = [];
    }

    static List<RespCommon.DailyTask> TasksOf(Account account) => account.Get<DailyTasks>().tasks;

    [Request<ReqGetDailyTaskData>]
    static RespCommonGetData<RespCommon.DailyTask> GetTasks(Account account)
    {
        Renew(account);
        return new() { data = [.. TasksOf(account)] };
    }

    /// <summary>Writes a new list at midnight, or when the player reaches the level for the first one. What was done and not claimed comes
    /// by letter.</summary>
    [EverySecond]
    static void Turn(Account account)
    {
        if (Renew(account)) account.Push(new RespDailyTaskDataUpdate { data = [.. TasksOf(account)] });
    }

    static bool Renew(Account account)
    {
        var list = account.Get<DailyTasks>();
        if (account.Record.level < account.Settings.DailyTaskLevel || !account.World.IsNewDay(ref list.day)) return false;
        account.SendPrizes(Mail.UNCLAIMED, list.tasks.Where(static task => task.status == TaskState.DONE)
            .SelectMany(task => account.Tables.Row<TplDailyTask>(task.taskSubId) is { } row
                ? row.rewardIds.Zip(row.rewardTypes, task.rewardNums)
                : []));
        list.tasks = [];
        int count = account.Settings.DailyTaskMaxTaskCount;
        for (int number = 1; number <= count; number++)
            if (Choose(account, list.tasks, isSpecial: number % 3 == 0) is { } row)
                list.tasks.Add(new() { taskSubId = row.id, status = TaskState.DOING, rewardNums = AmountsOf(account, row) });
        return true;
    }

    /// <summary>Chooses a task that isn't on the list yet, suits the player's level, needs no building that they lack, and asks for no more
    /// decorations than the shop still has.</summary>
    static TplDailyTask? Choose(Account account, List<RespCommon.DailyTask> chosen, bool isSpecial)
    {
        int level = account.Record.level;
        var home = PlayerMap.Home(account);
        return Drops.One([.. from row in account.Tables.Sorted<TplDailyTask>()
                where (row.isSpecial != 0) == isSpecial && row.unlockLevel <= level && (row.lockLevel == 0 || level < row.lockLevel)
                where !chosen.Exists(task => task.taskSubId == row.id)
                where row.buildingId == "" || home.Has(row.buildingId)
                where Goals.DecorationsForSale(account, new(row.logic, row.count, row.targetIds, [])) is not { } left || left >= row.count
                select row],
            static row => row.weight, account.World.Dice());
    }

    /// <summary>The amounts of a task's rewards. Gold and experience grow with the level: rows give them in per cent of an order.</summary>
    static int[] AmountsOf(Account account, TplDailyTask row) => [.. row.rewardTypes.Select((type, i) =>
    {
        int number = account.World.Dice().Next(row.rewardNumsMin[i], row.rewardNumsMax[i] + 1);
        return (type, row.rewardIds[i]) switch
        {
            (QMConfig.MAPITEM_TYPE_FINANCE, QMConfig.PRICE_TYPE_MONEY) => Math.Max(1, account.OrderWorth * number / 100),
            (QMConfig.MAPITEM_TYPE_EXP, _) => Math.Max(1, account.OrderWorth * number / 450),
            _ => number
        };
    })];

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        foreach (var task in TasksOf(account).Where(static task => task.status == TaskState.DOING))
        {
            if (account.Tables.Row<TplDailyTask>(task.taskSubId) is not { } row || row.logic != deed.What
                    || (row.targetIds.Length > 0 && !row.targetIds.Contains(deed.Id)))
                continue;
            task.current = Math.Min(row.count, task.current + deed.Count);
            if (task.current >= row.count) task.status = TaskState.DONE;
            account.Push(task);
        }
    }

    static RespCommon.DailyTask Find(Account account, string taskSubId, int status) =>
        TasksOf(account).Find(task => task.taskSubId == taskSubId && task.status == status)
        ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    [Request<ReqDeleteDailyTask>]
    static RespEndDailyTask CrossOut(Account account, string taskSubId)
    {
        var task = Find(account, taskSubId, TaskState.DOING);
        task.status = TaskState.OVER;
        return new() { status = task.status };
    }

    [Request<ReqGetDailyTaskReward>]
    static RespEndDailyTask Pay(Account account, string taskSubId, int isAd)
    {
        var task = Find(account, taskSubId, TaskState.DONE);
        var row = account.Need<TplDailyTask>(taskSubId);
        task.status = TaskState.OVER;
        var rewards = account.Give(row.rewardIds, task.rewardNums, row.rewardTypes, Causes.DailyTask,
            AdvertRequests.TimesFor(account, isAd == 1));
        account.Did(Deeds.DailyTask, "", taskSubId);
        return new() { status = task.status, rewards = rewards };
    }

    /// <summary>At work: the first three points are done, the next one is half done.</summary>
    [Prepared("gallery"), Prepared("days")]
    static void WithList(Account account)
    {
        account.GrowTo(12);
        Renew(account);
        foreach (var (index, task) in TasksOf(account).Take(4).Index())
        {
            int count = account.Need<TplDailyTask>(task.taskSubId).count;
            (task.current, task.status) = index < 3 ? (count, TaskState.DONE) : (count / 2, TaskState.DOING);
        }
    }
}
