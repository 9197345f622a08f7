namespace Town;

/// <summary>What time it is for the server. The name stands for itself everywhere, as those of <see cref="Seconds"/> do.</summary>
public static class ServerClock
{
    public static int Now => TimeManager.Instance.GetServerTime();
}
