namespace Town;

/// <summary>Goals of an event map that give points.</summary>
public static class TaskActivityView
{
    /// <summary>Those of the event that is open.</summary>
    [Unbuilt] public static void Show(string scheduleId) => UnbuiltAttribute.Window();

    [Unbuilt] public static void RealShow(int map_id) => UnbuiltAttribute.Window();
}
