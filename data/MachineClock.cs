using System.Runtime.InteropServices;

namespace Town;

/// <summary>The machine's clock. On Linux and macOS, the system's own timestamps stand still while the machine sleeps, so a night with the
/// laptop closed would look like a clock that somebody has set. These go on.</summary>
public sealed class MachineClock : TimeProvider
{
    /// <summary>The system's number for the clock that counts sleep, too. On Windows, the usual one does.</summary>
    static readonly int? Sleepless = OperatingSystem.IsLinux() ? 7 : OperatingSystem.IsMacOS() ? 6 : null;

    readonly record struct Moment(nint Seconds, nint Nanoseconds);

    public override long GetTimestamp() =>
        Sleepless is { } clock && Read(clock, out var now) == 0
            ? now.Seconds * TimestampFrequency + now.Nanoseconds
            : base.GetTimestamp();

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int Read(int clock, out Moment now);
}
