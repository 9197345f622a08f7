namespace Town;

/// <summary>Goals of an event map that give points.</summary>
public static class TaskActivityView
{
    /// <summary>Those of the event that is open.</summary>
    public static void Show(string scheduleId) { }

    public static void RealShow(int map_id) { }
}
