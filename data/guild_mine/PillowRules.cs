namespace Town;

/// <summary>The rules of the Hill's pillow. Client and server follow them alike.</summary>
public static class PillowRules
{
    /// <summary>How much softer an item makes the pillow; 0 if it doesn't belong in one.</summary>
    public static int Softness(TplItem? item) => item?.GetParam("softness").ToInt() ?? 0;

    /// <summary>The level that decides a Circle's prizes. A new Circle gets those of level 1.</summary>
    public static int PrizeLevel(int guildLevel) => Math.Max(1, guildLevel);
}
