/*
 * Looks up tasks by key or by the map they belong to, and works out which tasks lead up to a given
 * one. That last search follows the task ids in each row's condition and sorts what it has found
 * only at the end.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplTaskMain? GetTaskMainTpl(object? key) => Row<TplTaskMain>(key);
    public TplTaskSub? GetTaskSubTpl(object? key) => Row<TplTaskSub>(key);
    public TplTaskScore? GetTaskScoreTpl(object? key) => Row<TplTaskScore>(key);
    public TplTaskMap? GetTaskMapTplByMapId(object? key) => Row<TplTaskMap>(key);
    public TplTaskMapSub? GetTaskMapSubTpl(object? key) => Row<TplTaskMapSub>(key);
    public TplGoLogic? GetGoLogicTpl(object? key) => Row<TplGoLogic>(key);
    public TplTaskManual? GetTaskManualTpl(object? key) => Row<TplTaskManual>(key);
    public TplDailyTask? GetDailyTaskTpl(object? key) => Row<TplDailyTask>(key);

    /// <summary>A task with all that must be done before it.</summary>
    public List<TplTaskMain> GetTaskChainByTaskId(object? taskId)
    {
        // Two sets, because a task can be in the chain before its own conditions have been
        // followed. With one set, the Add in the loop would fail for such a task and end the walk
        // too early.
        HashSet<TplTaskMain> chain = [], walked = [];
        Walk(GetTaskMainTpl(taskId));
        // Equal sort values are settled by id, so the result doesn't depend on the path of the
        // walk. An unknown taskId gives an empty list.
        return [.. chain.OrderBy(static task => task.sort).ThenBy(static task => task.id, StringComparer.Ordinal)];

        void Walk(TplTaskMain? task)
        {
            while (task is not null && walked.Add(task)) // tasks may wait for each other in a circle
            {
                chain.Add(task);
                // All conditions but the first are walked by recursion; the first is followed by
                // the loop itself, so a long line of single conditions doesn't deepen the stack.
                foreach (string other in task.condition.Skip(1)) Walk(GetTaskMainTpl(other));
                if (GetTaskMainTpl(task.condition.FirstOrDefault()) is not { } before) return;
                chain.Add(before);
                // The earlier task is in the chain already, but the walk goes on through it only
                // if its logic is one of these two; otherwise this branch ends there.
                task = before.logic is QMConfig.TASKMAIN_LOGIC_FINISHTASK or QMConfig.TASKMAIN_LOGIC_CLAIMTASKREWARD ? before : null;
            }
        }
    }

    public bool HasTaskForMap(object? key) => Owner<TplTaskMain>(key, static row => row.OwnerMapIds) is not null;

    /// <summary>
    /// If several tasks belong to the map, the first by Tables.Order of the id; null if none does.
    /// </summary>
    public TplTaskScore? GetTaskScoreTplByMapId(object? key) =>
        Group<TplTaskScore>(static row => row.ownerMapId, static row => Tables.Order(row.id))[key]?[0];
}
