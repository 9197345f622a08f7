/*
 * Keeps the score tasks of event maps by task id and turns their state into points, chests and
 * sorted goals. Pushes change the records and send EVENT_TASKSCORE_UPDATE, on which the window
 * reads the goals again through GetTaskSubByGroup. Two scores exist side by side: the one worked
 * out from finished goals, which decides whether a chest can be opened, and the cached one from
 * which the bar starts. GetScoreTaskReward opens a chest and marks it in the same record.
 */
namespace Town;

// The goals of an event map: each gives points, and points open chests.
public sealed partial class ModuleTask
{
    /// <summary>How many points the window has shown, by task.</summary>
    readonly Dictionary<string, int> _taskActivityScoreDict = [];

    public RespCommon.TaskScoreData? GetTaskScoreData(object id) => _dictScoreTask.GetValueOrDefault($"{id}");

    public RespCommon.TaskSubData? GetSubTaskInfo(string main_task_id, string sub_task_id) =>
        Array.Find(GetTaskScoreData(main_task_id)?.taskSubs ?? [], goal => goal.taskSubId == sub_task_id);

    // ---- what the server tells

    void _OnTaskScoreCreate(RespTaskScoreCreate push) => _UpdateScoreTask(push.data);

    void _UpdateScoreTask(RespCommon.TaskScoreData activityData)
    {
        var row = moduleTpl.GetTaskScoreTpl(activityData.taskMainId);
        if (activityData.status == TaskState.OVER && row is not null)
        {
            // For a task that is over, the goals are rebuilt from the config as all done, and the
            // last threshold becomes its points, whatever the server sent for either.
            FinishAll(activityData, row);
            if (row.rewardPoints is [.., var most]) activityData.point = most;
        }
        // Must be stored before SetCacheTaskActScore runs, which looks up the chests' states in
        // this dictionary.
        _dictScoreTask[activityData.taskMainId] = activityData;
        if (activityData.status == TaskState.DONE) StoryDataManager.Instance.CheckStoryByTaskScoreID(activityData.taskMainId);
        SetCacheTaskActScore(activityData.taskMainId, activityData.point, init: true);
        DispatchEvent(EVENT_TASKSCORE_UPDATE);
    }

    static void FinishAll(RespCommon.TaskScoreData task, TplTaskScore row) =>
        task.taskSubs = [.. row.subTaskList.Select(id => new RespCommon.TaskSubData
        {
            taskMainId = row.id, taskSubId = id, status = TaskState.DONE, current = moduleTpl.GetTaskSubTpl(id)?.count ?? 0
        })];

    void _OnUpdateScoreTaskMain(RespTaskScoreMainUpdate push)
    {
        if (GetTaskScoreData(push.data.taskMainId) is not { } task) return;
        // Read before the status is overwritten, so that the end is noted only when this push is
        // what closes the task.
        bool wasOpen = task.status < TaskState.DONE;
        task.status = push.data.status;
        task.rewardStatus = push.data.rewardStatus;
        task.point = push.data.point;
        if (task.status == TaskState.OVER && moduleTpl.GetTaskScoreTpl(task.taskMainId) is { } row) FinishAll(task, row);
        if (wasOpen) CheckFinishActivityScoreTask(task);
        if (task.status == TaskState.DONE) StoryDataManager.Instance.CheckStoryByTaskScoreID(task.taskMainId);
        DispatchEvent(EVENT_TASKSCORE_UPDATE);
    }

    void _OnUpdateScoreTaskSub(RespTaskScoreSubUpdate push)
    {
        if (GetTaskScoreData(push.data.taskMainId) is not { } task) return;
        if (Replace(task.taskSubs, push.data, all: false) && push.data.status == TaskState.DONE)
            StoryDataManager.Instance.CheckStoryByTaskScoreSubID(push.data.taskMainId, push.data.taskSubId);
        DispatchEvent(EVENT_TASKSCORE_UPDATE);
    }

    // ---- points

    /// <summary>The points earned on a map so far.</summary>
    public int GetTaskCurScore(object mapId)
    {
        // Goals and points are matched by position: with goals [a, b, c] giving [10, 20, 30], and
        // a and c done, the result is 40. A goal missing from the config has index -1 and adds 0.
        if (moduleTpl.GetTaskScoreTplByMapId($"{mapId}") is not { } row || GetTaskScoreData(row.id) is not { } task) return 0;
        return (task.taskSubs ?? []).Where(static goal => goal.status == TaskState.DONE)
            .Sum(goal => row.finishAddPoints.ElementAtOrDefault(Array.IndexOf(row.subTaskList, goal.taskSubId)));
    }

    /// <summary>Whether there are enough points for a chest that hasn't been opened.</summary>
    public bool HasTaskScoreReward(string mapId)
    {
        if (moduleTpl.GetTaskScoreTplByMapId(mapId) is not { } row || GetTaskScoreData(row.id) is not { } task) return false;
        int points = GetTaskCurScore(mapId);
        return row.rewardPoints.Zip(task.rewardStatus ?? [])
            .Any(chest => points >= chest.First && chest.Second == QMConfig.TASKSCORE_REWARD_STATUS_NOT_GET);
    }

    /// <param name="init">Whether the bar reaches chests that wait once more: it then starts at the one before them.</param>
    public void SetCacheTaskActScore(string taskMainId, int score, bool init)
    {
        if (init && GetTaskScoreData(taskMainId)?.rewardStatus is { } taken
                && moduleTpl.GetTaskScoreTpl(taskMainId)?.rewardPoints is { } points)
            score = StartOfBar(score, taken, points);
        _taskActivityScoreDict[taskMainId] = score;
    }

