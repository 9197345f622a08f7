namespace Town;

/// <summary>Long Tuesday: a day full of jobs.</summary>
public static class MarathonView
{
    [Unbuilt] public static void Show(string scheduleId) => UnbuiltAttribute.Window();
}
