namespace Town;

/// <summary>The greeting of an event's gift of the day.</summary>
public static class ActivityLoginRewardView
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
