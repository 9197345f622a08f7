namespace Town;

/// <summary>The ranks of the player's group in a contest for points.</summary>
public sealed class ScoreActivityGroupRankView : LayoutBase
{
    public static void Show(string scheduleId) { }
}
