using System.Diagnostics;
using System.Globalization;

namespace Town.Bench;

/// <summary>A game server with a folder of its own, until the measure is over.</summary>
sealed class LocalServer : IDisposable
{
    readonly Process _process;

    public LocalServer()
    {
        _process = Run("artifacts/bin/Server/release/Town.Server", "--home", Home, "--port", "0", "--http-port", "0",
            "--content", ".packed");
        string? line;
        do line = _process.StandardOutput.ReadLine(); while (line?.StartsWith("http-port ", StringComparison.Ordinal) is false);
        Port = line?.Split(' ')[1] ?? throw new InvalidOperationException("the server didn't start");
        _ = _process.StandardOutput.ReadToEndAsync(); // nobody needs it, but the server must be able to go on printing
    }

    public string Home { get; } = Directory.CreateTempSubdirectory("town-bench").FullName;

    public string Port { get; }

    public void Dispose()
    {
        _process.Kill();
        _process.WaitForExit();
        _process.Dispose();
        Directory.Delete(Home, recursive: true);
    }

    /// <summary>Starts a program without a screen and without sound.</summary>
    public static Process Run(string program, params string[] arguments) => Process.Start(new ProcessStartInfo(program, arguments)
    {
        RedirectStandardOutput = true,
        Environment = { ["SDL_VIDEODRIVER"] = "offscreen", ["SDL_AUDIODRIVER"] = "dummy" }
    })!;

    /// <summary>Runs such a program and returns what it prints; throws if it fails.</summary>
    public static string Output(string program, params string[] arguments)
    {
        using var process = Run(program, arguments);
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0
            ? output
            : throw new InvalidOperationException($"{program} {string.Join(' ', arguments)} failed:\n{output}");
    }

    /// <summary>Runs this program for a part of a measure, and returns the two figures that it prints.</summary>
    public static (double, double) Figures(params string[] arguments)
    {
        string[] figures = Output(Environment.ProcessPath!, arguments).Split(' ');
        return (double.Parse(figures[0], CultureInfo.InvariantCulture), double.Parse(figures[1], CultureInfo.InvariantCulture));
    }
}
