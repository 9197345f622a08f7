using Town.Server;

namespace Town.Tests;

public sealed class StateTests : IDisposable
{
    readonly string _home = Directory.CreateTempSubdirectory("town").FullName;
    readonly SteppedClock _clock = new();

    [Fact]
    public async Task What_a_player_did_is_there_after_the_server_started_anew()
    {
        string id;
        await using (var server = await Start())
        {
            var account = server.World.Open("new");
            id = account.Id;
            account.Record.level = 5;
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
        Assert.Null(next.World.Find("GameAccount-1-1"));
    }

    public void Dispose() => Directory.Delete(_home, recursive: true);

    Task<GameServer> Start() => GameServer.Start(new(_home) { Clock = _clock });
}
