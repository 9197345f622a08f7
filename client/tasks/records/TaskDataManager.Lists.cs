namespace Town;

// The player's main tasks as windows and menu see them: which are new, and which are done.
public sealed partial class TaskDataManager
{
    const int NEWS_NONE = 0, NEWS_NEW = 1, NEWS_DONE = 2, NEWS_GOAL = 3;

    public sealed class NewTaskList { public List<int> new_task_list = []; }

    /// <summary>The main tasks of the town, or the side tasks of event maps.</summary>
    sealed class Line
    {
        public List<Player.MainTask> tasks = [];
        public readonly Dictionary<int, Player.SubTask> goals = [];

        /// <summary>The tasks that the player hasn't looked at yet, and those whose goals are all reached.</summary>
        public List<int> fresh = [], done = [];
        public bool isKnown;

        /// <summary>Takes over a new state. What was there at the login is not new.</summary>
        /// <returns>The tasks that are new.</returns>
        public List<int> Update(Player.TaskList state)
        {
            List<int> come = isKnown
                ? [.. state.MainTasks.Where(task => !tasks.Exists(known => known.Id == task.Id)).Select(static task => task.Id)]
                : [];
            fresh.AddRange(come);
            tasks = state.MainTasks;
            fresh.RemoveAll(id => !tasks.Exists(task => task.Id == id)); // those that are gone
            tasks.Sort(static (a, b) => (a.Sort, a.Id).CompareTo((b.Sort, b.Id)));
            goals.Clear();
            foreach (var goal in state.SubTasks) goals[goal.Id] = goal;
            done = [.. tasks.Where(task => task.SubTaskIds.All(id => goals.GetValueOrDefault(id)?.IsFinish == true))
                .Select(static task => task.Id)];
            isKnown = true;
            return come;
        }

        public void Clear()
        {
            tasks = [];
            fresh = [];
            done = [];
            isKnown = false;
            goals.Clear();
        }
    }

    readonly Line _town = new(), _events = new();

    static string NewTasksKey => $"newTaskList_{moduleUser.userId}";

    public void UpdateTaskDatas(Player.TaskList task_list)
    {
        bool isGoalNew = task_list.SubTasks.Exists(goal => goal.IsFinish
            && _town.goals.GetValueOrDefault(goal.Id) is not { IsFinish: true });
        int[] fresh = [.. _town.fresh];
        var come = _town.Update(task_list);
        if (!_town.fresh.SequenceEqual(fresh)) SaveNewTasks();
        EventManager.Instance.PostEvent(EventConfig.TASK_INFO_UPDATE, News(task_list, come, IsOfThisKind));
        CheckTaskStories(task_list);
        if (isGoalNew) CheckGoalStories(task_list);
    }

    public void UpdateMapMainTaskDatas(Player.TaskList task_list)
    {
        var come = _events.Update(task_list);
        EventManager.Instance.PostEvent(EventConfig.TASK_MAP_INFO_UPDATE, News(task_list, come, static _ => true));
        CheckTaskStories(task_list);
        CheckGoalStories(task_list);
    }

    /// <summary>Says what is to be told about a state, with one of the NEWS_ constants.</summary>
    /// <param name="come">The tasks that are new.</param>
    /// <param name="counts">Whether a task matters here.</param>
    static int News(Player.TaskList state, List<int> come, Func<int, bool> counts) =>
        come.Count > 0 ? NEWS_NEW
        : state.MainTaskIdsNewFinishs?.Any(counts) == true ? NEWS_DONE
        : state.SubTaskIsFinish ? NEWS_GOAL
        : NEWS_NONE;

    static void CheckTaskStories(Player.TaskList state)
    {
        foreach (int id in state.MainTaskIdsNewFinishs ?? [])
            if (state.MainTasks.Find(task => task.Id == id) is { } task) StoryDataManager.Instance.CheckStoryByTaskID(task.ConfigId);
    }

    static void CheckGoalStories(Player.TaskList state)
    {
        foreach (var task in state.MainTasks.ToArray())
            foreach (var goal in moduleTask.GetTaskMain(task.ConfigId)?.taskSubs ?? [])
                if (goal.status == TaskState.DONE)
                    StoryDataManager.Instance.CheckStoryByTaskSubID(goal.taskMainId, goal.taskSubId);
    }

