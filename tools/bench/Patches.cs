using System.Globalization;

namespace Town.Bench;

/// <summary>What it costs that every method can be replaced by a script:
/// a frame of the woven client, compared with one built without weaving.</summary>
public sealed class Patches : Measure
{
    const int Rounds = 5, FramesPerRound = 1500;

    public override string Name => "patches";
    protected override string Unit => "ms a frame";
    protected override double Most => 1.05;

    protected override (double Ours, double Baseline) Take()
    {
        const string Plain = "artifacts/plain";
        LocalServer.Output("dotnet", "build", "tools/bench", "-c", "Release", "-v", "quiet", "--nologo", "-p:Weave=false",
            "--artifacts-path", Plain);
        var woven = new List<double>();
        var plain = new List<double>();
        for (int round = 0; round < Rounds; round++)
        {
            woven.Add(Frame(Environment.ProcessPath!));
            plain.Add(Frame($"{Plain}/bin/Bench/release/Town.Bench"));
        }
        return (Median(woven), Median(plain));
    }

    static double Frame(string program) =>
        double.Parse(LocalServer.Output(program, "frames", $"{FramesPerRound}"), CultureInfo.InvariantCulture);
}
