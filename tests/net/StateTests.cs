/*
 * Starts real servers on a temporary home folder, changes what players own, and looks at what a
 * later server on the same folder still knows. The tests share the folder, a clock that they move
 * by hand and a list that gathers the server's log lines. A first server has to be disposed before
 * the next one opens the home. Other tests make a change fail halfway, take the disk away for a
 * while, or check who may enter the home and whose HTTP requests are answered.
 */
using System.Net;
using System.Net.Sockets;
using Town.Server;

namespace Town.Tests;

/// <summary>What players own outlives whatever happens to the server.</summary>
public sealed class StateTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no test meets another's home.
    /// Dispose deletes the folder, so servers and doors are closed before a test method returns.
    /// </summary>
    readonly string _home = Directory.CreateTempSubdirectory("town").FullName;
    readonly SteppedClock _clock = new();
    readonly List<string> _log = [];

    [Fact]
    public async Task What_a_player_did_is_there_after_the_server_started_anew()
    {
        // Declared outside the block because the first server must be gone before the second opens
        // the same home.
        string id;
        await using (var server = await Start())
        {
            var account = server.World.Open("new");
            id = account.Id;
            account.Record.level = 5;
            server.World.CreateGuild().Sign.name = "Owls";
            account.Get<RespLotteryTurntable.Base>().level = 9;
            // The level and the guild come before this second, the name after it. No tick follows
            // the name, so stopping the server must be enough to keep it.
            _clock.Now += TimeSpan.FromSeconds(1);
            account.Record.name = "Ada";
        }
        await using var next = await Start();
        var back = next.World.Find(id)!;
        Assert.Equal((5, "Ada", 9), (back.Record.level, back.Record.name, back.Get<RespLotteryTurntable.Base>().level));
        // "new" must lead back to the old account, while "level8", first opened here, gets the
        // next number. The count of accounts has thus outlived the restart too.
        Assert.Equal((id, "GameAccount-1-1001"), (next.World.Open("new").Id, next.World.Open("level8").Id));
        // These ids belong to the town and its Circles.
        Assert.All(["GameAccount-1-1", "", "GameGuild-1-1000"], nobody => Assert.Null(next.World.Find(nobody)));
    }

    [Fact]
    public async Task What_a_refused_request_did_to_somebody_who_is_away_is_undone()
    {
        string id;
        await using (var server = await Start()) id = server.World.Open("new").Id;
        await using var next = await Start();
        // The account is first looked up inside the attempt, as nobody has opened it on this
        // server. The undoing must therefore cover records fetched on the way, and the refusal
        // must still reach the caller.
        Assert.Throws<RefusedException>(() => next.World.Ledger.Attempt<int>(() =>
        {
            next.World.Find(id)!.Record.level = 9;
            throw new RefusedException(ErrorCodes.NOT_THERE);
        }));
        Assert.Equal(1, next.World.Find(id)!.Record.level);
    }

    [Fact]
    public async Task What_fails_by_itself_has_not_happened_and_stops_nothing_else()
    {
        await using var server = await Start();
        var account = server.World.Open("new");
        // Each deed stands alone: the three Grow calls lead from 1 to 4, and the 20 of Stumble and
        // the 30 of Fall are taken back before the next deed starts.
        server.World.Ledger.AttemptEach([Grow, Stumble, Grow, Fall, Grow], account);
        Assert.Equal(4, account.Record.level);
        Assert.Single(_log, static line => line.Contains("a stone", StringComparison.Ordinal));

        static void Grow(Account account) => account.Record.level++;

        static void Stumble(Account account)
        {
            account.Record.level = 20;
            throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        }

        static void Fall(Account account)
        {
            account.Record.level = 30;
            throw new InvalidOperationException("a stone");
        }
    }

    [Fact]
    public async Task What_finds_no_room_on_the_disk_is_written_when_there_is_some()
    {
        string id;
        await using (var server = await Start())
        {
            var account = server.World.Open("new");
            id = account.Id;
            // Puts the account itself on the disk first, so that only the new name is waiting when
            // the room runs out.
            server.World.Ledger.Save();
            server.World.IsDiskFull = true;
            account.Record.name = new('a', 100_000);
            // This step sets off the save that fails. The log is read right after it, so the
            // attempt must be over when the assignment returns.
            _clock.Now += TimeSpan.FromSeconds(1);
            Assert.Contains(_log, static line => line.Contains("cannot be written", StringComparison.Ordinal));
            server.World.IsDiskFull = false;
            // With room again, the name must still be waiting in memory and be written now or when
            // the server stops.
            _clock.Now += TimeSpan.FromSeconds(1);
        }
        await using var next = await Start();
        Assert.Equal(100_000, next.World.Find(id)!.Record.name.Length);
    }

    [Fact]
    public async Task A_disk_that_cannot_be_read_ends_no_game()
    {
        // Doesn't use the common Start, because this server needs its habits running as well.
        await using var server = await GameServer.Start(new(_home) { Clock = _clock, Log = _log.Add, HasHabits = true });
        using var player = new TcpClient();
        await player.ConnectAsync(IPAddress.Loopback, server.Port);
        // The server notices the connection on another thread, so the test waits until it counts
        // as played.
        SpinWait.SpinUntil(() => server.IsPlayed);
        // Two bad seconds and a good one: CannotKeep must follow the disk each time, yet the log
        // may hold only one line about the two failures.
        foreach (bool isBroken in (bool[])[true, true, false])
        {
            server.World.IsDiskBroken = isBroken;
            _clock.Now += TimeSpan.FromSeconds(1);
            Assert.Equal(isBroken, server.World.Ledger.CannotKeep);
        }
        Assert.Single(_log, static line => line.Contains("cannot be written or read", StringComparison.Ordinal));
        Assert.DoesNotContain(_log, static line => line.Contains("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void A_home_has_one_server_and_a_second_game_learns_where_it_is()
    {
        using (var door = Doorkeeper.Enter(_home, out _)!)
        {
            // While the door is held, a second Enter gets null and the port written so far: 0
            // before WritePort, 7123 after it.
            Assert.Null(Doorkeeper.Enter(_home, out int early));
            door.WritePort(7123);
            Assert.Null(Doorkeeper.Enter(_home, out int port));
            Assert.Equal((0, 7123), (early, port));
        }
        // Once the door is disposed the home must be free again; a null here would end the test
        // with an exception.
        Doorkeeper.Enter(_home, out _)!.Dispose();
    }

    [Fact]
    public void A_server_knows_whether_games_that_have_joined_it_are_still_open()
    {
        using var door = Doorkeeper.Enter(_home, out _)!;
        Assert.False(door.HasGuests);
        using (Doorkeeper.Join(_home))
        {
            // A guest who comes and goes must not hide the one who is still there: HasGuests turns
            // false only after the outer one has left too.
            Doorkeeper.Join(_home)!.Dispose();
            Assert.True(door.HasGuests);
        }
        Assert.False(door.HasGuests);
    }

    [Theory]
    [InlineData("/debug/ahead", "", "", HttpStatusCode.Forbidden)] // the server isn't open to testers
    [InlineData("/platform/checkTpl.php", "", "", HttpStatusCode.OK)]
    [InlineData("/platform/checkTpl.php", "town.example", "", HttpStatusCode.Forbidden)] // a web page whose name leads here
    [InlineData("/platform/checkTpl.php", "", "http://town.example", HttpStatusCode.Forbidden)]
    public async Task Only_games_on_this_machine_are_answered(string path, string host, string origin, HttpStatusCode answer)
    {
        await using var server = await Start();
        // A proxy set on the machine would otherwise stand between the test and the server.
        using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        using var request = new HttpRequestMessage(HttpMethod.Post, $"http://127.0.0.1:{server.HttpPort}{path}")
        {
            Content = new FormUrlEncodedContent([new("seconds", "5")])
        };
        if (host != "") request.Headers.Host = host;
        if (origin != "") request.Headers.Add("Origin", origin);
        Assert.Equal(answer, (await client.SendAsync(request)).StatusCode);
    }

    public void Dispose() => Directory.Delete(_home, recursive: true);

    /// <summary>
    /// Each server gets the same home, clock and log, so a second one goes on where the first
    /// stopped.
    /// </summary>
    Task<GameServer> Start() => GameServer.Start(new(_home) { Clock = _clock, Log = _log.Add });
}