    // ---- questions

    static bool IsInRift => moduleRift.IsRiftMap(MapManager.CurMapId);

    /// <summary>Whether a task belongs here. In a rift only its own do, elsewhere all others.</summary>
    static bool IsOfThisKind(int id) => ModuleRift.IsRiftTask(id) == IsInRift;

    /// <summary>Whether one of the main tasks is done and waits to be handed in.</summary>
    public bool IsDoneTask() => _town.done.Exists(IsOfThisKind);

    /// <summary>Whether there is a main task that the player hasn't looked at.</summary>
    public bool IsNewTask() => _town.fresh.Exists(IsOfThisKind);

    public bool IsNewTask(int taskID) => _town.fresh.Contains(taskID) || _events.fresh.Contains(taskID);

    public void ClearNewTaskBuffer(int taskID)
    {
        if (_town.fresh.Remove(taskID)) SaveNewTasks();
        _events.fresh.Remove(taskID);
    }

    public void ClearRiftNewTask()
    {
        if (_town.fresh.RemoveAll(static id => ModuleRift.IsRiftTask(id)) > 0) SaveNewTasks();
    }

    public bool IsDoneMapMainTask(int mapId) => _events.done.Exists(id => BelongsTo(id, mapId));

    public bool IsNewMapMainTask(int mapId) => _events.fresh.Exists(id => BelongsTo(id, mapId));

    static bool BelongsTo(int taskId, int mapId) => moduleTpl.GetTaskMainTpl(taskId)?.OwnerMapIds.Contains($"{mapId}") == true;

    public bool IsHaveMainTask(int main_task_id) => _town.tasks.Concat(_events.tasks).Any(task => task.ConfigId == main_task_id);

    /// <summary>Whether the goals of a task were reached, even if its reward hasn't been claimed.</summary>
    public bool IsFinishMainTask(int main_task_id) => moduleTask.GetFinishTaskIdList().Contains($"{main_task_id}");

    [ForScripts] public Player.MainTask? GetMainTask(int id) => _town.tasks.Concat(_events.tasks).FirstOrDefault(task => task.Id == id);

    /// <param name="mapId">0 for the tasks of the town, or of the rift that the player is in.</param>
    public List<Player.MainTask> GetMainTaskList(int mapId) =>
        mapId != 0 ? _events.tasks.FindAll(task => task.MapIds.Contains(mapId))
        : _town.tasks.FindAll(static task => moduleTpl.GetTaskMainTpl(task.ConfigId) is not null && IsOfThisKind(task.ConfigId));

    public List<Player.SubTask> GetSubTaskByMainTaskID(Player.MainTask main_task)
    {
        var goals = (main_task.MapIds.Length > 0 ? _events : _town).goals;
        return [.. main_task.SubTaskIds.Select(goals.GetValueOrDefault).OfType<Player.SubTask>()];
    }

    /// <summary>Whether no task keeps the player on a map. If one does, task_id is its id.</summary>
    public bool IsMapCanEnter(int last_map_id, out int task_id)
    {
        task_id = _town.tasks.Find(task => !IsFinishMainTask(task.ConfigId)
                && moduleTpl.GetTaskMainTpl(task.ConfigId) is { isTaskLine: 0 } row
                && row.relatedMapId == $"{last_map_id}")?.ConfigId
            ?? 0;
        return task_id == 0;
    }

    // ---- from login to login

    public void SaveNewTasks() => Preferences.Set(NewTasksKey, Json.Write(new NewTaskList { new_task_list = _town.fresh }));

    public void LoadNewTasks()
    {
        try { _town.fresh = Json.Read<NewTaskList>(Preferences.GetText(NewTasksKey))?.new_task_list ?? []; }
        catch (Newtonsoft.Json.JsonException) { _town.fresh = []; } // it only says what nobody has looked at
    }

    public void ClearData()
    {
        _town.Clear();
        _events.Clear();
        task_guide_list.Clear();
        ForgetSources();
    }
}
