using System.Globalization;
using System.Text.RegularExpressions;

namespace Town.Bench;

/// <summary>Measures of whole games that a random player plays against a server of his own, on a clock that runs as fast as the machine can.</summary>
public abstract class SoakGames : Measure
{
    static readonly Lazy<string> Build = new(static () => LocalServer.Output("dotnet", "build", "tests", "-v", "quiet", "--nologo"));

    /// <summary>What the named long test prints, also when it fails.</summary>
    private protected static string Play(string test)
    {
        _ = Build.Value;
        using var process = LocalServer.Run("artifacts/bin/Tests/debug/Town.Tests", "-noLogo", "-noColor", "-explicit", "only", "-method", $"*{test}");
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return output;
    }

    private protected static double Figure(string output, string pattern) => double.Parse(Regex.Match(output, pattern).Groups[1].Value, CultureInfo.InvariantCulture);
}

/// <summary>Games that could not go on after one of 200 faults, beside the first one too many.</summary>
public sealed class SoakTroubles : SoakGames
{
    public override string Name => "soak troubles";
    protected override string Unit => "games";
    protected override double Most => 0;

    protected override (double Ours, double Baseline) Take() => (Figure(Play("The_game_always_goes_on"), @"Failed: (\d+)"), 1);
}

/// <summary>Memory after three hours of play, beside that after ten minutes.</summary>
public sealed class SoakHours : SoakGames
{
    public override string Name => "soak hours";
    protected override string Unit => "MB";
    protected override double Most => 1.2;

    protected override (double Ours, double Baseline) Take()
    {
        string output = Play("Memory_of_a_long_evening");
        return (Figure(output, @"memory [\d.]+ ([\d.]+)"), Figure(output, @"memory ([\d.]+)"));
    }
}
