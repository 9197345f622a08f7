using System.Globalization;

namespace Town;

public static partial class UtilsFunc
{
    // Many windows need the words for units in every frame, so they are looked up once, a group at a time.
    static string? sz_day, sz_hour, sz_minute, sz_second;
    static string? sz_day_simple, sz_hour_simple, sz_minute_simple;

    public static void ClearOnRestart() =>
        sz_day = sz_hour = sz_minute = sz_second = sz_day_simple = sz_hour_simple = sz_minute_simple = null;

    // ---- durations, in seconds

    /// <summary>"1 d 2 h 3 m 4 s" without the zeros, at most <paramref name="limit"/> parts (0: all).</summary>
    public static string FormatH2M2S2Trim(int time, int limit = 0)
    {
        if (sz_day is null)
        {
            sz_day = I18n("item.finish.time.day");
            sz_hour = I18n("item.finish.time.hour");
            sz_minute = I18n("item.finish.time.minute");
            sz_second = I18n("item.finish.time.second");
        }
        var span = TimeSpan.FromSeconds(time);
        var parts = new[] { (span.Days, sz_day), (span.Hours, sz_hour), (span.Minutes, sz_minute), (span.Seconds, sz_second) }
            .Where(static part => part.Item1 >= 1)
            .Select(static part => $"{part.Item1} {part.Item2}");
        return string.Join(" ", limit > 0 ? parts.Take(limit) : parts);
    }

    /// <summary>A deadline: "1d02h03m", "1:02:05" or "2:05".</summary>
    public static string formatH2M2S2Timer(int time)
    {
        FillSimpleUnits();
        var span = TimeSpan.FromSeconds(time);
        if (span.Days >= 1) return $"{span.Days}{sz_day_simple}{span.Hours:D2}{sz_hour_simple}{span.Minutes:D2}{sz_minute_simple}";
        return span.Hours < 1 ? $"{span.Minutes}:{span.Seconds:D2}" : $"{span.Hours}:{span.Minutes:D2}:{span.Seconds:D2}";
    }

    /// <summary>A clock that runs down: "1d02:03:04" or "01:02:05".</summary>
    public static string FormatCooldownTime(int time, bool onlyDays = false)
    {
        FillSimpleUnits();
        var span = TimeSpan.FromSeconds(time);
        string days = span.Days == 0 ? "" : $"{span.Days}{sz_day_simple}";
        return onlyDays && span.Days != 0 ? days : $"{days}{span.Hours:D2}:{span.Minutes:D2}:{span.Seconds:D2}";
    }

    static void FillSimpleUnits()
    {
        if (sz_day_simple is not null) return;
        sz_day_simple = I18n("timetask.deadline.day");
        sz_hour_simple = I18n("timetask.deadline.hour");
        sz_minute_simple = I18n("timetask.deadline.minute");
    }

    // ---- dates on the player's own clock; times are Unix seconds

    /// <summary>How each language writes a day, minutes and seconds. Written out because the patterns of systems differ.</summary>
    static (string Date, string Time, string LongTime) Patterns(LanguageEnum language) => language switch
    {
        LanguageEnum.de => ("dd.MM.yyyy", "HH:mm", "HH:mm:ss"),
        LanguageEnum.es => ("dd/MM/yyyy", "H:mm", "H:mm:ss"),
        LanguageEnum.fr or LanguageEnum.it or LanguageEnum.pt => ("dd/MM/yyyy", "HH:mm", "HH:mm:ss"),
        LanguageEnum.ja => ("yyyy/MM/dd", "H:mm", "H:mm:ss"),
        LanguageEnum.ko => ("yyyy-MM-dd", "tt h:mm", "tt h:mm:ss"),
        LanguageEnum.ru => ("dd.MM.yyyy", "H:mm", "H:mm:ss"),
        LanguageEnum.zh => ("yyyy/M/d", "H:mm", "H:mm:ss"),
        LanguageEnum.zh_TW => ("d/M/yyyy", "H:mm", "H:mm:ss"),
        _ => ("M/d/yyyy", "h:mm tt", "h:mm:ss tt")
    };

    /// <param name="format">"d" for the day, "g" with minutes, "G" with seconds; anything else is a pattern itself.</param>
    public static string GetDateStringForCurLang(int time, string format)
    {
        var (date, minutes, seconds) = Patterns(SettingManager.Instance.CurLanguage);
        return Local(time).ToString(format switch
        {
            "d" => date,
            "g" => $"{date} {minutes}",
            "G" => $"{date} {seconds}",
            _ => format
        }, CultureInfo.InvariantCulture);
    }

    /// <param name="mode">"full" removes the year with the separator beside it, "half" leaves its last two digits.</param>
    public static string? RemovePartOfYearFromDateString(string? date, string mode)
    {
        if (string.IsNullOrEmpty(date)) return date;
        int start = 0, end = 0;
        for (; end < date.Length; end++)
        {
            if (char.IsDigit(date[end])) continue;
            if (end - start >= 3) break;
            start = end + 1;
        }
        if (end - start < 3) return date;
        return mode switch
        {
            "full" when start > 0 => date.Remove(start - 1, end - start + 1),
            "full" => date[Math.Min(end + 1, date.Length)..],
            "half" => date.Remove(start, end - start - 2),
            _ => date
        };
    }

    public static string GetDateString(int time) => WithoutYear(time, "G");

    public static string GetDateStringMinute(int time) => WithoutYear(time, "g");

    public static string GetDateStringMonth(int time) => WithoutYear(time, "d");

    public static string GetDataStringYearHalf(int time) => RemovePartOfYearFromDateString(GetDateStringForCurLang(time, "d"), "half")!;

    public static string GetDataStringSecond(int time) => Local(time).ToString("HH:mm:ss", CultureInfo.InvariantCulture);

    static string WithoutYear(int time, string format) => RemovePartOfYearFromDateString(GetDateStringForCurLang(time, format), "full")!;

    /// <summary>The time on the player's own clock, which may show summer time.</summary>
    static DateTimeOffset Local(int time) => TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(time), Clock.Source.LocalTimeZone);

    // ---- dates on the server's clock, which is offset seconds behind Unix time

    public static string GetDateStringWithYearInServer(int time, int offset) =>
        DateTime.UnixEpoch.AddSeconds((double)time - offset).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Unix seconds of a "yyyy-MM-dd". Any other text fails.</summary>
    public static int GetTimeStamp(string timeStr, int offset) => Seconds(timeStr, "yyyy-MM-dd", offset);

    public static int GetTimeStampWithSecond(string timeStr, int offset) => Seconds(timeStr, "yyyy-MM-dd HH:mm:ss", offset);

    static int Seconds(string text, string pattern, int offset) =>
        unchecked((int)((long)(DateTime.ParseExact(text, pattern, CultureInfo.InvariantCulture) - DateTime.UnixEpoch).TotalSeconds
            + offset));
}
