using System.Globalization;

namespace Town;

/// <summary>The dates between which something is available. Dates without a year, such as "12-20", come again every year.</summary>
public static class Seasons
{
    const string YEARLY = "MM-dd", LEAP_DAY = "02-29", DATE = "yyyy-MM-dd";

    /// <summary>Both dates with their years: of the season that includes this day, otherwise of the next one.
    /// Dates that have a year stay as they are.</summary>
    public static (string Start, string End) At(DateTime day, string start, string end)
    {
        if (start.Length != YEARLY.Length || end.Length != YEARLY.Length) return (start, end);
        int year = string.CompareOrdinal(day.ToString(YEARLY, CultureInfo.InvariantCulture), end) <= 0 ? day.Year : day.Year + 1;
        bool turnsTheYear = string.CompareOrdinal(end, start) < 0;
        return (With(turnsTheYear ? year - 1 : year, start), With(year, end));

        static string With(int year, string date) => $"{year}-{(date == LEAP_DAY && !DateTime.IsLeapYear(year) ? "02-28" : date)}";
    }

    /// <summary>The Unix times between which something is available, now or next. A date without a time counts to the end of that
    /// day.</summary>
    /// <param name="offset">Seconds by which the town's clock is behind Unix time.</param>
    public static (int Start, int End) Times(int now, int offset, string start, string end)
    {
        (start, end) = At(DateTime.UnixEpoch.AddSeconds((double)now - offset), start, end);
        return (Unix(start), Unix(end.Length == DATE.Length ? end + " 23:59:59" : end));

        int Unix(string time) => unchecked((int)(offset
            + (long)(DateTime.ParseExact(time, [DATE, DATE + " HH:mm:ss"], CultureInfo.InvariantCulture) - DateTime.UnixEpoch).TotalSeconds));
    }
}
