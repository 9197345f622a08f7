namespace Town;

/// <summary>What orders pay: the worth of their goods, and what trades and research tickets add to it.
/// Client and server follow the same rules.</summary>
public static class OrderPay
{
    /// <summary>The colour of pay that a research ticket has raised.</summary>
    public const string HELPED = "549401";

    /// <summary>What an order of the board pays.</summary>
    /// <param name="lines">For each good: the worth of one, how many, and what its trade adds in per cent.</param>
    /// <param name="forecast">What the research ticket adds, in per cent.</param>
    public static (int Plain, int Trades, int Forecast) Board(IEnumerable<(int Each, int Count, int Trade)> lines, int forecast)
    {
        long plain = 0, trades = 0;
        foreach (var (each, count, trade) in lines)
        {
            plain += (long)each * count;
            trades += (long)each * count * trade;
        }
        return ((int)plain, (int)(trades / 100), Extra((int)plain, forecast)); // fractions of a coin are added up before they are dropped
    }

    /// <summary>A percentage of the pay, without fractions of a coin.</summary>
    public static int Extra(int plain, int percent) => (int)((long)plain * percent / 100);
}