    /// <summary>
    /// Finds the first waiting chest that the score reaches and starts at the threshold before it.
    /// With thresholds [50, 100, 150], the first chest taken and a score of 120, the second chest
    /// waits, so the bar starts at 50; with 80 nothing is reached and it stays at 80. If the first
    /// chest still waits, 120 gives 0 and 30 stays 30.
    /// </summary>
    static int StartOfBar(int score, int[] taken, int[] points)
    {
        if (taken is [QMConfig.TASKSCORE_REWARD_STATUS_NOT_GET, ..]) return score < points[0] ? score : 0;
        for (int i = 1; i < Math.Min(taken.Length, points.Length); i++)
            if (taken[i] == QMConfig.TASKSCORE_REWARD_STATUS_NOT_GET && score >= points[i]) return points[i - 1];
        return score;
    }

    public int GetCacheTaskActScore(string taskMainId) => _taskActivityScoreDict.GetValueOrDefault(taskMainId);

    // ---- in which order goals are shown

    bool IsUnfinished(string taskId, string goalId) =>
        (GetSubTaskInfo(taskId, goalId)?.current ?? 0) < (moduleTpl.GetTaskSubTpl(goalId)?.count ?? 0);

    /// <summary>The goals in the order in which they are shown: those of a group together, and what is done at the end.</summary>
    /// <param name="scorePoint">The points that each gives.</param>
    public List<List<string>> GetTaskSubByGroup(TplTaskScore tplScore, out List<List<int>> scorePoint)
    {
        // Goal ids must not repeat in the config row, as ToDictionary throws on a second equal
        // key.
        var points = tplScore.subTaskList.Zip(tplScore.finishAddPoints).ToDictionary(static pair => pair.First, static pair => pair.Second);
        // A goal without a group forms its own, under its id; the prefix keeps group 3 apart from
        // a goal with id 3. Unfinished goals sort first within a group, so group[0] is done only
        // if the whole group is. With a done and alone, and b done and c open in one group, the
        // result is [[c, b], [a]]. Ties keep the config's order.
        var groups = tplScore.subTaskList
            .GroupBy(static id => moduleTpl.GetTaskSubTpl(id)?.group is > 0 and var group ? $"group {group}" : id)
            .Select(group => group.OrderBy(id => !IsUnfinished(tplScore.id, id)).ToList())
            .OrderBy(group => !IsUnfinished(tplScore.id, group[0])).ToList();
        // Has the same shape as the groups, so one row index serves both lists.
        scorePoint = [.. groups.Select(group => group.ConvertAll(id => points.GetValueOrDefault(id)))];
        return groups;
    }

    [ForScripts] public List<string> GetSortSubTaskIds(int map_id, string main_task_id, out List<int> _point_list)
    {
        var row = moduleTpl.GetTaskScoreTplByMapId($"{map_id}") ?? new();
        var sorted = row.subTaskList.Distinct().OrderBy(id => !IsUnfinished(main_task_id, id)).ToList();
        // Points are looked up by id in the config row, because sorting has moved the goals away
        // from their positions there.
        _point_list = sorted.ConvertAll(id => row.finishAddPoints.ElementAtOrDefault(Array.IndexOf(row.subTaskList, id)));
        return sorted;
    }

    // ---- the end

    /// <summary>Whether no goal of this event map is left. Those of older events may stay open for ever.</summary>
    public bool GetFinishActivityScoreTask(object mapId) =>
        GetTaskScoreData(moduleTpl.GetTaskScoreTplByMapId($"{mapId}")?.id ?? "") is not { status: < TaskState.DONE };

    void CheckFinishActivityScoreTask(RespCommon.TaskScoreData task)
    {
        // Does nothing while the task is open; otherwise it raises the flag for the closing
        // animation and stores the time for this player and map.
        if (task.status < TaskState.DONE || moduleTpl.GetTaskScoreTpl(task.taskMainId) is not { ownerMapId: var map }) return;
        isPlayFinishActivityScoreTaskAni = true;
        Preferences.Set($"finishActScoreTask_{moduleUser.userId}_{map}", Now);
    }

    /// <summary>Opens a chest. What was in it is shown by the window that asked.</summary>
    /// <returns>Whether it is open now.</returns>
    public async Task<bool> GetScoreTaskReward(int taskId, int index, List<TplReproductionConversion>? needConvertList)
    {
        string taskMainId = $"{taskId}";
        // Only a second request for the same chest of the same task is turned away here.
        if (moduleNet.IsWaiting<ReqGetTaskScoreReward>(ask => ask.taskMainId == taskMainId && ask.index == index)) return false;
        var request = new ReqGetTaskScoreReward(taskMainId, index, BuildingsIn(needConvertList));
        if (await moduleNet.DoOnceAsync(request) is null) return false;
        // The record is looked up after the wait, since a push may have replaced it or its chest
        // states meanwhile. Marking the chest here keeps HasTaskScoreReward from counting it
        // again.
        if (GetTaskScoreData(taskMainId) is { } task && index < task.rewardStatus?.Length)
        {
            task.rewardStatus[index] = QMConfig.TASKSCORE_REWARD_STATUS_GOT;
            DispatchEvent(EVENT_TASKSCORE_UPDATE);
        }
        if (needConvertList is null) return true;
        ShowExchanged(needConvertList);
        // ShowExchanged lists only badges and faces, so what is paid in place of a building is
        // shown here, row by row.
        foreach (var row in needConvertList.Where(static row => row.resourceType == QMConfig.MAPITEM_TYPE_BUILD))
            ClaimRewardsView.Show([new() { ItemId = row.currencyId.ToInt(), ItemNum = row.currencyNum }], show_mask: true, null,
                QMConfig.MAPITEM_TYPE_ITEM);
        return true;
    }
}
