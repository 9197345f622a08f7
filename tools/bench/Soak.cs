using System.Globalization;

namespace Town.Bench;

/// <summary>Measures of a client that has played for long, beside the same client soon after its start.</summary>
public abstract class Soak : Measure
{
    protected override (double Ours, double Baseline) Take()
    {
        using var server = new LocalServer();
        double[] figures = [.. LocalServer.Output(Environment.ProcessPath!, "soak", Name.Split(' ')[^1], server.Home, server.Port).Split(' ').Select(static figure => double.Parse(figure, CultureInfo.InvariantCulture))];
        return (figures[1], figures[0]);
    }
}

/// <summary>Everything alive after 10,000 windows were opened and closed at random.</summary>
public sealed class SoakWindows : Soak
{
    public override string Name => "soak windows";
    protected override string Unit => "nodes";
    protected override double Most => 1.02; // people come and go on the map
}

/// <summary>Memory after ten restarts in one process, beside that after the first.</summary>
public sealed class SoakRestarts : Soak
{
    public override string Name => "soak restarts";
    protected override string Unit => "MB";
    protected override double Most => 1.1;
}

/// <summary>The frame in which the pool throws away what nobody uses, beside a plain one.</summary>
public sealed class SoakSweep : Soak
{
    public override string Name => "soak sweep";
    protected override string Unit => "ms";
    protected override double Most => 2;
}
