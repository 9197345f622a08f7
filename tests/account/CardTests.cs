/*
 * Checks the server's rules for faces, badges, figures and names by sending requests without
 * opening windows. The constructor writes four small tables before it starts and signs in, so the
 * limits tested here stand in this class. Tests change the server's account directly, then let Ask
 * or Refused show what a client would be told.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Name, face and badges of a player, as the server keeps them.</summary>
public sealed class CardTests : GameTest
{
    public CardTests()
    {
        Content.Table("AccountIconTemplate", "{'1': {id: '1'}, '2': {id: '2', logic: 'level', para1: '2'}}");
        Content.Table("AccountBadgeTemplate",
            "{'7': {id: '7', logic: 'bomb', para1: '3'}, '8': {id: '8', logic: 'bomb', para1: '1'}, '9': {id: '9', logic: 'level', para1: '50'}}");
        Content.Table("ModuleConfig", "{'1': {module: 'account', key: 'MaxNameLength', type: 'num', value: '14'}}");
        // One badge fits at either level, so reaching level 2 brings a face but no more room.
        Content.Table("AccountLevelDict", "{'1': {level: 1, showBadgeNum: 1}, '2': {level: 2, showBadgeNum: 1}}");
        Start();
        Login();
    }

    [Fact]
    public void What_is_earned_can_be_worn_as_far_as_there_is_room()
    {
        Refused(ErrorCodes.IMPOSSIBLE, new ReqSetIcon("2"));
        Assert.Empty(Ask(new ReqGetIconList()).data);
        var told = new List<string>();
        moduleNet.RegistHandler("unlockAccountIcon", body => told.Add($"icon {body!["data"]!["iconId"]}"));
        moduleNet.RegistHandler("unlockAccountBadge", body => told.Add($"badge {body!["data"]!["badgeId"]}"));
        Account.Record.level = 2;
        Account.Figures.bomb = 3;
        // At 60 frames a second this is 2.5 s, enough for the server's look around once a second
        // to find what was earned.
        Step(150);
        Assert.Equal(["icon 2", "badge 7", "badge 8"], told);
        Assert.Equal("2", Ask(new ReqSetIcon("2")).icon);

        Assert.Equal(1, Ask(new ReqSetBadgeShow("7", show: true)).isShow);
        Refused(ErrorCodes.NO_MORE, new ReqSetBadgeShow("8", show: true));
        // Badge 9 needs level 50. The only place is taken as well, but the answer must name the
        // missing right, not the missing room.
        Refused(ErrorCodes.IMPOSSIBLE, new ReqSetBadgeShow("9", show: true));
        Assert.Equal(0, Ask(new ReqSetBadgeShow("7", show: false)).isShow);
        Assert.Equal(1, Ask(new ReqSetBadgeShow("8", show: true)).isShow);
        Assert.Equal(3, Ask(new ReqGetStatisticsData()).data!.bomb);
    }

    [Fact]
    public void The_server_counts_days_and_goods()
    {
        Step(90);
        Account.Did(Deeds.Produce, "1", "1301", 3);
        var figures = Ask(new ReqGetStatisticsData()).data!;
        Assert.Equal((1, 3), (figures.giftSign, figures.composeTimes));
    }

    [Fact]
    public void A_name_has_letters_and_fits_on_its_sign()
    {
        Assert.Equal("Mo", Ask(new ReqChangeName(" Mo ")).name);
        Assert.Equal("Mo", Ask(new ReqChangeName("\u202EM\u200Bo")).name); // those characters are invisible
        string[] unseen = ["สมชาย", "𝓐𝓷𝓪", "Mo\uFFFD"]; // no font has them
        // In turn: nothing left once blanks and invisible characters are gone, too wide with only
        // eight characters, a line break, and 15 letters where 14 are allowed.
        foreach (string name in (string[])[" \u200B ", "点灯人点灯人点灯", "a\nb", new('m', 15), .. unseen])
            Refused(ErrorCodes.BAD_NAME, new ReqChangeName(name));
        Assert.Equal("Mo", Account.Record.name);
        Assert.Equal("🌸Mo", Ask(new ReqChangeName("🌸Mo")).name);
        // The skin tone and the keycap mark are dropped, while the signs they modify stay.
        Assert.Equal("👍1", Ask(new ReqChangeName("👍🏽1\u20E3")).name);
    }
}
