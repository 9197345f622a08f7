/*
 * Shows the unfinished tasks as pages with a row of points below, starting at the card that was
 * tapped. Taps on a page or a point only move the grid; CenterPage then records the task that
 * arrives in the middle.
 */
namespace Town;

// The details of one task: who asks, what for, and what there is to do.
public partial class TaskView
{
    public Node obj_sub, btn_back_to_main;
    public GridView gv_sub_list;
    public Node gridPage, sprPageTemp;

    List<Player.MainTask> unfinished_main_task_list = [];
    readonly List<Node> pagePointList = [];

    public void ShowTaskDetail(int index)
    {
        obj_main.SetActive(false);
        obj_sub.SetActive(true);
        AnswersFrom = Clock.Time; // after the tap on its card the player sees it for the first time
        CurMainID = main_task_list[index].Id;
        // While the view is locked to a chain, its current task is the only page.
        if (lock_TaskID > 0 && CurrentOfChain() is { } current
                && unfinished_main_task_list.Find(task => $"{task.Id}" == current.id) is { } only)
            unfinished_main_task_list = [only];
        // A task that isn't among the pages gives -1, which becomes the first page.
        int page = Math.Max(0, unfinished_main_task_list.FindIndex(task => task.Id == CurMainID));
        gv_sub_list.Show<TaskSubItem>(unfinished_main_task_list.Count, (cell, row) =>
            cell.SetData(unfinished_main_task_list[row], row, () => TurnTo(row)));
        gv_sub_list.MoveToItemPos(page, tween: false);
        MarkPage(page);
    }

    void TurnTo(int page) => gv_sub_list.MoveToItemPos(page, tween: true);

    void MarkPage(int page)
    {
        sprPageTemp.SetActive(false);
        while (pagePointList.Count < unfinished_main_task_list.Count) pagePointList.Add(sprPageTemp.Copy(gridPage));
        for (int i = 0; i < pagePointList.Count; i++)
        {
            // Points are kept for reuse, so surplus ones are hidden, as is a lone one.
            pagePointList[i].SetActive(i < unfinished_main_task_list.Count && unfinished_main_task_list.Count > 1);
            pagePointList[i].Find("point")?.SetActive(i == page);
            // The loop variable is shared by all the handlers; without this copy each would turn
            // to its final value.
            int turned = i;
            pagePointList[i].OnTap(() => TurnTo(turned));
        }
    }

    void CenterPage(Node? cell, bool isCentered)
    {
        // A cell may still carry an index from a longer list, so it is checked before use.
        if (!isCentered || cell?.Get<TaskSubItem>() is not { } page || page.subIndex >= unfinished_main_task_list.Count) return;
        CurMainID = unfinished_main_task_list[page.subIndex].Id;
        TaskDataManager.Instance.ClearNewTaskBuffer(CurMainID);
        MarkPage(page.subIndex);
    }
}
