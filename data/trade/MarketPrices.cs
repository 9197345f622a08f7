namespace Town;

/// <summary>What the town market charges. Client and server follow the same rules.</summary>
public static class MarketPrices
{
    /// <summary>A price at the stalls after a discount. A fraction of a coin counts as a whole one.</summary>
    /// <param name="percent">What is left of the price.</param>
    public static int AtStall(int total, int percent) => (int)(((long)total * percent + 99) / 100);

    /// <summary>A price from the hired trader after a discount. A fraction of a coin is dropped.</summary>
    public static int AtTrader(int total, int percent) => (int)((long)total * percent / 100);

    /// <summary>The price of the next one after this many: that of the first step above the number,
    /// or the last price if there is none.</summary>
    public static int Next(TplNumber? steps, int count) => StepAbove(steps, count) ?? steps?.valList.LastOrDefault() ?? 0;

    /// <summary>How many friends the next stall needs; 0 if all stalls are open.</summary>
    public static int FriendsFor(TplNumber? steps, int count) => StepAbove(steps, count) ?? 0;

    static int? StepAbove(TplNumber? steps, int count)
    {
        int step = Array.FindIndex(steps?.keyList ?? [], key => key.ToInt() > count);
        return step < 0 ? null : steps!.valList[step];
    }
}
