namespace Town;

/// <summary>The player's tasks by numbers.</summary>
public sealed partial class TaskDataManager
{
    public static TaskDataManager Instance { get; } = new();
}
