namespace Town;

/// <summary>The ranks of the player's group in a contest for points.</summary>
public sealed class ScoreActivityGroupRankView : LayoutBase
{
    [Unbuilt] public static void Show(string scheduleId) => UnbuiltAttribute.Window();
}
