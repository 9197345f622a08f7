namespace Town;

/// <summary>Everything that takes place for a while.</summary>
public sealed class ActivityView : LayoutBase
{
    [Unbuilt] public static bool CanShow() => false;

    /// <param name="actId">Opens at this one.</param>
    [Unbuilt] public static void Show(string? actId = null) => UnbuiltAttribute.Window();
}
