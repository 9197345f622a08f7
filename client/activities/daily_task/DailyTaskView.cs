namespace Town;

/// <summary>The window of the daily tasks, which the Mayor gives, with the time until there are new ones.</summary>
public sealed class DailyTaskView : LayoutBase
{
    public Text tx_last_time, tx_last_task;
    public ListView taskList;
    public Node no_task_desc;

    /// <summary>The tasks as they were last shown. Those that have gone since then fade out.</summary>
    List<RespCommon.DailyTask> task_list = [];

    public override bool HideMainMenu => true;

    public static void Show() => Open<DailyTaskView>(static view => view.Begin());

    public override void OnShow() => Listen(moduleDailyTask, ModuleDailyTask.EVENT_TASK_UPDATE, Refresh);

    public override void OnHide() => task_list = [];

    void Begin()
    {
        taskList.RefreshRemoveIndex = FindGone;
        Refresh();
    }

    List<int> FindGone()
    {
        var now = moduleDailyTask.GetActiveDailyTasks();
        return [.. Enumerable.Range(0, task_list.Count).Where(i => !now.Exists(task => task.taskSubId == task_list[i].taskSubId))];
    }

    void Refresh()
    {
        var now = moduleDailyTask.GetActiveDailyTasks();
        // A question about yesterday's list would cross out the same kind of task on the new one.
        if (task_list.Exists(static task => moduleDailyTask.GetDailyTasks()?.Contains(task) == false)) TakeBackQuestions();
        taskList.Node.SetActive(now.Count > 0);
        no_task_desc.SetActive(now.Count == 0);
        taskList.Show<DailyTaskItem>(now.Count, static (cell, row) => cell.SetData(row));
        tx_last_task.Value = $"{moduleDailyTask.GetRemainTaskCount()}";
        task_list = now;
    }

    protected override void Update() => tx_last_time.Value = UtilsFunc.formatH2M2S2Timer(moduleDailyTask.GetRemainTime());
}
