namespace Town;

/// <summary>How much a deep well holds.</summary>
public static class StarStoneRules
{
    /// <summary>How many stones it holds at once. Those that were fetched make room.</summary>
    public const int ROOM = 3;

    /// <param name="fetched">The status of each stone; 0 until it is fetched.</param>
    public static bool IsFull(IEnumerable<int> fetched) => fetched.Count(static status => status == 0) >= ROOM;
}
