namespace Town.Bench;

/// <summary>Measures of a client that plays against a server of its own, in a process of its own. It gives two figures:
/// the baseline, then ours.</summary>
public abstract class Soak(string name, string unit, double most) : Measure
{
    public override string Name => name;
    protected override string Unit => unit;
    protected override double Most => most;

    protected override (double Ours, double Baseline) Take()
    {
        using var server = new LocalServer();
        var (first, last) = LocalServer.Figures("soak", Name.Split(' ')[^1], server.Home, server.Port);
        return (last, first);
    }
}

/// <summary>How many nodes there are after 10,000 windows were opened and closed at random, compared with before.</summary>
public sealed class SoakWindows() : Soak("soak windows", "nodes", 1.02); // people come and go on the map

/// <summary>Memory after ten restarts in one process, compared with that after the first.</summary>
public sealed class SoakRestarts() : Soak("soak restarts", "MB", 1.1);
