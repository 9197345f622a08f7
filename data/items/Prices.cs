namespace Town;

/// <summary>What things cost, as both sides must work it out.</summary>
public static class Prices
{
    /// <summary>So many at this price each. A part of a gem counts as one; what a division leaves over doesn't.</summary>
    public static int Total(int count, float each) => (int)Math.Ceiling(count * (double)each - Math.Max(0.0001, count * 0.000001));

    /// <summary>The price of one; null when it isn't sold.</summary>
    public static RespCommon.FinanceInfo? Each(TplGoods? goods) =>
        goods is { itemNum: > 0 } ? new() { type = goods.financeType, value = goods.financeNum / goods.itemNum } : null;
}
