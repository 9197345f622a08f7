/*
 * Sends requests that claim too much and checks that the server refuses them, or grants them only
 * once. Most tests log in to a sample account, prepare its state directly in the server's objects,
 * and then use Refused for the false claim and Ask for the honest one. Waiting is done by moving
 * Server.World.Ahead, not by sleeping. The last test goes round the client and opens a bare
 * connection of its own.
 */
using System.Net.Sockets;
using Town.Server;

namespace Town.Tests;

/// <summary>Claims of a client that the server can check: claiming too much brings nothing.</summary>
public sealed class FreeLunchTests : GameTest
{
    public FreeLunchTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void What_nobody_answers_is_refused()
    {
        Login();
        Assert.Equal(ErrorCodes.IMPOSSIBLE, (int)Wait(moduleNet.SendAsync(new { op = "noSuchRequest" }, skipErr: false))!["err"]!);
    }

    [Fact]
    public void The_balloon_comes_when_it_is_time()
    {
        Login("lashwood");
        var land = new ReqAirShipInit("101", posId: 3000);
        Ask(land);
        var map = PlayerMap.Of(Account, "101");
        // With the landed ship gone from the map, only the time can still stand in the way of the
        // second landing.
        map.Remove(map.Objects.Single(item => item.resourceId == Account.Settings.AirshipResourceId).itemId);
        Refused(ErrorCodes.TOO_EARLY, land);
        Server.World.Ahead += TimeSpan.FromHours(5);
        Ask(land);
    }

    [Fact]
    public void Only_a_chest_is_the_moles_prize()
    {
        Enter("moles");
        var row = Account.Need<TplWhackAMole>("302");
        var map = PlayerMap.Of(Account, "302");
        string hole = map.Objects.First(item => item.resourceId == $"{row.gameBuildingId}").itemId,
            chest = map.Objects.First(item => item.resourceId == row.defaultChestId).itemId;
        Refused(ErrorCodes.IMPOSSIBLE, new ReqWamGameStart("", "302", hole)); // a hunt needs a chest
        Ask(new ReqWamGameStart("", "302", chest));
        Server.World.Ahead += TimeSpan.FromSeconds(row.timer + 1);
        // The score comes from the row and there are no misses, so the place is the false claim:
        // the hunt was begun on the chest. The hole must then still be what it was.
        Refused(ErrorCodes.IMPOSSIBLE, new ReqWamGameFinish("", "302", hole, row.winScores[0], misses: 0, isFullMiss: false));
        Assert.Equal($"{row.gameBuildingId}", map.Get(hole).resourceId);
    }

    [Fact]
    public void A_receipt_is_charged_once_however_old()
    {
        Login("offers");
        string[] orders = ["a", "b", "a", "b", "a"];
        // Each post is waited for before the next is sent, so purses[1] is the balance after a and
        // b have each been sent once. Comparing only with the latest receipt would not do: the
        // third order, a, comes after b.
        int[] purses = [.. orders.Select(order => (int)Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("buy"),
            new { ticket = "offers", product = "town.5542", purchase = "PayLevelGift|5542", order }))!["cents"]!)];
        Assert.All(purses[2..], cents => Assert.Equal(purses[1], cents));
    }

    [Theory]
    [InlineData("\u3164\u3164\u3164\u3164")]
    [InlineData("\u115F\u1160\u115F\u1160")]
    [InlineData("\u2800\u2800\u2800\u2800")]
    [InlineData("\uFE0F\uFE0F\uFE0F\uFE0F")]
    [InlineData("\uE000\uE001\U000F0000\U000F0001")]
    [InlineData("\U0001D159\U0001D159\U0001D159\U0001D159")]
    [InlineData("\U000E0041\U000E0042\U000E0043\U000E0044")]
    public void A_name_can_be_seen(string name)
    {
        Login();
        Refused(ErrorCodes.BAD_NAME, new ReqChangeName(name));
        // The same characters are allowed beside letters that can be seen, so a filter that
        // forbids them outright would fail here.
        Ask(new ReqChangeName($"Ada{name}"));
    }

    /// <summary>The client never reads what the server sends.</summary>
    [Fact]
    public void Who_never_reads_is_cut_off()
    {
        Login("rich");
        using var deaf = new TcpClient("127.0.0.1", Server.Port) { ReceiveBufferSize = 1024 };
        // The server takes the connection on in its own time; only when it counts two is the last
        // one the deaf one.
        SpinWait.SpinUntil(() => Server.Connections.Count == 2, 10_000);
        var line = Server.Connections[^1];
        // Random text, which can't be compressed.
        byte[] noise = new byte[1 << 19];
        Server.World.Dice().NextBytes(noise);
        string letter = Convert.ToHexString(noise);
        // Each letter has 1,048,576 hex digits of four random bits, so even packed to half, sixty
        // of them exceed 30 MB.
        for (int i = 0; i < 60 && !line.IsOver; i++) line.Send("letter", 0, new { letter });
        Assert.True(line.IsOver);
        // Being over stops the sending, but the closing may follow later, so it gets up to twenty
        // seconds.
        SpinWait.SpinUntil(() => line.IsClosed, 20_000);
        Assert.True(line.IsClosed);
    }
}
