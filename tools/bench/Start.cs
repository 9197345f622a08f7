using System.Diagnostics;
using Town.Engine;

namespace Town.Bench;

/// <summary>From the start of the process to a login window that answers a tap, compared with an empty window with Skia.
/// The server runs already.</summary>
public sealed class Start : Measure
{
    const int Rounds = 5;

    public override string Name => "start";
    protected override string Unit => "s";
    protected override double Most => 10;

    /// <summary>The baseline: opens a window, draws one frame and ends.</summary>
    public static void EmptyWindow()
    {
        using var window = new Window("empty", (1280, 720));
        window.Step(0);
    }

    protected override (double Ours, double Baseline) Take()
    {
        using var server = new LocalServer();
        var (game, empty) = (new List<double>(), new List<double>());
        for (int round = 0; round < Rounds; round++)
        {
            game.Add(Time("artifacts/publish/Client/release/Town", "--home", Path.Combine(server.Home, $"{round}"), "--content", ".packed",
                "--http-port", server.Port, "--tour", "tests/tours/login.tour"));
            empty.Add(Time(Environment.ProcessPath!, "empty-window"));
        }
        return (Median(game), Median(empty));
    }

    static double Time(string program, params string[] arguments)
    {
        long start = Stopwatch.GetTimestamp();
        LocalServer.Output(program, arguments);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
