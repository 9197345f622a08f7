namespace Town;

/// <summary>What things cost. Client and server follow the same rules.</summary>
public static class Prices
{
    /// <summary>The price of several pieces. A fraction of a gem counts as a whole one, unless it is only a rounding error.</summary>
    public static int Total(int count, float each) => (int)Math.Ceiling(count * (double)each - Math.Max(0.0001, count * 0.000001));

    /// <summary>Gems that end a wait now, at a price per hour. If the whole wait would cost more than the maximum,
    /// what is left costs its share of the maximum.</summary>
    /// <param name="total">Seconds of the whole wait.</param>
    /// <param name="most">The maximum for the whole wait.</param>
    public static int HurryPrice(int left, int total, int perHour, int most) =>
        left <= 0 ? 0 : (int)MathF.Ceiling((long)perHour * total > (long)most * HOUR
            ? (float)left * most / total
            : (float)((long)left * perHour) / HOUR);

    /// <summary>Gems that end a wait now, at a price per period. A part of a period costs its share.</summary>
    public static int HurryPrice(int left, int period, int price) =>
        left <= 0 || period <= 0 ? 0 : (int)Math.Ceiling((double)left * price / period);

    /// <summary>How many items end a wait, if each shortens it by so many seconds.</summary>
    public static int ItemsFor(int left, int each) => (left + each - 1) / each;

    /// <summary>The price of one; null when it isn't sold.</summary>
    public static RespCommon.FinanceInfo? Each(TplGoods? goods) =>
        goods is { itemNum: > 0 } ? new() { type = goods.financeType, value = goods.financeNum / goods.itemNum } : null;
}
