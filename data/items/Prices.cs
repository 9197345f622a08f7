namespace Town;

/// <summary>What things cost, as both sides must work it out.</summary>
public static class Prices
{
    /// <summary>What that many cost at this price each. A part of a gem counts as one; what a division leaves over doesn't.</summary>
    public static int Total(int count, float each) => (int)Math.Ceiling(count * (double)each - Math.Max(0.0001, count * 0.000001));

    /// <summary>Gems that end a wait now: a price for each hour that is left,
    /// or the share of a price for all of it where that is less.</summary>
    /// <param name="total">Seconds of the whole wait.</param>
    /// <param name="most">What the whole wait costs at most.</param>
    public static int Hurry(int left, int total, int perHour, int most) =>
        left <= 0 ? 0 : (int)MathF.Ceiling((long)perHour * total > (long)most * HOUR
            ? (float)left * most / total
            : (float)((long)left * perHour) / HOUR);

    /// <summary>The same where every wait costs alike: a price for each period that is left, and its share for the rest.</summary>
    public static int Hurry(int left, int period, int price) =>
        left <= 0 || period <= 0 ? 0 : (int)Math.Ceiling((double)left * price / period);

    /// <summary>The price of one; null when it isn't sold.</summary>
    public static RespCommon.FinanceInfo? Each(TplGoods? goods) =>
        goods is { itemNum: > 0 } ? new() { type = goods.financeType, value = goods.financeNum / goods.itemNum } : null;
}
