using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Town.Server;

/// <summary>Where a server keeps its state, on which ports it listens and whose clock it follows. Port 0 takes a free one.</summary>
public sealed record ServerOptions(string Home, int Port = 0, int HttpPort = 0)
{
    /// <summary>The folder of the packed content: tables, texts, maps and films.</summary>
    public string Content { get; init; } = "";

    /// <summary>Maps that another server has read already; they never change.</summary>
    public MapFiles? Maps { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>For tests: the random numbers for each source file that asks.</summary>
    public Func<string, Random>? Dice { get; init; }

    public Action<string> Log { get; init; } = Console.WriteLine;

    /// <summary>Called for everything that is saved, with its owner, its name, its old text and the new one.</summary>
    public Action<string, string, string, string>? Watch { get; init; }

    /// <summary>For tests: whether the disk is full from the beginning.</summary>
    public bool IsDiskFull { get; init; }

    /// <summary>Whether requests may move the clock, cut connections and use the testers' panel.</summary>
    public bool ForTesters { get; init; }

    /// <summary>Whether neighbours write, visit and join in of their own accord. Tests call one habit at a time instead.</summary>
    public bool HasHabits { get; init; }
}

/// <summary>The whole service on this machine: the platform service over HTTP, the game over TCP, and the world behind both.</summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly WebApplication _app;

    GameServer(WebApplication app, World world, Faults faults) => (_app, World, Faults) = (app, world, faults);

    public World World { get; }

    /// <summary>For tests: what the server does wrong on purpose.</summary>
    public Faults Faults { get; }

    /// <summary>The steps that clients have reported while they started.</summary>
    public List<string> Reports { get; } = [];

    public int Port { get; private set; }
    public int HttpPort { get; private set; }

    public IReadOnlyList<GameConnection> Connections => World.Connections;

    public static async Task<GameServer> Start(ServerOptions options)
    {
        var check = Task.Run(RequestCheck.Run); // takes a few hundredths of a second
        var world = new World(options);
        var faults = new Faults();
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, options.HttpPort);
            kestrel.Listen(IPAddress.Loopback, options.Port,
                game => game.Run(transport => new GameConnection(world, faults, transport).Run()));
        });
        var app = builder.Build();
        var server = new GameServer(app, world, faults);
        app.Run(context => PlatformService.Answer(server, context));
        app.Lifetime.ApplicationStopping.Register(world.CloseAll); // otherwise it waits half a minute for its players
        await check;
        await app.StartAsync();

        int[] ports = [.. app.Urls.Select(static url => new Uri(url).Port)];
        server.HttpPort = ports[0];
        server.Port = ports[1];
        return server;
    }

    /// <summary>Whether anybody is connected.</summary>
    public bool IsPlayed => Connections.Any(static connection => !connection.IsClosed);

    public Task WaitForEnd() => _app.WaitForShutdownAsync();

    public async ValueTask DisposeAsync()
    {
        await _app.StopAsync();
        await _app.DisposeAsync();
        World.Dispose();
    }
}
