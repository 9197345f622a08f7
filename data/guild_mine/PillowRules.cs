namespace Town;

/// <summary>What both sides must know of the Hill's pillow.</summary>
public static class PillowRules
{
    /// <summary>How much softer it gets by a thing; 0 for what doesn't belong into a pillow.</summary>
    public static int Softness(TplItem? item) => item?.GetParam("softness").ToInt() ?? 0;

    /// <summary>Prizes differ by a Circle's level. One that has just been founded gets those of the first.</summary>
    public static int PrizeLevel(int guildLevel) => Math.Max(1, guildLevel);
}
