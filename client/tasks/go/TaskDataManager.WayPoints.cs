namespace Town;

// Marks along a way, of which only those are shown that the player still has to uncover.
public partial class TaskDataManager
{
    /// <summary>Shows the marks for a moment and returns the cell of the first; (0, 0) when all of the way is known.</summary>
    /// <param name="way_points">x, y, x, y, and so on.</param>
    /// <param name="way_point_start_index">Where new stretches begin, counted in points. Each ends where the player should go.</param>
    Vector2 ShowTaskWayPoint(int[] way_points, int[] way_point_start_index)
    {
        Vector2i[] hidden = Uncharted(CellsOf(way_points), way_point_start_index, IsUnderFog);
        foreach (var cell in hidden) ShowWayPoint(new(MapManager.Logic2WorldPos(cell), 0));
        return hidden is [var first, ..] ? new(first.x, first.y) : default;
    }

    /// <summary>The points of each stretch that lie behind its last point in sight.</summary>
    public static Vector2i[] Uncharted(Vector2i[] points, int[] starts, Func<Vector2i, bool> isHidden)
    {
        var ends = starts.Where(start => start > 0 && start < points.Length).Append(points.Length).Distinct().Order();
        var found = new List<Vector2i>();
        int from = 0;
        foreach (int end in ends)
        {
            int known = Array.FindLastIndex(points, end - 1, end - from, cell => !isHidden(cell));
            found.AddRange(points[(known < 0 ? from : known + 1)..end]);
            from = end;
        }
        return [.. found];
    }

    static void ShowWayPoint(Vector3 place) => ObjectPoolManager.Instance.GetObject(TaskWayPoint.NAME, TaskWayPoint.NAME, marker =>
    {
        if (marker is null || GUIManager.Instance.HUDController?.CostPanel is not { } panel) return;
        marker.SetParent(panel, keepPlace: false);
        marker.GetBelow<TaskWayPoint>(inactiveToo: true)!.Show(place);
    }, is_ui: false);
}
