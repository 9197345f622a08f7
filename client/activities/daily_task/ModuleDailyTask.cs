/*
 * Keeps the day's tasks in one list, from which the menu button, the window and its cells read. A
 * loaded or pushed list replaces it whole, a single pushed task is merged into it, and the answer
 * to a claim or deletion changes one status. Pushed news and those answers raise
 * EVENT_TASK_UPDATE, on which the window redraws; GetDailyTaskData fills the list without it.
 */
namespace Town;

/// <summary>The daily tasks (the Mayor's list): a few small ones for each day, chosen by the server.</summary>
public sealed class ModuleDailyTask : ModuleBase
{
    public const string EVENT_TASK_UPDATE = nameof(EVENT_TASK_UPDATE);

    [ForScripts] public const int DOING = TaskState.DOING, DONE = TaskState.DONE, OVER = TaskState.OVER;

    /// <summary>Null until the first list has come.</summary>
    List<RespCommon.DailyTask>? _dailyTasks;
    /// <summary>
    /// Starts in the past, so that the first GetRemainTime asks for the real time.
    /// </summary>
    int _nextRefreshTime = -1;

    public static int DAILY_TASK_COUNT => Settings.DailyTaskMaxTaskCount;

    public override void Init()
    {
        Watch<RespDailyTaskDataUpdate>(news => StoreTasks(news, tells: true));
        Watch<RespCommon.DailyTask>(StoreTask);
    }

    public override void ClearUserCache() => _dailyTasks = null;

    /// <summary>Loads the list. The game also starts without it.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetDailyTaskData();
        return true;
    }

    public async Task<bool> GetDailyTaskData() => StoreTasks(await moduleNet.SendOnceAsync(new ReqGetDailyTaskData()), tells: false);

    bool StoreTasks(RespCommonGetData<RespCommon.DailyTask>? reply, bool tells)
    {
        // Without an answer the old list stays; an empty list in an answer does replace it.
        if (reply?.data is not { } tasks) return false;
        _dailyTasks = [.. tasks.Where(static task => RowOf(task) is not null)];
        if (tells) DispatchEvent(EVENT_TASK_UPDATE);
        return true;
    }

    void StoreTask(RespCommon.DailyTask news)
    {
        _dailyTasks ??= []; // the first answer may have been lost
        if (Find(news.taskSubId) is { } known)
        {
            // Changed in place, because cells and DailyTaskView hold this same object, and the
            // view takes a task missing from the list as the sign of a new list.
            known.current = news.current;
            known.status = news.status;
            known.rewardNums = news.rewardNums;
        }
        else if (RowOf(news) is not null) _dailyTasks.Add(news);
        DispatchEvent(EVENT_TASK_UPDATE);
    }

    static TplDailyTask? RowOf(RespCommon.DailyTask task) => moduleTpl.GetDailyTaskTpl(task.taskSubId);

    RespCommon.DailyTask? Find(string id) => _dailyTasks?.Find(task => task.taskSubId == id);

    public List<RespCommon.DailyTask>? GetDailyTasks() => _dailyTasks;

    /// <summary>The tasks that are neither claimed nor crossed out.</summary>
    public List<RespCommon.DailyTask> GetActiveDailyTasks() => [.. (_dailyTasks ?? []).Where(static task => task.status != TaskState.OVER)];

    /// <summary>Seconds until there are new tasks.</summary>
    public int GetRemainTime()
    {
        int now = Now;
        // Asked for again only once the stored time has passed: with 1000 stored, 990 gives 10,
        // 1000 gives 0, and 1001 fetches the next one.
        if (_nextRefreshTime < now) _nextRefreshTime = TimeManager.GetServerNewDayTime();
        return _nextRefreshTime - now;
    }

    /// <summary>
    /// Claimed and deleted tasks both count as used: a maximum of 10 with 3 of them OVER leaves 7.
    /// Before the first list it is the full maximum.
    /// </summary>
    public int GetRemainTaskCount() => DAILY_TASK_COUNT - (_dailyTasks?.Count(static task => task.status == TaskState.OVER) ?? 0);

    public bool IsDailyTaskOpen() => _dailyTasks is { Count: > 0 } && GUIManager.Instance.MainMenuType != LayoutType.GuildMineMenuView;

    public bool CanClaimAnyTaskRewards() => _dailyTasks?.Exists(static task => task.status == TaskState.DONE) == true;

    /// <summary>
    /// The status is not checked here; DailyTaskItem asks only for tasks that are DOING.
    /// </summary>
    public async Task<bool> DeleteDailyTask(string taskSubId) =>
        Finish(taskSubId, await moduleNet.SendOnceAsync(new ReqDeleteDailyTask(taskSubId)));

    /// <param name="isAd">1 for twice the reward, after an advert.</param>
    public async Task<bool> GetDailyTaskReward(string taskSubId, int isAd)
    {
        // A claim for the same task that is still waiting for its answer blocks a second one, so a
        // double tap sends one request.
        if (Find(taskSubId) is not { status: TaskState.DONE }
                || moduleNet.IsWaiting<ReqGetDailyTaskReward>(ask => ask.taskSubId == taskSubId))
            return false;
        return Finish(taskSubId, await moduleNet.SendAsync(new ReqGetDailyTaskReward(taskSubId, isAd)));
    }

    bool Finish(string taskSubId, RespEndDailyTask? reply)
    {
        if (reply is null) return false;
        // Looked up again after the wait, since the list may have been replaced or cleared
        // meanwhile. An answer without a status counts as OVER.
        Find(taskSubId)?.status = reply.status ?? TaskState.OVER;
        DispatchEvent(EVENT_TASK_UPDATE);
        return true;
    }
}
