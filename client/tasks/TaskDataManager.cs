namespace Town;

/// <summary>The player's tasks by numbers.</summary>
public sealed partial class TaskDataManager
{
    public static TaskDataManager Instance { get; } = new();

    [Unbuilt] public void UpdateTaskDatas(Player.TaskList taskList) { }

    [Unbuilt] public void ClearData() { }

    [Unbuilt] public void LoadNewTasks() { }

    /// <summary>The open main tasks of a map.</summary>
    [Unbuilt] public List<Player.MainTask> GetMainTaskList(int mapId) => [];

    // The same for the main tasks of an event map.

    [Unbuilt] public bool IsDoneMapMainTask(int mapId) => false;

    [Unbuilt] public bool IsNewMapMainTask(int mapId) => false;

    [Unbuilt] public bool IsFinishMainTask(int taskId) => false;

    [Unbuilt] public bool IsHaveMainTask(int taskId) => false;

    /// <summary>One of the main tasks waits to be handed in.</summary>
    [Unbuilt] public bool IsDoneTask() => false;

    /// <summary>There is a main task that the player has not looked at.</summary>
    [Unbuilt] public bool IsNewTask() => false;

    /// <summary>No task holds the player on a map. Else the one that does.</summary>
    public bool IsMapCanEnter(int mapId, out int taskId)
    {
        taskId = 0;
        return true;
    }
}
