/*
 * Checks the texts that UtilsFunc and TimeManager make of durations, dates, numbers, prices and
 * discounts, and a few neighbours such as colours and stored settings. The constructor supplies
 * short unit texts before the client starts, so the expected strings depend on these and not on
 * the packed translations. Tests that need another language set it or call ChangeType, and Dispose
 * restores the one from before. Clock and time zone are set inside the tests that depend on them.
 */
namespace Town.Tests;

/// <summary>How the game writes times, numbers and prices.</summary>
public sealed class TextTests : ClientTest
{
    readonly LanguageEnum _before = SettingManager.Instance.CurLanguage;

    public TextTests()
    {
        // The texts must be there before Start. The placeholders show which values each format
        // receives and in which order.
        Content.Texts("item.finish.time.day = d", "item.finish.time.hour = h", "item.finish.time.minute = m", "item.finish.time.second = s",
            "timetask.deadline.day = d", "timetask.deadline.hour = h", "timetask.deadline.minute = m", "timetask.deadline.second = s",
            "ui.guild.time.less1m = just now", "ui.guild.time.less1h = {0} min ago", "ui.guild.time.less1d = {0} h {1} min ago",
            "ui.guild.time.equalh = {0} h ago", "ui.guild.time.more1d = {0} d ago", "ui.guild.countdown.minutes = {0} min",
            "ui.guild.countdown.haddm = {0} h {1} min", "ui.guild.countdown.hours = {0} h", "ui.discount = {0} off",
            "ui.discount.small = -{0}", "size = {0:F1}");
        Start();
        UtilsFunc.ClearOnRestart(); // other tests had other words for the units
    }

    /// <summary>
    /// The language is kept in a singleton and would otherwise reach the next test.
    /// </summary>
    public override void Dispose()
    {
        SettingManager.Instance.CurLanguage = _before;
        base.Dispose();
    }

    /// <summary>
    /// A limit of 0 shows all units, and 2 shows the two largest that aren't zero. 93784 is 1 d 2 h
    /// 3 m 4 s and is cut after the hours; 3605 skips its empty minutes and still shows the
    /// seconds.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "")]
    [InlineData(DAY, 0, "1 d")]
    [InlineData(93784, 0, "1 d 2 h 3 m 4 s")]
    [InlineData(93784, 2, "1 d 2 h")]
    [InlineData(3605, 2, "1 h 5 s")]
    public void Durations_leave_out_what_is_zero(int time, int limit, string text) =>
        Assert.Equal(text, UtilsFunc.FormatH2M2S2Trim(time, limit));

    /// <summary>
    /// From a day on, the deadline drops its seconds and onlyDays drops all but the days. Below a
    /// day onlyDays changes nothing. A negative time isn't held at zero: its sign shows up in the
    /// seconds.
    /// </summary>
    [Theory]
    [InlineData(93784, "1d02h03m", "1d02:03:04", "1d")]
    [InlineData(DAY, "1d00h00m", "1d00:00:00", "1d")]
    [InlineData(3725, "1:02:05", "01:02:05", "01:02:05")]
    [InlineData(HOUR, "1:00:00", "01:00:00", "01:00:00")]
    [InlineData(125, "2:05", "00:02:05", "00:02:05")]
    [InlineData(59, "0:59", "00:00:59", "00:00:59")]
    [InlineData(-5, "0:-05", "00:00:-05", "00:00:-05")]
    public void Clocks_run_down(int time, string deadline, string cooldown, string onlyDays) =>
        Assert.Equal([deadline, cooldown, onlyDays],
            [UtilsFunc.formatH2M2S2Timer(time), UtilsFunc.FormatCooldownTime(time), UtilsFunc.FormatCooldownTime(time, onlyDays: true)]);

    [Theory]
    [InlineData(59, "just now")]
    [InlineData(-500, "just now")]
    [InlineData(60, "1 min ago")]
    [InlineData(7200, "2 h ago")]
    [InlineData(7260, "2 h 1 min ago")]
    [InlineData(DAY, "1 d ago")]
    public void Messages_say_how_old_they_are(int age, string text)
    {
        // The fraction makes a message of age 59 really 59.9 seconds old. It must still be "just
        // now", so the age may not be rounded up.
        moduleNet.sysTime = 1_700_000_000.9;
        Assert.Equal(text, TimeManager.Instance.FormatSendTime(1_700_000_000 - age));
    }

