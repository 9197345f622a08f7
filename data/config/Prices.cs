namespace Town;

/// <summary>What things cost, as both sides must work it out.</summary>
public static class Prices
{
    /// <summary>So many at this price each. A part of a gem counts as one; the error of a division doesn't.</summary>
    public static int Total(int count, float each) => (int)Math.Ceiling(count * (double)each - 0.0001 * Math.Max(1, count * 0.01));
}
