/*
 * Sends names and numbers through moduleUser, then checks the age grade, the playing time that the
 * server counts and the window that stops children. The date of birth stands in the number from
 * the seventh digit on, with a year of four digits in the long form and of two in the short one.
 */
namespace Town.Tests;

/// <summary>How age and playing time are checked where the law limits how long children may play.</summary>
public sealed class RealNameTests : GameTest
{
    public RealNameTests() : base(sampleWorld: true) => Start();

    [Theory]
    [InlineData("110101199003070012", QMConfig.REALNAME_AGEGRADE_ADULT)]
    [InlineData("110101900307001", QMConfig.REALNAME_AGEGRADE_ADULT)]
    [InlineData("110101299913070012", QMConfig.REALNAME_AGEGRADE_NONE)] // no such month
    [InlineData("1", QMConfig.REALNAME_AGEGRADE_NONE)]
    public void A_number_tells_the_age(string number, int grade)
    {
        Enter("minor");
        Assert.Equal(QMConfig.REALNAME_AGEGRADE_NONE, moduleUser.GetAgeStage());
        Wait(moduleUser.SetRealNameConfirm("Pim", number));
        Assert.Equal(grade, moduleUser.GetAgeStage());
    }

    [Fact]
    public void Time_counts_while_somebody_plays_and_begins_anew_every_day()
    {
        Enter("minor");
        // Reckoned from the server's year and set to the first of January, so the player is ten
        // whenever the test runs.
        int year = Server.World.Time.Year - 10;
        Wait(moduleUser.SetRealNameConfirm("Pim", $"110101{year}01010012"));
        Assert.Equal(QMConfig.REALNAME_AGEGRADE_ADOLESCENT, moduleUser.GetAgeStage());
        // Ten seconds at 60 steps each, hence 8 to 12 below. A day later today's time starts near
        // 0, while the total keeps its ten.
        Step(10 * 60);
        Assert.InRange(Played().todayOnlineTime, 8, 12);
        Server.World.Ahead += TimeSpan.FromDays(1);
        Assert.InRange(Played().todayOnlineTime, 0, 2);
        Assert.InRange(Played().totalOnlineTime, 8, 12);
    }

    [Fact]
    public void Whoever_plays_next_is_asked_too()
    {
        Enter("minor");
        Wait(moduleUser.SetRealNameConfirm("Ada", "110101199003070012"));
        moduleUser.CheckRealName();
        // The same account keeps its flags across a new connection; only another account clears
        // them.
        moduleNet.Disconnect();
        Enter("minor");
        Assert.Equal((true, true), (moduleUser.realNameInit, moduleUser.realNameResult)); // a broken line is no new player
        moduleNet.Disconnect();
        Enter("minor#2");
        Assert.Equal((false, false), (moduleUser.realNameInit, moduleUser.realNameResult));
        Assert.True(moduleUser.CheckRealName());
    }

    /// <summary>It comes again whenever something closes it.</summary>
    [Fact]
    public void That_time_is_over_also_stands_on_the_title()
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter("minor");
        Wait(moduleUser.SetRealNameConfirm("Pim", $"110101{Server.World.Time.Year - 3}01010012"));
        Assert.True(moduleUser.CheckRealName());
        var window = Opened<RealNameView>();
        moduleView.ShowLoginView().Forget();
        // The window must really have been closed by the title first, or the last line could be
        // content with one that had never gone away.
        Until(() => Window<LoginView>() is { isShow: true } && !window.isShow, 10);
        Step(60);
        Assert.True(Window<RealNameView>() is { isShow: true });
    }

    RespCommon.RespRealNameData Played() => Ask(new ReqGetRealNameConfirm());
}