    /// <summary>
    /// The first form rounds up to whole minutes and knows no days: DAY + 3661 is 25 h 1 min 1 s
    /// and becomes 25 h 2 min. The second cuts after its two largest units, which gives 1d01h.
    /// </summary>
    [Theory]
    [InlineData(61, "2 min", "1m01s")]
    [InlineData(HOUR, "1 h", "1h00m")]
    [InlineData(HOUR + 1, "1 h 1 min", "1h00m")]
    [InlineData(DAY + 3661, "25 h 2 min", "1d01h")]
    [InlineData(59, "1 min", "59s")]
    [InlineData(0, "0 min", "0s")]
    public void Countdowns_have_two_units(int seconds, string minutes, string two) =>
        Assert.Equal([minutes, two], [TimeManager.FormatCountdown(seconds), TimeManager.FormatCountdown2(seconds)]);

    [Fact]
    public void The_servers_day_ends_at_its_own_midnight()
    {
        // The offset is what has to be added to the server's clock to get UTC, so a clock that is
        // ahead has a negative one.
        moduleNet.timeZoneOffsetSecond = -8 * HOUR; // its clock is eight hours ahead
        moduleNet.sysTime = UtilsFunc.GetTimeStampWithSecond("2026-03-02 23:59:59", -8 * HOUR) + 0.5;
        int now = Now;
        // It is the last second of the day, so the new day starts at now + 1 and the day's number
        // rises there too.
        Assert.Equal((now + 1, TimeManager.DayOf(now) + 1), (TimeManager.GetServerNewDayTime(), TimeManager.DayOf(now + 1)));
        Assert.Equal("2026-03-02 23:59:59", UtilsFunc.GetDateStringWithYearInServer(Now, -8 * HOUR));
        // Midnight of 2 March on that clock is 16:00 UTC on 1 March.
        Assert.Equal(1772380800, UtilsFunc.GetTimeStamp("2026-03-02", -8 * HOUR));
        // Month and day need two digits.
        Assert.Throws<FormatException>(() => UtilsFunc.GetTimeStamp("2026-3-2", 0));
    }

    [Theory]
    [InlineData(LanguageEnum.en, "12/5 3:04:09 PM", "12/5 3:04 PM", "12/5", "12/5/23")]
    [InlineData(LanguageEnum.de, "05.12 15:04:09", "05.12 15:04", "05.12", "05.12.23")]
    [InlineData(LanguageEnum.es, "05/12 15:04:09", "05/12 15:04", "05/12", "05/12/23")]
    [InlineData(LanguageEnum.ja, "12/05 15:04:09", "12/05 15:04", "12/05", "23/12/05")]
    [InlineData(LanguageEnum.ko, "12-05 PM 3:04:09", "12-05 PM 3:04", "12-05", "23-12-05")]
    [InlineData(LanguageEnum.zh, "12/5 15:04:09", "12/5 15:04", "12/5", "23/12/5")]
    [InlineData(LanguageEnum.zh_TW, "5/12 15:04:09", "5/12 15:04", "5/12", "5/12/23")]
    public void Dates_look_as_the_language_writes_them(LanguageEnum language, string full, string minutes, string day, string year)
    {
        SettingManager.Instance.CurLanguage = language;
        // A fixed zone makes the result independent of the machine. 14:04:09 UTC is 15:04:09 in
        // Berlin in December, and 16:04:09 in July.
        Time.Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        int time = UtilsFunc.GetTimeStampWithSecond("2023-12-05 14:04:09", 0);
        Assert.Equal([full, minutes, day, year], [UtilsFunc.GetDateString(time), UtilsFunc.GetDateStringMinute(time),
            UtilsFunc.GetDateStringMonth(time), UtilsFunc.GetDataStringYearHalf(time)]);
        Assert.Equal("16:04:09", UtilsFunc.GetDataStringSecond(UtilsFunc.GetTimeStampWithSecond("2023-07-05 14:04:09", 0))); // summer time
    }

    /// <summary>
    /// "full" removes the year with its separator, at either end, and "half" keeps its last two
    /// digits. Another mode changes nothing, a lone year leaves an empty string, and null stays
    /// null.
    /// </summary>
    [Theory]
    [InlineData("2023/12/05 15:04:09", "full", "12/05 15:04:09")]
    [InlineData("05.12.2023", "full", "05.12")]
    [InlineData("05.12.2023", "half", "05.12.23")]
    [InlineData("05.12.2023", "", "05.12.2023")]
    [InlineData("2023", "full", "")]
    [InlineData("12/5", "full", "12/5")]
    [InlineData("", "half", "")]
    [InlineData(null, "full", null)]
    public void Years_are_cut_out(string? date, string mode, string? text) =>
        Assert.Equal(text, UtilsFunc.RemovePartOfYearFromDateString(date, mode));

