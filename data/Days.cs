namespace Town;

/// <summary>The days of a town, counted from 1970. Each begins at the town's own midnight, for the client as for the server.</summary>
public static class Days
{
    /// <param name="offset">Seconds by which the town's clock is behind Unix time.</param>
    public static int Of(int time, int offset) => (time - offset) / DAY;

    /// <summary>The Unix time at which a day begins.</summary>
    public static int Begin(int day, int offset) => day * DAY + offset;
}
