using System.Globalization;

namespace Town;

/// <summary>The dates between which something is available. Dates without a year, such as "12-20", come again every year.</summary>
public static class Seasons
{
    const string YEARLY = "MM-dd", LEAP_DAY = "02-29";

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
}
