/*
 * Fills a row from the goal's table entry and the player's progress, where the count alone decides
 * whether it shows points or the done mark.
 */
namespace Town;

/// <summary>One goal that gives points.</summary>
public sealed class TaskActivitySubUIItem : Component
{
    public Picture tex_icon;
    public Text lbl_progress, lbl_desc;
    public Node lbl_points_desc;
    public Text lbl_points;
    public Node spr_guide, spr_done;

    public void SetData(string main_id, string sub_id, int sub_task_point)
    {
        // If either is missing, the row keeps its earlier look and tap.
        if (moduleTpl.GetTaskSubTpl(sub_id) is not { } row || moduleTask.GetSubTaskInfo(main_id, sub_id) is not { } goal) return;
        bool isDone = goal.current >= row.count, canGo = !isDone && row.showGo != 0;
        tex_icon.SetTexture(row.icon);
        lbl_desc.Value = UtilsFunc.I18n(row.desc);
        lbl_progress.Value = $"{goal.current}/{row.count}";
        lbl_points.Value = $"{sub_task_point}";
        foreach (var part in new[] { lbl_progress.Node, lbl_points_desc, lbl_points.Node }) part.SetActive(!isDone);
        spr_done.SetActive(isDone);
        spr_guide.SetActive(canGo);
        // Set on each call, with null if there is nowhere to go, so a reused row doesn't lead to
        // its earlier goal.
        Node.OnTap(canGo ? () => TaskDataManager.Instance.TaskGoto(row, ModuleTask.AsSubTask(goal)) : null);
    }
}
