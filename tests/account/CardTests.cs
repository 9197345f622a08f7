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
        Content.Table("AccountLevelDict", "{'1': {level: 1, showBadgeNum: 1}, '2': {level: 2, showBadgeNum: 1}}");
        Start();
        Login();
    }

    JObject? Ask(object request) => Wait(Net.SendAsync(request));

    [Fact]
    public void What_is_earned_can_be_worn_as_far_as_there_is_room()
    {
        Assert.Null(Ask(new { op = "setIcon", icon = "2" }));
        Assert.Empty(Ask(new { op = "getIconList" })!["data"]!);
        var told = new List<string>();
        Net.RegistHandler("unlockAccountIcon", body => told.Add($"icon {body!["data"]!["iconId"]}"));
        Net.RegistHandler("unlockAccountBadge", body => told.Add($"badge {body!["data"]!["badgeId"]}"));
        Account.Record.level = 2;
        Account.Figures.bomb = 3;
        Step(150);
        Assert.Equal(["icon 2", "badge 7", "badge 8"], told);
        Assert.Equal("2", (string?)Ask(new { op = "setIcon", icon = "2" })!["icon"]);

        Assert.Equal(1, (int?)Ask(new { op = "setBadgeShow", badge = "7", show = true })!["isShow"]);
        Assert.Null(Ask(new { op = "setBadgeShow", badge = "8", show = true }));
        Assert.Null(Ask(new { op = "setBadgeShow", badge = "9", show = true }));
        Assert.Equal(0, (int?)Ask(new { op = "setBadgeShow", badge = "7", show = false })!["isShow"]);
        Assert.Equal(1, (int?)Ask(new { op = "setBadgeShow", badge = "8", show = true })!["isShow"]);
        Assert.Equal(3, (int?)Ask(new { op = "getStatisticsData" })!["data"]!["bomb"]);
    }

    [Fact]
    public void The_server_counts_days_and_goods()
    {
        Step(90);
        Account.Did(Deeds.Produce, "1", "1301", 3);
        var figures = Ask(new { op = "getStatisticsData" })!["data"]!;
        Assert.Equal((1, 3), ((int)figures["giftSign"]!, (int)figures["composeTimes"]!));
    }

    [Fact]
    public void A_name_has_letters_and_fits_on_its_sign()
    {
        Assert.Equal("Mo", (string?)Ask(new { op = "changeName", name = " Mo " })!["name"]);
        Assert.Equal("Mo", (string?)Ask(new { op = "changeName", name = "\u202EM\u200Bo" })!["name"]); // those characters are invisible
        Assert.Null(Ask(new { op = "changeName", name = " \u200B " }));
        Assert.Null(Ask(new { op = "changeName", name = "点灯人点灯人点灯" }));
        Assert.Null(Ask(new { op = "changeName", name = "a\nb" }));
        Assert.Null(Ask(new { op = "changeName", name = new string('m', 15) }));
        Assert.All((string[])["สมชาย", "𝓐𝓷𝓪", "Mo\uFFFD"], name => Assert.Null(Ask(new { op = "changeName", name }))); // no font has them
        Assert.Equal("Mo", Account.Record.name);
        Assert.Equal("🌸Mo", (string?)Ask(new { op = "changeName", name = "🌸Mo" })!["name"]);
        Assert.Equal("👍1", (string?)Ask(new { op = "changeName", name = "👍🏽1\u20E3" })!["name"]);
    }
}
