/*
 * Shows a task's progress and reward, joining its table row with the player's record from
 * ModuleComeBack. The status decides what a tap does: the button claims a finished task, and the
 * cell itself leads to where an unfinished one is done.
 */
namespace Town;

/// <summary>A task for returning players.</summary>
public sealed class ComeBackTaskItem : Component
{
    public Picture task_icon;
    public Text lbl_schedule, lbl_task_desc, lbl_point;
    public Slider slider_schedule;
    public Node root_reward, btn_receive, obj_received;
    public CommonItem[] rewards;

    public void SetData(TplComeBackTask tpl, int index)
    {
        if (moduleComeBack.GetTaskData(tpl.id) is not { } task) return;
        bool isOver = task.status == TaskState.OVER;
        btn_receive.SetActive(task.status == TaskState.DONE);
        obj_received.SetActive(isOver);
        root_reward.SetActive(!isOver);
        slider_schedule.Node.SetActive(!isOver);
        // The cast keeps the fraction: 3 of 4 gives 0.75, where whole numbers would give 0.
        slider_schedule.Value = (float)task.current / Math.Max(1, tpl.count);
        if (tpl.icon.Length > 1) task_icon.SetTexture(tpl.icon);
        lbl_schedule.Value = $"{task.current}/{tpl.count}";
        lbl_task_desc.Value = UtilsFunc.I18n(tpl.desc);
        lbl_point.Value = $"{tpl.score}";
        rewards.ShowRewards(tpl, tipsTop: index == 0);
        btn_receive.OnTap(() => moduleComeBack.GetComeBackTaskRewards(tpl.id).Forget());
        // Null takes away the tap that the cell may still have from an earlier state or another
        // task.
        Node.OnTap(task.status != TaskState.DOING ? null : () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.ComeBackFuncView);
            moduleItem.ItemGoLogic("", tpl.goLogicId);
        });
    }
}