    /// <summary>
    /// Spanish and Portuguese group digits only from five on, hence 1500 but 25.236. Prices move
    /// the sign behind the number wherever the comma is the decimal sign.
    /// </summary>
    [Theory]
    [InlineData(LanguageEnum.en, "1,500", "25,236", "97.00%", "1.2K", "T$0.99", "T$1,100")]
    [InlineData(LanguageEnum.zh, "1,500", "25,236", "97.00%", "1.2K", "T$0.99", "T$1,100")]
    [InlineData(LanguageEnum.ja, "1,500", "25,236", "97.00%", "1.2K", "T$0.99", "T$1,100")]
    [InlineData(LanguageEnum.ko, "1,500", "25,236", "97.00%", "1.2K", "T$0.99", "T$1,100")]
    [InlineData(LanguageEnum.de, "1.500", "25.236", "97,00%", "1,2K", "0,99 T$", "1.100 T$")]
    [InlineData(LanguageEnum.it, "1.500", "25.236", "97,00%", "1,2K", "0,99 T$", "1.100 T$")]
    [InlineData(LanguageEnum.es, "1500", "25.236", "97,00%", "1,2K", "0,99 T$", "1100 T$")]
    [InlineData(LanguageEnum.pt, "1500", "25.236", "97,00%", "1,2K", "0,99 T$", "1100 T$")]
    [InlineData(LanguageEnum.fr, "1 500", "25 236", "97,00%", "1,2K", "0,99 T$", "1 100 T$")]
    [InlineData(LanguageEnum.ru, "1 500", "25 236", "97,00%", "1,2K", "0,99 T$", "1 100 T$")]
    public void Numbers_look_as_the_language_writes_them(LanguageEnum language, params string[] looks)
    {
        string english = Path.Combine(Folders.Content, TextFile.Of(LanguageEnum.en)!);
        // The language gets a copy of the English texts, because ChangeType needs a table to load
        // for it.
        if (language != LanguageEnum.en) Content.File(TextFile.Of(language)!, File.ReadAllText(english));
        moduleLang.ChangeType(language);
        string[] written = [UtilsFunc.Number(1500), UtilsFunc.Number(25236L), UtilsFunc.Percent(97f, "0.00"), UtilsFunc.GetNumText(1234),
            UtilsFunc.Price("T$0.99"), UtilsFunc.Price("T$1,100")];
        // The written forms use no-break spaces, while the expected ones have plain spaces to stay
        // readable. The next check makes sure that no plain one was written.
        Assert.Equal(looks, written.Select(static text => text.Replace('\u00A0', ' ')));
        Assert.DoesNotContain(written, static text => text.Contains(' ')); // so that no line breaks inside them
        // The first four signs, such as "97.0" or "97,0", show that placeholders in texts follow
        // the language's decimal sign too.
        Assert.Equal(looks[2][..4], UtilsFunc.I18n("size", 97f));
        foreach (string price in (string[])["0,99 €", "R$ 5,99"]) Assert.Equal(price, UtilsFunc.Price(price)); // as the store writes them
    }

    /// <summary>
    /// One decimal at most, and none if it is zero. Thousands are cut, not rounded, so 1999 gives
    /// 1.9K, while 999999999 comes out as 1000M.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1K")]
    [InlineData(1500, "1.5K")]
    [InlineData(1999, "1.9K")]
    [InlineData(999999, "999.9K")]
    [InlineData(1000000, "1M")]
    [InlineData(999999999, "1000M")]
    [InlineData(int.MaxValue, "2.1B")]
    public void Likes_are_counted_short(int count, string text) => Assert.Equal(text, UtilsFunc.GetNumText(count));

