using System.Globalization;
using System.Text.RegularExpressions;

namespace Town.Bench;

/// <summary>Measures of whole games that a random player plays against a server of their own,
/// on a clock that runs as fast as the machine can.</summary>
public abstract class SoakGames : Measure
{
    static readonly Lazy<string> Build = new(static () => LocalServer.Output("dotnet", "build", "tests", "-v", "quiet", "--nologo"));

    /// <summary>Runs the named long test and returns what it prints, even if it fails.</summary>
    private protected static string Play(string test, string seeds = "SEEDS=")
    {
        _ = Build.Value;
        using var process = LocalServer.Run("env", seeds, "artifacts/bin/Tests/debug/Town.Tests", "-noLogo", "-noColor", "-explicit", "on",
            "-method", $"*{test}");
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return output;
    }

    private protected static double Figure(string output, string pattern) =>
        double.Parse(Regex.Match(output, pattern).Groups[1].Value, CultureInfo.InvariantCulture);
}

/// <summary>Games that went wrong: there must be none. Each has a seed; several processes share them.</summary>
public abstract class SoakSeeds(string name, string test, int seeds) : SoakGames
{
    const int PROCESSES = 4;

    public override string Name => name;
    protected override string Unit => "games";
    protected override double Most => 0;

    protected override (double Ours, double Baseline) Take()
    {
        int share = (seeds + PROCESSES - 1) / PROCESSES;
        var outputs = Enumerable.Range(0, PROCESSES)
            .Select(i => Task.Run(() => Play(test, $"SEEDS={i * share + 1}-{Math.Min(seeds, (i + 1) * share)}"))).ToArray();
        return (outputs.Sum(static output => Figure(output.Result, @"Failed: (\d+)")), 1);
    }
}

/// <summary>Fault injection: 1,000 faults, two in each game.</summary>
public sealed class SoakTroubles() : SoakSeeds("soak troubles", "The_game_always_goes_on", 500);

/// <summary>Every prepared player, three times: the next login must find everything as the game last showed it.</summary>
public sealed class SoakLogins() : SoakSeeds("soak logins", "Whoever_has_played_about_finds_everything_as_he_left_it", 180);

/// <summary>1,200 random actions in each game, and four rests, in which the town must be in order.</summary>
public sealed class SoakEvenings() : SoakSeeds("soak evenings", "Whoever_rests_always_has_the_town_to_himself", 200);

/// <summary>Fuzzing: every prepared player makes false claims to the server.</summary>
public sealed class SoakLies() : SoakSeeds("soak lies", "Whatever_anybody_claims_the_server_holds", 60);

/// <summary>A place in the server's files is damaged.</summary>
public sealed class SoakDamage() : SoakSeeds("soak damage", "One_damaged_file_costs_nobody_anything", 200);

/// <summary>All that the tours ask the server for is asked for again.</summary>
public sealed class SoakGreed() : SoakSeeds("soak greed", "What_any_tour_asks_for_dries_up", 90);

/// <summary>The server goes away at every button of the gallery.</summary>
public sealed class SoakGone() : SoakSeeds("soak gone", "The_town_always_comes_back", 30);

/// <summary>Memory after three hours of play, compared with half an hour: until then much is loaded for the first time.</summary>
public sealed class SoakHours : SoakGames
{
    public override string Name => "soak hours";
    protected override string Unit => "MB";
    protected override double Most => 1.1;

    protected override (double Ours, double Baseline) Take()
    {
        string output = Play("Memory_of_a_long_evening");
        return (Figure(output, @"memory [\d.]+ ([\d.]+)"), Figure(output, @"memory ([\d.]+)"));
    }
}
