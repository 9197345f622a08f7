namespace Town;

public partial class TaskDataManager
{
    /// <summary>Where a task leads once another map has been loaded.</summary>
    public sealed class TaskGuide { public int target_map_id, building_id, compose_id; }
}
