namespace Town;

/// <summary>Lengths of time in seconds, the game's unit of time. The names can be used everywhere without the class.</summary>
public static class Seconds
{
    public const int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
}
