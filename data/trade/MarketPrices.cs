namespace Town;

/// <summary>What the town market takes, as both sides must work it out.</summary>
public static class MarketPrices
{
    /// <summary>With a discount, at the stalls: a part of a coin counts as one.</summary>
    /// <param name="percent">What is left of the price.</param>
    public static int AtStall(int total, int percent) => (int)(((long)total * percent + 99) / 100);

    /// <summary>The same from the hired cousin, who drops it.</summary>
    public static int AtCousin(int total, int percent) => (int)((long)total * percent / 100);

    /// <summary>The price of the next one, when there were so many: that of the first step above, later always the last.</summary>
    public static int Next(TplNumber? steps, int count) => StepAbove(steps, count) ?? steps?.valList.LastOrDefault() ?? 0;

    /// <summary>Friends that the next stall needs; 0 when all have come.</summary>
    public static int FriendsFor(TplNumber? steps, int count) => StepAbove(steps, count) ?? 0;

    static int? StepAbove(TplNumber? steps, int count)
    {
        int step = Array.FindIndex(steps?.keyList ?? [], key => key.ToInt() > count);
        return step < 0 ? null : steps!.valList[step];
    }
}
