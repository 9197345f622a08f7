namespace Town;

/// <summary>What swaps on exchange boards ask for. Client and server follow the same rules.</summary>
public static class ExchangeBoardRules
{
    /// <summary>How many of the wanted good are worth the offered ones, rounded down.</summary>
    /// <param name="offers">The goods of the board. The dearer a good is, the smaller its ratio; goods that are missing count as
    /// -1.</param>
    public static int Wanted(TplExchangeBoardLib[]? offers, string itemId, int itemNum, string exItemId)
    {
        int given = RatioOf(itemId), wanted = RatioOf(exItemId);
        return given == 0 ? 0 : (int)((long)itemNum * wanted / given);

        int RatioOf(string item) => Array.FindLast(offers ?? [], row => row.itemId == item)?.ratio ?? -1;
    }

    /// <summary>Gems for a fresh wish in an empty place now.</summary>
    /// <param name="left">Seconds until one comes by itself.</param>
    public static int HurryPrice(TplExchangeBoard rope, int left) =>
        Prices.HurryPrice(left, rope.deleteCd, rope.speedUnitTimeCost, rope.speedTotalCost);
}
