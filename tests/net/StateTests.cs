using System.Net;
using Town.Server;

namespace Town.Tests;

/// <summary>What players own outlives whatever happens to the server.</summary>
public sealed class StateTests : IDisposable
{
    readonly string _home = Directory.CreateTempSubdirectory("town").FullName;
    readonly SteppedClock _clock = new();
    readonly List<string> _log = [];

    [Fact]
    public async Task What_a_player_did_is_there_after_the_server_started_anew()
    {
        string id;
        await using (var server = await Start())
        {
            var account = server.World.Open("new");
            id = account.Id;
            account.Record.level = 5;
            server.World.FoundCircle().Sign.name = "Owls";
            account.Get<RespSlot.Base>().stars = 3;
            account.Get<RespGarden.BaseData>().exp = 7; // parts of the same short name stay apart
            account.Get<RespLotteryTurntable.Base>().level = 9;
            _clock.Now += TimeSpan.FromSeconds(1);
            account.Record.name = "Ada";
        }
        await using var next = await Start();
        var back = next.World.Find(id)!;
        Assert.Equal((5, "Ada", 3, 7, 9), (back.Record.level, back.Record.name, back.Get<RespSlot.Base>().stars, back.Get<RespGarden.BaseData>().exp, back.Get<RespLotteryTurntable.Base>().level));
        Assert.Equal((id, "GameAccount-1-1001"), (next.World.Open("new").Id, next.World.Open("level8").Id));
        Assert.All(["GameAccount-1-1", "", "GameGuild-1-1000"], nobody => Assert.Null(next.World.Find(nobody))); // the town and its Circles keep things, too
    }

    [Fact]
    public async Task What_a_refused_request_did_to_somebody_who_is_away_is_undone()
    {
        string id;
        await using (var server = await Start()) id = server.World.Open("new").Id;
        await using var next = await Start();
        Assert.Throws<RefusedException>(() => next.World.Attempt<int>(() =>
        {
            next.World.Find(id)!.Record.level = 9;
            throw new RefusedException(ErrorCodes.NOT_THERE);
        }));
        Assert.Equal(1, next.World.Find(id)!.Record.level);
    }

    [Fact]
    public async Task What_finds_no_room_on_the_disk_is_written_when_there_is_some()
    {
        string id;
        await using (var server = await Start())
        {
            var account = server.World.Open("new");
            id = account.Id;
            server.World.Save();
            server.World.IsDiskFull = true;
            account.Record.name = new('a', 100_000);
            _clock.Now += TimeSpan.FromSeconds(1);
            Assert.Contains(_log, static line => line.Contains("cannot be written", StringComparison.Ordinal));
            server.World.IsDiskFull = false;
            _clock.Now += TimeSpan.FromSeconds(1);
        }
        await using var next = await Start();
        Assert.Equal(100_000, next.World.Find(id)!.Record.name.Length);
    }

    [Theory]
    [InlineData(0)] // not even its head can be read
    [InlineData(4096)]
    public async Task A_damaged_file_is_kept_aside(int from)
    {
        string file = Path.Combine(_home, "server.db");
        await using (var server = await Start())
            for (int i = 0; i < 5; i++) server.World.Open($"new#{i}");
        byte[] bytes = File.ReadAllBytes(file);
        bytes.AsSpan(from, 3000).Fill(7);
        File.WriteAllBytes(file, bytes);
        await using (var next = await Start()) Assert.Equal("GameAccount-1-1000", next.World.Open("level8").Id);
        Assert.True(File.Exists(file + ".damaged"));
        File.WriteAllBytes(file, bytes);
        await using var third = await Start();
        Assert.True(File.Exists(file + ".damaged-2")); // the first copy may be all that somebody has left
    }

    [Fact]
    public async Task A_part_that_cannot_be_read_begins_anew_and_is_kept_aside()
    {
        for (int time = 1; time <= 2; time++)
        {
            string id;
            await using (var server = await Start())
            {
                id = server.World.Open("new").Id;
                server.World.Find(id)!.Get<RespSlot.Base>().stars = time;
            }
            using (var file = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={Path.Combine(_home, "server.db")};Pooling=False"))
            {
                file.Open();
                var damage = file.CreateCommand();
                damage.CommandText = "UPDATE state SET json = 'rubbish' || json WHERE part LIKE '%Slot%' AND part NOT LIKE '%damaged%'";
                Assert.Equal(1, damage.ExecuteNonQuery());
            }
            await using var next = await Start();
            var account = next.World.Find(id)!;
            Assert.Equal((0, 1), (account.Get<RespSlot.Base>().stars, account.State.Damaged));
            Assert.Contains(_log, line => line.Contains($"damaged {time}", StringComparison.Ordinal));
        }
    }

    [Fact]
    public void A_home_has_one_server_and_a_second_game_learns_where_it_is()
    {
        using (var door = Doorkeeper.Enter(_home, out _)!)
        {
            Assert.Null(Doorkeeper.Enter(_home, out int early));
            door.Say(7123);
            Assert.Null(Doorkeeper.Enter(_home, out int port));
            Assert.Equal((0, 7123), (early, port));
        }
        Doorkeeper.Enter(_home, out _)!.Dispose();
    }

    [Theory]
    [InlineData("/debug/ahead", "", "", HttpStatusCode.Forbidden)] // nobody asked for testers
    [InlineData("/platform/checkTpl.php", "", "", HttpStatusCode.OK)]
    [InlineData("/platform/checkTpl.php", "town.example", "", HttpStatusCode.Forbidden)] // a web page whose name leads here
    [InlineData("/platform/checkTpl.php", "", "http://town.example", HttpStatusCode.Forbidden)]
    public async Task Only_games_on_this_machine_are_answered(string path, string host, string origin, HttpStatusCode answer)
    {
        await using var server = await Start();
        using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        using var request = new HttpRequestMessage(HttpMethod.Post, $"http://127.0.0.1:{server.HttpPort}{path}") { Content = new FormUrlEncodedContent([new("seconds", "5")]) };
        if (host != "") request.Headers.Host = host;
        if (origin != "") request.Headers.Add("Origin", origin);
        Assert.Equal(answer, (await client.SendAsync(request)).StatusCode);
    }

    public void Dispose() => Directory.Delete(_home, recursive: true);

    Task<GameServer> Start() => GameServer.Start(new(_home) { Clock = _clock, Log = _log.Add });
}
