using System.Diagnostics;

namespace Town.Bench;

/// <summary>A benchmark: compares a figure of the game with that of a plain baseline, both taken in the same run.</summary>
public abstract class Measure
{
    public abstract string Name { get; }

    protected abstract string Unit { get; }

    /// <summary>How many times the baseline the game may need.</summary>
    protected abstract double Most { get; }

    protected abstract (double Ours, double Baseline) Take();

    public bool Report()
    {
        var (ours, baseline) = Take();
        double ratio = ours / baseline;
        Console.WriteLine($"{Name,-18} {ours:0.###} {Unit}   baseline {baseline:0.###} {Unit}   ratio {ratio:0.00}{(ratio > Most ? $"   MORE THAN {Most:0.00}" : "")}");
        return ratio <= Most;
    }

    public static double Median(IEnumerable<double> figures)
    {
        double[] sorted = [.. figures.Order()];
        return sorted[sorted.Length / 2];
    }

    /// <summary>How long some work takes, in milliseconds.</summary>
    public static double Time(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
