/*
 * Carries the player's main tasks, sub-tasks and progress in the first guide as plain data without
 * logic. The lists start empty, but the arrays and BuildingStage are null until they are set, so
 * readers must allow for that.
 */
namespace Town.Player;

public sealed class TaskList
{
    public List<MainTask> MainTasks { get; set; } = [];
    public List<SubTask> SubTasks { get; set; } = [];

    /// <summary>The tasks that have just been finished.</summary>
    public int[] MainTaskIdsNewFinishs { get; set; }

    public bool SubTaskIsFinish { get; set; }
    public int Code { get; set; }
}

public sealed class MainTask
{
    public int Id { get; set; }
    public int ConfigId { get; set; }
    public int[] SubTaskIds { get; set; }
    public int[] MapIds { get; set; }
    public int TaskType { get; set; }
    /// <summary>
    /// Starts at -1, so that a value that was never set differs from a Sort of 0.
    /// </summary>
    public int Sort { get; set; } = -1;
}

public sealed class SubTask
{
    public int Id { get; set; }
    public int ConfigId { get; set; }
    public int CurrentProgress { get; set; }
    public bool IsFinish { get; set; }
    public string BuildingStage { get; set; }
}

/// <summary>How far the player is in the first guide.</summary>
public sealed class Fte
{
    public List<FteItem> FteItems { get; set; } = [];
}

public sealed class FteItem
{
    public int Node { get; set; }
    public int IsFinish { get; set; }
}
