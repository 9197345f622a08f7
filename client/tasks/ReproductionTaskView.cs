/*
 * Shows one task with a grid of goals, and lets the player claim the reward of each goal or of the
 * whole. Show turns a map id into the task's id, SetData stores the id and fetches data and table
 * row, and Refresh draws them. Claims only send a request; the two moduleTask events then run
 * SetData again.
 */
namespace Town;

/// <summary>The task of a farm, which is a copy of a map: its goals, and the reward for all of them together.</summary>
public sealed class ReproductionTaskView : LayoutBase
{
    public Text titleText, rightDescText;
    public GridView scrollView;
    public CommonItem specialReward;
    public Node closeBtn, mask, claimBtn, claimedText, objClaim;

    string _curShowMap = "";
    RespCommon.TaskMainData? _curTaskData;
    TplReproductionTask? _curTaskTpl;

    public static void Show(string mapId) => Open<ReproductionTaskView>(view =>
    {
        // The same two lookups as in the menu button, so callers pass the plain id of the map they
        // are on.
        string id = moduleTpl.GetMainMapIdForReproduction(moduleTpl.GetMainMapId(mapId));
        view.SetData(id);
        moduleTask.SetReproductionTaskViewStatus(id, isNew: false);
    });

    protected override void OnCreated()
    {
        closeBtn.OnTap(Hide);
        mask.OnTap(Hide);
        claimBtn.OnTap(() =>
        {
            if (_curTaskData is { } task) moduleTask.GetReproductionTaskReward(task.taskMainId).Forget();
        });
    }

    public override void OnShow()
    {
        // Fetches the data anew under the remembered id, as _curTaskData still holds what the last
        // SetData found.
        Listen(moduleTask, ModuleTask.EVENT_REPRODUCTION_TASK_SUB_UPDATE, () => SetData(_curShowMap));
        Listen(moduleTask, ModuleTask.EVENT_REPRODUCTION_TASK_UPDATE, () => SetData(_curShowMap));
    }

    public void SetData(string mapId)
    {
        _curShowMap = mapId;
        _curTaskData = moduleTask.GetReproductionTaskMainData(mapId);
        _curTaskTpl = moduleTpl.GetReproductionTaskTpl(mapId);
        Refresh();
    }

    void Refresh()
    {
        var goals = _curTaskData?.taskSubs ?? [];
        scrollView.Show<ReproductionTaskSubItem>(goals.Length, (cell, row) => cell.SetData(goals[row]));
        // Without task data the grid is empty and the status counts as 0. The comparisons below
        // rely on TaskState.DONE being smaller than the status of a claimed task.
        int status = _curTaskData?.status ?? 0;
        objClaim.SetActive(status >= TaskState.DONE);
        claimBtn.SetActive(status == TaskState.DONE);
        claimedText.SetActive(status > TaskState.DONE);
        // Without a table row, texts and reward keep what they showed before.
        if (_curTaskTpl is not { } row) return;
        titleText.Value = UtilsFunc.I18n(row.nameId);
        rightDescText.Value = UtilsFunc.I18n(row.desc);
        specialReward.SetData(new(row.rewardId, row.rewardType, row.rewardNum), num_prefix: "x");
    }
}

/// <summary>One goal of a farm's task.</summary>
public sealed class ReproductionTaskSubItem : Component
{
    public Image taskIcon;
    public Text descText, countText;
    public Slider countSlider;
    public Node doneObj, claimBtn, objNum, objTextReward;
    public CommonItem rewardItem;

    RespCommon.TaskSubData? _curSubData;

    protected override void OnCreated() => claimBtn.OnTap(() =>
    {
        if (_curSubData is { } goal) moduleTask.GetReproductionTaskSubReward(goal.taskMainId, goal.taskSubId).Forget();
    });

    public void SetData(RespCommon.TaskSubData sub)
    {
        // Stored before the row lookup, so the claim button refers to this goal even when the row
        // is missing.
        _curSubData = sub;
        if (moduleTpl.GetReproductionTaskSubTpl(sub.taskSubId) is not { } row)
        {
            Log.Error("找不到TplReproductionTaskSub, id是 " + sub.taskSubId);
            return;
        }
        if (row.icon.Length > 1) taskIcon.SetTexture(row.icon);
        descText.Value = UtilsFunc.I18n(row.desc);
        rewardItem.SetData(new(row.rewardId, row.rewardType, row.rewardNum), num_prefix: "x");
        ShowStatus(sub.status);
        countText.Value = $"{sub.current}/{row.count}";
        // The cast keeps the fraction: 3 of 4 gives 0.75, where whole numbers would give 0.
        countSlider.Value = (float)sub.current / row.count;
    }

    void ShowStatus(int status)
    {
        // Any other status leaves the four nodes as they were. DOING shows count and reward, DONE
        // count and claim button, OVER only the done mark.
        if (status is not (TaskState.DOING or TaskState.DONE or TaskState.OVER)) return;
        objTextReward.SetActive(status == TaskState.DOING);
        objNum.SetActive(status != TaskState.OVER);
        claimBtn.SetActive(status == TaskState.DONE);
        doneObj.SetActive(status == TaskState.OVER);
    }
}
