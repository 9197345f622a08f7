namespace Town;

/// <summary>How much a deep well takes.</summary>
public static class DeepWellRules
{
    /// <summary>How many stones are in it at once; those that were fetched make room.</summary>
    public const int ROOM = 3;

    /// <param name="fetched">For each stone; 0: it is still on its way.</param>
    public static bool IsFull(IEnumerable<int> fetched) => fetched.Count(static status => status == 0) >= ROOM;
}
