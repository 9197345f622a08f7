namespace Town;

/// <summary>The hub of all events.</summary>
public static class ActivityView
{
    [Unbuilt] public static void Show(string actId) => UnbuiltAttribute.Window();
}