    /// <summary>
    /// This form rounds, so 999999 becomes 1,000K. With type 1, digits is the room there is: 1234
    /// fits into four and stays whole, 123456 doesn't fit into three and is shortened.
    /// </summary>
    [Theory]
    [InlineData(1234, 0, 0, "1.2K")]
    [InlineData(1234567, 0, 0, "1.2M")]
    [InlineData(999999, 0, 0, "1,000K")]
    [InlineData(-1234, 0, 0, "-1.2K")]
    [InlineData(-123, 0, 0, "-0.1K")]
    [InlineData(999, 0, 0, "999")]
    [InlineData(123456, 1, 3, "123.5K")]
    [InlineData(1234567, 1, 3, "1.2M")]
    [InlineData(1234, 1, 4, "1234")]
    [InlineData(1234, 2, 1, "1234")]
    [InlineData(long.MaxValue, 0, 0, "9,223.4Q")]
    public void Numbers_are_short_or_as_long_as_there_is_room(long number, int type, int digits, string text) =>
        Assert.Equal(text, UtilsFunc.ConvertNumToShortForm(number, type, digits));

    /// <summary>
    /// The sign is what remains without digits and points, so the comma and the space stay in ",
    /// Kč". The value leaves out the comma, and a text without a number throws.
    /// </summary>
    [Theory]
    [InlineData("US$4.99", "US$", 4.99f)]
    [InlineData("1,099.00 Kč", ", Kč", 1099)]
    public void Store_prices_fall_into_sign_and_value(string price, string sign, float value)
    {
        Assert.Equal((sign, value), (UtilsFunc.GetFinanceSign(price), UtilsFunc.GetFinanceValue(price)));
        Assert.Throws<FormatException>(() => UtilsFunc.GetFinanceValue("free"));
    }

    /// <summary>
    /// The discount is the percentage still to be paid, so the full price is the price divided by
    /// it: 0.99 / 0.30 = 3.30, and 2.99 / 0.40 = 7.475, rounded to 7.48. A discount of 0 or a price
    /// without a number gives null.
    /// </summary>
    [Theory]
    [InlineData("$4.99", 50, "$9.98")]
    [InlineData("T$4.99", 50, "T$9.98")]
    [InlineData("T$0.99", 30, "T$3.30")]
    [InlineData("T$2.99", 40, "T$7.48")]
    [InlineData("US$1234.5", 10, "US$12,345")]
    [InlineData("free", 50, null)]
    [InlineData("$1", 0, null)]
    public void A_discount_tells_the_full_price(string price, int discount, string? full)
    {
        Assert.Equal(full, PayTimeLimitView.FullPrice(price, discount));
        // An unreadable price is also reported as an error; the other cases, a discount of 0 among
        // them, must report none.
        ExpectError("price=free", times: price == "free" ? 1 : 0);
    }

    [Fact]
    public void Discounts_say_what_is_saved_or_in_Chinese_what_is_paid()
    {
        // The argument is what is paid: 80 of 100 means 20 saved, and 95 means 5.
        Assert.Equal(["20% off", "-5%"], [UtilsFunc.GetDiscountString(80), UtilsFunc.GetDiscountStringSmall(95)]);
        Content.File("Template/Language_Chinese.json", "[\n{\n\"id\":\"ui.discount\",\n\"str\":\"{0}折\"\n}\n]");
        moduleLang.ChangeType(LanguageEnum.zh);
        // Chinese names the tenths that are paid, so 80 becomes 8 and 85 becomes 8.5.
        Assert.Equal(["8折", "8.5折", "0.5折"], ((int[])[80, 85, 5]).Select(UtilsFunc.GetDiscountString));
    }

    /// <summary>
    /// Each pair of hex digits is one channel: 1A is 26, 2B is 43, 3C is 60, with alpha 0. Five
    /// digits, a letter beyond F or null give the second argument, 1 to 4 here.
    /// </summary>
    [Theory]
    [InlineData("1A2B3C", 26, 43, 60, 0)]
    [InlineData("12345", 1, 2, 3, 4)]
    [InlineData("GG0000", 1, 2, 3, 4)]
    [InlineData(null, 1, 2, 3, 4)]
    public void Colours_are_six_digits_or_the_other_colour(string? text, float r, float g, float b, float a) =>
        Assert.Equal(new Color(r / 255, g / 255, b / 255, a / 255),
            UtilsFunc.ParseColor(text, new(1 / 255f, 2 / 255f, 3 / 255f, 4 / 255f)));

    [Fact]
    public void Settings_belong_to_the_player()
    {
        Assert.Equal(7, UtilsFunc.GetInt("never written", 7));
        UtilsFunc.SetString("name", "Tilda");
        Assert.Equal("Tilda", UtilsFunc.GetString("name"));
        // The stored key begins with the player's id, which keeps players on one device apart.
        Assert.Equal("Tilda", Preferences.GetText($"{moduleUser.userId}_name"));
    }
}
