using System.Collections.Concurrent;

namespace Town;

/// <summary>How tests and tours begin: on the same morning and with the same luck each time, so that they find the same town.</summary>
public static class Rehearsal
{
    public static readonly DateTimeOffset Begin = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);

    /// <summary>Random numbers that come again with the same seed. Each source file has its own: what happens in one feature doesn't depend
    /// on what sparks, sounds and other features have drawn meanwhile.</summary>
    public static Func<string, Random> Dice(int seed = 1)
    {
        var dice = new ConcurrentDictionary<string, Random>();
        return file => dice.GetOrAdd(file, path => new(Path.GetFileName(path).Aggregate(seed, static (sum, letter) => sum * 31 + letter)));
    }

    /// <summary>Runs like the machine's clock, but from that morning on.</summary>
    public sealed class Clock : TimeProvider
    {
        readonly TimeSpan _ahead = Begin - System.GetUtcNow();

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + _ahead;
        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
    }
}
