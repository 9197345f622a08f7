namespace Town;

/// <summary>What an event has to give, once when it begins.</summary>
public static class ActivityRewardShowView
{
    [Unbuilt] public static void Show(string scheduleId) => UnbuiltAttribute.Window();
}
