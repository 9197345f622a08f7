/*
 * Fills one cell of the task list from an index into the active tasks, and answers taps to go,
 * delete or claim. SetData stores the task, its table row and its rewards, which the tap handlers
 * read later. The list can be redrawn while a question or the reward chest is open, so those
 * handlers hold on to the task's id and not to the cell's current task.
 */
namespace Town;

/// <summary>One of the day's tasks. A tap leads to where it can be done; once it is done, its reward can be claimed.</summary>
public sealed class DailyTaskItem : Component
{
    public Node btn_delete, btn_claim;
    public Picture icon;
    public Text tx_name, tx_process;
    public Slider slider_process;
    public CommonItem[] rewardItems;

    RespCommon.DailyTask _task;
    TplDailyTask? _row;
    RewardItemData[] _rewards = [];

    protected override void OnCreated()
    {
        btn_delete.OnTap(Delete);
        btn_claim.OnTap(Claim);
        Node.OnTap(Go);
    }

    public void SetData(int index)
    {
        var tasks = moduleDailyTask.GetActiveDailyTasks();
        // An index past the end, or a task without a table row, hides the cell.
        _row = index < tasks.Count ? moduleTpl.GetDailyTaskTpl(tasks[index].taskSubId) : null;
        Node.SetActive(_row is not null);
        if (_row is not { } row) return;
        _task = tasks[index];
        slider_process.Node.SetActive(_task.status != TaskState.DONE);
        btn_claim.SetActive(_task.status == TaskState.DONE);
        // Empty parameters are dropped, so if only descParam2 is filled it becomes the first
        // argument of the text.
        string[] names = [.. new[] { row.descParam1, row.descParam2 }.Where(static name => name != "")];
        tx_name.Value = UtilsFunc.I18n(row.desc, [.. names.Select(static name => UtilsFunc.I18n(name))]);
        if (row.icon.Length == 2) icon.SetTexture(row.icon);
        // Capped at the goal: 7 of 5 reads "5/5".
        int done = Math.Min(_task.current, row.count);
        tx_process.Value = $"{done}/{row.count}";
        // The cast keeps the fraction (3 of 4 gives 0.75), and the lower bound of 1 avoids
        // dividing by zero.
        slider_process.Value = (float)done / Math.Max(1, row.count);
        ShowRewards(row);
    }

    void ShowRewards(TplDailyTask row)
    {
        // The shorter list decides: three ids with two amounts give two rewards. rewardTypes must
        // reach as far.
        int count = Math.Min(row.rewardIds.Length, _task.rewardNums.Length);
        _rewards = [.. Enumerable.Range(0, count)
            .Select(i => new RewardItemData(row.rewardIds[i], row.rewardTypes[i], _task.rewardNums[i]))];
        rewardItems.Show(count, (cell, i) => cell.SetData(_rewards[i], num_prefix: "x"));
    }

    void Delete()
    {
        if (_task.status != TaskState.DOING)
        {
            moduleView.ShowStaticTipsWithId("ui.dailytask.tips.cantdelete");
            return;
        }
        string id = _task.taskSubId;
        ConfirmView.Show(UtilsFunc.I18n("ui.dailytask.delete.title"), UtilsFunc.I18n("ui.dailytask.delete.desc"), tex: true,
            () => moduleDailyTask.DeleteDailyTask(id).Forget());
    }

    void Claim()
    {
        if (_task.status != TaskState.DONE || _rewards is []) return;
        string id = _task.taskSubId;
        CommonChestRewardAnimView.ShowRewards(_rewards, onClaim: () => Claim(id, 0), onAd: () => Claim(id, 1), adMultiplier: 2);
    }

    /// <summary>Claims the reward, or says that it is too late: there may be a new list since the chest was opened.</summary>
    static async Task<bool> Claim(string id, int isAd)
    {
        var daily = moduleDailyTask;
        if (await daily.GetDailyTaskReward(id, isAd)) return true;
        // Only a loaded list that no longer has this task as DONE brings the message; if the claim
        // failed and the task is still DONE, nothing is said here.
        if (daily.GetDailyTasks()?.Exists(task => task.taskSubId == id && task.status == TaskState.DONE) == false)
            moduleView.ShowStaticTipsWithId(CommonTexts.NOT_THERE);
        return false;
    }

    void Go()
    {
        if (_task.status != TaskState.DOING || _row is not { } row) return;
        GUIManager.Instance.HideLayout(LayoutType.DailyTaskView);
        moduleItem.ItemGoLogic("", row.goLogicId);
    }
}
