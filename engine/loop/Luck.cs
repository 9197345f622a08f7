using System.Runtime.CompilerServices;

namespace Town.Engine;

/// <summary>The source of all random numbers.</summary>
public static class Luck
{
    /// <summary>For tests and tours: the random numbers for each source file that asks.</summary>
    public static Func<string, Random>? Source { get; set; }

    public static Random Dice([CallerFilePath] string file = "") => Source?.Invoke(file) ?? Random.Shared;
}
