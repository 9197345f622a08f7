namespace Town;

/// <summary>The days of a town, counted from 1970. Each begins at the town's own midnight, for the client as for the server.</summary>
public static class Days
{
    /// <param name="offset">Seconds that a town is behind Unix time.</param>
    public static int Of(int time, int offset) => (time - offset) / DAY;

    /// <summary>When a day begins.</summary>
    public static int Begin(int day, int offset) => day * DAY + offset;
}
