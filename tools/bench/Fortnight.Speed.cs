namespace Town.Bench;

/// <summary>A frame of a town in which all that was built in a fortnight is at work, compared with one of the first evening.</summary>
public sealed class FortnightFrame() : Soak("fortnight frame", "ms", 1.25)
{
    protected override (double Ours, double Baseline) Take() => (Figures("still", "busy#20").Item1, Figures("still", "busy#1").Item1);
}

/// <summary>The same town while the mouse wheel zooms, compared with a frame in which it stands still.</summary>
public sealed class FortnightZoom() : Soak("fortnight zoom", "ms", 2)
{
    protected override (double Ours, double Baseline) Take()
    {
        var (still, zooming) = Figures("zoom", "busy#20");
        return (zooming, still);
    }
}
