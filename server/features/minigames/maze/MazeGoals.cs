/*
 * Leads a player through the sub-tasks of a maze in the order of subTaskList. Begin sets the first
 * goal, Hear counts deeds towards it, and TakeOne pays for it and moves on to the next. After the
 * last goal TakeLast pays for the whole. Two states run side by side in maze.task: status belongs
 * to the current goal, mainStatus to the chain, and Tell pushes them to the client after changes.
 */
namespace Town.Server;

/// <summary>The goals of a maze, one patch after the other, and what lies at the end of the quilt.</summary>
static class MazeGoals
{
    const int DOING = QMConfig.TASK_STATUS_DOING, DONE = QMConfig.TASK_STATUS_DONE, REWARDED = QMConfig.TASK_STATUS_REWARD;

    public static void Begin(Account account, Maze maze, TplMaze row) => maze.task = new()
    {
        taskMainId = row.taskId, mainStatus = DOING, taskSubId = account.Need<TplTaskMaze>(row.taskId).subTaskList[0], status = DOING
    };

    static void Tell(Account account, Maze maze) => account.Push("taskMazeSubUpdate", new { data = maze.task });

    [Request("getTaskMazeData")]
    static object Get(Account account) => new { data = Mazes.Open(account).Maze.task };

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        // Deeds count only in a maze with a schedule and while the current goal is open. Those
        // done between reaching a goal and taking its reward are not carried over to the next.
        if (account.Get<Maze>() is not { scheduleId: not "", task: { status: DOING, mainStatus: DOING } task } maze) return;
        var goal = account.Need<TplTaskMazeSub>(task.taskSubId);
        if (!new Goal(goal.logic, goal.count, goal.targetIds, []).Asks(account, deed.What, deed.MapId, deed.Id)) return;
        // The same done elsewhere.
        if (deed.MapId != "" && account.Tables.Row<TplMap>(deed.MapId) is not { type: QMConfig.MAP_TYPE_MAZE }) return;
        Count(task, goal, deed.Count);
        Tell(account, maze);
    }

    static void Count(RespCommon.MazeTaskData task, TplTaskMazeSub goal, int more)
    {
        // Anything above the goal is cut off: at 4 of 5, a deed of 3 gives 5 and the goal is done.
        task.current = Math.Min(task.current + more, goal.count);
        if (task.current == goal.count) task.status = DONE;
    }

    [Request("getTaskMazeSubReward")]
    static RespGetCommonReward TakeOne(Account account, string taskMainId)
    {
        var (maze, row) = Mazes.Open(account);
        var task = maze.task;
        // After the last goal status is REWARDED, so a repeated request is refused here.
        if (task.taskMainId != taskMainId || task.status != DONE) throw new RefusedException(ErrorCodes.NOT_THERE);
        string[] all = account.Need<TplTaskMaze>(taskMainId).subTaskList;
        var rewards = account.Give(account.Need<TplTaskMazeSub>(task.taskSubId), Causes.MazeTask);
        if (Array.IndexOf(all, task.taskSubId) + 1 is var next && next < all.Length)
        {
            (task.taskSubId, task.status, task.current) = (all[next], DOING, 0);
            // A map already passed needn't be entered again, so such a goal is met at once. If the
            // first map were 100, the target 103 and finishNum 3, then 103 - 100 <= 3 holds and
            // the count is filled.
            var goal = account.Need<TplTaskMazeSub>(all[next]);
            // He was quicker than his goals.
            if (goal.logic == Deeds.EnterMap && goal.targetIds[0].ToInt() - row.firstMapId.ToInt() <= maze.data.finishNum)
                Count(task, goal, goal.count);
        }
        else (task.status, task.mainStatus) = (REWARDED, DONE);
        Tell(account, maze);
        return new() { rewards = rewards };
    }

    [Request("getTaskMazeReward")]
    static RespGetCommonReward TakeLast(Account account, string taskMainId)
    {
        var maze = Mazes.Open(account).Maze;
        if (maze.task.taskMainId != taskMainId || maze.task.mainStatus != DONE) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Set before the reward is given, so that a second request no longer finds DONE.
        maze.task.mainStatus = REWARDED;
        Tell(account, maze);
        return new() { rewards = account.Give(account.Need<TplTaskMaze>(taskMainId), Causes.MazeTask) };
    }
}
