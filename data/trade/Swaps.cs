namespace Town;

/// <summary>What the swap rope asks for, as both sides must work it out.</summary>
public static class Swaps
{
    /// <summary>How many of one good are worth so many of another; what a division leaves over doesn't count.</summary>
    /// <param name="offers">The goods of the rope, each with its ratio: the dearer, the smaller. Others count as -1.</param>
    public static int Wanted(TplExchangeBoardLib[]? offers, string itemId, int itemNum, string exItemId)
    {
        int given = RatioOf(itemId), wanted = RatioOf(exItemId);
        return given == 0 ? 0 : (int)((long)itemNum * wanted / given);

        int RatioOf(string item) => Array.FindLast(offers ?? [], row => row.itemId == item)?.ratio ?? -1;
    }

    /// <summary>Gems for a fresh wish in an empty place now.</summary>
    /// <param name="left">Seconds until one comes by itself.</param>
    public static int HurryPrice(TplExchangeBoard rope, int left) =>
        Prices.Hurry(left, rope.deleteCd, rope.speedUnitTimeCost, rope.speedTotalCost);
}
