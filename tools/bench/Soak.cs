namespace Town.Bench;

/// <summary>Measures of a client that plays against a server of its own, in a process of its own. It gives two figures:
/// the baseline, then ours.</summary>
public abstract class Soak(string name, string unit, double most) : Measure
{
    const string SOMEBODY = "level8";

    public override string Name => name;
    protected override string Unit => unit;
    protected override double Most => most;

    protected override (double Ours, double Baseline) Take()
    {
        var (first, last) = Figures(Name.Split(' ')[^1], SOMEBODY);
        return (last, first);
    }

    private protected static (double, double) Figures(string what, string account)
    {
        using var server = new LocalServer();
        return LocalServer.Figures("soak", what, server.Home, server.Port, account);
    }
}

/// <summary>How many nodes there are after 10,000 windows were opened and closed at random, compared with before.</summary>
public sealed class SoakWindows() : Soak("soak windows", "nodes", 1.02); // people come and go on the map

/// <summary>Memory after ten restarts in one process, compared with that after the first.</summary>
public sealed class SoakRestarts() : Soak("soak restarts", "MB", 1.1);

/// <summary>The frame in which the pool throws away what nobody uses, compared with a plain one.</summary>
public sealed class SoakSweep() : Soak("soak sweep", "ms", 2);
