namespace Town;

/// <summary>Reads the server's clock, which <see cref="ModuleNet"/> keeps, and puts durations into words.</summary>
public sealed class TimeManager
{
    public static TimeManager Instance { get; } = new();

    /// <summary>Real seconds since the start, whatever happens to game time.</summary>
    public static float time => (float)Clock.RealSeconds;

    public int GetServerTime() => (int)moduleNet.sysTime;

    /// <summary>Seconds until a time; 0 if it has passed.</summary>
    public int GetRemainTime(int end) => Math.Max(0, end - GetServerTime());

    public ulong GetServerTimeMS() => (ulong)(moduleNet.sysTime * 1000);

    /// <summary>The number of the day in this town to which a time belongs.</summary>
    public static int DayOf(int time) => Days.Of(time, moduleNet.timeZoneOffsetSecond);

    /// <summary>When the server's next day begins.</summary>
    public static int GetServerNewDayTime() =>
        Days.Begin(DayOf(Instance.GetServerTime()) + 1, moduleNet.timeZoneOffsetSecond);

    /// <summary>Says how long ago something was sent.</summary>
    public string FormatSendTime(int sendTime)
    {
        int minutes = (GetServerTime() - sendTime) / 60, hours = minutes / 60;
        return (minutes, hours) switch
        {
            ( < 1, _) => Text("less1m"),
            ( < 60, _) => Text("less1h", minutes),
            (_, >= 24) => Text("more1d", hours / 24),
            _ when minutes % 60 != 0 => Text("less1d", hours, minutes % 60),
            _ => Text("equalh", hours)
        };

        static string Text(string key, params object[] numbers) => moduleLang.FormatText("ui.guild.time." + key, numbers);
    }

    /// <summary>Says a duration in minutes, or in hours and minutes, rounded up to whole minutes.</summary>
    public static string FormatCountdown(int seconds)
    {
        int minutes = (int)Math.Ceiling(seconds / 60.0), hours = minutes / 60;
        if (minutes < 60) return Text("minutes", minutes);
        return minutes % 60 != 0 ? Text("haddm", hours, minutes % 60) : Text("hours", hours);

        static string Text(string key, params object[] numbers) => moduleLang.FormatText("ui.guild.countdown." + key, numbers);
    }

    /// <summary>Says a duration in its two largest units, the second one with two digits.</summary>
    public static string FormatCountdown2(int seconds)
    {
        var left = TimeSpan.FromSeconds(seconds);
        if (left.Days >= 1) return Two(left.Days, "day", left.Hours, "hour");
        if (left.Hours >= 1) return Two(left.Hours, "hour", left.Minutes, "minute");
        if (left.Minutes >= 1) return Two(left.Minutes, "minute", left.Seconds, "second");
        return left.Seconds + Unit("second");

        static string Two(int first, string firstUnit, int second, string secondUnit) =>
            $"{first}{Unit(firstUnit)}{second:D2}{Unit(secondUnit)}";
        static string Unit(string name) => moduleLang.GetText("timetask.deadline." + name);
    }
}
