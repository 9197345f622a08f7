namespace Town;

/// <summary>The player's tasks as windows and menu see them, and the ways to their goals.</summary>
public sealed partial class TaskDataManager
{
    public static TaskDataManager Instance { get; } = new();
}
