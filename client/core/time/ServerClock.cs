namespace Town;

/// <summary>The server's time in whole seconds. <see cref="Now"/> can be used everywhere without the class,
/// like the names in <see cref="Seconds"/>.</summary>
public static class ServerClock
{
    public static int Now => TimeManager.Instance.GetServerTime();
}
