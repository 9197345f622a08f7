namespace Town;

/// <summary>The game counts time in seconds. These names stand for themselves everywhere.</summary>
public static class Seconds
{
    public const int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
}
