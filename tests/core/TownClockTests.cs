using System.Globalization;
using Microsoft.Data.Sqlite;
using Town.Server;

namespace Town.Tests;

/// <summary>When clocks change, players travel or the machine's time is wrong, nothing in town starts over and nothing is lost.</summary>
public sealed class TownClockTests : GameTest
{
    const string BERLIN = "Europe/Berlin", NEW_YORK = "America/New_York";

    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    World World => Server.World;

    public TownClockTests() : base(sampleWorld: true) { }

    /// <summary>Begins a new town in a time zone, with a player who has paid for the almanac and claimed its first prizes.</summary>
    void Settle(string zone, string time)
    {
        StopServer();
        foreach (string file in Directory.GetFiles(Folders.Home, "server.db*")) File.Delete(file);
        Time.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
        Time.Now = DateTimeOffset.Parse(time, CultureInfo.InvariantCulture);
        StartServerAgain();
        Start();
        Enter();
        Account.Record.level = 30;
        Step(70);
        SaleAttribute.Check(Account, "3501", "SeasonPass|3501")();
        Step(5);
        Assert.True(Wait(moduleSeasonPass.GetSeasonPassReward("3501")));
    }

    /// <summary>Returns every event, the almanac's pages and prizes, and what is on offer.</summary>
    string[] Calendar()
    {
        Step(70);
        return
        [
            Json.Write(Account.Ask(new ReqGetOperationActivityList())), Json.Write(Account.Ask(new ReqGetSeasonPassData())),
            Json.Write(Account.Ask(new ReqGetPayTimeLimitData()))
        ];
    }

    void ComeBack(Action meanwhile)
    {
        StopServer();
        meanwhile();
        StartServerAgain();
        Restart();
        Enter();
    }

    [Theory]
    [InlineData(BERLIN, "2027-03-28T00:30:00Z")]
    [InlineData(BERLIN, "2027-10-31T00:30:00Z")]
    [InlineData(NEW_YORK, "2027-03-14T06:30:00Z")]
    public void Nothing_begins_anew_in_the_night_when_clocks_change(string zone, string time)
    {
        Settle(zone, time);
        string[] before = Calendar();
        var offset = Time.Zone.GetUtcOffset(Time.Now);
        Time.Now += TimeSpan.FromHours(1);
        Assert.NotEqual(offset, Time.Zone.GetUtcOffset(Time.Now));
        Assert.Equal(before, Calendar());
    }

    [Fact]
    public void Nothing_begins_anew_for_who_flies_to_New_York_and_back()
    {
        Settle(BERLIN, "2027-05-05T06:00:00Z");
        string[] before = Calendar();
        foreach (string zone in (string[])[NEW_YORK, BERLIN])
        {
            ComeBack(() => (Time.Zone, Time.Now) = (TimeZoneInfo.FindSystemTimeZoneById(zone), Time.Now + TimeSpan.FromHours(7)));
            Assert.Equal(before, Calendar());
        }
    }

    /// <summary>The town was last played in winter time, before towns had a clock of their own, and goes on in summer time.</summary>
    [Fact]
    public void Nothing_begins_anew_in_an_old_town()
    {
        Settle(BERLIN, "2027-03-27T23:30:00Z");
        string[] before = Calendar();
        ComeBack(() =>
        {
            foreach (string file in (string[])["server.db", "server.db.copy"])
            {
                using var state = new SqliteConnection($"Data Source={Path.Combine(Folders.Home, file)};Pooling=False");
                state.Open();
                using var forget = state.CreateCommand();
                forget.CommandText = "DELETE FROM state WHERE part LIKE '%TownTime'";
                Assert.Equal(1, forget.ExecuteNonQuery());
            }
            Time.Now += TimeSpan.FromHours(9);
        });
        Assert.Equal(before, Calendar());
    }

    /// <summary>In older towns it ended at midnight in Greenwich: early in the evening in New York.</summary>
    [Theory]
    [InlineData(NEW_YORK)]
    [InlineData("Asia/Shanghai")]
    public void Lantern_Night_ends_at_midnight_wherever_the_town_lies(string zone)
    {
        const string MAP = "301", ORDER = "130101";
        Settle(zone, "2027-05-05T06:00:00Z");
        LoadMap(301);
        int offset = World.TimeZoneOffset * MINUTE, end = moduleMap.GetMapInfo(MAP)!.endTime;
        Assert.Equal((0, end), ((end - offset) % DAY, moduleActivity.GetOperationSchedeleDataByMapID(301)!.endTime));
        PlayerMap.Of(Account, MAP).Info.endTime -= offset;
        Account.Give("5241", 6);
        Ask(new ReqSubmitOrderMap(ORDER, autoBuy: false));
        ComeBack(static () => { });
        LoadMap(301);
        Assert.Equal((1, end), (PlayerMap.Of(Account, MAP).Info.isEnter, moduleMap.GetMapInfo(MAP)!.endTime));
        Assert.DoesNotContain(OrderBoardDataManager.Instance.GetOrderItemData(), static order => $"{order.OrderId}" == ORDER);
        World.Ahead += TimeSpan.FromSeconds(end - Account.Now - MINUTE);
        Step(190);
        Assert.Equal(MAP, moduleMap.curMapId);
        World.Ahead += TimeSpan.FromMinutes(1);
        Until(static () => moduleMap.curMapId == "1", 20);
        Assert.Equal(end + 14 * DAY, moduleMap.GetMapInfo(MAP)!.endTime);
    }

