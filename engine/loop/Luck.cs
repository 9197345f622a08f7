using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Town.Engine;

/// <summary>The source of all random numbers. In tests, each source file has dice of its own with a seed: what happens in one feature
/// doesn't depend on what sparks, sounds and other features have drawn meanwhile.</summary>
public static class Luck
{
    static Func<string, Random>? _repeated;

    public static Random Dice([CallerFilePath] string file = "") => _repeated?.Invoke(file) ?? Random.Shared;

    /// <summary>From now on, the same seed brings the same random numbers.</summary>
    public static void Repeat(int seed)
    {
        var dice = new ConcurrentDictionary<string, Random>();
        _repeated = file => dice.GetOrAdd(file, path => new(SeedOf(Path.GetFileName(path))));

        int SeedOf(string name) => name.Aggregate(seed, static (sum, letter) => sum * 31 + letter);
    }
}
