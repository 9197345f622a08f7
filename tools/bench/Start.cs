using System.Diagnostics;
using Town.Engine;

namespace Town.Bench;

/// <summary>From the start of the process to a login window that answers a tap, beside an empty window with Skia. The server runs already.</summary>
public sealed class Start : Measure
{
    const int Rounds = 5;

    public override string Name => "start";
    protected override string Unit => "s";
    protected override double Most => 10;

    /// <summary>The baseline: opens a window, draws one frame and ends.</summary>
    public static void EmptyWindow()
    {
        using var window = new Window("empty", 1280, 720);
        window.Step(0);
    }

    protected override (double Ours, double Baseline) Take()
    {
        string home = Directory.CreateTempSubdirectory("town-bench").FullName;
        using var server = Run("artifacts/bin/Server/release/Town.Server", "--home", home, "--port", "0", "--http-port", "0", "--content", ".packed");
        string? line;
        do line = server.StandardOutput.ReadLine(); while (line?.StartsWith("http-port ", StringComparison.Ordinal) is false);
        string port = line?.Split(' ')[1] ?? throw new InvalidOperationException("the server does not start");
        try
        {
            var (game, empty) = (new List<double>(), new List<double>());
            for (int round = 0; round < Rounds; round++)
            {
                game.Add(Time("artifacts/publish/Client/release/Town", "--home", Path.Combine(home, $"{round}"), "--content", ".packed", "--http-port", port, "--tour", "tests/tours/login.tour"));
                empty.Add(Time(Environment.ProcessPath!, "empty-window"));
            }
            return (Median(game), Median(empty));
        }
        finally
        {
            server.Kill();
            server.WaitForExit();
            Directory.Delete(home, recursive: true);
        }
    }

    static double Time(string program, params string[] arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using var process = Run(program, arguments);
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? Stopwatch.GetElapsedTime(start).TotalSeconds : throw new InvalidOperationException($"{program} failed:\n{output}");
    }

    static Process Run(string program, params string[] arguments) => Process.Start(new ProcessStartInfo(program, arguments)
    {
        RedirectStandardOutput = true,
        Environment = { ["SDL_VIDEODRIVER"] = "offscreen", ["SDL_AUDIODRIVER"] = "dummy" }
    })!;
}