    /// <summary>The town's time goes on from there, and passes at half speed between visits until the machine has caught up.</summary>
    [Fact]
    public void A_clock_that_ran_a_week_ahead_takes_nothing_away()
    {
        Settle(BERLIN, "2027-05-05T06:00:00Z");
        ComeBack(() => Time.Wrong = Week);
        string[] before = Calendar();
        int then = World.Now;
        Time.Wrong = default; // set right during play
        Assert.Equal(before, Calendar());
        ComeBack(static () => { });
        Assert.Equal(before, Calendar());
        Assert.InRange(World.Now, then, then + HOUR);

        Account.Record.stamina = 0;
        Account.Record.lastStaminaRecTime = World.Now;
        Time.Now += TimeSpan.FromMinutes(5);
        Step(70);
        Assert.Equal(5 * MINUTE / Account.Record.staminaRecInterval, Account.Record.stamina);

        int midnight = World.NextMidnight;
        ComeBack(() => Time.Now += TimeSpan.FromDays(2));
        Assert.Equal(midnight + DAY, World.NextMidnight);
        ComeBack(() => Time.Now += Week);
        Assert.Equal(Time.Now, World.Time);

        // A day ahead, then a year behind for one evening.
        foreach (int days in (int[])[1, -365, 0]) ComeBack(() => Time.Wrong = TimeSpan.FromDays(days));
        Assert.InRange(World.Time - Time.Now, default, TimeSpan.FromDays(30));
    }

    /// <summary>The town's time is saved once a minute. If the machine's clock is behind it, the last minute comes again after a crash.
    /// </summary>
    [Fact]
    public void A_midnight_that_comes_again_after_a_crash_brings_nothing_new()
    {
        Settle(BERLIN, "2027-05-05T06:00:00Z");
        World.Ahead += TimeSpan.FromSeconds(World.NextMidnight - World.Now + 10);
        Step(70);
        Ask(new ReqGetFreeGiftBag());
        foreach (int minutes in (int[])[-1, 1])
        {
            World.Ahead += TimeSpan.FromMinutes(minutes);
            Step(70);
            Refused(ErrorCodes.NOT_TODAY, new ReqGetFreeGiftBag());
        }
    }

    /// <summary>Somebody sets it by mistake, or the machine has slept.</summary>
    [Fact]
    public void A_clock_that_leaps_while_somebody_plays_counts_once_that_has_lasted()
    {
        Settle(BERLIN, "2027-05-05T06:00:00Z");
        string[] before = Calendar();
        foreach (var wrong in (TimeSpan[])[6 * Week, default, Week / 7, default])
        {
            Time.Wrong = wrong;
            Assert.Equal(before, Calendar());
            Assert.Equal(Time.Now, World.Time);
        }
        Time.Wrong = Week;
        for (int minute = 0; minute < 5; minute++) Time.Now += TimeSpan.FromMinutes(1);
        Assert.Equal(Time.Now + Week, World.Time);
    }

    [Fact]
    public void Nobody_believes_a_clock_near_the_end_of_32_bits_or_beyond()
    {
        Settle(BERLIN, "2000-01-01T00:00:00Z"); // where machines with an empty battery begin
        ComeBack(() => Time.Now += TimeSpan.FromDays(365 * 27));
        Assert.Equal(Time.Now, World.Time);
        int then = World.Now;
        foreach (int years in (int[])[12, 10])
        {
            ComeBack(() => Time.Wrong = TimeSpan.FromDays(365 * years));
            Assert.InRange(World.Now, then, then + HOUR);
        }
        ComeBack(() => Time.Now += TimeSpan.FromDays(2)); // the player may really have been away for years, so half of the time counts
        Assert.InRange(World.Now, then + DAY, then + DAY + HOUR);
        ComeBack(() => Time.Wrong = default);
        Assert.Equal(Time.Now, World.Time);
    }
}
