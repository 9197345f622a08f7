/*
 * Leads an account through the goals of its maze, which are worked on one at a time. Hear counts
 * deeds toward the current goal, TakeOne pays for a finished one and lets EndGoal move on, and
 * TakeLast pays the final prize. The state is in maze.task: status belongs to the current goal,
 * mainStatus to the whole list. When the maze closes, SendUnclaimed hands out what was reached but
 * not fetched.
 */
namespace Town.Server;

/// <summary>The goals of the maze, one after the other, and the prize for the last one.</summary>
static class MazeGoals
{
    /// <summary>
    /// Replaces the whole task, so earlier progress is lost. The list of goals must have at least
    /// one entry.
    /// </summary>
    public static void Begin(Account account, Maze maze, TplMaze row) => maze.task = new()
    {
        taskMainId = row.taskId, mainStatus = TaskState.DOING,
        taskSubId = account.Need<TplTaskMaze>(row.taskId).subTaskList[0], status = TaskState.DOING
    };

    static void Tell(Account account, Maze maze) => account.Push(maze.task);

    [Request<ReqGetTaskMazeData>]
    static RespCommonUpdate<RespCommon.MazeTaskData> Get(Account account)
    {
        var (maze, row) = Mazes.Open(account);
        // If the tables no longer know the current goal, the list starts over. A list that is
        // already done is left alone.
        if (maze.task.mainStatus == TaskState.DOING && account.Recall<TplTaskMazeSub>(maze.task.taskSubId) is null)
            Begin(account, maze, row);
        return new() { data = maze.task };
    }

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        // A finished goal whose reward hasn't been fetched counts no deeds, and neither does the
        // goal after it until EndGoal makes it current.
        if (account.Get<Maze>() is not { scheduleId: not "", task: { status: TaskState.DOING, mainStatus: TaskState.DOING } task } maze)
            return;
        if (account.Recall<TplTaskMazeSub>(task.taskSubId) is not { } goal
                || !new Goal(goal.logic, goal.count, goal.targetIds, []).Asks(account, deed.What, deed.MapId, deed.Id))
            return;
        // The same deed on another map doesn't count.
        if (deed.MapId != "" && account.Tables.Row<TplMap>(deed.MapId) is not { type: QMConfig.MAP_TYPE_MAZE }) return;
        Count(task, goal, deed.Count);
        Tell(account, maze);
    }

    static void Count(RespCommon.MazeTaskData task, TplTaskMazeSub goal, int more)
    {
        // Progress stops at the goal's count, which is why the test for equality is enough: 8 of
        // 10 plus 5 gives 10 and DONE.
        task.current = Math.Min(task.current + more, goal.count);
        if (task.current == goal.count) task.status = TaskState.DONE;
    }

    [Request<ReqGetTaskMazeSubReward>]
    static RespGetCommonReward TakeOne(Account account, string taskMainId)
    {
        var maze = Mazes.Open(account).Maze;
        if (maze.task.taskMainId != taskMainId || maze.task.status != TaskState.DONE) throw new RefusedException(ErrorCodes.NOT_THERE);
        // EndGoal runs before Give and returns the old goal, so the reward is for that one while
        // Tell already shows the next.
        var rewards = account.Give(EndGoal(account, maze), Causes.MazeTask);
        Tell(account, maze);
        return new() { rewards = rewards };
    }

    /// <summary>Ends the current goal, and begins the next one.</summary>
    /// <returns>The goal that has ended, with its rewards.</returns>
    static TplTaskMazeSub EndGoal(Account account, Maze maze)
    {
        var task = maze.task;
        var done = account.Need<TplTaskMazeSub>(task.taskSubId);
        string[] all = account.Need<TplTaskMaze>(task.taskMainId).subTaskList;
        // After the last goal this equals the length of the list, which ends it. An id that isn't
        // in the list gives 0, the first goal.
        int next = Array.IndexOf(all, task.taskSubId) + 1;
        if (next < all.Length)
        {
            task.taskSubId = all[next];
            task.status = TaskState.DOING;
            // Must be cleared before Count below, which adds to it.
            task.current = 0;
            // A goal to enter a map is compared by its distance from the first map. If that is
            // 4001 and the target 4003, the distance is 2, and the goal is done at once from a
            // finishNum of 2. This needs map ids that follow one another.
            var goal = account.Need<TplTaskMazeSub>(all[next]);
            // The player may have been there before it became a goal.
            if (goal.logic == Deeds.EnterMap && goal.targetIds[0].ToInt() - FirstMapOf(account, task) <= maze.data.finishNum)
                Count(task, goal, goal.count);
        }
        else
        {
            // No goal is open any more, so Hear and TakeOne stop here, and mainStatus lets
            // TakeLast pay the prize.
            task.status = TaskState.REWARDED;
            task.mainStatus = TaskState.DONE;
        }
        return done;
    }

    /// <summary>
    /// Takes the first maze row with this list of goals, and throws if there is none.
    /// </summary>
    static int FirstMapOf(Account account, RespCommon.MazeTaskData task) =>
        account.Tables.Sorted<TplMaze>().First(row => row.taskId == task.taskMainId).firstMapId.ToInt();

    [Request<ReqGetTaskMazeReward>]
    static RespGetCommonReward TakeLast(Account account, string taskMainId)
    {
        var maze = Mazes.Open(account).Maze;
        if (maze.task.taskMainId != taskMainId || maze.task.mainStatus != TaskState.DONE) throw new RefusedException(ErrorCodes.NOT_THERE);
        maze.task.mainStatus = TaskState.REWARDED;
        Tell(account, maze);
        return new() { rewards = account.Give(account.Need<TplTaskMaze>(taskMainId), Causes.MazeTask) };
    }

    /// <summary>Sends by letter what was reached and not claimed when the maze closes.
    /// Its own currency and the like go to the leftovers.</summary>
    public static void SendUnclaimed(Account account, Maze maze)
    {
        var task = maze.task;
        // EndGoal needs both rows, so without them nothing is sent.
        if (account.Recall<TplTaskMaze>(task.taskMainId) is null || account.Recall<TplTaskMazeSub>(task.taskSubId) is null) return;
        // One call of EndGoal may not be enough, because the next goal can be done as soon as it
        // begins. The loop ends at a goal still being worked on or after the last one.
        List<WithRewards> left = [];
        while (maze.task.status == TaskState.DONE) left.Add(EndGoal(account, maze));
        // Comes after the loop, which may only just have ended the last goal and made the final
        // prize due.
        if (maze.task.mainStatus == TaskState.DONE)
        {
            maze.task.mainStatus = TaskState.REWARDED;
            left.Add(account.Need<TplTaskMaze>(maze.task.taskMainId));
        }
        if (left.Count == 0) return;
        // The key is true for prizes that aren't exclusive to the maze. Those go by letter, the
        // others straight to the account.
        var prizes = left.SelectMany(static row => row.Rewards)
            .ToLookup(prize => account.Tables.Row<TplMazeExclusiveItem>(prize.Id) is null);
        foreach (var (id, _, count) in prizes[false]) account.Give(id, count, Causes.MazeTask);
        account.SendPrizes(Mail.UNCLAIMED, prizes[true]);
        Tell(account, maze);
    }
}
